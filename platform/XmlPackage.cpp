/*
 * Opens a zip package held in memory, gives access to its parts by name regardless of case, and
 * packs the changed parts into new bytes. The constructor indexes the entries; reading, replacing
 * and removing go through that index. Whole reads, XML parsing and relations all pass through
 * OpenPart, so they draw on one shared allowance of unpacked bytes. Changes are only noted until
 * Save, which closes the zip and therefore comes last.
 */
#include "XmlPackage.h"

#include "WorkbookFormats.h"

#include <QDir>
#include <zip.h>

namespace {

// How far a package may unfold. Workbooks unfold to 5 to 45 times their size, a catalogue of 20,000 rows to
// 30 MB; a few kilobytes of a zip made to do harm would fill the memory.
constexpr qint64 SmallPackage = 16 << 20;
constexpr qint64 LargestPackage = 256 << 20;
// With 1 MiB of zip the allowance is 16 + 60 = 76 MiB; from 4 MiB on, LargestPackage is the limit.
constexpr int LargestRatio = 60;

// The usual one, 6, makes files a fifth smaller and saving twice as long.
constexpr int CompressionLevel = 4;

// Folder of the part with "/" at its end; empty for the topmost.
QString FolderOf(const QString &APart)
{
    return APart.left(APart.lastIndexOf('/') + 1);
}

// Collects the relations of one part by their Id; a repeated Id keeps the last one.
class TRelationsHandler : public TXmlHandler {
public:
    explicit TRelationsHandler(const QString &AFolder) : FFolder(AFolder) {}

    TXmlPackage::TRelations Relations;

    void BeginElement(std::string_view AName, const TXmlAttributes &AAttributes) override
    {
        if (AName != "Relationship")
            return;
        const auto Type = DecodeXmlText(AAttributes["Type"]);
        // Only what follows the last "/" of the type is kept: "a/b/worksheet" gives "worksheet",
        // and a type without "/" stays whole.
        TXmlPackage::TRelation Relation{Type.mid(Type.lastIndexOf('/') + 1), {}};
        // An external target is no part of the package, so its Part stays empty.
        if (AAttributes["TargetMode"] != "External") {
            const auto Target = DecodeXmlText(AAttributes["Target"]);
            // Targets count from the folder of the part unless they begin with "/". In "xl/", both
            // "../docs/a.xml" and "/docs/a.xml" give "docs/a.xml", the form in which entries are
            // named.
            Relation.Part = QDir::cleanPath(Target.startsWith('/') ? Target.mid(1) : FFolder + Target);
        }
        Relations[DecodeXmlText(AAttributes["Id"])] = Relation;
    }

private:
    QString FFolder;
};

} // namespace

TXmlPackage::TXmlPackage(const QByteArray &ABytes)
    : FBytes(ABytes), FRoom(std::min(SmallPackage + LargestRatio * qint64(ABytes.size()), LargestPackage))
{
    // The source reads straight from FBytes without owning it, so FBytes has to stay unchanged
    // while the source lives.
    FSource = zip_source_buffer_create(FBytes.constData(), zip_uint64_t(FBytes.size()), /*freep=*/0, nullptr);
    // No bytes at all mean a new, empty package.
    FZip = FSource ? zip_open_from_source(FSource, FBytes.isEmpty() ? ZIP_CREATE : 0, nullptr) : nullptr;
    if (!FZip) {
        zip_source_free(FSource);
        throw EWorkbookError("No zip file");
    }
    // The second reference lets Save read the result after the zip is closed.
    zip_source_keep(FSource); // the zip frees it once
    const auto Count = zip_uint64_t(zip_get_num_entries(FZip, 0));
    for (zip_uint64_t I = 0; I < Count; ++I)
        FParts.insert(QString::fromUtf8(zip_get_name(FZip, I, 0)).toLower(), I);
}

TXmlPackage::~TXmlPackage()
{
    if (FZip)
        zip_discard(FZip);
    zip_source_free(FSource);
}

