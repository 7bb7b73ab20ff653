/*
 * Collects the pages of a report as pictures and lets other threads read those that are finished.
 * A page enters FPages unfinished when it is opened and is released when it is closed. Pages
 * handed over from an earlier preview wait in FPreviousPages until SetPageID moves them over or
 * they are cleared. FLock guards FPages, but not FPreviousPages or the current ID and keywords,
 * which therefore belong to the report's thread.
 */
#include "qrv_OutputPreview.h"

#include "qrv_StringBaseUtils.h"

static bool HasItem(const QString &AList, const QString &AKey)
{
    return ContainsAnyItem(AList, AKey, ";", {.SplitSecond = false});
}

static void AddItem(QString &AList, const QString &AKey)
{
    if (!HasItem(AList, AKey))
        AList = AppendWithDelimiter(AList, AKey, ";");
}

// An interrupted page spoils all of its ID.
Tqrv_OutputPreview::Tqrv_OutputPreview(Tqrv_OutputPages APreviousPages)
    : TOutputBMP(okPreview), FPreviousPages(std::move(APreviousPages))
{
    // The IDs are gathered first because the finished pages of an ID stand before its interrupted
    // one. If the last of three pages is unfinished, all three go and the report prints them
    // again. Pages without an ID could not be asked for, so they go too.
    QStringList Spoilt;
    for (const auto &Page : FPreviousPages)
        if (!Page->Finished)
            Spoilt += Page->ID;
    std::erase_if(FPreviousPages,
                  [&](const auto &APage) { return APage->ID.isEmpty() || Spoilt.contains(APage->ID); });
}

// --- Pages

std::shared_ptr<const Tqrv_OutputPage> Tqrv_OutputPreview::GetPage(int I) const
{
    const std::lock_guard Lock(FLock);
    if (I < 1 || I > int(FPages.size()) || !FPages[I - 1]->Finished)
        return nullptr;
    // The caller goes on reading after the lock is released. The picture allows it, since nothing
    // is painted on a page once it is finished.
    return FPages[I - 1];
}

int Tqrv_OutputPreview::GetFinishedCount() const
{
    const std::lock_guard Lock(FLock);
    return int(std::ranges::count_if(FPages, [](const auto &APage) { return APage->Finished; }));
}

Tqrv_OutputPages Tqrv_OutputPreview::GetPages() const
{
    const std::lock_guard Lock(FLock);
    return FPages;
}

void Tqrv_OutputPreview::FAddPage(std::shared_ptr<Tqrv_OutputPage> APage)
{
    const std::lock_guard Lock(FLock);
    FPages.push_back(std::move(APage));
}

TCanvas *Tqrv_OutputPreview::FOpenPage()
{
    auto Page = std::make_shared<Tqrv_OutputPage>();
    Page->Size = QSize(MmToDots(PaperWidth()), MmToDots(PaperHeight()));
    Page->Orientation = PaperOrientation();
    Page->ID = FPageID;
    Page->Keywords = FPageKeywords;
    // The canvas paints into the picture of the shared page, which stays at its address when the
    // pointer moves into the list.
    FCanvas = std::make_unique<TCanvas>(&Page->Picture, X_DPI());
    FAddPage(std::move(Page));
    return FCanvas.get();
}

void Tqrv_OutputPreview::FClosePage()
{
    // Painting into the picture has to end before the page is marked finished and other threads
    // may read it.
    FCanvas.reset();
    {
        const std::lock_guard Lock(FLock);
        FPages.back()->Finished = !IsCancelled();
    }
    // Called outside the lock: a handler that asks for a page locks FLock itself, perhaps on
    // another thread while this one waits for it.
    FPageFinished();
}

void Tqrv_OutputPreview::FPageFinished()
{
    if (!IsCancelled())
        OnPageFinish();
}

// --- IDs and keywords

bool Tqrv_OutputPreview::SetPageID(const QString &AKey)
{
    if (AKey.isEmpty() || IsCancelled()) {
        FPageID.clear();
        return false;
    }
    // What was printed so far stays on its own page and under its own ID.
    NewPage();
    bool Found = false;
    for (auto i = FPreviousPages.begin(); i != FPreviousPages.end();) {
        if (!HasItem((*i)->ID, AKey)) {
            ++i;
            continue;
        }
        Found = true;
        TOutput::FDoAddNewPage(); // counts it
        FDonePrintAtPage = false;
        // The page moves over, so it can be used only once. With earlier IDs a, b, a, asking for
        // "a" takes the first and the third in that order and leaves b; asking again finds nothing
        // and returns false.
        FAddPage(std::move(*i));
        i = FPreviousPages.erase(i);
        FPageFinished();
    }
    if (!Found)
        FPageID = AKey;
    return Found;
}

void Tqrv_OutputPreview::ClearPageID(const QString &AKey)
{
    if (IsCancelled())
        return;
    // Earlier pages are dropped, while those already in this preview stay visible and lose only
    // their ID, so that the next preview does not take them over.
    std::erase_if(FPreviousPages, [&](const auto &APage) { return HasItem(APage->ID, AKey); });
    const std::lock_guard Lock(FLock);
    for (const auto &Page : FPages)
        if (HasItem(Page->ID, AKey))
            Page->ID.clear();
}

void Tqrv_OutputPreview::ClearAllPageIDs()
{
    FPreviousPages.clear();
    const std::lock_guard Lock(FLock);
    for (const auto &Page : FPages)
        Page->ID.clear();
}

bool Tqrv_OutputPreview::SetPageKeyword(const QString &AKey)
{
    if (AKey.isEmpty() || IsCancelled()) {
        FPageKeywords.clear();
        return false;
    }
    AddItem(FPageKeywords, AKey);
    const std::lock_guard Lock(FLock);
    // The keyword applies to the page in work as well as to the pages opened later.
    if (!FPages.empty())
        AddItem(FPages.back()->Keywords, AKey);
    return false;
}

void Tqrv_OutputPreview::ClearPageKeyword(const QString &AKey)
{
    if (IsCancelled())
        return;
    std::erase_if(FPreviousPages, [&](const auto &APage) { return HasItem(APage->Keywords, AKey); });
    const std::lock_guard Lock(FLock);
    for (const auto &Page : FPages)
        if (HasItem(Page->Keywords, AKey)) {
            // Without its ID the page cannot be reused, so the next preview has it printed anew.
            Page->ID.clear();
            Page->Keywords.clear();
        }
}
