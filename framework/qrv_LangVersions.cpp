/*
 * Looks texts up in the global store and puts the caller's default in place of an empty result.
 * The variants for languages, counts and numbered keys only prepare the key or the language index
 * and end in one common function. Expanding a text uses the same path: each reference is looked
 * up, filled with its parameters and put back into the text, which is then searched again.
 */
#include "qrv_LangVersions.h"

#include "qrv_LangStore.h"
#include "qrv_StringBaseUtils.h"

// --- Texts by key

QString GetLangTextByIndex(const QString &AKey, const QString &ADefault, int AVersionIndex,
                           TLangTextForm AForm)
{
    const QString Text = GlobalLangVersions().GetString(AKey, AVersionIndex, AForm);
    return Text.isEmpty() ? ADefault : Text;
}

QString GetLangText(const QString &AKey, const QString &ADefault, const QString &AVersionID,
                    TLangTextForm AForm)
{
    // An empty ID goes straight to lvCurrent; only a given one is looked up.
    const int VersionIndex =
        AVersionID.isEmpty() ? lvCurrent : GlobalLangVersions().GetVersionIndex(AVersionID);
    return GetLangTextByIndex(AKey, ADefault, VersionIndex, AForm);
}

QString GetSecondaryLangText(const QString &AKey, const QString &ADefault, int ACount)
{
    return GetLangTextByIndex(AKey, ADefault, lvSecondary, {.Count = ACount});
}

QString GetLangTextItem(const QString &AKey, int AItem, const QString &ADefault, const QString &AVersionID)
{
    return GetLangText(IndexedKey(AKey, AItem), ADefault, AVersionID);
}

QString GetLangTextAB(const QString &AKey, int A, int B, const QString &ADefault, const QString &AVersionID)
{
    // Indexes are added one after the other: "Key" with 1 and 2 becomes "Key_01_02".
    return GetLangText(IndexedKey(IndexedKey(AKey, A), B), ADefault, AVersionID);
}

QString GetSecondaryLangTextN(const QString &AKey, int AItem, const QString &ADefault)
{
    return GetSecondaryLangText(IndexedKey(AKey, AItem), ADefault);
}

// --- References inside texts

// The text for "KEY:DEFAULT;NAME=VALUE;...".
static QString ExpandReference(const QString &AReference, int AVersionIndex)
{
    QString Parameters = AReference;
    // For "TextKusu:kusů;%scount=3" this leaves "%scount=3" in Parameters, and the next cut splits
    // the rest into the key "TextKusu" and the default "kusů".
    QString Default = CutToken(Parameters, ";");
    const QString Key = CutToken(Default, ":");

    struct TParameter {
        QString Name, Value;
    };
    std::vector<TParameter> Values;
    TLangTextForm Form;
    while (!Parameters.isEmpty()) {
        QString Value = CutToken(Parameters, ";");
        const QString Name = TrimText(CutToken(Value, "="));
        // The count picks the form of the text and is also stored as a parameter, so that
        // "%scount" in the chosen form is replaced by the number.
        if (SameTextAscii(Name, u"%scount") && IsValidNumber(Value, TNumberKind::Whole))
            Form.Count = TextToInteger(Value);
        Values.push_back({Name, Value});
    }

    QString Text = GetLangTextByIndex(Key, Default, AVersionIndex, Form);
    int Line = 0;
    for (const TParameter &Parameter : Values)
        if (SameTextAscii(Parameter.Name, u"$LINE"))
            Line = TextToInteger(Parameter.Value);
        else
            Text = ReplaceFirst(Text, Parameter.Name, Parameter.Value, Qt::CaseInsensitive);
    return Line == 0 ? Text : GetTextLine(Text, Line);
}

// The position of the ")" that closes the parenthesis before AStart; 0 when there is none.
static int ClosingParenthesis(const QString &AText, int AStart)
{
    // Starts at 1 for the parenthesis already open, so inner pairs, as in "$(TextA:x(y))", do not
    // end the reference early.
    int Open = 1;
    for (int At = AStart; At <= AText.size(); ++At) {
        const QChar Char = AText[At - 1];
        Open += Char == '(' ? 1 : Char == ')' ? -1 : 0;
        if (Open == 0)
            return At;
    }
    return 0;
}

QString ExpandTextTemplates(const QString &AText, int AVersionIndex)
{
    QString Text = AText;
    for (int Round = 0; Round < MaxReferenceRounds && Text.size() < AText.size() + MaxReferenceGrowth;
         ++Round) {
        // Positions count from 1. In "$(TextA:b)" Start is 1 and End is 10; the reference is
        // characters 3 to 9, and all 10 are replaced.
        const int Start = PosFromCase("$(TEXT", Text);
        const int End = Start == 0 ? 0 : ClosingParenthesis(Text, Start + 2);
        // A reference that is never closed stays in the text as written.
        if (End == 0)
            break;
        const QString Reference = CopyFromTo(Text, Start + 2, End - 1);
        Text.replace(Start - 1, End - Start + 1, ExpandReference(Reference, AVersionIndex));
    }
    // Decoding waits until the loop is over, so it covers the inserted texts too, and a decoded
    // character cannot start a new reference.
    return DecodeCharCodes(Text.replace("###13", "\r").remove("###0"));
}

QString ExpandTextTemplatesIn(const QString &AText, const QString &AVersionID)
{
    return ExpandTextTemplates(AText, GlobalLangVersions().GetVersionIndex(AVersionID));
}
