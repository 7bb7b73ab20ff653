#pragma once

#include <functional>
#include <optional>
#include <QByteArray>

class QObject;
class QString;

// Fetches a small file from a web server, without a pause for the user. ADone gets nothing when that fails.
// It is not called once AOwner has gone.
void FetchWebFile(QObject &AOwner, const QString &AAddress,
                  std::function<void(const std::optional<QByteArray> &AContent)> ADone);
