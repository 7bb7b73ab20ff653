#include "NoveVerze.h"

#include "CodePage.h"
#include "Drag.h"
#include "Hlavni.h"
#include "Http.h"
#include "Kontext.h"
#include "Programs.h"
#include "qrv_IniFile.h"
#include "qrv_LangVersions.h"
#include "qrv_StringBaseUtils.h"
#include "qrv_WindowsUtils.h"

#include <QApplication>

constexpr char Sekce[] = "NOVA VERZE";
constexpr char DatumHlaseni[] = "DATUM HLASENI INTERNET";
constexpr char DatumTestovani[] = "DATUM TESTOVANI INTERNET";
constexpr char VychoziDatum[] = "1.1.2000";

static QString DejAdresu(const char *AKlic)
{
    return TrimText(Tqrv_IniFile(Kontext().ProgramPath + "Navrhar_S.ini").ReadString("UPDATE", AKlic));
}

static void ZapisDnes(const char *AKlic)
{
    Kontext().IniUziv->WriteString(Sekce, AKlic, DateToTextAs("d.m.yyyy", QDate::currentDate()));
}

TNoveVerze::TNoveVerze(TFHlavni &AHlavni) : FHlavni(AHlavni)
{
    constexpr int Zpozdeni = 5000, Chvile = 500; // ms
    TimerTestovatInternet.setInterval(Zpozdeni);
    TimerTestovatInternet.callOnTimeout(TEvent<>([this] { TestNoveVerzeNaInternetu(); }));
    FUpozorneni.setInterval(Chvile);
    FUpozorneni.callOnTimeout(TEvent<>([this] { UpozorniNaNovouVerzi(); }));
}

bool TNoveVerze::JeCas(const QString &ADatumHlaseni, const QString &ADatumTestovani, QDate ADnes)
{
    const auto Uplynulo = [&](const QString &ADatum, int ADnu) { // a text that is no date is long ago
        const QDate Datum = TextToDateAs(ADatum, "d.m.yyyy");
        return !Datum.isValid() || Datum.addDays(ADnu) <= ADnes;
    };
    return Uplynulo(ADatumHlaseni, 14) && Uplynulo(ADatumTestovani, 1);
}

void TNoveVerze::Spust()
{
    const Tqrv_IniFile &Ini = *Kontext().IniUziv;
    if (!DejAdresu("VERSION INFO").isEmpty() && !DejAdresu("PRODUCT PAGE").isEmpty() &&
        JeCas(Ini.ReadString(Sekce, DatumHlaseni, VychoziDatum),
              Ini.ReadString(Sekce, DatumTestovani, VychoziDatum), QDate::currentDate()))
        TimerTestovatInternet.start();
}

QString TNoveVerze::DejNovejsiVerzi(const QByteArray &AInformace)
{
    Tqrv_IniFile Ini{QString()};
    Ini.ReadOnly = true;
    Ini.SetContent(TextFromFileBytes(AInformace).split('\n'));
    const QString Verze = TrimText(Ini.ReadString("PROGRAM_NAVRHAR", "VERSION NUMBER"));
    return !Verze.isEmpty() && CompareVersionTexts(Verze, Kontext().VerzeProgramu) > 0 ? Verze : QString();
}

void TNoveVerze::TestNoveVerzeNaInternetu()
{
    if (!IsConnectedToInternet())
        return;
    TimerTestovatInternet.stop();
    FetchWebFile(TimerTestovatInternet, DejAdresu("VERSION INFO"),
                 [this](const std::optional<QByteArray> &AInformace) {
                     if (!AInformace)
                         return TimerTestovatInternet.start();
                     ZapisDnes(DatumTestovani);
                     FNovaVerze = DejNovejsiVerzi(*AInformace);
                     if (!FNovaVerze.isEmpty())
                         FUpozorneni.start();
                 });
}

void TNoveVerze::UpozorniNaNovouVerzi()
{
    if (!FHlavni.isActiveWindow() || IsDragging() || QApplication::mouseButtons() ||
        QApplication::activePopupWidget())
        return;
    FUpozorneni.stop();
    ZapisDnes(DatumHlaseni);
    const QString Dotaz =
        GetLangText("TextNaInternetuBylaNalezenaNovejsiVerzeProgramuS",
                    "Na internetu byla nalezena novější verze programu %s.") +
        '\r' + GetLangText("TextChceteZobrazitBlizsiInformace", "Chcete zobrazit bližší informace ?");
    if (TUserInterface::Get().MessageMovieDlg(ReplaceFirst(Dotaz, "%s", FNovaVerze), mtConfirmation,
                                              mbYes | mbNo) == mrYes)
        OpenWebPage(DejAdresu("PRODUCT PAGE"));
}
