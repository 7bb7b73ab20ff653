#pragma once

#include "Canvas.h"
#include "qrv_Lists.h"
#include "qrv_Types.h"

class Tqrv_IniFile;
class TGrafSouradnice;

// How a chart shows a curve.
struct TKrivkaVzhled {
    TGrafSouradnice *Souradnice = nullptr; // an extra axis of the chart; null: the chart's own ones
    TColor Barva = clWhite;
    TPenStyle StylCary = psSolid;
    int SirkaCary = 1;      // pixels
    double SirkaCaryMM = 0; // instead of SirkaCary when above 0
    QString ID;
    QString Nazev;
    QString Hint;
    QString ZnackaIndex;
    QString ZnackaPopis;
    bool Zobrazovat = true; // the line
    bool ZobrazovatBody = false;
    int PosunPixeluX = 0; // of everything drawn
    int PosunPixeluY = 0;
};

// Characteristic curve: points joined by straight lines, such as a fan's pressure over its flow. Points count
// from 1 and ascend in X.
class TKrivka : public Tqrv_Persistent, public TKrivkaVzhled {
public:
    void Assign(const Tqrv_Persistent *ASource) override;
    void AssignBody(const TKrivka &ASource); // the points alone
    void AssignBody(const TKrivka &ASource, double IMinX, double IMaxX);

    // A point with an X that is there already, or one that is no finite number, is left out.
    void PridejBod(double AX, double AY);
    void PridejBodNaKonec(double AX, double AY); // whatever its X
    void PridejBody(const Tqrv_ArrayOfReal &AX, const Tqrv_ArrayOfReal &AY);
    void OpravBod(double AX, double AY);  // moves the point nearest to AX there
    void OpravBodY(double AX, double AY); // moves it up or down
    void DeletePoint(double AX);          // the nearest one
    void DeletePoint(int AIndex);         // nothing outside the curve
    void SmazVsechnyBody();

    void VytvorParabolu(double A, double B, double C, double IDolniX, double IHorniX); // A*X*X + B*X + C
    struct TRozsah {
        double MinX;
        double MaxX; // without this one
        double StepX;
    };
    // The sum of IKoefs[i] * X^IPowers[i].
    void CreateByPolynomial(const Tqrv_ArrayOfReal &IKoefs, const Tqrv_ArrayOfReal &IPowers,
                            const TRozsah &ARozsah);

    // 0 outside the curve.
    int GetPocetBodu() const { return int(BodyX.size()); }
    double FReadX(int I) const { return Prvek(BodyX, I); }
    double FReadY(int I) const { return Prvek(BodyY, I); }
    double FReadK(int I) const { return Prvek(PoleK, I); } // between points I and I + 1: Y = K * X + Q
    double FReadQ(int I) const { return Prvek(PoleQ, I); }
    double GetMinimumX() const { return FReadX(1); }
    double GetMaximumX() const { return FReadX(GetPocetBodu()); }
    double GetMinimumY() const;
    double GetMaximumY() const;
    double GetMaximumY(double IXmin, double IXmax) const;
    void SetMinimumX(double AValue); // cuts the curve there or extends it
    void SetMaximumX(double AValue);

    // Y at X; 0 beyond the ends, unless the curve is to go on straight there.
    struct TVypocetY {
        bool LogX = false; // the lines are straight over ln X
        bool LogY = false; // and give ln Y
        bool Dole = false; // goes on before the first point
        bool Nahore = false;
    };
    double DejY(double X, TVypocetY AVypocet) const;
    double DejY(double X) const { return DejY(X, {}); }

    double DejX(double Y) const; // the first X with that Y, 0 when there is none

    struct THledaniX {
        bool Vzestupne = true; // otherwise the last line that reaches Y counts
        bool PodMin = false;   // also where the first line would reach Y before its beginning
        bool NadMax = false;
    };
    Tqrv_ArrayOfReal NajdiX(double AY, THledaniX AHledani) const; // both ends of a level line

    bool Load(TReader &R) override;
    bool Save(TWriter &W) const override;
    void Load(const Tqrv_IniFile &AIni, const QString &ASection); // points and names
    void Save(Tqrv_IniFile &AIni, const QString &ASection) const;

    // Text lines: parameters as NAME=VALUE, then points as "X Y".
    void Nacti(const QStringList &ALines);
    struct TZapis {
        QString Oddelovac = QStringLiteral(" ");
        bool VcetneParametru = true;
        int DesetinyX = -3; // as RealToText takes them
        int DesetinyY = -3;
    };
    void Zapis(QStringList &ALines, const TZapis &AZapis) const; // appends
    QString GetTextPoints(const QString &AXY_Delimiter, const QString &APointsDelimiter) const;

    QString DejParametrS(const QString &AParametr) const { return Parametry.GetValue(AParametr); }
    int DejParametrI(const QString &AParametr) const;
    double DejParametrR(const QString &AParametr) const;
    void ZapisParametrS(const QString &AParametr, const QString &AHodnota);
    void ZapisParametrI(const QString &AParametr, int AHodnota);
    void ZapisParametrR(const QString &AParametr, double AHodnota);

    Tqrv_StringListObjects Parametry; // free ones, as NAME=VALUE

protected:
    virtual void ZpracujParametr(const QString &AParametr, const QString &AHodnota); // one that Nacti read

    Tqrv_ArrayOfReal BodyX;
    Tqrv_ArrayOfReal BodyY;
    Tqrv_ArrayOfReal PoleK;
    Tqrv_ArrayOfReal PoleQ;

private:
    static double Prvek(const Tqrv_ArrayOfReal &APole, int I)
    {
        return I >= 1 && I <= int(APole.size()) ? APole[I - 1] : 0;
    }
    int NajdiNejblizsiBod(double AX) const; // 0 when there is none
    void VlozBod(int AIndex, double AX, double AY);
    void SpoctiUseky();
    void NactiObsah(TReader &R);

    bool FVzestupne = true;
};
