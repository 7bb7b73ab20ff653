/*
 * Shows one device in a modal window with two tabs, a drawing of its construction and a table of
 * its price items with the totals. The constructor builds both pages first and then picks the
 * starting one by the device's RozsahVypoctu. From then on each change of tab goes through
 * AktualizujObsah, which fills the page that has come to the front from the device. The edits for
 * the totals are read-only, and the table reads the device's own list of items.
 */
#include "_NahledZarizeni.h"

#include "FramePracovniBod.h"
#include "FrameSpecifikace.h"
#include "Jednotky.h"
#include "Kontext.h"
#include "Navrhar_S_Ceny.h"
#include "PageNew.h"
#include "ParametryKresleni.h"
#include "qrv_CAD_D.h"
#include "qrv_GridData.h"
#include "qrv_Radky.h"
#include "qrv_vcl_Edit.h"
#include "Rady.h"

#include <QVBoxLayout>

TFNahledZarizeni::TFNahledZarizeni(TZarizeni &AZarizeni) : Zarizeni(AZarizeni)
{
    setWindowTitle("Náhled zařízení");
    // With this constraint the layout dictates only a minimum size, so the size set next holds and
    // the user can change it.
    layout()->setSizeConstraint(QLayout::SetDefaultConstraint);
    resize(1100, 620);
    Okno->addWidget(Pages = new TPageControlNew, 0, 0);
    Pages->setObjectName("Pages");
    SestavKonstrukci();
    SestavSpecifikaci();
    PridejTlacitko(ButCancel, "ButCancel", bkCancel);
    // For any other value the construction page is hidden and the specification is the only page
    // to see. The active page is set before the tab is hidden, so the hidden one is not left as
    // the current one.
    const bool Konstrukce = Zarizeni.RozsahVypoctu == 0;
    Pages->SetActivePage(Konstrukce ? PageZarizeniKonstrukce : PageZarizeniSpecifikace);
    Pages->SetTabVisible(PageZarizeniKonstrukce, Konstrukce);
    // Connected only now, because QTabWidget already emits currentChanged when the first tab is
    // added, and the widgets of the second page would not exist yet. The page chosen above
    // therefore sends no signal here and has to be filled by the direct call.
    connect(Pages, &QTabWidget::currentChanged, this, TEvent<>([this] { AktualizujObsah(); }));
    AktualizujObsah();
}

static QWidget *NovaStranka(TPageControlNew &APages, const char *ANazev, const QString &ATitulek)
{
    auto *Page = new QWidget;
    Page->setObjectName(ANazev);
    Page->setWindowTitle(ATitulek);
    // The layout installs itself on the page, and the callers fetch it with layout(). Their
    // static_cast to QVBoxLayout relies on this type.
    new QVBoxLayout(Page);
    APages.addTab(Page, ATitulek);
    return Page;
}

void TFNahledZarizeni::SestavKonstrukci()
{
    PageZarizeniKonstrukce = NovaStranka(*Pages, "PageZarizeniKonstrukce", "Konstrukce zařízení");
    KonstrukcniPlocha = new TCAD_D;
    KonstrukcniPlocha->setObjectName("KonstrukcniPlocha");
    KonstrukcniPlocha->SetVisibleScrollBarX(false);
    KonstrukcniPlocha->SetVisibleScrollBarY(false);
    PanelPracovniBod = new TFramePracovniBod;
    auto *Obsah = static_cast<QVBoxLayout *>(PageZarizeniKonstrukce->layout());
    // The stretch gives all spare height to the drawing; the panel below keeps its own.
    Obsah->addWidget(KonstrukcniPlocha, 1);
    Obsah->addWidget(PanelPracovniBod);
}

