/*
 * Holds a table of texts in several languages and finds them by key and by language index, where
 * languages count from 1 and 0 means none. Load fills a separate table and then puts it in place,
 * after which UpdateVersions finds the languages in use again. A lookup goes through GetString:
 * row, language and raw text are taken under FLock, then codes, count forms and the hook are
 * handled without it. GetValue, GetWidestVersion and AddToHistory expect their caller to hold the
 * lock, and methods that need another public method call it before they take the lock themselves.
 */
#include "qrv_LangStore.h"

#include "Files.h"
#include "qrv_Debug.h"
#include "qrv_FileUtils.h"
#include "qrv_StringBaseUtils.h"
#include "qrv_TextSize.h"

#include <QFileInfo>

// Created by the first call, which the language makes safe between threads.
Tqrv_LangVersions &GlobalLangVersions()
{
    static Tqrv_LangVersions Store;
    return Store;
}

// --- The table

bool Tqrv_LangVersions::Load(const QString &AFileName, int AFileType, const QString &APassword, bool AClear)
{
    TLogProc Log("Tqrv_LangVersions.Load");
    GlobalDebugLog().Write("Načítám soubor " + AFileName);
    const int FileType =
        AFileType == ftByName ? GetTableFileType(GetFileNameExtension(AFileName)) : AFileType;
    const bool Loaded = LoadTable(AFileName, FileType, APassword, AClear);
    if (Loaded) {
        FFileName = AFileName;
        FFileType = FileType;
        // A successful load clears the list, and with it the block on saving that the names in it
        // bring about.
        FUnreadFiles.clear();
        UpdateVersions();
    } else {
        // Save refuses to write over these while they exist, since the table in memory does not
        // hold their content.
        FUnreadFiles.append(AFileName);
    }
    return Log.Result(Loaded);
}

bool Tqrv_LangVersions::LoadTable(const QString &AFileName, int AFileType, const QString &APassword,
                                  bool AClear)
{
    if (!QFileInfo(FindFile(AFileName)).isFile()) {
        GlobalDebugLog().WriteError("File not exists " + AFileName);
        return false;
    }
    // Read into a table of its own and without the lock: other threads go on with the old one
    // meanwhile, and a failed reading leaves it untouched.
    Tqrv_LangTable Table;
    if (!Table.Load(AFileName, AFileType, APassword))
        return false;
    const std::lock_guard Lock(FLock);
    // A text file replaces the table even when AClear is false; other types are merged into it
    // then.
    if (AClear || AFileType == ftText)
        FTable = std::move(Table);
    else
        FTable.Merge(Table);
    return true;
}

// Languages may stand in another order in the new table, so the ID is looked up and not the old
// index. An empty ID gets 0 here, because GetVersionIndex would answer it with the current
// language, and a closed secondary language would turn into that one.
Tqrv_LangVersion Tqrv_LangVersions::FindAgain(const Tqrv_LangVersion &AVersion) const
{
    const int VersionIndex = AVersion.VersionID.isEmpty() ? 0 : GetVersionIndex(AVersion.VersionID);
    return GetVersion(VersionIndex, AVersion.PrintSuffix);
}

// The languages of a new table: those in use and those on offer.
void Tqrv_LangVersions::UpdateVersions()
{
    // Everything is looked up before the lock is taken, as these calls take it themselves. The
    // results are then set together, so no other thread sees a mixture.
    const Tqrv_LangVersion NewCurrent = FindAgain(Current());
    const Tqrv_LangVersion NewSecondary = FindAgain(Secondary());
    const Tqrv_LangVersion NewLastSecondary = FindAgain(LastSecondary());
    QStringList Published;
    // A language is left out only by one of the three marks. Without a "$PUBLISHED" row in the
    // table all of them are published.
    for (int i = 1; i <= GetVersionCount(); ++i)
        if (!QStringList({"0", "N", "F"}).contains(TrimText(GetVersionText("$PUBLISHED", i))))
            Published.append(GetVersionID(i));

    const std::lock_guard Lock(FLock);
    FCurrent = NewCurrent;
    FSecondary = NewSecondary;
    FLastSecondary = NewLastSecondary;
    // The choice made by SetShownLanguages ends here and has to be made again after each load.
    FPublished = FShown = Published;
}

