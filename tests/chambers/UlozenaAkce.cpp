/*
 * Loads a stored project, lists the fields of its objects as indented text and compares that with
 * the expected text line by line. TVypis does the listing: Pis offers an object to the entries of
 * Tridy, a matching entry hands its names and values to Pole, and Pole goes back to Pis for the
 * members that are objects themselves. On request the test also writes the project and its text
 * anew, where DoplnNovaPole first puts distinct values into blocks that the old file did not have.
 */
#include "Akce.h"
#include "Files.h"
#include "Jednotky.h"
#include "Kom_001_Ventilator.h"
#include "Kom_003_OhrivacVodni.h"
#include "Kom_004_ChladicVodni.h"
#include "Kom_005_ChladicPrimyVyparnik.h"
#include "Kom_006_Filtr.h"
#include "Kom_007_Tlumic.h"
#include "Kom_009_KoncovyElement.h"
#include "Kom_010_VolnyProstor.h"
#include "Kom_011_RekuperatorDeskovy.h"
#include "Kom_012_RekuperatorRotacni.h"
#include "Kom_017_Zvlhcovac.h"
#include "Kom_020_OhrivacElektricky.h"
#include "Kom_021_OhrivacPlynovy.h"
#include "Kom_025_SmesovaciKomora.h"
#include "Kom_026_Klapka.h"
#include "Kom_040_PruznaVlozka.h"
#include "Kom_041_Prechod.h"
#include "Kom_042_PrechodHranateKulate.h"
#include "Kom_043_Oblouk.h"
#include "Kom_044_Mezikus.h"
#include "NakresPopisy.h"
#include "PripojovaciHrdla.h"
#include "Ventilatory_KV.h"

#include <gtest/gtest.h>

// A stored project with every kind of chamber and device. Each of its reals and Booleans was given a value
// that tells it from its neighbours. The text beside it says what has to be read.
//
// After a new stored field has been added to Tridy, PICTURES=/tmp ./test -R UlozenaAkce writes both files
// anew, with a value for the field.

namespace {

// The stored values of an object and its members by their names; what is empty is left out.
class TVypis {
public:
    // Adds the lines of the object and, through Pole, of its members to Radky. It can be called
    // for several objects in turn; the lines and the counts run on.
    void Pis(const Tqrv_Persistent &AObjekt);

    // Writes one class of an object: a heading, its plain values, then its member objects one
    // level deeper. ANazvy is the source text of the arguments that follow, so names and values
    // match by position.
    template<class... T>
    void Pole(const char *ATrida, const QString &ANazvy, const T &...AHodnoty)
    {
        // Counted by member name and class over the whole listing, not for each parent. The
        // seventh time, the class is left out together with its members, while another class of
        // the same object is still written if its own count allows.
        if (++FPocet[{FClen, ATrida}] > 6) // so many of each member tell its fields and its neighbours apart
            return;
        // The preprocessor turns line breaks between arguments into single spaces, so this
        // separator also fits entries that span several lines. An argument must not contain a
        // comma followed by a space itself.
        const QStringList Nazvy = ANazvy.split(", ");
        QStringList Hodnoty;
        int I = 0;
        (Hodnota(Nazvy[I++].mid(2), AHodnoty, Hodnoty), ...);
        // Without a value there is no heading, but the members collected in FCleny are still
        // written below.
        if (!Hodnoty.isEmpty())
            Radky += QString(2 * FHloubka, ' ') + ATrida;
        for (const QString &Radek : Hodnoty)
            Radky += QString(2 * FHloubka + 2, ' ') + Radek;
        // The queue is emptied before the loop, because Pis leads back to Pole, which fills the
        // same FCleny. Otherwise the vector would change while it is being walked and members
        // would be written again further down.
        for (const auto &[Nazev, Clen] : std::exchange(FCleny, {})) {
            Radky += QString(2 * FHloubka, ' ') + Nazev;
            ++FHloubka;
            // FClen is part of the key in FPocet, so the outer name has to return once the member
            // is done.
            const QString Predchozi = std::exchange(FClen, Nazev);
            Pis(*Clen);
            FClen = Predchozi;
            --FHloubka;
        }
    }

