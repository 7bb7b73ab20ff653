#pragma once

#include "qrv_DataFilter.h"
#include "qrv_Forms.h"
#include "qrv_View.h"
#include "SirkySloupcu.h"

class QSplitter;
class Tqrv_GridData;
class Tqrv_vcl_Edit;
class Tqrv_vcl_Panel;
class TTreeViewNew;

// The price list, from which the user chooses an item: by its group, and by words of its number, type or
// name.
class TFCenik : public Tqrv_Form {
public:
    TFCenik();

    // Shows it with that item as the current one. False when the user went back.
    bool Vyber(QString &ACV);
    void NastavFiltry(); // after a change of the group or the words

    TTreeViewNew *TreeViewSkupiny;
    Tqrv_GridData *GridCenik;
    Tqrv_vcl_Edit *EditFiltr;
    TButtonNew *ButOK, *ButCancel;
    Tqrv_DataFilter DataCenik;
    Tqrv_View ViewCenik;

protected:
    bool KeyDown(QKeyEvent &AEvent) override;
    bool eventFilter(QObject *AReceiver, QEvent *AEvent) override;

private:
    // A row as the filters ask for it.
    struct TRadek {
        QString Skupiny;
        QStringList Texty; // in capitals
    };

    void SestavSkupiny();
    void SestavPolozky();
    void NactiStrom();
    void NactiRadky();
    QString DejHodnotu(const QString &ASloupec, const QString &AHodnota) const;
    bool Najdi(const QString &ACV);

    QSplitter *FPanely;
    Tqrv_vcl_Panel *PanelSkupiny;
    TSirkySloupcu FSirky;
    std::vector<TRadek> FRadky; // of the whole price list
};

// Kept with what the user has chosen, until the language or the price list changes.
inline std::unique_ptr<TFCenik> FCenik;

bool VyberZCeniku(QString &ACV); // order number
