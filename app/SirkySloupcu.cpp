#include "SirkySloupcu.h"

#include "Kontext.h"
#include "qrv_StringBaseUtils.h"
#include "qrv_TextSize.h"

TSirkySloupcu::TSirky TSirkySloupcu::DejSirky(Tqrv_GD_ColumnWidthType ADruh)
{
    FGrid.ColumnWidthType = ADruh;
    FGrid.SetColumnWidths();
    TSirky Sirky;
    for (int I = 1; I <= FGrid.GetView()->GetFieldCount(); ++I)
        Sirky[FGrid.GetView()->GetFieldName(I)] = FGrid.GetColWidth(I - 1);
    return Sirky;
}

void TSirkySloupcu::NastavVychozi()
{
    FHlavicky = DejSirky(ssAutomatic);
    FVychozi = FPlne = DejSirky(ssHigher);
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

// Runs after every edit, so it measures only texts that are longer than those before, of so many rows.
int TSirkySloupcu::DejSirkuTextu(const QString &ASloupec) const
{
    constexpr int Radku = 200;
    const Tqrv_View &View = *FGrid.GetView();
    const TFont Font = FGrid.GetFontFixed(); // bold, as some rows are
    qsizetype Delka = 0;
    int Sirka = 0;
    for (int I = 1; I <= std::min(View.GetRecordCount(), Radku); ++I)
        if (const QString Text = View.GetValue(I, ASloupec); Text.size() > Delka) {
            Delka = Text.size();
            Sirka = std::max(Sirka, GetTextWidthByFont(Text, Font));
        }
    return Sirka + GetTextWidthByFont("s", Font);
}

// What the column can give up.
int TSirkySloupcu::DejPrebytek(const QString &ASloupec) const
{
    const int Plna = FPlne.at(ASloupec);
    const int Pole = Plna / 2; // to write in
    return std::max(Plna - std::max({DejSirkuTextu(ASloupec), FHlavicky.at(ASloupec), Pole}), 0);
}

void TSirkySloupcu::Prizpusob()
{
    constexpr int Nejmene = 150;
    constexpr int Okraj = 30; // with the scroll bar
    const TSirky Zmenene = DejZmenene();
    if (Zmenene.contains(FPruzny))
        return;
    TSirky Sirky = FPlne;
    for (const auto &[Sloupec, Sirka] : Zmenene)
        Sirky.erase(Sloupec);
    Sirky[FPruzny] = std::max(Sirky[FPruzny], DejSirkuTextu(FPruzny));
    int Schazi = FGrid.CalcTotalWidth() + Okraj - FGrid.width();
    for (const auto &[Sloupec, Sirka] : Sirky)
        Schazi += Sirka - FGrid.GetFieldWidth(Sloupec);

    TSirky Prebytky;
    int Prebytek = 0;
    if (Schazi > 0)
        for (const auto &[Sloupec, Sirka] : Sirky)
            if (Sloupec != FPruzny)
                Prebytek += Prebytky[Sloupec] = DejPrebytek(Sloupec);
    const double Podil = Prebytek > std::max(Schazi, 0) ? double(Schazi) / Prebytek : 1;
    for (const auto &[Sloupec, Sirka] : Prebytky)
        Sirky[Sloupec] -= int(Sirka * Podil);
    Sirky[FPruzny] = std::max(Sirky[FPruzny] - Schazi + int(Prebytek * Podil), Nejmene);

    // What that one has left goes to texts that are cut.
    int Volno = std::max(Sirky[FPruzny] - std::max(DejSirkuTextu(FPruzny), Nejmene), 0);
    for (int I = 1; I <= FGrid.GetView()->GetFieldCount(); ++I)
        if (const auto S = Sirky.find(FGrid.GetView()->GetFieldName(I)); S != Sirky.end()) {
            const int Pridat = std::clamp(DejSirkuTextu(S->first) - S->second, 0, Volno);
            S->second += Pridat;
            Sirky[FPruzny] -= Pridat;
            Volno -= Pridat;
        }

    for (const auto &[Sloupec, Sirka] : Sirky) {
        FGrid.SetColWidth(FGrid.GetView()->GetFieldIndex(Sloupec) - 1, Sirka);
        FVychozi[Sloupec] = FGrid.GetFieldWidth(Sloupec);
    }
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