bool Tqrv_LangVersions::Save(const QString &AFileName, int AFileType, const QString &APassword,
                             bool ARemember)
{
    // An empty name and a type of -1 stand for the file and type remembered from the last load or
    // save.
    const QString FileName = AFileName.isEmpty() ? FFileName : AFileName;
    const int FileType = AFileType == -1 ? FFileType : AFileType;
    const bool IsUnread = std::any_of(FUnreadFiles.begin(), FUnreadFiles.end(), [&](const QString &Unread) {
        return IsSameFileName(Unread, FileName);
    });
    // A file that failed to load but is still there would lose its content. If it does not exist,
    // there is nothing to lose and it may be created.
    if (FileName.isEmpty() || (IsUnread && QFileInfo::exists(FindFile(FileName))))
        return false;

    // Without the lock, for no other thread changes the table.
    const bool Saved = FTable.Save(FileName, FileType, APassword);
    // Without ARemember this is a copy on the side: later saves without a name still go to the
    // former file.
    if (Saved && ARemember) {
        FFileName = FileName;
        FFileType = FileType;
    }
    return Saved;
}

// The last secondary language stays, and the next load looks for it again by its ID.
void Tqrv_LangVersions::ClearData()
{
    const std::lock_guard Lock(FLock);
    FTable = {};
    FPublished = FShown = {};
    FCurrent = FSecondary = {};
    FAskedKeys.clear();
}

// --- Languages

int Tqrv_LangVersions::GetVersionCount() const
{
    const std::lock_guard Lock(FLock);
    return int(FTable.VersionIDs.size());
}

QString Tqrv_LangVersions::GetVersionID(int AVersionIndex) const
{
    const std::lock_guard Lock(FLock);
    return FTable.GetVersionID(AVersionIndex);
}

// An empty ID stands for the current language, so callers for whom it means "none" must test for
// it first.
int Tqrv_LangVersions::GetVersionIndex(const QString &AVersionID) const
{
    const std::lock_guard Lock(FLock);
    return AVersionID.isEmpty() ? FCurrent.VersionIndex : FTable.GetVersionIndex(AVersionID);
}

// What the table says about a language itself.
QString Tqrv_LangVersions::GetVersionText(const QString &AKey, int AVersionIndex) const
{
    // These rows hold settings such as fonts and marks, which a test mode would replace with "X"
    // or "XXX".
    return GetString(AKey, AVersionIndex, {.IgnoreTests = true});
}

QString Tqrv_LangVersions::GetVersionName(int AVersionIndex, TVersionName AName) const
{
    // The native name stands in the language's own column of "$NAME". For the other kind each
    // language has a row: "DE" is named by "$NAME_DE", read in the current language.
    return AName == TVersionName::Native ? GetVersionText("$NAME", AVersionIndex)
                                         : GetVersionText("$NAME_" + GetVersionID(AVersionIndex), lvCurrent);
}

QString Tqrv_LangVersions::GetAlternativeVersionID(const QString &AVersionID) const
{
    return GetVersionText("$MARK_ALTERNATIVE_VERSION", GetVersionIndex(AVersionID));
}

// --- Languages in use

Tqrv_LangVersion Tqrv_LangVersions::GetVersion(int AVersionIndex, const QString &APrintSuffix) const
{
    const QString VersionID = GetVersionID(AVersionIndex);
    // An unknown index gives an empty version, which SetVersion and OtevriSekundarniVerzi know by
    // its index 0.
    if (VersionID.isEmpty())
        return {};
    const auto Text = [&](const QString &AKey) { return GetVersionText(AKey, AVersionIndex); };
    // Fonts are looked up once and kept with the version. The suffix picks other rows for the
    // print font: with "_2" the name comes from "$PRINT_FONT_NAME_2".
    return {.VersionIndex = AVersionIndex,
            .VersionID = VersionID,
            .FontName = Text("$FONT_NAME"),
            .FontCharset = int(TextToInteger(Text("$FONT_CHARSET"))),
            .PrintFontName = Text("$PRINT_FONT_NAME" + APrintSuffix),
            .PrintFontCharset = int(TextToInteger(Text("$PRINT_FONT_CHARSET" + APrintSuffix))),
            .PrintSuffix = APrintSuffix};
}

void Tqrv_LangVersions::SetVersion(int AVersionIndex)
{
    const Tqrv_LangVersion Version = GetVersion(AVersionIndex);
    const std::lock_guard Lock(FLock);
    // An index that the table does not have leaves the current language as it is.
    if (Version.VersionIndex != 0)
        FCurrent = Version;
}

Tqrv_LangVersion Tqrv_LangVersions::Current() const
{
    const std::lock_guard Lock(FLock);
    return FCurrent;
}

