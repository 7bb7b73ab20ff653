/*
 * Builds a form with three tab pages of controls and checks that their texts fit, first in Czech,
 * then in English, then disabled. PridejStranku opens a page and points Obsah at its grid, and the
 * Pridej methods called after it fill that grid until the next page is opened, so their order in
 * the constructor decides what lands where. The test renames captions and items through their text
 * properties. LookAtPages brings up one page after another, saves a picture and compares the
 * visible controls with the size they ask for.
 */
#include "Cianimat.h"
#include "Drggauge.h"
#include "PageNew.h"
#include "qrv_AliGrid.h"
#include "qrv_Forms.h"
#include "qrv_FormUtils.h"
#include "qrv_Radky.h"
#include "qrv_RichEdit.h"
#include "qrv_StringBaseUtils.h"
#include "qrv_TextFormat.h"
#include "qrv_TextLabels.h"
#include "qrv_vcl_Check.h"
#include "qrv_vcl_Combo.h"
#include "qrv_vcl_Edit.h"
#include "qrv_vcl_Image.h"
#include "qrv_vcl_Label.h"
#include "qrv_vcl_Panel.h"
#include "qrv_vcl_Shape.h"
#include "RadioNew.h"
#include "SpeedButtonNew.h"
#include "TestMain.h"
#include "TreeViewNew.h"
#include "UserInput.h"

#include <gtest/gtest.h>
#include <QApplication>

namespace {

// One of each control in its states, to be looked at.
class TFOvladace : public Tqrv_Form {
public:
    // The grid cells used by the methods fit together within a page. On the second one the tree
    // takes column 0 over two rows, the group and the panel stand beside it in row 0, and the note
    // lies below those two. A method moved to another page must not meet a cell taken there.
    TFOvladace()
    {
        setWindowTitle("Ovládače");
        Okno->addWidget(Pages = new TPageControlNew, 0, 0);
        PridejStranku("PageHodnoty", "&Hodnoty");
        PridejHodnoty();
        PridejVolby();
        PridejStranku("PageVyber", "&Výběr");
        PridejStrom();
        PridejVyber();
        PridejPoznamku();
        PridejStranku("PagePrubeh", "&Průběh");
        PridejTabulku();
        PridejPrubeh();
        PridejZpravu();

        // One variable serves the three calls, because nothing here needs the buttons once they
        // are made.
        TButtonNew *Button;
        PridejTlacitko(Button, "ButUlozit", "&Uložit", mrNone)->SetShortCut(scCtrl + 'S');
        PridejTlacitko(Button, "ButOK", bkOK);
        PridejTlacitko(Button, "ButCancel", bkCancel);
    }

    TPageControlNew *Pages;

private:
    void PridejStranku(const char *AName, const char *ACaption)
    {
        // The page has no parent until addTab takes it over, while the grid belongs to the page
        // from its construction.
        auto *Page = new QWidget;
        Page->setObjectName(AName);
        Obsah = new QGridLayout(Page);
        Pages->addTab(Page, ACaption);
    }

    void PridejHodnoty()
    {
        auto *Hodnoty = new TRadky;
        Hodnoty->Nadpis("LabelHodnoty", "Hodnoty");
        PridejCislo(Hodnoty, "EditPrutok", "Průtok", "m³/h", 12500);
        PridejCislo(Hodnoty, "EditTlak", "Externí tlak", "Pa", 350)->SetRequired(true);
        PridejCislo(Hodnoty, "EditVykon", "Výkon", "kW", 48.25)->SetReadOnly(true);
        Tqrv_vcl_Edit *Rychlost = PridejCislo(Hodnoty, "EditRychlost", "Rychlost", "m/s", 3.1);
        // The state is set by hand together with its colour; no limit is given here that 3.1 would
        // exceed.
        Rychlost->ColorOnHighValueState = RGB(255, 160, 160);
        Rychlost->SetState(Tqrv_EditState::_stateHighValue);
        Tqrv_vcl_Edit *Nazev;
        Hodnoty->Pridej(Nazev, "EditNazev", "Název")->SetText("Větrání sportovní haly, přístavba");
        Obsah->addLayout(Hodnoty, 0, 0, Qt::AlignTop);
    }
    // Returns the edit so that the caller can add what differs between the rows, such as
    // SetRequired or SetReadOnly.
    static Tqrv_vcl_Edit *PridejCislo(TRadky *ARadky, const char *AName, const char *ACaption,
                                      const char *AUnit, double AValue)
    {
        Tqrv_vcl_Edit *Edit;
        ARadky->Pridej(Edit, AName, ACaption, AUnit);
        // The format is set before the value, so that it is in place when a number such as 12500
        // arrives.
        Edit->EditPrecision = -2;
        Edit->EditNumberThousendSeperator = " ";
        Edit->SetEditAlign(Tqrv_EditAlign::_alignRight);
        Edit->SetValueFloat(AValue);
        return Edit;
    }

