#include "Metafile.h"

#include "CodePage.h"

#include <libwmf/api.h>
#include <libwmf/ipa.h>
#include <libwmf/macro.h>
#include <libwmf/svg.h>
#include <QPainter>
#include <QSvgRenderer>
#include <QtEndian>

// The library believes every size that a file states, so they are checked before.
static bool HasWholeRecords(const QByteArray &ABytes)
{
    const auto SizeAt = [&](qsizetype AOffset) -> qint64 { // stored in words of two bytes
        if (AOffset + 4 > ABytes.size())
            return 0;
        return 2 * qint64(qFromLittleEndian<quint32>(ABytes.data() + AOffset));
    };
    const qsizetype Header = ABytes.startsWith("\xD7\xCD\xC6\x9A") ? 22 : 0; // a frame may stand before it
    const qint64 Largest = SizeAt(Header + 12);
    constexpr int Smallest = 6;
    qsizetype Record = Header + 18;
    while (SizeAt(Record) >= Smallest && SizeAt(Record) <= ABytes.size() - Record) {
        if (ABytes[Record + 4] == 0 && ABytes[Record + 5] == 0) // the last one
            return Largest <= ABytes.size();
        Record += SizeAt(Record);
    }
    return false;
}

using TDrawText = void (*)(wmfAPI *, wmfDrawText_t *);

// The library writes texts as they are, but in SVG "&" and letters beyond z are special.
static void DrawText(wmfAPI *API, wmfDrawText_t *AText)
{
    QString Text = AnsiToUnicodeByCharset(WMF_FONT_CHARSET(WMF_DC_FONT(AText->dc)), AText->str);
    Text.removeIf([](QChar AChar) { return AChar < u' '; });
    QByteArray Escaped = Text.toHtmlEscaped().toUtf8();
    char *const Old = std::exchange(AText->str, Escaped.data());
    (*static_cast<TDrawText *>(API->user_data))(API, AText);
    AText->str = Old;
}

// The library knows the format but draws only into files, so the drawing comes as SVG.
static QByteArray MetafileToSvg(QByteArray &ABytes, QSize &OSize)
{
    wmfAPI_Options Options = {};
    Options.function = wmf_svg_function;
    wmfAPI *API = nullptr;
    constexpr unsigned long Flags =
        WMF_OPT_FUNCTION | WMF_OPT_IGNORE_NONFATAL | WMF_OPT_NO_ERROR | WMF_OPT_NO_DEBUG;
    if (wmf_api_create(&API, Flags, &Options) != wmf_E_None)
        return {};
    const std::unique_ptr<wmfAPI, wmf_error_t (*)(wmfAPI *)> Closer(API, wmf_api_destroy);

    wmfD_Rect Box;
    unsigned Width = 0;
    unsigned Height = 0;
    constexpr double Dpi = 96;
    if (wmf_mem_open(API, reinterpret_cast<uchar *>(ABytes.data()), ABytes.size()) != wmf_E_None ||
        wmf_scan(API, 0, &Box) != wmf_E_None ||
        wmf_display_size(API, &Width, &Height, Dpi, Dpi) != wmf_E_None)
        return {};
    if (API->File->placeable) { // has a frame, which the drawing need not fill
        const wmfPlaceableMetaHeader &Frame = *API->File->pmh;
        const float Point = 72.0F / Frame.Inch;
        Box = {{0, 0}, {(Frame.Right - Frame.Left) * Point, (Frame.Bottom - Frame.Top) * Point}};
    }

    wmf_svg_t *Target = WMF_SVG_GetData(API);
    Target->out = wmf_stream_create(API, nullptr);
    Target->bbox = Box;
    Target->width = Width;
    Target->height = Height;
    Target->flags |= WMF_SVG_INLINE_IMAGES;
    auto *Functions = static_cast<wmfFunctionReference *>(API->function_reference);
    TDrawText DrawSvgText = std::exchange(Functions->draw_text, DrawText);
    API->user_data = &DrawSvgText;
    const bool Played = wmf_play(API, 0, &Box) == wmf_E_None;
    char *Text = nullptr;
    unsigned long Length = 0;
    wmf_stream_destroy(API, Target->out, &Text, &Length);
    OSize = QSize(int(Width), int(Height));
    return Played && Text ? QByteArray(Text, qsizetype(Length)) : QByteArray();
}

bool ReadMetafile(QByteArray ABytes, QPicture &OPicture, QSize &OSize)
{
    if (!HasWholeRecords(ABytes))
        return false;
    QSize Size;
    QSvgRenderer Drawing(MetafileToSvg(ABytes, Size));
    if (!Drawing.isValid() || Size.isEmpty())
        return false;
    QPainter Painter(&OPicture);
    Drawing.render(&Painter, QRectF(QPointF(), Size));
    OSize = Size;
    return true;
}
