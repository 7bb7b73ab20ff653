#pragma once

#include <optional>
#include <QByteArray>
#include <QString>

// XLSX files with an opening password: a compound file that holds the encrypted package. Written in the
// agile scheme; the standard one, of older spreadsheet programs, is read too.

// The package; nothing when the password is wrong. Throws EWorkbookError when the file is broken.
std::optional<QByteArray> DecryptPackage(const QByteArray &ABytes, const QString &APassword);

QByteArray EncryptPackage(const QByteArray &APackage, const QString &APassword);
