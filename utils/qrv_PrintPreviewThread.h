#pragma once

#include "qrv_OutputPreview.h"

#include <atomic>
#include <QThread>

class Tqrv_Form;

// Runs a report for the preview: once to count the pages, so that the first one can say how many there are,
// and once to paint them. It begins when the window is on screen.
//
// The window's handlers run on the user-interface thread, and the report waits for them. So whoever waits for
// this thread must let events through, as FreeThreadWaiting does.
class TThread_PrintPreview : public QThread {
public:
    TThread_PrintPreview(Tqrv_Form &AForm, TTiskProc AReport, std::shared_ptr<Tqrv_OutputPreview> APreview,
                         std::unique_ptr<TOutputBMP> ACounting);

    std::function<void()> OnPageFinish;
    std::function<void()> OnFinish; // not after a cancelled run

    void CancelPrint();
    bool IsComplete() const { return FIsComplete; }

protected:
    void run() override;

private:
    void FMakePages();
    void FCall(const std::function<void()> &AHandler);

    Tqrv_Form &FForm;
    const TTiskProc FReport;
    const std::shared_ptr<Tqrv_OutputPreview> FPreview;
    const std::unique_ptr<TOutputBMP> FCounting;
    std::atomic<bool> FIsComplete = false;
};
