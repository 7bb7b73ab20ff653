/*
 * Keeps an INI file as a list of text lines and answers each read by searching them, so nothing is
 * parsed into a separate structure that could lose comments or order. Objects that name the same
 * file share one TContent, found through a static map. A write becomes a function that edits the
 * lines: Change runs it in memory and queues it, and Save reads the file again, replays the queue
 * over it under a lock file and replaces the file. Positions found in the lines hold only until
 * the lines change, so queued functions search anew each time they run.
 */
#include "qrv_IniFile.h"

#include "CodePage.h"
#include "Files.h"
#include "qrv_Debug.h"
#include "qrv_FileUtils.h"
#include "qrv_LangVersions.h"
#include "qrv_Lists.h"
#include "qrv_StringBaseUtils.h"
#include "UserInterface.h"

#include <algorithm>
#include <map>
#include <optional>
#include <QCoreApplication>
#include <QDateTime>
#include <QFileInfo>
#include <QRegularExpression>
#include <QSet>

// --- Lines, sections and keys

static bool IsSame(QStringView AName1, QStringView AName2)
{
    return AName1.compare(AName2, Qt::CaseInsensitive) == 0;
}

static bool IsBlank(const QString &ALine)
{
    return TrimText(ALine).isEmpty();
}

static QString OnOneLine(QString AText)
{
    // The pair goes first; otherwise a "\r\n" would turn into two spaces instead of one.
    return AText.replace("\r\n", " ").replace('\r', ' ').replace('\n', ' ');
}

// The name in a line such as "[NAME]" or "[NAME](BASE)"; empty for any other line.
static QStringView HeaderName(const QString &ALine)
{
    const QStringView Line = QStringView(ALine).trimmed();
    // A line with "=" counts as a key even when it begins with a bracket: "[A]=1" has the key
    // "[A]".
    if (!Line.startsWith('[') || Line.contains('='))
        return {};
    const qsizetype End = Line.indexOf(']');
    // End is -1 without "]" and 1 for "[]", and neither is a header. For "[AB]" it is 3, which
    // gives the two characters after the bracket.
    return End > 1 ? Line.mid(1, End - 1) : QStringView();
}

// The search for "(" starts at "]", so parentheses within the name itself, as in "[Tisk (1)]", are
// not taken for a base. In "[B](A)" Begin is 3 and End is 5, which gives "A". The result is a view
// into AHeader and must not outlive it.
static QStringView BaseName(const QString &AHeader)
{
    const qsizetype Begin = AHeader.indexOf('(', AHeader.indexOf(']'));
    const qsizetype End = AHeader.indexOf(')', Begin);
    return Begin >= 0 && End >= 0 ? QStringView(AHeader).mid(Begin + 1, End - Begin - 1) : QStringView();
}

static bool IsHeader(const QString &ALine)
{
    return !HeaderName(ALine).isEmpty();
}

// The key is not trimmed: "A =1" has the key "A " and is not found as "A". A line "=1" has an
// empty key that is not null, so callers test isNull and not isEmpty.
static QStringView KeyOf(const QString &ALine) // null for a line without "="
{
    const qsizetype End = ALine.indexOf('=');
    return End >= 0 ? QStringView(ALine).left(End) : QStringView();
}

namespace {

// The section's own lines run from Header + 1 up to but not including End, and blank lines before
// the next header belong to it.
struct TSection {
    qsizetype Header = -1; // -1 for none
    qsizetype End = 0;     // the next header, or the end of the file
};

} // namespace

// The first section of the name counts, later ones of the same name are not seen. For the lines
// "[A]", "x=1", "[B]" the result is {0, 2} for A and {2, 3} for B.
static TSection FindSection(const QStringList &ALines, QStringView AName)
{
    TSection Found;
    for (qsizetype I = 0; I < ALines.size(); ++I) {
        const QStringView Name = HeaderName(ALines[I]);
        if (Name.isEmpty())
            continue;
        if (Found.Header >= 0)
            return {Found.Header, I};
        // Name is not empty here, so an empty AName matches nothing. This is what ends the
        // inheritance at a section without a base.
        if (IsSame(Name, AName.trimmed()))
            Found = {I, ALines.size()};
    }
    return Found;
}

