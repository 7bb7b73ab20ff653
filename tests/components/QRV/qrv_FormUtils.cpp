/*
 * Checks the helper functions for controls: stacking and hiding them, finding them by position,
 * tag or class, aligning their edges, and telling whether something is being edited. The tests
 * build small widget trees and compare the helpers' answers with coordinates worked out by hand.
 * Others cover the main form behind a static pointer, hints in a status bar and shortcuts of menu
 * items. Within a test the steps build on each other, since positions and hidden states left by
 * one are the start of the next.
 */
#include "qrv_FormUtils.h"

#include "qrv_Forms.h"
#include "qrv_Menu.h"
#include "qrv_vcl_Edit.h"
#include "UserInput.h"

#include <gtest/gtest.h>
#include <QApplication>
#include <QLineEdit>
#include <QStatusBar>
#include <QTest>

namespace {

// A widget that is also a Tqrv_Component, with an editing state that the test can switch.
struct TZkusebni : QWidget, Tqrv_Component {
    using QWidget::QWidget;
    bool IsEditing() const override { return Editing; }
    bool Editing = false;
};

} // namespace

TEST(FormUtils, StackControlsWhereNoLayoutDoes)
{
    QWidget Parent;
    QWidget Controls[3];
    for (QWidget &Control : Controls) {
        Control.setParent(&Parent);
        Control.resize(50, 21);
    }
    // Top runs along as the next free position: 10 + 21 = 31 after the first control, unchanged by
    // the hidden one, 31 + 21 = 52 after the third.
    int Top = 10;
    for (QWidget &Control : Controls)
        SetControlVisible(&Control, &Control != &Controls[1], &Top);
    EXPECT_EQ(Controls[0].y(), 10);
    EXPECT_TRUE(Controls[1].isHidden());
    EXPECT_FALSE(Controls[1].isEnabled());
    EXPECT_EQ(Controls[2].y(), 31);
    EXPECT_EQ(Top, 52);

    Parent.resize(100, 100);
    // Top grows by the gap and the height, 52 + 3 + 21 = 76, but the parent by the height alone,
    // 100 + 21 = 121. Hiding gives those 21 back.
    SetControlVisible(&Controls[1], true, &Top, {.Gap = 3, .AdjustParentHeight = true});
    EXPECT_EQ(Top, 76);
    EXPECT_EQ(Parent.size(), QSize(100, 121));
    SetControlVisible(&Controls[1], false, &Top, {.AdjustParentHeight = true});
    EXPECT_EQ(Parent.size(), QSize(100, 100));

    QVBoxLayout Layout(&Parent);
    for (QWidget &Control : Controls)
        Layout.addWidget(&Control);
    // Once the parent has a layout, positions are its business, so Top stays at 76.
    SetControlVisible(&Controls[1], true, &Top);
    EXPECT_EQ(Top, 76);
    for (QWidget &Control : Controls)
        Control.setParent(nullptr);
}

TEST(FormUtils, FindControls)
{
    QWidget Window;
    TZkusebni Panel(&Window), Nameless(&Window), Inner(&Panel);
    Window.resize(200, 100);
    Panel.setGeometry(10, 10, 100, 80);
    Nameless.setGeometry(120, 10, 50, 50);
    Inner.setGeometry(20, 20, 30, 30);
    Panel.setObjectName("Panel");
    Inner.setObjectName("Inner");
    // Two controls share the tag. The search below gives Nameless, a direct child of the window,
    // and not Inner, which lies one level deeper.
    Nameless.Tag = Inner.Tag = 7;
    Show(Window);
    const auto At = [&](int AX, int AY) {
        return FindControlAtPos(&Window, Window.mapToGlobal(QPoint(AX, AY)));
    };
    // Inner starts at 10 + 20 = 30 in the window, so (35, 35) is inside it and (15, 15) is still
    // Panel.
    EXPECT_EQ(At(35, 35), &Inner);
    EXPECT_EQ(At(15, 15), &Panel);
    // Nameless covers this point but has no object name, so the window behind it is the answer.
    EXPECT_EQ(At(130, 20), &Window);
    EXPECT_EQ(At(300, 20), nullptr);
    Inner.hide();
    EXPECT_EQ(At(35, 35), &Panel);

    EXPECT_EQ(FindControlByTag(&Window, 7), &Nameless);
    EXPECT_EQ(FindControlByTag(&Window, 8), nullptr);
    // The search begins with the control itself, not with its parent.
    EXPECT_EQ(FindParentOfClass<TZkusebni>(&Inner), &Inner);
    EXPECT_EQ(FindParentOfClass<TZkusebni>(&Window), nullptr);

    // The two have different parents, so the position is converted: Inner is at (30, 30) in the
    // window, plus the offset (1, 2).
    PlaceControlOverControl(&Inner, &Nameless, QPoint(1, 2));
    EXPECT_EQ(Nameless.pos(), QPoint(31, 32));
    // The right edge is left plus width, 140 + 50 = 190, one more than QRect::right() would give.
    SetControlRightAt(&Nameless, 190);
    SetControlBottomAt(&Nameless, 90);
    EXPECT_EQ(Nameless.geometry(), QRect(140, 40, 50, 50));
    EXPECT_EQ(GetControlRight(&Nameless), 190);
    EXPECT_EQ(GetControlBottom(nullptr), 0);

    EXPECT_FALSE(IsFormEditing(&Panel));
    Inner.Editing = true;
    // Any control of the form may ask: Inner is neither parent nor child of Nameless.
    EXPECT_TRUE(IsFormEditing(&Nameless));
    EXPECT_FALSE(HasActiveInPlaceEditor(&Nameless));
    EXPECT_TRUE(IsTextEditControl(&Inner));
    EXPECT_FALSE(IsTextEditControl(&Panel));
    const QLineEdit Edit;
    EXPECT_TRUE(IsTextEditControl(&Edit));
}

