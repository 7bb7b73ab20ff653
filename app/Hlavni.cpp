/*
 * Builds the main window, owns the open project and keeps pages and commands in step with it.
 * VymenAkci exchanges the project, and NastavAktivniZarizeni sets the device that the pages show.
 * After a change, AktualizujObsah fills one page and calls NastavTlacitka, which takes a single
 * state of the window and hands it to the commands and all pages. The window can close by the
 * usual question or by a logout, where PripravKonecPlochy asks beforehand and eventFilter closes
 * on the answer; both end in FormClose.
 */
#include "Hlavni.h"

#include "_Cenik.h"
#include "_DebugSeznamTypu.h"
#include "_KomoraInterniParametry.h"
#include "_Panely.h"
#include "Akce.h"
#include "Cursor.h"
#include "EmailAkce.h"
#include "FrameAkce.h"
#include "FrameKonstrukce.h"
#include "FrameSpecifikace.h"
#include "Jednotky.h"
#include "Kalkulator.h"
#include "Kontext.h"
#include "Nastaveni.h"
#include "PageNew.h"
#include "PosledniAkce.h"
#include "qrv_FileUtils.h"
#include "qrv_FormUtils.h"
#include "qrv_IniFile.h"
#include "qrv_LangStore.h"
#include "qrv_Menu.h"
#include "qrv_vcl_Image.h"
#include "SouborAkce.h"
#include "ZmenaZarizeni.h"

#include <QApplication>
#include <QHBoxLayout>
#include <QKeyEvent>
#include <QLabel>
#include <QMenuBar>
#include <QSessionManager>
#include <QStatusBar>

constexpr char Sekce[] = "OKNO HLAVNI";

TFHlavni::TFHlavni()
{
    setWindowFlags(Qt::Window);
    layout()->setSizeConstraint(QLayout::SetDefaultConstraint);
    layout()->setContentsMargins(0, 0, 0, 0);
    layout()->setSpacing(0);
    Okno->setSpacing(0);
    resize(1024, 700);

    auto *MainMenu1 = new QMenuBar(this);
    layout()->setMenuBar(MainMenu1);
    Prikazy.SestavMenu(*MainMenu1);
    MainMenu1->addMenu(MenuItemJazyky = new TMenu("Language / Jazyk", this));
    MenuItemJazyky->setObjectName("MenuItemJazyky");
    NastavMenuJazyky();

    auto *PanelRychlaTlacitka = new QHBoxLayout;
    PanelRychlaTlacitka->setSpacing(0);
    Prikazy.SestavTlacitka(*PanelRychlaTlacitka);
    Okno->addLayout(PanelRychlaTlacitka, 0, 0);
    SestavStranky();
    SestavStatusBar();

    // Comes after resize, so that a stored size replaces 1024 x 700, which remains for the first
    // start.
    LoadWindowSize(*this, *Kontext().IniWin, Sekce);
    connect(this, &QDialog::finished, this, TEvent<>([this] { FormClose(); }));
    connect(qApp, &QGuiApplication::commitDataRequest, this,
            TEvent<QSessionManager &>([this](QSessionManager &APlocha) { PripravKonecPlochy(APlocha); }));
}

// Defined here because the header only declares TAkce, and unique_ptr needs the complete class to
// delete it.
TFHlavni::~TFHlavni() = default;

void TFHlavni::SestavStranky()
{
    // The picture and the pages share one cell of the grid. NastavTlacitka shows one and hides the
    // other.
    Okno->addWidget(ImagePozadi = new Tqrv_vcl_Image, 1, 0);
    ImagePozadi->setObjectName("ImagePozadi");
    ImagePozadi->Center = ImagePozadi->Proportional = true;
    ImagePozadi->setMinimumSize(1, 1); // a small window shows it smaller
    ImagePozadi->setAutoFillBackground(true);
    SetColor(ImagePozadi, QPalette::Window, RGB(128, 128, 128));
    NactiPozadi();

    Okno->addWidget(Pages = new TPageControlNew, 1, 0);
    Okno->setRowStretch(1, 1);
    Pages->setObjectName("Pages");
    Pages->addTab(PageAkce = new TFrameAkce(*this), {});
    Pages->addTab(PageZarizeniKonstrukce = new TFrameKonstrukce(*this), {});
    Pages->addTab(PageZarizeniSpecifikace = new TFrameSpecifikace(*this), {});
    Pages->setDocumentMode(true); // Qt takes longer to paint the frame around a page than the page
    // Set once all tabs are in, because AktualizujObsah needs the pointers to all three pages.
    Pages->OnCanChange = [this](QWidget *, QWidget *ANewPage, bool &) {
        // A price that is still being typed counts.
        SendMessageToControlTree(this, &Tqrv_Component::BeforeCloseQuery);
        // The new page has to be named, as the current one is still the page being left.
        AktualizujObsah(ANewPage);
    };
    connect(Pages, &QTabWidget::currentChanged, this, TEvent<>([this] {
                // The current page can also change while the window is hidden, and then the focus
                // stays where it is.
                if (isVisible())
                    Pages->currentWidget()->setFocus(); // its list or drawing
            }));
}

