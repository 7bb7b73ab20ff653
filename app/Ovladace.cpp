#include "Ovladace.h"

#include "Firmy.h"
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
