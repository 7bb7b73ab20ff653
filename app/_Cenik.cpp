/*
 * Shows the price list as a tree of groups beside a grid of items and gives back the order number
 * of the chosen item. The constructor builds both panes, then the tree, then FRadky, which holds
 * one entry for each record of the whole price list. NastavFiltry takes the chosen group and the
 * typed words, tests them against FRadky and refilters DataCenik, through which the grid sees the
 * list. Vyber runs that filter before it shows the window, and FCenik keeps the form between
 * calls, so the group and the words last until the next choice.
 */
#include "_Cenik.h"

#include "Kontext.h"
#include "qrv_GridData.h"
#include "qrv_IniFile.h"
#include "qrv_LangStore.h"
#include "qrv_StringBaseUtils.h"
#include "qrv_vcl_Edit.h"
#include "qrv_vcl_Label.h"
#include "qrv_vcl_Panel.h"
#include "Rady.h"
#include "TreeViewNew.h"

#include <QApplication>
#include <QKeyEvent>
#include <QSplitter>

constexpr char Sekce[] = "OKNO CENIK";

// Columns with translated text end in the language: if VersionID is "CZ", "NAZEV" becomes
// "NAZEV_CZ". The name is made at the time of the call, so the fields put into ViewCenik keep the
// language the form was built in.
static QString DejSloupecJazyka(const QString &ASloupec)
{
    return ASloupec + '_' + GlobalLangVersions().Current().VersionID;
}

// Members are initialized in the order of the class, not of this list. GridCenik must stay
// declared before FSirky, or FSirky would get a grid that doesn't exist yet.
TFCenik::TFCenik()
    : GridCenik(new Tqrv_GridData), FPanely(new QSplitter), FSirky(*GridCenik, DejSloupecJazyka("PARAMETRY"))
{
    setWindowTitle("Ceník");
    layout()->setSizeConstraint(QLayout::SetDefaultConstraint);
    resize(1000, 600);
    FPanely->setChildrenCollapsible(false);
    Okno->addWidget(FPanely, 0, 0);
    SestavSkupiny();
    SestavPolozky();
    PridejTlacitko(ButOK, "ButOK", "Zařadit do specifikace", mrOk);
    PridejTlacitko(ButCancel, "ButCancel", bkCancel);

    const Tqrv_IniFile &Ini = *Kontext().IniWin;
    LoadWindowSize(*this, Ini, Sekce);
    const int Ulozena = Ini.ReadInteger(Sekce, "PanelSkupiny.Width");
    // A stored width of zero or less is replaced by 240, and a positive one is raised to at least
    // 20, the minimum width of the tree. In a window 1000 wide the default gives panes of 240 and
    // 760.
    const int Sirka = Ulozena > 0 ? std::max(Ulozena, 20) : 240;
    FPanely->setSizes({Sirka, std::max(width() - Sirka, 1)});
    FPanely->setStretchFactor(1, 1); // the groups keep their width
    NactiStrom();
    // NastavFiltry indexes FRadky by record number, so the rows must be read before a filter runs.
    NactiRadky();
}

static Tqrv_vcl_Label *NovyNadpis(const QString &AName, const QString &ACaption, QWidget *AControl)
{
    auto *Label = new Tqrv_vcl_Label(ACaption);
    Label->setObjectName(AName);
    Label->SetFocusControl(AControl);
    return Label;
}

// The splitter lines up its panes in the order of these calls. The groups come first and so get
// the first of the two sizes set in the constructor.
static QGridLayout *NovyPanel(Tqrv_vcl_Panel *&APanel, const QString &AName, QSplitter &APanely)
{
    APanel = new Tqrv_vcl_Panel;
    APanel->setObjectName(AName);
    APanely.addWidget(APanel);
    auto *Mrizka = new QGridLayout(APanel);
    Mrizka->setContentsMargins(0, 0, 0, 0);
    return Mrizka;
}

void TFCenik::SestavSkupiny()
{
    QGridLayout *Mrizka = NovyPanel(PanelSkupiny, "PanelSkupiny", *FPanely);
    TreeViewSkupiny = new TTreeViewNew;
    TreeViewSkupiny->setObjectName("TreeViewSkupiny");
    TreeViewSkupiny->setMinimumWidth(20);
    TreeViewSkupiny->OnUserChange = [this](Tqrv_TreeNode *) { NastavFiltry(); };
    Mrizka->addWidget(NovyNadpis("LabelSkupiny", "&Skupiny", TreeViewSkupiny), 0, 0);
    Mrizka->addWidget(TreeViewSkupiny, 1, 0);
}

