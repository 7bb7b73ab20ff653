/*
 * Checks a drawing component in a window of its own: mouse and keys go to the window, and the
 * calls of the handlers, the layout and the pictures are examined. The drag tests write the
 * handlers' calls as words into Udalosti, so that one comparison covers both what was called and
 * in what order. The drag, the override cursor, the clipboard and FrameworkUser are shared by the
 * whole program, so a test has to end its drags and reset the flag for those that follow.
 */
#include "qrv_CAD_D.h"

#include "_MemoMsg.h"
#include "Drag.h"
#include "Sestava.h"
#include "TestMain.h"
#include "UserInput.h"

#include <gtest/gtest.h>
#include <QApplication>
#include <QClipboard>
#include <QFileDialog>
#include <QLabel>
#include <QLineEdit>
#include <QPushButton>
#include <QTest>

using enum Tqrv_CAD_ViewDirection;

namespace {

// A window with the drawing, its title and a tool button. The user's input goes to the window, as from the
// desktop.
class TOknoVykresu : public QWidget {
public:
    TOknoVykresu()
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
        EXPECT_TRUE(QTest::qWaitForWindowExposed(this));
        // Paints at once instead of from the event loop, so a test starts with a finished drawing.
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

    // The window is their parent and deletes them. They exist before the constructor's body, which
    // places them.
    QLabel *Nazev = new QLabel(this);
    QPushButton *Tlacitko = new QPushButton("Ohřívač", this);
    TCAD_D *Nakres = new TCAD_D(this);
};

} // namespace

TEST(CAD_D, LooksRight)
{
    TOknoVykresu Okno;
    EXPECT_EQ(Okno.Nakres->ErrorElementName(), "");
    // The label given to SetTextKomponenta shows the name of the current view and changes with
    // SetPohled.
    EXPECT_EQ(Okno.Nazev->text(), "Pohled zepředu");
    SavePicture(Okno, "Nakres");
    Okno.Nakres->SetPohled(_qrv_ViewAxonometry);
    Okno.Nakres->SetVisibleScrollBarX(true);
    Okno.Nakres->SetVisibleScrollBarY(true);
    EXPECT_EQ(Okno.Nazev->text(), "Perspektiva");
    SavePicture(Okno, "NakresPosuvniky");
}

TEST(CAD_D, KeepsItsPartsInPlace)
{
    TCAD_D Nakres;
    Nakres.resize(300, 200);
    TNakresVzhled Vzhled = Nakres.Vzhled();
    // The frame takes 3 pixels on each side: 300 - 6 = 294 and 200 - 6 = 194. The bar takes 16
    // more, leaving 278, and starts at 3 + 278 = 281.
    Vzhled.SirkaRamecku = 3;
    Nakres.SetVzhled(Vzhled);
    EXPECT_EQ(Nakres.PaintInfo().Width, 294);
    EXPECT_EQ(Nakres.PaintInfo().Height, 194);
    Nakres.SetVisibleScrollBarY(true);
    EXPECT_EQ(Nakres.PaintInfo().Width, 278);
    EXPECT_EQ(Nakres.ScrollBarY().geometry(), QRect(281, 3, 16, 194));
}

TEST(CAD_D, FitsTheDrawingWhenSized)
{
    TOknoVykresu Okno;
    const double Meritko = Okno.Nakres->PaintInfo().Umisteni.Meritko;
    Okno.Nakres->resize(450, 300);
    Okno.Nakres->repaint();
    // The width falls to a half and the height from 520 to 300, about 1.7 times, so the scale must
    // fall by more than 1.5 whichever of them limits it.
    EXPECT_LT(Okno.Nakres->PaintInfo().Umisteni.Meritko, Meritko / 1.5);
}

// A handler that lets events go on can lead back into the painting.
TEST(CAD_D, PaintsAgainAfterANestedPainting)
{
    TOknoVykresu Okno;
    int Zacatku = 0;
    int Koncu = 0;
    Okno.Nakres->OnBeforePaint = [&] {
        // Only the first call paints from within, otherwise a handler called again would go on
        // without end.
        if (++Zacatku == 1)
            Okno.Nakres->grab();
    };
    Okno.Nakres->OnAfterPaint = [&] { ++Koncu; };
    Okno.Nakres->repaint();
    // The nested painting does not reach the handler. It is made up for later, so two paintings
    // finish in all, and the short wait shows that no further one follows.
    EXPECT_EQ(Zacatku, 1);
    EXPECT_TRUE(QTest::qWaitFor([&] { return Koncu == 2; }));
    QTest::qWait(20);
    EXPECT_EQ(Koncu, 2);
}

