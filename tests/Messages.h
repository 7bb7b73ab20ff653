#pragma once

#include "UserInterface.h"

#include <gtest/gtest.h>
#include <QStringList>

// While it lives, it answers the program's messages and keeps what they and the errors say.
class TMessageRecorder {
public:
    TMessageRecorder() { TUserInterface::Install(std::make_unique<TRecorder>(*this)); }
    ~TMessageRecorder() { TUserInterface::Install(nullptr); }
    TMessageRecorder(const TMessageRecorder &) = delete;
    TMessageRecorder &operator=(const TMessageRecorder &) = delete;

    QStringList Messages;
    QStringList Errors;
    QList<int> Answers; // to the next messages; the others get Cancel

private:
    struct TRecorder : TUserInterface {
        explicit TRecorder(TMessageRecorder &AKept) : Kept(AKept) {}
        int MessageMovieDlg(const QString &AMsg, TMsgDlgType, int AButtons) override
        {
            EXPECT_NE(AButtons, 0) << "no button closes: " << qPrintable(AMsg);
            Kept.Messages += AMsg;
            return Kept.Answers.isEmpty() ? mrCancel : Kept.Answers.takeFirst();
        }
        void WriteError(const QString &AText) override { Kept.Errors += AText; }
        TMessageRecorder &Kept;
    };
};
