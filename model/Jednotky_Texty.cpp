#include "Jednotky.h"

QString TJednotka::DejOznaceni(TOznaceni, const QString &) const
{
    return {};
}

void TJednotka::UrciTypoveOznaceni() {}

QString TJednotka::DejHodnotu(const QString &AFieldName, const TParametryDejHodnotu &AParametry,
                              const QString &ALangVersionID) const
{
    return Tqrv_WithValues::DejHodnotu(AFieldName, AParametry, ALangVersionID);
}

void TJednotka::PrintElektrickeParametry(QStringList &) const {}

void TJednotka::PrintInstalacniPripojky(QStringList &) const {}

void TJednotka::DejVypocetHluku(QStringList &, bool) const {}