    void PridejVolby()
    {
        auto *Volby = new TRadky;
        Volby->Nadpis("LabelVolby", "Volby");
        // PridejCombo gives both boxes the same items with the keys 1 and 2. Here the key 1 stands
        // for "voda".
        PridejCombo(Volby, "ComboMedium", "Médium")->SetIndexedItemIndex(1);
        // This box gets no choice here, unlike the one above, so it is the one to show the colour
        // for an empty state.
        PridejCombo(Volby, "ComboServo", "Servopohon")->SetColorOnEmptyState(clYellow);
        Tqrv_vcl_CheckBox *Check;
        Volby->Pridej(Check, "CheckOptimalni", "Zvolit vždy optimální ohřívač")->setChecked(true);
        Volby->Pridej(Check, "CheckSifon", "Sifon")->NastavDleVolby(Tqrv_Volba::Povinna);
        Volby->Pridej(Check, "CheckDlouhy",
                      "Při každé změně průtoku vzduchu vybrat nejmenší velikost, která splní požadavky");
        // Pridej has set Check anew each time, so this is the box with the long caption, which
        // needs more than one line.
        Check->LabelInc.WordWrap = true;
        Tqrv_vcl_RadioButton *Radio;
        Volby->Pridej(Radio, "RadioLeva", "levá strana")->setChecked(true);
        Volby->Pridej(Radio, "RadioPrava", "pravá strana");
        Obsah->addLayout(Volby, 0, 1, Qt::AlignTop);
    }
    static Tqrv_vcl_ComboBox *PridejCombo(TRadky *ARadky, const char *AName, const char *ACaption)
    {
        Tqrv_vcl_ComboBox *Combo;
        ARadky->Pridej(Combo, AName, ACaption)->AddIndexed("voda", 1);
        Combo->AddIndexed("etylenglykol 30 %", 2);
        return Combo;
    }

    void PridejStrom()
    {
        auto *Tree = new TTreeViewNew;
        for (const char *Skupina : {"Filtry", "Výměníky", "Klapky"}) {
            Tqrv_TreeNode *Node = Tree->AddChild(nullptr, Skupina);
            // The text goes to the first child and not to the group itself. A search for
            // "Výměníky" therefore ends at the "kapsové" below that group.
            Tree->AddChild(Node, "kapsové")->TagString = Skupina;
            Tree->AddChild(Node, "rámečkové");
        }
        // The node found is a leaf, so the way up to the root has to be opened, or the selected
        // node would stay out of sight.
        Tree->ExpandNodeByTagString("Výměníky", true, true);
        Tree->SetSelectedNodeByTagString("Výměníky");
        Obsah->addWidget(Tree, 0, 0, 2, 1);
    }

    void PridejVyber()
    {
        auto *Smer = new Tqrv_vcl_RadioGroup;
        Smer->setObjectName("GroupSmer");
        Smer->setTitle("Směr vzduchu");
        Smer->AddIndexed("přívod", 1);
        Smer->AddIndexed("odvod", 2);
        Smer->AddIndexed("přívod a odvod", 3);
        // This is the key of "přívod a odvod", which stands at position 2.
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
            // The shape below finds its section by this text.
            Label->TagString = Strana;
            Sekce->addWidget(Label);
        }
        auto *Ram = new Tqrv_vcl_Shape;
        // The shape is a child of the panel but not in its layout. It is a sibling of the labels
        // and can lie around one of them, where a layout would give it a place of its own.
        Ram->setParent(Panel);
        Ram->Pen.Width = 2;
        Ram->ShapeCursorEdgeLeft = Ram->ShapeCursorEdgeTop = Ram->ShapeCursorEdgeRight =
            Ram->ShapeCursorEdgeBottom = 3;
        Ram->SetTagStringRadioItemIndex("P");
        Obsah->addWidget(Panel, 0, 2);
    }

