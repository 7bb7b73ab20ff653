/*
 * Builds an installation in a temporary folder and runs the real program in it with a scripted
 * user. The constructor fills the folder, then Spust blocks in ProgramMain while a timer waits for
 * the main window and hands it to the test's callback. Answers to dialogs are armed before the
 * action that opens them, because the dialog then holds up the code that opened it.
 */
#include "Instalace.h"

#include "Akce.h"
#include "Hlavni.h"
#include "Kontext.h"
#include "Program.h"
#include "UserInput.h"

#include <QFileDialog>
#include <QLineEdit>
#include <QTimer>

Instalace::Instalace()
{
    qputenv("XDG_DATA_HOME", Soubor("home/data").toLocal8Bit());
    qputenv("XDG_CONFIG_HOME", Soubor("home/config").toLocal8Bit());
    qputenv("PATH", ""); // the desktop's tools would still be at work when the folder goes
    // QFile::copy and QFile::link create no folders, so Data has to exist before the steps below.
    EXPECT_TRUE(QDir().mkpath(Soubor("Data/Interni")));
    const QString Sestaveni = QCoreApplication::applicationDirPath() + '/';
    QStringList Soubory = {"Data/nakresy.ppl", "Data/uvod.png"};
    for (const QString &Tabulka : QDir(Sestaveni + "Data").entryList({"*.xls"}))
        Soubory += "Data/" + Tabulka;
    for (const QString &Name : Soubory)
        EXPECT_TRUE(QFile::copy(Sestaveni + Name, Soubor(Name))) << qPrintable(Name);
    // As delivered: whoever works in the build folder has settings of his own there.
    EXPECT_TRUE(QFile::copy(SAMPLES "../../data/Navrhar_S.ini", Soubor("Navrhar_S.ini")));
    for (const char *Vypocet : {"Data/DR_RR", "Data/LLC", "Data/ReCalc"})
        EXPECT_TRUE(QFile::link(Sestaveni + Vypocet, Soubor(Vypocet))) << Vypocet;
    Zapis("Verze.ini", "[APPLICATION]\nVERSION=1.2\nCREATION DATE=3.4.2027\n");
}

Instalace::~Instalace()
{
    // The context is shared by the whole process, so the next test must not inherit this one's.
    // FSlozka still exists here, as members go after the destructor's body.
    Kontext() = TKontext();
}

void Instalace::Zapis(const QString &AName, const QByteArray &AObsah) const
{
    QFile File(Soubor(AName));
    EXPECT_TRUE(QDir().mkpath(QFileInfo(File).path()));
    EXPECT_TRUE(File.open(QIODevice::WriteOnly) && File.write(AObsah) == AObsah.size());
}

void Instalace::Spust(const std::function<void(TFHlavni &)> &AUzivatel, const QStringList &AParametry) const
{
    QTimer Cekani; // until the window is there
    Cekani.callOnTimeout([&] {
        auto *Hlavni = dynamic_cast<TFHlavni *>(Tqrv_Form::MainForm.data());
        if (!Hlavni || !Hlavni->isActiveWindow())
            return;
        // Stopped first, since dialogs opened by AUzivatel run event loops of their own in which
        // the timer would start the user again.
        Cekani.stop();
        AUzivatel(*Hlavni);
        if (TAkce *Akce = Kontext().AktualniAkce; Akce && HasFatalFailure())
            Akce->SetUlozeno(true); // or the end would ask for a file
        if (Hlavni->isVisible())
            Ukonci(*Hlavni);
    });
    Cekani.start(1);
    EXPECT_EQ(ProgramMain(Soubor("Navrhar_S"), AParametry), 0);
}

void Instalace::Ukonci(TFHlavni &AHlavni, const char *AOdpoved)
{
    WhenOpen<QWidget>([=](QWidget &ADotaz) { Click(*ADotaz.findChild<QWidget *>(AOdpoved)); });
    Press(AHlavni, Qt::Key_K, Qt::AltModifier);
}

void Instalace::VyberSoubor(const QString &AFileName)
{
    // Captured by value, because the handler runs after this function has returned.
    WhenOpen<QFileDialog>([=](QFileDialog &ADialog) {
        ADialog.findChild<QLineEdit *>()->setText(AFileName);
        // QFileDialog makes done() protected; through QDialog it is public, and the virtual call
        // still reaches the override.
        static_cast<QDialog &>(ADialog).done(AFileName.isEmpty() ? QDialog::Rejected : QDialog::Accepted);
    });
}
