/*
 * Checks the binary stream by exact bytes and by round trip. A TWriter appends tagged values to a
 * buffer, and a TReader built on those bytes has to ask for them in the order they were written.
 * Records hold numbered blocks, and blocks hold values or lists. The later tests feed blocks that
 * are unknown, missing or cut short, and expect Record or Guarded to answer with false instead of
 * letting an exception out.
 */
#include "Stream.h"

#include <gtest/gtest.h>

static QByteArray Written(const std::function<void(TWriter &)> &AWrite)
{
    TWriter Writer;
    AWrite(Writer);
    return Writer.Bytes().toHex(' ').toUpper();
}

TEST(Stream, WritesEachValueWithItsNarrowestKind)
{
    const std::pair<qint64, const char *> Integers[] = {{127, "02 7F"},
                                                        {128, "03 80 00"},
                                                        {-128, "02 80"},
                                                        {-129, "03 7F FF"},
                                                        {501, "03 F5 01"},
                                                        {40000, "04 40 9C 00 00"},
                                                        {qint64(1) << 32, "13 00 00 00 00 01 00 00 00"}};
    for (const auto &[Value, Bytes] : Integers)
        EXPECT_EQ(Written([&, V = Value](TWriter &W) { W.WriteInteger(V); }), Bytes);

    // The shorter of UTF-8 and UTF-16 wins, and a tie goes to UTF-16: "Kč" takes 3 bytes against 4
    // and goes out under 14 with a count of bytes, "č" takes 2 against 2 and goes out under 12
    // with a count of UTF-16 units.
    const std::pair<QString, const char *> Texts[] = {{"", "12 00 00 00 00"},
                                                      {"abc", "06 03 61 62 63"},
                                                      {"Kč", "14 03 00 00 00 4B C4 8D"},
                                                      {"č", "12 01 00 00 00 0D 01"}};
    for (const auto &[Text, Bytes] : Texts)
        EXPECT_EQ(Written([&, T = Text](TWriter &W) { W.WriteString(T); }), Bytes);
    // 256 does not fit the one-byte length behind 06, so 0C with a four-byte length takes over: 00
    // 01 00 00.
    EXPECT_TRUE(
        Written([](TWriter &W) { W.WriteString(QString(256, 'x')); }).startsWith("0C 00 01 00 00 78 "));

    // An 80-bit extended number, low byte first: the mantissa with its explicit top bit, then sign
    // and exponent, 3FFF.
    EXPECT_EQ(Written([](TWriter &W) { W.WriteFloat(1.0); }), "05 00 00 00 00 00 00 00 80 FF 3F");
    // 01 opens the record and also a block, whose number follows as an ordinary integer: 03 F5 01
    // is 501. 00 closes, so the last two zeros end block 580 and then the record.
    EXPECT_EQ(Written([](TWriter &W) {
                  W.Record([&] {
                      W.Block(501, [&] {
                          W.WriteInteger(230);
                          W.WriteBoolean(true);
                      });
                      W.Block(580, [&] { W.WriteString("F7"); });
                  });
              }),
              "01 01 03 F5 01 03 E6 00 09 00 01 03 44 02 06 02 46 37 00 00");
}

TEST(Stream, GivesBackWhatWasWritten)
{
    const double Reals[] = {0.0, -0.0, 1.0, -2.5, 0.1, 1e308, -1e-308, 5e-324, 1.0 / 3, INFINITY, -INFINITY};
    const QString Texts[] = {"",
                             "abc",
                             "Kč",
                             "č",
                             "ěščřž",
                             QString(300, 'a'),
                             QString(300, QChar(0x10D)),
                             "a😀b",
                             QString("half a pair") + QChar(0xD83D)};
    TWriter W(1);
    for (double Real : Reals)
        W.WriteFloat(Real);
    for (const QString &Text : Texts)
        W.WriteString(Text);
    // NaN equals nothing, not even itself, so it cannot stand among Reals.
    W.WriteFloat(NAN);
    W.WriteInteger(-70000);

    TReader R(W.Bytes());
    for (double Real : Reals) {
        const double Read = R.ReadFloat();
        EXPECT_EQ(Read, Real);
        // -0.0 == 0.0 holds, so the comparison above would not notice a lost sign.
        EXPECT_EQ(std::signbit(Read), std::signbit(Real));
    }
    for (const QString &Text : Texts)
        EXPECT_EQ(R.ReadString(), Text);
    EXPECT_TRUE(std::isnan(R.ReadFloat()));
    EXPECT_EQ(R.ReadFloat(), -70000); // an older writer may have stored a whole number
    EXPECT_THROW(R.NextValue(), EStreamError);
}

