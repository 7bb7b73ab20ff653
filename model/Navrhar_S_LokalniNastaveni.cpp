/*
 * Looks settings up by the trimmed key in the column ID and, if no field is named, reads the
 * chosen variant's column: with "XY" chosen, that is VALUE_XY. The variant therefore has to be set
 * before values are read.
 */
#include "Navrhar_S_LokalniNastaveni.h"

#include "qrv_StringBaseUtils.h"

QString TLokalniHodnotyData::GetValue(int IRecord, const QString &IField) const
{
    // Without the base class named, this would call itself without end.
    return Tqrv_Data::GetValue(IRecord, DejSloupec(IField));
}

QString TLokalniHodnotyData::GetValue(const QString &IKey, const QString &IField) const
{
    return Tqrv_Data::GetValue(TrimText(IKey), "ID", DejSloupec(IField));
}

int TLokalniHodnotyData::GetValueInteger(const QString &IKey, const QString &IField) const
{
    return Tqrv_Data::GetValueInteger(TrimText(IKey), "ID", DejSloupec(IField));
}

double TLokalniHodnotyData::GetValueFloat(const QString &IKey, const QString &IField) const
{
    return Tqrv_Data::GetValueFloat(TrimText(IKey), "ID", DejSloupec(IField));
}

bool TLokalniHodnotyData::GetValueBool(const QString &IKey, const QString &IField) const
{
    return Tqrv_Data::GetValueBool(TrimText(IKey), "ID", DejSloupec(IField));
}
