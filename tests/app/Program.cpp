/*
 * Tests whole runs of the program: what one run leaves for the next, and how it starts when files
 * are missing or damaged. Spust runs the main window and hands it to the test, so two calls in a
 * row act as two sessions over the same files. Message windows are closed by handlers or a timer
 * that are set up before the run, since nobody else would answer them.
 */
#include "Program.h"

#include "_qrv_DebugMessage.h"
#include "FullDisk.h"
#include "Hlavni.h"
#include "Instalace.h"
#include "qrv_Menu.h"
#include "qrv_StringBaseUtils.h"
#include "qrv_vcl_Image.h"
#include "TestMain.h"
#include "UserInput.h"

#include <QApplication>
#include <QLabel>
#include <QMenuBar>
#include <QTimer>

class Program : public Instalace {
protected:
    // The first menu shows which language is in force: &Akce in Czech, &Project in English.
    static QString MenuAkce(TFHlavni &AHlavni)
    {
        return AHlavni.findChild<QMenuBar *>()->actions().first()->text();
    }

    // Opens the menu and clicks the item, both with the mouse.
    static void Zvol(TFHlavni &AHlavni, TMenu &AMenu, const QString &AItem)
    {
        auto &Lista = *AHlavni.findChild<QMenuBar *>();
        Click(Lista, Lista.actionGeometry(AMenu.menuAction()).center());
        for (QAction *Item : AMenu.actions())
            if (Item->text() == AItem)
                return Click(AMenu, AMenu.actionGeometry(Item).center());
        FAIL() << qPrintable(AItem);
    }
};

TEST_F(Program, GoesOnWhereTheUserLeftIt)
{
    // Starts from the other separator, so that 12,5 below proves that the program has set the
    // comma itself.
    NumberTextDecimalSeparator = '.';
    // A text of Qt's own, to see that Qt's translations change together with the program's.
    const auto TextQt = [] { return QCoreApplication::translate("QLineEdit", "&Copy"); };
    Spust([&](TFHlavni &F) {
        EXPECT_EQ(F.windowTitle(), "Návrhový program Navrhar-S verze: 1.2 - 3.4.2027");
        EXPECT_FALSE(F.ImagePozadi->GetPicture().IsEmpty());
        EXPECT_EQ(TextQt(), "&Kopírovat");
        EXPECT_EQ(RealToText(12.5, 1), "12,5");
        SavePicture(F, "Hlavni");

        Zvol(F, *F.MenuItemJazyky, "English");
        EXPECT_EQ(F.windowTitle(), "Design program Navrhar-S version: 1.2 - 3.4.2027");
        EXPECT_EQ(MenuAkce(F), "&Project");
        EXPECT_EQ(TextQt(), "&Copy");
        SavePicture(F, "Hlavni_EN");

        // Quitting is declined below, so the window must stay open. The second run has to come up
        // at this place.
        F.setGeometry(50, 60, 700, 500);
        Ukonci(F, "ButNo");
        EXPECT_TRUE(F.isVisible());
    });
    Spust([](TFHlavni &F) {
        EXPECT_EQ(MenuAkce(F), "&Project");
        EXPECT_TRUE(F.MenuItemJazyky->actions()[1]->isChecked());
        EXPECT_EQ(F.geometry(), QRect(50, 60, 700, 500));
    });
}

// The place of the window is written at the very end.
TEST_F(Program, TellsOnceThatSettingsCannotBeSaved)
{
    std::optional<TFullDisk> FullDisk;
    QStringList Messages;
    QTimer User;
    // The message can come when the handler of Spust has already ended, so a timer looks for it
    // every millisecond, collects its texts and closes it.
    User.callOnTimeout([&] {
        QWidget *Message = QApplication::activeModalWidget();
        if (!Message || !FullDisk || Message->findChild<QWidget *>("ButYes"))
            return; // the question whether to quit
        for (const QLabel *Label : Message->findChildren<QLabel *>())
            Messages += Label->text();
        Message->close();
    });
    User.start(1);
    // The disk fills up once the program is running. The object lives outside the handler, so the
    // disk is still full when the program writes its last settings.
    Spust([&](TFHlavni &) { FullDisk.emplace(0); });
    FullDisk.reset();
    EXPECT_EQ(Messages.filter("ko_").size(), 1);
}

