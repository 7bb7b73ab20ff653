#include "qrv_CAD_ElementLibrary.h"
#include "qrv_CAD_Interpreter.h"
#include "Vzornik.h"
#include "Zapis.h"

#include <future>
#include <gtest/gtest.h>

using enum Tqrv_CAD_ViewDirection;

// --- The test components

static Tqrv_CAD_Objects PrelozSoucastku(const TKnihovnaElementu &AKnihovna, const QString &ANazev)
{
    TPopisAnalyza Analyza(&AKnihovna);
    Analyza.SetColor(clBlack, clWhite, clSilver);
    Tqrv_CAD_Objects Objekty;
    EXPECT_TRUE(Analyza.Analyzuj({.Nazev = ANazev}, Objekty))
        << ANazev.toStdString() << ": " << Analyza.GetError().TextChyba().toStdString();
    return Objekty;
}

static QImage NakresliSoucastky(const TKnihovnaElementu &AKnihovna, int ADPI)
{
    std::vector<Tqrv_CAD_Objects> Sloupce;
    for (const char *Nazev : {"SKRIN", "MRIZ", "JEDNOTKA", "PLOCHY", "TELESA", "POPISY", "VZHLED"})
        Sloupce.push_back(PrelozSoucastku(AKnihovna, Nazev));
    const TVzornik Vzornik(std::move(Sloupce));
    QImage Image(Vzornik.DejVelikost(ADPI), QImage::Format_RGB32);
    Image.fill(Qt::white);
    Vzornik.Nakresli(Image, ADPI);
    return Image;
}

TEST(ElementLanguage, TestComponents)
{
    TKnihovnaElementu Knihovna;
    ASSERT_TRUE(Knihovna.NactiSouborZdrojovychTextu(SAMPLES "Soucastky.txt"));
    EXPECT_EQ(Knihovna.ProvedKontroluVsechElementu(), QStringList());

    std::future<QImage> Jinde =
        std::async(std::launch::async, [&] { return NakresliSoucastky(Knihovna, 96); });
    const QImage Tady = NakresliSoucastky(Knihovna, 96); // at the same time
    EXPECT_EQ(Jinde.get(), Tady);

    // To be looked at.
    const QString Folder = qEnvironmentVariable("PICTURES");
    if (!Folder.isEmpty()) {
        EXPECT_TRUE(NakresliSoucastky(Knihovna, 192).save(Folder + "/ElementLanguage.png"));
    }
}