// The section and those that it inherits from, the nearest first. A circle of them ends where it began.
static std::vector<TSection> FindSections(const QStringList &ALines, const QString &AName)
{
    std::vector<TSection> Found;
    TSection Section = FindSection(ALines, AName);
    // Sections are told apart by the position of their header. With "[A](B)" and "[B](A)" a search
    // for A gives A and B, then meets A again and stops. A base that does not exist ends the chain
    // too.
    while (Section.Header >= 0 &&
           std::ranges::find(Found, Section.Header, &TSection::Header) == Found.end()) {
        Found.push_back(Section);
        Section = FindSection(ALines, BaseName(ALines[Section.Header]));
    }
    return Found;
}

// For a section that was not found, {-1, 0}, this asks for 0 lines from position 0, so callers get
// an empty list without a test of their own.
static QStringList LinesOf(const QStringList &ALines, const TSection &ASection)
{
    return ALines.mid(ASection.Header + 1, ASection.End - ASection.Header - 1);
}

// Each key once, those of the last section first.
static QStringList KeysOf(const QStringList &ALines, const std::vector<TSection> &ASections)
{
    QStringList Keys;
    // Starting from the most distant base decides the spelling as well: with "Port" in the base
    // and "PORT" in the section, the list holds "Port" in the base's place.
    for (auto Section = ASections.rbegin(); Section != ASections.rend(); ++Section)
        for (const QString &Line : LinesOf(ALines, *Section))
            if (const auto Key = KeyOf(Line); !Key.isNull() && !Keys.contains(Key, Qt::CaseInsensitive))
                Keys += Key.toString();
    return Keys;
}

// Gives the position in the whole file, or -1. The nearest section wins, and within it the first
// line with the key. The line may stand in a base, so a caller that changes it changes the value
// for the other sections that inherit it.
static qsizetype FindKeyLine(const QStringList &ALines, const QString &ASection, const QString &AKey)
{
    for (const TSection &Section : FindSections(ALines, ASection))
        for (qsizetype I = Section.Header + 1; I < Section.End; ++I)
            if (const auto Key = KeyOf(ALines[I]); !Key.isNull() && IsSame(Key, AKey))
                return I;
    return -1;
}

static void RemoveLines(QStringList &ALines, qsizetype ABegin, qsizetype AEnd)
{
    // AEnd is the first line that stays.
    ALines.remove(ABegin, AEnd - ABegin);
}

static void RemoveSection(QStringList &ALines, const QString &AName)
{
    // A second one of that name would come to light.
    for (TSection Section; (Section = FindSection(ALines, AName)).Header >= 0;)
        RemoveLines(ALines, Section.Header, Section.End);
}

// Removes the section that holds a line, when nothing but blank lines is left of it. One that inherits still
// has its inherited keys.
static void RemoveSectionIfEmpty(QStringList &ALines, qsizetype AIndex)
{
    // AIndex is where the removed line stood, so it may equal the size of the list when that was
    // the last line. The two loops widen the gap over blank lines on both sides.
    qsizetype Begin = AIndex;
    while (Begin > 0 && IsBlank(ALines[Begin - 1]))
        --Begin;
    qsizetype End = AIndex;
    while (End < ALines.size() && IsBlank(ALines[End]))
        ++End;
    // Between Begin and End nothing is left, so the section is empty when a header stands right
    // before and another header or the end right after. With "[A]", "", "[B]" and AIndex 1, the
    // first two lines go. A comment left in the section keeps it.
    if (Begin > 0 && IsHeader(ALines[Begin - 1]) && BaseName(ALines[Begin - 1]).isEmpty() &&
        (End == ALines.size() || IsHeader(ALines[End])))
        RemoveLines(ALines, Begin - 1, End);
}

// Blank lines stand before headers only, but for one in the first line.
static QStringList Arranged(const QStringList &ALines)
{
    // The lines "[A]", "", "x=1", "[B]" become "[A]", "x=1", "", "[B]". Changes can therefore
    // insert at the end of a section without regard to the blank line there.
    QStringList Result;
    for (const QString &Line : ALines) {
        if (!Result.isEmpty() && IsBlank(Line))
            continue;
        if (!Result.isEmpty() && IsHeader(Line))
            Result += QString();
        Result += Line;
    }
    return Result;
}

// --- The file

namespace {

// Waits for other programs that change the same file, but no longer than a second, and never again for a lock
// that was still there then: settings are no reason to keep a user waiting.
class TSettingsLock {
public:
    TSettingsLock(const QString &AFileName, std::optional<QDateTime> &AOutwaited) : FLock(AFileName)
    {
        // The modification time stands for one particular lock file. If it is the one already
        // waited for in vain, Take gets no time at all; a lock file with another time is waited
        // for again. The constructor does not report a failure, and the save goes on without the
        // lock.
        const auto GetTime = [&] { return QFileInfo(AFileName + ".lock").lastModified(); };
        if (!FLock.Take(GetTime() == AOutwaited ? 0 : 1000))
            AOutwaited = GetTime();
    }

private:
    TFileLock FLock;
};

} // namespace