void TFCenik::SestavPolozky()
{
    Tqrv_vcl_Panel *PanelPolozky;
    QGridLayout *Mrizka = NovyPanel(PanelPolozky, "PanelPolozky", *FPanely);
    EditFiltr = new Tqrv_vcl_Edit;
    EditFiltr->setObjectName("EditFiltr");
    EditFiltr->setMinimumWidth(80);
    EditFiltr->OnValueChange = [this] { NastavFiltry(); };
    Mrizka->addWidget(NovyNadpis("LabelPolozky", "&Položky ve skupině", GridCenik), 0, 0);
    Mrizka->addWidget(NovyNadpis("LabelFiltr", "&Filtr", EditFiltr), 0, 1);
    Mrizka->addWidget(EditFiltr, 0, 2);
    Mrizka->addWidget(GridCenik, 1, 0, 1, 3);
    Mrizka->setColumnStretch(0, 1);
    Mrizka->setColumnStretch(2, 2);

    enum { Vlevo, Uprostred, Vpravo };
    ViewCenik.InsertField("CV", "$(TextObjednaciCislo_K)", 15, Vlevo);
    ViewCenik.InsertField(DejSloupecJazyka("TYP"), "$(TextTyp)", 20, Vlevo);
    ViewCenik.InsertField(DejSloupecJazyka("NAZEV"), "$(TextNazev)", 22, Vlevo);
    ViewCenik.InsertField(DejSloupecJazyka("PARAMETRY"), "$(TextParametry)", 30, Vlevo);
    ViewCenik.InsertField("CENA", "$(TextCena)", 12, Vpravo);
    // The view passes the raw value, which is replaced in place by the text to show. NactiRadky
    // uses the same DejHodnotu, so the words are looked for in what the user sees.
    ViewCenik.OnGetFieldValue = [this](const Tqrv_DataPlace &AMisto, QString &AHodnota) {
        AHodnota = DejHodnotu(AMisto.FieldName, AHodnota);
    };
    DataCenik.SetSourceData(Kontext().Cenik.get());
    ViewCenik.Data = &DataCenik;
    GridCenik->setObjectName("GridCenik");
    GridCenik->SetOption(goColSizing, true);
    GridCenik->HintValues = true;
    // ButOK is made only after this method, so it is read at the time of the click. A disabled
    // button ignores click(), so a double click does nothing while the list is empty.
    GridCenik->OnDblClick = [this] { ButOK->click(); };
    GridCenik->SetView(&ViewCenik);
    FSirky.Nacti();
}

// Turns a stored value into the shown text. The prefix test catches TYP with any language at its
// end; only there are local values put in, before the templates are expanded.
QString TFCenik::DejHodnotu(const QString &ASloupec, const QString &AHodnota) const
{
    if (ASloupec == "CENA")
        return FormatujCislo(TextToReal(AHodnota));
    return ExpandTextTemplates(ASloupec.startsWith("TYP") ? NahradLokalniHodnoty(AHodnota) : AHodnota);
}

// --- Groups

void TFCenik::NactiStrom()
{
    // The root gets no TagString, and NastavFiltry takes an empty one as no limit by group.
    Tqrv_TreeNode *Cenik = TreeViewSkupiny->AddChild(nullptr, GetLangText("TextCenik", "Ceník"));
    const Tqrv_Data &Skupiny = *Kontext().Skupiny;
    for (int I = 1; I <= Skupiny.GetRecordCount(); ++I) {
        const QString ID = Skupiny.GetValue(I, "ID").remove(' ');
        const QString Nazev = Skupiny.GetValue(I, DejSloupecJazyka("NAZEV"));
        if (ID.isEmpty() || Nazev.isEmpty())
            continue;
        // The parent is the path up to the last bar: "1|4|2" gives "1|4". For "1" lastIndexOf
        // gives -1, raised to 0, so the parent is empty and the group goes under the root. So does
        // a group whose parent has no node yet, which is why parents must come before their
        // subgroups in the data.
        const QString Nadrizena = ID.left(std::max<qsizetype>(ID.lastIndexOf('|'), 0));
        Tqrv_TreeNode *Uzel = Nadrizena.isEmpty() ? nullptr : TreeViewSkupiny->GetNodeByTagString(Nadrizena);
        TreeViewSkupiny->AddChild(Uzel ? Uzel : Cenik, Nazev)->TagString = ID;
    }
    Cenik->setExpanded(true);
    TreeViewSkupiny->setCurrentItem(Cenik);
}

// A group has the items of its subgroups, and those of the groups above it.
static bool JeVeSkupine(const QString &ASkupiny, const QString &ASkupina)
{
    // The bar at the end keeps the comparison to whole levels: "1|4|" starts with "1|", but "12|"
    // does not. Testing both ways lets the chosen "1" find an item in "1|4", and the chosen "1|4"
    // an item in "1". An item with no group matches no chosen group.
    const QString Zvolena = ASkupina + '|';
    for (const QString &Skupina : ASkupiny.split(';'))
        if (const QString Cesta = Skupina + '|'; Cesta.startsWith(Zvolena) || Zvolena.startsWith(Cesta))
            return true;
    return false;
}

// --- Filters

void TFCenik::NactiRadky()
{
    const Tqrv_Data &Cenik = *Kontext().Cenik;
    const QStringList Sloupce = {"CV", DejSloupecJazyka("TYP"), DejSloupecJazyka("NAZEV")};
    FRadky.resize(Cenik.GetRecordCount());
    for (int I = 0; I < int(FRadky.size()); ++I) {
        FRadky[I].Skupiny = Cenik.GetValueAbs(I + 1, "SKUPINA").remove(' ');
        for (const QString &Sloupec : Sloupce)
            FRadky[I].Texty += DejHodnotu(Sloupec, Cenik.GetValueAbs(I + 1, Sloupec)).toUpper();
    }
}