TEST(CAD_D, TellsOfTheMouse)
{
    TOknoVykresu Okno;
    QStringList Udalosti;
    const auto Zapis = [&](const char *ANazev) {
        // The name is copied, since the handler is called after Zapis has returned; the list is
        // the test's own.
        return [&Udalosti, ANazev](const QMouseEvent &AEvent) {
            Udalosti += QString("%1 %2,%3").arg(ANazev).arg(AEvent.pos().x()).arg(AEvent.pos().y());
        };
    };
    Okno.Nakres->OnMouseDown = Zapis("down");
    Okno.Nakres->OnMouseMove = Zapis("move");
    Okno.Nakres->OnMouseUp = Zapis("up");
    Okno.Nakres->OnClick = [&] { Udalosti += "click"; };
    Okno.Posun({101, 136}); // without a button; the frame is a pixel wide
    Okno.Klikni({101, 136});
    // The drawing begins 35 pixels down and its frame takes one more on each side, so 101,136 in
    // the window becomes 100,100. The click is told before the release.
    EXPECT_EQ(Udalosti.join("; "), "move 100,100; down 100,100; click; up 100,100");
    // Komora answers in the window's coordinates. Subtracting the inner corner gives those of the
    // drawing, which UrciElementScenyID takes.
    const QPoint Ohrivac = Okno.Komora(2) - Okno.Nakres->mapTo(&Okno, QPoint(1, 1));
    EXPECT_EQ(Okno.Nakres->UrciElementScenyID(Ohrivac.x(), Ohrivac.y()), 2);
}

TEST(CAD_D, ShowsParametersToDevelopersAlone)
{
    TOknoVykresu Okno;
    Okno.Nakres->ShowDebugInfoOnClick = true;
    QGuiApplication::clipboard()->clear();
    for (const bool Vyvojar : {false, true}) {
        FrameworkUser = Vyvojar;
        // No window is awaited in the first pass, where the clipboard, cleared above, must stay
        // empty.
        if (Vyvojar)
            WhenOpen<TFMemoMessage>([](TFMemoMessage &AOkno) {
                SavePicture(AOkno, "VlastnostiElementu");
                Press(AOkno, Qt::Key_Return);
            });
        Okno.Klikni(Okno.Komora(2));
        EXPECT_EQ(QGuiApplication::clipboard()->text().startsWith("TQuadrAngleD\nSKRIN\nX,Y,Z\t500\t0\t0\n"),
                  Vyvojar);
    }

    // The editor's program is asked for once. The marker file would make a developer of whoever starts next.
    Okno.Nakres->ShowDebugInfoOnClick = false;
    Okno.Nakres->ShowElementInEditorOnClick = true;
    // Set once for two clicks: a second question would find nobody to answer it.
    WhenOpen<QFileDialog>([](QFileDialog &ADialog) {
        ADialog.findChild<QLineEdit *>()->setText("/bin/true");
        // QFileDialog makes accept protected, so it is called through the base class, where it is
        // public.
        static_cast<QDialog &>(ADialog).accept();
    });
    Okno.Klikni(Okno.Komora(2));
    Okno.Klikni(Okno.Komora(2));
    EXPECT_FALSE(QFile::remove(FrameworkUserFileName()));
    // The flag is global and would otherwise stay on for the tests that follow.
    FrameworkUser = false;
}

// --- Drags. The fan takes what is dropped, the filter refuses it.

namespace {

class TTahani : public testing::Test {
protected:
    TTahani()
    {
        Okno.Nakres->OnDragOver = [this](QWidget &, const QPoint &AMisto, bool &OAccept) {
            OAccept = Okno.Nakres->UrciElementScenyID(AMisto.x(), AMisto.y()) == 3;
        };
        Okno.Nakres->OnDragDrop = [this](QWidget &ASource, const QPoint &AMisto) {
            Udalosti += &ASource == Okno.Nakres ? "chamber" : "button";
            Udalosti += QString::number(Okno.Nakres->UrciElementScenyID(AMisto.x(), AMisto.y()));
        };
        Okno.Nakres->OnEndDrag = [this] { Udalosti += "end"; };
        Okno.Nakres->OnMouseDown = [this](const QMouseEvent &) { Udalosti += "down"; };
        Okno.Nakres->OnMouseUp = [this](const QMouseEvent &) { Udalosti += "up"; };
        Okno.Nakres->OnClick = [this] { Udalosti += "click"; };
        // The press alone starts nothing; the drag begins with the first move while the left
        // button is down.
        Okno.Nakres->OnMouseMove = [this](const QMouseEvent &AEvent) {
            if (AEvent.buttons() == Qt::LeftButton)
                Okno.Nakres->BeginDrag();
        };
        // This drag starts when the button has already been released, so it lasts until the next
        // click instead of the next release.
        QObject::connect(Okno.Tlacitko, &QPushButton::clicked, Okno.Tlacitko,
                         [this] { BeginDrag(*Okno.Tlacitko); });
    }
    // Runs before the window is destroyed, so a drag that the test has left open is still found.
    ~TTahani() override { EXPECT_FALSE(IsDragging()); }

