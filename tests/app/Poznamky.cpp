/*
 * Tests note templates, first their storage as files, also by several processes at once, then the
 * note window, which has a button for each stored template. The second test opens that window with
 * the menu command. Each WhenOpen handler is set up before the command or click that opens its
 * window, so nested windows have nested handlers.
 */
#include "_Input.h"
#include "_Poznamka.h"
#include "_PoznamkyVzory.h"
#include "_qrv_FrameTextEdit.h"
#include "FrameAkce.h"
#include "Hlavni.h"
#include "Instalace.h"
#include "qrv_GridData.h"
#include "qrv_LangStore.h"
#include "qrv_RichEdit.h"
#include "qrv_TextFormat.h"
#include "TestMain.h"
#include "UserInput.h"
#include "VzorAkce.h"

#include <sys/wait.h>
#include <unistd.h>

class Poznamky : public Instalace {};

TEST_F(Poznamky, TemplatesKeepEveryLetterAndTakeTheFirstFreeFile)
{
    Spust([&](TFHlavni &) {
        // The text mixes a tab, letters of two alphabets, control characters and pieces such as
        // #12 that could pass for escapes. If it comes back equal, the file format has kept it
        // whole.
        const QString Text = "Plocha 5 m²\t#12 #<9> \x05tučně\x06\rдругой řádek";
        for (int I = 1; I <= 3; ++I)
            EXPECT_TRUE(UlozPoznamkuJakoVzor(QString("Vzor %1").arg(I), Text));
        // With Text2.txt gone, a template whose name is a mere space is accepted but not listed.
        // Two templates remain, and index 1 is still Vzor 3 in Text3.txt.
        QFile::remove(Kontext().TextyVzoryPath + "Text2.txt");
        EXPECT_TRUE(UlozPoznamkuJakoVzor(" ", "without a name"));
        const std::vector<TPoznamkaVzor> Vzory = NactiVzoryPoznamek();
        ASSERT_EQ(Vzory.size(), 2u);
        EXPECT_EQ(Vzory[1].FileName, Kontext().TextyVzoryPath + "Text3.txt");
        EXPECT_EQ(Vzory[1].Nazev, "Vzor 3");
        EXPECT_EQ(Vzory[1].Obsah, Text);

        constexpr int Programu = 4, Pocet = 10;
        // If two of these processes took the same free file, one template would be lost and the
        // count would fall short of 2 + 4 * 10 = 42.
        for (int P = 0; P < Programu; ++P)
            if (!fork()) {
                for (int I = 0; I < Pocet; ++I)
                    UlozPoznamkuJakoVzor(QString("%1-%2").arg(P).arg(I), Text);
                // Leaves without exit handlers or destructors, so the child does not tear down the
                // fixture it shares in copy with its parent.
                _exit(0);
            }
        for (int P = 0; P < Programu; ++P)
            wait(nullptr);
        EXPECT_EQ(NactiVzoryPoznamek().size(), 2u + Programu * Pocet);
    });
}

TEST_F(Poznamky, ATemplateGoesInAtTheCursorAsOneStep)
{
    Spust([&](TFHlavni &F) {
        F.VymenAkci(VzorAkce(1));
        F.ZobrazStranku(F.PageAkce);
        EXPECT_TRUE(UlozPoznamkuJakoVzor("Záruka & servis", "\x05Záruka\x06\r24 měsíců"));
        QString &Poznamka = Kontext().AktualniAkce->ParametryAkce->PoznamkaTiskSpecifikace;
        Poznamka = QChar(fcItalicOn) + QString("ab");
        WhenOpen<TFPoznamka>([&](TFPoznamka &AOkno) {
            ASSERT_EQ(AOkno.TlacitkaVzoru.size(), 1u);
            // Puts the cursor between a and b, so the template gets text on both sides.
            Press(AOkno, Qt::Key_Right);
            Click(*AOkno.TlacitkaVzoru[0]);
            const QString Vlozeno = AOkno.FrameEditor->GetText();
            // A single undo has to take back the whole insertion, both of its lines included.
            Press(AOkno, Qt::Key_Z, Qt::ControlModifier);
            EXPECT_EQ(AOkno.FrameEditor->RichEdit->toPlainText(), "ab");
            Click(*AOkno.TlacitkaVzoru[0]);
            EXPECT_EQ(AOkno.FrameEditor->GetText(), Vlozeno);
            Click(*AOkno.ButOK);
        });
        F.Prikazy.Proved("MenuItemAkcePoznamkaTisk");
        // The literal is split because a hex escape swallows the hex digits after it: \x07a would
        // be read as \x7a, the letter z.
        EXPECT_EQ(Poznamka, "\x07"
                            "a\x05\x08Záruka\r24 měsíců\x07"
                            "b");
        EXPECT_FALSE(Kontext().AktualniAkce->GetUlozeno());
        Kontext().AktualniAkce->SetUlozeno(true);

        // CZ comes last, so it stays the language for the rest of the test.
        for (const char *Jazyk : {"EN", "CZ"}) {
            GlobalLangVersions().SetVersion(QString(Jazyk));
            WhenOpen<TFPoznamka>([&](TFPoznamka &AOkno) {
                SavePicture(AOkno, QString("Poznamka_") + Jazyk);
                EXPECT_LE(AOkno.width(), 1280);
                WhenOpen<TFPoznamkyVzory>([&](TFPoznamkyVzory &AVzory) {
                    SavePicture(AVzory, QString("PoznamkyVzory_") + Jazyk);
                    EXPECT_LE(AVzory.width(), 1280);
                    Press(AVzory, Qt::Key_Escape);
                });
                Click(*AOkno.ButEditovatVzory);
                Press(AOkno, Qt::Key_Escape);
            });
            F.Prikazy.Proved("MenuItemAkcePoznamkaTisk");
        }

        // The manager deletes it, and the button goes.
        WhenOpen<TFPoznamka>([&](TFPoznamka &AOkno) {
            WhenOpen<TFPoznamkyVzory>([&](TFPoznamkyVzory &AVzory) {
                WhenOpen<QWidget>([](QWidget &ADotaz) { Click(*ADotaz.findChild<QWidget *>("ButYes")); });
                Click(*AVzory.ButOdstranit);
                EXPECT_FALSE(AVzory.ButEditovat->isEnabled());
                Press(AVzory, Qt::Key_Escape);
            });
            Click(*AOkno.ButEditovatVzory);
            EXPECT_TRUE(AOkno.TlacitkaVzoru.empty());
            Press(AOkno, Qt::Key_Escape);
        });
        F.Prikazy.Proved("MenuItemAkcePoznamkaTisk");
    });
}
