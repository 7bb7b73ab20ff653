#pragma once

#include <QString>

// Texts for the user, looked up by key. Each function returns its default, as a rule the Czech wording,
// when the key has no text.

// Where a language index is asked for, languages count from 1.
constexpr int lvCurrent = -1;
constexpr int lvSecondary = -2; // the language of printed documents

struct TLangTextForm {
    int Count = 1;              // chooses the form of texts such as "1 kus", "2 kusy", "5 kusů"
    bool UseAlternative = true; // take another language's text rather than the default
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
