/*
 * Follows one radial fan through its life: it is added through three dialogs, changed by a double
 * click in the drawing, saved and loaded again. Postupne plays the user in the dialogs, which open
 * one after the other inside the blocking call of PridejNoveZarizeni.
 */
#include "_Ventilator_KV.h"
#include "_ZarizeniVelikost.h"
#include "_ZarizeniZadani.h"
#include "FrameAkce.h"
#include "FrameKonstrukce.h"
#include "Hlavni.h"
#include "Instalace.h"
#include "KonstrukcniPlocha.h"
#include "qrv_CAD_D.h"
#include "qrv_vcl_Edit.h"
#include "RadioNew.h"
#include "Rady.h"
#include "TestMain.h"
#include "UpravyZarizeni.h"
#include "UserInput.h"
#include "VzorAkce.h"

#include <QTest>

using NoveVentilatory = Instalace;

// Lets the user act in each of these windows, one after the other.
template<class TOkno, class... TDalsi>
static void Postupne(const std::function<void(TOkno &)> &AUzivatel,
                     const std::function<void(TDalsi &)> &...ADalsi)
{
    // The timer fires after this function has returned, so the handlers are captured by copy;
    // references to the arguments would dangle.
    QTimer::singleShot(1, [=] {
        auto *Okno = dynamic_cast<TOkno *>(QApplication::activeModalWidget());
        if (!Okno || !BecomesActive(*Okno)) // the one before is still closing
            return Postupne<TOkno, TDalsi...>(AUzivatel, ADalsi...);
        // The wait for the next window starts before the user acts, as the action may open that
        // window and not return until it is closed.
        if constexpr (sizeof...(TDalsi) > 0)
            Postupne<TDalsi...>(ADalsi...);
        AUzivatel(*Okno);
    });
}

TEST_F(NoveVentilatory, AUserAddsARadialFanAndEditsItInTheDrawing)
{
    Spust([&](TFHlavni &F) {
        F.resize(1200, 700);
        // The drawings come from beside the test program, not from the installation made for the
        // test.
        Kontext().DXFPath = QCoreApplication::applicationDirPath() + "/Data/DXF/";
        F.VymenAkci(VzorAkce(1));
        Postupne<TFZarizeniZadani, TFZarizeniVelikost, TFVentilatorKV>(
            [](TFZarizeniZadani &ADialog) {
                Type(ADialog, "V 1");
                // Aimed at the round mark at the left end, because the middle of a wide radio
                // button may be empty space.
                Click(*ADialog.RadioOdvod, {8, ADialog.RadioOdvod->height() / 2});
                ADialog.Odvod.EditPrutok->setFocus();
                Type(ADialog, "1500");
                Press(ADialog, Qt::Key_Return);
            },
            [](TFZarizeniVelikost &ADialog) {
                Click(*ADialog.RadioKVS_KVT, {8, ADialog.RadioKVS_KVT->height() / 2});
                Press(ADialog, Qt::Key_Return);
            },
            [](TFVentilatorKV &ADialog) {
                EXPECT_EQ(ADialog.EditPozadovanyPrutokVzduchu->GetValueInteger(), 1500);
                // Cancelling this last dialog does not take the fan back: PridejNoveZarizeni still
                // returns true and the fan is active.
                Press(ADialog, Qt::Key_Escape);
            });
        EXPECT_TRUE(PridejNoveZarizeni(F));
        auto *Ventilator = dynamic_cast<TVentilatorKV *>(F.AktivniZarizeni);
        ASSERT_TRUE(Ventilator);
        EXPECT_FALSE(Ventilator->Privod);
        EXPECT_FALSE(Ventilator->TypID.isEmpty());
        EXPECT_GT(Ventilator->CenaCelkem, 0);

        F.ZobrazStranku(F.PageAkce);
        F.PageAkce->findChild<QAction *>("Zobrazitkonstrukci1")->trigger();
        ASSERT_TRUE(F.PageZarizeniKonstrukce->isVisible());
        TCAD_D &Plocha = *F.PageZarizeniKonstrukce->Plocha->KonstrukcniPlocha;
        // The page has to be painted before a place in it can be converted to pixels, since the
        // scale is set by painting.
        QCoreApplication::processEvents();
        const auto Bod = Plocha.UrciSouradnicePlochy({-60, 10, 0}); // inside the fan, between its lines
        // The double click is sent to the main window, so the point is needed in its coordinates.
        const QPoint Misto = Plocha.mapTo(&F, QPoint(int(Bod.X), int(Bod.Y)));
        SavePicture(F, "Konstrukce_ventilator");
        const QString Typ = Ventilator->TypID;
        WhenOpen<TFVentilatorKV>([](TFVentilatorKV &ADialog) {
            Click(*ADialog.PanelVentilatorRada->findChild<QRadioButton *>("RadioVentilatorTypKVT"), {8, 8});
            Press(ADialog, Qt::Key_Return);
        });
        QTest::mouseDClick(F.windowHandle(), Qt::LeftButton, {}, Misto);
        QCoreApplication::processEvents();
        EXPECT_EQ(Ventilator->Rada, _radaKVT);
        EXPECT_NE(Ventilator->TypID, Typ);

        TWriter W;
        ASSERT_TRUE(Kontext().AktualniAkce->Save(W, {}));
        TReader R(W.Bytes());
        const auto Nactena = Create<TAkce>();
        ASSERT_TRUE(Nactena->Load(R));
        const auto *Nacteny = dynamic_cast<TVentilatorKV *>(Nactena->DejZarizeni(2));
        ASSERT_TRUE(Nacteny);
        // Both fans are written out again. Equal bytes mean that loading has neither lost nor
        // altered anything that Save writes.
        TWriter Puvodni, Znovu;
        EXPECT_TRUE(Ventilator->Save(Puvodni) && Nacteny->Save(Znovu));
        EXPECT_EQ(Puvodni.Bytes(), Znovu.Bytes());
        Kontext().AktualniAkce->SetUlozeno(true); // or the end would ask for a file
    });
}
