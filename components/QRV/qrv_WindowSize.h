#pragma once

#include <QPoint>
#include <QSize>
#include <QString>

class QRect;
class QScreen;
class QWidget;
class Tqrv_Form;
class Tqrv_IniFile;

// Where a window shows first.
enum TDefaultMonitor {
    dmDesktop,  // where it is
    dmPrimary,  // on the first monitor
    dmMainForm, // on that of the main window
    dmActiveForm
};

// The window keeps its place within the monitor, as far as it fits there.
void MoveFormToDefaultMonitor(Tqrv_Form &AForm);
// In the middle of its monitor, and not larger than that.
void CenterFormOnMonitor(QWidget &AForm);
QSize GetRoomOnMonitor(const QWidget &AForm); // for the window within its frame
void FitFormInto(Tqrv_Form &AForm, const QRect &AArea);

// The monitor whose top left corner is the nearest, at most so far away; null when there is none.
// QGuiApplication::screenAt knows the one that holds a point.
QScreen *FindNearestMonitor(const QPoint &APoint, int AMaxDistance);

// State, size and place of a window in a section of an INI file. Loaded before it is shown, it opens as it
// was left, but never outside the monitors. Without ASetPosition, or when its monitor has gone, it opens in
// the middle of the default one. A window that the user cannot size keeps its own size.
void LoadWindowSize(Tqrv_Form &AForm, const Tqrv_IniFile &AIniFile, const QString &ASection,
                    bool ASetPosition = true);
void SaveWindowSize(const Tqrv_Form &AForm, Tqrv_IniFile AIniFile, const QString &ASection);

// Where a window keeps its place and its other settings, for windows that others hand this to.
struct Tqrv_WindowSizeParams {
    QString WindowIniFileName = {};
    QString WindowSection = {};
    QString ParamIniFileName = {};
    QString ParamSection = {};

    void Load(Tqrv_Form &AForm) const;
    void Save(const Tqrv_Form &AForm) const; // nothing without a file and a section
};
