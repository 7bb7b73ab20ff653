#pragma once

#include <functional>
#include <QString>

class QWidget;
class TMenu;
class Tqrv_Form;

// Texts for the user, looked up by key. Each function returns its default, as a rule the Czech wording,
// when the key has no text. The store behind them is Tqrv_LangVersions, in qrv_LangStore.h.

// Where a language index is asked for, languages count from 1.
constexpr int lvCurrent = -1;
constexpr int lvSecondary = -2; // the language of printed documents

struct TLangTextForm {
    int Count = 1;              // chooses the form of texts such as "1 kus", "2 kusy", "5 kusů"
    bool UseAlternative = true; // take another language's text rather than the default
    bool IgnoreTests = false;   // the text as it is, whatever test switch is on
};

// An empty language ID means the current language.
QString GetLangText(const QString &AKey, const QString &ADefault = {}, const QString &AVersionID = {},
                    TLangTextForm AForm = {});
QString GetLangTextByIndex(const QString &AKey, const QString &ADefault, int AVersionIndex,
                           TLangTextForm AForm = {});
QString GetSecondaryLangText(const QString &AKey, const QString &ADefault = {}, int ACount = 1);

// Texts of a numbered family: item 1 of "TextStrana" has the key "TextStrana_01".
QString GetLangTextItem(const QString &AKey, int AItem, const QString &ADefault = {},
                        const QString &AVersionID = {});
QString GetLangTextAB(const QString &AKey, int A, int B, const QString &ADefault = {},
                      const QString &AVersionID = {});
QString GetSecondaryLangTextN(const QString &AKey, int AItem, const QString &ADefault = {});

// Replaces references inside a text: "$(TextKusu:kusů;%scount=3)" is a key, its default and parameters.
QString ExpandTextTemplates(const QString &AText, int AVersionIndex = lvCurrent);
QString ExpandTextTemplatesIn(const QString &AText, const QString &AVersionID);

// A text that replaces a reference may hold others. These limits end those that lead back to themselves.
constexpr int MaxReferenceRounds = 1000;
constexpr int MaxReferenceGrowth = 1'000'000; // characters

// Sets the window's texts and fonts in the current language.
void SetFormLanguage(Tqrv_Form &AForm);
void SetFmxFormLanguage(QWidget &AForm, const QString &AWindowName); // windows of the second family

// How a language is called: by itself ("Deutsch") or in the current language ("Němčina").
enum class TVersionName { Native, Translated };

// Fills the menu with the languages on offer. The click hands over the index of the chosen one.
void FillLanguageMenu(TMenu &AMenu, int ACheckedIndex, TVersionName AName,
                      const std::function<void(int AVersionIndex)> &AOnClick);
