/*
 * Turns the source text of a component into a list of symbol numbers, with a parallel list of
 * where in the source they were found. A single pass looks at the next character and hands over to
 * the reader for comments, texts, words or single characters, which moves the position past what
 * it took. Unknown words come through as plain characters, so failure is left to an empty source
 * and an unclosed text or comment.
 */
#include "qrv_CAD_Lexer.h"

#include <QHash>

static_assert("pyramide_n"_sym == 348, "Library files hold these numbers");

QString SymbolToStr(int ASymbol)
{
    const int Index = ASymbol - FirstSymbol;
    if (Index < 0 || Index >= int(std::size(SymbolTexts)))
        return QChar(char16_t(ASymbol));
    return QString::fromLatin1(SymbolTexts[Index].data(), qsizetype(SymbolTexts[Index].size()));
}

// The number of a word of the table in any letter case; 0 for others.
static int NajdiSymbol(const QString &AText)
{
    // The table has words with capitals, such as polygon_3D_xy, so its keys are lowered just as
    // the searched text is. 0 can mean "not found" because the table starts at 256.
    static const QHash<QString, int> Slova = [] {
        QHash<QString, int> Result;
        for (int I = 0; I < int(std::size(SymbolTexts)); ++I)
            Result[SymbolToStr(FirstSymbol + I).toLower()] = FirstSymbol + I;
        return Result;
    }();
    return Slova.value(AText.toLower());
}

static bool JeVeSlove(QChar AZnak)
{
    return AZnak.unicode() < 128 && (AZnak.isLetterOrNumber() || AZnak == '_');
}

static bool JePorovnani(QChar AZnak)
{
    return AZnak == '<' || AZnak == '=' || AZnak == '>';
}

namespace {

class TLexer {
public:
    explicit TLexer(const QString &AVstup) : FVstup(AVstup) {}

    std::optional<TLexikalniSymboly> Proved()
    {
        while (FPozice < FVstup.size())
            if (!PrectiDalsi())
                return {};
        return std::move(FVystup);
    }

private:
    bool PrectiDalsi()
    {
        const QChar Znak = FVstup[FPozice];
        if (Znak == '{')
            return PreskocPoznamku();
        if (Znak == '\'')
            return PrectiText();
        // A digit can't start a word but can continue one: x1 is read as a whole, while 12 gives
        // the characters 1 and 2.
        if (JeVeSlove(Znak) && !Znak.isDigit())
            PrectiSlovo(JeVeSlove);
        else if (JePorovnani(Znak))
            PrectiSlovo(JePorovnani);
        else if (Znak == ' ' || Znak == '\r' || Znak == '\n')
            ++FPozice;
        else
            PrectiZnak(QStringView(u"(),:;").contains(Znak) ? NajdiSymbol(Znak) : Znak.unicode());
        return true;
    }

    bool PreskocPoznamku()
    {
        // indexOf gives -1 for a missing brace, which becomes 0 here; after a closed comment the
        // position is 2 or more.
        FPozice = FVstup.indexOf('}', FPozice) + 1;
        return FPozice > 0;
    }

    bool PrectiText()
    {
        const qsizetype Konec = FVstup.indexOf('\'', FPozice + 1);
        if (Konec < 0)
            return false;
        PrectiZnak("'"_sym);
        while (FPozice < Konec)
            PrectiZnak(FVstup[FPozice].unicode());
        PrectiZnak("'"_sym);
        return true;
    }

    // A word of the table is one symbol, any other one a symbol for each of its characters.
    void PrectiSlovo(bool (*APatriDoSlova)(QChar))
    {
        const qsizetype Zacatek = FPozice;
        while (FPozice < FVstup.size() && APatriDoSlova(FVstup[FPozice]))
            ++FPozice;
        // The whole run is looked up, so >= is one symbol and endfor isn't taken for end.
        if (const int Symbol = NajdiSymbol(FVstup.mid(Zacatek, FPozice - Zacatek)))
            Zapis(Symbol, Zacatek + 1);
        else
            for (qsizetype I = Zacatek; I < FPozice; ++I)
                Zapis(FVstup[I].unicode(), I + 1);
    }

    void PrectiZnak(int ASymbol)
    {
        Zapis(ASymbol, FPozice);
        ++FPozice;
    }

    void Zapis(int ASymbol, qsizetype AZdrojovaPozice)
    {
        FVystup.Symboly.push_back(ASymbol);
        FVystup.ZdrojovePozice.push_back(int(AZdrojovaPozice));
    }

    const QString &FVstup;
    qsizetype FPozice = 0;
    TLexikalniSymboly FVystup;
};

} // namespace

std::optional<TLexikalniSymboly> ProvedLexikalniAnalyzu(const QString &AVstup)
{
    if (AVstup.isEmpty())
        return {};
    return TLexer(AVstup).Proved();
}