    // The result, one entry for each line, with the indentation included.
    QStringList Radky;

private:
    // Sorts a value by its type at compile time, and the order of the branches matters. QString
    // has begin() too, so it must come before the ranges or it would be taken apart into
    // characters. Objects are only queued for Pole. What remains is converted to double: true
    // gives "=1", while zero and false give no line, so a lost value shows as a missing line.
    template<class T>
    void Hodnota(const QString &ANazev, const T &AHodnota, QStringList &AHodnoty)
    {
        if constexpr (std::is_base_of_v<Tqrv_Persistent, T>)
            FCleny.emplace_back(ANazev, &AHodnota);
        else if constexpr (requires { AHodnota.get(); }) {
            // An empty pointer gives nothing. Otherwise what it points to goes through the same
            // choice under the same name, so an object held this way ends up in FCleny.
            if (AHodnota)
                Hodnota(ANazev, *AHodnota, AHodnoty);
        } else if constexpr (requires { AHodnota.template Items<Tqrv_Persistent>(); }) {
            // The items share one name without a number, so the limit in Pole counts them
            // together.
            for (const Tqrv_Persistent *Polozka : AHodnota.template Items<Tqrv_Persistent>())
                FCleny.emplace_back(ANazev, Polozka);
        } else if constexpr (std::is_same_v<T, QString>) {
            if (!AHodnota.isEmpty())
                AHodnoty += ANazev + "=" + AHodnota;
        } else if constexpr (requires { AHodnota.begin(); }) {
            // The number grows for elements that are left out as well, so it tells the position:
            // values 0 and 5 give only the name with 2, "=5".
            int I = 0;
            for (const auto &Prvek : AHodnota)
                Hodnota(ANazev + QString::number(++I), Prvek, AHodnoty);
        } else if (double(AHodnota) != 0)
            AHodnoty += ANazev + "=" + QString::number(double(AHodnota), 'g', 10);
    }

