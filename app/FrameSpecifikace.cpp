#include "FrameSpecifikace.h"

#include "Hlavni.h"
#include "Navrhar_S_Ceny.h"
#include "qrv_GridData.h"
#include "qrv_vcl_Label.h"
#include "Rady.h"
#include "StavOkna.h"
#include "Zarizeni.h"

static bool ZadalUzivatel(const TCenaPolozka &P, const QString &ASloupec)
{
    return (ASloupec == "CENA" && P.CenuZadalUzivatelPrimo) ||
           (ASloupec == "OBJ_CISLO" && P.CenikID != P.DatabazeCenikID) ||
           (ASloupec == "TYP" && P.Typ != P.DatabazeTyp) ||
           (ASloupec == "NAZEV" && P.Nazev != P.DatabazeNazev) ||
           (ASloupec == "PARAMETRY" && P.Parametry != P.DatabazeParametry);
}

static QString DejHodnotu(const TCenaPolozka &APolozka, const QString &ASloupec)
{
    const QString Hodnota = APolozka.DejHodnotu(ASloupec);
    return (ASloupec == "TYP" ? NahradLokalniHodnoty(Hodnota) : Hodnota) +
           (ZadalUzivatel(APolozka, ASloupec) ? " *)" : "");
}

TFrameSpecifikace::TFrameSpecifikace(TFHlavni &AHlavni)
    : GridZarizeniSpecifikace(new Tqrv_GridData),
      FHlavni(AHlavni),
      FSirky(*GridZarizeniSpecifikace, "PARAMETRY")
{
    setWindowTitle("Specifikace zařízení");
    Okno->setContentsMargins(8, 8, 8, 4);
    Okno->addWidget(GridZarizeniSpecifikace, 0, 0);
    LabelSpecifikaceRucneZadanaHodnota = new Tqrv_vcl_Label("*) ručně zadaná hodnota");
    LabelSpecifikaceRucneZadanaHodnota->setObjectName("LabelSpecifikaceRucneZadanaHodnota");
    Okno->addWidget(LabelSpecifikaceRucneZadanaHodnota, 1, 0, Qt::AlignRight);
    GridZarizeniSpecifikace->setObjectName("GridZarizeniSpecifikace");
    GridZarizeniSpecifikace->SetOption(goRowSelect, false);
    GridZarizeniSpecifikace->SetOption(goColSizing, true);
    DataZarizeniSpecifikace.OnGetFieldValueFromList = [](const Tqrv_DataListPlace &AMisto,
                                                         QString &AHodnota) {
        if (const auto *Polozka = dynamic_cast<TCenaPolozka *>(AMisto.ListItem))
            AHodnota = DejHodnotu(*Polozka, AMisto.FieldName);
    };
    SestavSloupce();
    ViewZarizeniSpecifikace.Data = &DataZarizeniSpecifikace;
    GridZarizeniSpecifikace->SetView(&ViewZarizeniSpecifikace);
    FSirky.Nacti();
    DataZarizeniSpecifikace.OnSetActiveRecord = [this](int, int) { FHlavni.NastavTlacitka(); };
    setFocusProxy(GridZarizeniSpecifikace);
}

void NastavSloupceSpecifikace(Tqrv_View &V)
{
    enum { Vlevo, Uprostred, Vpravo };
    V.InsertField("OBJ_CISLO", "$(TextObjednaciCislo_K)", 15, Vlevo);
    V.InsertField("TYP", "$(TextTyp)", 45, Vlevo);
    V.InsertField("NAZEV", "$(TextNazev)", 20, Vlevo);
    V.InsertField("PARAMETRY", "$(TextParametry)", 30, Vlevo);
    V.InsertField("CENA", "$(TextCena)", 15, Vpravo);
    V.InsertField("MNOZSTVI", "$(TextPocetKusu)", 12, Vpravo);
    V.InsertField("RABAT", "$(TextRabat)", 12, Vpravo);
    V.InsertField("RABATOVA_SKUPINA", "$(TextRabatovaSkupina)", 6, Uprostred);
    V.InsertField("CENA_CELKEM_PO_RABATU", "$(TextCenaCelkem)", 15, Vpravo);
}

void TFrameSpecifikace::SestavSloupce()
{
    NastavSloupceSpecifikace(ViewZarizeniSpecifikace);
    DataZarizeniSpecifikace.InsertDirectFields(ViewZarizeniSpecifikace.GetFields().Lines());
}

void TFrameSpecifikace::NastavZarizeni(const TZarizeni *AZarizeni)
{
    DataZarizeniSpecifikace.SetList(AZarizeni ? &AZarizeni->CenovyRozpis : nullptr);
}

void TFrameSpecifikace::PrepniNaZarizeniSpecifikace()
{
    GridZarizeniSpecifikace->ReLoad();
}

void TFrameSpecifikace::NastavTlacitka(const TStavOkna &AStav)
{
    LabelSpecifikaceRucneZadanaHodnota->setVisible(AStav.SpecifikaceMaRucniHodnoty);
}

void TFrameSpecifikace::resizeEvent(QResizeEvent *AEvent)
{
    Tqrv_Frame::resizeEvent(AEvent);
    FSirky.Prizpusob();
}