// The lines of one file for all its objects.
struct Tqrv_IniFile::TContent {
    // Tells whether the file is still the one that was read.
    struct TState {
        QDateTime Time;
        // A missing file has the default state, and -1 sets it apart from an empty file, whose
        // size is 0.
        qint64 Size = -1;
        bool operator==(const TState &) const = default;
    };
    // A change is kept as a function because it may run several times, each time over lines
    // freshly read from the file.
    struct TUnsaved {
        QString Place; // of two changes to one place the later one counts
        TChange Change;
    };

    // NothingNew is a success too, but only Written leads to a numbered backup.
    enum class TSaved { Failed, NothingNew, Written };

    explicit TContent(const QString &AFileName) : FileName(AFileName) {}

    TState StateOfFile() const;
    bool Load();
    bool LoadForSaving(); // a missing file is empty, and Lines stay
    TSaved Save();
    bool WriteLines();

    const QString FileName;
    // The lines as last read or written. Whatever makes Lines differ from them after a reading is
    // still to be saved.
    QStringList InFile;
    std::vector<TUnsaved> Unsaved;
    QStringList Lines; // InFile with the unsaved changes
    TState State;
    // Kept with the file and not with one save, so that the next save knows of the wait before it.
    std::optional<QDateTime> OutwaitedLock;
};

Tqrv_IniFile::TContent::TState Tqrv_IniFile::TContent::StateOfFile() const
{
    const QFileInfo File(FileName);
    return File.exists() ? TState{File.lastModified(), File.size()} : TState();
}

bool Tqrv_IniFile::TContent::Load()
{
    // Taken before the reading. If the file changes meanwhile, the older state is remembered and
    // the next comparison finds a difference; taken afterwards, it would hide that change.
    const TState NewState = StateOfFile();
    Tqrv_StringList File;
    if (FileName.isEmpty() || !File.LoadFromFile(FileName))
        return false;
    State = NewState;
    InFile = File.Lines();
    Lines = InFile;
    // Replayed in the order they were made, over what the file holds now. Changes of a ReadOnly
    // object are not in the queue and end here.
    for (const TUnsaved &Change : Unsaved)
        Change.Change(Lines);
    return true;
}

bool Tqrv_IniFile::TContent::LoadForSaving()
{
    // False comes only from a file that exists and cannot be read. For a missing one InFile is
    // emptied, so lines in memory differ from it and Save creates the file with them.
    if (QFileInfo::exists(FindFile(FileName)))
        return Load();
    InFile.clear();
    return true;
}

Tqrv_IniFile::TContent::TSaved Tqrv_IniFile::TContent::Save()
{
    // Without the lock, because that waits for the disk.
    const bool IsNew = !LoadForSaving() || Lines != InFile;
    // The file is read a second time under the lock, because another program may have written it
    // since the first look. When the first look finds that the file already holds the changes,
    // there is neither a lock nor a write.
    if (IsNew) {
        const TSettingsLock Lock(FileName, OutwaitedLock);
        // A file that cannot be read is not written over: what is in memory is not its content.
        if (!LoadForSaving() || !WriteLines())
            return TSaved::Failed;
    }
    // Also when nothing was new, for then the file holds these changes already. After a failure
    // the return above leaves them queued.
    Unsaved.clear();
    return IsNew ? TSaved::Written : TSaved::NothingNew;
}

bool Tqrv_IniFile::TContent::WriteLines()
{
    const Tqrv_StringList File(Arranged(Lines));
    if (!ReplaceFile(FileName, TextToUtf16(File.Text())))
        return false;
    // The new state is noted after the write, or an object with ReadThrough would take our own
    // write for a foreign one. The lines are taken back as arranged, so memory and file agree.
    State = StateOfFile();
    InFile = File.Lines();
    Lines = InFile;
    return true;
}

// --- Tqrv_IniFile

