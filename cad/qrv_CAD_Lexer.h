#pragma once

#include "qrv_Types.h"

#include <optional>
#include <string_view>

// Symbols of the element language. Below FirstSymbol they are single characters: names and numbers are put
// together by whoever reads them. The others stand for the words of this table by their place in it. Library
// files hold these numbers, so new words belong at its end.
constexpr int FirstSymbol = 256;
// clang-format off
constexpr std::string_view SymbolTexts[] = {
    "component", "endcomp", "begin", "end", "is", "line", "rectangle", "circle", "(", ")", ",", ";", "=",
    ":", "input", "var", "default", "real", "string", "boolean", "false", "true", "setpencolor",
    "setbrushcolor", "set", "put", "at", "where", "cube", "sphere", "cylinder", "dimension", "if", "then",
    "endif", "and", "or", "not", ">", "<", "'", "arrow", "setpenwidth", "textout", "setpenstyle",
    "setbrushstyle", "polygon", "point", "setparameter", "rectangle_xy", "rectangle_xz", "rectangle_yz",
    "textto", "<>", "solid", ">=", "<=", "for", "endfor", "do", "sin", "cos", "polygon_3D_xy",
    "polygon_3D_xz", "polygon_3D_yz", "polyline", "polyline_xy", "polyline_xz", "polyline_yz",
    "setuserparameter", "clearuserparameter", "polygon_xy", "polygon_xz", "polygon_yz", "min", "max", "abs",
    "arcsin", "arccos", "arctg", "ellipse", "points_array_3D", "points_array_2D", "polygon_p", "round",
    "pyramide", "tube", "rotation_body", "else", "points_array_1D", "count", "exp", "pyramide_n",
};
// clang-format on

// "endfor"_sym; a word that isn't in the table doesn't compile.
consteval int operator""_sym(const char *AText, std::size_t ASize)
{
    int Symbol = FirstSymbol;
    for (const std::string_view Text : SymbolTexts) {
        if (Text == std::string_view(AText, ASize))
            return Symbol;
        ++Symbol;
    }
    throw "Not a symbol";
}

QString SymbolToStr(int ASymbol); // as it is written

struct TLexikalniSymboly {
    Tqrv_ArrayOfInteger Symboly;
    Tqrv_ArrayOfInteger ZdrojovePozice; // characters count from 0, words from 1
};
// None for an empty source, or when a text or a comment isn't closed.
std::optional<TLexikalniSymboly> ProvedLexikalniAnalyzu(const QString &AVstup);
