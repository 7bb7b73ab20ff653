#include "_Kom_041_Prechod.h"

#include "Kontext.h"
#include "ParametryKresleni.h"
#include "qrv_CAD_D.h"
#include "qrv_vcl_Label.h"

TFKomoraPrechod::TFKomoraPrechod()
{
    setWindowTitle("Přechod");
    PridejSeznamTypu();

    NakresPerspektiva = new TCAD_D;
    NakresPerspektiva->setObjectName("NakresPerspektiva");
    NakresPerspektiva->KnihovnaElementu = Kontext().KnihovnaElementu.get();
    NakresPerspektiva->SetPohled(Tqrv_CAD_ViewDirection::_qrv_ViewAxonometry);
    NakresPerspektiva->SetAutomatickeMeritko(true);
    NakresPerspektiva->setMinimumSize(360, 280);
    Vlevo->addWidget(NakresPerspektiva);

    auto *Radky = new TRadky;
    Radky->Nadpis("LabelOtoceni", "Otočení");
    static const QString Osy[] = {"okolo podélné osy", "okolo příčné osy", "okolo svislé osy"};
    static const QString Nazvy[] = {"LabelOsaX", "LabelOsaY", "LabelOsaZ"};
    for (const int Osa : {_osaX, _osaY, _osaZ}) {
        Otoceni[Osa] = {NoveTlacitko(Osa, /*ADopredu=*/false), NoveTlacitko(Osa, /*ADopredu=*/true)};
        auto *Label = Radky->Nadpis(Nazvy[Osa], Osy[Osa]);
        Label->setFont({});
        auto *Tlacitka = new QHBoxLayout;
        Tlacitka->addWidget(Otoceni[Osa].Zpet);
        Tlacitka->addWidget(Otoceni[Osa].Dopredu);
        Radky->addLayout(Tlacitka, Radky->rowCount(), 0, 1, -1);
    }
    Vpravo->addLayout(Radky);
}

TButtonNew *TFKomoraPrechod::NoveTlacitko(int AOsa, bool ADopredu)
{
    auto *Tlacitko = new TButtonNew;
    Tlacitko->SetCaption(ADopredu ? "+90°" : "-90°");
    Tlacitko->Tag = 10 * AOsa + ADopredu;
    Tlacitko->setObjectName(QString("ButOtocit%1").arg(Tlacitko->Tag));
    Tlacitko->OnClick = [=, this] { Uprav([&] { Komora->Otoc(AOsa, ADopredu); }); };
    return Tlacitko;
}

void TFKomoraPrechod::NastavParametry()
{
    TFKomora::NastavParametry();
    NakresPerspektiva->BeginUpDate();
    NakresPerspektiva->SmazVsechnyElementySceny();
    Komora->NastavNakresZarizeni(*NakresPerspektiva, *::Create<TParametryKresleni>());
    NakresPerspektiva->EndUpDate();
    NakresPerspektiva->update();
}
