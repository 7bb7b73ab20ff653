#pragma once

#include "qrv_Persistent.h"

#include <gtest/gtest.h>

#include <climits>

// What a class stores, field by field.
//
//     ZkontrolujUlozeni<TServo>("501 i s; 580 2b");
//
// Its record has the block 501 with a whole number and a text, and the block 580 with two Booleans. Each
// field gets a value of its own and must have it still after loading, copying and saving; a form that is cut
// off anywhere is refused. So this finds a field that is forgotten or exchanged.
//
//     i whole number   f real   s text   b Boolean   e enum (0 or 1)
//     o value of a member object or list, one for each level of its class; its reals change
//     v the same, but nothing changes: for members that store a value twice
//
// ANovy makes the object when Create<T>() alone does not do, such as one that needs an owner.

class TUlozeni {
public:
    using TNovy = std::function<std::unique_ptr<Tqrv_Persistent>()>;

    TUlozeni(const QString &APopis, TNovy ANovy) : FPopis(APopis.split(';')), FNovy(std::move(ANovy)) {}

    void Zkontroluj()
    {
        const TVerzeSouboruScope VsechnyBloky(INT_MAX); // also one that is newer than VerzeSouboru
        for (FPruchod = 0; FPruchod < 2; ++FPruchod) {  // the second time with the other Booleans
            const QByteArray Forma = Vypln(Ulozeny(*FNovy()));
            if (testing::Test::HasFailure())
                return;
            const auto Objekt = FNovy();
            TReader R(Forma);
            ASSERT_TRUE(Objekt->Load(R)) << qPrintable(Forma.toHex(' '));
            EXPECT_EQ(R.Position(), Forma.size());
            EXPECT_EQ(Ulozeny(*Objekt).toHex(' '), Forma.toHex(' ')) << "after loading";
            const auto Kopie = FNovy();
            Kopie->Assign(Objekt.get());
            EXPECT_EQ(Ulozeny(*Kopie).toHex(' '), Forma.toHex(' ')) << "after copying";

            const qsizetype Krok = 1 + Forma.size() / 500;
            for (qsizetype Delka = Forma.size() - 1; Delka >= 0; Delka -= Krok) {
                TReader Uriznuta(Forma.first(Delka));
                EXPECT_FALSE(FNovy()->Load(Uriznuta)) << "cut off after " << Delka << " bytes";
            }
        }
    }

private:
    static QByteArray Ulozeny(const Tqrv_Persistent &AObjekt)
    {
        TWriter W;
        EXPECT_TRUE(AObjekt.Save(W));
        return W.Bytes();
    }

    // The stored form with new values in the last record, which is that of the class itself.
    QByteArray Vypln(const QByteArray &AForma)
    {
        TReader R(AForma);
        qsizetype Zacatek = 0;
        while (R.Position() < AForma.size()) {
            Zacatek = R.Position();
            R.SkipValue();
        }
        TReader Zaznam(AForma.sliced(Zacatek));
        TWriter W;
        Zaznam.List([&] {
            W.List([&] {
                for (const QString &Blok : FPopis)
                    VyplnBlok(Zaznam, W, Blok.simplified().split(' '));
                EXPECT_TRUE(Zaznam.EndOfList()) << "a block that is not described";
                Zaznam.SkipListRest();
            });
        });
        return AForma.first(Zacatek) + W.Bytes();
    }

    void VyplnBlok(TReader &R, TWriter &W, const QStringList &APopis)
    {
        const int Cislo = APopis.front().toInt();
        EXPECT_LE(Cislo, VerzeSouboru) << "raise VerzeSouboru: projects would leave this block out";
        R.Block(Cislo, [&] {
            W.Block(Cislo, [&] {
                for (const QString &Pole : APopis.mid(1)) {
                    const int Pocet = Pole.size() > 1 ? Pole.chopped(1).toInt() : 1;
                    for (int I = 0; I < Pocet; ++I)
                        VyplnPole(R, W, Pole.back().toLatin1());
                }
                EXPECT_TRUE(R.EndOfList()) << "block " << Cislo << " has more fields than described";
                R.SkipListRest();
            });
        });
    }

    void VyplnPole(TReader &R, TWriter &W, char ADruh)
    {
        ++FPoradi;
        if (ADruh == 'o' || ADruh == 'v')
            return Opis(R, W, /*AZmenit=*/ADruh == 'o');
        R.SkipValue();
        switch (ADruh) {
        case 'i':
            return W.WriteInteger(FPoradi % 100 + 2);
        case 'f':
            return W.WriteFloat(FPoradi + 0.5);
        case 's':
            return W.WriteString("text " + QString::number(FPoradi));
        case 'b':
            return W.WriteBoolean(FPruchod == 0);
        case 'e':
            return W.WriteInteger(FPruchod == 0);
        }
        ADD_FAILURE() << "unknown kind of field: " << ADruh;
    }

    // Copies a value with all that it holds, and may change its reals.
    void Opis(TReader &R, TWriter &W, bool AZmenit)
    {
        switch (R.NextValue()) {
        case vaList:
            return R.List([&] {
                W.List([&] {
                    while (!R.EndOfList())
                        Opis(R, W, AZmenit);
                });
            });
        case vaExtended:
        case vaDouble: {
            const double Puvodni = R.ReadFloat();
            return W.WriteFloat(AZmenit ? ++FPoradi + 0.5 : Puvodni);
        }
        case vaInt8:
        case vaInt16:
        case vaInt32:
        case vaInt64:
            return W.WriteInteger(R.ReadInt64());
        case vaFalse:
        case vaTrue:
            return W.WriteBoolean(R.ReadBoolean());
        case vaBinary:
            return W.WriteBinary(R.ReadBinary());
        case vaNil:
            return W.WriteValue(R.ReadValue());
        default:
            return W.WriteString(R.ReadString());
        }
    }

    const QStringList FPopis;
    const TNovy FNovy;
    int FPruchod = 0;
    int FPoradi = 0;
};

template<class T>
void ZkontrolujUlozeni(
    const char *APopis, TUlozeni::TNovy ANovy = [] { return Create<T>(); })
{
    SCOPED_TRACE(qPrintable(ClassOf<T>()->Name));
    TUlozeni(APopis, std::move(ANovy)).Zkontroluj();
}
