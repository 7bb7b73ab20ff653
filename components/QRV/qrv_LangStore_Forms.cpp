#include "Font.h"
#include "qrv_Debug.h"
#include "qrv_fmx_Forms.h"
#include "qrv_Forms.h"
#include "qrv_FormUtils.h"
#include "qrv_LangStore.h"
#include "qrv_Menu.h"
#include "qrv_StringBaseUtils.h"

#include <QMetaProperty>

// --- Fonts

static void SetFontName(QWidget *AControl, const Tqrv_LangVersion &AVersion)
{
    TFont Font;
    Font.Name = AVersion.FontName;
    const QString Family = ToQFont(Font).family();
    QFont ControlFont = AControl->font();
    if (AVersion.FontName.isEmpty() || ControlFont.family() == Family)
        return;
    ControlFont.setFamily(Family);
    AControl->setFont(ControlFont);
}

void Tqrv_LangVersions::NastavPouzeFonty(Tqrv_Form &AForm) const
{
    const Tqrv_LangVersion Version = Current();
    if (Version.FontCharset < 0)
        return;
    SetFontName(&AForm, Version); // the controls inherit it, unless they have one of their own
    for (QWidget *Control : GetChildControls(&AForm, /*ARecursive=*/true))
        if (const auto *Component = dynamic_cast<Tqrv_Component *>(Control);
            !Component || Component->TakesLanguageFont())
            SetFontName(Control, Version);
}

// --- Texts

QString GetKeyPrefix(const QWidget &AControl)
{
    const QString ClassName = ClassNameOf(typeid(AControl));
    return ClassName.startsWith('T') ? ClassName.mid(1) : ClassName;
}

// The control or menu item behind "FOHRIVAC.FRAMEPROVEDENI.LABELPLAST"; the window itself behind "FOHRIVAC".
static QObject *FindComponentByPath(QWidget *ARoot, const QString &APath)
{
    QStringList Names = APath.split('.');
    Names.removeFirst();
    QObject *Component = ARoot;
    for (const QString &Name : Names) {
        auto *Owner = qobject_cast<QWidget *>(Component);
        Component = Owner ? FindComponent(Owner, Name) : nullptr;
    }
    return Component;
}

// The blanks around a caption are part of the window's design.
static QString WithBlanksOf(const QString &ADesigned, const QString &AText)
{
    const auto Blanks = [](const QString &A, TTextEnds AEnd) {
        return A.size() - TrimSpaces(A, AEnd).size();
    };
    const QString Rest = TrimSpaces(ADesigned, TTextEnds::Start); // blanks alone count once
    const auto Before = std::max(Blanks(ADesigned, TTextEnds::Start), Blanks(AText, TTextEnds::Start));
    const auto After = std::max(Blanks(Rest, TTextEnds::End), Blanks(AText, TTextEnds::End));
    return QString(Before, ' ') + TrimSpaces(AText) + QString(After, ' ');
}

// The texts of a window in one language.
class TFormTexts {
public:
    TFormTexts(const Tqrv_LangVersions &AStore, int AVersionIndex)
        : FStore(AStore), FVersionIndex(AVersionIndex)
    {
    }

    bool SetTexts(QWidget *AControl, const QString &APrefix) const;

private:
    QString Text(const QString &AKey) const { return FStore.GetString(AKey, FVersionIndex); }
    void SetProperty(QObject *AComponent, const QString &AKey) const;
    void SetItems(const TTextProperty &AItems, const QString &AKey) const;
    void SetQtProperty(QObject *AComponent, const QMetaProperty &AProperty, const QString &AKey) const;

    const Tqrv_LangVersions &FStore;
    const int FVersionIndex;
};

// An item without a row loses its text, so a list has rows for all of them or for none.
void TFormTexts::SetItems(const TTextProperty &AItems, const QString &AKey) const
{
    for (int i = 0; i < AItems.Count; ++i) {
        const QString Old = AItems.Get(i);
        const QString New = WithBlanksOf(Old, Text(AKey + '[' + QString::number(i) + ']'));
        AItems.Set(i, Old.startsWith('|') && !New.contains('|') ? '|' + New : New);
    }
}

