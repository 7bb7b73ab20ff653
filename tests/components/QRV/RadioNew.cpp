/*
 * Checks the controls that hold one choice out of several: radio buttons in a panel or a group
 * box, the radio group with its keys, and the shape that frames a section. The same choice can be
 * read and set by position, by Tag and by TagString, and the tests compare these ways with each
 * other. A choice made by code must not count as a click of the user. The height a panel needs for
 * its children is checked as well.
 */
#include "RadioNew.h"

#include "qrv_Forms.h"
#include "qrv_vcl_Panel.h"
#include "qrv_vcl_Shape.h"
#include "UserInput.h"

#include <gtest/gtest.h>
#include <QLabel>
#include <QLineEdit>
#include <QTest>

namespace {

// The radio buttons stand between labels and edits, so an index that counted children instead of
// radio buttons would come out wrong.
template<class T>
struct TFVyber : Tqrv_Form {
    TFVyber()
    {
        auto *Layout = new QVBoxLayout(Container = new T);
        for (int i = 0; i < 3; ++i) {
            Layout->addWidget(new QLabel("Směr"));
            Layout->addWidget(Radio[i] = new Tqrv_vcl_RadioButton);
            Layout->addWidget(new QLineEdit);
            Radio[i]->setText(QStringList{"levý", "pravý", "horní"}[i]);
            // The tags are 0, 10 and 20, so that a tag is not mistaken for a position, save for
            // the first.
            Radio[i]->Tag = 10 * i;
            Radio[i]->TagString = QStringList{"L", "P", "H"}[i];
            Radio[i]->OnUserClick = [this] { ++Clicks; };
        }
        Okno->addWidget(Container, 0, 0);
    }

    T *Container;
    Tqrv_vcl_RadioButton *Radio[3];
    int Clicks = 0;
};

} // namespace

// The panel and the group box name their getter and setter differently, so these come in as member
// pointers. The tag methods have the same names in both.
template<class T>
static void TestSelections(int (T::*AGet)() const, void (T::*ASet)(int))
{
    const auto F = Tqrv_Form::Create<TFVyber<T>>();
    Show(*F);
    T &Container = *F->Container;
    const auto Expect = [&](int AIndex) {
        EXPECT_EQ((Container.*AGet)(), AIndex);
        EXPECT_EQ(Container.GetTagRadioItemIndex(), AIndex < 0 ? -1 : 10 * AIndex);
        // The list is shifted by one to give "" for no choice: -1 reads entry 0, and position 2
        // reads entry 3, "H".
        EXPECT_EQ(Container.GetTagStringRadioItemIndex(), QStringList({"", "L", "P", "H"})[AIndex + 1]);
    };
    Expect(-1);
    (Container.*ASet)(2);
    Expect(2);
    Container.SetTagRadioItemIndex(10);
    Expect(1);
    Container.SetTagStringRadioItemIndex("L");
    Expect(0);
    // No button has the tag 7, so the choice is cleared and the old one does not stay.
    Container.SetTagRadioItemIndex(7);
    Expect(-1);
    (Container.*ASet)(0);
    // Position 0 was chosen just before, so there is something to clear. Case counts: "l" is not
    // "L".
    Container.SetTagStringRadioItemIndex("l");
    Expect(-1);
    EXPECT_EQ(F->Clicks, 0);

    Click(*F->Radio[1], QPoint(25, F->Radio[1]->height() / 2)); // on the caption
    Expect(1);
    EXPECT_EQ(F->Clicks, 1);
    // The arrow key moves the choice on and counts as a click of the user.
    Press(*F, Qt::Key_Down);
    Expect(2);
    EXPECT_EQ(F->Clicks, 2);
    // Neither the mouse nor click() may report a choice that does not change.
    Click(*F->Radio[2]); // chosen already
    F->Radio[2]->click();
    EXPECT_EQ(F->Clicks, 2);
}

TEST(Radio, SelectionsByPlaceTagAndText)
{
    TestSelections(&Tqrv_vcl_Panel::GetRadioItemIndex, &Tqrv_vcl_Panel::SetRadioItemIndex);
    TestSelections(&Tqrv_GroupBox::GetItemIndex, &Tqrv_GroupBox::SetItemIndex);
}

