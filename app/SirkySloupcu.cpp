/*
 * Sets the widths of a grid's columns and tells those chosen by the user from those chosen by the
 * program. The program's own are kept in FVychozi; a width in the grid that differs from it counts
 * as the user's. Nacti measures the columns and puts the stored widths back, Prizpusob shares out
 * the room and updates FVychozi, and Uloz stores the differences. Nacti has to run first, as the
 * others rely on the widths it has measured.
 */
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
    // ssHigher has to come last: DejSirky changes the grid itself, which must then show the widths
    // that FVychozi holds, or DejZmenene would take them for changes of the user.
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

void TSirkySloupcu::NastavSirky(const TSirky &ASirky)
{
    for (const auto &[Sloupec, Sirka] : ASirky)
        FGrid.SetColWidth(FGrid.GetView()->GetFieldIndex(Sloupec) - 1, Sirka);
}

void TSirkySloupcu::NastavZmenene(const TSirky &ASirky)
{
    // Once set, these widths differ from FVychozi, so Prizpusob finds them through DejZmenene and
    // leaves them alone.
    NastavSirky(ASirky);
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
    // With a full width of 100, texts of 70 and a header of 40, the column can give up 30.
    return std::max(Plna - std::max({DejSirkuTextu(ASloupec), FHlavicky.at(ASloupec), Pole}), 0);
}

// Takes what is missing from the columns that have more than their texts need, from each the same share.
int TSirkySloupcu::Uber(TSirky &ASirky, int ASchazi) const
{
    TSirky Prebytky;
    int Prebytek = 0;
    for (const auto &[Sloupec, Sirka] : ASirky)
        Prebytek += Prebytky[Sloupec] = DejPrebytek(Sloupec);
    int Ubrano = 0;
    for (auto &[Sloupec, Sirka] : ASirky) {
        // With 30 and 60 to spare and 45 missing, the columns give 15 and 30; with 100 missing
        // they give all they can, 90. Division rounds down, so the sum may fall a little short.
        const int Dil = Prebytek > ASchazi ? Prebytky[Sloupec] * ASchazi / Prebytek : Prebytky[Sloupec];
        Sirka -= Dil;
        Ubrano += Dil;
    }
    return Ubrano;
}

// Gives the room to texts that are cut, from the left.
void TSirkySloupcu::Pridej(TSirky &ASirky, int AVolno) const
{
    for (int I = 1; I <= FGrid.GetView()->GetFieldCount(); ++I)
        if (const auto S = ASirky.find(FGrid.GetView()->GetFieldName(I)); S != ASirky.end()) {
            const int Dil = std::clamp(DejSirkuTextu(S->first) - S->second, 0, AVolno);
            S->second += Dil;
            AVolno -= Dil;
        }
}

void TSirkySloupcu::Prizpusob()
{
    constexpr int Nejmene = 150;
    const TSirky Zmenene = DejZmenene();
    if (Zmenene.contains(FPruzny))
        return;
    TSirky Sirky = FPlne;
    Sirky.erase(FPruzny);
    for (const auto &[Sloupec, Sirka] : Zmenene)
        Sirky.erase(Sloupec);
    // Back to the full widths first, so that the free room is measured from the same start and not
    // from the last result.
    NastavSirky(Sirky);

    const int Text = std::max(DejSirkuTextu(FPruzny), Nejmene);
    int Misto = FGrid.GetFieldWidth(FPruzny) + FGrid.GetFreeWidth();
    if (const int Schazi = std::max(FPlne[FPruzny], Text) - Misto; Schazi > 0)
        Misto += Uber(Sirky, Schazi);
    if (Misto > Text)
        Pridej(Sirky, Misto - Text);
    NastavSirky(Sirky);
    FGrid.SetOptimalColWidth(FPruzny);
    Sirky[FPruzny] = std::max(FGrid.GetFieldWidth(FPruzny), Nejmene);
    NastavSirky(Sirky);
    // Read back from the grid, so that the widths it really has count as the program's. Columns
    // changed by the user are not in Sirky; they keep their old entry and go on counting as
    // changed.
    for (const auto &[Sloupec, Sirka] : Sirky)
        FVychozi[Sloupec] = FGrid.GetFieldWidth(Sloupec);
}

void TSirkySloupcu::PrelozHlavicky()
{
    // Must be read before NastavVychozi, which overwrites both the grid and FVychozi.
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
    // Stored first, because Nacti takes the user's widths from the settings again.
    Uloz();
    AZmena(*FGrid.GetView());
    FGrid.ReLoad();
    Nacti();
}

void TSirkySloupcu::Uloz() const
{
    QStringList Radky;
    // A shown column that has no change loses its line, and so follows the program again.
    for (const QString &Radek : Kontext().IniWin->ReadSectionValues(FGrid.objectName()))
        if (!FVychozi.contains(Radek.section('=', 0, 0))) // a column that does not show now
            Radky += Radek;
    for (const auto &[Sloupec, Sirka] : DejZmenene())
        Radky += Sloupec + '=' + QString::number(Sirka);
    Kontext().IniWin->WriteSection(FGrid.objectName(), Radky);
}
