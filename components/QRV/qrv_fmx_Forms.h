#pragma once

#include "qrv_Debug.h"
#include "qrv_Persistent.h"

#include <concepts>
#include <memory>
#include <QWidget>

// Base of windows that want the services of the framework, but neither the layout nor the dialog keys of
// Tqrv_Form: logged creation, texts of the language, a first place and the debug window. The constructor
// names the window, for its texts are found by that name.
class Tqrv_fmx_Form : public QWidget {
public:
    template<std::derived_from<Tqrv_fmx_Form> T, class... TArgs>
    static std::unique_ptr<T> Create(TArgs &&...AArgs)
    {
        const TLogProc Log("Tqrv_fmx_Form.Create:", ClassNameOf(typeid(T)));
        auto Form = std::make_unique<T>(std::forward<TArgs>(AArgs)...);
        Form->AfterCreate();
        return Form;
    }

    void setVisible(bool AVisible) override;

    virtual void AfterSetLangVersion() {} // the language has changed: refresh the texts set by code
    // Somebody asks for fresh content; what the arguments and the result mean is the window's own matter.
    virtual int UpDateContent(qint64, qint64, const QString &, Tqrv_Persistent *) { return 0; }

    bool Creating_SetPosition = true;  // the first show puts the window in the middle of its monitor
    bool Creating_SetLangTexts = true; // Create sets the texts of the language
    bool Showning_Finished = false;

protected:
    Tqrv_fmx_Form() = default;
    void keyReleaseEvent(QKeyEvent *AEvent) override;

private:
    void AfterCreate();

    bool DebugWindowReshown = false;
};