Tqrv_IniFile::Tqrv_IniFile(const QString &AFileName) : FFileName(AFileName)
{
    static std::map<QString, std::weak_ptr<TContent>> Contents; // by the file's one name
    const QFileInfo File(FindFile(AFileName));
    // Links and relative paths lead to one canonical name, but a missing file has none, hence the
    // absolute path for it.
    const QString Name = File.exists() ? File.canonicalFilePath() : File.absoluteFilePath();
    // The map does not keep a content alive. When its last object is gone, the pointer here
    // expires and lock() below gives null, so a new content takes its place.
    std::weak_ptr<TContent> &Known = Contents[Name];
    FContent = Known.lock();
    if (!FContent)
        Known = FContent = std::make_shared<TContent>(Name);
    // A content that is already known is read anew too; its unsaved changes are replayed, those of
    // a ReadOnly object are dropped. A failure leaves the lines as they were, which for a new
    // content means none.
    FContent->Load();
}

bool Tqrv_IniFile::Load()
{
    return FContent->Load();
}

// The user hears of each file once. Not at once: settings are saved in the midst of other things.
static void TellUnsaved(const QString &AFileName)
{
    const auto Tell = [AFileName] {
        static QSet<QString> Told;
        if (Told.contains(AFileName))
            return;
        // Noted before the dialog opens, so a call that runs while it is open finds the name and
        // stays quiet.
        Told.insert(AFileName);
        QString Text = GetLangText("TextNastaveniNelzeUlozitS", "Nastavení nelze uložit do souboru %s.");
        TUserInterface::Get().MessageMovieDlg(Text.replace("%s", AFileName), mtWarning, mbOK);
    };
    // Without an application object there is no event loop to queue the call in, and only the log
    // tells of the failure.
    if (qApp)
        QMetaObject::invokeMethod(qApp, Tell, Qt::QueuedConnection);
}

bool Tqrv_IniFile::Save()
{
    if (ReadOnly)
        return true;
    const auto Saved = FContent->Save();
    if (Saved == TContent::TSaved::Failed) {
        GlobalDebugLog().WriteError("Tqrv_IniFile.Save: nelze uložit soubor " + FFileName);
        TellUnsaved(FFileName);
    }
    // Made after the write, so the backup is taken from the file as just saved.
    if (Saved == TContent::TSaved::Written && KeepPreviousFileCount > 0)
        MakeNumberedBackup(FContent->FileName, KeepPreviousFileCount);
    return Saved != TContent::TSaved::Failed;
}

const QStringList &Tqrv_IniFile::Lines() const
{
    // When the reading fails, State stays as it was, so each later call tries again and meanwhile
    // gives the old lines.
    if (ReadThrough && FContent->StateOfFile() != FContent->State)
        FContent->Load();
    return FContent->Lines;
}

void Tqrv_IniFile::Change(const QString &APlace, TChange AChange)
{
    // Runs in memory first, so readers see the change even if saving fails.
    AChange(FContent->Lines);
    if (ReadOnly)
        return;
    const QString Place = APlace.toUpper();
    // The names are compared without regard to case, hence the upper case above. Only the
    // identical place is dropped: a change of section A leaves a queued one of its key X, and
    // replaying them in order gives the right result.
    std::erase_if(FContent->Unsaved, [&](const auto &Unsaved) { return Unsaved.Place == Place; });
    FContent->Unsaved.push_back({Place, std::move(AChange)});
    if (WriteThrough)
        Save();
}

// --- Reading

QString Tqrv_IniFile::ReadString(const QString &ASection, const QString &AKey, const QString &ADefault) const
{
    // Taken once for the whole reading: with ReadThrough a second call could read the file anew,
    // and Index would point to another line.
    const QStringList &Lines = this->Lines();
    const qsizetype Index = FindKeyLine(Lines, ASection, AKey);
    return Index >= 0 ? Lines[Index].mid(Lines[Index].indexOf('=') + 1) : ADefault;
}

// Decimal, or hexadecimal after "$", "x" or "0x".
static std::optional<int> WholeNumber(const QString &AText)
{
    // Spaces may stand before the number but not after it. "0x1F" is 31 and "-$10" is -16.
    static const QRegularExpression Form("^ *([+-]?)(?:(\\$|0?[xX])([0-9A-Fa-f]+)|([0-9]+))$");
    const auto Match = Form.match(AText);
    if (!Match.hasMatch())
        return {};
    const bool IsHexadecimal = Match.hasCaptured(2);
    bool IsNumber;
    // Hexadecimal digits beyond 32 bits fail in toUInt. Decimal ones go through 64 bits, so that
    // the range can be checked below.
    qint64 Number = IsHexadecimal ? int(Match.captured(3).toUInt(&IsNumber, 16)) // $FFFFFFFF is -1
                                  : Match.captured(4).toLongLong(&IsNumber);
    if (Match.captured(1) == "-")
        Number = -Number;
    // 2147483648 changes when cut to int and is refused, while -2147483648 passes, because the
    // sign is applied before the check.
    return IsNumber && Number == int(Number) ? std::optional<int>(Number) : std::nullopt;
}

