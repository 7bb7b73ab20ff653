#pragma once

#include "Drggauge.h"
#include "qrv_Forms.h"
#include "Wait.h"

#include <optional>

class TciAnimated;
class Tqrv_RichEdit;
class Tqrv_vcl_Label;
class TSpeedButtonNew;

// Tells what a long operation does and how far it has come. Until the window is closed, no other one takes
// input. The user can ask to stop; the operation has to look at that.
//
//     const auto Cekani = Tqrv_Form::Create<TFMetrBMP>();
//     Cekani->Show(GetLangText("TextProchazimSoubory", "Procházím soubory"), Soubory.size(), true);
//     for (const QString &Soubor : Soubory) {
//         if (Cekani->Stopped())
//             break;
//         Projdi(Soubor);
//         Cekani->AddProgress(1);
//     }
class TFMetrBMP : public Tqrv_Form, public TProgressWindow {
public:
    TFMetrBMP();
    ~TFMetrBMP() override { hide(); }

    // Lines of the text end in CR. Without a maximum there is no gauge. The animation is one of the program's
    // own pictures.
    void Show(const QString &AText, double IMax, bool ICanCancel = false, const QString &AAnimation = {});
    void ShowText(const QString &AText, bool ICanCancel = false, const QString &AAnimation = {})
    {
        Show(AText, -1, ICanCancel, AAnimation);
    }
    // With a log of that size below.
    void ShowProgressText(const QString &AText, double AMax, const QSize &ALogSize, bool ACanCancel = false,
                          const QString &AAnimation = {});

    void SetMaxValue(double AValue) override { Gauge->SetMaxValue(AValue); }
    void SetCurValue(double AValue) override { Gauge->SetCurValue(AValue); }
    void AddProgress(double AValue) override { Gauge->AddProgress(AValue); }
    double GetMaxValue() const override { return Gauge->GetMaxValue(); }
    double GetCurValue() const override { return Gauge->GetCurValue(); }

    void ChangeText(const QString &AText) override; // the window grows with it, but never jumps back
    void AddProgressText(const QString &AText);     // a new line of the log
    void AddToLastProgressText(const QString &AText);

    bool Stopped() const override { return FStopped; }
    void ActivateCancelButton(); // the operation has ended; waits until the user has read the log

    void reject() override;

    TciAnimated *Image;
    Tqrv_vcl_Label *LabelText;
    TDragGauge *Gauge;
    TSpeedButtonNew *CancelSBtn;
    Tqrv_RichEdit *RichProgress;
    TButtonNew *ButCancel;

protected:
    bool KeyDown(QKeyEvent &AEvent) override;
    void hideEvent(QHideEvent *AEvent) override;

private:
    void SetWindowText(const QString &AText, QSize AMinimum);
    void ShowLogEnd();
    void AskCancel();

    std::optional<TWait> FWait; // while the window is open
    bool FStopped = false;
};