void TFormTexts::SetQtProperty(QObject *AComponent, const QMetaProperty &AProperty, const QString &AKey) const
{
    if (auto *Control = qobject_cast<QWidget *>(AComponent);
        Control && AProperty.metaType().id() == QMetaType::QFont) {
        SetFontName(Control, FStore.Current());
        return;
    }
    const QString New = Text(AKey);
    if (New.isEmpty())
        return;
    switch (AProperty.metaType().id()) {
    case QMetaType::QString:
        AProperty.write(AComponent, WithBlanksOf(AProperty.read(AComponent).toString(), New));
        break;
    case QMetaType::Int:
        if (IsValidNumber(New, TNumberKind::Whole))
            AProperty.write(AComponent, int(TextToInteger(New)));
        else
            GlobalDebugLog().WriteError(AKey + ": \"" + New + "\" is no whole number");
        break;
    }
}

// The key ends in the name of the property: "FOHRIVAC.BUTOK.CAPTION", or "FOHRIVAC.COMBONAPETI.ITEMS[0]".
void TFormTexts::SetProperty(QObject *AComponent, const QString &AKey) const
{
    const QString Path = AKey.section('[', 0, 0);
    const QString Name = Path.section('.', -1);
    if (const auto Found = FindTextProperty(AComponent, Name)) {
        if (Found->IsList)
            SetItems(*Found, Path);
        else if (const QString New = Text(AKey); !New.isEmpty())
            Found->Set(0, WithBlanksOf(Found->Get(0), New));
        return;
    }
    const QMetaObject &Class = *AComponent->metaObject();
    for (int i = 0; i < Class.propertyCount(); ++i)
        if (Name.compare(QLatin1String(Class.property(i).name()), Qt::CaseInsensitive) == 0)
            SetQtProperty(AComponent, Class.property(i), AKey);
}

bool TFormTexts::SetTexts(QWidget *AControl, const QString &APrefix) const
{
    const QStringList Keys = FStore.GetKeys(APrefix + ".");
    for (const QString &Key : Keys)
        if (FStore.GetTextStore(Key)->Status != "N")
            if (QObject *Component = FindComponentByPath(AControl, Key.section('.', 0, -2)))
                SetProperty(Component, Key);
    return !Keys.isEmpty();
}

bool Tqrv_LangVersions::SetControlTexts(QWidget *AControl, const QString &APrefix, int AVersionIndex) const
{
    if (!AControl)
        return false;
    const TFormTexts Texts(*this, AVersionIndex);
    // The inner frames first: what holds a frame may have other texts for it than its class.
    const QList<QWidget *> Controls = GetChildControls(AControl, /*ARecursive=*/true);
    for (auto i = Controls.rbegin(); i != Controls.rend(); ++i)
        if (dynamic_cast<Tqrv_Frame *>(*i))
            Texts.SetTexts(*i, GetKeyPrefix(**i));
    return Texts.SetTexts(AControl, APrefix);
}

bool Tqrv_LangVersions::SetLanguage(Tqrv_Form &AForm, int AVersionIndex) const
{
    NastavPouzeFonty(AForm);
    const bool Result = SetControlTexts(&AForm, GetKeyPrefix(AForm), AVersionIndex);
    SendMessageToControlTree(&AForm, &Tqrv_Component::TranslateCompTexts);
    AForm.AfterSetLangVersion();
    return Result;
}

bool Tqrv_LangVersions::SetLanguage_Fmx(QWidget &AForm, const QString &AWindowName, int AVersionIndex) const
{
    const bool Result = TFormTexts(*this, AVersionIndex)
                            .SetTexts(&AForm, AWindowName.isEmpty() ? AForm.objectName() : AWindowName);
    if (auto *Form = dynamic_cast<Tqrv_fmx_Form *>(&AForm))
        Form->AfterSetLangVersion();
    return Result;
}

// --- Calls by other files

void FillLanguageMenu(TMenu &AMenu, int ACheckedIndex, TVersionName AName,
                      const std::function<void(int AVersionIndex)> &AOnClick)
{
    const Tqrv_LangVersions &Store = GlobalLangVersions();
    AMenu.Clear();
    for (const QString &VersionID : Store.GetVersionsList(Tqrv_LangVersions::Shown, AName)) {
        const int Index = Store.GetVersionIndex(VersionID);
        TMenuItem *Item = AMenu.Pridej(Store.GetVersionName(Index, AName));
        Item->Tag = Index;
        Item->OnClick = [AOnClick, Index] { AOnClick(Index); };
        Item->setCheckable(true);
        Item->setChecked(Index == ACheckedIndex);
    }
    SetMenuItemAvailable(AMenu.menuAction(), Store.GetVersionCount() > 1);
}

void SetFormLanguage(Tqrv_Form &AForm)
{
    GlobalLangVersions().SetLanguage(AForm);
}

void SetFmxFormLanguage(QWidget &AForm, const QString &AWindowName)
{
    GlobalLangVersions().SetLanguage_Fmx(AForm, AWindowName);
}
