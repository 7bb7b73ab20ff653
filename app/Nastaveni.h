#pragma once

#include <QString>

// The first steps of the start, in their order: where everything lies, and what it says. They fill in the
// context. What is missing or damaged costs its defaults and a line on standard error.

void VerzeInit();
bool CopyToLocalDriveInit(); // true when the program goes on from there: this one ends
void PathInit();
void LocalSettingsInit();
QString ParamInit(); // the project to open; empty without one
void UserInit();
void KoeficientyInit();
void LangVersionInit();

// The language of all texts, Qt's own ones too. Open windows take theirs with SetFormLanguage.
void NastavJazyk(int AVersionIndex);

// With its installation's folder behind it, the parameter with which a local copy is started.
constexpr char CopiedFrom[] = "/copiedfrom:";

// Holds the passwords of the protected tables and of the fan selection. It stays where only the program's
// users can read it.
inline const QString SouborHesla = "Navrhar_S_password.ini";

// Among the user's own data, for what an installation that belongs to somebody else cannot hold.
QString DejVlastniSlozku(const QString &ANazev);

// A folder as it is set in a file: from the program's folder, unless it begins with "/".
QString DejSlozku(const QString &ANastaveni);
