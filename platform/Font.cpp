#include "Font.h"

// The same letters and widths on every computer: fonts-liberation has those of Arial and Courier New.
static QString InstalledName(const QString &AName)
{
    if (!AName.compare("Arial", Qt::CaseInsensitive) || !AName.compare("Tahoma", Qt::CaseInsensitive))
        return "Liberation Sans";
    if (!AName.compare("Courier New", Qt::CaseInsensitive))
        return "Liberation Mono";
    return AName;
}

static QString StoredName(const QString &AName)
{
    if (AName == "Liberation Sans")
        return "Arial";
    if (AName == "Liberation Mono")
        return "Courier New";
    return AName;
}

QFont ToQFont(const TFont &AFont)
{
    QFont Font(InstalledName(AFont.Name));
    Font.setPixelSize(std::max(1, int(std::nearbyint(AFont.Size * AFont.PixelsPerInch / 72))));
    Font.setBold(AFont.Style & fsBold);
    Font.setItalic(AFont.Style & fsItalic);
    Font.setUnderline(AFont.Style & fsUnderline);
    Font.setStrikeOut(AFont.Style & fsStrikeOut);
    Font.setHintingPreference(QFont::PreferNoHinting);
    Font.setKerning(false); // so that the words of a line are together as wide as the line
    return Font;
}

TFont ToTFont(const QFont &AFont)
{
    TFont Font;
    Font.Name = StoredName(AFont.family());
    Font.Size = AFont.pixelSize() > 0 ? AFont.pixelSize() * 72.0 / Font.PixelsPerInch : AFont.pointSizeF();
    Font.Style.setFlag(fsBold, AFont.bold());
    Font.Style.setFlag(fsItalic, AFont.italic());
    Font.Style.setFlag(fsUnderline, AFont.underline());
    Font.Style.setFlag(fsStrikeOut, AFont.strikeOut());
    return Font;
}
