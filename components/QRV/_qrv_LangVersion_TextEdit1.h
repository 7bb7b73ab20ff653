#pragma once

#include "qrv_DataDirect.h"
#include "qrv_DataFilter.h"
#include "qrv_Forms.h"
#include "qrv_Lists.h"
#include "qrv_View.h"

class QBoxLayout;
class Tqrv_GridData;
class Tqrv_Text;
class Tqrv_vcl_CheckBox;
class Tqrv_vcl_Edit;
class TSpeedButtonNew;

// Corrects the texts of the program while it runs, in a column for each language. On OK they go into the
// text store and its file.
class TFqrv_LangVersion_TextEdit1 : public Tqrv_Form {
public:
    TFqrv_LangVersion_TextEdit1(TListObjects ATexts, TEditedTexts AMode);

    Tqrv_vcl_Edit *EditFilter;                      // leaves the texts that hold this in a shown language
    std::vector<TSpeedButtonNew *> LanguageButtons; // the current one first, then the one that replaces it
    Tqrv_GridData *Grid;
    TButtonNew *ButPridat, *ButOdstranit; // these two and the check box are for the framework's developers
    Tqrv_vcl_CheckBox *CheckNeukladat;
    TButtonNew *ButSendByEmail, *ButOK, *ButCancel;

    void SaveShownLanguages() const;

protected:
    bool KeyDown(QKeyEvent &AEvent) override;

private:
    void BuildLanguageButtons(QBoxLayout &APanel);
    void BuildTextColumns();

    void ChangeCell(bool AOnlyFirst, QString (*AChange)(const QString &AText)); // the first letter or all

    void ApplyTextFilter();
    bool TextFilterAccepts(const Tqrv_Text &AText, const QString &AUpperFilter) const;

    void ButOKClick();
    void ButPridatClick();
    void ButOdstranitClick();
    QString GetActiveID() const;

    TListObjects PropList; // copies of the edited rows
    Tqrv_DataDirect DataTexts;
    Tqrv_DataFilter DataFiltrTexty;
    Tqrv_View ViewTexts;
};

// Opens the editor; true when the user has confirmed the corrections. The path leads to a single control: its
// window, the frames around it and its name.
bool EditLanguageTexts(const QString &AKeyPath, Tqrv_Form::TEditedTexts AMode);

// The start-up says where the editor keeps its size. The rest is for whoever has a program translated.
struct TLanguageTextEditing {
    Tqrv_WindowSizeParams Window;
    QString UserKey;        // offers only the rows of this group
    QString Password;       // of the language table
    QString LogFileName;    // a table that takes down every correction
    TEvent<> OnSendByEmail; // shows a button for it
    bool DoNotSave = false; // the last state of CheckNeukladat
};
inline TLanguageTextEditing LanguageTextEditing;
