/*
 * Holds the program's single TKontext, created on first use, and defines its special members where
 * the types it owns are complete.
 */
#include "Kontext.h"

#include "Navrhar_S_LokalniNastaveni.h"
#include "qrv_CAD_ElementLibrary.h"
#include "qrv_IniFile.h"

TKontext::TKontext() = default;
TKontext::~TKontext() = default;
TKontext &TKontext::operator=(TKontext &&) = default;

TKontext &Kontext()
{
    static TKontext Kontext;
    return Kontext;
}
