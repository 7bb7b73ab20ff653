#pragma once

#include "qrv_LangTable.h"
#include "qrv_LangVersions.h"

#include <atomic>
#include <mutex>
#include <QHash>

// A language in use. Its index is 0 and its texts are empty while none is.
struct Tqrv_LangVersion {
    int VersionIndex = 0;
    QString VersionID;
    QString FontName;
    int FontCharset = 0;
    QString PrintFontName;
    int PrintFontCharset = 0;
    QString PrintSuffix = {}; // of the keys that name the print font
};

// The text store: the language table and the languages in use. A text is written as
//
//     Jednotka má <19><1>1;%scount komoru<19><1>2÷4;%scount komory<19><1>;%scount komor
//
// with characters by their codes and with forms that depend on a count. Any thread may look texts up; the
// table and the language of the screen change on the user-interface thread only.
class Tqrv_LangVersions {
public:
    // The file type is ftText, ftXls, or ftByName to go by the extension. When loading fails, the store keeps
    // what it had and refuses to save over that file until a load succeeds.
    bool Load(const QString &AFileName, int AFileType = ftByName, const QString &APassword = {},
              bool AClear = true);
    // Without name and type those of the loaded file.
    bool Save(const QString &AFileName = {}, int AFileType = -1, const QString &APassword = {},
              bool ARemember = false);
    QString GetFileName() const { return FFileName; }
    void ClearData();

    // --- Languages

    int GetVersionCount() const;
    QString GetVersionID(int AVersionIndex) const;
    int GetVersionIndex(const QString &AVersionID) const; // 0 for an unknown ID, the current one for none
    QString GetVersionName(int AVersionIndex, TVersionName AName) const;
    QString GetAlternativeVersionID(const QString &AVersionID) const; // its texts replace missing ones
    Tqrv_LangVersion GetVersion(int AVersionIndex, const QString &APrintSuffix = {}) const;

    // The language of the screen. One that the table does not have changes nothing.
    void SetVersion(int AVersionIndex);
    void SetVersion(const QString &AVersionID) { SetVersion(GetVersionIndex(AVersionID)); }
    Tqrv_LangVersion Current() const;
    QString HelpPath;         // folder of the help files
    QString HelpFile() const; // in the current language; empty when there is none

    // The secondary language is that of a document while it is made; afterwards its texts are those of the
    // current one. The suffix names print fonts of its own.
    void OtevriSekundarniVerzi(int AVersionIndex, const QString &APrintSuffix = {});
    void OtevriSekundarniVerzi(const QString &AVersionID, const QString &APrintSuffix = {})
    {
        OtevriSekundarniVerzi(GetVersionIndex(AVersionID), APrintSuffix);
    }
    void ZavriSekundarniVerzi();
    Tqrv_LangVersion Secondary() const;
    Tqrv_LangVersion LastSecondary() const; // stays when it is closed

    // --- Languages on offer: the published ones, unless a list such as "CZ;EN" says which

    enum TVersions { All, Published, Shown };
    void SetShownLanguages(const QString &AVersionIDs);
    QStringList GetVersionIDs(TVersions AVersions) const;
    QStringList GetVersionsList(TVersions AVersions, TVersionName AName) const; // only those with a name
    bool IsVersionShown(const QString &AVersionID) const;
    QString GetPublishedVersionID(int AIndex) const { return GetVersionIDs(Shown).value(AIndex - 1); }
    int GetPublishedVersionIndex(const QString &AVersionID) const; // -1 when it is not shown
    QString GetFirstPublishedVersion() const { return GetPublishedVersionID(1); }
    int GetFirstPublishedVersionIndex() const; // among all languages; 0 when none is shown

    // --- Texts by key

    QString GetString(const QString &AKey, int AVersionIndex = lvCurrent, TLangTextForm AForm = {}) const;
    QString GetString(int ARow, int AVersionIndex = lvCurrent, TLangTextForm AForm = {}) const;
    QString GetStringArray(const QString &AKey, int AItem, const QString &AVersionID = {}) const;
    QString DejSekundarniRetezec(const QString &AKey) const { return GetString(AKey, lvSecondary); }
    QString DejSekundarniRetezecPole(const QString &AKey, int AItem) const;

