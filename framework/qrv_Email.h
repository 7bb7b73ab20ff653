#pragma once

#include <QStringList>

// A mail is handed to the user's mail program, where the user looks at it and sends it.

struct TEmail {
    QStringList Recipients; // "address" or "name <address>"; entries without an address are left out
    QStringList Names = {}; // instead of those in Recipients, in the same order
    QString Subject = {};
    QString Body = {}; // a formatted text
    QStringList Attachments = {};
};

// 0 when the mail program was started.
int SendEmail(const TEmail &AEmail);
int SendEmailTo(const QString &AAddress, const QString &AName, const QString &ASubject = {},
                const QString &ABody = {}, const QStringList &AAttachments = {});
