/*
 * Keeps lists of text lines with an object place behind each line, and reads and writes them as
 * text files, workbook columns, ini sections and stream data. FLines and the FItems of
 * Tqrv_ListBase run in parallel, so a change of length or order must touch both, and Count() is
 * the size of FItems. Lines come in through AddLine, which keeps a sorted list in order and turns
 * duplicates away, or through InsertLine, which wants an unsorted list and applies MaxCount. The
 * derived classes settle who owns the objects; TStringListPChar keeps a text behind each ID.
 */
#include "CodePage.h"
#include "Ensure.h"
#include "Files.h"
#include "qrv_IniFile.h"
#include "qrv_Lists.h"
#include "qrv_StringBaseUtils.h"
#include "Workbook.h"

#include <algorithm>
#include <utility>

static char16_t Folded(QChar AChar)
{
    const char16_t Code = AChar.unicode();
    // ASCII letters are folded by hand, which spares the Unicode lookup for the common case.
    if (Code < 0x80)
        return Code >= u'A' && Code <= u'Z' ? Code - u'A' + u'a' : Code;
    return AChar.toCaseFolded().unicode();
}

int CompareLines(QStringView ALine1, QStringView ALine2, Qt::CaseSensitivity ACase)
{
    if (ACase == Qt::CaseSensitive)
        return ALine1.compare(ALine2);
    const qsizetype Common = std::min(ALine1.size(), ALine2.size());
    // The first pair that still differs after folding decides: "Abc" against "abD" passes A and b,
    // then c minus d gives -1. If one line begins the other, the lengths decide.
    for (qsizetype I = 0; I < Common; ++I) {
        if (ALine1[I] == ALine2[I])
            continue;
        if (const int Difference = Folded(ALine1[I]) - Folded(ALine2[I]))
            return Difference;
    }
    return CompareInt(ALine1.size(), ALine2.size());
}

// --- Tqrv_StringListBase: reading and searching

Tqrv_StringListBase &Tqrv_StringListBase::operator=(Tqrv_StringListBase &&AOther)
{
    if (this != &AOther) {
        // The base frees the old objects and takes the new ones with ProcessBar. The lines must
        // follow, or they would no longer match the items.
        Tqrv_ListBase::operator=(std::move(AOther));
        FLines = std::exchange(AOther.FLines, {});
        FCase = AOther.FCase;
        FSorted = AOther.FSorted;
        MaxCount = AOther.MaxCount;
    }
    return *this;
}

QString Tqrv_StringListBase::Text() const
{
    QString Result;
    for (const QString &Line : FLines)
        Result += Line + "\r\n";
    return Result;
}

QString Tqrv_StringListBase::_CountToStr(const Tqrv_StringListBase *AList)
{
    // Null stays null in the conversion to the base, which then answers "nil". The base is
    // protected, so outside callers cannot make that conversion themselves.
    return Tqrv_ListBase::_CountToStr(AList);
}

bool Tqrv_StringListBase::IsSame(const QString &ALine1, const QString &ALine2) const
{
    // Folding works character by character and keeps the length, so lines of different size cannot
    // be equal and need no comparison.
    return ALine1.size() == ALine2.size() && CompareLines(ALine1, ALine2, FCase) == 0;
}

int Tqrv_StringListBase::IndexOf(const QString &ALine) const
{
    // The binary search follows the same case rule as the scan below. Among equal lines both find
    // the first.
    if (FSorted) {
        int Index;
        return Find(ALine, &Index) ? Index : -1;
    }
    const auto Found =
        std::find_if(FLines.begin(), FLines.end(), [&](const QString &Line) { return IsSame(Line, ALine); });
    return Found == FLines.end() ? -1 : int(Found - FLines.begin());
}

int Tqrv_StringListBase::IndexOfNoCase(const QString &ALine) const
{
    const auto Found = std::find_if(FLines.begin(), FLines.end(),
                                    [&](const QString &Line) { return SameTextAscii(Line, ALine); });
    return Found == FLines.end() ? -1 : int(Found - FLines.begin());
}

