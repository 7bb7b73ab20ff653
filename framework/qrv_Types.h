#pragma once

#include <atomic>
#include <QByteArray>
#include <QPoint>
#include <QString>
#include <set>
#include <vector>

class Tqrv_IniFile;

// Value types that the whole program shares.

struct Tqrv_Point2D {
    double X = 0;
    double Y = 0;

    bool operator==(const Tqrv_Point2D &) const = default;
};
QPoint RoundToPoint(const Tqrv_Point2D &APoint);
Tqrv_Point2D ToPoint2D(const QPoint &APoint);

struct Tqrv_Point3D {
    double X = 0;
    double Y = 0;
    double Z = 0;

    bool operator==(const Tqrv_Point3D &) const = default;
};

struct Tqrv_RectFloat {
    double X1 = 0;
    double Y1 = 0;
    double X2 = 0;
    double Y2 = 0;

    bool operator==(const Tqrv_RectFloat &) const = default;
};

using Tqrv_ArrayOfReal = std::vector<double>;
using Tqrv_ArrayOfInteger = std::vector<int>;
using Tqrv_ArrayOfBoolean = std::vector<bool>;
using Tqrv_ArrayOfString = std::vector<QString>;
using Tqrv_ArrayOfWideString = Tqrv_ArrayOfString;
using Tqrv_ArrayOfShortString = std::vector<QByteArray>; // of at most 255 bytes each
using Tqrv_ArrayOfPoints_2D = std::vector<QPoint>;
using Tqrv_ArrayOfPoints2D = std::vector<Tqrv_Point2D>;
using Tqrv_ArrayOfPoints3D = std::vector<Tqrv_Point3D>;

using Tqrv_SetOfByte = std::set<int>;  // of 0 to 255
using Tqrv_SetOfChar = class TCharSet; // of 8-bit characters; defined in qrv_StringBaseUtils.h

// Alignment of grid cells. Stored column layouts hold these numbers.
enum class Tqrv_MyAlign { alRight = 0, alLeft = 1, alCenter = 2 };

// What an edit accepts, how it aligns its text and what it thinks of its value.
enum class Tqrv_EditTypes { _etString, _etInteger, _etPositiveInteger, _etReal, _etPositiveReal };
enum class Tqrv_EditAlign { _alignLeft, _alignRight, _alignCenterH };
enum class Tqrv_EditState {
    _stateNormal,
    _stateEmpty,
    _stateLowValue,
    _stateHighValue,
    _stateZero,
    _stateSoftLowValue,
    _stateSoftHighValue
};

// What the input dialog asks for.
enum class TTypHodnoty {
    _InputValueString,
    _InputValueByte,
    _InputValueInteger,
    _InputValuePositiveInteger,
    _InputValueLongint,
    _InputValuePositiveLongint,
    _InputValueReal,
    _InputValuePositiveReal
};

// What a document offers in the print dialog.
struct Tqrv_PrintSettings {
    void SetDefaultPath(const QString &APath); // for files of every kind

    // The last printer and folders, from and to a section. A common key holds one value for all of them.
    void NactiCesty(const Tqrv_IniFile &AIni, const QString &ASection, const QString &ASpolecnyKlic = {});
    void UlozCesty(Tqrv_IniFile AIni, const QString &ASection) const;

    QString DefaultPrinter;
    int DefaultPocetKopii = 1;
    Tqrv_SetOfByte PovoleneFormaty = {0, 11, 12, 13, 14, 16}; // kinds of output
    bool PovolenVyberSouboru = true;
    bool PovolenPocetKopii = true;
    bool ShowTargetPanel = true;
    int DefaultFormatVystupu = 0;
    int DefaultFormatExportToFile = 14; // PDF
    QString DefaultFileName;
    QString DefaultAsciiPath;
    QString DefaultRTFPath;
    QString DefaultWordPath;
    QString DefaultPDFPath;
    bool TranslateFileNameByLangVersion = false; // to the current language
    bool TranslateFileNameByLangVersionReduceToAscii_0_127 = false;
    bool OpenFile = false; // once it is written
};

// Whether the framework's developers use the program: it then shows more of its inside. The debug window
// switches it too. Atomic because the print preview reads it on its own thread.
inline std::atomic<bool> FrameworkUser = false;

QString FrameworkUserFileName(); // the marker file beside the program
void ReadFrameworkUser();        // for the start-up: on when the marker file exists
