#include "qrv_Forms.h"

#include "Cursor.h"
#include "Event.h"
#include "Programs.h"
#include "qrv_Email.h"
#include "qrv_FormContent.h"
#include "qrv_FormUtils.h"
#include "qrv_LangStore.h"
#include "qrv_StringBaseUtils.h"
#include "qrv_vcl_Image.h"
#include "qrv_vcl_Label.h"
#include "qrv_WindowsUtils.h"

#include <QApplication>
#include <QKeyEvent>
#include <QLabel>
#include <QLineEdit>
#include <QPushButton>
#include <QScreen>
#include <QThread>
#include <QToolButton>
#include <QWindow>

// Blocks keep more distance than the rows in them.
static void SetDistances(QGridLayout &AOkno)
{
    AOkno.setContentsMargins(0, 0, 0, 0); // the window has them
    AOkno.setHorizontalSpacing(16);
    AOkno.setVerticalSpacing(12);
}

Tqrv_Frame::Tqrv_Frame() : Okno(new QGridLayout(this))
{
    SetDistances(*Okno);
}

Tqrv_Form::Tqrv_Form() : Tlacitka(new QHBoxLayout), FContent(new Tqrv_FormContent)
{
    Okno = FContent->Okno;
    SetDistances(*Okno);
    auto *Svisle = new QVBoxLayout(this);
    Svisle->setSizeConstraint(QLayout::SetFixedSize); // otherwise hidden panels leave the window tall
    Svisle->setSpacing(12);
    Svisle->addWidget(FContent, 1);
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

static void NameAfterClass(QWidget &AControl)
{
    if (AControl.objectName().isEmpty())
        AControl.setObjectName(GetKeyPrefix(AControl));
}

static void MakeRoomForTitle(const QWidget &AForm)
{
    constexpr int Buttons = 130; // and the icon
    QFont Bold = AForm.font();
    Bold.setBold(true);
    const int Title = QFontMetrics(Bold).horizontalAdvance(AForm.windowTitle());
    static_cast<QVBoxLayout *>(AForm.layout())->addStrut(Title + Buttons);
}

void Tqrv_Form::AfterCreate()
{
    NameAfterClass(*this);
    for (QWidget *Control : GetChildControls(this, /*ARecursive=*/true))
        if (dynamic_cast<Tqrv_Frame *>(Control))
            NameAfterClass(*Control);
    PutGraphicControlsBehind(this);
    if (Creating_SetLangTexts)
        SetFormLanguage(*this);
    MakeRoomForTitle(*this);
}

TButtonNew *Tqrv_Form::PridejTlacitko(TButtonNew *&AButton, const QString &AName, TBitBtnKind AKind)
{
    PridejTlacitko(AButton, AName, {}, GetKindResult(AKind));
    AButton->SetKind(AKind);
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

// --- Showing

void Tqrv_Form::setVisible(bool AVisible)
{
    if (!AVisible || isVisible()) {
        const bool HadFocus = !AVisible && isActiveWindow();
        QDialog::setVisible(AVisible);
        if (QWindow *Below = HadFocus ? windowHandle()->transientParent() : nullptr)
            Below->requestActivate(); // not every desktop does so itself
        return;
    }
    const TLogProc Log("Tqrv_Form.DoShow:", ClassNameOf(typeid(*this)));
    for (QPushButton *Button : findChildren<QPushButton *>()) {
        Button->setAutoDefault(false); // or QDialog makes the first one the default
        if (!Showning_Finished && Button->isDefault())
            FDefaultButton = Button;
    }
    if (!Showning_Finished) {
        PutButtonsLast();
        BeginAtDefaultButton();
        PutOnTaskBar();
    }
    SetFirstPosition();
    QDialog::setVisible(true);
    if (!Showning_Finished)
        connect(windowHandle(), &QWindow::screenChanged, FContent, &QWidget::updateGeometry);
    Showning_Finished = true;
}

// The one that Enter clicks now.
void Tqrv_Form::ShowDefaultButton()
{
    auto *Button = qobject_cast<QPushButton *>(focusWidget());
    if (!Button)
        Button = FDefaultButton;
    for (QPushButton *Other : findChildren<QPushButton *>())
        Other->setDefault(Other == Button);
}

// For Tab, which otherwise goes through the controls in the order in which they were made.
void Tqrv_Form::PutButtonsLast()
{
    QWidget *Last = previousInFocusChain();
    while (Last != this && Last->focusPolicy() == Qt::NoFocus) // setTabOrder passes over those
        Last = Last->previousInFocusChain();
    for (int i = 0; i < Tlacitka->count(); ++i)
        if (QWidget *Button = Tlacitka->itemAt(i)->widget()) {
            setTabOrder(Last, Button);
            Last = Button;
        }
}

// Where Tab comes first to another button, Enter would click that one.
void Tqrv_Form::BeginAtDefaultButton()
{
    if (focusWidget() || !FDefaultButton)
        return;
    const auto IsStop = [this](const QWidget &AControl) {
        return AControl.focusPolicy() & Qt::TabFocus && AControl.isEnabled() && AControl.isVisibleTo(this);
    };
    const QWidget *First = nextInFocusChain();
    while (First != this && !IsStop(*First))
        First = First->nextInFocusChain();
    if (qobject_cast<const QPushButton *>(First))
        FDefaultButton->setFocus();
}

// A dialog stands on the task bar only as part of another window. At start-up there is none yet.
void Tqrv_Form::PutOnTaskBar()
{
    const auto IsOnTaskBar = [](QWidget *AWindow) {
        const auto *Form = dynamic_cast<Tqrv_Form *>(AWindow);
        return Form && Form->isVisible() && (Form == MainForm || Form->IsShownOnTaskBar);
    };
    if (this == MainForm || windowType() != Qt::Dialog ||
        std::ranges::any_of(QApplication::topLevelWidgets(), IsOnTaskBar))
        return;
    IsShownOnTaskBar = true;
    setWindowFlags(Qt::Window | Qt::CustomizeWindowHint | Qt::WindowTitleHint | Qt::WindowSystemMenuHint |
                   Qt::WindowCloseButtonHint | (windowFlags() & Qt::WindowStaysOnTopHint));
}

// In a hidden window, frames and panels keep the size that they had before their controls were filled.
static void ActivateLayouts(QWidget *AForm)
{
    const QList<QWidget *> Controls = GetChildControls(AForm, /*ARecursive=*/true);
    for (auto i = Controls.rbegin(); i != Controls.rend(); ++i) // the inner ones first
        if (QLayout *Layout = (*i)->layout())
            Layout->activate();
    AForm->layout()->activate();
}

// The texts of another language may need more than the size that the window was left with.
static void MakeRoomAtPlace(Tqrv_Form &AForm)
{
    const QScreen *Monitor = QGuiApplication::screenAt(AForm.pos());
    ActivateLayouts(&AForm);
    if (Monitor)
        FitFormInto(AForm, Monitor->availableGeometry());
}

// Before the desktop makes the window: afterwards Qt would put the content there, and the frame above it.
void Tqrv_Form::SetFirstPosition()
{
    if (const int Height = GetMaxMonitorWorkAreaHeight(); Height > 0 && minimumHeight() > Height)
        setMinimumHeight(Height);
    if (!Creating_SetPosition) {
        if (!windowHandle() && !isMaximized())
            MakeRoomAtPlace(*this);
        return;
    }
    const bool HasSize = testAttribute(Qt::WA_Resized);
    ActivateLayouts(this);
    Creating_SetPosition = false;
    const auto FitContent = [&] {
        FContent->updateGeometry(); // another monitor may have less room
        if (!HasSize)
            adjustSize();
    };
    FitContent();
    MoveFormToDefaultMonitor(*this);
    FitContent();
    CenterFormOnMonitor(*this);
}

void Tqrv_Form::SetPositionTo(const QPoint &APlace)
{
    Creating_SetPosition = !QGuiApplication::screenAt(APlace);
    if (Creating_SetPosition)
        SetFirstPosition();
    else
        move(APlace);
}

void Tqrv_Form::CorrectMarginsToScreen()
{
    if (const QScreen *Monitor = QGuiApplication::screenAt(pos()))
        FitFormInto(*this, Monitor->geometry());
}

void Tqrv_Form::Maximize()
{
    setGeometry(screen()->availableGeometry());
    setWindowState(Qt::WindowMaximized);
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

QWidget *Tqrv_Form::PutInFront()
{
    QWidget *Previous = WindowInFront();
    if (Previous && Previous != this) {
        if (!isVisible())
            SetFirstPosition();
        create();
        windowHandle()->setTransientParent(Previous->windowHandle());
    }
    return Previous;
}

void Tqrv_Form::ShowInFront()
{
    PutInFront();
    show();
    activateWindow();
}

namespace {

// Refuses the clicks that came while the window was closing. Its event loop still hands them over, and they
// would start a command inside the one that waits for the window. Windows above have event loops of their
// own.
class TClickGate : public QObject {
public:
    explicit TClickGate(const QDialog &ADialog)
        : FDialog(ADialog), FLoopLevel(QThread::currentThread()->loopLevel() + 1)
    {
        qApp->installEventFilter(this);
    }

    bool eventFilter(QObject *, QEvent *AEvent) override
    {
        const QEvent::Type Type = AEvent->type();
        return (Type == QEvent::MouseButtonPress || Type == QEvent::MouseButtonDblClick) &&
               !FDialog.isVisible() && QThread::currentThread()->loopLevel() == FLoopLevel;
    }

private:
    const QDialog &FDialog;
    const int FLoopLevel;
};

} // namespace

int ShowDialog(QDialog &ADialog)
{
    const TClickGate Gate(ADialog);
    const int Result = ADialog.exec();
    ADialog.hide(); // a logout leaves it open, and its handlers would run while it is destroyed
    return Result;
}

int Tqrv_Form::ShowModal()
{
    const TLiftHourglass Lifted;
    const QPointer<QWidget> Previous = PutInFront();
    const int Result = ShowDialog(*this);
    if (Previous)
        Previous->activateWindow();
    return Result == mrNone ? mrCancel : Result;
}

int Tqrv_Form::SwitchToModal()
{
    hide();
    return ShowModal();
}

// --- Closing

void Tqrv_Form::closeEvent(QCloseEvent *AEvent)
{
    const QPointer<Tqrv_Form> Self(this);
    OnBeforeClose();
    if (Self)
        QDialog::closeEvent(AEvent);
}

void Tqrv_Form::done(int AResult)
{
    const QPointer<Tqrv_Form> Self(this);
    SendMessageToControlTree(this, &Tqrv_Component::BeforeCloseQuery);
    if (Self && CloseQuery())
        QDialog::done(AResult);
}

// --- Sizing

void Tqrv_Form::resizeEvent(QResizeEvent *AEvent)
{
    QDialog::resizeEvent(AEvent);
    if (OnResizeDelay && !FIsResizing)
        FResizeDelay.Start(ResizingDelay);
}

void Tqrv_Form::ResizeDelay()
{
    const QPointer<Tqrv_Form> Self(this);
    FIsResizing = true;
    OnResizeDelay();
    if (Self)
        FIsResizing = false;
}

void Tqrv_Form::changeEvent(QEvent *AEvent)
{
    QDialog::changeEvent(AEvent);
    if (AEvent->type() != QEvent::WindowStateChange || FIsResizing || windowState() == FOldWindowState)
        return;
    OnWindowStateChange(std::exchange(FOldWindowState, windowState()), windowState());
}

// --- Keys

static bool IsEnter(const QKeyEvent &AEvent)
{
    return AEvent.key() == Qt::Key_Return || AEvent.key() == Qt::Key_Enter;
}

// The press may have led to a message first, by leaving an edit. That took the release, unless it was a wait,
// which hands it on: the button would stay pressed.
static void EndLatePress(QObject *AReceiver, const QMouseEvent &AEvent)
{
    auto *Button = qobject_cast<QAbstractButton *>(AReceiver);
    if (Button && !(QGuiApplication::mouseButtons() & AEvent.button()))
        QMetaObject::invokeMethod(
            Button, [Button] { Button->setDown(false); }, Qt::QueuedConnection);
}

bool Tqrv_Form::eventFilter(QObject *AReceiver, QEvent *AEvent)
{
    switch (AEvent->type()) {
    case QEvent::FocusIn:
        if (AReceiver == focusWidget()) {
            ShowDefaultButton();
            if (static_cast<QFocusEvent *>(AEvent)->reason() != Qt::MouseFocusReason) // who clicks sees it
                FContent->ensureWidgetVisible(focusWidget());
        }
        return false;
    case QEvent::MouseButtonPress:
        EndLatePress(AReceiver, *static_cast<QMouseEvent *>(AEvent));
        return false;
    case QEvent::Shortcut:
        return ClickByLetter(AReceiver, *static_cast<QShortcutEvent *>(AEvent));
    case QEvent::ShortcutOverride: // accepted: no shortcut of a button or menu is looked for
        // Keys come to the window in front only. Qt misses that it is when it was clicked while another one
        // was closing, and would find no shortcut.
        if (AReceiver == windowHandle() && !QApplication::activeWindow()) {
            QT_IGNORE_DEPRECATIONS(QApplication::setActiveWindow(this);) // activateWindow asks the desktop
        }
        if (!RefusesShortCut(*static_cast<QKeyEvent *>(AEvent)))
            return IsWithheldFromEdit(AReceiver, *static_cast<QKeyEvent *>(AEvent));
        AEvent->accept();
        return true;
    case QEvent::KeyPress:
    case QEvent::KeyRelease:
        return FilterKey(AReceiver, *static_cast<QKeyEvent *>(AEvent));
    default:
        return false;
    }
}

bool Tqrv_Form::FilterKey(QObject *AReceiver, QKeyEvent &AEvent)
{
    const bool Press = AEvent.type() == QEvent::KeyPress;
    if (Press && IsHeldFromWindowBefore(AEvent))
        return true;
    // A key that the focused control leaves goes on to its parents; it came by here already.
    QWidget *Focused = QApplication::focusWidget();
    if (AReceiver != (Focused ? Focused : this) || static_cast<QWidget *>(AReceiver)->window() != this)
        return false;
    if (!Press && AEvent.isAutoRepeat())
        return false; // X11 repeats the release while the key is held
    if (AEvent.isAutoRepeat() && IsEnter(AEvent) && qobject_cast<QPushButton *>(AReceiver))
        return true; // one click is enough
    const QPointer<QObject> Receiver = AReceiver;
    if (Press)
        return ClickShortCut(AEvent) || EditTexts(AEvent) || KeyDown(AEvent) || !Receiver ||
               IsWithheldFromEdit(AReceiver, AEvent);
    if (!IsFormEditing(this) && WatchDebugKeys(AEvent) && ShowDebugMessages)
        ShowDebugMessages();
    return KeyUp(AEvent) || !Receiver;
}

// Its repeats would answer this window unread.
bool Tqrv_Form::IsHeldFromWindowBefore(const QKeyEvent &AEvent)
{
    if (!AEvent.isAutoRepeat())
        FKeyBeganHere = isActiveWindow();
    return AEvent.isAutoRepeat() && isActiveWindow() && !FKeyBeganHere;
}

// While a cell is being edited, only marked letters work. In an edit that only shows its text, Qt would leave
// Delete to the menu, which removes a chamber.
bool Tqrv_Form::RefusesShortCut(const QKeyEvent &AEvent)
{
    const bool IsForText =
        IsFormEditing(this) || (AEvent.key() == Qt::Key_Delete && IsTextEditControl(focusWidget()));
    return IsHeldFromWindowBefore(AEvent) ||
           (isActiveWindow() && !(AEvent.modifiers() & Qt::AltModifier) && IsForText);
}

// Commands have these keys. On Linux, Qt's edits delete with the first two and paste with the third.
bool Tqrv_Form::IsWithheldFromEdit(QObject *AReceiver, const QKeyEvent &AEvent) const
{
    const auto *Edit = qobject_cast<QLineEdit *>(AReceiver);
    const QKeyCombination Key(AEvent.modifiers() & ~Qt::KeypadModifier, Qt::Key(AEvent.key()));
    return Edit && Edit->window() == this &&
           (Key == (Qt::CTRL | Qt::Key_D) || Key == (Qt::CTRL | Qt::Key_U) ||
            Key == (Qt::CTRL | Qt::SHIFT | Qt::Key_Insert));
}

// The click counts with what was typed before it, though no edit is left.
void Tqrv_Form::ClickByKey(QAbstractButton *AButton)
{
    const QPointer<QAbstractButton> Button = AButton;
    SendMessageToControlTree(this, &Tqrv_Component::BeforeCloseQuery);
    if (Button)
        Button->click();
}

// Qt would click the button only after a moment, and what is typed meanwhile would go astray.
bool Tqrv_Form::ClickByLetter(QObject *AReceiver, const QShortcutEvent &AEvent)
{
    auto *Button = qobject_cast<QPushButton *>(AReceiver);
    if (!Button || Button->window() != this || AEvent.isAmbiguous())
        return false;
    ClickByKey(Button);
    return true;
}

// A disabled button keeps its key all the same.
bool Tqrv_Form::ClickShortCut(const QKeyEvent &AEvent)
{
    constexpr TShortCut Delete = 46;
    const TShortCut ShortCut = ShortCutFromKeyMessage(AEvent);
    if (ShortCut == 0 || IsFormEditing(this) || (ShortCut == Delete && IsTextEditControl(focusWidget())))
        return false;
    for (QWidget *Control : GetChildControls(this, /*ARecursive=*/true))
        if (auto *Button = dynamic_cast<TButtonNew *>(Control); Button && Button->IsShortCut(AEvent)) {
            if (Button->isEnabled())
                ClickByKey(Button);
            return true;
        }
    return false;
}

bool Tqrv_Form::EditTexts(const QKeyEvent &AEvent)
{
    const TShortCut ShortCut = ShortCutFromKeyMessage(AEvent);
    if (!TextEditEnabled || !EditLanguageTexts || ShortCut == 0)
        return false;
    if (ShortCut == TextEditControlHotKey)
        EditTextsUnderMouse();
    else if (ShortCut == TextEditHistoryHotKey)
        EditLanguageTexts({}, etHistory);
    else if (ShortCut == TextEditAllHotKey)
        EditLanguageTexts({}, etAll);
    else
        return false;
    return true;
}

// The texts of a frame stand under its class, unless the window around it has others.
static QString GetKeyPath(const QWidget &AControl)
{
    QString Path = AControl.objectName(), Found;
    for (const QWidget *Owner = GetOwner(&AControl); Owner; Owner = GetOwner(Owner)) {
        const QString InOwner = GetKeyPrefix(*Owner) + '.' + Path;
        if (!GlobalLangVersions().GetKeys(InOwner + '.').isEmpty())
            Found = InOwner;
        Path = Owner->objectName() + '.' + Path;
    }
    return Found.isEmpty() ? Path : Found;
}

void Tqrv_Form::EditTextsUnderMouse()
{
    const QWidget *Control = FindControlAtPos(this, QCursor::pos());
    if (Control && EditLanguageTexts(GetKeyPath(*Control), etControl))
        SetFormLanguage(*this);
}

// The marked letter needs no Alt while a button has the focus, which takes no text.
static QAbstractButton *FindButtonByLetter(const QWidget &AForm, int AKey)
{
    const QKeySequence Letter(QKeyCombination(Qt::AltModifier, Qt::Key(AKey)));
    if (qobject_cast<QAbstractButton *>(AForm.focusWidget()))
        for (QAbstractButton *Button : AForm.findChildren<QAbstractButton *>())
            if (Button->isVisible() && QKeySequence::mnemonic(Button->text()) == Letter)
                return Button;
    return nullptr;
}

// Instead of QDialog's own rules, by which Enter clicks the first button and Escape closes the window.
void Tqrv_Form::keyPressEvent(QKeyEvent *AEvent)
{
    QAbstractButton *Button = nullptr;
    if (IsEnter(*AEvent)) {
        Button = qobject_cast<QPushButton *>(focusWidget());
        for (QPushButton *Candidate : findChildren<QPushButton *>())
            if (!Button && Candidate->isDefault() && Candidate->isVisible())
                Button = Candidate;
    } else if (AEvent->key() == Qt::Key_Escape) {
        Button = CancelButton;
    } else {
        Button = FindButtonByLetter(*this, AEvent->key());
    }
    const bool Plain = !(AEvent->modifiers() & ~Qt::KeypadModifier) && !AEvent->isAutoRepeat();
    if (Button && Plain && Button->isVisible() && Button->isEnabled())
        ClickByKey(Button);
    else
        QWidget::keyPressEvent(AEvent);
}

// --- Links

void Tqrv_Form::WWW_LabelClick(const Tqrv_vcl_Label &ALabel)
{
    QString Address = ALabel.TagString;
    const QString Kind = CutToken(Address, "|");
    if (Kind == "WWW")
        OpenWebPage(Address);
    else if (Kind == "EMAIL" && !Address.isEmpty())
        SendEmailTo(Address, Address);
}
