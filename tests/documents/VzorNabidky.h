/*
 * Loads the program's data into the global context and builds sample projects from them: single
 * units, units with heat recovery, joined pairs and fans. An object of the class has to exist
 * while the static builders are used, because they draw on what its constructor loaded. The
 * builders return plain pointers to devices that the project owns, so these are valid as long as
 * the project keeps the device. Whether all chambers could be placed is gathered in a static flag,
 * to be read after building.
 */
#pragma once

#include "Akce.h"
#include "DeskoveRekuperacniVymenikyDorvatek.h"
#include "Heatex.h"
#include "Jednotky.h"
#include "KomoryRekuperacni.h"
#include "Kontext.h"
#include "LeelCoilsWrapper.h"
#include "Navrhar_S_LokalniNastaveni.h"
#include "qrv_CAD_ElementLibrary.h"
#include "qrv_LangStore.h"
#include "qrv_StringBaseUtils.h"
#include "Rady.h"
#include "Ventilatory_KV.h"
#include "VymenikyTCHKL.h"

#include <QCoreApplication>

// Projects made of the delivered catalogue, as an engineer makes them, for documents.
class TVzorNabidky {
public:
    // All that documents ask for, as the program's start-up loads it.
    TVzorNabidky()
    {
        // The paths come first: the other folders are derived from DataPath, and the loading below
        // starts from them.
        TKontext &K = Kontext();
        K.DataPath = K.VypoctyDataPath = QCoreApplication::applicationDirPath() + "/Data/";
        K.REcalcPath = K.DataPath + "ReCalc/";
        K.LLCPath = K.DataPath + "LLC/";
        K.DXFPath = K.DataPath + "DXF/";
        QStringList Neprectene;
        ParametryInit();
        DataInit(skVse, Neprectene);
        GlobalLangVersions().Load(K.DataPath + "Texty.xls");
        GlobalLangVersions().SetVersion("CZ");
        K.LokalniHodnoty = std::make_unique<TLokalniHodnotyData>(K.DataPath + "LocalSettings.xls", ftXls);
        K.LokalniHodnoty->Open({});
        // Chosen before the values are read, since the company data below come from the selected
        // settings.
        K.LokalniHodnoty->ZvoleneLokalniNastaveniID = "CZ";
        K.FirmaNazev = K.LokalniHodnoty->GetValue("Company_Name");
        K.FirmaAdresa1 = K.LokalniHodnoty->GetValue("Company_Address_Line_1");
        K.FirmaAdresa2 = K.LokalniHodnoty->GetValue("Company_Address_Line_2");
        K.FirmaTelefon = K.LokalniHodnoty->GetValue("Company_Phone");
        K.FirmaEmail = K.LokalniHodnoty->GetValue("Company_Email");
        K.VypocetERP = 1;
        // Fixed values, so that documents do not change with the day or the build.
        K.VerzeProgramu = "0.1";
        K.DatumVytvoreni = "3.4.2027";
        K.KnihovnaElementu = std::make_unique<TKnihovnaElementu>();
        K.KnihovnaElementu->NactiSouborLexikalnichSymbolu(K.DataPath + "nakresy.ppl");
        // A global of the number functions, for reading as well as for writing. The destructor
        // puts the point back.
        NumberTextDecimalSeparator = ',';
        NactiKnihovnuHeatex(K.DataPath + "DR_RR/DR_RR.dll");
        NactiKnihovnuVexolan("vexolan.dll");
        SpustLeelCoilsWrapper();
    }
    // Undoes what the constructor did to global state, so that tests without this object find the
    // defaults. Assigning a new context also frees the settings and the element library that the
    // old one owned.
    ~TVzorNabidky()
    {
        UkonciLeelCoilsWrapper();
        UvolniVymenikyTCHKL();
        GlobalLangVersions().ClearData();
        Kontext() = TKontext();
        NumberTextDecimalSeparator = '.';
    }

    // A project with its heading filled in but without devices. The caller owns it.
    static std::unique_ptr<TAkce> NovaAkce()
    {
        auto Akce = TAkce::Nova();
        Akce->FileName = "/akce/27014 Základní škola Žďár.nvr";
        TParametryAkce &P = *Akce->ParametryAkce;
        P.NazevAkce = "Základní škola Žďár, větrání kuchyně";
        P.CisloAkce = "27014";
        P.CisloNabidky = "N27-0118";
        P.DatumAkce = "3.4.2027";
        TFirma &Z = *P.Zakaznik;
        Z.Nazev = "Stavby U Lípy s.r.o.";
        Z.Ulice = "Lipová 4";
        Z.PSC = "591 01";
        Z.Mesto = "Žďár";
        Z.Tel = "+420 111 222 333";
        Z.Email = "stavby@example.com";
        P.Navrhar->Nazev = "Ing. Jana Nováková";
        P.Vypracoval->Nazev = "Petr Dvořák";
        // Replaces the discount groups the project came with, so each of the five gives 12.5
        // percent: a price of 1000 becomes 875.
        Akce->RabatoveSkupiny.Skupiny.clear();
        for (const char *Skupina : {"GURAN", "FENKO", "DAVLA", "BRIMO", "KV"})
            Akce->RabatoveSkupiny.Skupiny.push_back({Skupina, 12.5});
        return Akce;
    }

