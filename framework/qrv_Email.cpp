/*
 * Hands an e-mail to the user's mail program. SendEmail makes the attachment paths absolute, looks
 * up the program registered for mailto links and chooses between Thunderbird's own command line
 * and xdg-email. Both ways take their recipients from ReadRecipients and percent-encode the texts.
 * A result of 0 means that the program was started, not that the message has gone.
 */
#include "qrv_Email.h"

#include "Cursor.h"
#include "Files.h"
#include "Programs.h"
#include "qrv_TextFormat.h"
#include "qrv_WindowsUtils.h"

#include <QFileInfo>
#include <QRegularExpression>
#include <QUrl>

namespace {

struct TRecipient {
    QString Name;
    QString Address;
};

} // namespace

static std::vector<TRecipient> ReadRecipients(const TEmail &AEmail)
{
    std::vector<TRecipient> Recipients;
    // Counts the entries given, not those accepted, so that Names stays in step when an entry
    // without "@" is skipped.
    for (qsizetype I = 0; I < AEmail.Recipients.size(); ++I) {
        const QString &Entry = AEmail.Recipients[I];
        const qsizetype Open = Entry.indexOf('<');
        const qsizetype Close = Entry.indexOf('>');
        const bool HasName = Open >= 0 && Open < Close;
        const QString Address = TrimText(HasName ? Entry.mid(Open + 1, Close - Open - 1) : Entry);
        if (!Address.contains('@'))
            continue;
        QString Name = HasName ? TrimText(StripQuotes(TrimText(Entry.left(Open)))) : QString();
        // A name from the list replaces the one in the entry, even when it is empty; the address
        // then serves as the name.
        if (I < AEmail.Names.size())
            Name = AEmail.Names[I];
        Recipients.push_back({Name.isEmpty() ? StripQuotes(Address) : Name, Address});
    }
    return Recipients;
}

// What is not encoded could end its value and begin another one, such as an attachment.
static QString Encoded(const QString &AText)
{
    return QString::fromLatin1(QUrl::toPercentEncoding(AText));
}

static int SendEmailThunderbird(const QString &AProgram, const TEmail &AEmail, const QStringList &AFiles)
{
    QStringList To, Links;
    // Backslashes are doubled first; the other way round, those put before the quotes would be
    // doubled as well.
    for (const auto &[Name, Address] : ReadRecipients(AEmail))
        To.append('"' + QString(Name).replace('\\', "\\\\").replace('"', "\\\"") + "\" <" + Address + '>');
    // Each path is encoded here and the joined list once more below. A comma in a file name
    // becomes %2C and then %252C, so after one decoding it still differs from the commas between
    // files.
    for (const QString &File : AFiles)
        Links.append("file://" + QUrl::toPercentEncoding(File, "/"));
    // The body is escaped before its format codes become HTML, so only the tags made from them
    // remain tags.
    const QStringList Values = {"to=" + Encoded(To.join(',')), "subject=" + Encoded(AEmail.Subject),
                                "format=1", // HTML
                                "body=" + Encoded(FormatCodesToHtml(AEmail.Body.toHtmlEscaped())),
                                "attachment=" + Encoded(Links.join(','))};
    return ExecuteProgram(AProgram, {"-compose", Values.join(',')}) ? 0 : 2;
}

static QString PlainText(const QString &AText)
{
    // The pair comes first, so that it counts as one line break and not two.
    static const QRegularExpression LineBreak("\\r\\n|\\r|\\n");
    return QString(AText).replace(LineBreak, "\r\n").removeIf([](QChar Char) {
        return IsControlChar(Char) && !QString("\r\n\t").contains(Char);
    });
}

static int SendEmailDesktop(const TEmail &AEmail, const QStringList &AFiles)
{
    QStringList Arguments, To;
    for (const QString &File : AFiles)
        Arguments << "--attach" << File;
    for (const TRecipient &Recipient : ReadRecipients(AEmail))
        To.append(QUrl::toPercentEncoding(Recipient.Address, "@")); // programs look for the sign
    Arguments.append("mailto:" + To.join(',') + "?subject=" + Encoded(AEmail.Subject) +
                     "&body=" + Encoded(PlainText(AEmail.Body)));
    return ExecuteDesktopTool("xdg-email", Arguments) ? 0 : -1;
}

int SendEmail(const TEmail &AEmail)
{
    const THourglass Hourglass;
    QStringList Files;
    // The mail program may run in another folder, where relative paths would lead elsewhere.
    for (const QString &File : AEmail.Attachments)
        Files.append(QFileInfo(FindFile(File)).absoluteFilePath());

    const QString Program =
        GetProgramOfCommand(ReadRegistryString(HKEY_CLASSES_ROOT, "mailto\\shell\\open\\command"));
    // Any other name, an empty one included, goes to xdg-email.
    return QFileInfo(Program).fileName().startsWith("thunderbird")
               ? SendEmailThunderbird(Program, AEmail, Files)
               : SendEmailDesktop(AEmail, Files);
}

int SendEmailTo(const QString &AAddress, const QString &AName, const QString &ASubject, const QString &ABody,
                const QStringList &AAttachments)
{
    // AName takes precedence over a name written within AAddress.
    return SendEmail({{AAddress}, {AName}, ASubject, ABody, AAttachments});
}