int Tqrv_IniFile::ReadInteger(const QString &ASection, const QString &AKey, int ADefault) const
{
    return WholeNumber(ReadString(ASection, AKey)).value_or(ADefault);
}

bool Tqrv_IniFile::ReadBool(const QString &ASection, const QString &AKey, bool ADefault) const
{
    const QString Value = ReadString(ASection, AKey).toUpper();
    if (Value.isEmpty())
        return ADefault;
    // Zero and negative numbers are false. A single "X" has no digits after it, so it is no number
    // and gets to the letters below. Other words, such as "OFF", are false whatever the default.
    if (const auto Number = WholeNumber(Value))
        return *Number > 0;
    return Value == "ON" || TCharSet("ATX").Contains(Value[0]); // ano, true, x
}

double Tqrv_IniFile::ReadFloat(const QString &ASection, const QString &AKey, double ADefault) const
{
    const QString Value = ReadString(ASection, AKey);
    return IsValidNumber(Value) ? TextToReal(Value) : ADefault;
}

bool Tqrv_IniFile::SectionExists(const QString &ASection) const
{
    return !FindSections(Lines(), ASection).empty();
}

// True for an inherited key and for one with an empty value as well.
bool Tqrv_IniFile::ValueExists(const QString &ASection, const QString &AKey) const
{
    return FindKeyLine(Lines(), ASection, AKey) >= 0;
}

QStringList Tqrv_IniFile::ReadSections() const
{
    QStringList Names = ReadSectionsOrig();
    for (QString &Name : Names)
        Name = Name.toUpper();
    return Names;
}

// The base is left out: "[B](A)" gives "B". A name that stands twice is listed twice.
QStringList Tqrv_IniFile::ReadSectionsOrig() const
{
    QStringList Names;
    for (const QString &Line : Lines())
        if (IsHeader(Line))
            Names += HeaderName(Line).toString();
    return Names;
}

QStringList Tqrv_IniFile::ReadSection(const QString &ASection) const
{
    const QStringList &Lines = this->Lines();
    return KeysOf(Lines, FindSections(Lines, ASection));
}

QStringList Tqrv_IniFile::ReadSectionOrig(const QString &ASection) const
{
    const QStringList &Lines = this->Lines();
    const std::vector<TSection> Sections = FindSections(Lines, ASection);
    // With "x=1" in the base and "y=2" in the section, the result is "x", "y=2". The test for
    // empty is needed because begin() + 1 is not valid for an empty vector.
    return Sections.empty()
               ? QStringList()
               : KeysOf(Lines, {Sections.begin() + 1, Sections.end()}) + LinesOf(Lines, Sections[0]);
}

QStringList Tqrv_IniFile::ReadSectionValues(const QString &ASection) const
{
    const QStringList &Lines = this->Lines();
    return LinesOf(Lines, FindSection(Lines, ASection));
}

// --- Writing

// Under other names nothing would be found again, and every change would add a line.
bool Tqrv_IniFile::CheckNames(const QString &ASection, const QString &AKey) const
{
    // A "]" would end the name too early, and "=" would make a header look like a key, or move
    // part of a key into its value.
    const bool AreValid = !ASection.contains(']') && !ASection.contains('=') && !AKey.contains('=');
    if (!AreValid)
        GlobalDebugLog().WriteError("Tqrv_IniFile: neplatný název [" + ASection + "] " + AKey +
                                    " v souboru " + FFileName);
    return AreValid;
}

void Tqrv_IniFile::WriteString(const QString &ASection, const QString &AKey, const QString &AValue)
{
    // Line breaks are replaced first, so that the lookup and the written header use the same name.
    const QString Name = OnOneLine(ASection).trimmed();
    if (Name.isEmpty() || !CheckNames(Name, AKey))
        return;
    const QString Key = OnOneLine(AKey);
    const QString Line = Key + "=" + OnOneLine(AValue);
    // The place joins section and key by a line break, which neither of them can hold here. The
    // function captures copies, since it may run again long after this call.
    Change(Name + "\n" + Key, [=](QStringList &Lines) {
        // An existing line is replaced where it stands, even in a base. Otherwise the key goes to
        // the end of its own section, and without a section both are added at the end of the file.
        if (const qsizetype Index = FindKeyLine(Lines, Name, Key); Index >= 0)
            Lines[Index] = Line;
        else if (const TSection Section = FindSection(Lines, Name); Section.Header >= 0)
            Lines.insert(Section.End, Line);
        else
            Lines << "[" + Name + "]" << Line;
    });
}