QString Tqrv_LangVersions::HelpFile() const
{
    const QString FileName = FindFile(HelpPath + GetVersionText("$HELP_FILE", lvCurrent));
    // A folder is refused as well, which is what can remain when the language names no help file.
    return QFileInfo(FileName).isFile() ? FileName : QString();
}

void Tqrv_LangVersions::OtevriSekundarniVerzi(int AVersionIndex, const QString &APrintSuffix)
{
    const Tqrv_LangVersion Version = GetVersion(AVersionIndex, APrintSuffix);
    const std::lock_guard Lock(FLock);
    // Also kept as the last one, which stays known after ZavriSekundarniVerzi.
    if (Version.VersionIndex != 0)
        FSecondary = FLastSecondary = Version;
}

void Tqrv_LangVersions::ZavriSekundarniVerzi()
{
    const std::lock_guard Lock(FLock);
    // From now on lookups with lvSecondary find index 0 and take the current language.
    FSecondary = {};
}

Tqrv_LangVersion Tqrv_LangVersions::Secondary() const
{
    const std::lock_guard Lock(FLock);
    return FSecondary;
}

Tqrv_LangVersion Tqrv_LangVersions::LastSecondary() const
{
    const std::lock_guard Lock(FLock);
    return FLastSecondary;
}

// --- Languages on offer

void Tqrv_LangVersions::SetShownLanguages(const QString &AVersionIDs)
{
    const QString Wanted = TrimText(AVersionIDs).toUpper();
    const std::lock_guard Lock(FLock);
    // An empty list means no restriction: what is published is shown.
    FShown = FPublished;
    if (Wanted.isEmpty())
        return;
    FShown.clear();
    // Goes through the whole table, not FPublished, so a language that is not published can be
    // shown by naming it. The order is that of the table, whatever the order in AVersionIDs.
    for (const QString &VersionID : FTable.VersionIDs)
        if (ContainsAnyItem(Wanted, VersionID, ";"))
            FShown.append(VersionID);
}

QStringList Tqrv_LangVersions::GetVersionIDs(TVersions AVersions) const
{
    const std::lock_guard Lock(FLock);
    return AVersions == Shown ? FShown : AVersions == Published ? FPublished : FTable.VersionIDs;
}

QStringList Tqrv_LangVersions::GetVersionsList(TVersions AVersions, TVersionName AName) const
{
    QStringList Result = GetVersionIDs(AVersions);
    // Languages without a name of the wanted kind are left out. The list is a copy, so the lookups
    // here can take the lock one by one.
    Result.removeIf([&](const QString &ID) { return GetVersionName(GetVersionIndex(ID), AName).isEmpty(); });
    return Result;
}

bool Tqrv_LangVersions::IsVersionShown(const QString &AVersionID) const
{
    // Only the asked ID is put in upper case, so the table's own IDs have to be in upper case to
    // match.
    return GetVersionIDs(Shown).contains(AVersionID.toUpper());
}

int Tqrv_LangVersions::GetFirstPublishedVersionIndex() const
{
    const QString VersionID = GetFirstPublishedVersion();
    // Without this test an empty ID would give the index of the current language.
    return VersionID.isEmpty() ? 0 : GetVersionIndex(VersionID);
}

int Tqrv_LangVersions::GetPublishedVersionIndex(const QString &AVersionID) const
{
    // The position among the languages shown, from 1, and not the index in the table: with "CZ"
    // and "DE" shown, "DE" gives 2 wherever its column is. The ID must match in case.
    const int Index = int(GetVersionIDs(Shown).indexOf(AVersionID));
    return Index < 0 ? -1 : Index + 1;
}

// --- Looking texts up

// Most texts hold nothing to decode, and lookups are counted in thousands.
static QString DecodeText(QString AText)
{
    if (AText.contains('<'))
        AText = DecodeCharCodes(AText);
    if (AText.contains(u"###"))
        AText.replace("###13", "\r").replace("###5", "\x05").replace("###6", "\x06").remove("###0");
    return AText;
}

// "2÷4", "5" or "5÷", which is 5 as well.
static bool IsCountInRange(const QString &ARange, int ACount)
{
    // CutToken takes "2" off "2÷4" and leaves "4". For "5" and "5÷" nothing is left, so the low
    // end serves as the high one.
    QString High = ARange;
    const QString Low = CutToken(High, "÷");
    if (High.isEmpty())
        High = Low;
    // A range that is not made of whole numbers fits no count, and its form is passed over.
    return IsValidNumber(Low, TNumberKind::Whole) && IsValidNumber(High, TNumberKind::Whole) &&
           TextToInteger(Low) <= ACount && ACount <= TextToInteger(High);
}

