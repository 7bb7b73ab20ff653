/*
 * Serves code that runs without a window layer: messages go to standard error, questions are
 * answered with Cancel, and progress is only counted. Get and Install share one object that is
 * never null, so callers need no check.
 */
#include "UserInterface.h"

#include <cstdio>
#include <typeinfo>

static std::unique_ptr<TUserInterface> &Installed()
{
    static std::unique_ptr<TUserInterface> UserInterface = std::make_unique<TUserInterface>();
    return UserInterface;
}

TUserInterface &TUserInterface::Get()
{
    return *Installed();
}

void TUserInterface::Install(std::unique_ptr<TUserInterface> AUserInterface)
{
    // Null puts the default back. The old object is destroyed here, so a reference from an earlier
    // Get must not be used afterwards.
    Installed() = AUserInterface ? std::move(AUserInterface) : std::make_unique<TUserInterface>();
}

static void WriteLine(QString AText)
{
    std::fprintf(stderr, "%s\n", qPrintable(AText.replace('\r', '\n')));
}

int TUserInterface::MessageMovieDlg(const QString &AMsg, TMsgDlgType, int)
{
    WriteLine(AMsg);
    return mrCancel;
}

namespace {

class TSilentProgress : public TProgressWindow {
public:
    void SetMaxValue(double AValue) override
    {
        FMax = AValue;
        SetCurValue(FCur);
    }
    // A negative maximum counts as 0, since std::clamp needs a lower bound that is not above the
    // upper one.
    void SetCurValue(double AValue) override { FCur = std::clamp(AValue, 0.0, std::max(FMax, 0.0)); }
    void AddProgress(double AValue) override { SetCurValue(FCur + AValue); }
    double GetMaxValue() const override { return FMax; }
    double GetCurValue() const override { return FCur; }
    void ChangeText(const QString &) override {}
    bool Stopped() const override { return false; }

private:
    double FMax = 0;
    double FCur = 0;
};

} // namespace

std::unique_ptr<TProgressWindow> TUserInterface::ShowProgress(const QString &AText, double AMax, bool)
{
    WriteLine(AText);
    auto Progress = std::make_unique<TSilentProgress>();
    Progress->SetMaxValue(AMax);
    return Progress;
}

void TUserInterface::SetStatusText(const QString &) {}

void TUserInterface::WriteError(const QString &AText)
{
    // The exact type is compared, so a derived class that calls this method gets only the log.
    if (typeid(*this) == typeid(TUserInterface))
        WriteLine("ERROR: " + AText);
    // Loaded once, so that the pointer tested is the one called, even if another thread changes it
    // meanwhile.
    if (const auto WriteToLog = ErrorLog.load())
        WriteToLog(AText);
}
