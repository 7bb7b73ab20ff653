/*
 * Builds a form with two tab pages, one with a tree, a choice and a note, the other with a
 * formatted message, and saves pictures of it in Czech, in English and partly disabled.
 * PridejStranku sets Obsah to the grid of a new page, and the methods called next put their
 * controls there. The shape Ram is made along with the sections but gets its choice when the form
 * is shown. The test checks the widths on the first page and then reaches the second by its
 * English shortcut.
 */
#include "PageNew.h"
#include "qrv_Forms.h"
#include "qrv_FormUtils.h"
#include "qrv_RichEdit.h"
#include "qrv_TextFormat.h"
#include "qrv_TextLabels.h"
#include "qrv_vcl_Label.h"
#include "qrv_vcl_Panel.h"
#include "qrv_vcl_Shape.h"
#include "RadioNew.h"
#include "TestMain.h"
#include "TreeViewNew.h"
#include "UserInput.h"

#include <gtest/gtest.h>
#include <QApplication>

namespace {

// The controls that hold others or a choice, to be looked at.
class TFStranky : public Tqrv_Form {
public:
    TFStranky()
    {
        setWindowTitle("Stránky");
        Okno->addWidget(Pages = new TPageControlNew, 0, 0);
        PridejStranku("PageVyber", "&Výběr");
        PridejStrom();
        PridejVyber();
        PridejPoznamku();
        PridejStranku("PageCeny", "&Ceník");
        PridejZpravu();
        TButtonNew *Button;
        PridejTlacitko(Button, "ButOK", bkOK);
        PridejTlacitko(Button, "ButCancel", bkCancel);
    }

    // Chooses the framed section at each show, after the base class has done its part. Ram is used
    // without a check, so PridejVyber must have run in the constructor.
    void showEvent(QShowEvent *AEvent) override
    {
        Tqrv_Form::showEvent(AEvent);
        Ram->SetTagStringRadioItemIndex("P");
    }

private:
    void PridejStranku(const char *AName, const char *ACaption)
    {
        auto *Page = new QWidget;
        Page->setObjectName(AName);
        // From here on the controls go to this page; the grid of the page before is no longer
        // reachable through Obsah.
        Obsah = new QGridLayout(Page);
        Pages->addTab(Page, ACaption);
    }

    void PridejStrom()
    {
        auto *Tree = new TTreeViewNew;
        for (const char *Skupina : {"Filtry", "Výměníky", "Klapky"}) {
            Tqrv_TreeNode *Node = Tree->AddChild(nullptr, Skupina);
            // AddChild returns the new node, so the group's text marks its first child while the
            // group itself stays unmarked.
            Tree->AddChild(Node, "kapsové")->TagString = Skupina;
            Tree->AddChild(Node, "rámečkové");
        }
        // Opens the branch above the marked child, which is then selected and has to be in view.
        Tree->ExpandNodeByTagString("Výměníky", true, true);
        Tree->SetSelectedNodeByTagString("Výměníky");
        Obsah->addWidget(Tree, 0, 0, 2, 1);
    }

    void PridejVyber()
    {
        // The items are chosen by the keys 1 to 3. The test later replaces their texts, one for
        // each position.
        auto *Smer = new Tqrv_vcl_RadioGroup;
        Smer->setObjectName("GroupSmer");
        Smer->setTitle("Směr vzduchu");
        Smer->AddIndexed("přívod", 1);
        Smer->AddIndexed("odvod", 2);
        Smer->AddIndexed("přívod a odvod", 3);
        Smer->SetIndexedItemIndex(3);
        Smer->FontCaption = TFont{.Size = 9, .Color = clNavy, .Style = fsBold};
        Obsah->addWidget(Smer, 0, 1);

        auto *Panel = new Tqrv_vcl_Panel;
        auto *Sekce = new QHBoxLayout(Panel);
        for (const char *Strana : {"L", "P"}) {
            auto *Label = new Tqrv_vcl_Label(Strana);
            Label->setFrameStyle(QFrame::StyledPanel);
            Label->setAlignment(Qt::AlignCenter);
            Label->setMinimumSize(60, 40);
            // Ram looks for this text among the controls beside it, so "P" in showEvent means the
            // second label.
            Label->TagString = Strana;
            Sekce->addWidget(Label);
        }
        Ram = new Tqrv_vcl_Shape;
        // Just the parent is set, with no place in the layout Sekce, because the shape has to lie
        // around a label and not next to it.
        Ram->setParent(Panel);
        Ram->Pen.Width = 2;
        Ram->ShapeCursorEdgeLeft = Ram->ShapeCursorEdgeTop = Ram->ShapeCursorEdgeRight =
            Ram->ShapeCursorEdgeBottom = 3;
        Obsah->addWidget(Panel, 0, 2);
    }

