/*
 * Manages the stored note templates: a grid lists them and a read-only pane below shows the
 * selected one. The commands work on the template files at once, and NactiVzory then reads the
 * whole list again, so FVzory and the grid records stay in the same order. DejVzor relies on that
 * order to find the template of the active record. EditujVzoryPoznamek runs the window and tells
 * the caller whether the stored templates have changed.
 */
#include "_PoznamkyVzory.h"

#include "_Input.h"
#include "_qrv_TextEditor.h"
#include "Kontext.h"
#include "qrv_GridData.h"
#include "qrv_IniFile.h"
#include "qrv_LangVersions.h"
#include "qrv_RichEdit.h"
#include "qrv_StringBaseUtils.h"

#include <QFile>
#include <QSplitter>

constexpr char Sekce[] = "POZNAMKY VZORY";

TFPoznamkyVzory::TFPoznamkyVzory() : FPanely(new QSplitter(Qt::Vertical))
{
    setWindowTitle("Uložené vzory poznámek do tisku");
    layout()->setSizeConstraint(QLayout::SetDefaultConstraint);
    resize(760, 480);
    FPanely->setChildrenCollapsible(false);
    Okno->addWidget(FPanely, 0, 0);
    FPanely->addWidget(GridVzory = new Tqrv_GridData);
    FPanely->addWidget(RichPoznamka = new Tqrv_RichEdit);
    FPanely->setStretchFactor(0, 1);
    GridVzory->setObjectName("GridVzory");
    GridVzory->SetOption(goRowSelect, true);
    GridVzory->HintDelimiter.clear();
    GridVzory->setMinimumHeight(100);
    RichPoznamka->setObjectName("RichPoznamka");
    RichPoznamka->SetReadOnly(true);
    RichPoznamka->setMinimumHeight(51);
    SetFont(RichPoznamka, TFont{.Name = "Arial", .Size = 9});

    FView.InsertField("NAZEV", "$(TextNazev)", 25);
    FView.InsertField("OBSAH", "$(TextObsah)", 70);
    // NactiVzory fills its rows in this order of fields.
    FData.InsertFields({"NAZEV", "OBSAH"});
    FData.Active = true;
    FView.Data = &FData;
    GridVzory->SetView(&FView);
    FData.OnSetActiveRecord = [this](int, int) { ZobrazVzor(); };
    // A double click does not go through the button, so its state is checked here; with an empty
    // list Edituj would have no template to work on.
    GridVzory->OnDblClick = [this] {
        if (ButEditovat->isEnabled())
            Edituj();
    };

    PridejTlacitko(ButPridat, "ButPridat", "&Přidat vzor");
    PridejTlacitko(ButEditovat, "ButEditovat", "&Editovat vzor");
    PridejTlacitko(ButPrejmenovat, "ButPrejmenovat", "Přej&menovat vzor");
    PridejTlacitko(ButOdstranit, "ButOdstranit", "&Odstranit vzor");
    PridejTlacitko(ButZpet, "ButZpet", bkCancel);
    ButPridat->OnClick = [this] { Pridej(); };
    ButEditovat->OnClick = [this] { Edituj(); };
    ButPrejmenovat->OnClick = [this] { Prejmenuj(); };
    ButOdstranit->OnClick = [this] { Odstran(); };
    // Only after the buttons are made, since it enables or disables them.
    NactiVzory();
    GridVzory->setFocus();
}

void TFPoznamkyVzory::NactiVelikost()
{
    LoadWindowSize(*this, *Kontext().IniWin, Sekce);
    // Read after the window has its stored size, because the division below uses height(). At a
    // height of 480 a stored 200 leaves 280 for the grid; a stored 30 is too small, so the note
    // gets 140 and the grid 340.
    const int Vyska = Kontext().IniWin->ReadInteger(Sekce, "POZNAMKA VELIKOST");
    const int Poznamka = Vyska > 50 ? Vyska : 140;
    FPanely->setSizes({std::max(height() - Poznamka, 100), Poznamka});
}

void TFPoznamkyVzory::UlozVelikost() const
{
    SaveWindowSize(*this, *Kontext().IniWin, Sekce);
    Kontext().IniWin->WriteInteger(Sekce, "POZNAMKA VELIKOST", RichPoznamka->height());
}

static QString DejZacatek(const QString &AObsah)
{
    QString Text;
    // Joins the first three lines with blanks and drops control characters, so the text fits a
    // single grid row. "A\rB\rC\rD" becomes "A B C".
    for (const QString &Radek : AObsah.split('\r').mid(0, 3))
        Text += (Text.isEmpty() ? "" : " ") + RemoveCharsInSet(Radek, TCharSet::Range(0, 31));
    return Text;
}

