/*
 * Places windows on the monitors and keeps their state, size and position in INI files. Positions
 * are handled as the rectangle with the frame: FramedPlace reads it, FitInto pushes it into an
 * area and SetFramedPlace applies it. Sizes in the file are those without the frame.
 * LoadWindowSize sets the size first, then finds a monitor for the stored place, and marks the
 * window dmDesktop so that MoveFormToDefaultMonitor leaves it there.
 */
#include "qrv_WindowSize.h"

#include "qrv_Forms.h"
#include "qrv_IniFile.h"

#include <QApplication>
#include <QLineF>
#include <QScreen>
#include <QStyle>

// --- Monitors

QScreen *FindNearestMonitor(const QPoint &APoint, int AMaxDistance)
{
    QScreen *Nearest = nullptr;
    double Distance = AMaxDistance;
    for (QScreen *Screen : QGuiApplication::screens()) {
        const double D = QLineF(APoint, Screen->geometry().topLeft()).length();
        // A monitor exactly AMaxDistance away still counts while none is found. Of two equally
        // near ones the first in the list stays.
        if (D < Distance || (!Nearest && D == Distance)) {
            Nearest = Screen;
            Distance = D;
        }
    }
    return Nearest;
}

static QScreen *MonitorOf(const QWidget &AForm)
{
    // Null when the middle of the window lies outside the monitors; then Qt's own assignment
    // decides.
    QScreen *Screen = QGuiApplication::screenAt(AForm.frameGeometry().center());
    return Screen ? Screen : AForm.screen();
}

static QScreen *DefaultMonitorOf(const Tqrv_Form &AForm)
{
    // The window in front serves dmActiveForm. Without one the result is null, and the caller
    // leaves the form where it is.
    const QWidget *Model = AForm.DefaultMonitor == dmMainForm ? Tqrv_Form::MainForm : WindowInFront();
    if (AForm.DefaultMonitor == dmPrimary)
        return QGuiApplication::primaryScreen();
    return Model ? MonitorOf(*Model) : nullptr;
}

// --- The window with its frame

// The desktop frames a window only when it shows it. Until then another window tells how wide that is.
static QMargins FrameOf(const QWidget &AForm)
{
    const auto Frame = [](const QWidget &AWindow) {
        const QRect Outer = AWindow.frameGeometry(), Inner = AWindow.geometry();
        // A window whose content begins at (108, 131) and whose frame begins at (100, 100) has 8
        // at the left and 31 at the top.
        return QMargins(Inner.left() - Outer.left(), Inner.top() - Outer.top(), Outer.right() - Inner.right(),
                        Outer.bottom() - Inner.bottom());
    };
    if (!Frame(AForm).isNull())
        return Frame(AForm);
    for (const QWidget *Window : QApplication::topLevelWidgets())
        if (Window->isVisible() && !Frame(*Window).isNull())
            return Frame(*Window);
    // No framed window is visible yet, so only the title bar is reckoned, without borders at the
    // sides.
    return QMargins(0, AForm.style()->pixelMetric(QStyle::PM_TitleBarHeight), 0, 0);
}

static QRect FramedPlace(const QWidget &AForm)
{
    // For a window, pos() is the corner of the frame but size() is the content alone, hence the
    // growing.
    return QRect(AForm.pos(), AForm.size().grownBy(FrameOf(AForm)));
}

static void SetFramedPlace(QWidget &AForm, const QRect &APlace)
{
    // The reverse of FramedPlace: resize takes the content without the frame, move the corner with
    // it.
    AForm.resize(APlace.size().shrunkBy(FrameOf(AForm)));
    AForm.move(APlace.topLeft());
}

// Inside the area, whose top left corner counts more than the others.
static QRect FitInto(QRect APlace, const QRect &AArea)
{
    // The size comes first, or the limit for the left edge could lie outside the area. In an area
    // from 0 to 1919, a window 800 wide at 1500 moves to 1120, as right() is the last pixel
    // within.
    APlace.setSize(APlace.size().boundedTo(AArea.size()));
    APlace.moveLeft(std::max(AArea.left(), std::min(APlace.left(), AArea.right() + 1 - APlace.width())));
    APlace.moveTop(std::max(AArea.top(), std::min(APlace.top(), AArea.bottom() + 1 - APlace.height())));
    return APlace;
}

void MoveFormToDefaultMonitor(Tqrv_Form &AForm)
{
    if (AForm.DefaultMonitor == dmDesktop || !Tqrv_Form::MainForm)
        return;
    const QScreen *Target = DefaultMonitorOf(AForm);
    const QScreen *Present = MonitorOf(AForm);
    if (!Target || Target == Present)
        return;
    // From a monitor at (0, 0) to one at (1920, 0), a window at (100, 50) goes to (2020, 50)
    // before it is fitted in.
    const QPoint Offset = Target->geometry().topLeft() - Present->geometry().topLeft();
    SetFramedPlace(AForm, FitInto(FramedPlace(AForm).translated(Offset), Target->geometry()));
}

void CenterFormOnMonitor(QWidget &AForm)
{
    // The available area leaves out the taskbar and the like.
    const QRect Area = MonitorOf(AForm)->availableGeometry();
    QRect Place = FramedPlace(AForm);
    Place.moveCenter(Area.center());
    SetFramedPlace(AForm, FitInto(Place, Area));
}

