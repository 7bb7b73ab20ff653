/*
 * Replaces the formulas in a text by their results. FillFormulas cuts out what stands between
 * braces and gives it to TFormula, which parses and computes in one pass: Choice calls Either,
 * Both, Comparison, Sum, Product, Power and Atom, from the loosest binding to the tightest, and
 * all of them move one shared Position. Values travel as texts and become numbers where an
 * operator needs them.
 */
#include "BuildDataFormula.h"

#include "BuildData.h"

#include <cmath>

// Never with an exponent, which not every reader of a table knows.
static QString NumberText(double AValue, int ADigits = 15)
{
    // Division by zero or the root of a negative number ends here, as computed results pass
    // through this function.
    Check(std::isfinite(AValue), "the result is not a number");
    // Turns digits that count into decimals. With 7 digits, 0.05 has the exponent -2 and gets 8
    // decimals, 1234.5 has 3 and gets 3. Zero has no logarithm and is set apart.
    const int Digits = AValue == 0 ? 0 : ADigits - 1 - int(std::floor(std::log10(std::abs(AValue))));
    QString Text = QString::number(AValue, 'f', std::max(Digits, 0));
    // Only zeros behind the point may go: "100.000" shrinks to "100." and then "100", where the
    // loop has to stop.
    if (Text.contains('.'))
        while (Text.endsWith('0') || Text.endsWith('.')) {
            const bool IsWhole = Text.endsWith('.');
            Text.chop(1);
            if (IsWhole)
                break;
        }
    return Text == "-0" ? "0" : Text;
}

static double Number(const QString &AText)
{
    bool IsNumber = false;
    const double Value = AText.toDouble(&IsNumber);
    Check(IsNumber, '"' + AText + "\" is not a number");
    return Value;
}

// Reads a formula and computes it on the way. Values are texts; numbers among them are found by use.
class TFormula {
public:
    TFormula(const QString &AText, const TFormulaNames &ANames) : Text(AText), Names(ANames) {}

    QString Result(int ADigits, QChar ADecimalPoint)
    {
        const QString Value = Choice();
        // Whatever is left over is an error: in "2 3" the 2 is read and the 3 is refused.
        Check(Next().isNull(), "not understood from \"" + Text.mid(Position) + '"');
        bool IsNumber = false;
        const double Result = Value.toDouble(&IsNumber);
        // Only a number with a point is rounded. Whole numbers and texts stay as they are, so 007
        // keeps its zeros.
        return IsNumber && Value.contains('.') ? ::NumberText(Result, ADigits).replace('.', ADecimalPoint)
                                               : Value;
    }

private:
    QChar Next()
    {
        while (Position < Text.size() && Text[Position].isSpace())
            ++Position;
        return Position < Text.size() ? Text[Position] : QChar();
    }

    bool Take(const char *ASign)
    {
        Next();
        const QString Sign(ASign);
        const qsizetype End = Position + Sign.size();
        // A word must not run on into a letter or digit, or "or" would be taken from the front of
        // "order".
        const bool IsThere = QStringView(Text).mid(Position).startsWith(Sign) &&
                             !(Sign[0].isLetter() && End < Text.size() && Text[End].isLetterOrNumber());
        if (IsThere)
            Position = End;
        return IsThere;
    }

    void Expect(const char *ASign) { Check(Take(ASign), QString("\"%1\" is missing").arg(ASign)); }

    // What is not chosen is read, but may lack its values.
    double Number(const QString &AText) const { return Ignored ? 1 : ::Number(AText); }
    QString NumberText(double AValue) const { return Ignored ? "1" : ::NumberText(AValue); }

    QString Choice()
    {
        const QString Condition = Either();
        if (!Take("?"))
            return Condition;
        // Both branches have to be parsed, whichever is chosen, because only parsing moves
        // Position past them.
        const bool IsTrue = Number(Condition) != 0;
        const QString One = Branch(IsTrue);
        Expect(":");
        const QString Other = Branch(!IsTrue);
        return IsTrue ? One : Other;
    }

    QString Branch(bool AIsChosen)
    {
        // A counter and not a flag, as choices nest: a chosen branch inside an ignored one stays
        // ignored. In "0 ? 1/0 : 2" the ignored numbers count as 1, so the division does no harm
        // and the result is 2.
        if (!AIsChosen)
            ++Ignored;
        const QString Value = Choice();
        if (!AIsChosen)
            --Ignored;
        return Value;
    }

    QString Either()
    {
        QString Value = Both();
        // There is no short cut: the right side is read even if the left is already true, and both
        // must be numbers.
        while (Take("or"))
            Value = Truth((Number(Both()) != 0) | (Number(Value) != 0));
        return Value;
    }

    QString Both()
    {
        QString Value = Comparison();
        while (Take("and"))
            Value = Truth((Number(Comparison()) != 0) & (Number(Value) != 0));
        return Value;
    }

    QString Comparison()
    {
        const QString Left = Sum();
        // Equality compares texts. Literals and computed numbers are written in one form, so 2.50
        // equals 2.5, but the value of a name is compared just as it was given.
        if (Take("="))
            return Truth(Left == Sum());
        if (Take("<>"))
            return Truth(Left != Sum());
        // The signs of two characters must be tried before "<" and ">", which would otherwise take
        // their first character and leave the second behind.
        if (Take("<="))
            return Truth(Number(Left) <= Number(Sum()));
        if (Take(">="))
            return Truth(Number(Left) >= Number(Sum()));
        if (Take("<"))
            return Truth(Number(Left) < Number(Sum()));
        if (Take(">"))
            return Truth(Number(Left) > Number(Sum()));
        return Left;
    }

