#pragma once

#include "qrv_Forms.h"

class TMenu;
class TMenuItem;
class Tqrv_vcl_Image;

// The main window: stays open for the whole run of the program.
class TFHlavni : public Tqrv_Form {
public:
    TFHlavni();

    void AfterSetLangVersion() override;
    bool CloseQuery() override;

    TMenu *MenuAkce, *MenuItemJazyky;
    TMenuItem *MenuItemAkceKonec;
    Tqrv_vcl_Image *ImagePozadi; // shows while no project is open

private:
    void SestavMenu();
    void NactiPozadi();
    void NastavUdajeAkce(); // in the title
    void NastavMenuJazyky();
    void MenuItemJazykClick(int AVersionIndex);
    void FormClose();
};
