#include "UJsonExe.h"

#include "Kalkulator.h"
#include "Kontext.h"
#include "qrv_StringBaseUtils.h"
#include "Wait.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QRegularExpression>

QByteArray SpustProgramACtiVystup(const QString &AProgram, const QStringList &AParametry)
{
    TSpolehlivost &Spolehlivost = TSpolehlivost::Dej(AProgram);
    TKalkulator Program;
    if (!Spolehlivost.LzeCekat())
        return {};
    if (!Program.Spust(AProgram, AParametry))
        Spolehlivost.ZapisBezOdpovedi(Program.errorString());
    else if (!TWait().Until([&] { return Program.Skoncil(); }, TSpolehlivost::Limit))
        Spolehlivost.ZapisMlceni();
    else
        return Program.readAllStandardOutput();
    return {};
}

// The program writes in a code page of its own; only names of media hold accented letters.
static QByteArray JenAscii(QByteArray AText)
{
    std::replace_if(
        AText.begin(), AText.end(), [](char Znak) { return Znak & 0x80; }, '?');
    return AText;
}

static QString DejSoubor()
{
    return Kontext().REcalcPath + "RecallWrapperConsole.exe";
}

TSpolehlivost &TJsonExe::DejSpolehlivost()
{
    return TSpolehlivost::Dej(DejSoubor());
}

std::optional<QJsonObject> TJsonExe::Call(const QString &APozadavek, const QStringList &AVysledky)
{
    const QByteArray Vystup = SpustProgramACtiVystup(DejSoubor(), {"-j", APozadavek});
    const QJsonObject Odpoved = QJsonDocument::fromJson(JenAscii(Vystup)).object();
    TSpolehlivost &Spolehlivost = DejSpolehlivost();
    const auto JeCislo = [&](const QString &ANazev) { return IsValidNumber(DejTextJson(Odpoved[ANazev])); };
    if (std::ranges::all_of(AVysledky, JeCislo) || TextToInteger(DejTextJson(Odpoved["result"])) != 0) {
        Spolehlivost.ZapisOdpoved();
        return Odpoved;
    }
    Spolehlivost.ZapisBezOdpovedi("no answer");
    return {};
}

QString DejTextJson(const QJsonValue &AHodnota)
{
    return AHodnota.toVariant().toString();
}

double DejCisloOdpovedi(const QString &AText)
{
    static const QRegularExpression Nekonecne("nan|inf|#",
                                              QRegularExpression::CaseInsensitiveOption); // "1.#IND"
    return AText.contains(Nekonecne) ? NAN : TextToReal(AText);
}

QString ZapisTextJson(const QString &AText)
{
    return QString::fromUtf8(QJsonDocument(QJsonArray{AText}).toJson(QJsonDocument::Compact))
        .mid(1)
        .chopped(1);
}
