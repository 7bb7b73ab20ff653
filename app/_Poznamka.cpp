/*
 * Edits a formatted note, with a column of buttons beside the editor that insert stored templates.
 * The buttons are built from the saved templates by SestavVzory and rebuilt when the user stores
 * the text as a template or changes the templates in their own window. EditujPoznamku runs the
 * window, keeps its size in the settings and hands the text back only after OK.
 */
#include "_Poznamka.h"

#include "_PoznamkyVzory.h"
#include "_qrv_FrameTextEdit.h"
#include "Kontext.h"
#include "qrv_IniFile.h"
#include "qrv_RichEdit.h"
#include "qrv_vcl_Label.h"
#include "VzoryPoznamek.h"

#include <QScrollArea>
#include <QVBoxLayout>

// The settings key of the window size; under another name the stored size would no longer be
// found.
constexpr char Sekce[] = "OKNO POZNAMKY TISK";

TFPoznamka::TFPoznamka(const QString &AText)
{
    setWindowTitle("Poznámka");
    layout()->setSizeConstraint(QLayout::SetDefaultConstraint);
    resize(800, 480);
    Okno->addWidget(FrameEditor = new Tqrv_FrameTextEdit, 0, 0, 2, 1);
    FrameEditor->setObjectName("FrameEditor");
    FrameEditor->Init(AText, teFontStyle | teColor | teWordWrap, TFont{.Name = "Arial", .Size = 9});

    auto *LabelVzory = new Tqrv_vcl_Label("Vložit vzor");
    LabelVzory->setObjectName("LabelVzory");
    Okno->addWidget(LabelVzory, 0, 1);
    auto *Oblast = new QScrollArea;
    auto *Panel = new QWidget;
    FVzory = new QVBoxLayout(Panel);
    FVzory->setAlignment(Qt::AlignTop);
    FVzory->setSpacing(4);
    Oblast->setWidget(Panel);
    Oblast->setWidgetResizable(true);
    Oblast->setFixedWidth(200);
    Okno->addWidget(Oblast, 1, 1);
    Okno->setRowStretch(1, 1);
    Okno->setColumnStretch(0, 1);

    PridejTlacitko(ButUlozitVzor, "ButUlozitVzor", "&Uložit text jako vzor");
    PridejTlacitko(ButEditovatVzory, "ButEditovatVzory", "&Editovat vzory");
    PridejTlacitko(ButOK, "ButOK", bkOK);
    PridejTlacitko(ButZpet, "ButZpet", bkCancel);
    ButUlozitVzor->OnClick = [this] { UlozVzor(); };
    ButEditovatVzory->OnClick = [this] {
        if (EditujVzoryPoznamek())
            SestavVzory();
    };
    SestavVzory();
    FrameEditor->RichEdit->setFocus();
}

// Deletes the template buttons, so it must not be called from the handler of one of them.
void TFPoznamka::SestavVzory()
{
    // The member is emptied before the buttons are deleted, so it never holds pointers to deleted
    // ones. Deleting a widget also takes it out of the layout.
    for (TButtonNew *Tlacitko : std::exchange(TlacitkaVzoru, {}))
        delete Tlacitko;
    for (const TPoznamkaVzor &Vzor : NactiVzoryPoznamek()) {
        if (Vzor.Obsah.trimmed().isEmpty())
            continue;
        // A single & would mark a shortcut key in the caption: "A & B" has to be passed as "A &&
        // B" to show as written.
        auto *Tlacitko = new TButtonNew(QString(Vzor.Nazev).replace('&', "&&"));
        // The text is captured by value, because the list of templates exists only for the
        // duration of the loop.
        Tlacitko->OnClick = [this, Obsah = Vzor.Obsah] { VlozVzor(Obsah); };
        FVzory->addWidget(Tlacitko);
        TlacitkaVzoru.push_back(Tlacitko);
    }
}

void TFPoznamka::VlozVzor(const QString &AObsah)
{
    InsertFormatCodesToRichEdit(*FrameEditor->RichEdit, AObsah, /*ARepeatBaseFormat=*/true);
    FrameEditor->RichEdit->setFocus();
}

void TFPoznamka::UlozVzor()
{
    QString Nazev;
    if (ZadejNazevVzoru(Nazev) && UlozPoznamkuJakoVzor(Nazev, FrameEditor->GetText()))
        SestavVzory();
}

bool EditujPoznamku(const QString &ACaption, QString &AText)
{
    const auto F = Tqrv_Form::Create<TFPoznamka>(AText);
    F->setWindowTitle(ACaption);
    // After the constructor, so that a stored size replaces the default one.
    LoadWindowSize(*F, *Kontext().IniWin, Sekce);
    const bool Potvrzeno = F->ShowModal() == mrOk;
    if (Potvrzeno)
        AText = F->FrameEditor->GetText();
    // The size is kept even if the user went back.
    SaveWindowSize(*F, *Kontext().IniWin, Sekce);
    return Potvrzeno;
}
