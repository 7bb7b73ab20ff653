#include "LeelCoilsWrapper.h"

#include "CodePage.h"
#include "Files.h"
#include "Kalkulator.h"
#include "Kontext.h"
#include "LeelCoilObject.h"
#include "qrv_FileUtils.h"
#include "qrv_Lists.h"
#include "qrv_StringBaseUtils.h"
#include "Wait.h"

#include <QElapsedTimer>
#include <QFileSystemWatcher>
#include <QTemporaryDir>

// In memory where the user has such a folder: a request would wait some 5 ms for the disk.
static QString DejSlozkuVymeny()
{
    const QString Slozka = qEnvironmentVariable("XDG_RUNTIME_DIR");
    return QFileInfo(Slozka).isWritable() ? Slozka + '/' : GetTempDirectory();
}

namespace {

// One run of the program. Requests and replies go through two files.
class TBeh {
public:
    bool Spust();
    bool Ukonci();
    std::optional<QStringList> Zeptej(const QString &APozadavek);
    bool Skoncil() { return FProgram.Skoncil(); }

private:
    bool JeOdpovedCela();

    const QTemporaryDir FSlozka{DejSlozkuVymeny() + "Navrhar_S-leel"}; // goes last
    const QString FPozadavek = FSlozka.filePath("request.tmp");
    const QString FOdpoved = FSlozka.filePath("reply.tmp");
    TKalkulator FProgram;
    const QFileSystemWatcher FZmeny{{FSlozka.path()}}; // its events end a step of the wait
    QByteArray FPrecteno;                              // what the reply held at the last look
    QElapsedTimer FBezeZmeny;
};

} // namespace

static std::unique_ptr<TBeh> Beh; // the one that waits for a request

struct TOdpoved {
    QString Json;
    int Chyba = 0; // then there is no result
};
static QHash<QString, TOdpoved> Odpovedi; // by request: one edit asks the same dozens of times

// --- The program

static QString DejSoubor()
{
    return Kontext().LLCPath + "LeelCoilsWrapperConsole.exe";
}

bool TBeh::Spust()
{
    for (const QString &Soubor : {FPozadavek, FOdpoved}) // it expects both
        QFile(Soubor).open(QFile::WriteOnly);
    FProgram.setWorkingDirectory(FindFile(Kontext().LLCPath));
    FProgram.setStandardOutputFile(QProcess::nullDevice()); // nobody reads it
    return FProgram.Spust(DejSoubor(), {FPozadavek, FOdpoved});
}

bool TBeh::Ukonci()
{
    const bool Zapsano = ReplaceFile(FPozadavek, "CLOSE\r\n");
    FProgram.waitForFinished(1000);
    return Zapsano;
}

void SpustLeelCoilsWrapper()
{
    Beh = std::make_unique<TBeh>();
    if (!Beh->Spust())
        Beh = nullptr;
}

bool UkonciLeelCoilsWrapper()
{
    const bool Zapsano = Beh && Beh->Ukonci();
    Beh = nullptr;
    TSpolehlivost::Zapomen();
    Odpovedi.clear();
    return Zapsano;
}

// --- Requests

bool TBeh::JeOdpovedCela()
{
    if (QFileInfo(FOdpoved).size() > TKalkulator::LimitOdpovedi) {
        FProgram.Ukonci();
        return false;
    }
    QByteArray Obsah;
    if (!QFile::exists(FOdpoved) || !ReadWholeFile(FOdpoved, Obsah) || Obsah.isEmpty())
        return false;
    if (Obsah != std::exchange(FPrecteno, Obsah))
        FBezeZmeny.start();
    return Obsah.trimmed().endsWith('}') || FBezeZmeny.hasExpired(100);
}

