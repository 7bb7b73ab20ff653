#include "OutputBMP.h"
#include "OutputFilePDF.h"
#include "TiskoveVystupy.h"
#include "VzorNabidky.h"

#include <gtest/gtest.h>
#include <QTemporaryDir>

namespace {

// Keeps every text of a document with its place.
class TZapis : public TOutputBMP {
public:
    struct TText {
        int Stranka;
        QRectF Misto; // mm
        QString Text;
        double Pismo;
    };
    std::vector<TText> Texty;

    QString Stranka(int AStranka = 0) const // 0 for all
    {
        QString Vysledek;
        for (const TText &T : Texty)
            if (AStranka == 0 || T.Stranka == AStranka)
                Vysledek += T.Text + '\n';
        return Vysledek;
    }

protected:
    TCanvas *FOpenPage() override { return &FNikam; }
    void FPrintTextPart(double AX, double AY, const QString &AText) override
    {
        const double Posun = FIsPrintingFooter ? ClientPaperHeight() : 0;
        Texty.push_back({Page(), QRectF(QPointF(AX, AY + Posun), GetTextPrintedWidthHeight(AText)), AText,
                         OutputFont().Size});
    }

private:
    TCanvas FNikam;
};

class Dokumenty : public testing::Test {
protected:
    // PICTURES=/tmp saves it too.
    std::unique_ptr<TZapis> Tiskni(const QString &ANazev, const TTiskProc &ATisk)
    {
        const QString Slozka = qEnvironmentVariable("PICTURES");
        TOutputBMP Pocitani;
        ATisk(Pocitani);
        if (!Slozka.isEmpty()) {
            TOutputFilePDF PDF;
            PDF.FileNames = {Slozka + '/' + ANazev + ".pdf"};
            PDF.SetPageCounts(Pocitani.PageCounts());
            ATisk(PDF);
            EXPECT_FALSE(PDF.Error);
        }
        auto Zapis = std::make_unique<TZapis>();
        Zapis->SetPageCounts(Pocitani.PageCounts());
        ATisk(*Zapis);
        return Zapis;
    }

    TVzorNabidky Vzor;
};

} // namespace

TEST_F(Dokumenty, LookAtThem)
{
    for (const char *Jazyk : {"CZ", "EN"}) {
        GlobalLangVersions().SetVersion(Jazyk);
        const auto Akce = Vzor.Nabidka();
        EXPECT_TRUE(Vzor.Uplna);
        TObsahAkce Vse;
        Vse.Specifikace = {.VcetneRabatu = true, .VcetneParametru = true, .VcetneDetailu = true};
        Vse.Zarizeni.Nakres = {.Pudorys = true, .Bokorys = true, .KotyKomor = true};
        const QString J = QString("_") + Jazyk;
        Tiskni("Akce" + J, TiskAkce(*Akce, {}));
        Tiskni("AkceVse" + J, TiskAkce(*Akce, Vse));
        Tiskni("Specifikace" + J, TiskZarizeniSpecifikace(*Akce, 1, {.VcetneRabatu = true}));
        Tiskni("Stitek" + J, TiskStitkuJednotky(*Akce, 1));
        Tiskni("Nakres" + J, TiskRozmerovyNakres(*Akce, 1, {}));
    }
}