bool Tqrv_StringListBase::Find(const QString &ALine, int *OIndex) const
{
    // lower_bound relies on the order; in an unsorted list it could miss a line that is there.
    Ensure(FSorted, "Find in a list that is not sorted");
    const auto Found =
        std::lower_bound(FLines.begin(), FLines.end(), ALine,
                         [&](const QString &A, const QString &B) { return CompareLines(A, B, FCase) < 0; });
    // Set for an absent line too: in a, c the line b gives 1, the place where AddLine puts it.
    if (OIndex)
        *OIndex = int(Found - FLines.begin());
    return Found != FLines.end() && IsSame(*Found, ALine);
}

// --- Order

void Tqrv_StringListBase::Sort()
{
    // Each line travels with its object, so the pairs survive the sort. Equal lines keep their
    // order, and none is removed.
    std::vector<std::pair<QString, Tqrv_Persistent *>> Places;
    Places.reserve(FItems.size());
    for (int I = 0; I < Count(); ++I)
        Places.emplace_back(std::move(FLines[I]), FItems[I]);
    std::stable_sort(Places.begin(), Places.end(),
                     [&](const auto &A, const auto &B) { return CompareLines(A.first, B.first, FCase) < 0; });
    for (int I = 0; I < Count(); ++I)
        std::tie(FLines[I], FItems[I]) = std::move(Places[I]);
}

void Tqrv_StringListBase::SetSorted(bool ASorted)
{
    // A list already sorted is left alone, since AddLine has kept its order. Switching off leaves
    // the lines where they are.
    if (ASorted && !FSorted)
        Sort();
    FSorted = ASorted;
}

void Tqrv_StringListBase::SetCaseSensitive(bool ACaseSensitive)
{
    FCase = ACaseSensitive ? Qt::CaseSensitive : Qt::CaseInsensitive;
    // The order depends on FCase, and Find would search by the new rule in lines laid out by the
    // old one.
    if (FSorted)
        Sort();
}

void Tqrv_StringListBase::EnsureUnsorted() const
{
    Ensure(!FSorted, "A sorted list orders its lines itself");
}

void Tqrv_StringListBase::Exchange(int AIndex1, int AIndex2)
{
    EnsureUnsorted();
    // The base checks both indexes, so it goes before the lines are touched.
    Tqrv_ListBase::Exchange(AIndex1, AIndex2);
    FLines.swapItemsAt(AIndex1, AIndex2);
}

void Tqrv_StringListBase::Move(int AFrom, int ATo)
{
    EnsureUnsorted();
    // The base checks the indexes here as well, and both moves leave the entry at ATo.
    Tqrv_ListBase::Move(AFrom, ATo);
    FLines.move(AFrom, ATo);
}

// --- Adding and changing lines

int Tqrv_StringListBase::AddLine(const QString &ALine, Tqrv_Persistent *AObject)
{
    int Index = Count();
    // Find also sets Index to the place where a new line belongs. For a line already there AObject
    // is not stored, so the caller must still deal with it; AddObject of the owning list tells
    // this from an unchanged Count().
    if (FSorted && Find(ALine, &Index))
        return Index;
    FLines.insert(Index, ALine);
    FItems.insert(FItems.begin() + Index, AObject);
    return Index;
}

void Tqrv_StringListBase::InsertLine(int AIndex, const QString &ALine, Tqrv_Persistent *AObject)
{
    EnsureUnsorted();
    Ensure(AIndex >= 0 && AIndex <= Count(), "Insert outside a list");
    FLines.insert(AIndex, ALine);
    FItems.insert(FItems.begin() + AIndex, AObject);
    // With MaxCount 3 and three lines, an insertion at 0 pushes out the former third line, and one
    // at 3 drops the new line itself. AddLine applies no such limit.
    if (MaxCount > 0)
        TrimFrom(MaxCount);
}

int Tqrv_StringListBase::Add(const QString &ALine)
{
    return AddLine(ALine, nullptr);
}

void Tqrv_StringListBase::AddStrings(QStringList ALines)
{
    // ALines is a copy, so a list can be given its own Lines() without the loop running over what
    // it adds.
    for (const QString &Line : std::as_const(ALines))
        Add(Line);
}

