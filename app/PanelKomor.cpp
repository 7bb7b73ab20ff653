#include "PanelKomor.h"

#include "Hlavni.h"
#include "Jednotky.h"
#include "qrv_FormUtils.h"
#include "qrv_LangStore.h"
#include "qrv_vcl_Image.h"
#include "Rady.h"
#include "SpeedButtonNew.h"
#include "TovarnaKomor.h"
#include "UpravyKomor.h"

#include <QResizeEvent>

constexpr int VelikostTlacitka = 50;

namespace {

struct TIkona {
    int Kod;
    const char *Klic; // of its name
    const char *Nazev;
    const char *Prikaz = ""; // of the menu, that the button stands for
};

} // namespace

// The pictures are data/Obrazky/Komora_CODE.svg.
static constexpr TIkona Ikony[] = {
    {1, "TextTlacitkoKomory_1", "Ventilátor"},
    {3, "TextTlacitkoKomory_3", "Vodní ohřívač"},
    {4, "TextTlacitkoKomory_4", "Vodní chladič"},
    {5, "TextTlacitkoKomory_5", "Přímý výparník"},
    {6, "TextTlacitkoKomory_6", "Filtr"},
    {7, "TextTlacitkoKomory_7", "Tlumič"},
    {9, "TextTlacitkoKomory_9", "Klapka pro připojení na potrubí"},
    {10, "TextTlacitkoKomory_10", "Volný prostor"},
    {11, "TextTlacitkoKomory_11", "Deskový rekuperátor"},
    {12, "TextTlacitkoKomory_12", "Rotační rekuperátor"},
    {17, "TextTlacitkoKomory_17", "Zvlhčovač"},
    {20, "TextTlacitkoKomory_20", "Elektrický ohřívač"},
    {21, "TextTlacitkoKomory_21", "Plynový ohřívač"},
    {25, "TextTlacitkoKomory_25", "Směšovací komora"},
    {26, "TextTlacitkoKomory_26", "Klapka pro připojení na potrubí"},
    {40, "TextTlacitkoKomory_40", "Pružná vložka"},
    {41, "TextTlacitkoKomory_41", "Redukce"},
    {42, "TextTlacitkoKomory_42", "Přechod na kulaté potrubí"},
    {43, "TextTlacitkoKomory_43", "Oblouk"},
    {44, "TextTlacitkoKomory_44", "Mezikus"},
    {90, "TextTlacitkoKomory_90", "Rám", "MenuItemZarizeniRam"},
    {91, "TextTlacitkoKomory_91", "Stříška", "MenuItemZarizeniStriska"},
    {99, "TextTlacitkoKomory_99", "Ecodesign", "MenuItemZarizeniEcodesign"},
    {3009, "TextTlacitkoKomory_3009", "Manžeta pro připojení na potrubí"},
    {4009, "TextTlacitkoKomory_4009", "Protipovětrnostní kryt"},
    {21009, "TextTlacitkoKomory_21009", "Žaluzie, mřížka"},
};

static const TIkona *DejIkonu(int AKod)
{
    const auto *Ikona =
        std::find_if(std::begin(Ikony), std::end(Ikony), [AKod](const TIkona &I) { return I.Kod == AKod; });
    return Ikona == std::end(Ikony) ? nullptr : Ikona;
}

TPanelKomor::TPanelKomor(TFHlavni &AHlavni) : FHlavni(AHlavni)
{
    setObjectName("PanelKomoryIkony");
}

std::vector<int> TPanelKomor::DejKody(const TJednotka &AJednotka) const
{
    const bool SestavnaRada = AJednotka.Rada == _radaGURAN || AJednotka.Rada == _radaBRIMO;
    std::vector<int> Kody;
    for (const TDruhElementu Druh : DejSeznamDruhuKomor(AJednotka))
        if (Druh != _deKoncovyElement)
            Kody.push_back(Druh);
        else if (SestavnaRada)
            Kody.insert(Kody.end(), {9, 3009, 4009});
        else
            Kody.push_back(AJednotka.Rada == _radaFENKO ? 21009 : 9);
    const auto PridejPrikaz = [&](int AKod) {
        if (FindComponent(&FHlavni, DejIkonu(AKod)->Prikaz))
            Kody.push_back(AKod);
    };
    if (SestavnaRada) {
        PridejPrikaz(90);
        PridejPrikaz(91);
    }
    PridejPrikaz(99);
    return Kody;
}

void TPanelKomor::NastavPanelKomoryIkony()
{
    const TJednotka *Jednotka = FHlavni.AktivniJednotka;
    setVisible(Jednotka);
    if (!Jednotka)
        return;
    // Every click on a chamber comes here.
    TObsah Obsah = {DejKody(*Jednotka), height(), GlobalLangVersions().Current().VersionID};
    if (Obsah == FObsah)
        return;
    FObsah = std::move(Obsah);
    VytvorTlacitka();
}

// In columns, from the top.
void TPanelKomor::VytvorTlacitka()
{
    for (QObject *Tlacitko : QObjectList(children())) {
        static_cast<QWidget *>(Tlacitko)->hide();
        Tlacitko->deleteLater(); // its click may still be running
    }
    const int VeSloupci = std::max(FObsah.Vyska / VelikostTlacitka, 1);
    int Poradi = 0;
    for (const int Kod : FObsah.Kody) {
        auto *Tlacitko = new TSpeedButtonNew;
        Tlacitko->setParent(this);
        Tlacitko->Tag = Kod;
        Tlacitko->setGeometry(Poradi / VeSloupci * VelikostTlacitka, Poradi % VeSloupci * VelikostTlacitka,
                              VelikostTlacitka, VelikostTlacitka);
        ++Poradi;
        const TIkona *Ikona = DejIkonu(Kod);
        if (Ikona) {
            LoadGlyph(*Tlacitko, "Komora_" + QString::number(Kod));
            Tlacitko->setToolTip(GetLangText(Ikona->Klic, Ikona->Nazev));
        }
        Tlacitko->OnClick = [this, Tlacitko, Prikaz = QString(Ikona ? Ikona->Prikaz : "")] {
            if (Prikaz.isEmpty())
                VlozKomoruTlacitkem(FHlavni, *Tlacitko, Tlacitko->Tag);
            else
                FHlavni.Prikazy.Proved(Prikaz);
        };
        Tlacitko->show();
    }
    setFixedWidth(std::max((Poradi + VeSloupci - 1) / VeSloupci, 1) * VelikostTlacitka);
}

void TPanelKomor::resizeEvent(QResizeEvent *AEvent)
{
    QWidget::resizeEvent(AEvent);
    if (AEvent->size().height() != AEvent->oldSize().height())
        NastavPanelKomoryIkony();
}