// The current one stays the current one.
void TFPoznamkyVzory::NactiVzory()
{
    const TPoznamkaVzor *Vzor = DejVzor();
    // Copied before the list is replaced, as Vzor points into the old one. The file name
    // identifies a template even when its name or position has changed.
    const QString Soubor = Vzor ? Vzor->FileName : QString();
    FVzory = NactiVzoryPoznamek();
    FData.DeleteAllRecords();
    std::vector<QStringList> Radky;
    for (const TPoznamkaVzor &Vzor : FVzory)
        Radky.push_back({Vzor.Nazev, DejZacatek(Vzor.Obsah)});
    FData.InsertRecords(std::move(Radky));
    const auto Puvodni = std::find_if(FVzory.begin(), FVzory.end(),
                                      [&](const auto &AVzor) { return AVzor.FileName == Soubor; });
    // Records count from 1, so index 2 is record 3. If the template is gone, the first one becomes
    // current.
    FData.SetActiveRecord(Puvodni == FVzory.end() ? 1 : int(Puvodni - FVzory.begin()) + 1);
    GridVzory->ReLoad();
    // Called directly as well, because the text may have changed while the active record has the
    // same number.
    ZobrazVzor();
    for (TButtonNew *Tlacitko : {ButEditovat, ButPrejmenovat, ButOdstranit})
        Tlacitko->setEnabled(!FVzory.empty());
}

const TPoznamkaVzor *TFPoznamkyVzory::DejVzor()
{
    const int Radek = FData.GetActiveRecord();
    // Null when there is no valid record, as in an empty list. The pointer holds only until
    // NactiVzory replaces the list.
    return Radek >= 1 && Radek <= int(FVzory.size()) ? &FVzory[Radek - 1] : nullptr;
}

void TFPoznamkyVzory::ZobrazVzor()
{
    const TPoznamkaVzor *Vzor = DejVzor();
    FormatCodesToRichEdit(*RichPoznamka, Vzor ? Vzor->Obsah : QString(), /*ARepeatBaseFormat=*/true);
}

// --- Commands. What cannot be saved comes back as it was typed.

bool ZadejNazevVzoru(QString &ANazev)
{
    return InputString(GetLangText("TextNazevVzoru", "Název vzoru"), GetLangText("TextNazev", "Název"),
                       ANazev, {.MaxLength = 20});
}

static bool ZadejObsah(QString &AObsah)
{
    return EditujText(GetLangText("TextVzorPoznamky", "Vzor poznámky"), AObsah,
                      teFontStyle | teColor | teWordWrap, {.Font = TFont{.Name = "Arial", .Size = 9}});
}

bool TFPoznamkyVzory::Uloz(const TPoznamkaVzor &AVzor)
{
    const bool Ulozeno = UlozPoznamkuJakoVzor(AVzor.Nazev, AVzor.Obsah, AVzor.FileName);
    // Once set it stays set, even if a later save fails.
    Modifikovano = Modifikovano || Ulozeno;
    // Reloads after a failed save too, which replaces FVzory; callers that try again must
    // therefore hold their own copy.
    NactiVzory();
    return Ulozeno;
}

void TFPoznamkyVzory::Pridej()
{
    TPoznamkaVzor Vzor;
    // Ends when the template is saved or the user leaves either dialog. After a failed save both
    // open again with the same Vzor.
    while (ZadejObsah(Vzor.Obsah) && ZadejNazevVzoru(Vzor.Nazev) && !Uloz(Vzor))
        ;
}

// As others have left it; one that they have deleted comes back.
static TPoznamkaVzor NactiZnovu(const TPoznamkaVzor &AVzor)
{
    for (const TPoznamkaVzor &Vzor : NactiVzoryPoznamek())
        if (Vzor.FileName == AVzor.FileName)
            return Vzor;
    return AVzor;
}

void TFPoznamkyVzory::Edituj()
{
    // The dereference needs a selected template; the button is disabled while the list is empty.
    TPoznamkaVzor Vzor = NactiZnovu(*DejVzor());
    while (ZadejObsah(Vzor.Obsah) && ZadejNazevVzoru(Vzor.Nazev) && !Uloz(Vzor))
        ;
}

void TFPoznamkyVzory::Prejmenuj()
{
    // The contents are saved along with the name, so they are read anew; otherwise a rename would
    // put an older text back over changes made elsewhere.
    TPoznamkaVzor Vzor = NactiZnovu(*DejVzor());
    while (ZadejNazevVzoru(Vzor.Nazev) && !Uloz(Vzor))
        ;
}

void TFPoznamkyVzory::Odstran()
{
    const TPoznamkaVzor Vzor = *DejVzor();
    const QString Dotaz =
        GetLangText("TextOpravduChceteSmazatVzorPoznamkys", "Opravdu chcete smazat vzor poznámky %s ?");
    if (TUserInterface::Get().MessageMovieDlg(ReplaceFirst(Dotaz, "%s", '"' + Vzor.Nazev + '"'),
                                              mtConfirmation, mbYes | mbNo) != mrYes)
        return;
    QFile::remove(Vzor.FileName);
    Modifikovano = true;
    NactiVzory();
}

bool EditujVzoryPoznamek()
{
    const auto F = Tqrv_Form::Create<TFPoznamkyVzory>();
    F->NactiVelikost();
    F->ShowModal();
    F->UlozVelikost();
    // The way the window was closed does not matter, since each command has already written its
    // change to the files.
    return F->Modifikovano;
}
