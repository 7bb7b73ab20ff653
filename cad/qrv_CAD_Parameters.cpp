/*
 * Holds named values of several types, converts them between number, text and truth value, and
 * passes them to and from a stream. The type stored with a value decides which of its fields is
 * read, written or converted. NastavParametr keeps the list sorted by upper-case name, and both it
 * and DejParametr search by halving, so they must fold names alike.
 */
#include "qrv_CAD_Parameters.h"

#include "qrv_StringBaseUtils.h"
#include "qrv_VCL_GraphicsUtils.h"

QString TypToStr(TTyp ATyp)
{
    // Indexed directly by TTyp, so the texts must stand in the order of its values.
    static const char *const Texty[] = {"any",      "real",     "string",  "boolean",
                                        "2D array", "3D array", "1D array"};
    return Texty[ATyp];
}

// --- THodnota

THodnota THodnota::ConvertHodnota(TTyp ATyp) const
{
    if (ATyp == Typ)
        return *this;
    THodnota Result = *this;
    Result.Typ = ATyp;
    // All three fields are filled from the old type, whatever the new one; arrays and untyped
    // values give 0, empty text and false.
    Result.HReal = Typ == _tString ? TextToReal(HString) : Typ == _tBoolean ? HBoolean : 0;
    Result.HString = Typ == _tReal ? RealToText(HReal, -3) : Typ == _tBoolean ? (HBoolean ? "1" : "0") : "";
    // Only the first character of a text counts, and its case matters: "10" and "Ano" are true,
    // "0", "ano" and empty text false.
    Result.HBoolean = Typ == _tReal     ? HReal > 0
                      : Typ == _tString ? !HString.isEmpty() && QString("*1APTXY").contains(HString[0])
                                        : false;
    return Result;
}

// --- TParametr

bool TParametr::Load(TReader &AReader)
{
    return AReader.Guarded([&] {
        Nazev = AReader.ReadString();
        const int Typ = AReader.ReadInteger();
        // Checked before the cast, since TypToStr uses the type as an index.
        if (Typ < _tAny || Typ > _t1D_points_array)
            throw EStreamError("Unknown type of a parameter");
        Hodnota = {};
        Hodnota.Typ = TTyp(Typ);
        if (Typ == _tReal)
            Hodnota.HReal = AReader.ReadFloat();
        else if (Typ == _tString)
            Hodnota.HString = AReader.ReadString();
        else if (Typ == _tBoolean)
            Hodnota.HBoolean = AReader.ReadBoolean();
    });
}

bool TParametr::Save(TWriter &AWriter) const
{
    // Same order as in Load. Of an array only the name and type are written.
    return AWriter.Guarded([&] {
        AWriter.WriteString(Nazev);
        AWriter.WriteInteger(Hodnota.Typ);
        if (Hodnota.Typ == _tReal)
            AWriter.WriteFloat(Hodnota.HReal);
        else if (Hodnota.Typ == _tString)
            AWriter.WriteString(Hodnota.HString);
        else if (Hodnota.Typ == _tBoolean)
            AWriter.WriteBoolean(Hodnota.HBoolean);
    });
}

QString TParametr::TypToStr() const
{
    return Hodnota.Typ == _tAny || Hodnota.JePole() ? QString() : ::TypToStr(Hodnota.Typ);
}

QString TParametr::HodnotaToStr() const
{
    return Hodnota.Typ == _tReal ? RealToText(Hodnota.HReal, -20) : Hodnota.ConvertHodnota(_tString).HString;
}

QString TParametr::Text() const
{
    // A true boolean X gives "X=boolean:1".
    return Nazev + "=" + TypToStr() + ":" + HodnotaToStr();
}

// --- TSeznamParametru

static bool JePred(const TParametr &AParametr, const QString &ANazev)
{
    return AParametr.Nazev < ANazev;
}

void TSeznamParametru::NastavParametr(const QString &ANazev, const THodnota &AHodnota)
{
    const QString Nazev = ANazev.toUpper();
    const auto Parametr = std::lower_bound(FParametry.begin(), FParametry.end(), Nazev, JePred);
    if (Parametr != FParametry.end() && Parametr->Nazev == Nazev)
        Parametr->Hodnota = AHodnota;
    else
        FParametry.insert(Parametr, {Nazev, AHodnota});
}

const TParametr *TSeznamParametru::DejParametr(const QString &ANazev) const
{
    const QString Nazev = ANazev.toUpper();
    const auto Parametr = std::lower_bound(FParametry.begin(), FParametry.end(), Nazev, JePred);
    return Parametr != FParametry.end() && Parametr->Nazev == Nazev ? &*Parametr : nullptr;
}

TColor DejBarvu(int ABarva)
{
    // -5 asks for palette index 5; qint64 keeps the negation of the smallest int from overflowing.
    return ABarva < 0 ? PaletteIndexToColor(int(-qint64(ABarva))) : ABarva;
}