QSize GetRoomOnMonitor(const QWidget &AForm)
{
    return MonitorOf(AForm)->availableSize().shrunkBy(FrameOf(AForm));
}

void FitFormInto(Tqrv_Form &AForm, const QRect &AArea)
{
    SetFramedPlace(AForm, FitInto(FramedPlace(AForm), AArea));
}

// --- Stored places

enum { StateNormal, StateMinimized, StateMaximized };

static bool IsSizeable(const QWidget &AForm)
{
    const QLayout *Layout = AForm.layout();
    return !(Layout && Layout->sizeConstraint() == QLayout::SetFixedSize) &&
           AForm.minimumSize() != AForm.maximumSize();
}

static std::optional<QPoint> ReadPoint(const Tqrv_IniFile &AIniFile, const QString &ASection,
                                       const QString &AKeyX, const QString &AKeyY)
{
    // Stands for a missing key, so a coordinate stored with just this value also reads as missing.
    // One missing coordinate makes the whole point missing.
    constexpr int Absent = -10000;
    const QPoint Point(AIniFile.ReadInteger(ASection, AKeyX, Absent),
                       AIniFile.ReadInteger(ASection, AKeyY, Absent));
    return Point.x() == Absent || Point.y() == Absent ? std::nullopt : std::optional(Point);
}

// A window that was left minimized gets its size and place back, but its state is not touched, so
// it does not open hidden in the taskbar.
void LoadWindowSize(Tqrv_Form &AForm, const Tqrv_IniFile &AIniFile, const QString &ASection,
                    bool ASetPosition)
{
    const int State = AIniFile.ReadInteger(ASection, "STATE", StateNormal);
    if (IsSizeable(AForm)) {
        const int Width = AIniFile.ReadInteger(ASection, "WIDTH", -1);
        const int Height = AIniFile.ReadInteger(ASection, "HEIGHT", -1);
        // If only one of the two is stored, the other keeps its present value. This comes before
        // the placing, which needs the final size.
        if (Width > 0 || Height > 0) // otherwise it takes what its content needs
            AForm.resize(Width > 0 ? Width : AForm.width(), Height > 0 ? Height : AForm.height());
    }

    const auto Place = ReadPoint(AIniFile, ASection, "LEFT", "TOP");
    const auto MonitorPlace = ReadPoint(AIniFile, ASection, "MONITOR LEFT", "MONITOR TOP");
    const QScreen *Monitor = nullptr;
    // For a maximized window the monitor's corner goes before LEFT and TOP, which may come from an
    // earlier normal state on another monitor.
    if (State == StateMaximized && MonitorPlace)
        Monitor = QGuiApplication::screenAt(*MonitorPlace);
    if (!Monitor && Place)
        Monitor = QGuiApplication::screenAt(*Place);
    if (!Monitor && Place)
        Monitor = FindNearestMonitor(*Place, 50);

    if (ASetPosition && Monitor) {
        const QRect Area = Monitor->availableGeometry();
        QRect Window = FramedPlace(AForm);
        // The middle holds only when LEFT or TOP is missing, which happens for a maximized window
        // known by its monitor alone.
        Window.moveCenter(Area.center());
        if (Place)
            Window.moveTopLeft(*Place);
        SetFramedPlace(AForm, FitInto(Window, Area));
        AForm.DefaultMonitor = dmDesktop;
        AForm.Creating_SetPosition = false;
    }
    // What the window is now, it becomes again when the user ends the maximized state.
    if (State != StateMinimized)
        AForm.setWindowState(State == StateMaximized ? Qt::WindowMaximized : Qt::WindowNoState);
}

void SaveWindowSize(const Tqrv_Form &AForm, Tqrv_IniFile AIniFile, const QString &ASection)
{
    // A window can be both minimized and maximized; it is then stored as minimized.
    const int State = AForm.isMinimized()   ? StateMinimized
                      : AForm.isMaximized() ? StateMaximized
                                            : StateNormal;
    AIniFile.WriteThrough = false; // all of it at once
    AIniFile.WriteInteger(ASection, "STATE", State);
    // In the other states the size and position keys are not written, so those of the last normal
    // state remain for the next Load.
    if (State == StateNormal) {
        AIniFile.WriteInteger(ASection, "WIDTH", AForm.width());
        AIniFile.WriteInteger(ASection, "HEIGHT", AForm.height());
        AIniFile.WriteInteger(ASection, "LEFT", AForm.x());
        AIniFile.WriteInteger(ASection, "TOP", AForm.y());
    } else {
        const QPoint Monitor = MonitorOf(AForm)->geometry().topLeft();
        AIniFile.WriteInteger(ASection, "MONITOR LEFT", Monitor.x());
        AIniFile.WriteInteger(ASection, "MONITOR TOP", Monitor.y());
    }
    AIniFile.Save();
}

void Tqrv_WindowSizeParams::Load(Tqrv_Form &AForm) const
{
    // The file name becomes a temporary Tqrv_IniFile that lasts for this call.
    LoadWindowSize(AForm, WindowIniFileName, WindowSection);
}

void Tqrv_WindowSizeParams::Save(const Tqrv_Form &AForm) const
{
    if (!WindowIniFileName.isEmpty() && !WindowSection.isEmpty())
        SaveWindowSize(AForm, WindowIniFileName, WindowSection);
}
