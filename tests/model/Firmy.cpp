/*
 * Stores companies and contact persons, loads them again and compares their texts, including
 * companies written in older forms. Texty lists the fourteen fields of a company in a fixed order,
 * ZapisTexty writes strings one after another, and Nacteny reads the bytes into a new object. The
 * hand-written streams and the expected lists depend on that order, so Adresa and Texty have to
 * change together.
 */
#include "Firmy.h"

#include <gtest/gtest.h>
#include <QStringList>

static QStringList Texty(const TFirma &F)
{
    return {F.Nazev, F.Oddeleni, F.Ulice, F.PSC,   F.Mesto, F.Stat,  F.ICO,
            F.DIC,   F.Tel,      F.Fax,   F.Email, F.WWW,   F.IntID, F.ExtID};
}

static void ZapisTexty(TWriter &W, const QStringList &ATexty)
{
    for (const QString &Text : ATexty)
        W.WriteString(Text);
}

template<class T>
static std::unique_ptr<T> Nacteny(const TWriter &AUlozeny)
{
    const TVerzeSouboruScope Stary(4); // the blocks of contacts do not depend on it
    auto Objekt = Create<T>();
    TReader R(AUlozeny.Bytes());
    EXPECT_TRUE(Objekt->Load(R));
    // A reader that stops early or runs on would misplace whatever follows in a larger file, so
    // the position must be exactly at the end. One byte less has to make the load fail.
    EXPECT_EQ(R.Position(), AUlozeny.Bytes().size());
    TReader Zkraceny(AUlozeny.Bytes().chopped(1));
    EXPECT_FALSE(Create<T>()->Load(Zkraceny));
    return Objekt;
}

static const QStringList Adresa = {"Nazev", "Oddeleni", "Ulice", "PSC", "Mesto", "Stat",
                                   "ICO",   "DIC",      "Tel",   "Fax", "Email", "WWW"};

TEST(Firmy, EveryStoredFormOfACompanyLoads)
{
    for (int Posledni : {10, 11, 12, 13}) {
        TWriter W;
        W.List([&] {
            // The first twelve texts are only placeholders once block 11 exists. If "replaced"
            // shows up in the result, the later block has not overridden the earlier one.
            W.Block(10, [&] {
                W.WriteInteger(Posledni);
                ZapisTexty(W, Posledni == 10 ? Adresa : QStringList(12, "replaced"));
            });
            if (Posledni >= 11)
                W.Block(11, [&] { ZapisTexty(W, Adresa); });
            if (Posledni >= 12)
                W.Block(12, [&] { ZapisTexty(W, {"7", "RX-8"}); });
            if (Posledni >= 13)
                W.Block(13, [&] { W.WriteInteger(1); });
        });
        const auto Firma = Nacteny<TFirma>(W);
        EXPECT_EQ(Texty(*Firma), Adresa + (Posledni < 12 ? QStringList(2, "") : QStringList{"7", "RX-8"}));
    }
    for (int Verze : {0, 1, 2}) {
        QStringList Ulozene = Adresa;
        QStringList Ocekavane = Adresa + QStringList(2, "");
        // Version 1 has no Stat, and version 0 has neither Stat nor WWW nor a leading number. The
        // stored list gets shorter, while the expected one keeps its fourteen places with an empty
        // text at 5 or 11.
        if (Verze < 2) {
            Ulozene.removeOne("Stat");
            Ocekavane[5].clear();
        }
        if (Verze < 1) {
            Ulozene.removeOne("WWW");
            Ocekavane[11].clear();
        }
        TWriter W;
        if (Verze > 0)
            W.WriteInteger(Verze);
        ZapisTexty(W, Ulozene);
        EXPECT_EQ(Texty(*Nacteny<TFirma>(W)), Ocekavane) << Verze;
    }
    TWriter Jiny;
    // A list whose only block is number 9 is no company, although the number inside it looks
    // valid.
    Jiny.List([&] { Jiny.Block(9, [&] { Jiny.WriteInteger(12); }); });
    TReader R(Jiny.Bytes());
    EXPECT_FALSE(Create<TFirma>()->Load(R));
}

TEST(Firmy, EveryFieldIsCopiedAndStored)
{
    const auto Firma = Create<TFirma>();
    // Numbered texts differ from field to field, so a field that is skipped or swapped shows up.
    int Poradi = 0;
    for (QString *Text : {&Firma->Nazev, &Firma->Oddeleni, &Firma->Ulice, &Firma->PSC, &Firma->Mesto,
                          &Firma->Stat, &Firma->ICO, &Firma->DIC, &Firma->Tel, &Firma->Fax, &Firma->Email,
                          &Firma->WWW, &Firma->IntID, &Firma->ExtID})
        *Text = QString("Řádek %1").arg(++Poradi);
    const auto Kopie = CreateCopy(Firma.get(), nullptr);
    EXPECT_EQ(Texty(*Kopie), Texty(*Firma));
    TWriter W;
    EXPECT_TRUE(Kopie->Save(W));
    EXPECT_EQ(Texty(*Nacteny<TFirma>(W)), Texty(*Firma));

    // The comparison ignores IntID but notices a change of case in Mesto.
    Kopie->IntID = "other";
    EXPECT_TRUE(JsouFirmyStejne(*Firma, *Kopie));
    Kopie->Mesto = Kopie->Mesto.toUpper();
    EXPECT_FALSE(JsouFirmyStejne(*Firma, *Kopie));
    Kopie->Clear();
    EXPECT_EQ(Texty(*Kopie), QStringList(14, ""));
}

TEST(Firmy, APersonIsStoredWithoutItsIDs)
{
    const auto Osoba = Create<TFirmaOsoba>();
    // The copy must keep the IDs; only Save leaves them out.
    static_cast<TFirmaOsobaUdaje &>(*Osoba) = {"7", "RX-8", "Jan Novák", "123", "456", "jan@firma.cz"};
    const auto Kopie = CreateCopy(Osoba.get(), nullptr);
    EXPECT_EQ(Kopie->IntID + Kopie->ExtID, "7RX-8");
    TWriter W;
    EXPECT_TRUE(Kopie->Save(W));
    const auto Nactena = Nacteny<TFirmaOsoba>(W);
    EXPECT_EQ((QStringList{Nactena->IntID, Nactena->ExtID, Nactena->Jmeno, Nactena->Tel, Nactena->Fax,
                           Nactena->Email}),
              (QStringList{"", "", "Jan Novák", "123", "456", "jan@firma.cz"}));
}
