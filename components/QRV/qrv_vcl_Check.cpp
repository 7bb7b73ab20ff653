/*
 * Sets a check box from an option, by one of two ways. NastavDleVolby applies a given choice at
 * once and stores nothing; the setters change flags, from which NastavDlePriznaku works out both
 * checked and enabled.
 */
#include "qrv_vcl_Check.h"

void Tqrv_vcl_CheckBox::NastavDleVolby(const Tqrv_UserChoice *AVolba)
{
    setEnabled(Tqrv_UserChoice::_JeVolitelna(AVolba));
    setChecked(Tqrv_UserChoice::_JeZvoleno(AVolba));
}

void Tqrv_vcl_CheckBox::NastavDleVolby(Tqrv_Volba AVolba)
{
    // VychoziZvolena is checked but can be changed, Povinna is checked and fixed, Nepovolena is
    // unchecked and fixed.
    setEnabled(AVolba != Tqrv_Volba::Nepovolena && AVolba != Tqrv_Volba::Povinna);
    setChecked(AVolba == Tqrv_Volba::VychoziZvolena || AVolba == Tqrv_Volba::Povinna);
}

void Tqrv_vcl_CheckBox::NastavDleVolby(const QString &AKod)
{
    NastavDleVolby(ChoiceFromCode(AKod));
}

void Tqrv_vcl_CheckBox::NastavDlePriznaku()
{
    if (!FVolbaNastavovat)
        return;
    // The user's wish is not erased by a ban or a duty, so it shows again when they end.
    setChecked(FVolbaPovinna || (!FVolbaNepovolena && FVolbaUzivatelPozaduje));
    setEnabled(!FVolbaNepovolena && !FVolbaPovinna);
}

void Tqrv_vcl_CheckBox::SetVolbaNastavovat(bool AValue)
{
    FVolbaNastavovat = AValue;
    NastavDlePriznaku();
}

void Tqrv_vcl_CheckBox::SetVolbaNepovolena(bool AValue)
{
    FVolbaNepovolena = AValue;
    // Both flags are never left on together: the one set last wins, while False leaves the other
    // as it is.
    FVolbaPovinna = FVolbaPovinna && !AValue;
    NastavDlePriznaku();
}

void Tqrv_vcl_CheckBox::SetVolbaPovinna(bool AValue)
{
    FVolbaPovinna = AValue;
    FVolbaNepovolena = FVolbaNepovolena && !AValue;
    NastavDlePriznaku();
}

void Tqrv_vcl_CheckBox::SetVolbaUzivatelPozaduje(bool AValue)
{
    FVolbaUzivatelPozaduje = AValue;
    NastavDlePriznaku();
}

void Tqrv_vcl_CheckBox::NastavVolbaNepovolenaPovinna(bool IPovinna)
{
    FVolbaPovinna = IPovinna;
    FVolbaNepovolena = !IPovinna;
    NastavDlePriznaku();
}

void Tqrv_vcl_CheckBox::UserClick()
{
    // The wish is stored before the base class handles the click, so code called from there reads
    // the new value.
    if (FVolbaNastavovat)
        SetVolbaUzivatelPozaduje(isChecked());
    Tqrv_CaptionButton::UserClick();
}
