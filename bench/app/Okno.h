/*
 * Builds the application and its main window once, on the first call, and hands the same window to
 * each later caller. The offscreen platform is set first, because Qt chooses its platform when the
 * application object is made.
 */
#pragma once

#include "../model/VelkaAkce.h"
#include "Application.h"
#include "FrameAkce.h"
#include "Hlavni.h"
#include "qrv_IniFile.h"
#include "qrv_vcl_Check.h"

// The main window with a large project, in its detailed list.
inline TFHlavni &Okno()
{
    static const bool Offscreen = qputenv("QT_QPA_PLATFORM", "offscreen");
    // qputenv yields true on success, which becomes 1 here, the number of names in the list.
    static int Count = Offscreen;
    static char Name[] = "bench", *Names[] = {Name, nullptr};
    static auto *Application = new TApplication(Count, Names);
    static auto *Hlavni = [] {
        Kontext().IniUziv = std::make_unique<Tqrv_IniFile>(QString());
        Kontext().IniWin = std::make_unique<Tqrv_IniFile>(QString());
        TFHlavni *F = Application ? Tqrv_Form::Create<TFHlavni>().release() : nullptr; // lives on
        F->VymenAkci(VelkaAkce());
        F->resize(1920, 1000);
        F->show();
        F->PageAkce->CheckAkceZobrazitDetailniRozpis->click();
        QCoreApplication::processEvents();
        return F;
    }();
    return *Hlavni;
}
