#include "Hlavni.h"

#include "_Panely.h"
#include "Kontext.h"
#include "Nastaveni.h"
#include "Program.h"
#include "qrv_FileUtils.h"
#include "qrv_IniFile.h"
#include "qrv_LangStore.h"
#include "qrv_Menu.h"
#include "qrv_vcl_Image.h"

#include <QCoreApplication>
#include <QMenuBar>

constexpr char Sekce[] = "OKNO HLAVNI";

TFHlavni::TFHlavni()
{
    setWindowFlags(Qt::Window);
    layout()->setSizeConstraint(QLayout::SetDefaultConstraint);
    layout()->setContentsMargins(0, 0, 0, 0);
    layout()->setSpacing(0);
    resize(1024, 700);

    SestavMenu();
    Okno->addWidget(ImagePozadi = new Tqrv_vcl_Image, 0, 0);
    ImagePozadi->setObjectName("ImagePozadi");
    ImagePozadi->Center = ImagePozadi->Proportional = true;
    ImagePozadi->setMinimumSize(1, 1); // a small window shows it smaller
    ImagePozadi->setAutoFillBackground(true);
    SetColor(ImagePozadi, QPalette::Window, RGB(128, 128, 128));
    NactiPozadi();

    LoadWindowSize(*this, *Kontext().IniWin, Sekce);
    connect(this, &QDialog::finished, this, TEvent<>([this] { FormClose(); }));
}

void TFHlavni::SestavMenu()
{
    auto *MainMenu1 = new QMenuBar(this);
    layout()->setMenuBar(MainMenu1);
    const auto Pridej = [&](TMenu *&AMenu, const QString &AName, const QString &ACaption) {
        MainMenu1->addMenu(AMenu = new TMenu(ACaption, this));
        AMenu->setObjectName(AName);
    };
    Pridej(MenuAkce, "MenuAkce", "&Akce");
    MenuAkce->Pridej(MenuItemAkceKonec, "MenuItemAkceKonec", "Konec ...", QKeySequence("Alt+K"));
    MenuItemAkceKonec->OnClick = [this] { close(); };

    Pridej(MenuItemJazyky, "MenuItemJazyky", "Language / Jazyk");
    NastavMenuJazyky();
}

void TFHlavni::NactiPozadi()
{
    const QString Soubor =
        FindFileByExtensions(Kontext().DataPath, "uvod", {"gif", "jpg", "jpeg", "png", "wmf"});
    try {
        ImagePozadi->SetFileName(Soubor);
        ImagePozadi->LoadImage();
    } catch (const std::exception &) {
        // a damaged picture stays empty
    }
}

void TFHlavni::AfterSetLangVersion()
{
    NastavUdajeAkce();
}

void TFHlavni::NastavUdajeAkce()
{
    const TKontext &K = Kontext();
    setWindowTitle(GetLangText("TextNavrhovyProgram", "Návrhový program") + " Navrhar-S " +
                   GetLangText("TextVerzeProgramu", "verze") + ": " + K.VerzeProgramu + " - " +
                   K.DatumVytvoreni);
}

// --- Language

void TFHlavni::NastavMenuJazyky()
{
    FillLanguageMenu(*MenuItemJazyky, GlobalLangVersions().Current().VersionIndex, TVersionName::Native,
                     [this](int AVersionIndex) { MenuItemJazykClick(AVersionIndex); });
}

void TFHlavni::MenuItemJazykClick(int AVersionIndex)
{
    NastavJazyk(AVersionIndex);
    SetFormLanguage(*this);
    if (FPanely)
        SetFormLanguage(*FPanely);
    Kontext().IniUziv->WriteString("LANGUAGE", "VERSION", GlobalLangVersions().GetVersionID(AVersionIndex));
    NastavMenuJazyky();
}

// --- Closing

bool TFHlavni::CloseQuery()
{
    return DotazUkoncitProgram();
}

void TFHlavni::FormClose()
{
    SaveWindowSize(*this, *Kontext().IniWin, Sekce);
    QCoreApplication::sendPostedEvents(qApp, QEvent::MetaCall); // the message when that has failed
    QCoreApplication::exit();
}