TEST_F(Program, OpensTheDebugWindowByItsKeys)
{
    Spust([](TFHlavni &F) {
        Type(F, "ZVK091475");
        ASSERT_TRUE(GlobalDebugMessageWindow);
        EXPECT_TRUE(GlobalDebugMessageWindow->isVisible());
        Show(F); // the debug window ends with the program
    });
    EXPECT_FALSE(GlobalDebugMessageWindow);
}

// The window comes up in Czech all the same, and one line names the file. So does a message, where offers
// would lack what is in it.
TEST_F(Program, StartsWithoutItsFilesAndWithDamagedOnes)
{
    // Runs the program once and returns what it wrote to stderr. With a text in AHlaseno a message
    // window is expected too, and its labels must contain that text; with an empty one no window
    // is awaited.
    const auto Chyby = [this](const QString &AHlaseno) {
        QString Text;
        if (!AHlaseno.isEmpty())
            WhenOpen<QWidget>([&](QWidget &AZprava) {
                for (const QLabel *Label : AZprava.findChildren<QLabel *>())
                    Text += Label->text();
                Press(AZprava, Qt::Key_Return);
            });
        testing::internal::CaptureStderr();
        Spust([](TFHlavni &F) {
            EXPECT_TRUE(F.windowTitle().startsWith("Návrhový program Navrhar-S verze: "));
            EXPECT_EQ(MenuAkce(F), "&Akce");
        });
        EXPECT_TRUE(Text.contains(AHlaseno)) << qPrintable(Text);
        return QString::fromUtf8(testing::internal::GetCapturedStderr().c_str());
    };
    for (const char *Name :
         {"Navrhar_S.ini", "Verze.ini", "Data/Texty.xls", "Data/LocalSettings.xls", "Data/nakresy.ppl"}) {
        SCOPED_TRACE(Name);
        QFile File(Soubor(Name));
        ASSERT_TRUE(File.open(QIODevice::ReadOnly));
        const QByteArray Obsah = File.readAll();
        File.close();
        const bool JeNastaveni = QString(Name).endsWith(".ini");
        const QString Hlaseno = JeNastaveni ? "" : Name;
        File.remove();
        // A missing file is named once, whichever of the five it is. A damaged one is named once
        // if it is data but not if it is an .ini file, where !JeNastaveni counts as 0.
        EXPECT_EQ(Chyby(Hlaseno).count(Name), 1);
        Zapis(Name, "\x01\x02 nic \xff\xfe");
        EXPECT_EQ(Chyby(Hlaseno).count(Name), !JeNastaveni);
        // The content goes back before the next name, so each round has a single file at fault.
        Zapis(Name, Obsah);
    }
    Zapis("UserData/Customers.xls", "nic"); // contacts
    Chyby("UserData/Customers.xls");
    QFile::remove(Soubor("UserData/Customers.xls"));

    QFile::remove(Soubor("Data/uvod.png"));
    // The file begins like a JPEG but holds no picture, and the program has to start without a
    // background.
    Zapis("Data/uvod.jpg", "\xff\xd8 nic");
    Spust([](TFHlavni &F) { EXPECT_TRUE(F.ImagePozadi->GetPicture().IsEmpty()); });
}

TEST_F(Program, SaysWhichTableIsMissing)
{
    QString Text;
    const auto Zavri = [&](QWidget &AZprava) {
        for (const QLabel *Popisek : AZprava.findChildren<QLabel *>())
            Text += Popisek->text();
        Press(AZprava, Qt::Key_Return);
    };
    // Without one of these two tables the program ends with code 1 and names the table. The file
    // is moved rather than deleted, so that the next round finds it in place again.
    for (const char *Name : {"Parametry.xls", "Serva.xls"}) {
        ASSERT_TRUE(QFile::rename(Soubor("Data/") + Name, Soubor(Name)));
        WhenOpen<QWidget>(Zavri);
        EXPECT_EQ(ProgramMain(Soubor("Navrhar_S"), {}), 1);
        EXPECT_TRUE(Text.contains(Name)) << qPrintable(Text);
        ASSERT_TRUE(QFile::rename(Soubor(Name), Soubor("Data/") + Name));
    }

    // Units can be designed without prices.
    ASSERT_TRUE(QFile::remove(Soubor("Data/Cenik.xls")));
    WhenOpen<QWidget>(Zavri);
    Spust([](TFHlavni &F) { EXPECT_TRUE(F.isVisible()); });
    EXPECT_TRUE(Text.contains("Cenik.xls")) << qPrintable(Text);
}
