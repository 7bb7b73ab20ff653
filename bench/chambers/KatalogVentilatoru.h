/*
 * Loads the sample data and lengthens the table of one line to APocet rows by repeating its
 * original fans. If the data do not load, it returns and adds nothing.
 */
#pragma once

#include "Datafile.h"
#include "DruhyKomor.h"
#include "Kontext.h"
#include "Rady.h"
#include "RegisterClasses.h"

#include <QFileInfo>

// The sample catalogue with so many fans of the line.
inline void NactiKatalog(int ARada, int APocet)
{
    RegisterModelClasses();
    RegistrujDruhyKomor();
    TKontext &K = Kontext();
    // The program's own path comes from the system, so no Qt application has to exist yet.
    K.DataPath = K.VypoctyDataPath =
        QFileInfo("/proc/self/exe").symLinkTarget().section('/', 0, -2) + "/Data/";
    QStringList Neprectene;
    if (!ParametryInit() || !DataInit(skVse, Neprectene))
        return;
    TTabulkaHodnot &Tabulka = *K.Ventilatory[ARada];
    const QStringList Sloupce = Tabulka.GetColIDs();
    const int Puvodni = int(Tabulka.GetRowIDs().size());
    QStringList Radky = {Sloupce.join('\t')};
    for (int I = Puvodni; I < APocet; ++I) {
        QStringList Bunky;
        for (const QString &Sloupec : Sloupce)
            Bunky += Tabulka.GetValue(I % Puvodni, Sloupec);
        // The row number keeps the first column distinct: of 40 fans, row 45 repeats row 5 with
        // "_45" added.
        Bunky[0] += QString("_%1").arg(I);
        Radky += Bunky.join('\t');
    }
    Tabulka.NactiObsah(Radky);
}
