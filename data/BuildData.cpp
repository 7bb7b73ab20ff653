#include "BuildPrvky.h"
#include "Files.h"
#include "Workbook.h"

#include <cstdio>
#include <QDir>
#include <QFileInfo>
#include <QRegularExpression>
#include <QSvgRenderer>

// Makes a file that the program opens from its sources:
//
//     build_data Data/Texty.xls Texty/*.txt
//
// A table is written one row a line, with " | " between the cells. The first line of each source is the
// header, the same one in all of them. Empty lines and those that begin with "#" are for the reader only.
//
// A picture is drawn as SVG. For screens with finer pixels, NAME@2x.png is the same one in twice the size.

static void Check(bool ACondition, const QString &AError)
{
    if (!ACondition)
        throw std::runtime_error(AError.toStdString());
}

static QByteArray ReadSource(const QString &AFileName)
{
    QByteArray Bytes;
    Check(ReadWholeFile(AFileName, Bytes), AFileName + ": cannot be read");
    return Bytes;
}

static QStringList ReadCells(const QString &ALine)
{
    static const QRegularExpression Separator("\\s\\|(?=\\s|$)");
    QStringList Cells = ALine.split(Separator);
    for (QString &Cell : Cells)
        Cell = Cell.trimmed();
    return Cells;
}

static std::vector<QStringList> ReadTable(const QStringList &ASources)
{
    std::vector<QStringList> Rows;
    for (const QString &Source : ASources) {
        const QStringList Lines = QString::fromUtf8(ReadSource(Source)).split('\n');
        bool IsHeader = true;
        for (int i = 0; i < Lines.size(); ++i) {
            if (Lines[i].trimmed().isEmpty() || Lines[i].startsWith('#'))
                continue;
            const QStringList Cells = ReadCells(Lines[i]);
            const QString Place = Source + ':' + QString::number(i + 1) + ": ";
            if (IsHeader && !Rows.empty())
                Check(Cells == Rows.front(), Place + "not the header of the other sources");
            else
                Rows.push_back(Cells);
            Check(Cells.size() == Rows.front().size(), Place + "not as many cells as in the header");
            IsHeader = false;
        }
    }
    return Rows;
}

static void BuildWorkbook(const QString &AFileName, const QStringList &ASources)
{
    const std::vector<QStringList> Rows = ReadTable(ASources);
    TWorkbook Workbook;
    for (std::size_t Row = 0; Row < Rows.size(); ++Row)
        for (int Column = 0; Column < Rows[Row].size(); ++Column)
            Workbook.Sheet(1).SetText(int(Row) + 1, Column + 1, Rows[Row][Column]);
    Check(Workbook.Save(AFileName, TWorkbookKind::Xls), AFileName + ": cannot be written");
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
    Check(Picture.save(AFileName), AFileName + ": cannot be written");
}

// How each kind of file is made, by its extension.
static const std::map<QString, void (*)(const QString &AFileName, const QStringList &ASources)> Builders = {
    {"png", BuildPicture},
    {"ppl", BuildElementLibrary},
    {"xls", BuildWorkbook},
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
