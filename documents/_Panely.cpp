/*
 * Builds the panels with the print options and keeps their check boxes consistent. TVolby lays the
 * boxes out in a grid, stores them in the fields of TFPanely and ties them to the click handler of
 * their panel. A click applies the rules of that panel, which allow, force or grey boxes and keep
 * a view chosen, and then refreshes the open print dialog. A box has two states that must not be
 * mixed up: what the user wants and what is ticked after the rules. The fields have no value until
 * their panel is built, so the rules may run only after that.
 */
#include "_Panely.h"

#include "_qrv_PrintDialog.h"
#include "qrv_GroupBox.h"
#include "qrv_vcl_Check.h"
#include "qrv_vcl_Label.h"
#include "qrv_vcl_Panel.h"
#include "Zarizeni.h"

namespace {

// Fills a panel with check boxes, one below the other. Those that depend on another one stand under it, a
// little to the right; the views share a row.
class TVolby {
public:
    TVolby(QWidget *APanel, std::function<void(const Tqrv_vcl_CheckBox *)> AUserClick)
        : FRadky(new QGridLayout(APanel)), FUserClick(std::move(AUserClick))
    {
        // A plain panel gives up the margins of its layout. Another container, such as the group
        // box of the specification, keeps the default ones.
        if (dynamic_cast<Tqrv_vcl_Panel *>(APanel))
            FRadky->setContentsMargins(0, 0, 0, 0);
        // Column 0 makes the indent: main boxes start in it and span four columns, dependent ones
        // start in column 1.
        FRadky->setColumnMinimumWidth(0, 20);
        // The last column takes the spare width, which keeps the views together on the left.
        FRadky->setColumnStretch(3, 1);
        FRadky->setVerticalSpacing(4);
    }

    void Pridej(Tqrv_vcl_CheckBox *&ACheck, const QString &AName, const QString &ACaption, bool AZvoleno)
    {
        Vytvor(ACheck, AName, ACaption, AZvoleno);
        // rowCount is one more than the last row, so each call opens a new one. An empty
        // QGridLayout already counts one row: the first box lands in row 1 and row 0 stays free,
        // which VytvorPanelRozmeru uses for its label.
        FRadky->addWidget(ACheck, FRadky->rowCount(), 0, 1, 4);
    }
    void PridejPod(Tqrv_vcl_CheckBox *&ACheck, const QString &AName, const QString &ACaption, bool AZvoleno)
    {
        Vytvor(ACheck, AName, ACaption, AZvoleno);
        FRadky->addWidget(ACheck, FRadky->rowCount(), 1, 1, 3);
    }
    // Their names begin alike.
    void PridejPohledy(const QString &AName, Tqrv_vcl_CheckBox *&ANarys, Tqrv_vcl_CheckBox *&APudorys,
                       Tqrv_vcl_CheckBox *&ABokorys)
    {
        // The front view is ticked from the start, so the rule that a drawing has a view holds
        // before the first click.
        Vytvor(ANarys, AName + "Narys", "Nárys", true);
        Vytvor(APudorys, AName + "Pudorys", "Půdorys", false);
        Vytvor(ABokorys, AName + "Bokorys", "Bokorys", false);
        // Read once, before the loop: the first addWidget raises rowCount, and the views would
        // then stand one below the other.
        const int Radek = FRadky->rowCount();
        int Sloupec = 0;
        // Counting up before use gives columns 1, 2 and 3, so the views stand behind the indent
        // like other dependent boxes.
        for (QWidget *Pohled : {ANarys, APudorys, ABokorys})
            FRadky->addWidget(Pohled, Radek, ++Sloupec);
    }

private:
    void Vytvor(Tqrv_vcl_CheckBox *&ACheck, const QString &AName, const QString &ACaption, bool AZvoleno)
    {
        // ACheck refers to a field of TFPanely, which is filled here. The box has no parent yet;
        // it gets one when addWidget puts it into the layout of the panel.
        ACheck = new Tqrv_vcl_CheckBox;
        ACheck->setObjectName(AName);
        ACheck->setText(ACaption);
        ACheck->SetVolbaNastavovat(true);
        // The default is stored as the user's wish, the same value that KontrolaPohledNaJednotku
        // later reads and sets.
        ACheck->SetVolbaUzivatelPozaduje(AZvoleno);
        // Holds the box and a copy of the handler by value, because the TVolby with its FUserClick
        // is gone as soon as the panel is built.
        ACheck->OnUserClick = [Check = ACheck, Klik = FUserClick] { Klik(Check); };
    }

    QGridLayout *FRadky;
    std::function<void(const Tqrv_vcl_CheckBox *)> FUserClick;
};

} // namespace