void TFHlavni::SestavStatusBar()
{
    Okno->addWidget(StatusBar = new QStatusBar, 2, 0);
    StatusBar->setObjectName("StatusBar");
    auto *StatusPanel = new QLabel; // TUserInterface::SetStatusText writes there
    StatusPanel->setObjectName("StatusPanel");
    StatusBar->addPermanentWidget(StatusPanel);
}

void TFHlavni::NactiPozadi()
{
    const QString Soubor =
        FindFileByExtensions(Kontext().DataPath, "uvod", {"gif", "jpg", "jpeg", "png", "wmf"});
    // A missing background must not stop the program from starting.
    try {
        ImagePozadi->SetFileName(Soubor);
        ImagePozadi->LoadImage();
    } catch (const std::exception &) {
        // a damaged picture stays empty
    }
}

// --- The project and its active device

std::unique_ptr<TAkce> TFHlavni::VymenAkci(std::unique_ptr<TAkce> AAkce)
{
    // The pages refer to the old project, so they let go of the device and the list before it is
    // exchanged.
    NastavAktivniZarizeni(nullptr);
    PageAkce->NastavDataAkceZarizeniList(nullptr);
    if (FAkce)
        FAkce->ZobrazovatStav = false;
    // After the swap AAkce holds the old project. The caller receives it and decides how long it
    // lives; ignoring the result deletes it.
    FAkce.swap(AAkce);
    Kontext().AktualniAkce = FAkce.get();
    if (FAkce)
        FAkce->ZobrazovatStav = true;
    PageAkce->NastavDataAkceZarizeniList(FAkce.get());
    // The first device becomes active, or none without a project. The page content is not
    // refreshed here, so AktualizujObsah is left to the caller.
    NastavAktivniZarizeni(FAkce ? FAkce->DejZarizeni(1) : nullptr);
    ZobrazUlozeni();
    return AAkce;
}

void TFHlavni::NastavAktivniZarizeni(TZarizeni *AZarizeni)
{
    AktivniZarizeni = AZarizeni;
    // Null for no device and also for a device that is not a TJednotka, so test this pointer, not
    // AktivniZarizeni, before using what only units have.
    AktivniJednotka = dynamic_cast<TJednotka *>(AZarizeni);
    PageZarizeniSpecifikace->NastavZarizeni(AZarizeni);
    PageAkce->VyberRadekZarizeni(AZarizeni);
}

void TFHlavni::ZmenaAkce()
{
    if (!FAkce)
        return;
    // The prices come first, as the totals are made from them. The reports wait until the window
    // shows the new state.
    FAkce->PrevezmiCenik();
    FAkce->SpoctiCelkovouCenu();
    FAkce->SetUlozeno(false);
    AktualizujObsah();
    OhlasVypadkyKalkulatoru();
    OhlasNahrazeneTypy();
}

// --- Refresh

void TFHlavni::AktualizujObsah(QWidget *ANewPage)
{
    // Shows the wait cursor until the method returns.
    const THourglass Hourglass;
    PageAkce->VyberRadekZarizeni(AktivniZarizeni); // its line may have moved, or left the offer
    QWidget *Page = ANewPage ? ANewPage : Pages->currentWidget();
    if (Page == PageAkce)
        PageAkce->PrepniNaAkci();
    else if (Page == PageZarizeniKonstrukce)
        PageZarizeniKonstrukce->PrepniNaZarizeniKonstrukce();
    else
        PageZarizeniSpecifikace->PrepniNaZarizeniSpecifikace();
    NastavUdajeAkce();
    // Page is passed on, because while the user changes tabs it is not yet the current one.
    NastavTlacitka(Page);
}