TEST(FormUtils, ReadOnlyEditsShowNoValue)
{
    Tqrv_vcl_Edit Edit;
    SetEditValueOrClear(&Edit, 12);
    EXPECT_EQ(Edit.text(), "12");
    Edit.SetReadOnly(true);
    SetEditValueOrClear(&Edit, 13);
    EXPECT_EQ(Edit.text(), "");
}

TEST(FormUtils, TheMainWindow)
{
    // Returns the sum of the tag and the text length, 2 + 3 = 5, to prove that the arguments
    // arrive.
    struct TFHlavni : Tqrv_Form {
        int UpDateContent(qint64 ATag1, qint64, const QString &ATagString, Tqrv_Persistent *) override
        {
            return int(ATag1) + int(ATagString.size());
        }
    };
    EXPECT_EQ(UpdateMainFormContent(2, 0, "abc"), 0);
    const auto F = Tqrv_Form::Create<TFHlavni>();
    Tqrv_Form::MainForm = F.get();
    EXPECT_EQ(UpdateMainFormContent(2, 0, "abc"), 5);
}

TEST(FormUtils, TheStatusBarShowsTheHintUnderTheMouse)
{
    struct TFHlavni : Tqrv_Form {
        TFHlavni()
        {
            Okno->addWidget(Edit = new QLineEdit, 0, 0);
            Okno->addWidget(StatusBar = new QStatusBar, 1, 0);
            StatusBar->setObjectName("StatusBar");
            Edit->setToolTip("Průtok vzduchu");
        }
        QLineEdit *Edit;
        QStatusBar *StatusBar;
    };
    ShowHintInStatusBar(); // no window
    const auto F = Tqrv_Form::Create<TFHlavni>();
    Show(*F);
    // The status bar has no tooltip, so the second round checks that the edit's hint is cleared.
    for (QWidget *Control : {static_cast<QWidget *>(F->Edit), static_cast<QWidget *>(F->StatusBar)}) {
        QCursor::setPos(Control->mapToGlobal(Control->rect().center()));
        ShowHintInStatusBar();
        EXPECT_EQ(F->StatusBar->currentMessage(), Control->toolTip());
    }

    TMenu Menu;
    Menu.Pridej("Konec");
    Menu.Pridej("a.nvr")->setToolTip("/data/a.nvr");
    Menu.popup(F->pos());
    // An action without its own tooltip reports its text as one, yet "Konec" must leave the bar
    // empty.
    for (QAction *Item : Menu.actions()) {
        QCursor::setPos(Menu.mapToGlobal(Menu.actionGeometry(Item).center()));
        Menu.setActiveAction(Item);
        ShowHintInStatusBar();
        EXPECT_EQ(F->StatusBar->currentMessage(), Item->text() == "Konec" ? "" : "/data/a.nvr");
    }
}

TEST(FormUtils, ItemsShareAShortCut)
{
    QAction Item("Vložit");
    SetMenuItemEnabledShortCut(&Item, true, QKeySequence("Ctrl+V"));
    EXPECT_TRUE(Item.isEnabled());
    EXPECT_EQ(Item.shortcut(), QKeySequence("Ctrl+V"));
    // Disabling also takes the shortcut away, which leaves the key free for another item.
    SetMenuItemEnabledShortCut(&Item, false, QKeySequence("Ctrl+V"));
    EXPECT_FALSE(Item.isEnabled());
    EXPECT_TRUE(Item.shortcut().isEmpty());
}
