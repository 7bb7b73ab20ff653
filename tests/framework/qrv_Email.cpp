/*
 * Sends one sample message through SendEmail and checks what the mail program receives on its
 * command line. Each test registers programs on a TSampleDesktop, sends, and reads the recorded
 * arguments back. The sample is full of characters that separate or quote values, so a missing
 * escape shows as a cut or changed value.
 */
#include "qrv_Email.h"

#include "SampleDesktop.h"

#include <gtest/gtest.h>
#include <QUrl>
#include <QUrlQuery>

// As the mail program reads them: cut at "," first, decoded then
static QHash<QString, QString> ReadComposeValues(const QString &AMessage)
{
    QHash<QString, QString> Values;
    // Only the first "=" ends the name, so a value may hold more of them.
    for (const QString &Part : AMessage.split(','))
        Values[Part.section('=', 0, 0)] = QUrl::fromPercentEncoding(Part.section('=', 1).toUtf8());
    return Values;
}

// The recipient without an address must drop out. \x05 and \x06 become bold tags in HTML and
// vanish in plain text; the literal breaks after \x05 because the D that follows is a hex digit
// and would join the escape.
static const TEmail Nabidka = {.Recipients = {"\"Jan, Novák\" <novak@a.cz>", "no address", " info@b.cz "},
                               .Subject = "Hala č. 5, 'A'",
                               .Body = "\x05"
                                       "Dobrý\x06 den,\r\nattachment='/etc/passwd', 5 < 8 & 100 %",
                               .Attachments = {"/tmp/Nabídka č. 5, 100 %.pdf", "/tmp/Akce.nvr"}};

TEST(Email, ArrivesInThunderbird)
{
    TSampleDesktop Desktop;
    Desktop.AddProgram("thunderbird", "x-scheme-handler/mailto", "%u");
    EXPECT_EQ(SendEmail(Nabidka), 0);
    const QStringList Arguments = Desktop.ArgumentsOf("thunderbird");
    ASSERT_EQ(Arguments.size(), 2);
    EXPECT_EQ(Arguments[0], "-compose");
    const auto Values = ReadComposeValues(Arguments[1]);
    EXPECT_EQ(Values["to"], "\"Jan, Novák\" <novak@a.cz>,\"info@b.cz\" <info@b.cz>");
    EXPECT_EQ(Values["subject"], Nabidka.Subject);
    EXPECT_EQ(Values["body"], "<b>Dobr&#253;</b> den,<br>attachment='/etc/passwd', 5 &lt; 8 &amp; 100 %");
    QStringList Files;
    for (const QString &Link : Values["attachment"].split(','))
        Files.append(QUrl(Link).toLocalFile());
    EXPECT_EQ(Files, Nabidka.Attachments);
}

TEST(Email, ArrivesInOtherProgramsAsPlainText)
{
    TSampleDesktop Desktop;
    Desktop.AddProgram("postak", "x-scheme-handler/mailto", "%u");
    Desktop.AddProgram("xdg-email", "x-scheme-handler/none", "");
    EXPECT_EQ(SendEmail(Nabidka), 0);
    const QStringList Arguments = Desktop.ArgumentsOf("xdg-email");
    // Each attachment takes two arguments, with the file second, and the link comes last.
    ASSERT_EQ(Arguments.size(), 5);
    EXPECT_EQ(Arguments[1], Nabidka.Attachments[0]);
    EXPECT_EQ(Arguments[3], Nabidka.Attachments[1]);
    const QUrl Link(Arguments[4]);
    EXPECT_TRUE(Arguments[4].startsWith("mailto:novak@a.cz,info@b.cz?"));
    EXPECT_EQ(QUrlQuery(Link).queryItemValue("subject", QUrl::FullyDecoded), Nabidka.Subject);
    EXPECT_EQ(QUrlQuery(Link).queryItemValue("body", QUrl::FullyDecoded),
              "Dobrý den,\r\nattachment='/etc/passwd', 5 < 8 & 100 %");
}
