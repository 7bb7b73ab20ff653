/*
 * Reads JPEG data into a QImage and writes one back, line by line, through libjpeg. Library calls
 * that can fail run inside TCodec::Run, which turns a failure into an EJPEGException; TDecoder and
 * TEncoder build on it, with a new object for each picture. TJPEGImage keeps the bytes it has read
 * beside the decoded bitmap, so that changed options can decode them again. Saving starts from the
 * bitmap, not from those bytes. After each line a callback counts the progress, outside Run.
 */
#include "JpgImg.h"

#include "Files.h"

#include <csetjmp>
#include <cstdio> // jpeglib.h needs it
#include <jpeglib.h>
#include <QBuffer>
#include <QImageReader>

#include <jerror.h> // after jpeglib.h

namespace {

using TOnLine = std::function<void(int ALine, int AHeight)>;

// What reading and writing share. The library leaves its functions by longjmp when they fail, which must not
// pass a destructor. So all its calls go through Run, and what they call back is as plain as they are.
class TCodec {
public:
    jpeg_error_mgr *Errors()
    {
        // This fills in the whole table of handlers, so the two replacements must come after it.
        jpeg_std_error(&FErrors);
        FErrors.error_exit = [](j_common_ptr AInfo) { Leave(AInfo, nullptr); };
        FErrors.emit_message = [](j_common_ptr AInfo, int ALevel) {
            if (ALevel < 0) // the data are damaged; the library would go on with grey
                Leave(AInfo, "There are warnings");
        };
        return &FErrors;
    }

    template<class TAction>
    void Run(TAction AAction)
    {
        // At first setjmp returns 0 and the action runs. When Leave jumps back it returns 1, and
        // the exception is thrown from here, in a frame that is still alive. Each Run sets the
        // target anew; a jump to that of a finished Run would be undefined.
        if (setjmp(FErrors.Exit) != 0)
            throw EJPEGException(FErrors.Text);
        AAction();
    }

private:
    struct TErrors : jpeg_error_mgr {
        std::jmp_buf Exit;
        char Text[JMSG_LENGTH_MAX];
    };

    [[noreturn]] static void Leave(j_common_ptr AInfo, const char *AText)
    {
        // The cast holds because Errors() gives the library the base part of a TErrors.
        auto *Errors = static_cast<TErrors *>(AInfo->err);
        if (AText)
            std::strcpy(Errors->Text, AText);
        else
            Errors->format_message(AInfo, Errors->Text);
        std::longjmp(Errors->Exit, 1);
    }

    TErrors FErrors;
};

J_DCT_METHOD DCTMethod(const TJPEGOptions &AOptions)
{
    // In the order of TDCTMethod, whose value is the index; change both together.
    static constexpr J_DCT_METHOD Methods[] = {JDCT_ISLOW, JDCT_IFAST, JDCT_FLOAT};
    return Methods[int(AOptions.DCTMethod)];
}

class TDecoder : public TCodec {
public:
    TDecoder()
    {
        FInfo.err = Errors();
        Run([&] { jpeg_create_decompress(&FInfo); });
        // Creating clears the structure but keeps err, so err is set before it and progress after.
        FScans.progress_monitor = CheckScans;
        FInfo.progress = &FScans;
    }
    ~TDecoder() { jpeg_destroy_decompress(&FInfo); }

