#include "Printing.h"

#include <cups/cups.h>

namespace {

constexpr char PaperA4[] = "iso_a4_210x297mm";
constexpr int TimeOut = 5000; // ms, for a server that is switched off

using THttp = std::unique_ptr<http_t, decltype(&httpClose)>;

// Looks for the server anew: its address may come from the user's settings, which change.
THttp Connect()
{
    cupsSetServer(nullptr);
    cupsSetPasswordCB2([](auto...) -> const char * { return nullptr; }, nullptr); // or it asks in a terminal
    return {httpConnect2(cupsServer(), ippPort(), nullptr, AF_UNSPEC, cupsEncryption(), /*blocking=*/1,
                         TimeOut, nullptr),
            httpClose};
}

// A printer with what it can do.
class TDestination {
public:
    explicit TDestination(const QString &AName) : FHttp(Connect())
    {
        if (!FHttp)
            return;
        FDest = cupsGetNamedDest(FHttp.get(), AName.toUtf8(), nullptr);
        if (FDest)
            FInfo = cupsCopyDestInfo(FHttp.get(), FDest);
    }
    ~TDestination()
    {
        cupsFreeDestInfo(FInfo);
        cupsFreeDests(FDest ? 1 : 0, FDest);
    }
    TDestination(const TDestination &) = delete;
    TDestination &operator=(const TDestination &) = delete;

    explicit operator bool() const { return FInfo; }

    TPrinterOption GetOption(const char *AName) const;
    QMarginsF GetMargins() const;
    bool Print(const TPrintJob &AJob, QString &OError) const;

private:
    bool Send(int AJobID, const TPrintJob &AJob) const;

    THttp FHttp;
    cups_dest_t *FDest = nullptr;
    cups_dinfo_t *FInfo = nullptr;
};

TPrinterOption TDestination::GetOption(const char *AName) const
{
    TPrinterOption Option{.Name = AName, .Choices = {}};
    ipp_attribute_t *const Default = cupsFindDestDefault(FHttp.get(), FDest, FInfo, AName);
    ipp_attribute_t *const Supported = cupsFindDestSupported(FHttp.get(), FDest, FInfo, AName);
    for (int i = 0; i < ippGetCount(Supported); ++i)
        if (const char *const Value = ippGetString(Supported, i, nullptr)) {
            const char *const Text = cupsLocalizeDestValue(FHttp.get(), FDest, FInfo, AName, Value);
            Option.Choices.push_back({Value, QString::fromUtf8(Text ? Text : Value)});
        }
    const auto Own = std::ranges::find(Option.Choices, QString(ippGetString(Default, 0, nullptr)),
                                       &TPrinterOption::TChoice::Value);
    if (Own != Option.Choices.end())
        std::rotate(Option.Choices.begin(), Own, Own + 1);
    return Option;
}

QMarginsF TDestination::GetMargins() const
{
    cups_size_t Size;
    if (!cupsGetDestMediaByName(FHttp.get(), FDest, FInfo, PaperA4, CUPS_MEDIA_FLAGS_DEFAULT, &Size))
        return {};
    return QMarginsF(Size.left, Size.top, Size.right, Size.bottom) / 100;
}

// The tray belongs to the paper.
static QByteArray PaperFrom(const QString &ATray)
{
    return "{media-size={x-dimension=21000 y-dimension=29700} media-source=" + ATray.toUtf8() + "}";
}

bool TDestination::Print(const TPrintJob &AJob, QString &OError) const
{
    cups_option_t *Options = nullptr;
    int Count = cupsAddOption("print-scaling", "none", 0, &Options); // the pages have the size of the paper
    QByteArray Paper;
    for (const auto &[Name, Value] : AJob.Options)
        if (Name == "media-source")
            Paper = PaperFrom(Value);
        else
            Count = cupsAddOption(Name.toUtf8(), Value.toUtf8(), Count, &Options);
    Count = Paper.isEmpty() ? cupsAddOption("media", PaperA4, Count, &Options)
                            : cupsAddOption("media-col", Paper, Count, &Options);
    int JobID = 0;
    const ipp_status_t Status =
        cupsCreateDestJob(FHttp.get(), FDest, FInfo, &JobID, AJob.Title.toUtf8(), Count, Options);
    cupsFreeOptions(Count, Options);
    const bool Created = Status <= IPP_STATUS_OK_EVENTS_COMPLETE;
    if (Created && Send(JobID, AJob))
        return true;
    OError = QString::fromUtf8(cupsLastErrorString());
    if (Created)
        cupsCancelDestJob(FHttp.get(), FDest, JobID);
    return false;
}

bool TDestination::Send(int AJobID, const TPrintJob &AJob) const
{
    return cupsStartDestDocument(FHttp.get(), FDest, FInfo, AJobID, AJob.Title.toUtf8(), CUPS_FORMAT_PDF, 0,
                                 nullptr, /*last_document=*/1) == HTTP_STATUS_CONTINUE &&
           cupsWriteRequestData(FHttp.get(), AJob.PDF, AJob.PDF.size()) == HTTP_STATUS_CONTINUE &&
           cupsFinishDestDocument(FHttp.get(), FDest, FInfo) <= IPP_STATUS_OK_EVENTS_COMPLETE;
}

class TSystemPrinting : public TPrinting {
public:
    std::vector<TPrinterInfo> GetPrinters() override
    {
        std::vector<TPrinterInfo> Printers;
        const THttp Http = Connect();
        if (!Http)
            return Printers;
        cups_dest_t *Dests = nullptr;
        const int Count = cupsGetDests2(Http.get(), &Dests);
        for (int i = 0; i < Count; ++i)
            if (!Dests[i].instance) // a set of options that the user has given a name
                Printers.push_back({QString::fromUtf8(Dests[i].name), Dests[i].is_default != 0});
        cupsFreeDests(Count, Dests);
        return Printers;
    }

    std::vector<TPrinterOption> GetOptions(const QString &APrinter) override
    {
        std::vector<TPrinterOption> Options;
        if (const TDestination Destination(APrinter); Destination)
            for (const char *Name : {"sides", "print-color-mode", "media-source"})
                if (TPrinterOption Option = Destination.GetOption(Name); Option.Choices.size() > 1)
                    Options.push_back(std::move(Option));
        return Options;
    }

    QMarginsF GetUnprintableMargins(const QString &APrinter) override
    {
        const TDestination Destination(APrinter);
        return Destination ? Destination.GetMargins() : QMarginsF();
    }

    bool Print(const TPrintJob &AJob, QString &OError) override
    {
        const TDestination Destination(AJob.Printer);
        return Destination && Destination.Print(AJob, OError);
    }
};

std::unique_ptr<TPrinting> Installed;

} // namespace

TPrinting &TPrinting::Get()
{
    static TSystemPrinting System;
    return Installed ? *Installed : System;
}

void TPrinting::Install(std::unique_ptr<TPrinting> APrinting)
{
    Installed = std::move(APrinting);
}
