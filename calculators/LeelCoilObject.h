#pragma once

#include <QString>
#include <variant>
#include <vector>

// Requests to the calculator of LEEL coils, with its answers. The members have the calculator's own names:
// PARAM and OP ask, OUT answers. What nobody sets is not sent.
//
//     TLeelCoilFluid Vymenik;
//     NastavKonstrukciLeelCoil(Vymenik, RozlozKodLeelCoils(Kod));
//     Vymenik.PARAM36 = VstupniTeplota;
//     if (TLeelCoilsWrapper::Calculate(Vymenik.GetAsJSON(), Odpoved, Chyba)) {
//         Vymenik.SetAsJSON(Odpoved);
//         VystupniTeplota = TextToReal(Vymenik.OUT_05);

class TLeelCoilObject;

constexpr int LeelNezadano = -999999999; // a number that is not sent
constexpr int LeelNepouzito = -999999;   // sent: the calculator is to find the value itself

// A member by its name.
struct TLeelClen {
    using THodnota = std::variant<int, double, bool, QString>;

    TLeelClen(TLeelCoilObject &AObjekt, const char *ANazev, THodnota AHodnota, bool AJeVystup);
    TLeelClen(const TLeelClen &) = delete;
    bool JeZadan() const;
    QString DejJson(int ADesetinna) const; // the value, with at most so many decimals

    TLeelCoilObject &Objekt;
    const char *const Nazev;
    const bool JeVystup;
    THodnota Hodnota;
};

template<class T>
class TLeelParametr : public TLeelClen {
public:
    TLeelParametr(TLeelCoilObject &AObjekt, const char *ANazev)
        : TLeelClen(AObjekt, ANazev, Vychozi(), /*AJeVystup=*/false)
    {
    }
    TLeelParametr &operator=(const T &AHodnota);
    operator T() const { return std::get<T>(Hodnota); }

private:
    static T Vychozi()
    {
        if constexpr (std::is_same_v<T, QString>)
            return "$$$";
        else
            return std::is_same_v<T, bool> ? T() : T(LeelNezadano);
    }
};

class TLeelVystup : public TLeelClen {
public:
    TLeelVystup(TLeelCoilObject &AObjekt, const char *ANazev)
        : TLeelClen(AObjekt, ANazev, "$$$", /*AJeVystup=*/true)
    {
    }
    operator QString() const { return std::get<QString>(Hodnota); }
};

class TLeelCoilObject {
public:
    TLeelCoilObject() = default;
    virtual ~TLeelCoilObject() = default;
    TLeelCoilObject(const TLeelCoilObject &) = delete;

    QString GetAsJSON() const;
    void SetAsJSON(const QString &AOdpoved); // takes the outputs alone

    std::vector<const TLeelClen *> DejCleny() const; // those of the class itself come first

protected:
    void UzavriTridu() { FTridy.emplace_back(); } // ends the constructor of a class with subclasses
    // Puts right the members that depend on the changed one.
    virtual void PoZmene(const TLeelClen &) {}

private:
    friend struct TLeelClen;
    template<class T>
    friend class TLeelParametr;

    std::vector<std::vector<TLeelClen *>> FTridy{1};
};

template<class T>
TLeelParametr<T> &TLeelParametr<T>::operator=(const T &AHodnota)
{
    Hodnota = AHodnota;
    Objekt.PoZmene(*this);
    return *this;
}

// Declares a member, whose name is also that in the request.
#define LEEL_INTEGER(Nazev) TLeelParametr<int> Nazev = {*this, #Nazev}
#define LEEL_REAL(Nazev) TLeelParametr<double> Nazev = {*this, #Nazev}
#define LEEL_BOOLEAN(Nazev) TLeelParametr<bool> Nazev = {*this, #Nazev}
#define LEEL_TEXT(Nazev) TLeelParametr<QString> Nazev = {*this, #Nazev}
#define LEEL_VYSTUP(Nazev) TLeelVystup Nazev = {*this, #Nazev}

class TLeelCoilGeneral : public TLeelCoilObject {
public:
    LEEL_INTEGER(PARAM3); // 1 water or glycol coil, 3 direct-expansion evaporator
    LEEL_BOOLEAN(PARAM4);
    LEEL_INTEGER(PARAM41);
    LEEL_REAL(PARAM52);
    LEEL_REAL(PARAM51);
    LEEL_REAL(PARAM111);
    LEEL_REAL(PARAM50);
    LEEL_INTEGER(PARAM49);
    LEEL_REAL(PARAM36); // air inlet temperature, °C
    LEEL_REAL(PARAM37);
    LEEL_REAL(PARAM38);
    LEEL_REAL(PARAM39); // air inlet relative humidity, %
    LEEL_REAL(PARAM54); // air flow, m³/h
    LEEL_REAL(PARAM34);
    LEEL_REAL(PARAM110);
    LEEL_REAL(PARAM46);
    LEEL_INTEGER(PARAM99);
    LEEL_INTEGER(PARAM48);
    LEEL_INTEGER(PARAM87);
    LEEL_TEXT(PARAM69);

protected:
    TLeelCoilGeneral() { UzavriTridu(); }
};