// Forms follow the common part: each begins with the marker, its range and ";". The form without a range is
// taken when none before it fits.
static QString ChooseForms(const QString &AText, int ACount)
{
    static const QString Marker = "\x13\x01";
    // A text without forms is returned untouched, so "%scount" in it is not filled in.
    if (!AText.contains(Marker))
        return AText;
    // What stands before the first marker is the common part and goes into every result. With the
    // forms "1;%scount soubor", "2÷4;%scount soubory" and ";%scount souborů", a count of 3 adds "3
    // soubory" and a count of 7 adds "7 souborů".
    QStringList Forms = AText.split(Marker);
    QString Result = Forms.takeFirst();
    bool Chosen = false;
    for (QString &Form : Forms) {
        if (Form.isEmpty())
            continue;
        const QString Range = TrimText(CutToken(Form, ";"));
        // A form without a range is passed over once another was taken, so it has to come last to
        // serve as the fallback. Forms with ranges are each tested on their own, and if several
        // fit, all of them are added.
        if (Range.isEmpty() ? Chosen : !IsCountInRange(Range, ACount))
            continue;
        Result += TrimText(ReplaceFirst(Form, "%scount", QString::number(ACount)));
        Chosen = true;
    }
    return Result;
}

// The language, of those named, whose text needs most room on the screen; 0 when all are empty.
int Tqrv_LangVersions::GetWidestVersion(const Tqrv_Text &AText, const QStringList &AVersionIDs) const
{
    // All languages are measured in the font of the current one. The caller must hold the lock.
    TFont Font;
    Font.Name = FCurrent.FontName;
    // An empty text has the width -1, which is not more than the starting value, so it cannot win.
    // Of equally wide texts the first stays.
    int Result = 0, Widest = -1;
    for (const QString &VersionID : AVersionIDs) {
        const int Index = FTable.GetVersionIndex(VersionID);
        const QString Value = AText.GetValue(Index);
        const int Width = Value.isEmpty() ? -1 : GetTextWidthByFont(Value, Font);
        if (Width > Widest) {
            Widest = Width;
            Result = Index;
        }
    }
    return Result;
}

// The row's text as it stands in the table.
QString Tqrv_LangVersions::GetValue(const Tqrv_Text &AText, int AVersionIndex,
                                    const TLangTextForm &AForm) const
{
    const QString Value = AText.GetValue(AVersionIndex);
    if (!AForm.IgnoreTests && TestTranslate) {
        // With the prefix only, translated texts show as they are and missing ones as "XXX " and
        // the text of language 1. Otherwise it is the other way round: translated texts turn into
        // "XXX", and a missing one shows its key.
        if (TestTranslatePouzePredpona)
            return Value.isEmpty() ? "XXX " + AText.GetValue(1) : Value;
        return Value.isEmpty() ? AText.ID : "XXX";
    }
    // Measures all languages of the table, while GetLongestText_VersionID keeps to the published
    // ones.
    if (!AForm.IgnoreTests && TestLongestText)
        return AText.GetValue(GetWidestVersion(AText, FTable.VersionIDs));
    if (!Value.isEmpty() || !AForm.UseAlternative)
        return Value;
    // The language may name another one to stand in for it, by an ID such as "CZ"; if that has no
    // text either, language 1 is used. The table is asked directly, because
    // GetAlternativeVersionID would take the lock that is already held.
    const Tqrv_Text *Mark = FTable.Find("$MARK_ALTERNATIVE_VERSION");
    const QString Alternative =
        Mark ? AText.GetValue(FTable.GetVersionIndex(Mark->GetValue(AVersionIndex))) : QString();
    return Alternative.isEmpty() ? AText.GetValue(1) : Alternative;
}

