#include "_qrv_LangVersion_TextEdit1.h"

#include "_Input.h"
#include "_MovMes.h"
#include "Cursor.h"
#include "qrv_FileUtils.h"
#include "qrv_FormUtils.h"
#include "qrv_GridData.h"
#include "qrv_LangStore.h"
#include "qrv_Radky.h"
#include "qrv_vcl_Check.h"
#include "qrv_vcl_Edit.h"
#include "qrv_vcl_Image.h"
#include "qrv_WindowsUtils.h"
#include "SpeedButtonNew.h"

#include <QClipboard>
#include <QGuiApplication>
#include <QKeyEvent>

static const QString TextField = "TEXT_"; // with a language behind it the name of its column

// --- Reading and changing a text

static int VersionOf(const QString &AField)
{
    return AField.startsWith(TextField) ? GlobalLangVersions().GetVersionIndex(AField.mid(TextField.size()))
                                        : 0;
}

static QString GetText(const Tqrv_Text &AText, const QString &AField)
{
    return AField == "ID" ? AText.ID : AText.GetValue(VersionOf(AField));
}

static void LogChange(const Tqrv_Text &AText, const QString &AField, const QString &AValue)
{
    if (LanguageTextEditing.LogFileName.isEmpty())
        return;
    Tqrv_Data Log(LanguageTextEditing.LogFileName);
    if (!Log.Open())
        Log.InsertFields({"ID", "COLUMN", "OLD_VALUE", "NEW_VALUE", "DATE", "MADE_BY"});
    Log.InsertRecords(
        {{AText.ID, AField, GetText(AText, AField), AValue, DateToTextAs("d.m.yyyy", QDate::currentDate()),
          GetComputerNameText() + " - " + GetUserNameText()}});
    Log.Save();
}

static void SetText(Tqrv_Text &AText, const QString &AField, const QString &AValue)
{
    const int Version = VersionOf(AField);
    const QString Value = TrimText(AValue);
    if (Version < 1 || Version > int(AText.Values.size()) || Value == GetText(AText, AField))
        return;
    LogChange(AText, AField, Value);
    AText.Values[Version - 1] = Value;
}

// --- The window