    void PridejPoznamku()
    {
        auto *Edit = new Tqrv_RichEdit;
        // The format codes are part of the text, and \r begins the second line. The colour code is
        // made at run time, which is why the text is joined from pieces.
        FormatCodesToRichEdit(*Edit,
                              "\x05Poznámka:\x06 jednotka stojí \x07na střeše\x08, proto má\r" +
                                  MakeColorFormatCode(clRed) + "stříšku\x0B i žaluzii\x0C.",
                              true);
        Edit->setFixedHeight(70);
        Obsah->addWidget(Edit, 1, 1, 1, 2);
    }

    void PridejZpravu()
    {
        auto *Panel = new Tqrv_vcl_Panel;
        // The size of the panel comes from laying out the text, which wraps at a width of 300. Two
        // \r in a row leave an empty line before the last one.
        Panel->setFixedSize(LayoutFormattedText(
            Panel,
            "Soubor \x05Škola & školka.nvr\x06 nelze uložit, protože na disku není místo. Uvolněte je a "
            "uložte "
            "akci znovu.\r\rViz \x0B\x13\x14\x17\x0Fwww.example.com\x13\x14\x17\x10\x0C.",
            {.Align = TTextAlign::Center, .Gap = 2, .MaxWidth = 300, .Font = ToTFont(font())}));
        Obsah->addWidget(Panel, 0, 0, Qt::AlignCenter);
    }

    TPageControlNew *Pages;
    QGridLayout *Obsah;
    Tqrv_vcl_Shape *Ram;
};

} // namespace

// Save the pictures with PICTURES=/tmp ./test -R Stranky and look at them, also with QT_SCALE_FACTOR=2.
TEST(Stranky, FitTheirTextsInEveryLanguage)
{
    const auto F = Tqrv_Form::Create<TFStranky>();
    // The member Pages is private, so the test finds the control by its class.
    auto *Pages = F->findChild<QTabWidget *>();
    Show(*F);
    SavePicture(*F, "Stranky-cs");
    static constexpr std::pair<const char *, const char *> English[] = {
        {"PageVyber", "&Selection"}, {"PageCeny", "&Price list"}, {"GroupSmer", "Direction of the air flow"}};
    // The captions are found by object name, so a control renamed above must be renamed here as
    // well.
    for (const auto &[Name, Caption] : English)
        FindTextProperty(FindComponent(F.get(), Name), "Caption")->Set(0, Caption);
    EXPECT_EQ(Pages->tabText(1), "&Price list");
    const auto Items = FindTextProperty(FindComponent(F.get(), "GroupSmer"), "Items");
    for (int i = 0; i < Items->Count; ++i)
        Items->Set(i, QStringList{"supply", "exhaust", "supply and exhaust"}[i]);
    // The new texts change the size hints; the layouts have to follow before the picture is taken
    // and the widths are compared.
    QCoreApplication::processEvents();
    SavePicture(*F, "Stranky-en");
    for (QWidget *Control : GetChildControls(F.get(), /*ARecursive=*/true))
        if (Control->isVisible()) {
            EXPECT_GE(Control->width(), Control->minimumSizeHint().width())
                << qPrintable(Control->objectName());
        }
    // Disables the controls on the current page and not the page control, which must still take
    // the key below.
    for (QWidget *Control : GetChildControls(Pages->currentWidget(), /*ARecursive=*/false))
        Control->setEnabled(false);
    SavePicture(*F, "Stranky-en-disabled");
    // Alt+P belongs to "&Price list" and so works just after the captions were changed. It brings
    // up the page with the message, which was not disabled.
    Press(*F, Qt::Key_P, Qt::AltModifier);
    SavePicture(*F, "Stranky-zprava");
}
