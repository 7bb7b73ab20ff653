/*
 * Checks when the program asks for a new version, how it recognises one, and how a file is fetched
 * over HTTP. The fetch runs against a small server in the same thread, so both sides move on only
 * while the event loop runs.
 */
#include "NoveVerze.h"

#include "Http.h"
#include "Kontext.h"

#include <gtest/gtest.h>
#include <QCoreApplication>
#include <QTest>
#include <QtNetwork/QTcpServer>
#include <QtNetwork/QTcpSocket>

TEST(NoveVerze, AsksOnceADayAndNotSoonAfterAnAnnouncement)
{
    const QDate Dnes(2027, 3, 20);
    // Seen from 20.3., an announcement of 10.3. is 10 days old and still too fresh, one of 6.3. is
    // 14 days old and no obstacle. A test on the same day blocks the question; dates that cannot
    // be read do not.
    struct {
        const char *Hlaseni, *Testovani;
        bool JeCas;
    } const Pripady[] = {
        {"1.1.2000", "1.1.2000", true},
        {"10.3.2027", "1.1.2000", false},
        {"6.3.2027", "19.3.2027", true},
        {"1.3.2027", "20.3.2027", false},
        {"", "", true},
        {"včera", "?", true},
    };
    for (const auto &[Hlaseni, Testovani, JeCas] : Pripady)
        EXPECT_EQ(TNoveVerze::JeCas(Hlaseni, Testovani, Dnes), JeCas) << Hlaseni << ' ' << Testovani;
}

TEST(NoveVerze, KnowsANewerVersion)
{
    Kontext().VerzeProgramu = "2.9";
    // As text, 2_10 would come before 2.9; the parts must be compared as numbers.
    EXPECT_EQ(TNoveVerze::DejNovejsiVerzi("[PROGRAM_NAVRHAR]\r\nVERSION NUMBER=2_10\r\n"), "2_10");
    EXPECT_EQ(TNoveVerze::DejNovejsiVerzi("[PROGRAM_NAVRHAR]\nVERSION NUMBER=2.9\n"), "");
    EXPECT_EQ(TNoveVerze::DejNovejsiVerzi("<html>404</html>"), "");
    Kontext() = TKontext();
}

TEST(Http, FetchesAFileOrTellsThatItCannot)
{
    QTcpServer Server;
    ASSERT_TRUE(Server.listen(QHostAddress::LocalHost));
    QObject::connect(&Server, &QTcpServer::newConnection, [&] {
        QTcpSocket *Socket = Server.nextPendingConnection();
        QObject::connect(Socket, &QTcpSocket::readyRead, [=] {
            const bool Found = Socket->readAll().startsWith("GET /verze ");
            Socket->write(Found ? "HTTP/1.0 200 OK\r\n\r\n2.10" : "HTTP/1.0 404 Not Found\r\n\r\n");
            Socket->disconnectFromHost();
        });
    });
    QObject Owner;
    const auto Fetch = [&](const char *AName) {
        QString Answer;
        FetchWebFile(Owner, QString("http://127.0.0.1:%1/%2").arg(Server.serverPort()).arg(AName),
                     [&](const std::optional<QByteArray> &AContent) { Answer = AContent.value_or("none"); });
        // An answer of none also ends the wait, since it is not empty. Waiting here keeps Answer
        // alive until the callback has written to it.
        EXPECT_TRUE(QTest::qWaitFor([&] { return !Answer.isEmpty(); }));
        return Answer;
    };
    EXPECT_EQ(Fetch("verze"), "2.10");
    EXPECT_EQ(Fetch("nic"), "none");
}
