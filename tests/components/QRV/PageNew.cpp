/*
 * Checks when the page control asks whether it may change the page and whom it tells afterwards.
 * The form writes the calls into Log as short marks: "?02" is the question about going from page 0
 * to page 2, "2" the change itself and "user" the notice that the user caused it. A test makes a
 * change by mouse, key or code and compares the marks, which TakeLog hands over and clears.
 */
#include "PageNew.h"

#include "qrv_Forms.h"
#include "UserInput.h"

#include <gtest/gtest.h>
#include <QTabBar>

namespace {

struct TFStranky : Tqrv_Form {
    TFStranky()
    {
        Okno->addWidget(Pages = new TPageControlNew, 0, 0);
        for (const char *Caption : {"&Akce", "&Zařízení", "&Konstrukce", "&Specifikace"})
            Pages->addTab(new QWidget, Caption);
        Pages->OnCanChange = [this](QWidget *AOld, QWidget *ANew, bool &AAllowChange) {
            Log += QString("?%1%2 ").arg(Pages->indexOf(AOld)).arg(Pages->indexOf(ANew));
            // The question must come before the change, while the old page is still the current
            // one.
            EXPECT_EQ(Pages->currentIndex(), Pages->indexOf(AOld));
            AAllowChange = Allow;
        };
        Pages->OnUserChange = [this] { Log += "user "; };
        connect(Pages, &QTabWidget::currentChanged, this, [this](int i) { Log += QString("%1 ").arg(i); });
    }

    void ClickTab(int AIndex) { Click(*Pages->tabBar(), Pages->tabBar()->tabRect(AIndex).center()); }
    QString TakeLog() { return std::exchange(Log, QString()).trimmed(); }

    TPageControlNew *Pages;
    bool Allow = true;
    QString Log;
};

} // namespace

TEST(PageControl, AsksBeforeEveryChange)
{
    const auto F = Tqrv_Form::Create<TFStranky>();
    Show(*F);
    // The inner function runs later from the table, so it keeps its own copy of i.
    const auto Code = [&](int i) { return [&, i] { F->Pages->SetActivePage(F->Pages->widget(i)); }; };
    // The rows build on each other: each starts on the page where the one before ended, beginning
    // with page 0. Changes by code ask too but leave out "user", a page that is already current
    // gives no marks, and SelectNextPage goes round from page 3 to page 0.
    const std::pair<std::function<void()>, const char *> Changes[] = {
        {[&] { F->ClickTab(2); }, "?02 2 user"},
        {[&] { Press(*F, Qt::Key_A, Qt::AltModifier); }, "?20 0 user"},
        {[&] { Press(*F, Qt::Key_Tab, Qt::ControlModifier); }, "?01 1 user"},
        {[&] { F->Pages->tabBar()->setFocus(), Press(*F, Qt::Key_Right); }, "?12 2 user"},
        {Code(3), "?23 3"},
        {Code(3), ""},
        {[&] { F->ClickTab(3); }, ""},
        {[&] { F->Pages->SelectNextPage(/*AGoForward=*/true); }, "?30 0"},
        {[&] { F->Pages->SelectNextPage(/*AGoForward=*/false); }, "?03 3"},
    };
    for (const auto &[Change, Log] : Changes) {
        const int Before = F->Pages->currentIndex();
        // The same change is tried twice. When refused it may leave just the question, so of "?02
        // 2 user" only "?02" is expected and the old page stays.
        F->Allow = false;
        Change();
        EXPECT_EQ(F->TakeLog(), QString(Log).section(' ', 0, 0));
        EXPECT_EQ(F->Pages->currentIndex(), Before);
        EXPECT_TRUE(F->Pages->widget(Before)->isVisible());

        F->Allow = true;
        Change();
        EXPECT_EQ(F->TakeLog(), Log);
        EXPECT_TRUE(F->Pages->widget(F->Pages->currentIndex())->isVisible());
    }
}

TEST(PageControl, HiddenTabs)
{
    const auto F = Tqrv_Form::Create<TFStranky>();
    Show(*F);
    // Page 1 is not the current one, so hiding it asks nothing. From page 0 the next step then
    // leads to page 2.
    F->Pages->SetTabVisible(F->Pages->widget(1), false);
    EXPECT_EQ(F->TakeLog(), "");
    F->Pages->SelectNextPage(/*AGoForward=*/true);
    EXPECT_EQ(F->TakeLog(), "?02 2");
    Press(*F, Qt::Key_Tab, Qt::ControlModifier | Qt::ShiftModifier);
    EXPECT_EQ(F->TakeLog(), "?20 0 user");
    F->Pages->tabBar()->setFocus();
    Press(*F, Qt::Key_Right);
    EXPECT_EQ(F->TakeLog(), "?02 2 user");
    F->Pages->widget(1)->setWindowTitle("&Device"); // another language
    // Alt+D would now belong to page 1, but a hidden tab must not answer to its key.
    Press(*F, Qt::Key_D, Qt::AltModifier);
    EXPECT_EQ(F->TakeLog(), "");
    F->Allow = false;
    F->Pages->SetTabVisible(F->Pages->widget(2), false); // another page must come, whoever refuses
    EXPECT_EQ(F->TakeLog(), "3");
    EXPECT_TRUE(F->Pages->widget(3)->isVisible());
}
