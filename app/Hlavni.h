#pragma once

#include "Prikazy.h"
#include "qrv_Forms.h"

class QSessionManager;
class QStatusBar;
class TAkce;
class TFrameAkce;
class TFrameKonstrukce;
class TFrameSpecifikace;
class TJednotka;
class TMenu;
class TPageControlNew;
class Tqrv_vcl_Image;
class TZarizeni;

// The main window: stays open for the whole run of the program. Each page is a frame of its own, and the
// commands are tables, see Prikazy.h. The window has what they share.
class TFHlavni : public Tqrv_Form {
public:
    TFHlavni();
    ~TFHlavni() override;

    // --- The project and its active device

    // Shows the project, or none, with its first device. Returns the one before.
    std::unique_ptr<TAkce> VymenAkci(std::unique_ptr<TAkce> AAkce);
    void NastavAktivniZarizeni(TZarizeni *AZarizeni); // without a refresh
    TZarizeni *AktivniZarizeni = nullptr;
    TJednotka *AktivniJednotka = nullptr; // the same, if it is a unit

    // --- Refresh. What a page needs when it is shown, its frame does.

    // A page before it is shown; without one, the shown page. After every change.
    void AktualizujObsah(QWidget *ANewPage = nullptr);
    void NastavTlacitka(QWidget *ANewPage = nullptr); // the commands alone
    void NastavUdajeAkce();                           // in the title
    void ZmenaAkce();                                 // of a device: new totals, not saved, refresh
    void ZobrazStranku(QWidget *APage);               // with new content; nothing when it cannot be shown
    void NastavHistoriiSouboru();
    void DisplayHint(); // of what is under the mouse

    TPageControlNew *Pages;
    TFrameAkce *PageAkce;
    TFrameKonstrukce *PageZarizeniKonstrukce;
    TFrameSpecifikace *PageZarizeniSpecifikace;

    TPrikazyOkna Prikazy{*this};
    TMenu *MenuItemJazyky;
    QStatusBar *StatusBar;
    Tqrv_vcl_Image *ImagePozadi; // shows while no project is open

    void AfterSetLangVersion() override;
    bool CloseQuery() override;
    int UpDateContent(qint64, qint64, const QString &, Tqrv_Persistent *) override;

protected:
    bool KeyDown(QKeyEvent &AEvent) override;
    bool eventFilter(QObject *AReceiver, QEvent *AEvent) override;

private:
    void SestavStranky();
    void SestavStatusBar();
    void NactiPozadi();
    void ZobrazUlozeni();
    void NastavMenuJazyky();
    void MenuItemJazykClick(int AVersionIndex);
    void PripravKonecPlochy(QSessionManager &APlocha);
    void FormClose();

    std::unique_ptr<TAkce> FAkce;
    bool FPlochaSmiSkoncit = false; // the user was asked, and nothing is left that he wants to save
};