void TFHlavni::NastavTlacitka(QWidget *ANewPage)
{
    // Commands and pages get the same state, so they cannot disagree about what is possible.
    const TStavOkna Stav = DejStavOkna(*this, ANewPage ? ANewPage : Pages->currentWidget());
    Prikazy.Nastav(Stav);
    PageAkce->NastavTlacitka(Stav);
    PageZarizeniKonstrukce->NastavTlacitka(Stav);
    PageZarizeniSpecifikace->NastavTlacitka(Stav);
    ImagePozadi->setVisible(!Stav.Akce);
    SetControlVisible(Pages, Stav.Akce);

    // Hiding the tab of the shown page makes Qt move to another one, which has not been filled
    // yet. This happens when the construction is shown and the new device has no full calculation.
    // The refresh leads back here, where the tabs are already set. PageAkce is not hidden, so a
    // page remains to move to.
    const QWidget *Shown = Pages->currentWidget();
    Pages->SetTabVisible(PageZarizeniKonstrukce, Stav.PlnyVypocet);
    Pages->SetTabVisible(PageZarizeniSpecifikace, Stav.Zarizeni);
    if (Pages->currentWidget() != Shown) // its tab has gone
        AktualizujObsah();
}

void TFHlavni::NastavUdajeAkce()
{
    const TKontext &K = Kontext();
    // Stays empty without a project. An unnamed one adds " : " and a word for it, a named one " -
    // " and its file.
    QString Soubor;
    if (FAkce)
        Soubor = FAkce->FileName.isEmpty() ? " : " + GetLangText("TextNepojmonavano_m", "nepojmenováno")
                                           : " - " + FAkce->FileName;
    setWindowTitle(GetLangText("TextNavrhovyProgram", "Návrhový program") + " Navrhar-S " +
                   GetLangText("TextVerzeProgramu", "verze") + ": " + K.VerzeProgramu + " - " +
                   K.DatumVytvoreni + Soubor);
}

void TFHlavni::ZobrazStranku(QWidget *APage)
{
    // A lambda, because the answer can change: NastavTlacitka may show the tab between the two
    // questions.
    const auto MaZalozku = [&] { return Pages->isTabVisible(Pages->indexOf(APage)); };
    if (!MaZalozku())
        NastavTlacitka(); // the device may be new
    if (APage == Pages->currentWidget())
        AktualizujObsah();
    else if (MaZalozku())
        Pages->SetActivePage(APage); // OnCanChange refreshes it
    // Needed here too, since currentChanged does not come when the page was already shown. If the
    // tab is still missing, the focus is all that is set.
    Pages->currentWidget()->setFocus();
}

void TFHlavni::NastavHistoriiSouboru()
{
    // The menu is found by its object name, so "MenuAkce" has to remain the name under which the
    // commands create it.
    NastavPosledniAkce(*this, *dynamic_cast<TMenu *>(FindComponent(this, "MenuAkce")));
}

void TFHlavni::ZobrazUlozeni()
{
    // The flag is written back unchanged just to have the project show its state again, for
    // example in a new language.
    if (FAkce)
        FAkce->SetUlozeno(FAkce->GetUlozeno());
    else
        TUserInterface::Get().SetStatusText({});
}

int TFHlavni::UpDateContent(qint64, qint64, const QString &, Tqrv_Persistent *)
{
    AktualizujObsah();
    return 1;
}

// --- Keys

// Those who maintain the program see what a user has reported, and why the active chamber has its type.
bool TFHlavni::KeyDown(QKeyEvent &AEvent)
{
    // Open to FrameworkUser alone, so it stands before the wider test below. Without an active
    // unit the call gets null.
    if (AEvent.key() == Qt::Key_F3 && AEvent.modifiers() == Qt::NoModifier && FrameworkUser) {
        ZobrazInterniParametryKomory(AktivniJednotka ? AktivniJednotka->DejAktivniKomoru() : nullptr);
        return true;
    }
    if (!FrameworkUser && Kontext().VerzeVyrobce != 2)
        return false;
    if (AEvent.key() == Qt::Key_F8 && AEvent.modifiers() == Qt::ControlModifier)
        return ZobrazHlaseniChyby(*this);
    // Without a unit the result is false, and the key goes on as if it had no meaning here.
    const bool Zobrazit =
        AEvent.key() == Qt::Key_F6 && AEvent.modifiers() == Qt::NoModifier && AktivniJednotka;
    if (Zobrazit)
        ZobrazSeznamTypuKomory(AktivniJednotka->DejAktivniKomoru());
    return Zobrazit;
}

