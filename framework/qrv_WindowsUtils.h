#pragma once

#include <memory>
#include <QString>

class QThread;

// The user, the computer and its settings, and waits that let events go on.

QString GetUserNameText();
QString GetComputerNameText(); // at most 15 characters
QString GetUserDomainName();
QString GetDocumentsFolder(); // the home folder where that one is missing
bool IsUserAdministrator();
bool IsProcessElevated();
bool IsConnectedToInternet();
int GetMaxMonitorWorkAreaHeight(); // 0 without monitors

// Until the time has passed, or the flag is true.
void WaitPumpingMessages(int AMilliseconds, const bool *AStop = nullptr);
// Asks the thread for its interruption, waits for its end and frees it.
void FreeThreadWaiting(std::unique_ptr<QThread> &AThread);

// Texts that programs leave for each other. The commands that open mails and files come from the desktop:
// "mailto\shell\open\command" and ".pdf\shell\open\command" among the classes. All others lie in a file of
// the user's settings. An empty name means the key's own value.
enum TRootKey { HKEY_CLASSES_ROOT, HKEY_CURRENT_USER };
QString ReadRegistryString(TRootKey ARootKey, const QString &AKey, const QString &AName = {});
// Writes only what differs, which OChanged tells.
bool WriteRegistryString(TRootKey ARootKey, const QString &AKey, const QString &AName, const QString &AValue,
                         bool ACanCreate = true, bool *OChanged = nullptr);
