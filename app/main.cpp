/*
 * Starts the application and hands its path and its arguments, without the program name, to
 * ProgramMain(). Its own message handler is in place only while TApplication is being constructed.
 */
#include "Application.h"
#include "Program.h"

#include <cstdio>
#include <cstdlib>

// Without a display Qt would end the program with the advice to install it anew.
static void HlaseniPriStartu(QtMsgType ADruh, const QMessageLogContext &, const QString &AText)
{
    // Kept between calls, because the reason comes in an earlier message than the fatal one that
    // ends the program.
    static bool NeniDisplej = false;
    NeniDisplej |= AText.contains("could not connect to display") || // X11
                   AText.contains("Failed to create wl_display");    // Wayland
    const bool Konec = ADruh == QtFatalMsg;
    std::fprintf(stderr, "%s\n",
                 Konec && NeniDisplej ? "Navrhar-S needs a display: start it on a desktop, or set DISPLAY."
                                      : qPrintable(AText));
    if (Konec)
        std::_Exit(1);
}

int main(int argc, char **argv)
{
    const QtMessageHandler Obvykla = qInstallMessageHandler(HlaseniPriStartu);
    const TApplication Application(argc, argv);
    qInstallMessageHandler(Obvykla);
    return ProgramMain(Application.applicationFilePath(), Application.arguments().mid(1));
}