bool Tqrv_StringListBase::AddIfNoIncluded(const QString &ALine)
{
    const bool IsNew = IndexOf(ALine) < 0;
    if (IsNew)
        Add(ALine);
    return IsNew;
}

void Tqrv_StringListBase::AddFromString(const QString &AText, const QString &ADelimiter)
{
    // CutToken shortens Rest, and the loop ends when nothing is left of it.
    for (QString Rest = AText; !Rest.isEmpty();) {
        const QString Token = TrimText(CutToken(Rest, ADelimiter));
        if (!Token.isEmpty())
            Add(Token);
    }
}

void Tqrv_StringListBase::Insert(int AIndex, const QString &ALine)
{
    InsertLine(AIndex, ALine, nullptr);
}

void Tqrv_StringListBase::SetStringAt(int AIndex, const QString &ALine)
{
    // Checked before the index, so a sorted list refuses the call even for a place outside it.
    EnsureUnsorted();
    if (IsIndex(AIndex))
        FLines[AIndex] = ALine;
}

// CR LF, CR and LF each end a line. The last line may lack it.
static QStringList SplitLines(const QString &AText)
{
    QStringList Lines;
    for (qsizetype Start = 0, Size = AText.size(); Start < Size;) {
        qsizetype End = Start;
        while (End < Size && AText[End] != '\r' && AText[End] != '\n')
            ++End;
        Lines.append(AText.mid(Start, End - Start));
        // CR LF must be skipped as one, or its LF would add an empty line. The text a CR LF LF b
        // gives "a", "" and "b". At the end of the text Start passes Size and the loop stops.
        const bool IsPair = End + 1 < Size && AText[End] == '\r' && AText[End + 1] == '\n';
        Start = End + (IsPair ? 2 : 1);
    }
    return Lines;
}

void Tqrv_StringListBase::SetText(const QString &AText)
{
    Clear();
    // A sorted list puts the lines in its own order and keeps repeated ones once.
    AddStrings(SplitLines(AText));
}

void Tqrv_StringListBase::SetCount(int ACount)
{
    // Does nothing when the list is shorter than ACount; a negative ACount empties it.
    TrimFrom(ACount);
    // Missing is worked out once and counted down, so the loop ends even on a sorted list, which
    // takes an empty line only once.
    for (int Missing = ACount - Count(); Missing > 0; --Missing)
        Add({});
}

// --- Removing lines

void Tqrv_StringListBase::Clear()
{
    FLines.clear();
    Tqrv_ListBase::Clear();
}

void Tqrv_StringListBase::Delete(int AIndex)
{
    // Also catches the -1 that IndexOf and GetNameIndex give for an absent line.
    if (!IsIndex(AIndex))
        return;
    FLines.removeAt(AIndex);
    DeleteItems(AIndex, AIndex + 1);
}

void Tqrv_StringListBase::TrimFrom(int AIndex)
{
    const int Last = Count();
    // Clamping makes a negative index mean the whole list and one past the end mean nothing.
    const int First = std::clamp(AIndex, 0, Last);
    FLines.remove(First, Last - First);
    DeleteItems(First, Last);
}

void Tqrv_StringListBase::TrimBegin()
{
    while (Count() > 0 && TrimText(FLines.first()).isEmpty())
        Delete(0);
}

void Tqrv_StringListBase::TrimEnd()
{
    while (Count() > 0 && TrimText(FLines.last()).isEmpty())
        Delete(Count() - 1);
}

// --- NAME=VALUE

static QString NameOf(const QString &ALine)
{
    return ALine.left(ALine.indexOf('=')); // all of it without "="
}

int Tqrv_StringListBase::GetNameIndex(const QString &AName, Qt::CaseSensitivity ACase) const
{
    const auto Found = std::find_if(FLines.begin(), FLines.end(), [&](const QString &Line) {
        // Only the stored name loses its spaces, so "My Key=5" is found as MyKey. AName is
        // compared as given.
        const QString Name = NameOf(Line).remove(' ');
        return ACase == Qt::CaseSensitive ? Name == AName : SameTextAscii(Name, AName);
    });
    return Found == FLines.end() ? -1 : int(Found - FLines.begin());
}

