/*
 * Checks how a project and an error report leave the program by mail. A sample desktop takes the
 * place of the mail program and keeps the arguments it was started with, from which the tests read
 * the attachment and the fields of the link. Forms and messages are answered by handlers that are
 * registered before the call that opens the window. One test needs no window and only compares
 * customers.
 */
#include "EmailAkce.h"

#include "_EmailOdeslani.h"
#include "_HlaseniChybyEmailem.h"
#include "Hlavni.h"
#include "Instalace.h"
#include "qrv_IniFile.h"
#include "qrv_RichEdit.h"
#include "qrv_vcl_Edit.h"
#include "SampleDesktop.h"
#include "SouborAkce.h"
#include "TestMain.h"
#include "UserInput.h"
#include "VzorAkce.h"

#include <QLabel>
#include <QUrl>
#include <QUrlQuery>

class EmailAkce : public Instalace {
protected:
    // The value of one field of a mailto link, with its percent codes resolved, so that line
    // breaks and accented letters compare as plain text; empty when the link lacks the field.
    static QString Casti(const QString &AOdkaz, const char *ANazev)
    {
        return QUrlQuery(QUrl(AOdkaz)).queryItemValue(ANazev, QUrl::FullyDecoded);
    }

    // Clicks away the next message.
    void CekejHlaseni()
    {
        WhenOpen<QWidget>([this](QWidget &AHlaseni) {
            for (const QLabel *Label : AHlaseni.findChildren<QLabel *>())
                FHlaseni += Label->text();
            Click(*AHlaseni.findChild<QWidget *>("ButCancel"));
        });
    }
    QString FHlaseni;
};

TEST_F(EmailAkce, TheMailProgramOpensWithTheProject)
{
    Spust([&](TFHlavni &F) {
        F.VymenAkci(VzorAkce());
        CekejHlaseni();
        OdesliAkciEmailem(F);
        EXPECT_TRUE(FHlaseni.contains("není uložena")) << qPrintable(FHlaseni); // nothing to attach

        TAkce &Akce = *Kontext().AktualniAkce;
        ASSERT_TRUE(Akce.Save(Soubor("Škola.nvr")));
        Akce.ParametryAkce->Zakaznik->Email = "novak@a.cz";
        qputenv("PATH", "/usr/bin:/bin");
        TSampleDesktop Desktop;
        Desktop.AddProgram("xdg-email", "x-scheme-handler/mailto", "");
        WhenOpen<TFEmailOdeslani>([](TFEmailOdeslani &E) {
            EXPECT_EQ(E.EditPredmet->text(), "Akce: 27014 - Základní škola Žďár");
            Click(*E.ButZakaznik);
            Click(*E.ButVyrobce);
            E.RichObsah->setPlainText("Akce %sCislo_Akce\n%sNazev_Akce");
            Click(*E.ButVychoziText);
            SavePicture(E, "EmailOdeslani");
            Click(*E.ButOK);
        });
        OdesliAkciEmailem(F);
        // The setting holds the template, not the text for this project: the line break is stored
        // as the codes 13 and 10 in brackets, while the body below has a real one and the
        // placeholders replaced, the first by 27014.
        EXPECT_EQ(Kontext().IniUziv->ReadString("EMAIL", "OBSAH"), "Akce %sCislo_Akce<13><10>%sNazev_Akce");
        const QStringList Argumenty = Desktop.ArgumentsOf("xdg-email");
        ASSERT_EQ(Argumenty.size(), 3);
        EXPECT_EQ(Argumenty[1], Soubor("Škola.nvr"));
        EXPECT_TRUE(Argumenty[2].startsWith("mailto:novak@a.cz,navrhar@example.com?"))
            << qPrintable(Argumenty[2]);
        EXPECT_EQ(Casti(Argumenty[2], "body"), "Akce 27014\r\nZákladní škola Žďár");
        EXPECT_EQ(Akce.ParametryAkce->EmailAdresati, "novak@a.cz\nnavrhar@example.com");
        EXPECT_EQ(Akce.ParametryAkce->EmailPredmet, ""); // the next one may have another name
        EXPECT_FALSE(Akce.GetUlozeno());                 // they are kept in the project
        F.VymenAkci(nullptr);
    });
}

