#include "_qrv_TextEditor.h"

#include "qrv_RichEdit.h"

TFqrv_EditText::TFqrv_EditText()
{
    setWindowTitle("Editor textu");
    layout()->setSizeConstraint(QLayout::SetDefaultConstraint);
    resize(560, 400);

    Okno->addWidget(FrameEditor = new Tqrv_FrameTextEdit, 0, 0);
    FrameEditor->setObjectName("FrameEditor");
    FrameEditor->RichEdit->AutoColor = true;
    FrameEditor->RichEdit->ColorOnReadOnly = clSilver;
    SetFont(FrameEditor->RichEdit, {.Name = "Arial"});

    PridejTlacitko(ButOK, "ButOK", bkOK);
    PridejTlacitko(ButCancel, "ButCancel", bkCancel);
}

bool EditujText(const QString &ACaption, QString &AText, int AOptions, const TEditTextWindow &AWindow)
{
    const auto F = Tqrv_Form::Create<TFqrv_EditText>();
    F->setWindowTitle(ACaption);
    F->resize(AWindow.Width < 0 ? F->width() : AWindow.Width,
              AWindow.Height < 0 ? F->height() : AWindow.Height);
    F->FrameEditor->Init(AText, AOptions, AWindow.Font);
    F->FrameEditor->RichEdit->setFocus();
    F->ButOK->setVisible(!(AOptions & teReadOnly));
    if (F->ShowModal() != mrOk)
        return false;
    AText = F->FrameEditor->GetText();
    return true;
}

bool EditujRadkyTextu(const QString &ACaption, QStringList &AList, int AOptions,
                      const TEditTextWindow &AWindow)
{
    QString Text = AList.join('\r');
    if (!EditujText(ACaption, Text, AOptions, AWindow))
        return false;
    AList = Text.split('\r');
    return true;
}