    // Every key that was asked for, the latest one last.
    QStringList RequiredKeysHistory() const;
    void WriteKeyToHistory(const QString &AKey) const;

    // Has the last word on every text.
    using Tqrv_LangVersionGetText = QString (*)(const QString &AText, const QString &AVersionID);
    std::atomic<Tqrv_LangVersionGetText> OnGetTextFunc = nullptr;

    // They show which texts a window takes from the table, and whether the longest ones fit.
    std::atomic<bool> TestKeys = false;                   // every text is "X"
    std::atomic<bool> TestTranslate = false;              // "XXX", or the key of what is not translated
    std::atomic<bool> TestTranslatePouzePredpona = false; // with it, "XXX " before what is not, no more
    std::atomic<bool> TestLongestText = false;            // the widest of all languages

    // --- Rows, by key or from 1. They are handed out as copies; a changed one is put back by its ID.

    int GetTextStoresCount() const;
    std::unique_ptr<Tqrv_Text> GetTextStore(int ARow) const; // null when there is none
    std::unique_ptr<Tqrv_Text> GetTextStore(const QString &AKey) const;
    void SetTextStore(const Tqrv_Text &AText);
    bool ExistujeRetezec(const QString &AKey) const;
    // False when there is no such row, or one with the new key already.
    bool CopyString(const QString &ASourceKey, const QString &ATargetKey);
    void DeleteString(const QString &AKey);
    QStringList GetKeys(const QString &APrefix) const; // in upper case and in order
    // The keys "PREFIX.PROPERTY" and their last parts. False when there are none.
    bool GetPropertyList(const QString &APrefix, QStringList &OKeys, QStringList &OProperties) const;
    // The published language whose text needs most room.
    QString GetLongestText_VersionID(const QString &AKey) const;

    // --- Texts of all languages in one string

    QString DejRetezecZeStringu(const QString &APacked, int AVersionIndex) const;
    QString NastavRetezecDoStringu(const QString &APacked, const QString &AText, int AVersionIndex) const;
    QString NastavRetezceDoStringu(const QString &AKey) const; // those of a key

    // --- Windows. Their keys are the window's class without "T", the names of the frames around the control,
    // its own name and the property: "FOHRIVAC.FRAMEPROVEDENI.LABELPLAST.CAPTION".

    bool SetLanguage(Tqrv_Form &AForm, int AVersionIndex = lvCurrent) const;
    bool SetLanguage_Fmx(QWidget &AForm, const QString &AWindowName, int AVersionIndex = lvCurrent) const;
    void NastavPouzeFonty(Tqrv_Form &AForm) const; // only the font
    // Only the texts. False when no key begins with the prefix.
    bool SetControlTexts(QWidget *AControl, const QString &APrefix, int AVersionIndex = lvCurrent) const;

private:
    struct TAskedKey {
        QString Key;
        quint64 Order;
    };

    bool LoadTable(const QString &AFileName, int AFileType, const QString &APassword, bool AClear);
    void UpdateVersions();
    Tqrv_LangVersion FindAgain(const Tqrv_LangVersion &AVersion) const; // in a new table
    QString GetVersionText(const QString &AKey, int AVersionIndex) const;

    // These need the lock.
    QString GetValue(const Tqrv_Text &AText, int AVersionIndex, const TLangTextForm &AForm) const;
    int GetWidestVersion(const Tqrv_Text &AText, const QStringList &AVersionIDs) const;
    void AddToHistory(const QString &AUpperKey, const QString &AKey) const;

    QString FFileName;
    int FFileType = -1;
    QStringList FUnreadFiles; // those that could not be loaded

    mutable std::mutex FLock; // for what follows; never held while a hook or a window is called
    Tqrv_LangTable FTable;
    QStringList FPublished, FShown;
    Tqrv_LangVersion FCurrent, FSecondary, FLastSecondary;
    mutable QHash<QString, TAskedKey> FAskedKeys; // by the key in upper case
    mutable quint64 FAskedCount = 0;
};

// The first part of all keys of a window or frame: its class without "T".
QString GetKeyPrefix(const QWidget &AControl);

// The one text store of the program. The start-up loads it; until then every text is its default.
Tqrv_LangVersions &GlobalLangVersions();