QString Tqrv_StringListBase::GetValueName(int AIndex) const
{
    return NameOf(GetStringAt(AIndex));
}

QString Tqrv_StringListBase::GetValue(const QString &AName, Qt::CaseSensitivity ACase,
                                      bool *OValueExists) const
{
    const int Index = GetNameIndex(AName, ACase);
    // An absent name and an empty value both return an empty text; this flag tells them apart.
    if (OValueExists)
        *OValueExists = Index >= 0;
    const QString Line = TrimSpaces(GetStringAt(Index));
    // Only the first "=" divides, so "a=b=c" gives "b=c".
    return Line.mid(Line.indexOf('=') + 1);
}

void Tqrv_StringListBase::SetValue(const QString &AName, const QString &AValue, Qt::CaseSensitivity ACase)
{
    const QString Line = AName + "=" + AValue;
    // An existing line is overwritten in place, which SetStringAt refuses on a sorted list; a new
    // name can be added to either kind. The object behind the line stays.
    const int Index = GetNameIndex(AName, ACase);
    if (Index < 0)
        Add(Line);
    else
        SetStringAt(Index, Line);
}

void Tqrv_StringListBase::DeleteValue(const QString &AName, Qt::CaseSensitivity ACase)
{
    Delete(GetNameIndex(AName, ACase));
}

// --- Every line as a text of its own

template<class TChange>
void Tqrv_StringListBase::ChangeLines(TChange AChange)
{
    // A changed text could belong elsewhere in the order. The number of lines stays the same, so
    // the items need no change.
    EnsureUnsorted();
    for (QString &Line : FLines)
        Line = AChange(Line);
}

void Tqrv_StringListBase::TrimEndOfLines()
{
    ChangeLines([](const QString &Line) {
        qsizetype End = Line.size();
        // Takes tabs and other control characters as well as spaces, as all of them have codes up
        // to that of the space.
        while (End > 0 && Line[End - 1] <= ' ')
            --End;
        return Line.left(End);
    });
}

void Tqrv_StringListBase::ExtendLinesToLength(int ALength, QChar AFillChar)
{
    ChangeLines([&](const QString &Line) { return PadText(Line, ALength, TTextAlign::Left, AFillChar); });
}

void Tqrv_StringListBase::ClearColumn(int AColumn, const QString &ADelimiter)
{
    ChangeLines([&](const QString &Line) { return ReplaceNthToken(Line, AColumn, ADelimiter, {}); });
}

int Tqrv_StringListBase::GetLinesContains(const QString &AText, bool AOnlyEqual) const
{
    // Both tests respect case, unlike IndexOf with its default setting. Lines are counted, not
    // occurrences, and an empty AText is contained in every line.
    return int(std::count_if(FLines.begin(), FLines.end(), [&](const QString &Line) {
        return AOnlyEqual ? Line == AText : Line.contains(AText);
    }));
}

int Tqrv_StringListBase::GetCharCount(int ALine, bool AIncludeCRLF) const
{
    const int Last = std::min(ALine, Count() - 1);
    int Result = AIncludeCRLF ? 2 * ALine - 2 : 0;
    for (int I = 0; I <= Last; ++I)
        Result += int(FLines[I].size());
    return Result;
}

int Tqrv_StringListBase::GetSubStringCount(const QString &AText) const
{
    int Result = 0;
    // Each line is searched alone, so a match running over a line end does not count.
    for (const QString &Line : FLines)
        Result += CountSubstring(Line, AText);
    return Result;
}

// --- Files and the object stream

bool Tqrv_StringListBase::LoadFromFile(const QString &AFileName)
{
    QByteArray Bytes;
    // Read completely before SetText clears the list, so a failed read leaves the old lines.
    if (!ReadWholeFile(AFileName, Bytes))
        return false;
    SetText(TextFromFileBytes(Bytes));
    return true;
}

