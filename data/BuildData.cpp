#include "BuildData.h"
#include "CodePage.h"
#include "Files.h"
#include "Workbook.h"

#include <cstdio>
#include <QBuffer>
#include <QDir>
#include <QFileInfo>
#include <QRegularExpression>
#include <QSvgRenderer>

// Makes a file that the program opens from its sources:
//
//     build_data Data/Texty.xls Texty/*.txt
//
// A table is written one row a line, with " | " between the cells. The first line of each source is the
// header, the same one in all of them. Last columns and cells may be missing, so that a new language can come
// file by file. Empty lines and those that begin with "#" are for the reader only.
//
// A picture is drawn as SVG. For screens with finer pixels, NAME@2x.png is the same one in twice the size.
//
// The workbooks of the catalogue are made together, because their sources refer to each other:
//
//     build_data Data Katalog/*.txt

static QByteArray ReadSource(const QString &AFileName)
{
    QByteArray Bytes;
    Check(ReadWholeFile(AFileName, Bytes), AFileName + ": cannot be read");
    return Bytes;
}

QString ReadText(const QString &AFileName)
{
    return TextFromFileBytes(ReadSource(AFileName));
}

std::vector<TSourceLine> ReadLines(const QString &AFileName)
{
    static const QRegularExpression Separator("\\s\\|(?=\\s|$)");
    const QStringList Texts = ReadText(AFileName).split('\n');
    std::vector<TSourceLine> Lines;
    for (int i = 0; i < Texts.size(); ++i) {
        if (Texts[i].trimmed().isEmpty() || Texts[i].startsWith('#'))
            continue;
        TSourceLine Line{AFileName + ':' + QString::number(i + 1) + ": ", Texts[i].startsWith(' '),
                         Texts[i].split(Separator)};
        for (QString &Cell : Line.Cells)
            Cell = Cell.trimmed();
        Lines.push_back(std::move(Line));
    }
    return Lines;
}

void WriteWorkbook(const QString &AFileName, const std::vector<QStringList> &ARows)
{
    TWorkbook Workbook;
    for (std::size_t Row = 0; Row < ARows.size(); ++Row)
        for (int Column = 0; Column < ARows[Row].size(); ++Column)
            Workbook.Sheet(1).SetText(int(Row) + 1, Column + 1, ARows[Row][Column]);
    Check(Workbook.Save(AFileName, TWorkbookKind::Xls), AFileName + ": cannot be written");
}

static void BuildWorkbook(const QString &AFileName, const QStringList &ASources)
{
    QStringList Header; // the longest one
    std::vector<QStringList> Rows;
    for (const QString &Source : ASources) {
        const std::vector<TSourceLine> Lines = ReadLines(Source);
        Check(!Lines.empty(), Source + ": no header");
        const QStringList &Columns = Lines.front().Cells;
        const qsizetype Common = std::min(Header.size(), Columns.size());
        Check(Header.first(Common) == Columns.first(Common),
              Lines.front().Place + "not the header of the other sources");
        if (Columns.size() > Common)
            Header = Columns;
        for (std::size_t i = 1; i < Lines.size(); ++i) {
            Check(Lines[i].Cells.size() <= Columns.size(), Lines[i].Place + "more cells than in the header");
            Rows.push_back(Lines[i].Cells);
        }
    }
    Rows.insert(Rows.begin(), Header);
    WriteWorkbook(AFileName, Rows);
}

static void BuildPicture(const QString &AFileName, const QStringList &ASources)
{
    QSvgRenderer Drawing(ReadSource(ASources.value(0)));
    Check(Drawing.isValid(), ASources.value(0) + ": not a drawing");
    const int Scale = AFileName.endsWith("@2x.png") ? 2 : 1;
    QImage Picture(Drawing.defaultSize() * Scale, QImage::Format_ARGB32);
    Picture.fill(Qt::transparent);
    QPainter Painter(&Picture);
    Drawing.render(&Painter);
    QBuffer File;
    Check(Picture.save(&File, "PNG") && ReplaceFile(AFileName, File.data()),
          AFileName + ": cannot be written");
}

// How each kind of file is made, by its extension. A folder has none.
static const std::map<QString, void (*)(const QString &AFileName, const QStringList &ASources)> Builders = {
    {"", BuildCatalogue},         {"dxf", BuildDrawing},  {"png", BuildPicture},
    {"ppl", BuildElementLibrary}, {"xls", BuildWorkbook},
};

int main(int argc, char **argv)
{
    QStringList Files;
    for (int i = 1; i < argc; ++i)
        Files.append(QString::fromLocal8Bit(argv[i]));
    try {
        const QFileInfo Target(Files.value(0));
        const auto Builder = Builders.find(Target.suffix());
        Check(Builder != Builders.end(), Target.fileName() + ": no such kind of file is built");
        Check(QDir().mkpath(Target.path()), Target.path() + ": cannot be made");
        Builder->second(Target.filePath(), Files.mid(1));
        return 0;
    } catch (const std::exception &Error) {
        std::fprintf(stderr, "%s\n", Error.what());
        return 1;
    }
}
