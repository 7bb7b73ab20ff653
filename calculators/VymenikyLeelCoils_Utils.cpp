#include "VymenikyLeelCoils_Utils.h"

#include "CodePage.h"
#include "Files.h"
#include "Kontext.h"
#include "LeelCoilObject.h"
#include "qrv_FileUtils.h"
#include "qrv_Lists.h"
#include "qrv_StringBaseUtils.h"
#include "qrv_Types.h"

#include <QFile>

// --- The coil's code

TVymenikyLeelCoils_Konstrukce RozlozKodLeelCoils(const QString &AKod)
{
    static const QHash<QString, int> Zebra = {{"A", 1}, {"V", 2}, {"C", 3}, {"H", 4}};
    static const QHash<QString, int> Trubky = {{"L", 2}, {"T", 3}, {"P", 4}, {"R", 5}, {"S", 6}};

    QString Zbytek = UpperCaseAscii(TrimText(AKod));
    const auto Vezmi = [&](int ADelka) {
        const QString Cast = Zbytek.left(ADelka);
        Zbytek.remove(0, ADelka);
        return Cast;
    };
    const auto VezmiCislo = [&](int ADelka) { return int(TextToInteger(Vezmi(ADelka))); };

    TVymenikyLeelCoils_Konstrukce K;
    Vezmi(1);
    K.GeometrieID = Vezmi(3);
    K.KodPlatny = !K.GeometrieID.isEmpty();
    K.PovrchZeberID = Vezmi(1);
    K.PocetRadTrubek = VezmiCislo(2);
    K.PocetTrubekVRade = VezmiCislo(2);
    K.SirkaVymeniku = VezmiCislo(4);
    K.VzdalenostZeber = TextToReal(Vezmi(3)) / 100;
    K.PocetCest = VezmiCislo(3);
    K.PocetOkruhu = VezmiCislo(1);
    K.MaterialZeber = Zebra.value(Vezmi(1));
    K.PovrchTrubek = Trubky.value(Vezmi(1));
    Vezmi(1);
    const QString Skrin = Vezmi(1);
    K.MaterialSkrine = !Skrin.isEmpty() && Skrin != "G";
    return K;
}

void NastavKonstrukciLeelCoil(TLeelCoil &AVymenik, const TVymenikyLeelCoils_Konstrukce &AKonstrukce)
{
    AVymenik.PARAM20 = AKonstrukce.GeometrieID;
    AVymenik.PARAM33 = AKonstrukce.PovrchZeberID;
    AVymenik.PARAM25 = AKonstrukce.PocetRadTrubek;
    AVymenik.PARAM26 = AKonstrukce.PocetTrubekVRade;
    AVymenik.PARAM10 = AKonstrukce.SirkaVymeniku;
    AVymenik.PARAM29 = AKonstrukce.VzdalenostZeber;
    AVymenik.PARAM30 = false;
    AVymenik.PARAM70 = 0;
    AVymenik.PARAM27 = AKonstrukce.PocetCest;
    AVymenik.OP_01 = 1;
    AVymenik.OP_02 = AKonstrukce.MaterialZeber;
    AVymenik.OP_03 = 2;
    AVymenik.OP_09 = AKonstrukce.PovrchTrubek;
    AVymenik.OP_55 = 1;
    AVymenik.PARAM22 = AKonstrukce.PocetOkruhu;
    AVymenik.PARAM41 = 1;
}

// --- Result codes

static Tqrv_StringList Vysledky; // CODE=text

void NactiVysledkyLeelCoils()
{
    const QString Soubor = FindFile(Kontext().LLCPath + "Results.dat");
    Vysledky.Clear();
    if (QFile::exists(Soubor))
        Vysledky.LoadFromFile(Soubor);
}

void UvolniVysledkyLeelCoils()
{
    Vysledky.Clear();
}

QString DejHodnotuLeelCoils(int AKod)
{
    return Vysledky.GetValue(QString::number(AKod));
}

// --- For developers

QString DejTextVlastnostiObjektu(const TLeelCoilObject &AObjekt, const QString &AOddelovac,
                                 const QString &AKonec)
{
    QString Text;
    for (const TLeelClen *Clen : AObjekt.DejCleny())
        Text += '"' + QString(Clen->Nazev) + '"' + AOddelovac + Clen->DejJson(13) + AKonec;
    Text.chop(1);
    return Text;
}

void UlozLadiciVypisLeelCoils(const QString &ANazev, const QString &AText)
{
    if (!FrameworkUser)
        return;
    QStringList Radky = AText.split('\r');
    Radky.sort();
    ReplaceFile(GetUniqueTempFileName("leel_" + ANazev, "tab"), TextToUtf16(Radky.join("\r\n")));
}