QString Tqrv_LangVersions::GetString(const QString &AKey, int AVersionIndex, TLangTextForm AForm) const
{
    if (AKey.isEmpty())
        return {};
    QString Text, VersionID;
    {
        // Found points into the table and is valid only under the lock, so the block takes the
        // text and the ID out of it as copies.
        const QString Key = UpperKey(AKey);
        const std::lock_guard Lock(FLock);
        const Tqrv_Text *Found = FTable.Find(Key);
        // Shows which texts come from the table: those turn into "X", others stay visible. Such a
        // lookup is not noted in the history.
        if (Found && TestKeys && !AForm.IgnoreTests)
            return "X";
        // Noted even when the key is missing, and then in the caller's spelling.
        AddToHistory(Key, Found ? Key : AKey);
        if (!Found)
            return {};
        int VersionIndex = AVersionIndex == lvSecondary ? FSecondary.VersionIndex : AVersionIndex;
        // Index 0 comes from a secondary language that is not open, or from a caller without a
        // language. Both get the current one.
        if (VersionIndex == lvCurrent || VersionIndex == 0)
            VersionIndex = FCurrent.VersionIndex;
        VersionID = FTable.GetVersionID(VersionIndex);
        Text = GetValue(*Found, VersionIndex, AForm);
    }
    Text = ChooseForms(DecodeText(Text), AForm.Count);
    // Copied, so that the test and the call use the same function. It runs without the lock and
    // may look up texts itself.
    const Tqrv_LangVersionGetText Hook = OnGetTextFunc;
    return Hook ? Hook(Text, VersionID) : Text;
}

QString Tqrv_LangVersions::GetString(int ARow, int AVersionIndex, TLangTextForm AForm) const
{
    // The row, counted from 1, only serves to find the key. The rest is an ordinary lookup, with
    // history and test modes.
    const auto Text = GetTextStore(ARow);
    return Text ? GetString(Text->ID, AVersionIndex, AForm) : QString();
}

QString Tqrv_LangVersions::GetStringArray(const QString &AKey, int AItem, const QString &AVersionID) const
{
    return GetString(IndexedKey(AKey, AItem), GetVersionIndex(AVersionID));
}

QString Tqrv_LangVersions::DejSekundarniRetezecPole(const QString &AKey, int AItem) const
{
    // While no secondary language is open, this gives the text of the current one.
    return GetString(IndexedKey(AKey, AItem), lvSecondary);
}

QString Tqrv_LangVersions::GetLongestText_VersionID(const QString &AKey) const
{
    const std::lock_guard Lock(FLock);
    const Tqrv_Text *Text = FTable.Find(UpperKey(AKey));
    return Text ? FTable.GetVersionID(GetWidestVersion(*Text, FPublished)) : QString();
}

// --- The history of keys

void Tqrv_LangVersions::AddToHistory(const QString &AUpperKey, const QString &AKey) const
{
    // Each key has one entry, and asking again moves it to the end: after A, B, A the order is B,
    // A. The caller must hold the lock.
    FAskedKeys[AUpperKey] = {AKey, ++FAskedCount};
}

void Tqrv_LangVersions::WriteKeyToHistory(const QString &AKey) const
{
    const std::lock_guard Lock(FLock);
    AddToHistory(UpperKey(AKey), AKey);
}

QStringList Tqrv_LangVersions::RequiredKeysHistory() const
{
    // The map sorts by the order of asking. No two entries share a number, as the counter rises
    // with each one, so none is overwritten.
    std::map<quint64, QString> Keys;
    {
        const std::lock_guard Lock(FLock);
        for (const TAskedKey &Asked : std::as_const(FAskedKeys))
            Keys[Asked.Order] = Asked.Key;
    }
    QStringList Result;
    for (const auto &[Order, Key] : Keys)
        Result.append(Key);
    return Result;
}

// --- Rows

int Tqrv_LangVersions::GetTextStoresCount() const
{
    const std::lock_guard Lock(FLock);
    return FTable.Count();
}

std::unique_ptr<Tqrv_Text> Tqrv_LangVersions::GetTextStore(int ARow) const
{
    const std::lock_guard Lock(FLock);
    // Callers count rows from 1, the table from 0. They get a copy, which stays valid when the
    // table changes; SetTextStore puts an edited one back.
    return CreateCopy(FTable.GetTextAt(ARow - 1), nullptr);
}

std::unique_ptr<Tqrv_Text> Tqrv_LangVersions::GetTextStore(const QString &AKey) const
{
    const std::lock_guard Lock(FLock);
    return CreateCopy(FTable.Find(UpperKey(AKey)), nullptr);
}

void Tqrv_LangVersions::SetTextStore(const Tqrv_Text &AText)
{
    const std::lock_guard Lock(FLock);
    // The row is found by the ID within AText, so a changed ID does not rename it, and an unknown
    // one adds nothing.
    if (Tqrv_Text *Text = FTable.Find(UpperKey(AText.ID)))
        Text->Assign(&AText);
}