TFqrv_LangVersion_TextEdit1::TFqrv_LangVersion_TextEdit1(TListObjects ATexts, TEditedTexts AMode)
    : PropList(std::move(ATexts))
{
    setWindowTitle("Úprava textů");
    layout()->setSizeConstraint(QLayout::SetDefaultConstraint);
    resize(1360, 480);

    auto *PanelFilter = new TRadky;
    PanelFilter->setColumnMinimumWidth(1, 190);
    PanelFilter->Pridej(EditFilter, "EditFilter", "Filtr (Ctrl+F)");
    EditFilter->ValueChangeDelay = 800;
    EditFilter->OnValueChange = [this] { ApplyTextFilter(); };
    CheckNeukladat = new Tqrv_vcl_CheckBox;
    CheckNeukladat->setObjectName("CheckNeukladat");
    CheckNeukladat->setText("neukládat do databáze");
    CheckNeukladat->setChecked(LanguageTextEditing.DoNotSave);

    auto *PanelHorni = new QHBoxLayout;
    BuildLanguageButtons(*PanelHorni);
    PanelHorni->addSpacing(16);
    PanelHorni->addLayout(PanelFilter);
    PanelHorni->addStretch(1);
    PanelHorni->addWidget(CheckNeukladat);
    Okno->addLayout(PanelHorni, 0, 0);
    EditFilter->setVisible(AMode != etControl);

    Okno->addWidget(Grid = new Tqrv_GridData, 1, 0);
    Grid->setObjectName("Grid");
    Grid->SetOption(goRowSelect, false);
    Grid->SetOption(goEditing, true);
    Grid->SetOption(goColSizing, true);
    Grid->DblClickInputToEditing = true;
    Grid->HintDelimiter.clear(); // a text is edited whole
    Grid->HintValues = true;
    Grid->ColumnWidthTypeSave = true;
    Grid->ColumnWidthTypeFileName = LanguageTextEditing.Window.WindowIniFileName;

    PridejTlacitko(ButPridat, "ButPridat", "Přidat kopii do databáze");
    ButPridat->OnClick = [this] { ButPridatClick(); };
    PridejTlacitko(ButOdstranit, "ButOdstranit", "Odstranit z databáze");
    ButOdstranit->OnClick = [this] { ButOdstranitClick(); };
    for (QWidget *Control : QList<QWidget *>{ButPridat, ButOdstranit, CheckNeukladat})
        SetControlVisible(Control, FrameworkUser);
    PridejTlacitko(ButSendByEmail, "ButSendByEmail", "Odeslat opravený text e-mailem");
    ButSendByEmail->OnClick = LanguageTextEditing.OnSendByEmail;
    SetControlVisible(ButSendByEmail, bool(LanguageTextEditing.OnSendByEmail));
    PridejTlacitko(ButOK, "ButOK", {})->SetKind(bkOK); // not by Enter, which is for the filter
    ButOK->OnClick = [this] { ButOKClick(); };
    PridejTlacitko(ButCancel, "ButCancel", bkCancel);

    DataTexts.SetList(&PropList);
    DataTexts.OnGetFieldValueFromList = [](const Tqrv_DataListPlace &APlace, QString &AValue) {
        if (const auto *Text = static_cast<Tqrv_Text *>(APlace.ListItem))
            AValue = GetText(*Text, APlace.FieldName);
    };
    DataTexts.OnSetFieldValueToList = [](const Tqrv_DataListPlace &APlace, const QString &AValue) {
        if (auto *Text = static_cast<Tqrv_Text *>(APlace.ListItem))
            SetText(*Text, APlace.FieldName, AValue);
    };
    DataFiltrTexty.SetSourceData(&DataTexts);
    ViewTexts.Data = &DataFiltrTexty;
    BuildTextColumns();
    Grid->SetView(&ViewTexts);
    if (const auto *First = PropList.GetObjectAt<Tqrv_Text>(0); First && GlobalLangVersions().TestLongestText)
        Grid->SetColByName(TextField + GlobalLangVersions().GetLongestText_VersionID(First->ID));
    if (AMode == etControl)
        Grid->setFocus();
    else
        EditFilter->setFocus();
}

// --- Languages

static QString ShowKey(const QString &AVersionID)
{
    return "SHOW LANG" + AVersionID;
}

// The current language and the one that replaces it always show at first, the others as they were left.
void TFqrv_LangVersion_TextEdit1::BuildLanguageButtons(QBoxLayout &APanel)
{
    const Tqrv_LangVersions &Store = GlobalLangVersions();
    const QString Current = Store.Current().VersionID;
    QStringList IDs = Store.GetVersionIDs(Tqrv_LangVersions::All);
    qsizetype First = 0;
    for (const QString &ID : {Current, Store.GetAlternativeVersionID(Current)})
        if (const auto Index = IDs.indexOf(ID, First); Index >= 0)
            IDs.move(Index, First++);

    const Tqrv_WindowSizeParams &Window = LanguageTextEditing.Window;
    const Tqrv_IniFile Ini(Window.WindowIniFileName);
    for (const QString &ID : IDs) {
        auto *Button = new TSpeedButtonNew(ID);
        APanel.addWidget(Button);
        LanguageButtons.push_back(Button);
        Button->TagString = ID;
        Button->SetGroupIndex(int(LanguageButtons.size()));
        Button->AllowAllUp = true;
        Button->SetDown(int(LanguageButtons.size()) <= First ||
                        Ini.ReadBool(Window.WindowSection, ShowKey(ID), true));
        Button->OnClick = [this] {
            BuildTextColumns();
            ApplyTextFilter();
        };
    }
}

void TFqrv_LangVersion_TextEdit1::SaveShownLanguages() const
{
    const Tqrv_WindowSizeParams &Window = LanguageTextEditing.Window;
    if (Window.WindowIniFileName.isEmpty())
        return;
    Tqrv_IniFile Ini(Window.WindowIniFileName);
    for (const TSpeedButtonNew *Button : LanguageButtons)
        Ini.WriteBool(Window.WindowSection, ShowKey(Button->TagString), Button->GetDown());
}

