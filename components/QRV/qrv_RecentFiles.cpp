/*
 * Keeps the recently opened files in an INI section, as numbered pairs of name and description,
 * and makes menu items of them. Adding reads the list, puts the new file in front and writes the
 * pairs again from 1; filling the menu just reads. Both read through ReadRecentFiles, which stops
 * at the first empty name, so the numbers must have no gap.
 */
#include "qrv_RecentFiles.h"

#include "Files.h"
#include "qrv_FileUtils.h"
#include "qrv_IniFile.h"
#include "qrv_Menu.h"
#include "qrv_StringBaseUtils.h"

#include <QFileInfo>

static const QString Section = "POSLEDNI SOUBORY";

static QString FileKey(int AIndex)
{
    return "SOUBOR " + QString::number(AIndex);
}

static QString DescriptionKey(int AIndex)
{
    return "POPIS " + QString::number(AIndex);
}

static bool Exists(const QString &AFileName)
{
    return QFileInfo::exists(FindFile(AFileName));
}

namespace {

struct TRecentFile {
    QString FileName;
    QString Description;
};

} // namespace

static std::vector<TRecentFile> ReadRecentFiles(const Tqrv_IniFile &AIniFile, int AMaxCount)
{
    std::vector<TRecentFile> Files;
    for (int i = 1; i <= AMaxCount; ++i) {
        const QString FileName = GetRecentFile(AIniFile, i);
        if (FileName.isEmpty())
            break;
        Files.push_back({FileName, AIniFile.ReadString(Section, DescriptionKey(i))});
    }
    return Files;
}

QString GetRecentFile(const Tqrv_IniFile &AIniFile, int AIndex)
{
    return AIniFile.ReadString(Section, FileKey(AIndex));
}

void AddToRecentFiles(Tqrv_IniFile AIniFile, const QString &AFileName, const QString &ADescription,
                      int AMaxCount)
{
    if (AFileName.isEmpty())
        return;
    std::vector<TRecentFile> Files = ReadRecentFiles(AIniFile, AMaxCount);
    // The file moves to the front instead of appearing twice. With at most five, A B C D E becomes
    // C A B D E when C is opened again, and F A B C D when F is new.
    std::erase_if(Files, [&](const TRecentFile &AFile) {
        return !Exists(AFile.FileName) || IsSameFileName(AFile.FileName, AFileName);
    });
    Files.insert(Files.begin(), {AFileName, ADescription});
    Files.resize(std::min<size_t>(Files.size(), AMaxCount));

    AIniFile.WriteThrough = false; // all of it at once
    int Index = 0;
    for (const TRecentFile &File : Files) {
        AIniFile.WriteString(Section, FileKey(++Index), File.FileName);
        AIniFile.WriteString(Section, DescriptionKey(Index), File.Description);
    }
    AIniFile.Save();
}

void FillRecentFilesMenu(TMenu &AMenu, const Tqrv_IniFile &AIniFile, int AMaxCount, int AOptions,
                         const std::function<void(const QString &AFileName)> &AOnClick)
{
    // Takes away what an earlier call has added; items with other tags stay.
    AMenu.Remove(RecentFilesTag);
    QStringList Shown;
    for (const TRecentFile &File : ReadRecentFiles(AIniFile, AMaxCount)) {
        // Entries above the new count are not erased when the list gets shorter. If B has gone
        // from A B C D E and D is opened, D A C E is written and number 5 is still E. The first
        // one, which is the newer, counts.
        const auto IsThis = [&](const QString &AShown) { return IsSameFileName(AShown, File.FileName); };
        if (std::ranges::any_of(Shown, IsThis))
            continue;
        if (AOptions & rfOnlyExisting && !Exists(File.FileName))
            continue;
        // Waits for the first file that is really shown, so an empty list leaves no lone
        // separator.
        if (Shown.isEmpty() && AOptions & rfSeparator) {
            TMenuItem *Separator = AMenu.Pridej({});
            Separator->setSeparator(true);
            Separator->Tag = RecentFilesTag;
        }
        Shown.append(File.FileName);

        QString Caption = AOptions & rfFullPath ? File.FileName : QFileInfo(File.FileName).fileName();
        if (AOptions & rfDescription)
            Caption = JoinWithSeparator(Caption, File.Description, " - ");
        // Before the number is added, whose own & must stay single: R&D.txt becomes "&1.
        // R&&D.txt".
        Caption.replace("&", "&&");
        if (AOptions & rfNumbers)
            Caption = "&" + QString::number(Shown.size()) + ". " + Caption;
        QString Hint = AOptions & rfHintFileName ? File.FileName : QString();
        if (AOptions & rfHintDescription)
            Hint = JoinWithSeparator(Hint, File.Description, "-");

        TMenuItem *Item = AMenu.Pridej(Caption);
        Item->Tag = RecentFilesTag;
        Item->setToolTip(Hint);
        // Copies, because the click comes after the references have ended.
        Item->OnClick = [AOnClick, FileName = File.FileName] { AOnClick(FileName); };
    }
}
