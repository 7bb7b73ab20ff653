/*
 * Prepares two kinds of mail for the user's mail program: one with the current project, and a
 * report of a fault. Both end in Odesli, which shows a message when the program does not start. A
 * project mail begins with texts kept in the project's parameters and puts the user's changes back
 * there. A report fills the TChybaAkce part of the project, saves a copy under a temporary name,
 * attaches it and empties that part again. ZobrazHlaseniChyby is the reading side: it shows the
 * fault stored in an opened project.
 */
#include "EmailAkce.h"

#include "_EmailOdeslani.h"
#include "_HlaseniChybyEmailem.h"
#include "Akce.h"
#include "Files.h"
#include "Hlavni.h"
#include "Kontext.h"
#include "Navrhar_S_LokalniNastaveni.h"
#include "qrv_Email.h"
#include "qrv_FileUtils.h"
#include "qrv_IniFile.h"
#include "qrv_LangStore.h"
#include "qrv_StringBaseUtils.h"
#include "SouborAkce.h"
#include "Zarizeni.h"

#include <QFileInfo>
#include <QScopeGuard>

static void Ohlas(const QString &AText)
{
    TUserInterface::Get().MessageMovieDlg(AText, mtError, mbCancel);
}

static void Odesli(const TEmail &AEmail)
{
    if (SendEmail(AEmail) != 0)
        Ohlas(GetLangText("TextPostovniProgramNelzeSpustit",
                          "Poštovní program se nepodařilo spustit, email nebyl odeslán."));
}

// Entries are trimmed and empty ones dropped, so "a; ;b" split at ';' gives a and b, and an empty
// text gives an empty list.
static QStringList DejRadky(const QString &AText, QChar AOddelovac)
{
    QStringList Radky;
    for (const QString &Radek : AText.split(AOddelovac))
        if (const QString Text = TrimText(Radek); !Text.isEmpty())
            Radky += Text;
    return Radky;
}

// --- The project

void PrevezmiEmail(TParametryAkce &AParametry, const TParametryAkce &APuvodni)
{
    // The company number decides only when both customers have one. With 123 against an empty
    // number the names are compared instead, and equal names keep the mail.
    const TFirma &Novy = *AParametry.Zakaznik, &Predchozi = *APuvodni.Zakaznik;
    const bool MajiICO = !Novy.ICO.isEmpty() && !Predchozi.ICO.isEmpty(); // many schools have the same name
    const bool Stejny = MajiICO ? Novy.ICO == Predchozi.ICO : Novy.Nazev == Predchozi.Nazev;
    for (const auto Udaj :
         {&TParametryAkce::EmailAdresati, &TParametryAkce::EmailPredmet, &TParametryAkce::EmailObsah})
        AParametry.*Udaj = Stejny ? APuvodni.*Udaj : QString();
}

static QString DejNavrhPredmetu(const TParametryAkce &P)
{
    // When the current language is RU, the word before the colon is asked for in EN. Number and
    // name of the project follow it.
    const QString Jazyk = GlobalLangVersions().Current().VersionID;
    return GetLangText("TextAkce", "Akce", Jazyk == "RU" ? "EN" : QString()) + ": " +
           JoinWithSeparator(P.CisloAkce, P.NazevAkce, " - ");
}

static TEmailAkce DejNavrhEmailu(const TParametryAkce &P)
{
    // What the project keeps comes first. A missing subject is built from the project. A missing
    // body is taken from the user's settings, and from the built-in text when those have none.
    TEmailAkce Email = {TrimText(P.EmailAdresati), TrimText(P.EmailPredmet), TrimText(P.EmailObsah)};
    if (Email.Predmet.isEmpty())
        Email.Predmet = DejNavrhPredmetu(P);
    if (Email.Obsah.isEmpty())
        Email.Obsah = DecodeCharCodes(Kontext().IniUziv->ReadString("EMAIL", "OBSAH"));
    if (Email.Obsah.isEmpty())
        Email.Obsah = GetLangText("TextEmailVychoziObsah_m",
                                  "Dobrý den,\r\n\r\nv příloze posíláme akci %sCislo_Akce %sNazev_Akce.");
    return Email;
}

void OdesliAkciEmailem(TFHlavni &AHlavni)
{
    if (!DotazUlozitAkci(AHlavni))
        return;
    // Needs a current project, as the pointer is used without a test.
    TAkce &Akce = *Kontext().AktualniAkce;
    TParametryAkce &P = *Akce.ParametryAkce;
    if (Akce.FileName.isEmpty() || !QFileInfo::exists(FindFile(Akce.FileName)))
        return Ohlas(GetLangText("TextAkceNemaSouborProEmail",
                                 "Akce není uložena v souboru, který by se dal odeslat. Nejprve ji uložte."));
    TEmailAkce Email = DejNavrhEmailu(P);
    if (!EditujEmail(Email))
        return;
    // The placeholders are filled only in the text that goes out. Email.Obsah keeps them, so a
    // later mail gets the number and name valid at that time.
    const QString Obsah =
        ReplaceFirst(ReplaceFirst(Email.Obsah, "%sCislo_Akce", P.CisloAkce), "%sNazev_Akce", P.NazevAkce);
    Odesli({.Recipients = DejRadky(Email.Adresati, '\n'),
            .Subject = Email.Predmet,
            .Body = Obsah,
            .Attachments = {Akce.FileName}});
    // The old value returned by exchange is compared with the new one now in OHodnota. Texts that
    // come back unchanged leave the saved state of the project alone. This step runs even if the
    // mail program did not start, because Odesli returns no result.
    const auto Zapamatuj = [&](QString &OHodnota, const QString &AText) {
        if (std::exchange(OHodnota, TrimText(AText)) != OHodnota)
            Akce.SetUlozeno(false);
    };
    Zapamatuj(P.EmailAdresati, Email.Adresati);
    // A proposed one follows the name of the project.
    Zapamatuj(P.EmailPredmet, Email.Predmet == DejNavrhPredmetu(P) ? QString() : Email.Predmet);
    // Unlike the subject, a body that was merely proposed is stored too. The next mail of this
    // project then starts from it and not from the settings.
    Zapamatuj(P.EmailObsah, Email.Obsah);
}