    static TJednotka *PridejJednotku(TAkce &AAkce, const QString &APozice, TDruhZarizeni ADruh,
                                     TRada ARada = _radaGURAN, int AVelikost = 25, double APrutok = 2400)
    {
        auto Nova = Create<TJednotka>(&AAkce);
        // Product line and size are given before Zaloz, which sets the unit up, and the kind of
        // device after it.
        Nova->Rada = ARada;
        Nova->Velikost = AVelikost;
        Nova->Zaloz();
        Nova->PrepniNaDruhZarizeni(ADruh);
        Nova->PoziceVProjektu = APozice;
        // Fills all four working points, supply and exhaust in winter and summer, even when ADruh
        // has one branch. Required and actual flow start out equal.
        for (const bool Privod : {true, false})
            for (const bool Letni : {false, true}) {
                TPracovniBodJednotka *Bod = Nova->DejPracovniBod(Privod, Letni);
                Bod->PozadovanyPrutokVzduchu = Bod->PrutokVzduchu = APrutok;
                Bod->PozadovanyExterniTlak = 250;
            }
        // The project takes the unit over and returns it as the base type. The cast is sound
        // because the object was created above as TJednotka.
        return static_cast<TJednotka *>(AAkce.PridejZarizeni(std::move(Nova)));
    }

    // One behind the other, away from the place where they begin. False when one was refused.
    static bool PridejRadu(TJednotka &AJednotka, const std::vector<TDruhElementu> &ADruhy, int AOdID = 0,
                           TMistoPripojeni AMisto = _stP)
    {
        // An inserted chamber becomes the active one and serves as neighbour to the next. AOdID
        // and AMisto thus apply to the first chamber; from then on the row goes on from the side
        // that the last place belongs to. On a refusal the chambers already placed stay in the
        // unit.
        for (const TDruhElementu Druh : ADruhy) {
            TKomora *Soused = AJednotka.DejKomoru(AOdID);
            if (AJednotka.VlozKomoru(Druh, 0, Soused, AMisto, /*ADialog=*/false) != TVysledekUpravy::Hotovo)
                return false;
            AOdID = AJednotka.AktivniKomoraID;
            AMisto = DejStranuMista(AMisto);
        }
        return true;
    }

    // Both branches with heat recovery between them
    static TJednotka *PridejSRekuperaci(TAkce &AAkce, const QString &APozice,
                                        TDruhElementu ARekuperator = _deRekuperatorDeskovy)
    {
        TJednotka *Jednotka = PridejJednotku(AAkce, APozice, _druhZarizeniPrivodOdvod);
        PridejRadu(*Jednotka, {ARekuperator});
        // Remembered now, because each further insertion makes another chamber active.
        const int ID = Jednotka->AktivniKomoraID;
        const auto Vetev = [&](bool APrivod, bool AVystup, const std::vector<TDruhElementu> &ADruhy) {
            // Looked up by ID for each branch. If the exchanger was refused, the cast gives null
            // and the branch counts as failed.
            const auto *Vymenik = dynamic_cast<const TKomoraRekuperacni *>(Jednotka->DejKomoru(ID));
            return Vymenik && PridejRadu(*Jednotka, ADruhy, ID, Vymenik->Dej(APrivod, AVystup));
        };
        // Stops at the first branch that fails and leaves out the rest. The flag is assigned, not
        // combined, so it drops the result of earlier units; PridejDvojici then adds to it with
        // &=.
        Uplna = Vetev(true, false, {_deFiltr, _deTlumic}) &&
                Vetev(true, true, {_deOhrivacVodni, _deChladicVodni, _deVentilator, _deTlumic}) &&
                Vetev(false, false, {_deFiltr}) && Vetev(false, true, {_deVentilator, _deTlumic});
        return Jednotka;
    }
    static inline bool Uplna = true; // no chamber was refused

    // Supply and exhaust as two devices that belong together
    static void PridejDvojici(TAkce &AAkce, const QString &APozice)
    {
        TJednotka *Privod = PridejJednotku(AAkce, APozice + "a", _druhZarizeniPrivod);
        Uplna &= PridejRadu(*Privod, {_deFiltr, _deOhrivacElektricky, _deVentilator, _deTlumic});
        TJednotka *Odvod = PridejJednotku(AAkce, APozice + "b", _druhZarizeniOdvod);
        Uplna &= PridejRadu(*Odvod, {_deFiltr, _deVentilator, _deTlumic});
        Privod->PripojDruhouVetev(Odvod->ID);
    }

    // Sets the supply points alone, which a fan for exhaust air has to take into account. The type
    // is found from flow and pressure first, then the working point and the price, before the
    // project takes the fan over.
    static TVentilatorKV *PridejVentilator(TAkce &AAkce, const QString &APozice)
    {
        auto Novy = Create<TVentilatorKV>(&AAkce);
        Novy->Zaloz();
        Novy->NastavRadu(_radaKVS);
        Novy->PoziceVProjektu = APozice;
        for (const bool Letni : {false, true}) {
            TPracovniBodJednotka *Bod = Novy->DejPracovniBod(/*APrivod=*/true, Letni);
            Bod->PozadovanyPrutokVzduchu = Bod->PrutokVzduchu = 2000;
            Bod->PozadovanyExterniTlak = 200;
        }
        Novy->UrciTyp();
        Novy->SpoctiPracovniBod();
        Novy->SpoctiCenu();
        return static_cast<TVentilatorKV *>(AAkce.PridejZarizeni(std::move(Novy)));
    }

    // The full sample: device 1 has heat recovery, 2 and 3 are the joined pair, 4 is the fan. The
    // order matters to tests that pick devices by number, and the total is calculated once all are
    // in.
    static std::unique_ptr<TAkce> Nabidka()
    {
        auto Akce = NovaAkce();
        PridejSRekuperaci(*Akce, "VZT 1");
        PridejDvojici(*Akce, "VZT 2");
        PridejVentilator(*Akce, "VZT 3");
        Akce->SpoctiCelkovouCenu();
        return Akce;
    }
};
