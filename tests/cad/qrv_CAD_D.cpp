/*
 * Shows the drawing widget in a real window, beside a title label and a button, and saves pictures
 * of it in two views. Constructing TOkno sets the look and the view names, links the label, fills
 * the drawing, then shows and paints the window, so a test starts from a finished picture. The
 * test then changes the view through the widget and checks that the linked label follows.
 */
#include "qrv_CAD_D.h"

#include "Drag.h"
#include "Sestava.h"
#include "TestMain.h"

#include <gtest/gtest.h>
#include <QApplication>
#include <QLabel>
#include <QPushButton>
#include <QTest>

using enum Tqrv_CAD_ViewDirection;

namespace {

// A window with the drawing, its title and a tool button. The user's input goes to the window, as from the
// desktop.
class TOkno : public QWidget {
public:
    TOkno()
    {
        resize(900, 560);
        Nazev->setGeometry(10, 5, 300, 20);
        Tlacitko->setGeometry(780, 5, 110, 25);
        Nakres->setGeometry(0, 35, 900, 520);
        Nakres->setObjectName("Nakres");
        Nakres->SetVzhled({.BarvaPodklad = clWhite,
                           .BarvaRamecku = RGB(160, 160, 160),
                           .SirkaRamecku = 1,
                           .NazevPohleduX = 8,
                           .NazevPohleduY = 6,
                           .FontNadpisu = {.Size = 10},
                           .FontTextu = {.Name = "Arial", .Size = 8}});
        Nakres->NastavNazevPohledu(_qrv_ViewFront, "Pohled zepředu");
        Nakres->NastavNazevPohledu(_qrv_ViewAxonometry, "Perspektiva");
        Nakres->SetTextKomponenta(Nazev);
        NaplnSestavu(*Nakres);
        show();
        // show() only asks for the window; without this wait a picture could be taken, or input
        // sent, before the window is on the screen.
        EXPECT_TRUE(QTest::qWaitForWindowExposed(this));
        Nakres->repaint();
    }

    // Where the middle of a chamber lies in the window.
    QPoint Komora(int I) const { return Nakres->mapTo(this, QPoint(1, 1)) + Nakres->NajdiPoint(-1, I)->GBod; }
    void Stiskni(const QPoint &AMisto) { QTest::mousePress(windowHandle(), Qt::LeftButton, {}, AMisto); }
    void Posun(const QPoint &AMisto) { QTest::mouseMove(windowHandle(), AMisto); }
    void Pust(const QPoint &AMisto) { QTest::mouseRelease(windowHandle(), Qt::LeftButton, {}, AMisto); }
    void Klikni(const QPoint &AMisto)
    {
        Stiskni(AMisto);
        Pust(AMisto);
    }

    // The window is the parent of all three and deletes them with itself. They are made before the
    // constructor's body runs, which already uses them.
    QLabel *Nazev = new QLabel(this);
    QPushButton *Tlacitko = new QPushButton("Ohřívač", this);
    TCAD_D *Nakres = new TCAD_D(this);
};

} // namespace

TEST(CAD_D, LooksRight)
{
    TOkno Okno;
    EXPECT_EQ(Okno.Nakres->ErrorElementName(), "");
    // No view has been set yet, so a new drawing must start in the front view with its name
    // already in the label.
    EXPECT_EQ(Okno.Nazev->text(), "Pohled zepředu");
    SavePicture(Okno, "Nakres");
    Okno.Nakres->SetPohled(_qrv_ViewAxonometry);
    Okno.Nakres->SetVisibleScrollBarX(true);
    Okno.Nakres->SetVisibleScrollBarY(true);
    EXPECT_EQ(Okno.Nazev->text(), "Perspektiva");
    SavePicture(Okno, "NakresPosuvniky");
}
