/*
 * Stores a grid's alignments, hints, fonts, colours and cell texts as one record of named values,
 * and reads them back. Save and Load both walk the looks through ForEachLook, so a name and the
 * map behind it are paired in one place for both directions. Overloads pick the format: the type
 * of the place decides between one number and two, the type of the value decides what follows.
 * What is written and what is read must therefore change together, number by number. Load takes
 * the names in any order and passes over those it does not know.
 */
#include "qrv_AliGrid.h"

#include "qrv_StringBaseUtils.h"
#include "Stream.h"

#include <QtEndian>

// Each look is a name and a value: alignments are binary, with two bytes for a column or row and one for the
// alignment, all others lists of numbers and texts.

template<class TGrid, class TAction>
static void ForEachLook(TGrid &AGrid, TAction AAction)
{
    // The size goes along in the same type as the look's places, so that Save can compare place
    // and size number by number.
    const TGridCell Cells{AGrid.GetColCount(), AGrid.GetRowCount()};
    AAction("AlignCell", AGrid.AlignCell, Cells);
    AAction("AlignCol", AGrid.AlignCol, Cells.Col);
    AAction("FixedAlignCol", AGrid.FixAlignCol, Cells.Col);
    AAction("AlignRow", AGrid.AlignRow, Cells.Row);
    AAction("FixedAlignRow", AGrid.FixAlignRow, Cells.Row);
    AAction("HintCell", AGrid.HintCell, Cells);
    AAction("FontCell", AGrid.FontCell, Cells);
    AAction("FontCol", AGrid.FontCol, Cells.Col);
    AAction("FontFixedCol", AGrid.FontColFixed, Cells.Col);
    AAction("FontRow", AGrid.FontRow, Cells.Row);
    AAction("FontFixedRow", AGrid.FontRowFixed, Cells.Row);
    AAction("ColorCell", AGrid.ColorCell, Cells);
    AAction("ColorCol", AGrid.ColorCol, Cells.Col);
    AAction("ColorFixedCol", AGrid.FixColorCol, Cells.Col);
    AAction("ColorRow", AGrid.ColorRow, Cells.Row);
    AAction("ColorFixedRow", AGrid.FixColorRow, Cells.Row);
}

// Turns a place into the numbers that are stored: column 3 gives {3}, cell (3, 5) gives {3, 5}.
static std::vector<int> Numbers(int APlace)
{
    return {APlace};
}

static std::vector<int> Numbers(TGridCell APlace)
{
    return {APlace.Col, APlace.Row};
}

// The counterpart of Numbers: ARead is called once for a column or row and twice for a cell, in
// the order in which Numbers lists them.
static void ReadPlace(int &APlace, auto ARead)
{
    APlace = ARead();
}

static void ReadPlace(TGridCell &APlace, auto ARead)
{
    APlace.Col = ARead();
    APlace.Row = ARead();
}

static void WriteItem(TWriter &AWriter, TColor AColor)
{
    AWriter.WriteInteger(AColor);
}

static void ReadItem(TReader &AReader, TColor &AColor)
{
    AColor = AReader.ReadInteger();
}

static void WriteItem(TWriter &AWriter, const QString &AHint)
{
    AWriter.WriteString('"' + AHint + '"');
}

static void ReadItem(TReader &AReader, QString &AHint)
{
    AHint = StripQuotes(AReader.ReadString());
}

// The height is negative when it is that of the letters. The pitch, 0, is left to the typeface.
static void WriteItem(TWriter &AWriter, const TFont &AFont)
{
    AWriter.WriteInteger(AFont.Color);
    // Points become pixels: 12 points at 96 pixels per inch are 12 * 96 / 72 = 16, stored as -16.
    AWriter.WriteInteger(-qint64(std::nearbyint(AFont.Size * AFont.PixelsPerInch / 72)));
    AWriter.WriteString(AFont.Name);
    AWriter.WriteInteger(0);
    AWriter.WriteInteger(AFont.Style.toInt());
}

static void ReadItem(TReader &AReader, TFont &AFont)
{
    AFont.Color = AReader.ReadInteger();
    // Pixels become points again: -16 at 96 pixels per inch gives 16 * 72 / 96 = 12. The
    // resolution is not stored, so it is that of the font passed in. Dropping the sign keeps the
    // size positive for either kind of height.
    AFont.Size = std::abs(double(AReader.ReadInteger())) * 72 / AFont.PixelsPerInch;
    AFont.Name = AReader.ReadString();
    // The pitch is read and dropped, or the style would be taken from the wrong number.
    AReader.ReadInteger();
    AFont.Style = TFontStyles::fromInt(AReader.ReadInteger());
}

