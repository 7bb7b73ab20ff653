#include "qrv_Forms.h"

#include "Cursor.h"
#include "Event.h"
#include "qrv_FormUtils.h"
#include "qrv_LangVersions.h"
#include "qrv_Persistent.h"
#include "qrv_vcl_Image.h"

#include <QApplication>
#include <QKeyEvent>
#include <QLabel>
#include <QPushButton>
#include <QToolButton>
#include <QWindow>

// Blocks keep more distance than the rows in them.
static QGridLayout *NoveOkno(QWidget *AControl = nullptr)
{
    auto *Okno = new QGridLayout(AControl);
    Okno->setHorizontalSpacing(16);
    Okno->setVerticalSpacing(12);
    return Okno;
}

Tqrv_Frame::Tqrv_Frame() : Okno(NoveOkno(this))
{
    Okno->setContentsMargins(0, 0, 0, 0); // the window has them
}

Tqrv_Form::Tqrv_Form() : Okno(NoveOkno()), Tlacitka(new QHBoxLayout)
{
    auto *Svisle = new QVBoxLayout(this);
    Svisle->setSizeConstraint(QLayout::SetFixedSize); // otherwise hidden panels leave the window tall
    Svisle->setSpacing(12);
    Svisle->addLayout(Okno, 1);
    Svisle->addLayout(Tlacitka);
    Tlacitka->setSpacing(6);
    Tlacitka->addStretch();
    qApp->installEventFilter(this);
}

// Labels, speed buttons, shapes and pictures never take the focus and lie behind the other controls.
static void PutGraphicControlsBehind(QWidget *AForm)
{
    const QList<QWidget *> Controls = GetChildControls(AForm, /*ARecursive=*/true);
    for (auto i = Controls.rbegin(); i != Controls.rend(); ++i) {
        const auto *Component = dynamic_cast<Tqrv_Component *>(*i);
        if (qobject_cast<QLabel *>(*i) || qobject_cast<QToolButton *>(*i) ||
            (Component && Component->IsGraphic())) {
            (*i)->setFocusPolicy(Qt::NoFocus);
            (*i)->lower();
        }
    }
}

void Tqrv_Form::AfterCreate()
{
    if (objectName().isEmpty())
        setObjectName(ClassNameOf(typeid(*this)).mid(1));
    PutGraphicControlsBehind(this);
    SetFormLanguage(*this);
}

TButtonNew *Tqrv_Form::PridejTlacitko(TButtonNew *&AButton, const QString &AName, TBitBtnKind AKind)
{
    PridejTlacitko(AButton, AName, GetKindCaption(AKind), GetKindResult(AKind));
    LoadGlyph(*AButton, GetKindGlyph(AKind));
    return AButton;
}

void Tqrv_Form::ZaradTlacitko(QPushButton *AButton, const QString &AName, const QString &ACaption,
                              int AResult)
{
    AButton->setObjectName(AName);
    FindTextProperty(AButton, "Caption")->Set(0, ACaption);
    Tlacitka->addWidget(AButton);
    if (AResult != mrNone)
        connect(AButton, &QPushButton::clicked, this, TEvent<>([this, AResult] { done(AResult); }));
    if (AResult == mrOk || AResult == mrYes)
        AButton->setDefault(true);
    if (AResult == mrCancel || (AResult == mrNo && !CancelButton))
        CancelButton = AButton;
}

void Tqrv_Form::setVisible(bool AVisible)
{
    if (AVisible) // or QDialog makes the first button the default one
        for (QPushButton *Button : findChildren<QPushButton *>())
            Button->setAutoDefault(false);
    if (AVisible && Creating_SetPosition)
        SetFirstPosition();
    QDialog::setVisible(AVisible);
}

void Tqrv_Form::SetFirstPosition()
{
    Creating_SetPosition = false;
    if (!testAttribute(Qt::WA_Resized))
        adjustSize();
    MoveFormToDefaultMonitor(*this);
    CenterFormOnMonitor(*this);
}

QWidget *WindowInFront()
{
    if (QWidget *Active = QApplication::activeWindow())
        return Active;
    if (QWidget *Modal = QApplication::activeModalWidget())
        return Modal;
    for (QWidget *Window : QApplication::topLevelWidgets())
        if (Window->isVisible() && dynamic_cast<Tqrv_Form *>(Window))
            return Window;
    return nullptr;
}

int Tqrv_Form::ShowModal()
{
    const TLiftHourglass Lifted;
    const QPointer<QWidget> Previous = WindowInFront();
    if (Previous && Previous != this) {
        create();
        windowHandle()->setTransientParent(Previous->windowHandle());
    }
    const int Result = exec();
    if (Previous)
        Previous->activateWindow(); // not every desktop does so itself
    return Result == mrNone ? mrCancel : Result;
}

void Tqrv_Form::done(int AResult)
{
    const QPointer<Tqrv_Form> Self(this);
    SendMessageToControlTree(this, &Tqrv_Component::BeforeCloseQuery);
    if (Self && CloseQuery())
        QDialog::done(AResult);
}

static bool IsEnter(const QKeyEvent &AEvent)
{
    return AEvent.key() == Qt::Key_Return || AEvent.key() == Qt::Key_Enter;
}

bool Tqrv_Form::eventFilter(QObject *AReceiver, QEvent *AEvent)
{
    const bool Press = AEvent->type() == QEvent::KeyPress;
    if (!Press && AEvent->type() != QEvent::KeyRelease)
        return false;
    // A key that the focused control leaves goes on to its parents; it came by here already.
    QWidget *Focused = QApplication::focusWidget();
    if (AReceiver != (Focused ? Focused : this) || static_cast<QWidget *>(AReceiver)->window() != this)
        return false;
    auto &Key = *static_cast<QKeyEvent *>(AEvent);
    if (!Press && Key.isAutoRepeat())
        return false; // X11 repeats the release while the key is held
    if (Key.isAutoRepeat() && IsEnter(Key) && qobject_cast<QPushButton *>(AReceiver))
        return true; // held from the window before, it would answer this one unread
    const QPointer<QObject> Receiver = AReceiver;
    return (Press ? KeyDown(Key) : KeyUp(Key)) || !Receiver;
}

// Instead of QDialog's own rules, by which Enter clicks the first button and Escape closes the window.
void Tqrv_Form::keyPressEvent(QKeyEvent *AEvent)
{
    QPushButton *Button = nullptr;
    if (IsEnter(*AEvent)) {
        Button = qobject_cast<QPushButton *>(focusWidget());
        for (QPushButton *Candidate : findChildren<QPushButton *>())
            if (!Button && Candidate->isDefault() && Candidate->isVisible())
                Button = Candidate;
    } else if (AEvent->key() == Qt::Key_Escape) {
        Button = CancelButton;
    }
    const bool Plain = !(AEvent->modifiers() & ~Qt::KeypadModifier) && !AEvent->isAutoRepeat();
    if (Button && Plain && Button->isVisible() && Button->isEnabled())
        Button->click();
    else
        QWidget::keyPressEvent(AEvent);
}
