#include "Kalkulator.h"

#include "Files.h"

#include <csignal>
#include <cstdio>
#include <QFileInfo>
#include <sys/prctl.h>
#include <unistd.h>

// The log records nothing in normal use.
static void Oznam(const QString &ASoubor, const QString &ADuvod)
{
    std::fprintf(stderr, "Navrhar-S: %s: %s\n", qPrintable(ASoubor), qPrintable(ADuvod));
}

bool TKalkulator::Spust(const QString &ASoubor, const QStringList &AParametry)
{
    setChildProcessModifier([] {
        setpgid(0, 0);
        prctl(PR_SET_PDEATHSIG, SIGKILL); // when this program ends, even by a crash
    });
    setStandardInputFile(nullDevice());
    setProcessChannelMode(ForwardedErrorChannel);
    start(QFileInfo(FindFile(ASoubor)).absoluteFilePath(), AParametry);
    if (waitForStarted())
        return true;
    Oznam(ASoubor, errorString());
    return false;
}

bool TKalkulator::Skoncil()
{
    return waitForFinished(0) || state() == NotRunning;
}

void TKalkulator::Ukonci()
{
    if (state() == NotRunning)
        return;
    ::kill(-pid_t(processId()), SIGKILL);
    waitForFinished();
}

void TSpolehlivost::ZapisMlceni(const QString &ASoubor)
{
    ++FMlceni;
    Oznam(ASoubor, LzeCekat() ? "no answer" : "no answer again; not asked any more");
}