bool Tqrv_StringListBase::LoadFromFile(const QString &AFileName, int AFileType, const QString &APassword)
{
    // A workbook empties the list before it is opened, while a text file that cannot be read
    // leaves it as it was. The password matters only for the workbook.
    return AFileType == 2 ? LoadFromXLS(AFileName, APassword) : LoadFromFile(AFileName);
}

void Tqrv_StringListBase::LoadFromXLS(const TWorkbookSheet &ASheet, int AColumn)
{
    Clear();
    // Rows count from 1. An empty cell gives an empty line, so in an unsorted list row N stands at
    // index N - 1.
    for (int Row = 1; Row <= ASheet.RowCount(); ++Row)
        Add(TrimText(ASheet.GetText(Row, AColumn)));
}

bool Tqrv_StringListBase::LoadFromXLS(const QString &AFileName, const QString &APassword,
                                      const QString &ASheetName)
{
    Clear();
    TWorkbook Workbook;
    // The test for sheets makes sure that Sheet(1) below has something to return.
    if (Workbook.Open(AFileName, APassword) != TWorkbookResult::Ok || Workbook.SheetCount() == 0)
        return false;
    const TWorkbookSheet *Sheet = Workbook.FindSheet(ASheetName);
    LoadFromXLS(Sheet ? *Sheet : Workbook.Sheet(1), 1);
    return true;
}

bool Tqrv_StringListBase::SaveToFile(const QString &AFileName) const
{
    return ReplaceFile(AFileName, TextToFileBytes(Text()));
}

bool Tqrv_StringListBase::LoadFromIni(const Tqrv_IniFile *AIni, const QString &ASection)
{
    // Tested before Clear, so a call with null keeps the lines.
    if (!AIni)
        return false;
    Clear();
    // The test for "=" is needed because NameOf returns the whole of a line without one, and a
    // bare "12" would pass as a key. Keys are not used for placing: "2=b" before "0=a" gives b, a.
    for (const QString &Line : AIni->ReadSectionValues(ASection))
        if (Line.contains('=') && IsValidNumber(NameOf(Line), TNumberKind::WholeNotNegative))
            Add(Line.mid(Line.indexOf('=') + 1));
    return true;
}

bool Tqrv_StringListBase::SaveToIni(Tqrv_IniFile *AIni, const QString &ASection) const
{
    if (!AIni)
        return false;
    QStringList Values;
    for (int I = 0; I < Count(); ++I)
        Values += QString::number(I) + "=" + FLines[I];
    AIni->WriteSection(ASection, Values);
    return true;
}

bool Tqrv_StringListBase::Load(TReader &AReader)
{
    Clear();
    return AReader.Guarded([&] {
        AReader.List([&] {
            // The count comes first, as Save writes it, unlike LoadEntries, which reads up to the
            // end mark. Lines read before a failure stay.
            for (int Missing = AReader.ReadInteger(); Missing > 0; --Missing)
                Add(AReader.ReadString());
        });
    });
}

bool Tqrv_StringListBase::Save(TWriter &AWriter) const
{
    return AWriter.Guarded([&] {
        AWriter.List([&] {
            AWriter.WriteInteger(Count());
            for (const QString &Line : FLines)
                AWriter.WriteString(Line);
        });
    });
}

// --- Tqrv_StringList

void Tqrv_StringList::InsertAt(int AIndex, const QString &ALine, Tqrv_Persistent *AObject)
{
    // An index equal to Count() also goes to AddLine, which appends, or finds the place itself in
    // a sorted list. A valid index on a sorted list is refused by InsertLine.
    if (IsIndex(AIndex))
        InsertLine(AIndex, ALine, AObject);
    else
        AddLine(ALine, AObject);
}

void Tqrv_StringList::PutObject(int AIndex, Tqrv_Persistent *AObject)
{
    if (IsIndex(AIndex))
        ReplaceItem(AIndex, AObject);
}

void Tqrv_StringList::SetObject(const QString &ALine, Tqrv_Persistent *AObject)
{
    const int Index = IndexOf(ALine);
    if (Index < 0)
        AddLine(ALine, AObject);
    else
        PutObject(Index, AObject);
}