TEST_F(EmailAkce, AnotherCustomerDoesNotGetTheMailOfTheOneBefore)
{
    // The number decides when both sides have one: 1 and 1 match in spite of another name, 1 and 2
    // don't in spite of the same name. Without a number the name decides, and an empty name is no
    // match.
    const struct {
        const char *Nazev, *ICO;
        bool Stejny;
    } Cases[] = {{"ZŠ", "1", true},  {"ZŠ Žďár", "1", true}, {"ZŠ", "", true},
                 {"ZŠ", "2", false}, {"Stavby", "", false},  {"", "", false}};
    const auto Puvodni = Create<TParametryAkce>(), Parametry = Create<TParametryAkce>();
    Puvodni->Zakaznik->Nazev = "ZŠ";
    Puvodni->Zakaznik->ICO = "1";
    Puvodni->EmailAdresati = "novak@zs.cz";
    for (const auto &Case : Cases) {
        Parametry->Zakaznik->Nazev = Case.Nazev;
        Parametry->Zakaznik->ICO = Case.ICO;
        // Parametry is shared by the cases, so the fourth also proves that the address taken over
        // in the third is cleared again.
        PrevezmiEmail(*Parametry, *Puvodni);
        EXPECT_EQ(Parametry->EmailAdresati, Case.Stejny ? "novak@zs.cz" : "") << Case.Nazev << Case.ICO;
    }
}

TEST_F(EmailAkce, AnErrorReportShowsWhatWasWrongWhenItIsOpened)
{
    Spust([&](TFHlavni &F) {
        F.VymenAkci(VzorAkce());
        F.NastavAktivniZarizeni(Kontext().AktualniAkce->DejZarizeni(2));
        const auto Popis = [](TFHlaseniChybyEmailem &H) {
            EXPECT_EQ(H.EditPozice->text(), "VZT 2");
            H.EditNazev->SetText("Špatný tlak / ventilátor");
            H.RichPopis->setPlainText("Po změně\nvelikosti");
            SavePicture(H, "HlaseniChyby");
            Click(*H.ButOK);
        };
        WhenOpen<TFHlaseniChybyEmailem>(Popis);
        // CekejHlaseni accepts any widget, so it starts 300 ms later, when the form of the report
        // has been dealt with; otherwise it could take that form for the message.
        QTimer::singleShot(300, [&] { CekejHlaseni(); });
        OdesliHlaseniChyby(F);
        EXPECT_TRUE(FHlaseni.contains("Poštovní program")) << qPrintable(FHlaseni); // there is none

        QStringList Argumenty;
        {
            qputenv("PATH", "/usr/bin:/bin");
            TSampleDesktop Desktop;
            Desktop.AddProgram("xdg-email", "x-scheme-handler/mailto", "");
            WhenOpen<TFHlaseniChybyEmailem>(Popis);
            OdesliHlaseniChyby(F);
            Argumenty = Desktop.ArgumentsOf("xdg-email");
        }
        ASSERT_EQ(Argumenty.size(), 3); // the project itself has no file
        // The title becomes part of a file name: accents go and the slash turns into an
        // underscore. The subject keeps the title as typed.
        EXPECT_TRUE(Argumenty[1].contains("Chyba -  - Spatny tlak _ ventilator")) << qPrintable(Argumenty[1]);
        EXPECT_EQ(Casti(Argumenty[2], "subject"), "Chyba v programu Navrhar - Špatný tlak / ventilátor");
        // The report travels in the attached copy; the open project gets neither the mark of an
        // error nor a file name.
        EXPECT_FALSE(Kontext().AktualniAkce->ChybaVAkci);
        EXPECT_EQ(Kontext().AktualniAkce->FileName, "");

        Kontext().VerzeVyrobce = 2;
        Press(F, Qt::Key_F8, Qt::ControlModifier); // no report, no window
        F.VymenAkci(TAkce::Load(Argumenty[1]));
        WhenOpen<TFHlaseniChybyEmailem>([](TFHlaseniChybyEmailem &H) {
            EXPECT_EQ(H.RichPopis->toPlainText(), "Po změně\nvelikosti");
            EXPECT_FALSE(H.ButOK->isVisible());
            Press(H, Qt::Key_Escape);
        });
        Press(F, Qt::Key_F8, Qt::ControlModifier);
        EXPECT_EQ(F.AktivniZarizeni->PoziceVProjektu, "VZT 2");
        F.VymenAkci(nullptr);
        QFile::remove(Argumenty[1]);
    });
}