    QImage Decode(const QByteArray &ABytes, const TJPEGOptions &AOptions, const TOnLine &AOnLine)
    {
        Run([&] {
            // The library reads from ABytes without copying them, so they must stay until the
            // picture is finished.
            jpeg_mem_src(&FInfo, reinterpret_cast<const uchar *>(ABytes.data()), ABytes.size());
            jpeg_read_header(&FInfo, TRUE);
            SetOptions(AOptions);
            // Gives the output size early, so that NewBitmap can refuse a huge picture before
            // decoding starts.
            jpeg_calc_output_dimensions(&FInfo);
        });
        QImage Bitmap = NewBitmap();
        Run([&] { jpeg_start_decompress(&FInfo); });
        // The colours are known only after the start, since two passes choose them from the whole
        // picture.
        if (FInfo.quantize_colors)
            Bitmap.setColorTable(ColorTable());
        while (FInfo.output_scanline < FInfo.output_height) {
            JSAMPROW Line = Bitmap.scanLine(int(FInfo.output_scanline));
            Run([&] { jpeg_read_scanlines(&FInfo, &Line, 1); });
            // output_scanline has already moved on, so it is the number of lines done: 1 after the
            // first, the height after the last.
            AOnLine(int(FInfo.output_scanline), int(FInfo.output_height));
        }
        Run([&] { jpeg_finish_decompress(&FInfo); });
        return Bitmap;
    }

private:
    // Must run after the header is read, which sets defaults that this overrides, and before the
    // start. FastProcessing wins over OnePass, Dither, DCTMethod and NoSmooth.
    void SetOptions(const TJPEGOptions &AOptions)
    {
        static constexpr J_DITHER_MODE Dithers[] = {JDITHER_NONE, JDITHER_FS, JDITHER_ORDERED};
        FInfo.quantize_colors = AOptions.NumOfColors != TNumOfColors::TrueColor;
        FInfo.desired_number_of_colors = AOptions.NumOfColors == TNumOfColors::_16 ? 16 : 256;
        FInfo.two_pass_quantize = !AOptions.OnePass && !AOptions.FastProcessing;
        FInfo.dither_mode = AOptions.FastProcessing ? JDITHER_ORDERED : Dithers[int(AOptions.Dither)];
        FInfo.dct_method = AOptions.FastProcessing ? JDCT_IFAST : DCTMethod(AOptions);
        FInfo.do_fancy_upsampling = !AOptions.NoSmooth && !AOptions.FastProcessing;
        if (AOptions.GrayScale)
            FInfo.out_color_space = JCS_GRAYSCALE;
        else if (FInfo.out_color_space != JCS_GRAYSCALE)
            FInfo.out_color_space = JCS_RGB; // refused for printing colours
    }

    QImage NewBitmap() const
    {
        const auto Format = FInfo.quantize_colors             ? QImage::Format_Indexed8
                            : FInfo.out_color_components == 1 ? QImage::Format_Grayscale8
                                                              : QImage::Format_RGB888;
        // A few bytes can claim any size; the limit is that for other kinds of picture.
        const qint64 Size = qint64(FInfo.output_width) * FInfo.output_height * FInfo.output_components;
        // The limit is in megabytes. At 256, for example, 268435456 bytes are allowed: 10000 x
        // 10000 pixels pass with a colour table, at one byte each, and fail as RGB, at three.
        if (Size > qint64(QImageReader::allocationLimit()) << 20)
            throw EJPEGException("The picture is too large");
        return QImage(int(FInfo.output_width), int(FInfo.output_height), Format);
    }

    QList<QRgb> ColorTable() const
    {
        QList<QRgb> Colors;
        for (int i = 0; i < FInfo.actual_number_of_colors; ++i) {
            // A grey picture has a single row in the colour map, which then serves for red, green
            // and blue alike.
            const auto Part = [&](int APart) {
                return FInfo.colormap[FInfo.out_color_components == 1 ? 0 : APart][i];
            };
            Colors.append(qRgb(Part(0), Part(1), Part(2)));
        }
        return Colors;
    }

    // Each scan refines the whole picture, and costs the file only some bytes.
    static void CheckScans(j_common_ptr AInfo)
    {
        constexpr int MaxScans = 100; // 10 are usual
        // Scan 100 still passes; 101 is reported at level -1, which the handler in Errors() takes
        // for damage, so the running call ends in an exception.
        if (reinterpret_cast<j_decompress_ptr>(AInfo)->input_scan_number > MaxScans)
            AInfo->err->emit_message(AInfo, -1);
    }

    jpeg_decompress_struct FInfo = {};
    jpeg_progress_mgr FScans = {};
};

class TEncoder : public TCodec {
public:
    explicit TEncoder(QIODevice &AStream) : FTarget(AStream)
    {
        FInfo.err = Errors();
        Run([&] { jpeg_create_compress(&FInfo); });
        // Set after the creation, which would clear it.
        FInfo.dest = &FTarget;
    }
    ~TEncoder() { jpeg_destroy_compress(&FInfo); }