// --- Hints

void TFHlavni::DisplayHint()
{
    ShowHintInStatusBar();
}

bool TFHlavni::eventFilter(QObject *AReceiver, QEvent *AEvent)
{
    if (AEvent->type() == QEvent::Quit && FPlochaSmiSkoncit) {
        // Calls QDialog::done directly, which asks nothing but still emits finished, so FormClose
        // saves the sizes as usual.
        QDialog::done(mrOk); // without a second question
        return true;
    }
    // Another program has cancelled the logout, and the user works on.
    if (AEvent->type() == QEvent::KeyPress || AEvent->type() == QEvent::MouseButtonPress)
        FPlochaSmiSkoncit = false;
    // Entering a control or activating a window can change what is under the mouse. Events of
    // other objects, or while this window is not active, leave the hint alone.
    const bool Zmena = AEvent->type() == QEvent::Enter || AEvent->type() == QEvent::WindowActivate;
    if (Zmena && isActiveWindow() && AReceiver->isWidgetType())
        DisplayHint();
    return Tqrv_Form::eventFilter(AReceiver, AEvent);
}

// --- Language

void TFHlavni::AfterSetLangVersion()
{
    // The headings are translated first, and the refresh comes last to fill the shown page in the
    // new language.
    PageAkce->PrelozHlavicky();
    PageZarizeniKonstrukce->PrelozNazvy();
    PageZarizeniSpecifikace->PrelozHlavicky();
    NastavHistoriiSouboru();
    ZobrazUlozeni();
    AktualizujObsah();
}

void TFHlavni::NastavMenuJazyky()
{
    FillLanguageMenu(*MenuItemJazyky, GlobalLangVersions().Current().VersionIndex, TVersionName::Native,
                     [this](int AVersionIndex) { MenuItemJazykClick(AVersionIndex); });
}

void TFHlavni::MenuItemJazykClick(int AVersionIndex)
{
    // The language has to change before the windows are translated. FCenik is dropped instead,
    // while FPanely is translated if it exists.
    NastavJazyk(AVersionIndex);
    FCenik.reset();
    SetFormLanguage(*this);
    if (FPanely)
        SetFormLanguage(*FPanely);
    // Stores the ID of the version, not its index in the list.
    Kontext().IniUziv->WriteString("LANGUAGE", "VERSION", GlobalLangVersions().GetVersionID(AVersionIndex));
    // The menu is filled from the current version, so it is built anew after the switch.
    NastavMenuJazyky();
}

// --- Closing

bool TFHlavni::CloseQuery()
{
    return DotazUkoncitProgram(*this);
}

// The user logs out, and the desktop waits for the answer. Then it ends the program, see eventFilter.
void TFHlavni::PripravKonecPlochy(QSessionManager &APlocha)
{
    // An answer given at an earlier logout must not count for this one.
    FPlochaSmiSkoncit = false;
    // The desktop allows no dialogs now. The flag stays false, so a later Quit is not taken for an
    // answered question.
    if (!APlocha.allowsInteraction())
        return; // closing asks
    // A value still being typed has to reach the project before the question whether to save it.
    SendMessageToControlTree(this, &Tqrv_Component::BeforeCloseQuery);
    FPlochaSmiSkoncit = DotazUlozitAkci(*this);
    if (!FPlochaSmiSkoncit)
        APlocha.cancel();
}

// The project stays until the program has ended: a window that edits it may still be open.
void TFHlavni::FormClose()
{
    // Runs on finished, whichever way the window was closed, while the pages still exist and know
    // their column widths.
    SaveWindowSize(*this, *Kontext().IniWin, Sekce);
    PageAkce->UlozSirkySloupcu();
    PageZarizeniSpecifikace->UlozSirkySloupcu();
    // Posted calls are delivered now, because exit stops the event loop that would otherwise bring
    // them.
    QCoreApplication::sendPostedEvents(qApp, QEvent::MetaCall); // the message when that has failed
    QCoreApplication::exit();
}
