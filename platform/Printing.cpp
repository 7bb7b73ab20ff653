/*
 * Talks to the CUPS server to list the printers, to learn what one of them can do and to send it a
 * finished PDF. Each request opens its own connection through Connect and closes it at the end.
 * For a single printer, TDestination holds that connection together with the printer's entry and
 * its capabilities, and questions and jobs go through it. A job begins with the options stored for
 * the printer, over which the job's own are laid; then it is created, filled and finished in that
 * order. TPrinting::Get hands out this implementation unless another is installed.
 */
#include "Printing.h"

#include <cups/cups.h>

namespace {

constexpr char PaperA4[] = "iso_a4_210x297mm";
constexpr int TimeOut = 10000; // ms, for a server that is switched off or has stopped answering

using THttp = std::unique_ptr<http_t, decltype(&httpClose)>;

// Looks for the server anew: its address may come from the user's settings, which change.
THttp Connect()
{
    // Null drops the server name that CUPS has remembered, so that cupsServer() below works it out
    // again.
    cupsSetServer(nullptr);
    cupsSetPasswordCB2([](auto...) -> const char * { return nullptr; }, nullptr); // or it asks in a terminal
    THttp Http(httpConnect2(cupsServer(), ippPort(), nullptr, AF_UNSPEC, cupsEncryption(), /*blocking=*/1,
                            TimeOut, nullptr),
               httpClose);
    if (!Http)
        return Http;
    // The callback's 0 gives up at the first time-out; another result would go on waiting. This
    // function counts in seconds, so 10000 ms become 10.
    httpSetTimeout(
        Http.get(), TimeOut / 1000., [](auto...) { return 0; }, nullptr);
    // Any question will do. When the server is silent, what follows would ask it again without a limit.
    cupsGetDefault2(Http.get());
    // Callers then see the same null as when no connection could be made.
    if (httpError(Http.get()))
        Http.reset();
    return Http;
}

// A printer with what it can do.
class TDestination {
public:
    // Each step needs the one before: without a connection there is no entry, without an entry no
    // capabilities. Any failure leaves FInfo null.
    explicit TDestination(const QString &AName) : FHttp(Connect())
    {
        if (!FHttp)
            return;
        FDest = cupsGetNamedDest(FHttp.get(), AName.toUtf8(), nullptr);
        if (FDest)
            FInfo = cupsCopyDestInfo(FHttp.get(), FDest);
    }
    // The body runs before the members are destroyed, so both are freed while the connection is
    // still open. If no printer was found, the nulls and the count of 0 free nothing.
    ~TDestination()
    {
        cupsFreeDestInfo(FInfo);
        cupsFreeDests(FDest ? 1 : 0, FDest);
    }
    // A copy would free the same entry a second time.
    TDestination(const TDestination &) = delete;
    TDestination &operator=(const TDestination &) = delete;

    // Ask this before calling the other methods: they use FDest and FInfo without checking them.
    explicit operator bool() const { return FInfo; }

    TPrinterProperties GetProperties() const;
    bool Print(const TPrintJob &AJob, QString &OError) const;

private:
    TPrinterOption GetOption(const char *AName) const;
    QByteArray GetOwnChoice(const char *AOption) const;
    std::optional<QMarginsF> GetMarginsA4() const; // if it has such paper
    bool Send(int AJobID, const TPrintJob &AJob) const;

