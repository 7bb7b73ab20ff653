/*
 * Downloads one file over HTTP without blocking: the request runs under its own network manager, a
 * child of the owner, and the finished signal hands the bytes, or nothing, to the callback.
 */
#include "Http.h"

#include "Event.h"

#include <QNetworkAccessManager>
#include <QNetworkReply>
#include <QNetworkRequest>

void FetchWebFile(QObject &AOwner, const QString &AAddress,
                  std::function<void(const std::optional<QByteArray> &AContent)> ADone)
{
    constexpr int Timeout = 30000; // ms
    auto *Manager = new QNetworkAccessManager(&AOwner);
    QNetworkRequest Request{QUrl(AAddress)};
    Request.setTransferTimeout(Timeout);
    Request.setMaximumRedirectsAllowed(5);
    Request.setHeader(QNetworkRequest::UserAgentHeader, "Mozilla/4.0");
    Request.setRawHeader("Accept", "image/gif, image/x-xbitmap, image/jpeg, image/pjpeg, */*");
    QNetworkReply *Reply = Manager->get(Request);
    // Manager is the context of the connection and a child of AOwner, so its end also cuts the
    // connection.
    QObject::connect(Reply, &QNetworkReply::finished, Manager, TEvent<>([=] {
                         Manager->deleteLater(); // with the reply
                         ADone(Reply->error() == QNetworkReply::NoError ? std::optional(Reply->readAll())
                                                                        : std::nullopt);
                     }));
}
