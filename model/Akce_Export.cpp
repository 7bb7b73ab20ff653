/*
 * Builds semicolon-separated text in which each item of the bill of materials repeats the
 * project's own fields and adds its values. The project part is made once before the loop, and the
 * finished text replaces the target file in a single call. The file name is suggested by a
 * separate method that writes nothing.
 */
#include "Akce.h"

#include "CodePage.h"
#include "Files.h"
#include "Kontext.h"
#include "Kusovnik.h"
#include "qrv_FileUtils.h"
#include "qrv_LangVersions.h"
#include "qrv_StringBaseUtils.h"
#include "qrv_WindowsUtils.h"

// Projects for the business database: one line for each line of the bill of materials. It expects 32 fields,
// the project's first, in the ANSI code page, and takes texts as they are.

static QString Pole(const QStringList &AHodnoty)
{
    QString Text;
    for (const QString &Hodnota : AHodnoty)
        Text += "\"" + Hodnota + "\";";
    return Text;
}

static QString DejPoleAkce(const TParametryAkce &P)
{
    // Number and date switch to those of the offer together, when there is an offer number and the
    // manufacturer version is not 2.
    const bool Nabidka = !P.CisloNabidky.isEmpty() && Kontext().VerzeVyrobce != 2;
    const TFirma &Z = *P.Zakaznik;
    const QString Mena = P.MenaID == "CZK" ? QString() : GetLangText("TextMena_" + P.MenaID, P.MenaID);
    // Eleven fields go out empty: 11 + 11 + 3 here and 7 from the item make the 32. A field added
    // or dropped would shift those after it.
    const QStringList Nevyplnena(11);
    return Pole(QStringList{Nabidka ? P.DejCeleCisloNabidky() : P.DejCeleCisloAkce(),
                            Nabidka ? P.DatumNabidky : P.DatumAkce, P.NazevAkce, Z.DIC, Z.Nazev, Z.ExtID,
                            Z.Oddeleni, Z.Ulice, Z.Mesto, Z.PSC, "CZ"} +
                Nevyplnena + QStringList{Mena, "", ""});
}

static QString DejPolePolozky(const TKusovnikPolozka &P, double AKurs)
{
    return Pole({P.CenikID, P.Nazev, RealToText(P.Mnozstvi, -3), RealToText(P.CenaCelkem / AKurs, 2),
                 RealToText(P.Rabat, 2), RealToText(P.CenaCelkemPoRabatu / AKurs, 2), P.NazevZarizeni});
}

bool TAkce::ExportujDataDoInformacnihoSystemu(const QString &AFileName) const
{
    const QString Spolecne = DejPoleAkce(*ParametryAkce);
    // A rate of 0 or less counts as 1 and leaves prices unchanged. At a rate of 25, a price of
    // 2500 goes out as 100.
    const double Kurs = ParametryAkce->MenaKurs > 0 ? ParametryAkce->MenaKurs : 1;
    QString Radky;
    for (const TKusovnikPolozka &Polozka : VytvorKusovnik(*this))
        Radky += Spolecne + DejPolePolozky(Polozka, Kurs) + "\r\n";
    return ReplaceFile(AFileName, TextToAnsi(Radky));
}

QString TAkce::DejNazevSouboruProExportDoInformacnihoSystemu() const
{
    // Read once, so that date and time belong to the same moment even around midnight.
    const QDateTime Nyni = QDateTime::currentDateTime();
    QStringList Nazev = {GetComputerNameText(), GetUserNameText(), DateToTextAs("yyyy-mm-dd", Nyni.date()),
                         TimeToTextAs("hh-mm-ss", Nyni.time())};
    if (!FileName.isEmpty())
        Nazev += GetFileNameWithoutExtension(FileName, /*AWithPath=*/false);
    return IncludeBackslash(Kontext().ImportRavexPath) + Nazev.join('_') + ".csv";
}