std::optional<QStringList> TBeh::Zeptej(const QString &APozadavek)
{
    QFile::remove(FOdpoved);
    FPrecteno.clear();
    if (!ReplaceFile(FPozadavek, TextToAnsi(APozadavek + "\r\n")))
        return {};
    TWait().Until([&] { return JeOdpovedCela() || FProgram.Skoncil(); }, TSpolehlivost::Limit);
    Tqrv_StringList Radky;
    if (!JeOdpovedCela() || !Radky.LoadFromFile(FOdpoved))
        return {};
    QFile::remove(FOdpoved);
    return Radky.Lines();
}

bool RozeberOdpovedLeelCoils(const QStringList &ARadky, QString &AOutputJson, int &OError)
{
    AOutputJson = ARadky.join("\r\n");
    const qsizetype Zacatek = AOutputJson.indexOf('{');
    if (Zacatek >= 0 && Zacatek < AOutputJson.indexOf('}')) {
        QStringList Radky = ARadky;
        while (!Radky.isEmpty() && !Radky.first().isEmpty() && !Radky.first().startsWith('{'))
            Radky.removeFirst();
        AOutputJson = Radky.join("\r\n");
        OError = 0;
        return true;
    }
    const int Cislo = KeepCharsInSet(ARadky.value(0), TCharSet::Range('0', '9')).toInt();
    OError = Cislo ? Cislo : -1; // 0 would stand for success
    return false;
}

// When the program has ended by itself, perhaps long ago, another one is asked the same.
static std::optional<QStringList> ZeptejProgramu(const QString &APozadavek, TSpolehlivost &ASpolehlivost)
{
    for (int Pokus = 1; Pokus <= 2; ++Pokus) {
        if (!Beh)
            SpustLeelCoilsWrapper();
        // Taken away meanwhile: a request from an event during the wait gets a program of its own.
        std::unique_ptr<TBeh> Dotazany = std::move(Beh);
        if (!Dotazany) {
            ASpolehlivost.ZapisBezOdpovedi("cannot be started");
            return {};
        }
        if (auto Radky = Dotazany->Zeptej(APozadavek)) {
            Beh = std::move(Dotazany);
            return Radky;
        }
        if (!Dotazany->Skoncil()) { // a late answer would be taken for that of the next request
            ASpolehlivost.ZapisMlceni();
            return {};
        }
    }
    ASpolehlivost.ZapisBezOdpovedi("has ended without an answer");
    return {};
}

// A capacity, and the temperature of the air behind the coil
static bool JeVysledek(const QString &AOdpoved)
{
    TLeelCoilFluid Vymenik;
    Vymenik.SetAsJSON(AOdpoved);
    return IsValidNumber(Vymenik.OUT_91) && IsValidNumber(Vymenik.OUT_05);
}

TSpolehlivost &TLeelCoilsWrapper::DejSpolehlivost()
{
    return TSpolehlivost::Dej(DejSoubor());
}

bool TLeelCoilsWrapper::Calculate(const QString &AInputJson, QString &AOutputJson, int &OError)
{
    if (const auto Znama = Odpovedi.constFind(AInputJson); Znama != Odpovedi.constEnd()) {
        AOutputJson = Znama->Json;
        OError = Znama->Chyba;
        return OError == 0;
    }
    AOutputJson.clear();
    OError = -1;
    TSpolehlivost &Spolehlivost = DejSpolehlivost();
    if (!Spolehlivost.LzeCekat())
        return false;
    const std::optional<QStringList> Radky = ZeptejProgramu(AInputJson, Spolehlivost);
    if (!Radky)
        return false;
    if (RozeberOdpovedLeelCoils(*Radky, AOutputJson, OError) && !JeVysledek(AOutputJson))
        OError = -1;
    if (OError == -1) { // it may be a whim, so the next edit asks again
        Spolehlivost.ZapisBezOdpovedi("answers nonsense");
        return false;
    }
    Spolehlivost.ZapisOdpoved();
    Odpovedi.insert(AInputJson, {AOutputJson, OError});
    return OError == 0;
}
