#include "Application.h"

#include "Event.h"
#include "Font.h"

#include <QComboBox>
#include <QPalette>

TApplication::TApplication(int &argc, char **argv) : QApplication(argc, argv)
{
    setStyle("Fusion");               // other styles paint over the colours of a palette
    setQuitOnLastWindowClosed(false); // a dialog may close while no other window shows
    TFont Font;
    Font.Size = 9;
    setFont(ToQFont(Font));
    QPalette Colors = palette();
    for (QPalette::ColorRole Role : {QPalette::WindowText, QPalette::Text, QPalette::ButtonText})
        Colors.setColor(QPalette::Disabled, Role, QColor(120, 120, 120)); // what is fixed has to be read too
    setPalette(Colors);
    installEventFilter(this);
}

bool TApplication::notify(QObject *AReceiver, QEvent *AEvent)
{
    const QEvent::Type Type = AEvent->type();
    try {
        return QApplication::notify(AReceiver, AEvent);
    } catch (...) {
        ReportException(/*AOnce=*/Type == QEvent::Paint);
        return true;
    }
}

bool TApplication::eventFilter(QObject *AReceiver, QEvent *AEvent)
{
    // The wheel over a combo box scrolls what lies below it, and changes the choice only in the one in use.
    if (AEvent->type() != QEvent::Wheel)
        return false;
    auto *Combo = qobject_cast<QComboBox *>(AReceiver);
    if (!Combo || Combo->hasFocus())
        return false;
    AEvent->ignore();
    return true;
}
