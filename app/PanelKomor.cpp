#include "PanelKomor.h"

#include "Hlavni.h"
#include "Jednotky.h"
#include "qrv_LangStore.h"
#include "qrv_vcl_Image.h"
#include "Rady.h"
#include "SpeedButtonNew.h"
#include "TovarnaKomor.h"
#include "UpravyKomor.h"

#include <QResizeEvent>

constexpr int VelikostTlacitka = 50;
constexpr int KodEcodesign = 99;

// The command of the menu that a button stands for; empty for a chamber.
static QString DejPrikaz(int AKod)
{
    switch (AKod) {
    case _deRam:
        return "MenuItemZarizeniRam";
    case _deStriska:
        return "MenuItemZarizeniStriska";
    case KodEcodesign:
        return "MenuItemZarizeniEcodesign";
    default:
        return {};
    }
}

TPanelKomor::TPanelKomor(TFHlavni &AHlavni) : FHlavni(AHlavni)
{
    setObjectName("PanelKomoryIkony");
}

static std::vector<int> DejKody(const TJednotka &AJednotka)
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
    if (SestavnaRada)
        Kody.insert(Kody.end(), {_deRam, _deStriska});
    Kody.push_back(KodEcodesign);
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
        LoadGlyph(*Tlacitko, "Komora_" + QString::number(Kod));
        Tlacitko->setToolTip(GetLangTextItem("TextTlacitkoKomory", Kod));
        Tlacitko->OnClick = [this, Tlacitko, Prikaz = DejPrikaz(Kod)] {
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