// Fills the field through the reference and returns the same pointer, so that a call can stand
// directly as an argument of TVolby or of a layout. AOkno becomes the parent and with it the owner
// of the panel.
static Tqrv_vcl_Panel *NovyPanel(Tqrv_vcl_Panel *&APanel, QWidget *AOkno, const QString &AName)
{
    APanel = new Tqrv_vcl_Panel;
    APanel->setParent(AOkno);
    APanel->setObjectName(AName);
    return APanel;
}

TFPanely::TFPanely()
{
    // The panels come first, since the three NastavParametry calls below go through the pointers
    // that are set here.
    VytvorPanelAkce();
    VytvorPanelJednotky();
    VytvorPanelRozmeru();
    VytvorPanelSpecifikace();
    NovyPanel(PanelTiskStitku, this, "PanelTiskStitku");
    NastavParametryTiskAkce();
    // No device is known yet, so this applies the rules with UplnyNavrh at its initial value,
    // true.
    NastavParametryTiskZarizeni();
    NastavParametryTiskRozpisJednotky();
}

void TFPanely::VytvorPanelAkce()
{
    TVolby V(NovyPanel(PanelTiskAkce, this, "PanelTiskAkce"),
             [this](const Tqrv_vcl_CheckBox *ASender) { TiskAkceUserClick(ASender); });
    // The last argument is the choice at the start of the program.
    V.Pridej(CheckTiskAkceSpecifikaceAkce, "CheckTiskAkceSpecifikaceAkce", "Tisknout specifikaci akce", true);
    V.PridejPod(CheckTiskAkceVcetneCen, "CheckTiskAkceVcetneCen", "včetně cen", true);
    V.PridejPod(CheckTiskAkceVcetneRabatu, "CheckTiskAkceVcetneRabatu", "s rabaty", false);
    V.PridejPod(CheckTiskAkceSpecifikacePouzeKonecneCeny, "CheckTiskAkceSpecifikacePouzeKonecneCeny",
                "pouze konečné ceny", false);
    V.PridejPod(CheckTiskAkceVcetneDetailu, "CheckTiskAkceVcetneDetailu", "včetně detailů", false);
    V.PridejPod(CheckTiskAkceVcetneParametru, "CheckTiskAkceVcetneParametru", "včetně parametrů", false);

    V.Pridej(CheckTiskAkceTechnickeParametryJednotek, "CheckTiskAkceTechnickeParametryJednotek",
             "Tisknout technické parametry jednotek", true);

    V.Pridej(CheckTiskAkceRozmerovyNakresJednotek, "CheckTiskAkceRozmerovyNakresJednotek",
             "Tisknout rozměrový nákres jednotek", true);
    // The common beginning and the ending give the object name: "CheckTiskAkceJednotka" and
    // "Narys" make "CheckTiskAkceJednotkaNarys", the name of the field.
    V.PridejPohledy("CheckTiskAkceJednotka", CheckTiskAkceJednotkaNarys, CheckTiskAkceJednotkaPudorys,
                    CheckTiskAkceJednotkaBokorys);
    V.PridejPod(CheckTiskAkceJednotkaKotovatJednotku, "CheckTiskAkceJednotkaKotovatJednotku",
                "Kótovat jednotku", true);
    V.PridejPod(CheckTiskAkceJednotkaKotovatKomory, "CheckTiskAkceJednotkaKotovatKomory", "Kótovat komory",
                false);

    V.Pridej(CheckTiskAkceSpecifikaceJednotek, "CheckTiskAkceSpecifikaceJednotek",
             "Tisknout specifikaci jednotek", true);
    V.PridejPod(CheckTiskAkceSpecifikaceJednotekVcetneCen, "CheckTiskAkceSpecifikaceJednotekVcetneCen",
                "včetně cen", true);
    V.PridejPod(CheckTiskAkceSpecifikaceJednotekVcetneRabatu, "CheckTiskAkceSpecifikaceJednotekVcetneRabatu",
                "včetně rabatů", false);
    V.PridejPod(CheckTiskAkceSpecifikaceJednotekVcetneParametru,
                "CheckTiskAkceSpecifikaceJednotekVcetneParametru", "včetně parametrů", false);
}

