#include "Ovladace.h"

#include "ButtonNew.h"
#include "Firmy.h"
#include "qrv_Radky.h"
#include "qrv_StringBaseUtils.h"
#include "qrv_vcl_Edit.h"

void ZobrazAdresuFirmy(Tqrv_vcl_Edit &AEdit, const TFirma &AFirma)
{
    QStringList Radky = {AFirma.Nazev, AFirma.Oddeleni,
                         AFirma.Ulice, JoinWithSeparator(AFirma.PSC, AFirma.Mesto, " "),
                         AFirma.Tel,   AFirma.Email};
    Radky.removeAll(QString());
    AEdit.SetText(Radky.join(", "));
    AEdit.setToolTip(Radky.join('\n'));
}

TButtonNew *PridejTlacitkoKEditu(TRadky &ARadky, const Tqrv_vcl_Edit &AEdit, const QString &AName,
                                 const TEvent<> &AOnClick)
{
    auto *Tlacitko = new TButtonNew("---");
    Tlacitko->setObjectName(AName);
    Tlacitko->setFixedWidth(32);
    Tlacitko->OnClick = AOnClick;
    int Radek, Sloupec, Radku, Sloupcu;
    ARadky.getItemPosition(ARadky.indexOf(&AEdit), &Radek, &Sloupec, &Radku, &Sloupcu);
    ARadky.addWidget(Tlacitko, Radek, Sloupec + 1);
    return Tlacitko;
}

TButtonNew *PridejVyberFirmy(TRadky &ARadky, Tqrv_vcl_Edit &AEdit, const QString &AName,
                             const TEvent<> &AOnClick)
{
    AEdit.SetReadOnly(true);
    return PridejTlacitkoKEditu(ARadky, AEdit, AName, AOnClick);
}
