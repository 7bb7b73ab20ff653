#pragma once

#include "Dokument.h"

class Tqrv_vcl_Panel;

// The reports. Each copies the project, so it runs on any thread, as often as the print dialog needs it. The
// device is given by its ID in the project.
TTiskProc TiskAkce(const TAkce &AAkce, const TObsahAkce &AObsah);
TTiskProc TiskZarizeni(const TAkce &AAkce, int AZarizeniID, const TObsahZarizeni &AObsah);
TTiskProc TiskRozmerovyNakres(const TAkce &AAkce, int AZarizeniID, const TVolbyNakresu &AObsah);
TTiskProc TiskZarizeniSpecifikace(const TAkce &AAkce, int AZarizeniID, const TObsahSpecifikace &AObsah);
TTiskProc TiskStitkuJednotky(const TAkce &AAkce, int AZarizeniID);

// The commands of the main window: each shows the print dialog with one document of the open project. They do
// nothing without their device.
class TTiskoveVystupy {
public:
    TTiskoveVystupy();

    void DotazTiskAkce();
    void DotazTiskJednotky(const TJednotka *AJednotka);
    void DotazTiskVentilatoruKV(const TVentilatorKV *AVentilator);
    void DotazTiskRozmerovyNakres(const TZarizeni *AZarizeni);
    void DotazTiskZarizeniSpecifikace(const TZarizeni *AZarizeni);
    void DotazTiskStitkuJednotky(const TJednotka *AJednotka);

private:
    static void DotazTiskZarizeni(const TZarizeni &AZarizeni);
    static void ZobrazDialog(const TZarizeni *AZarizeni, Tqrv_vcl_Panel *APanel, bool AProstyText,
                             const std::function<TTiskProc(const TAkce &AAkce)> &ADejTiskProc);
};
