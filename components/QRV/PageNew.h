#pragma once

#include "Event.h"
#include "qrv_Component.h"

#include <QTabWidget>

class QStackedWidget;

// Pages with tabs, which show the titles of their pages: so a language finds them under the page's name. A
// change can be refused: page and tab then stay as they were.
class TPageControlNew : public QTabWidget, public Tqrv_Component {
public:
    TPageControlNew();

    // The shown page is currentWidget.
    void SetActivePage(QWidget *APage);
    void SetTabVisible(QWidget *APage, bool AVisible); // without its tab, the shown page gives way to another
    // Round the ends; without ACheckTabVisible also to a page whose tab is hidden.
    void SelectNextPage(bool AGoForward, bool ACheckTabVisible = true);

    // Asked before every change, whether by the mouse, by a key or by the program.
    TEvent<QWidget *, QWidget *, bool &> OnCanChange; // old page, new page, allow
    TEvent<> OnUserChange;

protected:
    void tabInserted(int AIndex) override;

private:
    using QTabWidget::setCurrentIndex; // SetActivePage
    using QTabWidget::setCurrentWidget;
    using QTabWidget::setTabVisible; // SetTabVisible
    void TabChanged(int AIndex);

    QStackedWidget *FPages;
    bool FIsChanging = false;
};
