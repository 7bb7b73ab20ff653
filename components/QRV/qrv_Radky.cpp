/*
 * Builds a grid of three columns for caption, control and unit, adding each new row below the last
 * one. PridejRadek names the control, ties its label to it and makes this layout its event filter,
 * through which the labels follow the control when it is hidden or shown. Headings, buttons and
 * panels span the whole row.
 */
#include "qrv_Radky.h"

#include "qrv_vcl_Label.h"
#include "qrv_vcl_Panel.h"

#include <QAbstractButton>
#include <QEvent>
#include <QLineEdit>
#include <QRegularExpression>

enum { SloupecPopis, SloupecOvladac, SloupecJednotka };

TRadky::TRadky(QWidget *AParent) : QGridLayout(AParent)
{
    // Edits and units of several blocks stand in line: what is left over goes to the captions.
    setColumnStretch(SloupecPopis, 1);
    setColumnMinimumWidth(SloupecOvladac, 80);
    setColumnMinimumWidth(SloupecJednotka, 32);
    setHorizontalSpacing(6);
    setVerticalSpacing(4);
}

static Tqrv_vcl_Label *NovyPopisek(const QString &ACaption, const QString &AName)
{
    auto *Label = new Tqrv_vcl_Label(ACaption);
    Label->setObjectName(AName);
    return Label;
}

Tqrv_vcl_Label *TRadky::Nadpis(const QString &AName, const QString &ACaption)
{
    Tqrv_vcl_Label *Label = NovyPopisek(ACaption, AName);
    QFont Font;
    Font.setBold(true); // the rest comes from the window
    Label->setFont(Font);
    addWidget(Label, rowCount(), SloupecPopis, 1, -1);
    return Label;
}

void TRadky::PridejRadek(QWidget *AControl, const QString &AName, const QString &ACaption,
                         const QString &AUnit)
{
    AControl->setObjectName(AName);
    const int Radek = rowCount();
    // A button shows the caption itself, so it gets no label and needs no event filter. A span of
    // -1 reaches to the last column.
    if (qobject_cast<QAbstractButton *>(AControl)) {
        FindTextProperty(AControl, "Caption")->Set(0, ACaption);
        addWidget(AControl, Radek, SloupecPopis, 1, -1);
        return;
    }

    // Just the first capital and the small letters after it go: ComboBoxTisk would become
    // LabelBoxTisk.
    static const QRegularExpression DruhOvladace("^[A-Z][a-z]*"); // EditVystup becomes LabelVystup
    const QString LabelName = "Label" + QString(AName).remove(DruhOvladace);
    Tqrv_vcl_Label *Label = NovyPopisek(ACaption, LabelName);
    Label->SetFocusControl(AControl);
    addWidget(Label, Radek, SloupecPopis);
    addWidget(AControl, Radek, SloupecOvladac);
    if (!AUnit.isEmpty())
        addWidget(NovyPopisek(AUnit, LabelName + "Jednotka"), Radek, SloupecJednotka);
    if (qobject_cast<QLineEdit *>(AControl)) // as wide as the column; Qt would take 17 letters
        AControl->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Fixed);
    AControl->installEventFilter(this);
}

Tqrv_vcl_Label *TRadky::DejPopisek(const QWidget *AControl) const
{
    // The control has to stand in this very grid, in a row with a caption label. For one on a
    // panel, ask the TRadky that PridejPanel returned.
    int Radek, Sloupec, Vyska, Sirka;
    getItemPosition(indexOf(AControl), &Radek, &Sloupec, &Vyska, &Sirka);
    return static_cast<Tqrv_vcl_Label *>(itemAtPosition(Radek, SloupecPopis)->widget());
}

TRadky *TRadky::PridejPanel(Tqrv_vcl_Panel *&APanel, const QString &AName)
{
    APanel = new Tqrv_vcl_Panel;
    APanel->setObjectName(AName);
    addWidget(APanel, rowCount(), SloupecPopis, 1, -1);
    auto *Radky = new TRadky(APanel);
    // Without margins the columns on the panel stay in line with those around it.
    Radky->setContentsMargins(0, 0, 0, 0);
    return Radky;
}

bool TRadky::eventFilter(QObject *AControl, QEvent *AEvent)
{
    auto *Control = static_cast<QWidget *>(AControl);
    const int Index = indexOf(Control);
    // These events tell of the control's own state, also while its window is not visible.
    // isHidden() fits them: isVisible() would be false then, and the labels would vanish for good.
    if (Index >= 0 && (AEvent->type() == QEvent::HideToParent || AEvent->type() == QEvent::ShowToParent)) {
        int Radek, Sloupec, Vyska, Sirka;
        getItemPosition(Index, &Radek, &Sloupec, &Vyska, &Sirka);
        // A row without a unit has no item in that column.
        for (int Popisek : {SloupecPopis, SloupecJednotka})
            if (QLayoutItem *Item = itemAtPosition(Radek, Popisek))
                Item->widget()->setVisible(!Control->isHidden());
    }
    return false;
}
