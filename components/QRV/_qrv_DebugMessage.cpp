#include "_qrv_DebugMessage.h"

#include "Font.h"
#include "qrv_Debug.h"
#include "qrv_FormUtils.h"
#include "qrv_Types.h"
#include "qrv_vcl_Check.h"
#include "qrv_vcl_Image.h"
#include "qrv_vcl_Label.h"
#include "SpeedButtonNew.h"

#include <QClipboard>
#include <QGuiApplication>
#include <QPlainTextEdit>
#include <QRegularExpression>

// Its captions are for developers, and the same in every language.
TFqrv_DebugMessage::TFqrv_DebugMessage()
{
    setWindowTitle("Debug messages");
    layout()->setSizeConstraint(QLayout::SetDefaultConstraint);
    resize(900, 560);

    Okno->addWidget(MemoComment = new QPlainTextEdit, 0, 0);
    MemoComment->setReadOnly(true);
    MemoComment->setLineWrapMode(QPlainTextEdit::NoWrap);

    auto *Nastroje = new QHBoxLayout;
    const auto Tool = [&](TSpeedButtonNew *&AButton, const QString &ACaption, const QString &AGlyph,
                          TEvent<> AOnClick) {
        Nastroje->addWidget(AButton = new TSpeedButtonNew(ACaption));
        LoadGlyph(*AButton, AGlyph);
        AButton->OnClick = AOnClick;
    };
    Tool(ButCommentGoToDown, {}, "GoToDown", [this] { MemoComment->moveCursor(QTextCursor::End); });
    Tool(ButCommentAddSplitLine, "---", {}, [this] { MemoComment->appendPlainText(QString(80, '-')); });
    Tool(ButCommentClipboard, {}, "Clipboard", [this] { CopyLastPart(); });
    Nastroje->addWidget(LabelFile = new Tqrv_vcl_Label, 1);
    Okno->addLayout(Nastroje, 1, 0);

    auto *Prepinace = new QGridLayout;
    Prepinace->setHorizontalSpacing(16);
    const auto Check = [&](Tqrv_vcl_CheckBox *&ACheck, const QString &ACaption, std::atomic<bool> &AValue) {
        ACheck = new Tqrv_vcl_CheckBox;
        ACheck->setText(ACaption);
        ACheck->OnUserClick = [ACheck, &AValue] { AValue = ACheck->isChecked(); };
        Prepinace->addWidget(ACheck, int(FSwitches.size()) % 3, int(FSwitches.size()) / 3);
        FSwitches.push_back({ACheck, AValue});
    };
    Tqrv_DebugLog &Log = GlobalDebugLog();
    Check(CheckMessageToFile, "Write messages to file", Log.LogToFile);
    Check(CheckMessageToScreen, "Write messages to screen", Log.LogToScreen);
    Check(CheckMessageToWindowsMessage, "Write messages to window messages", Log.LogToMessage);
    Check(CheckErrors, "log error messages", Log.LogErrors);
    Check(CheckDetailedMessage, "log detailed messages", Log.LogDetailed);
    Check(CheckQRV_User, "QRV user", FrameworkUser);
    CheckQRV_User->OnUserClick = [this] {
        FrameworkUser = CheckQRV_User->isChecked();
        UpdateMainFormContent();
    };
    Prepinace->setColumnStretch(2, 1);
    Okno->addLayout(Prepinace, 2, 0);

    PridejTlacitko(ButZpet, "ButZpet", "Close", mrCancel);

    AddNewLines();
    Log.OnNewLines = [this] { AddNewLines(); };
}

TFqrv_DebugMessage::~TFqrv_DebugMessage()
{
    GlobalDebugLog().OnNewLines = nullptr;
}

void TFqrv_DebugMessage::AfterSetLangVersion()
{
    SetFont(MemoComment, {.Name = "Courier New"}); // its columns stand in line only so
}

void TFqrv_DebugMessage::ShowSwitches()
{
    for (const auto &[Check, Value] : FSwitches)
        Check->setChecked(Value);
    LabelFile->SetCaption(GlobalDebugLog().FileName());
}

void TFqrv_DebugMessage::AddNewLines()
{
    const QStringList Lines = GlobalDebugLog().DebugMessages(FShown);
    FShown += int(Lines.size());
    if (!Lines.isEmpty())
        MemoComment->appendPlainText(Lines.join('\n'));
}

void TFqrv_DebugMessage::CopyLastPart()
{
    static const QRegularExpression Separator("-{11}.*");
    const QStringList Lines = MemoComment->toPlainText().split('\n');
    QGuiApplication::clipboard()->setText(Lines.mid(Lines.lastIndexOf(Separator) + 1).join('\n'));
}

void ShowDebugMessages()
{
    if (!GlobalDebugMessageWindow) {
        GlobalDebugMessageWindow = Tqrv_Form::Create<TFqrv_DebugMessage>();
        qAddPostRoutine([] { GlobalDebugMessageWindow.reset(); });
    }
    GlobalDebugMessageWindow->ShowSwitches();
    GlobalDebugMessageWindow->hide(); // a window that is open stays below a modal one
    GlobalDebugMessageWindow->ShowInFront();
}