    void PridejPoznamku()
    {
        auto *Edit = new Tqrv_RichEdit;
        // The codes \x05 and \x06, \x07 and \x08, \x0B and \x0C stand in pairs around the words
        // they apply to. A hex escape swallows all hex digits that follow it, so a word that
        // begins with a letter from a to f must not come right after a code in the same literal.
        FormatCodesToRichEdit(*Edit,
                              "\x05Poznámka:\x06 jednotka stojí \x07na střeše\x08, proto má\r" +
                                  MakeColorFormatCode(clRed) + "stříšku\x0B i žaluzii\x0C.",
                              true);
        Edit->setFixedHeight(70);
        Obsah->addWidget(Edit, 1, 1, 1, 2);
    }

    void PridejTabulku()
    {
        auto *Grid = new Tqrv_StringAlignGrid;
        Grid->SetFixedCols(0);
        // Tabs part the cells and \r parts the rows, so both counts come from the text: two rows
        // of three columns.
        Grid->SetText("63 Hz\t125 Hz\t250 Hz\r54\t61\t58", /*ISetRowCount=*/true, /*ISetColCount=*/true);
        Grid->SetFontFixed(Grid->GetFontFixed());
        Grid->Alignment = Tqrv_MyAlign::alRight;
        Grid->ColorCell.Set({0, 1}, clYellow);
        Grid->OptimizeHeight();
        Obsah->addWidget(Grid, 0, 0);
    }

    void PridejPrubeh()
    {
        auto *Radek = new QHBoxLayout;
        auto *Animace = new TciAnimated;
        Animace->SetBitMap(LoadBitmapResource("INFORM"));
        // Makes the animation square, with the height it has once the bitmap is set.
        Animace->setFixedWidth(Animace->height());
        Radek->addWidget(Animace);
        auto *Prubeh = new TDragGauge;
        Prubeh->BarColor = clNavy;
        Prubeh->SetCurValue(40);
        Radek->addWidget(Prubeh);

        auto *Obrazek = new Tqrv_vcl_Image;
        Obrazek->SetFileName("Clipboard");
        Obrazek->LoadImage();
        // The size is fixed after LoadImage, so that the hint can take the loaded picture into
        // account.
        Obrazek->setFixedSize(Obrazek->sizeHint());
        Radek->addWidget(Obrazek);
        for (const char *Strana : {"levá", "pravá"}) {
            auto *Button = new TSpeedButtonNew(Strana);
            // Both buttons share group 1, so pressing one releases the other.
            Button->SetGroupIndex(1);
            LoadGlyph(*Button, "GoToDown");
            Radek->addWidget(Button);
        }
        Obsah->addLayout(Radek, 1, 0);
        // The row must be in the grid by now: addLayout makes its widgets children of the page,
        // and before that findChild would not find the buttons there. It returns the first
        // QToolButton, which is "levá". If a tool button of another class came before it, the cast
        // to a reference would throw std::bad_cast.
        dynamic_cast<TSpeedButtonNew &>(*Obsah->parentWidget()->findChild<QToolButton *>()).SetDown(true);
    }

    void PridejZpravu()
    {
        auto *Panel = new Tqrv_vcl_Panel;
        // LayoutFormattedText puts the text on the panel and returns the size for it, with lines
        // limited to a width of 300. The panel is fixed to that size because it has no layout that
        // would ask for room.
        Panel->setFixedSize(LayoutFormattedText(
            Panel,
            "Soubor \x05Škola & školka.nvr\x06 nelze uložit, protože na disku není místo. Uvolněte je a "
            "uložte akci znovu.\r\rViz \x0B\x13\x14\x17\x0Fwww.example.com\x13\x14\x17\x10\x0C.",
            {.Align = TTextAlign::Center, .Gap = 2, .MaxWidth = 300, .Font = ToTFont(font())}));
        Obsah->addWidget(Panel, 2, 0, Qt::AlignCenter);
    }

    QGridLayout *Obsah; // of the page that is being filled
};

} // namespace