    QString Sum()
    {
        QString Value = Product();
        // The loop groups from the left, so 10-3-2 is 5.
        for (;;)
            if (Take("+"))
                Value = NumberText(Number(Value) + Number(Product()));
            else if (Take("-"))
                Value = NumberText(Number(Value) - Number(Product()));
            else
                return Value;
    }

    QString Product()
    {
        QString Value = Power();
        for (;;)
            if (Take("*"))
                Value = NumberText(Number(Value) * Number(Power()));
            else if (Take("/"))
                Value = NumberText(Number(Value) / Number(Power()));
            else
                return Value;
    }

    QString Power()
    {
        // The minus takes in the whole power, so -2^2 is -4. The exponent is again a Power, so
        // 2^3^2 is 2^9 = 512 and 2^-1 is 0.5.
        if (Take("-"))
            return NumberText(-Number(Power()));
        const QString Base = Atom();
        return Take("^") ? NumberText(std::pow(Number(Base), Number(Power()))) : Base;
    }

    QString Atom()
    {
        if (Take("(")) {
            const QString Value = Choice();
            Expect(")");
            return Value;
        }
        // Next skips the spaces first, so Position already stands at the value when it is read
        // here.
        const qsizetype Start = Next() == '\'' ? Position + 1 : Position;
        if (Next() == '\'') {
            Position = Text.indexOf('\'', Start);
            Check(Position >= 0, "the text has no end");
            // Leaves out the closing quote but moves past it. There is no escape, so a text cannot
            // hold a quote.
            return Text.mid(Start, Position++ - Start);
        }
        while (Position < Text.size() &&
               (Text[Position].isLetterOrNumber() || Text[Position] == '_' || Text[Position] == '.'))
            ++Position;
        const QString Word = Text.mid(Start, Position - Start);
        Check(!Word.isEmpty(), "a value is missing before \"" + Text.mid(Position) + '"');
        if (Word[0].isDigit())
            return NumberText(Number(Word));
        if (Take("("))
            return Call(Word);
        return Ignored ? "1" : Names.Value(Word);
    }

    QString Call(const QString &AName)
    {
        QStringList Values;
        // At least one value is needed: with empty brackets Atom finds none and fails.
        do
            Values.append(Choice());
        while (Take(","));
        Expect(")");
        if (Ignored)
            return "1";
        const auto Is = [&](const char *AFunction, int ACount) {
            return AName == AFunction && Values.size() == ACount;
        };
        if (Is("cell", 3))
            return Names.Cell(Values[0], Values[1], Values[2]);
        // Stands after "cell", whose values are texts; the functions below need a number first.
        const double First = Number(Values[0]);
        if (Is("digits", 2))
            return Values[0].rightJustified(int(Number(Values[1])), '0');
        if (Is("fit", 2))
            return Fit(First, Values[1]);
        // In the default rounding mode a half goes to the even neighbour: 2.5 becomes 2 and 3.5
        // becomes 4.
        if (Is("round", 1))
            return NumberText(std::nearbyint(First));
        if (Is("round", 2))
            return NumberText(std::nearbyint(First / Number(Values[1])) * Number(Values[1]));
        // The small allowance keeps a quotient like 3.0000000001 at 3 instead of 4. With a step of
        // 10, 20 stays 20 and 21 becomes 30.
        if (Is("up", 2))
            return NumberText(std::ceil(First / Number(Values[1]) - 1e-6) * Number(Values[1]));
        if (Is("min", 2))
            return NumberText(std::min(First, Number(Values[1])));
        if (Is("max", 2))
            return NumberText(std::max(First, Number(Values[1])));
        if (Is("sqrt", 1))
            return NumberText(std::sqrt(First));
        if (Is("exp", 1))
            return NumberText(std::exp(First));
        if (Is("ln", 1))
            return NumberText(std::log(First));
        Check(false, "there is no function " + AName + " with so many values");
        return {};
    }

    // The first of a series ("0.37;0.55;0.75") that is large enough.
    static QString Fit(double AValue, const QString &ASeries)
    {
        // Takes the first fit in the order written, so the series must rise. For 0.5 in the series
        // above it returns 0.55, as the text that stands there.
        for (const QString &Each : ASeries.split(';'))
            if (::Number(Each) >= AValue)
                return Each;
        Check(false, ::NumberText(AValue) + " is more than all of " + ASeries);
        return {};
    }

    static QString Truth(bool AValue) { return AValue ? "1" : "0"; }

    // Both are references, so the text and the names must outlive the object.
    const QString &Text;
    const TFormulaNames &Names;
    qsizetype Position = 0;
    int Ignored = 0; // choices around this place that were not taken
};

QString FillFormulas(const QString &AText, const TFormulaNames &ANames, int ADigits, QChar ADecimalPoint)
{
    QString Filled;
    qsizetype Start = 0;
    for (qsizetype Open; (Open = AText.indexOf('{', Start)) >= 0;) {
        // The first closing brace ends the formula, even one inside a quoted text.
        const qsizetype Close = AText.indexOf('}', Open);
        Check(Close > Open, "a formula has no end");
        const QString Formula = AText.mid(Open + 1, Close - Open - 1);
        Filled += AText.mid(Start, Open - Start) + TFormula(Formula, ANames).Result(ADigits, ADecimalPoint);
        // Goes on behind the brace, so a result is not searched for formulas again. "a{1+1}b"
        // becomes "a2b".
        Start = Close + 1;
    }
    return Filled + AText.mid(Start);
}