// The keys 5, 7 and "O" are unlike the positions 0 to 2, which shows a mix-up of the two. A key
// that is not there, as 6, leaves nothing chosen.
TEST(Radio, AGroupFindsItsItemsByKey)
{
    struct TF : Tqrv_Form {
        TF()
        {
            Okno->addWidget(Group = new Tqrv_vcl_RadioGroup, 0, 0);
            Group->OnUserClick = [this] { ++Clicks; };
            Group->AddIndexed("přívod", 5);
            Group->AddIndexed("odvod", 7);
            Group->AddIndexed("obojí", "O");
        }
        Tqrv_vcl_RadioGroup *Group;
        int Clicks = 0;
    };
    const auto F = Tqrv_Form::Create<TF>();
    Show(*F);
    F->Group->SetIndexedItemIndex(7);
    EXPECT_EQ(F->Group->GetItemIndex(), 1);
    // A language writes the items anew; the keys stay.
    FindTextProperty(F->Group, "Items")->Set(1, "exhaust");
    EXPECT_EQ(F->Group->GetIndexedItemIndex(), 7);
    F->Group->SetStringIndexedItemIndex("O");
    EXPECT_EQ(F->Group->GetItemIndex(), 2);
    EXPECT_EQ(F->Group->GetStringIndexedItemIndex(), "O");
    F->Group->SetIndexedItemIndex(6);
    EXPECT_EQ(F->Group->GetItemIndex(), -1);
    EXPECT_EQ(F->Clicks, 0);
    // findChild returns the first button, "přívod", which has the key 5.
    Click(*F->Group->findChild<QRadioButton *>());
    EXPECT_EQ(F->Group->GetIndexedItemIndex(), 5);
    EXPECT_EQ(F->Clicks, 1);
}

TEST(Radio, APanelReachesDownToItsLowestControl)
{
    Tqrv_vcl_Panel Panel;
    // The children are declared after the panel and so are destroyed before it; otherwise the
    // panel would delete objects that live on the stack.
    QWidget Upper(&Panel), Lower(&Panel), Hidden(&Panel);
    Upper.setGeometry(0, 0, 50, 60);
    Lower.setGeometry(0, 80, 50, 40);
    Hidden.setGeometry(0, 200, 50, 40);
    Hidden.hide();
    Panel.SetNeededHeight(4);
    // Lower ends at 80 + 40 = 120, and the 4 is added to that. Hidden would reach 240 but does not
    // count. The panel itself is never shown, so isVisible() would be false for Upper and Lower
    // too and cannot decide this.
    EXPECT_EQ(Panel.height(), 124);
    Upper.hide();
    Lower.hide();
    Panel.SetNeededHeight(4);
    // With no child left the 4 is dropped as well.
    EXPECT_EQ(Panel.height(), 0);
}

TEST(Radio, TheShapeFramesTheChosenSection)
{
    // Tag and TagString come from Tqrv_Component; a plain QWidget has neither.
    struct TSekce : QWidget, Tqrv_Component {
        using QWidget::QWidget;
    };
    QWidget Window;
    TSekce A(&Window), B(&Window), C(&Window);
    A.setGeometry(10, 10, 40, 30);
    B.setGeometry(60, 10, 30, 30);
    C.setGeometry(100, 10, 30, 30);
    A.Tag = B.Tag = 4;
    C.TagString = "C";
    Tqrv_vcl_Shape Shape;
    Shape.setParent(&Window);
    Show(Window);

    Shape.SetTagRadioItemIndex(4);
    // A and B share the tag 4, and together they cover x from 10 to 90 and y from 10 to 40, that
    // is 80 by 30. The frame starts one pixel before that and is 3 larger each way.
    EXPECT_EQ(Shape.geometry(), QRect(9, 9, 83, 33));
    A.move(10, 20);
    // The frame follows the moved section without a new call: A now ends at 50, so the height
    // grows by 10.
    EXPECT_EQ(Shape.geometry(), QRect(9, 9, 83, 43));
    Shape.SetTagRadioItemIndex(5);
    // An unknown number leaves the frame where it was, whereas an unknown or empty text hides it,
    // as the end of the test shows.
    EXPECT_EQ(Shape.geometry(), QRect(9, 9, 83, 43));

    Shape.TagString = "C"; // its own does not count
    Shape.SetTagStringRadioItemIndex("C");
    EXPECT_TRUE(Shape.isVisible());
    EXPECT_EQ(Shape.geometry(), QRect(99, 9, 33, 33));
    QString Events;
    Shape.OnClick = [&] { Events += "click "; };
    Shape.OnDblClick = [&] { Events += "double "; };
    Click(Shape);
    QTest::mouseDClick(Window.windowHandle(), Qt::LeftButton, {}, Shape.geometry().center());
    // The double click brings a click of its own first, hence two clicks before "double".
    EXPECT_EQ(Events, "click click double ");
    for (const char *TagString : {"D", ""}) {
        Shape.SetTagStringRadioItemIndex("C");
        Shape.SetTagStringRadioItemIndex(TagString);
        EXPECT_FALSE(Shape.isVisible());
    }
}