    THttp FHttp;
    cups_dest_t *FDest = nullptr;
    cups_dinfo_t *FInfo = nullptr;
};

// Users set their printers also by names that come from its driver.
constexpr struct {
    const char *Option;
    const char *DriverOption;
} DriverNames[] = {{"sides", "Duplex"}, {"print-color-mode", "ColorModel"}, {"media-source", "InputSlot"}};

// Looks first for the user's setting under the driver's name, then under the standard name, and
// last for the printer's default. For "sides" with a stored Duplex=DuplexTumble it gives
// "two-sided-short-edge". Empty when none of the three has a value.
QByteArray TDestination::GetOwnChoice(const char *AOption) const
{
    static constexpr std::pair<const char *, const char *> Sides[] = {
        {"None", "one-sided"},
        {"DuplexNoTumble", "two-sided-long-edge"},
        {"DuplexTumble", "two-sided-short-edge"}};
    for (const auto &[Option, DriverOption] : DriverNames) {
        const QByteArray Value = cupsGetOption(DriverOption, FDest->num_options, FDest->options);
        if (Value.isEmpty() || qstrcmp(AOption, Option))
            continue;
        for (const auto &[Name, Side] : Sides)
            if (Value == Name)
                return Side;
        // A value without a translation is returned in the driver's words; GetOption adds it to
        // the choices if it is not among them.
        return Value;
    }
    if (const char *const Value = cupsGetOption(AOption, FDest->num_options, FDest->options))
        return Value;
    return ippGetString(cupsFindDestDefault(FHttp.get(), FDest, FInfo, AOption), 0, nullptr);
}

TPrinterOption TDestination::GetOption(const char *AName) const
{
    TPrinterOption Option{.Name = AName, .Choices = {}};
    // Null when the printer does not list this option; the count is then 0 and the choices stay
    // empty.
    ipp_attribute_t *const Supported = cupsFindDestSupported(FHttp.get(), FDest, FInfo, AName);
    for (int i = 0; i < ippGetCount(Supported); ++i)
        if (const char *const Value = ippGetString(Supported, i, nullptr)) {
            const char *const Text = cupsLocalizeDestValue(FHttp.get(), FDest, FInfo, AName, Value);
            Option.Choices.push_back({Value, QString::fromUtf8(Text ? Text : Value)});
        }
    const QString Value = GetOwnChoice(AName);
    const auto Own = std::ranges::find(Option.Choices, Value, &TPrinterOption::TChoice::Value);
    // Brings the own choice to the front and keeps the order of the others: a, b, c with c as the
    // own one becomes c, a, b.
    if (Own != Option.Choices.end())
        std::rotate(Option.Choices.begin(), Own, Own + 1);
    else if (!Value.isEmpty() && !Option.Choices.empty())
        Option.Choices.insert(Option.Choices.begin(), {Value, Value}); // only the driver knows it
    return Option;
}

// CUPS measures in hundredths of a millimetre, hence 21000 by 29700. The size found may be a
// different one, so more than 1 mm of difference in width or length counts as having no A4. The
// division turns the margins into mm.
std::optional<QMarginsF> TDestination::GetMarginsA4() const
{
    cups_size_t Size; // the nearest one that it has
    if (!cupsGetDestMediaByName(FHttp.get(), FDest, FInfo, PaperA4, CUPS_MEDIA_FLAGS_DEFAULT, &Size) ||
        std::abs(Size.width - 21000) > 100 || std::abs(Size.length - 29700) > 100)
        return {};
    return QMarginsF(Size.left, Size.top, Size.right, Size.bottom) / 100;
}

TPrinterProperties TDestination::GetProperties() const
{
    // Without A4 the margins are reported as zero.
    TPrinterProperties Properties{.UnprintableMargins = GetMarginsA4().value_or(QMarginsF()), .Options = {}};
    // An option with fewer than two choices leaves nothing to decide and is left out.
    for (const char *Name : {"sides", "print-color-mode", "media-source"})
        if (TPrinterOption Option = GetOption(Name); Option.Choices.size() > 1)
            Properties.Options.push_back(std::move(Option));
    return Properties;
}

// Owns the options of one job in the form that CUPS takes, a count and an array. Adding or
// removing can change both, so Count must take each result. Setting a name that is already there
// replaces its value.
class TJobOptions {
public:
    // What the user has set for the printer counts here too.
    explicit TJobOptions(const cups_dest_t &ADest)
    {
        for (int i = 0; i < ADest.num_options; ++i)
            Set(ADest.options[i].name, ADest.options[i].value);
    }
    ~TJobOptions() { cupsFreeOptions(Count, Options); }
    TJobOptions(const TJobOptions &) = delete;
    TJobOptions &operator=(const TJobOptions &) = delete;

    void Set(const char *AName, const char *AValue) { Count = cupsAddOption(AName, AValue, Count, &Options); }
    void Remove(const char *AName) { Count = cupsRemoveOption(AName, Count, &Options); }

