#pragma once

#include <QWidget>

class TFHlavni;

// The buttons with which chambers are inserted into a unit. Their Tag is a code: the kind of the chamber
// + 1000 * its variant, or a command of the unit. Name and picture follow from it: TextTlacitkoKomory_06 and
// data/Obrazky/Komora_6.svg.
class TPanelKomor : public QWidget {
public:
    explicit TPanelKomor(TFHlavni &AHlavni);

    void NastavPanelKomoryIkony(); // for the active unit; hidden without one

protected:
    void resizeEvent(QResizeEvent *AEvent) override;

private:
    struct TObsah { // what the buttons follow from
        std::vector<int> Kody;
        int Vyska = 0;
        QString Jazyk;
        bool operator==(const TObsah &) const = default;
    };
    void VytvorTlacitka();

    TFHlavni &FHlavni;
    TObsah FObsah;
};
