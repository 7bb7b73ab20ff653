/*
 * Drives the export of a unit to a DXF drawing, its preview and the form of its coefficients
 * through the main window. Otevri builds the unit for all tests but that of the fan, which makes
 * its own project. A window's handler is registered before the command that opens it, and that of
 * a file dialog inside the handler of the form whose button opens it. The drawing is then read or
 * removed, which shows whether it was written.
 */
#include "ExportDXF.h"

#include "_DXF_ExportObsah.h"
#include "_NahledZarizeni.h"
#include "_VypoctoveKoeficienty.h"
#include "Files.h"
#include "Hlavni.h"
#include "Instalace.h"
#include "qrv_CAD_D.h"
#include "qrv_vcl_Check.h"
#include "qrv_vcl_Edit.h"
#include "RadioNew.h"
#include "TestMain.h"
#include "UserInput.h"
#include "Ventilatory_KV.h"
#include "VzorAkce.h"

#include <QFileDialog>
#include <QTest>

class ExportDXF : public Instalace {
protected:
    // A project with one device, whose unit gets a filter, a water cooler and a fan without their
    // dialogs. ZmenaAkce comes last, so that the window learns of the chambers put in behind its
    // back.
    static void Otevri(TFHlavni &F)
    {
        F.VymenAkci(VzorAkce(1));
        TJednotka &Jednotka = *F.AktivniJednotka;
        Jednotka.DejPracovniBod(true, false)->PrutokVzduchu = 3600;
        for (const TDruhElementu Druh : {_deFiltr, _deChladicVodni, _deVentilator})
            EXPECT_EQ(Jednotka.VlozKomoru(Druh, 0, Jednotka.DejAktivniKomoru(), _stP, /*ADialog=*/false),
                      TVysledekUpravy::Hotovo);
        F.ZmenaAkce();
    }
};

TEST_F(ExportDXF, AUnitGoesOutInSpaceAndFlat)
{
    Spust([&](TFHlavni &F) {
        Otevri(F);
        for (const bool Prostorovy : {true, false}) {
            const QString Vykres = Soubor(Prostorovy ? "3D" : "2D");
            WhenOpen<TFDXF_ExportObsah>([=](TFDXF_ExportObsah &E) {
                EXPECT_EQ(E.EditNazevBloku->text(), "VZT_1");
                EXPECT_FALSE(E.CheckPohledNarys->isVisible());
                if (!Prostorovy) {
                    Click(*E.RadioButtonNew2);
                    // Both views start ticked. With both off there is nothing to draw and ButOK is
                    // disabled; the second pair of clicks brings them back.
                    Click(*E.CheckPohledNarys);
                    Click(*E.CheckPohledPudorys);
                    EXPECT_FALSE(E.ButOK->isEnabled());
                    Click(*E.CheckPohledNarys);
                    Click(*E.CheckPohledPudorys);
                    Click(*E.CheckDetaily);
                    EXPECT_TRUE(E.EditHladinaDetaily->isReadOnly());
                    QTest::qWait(1700); // the preview follows
                }
                SavePicture(E, Prostorovy ? "ExportDXF_3D" : "ExportDXF_2D");
                WhenOpen<QFileDialog>([=](QFileDialog &ADialog) {
                    ADialog.findChild<QLineEdit *>()->setText(Vykres);
                    // QFileDialog makes done() protected, while that of QDialog is public; the
                    // call is virtual, so the file dialog still runs its own.
                    static_cast<QDialog &>(ADialog).done(QDialog::Accepted);
                });
                Click(*E.ButOK);
            });
            ExportDoDXF(F);
            QByteArray Obsah;
            ASSERT_TRUE(ReadWholeFile(Vykres + ".dxf", Obsah));
            EXPECT_GT(Obsah.count("\n"), 1000);
            // A DXF file ends with the word EOF, so a drawing cut short fails here.
            EXPECT_TRUE(Obsah.trimmed().endsWith("EOF"));
            EXPECT_TRUE(Obsah.contains("VZT_1"));
        }
        F.VymenAkci(nullptr);
    });
}

