/*
 * Puts a question between the choice of a tab and the showing of its page. The tab bar's signal
 * goes to TabChanged, which may put the old tab back and call OnCanChange before it moves FPages
 * and emits currentChanged. SetActivePage and SetTabVisible raise FIsChanging around calls that
 * can fire this signal, so that OnUserChange stays quiet for them.
 */
#include "PageNew.h"

#include <QSignalBlocker>
#include <QStackedWidget>
#include <QTabBar>

// QTabWidget shows a page as soon as its tab is chosen. Here the choice comes to TabChanged first.
TPageControlNew::TPageControlNew() : FPages(findChild<QStackedWidget *>())
{
    // Must come before the connect below, as it cuts every link from this signal to the control.
    disconnect(tabBar(), &QTabBar::currentChanged, this, nullptr);
    connect(tabBar(), &QTabBar::currentChanged, this, &TPageControlNew::TabChanged);
}

void TPageControlNew::tabInserted(int AIndex)
{
    QWidget *Page = widget(AIndex);
    Page->setWindowTitle(tabText(AIndex));
    connect(Page, &QWidget::windowTitleChanged, this,
            [this, Page](const QString &ATitle) { setTabText(indexOf(Page), ATitle); });
}

void TPageControlNew::SetActivePage(QWidget *APage)
{
    FIsChanging = true;
    setCurrentWidget(APage);
    FIsChanging = false;
}

void TPageControlNew::SetTabVisible(QWidget *APage, bool AVisible)
{
    if (isTabVisible(indexOf(APage)) == AVisible) // Qt would paint the whole page anew
        return;
    // Hiding the current tab makes Qt choose another within the call.
    FIsChanging = true;
    setTabVisible(indexOf(APage), AVisible);
    tabBar()->setTabEnabled(indexOf(APage), AVisible); // or keys and the wheel would still go there
    FIsChanging = false;
}

void TPageControlNew::SelectNextPage(bool AGoForward, bool ACheckTabVisible)
{
    for (int i = 1; i < count(); ++i) {
        // Counting back adds count() - i, so the sum is not negative: from page 1 of 4 it tries 0,
        // 3 and 2.
        const int Index = (currentIndex() + (AGoForward ? i : count() - i)) % count();
        if (isTabVisible(Index) || !ACheckTabVisible) {
            SetActivePage(widget(Index));
            return;
        }
    }
}

void TPageControlNew::TabChanged(int AIndex)
{
    QWidget *Old = FPages->currentWidget();
    QWidget *New = widget(AIndex);
    // A handler may delete the control.
    const QPointer<QWidget> Self = this;
    // Read early, because a handler that calls SetActivePage resets the flag.
    const bool ByUser = !FIsChanging;
    if (Old && New && Old != New && isTabVisible(indexOf(Old))) {
        const auto ShowTab = [this](QWidget *APage) {
            // Unblocked, this would call TabChanged again.
            const QSignalBlocker Blocker(tabBar());
            tabBar()->setCurrentIndex(indexOf(APage));
        };
        ShowTab(Old); // while OnCanChange asks the user
        bool AllowChange = true;
        OnCanChange(Old, New, AllowChange);
        if (!Self || !AllowChange)
            return;
        ShowTab(New);
    }
    FPages->setCurrentWidget(New);
    Q_EMIT currentChanged(AIndex);
    if (Self && ByUser && Old != New)
        OnUserChange();
}