void TFqrv_LangVersion_TextEdit1::BuildTextColumns()
{
    const Tqrv_LangVersions &Store = GlobalLangVersions();
    ViewTexts.DeleteAllFields();
    if (FrameworkUser || TextEditShowIDs)
        ViewTexts.InsertField("ID", "ID", 50);
    for (const TSpeedButtonNew *Button : LanguageButtons)
        if (const QString &ID = Button->TagString; Button->GetDown())
            ViewTexts.InsertField(TextField + ID,
                                  Store.GetVersionName(Store.GetVersionIndex(ID), TVersionName::Native), 72);
}

// --- Filter

void TFqrv_LangVersion_TextEdit1::ApplyTextFilter()
{
    const THourglass Hourglass;
    const QString Filter = TrimText(EditFilter->text()).toUpper();
    DataFiltrTexty.SetFilter([&](const Tqrv_Data &AData, int, int ARecord) {
        const auto *Text = static_cast<Tqrv_Text *>(AData.GetObjectAtAbsolutePos(ARecord));
        return Filter.isEmpty() || TextFilterAccepts(*Text, Filter);
    });
    Grid->ReLoad();
}

bool TFqrv_LangVersion_TextEdit1::TextFilterAccepts(const Tqrv_Text &AText, const QString &AUpperFilter) const
{
    return std::ranges::any_of(LanguageButtons, [&](const TSpeedButtonNew *Button) {
        return Button->GetDown() && StripHotkeyMarks(GetText(AText, TextField + Button->TagString))
                                        .toUpper()
                                        .contains(AUpperFilter);
    });
}

// --- Keys

bool TFqrv_LangVersion_TextEdit1::KeyDown(QKeyEvent &AEvent)
{
    const auto Lower = [](const QString &AText) { return AText.toLower(); };
    const auto Upper = [](const QString &AText) { return AText.toUpper(); };
    const bool OnlyFirst = AEvent.modifiers() == (Qt::ControlModifier | Qt::ShiftModifier);
    if (!OnlyFirst && AEvent.modifiers() != Qt::ControlModifier)
        return false;
    switch (AEvent.key()) {
    case Qt::Key_F:
        EditFilter->setFocus();
        return true;
    case Qt::Key_L:
        ChangeCell(OnlyFirst, Lower);
        return true;
    case Qt::Key_U:
        ChangeCell(OnlyFirst, Upper);
        return true;
    }
    return false;
}

void TFqrv_LangVersion_TextEdit1::ChangeCell(bool AOnlyFirst, QString (*AChange)(const QString &AText))
{
    Grid->ConfirmEditing();
    const QString Field = ViewTexts.GetFieldName(Grid->GetCol() + 1);
    const QString Text = DataFiltrTexty.GetValue(Grid->GetRow(), Field);
    DataFiltrTexty.SetValue(Grid->GetRow(), Field,
                            AOnlyFirst ? AChange(Text.left(1)) + Text.mid(1) : AChange(Text));
    Grid->ReLoad();
}

// --- Saving

static bool SaveTexts()
{
    const THourglass Hourglass;
    Tqrv_LangVersions &Store = GlobalLangVersions();
    if (Store.Save({}, -1, LanguageTextEditing.Password))
        return true;
    ShowFileSaveError(Store.GetFileName());
    return false;
}

// The window stays open when the file cannot be written: another program may have it open.
void TFqrv_LangVersion_TextEdit1::ButOKClick()
{
    Grid->ConfirmEditing();
    for (const Tqrv_Text *Text : PropList.Items<Tqrv_Text>())
        GlobalLangVersions().SetTextStore(*Text);
    if (CheckNeukladat->isChecked() || SaveTexts())
        done(mrOk);
}

