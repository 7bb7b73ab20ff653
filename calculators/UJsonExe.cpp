#include "UJsonExe.h"

#include "Kalkulator.h"
#include "Kontext.h"
#include "Wait.h"

#include <QJsonArray>
#include <QJsonDocument>

static TSpolehlivost Spolehlivost;

QByteArray SpustProgramACtiVystup(const QString &AProgram, const QStringList &AParametry,
                                  TSpolehlivost &ASpolehlivost)
{
    if (!ASpolehlivost.LzeCekat())
        return {};
    TKalkulator Program;
    if (!Program.Spust(AProgram, AParametry)) {
        ASpolehlivost.ZapisChybi();
        return {};
    }
    if (!TWait().Until([&] { return Program.Skoncil(); }, TSpolehlivost::Limit)) {
        ASpolehlivost.ZapisMlceni(AProgram);
        return {};
    }
    ASpolehlivost.ZapisOdpoved();
    return Program.readAllStandardOutput();
}

// The program writes in a code page of its own; only names of media hold accented letters.
static QByteArray JenAscii(QByteArray AText)
{
    std::replace_if(
        AText.begin(), AText.end(), [](char Znak) { return Znak & 0x80; }, '?');
    return AText;
}

std::optional<QJsonObject> TJsonExe::Call(const QString &APozadavek)
{
    const QByteArray Vystup = SpustProgramACtiVystup(Kontext().REcalcPath + "RecallWrapperConsole.exe",
                                                     {"-j", APozadavek}, Spolehlivost);
    const QJsonDocument Odpoved = QJsonDocument::fromJson(JenAscii(Vystup));
    return Odpoved.isObject() ? std::optional(Odpoved.object()) : std::nullopt;
}

void TJsonExe::Zapomen()
{
    Spolehlivost = {};
}

QString DejTextJson(const QJsonValue &AHodnota)
{
    return AHodnota.toVariant().toString();
}

QString ZapisTextJson(const QString &AText)
{
    return QString::fromUtf8(QJsonDocument(QJsonArray{AText}).toJson(QJsonDocument::Compact))
        .mid(1)
        .chopped(1);
}