template<class TPlace, class T>
static void WriteLook(TWriter &AWriter, const std::map<TPlace, T> &AValues)
{
    AWriter.List([&] {
        for (const auto &[Place, Value] : AValues) {
            for (int Number : Numbers(Place))
                AWriter.WriteInteger(Number);
            WriteItem(AWriter, Value);
        }
    });
}

// The list carries no count, so reading goes on to its end. One round must take exactly the
// numbers and texts that WriteLook put out for one entry, or all later entries shift.
template<class TPlace, class T>
static void ReadLook(TReader &AReader, TGridLook<TPlace, T> &ALook)
{
    AReader.List([&] {
        while (!AReader.EndOfList()) {
            TPlace Place;
            T Value{};
            ReadPlace(Place, [&] { return AReader.ReadInteger(); });
            ReadItem(AReader, Value);
            ALook.Set(Place, Value);
        }
    });
}

// More specialised than the general template above, so the compiler prefers it for alignments, and
// they need no WriteItem of their own.
template<class TPlace>
static void WriteLook(TWriter &AWriter, const std::map<TPlace, Tqrv_MyAlign> &AValues)
{
    QByteArray Bytes;
    for (const auto &[Place, Align] : AValues) {
        // The low byte comes first: column 300 becomes 44 and 1, as 1 * 256 + 44 = 300. Two bytes
        // hold places from 0 to 65535.
        for (int Number : Numbers(Place))
            Bytes.append(char(Number)).append(char(Number >> 8));
        Bytes.append(char(Align));
    }
    AWriter.WriteBinary(Bytes);
}

template<class TPlace>
static void ReadLook(TReader &AReader, TGridLook<TPlace, Tqrv_MyAlign> &ALook)
{
    const QByteArray Bytes = AReader.ReadBinary();
    const char *Next = Bytes.constData();
    // An entry takes 2 * 1 + 1 = 3 bytes for a column or row and 2 * 2 + 1 = 5 for a cell. An
    // incomplete entry at the end is left out: 7 bytes of column alignments give two entries.
    for (qsizetype I = 0, Size = 2 * Numbers(TPlace{}).size() + 1; I + Size <= Bytes.size(); I += Size) {
        TPlace Place;
        // The exchange hands over the old position and moves Next on by two bytes, so that after
        // the place it stands at the alignment.
        ReadPlace(Place, [&] { return qFromLittleEndian<quint16>(std::exchange(Next, Next + 2)); });
        ALook.Set(Place, Tqrv_MyAlign(*Next++));
    }
}

bool Tqrv_StringAlignGrid::Save(TWriter &AWriter) const
{
    return AWriter.Record([&] {
        ForEachLook(*this, [&](const char *AName, const auto &ALook, auto ASize) {
            // A copy, so that the erasing below leaves the grid's own look as it is.
            auto Values = ALook.Values();
            // Drops places outside the present grid. All numbers must be less than the size: with
            // 5 columns and 3 rows, cell (4, 2) stays and (5, 0) goes.
            std::erase_if(Values, [&](const auto &AValue) {
                const auto Place = Numbers(AValue.first), Size = Numbers(ASize);
                return !std::equal(Place.begin(), Place.end(), Size.begin(), std::less());
            });
            // Leaves the lambda for this look alone; a look without values gets no name in the
            // record.
            if (Values.empty())
                return;
            AWriter.WriteString(AName);
            WriteLook(AWriter, Values);
        });
        // Only cells with text are listed, as column, row and text.
        AWriter.WriteString("Cells");
        AWriter.List([&] {
            for (int Col = 0; Col < GetColCount(); ++Col)
                for (int Row = 0; Row < GetRowCount(); ++Row)
                    if (const QString Text = GetCell(Col, Row); !Text.isEmpty()) {
                        AWriter.WriteInteger(Col);
                        AWriter.WriteInteger(Row);
                        AWriter.WriteString(Text);
                    }
        });
    });
}

bool Tqrv_StringAlignGrid::Load(TReader &AReader)
{
    return AReader.Record([&] {
        // Must come before the reading: empty cells are not in the record, so nothing below would
        // empty one that had a text.
        ClearContent();
        while (!AReader.EndOfList()) {
            const QString Name = AReader.ReadString();
            bool Known = false;
            ForEachLook(*this, [&](const char *AName, auto &ALook, auto) {
                if (Name != AName)
                    return;
                ReadLook(AReader, ALook);
                Known = true;
            });
            if (Name == "Cells")
                AReader.List([&] {
                    while (!AReader.EndOfList()) {
                        // Column and row are read in statements of their own, because the order in
                        // which arguments of one call are evaluated is not fixed.
                        const int Col = AReader.ReadInteger();
                        const int Row = AReader.ReadInteger();
                        SetCell(Col, Row, AReader.ReadString());
                    }
                });
            else if (!Known)
                AReader.SkipValue();
        }
    });
}