// Needs an unsorted list, since a sorted one takes the empty line once and would leave out the
// later objects.
void Tqrv_StringList::AddFromList(const Tqrv_ListBase &AList)
{
    for (int I = 0; I < AList.Count(); ++I)
        AddLine({}, AList.GetObjectAt(I));
}

void Tqrv_StringList::CopyFrom(const Tqrv_StringListBase &ALines, int AFirst, int ALast)
{
    // Both ends are cut to the source: from 5 lines, -1 to 9 copies 0 to 4. Last is fixed before
    // the loop, so copying a list into itself ends too.
    const int Last = std::min(ALast, ALines.Count() - 1);
    for (int I = std::max(AFirst, 0); I <= Last; ++I)
        AddLine(ALines.GetStringAt(I), ALines.GetObjectAt(I));
}

void Tqrv_StringList::InsertStrings(int AIndex, const Tqrv_StringListBase &ALines)
{
    Tqrv_StringList Inserted; // it may be this list
    Inserted.CopyFrom(ALines, 0, ALines.Count() - 1);
    // Goes backwards because each line enters at the same index. Putting x, y at 1 into a, b gives
    // a y b, then a x y b.
    for (int I = Inserted.Count() - 1; I >= 0; --I)
        InsertLine(AIndex, Inserted.GetStringAt(I), Inserted.GetObjectAt(I));
}

// --- Tqrv_StringListObjects

int Tqrv_StringListObjects::AddObject(const QString &ALine, std::unique_ptr<Tqrv_Persistent> AObject)
{
    const int OldCount = Count();
    const int Index = AddLine(ALine, AObject.get());
    // AddLine stores nothing when a sorted list already has the line. AObject then keeps the new
    // object and frees it on return, and the line keeps its old one.
    if (Count() > OldCount)
        static_cast<void>(AObject.release());
    return Index;
}

void Tqrv_StringListObjects::InsertAt(int AIndex, const QString &ALine,
                                      std::unique_ptr<Tqrv_Persistent> AObject)
{
    if (!IsIndex(AIndex)) {
        AddObject(ALine, std::move(AObject));
        return;
    }
    // The line enters with an empty place first, so AObject owns the object until PutObject hands
    // it over. If MaxCount has cut the line off again, PutObject finds no such index and the
    // object is freed.
    Insert(AIndex, ALine);
    PutObject(AIndex, std::move(AObject));
}

void Tqrv_StringListObjects::PutObject(int AIndex, std::unique_ptr<Tqrv_Persistent> AObject)
{
    if (IsIndex(AIndex))
        ReplaceItem(AIndex, AObject.release());
}

void Tqrv_StringListObjects::SetObject(const QString &ALine, std::unique_ptr<Tqrv_Persistent> AObject)
{
    const int Index = IndexOf(ALine);
    if (Index < 0)
        AddObject(ALine, std::move(AObject));
    else
        PutObject(Index, std::move(AObject));
}

std::unique_ptr<Tqrv_Persistent> Tqrv_StringListObjects::TakeObject(int AIndex)
{
    // The place is set to null, so the list will not free what the caller now owns.
    return std::unique_ptr<Tqrv_Persistent>(IsIndex(AIndex) ? std::exchange(FItems[AIndex], nullptr)
                                                            : nullptr);
}

void Tqrv_StringListObjects::MoveObjectsFrom(Tqrv_StringListObjects &AList)
{
    // Without this, Clear would free the very objects to be moved.
    if (&AList == this)
        return;
    Clear();
    for (int I = 0; I < AList.Count(); ++I)
        AddObject(AList.GetStringAt(I), AList.TakeObject(I));
    // Only lines with empty places are left here, so no moved object is freed.
    AList.Clear();
}

void Tqrv_StringListObjects::AssignWithNewObjects(const Tqrv_StringListBase *AList,
                                                  Tqrv_Persistent *ANewOwner, bool AClear)
{
    if (!AList)
        return;
    Tqrv_StringListObjects Copies; // made first: the source may be this list
    for (int I = 0; I < AList->Count(); ++I)
        Copies.AddObject(AList->GetStringAt(I), CreateCopy(AList->GetObjectAt(I), ANewOwner));
    if (AClear)
        Clear();
    // Each object is taken out of Copies before this list gets it, so it has one owner at a time.
    // A sorted list frees the copy for a line it already has.
    for (int I = 0; I < Copies.Count(); ++I)
        AddObject(Copies.GetStringAt(I), Copies.TakeObject(I));
}

