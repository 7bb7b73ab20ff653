#include "Application.h"

#include "Event.h"
#include "Font.h"

#include <clocale>
#include <QAbstractSpinBox>
#include <QComboBox>
#include <QGroupBox>
#include <QKeyEvent>
#include <QPalette>
#include <QPushButton>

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

// Enter is for the window's default button, and Space presses what has the focus. In GNOME, Qt lets Enter
// press it too, and a group box keeps that key from everything in it.
static bool LeavesEnter(const QObject &AControl)
{
    if (const auto *Combo = qobject_cast<const QComboBox *>(&AControl))
        return !Combo->isEditable();
    if (qobject_cast<const QPushButton *>(&AControl))
        return false;
    return qobject_cast<const QAbstractButton *>(&AControl) || qobject_cast<const QGroupBox *>(&AControl);
}

// The wheel over a combo box or a counter scrolls what lies below it, and changes only the one in use.
static bool LeavesWheel(const QObject &AControl)
{
    return (qobject_cast<const QComboBox *>(&AControl) ||
            qobject_cast<const QAbstractSpinBox *>(&AControl)) &&
           !static_cast<const QWidget &>(AControl).hasFocus();
}

// What Qt's control would take, though it isn't for it.
static bool Leaves(const QObject &AControl, const QEvent &AEvent)
{
    switch (AEvent.type()) {
    case QEvent::Wheel:
        return LeavesWheel(AControl);
    case QEvent::KeyPress: {
        const int Key = static_cast<const QKeyEvent &>(AEvent).key();
        return (Key == Qt::Key_Return || Key == Qt::Key_Enter) && LeavesEnter(AControl);
    }
    case QEvent::InputMethod: // Qt writes a letter with an accent also where the text is only shown
        return AControl.property("readOnly").toBool();
    default:
        return false;
    }
}

bool TApplication::eventFilter(QObject *AReceiver, QEvent *AEvent)
{
    if (!Leaves(*AReceiver, *AEvent))
        return false;
    AEvent->ignore(); // goes on to the parent
    return true;
}
