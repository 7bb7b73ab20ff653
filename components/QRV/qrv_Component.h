#pragma once

#include "Colors.h"

#include <functional>
#include <optional>
#include <QPalette>
#include <QPointer>
#include <QString>
#include <type_traits>

class QEvent;
class QFocusEvent;
class QKeyEvent;
class QMouseEvent;
class QWidget;
class TReader;
class TWriter;
struct TFont;
struct TTextProperty;

// What the framework adds to a control. A control derives straight from Qt's and from this:
//
//     class Tqrv_vcl_ComboBox : public QComboBox, public Tqrv_Component
//
// Its events OnUserClick, OnUserChange and OnValueChange fire for the user's own acts, never for the
// program's. Qt has signals for that: clicked, activated, textEdited. Where it has none, the user's work is
// what changes while the control handles the user's input, see IsUserInput.
class Tqrv_Component {
public:
    virtual ~Tqrv_Component() = default;

    int Tag = 0; // a number and a text by which a control is found among its siblings
    QString TagString;

    // For the tools that collect the texts of windows for translation; the program does not read them.
    bool LangScan = true;
    QString LangStatus;
    QString LangProperties;

    // Messages, see SendMessageToControlTree.
    virtual void BeforeCloseQuery() {}   // a delayed event that still waits is due now
    virtual void TranslateCompTexts() {} // the texts of a language have been set

    virtual bool TakesLanguageFont() const { return true; }
    virtual bool IsEditing() const { return false; } // a grid's cell or a tree's label is being edited
    virtual bool IsGraphic() const { return false; } // a shape or picture: behind the others, no focus
    // A text that only this control has, such as a chart's axis captions, by its name in the language keys.
    virtual std::optional<TTextProperty> FindOwnText(const QString &AName);

    // What a control stores beyond its texts and its place, in the order of its fields.
    virtual bool Load(TReader &) { return true; }
    virtual bool Save(TWriter &) const { return true; }
};

// For controls that show their caption otherwise than Qt's.
class Iqrv_ComponentText {
public:
    virtual ~Iqrv_ComponentText() = default;
    virtual QString GetCaption() const = 0;
    virtual void SetCaption(const QString &ACaption) = 0;
};

// The control and all below it, parents first. The pointers turn null when a handler deletes a control.
QList<QPointer<QWidget>> GetControlTree(QWidget *AControl);

// Hands a message to a control and all controls below it:
//     SendMessageToControlTree(Form, &Tqrv_Component::TranslateCompTexts);
template<class... TArgs>
void SendMessageToControlTree(QWidget *AControl, void (Tqrv_Component::*AMessage)(TArgs...),
                              std::type_identity_t<TArgs>... AArgs)
{
    for (const QPointer<QWidget> &Control : GetControlTree(AControl))
        if (auto *Component = dynamic_cast<Tqrv_Component *>(Control.data()))
            (Component->*AMessage)(AArgs...);
}

// The frame or window that a control or menu item belongs to; the language keys list it under that class.
QWidget *GetOwner(const QObject *AComponent);
// The control or menu item of that name, in any letter case, that belongs to the frame or window.
QObject *FindComponent(QWidget *AOwner, const QString &AName);

// A text of a control or menu item; or a list of them, such as the items of a combo box.
struct TTextProperty {
    std::function<QString(int AIndex)> Get;
    std::function<void(int AIndex, const QString &AText)> Set;
    int Count = 1;
    bool IsList = false;
};
// Finds it by the name in the language keys, in any letter case: "Caption", "Hint", "Text" or "Items".
std::optional<TTextProperty> FindTextProperty(QObject *AComponent, const QString &AName);

// A disabled control stays grey in both.
void SetFont(QWidget *AControl, const TFont &AFont); // a font with its colour
void SetColor(QWidget *AControl, QPalette::ColorRole ARole, TColor AColor);

// Whether the user leaves the control. A message box or a pop-up list takes the focus too, but gives it back.
bool IsLeaving(const QFocusEvent &AEvent);

bool IsUserInput(const QEvent &AEvent); // keys, the mouse, other ways to write, and what is dropped
bool TypesText(const QKeyEvent &AEvent);

// A click is a press and a release of the left button over the same control.
class TKlik {
public:
    void Stiskni(const QMouseEvent &AEvent);
    bool Pust(const QMouseEvent &AEvent, const QWidget &AControl); // whether that was a click

private:
    bool FStisknuto = false;
};
