#include "Application.h"

#include "Event.h"
#include "Font.h"

#include <clocale>
#include <QAbstractSpinBox>
#include <QComboBox>
#include <QPalette>

// The program's own colours are for light windows: it takes none from a dark desktop.
static QPalette LightPalette()
{
    const QColor Window(239, 239, 239);
    QPalette Colors(Qt::black, Window, Window.lighter(150), Window.darker(150), Window.darker(130), Qt::black,
                    Qt::white);
    Colors.setColor(QPalette::Highlight, QColor(48, 140, 198));
    Colors.setColor(QPalette::HighlightedText, Qt::white);
    Colors.setColor(QPalette::Link, Qt::blue);
    Colors.setColor(QPalette::LinkVisited, Qt::magenta);
    Colors.setColor(QPalette::Disabled, QPalette::Highlight, QColor(145, 145, 145));
#if QT_VERSION >= QT_VERSION_CHECK(6, 6, 0)
    for (QPalette::ColorGroup Group : {QPalette::Active, QPalette::Inactive, QPalette::Disabled})
        Colors.setColor(Group, QPalette::Accent, Colors.color(Group, QPalette::Highlight));
#endif
    Colors.setColor(QPalette::Disabled, QPalette::Base, Window);
    Colors.setColor(QPalette::PlaceholderText, QColor(0, 0, 0, 128));
    for (QPalette::ColorRole Role : {QPalette::WindowText, QPalette::Text, QPalette::ButtonText})
        Colors.setColor(QPalette::Disabled, Role, QColor(120, 120, 120)); // what is fixed has to be read too
    return Colors;
}

TApplication::TApplication(int &argc, char **argv) : QApplication(argc, argv)
{
    std::setlocale(LC_NUMERIC, "C");  // Qt set the user's, and libraries would write "0,5" into their files
    setDesktopSettingsAware(false);   // or qt6ct sets its fonts later; the file dialogs are chosen already
    setStyle("Fusion");               // other styles paint over the colours of a palette
    setQuitOnLastWindowClosed(false); // a dialog may close while no other window shows
    TFont Font;
    Font.Size = 9;
    setFont(ToQFont(Font));
    setPalette(LightPalette());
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
    // The wheel over a combo box or a counter scrolls what lies below it, and changes only the one in use.
    if (AEvent->type() != QEvent::Wheel)
        return false;
    if (!qobject_cast<QComboBox *>(AReceiver) && !qobject_cast<QAbstractSpinBox *>(AReceiver))
        return false;
    if (static_cast<QWidget *>(AReceiver)->hasFocus())
        return false;
    AEvent->ignore();
    return true;
}
