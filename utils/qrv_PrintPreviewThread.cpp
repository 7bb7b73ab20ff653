/*
 * Runs a report twice on a thread of its own, first into a counting output and then into the
 * preview, and reports back to the window. CancelPrint stops both outputs, since either may be at
 * work.
 */
#include "qrv_PrintPreviewThread.h"

#include "qrv_Forms.h"
#include "Wait.h"

TThread_PrintPreview::TThread_PrintPreview(Tqrv_Form &AForm, TTiskProc AReport,
                                           std::shared_ptr<Tqrv_OutputPreview> APreview,
                                           std::unique_ptr<TOutputBMP> ACounting)
    : FForm(AForm),
      FReport(std::move(AReport)),
      FPreview(std::move(APreview)),
      FCounting(std::move(ACounting))
{
    FPreview->OnPageFinish = [this] { FCall(OnPageFinish); };
}

void TThread_PrintPreview::CancelPrint()
{
    FCounting->CancelPrint();
    FPreview->CancelPrint();
}

void TThread_PrintPreview::run()
{
    TWait().Until([this] { return FForm.Showning_Finished || isInterruptionRequested(); });
    if (isInterruptionRequested())
        return;
    try {
        FMakePages();
    } catch (const std::exception &E) { // printing will fail too, and tell the user
        TUserInterface::Get().WriteError(E.what());
    }
    // After an exception the handler is called as well, but IsComplete stays false, and the dialog
    // then counts the pages itself.
    if (!FPreview->IsCancelled())
        FCall(OnFinish);
}

void TThread_PrintPreview::FMakePages()
{
    FReport(*FCounting);
    // CancelPrint marks the preview even during the counting, so this one test covers the first
    // run.
    if (FPreview->IsCancelled())
        return;
    FPreview->SetPageCounts(FCounting->PageCounts());
    FReport(*FPreview);
    FIsComplete = !FPreview->IsCancelled();
}

void TThread_PrintPreview::FCall(const std::function<void()> &AHandler)
{
    // Blocks until the window's thread has run the handler. Called on that thread itself it would
    // wait forever.
    QMetaObject::invokeMethod(&FForm, AHandler, Qt::BlockingQueuedConnection);
}