    void Encode(const QImage &ABitmap, const TJPEGOptions &AOptions, const TOnLine &AOnLine)
    {
        // Whatever the format, three bytes per pixel come out, as announced below. An empty
        // picture has no width, which the library refuses, so saving it throws.
        const QImage Bitmap = ABitmap.convertToFormat(QImage::Format_RGB888);
        Run([&] {
            FInfo.image_width = JDIMENSION(Bitmap.width());
            FInfo.image_height = JDIMENSION(Bitmap.height());
            FInfo.input_components = 3;
            FInfo.in_color_space = JCS_RGB;
            // Needs in_color_space and resets other parameters, so the options follow it. The
            // progression comes after the colour space, because its scans depend on the
            // components.
            jpeg_set_defaults(&FInfo);
            if (AOptions.GrayScale)
                jpeg_set_colorspace(&FInfo, JCS_GRAYSCALE);
            FInfo.dct_method = DCTMethod(AOptions);
            FInfo.optimize_coding = !AOptions.FastProcessing;
            jpeg_set_quality(&FInfo, AOptions.Quality, FALSE);
            if (AOptions.Progressive)
                jpeg_simple_progression(&FInfo);
            jpeg_start_compress(&FInfo, TRUE);
        });
        while (FInfo.next_scanline < FInfo.image_height) {
            auto *Line = const_cast<JSAMPROW>(Bitmap.constScanLine(int(FInfo.next_scanline)));
            Run([&] { jpeg_write_scanlines(&FInfo, &Line, 1); });
            AOnLine(int(FInfo.next_scanline), Bitmap.height());
        }
        Run([&] { jpeg_finish_compress(&FInfo); });
    }

private:
    struct TTarget : jpeg_destination_mgr {
        explicit TTarget(QIODevice &AStream) : jpeg_destination_mgr(), Stream(AStream)
        {
            init_destination = [](j_compress_ptr AInfo) { static_cast<TTarget *>(AInfo->dest)->Restart(); };
            empty_output_buffer = [](j_compress_ptr AInfo) -> boolean {
                // The whole buffer is due here, whatever free_in_buffer says.
                Write(AInfo, sizeof Buffer);
                return TRUE;
            };
            term_destination = [](j_compress_ptr AInfo) {
                // Only the filled part: with 6384 of 16384 bytes free, 10000 are written.
                Write(AInfo, sizeof Buffer - AInfo->dest->free_in_buffer);
            };
        }

        void Restart()
        {
            next_output_byte = Buffer;
            free_in_buffer = sizeof Buffer;
        }

        // A short write leaves through error_exit and ends as an exception from Run; otherwise the
        // buffer is free again.
        static void Write(j_compress_ptr AInfo, std::size_t ASize)
        {
            auto *Target = static_cast<TTarget *>(AInfo->dest);
            if (Target->Stream.write(reinterpret_cast<char *>(Target->Buffer), qint64(ASize)) !=
                qint64(ASize))
                ERREXIT(AInfo, JERR_FILE_WRITE);
            Target->Restart();
        }

        QIODevice &Stream;
        JOCTET Buffer[16384];
    };

    TTarget FTarget;
    jpeg_compress_struct FInfo = {};
};

} // namespace

void TJPEGImage::LoadFromStream(QIODevice *AStream)
{
    Load(AStream ? AStream->readAll() : QByteArray(), FOptions);
}

void TJPEGImage::LoadFromFile(const QString &AFileName)
{
    QByteArray Bytes;
    if (!AFileName.isEmpty() && !ReadWholeFile(AFileName, Bytes))
        throw EJPEGException((AFileName + ": cannot be read").toStdString());
    Load(Bytes, FOptions);
}

void TJPEGImage::SetOptions(const TJPEGOptions &AOptions)
{
    // Decoding comes first, so when it throws, the old options stay with the old picture. Changes
    // made to Bitmap since it was read are lost.
    if (!FBytes.isEmpty())
        Load(FBytes, AOptions);
    FOptions = AOptions;
}

void TJPEGImage::Load(const QByteArray &ABytes, const TJPEGOptions &AOptions)
{
    // Bitmap is assigned only when Decode has returned, and FBytes after it, so a failure changes
    // neither.
    Bitmap = ABytes.isEmpty() ? QImage() : TDecoder().Decode(ABytes, AOptions, ProgressOf());
    FBytes = ABytes;
}

void TJPEGImage::SaveToStream(QIODevice &AStream) const
{
    TEncoder(AStream).Encode(Bitmap, FOptions, ProgressOf());
}

void TJPEGImage::SaveToFile(const QString &AFileName) const
{
    // Encoded in memory first, so a failure of the encoder doesn't touch the old file.
    QBuffer Stream;
    Stream.open(QIODevice::WriteOnly);
    SaveToStream(Stream);
    if (!ReplaceFile(AFileName, Stream.data()))
        throw EJPEGException((AFileName + ": cannot be written").toStdString());
}

std::function<void(int, int)> TJPEGImage::ProgressOf() const
{
    return [this, Last = 0](int ALine, int AHeight) mutable {
        const int Percent = int(qint64(ALine) * 100 / AHeight);
        if (Percent != Last && Percent % ProgressStep == 0) {
            Last = Percent;
            OnProgress();
        }
    };
}
