#pragma once

#include "Event.h"
#include "OutputBMP.h"

#include <mutex>
#include <QPicture>

// A page of the preview, as it stands on the paper.
struct Tqrv_OutputPage {
    QPicture Picture;
    QSize Size; // dots of the picture
    TPrinterOrientation Orientation = poPortrait;
    QString ID; // this and the keywords are lists with ";" between the items
    QString Keywords;
    bool Finished = false;
};
using Tqrv_OutputPages = std::vector<std::shared_ptr<Tqrv_OutputPage>>;

// Keeps the pages to be shown on screen. The report may run on a thread of its own: other threads see the
// pages that are finished.
//
// A report can mark its pages with IDs and keywords. It need not print those again that an earlier preview
// has under the same ID:
//
//     if (!Output.SetPageID("rozmery"))
//         TiskniRozmery(Output);
class Tqrv_OutputPreview : public TOutputBMP {
public:
    explicit Tqrv_OutputPreview(Tqrv_OutputPages APreviousPages = {});

    std::shared_ptr<const Tqrv_OutputPage> GetPage(int I) const; // from 1; null until it is finished
    int GetFinishedCount() const;
    Tqrv_OutputPages GetPages() const; // for the next preview, once this one has ended

    TEvent<> OnPageFinish; // on the thread of the report

    bool DoOutputPage(int) const override { return true; }

    bool SetPageID(const QString &AKey) override;
    void ClearPageID(const QString &AKey) override;
    void ClearAllPageIDs();
    bool SetPageKeyword(const QString &AKey) override;
    void ClearPageKeyword(const QString &AKey) override;

protected:
    TCanvas *FOpenPage() override;
    void FClosePage() override;

private:
    void FAddPage(std::shared_ptr<Tqrv_OutputPage> APage);
    void FPageFinished();

    mutable std::mutex FLock; // for the list and what is said of its pages
    Tqrv_OutputPages FPages;
    Tqrv_OutputPages FPreviousPages;
    std::unique_ptr<TCanvas> FCanvas; // of the last page
    QString FPageID;                  // of the next pages
    QString FPageKeywords;
};