bool Tqrv_LangVersions::ExistujeRetezec(const QString &AKey) const
{
    const std::lock_guard Lock(FLock);
    return FTable.Find(UpperKey(AKey));
}

bool Tqrv_LangVersions::CopyString(const QString &ASourceKey, const QString &ATargetKey)
{
    const std::lock_guard Lock(FLock);
    auto Copy = CreateCopy(FTable.Find(UpperKey(ASourceKey)), nullptr);
    // An existing target is not overwritten; a missing source and an empty target are refused too.
    if (!Copy || ATargetKey.isEmpty() || FTable.Find(UpperKey(ATargetKey)))
        return false;
    // Set before Add, which would otherwise get a second row with the source's key.
    Copy->ID = ATargetKey;
    FTable.Add(std::move(Copy));
    return true;
}

void Tqrv_LangVersions::DeleteString(const QString &AKey)
{
    const std::lock_guard Lock(FLock);
    FTable.Delete(UpperKey(AKey));
}

bool Tqrv_LangVersions::GetPropertyList(const QString &APrefix, QStringList &OKeys,
                                        QStringList &OProperties) const
{
    OKeys = GetKeys(APrefix + ".");
    // Keeps direct properties only, those whose last dot is the one after the prefix. For "FORM1"
    // that is position 5: "FORM1.CAPTION" stays, while "FORM1.BUTTON.CAPTION" has its last dot at
    // 12 and goes.
    OKeys.removeIf([&](const QString &Key) { return Key.lastIndexOf('.') != APrefix.size(); });
    OProperties.clear();
    // Both lists run in parallel: the property at a position belongs to the key at the same one.
    for (const QString &Key : OKeys)
        OProperties.append(Key.mid(APrefix.size() + 1));
    return !OKeys.isEmpty();
}

// The keys that begin so, in their order.
QStringList Tqrv_LangVersions::GetKeys(const QString &APrefix) const
{
    const QString Prefix = UpperKey(APrefix);
    const std::lock_guard Lock(FLock);
    QStringList Result;
    // The keys are sorted, so those with the prefix stand together. The loop starts at the first
    // that can match and ends at the first that does not.
    for (int Row = FTable.LowerBound(Prefix); Row < FTable.Count() && FTable.GetKeyAt(Row).startsWith(Prefix);
         ++Row)
        Result.append(FTable.GetKeyAt(Row));
    return Result;
}

// --- Texts of several languages in one string: "CZ", CR and the text, then LF and the next language

static int IndexOfEntry(const QStringList &AEntries, const QString &AVersionID)
{
    // Only the part before the first CR is compared, so a text that happens to contain an ID is
    // not mistaken for an entry.
    for (int i = 0; i < AEntries.size(); ++i)
        if (AEntries[i].section('\r', 0, 0).compare(AVersionID, Qt::CaseInsensitive) == 0)
            return i;
    return -1;
}

QString Tqrv_LangVersions::DejRetezecZeStringu(const QString &APacked, int AVersionIndex) const
{
    const QStringList Entries = APacked.split('\n');
    // For a language that is not there, value(-1) gives an empty string. The text is everything
    // after the first CR, so its own line breaks, kept as CR, survive: from "CZ\rAno\nDE\rJa" the
    // language DE gets "Ja".
    return Entries.value(IndexOfEntry(Entries, GetVersionID(AVersionIndex))).section('\r', 1);
}

QString Tqrv_LangVersions::NastavRetezecDoStringu(const QString &APacked, const QString &AText,
                                                  int AVersionIndex) const
{
    const QString VersionID = GetVersionID(AVersionIndex);
    if (VersionID.isEmpty())
        return APacked;
    // A line break of another kind would end the entry.
    const QString Entry = VersionID + '\r' + QString(AText).replace("\r\n", "\r").replace('\n', '\r');
    // Splitting an empty string would otherwise give one empty entry, and the result would begin
    // with a line feed.
    QStringList Entries = APacked.split('\n', Qt::SkipEmptyParts);
    // An entry that exists is replaced in its place, so the order of the languages stays.
    if (const int Index = IndexOfEntry(Entries, VersionID); Index >= 0)
        Entries[Index] = Entry;
    else
        Entries.append(Entry);
    return Entries.join('\n');
}

QString Tqrv_LangVersions::NastavRetezceDoStringu(const QString &AKey) const
{
    QString Packed;
    for (int i = 1; i <= GetVersionCount(); ++i)
        Packed = NastavRetezecDoStringu(Packed, GetString(AKey, i), i);
    return Packed;
}