void TXmlPackage::OpenPart(const QString &AName, const std::function<void(const TXmlSource &)> &AReader)
{
    const auto Part = FParts.constFind(AName.toLower());
    if (Part == FParts.constEnd())
        throw EWorkbookError("Part missing");
    const std::unique_ptr<zip_file_t, int (*)(zip_file_t *)> File(zip_fopen_index(FZip, *Part, 0),
                                                                  zip_fclose);
    if (!File)
        throw EWorkbookError("Part cannot be read");

    const TXmlSource Source = [&](char *ABuffer, int ASize) {
        const auto Read = zip_fread(File.get(), ABuffer, zip_uint64_t(ASize));
        // Never refilled: a part read twice counts twice, and many small parts add up like a large
        // one.
        FRoom -= Read;
        if (Read < 0 || FRoom < 0) // at the end also when the checksum does not fit
            throw EWorkbookError("Part cannot be read");
        return int(Read);
    };
    AReader(Source);

    // The checksum is only looked at behind the last byte.
    char Rest[4096];
    // A reader may stop early, so the rest is read here; a wrong checksum then throws from Source.
    while (Source(Rest, sizeof Rest) > 0)
        ;
}

void TXmlPackage::ParsePart(const QString &AName, TXmlHandler &AHandler)
{
    OpenPart(AName, [&](const TXmlSource &ASource) { ParseXml(ASource, AHandler); });
}

QByteArray TXmlPackage::ReadPart(const QString &AName)
{
    QByteArray Content;
    OpenPart(AName, [&](const TXmlSource &ASource) {
        char Buffer[1 << 14];
        while (const int Size = ASource(Buffer, sizeof Buffer))
            Content.append(Buffer, Size);
    });
    return Content;
}

QString TXmlPackage::RelationsPart(const QString &APart)
{
    const auto Folder = FolderOf(APart);
    // "xl/workbook.xml" gives "xl/_rels/workbook.xml.rels"; an empty name gives "_rels/.rels", the
    // relations of the package itself.
    return Folder + "_rels/" + APart.mid(Folder.size()) + ".rels";
}

TXmlPackage::TRelations TXmlPackage::Relations(const QString &APart)
{
    TRelationsHandler Handler(FolderOf(APart));
    // A part without relations is normal and gives an empty result.
    if (HasPart(RelationsPart(APart)))
        ParsePart(RelationsPart(APart), Handler);
    return Handler.Relations;
}

void TXmlPackage::WritePart(const QString &AName, const QByteArray &AContent)
{
    // The zip reads the content only when it is closed, so the bytes are kept here until then.
    const auto &Content = FContents.emplace_back(AContent);
    const auto Source =
        zip_source_buffer(FZip, Content.constData(), zip_uint64_t(Content.size()), /*freep=*/0);
    const auto Old = FParts.constFind(AName.toLower());
    const bool IsNew = Old == FParts.constEnd();
    const auto Index =
        IsNew ? zip_file_add(FZip, AName.toUtf8(), Source, ZIP_FL_ENC_UTF_8) : zip_int64_t(*Old);
    if (Index < 0 || (!IsNew && zip_file_replace(FZip, *Old, Source, 0) != 0)) {
        // The zip takes over the source only on success.
        zip_source_free(Source);
        throw EWorkbookError("Part cannot be written");
    }
    zip_set_file_compression(FZip, zip_uint64_t(Index), ZIP_CM_DEFLATE, CompressionLevel);
    FParts[AName.toLower()] = quint64(Index);
}

void TXmlPackage::RemovePart(const QString &AName)
{
    const auto Part = FParts.constFind(AName.toLower());
    if (Part == FParts.constEnd())
        return;
    // The entry is only marked until the zip is closed, so the other indexes in FParts stay valid.
    zip_delete(FZip, *Part);
    FParts.erase(Part);
}

QByteArray TXmlPackage::Save()
{
    if (zip_close(FZip) != 0)
        throw EWorkbookError("Zip file cannot be written");
    // Closing has freed the zip, so the destructor must not discard it; after a failed close it
    // still does.
    FZip = nullptr;

    zip_stat_t Stat;
    // Closing has written the new file back into FSource, from where it is copied out.
    if (zip_source_stat(FSource, &Stat) != 0 || zip_source_open(FSource) != 0)
        throw EWorkbookError("Zip file cannot be written");
    QByteArray Bytes(qsizetype(Stat.size), Qt::Uninitialized);
    const auto Read = zip_source_read(FSource, Bytes.data(), Stat.size);
    zip_source_close(FSource);
    if (Read != Bytes.size())
        throw EWorkbookError("Zip file cannot be written");
    return Bytes;
}
