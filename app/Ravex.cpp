/*
 * Fetches partners and their contact persons from an ODBC database and puts them into the caller's
 * tables as trimmed text. Both searches first lay out the columns of the table, then hand a SELECT
 * with placeholders to Proved, which connects on demand and passes the rows on only after the
 * whole answer has come without an error. The connection lives in Qt's registry under one name, so
 * a later query finds it open, while a failed query removes it.
 */
#include "Ravex.h"

#include "qrv_Data.h"
#include "qrv_Debug.h"
#include "qrv_StringBaseUtils.h"

#include <QLibrary>
#include <QSqlDatabase>
#include <QSqlDriver>
#include <QSqlError>
#include <QSqlQuery>
#include <QSqlResult>

constexpr char Spojeni[] = "Ravex";
constexpr int CasovyLimit = 10; // s

bool PripojRavex(QString *OChyba)
{
    // With open=false Qt only looks the connection up; by default database() would try to open it
    // here, before the time limits are set.
    if (QSqlDatabase::database(Spojeni, /*open=*/false).isOpen())
        return true;
    QSqlDatabase Databaze = QSqlDatabase::addDatabase("QODBC", Spojeni);
    Databaze.setDatabaseName("RAVEXP"); // which supplies the login
    Databaze.setConnectOptions(QString("SQL_ATTR_ACCESS_MODE=SQL_MODE_READ_ONLY;SQL_ATTR_LOGIN_TIMEOUT=%1;"
                                       "SQL_ATTR_CONNECTION_TIMEOUT=%1")
                                   .arg(CasovyLimit));
    if (Databaze.open())
        return true;
    if (OChyba)
        *OChyba = TrimText(Databaze.lastError().text());
    // removeDatabase expects that no QSqlDatabase object refers to the connection any more, so the
    // local one is emptied first. The error text has to be taken before that.
    Databaze = {};
    OdpojRavex();
    return false;
}

void OdpojRavex()
{
    if (QSqlDatabase::contains(Spojeni))
        QSqlDatabase::removeDatabase(Spojeni);
}

// Qt has no option for it. The driver's library is loaded already.
static void OmezCas(const QSqlQuery &ADotaz)
{
    constexpr int QueryTimeout = 0, IsUInteger = -5;
    using TSetStmtAttr = short (*)(void *AStatement, int AAttribute, void *AValue, int ALength);
    // Looked up once for the whole run. It is null where the library or the function is not found,
    // and then queries run without this limit.
    static const auto SetStmtAttr =
        reinterpret_cast<TSetStmtAttr>(QLibrary::resolve("odbc", 2, "SQLSetStmtAttr"));
    // The variant holds the statement handle itself, a pointer, so constData() is a pointer to
    // that pointer.
    const QVariant Handle = ADotaz.result()->handle();
    if (SetStmtAttr && Handle.metaType() == QMetaType::fromType<void *>())
        SetStmtAttr(*static_cast<void *const *>(Handle.constData()), QueryTimeout,
                    reinterpret_cast<void *>(qintptr(CasovyLimit)), IsUInteger);
}

// The columns of the answer have to be those of the table.
static bool Proved(const QString &APrikaz, const QStringList &AParametry, Tqrv_Data &OData)
{
    const TLogProc Log("Ravex.Proved");
    bool Vysledek = PripojRavex();
    if (Vysledek) {
        QSqlQuery Dotaz(QSqlDatabase::database(Spojeni));
        Dotaz.setForwardOnly(true);
        // The ODBC driver allocates the statement in prepare, so the limit can be set only between
        // prepare and exec.
        Vysledek = Dotaz.prepare(APrikaz);
        if (Vysledek)
            OmezCas(Dotaz);
        for (const QString &Parametr : AParametry)
            Dotaz.addBindValue(Parametr);
        Vysledek = Vysledek && Dotaz.exec();
        std::vector<QStringList> Radky;
        while (Vysledek && Dotaz.next()) {
            QStringList &Radek = Radky.emplace_back();
            for (int I = 0; I < OData.GetFieldCount(); ++I)
                Radek += TrimText(Dotaz.value(I).toString());
        }
        // next() returns false at the end of the rows as well as after an error. Only lastError
        // tells them apart, and half an answer is not passed on.
        Vysledek = Vysledek && !Dotaz.lastError().isValid(); // also while the rows came
        if (Vysledek)
            OData.InsertRecords(std::move(Radky));
        else
            GlobalDebugLog().WriteError("Ravex: " + Dotaz.lastError().text());
    }
    // Done outside the block above, because the query refers to the connection and has to be
    // destroyed before it is removed.
    if (!Vysledek)
        OdpojRavex();
    return Vysledek;
}

