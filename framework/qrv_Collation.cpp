/*
 * Compares texts by a fixed table of weights, with one number for each of the 65536 code units.
 * MakeWeights fills the table from groups of characters written down in their sort order;
 * CollationWeight builds it on its first call and keeps it from then on. Both public comparisons
 * run through Compare, which folds each pair of characters and lets the first pair that differs
 * decide by its weights.
 */
#include "qrv_Collation.h"

#include "qrv_StringBaseUtils.h"

struct TWeightGroup {
    quint32 FirstWeight;
    QString Characters; // in rising order
};

static QString CharRange(char16_t AFirst, char16_t ALast)
{
    QString Result;
    // ALast is included and has to stay below 0xFFFF, from where Code would wrap round to 0 and
    // never end the loop.
    for (char16_t Code = AFirst; Code <= ALast; ++Code)
        Result += QChar(Code);
    return Result;
}

static std::vector<quint32> MakeWeights()
{
    const TWeightGroup Groups[] = {
        {0, "'-\u00AD\u2010\u2011\u2012"},
        {6, CharRange(0x300, 0x324)}, // combining marks
        {43, " "},
        {44, "\u00A0_–—,;:!?.…/"
             "\\|¦()[]{}<>‹›«»\"‘’‚“”„`´^~¨¯¸·•¡¿@§¶©®™†‡$¢£¤¥€%‰&*#№+±=≠≈≤≥×÷−¬°′″µ²³¹¼½¾∞√∑←↑→↓"},
        {153, "AaªÀàÁáÂâĂăÃãÄäÅåĀāĄąÆæBbCcĆćÇçČčDdĎďĐđÐðEeÈèĖėÉéÊêËëĚěĘęĒēFfƒGgĞğĢģHh"
              "IiÌìÍíÎîÏïĪīĮįİıJjKkĶķLlĹĺĽľĻļŁłMmNnŃńÑñŇňŅņŉŊŋOoºÒòÓóÔôÕõÖöŐőØøŌōŒœPpQq"
              "RrŔŕŖŗŘřSsŚśŞşßŠšTtŤťŢţÞþUuÙùÚúÛûÜüŮůŰűŪūŲųVvWwXxYyÝýŸÿ"},
        {353, "ZzŹźŻżŽž"},
        {361, QString("ΑαΆάΒβΓγΔδΕεΈέΖζΗηΉήΘθΙιΊίΪϊΐΚκΛλΜμΝνΞξΟοΌόΠπΡρΣσςΤτΥυΎύΫϋΰΦφΧχΨψΩωΏώ"
                      "АаБбВвГгҐґДдЂђЃѓЕеЁёЄєЖжЗзЅѕИиІіЇїЙйЈјКкЌќЛлЉљМмНнЊњОоПпРрСсТтЋћУуЎўФфХхЦцЏџЧчШшЩщЪъЫы"
                      "ЬьЭэЮюЯя") +
                  CharRange(0x5D0, 0x5EA)                             // Hebrew
                  + CharRange(0x621, 0x63A) + CharRange(0x641, 0x64A) // Arabic
                  + CharRange(0xE01, 0xE2E)},                         // Thai
        {665, CharRange(0, 31)},
        {697, CharRange('0', '9')}};

    constexpr quint32 None = UINT_MAX;
    std::vector<quint32> Weights(0x10000, None);
    quint32 Next = 0;
    for (const TWeightGroup &Group : Groups) {
        // The numbers run on from the group's first weight: in the group of 153, A gets 153, a
        // 154, C 178 and Č 184.
        Next = Group.FirstWeight;
        for (QChar Char : Group.Characters)
            Weights[Char.unicode()] = Next++;
    }
    // After the digits Next is 707, so the code units that no group lists follow behind them in
    // code order.
    for (quint32 &Weight : Weights)
        if (Weight == None)
            Weight = Next++;
    return Weights;
}

quint32 CollationWeight(QChar AChar)
{
    static const std::vector<quint32> Weights = MakeWeights();
    return Weights[AChar.unicode()];
}

template<class TFold>
static int Compare(QStringView AText1, QStringView AText2, TFold AFold)
{
    const qsizetype Common = std::min(AText1.size(), AText2.size());
    for (qsizetype I = 0; I < Common; ++I) {
        const QChar Char1 = AFold(AText1[I]), Char2 = AFold(AText2[I]);
        if (Char1 != Char2)
            return CollationWeight(Char1) < CollationWeight(Char2) ? -1 : 1;
    }
    return CompareInt(AText1.size(), AText2.size());
}

int CompareTextsCollated(QStringView AText1, QStringView AText2)
{
    return Compare(AText1, AText2, [](QChar Char) { return UpperCaseAscii(Char); });
}

int CompareTextsCollatedCase(QStringView AText1, QStringView AText2)
{
    return Compare(AText1, AText2, [](QChar Char) { return Char; });
}