    std::string DejUdalosti()
    {
        // A drop can come from the event queue after the mouse call has returned, so the queue is
        // emptied before the list is read.
        QCoreApplication::processEvents();
        return std::exchange(Udalosti, {}).join(' ').toStdString();
    }

    TOknoVykresu Okno;
    QStringList Udalosti;
};

} // namespace

TEST_F(TTahani, WithTheButtonDown)
{
    // Over the filter just the end is told. In neither case do "click" and "up" appear, as the
    // release belongs to the drag.
    for (const auto &[Cil, Ocekavane] : {std::pair(3, "down chamber 3 end"), {1, "down end"}}) {
        Okno.Stiskni(Okno.Komora(2));
        Okno.Posun(Okno.Komora(2) + QPoint(9, 0));
        EXPECT_TRUE(IsDragging());
        // The drag starts over chamber 2, which accepts nothing, so the cursor forbids the drop
        // until the fan is reached.
        EXPECT_EQ(QGuiApplication::overrideCursor()->shape(), Qt::ForbiddenCursor);
        Okno.Posun(Okno.Komora(Cil));
        EXPECT_EQ(QGuiApplication::overrideCursor()->shape(),
                  Cil == 3 ? Qt::DragMoveCursor : Qt::ForbiddenCursor);
        Okno.Pust(Okno.Komora(Cil));
        EXPECT_EQ(DejUdalosti(), Ocekavane);
    }
    Okno.Klikni(Okno.Komora(1)); // the mouse is free again
    EXPECT_EQ(DejUdalosti(), "down click up");
}

TEST_F(TTahani, FromAToolButtonToTheNextClick)
{
    const QPoint Tlacitko = Okno.Tlacitko->geometry().center();
    Okno.Klikni(Tlacitko);
    EXPECT_TRUE(IsDragging());
    Okno.Posun(Okno.Komora(3));
    Okno.Klikni(Okno.Komora(3)); // selects nothing
    // "end" is missing because the source is the button, not the drawing, and the click that drops
    // is not told as "down".
    EXPECT_EQ(DejUdalosti(), "button 3");

    Okno.Klikni(Tlacitko);
    // The click ends the first drag and starts another. The label below takes nothing, so the
    // click on it just ends the drag.
    Okno.Klikni(Tlacitko); // another tool
    EXPECT_TRUE(IsDragging());
    Okno.Klikni(Okno.Nazev->geometry().center());
    EXPECT_FALSE(IsDragging());

    // The second click of a double one comes before the drop. It would open the window of a chamber.
    Okno.Klikni(Tlacitko);
    Okno.Stiskni(Okno.Komora(3));
    for (const QEvent::Type Typ : {QEvent::MouseButtonRelease, QEvent::MouseButtonPress}) {
        const QPointF Misto = Okno.Komora(3);
        QMouseEvent Event(Typ, Misto, Okno.mapToGlobal(Misto), Qt::LeftButton, Qt::NoButton, Qt::NoModifier);
        // Sent directly, so the queue does not run between the two and the drop is still waiting
        // when the second press comes. That press must not appear as "down".
        QCoreApplication::sendEvent(Okno.windowHandle(), &Event);
    }
    EXPECT_EQ(DejUdalosti(), "button 3");
    Okno.Pust(Okno.Komora(3));

    // A drop may open a window, which needs the mouse.
    Okno.Nakres->OnDragDrop = [&](QWidget &, const QPoint &) {
        // The drag, its cursor and the mouse button must all be free by the time the handler runs.
        // It records nothing, so the list stays empty.
        EXPECT_FALSE(IsDragging());
        EXPECT_FALSE(QGuiApplication::overrideCursor());
        EXPECT_EQ(QGuiApplication::mouseButtons(), Qt::NoButton);
    };
    Okno.Klikni(Tlacitko);
    Okno.Klikni(Okno.Komora(3));
    EXPECT_EQ(DejUdalosti(), "");
}

TEST_F(TTahani, EscapeCancels)
{
    Okno.Stiskni(Okno.Komora(2));
    Okno.Posun(Okno.Komora(3));
    QTest::keyClick(Okno.windowHandle(), Qt::Key_Escape);
    EXPECT_EQ(DejUdalosti(), "down end");
    // With the drag cancelled the release goes to the drawing again, but it does not count as a
    // click.
    Okno.Pust(Okno.Komora(3));
    EXPECT_EQ(DejUdalosti(), "up");

    Okno.Klikni(Okno.Tlacitko->geometry().center());
    QTest::keyClick(Okno.windowHandle(), Qt::Key_Escape);
    // A cancelled tool leaves nothing behind: this click is an ordinary one and drops nothing.
    Okno.Klikni(Okno.Komora(3));
    EXPECT_EQ(DejUdalosti(), "down click up");
}
