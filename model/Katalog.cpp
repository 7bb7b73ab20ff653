#include "Katalog.h"

#include "Kontext.h"

std::vector<TTabulkaKatalogu> DejTabulkyKatalogu(TKontext &K)
{
    return {
        {&K.Cenik, "Cenik.xls", skCenik, false},
        {&K.CenikSlouceneKody, "Cenik-SlouceneKody.xls", skCenik, false},
        {&K.Skupiny, "Skupiny.xls", skCenik, false},
        {&K.Rabaty, "Rabaty.xls", skCenik, false},
        {&K.Rozmery, "Rozmery.xls", skKomponenty, true},
        {&K.Rady, "Rady.xls", skKomponenty, true},
        {&K.Kompakty, "Kompakty.xls", skKomponenty, true},
        {&K.Ventilatory[1], "Komory-K-ventilatory-GURAN.xls", skKomponenty, true},
        {&K.Ventilatory[7], "Komory-K-ventilatory-BRIMO.xls", skKomponenty, true},
        {&K.Ventilatory[2], "Komory-K-ventilatory-FENKO.xls", skKomponenty, true},
        {&K.Ventilatory[3], "Komory-K-ventilatory-DAVLA.xls", skKomponenty, true},
        {&K.Ventilatory[4], "KVS-ventilatory.xls", skKomponenty, true},
        {&K.Ventilatory[5], "KVT-ventilatory.xls", skKomponenty, true},
        {&K.Ventilatory[6], "KVS-PR-ventilatory.xls", skKomponenty, true},
        {&K.DeskoveVymeniky, "Komory-RV-deskove_vymeniky.xls", skKomponenty, true},
        {&K.RotacniVymeniky, "Komory-ROV-rotacni_vymeniky.xls", skKomponenty, true},
        {&K.OhrivaceVodni, "Komory-V-ohrivace_vodni.xls", skKomponenty, true},
        {&K.OhrivaceElektricke, "Komory-E-ohrivace_elektricke.xls", skKomponenty, true},
        {&K.OhrivacePlynove, "Komory-P-ohrivace_plynove.xls", skKomponenty, true},
        {&K.ChladiceVodni, "Komory-CHV-chladice_vodni.xls", skKomponenty, true},
        {&K.MediaVody, "Komory-ohrivace-chladice_vodni_Media.xls", skKomponenty, true},
        {&K.ChladiceVypar, "Komory-CH-chladice_vypar.xls", skKomponenty, true},
        {&K.Chladiva, "Komory-CH-chladice_vypar_Media.xls", skKomponenty, true},
        {&K.Filtry, "Komory-Filtry.xls", skKomponenty, true},
        {&K.Tlumice, "Komory-tlumice.xls", skKomponenty, true},
        {&K.KoncoveElementy[1], "Komory-koncove_elementy-GURAN.xls", skKomponenty, true},
        {&K.KoncoveElementy[7], "Komory-koncove_elementy-BRIMO.xls", skKomponenty, true},
        {&K.KoncoveElementy[2], "Komory-koncove_elementy-FENKO.xls", skKomponenty, true},
        {&K.VolnyProstor, "Komory-VP-volny_prostor.xls", skKomponenty, true},
        {&K.VolnyProstorVyrobniKody, "Komory-VP-volny_prostor_Vyrobni_Kody.xls", skKomponenty, true},
        {&K.Zvlhcovace, "Komory-Z-zvlhcovace.xls", skKomponenty, true},
        {&K.Klapky, "Komory-klapky.xls", skKomponenty, true},
        {&K.SmesovaciKlapky, "Komory-smesovaci_klapky.xls", skKomponenty, true},
        {&K.MezikusyPruzneVlozky, "Komory-mezikusy-pruzne_vlozky.xls", skKomponenty, true},
        {&K.Prechody, "Komory-prechody.xls", skKomponenty, true},
        {&K.Oblouky, "Komory-oblouky.xls", skKomponenty, true},
        {&K.Serva, "Serva.xls", skKomponenty, true},
        {&K.PrislusenstviKV, "KVS-KVT-prislusenstvi.xls", skKomponenty, true},
        {&K.Ecodesign, "Ecodesign.xls", skKomponenty, true},
        {&K.KlasifikaceFiltru, "Energeticka_klasifikace_filtru.xls", skKomponenty, true},
    };
}
