#include "Files.h"
#include "qrv_LangStore.h"

#include <gtest/gtest.h>
#include <QCoreApplication>
#include <QDirIterator>
#include <QRegularExpression>

// The language table against the program's sources.
class Texty : public testing::Test {
protected:
    void SetUp() override
    {
        ASSERT_TRUE(Store.Load(QCoreApplication::applicationDirPath() + "/Data/Texty.xls"));
    }

    Tqrv_LangVersions Store;
};

// The sources of the program, without its tests.
static std::map<QString, QString> ReadSources()
{
    std::map<QString, QString> Sources;
    const QString Root = SAMPLES "../../";
    for (const char *Folder : {"platform", "framework", "components", "cad", "model", "calculators",
                               "chambers", "utils", "documents", "app"})
        for (QDirIterator i(Root + Folder, {"*.cpp", "*.h"}, QDir::Files, QDirIterator::Subdirectories);
             i.hasNext();) {
            QByteArray Bytes;
            EXPECT_TRUE(ReadWholeFile(i.next(), Bytes));
            Sources[i.fileName()] = QString::fromUtf8(Bytes).remove(QRegularExpression("//.*"));
        }
    return Sources;
}

// A key may stand anywhere, also in a table whose rows are looked up later. That of a family of texts, such
// as "TextStrana" for "TextStrana_01" or "TextMena_" for "TextMena_EUR", has no line of its own.
TEST_F(Texty, AreThereForEveryKey)
{
    const QRegularExpression Literal(R"re((?:"|\$\()(Text[A-Z0-9_]\w*)[":;)])re");
    for (const auto &[FileName, Source] : ReadSources())
        for (auto i = Literal.globalMatch(Source); i.hasNext();) {
            const QString Key = i.next().captured(1);
            const QRegularExpression Family('^' + UpperKey(Key) + (Key.endsWith('_') ? "" : "(_\\d+)*$"));
            EXPECT_FALSE(Store.GetKeys(Key).filter(Family).isEmpty()) << qPrintable(FileName + ": " + Key);
        }
}

TEST_F(Texty, AreThereForEveryCaption)
{
    const QRegularExpression Function(R"re(^(?:\w.*\b)?T(\w+)::\w+\()re",
                                      QRegularExpression::MultilineOption);
    const QRegularExpression Captions[] = {
        QRegularExpression(R"re(setWindowTitle\(()"[^"]+")re"),
        // PridejTlacitko(ButOK, "ButOK", "&Uložit"). The caption of EditVystup is that of LabelVystup.
        QRegularExpression(
            R"re((?:Pridej\w*|Nadpis)\((?:\w+,\s*)?"[A-Z][a-z]*(\w*)",\s*"(?!&?OK")&?\w\w[^"]*")re",
            QRegularExpression::UseUnicodePropertiesOption),
    };
    for (const auto &[FileName, Source] : ReadSources())
        for (const QRegularExpression &Caption : Captions)
            for (auto i = Caption.globalMatch(Source); i.hasNext();) {
                const auto Match = i.next();
                QRegularExpressionMatch Class;
                ASSERT_GE(Source.lastIndexOf(Function, Match.capturedStart(), &Class), 0);
                const QString End = UpperKey(Match.captured(1)) + ".CAPTION";
                const QStringList Keys = Store.GetKeys(Class.captured(1) + '.');
                EXPECT_TRUE(std::any_of(Keys.begin(), Keys.end(), [&](const QString &Key) {
                    return Key.endsWith(End);
                })) << qPrintable(FileName + ": " + Match.captured());
            }
}

// The tables of the main window's commands: {"MenuItemAkceNova", "&Nová" …, and quick buttons with a hint.
TEST_F(Texty, AreThereForEveryCommand)
{
    const QRegularExpression Row(R"re(\{(?:\.Nazev = )?"(\w+)",\s*(?:\.Popisek = )?"&?\w)re",
                                 QRegularExpression::UseUnicodePropertiesOption);
    int Count = 0;
    for (const auto &[FileName, Source] : ReadSources())
        if (FileName.startsWith("Prikazy") || FileName.startsWith("RychlaTlacitka"))
            for (auto i = Row.globalMatch(Source); i.hasNext(); ++Count) {
                const QString Name = i.next().captured(1);
                const QString Key = "FHlavni." + Name + (Name.startsWith("Speed") ? ".Hint" : ".Caption");
                EXPECT_FALSE(Store.GetKeys(Key).isEmpty()) << qPrintable(FileName + ": " + Key);
            }
    EXPECT_GT(Count, 15);
}

// Buttons with a mere sign ("---" beside an edit, "B" above a note) say under the mouse what they do.
TEST_F(Texty, AreThereForEverySign)
{
    const QRegularExpression Button(
        R"re((?:PridejTlacitkoKEditu|PridejVyberFirmy|Tool)\([^"]*"((?:But|Speed)\w+)",)re");
    int Count = 0;
    for (const auto &[FileName, Source] : ReadSources())
        for (auto i = Button.globalMatch(Source); i.hasNext(); ++Count) {
            const QString Name = i.next().captured(1);
            EXPECT_FALSE(Store.GetKeys({}).filter('.' + UpperKey(Name) + ".HINT").isEmpty())
                << qPrintable(FileName + ": " + Name);
        }
    EXPECT_EQ(Count, 10);
}

// A language that is not published may still lack some.
TEST_F(Texty, AreCompleteAndStandOnce)
{
    const QStringList VersionIDs = Store.GetVersionIDs(Tqrv_LangVersions::Published);
    EXPECT_GE(VersionIDs.size(), 2);
    for (int Row = 1; Row <= Store.GetTextStoresCount(); ++Row) {
        const auto Text = Store.GetTextStore(Row);
        EXPECT_EQ(Store.GetKeys(Text->ID).count(UpperKey(Text->ID)), 1) << qPrintable(Text->ID);
        for (const QString &VersionID : VersionIDs)
            EXPECT_FALSE(Text->GetValue(Store.GetVersionIndex(VersionID)).isEmpty())
                << qPrintable(Text->ID + ' ' + VersionID);
    }
}