// Goes through the whole form for each page, so the buttons below the pages are measured every
// time. AName tells the pictures of the rounds apart, as in "Ovladace-cs-1" for the first page.
static void LookAtPages(TFOvladace &AForm, const QString &AName)
{
    for (int i = 0; i < AForm.Pages->count(); ++i) {
        AForm.Pages->SetActivePage(AForm.Pages->widget(i));
        // Lets the layouts settle, so that the picture and the sizes belong to the new page and
        // the latest texts.
        QCoreApplication::processEvents();
        SavePicture(AForm, QString("Ovladace-%1-%2").arg(AName).arg(i + 1));
        for (const QWidget *Control : GetChildControls(&AForm, /*ARecursive=*/true)) {
            // Controls on the other pages are not visible and may not have been laid out yet. They
            // get their turn when their page is active.
            if (!Control->isVisible())
                continue;
            // A control without a minimum hint returns -1 and passes.
            EXPECT_GE(Control->width(), Control->minimumSizeHint().width())
                << qPrintable(Control->objectName());
            // This finds wrapped texts that were cut at the bottom. A control whose height does
            // not depend on its width returns -1 and passes.
            EXPECT_GE(Control->height(), Control->heightForWidth(Control->width()))
                << qPrintable(Control->objectName());
        }
    }
}

// Save the pictures with PICTURES=/tmp ./test -R Ovladace and look at them, also with QT_SCALE_FACTOR=2.
TEST(Ovladace, FitTheirTextsInEveryLanguage)
{
    // The separator is global and has to be set before the form is created, since the constructor
    // already puts numbers into the edits.
    NumberTextDecimalSeparator = ',';
    const auto F = Tqrv_Form::Create<TFOvladace>();
    Show(*F);
    LookAtPages(*F, "cs");
    // The names are those of components. Labels such as LabelPrutok and LabelMedium belong to the
    // rows that were added as EditPrutok and ComboMedium.
    static constexpr std::pair<const char *, const char *> English[] = {
        {"PageHodnoty", "&Values"},
        {"LabelHodnoty", "Values"},
        {"LabelPrutok", "Air flow"},
        {"LabelTlak", "External pressure drop"},
        {"LabelVykon", "Heating capacity"},
        {"LabelRychlost", "Face velocity"},
        {"LabelNazev", "Name"},
        {"LabelVolby", "Options"},
        {"LabelMedium", "Heating medium"},
        {"LabelServo", "Servo drive"},
        {"CheckOptimalni", "Always choose the optimal heater"},
        {"CheckSifon", "Siphon"},
        {"CheckDlouhy",
         "After each change of the air flow choose the smallest size that meets the requirements"},
        {"RadioLeva", "left side"},
        {"RadioPrava", "right side"},
        {"PageVyber", "&Selection"},
        {"GroupSmer", "Direction of the air flow"},
        {"PagePrubeh", "&Progress"},
        {"ButUlozit", "&Save"},
        {"ButCancel", "&Back"},
    };
    for (const auto &[Name, Caption] : English)
        FindTextProperty(FindComponent(F.get(), Name), "Caption")->Set(0, Caption);
    // The list below has a text for each of the three items. Another item in GroupSmer needs
    // another text there, or the index runs past its end.
    const auto Items = FindTextProperty(FindComponent(F.get(), "GroupSmer"), "Items");
    for (int i = 0; i < Items->Count; ++i)
        Items->Set(i, QStringList{"supply", "exhaust", "supply and exhaust"}[i]);
    LookAtPages(*F, "en");
    // Shows that a caption set on the page reaches its tab.
    EXPECT_EQ(F->Pages->tabText(1), "&Selection");
    // Disables what lies directly on the pages; Qt passes this on to the controls inside. The
    // pages and their tabs stay enabled, so LookAtPages can still switch.
    for (int i = 0; i < F->Pages->count(); ++i)
        for (QWidget *Control : GetChildControls(F->Pages->widget(i), /*ARecursive=*/false))
            Control->setEnabled(false);
    LookAtPages(*F, "en-disabled");
    // Puts the separator back for the tests that follow in the same process. A failed EXPECT does
    // not leave the test, so this line is still reached.
    NumberTextDecimalSeparator = '.';
}
