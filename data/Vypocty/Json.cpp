/*
 * Splits a flat object into pairs of name and value text when the request is built, turns a value
 * into a number when Cislo asks for it, and writes answers with DejJson.
 */
#include "Json.h"

#include <cstdio>
#include <cstdlib>

TPozadavek::TPozadavek(const std::string &AJson)
{
    // The members are "NAME":VALUE, and no text holds a quote.
    for (size_t Od = AJson.find('"'); Od != std::string::npos; Od = AJson.find('"', Od)) {
        const size_t Do = AJson.find("\":", Od + 1);
        if (Do == std::string::npos)
            return;
        const std::string Nazev = AJson.substr(Od + 1, Do - Od - 1);
        const bool JeText = AJson.compare(Do + 2, 1, "\"") == 0;
        const size_t Zacatek = Do + 2 + JeText;
        const size_t Konec = std::min(AJson.find_first_of(JeText ? "\"" : ",}", Zacatek), AJson.size());
        FCleny.emplace_back(Nazev, AJson.substr(Zacatek, Konec - Zacatek));
        // Steps over the closing quote of a text, which would otherwise be taken for the start of
        // a name.
        Od = Konec + 1;
    }
}

double TPozadavek::Cislo(const std::string &ANazev) const
{
    // The first of equal names wins, and a text that strtod cannot read gives 0 too.
    for (const auto &[Nazev, Hodnota] : FCleny)
        if (Nazev == ANazev)
            return std::strtod(Hodnota.c_str(), nullptr);
    return 0;
}

std::string DejJson(const std::vector<std::pair<const char *, double>> &ACleny)
{
    std::string Json;
    for (const auto &[Nazev, Hodnota] : ACleny) {
        char Clen[100];
        // The first member brings the opening brace. A member must fit into 99 characters.
        std::snprintf(Clen, sizeof Clen, "%c\"%s\":%.9g", Json.empty() ? '{' : ',', Nazev, Hodnota);
        Json += Clen;
    }
    return Json + '}';
}
