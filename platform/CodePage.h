#pragma once

#include <QByteArray>
#include <QString>

// Texts with one byte for each letter. A letter that the code page lacks becomes "?".

// The ANSI code page of the program's files: windows-1250.
QString TextFromAnsi(QByteArrayView ABytes);
QByteArray TextToAnsi(const QString &AText);

// Others by their number, such as 1252. One that is not known stands for the ANSI code page.
QString TextFromCodePage(QByteArrayView ABytes, int ACodePage);
QByteArray TextToCodePage(const QString &AText, int ACodePage);

// The code page of a font's character set; 0 for a set that has none.
int CharsetToCodePage(int ACharset);
QString AnsiToUnicodeByCharset(int ACharset, QByteArrayView ABytes);
QByteArray UnicodeToAnsiByCharset(int ACharset, const QString &AText);

// For text files that hold every letter: UTF-16 with its byte-order mark.
QByteArray TextToUtf16(const QString &AText);

// The content of a text file, whoever wrote it: by its byte-order mark; without one UTF-8, as editors save,
// or what is not valid in that, the ANSI code page.
QString TextFromFileBytes(QByteArrayView ABytes);
// In the ANSI code page, or as UTF-16 when that would change a letter, such as "³".
QByteArray TextToFileBytes(const QString &AText);