// The name of its drawing comes out of the project, which may come from anybody.
TEST_F(ExportDXF, AFanHandsOutNothingButItsDrawing)
{
    Zapis("Data/DXF/KVS.dxf", "EOF");
    // Seen from Data/DXF, ../../tajne.dxf is this very file, so the refusal below cannot come from
    // a missing one.
    Zapis("tajne.dxf", "heslo");
    Spust([&](TFHlavni &F) {
        F.VymenAkci(VzorAkce(0));
        auto Ventilator = Create<TVentilatorKV>(Kontext().AktualniAkce);
        Ventilator->Zaloz();
        F.NastavAktivniZarizeni(Kontext().AktualniAkce->PridejZarizeni(std::move(Ventilator)));
        for (const auto &[Nazev, Smi] : {std::pair{"KVS.dxf", true}, {"../../tajne.dxf", false}}) {
            F.AktivniZarizeni->DXF_FileName = Nazev;
            WhenOpen<TFDXF_ExportObsah>([&, Smi = Smi](TFDXF_ExportObsah &E) {
                VyberSoubor(Soubor("ven.dxf"));
                // A refusal is followed by a message. Its handler accepts any widget, so it starts
                // after 100 ms, to leave the file dialog to VyberSoubor.
                if (!Smi)
                    QTimer::singleShot(100, [] {
                        WhenOpen<QWidget>([](QWidget &AHlaseni) { Press(AHlaseni, Qt::Key_Escape); });
                    });
                Click(*E.ButOK);
            });
            ExportDoDXF(F);
            // remove() succeeds only for an existing file: it tells whether the drawing was
            // written and clears the place for the next round.
            EXPECT_EQ(QFile::remove(Soubor("ven.dxf")), Smi) << Nazev;
        }
        F.VymenAkci(nullptr);
    });
}

TEST_F(ExportDXF, ThePreviewDrawsTheUnit)
{
    Spust([&](TFHlavni &F) {
        F.setGeometry(800, 0, 1280, 700);
        Otevri(F);
        WhenOpen<TFNahledZarizeni>([](TFNahledZarizeni &N) {
            EXPECT_GT(N.KonstrukcniPlocha->DejPocetElementuSceny(), 3);
            SavePicture(N, "NahledZarizeni_konstrukce");
            Press(N, Qt::Key_Escape);
        });
        ZobrazNahledZarizeni(F.AktivniZarizeni);
        F.VymenAkci(nullptr);
    });
}

TEST_F(ExportDXF, CoefficientsCanBeTakenBack)
{
    Spust([&](TFHlavni &F) {
        Otevri(F);
        const double Puvodni = F.AktivniJednotka->KoeficientKOCHV;
        const auto Zmen = [&](Qt::Key AKlavesa) {
            WhenOpen<TFVypoctoveKoeficienty>([=](TFVypoctoveKoeficienty &K) {
                SavePicture(K, "VypoctoveKoeficienty");
                // 7.125 is exact in binary, so it can be compared with EXPECT_EQ after its way
                // through the edit.
                K.EditKOCHV->SetValueFloat(7.125);
                Press(K, AKlavesa);
            });
            EXPECT_TRUE(F.Prikazy.Proved("MenuItemVypoctoveKoeficienty"));
            return F.AktivniJednotka->KoeficientKOCHV;
        };
        EXPECT_EQ(Zmen(Qt::Key_Escape), Puvodni);
        EXPECT_EQ(Zmen(Qt::Key_Return), 7.125);
        EXPECT_TRUE(F.Prikazy.Proved("MenuItemZpetOperace"));
        EXPECT_EQ(F.AktivniJednotka->KoeficientKOCHV, Puvodni);
        F.VymenAkci(nullptr);
    });
}
