/*
 * Runs outside calculators as child processes and keeps a record, by file, of how each one
 * behaves. Callers write answers, silences and failures into the record during an edit;
 * OhlasVypadkyKalkulatoru then collects what is new, clears the marks of that edit and shows one
 * message for all.
 */
#include "Kalkulator.h"

#include "Files.h"
#include "qrv_LangVersions.h"
#include "qrv_StringBaseUtils.h"
#include "UserInterface.h"

#include <csignal>
#include <cstdio>
#include <map>
#include <QFileInfo>
#include <sys/prctl.h>
#include <unistd.h>

// --- The process

bool TKalkulator::Spust(const QString &ASoubor, const QStringList &AParametry)
{
    // Runs in the child before the program starts. The group of its own is what Zabij relies on to
    // reach the programs started by the calculator.
    setChildProcessModifier([] {
        setpgid(0, 0);
        prctl(PR_SET_PDEATHSIG, SIGKILL); // when this program ends, even by a crash
    });
    setStandardInputFile(nullDevice());
    setProcessChannelMode(ForwardedErrorChannel);
    connect(this, &QProcess::readyReadStandardOutput, this, [this] {
        if (bytesAvailable() > LimitOdpovedi)
            Zabij();
    });
    start(QFileInfo(FindFile(ASoubor)).absoluteFilePath(), AParametry);
    return waitForStarted();
}

bool TKalkulator::Skoncil()
{
    // waitForFinished also returns false for a process that had ended before, hence the second
    // test.
    return waitForFinished(0) || state() == NotRunning;
}

void TKalkulator::Zabij()
{
    // Without a running process the id is 0, and kill(0) would hit this program's own group.
    if (state() != NotRunning)
        ::kill(-pid_t(processId()), SIGKILL);
}

void TKalkulator::Ukonci()
{
    Zabij();
    waitForFinished();
}

// --- Whether it answers

static std::map<QString, TSpolehlivost> Kalkulatory; // by file

TSpolehlivost &TSpolehlivost::Dej(const QString &ASoubor)
{
    // References into a std::map survive later insertions, so callers may keep this one until
    // Zapomen.
    TSpolehlivost &Spolehlivost = Kalkulatory[ASoubor];
    Spolehlivost.FSoubor = ASoubor;
    return Spolehlivost;
}

void TSpolehlivost::Zapomen()
{
    Kalkulatory.clear();
}

void TSpolehlivost::ZapisOdpoved()
{
    FMlceni = 0;
    FOdpovedel = true;
}

void TSpolehlivost::ZapisMlceni()
{
    ++FMlceni;
    // The rest counts from the latest silence. After it one more silence is enough for another,
    // since only an answer resets FMlceni.
    FOdpocinek.setRemainingTime(Odpocinek);
    ZapisBezOdpovedi("no answer in time");
}

void TSpolehlivost::ZapisBezOdpovedi(const QString &ADuvod)
{
    // Once, as the user hears of it. The log records nothing in normal use.
    if (!std::exchange(FSelhal, true) && !FOhlasen)
        std::fprintf(stderr, "Navrhar-S: %s: %s\n", qPrintable(FSoubor), qPrintable(ADuvod));
}

bool TSpolehlivost::NactiZnovu(const std::function<bool()> &ANacti)
{
    // FSelhal stays set until DejVypadek clears it, which limits the search to one in each edit.
    if (!FSelhal && ANacti()) {
        ZapisOdpoved();
        return true;
    }
    ZapisBezOdpovedi("not loaded");
    return false;
}

std::optional<QStringList> TSpolehlivost::DejVypadek()
{
    QStringList Typy = std::exchange(FNespoctene, {});
    Typy.removeDuplicates();
    Typy.removeIf([this](const QString &ATyp) { return FOhlaseneTypy.contains(ATyp); });
    // Decided before FOhlasen changes. A failure sets FOhlasen, an edit with answers alone clears
    // it, so a later failure is news again; an edit without either leaves it.
    const bool JeNovy = FSelhal ? !FOhlasen : !Typy.isEmpty();
    if (FSelhal || FOdpovedel)
        FOhlasen = FSelhal;
    FSelhal = FOdpovedel = false;
    if (!JeNovy)
        return {};
    FOhlaseneTypy += Typy;
    return Typy;
}

void OhlasVypadkyKalkulatoru()
{
    QStringList Vypadky;
    for (auto &[Soubor, Spolehlivost] : Kalkulatory)
        if (const std::optional<QStringList> Typy = Spolehlivost.DejVypadek())
            Vypadky += Typy->isEmpty() ? Soubor : Soubor + ": " + Typy->join(", ");
    if (Vypadky.isEmpty())
        return;
    const QString Text = GetLangText(
        "TextVypocetNeodpovida",
        "Výpočet neodpovídá, nebo už tyto typy nezná:\r%s\r\rKomory, kterých se to týká, si ponechaly typ. "
        "Výsledky zůstaly jen tam, kde se nezměnil vzduch, médium ani požadavek; jinde chybějí a jsou "
        "červené. Při dalších úpravách to program zkusí znovu.");
    TUserInterface::Get().MessageMovieDlg(ReplaceFirst(Text, "%s", Vypadky.join('\r')), mtWarning, mbOK);
}