class TLeelCoil : public TLeelCoilGeneral {
public:
    LEEL_TEXT(PARAM20);    // geometry
    LEEL_TEXT(PARAM33);    // surface of the fins
    LEEL_INTEGER(PARAM25); // tube rows
    LEEL_INTEGER(PARAM26); // tubes in a row
    LEEL_REAL(PARAM57);
    LEEL_REAL(PARAM9);
    LEEL_REAL(PARAM10); // finned length, mm
    LEEL_REAL(PARAM29); // fin spacing, mm
    LEEL_BOOLEAN(PARAM30);
    LEEL_INTEGER(PARAM22); // circuits
    LEEL_INTEGER(PARAM27); // passes
    LEEL_INTEGER(PARAM24);
    LEEL_INTEGER(PARAM70);
    LEEL_INTEGER(PARAM95);
    LEEL_INTEGER(PARAM19);
    LEEL_REAL(PARAM96);
    LEEL_TEXT(PARAM23);
    LEEL_INTEGER(OP_01);
    LEEL_INTEGER(OP_09); // surface of the tubes
    LEEL_INTEGER(OP_02); // material of the fins
    LEEL_INTEGER(OP_03);
    LEEL_INTEGER(OP_08);
    LEEL_INTEGER(OP_35);
    LEEL_INTEGER(OP_45);
    LEEL_INTEGER(OP_55);
    LEEL_INTEGER(OP_66);
    LEEL_INTEGER(OP_67);
    LEEL_REAL(OP_68);

    LEEL_VYSTUP(OUT_00);
    LEEL_VYSTUP(OUT_01);
    LEEL_VYSTUP(OUT_04);
    LEEL_VYSTUP(OUT_05); // air outlet temperature, °C
    LEEL_VYSTUP(OUT_06);
    LEEL_VYSTUP(OUT_08); // air outlet relative humidity, %
    LEEL_VYSTUP(OUT_09);
    LEEL_VYSTUP(OUT_25);
    LEEL_VYSTUP(OUT_26);
    LEEL_VYSTUP(OUT_46);
    LEEL_VYSTUP(OUT_57);
    LEEL_VYSTUP(OUT_73);
    LEEL_VYSTUP(OUT_91);  // capacity, kW
    LEEL_VYSTUP(OUT_230); // air pressure drop, Pa
    LEEL_VYSTUP(OUT_231);

protected:
    TLeelCoil() { UzavriTridu(); }
};

class TLeelCoilEvaporator : public TLeelCoil {
public:
    TLeelCoilEvaporator();

    LEEL_TEXT(PARAM69); // refrigerant
    LEEL_REAL(PARAM86); // instead of PARAM85
    LEEL_REAL(PARAM85); // evaporation temperature, °C
    LEEL_REAL(PARAM66);
    LEEL_REAL(PARAM68);
    LEEL_REAL(PARAM82);
    LEEL_REAL(PARAM56);
    LEEL_REAL(PARAM121);
    LEEL_REAL(PARAM88);

    LEEL_VYSTUP(OUT_61);
    LEEL_VYSTUP(OUT_65);
    LEEL_VYSTUP(OUT_68);
    LEEL_VYSTUP(OUT_111);
    LEEL_VYSTUP(OUT_139);
    LEEL_VYSTUP(OUT_181);
    LEEL_VYSTUP(OUT_182);
    LEEL_VYSTUP(OUT_224);
    LEEL_VYSTUP(OUT_247);
    LEEL_VYSTUP(OUT_248);

protected:
    void PoZmene(const TLeelClen &AZmeneny) override;
};

class TLeelCoilFluid : public TLeelCoil {
public:
    TLeelCoilFluid();

    LEEL_INTEGER(PARAM43); // medium: 1 water, 2 ethylene glycol, 3 propylene glycol
    LEEL_INTEGER(PARAM42); // instead of PARAM59
    LEEL_INTEGER(PARAM59); // concentration of glycol, %
    LEEL_TEXT(PARAM61);    // this and the next four: for the medium 99 only
    LEEL_REAL(PARAM90);
    LEEL_REAL(PARAM91);
    LEEL_REAL(PARAM92);
    LEEL_REAL(PARAM93);
    LEEL_REAL(PARAM40); // medium inlet temperature, °C
    LEEL_REAL(PARAM89); // for the medium 5 only
    LEEL_REAL(PARAM45); // medium outlet temperature, °C; or
    LEEL_REAL(PARAM55); // medium flow, m³/h; or
    LEEL_REAL(PARAM47);
    LEEL_REAL(PARAM72);
    LEEL_REAL(PARAM56);
    LEEL_REAL(PARAM120);
    LEEL_REAL(PARAM116);
    LEEL_REAL(PARAM117);

    LEEL_VYSTUP(OUT_15);
    LEEL_VYSTUP(OUT_16); // medium outlet temperature, °C, for a given flow
    LEEL_VYSTUP(OUT_17); // medium flow, m³/h, for a given outlet temperature
    LEEL_VYSTUP(OUT_18);
    LEEL_VYSTUP(OUT_21); // medium pressure drop, kPa
    LEEL_VYSTUP(OUT_27);
    LEEL_VYSTUP(OUT_31);
    LEEL_VYSTUP(OUT_44);
    LEEL_VYSTUP(OUT_45);
    LEEL_VYSTUP(OUT_47);
    LEEL_VYSTUP(OUT_48);
    LEEL_VYSTUP(OUT_49);
    LEEL_VYSTUP(OUT_50);
    LEEL_VYSTUP(OUT_51);
    LEEL_VYSTUP(OUT_52);
    LEEL_VYSTUP(OUT_53);
    LEEL_VYSTUP(OUT_54);
    LEEL_VYSTUP(OUT_55);
    LEEL_VYSTUP(OUT_56);
    LEEL_VYSTUP(OUT_58);
    LEEL_VYSTUP(OUT_79);
    LEEL_VYSTUP(OUT_98);
    LEEL_VYSTUP(OUT_99);

protected:
    void PoZmene(const TLeelClen &AZmeneny) override;
};

#undef LEEL_INTEGER
#undef LEEL_REAL
#undef LEEL_BOOLEAN
#undef LEEL_TEXT
#undef LEEL_VYSTUP