void TFNahledZarizeni::SestavSpecifikaci()
{
    PageZarizeniSpecifikace = NovaStranka(*Pages, "PageZarizeniSpecifikace", "Specifikace zařízení");
    GridZarizeniSpecifikace = new Tqrv_GridData;
    GridZarizeniSpecifikace->setObjectName("GridZarizeniSpecifikace");
    GridZarizeniSpecifikace->SetOption(goRowSelect, true);
    GridZarizeniSpecifikace->SetOption(goColSizing, true);
    GridZarizeniSpecifikace->HintDelimiter.clear();
    // The list is read in place through this pointer, so the device has to outlive the window.
    DataZarizeniSpecifikace.SetList(&Zarizeni.CenovyRozpis);
    DataZarizeniSpecifikace.OnGetFieldValueFromList = [](const Tqrv_DataListPlace &AMisto,
                                                         QString &AHodnota) {
        // Items of another type leave the value as it came. Only the type text goes through
        // NahradLokalniHodnoty.
        if (const auto *Polozka = dynamic_cast<TCenaPolozka *>(AMisto.ListItem))
            AHodnota = AMisto.FieldName == "TYP" ? NahradLokalniHodnoty(Polozka->DejHodnotu("TYP"))
                                                 : Polozka->DejHodnotu(AMisto.FieldName);
    };
    // The columns come first, because the data source takes its field names from the view on the
    // next line.
    NastavSloupceSpecifikace(ViewZarizeniSpecifikace);
    DataZarizeniSpecifikace.InsertDirectFields(ViewZarizeniSpecifikace.GetFields().Lines());
    ViewZarizeniSpecifikace.Data = &DataZarizeniSpecifikace;
    GridZarizeniSpecifikace->SetView(&ViewZarizeniSpecifikace);
    // Widths go by position, so they depend on the order of columns that NastavSloupceSpecifikace
    // sets.
    constexpr int Sirky[] = {144, 225, 100, 150, 75, 106, 79, 146, 115};
    for (int I = 0; I < int(std::size(Sirky)); ++I)
        GridZarizeniSpecifikace->SetColWidth(I, Sirky[I]);

    auto *Radky = new TRadky;
    Radky->setColumnStretch(0, 0);
    Radky->setColumnMinimumWidth(1, 150);
    Radky->Pridej(EditSpeciffikacePozice, "EditSpeciffikacePozice", "Pozice");
    Radky->Pridej(EditSpecifikaceCenaCelkem, "EditSpecifikaceCenaCelkem", "Celková cena", "Kč");
    Radky->Pridej(EditSpecifikaceCenaCelkemPoRabatu, "EditSpecifikaceCenaCelkemPoRabatu",
                  "Cena celkem po slevě", "Kč");
    for (Tqrv_vcl_Edit *Edit :
         {EditSpeciffikacePozice, EditSpecifikaceCenaCelkem, EditSpecifikaceCenaCelkemPoRabatu})
        Edit->SetReadOnly(true);
    for (Tqrv_vcl_Edit *Edit : {EditSpecifikaceCenaCelkem, EditSpecifikaceCenaCelkemPoRabatu})
        Edit->SetEditAlign(Tqrv_EditAlign::_alignRight);
    auto *Obsah = static_cast<QVBoxLayout *>(PageZarizeniSpecifikace->layout());
    Obsah->addWidget(GridZarizeniSpecifikace, 1);
    Obsah->addLayout(Radky);
    // columnCount() is the index just past the last column: with columns 0 to 2 the stretch goes
    // to an empty column 3, which takes up the spare width and keeps the edits narrow. It has to
    // follow the last Pridej.
    Radky->setColumnStretch(Radky->columnCount(), 1);
}

// Compares the page itself and not its index, so the order of the tabs does not matter.
void TFNahledZarizeni::AktualizujObsah()
{
    if (Pages->currentWidget() == PageZarizeniKonstrukce)
        PrepniNaZarizeniKonstrukce();
    else
        PrepniNaZarizeniSpecifikace();
}

void TFNahledZarizeni::PrepniNaZarizeniKonstrukce()
{
    NastavKonstrukcniPlochu();
    PanelPracovniBod->NastavPanelPracovniBod(Zarizeni);
}

void TFNahledZarizeni::PrepniNaZarizeniSpecifikace()
{
    EditSpeciffikacePozice->SetText(Zarizeni.PoziceVProjektu);
    EditSpecifikaceCenaCelkem->SetText(FormatujCislo(Zarizeni.CenaCelkem));
    EditSpecifikaceCenaCelkemPoRabatu->SetText(FormatujCislo(Zarizeni.CenaCelkemPoRabatu));
    GridZarizeniSpecifikace->ReLoad();
}

void TFNahledZarizeni::NastavKonstrukcniPlochu()
{
    TCAD_D &K = *KonstrukcniPlocha;
    K.BeginUpDate();
    K.KnihovnaElementu = Kontext().KnihovnaElementu.get();
    // The drawing is built anew each time the tab is shown; without this the elements would pile
    // up on every return to it.
    K.SmazVsechnyElementySceny();
    // Only a TJednotka is drawn. For other devices the scene stays empty, but the update is still
    // closed below.
    if (dynamic_cast<TJednotka *>(&Zarizeni)) {
        const auto Parametry = ::Create<TParametryKresleni>();
        Parametry->Obsah = _obsahKoty | _obsahVnitrniSipky;
        // The dimensions and the inner arrows are drawn, and the overall view and the partial one
        // share the same perspective.
        Parametry->PohledCelkovy = Parametry->PohledDilci = _pohledPerspektiva;
        K.SetPohled(Tqrv_CAD_ViewDirection::_qrv_ViewAxonometry);
        Zarizeni.NastavNakres(K, *Parametry);
    }
    K.EndUpDate();
    K.update();
}

void ZobrazNahledZarizeni(TZarizeni *AZarizeni)
{
    if (AZarizeni)
        Tqrv_Form::Create<TFNahledZarizeni>(*AZarizeni)->ShowModal();
}