// Runs before the query, so a table whose query fails still has its columns, but no rows.
static void NastavSloupce(Tqrv_Data &OData, const QStringList &ASloupce)
{
    OData.DeleteAllRecords();
    OData.DeleteAllFields();
    OData.InsertFields(ASloupce);
    OData.Active = true;
}

bool NajdiPartnery(const TFiltrPartneru &AFiltr, Tqrv_Data &OFirmy)
{
    const QStringList Sloupce = {"intcd", "adrnaz", "adr1", "adrul", "adrme", "adrpsc",
                                 "czeme", "ico",    "dico", "tel",   "fax",   "email"};
    NastavSloupce(OFirmy, Sloupce);
    QString Podminka = "od.dood = 'X'"; // both
    if (AFiltr.ZobrazitOdberatele)
        Podminka += " OR od.dood = 'O'";
    if (AFiltr.ZobrazitDodavatele)
        Podminka += " OR od.dood = 'D'";
    // The join gives a row for each person of a partner: one with three persons would come three
    // times without DISTINCT.
    QString Prikaz = "SELECT DISTINCT od." + Sloupce.join(", od.") +
                     " FROM od LEFT JOIN od2 ON od.intcd = od2.intcd WHERE (" + Podminka + ')';
    QStringList Parametry;
    if (const QString Text = TrimText(AFiltr.Text).toLower(); !Text.isEmpty()) {
        Prikaz += " AND (LOWER(od.adrnaz) LIKE ? OR LOWER(od.adrme) LIKE ? OR od.ico LIKE ?"
                  " OR LOWER(od.adr1) LIKE ? OR LOWER(od2.prijmeni) LIKE ?)";
        // One value for each of the five question marks above; another condition there needs
        // another value here.
        Parametry.fill('%' + Text + '%', 5);
    }
    return Proved(Prikaz + " ORDER BY od.adrnaz", Parametry, OFirmy);
}

bool NajdiOsobyPartnera(const QString &AICO, Tqrv_Data &OOsoby)
{
    NastavSloupce(OOsoby, {"jmeno", "prijmeni", "adr1", "telep", "mobilp", "emailp"});
    const QString ICO = TrimText(AICO);
    // A partner without a registration number counts as a success with no persons, and the
    // database is not asked.
    const bool Vysledek =
        ICO.isEmpty() || Proved("SELECT od2.jmeno, od2.prijmeni, od.adr1, od2.telep, od2.mobilp, od2.emailp"
                                " FROM od2 INNER JOIN od ON od.intcd = od2.intcd"
                                " WHERE od.ico = ? AND (od.adr1 <> '' OR od2.prijmeni <> '')"
                                " ORDER BY od2.prijmeni",
                                {ICO}, OOsoby);
    // Added only now, because Proved reads as many values from a row as the table has columns, and
    // the SELECT does not supply these two.
    OOsoby.InsertFields({"OSOBA", "TELEFON"});
    for (int I = 1; I <= OOsoby.GetRecordCount(); ++I) {
        const auto Hodnota = [&](const char *ASloupec) { return OOsoby.GetValue(I, ASloupec); };
        const QString Jmeno = JoinWithSeparator(Hodnota("jmeno"), Hodnota("prijmeni"), " ");
        OOsoby.SetValue(I, "OSOBA", Jmeno.isEmpty() ? Hodnota("adr1") : Jmeno);
        OOsoby.SetValue(I, "TELEFON", JoinWithSeparator(Hodnota("telep"), Hodnota("mobilp"), ", "));
    }
    return Vysledek;
}