    // Objects found by Hodnota that wait until the plain values of their class are written. The
    // pointers own nothing; the project must stay loaded while Pis runs.
    std::vector<std::pair<QString, const Tqrv_Persistent *>> FCleny;
    QString FClen; // whose values are being written
    // How many times a class was met under a member name. It is not reset between objects, so the
    // order in which they are listed decides which of them are written in full.
    std::map<std::pair<QString, std::string>, int> FPocet;
    // Nesting depth; each level indents by two spaces, and the values stand one step further in
    // than their class.
    int FHloubka = 0;
};

// Makes a table entry: a function that does nothing unless the object is of the class or derived
// from it. The lambda captures nothing, so that it converts to the plain function pointer of
// Tridy. The fields must be written with the prefix "O.", both because O is the reference they are
// read through and because Pole cuts off those two characters.
#define POLE(Trida, ...)                                                                                     \
    [](TVypis &V, const Tqrv_Persistent &AObjekt) {                                                          \
        if (const auto *Objekt = dynamic_cast<const Trida *>(&AObjekt)) {                                    \
            const Trida &O = *Objekt;                                                                        \
            V.Pole(#Trida, #__VA_ARGS__, __VA_ARGS__);                                                       \
        }                                                                                                    \
    }

// The classes and fields that the listing knows. An object may match several entries, for its own
// class and its bases, and they are written in the order of this table. Moving an entry or a field
// therefore changes the order of the lines expected in akce.txt. A field that is not named here is
// not checked, and a member object whose class matches no entry leaves just its name in the
// listing.
void (*const Tridy[])(TVypis &, const Tqrv_Persistent &) = {
    POLE(TKotaUmisteniHodnoty, O.Umisteni, O.ZadanaUzivatelem, O.Odstup),
    POLE(TCenaPolozkaHodnoty, O.PoziceVProjektu, O.CenikID, O.TypID, O.Typ, O.Nazev, O.Parametry,
         O.DatabazeCenikID, O.DatabazeTyp, O.DatabazeNazev, O.DatabazeParametry, O.RabatovaSkupina, O.Cena,
         O.KoeficientJednotkoveCeny, O.Mnozstvi, O.CenaCelkem, O.Rabat, O.CenaPoRabatu, O.CenaCelkemPoRabatu,
         O.CenuZadalUzivatelPrimo, O.RabatovaSlevaCelkem, O.Poznamka, O.PolozkaJeZarizeni,
         O.PolozkaJePoznamka, O.PolozkuPridalUzivatel, O.PolozkaJeZCeniku, O.PolozkaNenalezenaVCeniku,
         O.ZarizeniIndex, O.ZarizeniID, O.ElementID, O.ElementIndex),
    POLE(TKlapkaHodnoty, O.StranaOsy, O.Osa),
    POLE(TVentilatorHodnoty, O.Otacky, O.OptimalniOtacky, O.NastavovatOptimalniOtacky,
         O.OptimalniOtackyStupen, O.OptimalniVykon, O.NastavovatOptimalniVykon, O.MotorVykon,
         O.MotorJmenoviteOtacky),
    POLE(TJednoPropojeniHodnoty, O.SousedniKomoraID, O.MistoSouseda, O.Umisteni_A, O.Umisteni_B, O.Umisteni_C,
         O.Rozmer_A, O.Rozmer_B, O.PrutokVzduchu, O.VzduchVen, O.TeplotaZimni, O.TeplotaLetni, O.VlhkostZimni,
         O.VlhkostLetni, O.Velikost, O.Privod, O.PripojeniNaPotrubi),
    POLE(TPripojovaciHrdloHodnoty, O.Strana, O.Rozmer_A, O.Rozmer_B, O.Delka, O.PrirubaDelka, O.PrirubaSirka,
         O.ManzetaDelka, O.Umisteni_A, O.Umisteni_B, O.PrirubaOsazena, O.ManzetaOsazena),
    POLE(TElementHodnoty, O.ID, O.DruhElementu, O.TypID, O.Typ, O.Nazev, O.Popis, O.Provedeni,
         O.VyrobceElementuID, O.Hmotnost, O.NevybusneProvedeni, O.DXF_FileName, O.DXF_NakresFileName,
         O.VyberovyKlic, O.Poznamka, O.PoziceVProjektu, O.Cena, O.Mnozstvi, O.CenaCelkem, O.CenaPoRabatu,
         O.CenaCelkemPoRabatu, O.CenaNaDotaz, O.ElementOsazen, O.ElementNepovoleny, O.ElementPovinny,
         O.SpecifikaceObjednaciCislo, O.SpecifikaceNazev, O.SpecifikaceTyp, O.SpecifikaceParametry,
         O.SpecifikaceObjednaciCisloVlastni, O.SpecifikaceTypVlastni, O.SpecifikaceNazevVlastni,
         O.SpecifikaceParametryVlastni, O.ElementZvolenProTisk),
    POLE(TJednotkaHodnoty, O.Delka, O.Sirka, O.Vyska, O.CelaDelka, O.CelaSirka, O.CelaVyska, O.X1, O.Y1, O.Z1,
         O.X2, O.Y2, O.Z2, O.XV1, O.YV1, O.ZV1, O.XV2, O.YV2, O.ZV2, O.GrafickyOkrajX1, O.GrafickyOkrajY1,
         O.GrafickyOkrajZ1, O.GrafickyOkrajX2, O.GrafickyOkrajY2, O.GrafickyOkrajZ2, O.JednotkaOtocena_X90,
         O.VnitrniPrurezovaSirka, O.VnitrniPrurezovaVyska, O.TloustkaPaneluSirka, O.TloustkaPaneluVyska,
         O.UtlumPanelu, O.Pohled, O.AktivniKomoraID),
    POLE(TServoHodnoty, O.Napeti, O.Ovladani, O.Pruzina, O.Moment),
    POLE(TRamHodnoty, O.Provedeni, O.VyskaNozickyIndex, O.Delka, O.Sirka, O.Vyska, O.VyskaRam, O.VyskaNozicky,
         O.DelkaObvodu, O.DelkaObvoduUctovana, O.PocetNozicek, O.PocetCasti),
    POLE(TKvadr, O.X1, O.Y1, O.Z1, O.X2, O.Y2, O.Z2),
    POLE(TStriskaHodnoty, O.Provedeni, O.Vyska, O.Presah, O.DelkaObvodu, O.Plocha, O.PlochaUctovana),
    POLE(TNakresPopisHodnoty, O.Popis, O.X, O.Y, O.Z, O.DX, O.DY, O.DZ, O.ZarovnaniX, O.ZarovnaniY,
         O.ZarovnaniZ, O.KomoraID, O.ZobrazitVNarysu, O.ZobrazitVPudorysu, O.ZobrazitVBokorysu),
    POLE(TNakresPopisPripojeniHodnoty, O.Privod, O.VzduchVen, O.Cirkulace, O.Provedeni, O.IndexPripojeni,
         O.ZobrazitIndex, O.ZobrazitRozmer, O.Rozmer_S, O.Rozmer_V),
    POLE(TEcodesign_ParametryVetveHodnoty, O.VentilatorPrikon, O.VentilatorUcinnost, O.FiltrStupenFiltrace,
         O.VentilatorTlakovaZtrata, O.FiltrTlakovaZtrata, O.RekuperatorTlakovaZtrata, O.CelkovaTlakovaZtrata,
         O.SFP),
    POLE(TEcodesign_HodnoceniHodnoty, O.RekuperatorPozadovanaMinimalniUcinnost,
         O.VentilatorPrivodPozadovanaMinimalniUcinnost, O.VentilatorOdvodPozadovanaMinimalniUcinnost,
         O.BonusUcinnost, O.KorekcePrutok, O.KorekceFiltry, O.BonusyOstatni, O.SFP_Limit,
         O.VyhovujeUcinnostRekuperace, O.VyhovujeUcinnostVentilatoruPrivod,
         O.VyhovujeUcinnostVentilatoruOdvod, O.VyhovujeStupenFiltracePrivod, O.VyhovujeStupenFiltraceOdvod,
         O.VyhovujeSFP),
    POLE(TCertifikaceEcodesignHodnoty, O.UvazovatVentilatoryUcinnost, O.UcinnostRekuperace,
         O.JednotkaJeSRekuperaci, O.JednotkaRekuperaceDruh, O.JednotkaJeSeSamostatnymPrivodemOdvodem,
         O.Jednotka_SFP, O.Hodnoceni, O.HodnoceniText),
    POLE(TPruchoziKomoraHodnoty, O.SaniSmerH_Mozny, O.SaniSmerD_Mozny, O.VytlakSmerH_Mozny,
         O.VytlakSmerD_Mozny, O.PolohaVstupuVzduchu, O.PolohaVystupuVzduchu, O.ZmenaPolohyPovolena),
    POLE(TPracovniBodHodnoty, O.PrutokVzduchu, O.PozadovanyPrutokVzduchu, O.TlakovaZtrata,
         O.TlakovaZtrataPriPozadovanemPrutoku, O.PrurezovaRychlost, O.VstupniTeplota, O.VystupniTeplota,
         O.VstupniVlhkost, O.VystupniVlhkost, O.KoeficientTlakuA, O.KoeficientTlakuB, O.AkustickyVykon,
         O.AkustickyVykonLwA),
    POLE(TPracovniBodJednotkaHodnoty, O.PozadovanyExterniTlak, O.SmesovanyPrutokVzduchu,
         O.CastecnyPrutokVzduchu, O.TlakVentilatoru, O.TlakovaRezerva, O.VystupniTlak,
         O.TlakovaZtrataZarizeni, O.CelkovaTlakovaZtrata, O.PasmoHluku, O.AkustickyTlakOkoliVzdalenost,
         O.AkustickyTlakOkoli, O.AkustickyTlakOkoliLpA),
    POLE(TPracovniBodVentilatorHodnoty, O.AkustickyVykonVytlak_VentilatorZdroj,
         O.AkustickyVykonVytlak_VentilatorZdrojLwA, O.AkustickyVykonSani_VentilatorZdroj,
         O.AkustickyVykonSani_VentilatorZdrojLwA, O.AkustickyVykonOkoli_VentilatorZdroj,
         O.AkustickyVykonOkoli_VentilatorZdrojLwA, O.AkustickyVykonVytlak_Korekce,
         O.AkustickyVykonSani_Korekce, O.AkustickyVykonOkoli_Korekce, O.AkustickyVykonVytlak,
         O.AkustickyVykonVytlakLwA, O.AkustickyVykonSani, O.AkustickyVykonSaniLwA, O.AkustickyVykonOkoliVne,
         O.AkustickyVykonOkoliVneLwA, O.AkustickyTlakOkoli, O.AkustickyTlakOkoliLpA, O.SkutecnyPrikon,
         O.SkutecnyVykon, O.Ucinnost),
    POLE(TPracovniBodRekuperatorHodnoty, O.TepelnyZisk, O.UcinnostRekuperace, O.UcinnostRekuperaceEN308,
         O.Odvlhceni, O.KondenzaceVody),
    POLE(TJednotkaKotaHodnoty, O.ID, O.ZarizeniID, O.ElementID, O.ElementDruh, O.Pohled, O.Priorita,
         O.StranaKoty, O.StranaRozmeru, O.OsaRozmeru, O.IndexRozmeru, O.NastavovatStranuAutomaticky, O.X1,
         O.Y1, O.Z1, O.X2, O.Y2, O.Z2, O.KotaX1, O.KotaX2, O.KotaY1, O.KotaY2, O.KotaZ1, O.KotaZ2,
         O.KotovatKElementu, O.Odstup, O.VynaseciCara1, O.VynaseciCara2, O.Text, O.UmisteniTextu,
         O.ZadanoUzivatelem, O.Viditelna, O.Duplicitni),
    POLE(TZarizeniHodnoty, O.DruhZarizeni, O.Velikost, O.Rada, O.Smesovani, O.SmesovaniMinimalniRozsahZimni,
         O.SmesovaniMinimalniRozsahLetni, O.RozsahVypoctu, O.DruhaVetevZarizeniID, O.KoeficientKOCHV,
         O.KoeficientKOCH, O.PrivodniVetevOsazena, O.OdvodniVetevOsazena, O.CertifikaceEcodesignPozadovane,
         O.PoznamkaZarizeni),
    POLE(TParametryAkceHodnoty, O.NazevAkce, O.CisloAkce, O.CisloAkceDodatek, O.DatumAkce, O.CisloNabidky,
         O.CisloNabidkyDodatek, O.DatumNabidky, O.DatumImportu, O.Poznamka, O.PoznamkaTiskSpecifikace,
         O.Vypracoval_NazevPocitace, O.EmailAdresati, O.EmailPredmet, O.EmailObsah, O.CenikVerze,
         O.CenaCelkem, O.CenaCelkemPoRabatu, O.MenaID, O.MenaKurs),
    POLE(TKomoraHodnoty, O.Delka, O.Sirka, O.Vyska, O.XX, O.YY, O.ZZ, O.PripojeniSirka, O.PripojeniVyska,
         O.PripojeniPosunDelka, O.PripojeniPosunSirka, O.PripojeniPosunVyska, O.X1, O.Y1, O.Z1, O.X2, O.Y2,
         O.Z2, O.GrafickyOkrajX1, O.GrafickyOkrajY1, O.GrafickyOkrajZ1, O.GrafickyOkrajX2, O.GrafickyOkrajY2,
         O.GrafickyOkrajZ2, O.Priruba_Delka, O.Priruba_Sirka, O.Velikost, O.NezkompaktneneXX,
         O.NezkompaktneneYY, O.NezkompaktneneZZ, O.ZkompaktneneXX, O.ZkompaktneneYY, O.ZkompaktneneZZ,
         O.CelkovyRozmerKompaktu, O.KompaktOsa, O.Zkompaktneni, O.JeKompaktVzduchove,
         O.JePrvniKompaktniKomora, O.KompaktVzduchoveTypID, O.KonstrukcneSpojeneKomoryIDs,
         O.JeKompaktKonstrukcne, O.JeKompaktKonstrukcnePrvniKomora, O.KompaktKonstrukcneTypID, O.KompaktTyp,
         O.TlakovaRezerva, O.Tlumeni, O.Privod, O.ZmenaPrivodOdvodPovolena, O.StranaObsluhy,
         O.MistoPrivoduEnergie, O.ProvedeniPlaste, O.TepelneIzolovana, O.VlastniVypocet,
         O.JeVolnoVlevoOdKomory, O.JeVolnoVpravoOdKomory, O.JeVolnoPredKomorou, O.JeVolnoZaKomorou,
         O.JeVolnoPodKomorou, O.JeVolnoNadKomorou),
    POLE(TKomoraChladicVodniHodnoty, O.KoeficientKOCHV, O.MediumTyp),
    POLE(TKomoraOhrivacElektrickyHodnoty, O.JmenoviteNapeti, O.JmenovityProud, O.JmenovityPrikon,
         O.JisteniText, O.Napeti, O.Proud, O.Prikon, O.PocetSekci, O.PouzitPouzeStandardniTypy,
         O.VcetneVestavenychVykonovychPrvku, O.SkutecnaVystupniTeplota),
    POLE(TKomoraFiltrHodnoty, O.StupenFiltrace1, O.StupenFiltrace2, O.DruhFiltru1, O.DruhFiltru2,
         O.ManProstorStrana, O.MaximalniTeplota),
    POLE(TSmesovaciKomoraJednoPokracovaniHodnoty, O.PovolenaKlapka, O.PovolenaZmenaSmeruVzduchu),
    POLE(TKomoraSmesovaciHodnoty, O.PolohaIndex, O.Rozmer_A, O.Rozmer_B, O.Rozmer_C, O.Rozmer_D, O.Propojka_A,
         O.Propojka_B),
    POLE(TKomoraPrechodHranateKulateHodnoty, O.Rozmer_A, O.Rozmer_B, O.Rozmer_R, O.Rozmer_AS, O.Rozmer_BS,
         O.Rozmer_RS, O.Rozmer_Priruba_A, O.Rozmer_Priruba_B),
    POLE(TKomoraPruznaVlozkaHodnoty, O.Rozmer_B, O.Rozmer_A),
    POLE(TKomoraKoncovyElementHodnoty, O.TypUkonceni, O.PolohaVertikalni, O.VzduchVen, O.PolohaPripojeni,
         O.DelkaKlapka, O.DelkaManzeta, O.PozadovanyRozmer_A, O.PozadovanyRozmer_B),
    POLE(TKomoraMezikusHodnoty, O.DX),
    POLE(TKomoraOhrivacChladicHodnoty, O.PozadovanaVystupniTeplota, O.PozadovanyVykon, O.ZadanPozadovanyVykon,
         O.KrajniVystupniTeplota, O.MaximalniVykon, O.SkutecnyVykon, O.VymenikVyhovuje,
         O.NastavovatOptimalniVymenik),
    POLE(TKomoraTlumicHodnoty, O.DelkaTlumice, O.ZakladniVyska, O.Rozmer_C, O.UmisteniKulis),
    POLE(TJednoPokracovaniHodnoty, O.TypPropojeni, O.VzduchVen, O.Rozmer_A, O.Rozmer_B, O.Rozmer_L,
         O.PovolenVolnyProstor, O.PovolenPanel),
    POLE(TVentilatorKVHodnoty, O.Privod, O.MaximalniMoznyPrutok, O.ProvedeniPrave, O.PolohaSani,
         O.SaniProvedeni, O.ProvedeniPlaste, O.ProvedeniProProstredi, O.Otacky, O.OtackyStupen,
         O.OptimalniOtacky, O.OptimalniOtackyStupen, O.NastavovatOptimalniOtacky, O.MotorTyp,
         O.MotorNapetiText, O.MotorNapeti, O.MotorPocetFazi, O.MotorProudText, O.MotorProud, O.MotorVykon,
         O.MotorKryti, O.MotorOsovaVyska, O.MotorJmenoviteOtackyText, O.MotorJmenoviteOtacky,
         O.MotorDvouOtackovy, O.DoporuceneJisteni),
    POLE(TKomoraVymenikuHodnoty, O.PocetRad, O.KodVymeniku, O.MediumID, O.MediumNazev, O.MediumIndexDLL,
         O.MediumPolohaPripojky, O.Odvlhceni, O.KondenzaceVody),
    POLE(TKomoraVodnihoVymenikuHodnoty, O.MediumKoncentrace, O.MediumKoncentraceMin, O.MediumKoncentraceMax,
         O.MediumVstupniTeplota, O.MediumVystupniTeplota, O.MediumPrutok, O.MediumPrutokKg_S,
         O.MediumZadanaVystupniTeplota, O.MediumTlakovaZtrata, O.MediumPripojkaPrumer),
    POLE(TKomoraOhrivacPlynovyHodnoty, O.MinimalniVykon, O.ZpusobRegulace, O.Prechod1_PosunY,
         O.Prechod1_PosunZ, O.Prechod2_PosunY, O.Prechod2_PosunZ, O.SkutecnaVystupniTeplota),
    POLE(TVolnyProstorJednoPokracovaniHodnoty, O.Privod, O.DverePrave, O.PovolenaZmenaSmeruVzduchu),
    POLE(TKomoraVolnyProstorHodnoty, O.VyrobniKod, O.ZakladniDelka),
    POLE(TKomoraChladicPrimyVyparnikHodnoty, O.PocetOkruhu, O.PouzePriprava, O.MediumVyparovaciTeplota,
         O.MediumPripojkaPrumerText, O.MediumPripojka1PrumerText, O.MediumPripojka2PrumerText,
         O.KoeficientKOCH, O.MediumTyp),
    POLE(TKomoraVentilatorHodnoty, O.MaximalniOtacky, O.PouzivatOtackyStupen, O.OtackyStupen,
         O.MaximalniMoznyPrutok, O.MotorTyp, O.MotorNapetiText, O.MotorNapeti, O.MotorProudText, O.MotorProud,
         O.MotorKryti, O.MotorJmenoviteOtackyText, O.MotorDvouOtackovy, O.MotorVne, O.MotorVneStrana,
         O.MotorVnejsiVyska, O.MotorVnitrniVyska, O.MotorVnePrumer, O.DoporuceneJisteni,
         O.Fenko_DelkaManzeta),
    POLE(TKomoraRekuperatorDeskovyHodnoty, O.Tvar, O.VymenikTyp, O.VymenikDelka, O.VymenikyPocet,
         O.VymenikKoeficient, O.OdvodKondenzatuPoloha, O.OdvodKondenzatuDelka, O.OdvodKondenzatuPrumer,
         O.Rozmer_A, O.Rozmer_B, O.Rozmer_C, O.Rozmer_D, O.Rozmer_E, O.Rozmer_E2, O.Rozmer_F, O.Rozmer_W,
         O.Rozmer_R, O.Rozmer_RXX, O.Rozmer_RYY, O.Propojka_stL.ObloukStred_X, O.Propojka_stL.ObloukStred_Y,
         O.Propojka_stL.ObloukUhel, O.Propojka_stL.Propojka_X, O.Propojka_stL.Propojka_Y,
         O.Propojka_stLD.ObloukStred_X, O.Propojka_stLD.ObloukStred_Y, O.Propojka_stLD.ObloukUhel,
         O.Propojka_stLD.Propojka_X, O.Propojka_stLD.Propojka_Y, O.Propojka_stP.ObloukStred_X,
         O.Propojka_stP.ObloukStred_Y, O.Propojka_stP.ObloukUhel, O.Propojka_stP.Propojka_X,
         O.Propojka_stP.Propojka_Y, O.Propojka_stPH.ObloukStred_X, O.Propojka_stPH.ObloukStred_Y,
         O.Propojka_stPH.ObloukUhel, O.Propojka_stPH.Propojka_X, O.Propojka_stPH.Propojka_Y),
    POLE(TKomoraPrechodHodnoty, O.Rozmer_A, O.Rozmer_B, O.Rozmer_C, O.Rozmer_D, O.Rozmer_AS, O.Rozmer_BS,
         O.Rozmer_CS, O.Rozmer_DS, O.Rozmer_Priruba_A, O.Rozmer_Priruba_B, O.PolohaVetsiStrana),
    POLE(TKomoraObloukHodnoty, O.TypOblouku, O.Rozmer_A, O.Rozmer_B, O.Rozmer_R, O.Rozmer_Priruba_A,
         O.Rozmer_Priruba_B, O.Uhel),
    POLE(TKomoraRekuperatorRotacniHodnoty, O.OsazenFrekvencniMenic, O.VymenikTyp, O.VymenikDelka,
         O.VymenikPrumer, O.VymenikPrumerKanalku, O.VymenikOtacky, O.VymenikMaterial, O.Rozmer_C, O.Rozmer_D,
         O.Rozmer_H, O.Rozmer_K, O.Rozmer_M, O.Rozmer_W),
    POLE(TKomoraZvlhcovacHodnoty, O.DX, O.ZpusobZvlhcovani, O.MediumVlhceni, O.VyrobniKod),
    POLE(TParametryAkce, O.Navrhar, O.Zakaznik, O.Vypracoval),
    POLE(TFirmaAdresa, O.Nazev, O.Oddeleni, O.Ulice, O.PSC, O.Mesto, O.Stat, O.ICO, O.DIC, O.Tel, O.Fax,
         O.Email, O.WWW),
    POLE(TAkce, O.ParametryAkce, O.CenovyRozpisSouhrnny, O.CenovyRozpisDetailni),
    POLE(TZarizeni, O.PracovniBodZimniPrivod, O.PracovniBodZimniOdvod, O.PracovniBodLetniPrivod,
         O.PracovniBodLetniOdvod, O.CenovyRozpis, O.Striska, O.Ram, O.PripojeniNaVzduchPopisy,
         O.KotaDelkaNarys, O.KotaVyskaNarys, O.KotaDelkaPudorys, O.KotaSirkaPudorys, O.SeznamKot,
         O.ProvedeniCertifikovaneEcodesign, O.CertifikaceEcodesignParametry),
    POLE(TJednotka, O.SeznamKomor),
    POLE(TStriska, O.SamostatneCasti),
    POLE(TCertifikaceEcodesign, O.ZimniProvozPrivod, O.ZimniProvozOdvod, O.ParametryPrivod, O.ParametryOdvod,
         O.Hodnoceni_2016, O.Hodnoceni_2018),
    POLE(TKomora, O.Propojeni, O.ZimniProvoz, O.LetniProvoz, O.PripojovaciHrdla, O.KotaDelkaNarys,
         O.KotaVyskaNarys, O.KotaDelkaPudorys, O.KotaSirkaPudorys),
    POLE(TPruchoziKomora, O.CeloProPripojeniNaPotrubiSani, O.CeloProPripojeniNaPotrubiVytlak),
    POLE(TKlapka, O.Servo),
    POLE(TKomoraVentilator, O.ZimniProvozHluk, O.LetniProvozHluk, O.NastavovatOptimalniJmenoviteOtacky,
         O.RegulatorOtacek, O.ManzetaNaVytlaku),
    POLE(TKomoraTlumic, O.ProvedeniDifusorove),
    POLE(TKomoraKoncovyElement, O.Klapka),
    POLE(TKomoraRekuperatorDeskovy, O.BypassovaKlapka, O.SmesovaciKlapka, O.PouzitOblouky45, O.Oblouk),
    POLE(TKomoraOhrivacPlynovy, O.Prechod1, O.Prechod2),
    POLE(TKomoraKlapka, O.Klapka),
    POLE(TKomoraRekuperacni, O.PolohaVertikalni, O.ZimniProvozOdvod, O.LetniProvozOdvod,
         O.ZimniProvozRekuperace, O.LetniProvozRekuperace),
    POLE(TPolohyCest, O.PolohaVstupuVzduchuPrivod, O.PolohaVystupuVzduchuPrivod, O.PolohaVstupuVzduchuOdvod,
         O.PolohaVystupuVzduchuOdvod),
    POLE(TKomoraSeStenami, O.PokracovaniVzduchu),
    POLE(TJednoPokracovani, O.PripojeniNaPotrubi, O.Klapka),
    POLE(TVentilatorKV, O.ZimniProvozVentilator, O.LetniProvozVentilator,
         O.NastavovatOptimalniJmenoviteOtacky, O.RegulatorOtacek, O.MotorPodstavnaDeska, O.MotorKryt,
         O.SaniPruznaVlozka, O.SaniNastavec, O.SaniKryciMrizka, O.VytlakPruznaVlozka, O.VytlakNastavec),
    POLE(Tqrv_UserChoice, O.VolbaPovinna, O.VolbaNepovolena, O.VolbaViditelna, O.UzivatelPozaduje),
};

// Goes through the whole table without stopping at a match, since the fields of one object are
// spread over the entries of its base classes. It is defined below Tridy because it needs the
// finished table.
void TVypis::Pis(const Tqrv_Persistent &AObjekt)
{
    for (const auto Trida : Tridy)
        Trida(*this, AObjekt);
}

// Gives values to the reals, Booleans and texts in blocks that are newer than the version.
QByteArray DoplnNovaPole(const QByteArray &AForma, int AVerze)
{
    TReader R(AForma);
    QByteArray Vysledek;
    // Lets the given step read from R and copies the bytes it passed over, unchanged. Whatever is
    // not replaced goes through here and so stays identical to the input.
    const auto Opis = [&](const auto &APrecti) {
        const qsizetype Zacatek = R.Position();
        APrecti();
        Vysledek += AForma.sliced(Zacatek, R.Position() - Zacatek);
    };
    // One counter for the whole form, so that neighbours differ: a new real, Boolean and empty
    // text in a row become 1.5, false and "t3". Two new Booleans in a row get opposite values.
    int Poradi = 0;
    // Handles one value and calls itself for the contents of a list, hence the std::function.
    // ANova says whether the enclosing block is newer than AVerze.
    const std::function<void(bool)> Dopln = [&](bool ANova) {
        const TValueType Druh = R.NextValue();
        if (Druh == vaList) {
            // The marks of a list are written by hand around its contents, because those are put
            // together value by value and may change in length.
            Vysledek += char(vaList);
            R.List([&] {
                // A list inside a new block is new as well, whatever its own number, which is why
                // the flag is only ever added to. With AVerze 600, a block numbered 601 is new and
                // one numbered 600 is not. A list that does not begin with an Int16 takes the
                // state of the list around it.
                bool Nova = ANova;
                if (R.NextValue() == vaInt16) // the number of a block
                    Opis([&] { Nova |= R.ReadInteger() > AVerze; });
                while (!R.EndOfList())
                    Dopln(Nova);
            });
            Vysledek += char(vaNull);
            return;
        }
        // Holds the replacement for a single value. The text is read through a copy of the reader,
        // so R itself stays in front of it and a text that is already filled can still be copied
        // whole. Integers and other kinds are copied even in new blocks.
        TWriter W;
        if (ANova && (Druh == vaExtended || Druh == vaDouble))
            W.WriteFloat(++Poradi + 0.5);
        else if (ANova && (Druh == vaFalse || Druh == vaTrue))
            W.WriteBoolean(++Poradi % 2);
        else if (ANova && Druh == vaWString && TReader(R).ReadString().isEmpty())
            W.WriteString("t" + QString::number(++Poradi));
        else
            return Opis([&] { R.SkipValue(); });
        // The old value is passed over only now, once its replacement is ready; without this the
        // next round would meet the same value again.
        R.SkipValue();
        Vysledek += W.Bytes();
    };
    // The form is a series of values with no list around them, so it is read up to the last byte.
    // Outside the blocks nothing counts as new.
    while (R.Position() < AForma.size())
        Dopln(/*ANova=*/false);
    return Vysledek;
}

// Gives the listing of akce.nvr in the folder, the project first and then its devices, or an empty
// list if it cannot be loaded.
QStringList DejVypis(const QString &ASlozka)
{
    const auto Akce = TAkce::Load(ASlozka + "/akce.nvr");
    if (!Akce)
        return {};
    // A single listing for the project and its devices, so the limit of six in Pole holds across
    // all of them together.
    TVypis Vypis;
    Vypis.Pis(*Akce);
    // The entries for TAkce do not name the devices, so these are added here one after another.
    for (const TZarizeni *Zarizeni : Akce->DejSeznamZarizeni())
        Vypis.Pis(*Zarizeni);
    return Vypis.Radky;
}

// With the fields that are new since.
void ZapisZnovu(const QString &APuvodni, const QString &ASlozka)
{
    // The stored bytes are read on their own, as the version is needed from the file as it was,
    // not from the project that is saved again.
    QByteArray Puvodni;
    ASSERT_TRUE(ReadWholeFile(APuvodni + "/akce.nvr", Puvodni));
    TReader R(Puvodni);
    // The version is the second value of the file, after one that is skipped.
    R.SkipValue();
    const int Verze = R.ReadInteger();
    TWriter W;
    // Saving the loaded project adds the blocks that have come since. Their values are then filled
    // in by DoplnNovaPole, which compares the block numbers with the old version.
    ASSERT_TRUE(TAkce::Load(APuvodni + "/akce.nvr")->Save(W, {.ZapsatChyboveInformace = true}));
    ASSERT_TRUE(ReplaceFile(ASlozka + "/akce.nvr", DoplnNovaPole(W.Bytes(), Verze)));
    // The text comes from loading the file just written, so the order of these two steps matters.
    // The closing line break matches the reading side, where it yields one last empty line.
    ASSERT_TRUE(ReplaceFile(ASlozka + "/akce.txt", DejVypis(ASlozka).join('\n').toUtf8() + '\n'));
}

} // namespace

TEST(UlozenaAkce, IsReadFieldByField)
{
    const QString Slozka = SAMPLES "UlozenaAkce";
    QByteArray Ocekavane;
    // If the expected text cannot be read, the test ends here, before anything is written.
    ASSERT_TRUE(ReadWholeFile(Slozka + "/akce.txt", Ocekavane));
    // Both sides are in memory before ZapisZnovu runs, so the comparison uses the old files even
    // if PICTURES names the folder of the sample itself.
    const QStringList Ma = DejVypis(Slozka), Ceka = QString::fromUtf8(Ocekavane).split('\n');
    // Writing does not replace the check: the comparison below still runs. An ASSERT that fails in
    // ZapisZnovu leaves only that function.
    if (const QString Nova = qEnvironmentVariable("PICTURES"); !Nova.isEmpty())
        ZapisZnovu(Slozka, Nova);
    // Runs to the longer of the two, so missing and surplus lines are both noticed. Past its end a
    // list gives an empty text, which equals the empty line after the last line break. The first
    // difference ends the test, since one lost line shifts all that follow; I + 1 is the line
    // number in akce.txt.
    for (qsizetype I = 0; I < std::max(Ma.size(), Ceka.size()); ++I)
        ASSERT_EQ(Ma.value(I).toStdString(), Ceka.value(I).toStdString()) << "akce.txt:" << I + 1;
}
