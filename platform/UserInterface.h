#pragma once

#include "Progress.h"

#include <atomic>
#include <memory>
#include <QString>

enum TMsgDlgType { mtWarning, mtError, mtInformation, mtConfirmation, mtCustom };

// Buttons of a message box; a set of them is their sum.
enum TMsgDlgBtn {
    mbYes = 1 << 0,
    mbNo = 1 << 1,
    mbOK = 1 << 2,
    mbCancel = 1 << 3,
    mbAbort = 1 << 4,
    mbRetry = 1 << 5,
    mbIgnore = 1 << 6,
    mbNoToAll = 1 << 8,
    mbYesToAll = 1 << 9,
    mbHelp = 1 << 10
};

// How a modal window was left; the numbers are part of stored settings.
enum TModalResult {
    mrNone = 0,
    mrOk = 1,
    mrCancel = 2,
    mrAbort = 3,
    mrRetry = 4,
    mrIgnore = 5,
    mrYes = 6,
    mrNo = 7,
    mrNoToAll = 9,
    mrYesToAll = 10
};

// A wait window with a gauge; destroying it closes it.
class TProgressWindow : public Iqrv_Progress {
public:
    virtual void ChangeText(const QString &AText) = 0;
    virtual bool Stopped() const = 0; // the user asked to stop, and confirmed it
};

// What code below the windows asks of the user interface. The window layer installs its own at start-up;
// until then messages go to standard error and are answered with Cancel.
class TUserInterface {
public:
    virtual ~TUserInterface() = default;

    static TUserInterface &Get();
    static void Install(std::unique_ptr<TUserInterface> AUserInterface);

    // Shows the message box and returns the result of the pressed button. Lines of the text end in "\r".
    virtual int MessageMovieDlg(const QString &AMsg, TMsgDlgType ADlgType, int AButtons);
    virtual std::unique_ptr<TProgressWindow> ShowProgress(const QString &AText, double AMax, bool ACanCancel);
    virtual void SetStatusText(const QString &AText);
    // Into the log; while no window layer is installed, on standard error too.
    virtual void WriteError(const QString &AText);

    // Takes the errors for the log, which lives in a later folder.
    static inline std::atomic<void (*)(const QString &AText)> ErrorLog = nullptr;
};
