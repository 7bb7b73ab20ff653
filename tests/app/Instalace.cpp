#include "Instalace.h"

#include "Hlavni.h"
#include "Kontext.h"
#include "Program.h"
#include "UserInput.h"

#include <QApplication>
#include <QDir>
#include <QTimer>

Instalace::Instalace()
{
    qputenv("XDG_DATA_HOME", Soubor("home/data").toLocal8Bit());
    qputenv("XDG_CONFIG_HOME", Soubor("home/config").toLocal8Bit());
    EXPECT_TRUE(QDir().mkpath(Soubor("Data")));
    const QString Sestaveni = QCoreApplication::applicationDirPath() + '/';
    for (const char *Name : {"Navrhar_S.ini", "Data/Texty.xls", "Data/LocalSettings.xls", "Data/uvod.png"})
        EXPECT_TRUE(QFile::copy(Sestaveni + Name, Soubor(Name))) << Name;
    Zapis("Verze.ini", "[APPLICATION]\nVERSION=1.2\nCREATION DATE=3.4.2027\n");
}

Instalace::~Instalace()
{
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
    QTimer::singleShot(0, [&] {
        auto &Hlavni = dynamic_cast<TFHlavni &>(*Tqrv_Form::MainForm);
        EXPECT_TRUE(BecomesActive(Hlavni));
        AUzivatel(Hlavni);
        Ukonci(Hlavni);
    });
    EXPECT_EQ(ProgramMain(Soubor("Navrhar_S"), AParametry), 0);
}

void Instalace::Ukonci(TFHlavni &AHlavni, const char *AOdpoved)
{
    QTimer::singleShot(0, [=] {
        QWidget *Dotaz = QApplication::activeModalWidget();
        ASSERT_TRUE(Dotaz && BecomesActive(*Dotaz));
        Click(*Dotaz->findChild<QWidget *>(AOdpoved));
    });
    Press(AHlavni, Qt::Key_K, Qt::AltModifier);
}