void Tqrv_IniFile::WriteInteger(const QString &ASection, const QString &AKey, int AValue)
{
    WriteString(ASection, AKey, QString::number(AValue));
}

void Tqrv_IniFile::WriteBool(const QString &ASection, const QString &AKey, bool AValue)
{
    WriteString(ASection, AKey, AValue ? "1" : "0");
}

void Tqrv_IniFile::WriteFloat(const QString &ASection, const QString &AKey, double AValue)
{
    WriteString(ASection, AKey, RealToText(AValue, -6));
}

void Tqrv_IniFile::DeleteKey(const QString &ASection, const QString &AKey)
{
    // The same form of place as in WriteString, so deleting a key replaces an unsaved write to it,
    // and the other way round.
    Change(ASection.trimmed() + "\n" + AKey, [=](QStringList &Lines) {
        const qsizetype Index = FindKeyLine(Lines, ASection, AKey);
        if (Index < 0)
            return;
        // Just the one line goes. If a base has the key too, its value shows from now on.
        Lines.removeAt(Index);
        RemoveSectionIfEmpty(Lines, Index);
    });
}

void Tqrv_IniFile::WriteSection(const QString &ASection, const QStringList &ALines)
{
    if (!CheckNames(ASection))
        return;
    QStringList Section = {"[" + ASection.trimmed() + "]"};
    Section += ALines;
    // A line break within an item would otherwise turn into a further line when the file is read
    // again, possibly a header.
    for (QString &Line : Section)
        Line = OnOneLine(Line);
    // Removing and adding are one change, so a replay cannot do half of it. The section moves to
    // the end of the file, and its new header names no base.
    Change(ASection.trimmed(), [=](QStringList &Lines) {
        RemoveSection(Lines, ASection);
        Lines += Section;
    });
}

void Tqrv_IniFile::EraseSection(const QString &ASection)
{
    Change(ASection.trimmed(), [=](QStringList &Lines) { RemoveSection(Lines, ASection); });
}

QStringList Tqrv_IniFile::GetContent() const
{
    return Lines();
}

void Tqrv_IniFile::SetContent(const QStringList &ALines)
{
    // The empty place stands for the whole content. A replay puts these lines over whatever the
    // file holds by then, and changes queued later are made on top.
    Change({}, [=](QStringList &Lines) { Lines = ALines; });
}

// --- The object stream

constexpr int StreamVersion = 1;

bool Tqrv_IniFile::Load(TReader &AReader)
{
    return AReader.Record([&] {
        AReader.Block(1, [&] {
            AReader.ReadInteger(); // the version, which nothing depends on
            // Finds the file's full name by the usual way. The content it shares with other
            // objects is given up again below.
            Tqrv_IniFile Ini(AReader.ReadString());
            Ini.ReadThrough = AReader.ReadBoolean();
            Ini.WriteThrough = AReader.ReadBoolean();
            Tqrv_StringList Lines;
            AReader.ReadObject(Lines);
            // Until the file is read again. Its other objects keep what stands in it.
            Ini.FContent = std::make_shared<TContent>(Ini.FContent->FileName);
            // These lines are not queued as changes, so the next successful reading of the file
            // replaces them; with ReadThrough that can be the very first read. ReadOnly and
            // KeepPreviousFileCount are not in the stream and return to their defaults.
            Ini.FContent->Lines = Lines.Lines();
            *this = Ini;
        });
    });
}

// The order of the items must match Load above. Lines() lets ReadThrough take effect, so the
// stream gets the file's present content.
bool Tqrv_IniFile::Save(TWriter &AWriter) const
{
    return AWriter.Record([&] {
        AWriter.Block(1, [&] {
            AWriter.WriteInteger(StreamVersion);
            AWriter.WriteString(FFileName);
            AWriter.WriteBoolean(ReadThrough);
            AWriter.WriteBoolean(WriteThrough);
            AWriter.WriteObject(Tqrv_StringList(Lines()));
        });
    });
}