bool Tqrv_StringListObjects::LoadObjects(TReader &AReader, const TListLoadOptions &AOptions)
{
    Clear();
    return LoadEntries(AReader, AOptions, [&] {
        // The line is read before its entry, in the order SaveObjects writes them. When
        // OnUnknownClass takes the entry over, the line is left out too.
        const QString Line = AReader.ReadString();
        std::unique_ptr<Tqrv_Persistent> Object;
        if (ReadListEntry(AReader, AOptions, Object))
            AddObject(Line, std::move(Object));
    });
}

bool Tqrv_StringListObjects::SaveObjects(TWriter &AWriter, const TListSaveOptions &AOptions) const
{
    return SaveEntries(AWriter, [&](int I) {
        AWriter.WriteString(GetStringAt(I));
        WriteListEntry(AWriter, GetObjectAt(I), AOptions);
    });
}

// --- TStringListPChar: the text of a line is its object

void TStringListPChar::Assign(const Tqrv_StringListBase &ASource)
{
    if (&ASource == this)
        return;
    Clear();
    // A source of another class has no texts to copy, so its lines come over with empty places.
    const auto *Texts = dynamic_cast<const TStringListPChar *>(&ASource);
    for (int I = 0; I < ASource.Count(); ++I) {
        if (Texts)
            AddText(ASource.GetStringAt(I), Texts->GetTextAt(I));
        else
            Add(ASource.GetStringAt(I));
    }
}

void TStringListPChar::AddText(const QString &AID, const QString &AText)
{
    // Add returns the index of an ID that a sorted list already has, and its text is then
    // replaced. An unsorted list gets a second line with the same ID.
    SetTextAt(Add(AID), AText);
}

QString TStringListPChar::GetTextAt(int AIndex) const
{
    const auto *Text = GetObjectAt<Tqrv_ClassString>(AIndex);
    // A line without a text object reads the same as one with an empty text.
    return Text ? Text->ValueString : QString();
}

QString TStringListPChar::GetAllTexts(const QString &ADelimiter) const
{
    QString Result;
    for (int I = 0; I < Count(); ++I)
        Result = AppendWithDelimiter(Result, GetTextAt(I), ADelimiter);
    return Result;
}

void TStringListPChar::SetTextAt(int AIndex, const QString &AText)
{
    if (IsIndex(AIndex))
        ReplaceItem(AIndex, Create<Tqrv_ClassString>(nullptr, AText).release());
}

void TStringListPChar::SetTextAt(const QString &AID, const QString &AText)
{
    // An empty ID is ignored here, although AddText takes one.
    if (AID.isEmpty())
        return;
    const int Index = IndexOf(AID);
    if (Index < 0)
        AddText(AID, AText);
    else
        SetTextAt(Index, AText);
}

bool TStringListPChar::Load(TReader &AReader)
{
    Clear();
    return AReader.Guarded([&] {
        AReader.List([&] {
            for (int Missing = AReader.ReadInteger(); Missing > 0; --Missing) {
                // Read in a statement of its own, because C++ does not fix the order in which
                // arguments are evaluated, and the text could be read before the ID.
                const QString ID = AReader.ReadString();
                AddText(ID, AReader.ReadString());
            }
        });
    });
}

bool TStringListPChar::Save(TWriter &AWriter) const
{
    return AWriter.Guarded([&] {
        AWriter.List([&] {
            // Each ID is followed by a text, empty where there is no object, so Load can read
            // fixed pairs. The function is not virtual: called through Tqrv_StringListBase, Save
            // writes the lines alone.
            AWriter.WriteInteger(Count());
            for (int I = 0; I < Count(); ++I) {
                AWriter.WriteString(GetStringAt(I));
                AWriter.WriteString(GetTextAt(I));
            }
        });
    });
}
