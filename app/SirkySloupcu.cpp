#include "SirkySloupcu.h"

#include "Kontext.h"
#include "qrv_GridData.h"
#include "qrv_StringBaseUtils.h"

void TSirkySloupcu::NastavVychozi()
{
    FVychozi.clear();
    for (int I = 1; I <= FGrid.GetView()->GetFieldCount(); ++I)
        FVychozi[FGrid.GetView()->GetFieldName(I)] = FGrid.GetColWidth(I - 1);
}

TSirkySloupcu::TSirky TSirkySloupcu::DejZmenene() const
{
    TSirky Zmenene;
    for (const auto &[Sloupec, Sirka] : FVychozi)
        if (const int Nyni = FGrid.GetFieldWidth(Sloupec); Nyni != Sirka)
            Zmenene[Sloupec] = Nyni;
    return Zmenene;
}

void TSirkySloupcu::NastavZmenene(const TSirky &ASirky)
{
    for (const auto &[Sloupec, Sirka] : ASirky)
        FGrid.SetColWidth(FGrid.GetView()->GetFieldIndex(Sloupec) - 1, Sirka);
    Prizpusob();
}

void TSirkySloupcu::Prizpusob()
{
    constexpr int Nejmene = 73; // so all columns show in 1280 points
    if (FGrid.GetFieldWidth(FPruzny) != FVychozi[FPruzny])
        return; // the user has chosen it
    const int Sloupec = FGrid.GetView()->GetFieldIndex(FPruzny) - 1;
    FGrid.SetOptimalColWidth(Sloupec);
    FGrid.SetColWidth(Sloupec, std::max(FGrid.GetColWidth(Sloupec), Nejmene));
    FVychozi[FPruzny] = FGrid.GetColWidth(Sloupec);
}

void TSirkySloupcu::PrelozHlavicky()
{
    const TSirky Zmenene = DejZmenene();
    FGrid.TranslateHeaders();
    NastavVychozi();
    NastavZmenene(Zmenene);
}

void TSirkySloupcu::Nacti()
{
    NastavVychozi();
    TSirky Sirky;
    for (const auto &[Sloupec, Sirka] : FVychozi)
        if (const int Ulozena = Kontext().IniWin->ReadInteger(FGrid.objectName(), Sloupec); Ulozena > 0)
            Sirky[Sloupec] = Ulozena;
    NastavZmenene(Sirky);
}

void TSirkySloupcu::ZmenSloupce(const std::function<void(Tqrv_View &)> &AZmena)
{
    Uloz();
    AZmena(*FGrid.GetView());
    FGrid.ReLoad();
    Nacti();
}

void TSirkySloupcu::Uloz() const
{
    QStringList Radky;
    for (const QString &Radek : Kontext().IniWin->ReadSectionValues(FGrid.objectName()))
        if (!FVychozi.contains(Radek.section('=', 0, 0))) // a column that does not show now
            Radky += Radek;
    for (const auto &[Sloupec, Sirka] : DejZmenene())
        Radky += Sloupec + '=' + QString::number(Sirka);
    Kontext().IniWin->WriteSection(FGrid.objectName(), Radky);
}
