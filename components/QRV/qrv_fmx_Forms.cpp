/*
 * Gives windows their language texts, a first place and access to the debug window. Create calls
 * AfterCreate when the constructor is done, so objectName() must be set by then; setVisible does
 * the placing on the first show.
 */
#include "qrv_fmx_Forms.h"

#include "_qrv_DebugMessage.h"
#include "qrv_fmx_ComponentUtils.h"
#include "qrv_LangVersions.h"
#include "qrv_WindowSize.h"

#include <QKeyEvent>

void Tqrv_fmx_Form::AfterCreate()
{
    if (Creating_SetLangTexts)
        SetFmxFormLanguage(*this, objectName());
}

void Tqrv_fmx_Form::setVisible(bool AVisible)
{
    if (!AVisible || isVisible()) {
        QWidget::setVisible(AVisible);
        return;
    }
    const TLogProc Log("Tqrv_fmx_Form.DoShow");
    // The flag is cleared even when no monitor holds the corner, so there is one chance to centre.
    // Whoever places the window himself clears it before the show.
    if (std::exchange(Creating_SetPosition, false) && qrv_GetActiveMonitor(x(), y()))
        CenterFormOnMonitor(*this);
    QWidget::setVisible(true);
    Showning_Finished = true;
}

void Tqrv_fmx_Form::keyReleaseEvent(QKeyEvent *AEvent)
{
    if (!AEvent->isAutoRepeat() && WatchDebugKeys(*AEvent))
        ShowDebugMessages();
    QWidget::keyReleaseEvent(AEvent);
    // A modal window has come up over the debug window: once it goes above this one.
    if (isModal() && !DebugWindowReshown && GlobalDebugMessageWindow &&
        GlobalDebugMessageWindow->isVisible()) {
        DebugWindowReshown = true;
        ShowDebugMessages();
        // Takes the activation back from the debug window, so that typing goes on here.
        activateWindow();
    }
}