void TFPanely::VytvorPanelJednotky()
{
    TVolby V(NovyPanel(PanelTiskJednotky, this, "PanelTiskJednotky"),
             [this](const Tqrv_vcl_CheckBox *ASender) { TiskJednotkaUserClick(ASender); });
    V.Pridej(CheckTiskJednotkaTechnickeParametry, "CheckTiskJednotkaTechnickeParametry",
             "Tisknout technické parametry", true);

    V.Pridej(CheckTiskJednotkaRozmerovyNakres, "CheckTiskJednotkaRozmerovyNakres",
             "Tisknout rozměrový nákres", true);
    V.PridejPohledy("CheckTiskJednotka", CheckTiskJednotkaNarys, CheckTiskJednotkaPudorys,
                    CheckTiskJednotkaBokorys);
    V.PridejPod(CheckTiskJednotkaKotovatJednotku, "CheckTiskJednotkaKotovatJednotku",
                "Kótovat celkové rozměry", true);
    V.PridejPod(CheckTiskJednotkaKotovatKomory, "CheckTiskJednotkaKotovatKomory", "Kótovat dílčí rozměry",
                false);

    V.Pridej(CheckTiskJednotkaSpecifikace, "CheckTiskJednotkaSpecifikace", "Tisknout specifikaci", true);
    V.PridejPod(CheckTiskJednotkaVcetneCen, "CheckTiskJednotkaVcetneCen", "včetně cen", true);
    V.PridejPod(CheckTiskJednotkaVcetneRabatu, "CheckTiskJednotkaVcetneRabatu", "včetně rabatů", false);
    V.PridejPod(CheckTiskJednotkaVcetneParametru, "CheckTiskJednotkaVcetneParametru", "včetně parametrů",
                false);
}

void TFPanely::VytvorPanelRozmeru()
{
    NovyPanel(PanelTiskRozmeru, this, "PanelTiskRozmeru");
    TVolby V(PanelTiskRozmeru, [this](const Tqrv_vcl_CheckBox *ASender) { TiskRozmeryUserClick(ASender); });
    LabelKreslit = new Tqrv_vcl_Label("Kreslit");
    LabelKreslit->setObjectName("LabelKreslit");
    // TVolby has just set its grid as the layout of the panel, which makes the cast right and
    // fixes the order of these lines. The label takes row 0, and the views follow in row 1.
    static_cast<QGridLayout *>(PanelTiskRozmeru->layout())->addWidget(LabelKreslit, 0, 0, 1, 4);
    V.PridejPohledy("CheckTiskRozmery", CheckTiskRozmeryNarys, CheckTiskRozmeryPudorys,
                    CheckTiskRozmeryBokorys);
    V.PridejPod(CheckTiskRozmeryKotyJednotky, "CheckTiskRozmeryKotyJednotky", "Kótovat jednotku", true);
    V.PridejPod(CheckTiskRozmeryKotyKomor, "CheckTiskRozmeryKotyKomor", "Kótovat komory", false);
}

void TFPanely::VytvorPanelSpecifikace()
{
    auto *Group = new Tqrv_GroupBox;
    Group->setObjectName("GroupObsahTisku");
    Group->setTitle("Obsah tisku");
    // The outer panel is what the dialog borrows, as with the other documents; the grid of boxes
    // goes into the group box inside it.
    auto *Svisle = new QVBoxLayout(NovyPanel(PanelSpecifikaceZarizeni, this, "PanelSpecifikaceZarizeni"));
    Svisle->setContentsMargins(0, 0, 0, 0);
    Svisle->addWidget(Group);
    // The handler drops the sender, as there are no views here for which it would matter.
    TVolby V(Group, [this](const Tqrv_vcl_CheckBox *) { TiskSpecifikaceJednotkaUserClick(); });
    V.Pridej(CheckTiskSpecifikaceVcetneCen, "CheckTiskSpecifikaceVcetneCen", "včetně cen", true);
    V.Pridej(CheckTiskSpecifikaceVcetneRabatu, "CheckTiskSpecifikaceVcetneRabatu", "včetně rabatů", false);
    V.Pridej(CheckTiskSpecifikaceVcetneParametru, "CheckTiskSpecifikaceVcetneParametru", "včetně parametrů",
             false);
}

// --- What can be chosen

void TFPanely::NastavParametryTiskAkce()
{
    // Greys the boxes and leaves their ticks as they are, so a choice is back when its main box is
    // ticked again. Whoever reads the options has to look at the main box first.
    const auto Povol = [](const Tqrv_vcl_CheckBox *APodle, std::initializer_list<QWidget *> AVolby) {
        for (QWidget *Volba : AVolby)
            Volba->setEnabled(APodle->isChecked());
    };
    Povol(CheckTiskAkceSpecifikaceAkce,
          {CheckTiskAkceVcetneCen, CheckTiskAkceVcetneDetailu, CheckTiskAkceVcetneParametru});
    Povol(CheckTiskAkceRozmerovyNakresJednotek,
          {CheckTiskAkceJednotkaNarys, CheckTiskAkceJednotkaPudorys, CheckTiskAkceJednotkaBokorys,
           CheckTiskAkceJednotkaKotovatJednotku, CheckTiskAkceJednotkaKotovatKomory});
    Povol(CheckTiskAkceSpecifikaceJednotek,
          {CheckTiskAkceSpecifikaceJednotekVcetneCen, CheckTiskAkceSpecifikaceJednotekVcetneRabatu,
           CheckTiskAkceSpecifikaceJednotekVcetneParametru});
}