// --- Error report

static QString DejSouborHlaseni(const TAkce &AAkce)
{
    QString Nazev = "Chyba - " + GetFileNameWithoutExtension(AAkce.FileName, /*AWithPath=*/false);
    if (!AAkce.ChybaNazev.isEmpty())
        Nazev += " - " + MakeValidFileName(ReduceToAscii(AAkce.ChybaNazev.left(40), '_'));
    const QString Zaklad = IncludeBackslash(GetTempDirectory()) + Nazev;
    const QString Pripona = '.' + Kontext().PriponaAkce;
    QString Soubor = Zaklad + Pripona;
    // A number is added until the name is free, so earlier reports stay: "Chyba - A", then "Chyba
    // - A1", then "Chyba - A2".
    for (int I = 1; QFileInfo::exists(Soubor); ++I)
        Soubor = Zaklad + QString::number(I) + Pripona;
    return Soubor;
}

// Read by the program's makers, so it is Czech in every language.
static QString DejObsahHlaseni(const TChybaAkce &AChyba)
{
    QStringList Radky = {"V této akci nastala následující chyba :"};
    if (!AChyba.ChybaPozice.isEmpty())
        Radky += "Zařízení : " + AChyba.ChybaPozice;
    Radky += "Chyba : " + AChyba.ChybaNazev;
    Radky += "Verze : " + Kontext().VerzeProgramu + " ze dne : " + Kontext().DatumVytvoreni;
    Radky += {" ", AChyba.ChybaPopis};
    return Radky.join("\r\n");
}

void OdesliHlaseniChyby(TFHlavni &AHlavni)
{
    TAkce &Akce = *Kontext().AktualniAkce;
    // A reference to the base part of the project, not a copy. What the dialog writes here is
    // therefore in the project when UlozitAkci saves it.
    TChybaAkce &Chyba = Akce;
    // Empties the fault on each way out, also after a cancelled dialog or a failed save. Otherwise
    // the open project would go on carrying it. The mail text is built from Chyba before this
    // happens.
    const auto Smaz = qScopeGuard([&] { Chyba = {}; });
    if (AHlavni.AktivniZarizeni)
        Chyba.ChybaPozice = AHlavni.AktivniZarizeni->PoziceVProjektu;
    if (!EditujHlaseniChyby(Chyba, /*AJenCist=*/false))
        return;
    // ZobrazHlaseniChyby looks for this flag and this index, so both must be set before the
    // project is saved. Without an active device the index is 0.
    Chyba.ChybaVAkci = true;
    Chyba.ChybaPoziceIndex = AHlavni.AktivniZarizeni ? Akce.DejIndexZarizeni(AHlavni.AktivniZarizeni) : 0;
    const QString Soubor = DejSouborHlaseni(Akce);
    if (!UlozitAkci(AHlavni, {.SlozkaID = {},
                              .ZapsatDoSeznamu = false,
                              .NastavitNazevSouboruDoAkce = false,
                              .ZadanyNazevSouboru = Soubor,
                              .ZapsatChyboveInformace = true,
                              .PocetOperaciHistorie = 10}))
        return;
    // The project's own file goes along if it exists. It may differ from the report, which holds
    // the state in memory.
    QStringList Prilohy = {Soubor};
    if (!Akce.FileName.isEmpty() && QFileInfo::exists(FindFile(Akce.FileName)))
        Prilohy += Akce.FileName;
    Odesli({.Recipients = DejRadky(Kontext().LokalniHodnoty->GetValue("Email_Error_Messages"), ';'),
            .Subject = JoinWithSeparator("Chyba v programu Navrhar", Chyba.ChybaNazev, " - "),
            .Body = DejObsahHlaseni(Chyba),
            .Attachments = Prilohy});
}

bool ZobrazHlaseniChyby(TFHlavni &AHlavni)
{
    const TAkce *Akce = Kontext().AktualniAkce;
    if (!Akce || !Akce->ChybaVAkci)
        return false;
    // The index may lead to no device. The fault is then shown without changing the active one.
    if (TZarizeni *Zarizeni = Akce->DejZarizeni(Akce->ChybaPoziceIndex)) {
        AHlavni.NastavAktivniZarizeni(Zarizeni);
        AHlavni.AktualizujObsah();
    }
    // The dialog gets a copy, so the project keeps the fault as it was loaded.
    TChybaAkce Chyba = *Akce;
    EditujHlaseniChyby(Chyba, /*AJenCist=*/true);
    return true;
}