    int Count = 0;
    cups_option_t *Options = nullptr;
};

bool TDestination::Print(const TPrintJob &AJob, QString &OError) const
{
    TJobOptions Options(*FDest);
    // Overrides a number of copies stored for the printer.
    Options.Set("copies", "1");
    QByteArray Paper;
    if (GetMarginsA4()) { // the pages have the size of the paper
        // Each of these can choose a paper, and a stored one would compete with the A4 set below.
        for (const char *Name : {"media", "media-col", "PageSize", "PageRegion"})
            Options.Remove(Name);
        Options.Set("print-scaling", "none");
        Options.Set("media", PaperA4);
        // Kept for the tray below: media-col takes the place of media and must then name the size
        // itself.
        Paper = "media-size={x-dimension=21000 y-dimension=29700} ";
    } else {
        Options.Set("print-scaling", "fit");
    }
    for (const auto &[Name, Value] : AJob.Options) {
        // A value stored under the driver's name would compete with the one chosen for this job.
        for (const auto &[Option, DriverOption] : DriverNames)
            if (Name == Option)
                Options.Remove(DriverOption);
        if (Name != "media-source") {
            Options.Set(Name.toUtf8(), Value.toUtf8());
            continue;
        }
        Options.Remove("media"); // the tray belongs to the paper
        // With A4 and a tray called "tray-1" this is "{media-size={x-dimension=21000
        // y-dimension=29700} media-source=tray-1}".
        Options.Set("media-col", "{" + Paper + "media-source=" + Value.toUtf8() + "}");
    }
    int JobID = 0;
    const ipp_status_t Status = cupsCreateDestJob(FHttp.get(), FDest, FInfo, &JobID, AJob.Title.toUtf8(),
                                                  Options.Count, Options.Options);
    // The statuses up to this one are all successes, among them the one for options that were
    // ignored or substituted.
    const bool Created = Status <= IPP_STATUS_OK_EVENTS_COMPLETE;
    if (Created && Send(JobID, AJob))
        return true;
    if (!httpError(FHttp.get())) // otherwise it has fallen silent, and the last error is an older one
        OError = QString::fromUtf8(cupsLastErrorString());
    // The job exists on the server but its document has not arrived in full, so it must not stay
    // in the queue.
    if (Created)
        cupsCancelDestJob(FHttp.get(), FDest, JobID);
    return false;
}

// Each step runs only if the one before succeeded; CONTINUE means that the server is ready for the
// data. The last test catches a connection that failed although the calls reported success.
bool TDestination::Send(int AJobID, const TPrintJob &AJob) const
{
    return cupsStartDestDocument(FHttp.get(), FDest, FInfo, AJobID, AJob.Title.toUtf8(), CUPS_FORMAT_PDF, 0,
                                 nullptr, /*last_document=*/1) == HTTP_STATUS_CONTINUE &&
           cupsWriteRequestData(FHttp.get(), AJob.PDF, AJob.PDF.size()) == HTTP_STATUS_CONTINUE &&
           cupsFinishDestDocument(FHttp.get(), FDest, FInfo) <= IPP_STATUS_OK_EVENTS_COMPLETE &&
           !httpError(FHttp.get());
}

class TSystemPrinting : public TPrinting {
public:
    std::vector<TPrinterInfo> GetPrinters() override
    {
        std::vector<TPrinterInfo> Printers;
        const THttp Http = Connect();
        if (!Http)
            return Printers;
        // The list doesn't tell it once the user has set options for that printer.
        cups_dest_t *const Default = cupsGetNamedDest(Http.get(), nullptr, nullptr);
        cups_dest_t *Dests = nullptr;
        const int Count = cupsGetDests2(Http.get(), &Dests);
        for (int i = 0; i < Count; ++i)
            if (!Dests[i].instance) // a set of options that the user has given a name
                Printers.push_back(
                    {QString::fromUtf8(Dests[i].name), Default && !qstrcmp(Dests[i].name, Default->name)});
        // The names have been copied into the result by now, so both lists can go.
        cupsFreeDests(Count, Dests);
        cupsFreeDests(Default ? 1 : 0, Default);
        return Printers;
    }

    std::optional<TPrinterProperties> GetProperties(const QString &APrinter) override
    {
        const TDestination Destination(APrinter);
        return Destination ? std::optional(Destination.GetProperties()) : std::nullopt;
    }

    bool Print(const TPrintJob &AJob, QString &OError) override
    {
        // When the printer cannot be reached, OError is left untouched.
        const TDestination Destination(AJob.Printer);
        return Destination && Destination.Print(AJob, OError);
    }
};

std::shared_ptr<TPrinting> Installed;

} // namespace

std::shared_ptr<TPrinting> TPrinting::Get()
{
    static const auto System = std::make_shared<TSystemPrinting>();
    return Installed ? Installed : System;
}

// Null brings the system's printing back. Whoever still holds the former object from Get keeps it
// alive.
void TPrinting::Install(std::shared_ptr<TPrinting> APrinting)
{
    Installed = std::move(APrinting);
}