TEST(Stream, ReadsOldTextsInTheAnsiCodePage)
{
    // E8 is č in code page 1250 but è in Latin-1, so a plain widening of bytes would fail here.
    TReader R(QByteArray::fromHex("06 02 4B E8 0C 01 00 00 00 8A"));
    EXPECT_EQ(R.ReadString(), "Kč");
    EXPECT_EQ(R.ReadString(), "Š");
}

// The record of a newer program: block 501 with a number, then two blocks that this one does not know.
static QByteArray NewerRecord()
{
    TWriter W;
    W.Record([&] {
        W.Block(501, [&] { W.WriteInteger(7); });
        W.Block(900, [&] {
            // The inner list makes skipping count its depth; otherwise the first end mark would
            // pass for the end of block 900.
            W.List([&] {
                W.List([&] { W.WriteString("deep"); });
                W.WriteValue(vaNil);
            });
            W.WriteFloat(2.5);
        });
        W.Block(901, [&] { W.WriteString("ě"); });
    });
    W.WriteInteger(99);
    return W.Bytes();
}

TEST(Stream, SkipsTheBlocksOfNewerVersions)
{
    TReader R(NewerRecord());
    int Value = 0;
    EXPECT_TRUE(R.Record([&] { R.Block(501, [&] { Value = R.ReadInteger(); }); }));
    EXPECT_EQ(Value, 7);
    EXPECT_EQ(R.ReadInteger(), 99);
}

TEST(Stream, ExpectsJustTheBlocksThatTheFileVersionHolds)
{
    const auto Load = [](int AVersion) {
        // Block numbers are measured against this version: at 699 block 700 is not expected and
        // its absence is fine, at 700 it has to be there.
        const TVerzeSouboruScope Scope(AVersion);
        TReader R(NewerRecord());
        return R.Record([&] {
            R.Block(501, [&] { R.ReadInteger(); });
            R.Block(700, [&] { R.ReadInteger(); });
        });
    };
    EXPECT_TRUE(Load(699));
    EXPECT_FALSE(Load(700));
}

TEST(Stream, BrokenDataIsFalseAndNeverMore)
{
    // The 99 behind the record takes two bytes, 02 63. Without them each shorter prefix lacks at
    // least the closing zero of the record.
    const QByteArray Whole = NewerRecord().chopped(2);
    for (qsizetype Size = 0; Size < Whole.size(); ++Size) {
        TReader R(Whole.first(Size));
        EXPECT_FALSE(R.Record([&] { R.Block(501, [&] { R.ReadInteger(); }); })) << Size;
    }

    // Lengths that lie, and lists without an end.
    for (const char *Bytes :
         {"01 12 FF FF FF 7F 41 00", "01 0C FF FF FF FF 00", "01 0A 00 00 00 80 00", "01 0E 00 00"}) {
        // The first line claims 2147483647 UTF-16 units with two bytes left, so a length has to be
        // held against the rest of the data before room is made for it.
        TReader R(QByteArray::fromHex(Bytes));
        EXPECT_FALSE(R.Record([] {})) << Bytes;
    }
    // A million list openings, each a deeper call of Descend: the depth has to be limited before
    // the stack runs out.
    TReader R(QByteArray(1 << 20, char(vaList)));
    std::function<void()> Descend = [&] { R.List(Descend); };
    EXPECT_FALSE(R.Guarded(Descend));
}
