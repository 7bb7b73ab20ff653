#pragma once

#include <functional>
#include <QString>

class TMenu;
class Tqrv_IniFile;

// The files that the user opened last, the newest first, in the section "POSLEDNI SOUBORY" of an INI file.

// Nothing for a project that has no file yet. Files that have gone leave the list.
void AddToRecentFiles(Tqrv_IniFile AIniFile, const QString &AFileName, const QString &ADescription,
                      int AMaxCount = 5);
QString GetRecentFile(const Tqrv_IniFile &AIniFile, int AIndex); // from 1; empty after the last

// How they look in a menu, as a sum.
enum TRecentFilesOptions {
    rfFullPath = 1, // otherwise without the folder
    rfHintFileName = 2,
    rfDescription = 4,
    rfHintDescription = 8,
    rfNumbers = 16, // which are shortcut letters too
    rfSeparator = 32,
    rfOnlyExisting = 64
};
// Puts them at the end of the menu, in place of those that an earlier call has put there.
void FillRecentFilesMenu(TMenu &AMenu, const Tqrv_IniFile &AIniFile, int AMaxCount, int AOptions,
                         const std::function<void(const QString &AFileName)> &AOnClick);

// The tag of their menu items. A main window that fills the menu in another way uses it too.
constexpr int RecentFilesTag = 1001;