QString TFqrv_LangVersion_TextEdit1::GetActiveID() const
{
    return DataFiltrTexty.GetValue(Grid->GetRow(), "ID");
}

void TFqrv_LangVersion_TextEdit1::ButPridatClick()
{
    const QString Old = GetActiveID();
    QString New = Old;
    if (Old.isEmpty() || !InputString("Přidat záznam", "Nový klíč", New, {.Width = 800}) || New == Old)
        return;
    if (GlobalLangVersions().CopyString(Old, New))
        SaveTexts();
    else
        TUserInterface::Get().MessageMovieDlg("Klíč " + New + " už existuje.", mtError, mbOK);
}

void TFqrv_LangVersion_TextEdit1::ButOdstranitClick()
{
    const QString ID = GetActiveID();
    if (ID.isEmpty())
        return;
    GlobalLangVersions().DeleteString(ID);
    SaveTexts();
}

// --- Opening

static TListObjects FindTexts(const QString &AKeyPath, Tqrv_Form::TEditedTexts AMode)
{
    const Tqrv_LangVersions &Store = GlobalLangVersions();
    TListObjects Result;
    const auto Add = [&](std::unique_ptr<Tqrv_Text> AText) {
        const QString &Group = LanguageTextEditing.UserKey;
        if (AText && AText->Status != "N" &&
            (AMode == Tqrv_Form::etControl || Group.isEmpty() || AText->UserKey == Group))
            Result.Add(std::move(AText));
    };
    if (AMode == Tqrv_Form::etControl) {
        QStringList Keys, Properties;
        Store.GetPropertyList(AKeyPath, Keys, Properties);
        for (const QString &Key : Keys)
            Add(Store.GetTextStore(Key));
    } else if (AMode == Tqrv_Form::etHistory) {
        const QStringList Keys = Store.RequiredKeysHistory();
        for (auto Key = Keys.rbegin(); Key != Keys.rend(); ++Key)
            Add(Store.GetTextStore(*Key));
    } else {
        for (int Row = 1; Row <= Store.GetTextStoresCount(); ++Row)
            Add(Store.GetTextStore(Row));
    }
    return Result;
}

// Whether to look among all texts instead.
static bool AskForAllTexts(const QString &AKeyPath)
{
    QString Message =
        GetLangText("TextTentoTextNeniUlozenVDatabaziPrimo", "Tento text není v databázi uložen přímo.") +
        '\r' + GetLangText("TextVyhledejteJejFulltextove", "Vyhledejte jej fulltextově.");
    auto *ButDale = new TButtonNew(GetLangText("TextDale", "Dále"));
    QList<TExtraControl> Buttons = {{ButDale, mrOk}};
    if (FrameworkUser) {
        Message += " (" + AKeyPath + ")";
        Buttons += {new TButtonNew("Vložit ID do clipboardu"), mrYes};
    }
    const int Result =
        ShowMessageMovie(Message, mtWarning, 0, {.ActiveControl = ButDale, .ExtraControls = Buttons});
    if (Result == mrYes)
        QGuiApplication::clipboard()->setText(AKeyPath);
    return Result == mrOk;
}

bool EditLanguageTexts(const QString &AKeyPath, Tqrv_Form::TEditedTexts AMode)
{
    TListObjects Texts = FindTexts(AKeyPath, AMode); // first of all, for the window asks for texts too
    if (Texts.Count() == 0) {
        if (!AskForAllTexts(AKeyPath))
            return false;
        AMode = Tqrv_Form::etAll;
        Texts = FindTexts({}, AMode);
    }
    const auto F = Tqrv_Form::Create<TFqrv_LangVersion_TextEdit1>(std::move(Texts), AMode);
    const Tqrv_WindowSizeParams &Window = LanguageTextEditing.Window;
    LoadWindowSize(*F, Window.WindowIniFileName, Window.WindowSection, /*ASetPosition=*/false);
    const int Result = F->ShowModal();
    Window.Save(*F);
    F->SaveShownLanguages();
    LanguageTextEditing.DoNotSave = F->CheckNeukladat->isChecked();
    return Result == mrOk;
}