// All the words must be in the same text: "AB 12" finds the name "12 AB-X", but not an item with
// number "12" and name "AB". With no words, one text is enough to pass.
static bool MaSlova(const QStringList &ATexty, const QStringList &ASlova)
{
    return std::any_of(ATexty.begin(), ATexty.end(), [&](const QString &Text) {
        return std::all_of(ASlova.begin(), ASlova.end(),
                           [&](const QString &Slovo) { return Text.contains(Slovo); });
    });
}

void TFCenik::NastavFiltry()
{
    const auto *Uzel = dynamic_cast<Tqrv_TreeNode *>(TreeViewSkupiny->currentItem());
    const QString Skupina = Uzel ? Uzel->TagString : QString();
    const QStringList Slova = EditFiltr->text().toUpper().split(' ', Qt::SkipEmptyParts);
    // Filtering shifts the positions of the records, so the current item is remembered by its
    // order number and looked up again afterwards.
    const QString CV = DataCenik.GetValue(DataCenik.GetActiveRecord(), "CV");
    DataCenik.SetFilter([&](const Tqrv_Data &, int, int AZaznam) {
        const TRadek &Radek = FRadky[AZaznam - 1];
        // Rows with the group "###" stay out whatever group or words are chosen.
        return Radek.Skupiny != "###" && (Skupina.isEmpty() || JeVeSkupine(Radek.Skupiny, Skupina)) &&
               MaSlova(Radek.Texty, Slova);
    });
    Najdi(CV);
    GridCenik->ReLoad();
    ButOK->setEnabled(DataCenik.GetRecordCount());
}

// Searches only the rows that pass the filter. When the number is empty or isn't found, the active
// record stays as it is.
bool TFCenik::Najdi(const QString &ACV)
{
    const int Radek = ACV.isEmpty() ? 0 : DataCenik.FindValue(ACV, "CV", {.OnlyEqual = true});
    if (Radek)
        DataCenik.SetActiveRecord(Radek);
    return Radek;
}

// --- Choosing

// Who types in the list looks for something, and the arrows go on to what was found.
bool TFCenik::KeyDown(QKeyEvent &AEvent)
{
    // Ctrl and Alt are left out so that shortcuts keep working; Shift may be held for a capital.
    const bool Pismeno = !AEvent.text().isEmpty() && AEvent.text()[0].isLetter() &&
                         !(AEvent.modifiers() & (Qt::ControlModifier | Qt::AltModifier));
    if (GridCenik->hasFocus() && Pismeno) {
        EditFiltr->setFocus();
        EditFiltr->SetText(EditFiltr->text() + AEvent.text());
        EditFiltr->end(/*mark=*/false);
        NastavFiltry();
        return true;
    }
    if (EditFiltr->hasFocus() && (AEvent.key() == Qt::Key_Down || AEvent.key() == Qt::Key_Up)) {
        GridCenik->setFocus();
        // The arrow that leaves the filter is sent on to the grid, so the same key press already
        // acts in the list.
        QApplication::sendEvent(GridCenik, &AEvent);
        return true;
    }
    return false;
}

bool TFCenik::eventFilter(QObject *AReceiver, QEvent *AEvent)
{
    if (AReceiver == GridCenik && AEvent->type() == QEvent::Resize)
        FSirky.Prizpusob();
    return Tqrv_Form::eventFilter(AReceiver, AEvent);
}

bool TFCenik::Vyber(QString &ACV)
{
    NastavFiltry();
    // The group or words kept from the last time may hide the wanted item. Both are then cleared
    // and the search is repeated, once.
    if (!ACV.isEmpty() && !Najdi(ACV)) {
        EditFiltr->SetText({});
        TreeViewSkupiny->setCurrentItem(TreeViewSkupiny->topLevelItem(0));
        NastavFiltry();
        Najdi(ACV);
    }
    GridCenik->ReLoad();
    GridCenik->setFocus();
    if (isMaximized()) // or this size would become its normal one
        LoadWindowSize(*this, *Kontext().IniWin, Sekce);
    // ACV is changed only after OK with an active record; otherwise the caller keeps its own
    // number.
    const bool Vybrano = ShowModal() == mrOk && DataCenik.GetActiveRecord();
    if (Vybrano)
        ACV = DataCenik.GetValue(DataCenik.GetActiveRecord(), "CV");

    Tqrv_IniFile &Ini = *Kontext().IniWin;
    SaveWindowSize(*this, Ini, Sekce);
    Ini.WriteInteger(Sekce, "PanelSkupiny.Width", PanelSkupiny->width());
    FSirky.Uloz();
    return Vybrano;
}

bool VyberZCeniku(QString &ACV)
{
    // The constructor reads the groups, the rows and the names of the language columns, so
    // resetting FCenik is what brings in new ones.
    if (!FCenik)
        FCenik = Tqrv_Form::Create<TFCenik>();
    return FCenik->Vyber(ACV);
}