void TFPanely::NastavParametryTiskZarizeni(const TZarizeni *AZarizeni)
{
    // Kept in a field because later clicks apply the rules without knowing the device. No device
    // counts like one without a complete design.
    UplnyNavrh = AZarizeni && AZarizeni->RozsahVypoctu == 0;
    NastavParametryTiskZarizeni();
}

void TFPanely::NastavParametryTiskZarizeni()
{
    CheckTiskJednotkaTechnickeParametry->NastavVolbaNepovolenaPovinna(UplnyNavrh);
    CheckTiskJednotkaRozmerovyNakres->SetVolbaNepovolena(!UplnyNavrh);
    // Asked after the line above, which may have changed the box. The views and the dimensions
    // follow the state it has then, so a drawing that is not allowed takes them with it.
    const bool Nakres = CheckTiskJednotkaRozmerovyNakres->isChecked();
    for (Tqrv_vcl_CheckBox *Volba :
         {CheckTiskJednotkaNarys, CheckTiskJednotkaPudorys, CheckTiskJednotkaBokorys,
          CheckTiskJednotkaKotovatJednotku, CheckTiskJednotkaKotovatKomory})
        Volba->SetVolbaNepovolena(!Nakres);
    // Without a complete design the drawing is not allowed, and the specification becomes
    // mandatory. This has to be set before the loop reads isChecked.
    CheckTiskJednotkaSpecifikace->SetVolbaPovinna(!UplnyNavrh);
    for (Tqrv_vcl_CheckBox *Volba :
         {CheckTiskJednotkaVcetneCen, CheckTiskJednotkaVcetneRabatu, CheckTiskJednotkaVcetneParametru})
        Volba->SetVolbaNepovolena(!CheckTiskJednotkaSpecifikace->isChecked());
}

void TFPanely::NastavParametryTiskRozpisJednotky()
{
    // Rebates can be chosen just beside prices.
    CheckTiskSpecifikaceVcetneRabatu->setEnabled(CheckTiskSpecifikaceVcetneCen->isChecked());
}

// A drawing has at least one view: in place of the last one that the user unticks comes another.
static void KontrolaPohledNaJednotku(const Tqrv_vcl_CheckBox *ASender, Tqrv_vcl_CheckBox *ANarys,
                                     Tqrv_vcl_CheckBox *APudorys, const Tqrv_vcl_CheckBox *ABokorys)
{
    // Looks at the user's wishes and not at isChecked, since the rules may have disallowed the
    // views. If the front view was the last one and is unticked, the plan takes its place; if it
    // was the plan or the side view, the front view does. ABokorys is never set here, hence const.
    if (!ANarys->GetVolbaUzivatelPozaduje() && !APudorys->GetVolbaUzivatelPozaduje() &&
        !ABokorys->GetVolbaUzivatelPozaduje())
        (ASender == ANarys ? APudorys : ANarys)->SetVolbaUzivatelPozaduje(true);
}

void TFPanely::TiskAkceUserClick(const Tqrv_vcl_CheckBox *ASender)
{
    KontrolaPohledNaJednotku(ASender, CheckTiskAkceJednotkaNarys, CheckTiskAkceJednotkaPudorys,
                             CheckTiskAkceJednotkaBokorys);
    NastavParametryTiskAkce();
    // Comes last, so that the dialog is refreshed with the final state of the boxes.
    RefreshActivePrintDialog();
}

void TFPanely::TiskJednotkaUserClick(const Tqrv_vcl_CheckBox *ASender)
{
    // UplnyNavrh is still that of the device for which the panel was prepared, so a click cannot
    // lift its limits.
    NastavParametryTiskZarizeni();
    KontrolaPohledNaJednotku(ASender, CheckTiskJednotkaNarys, CheckTiskJednotkaPudorys,
                             CheckTiskJednotkaBokorys);
    RefreshActivePrintDialog();
}

void TFPanely::TiskRozmeryUserClick(const Tqrv_vcl_CheckBox *ASender)
{
    // No box of this panel depends on a main one, so this check is its one rule.
    KontrolaPohledNaJednotku(ASender, CheckTiskRozmeryNarys, CheckTiskRozmeryPudorys,
                             CheckTiskRozmeryBokorys);
    RefreshActivePrintDialog();
}

void TFPanely::TiskSpecifikaceJednotkaUserClick()
{
    NastavParametryTiskRozpisJednotky();
    RefreshActivePrintDialog();
}
