/*
 * Asks the printing system its questions on detached threads and keeps the answers as futures, so
 * that the list and the properties hold up the caller for about Patience at the longest. An answer
 * that comes later is picked up by TakeLateAnswer or by the next FGetProperties. FAsked ties the
 * properties to the printer in use: a change of printer clears it, and the next request asks anew.
 */
#include "qrv_Printer.h"

#include "Wait.h"

#include <thread>

// Most answers are there by then. Looking for printers in the network alone takes the system 250.
static constexpr std::chrono::milliseconds Patience(500);

// It may outlive the wish to know the answer.
template<class T>
static std::future<T> Ask(const std::function<T(TPrinting &APrinting)> &AQuestion)
{
    // The thread owns a copy of the question and of what TPrinting::Get() returned. A future from
    // a packaged_task does not block when it is destroyed, so an unwanted answer can simply be
    // dropped.
    std::packaged_task<T()> Task([AQuestion, Printing = TPrinting::Get()] { return AQuestion(*Printing); });
    std::future<T> Answer = Task.get_future();
    std::thread(std::move(Task)).detach();
    return Answer;
}

template<class T>
static bool IsThere(const std::future<T> &AAnswer)
{
    return AAnswer.valid() && AAnswer.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}

// --- The list

const QStringList &Tqrv_Printer::Printers()
{
    if (!FLoaded)
        Refresh();
    return FPrinters;
}

void Tqrv_Printer::Refresh()
{
    // Has to come before TakeLateAnswer, which gets back to Printers() by way of GetPrinterName
    // and would start another Refresh.
    FLoaded = true;
    FAsked = false;
    FPrintersAnswer = Ask<std::vector<TPrinterInfo>>(&TPrinting::GetPrinters);
    FPrintersAnswer.wait_for(Patience);
    TakeLateAnswer();
}

bool Tqrv_Printer::TakeLateAnswer()
{
    if (!IsThere(FPrintersAnswer))
        return false;
    const std::vector<TPrinterInfo> Infos = FPrintersAnswer.get();
    // Found with the old list and the old default, to be compared with the name that the new ones
    // give.
    const QString Name = GetPrinterName();
    const QStringList Old = std::exchange(FPrinters, {});
    FDefault = -1;
    for (const TPrinterInfo &Printer : Infos) {
        if (Printer.IsDefault)
            FDefault = int(FPrinters.size());
        FPrinters.append(Printer.Name);
    }
    if (FDefault < 0 && !FPrinters.isEmpty())
        FDefault = 0;
    const bool IsOther = GetPrinterName() != Name;
    if (IsOther)
        FForgetPrinter();
    return IsOther || FPrinters != Old;
}

// --- The printer in use

void Tqrv_Printer::FForgetPrinter()
{
    ChosenOptions.clear();
    FAsked = false;
}

int Tqrv_Printer::GetPrinterIndex()
{
    const int Chosen = int(Printers().indexOf(FName));
    return Chosen < 0 ? FDefault : Chosen;
}

void Tqrv_Printer::SetPrinterIndex(int AIndex)
{
    if (AIndex != GetPrinterIndex())
        FForgetPrinter();
    FName = Printers().value(AIndex);
}

bool Tqrv_Printer::SelectByName(const QString &AName)
{
    // While the list is still awaited, the name stands in as its one entry. If the real list lacks
    // it, FName is not found there and the default printer is used.
    if (Printers().isEmpty() && FPrintersAnswer.valid() && !AName.isEmpty())
        FPrinters = {AName};
    const auto Found = std::ranges::find_if(
        FPrinters, [&](const QString &Name) { return Name.compare(AName, Qt::CaseInsensitive) == 0; });
    if (Found == FPrinters.end())
        return false;
    SetPrinterIndex(int(Found - FPrinters.begin()));
    return true;
}

const std::optional<TPrinterProperties> &Tqrv_Printer::FGetProperties()
{
    if (!FAsked) {
        FAsked = true;
        FProperties.reset();
        FAnswer = Ask<std::optional<TPrinterProperties>>(
            [Name = GetPrinterName()](TPrinting &APrinting) { return APrinting.GetProperties(Name); });
        FAnswer.wait_for(Patience);
    }
    // get() leaves the future invalid, so an answer is taken once and FProperties serves the later
    // calls.
    if (IsThere(FAnswer))
        FProperties = FAnswer.get();
    return FProperties;
}

bool Tqrv_Printer::WaitForAnswer()
{
    constexpr int TimeOut = 5000; // ms
    // Asked and answered, but without properties: the next FGetProperties asks again.
    if (!FGetProperties() && !FAnswer.valid())
        FAsked = false; // it may have been switched on since
    return TWait().Until([this] { return FGetProperties() || !FAnswer.valid(); }, TimeOut) && FProperties;
}

std::vector<TPrinterOption> Tqrv_Printer::GetOptions()
{
    return FGetProperties().value_or(TPrinterProperties()).Options;
}

QMarginsF Tqrv_Printer::GetUnprintableMargins()
{
    return FGetProperties().value_or(TPrinterProperties()).UnprintableMargins;
}

bool Tqrv_Printer::Print(const TPrintJob &AJob, QString &OError)
{
    // The job is copied, since the thread may still be working on it after the time limit.
    auto Answer = Ask<std::pair<bool, QString>>([AJob](TPrinting &APrinting) {
        QString Error;
        const bool Done = APrinting.Print(AJob, Error);
        return std::pair(Done, Error);
    });
    // Some questions of the system's have no limit of their own, and nothing can be saved during this wait.
    constexpr int TimeOut = 60'000; // ms
    if (!TWait().Until([&] { return IsThere(Answer); }, TimeOut))
        return false;
    const auto [Done, Error] = Answer.get();
    OError = Error;
    return Done;
}

Tqrv_Printer &GetPrinterObject()
{
    static Tqrv_Printer Printer;
    return Printer;
}

bool SelectPrinterByName(const QString &AName)
{
    return GetPrinterObject().SelectByName(AName);
}
