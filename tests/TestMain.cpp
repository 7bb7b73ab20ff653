#include "TestMain.h"

#include "Application.h"

#include <gtest/gtest.h>
#include <private/qguiapplication_p.h>
#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <qpa/qplatformtheme.h>
#include <QTemporaryFile>

// The monitors of the tests, as the desktop has them. With larger pixels they grow along, or windows would
// find no room.
static QByteArray Monitors()
{
    QFile File(MONITORS);
    EXPECT_TRUE(File.open(QIODevice::ReadOnly));
    QJsonObject Desktop = QJsonDocument::fromJson(File.readAll()).object();
    const double Scale = std::max(qEnvironmentVariable("QT_SCALE_FACTOR").toDouble(), 1.0);
    QJsonArray Screens;
    for (const QJsonValue &Value : Desktop["screens"].toArray()) {
        QJsonObject Screen = Value.toObject();
        for (const char *Name : {"width", "height"}) // Qt leaves their places as they are
            Screen[QLatin1String(Name)] = Screen[QLatin1String(Name)].toDouble() * Scale;
        Screens += Screen;
    }
    Desktop["screens"] = Screens;
    return QJsonDocument(Desktop).toJson();
}

namespace {

// As in GNOME, where Enter presses what has the focus unless the program sees to it. Without a display there
// is no setting for that.
class TDesktopTheme : public QPlatformTheme {
public:
    QVariant themeHint(ThemeHint AHint) const override
    {
        if (AHint == ButtonPressKeys)
            return QVariant::fromValue(QList{Qt::Key_Space, Qt::Key_Return, Qt::Key_Enter, Qt::Key_Select});
        return QPlatformTheme::themeHint(AHint);
    }
};

} // namespace

int TestMain(int argc, char **argv, void (*RegisterClasses)())
{
    testing::InitGoogleTest(&argc, argv);
    QTemporaryFile Desktop; // read when the application starts
    if (qEnvironmentVariable("QT_QPA_PLATFORM", "offscreen") == "offscreen") {
        EXPECT_TRUE(Desktop.open() && Desktop.write(Monitors()) > 0 && Desktop.flush());
        qputenv("QT_QPA_PLATFORM", "offscreen:configfile=" + Desktop.fileName().toLocal8Bit());
    }
    TApplication Application(argc, argv);
    delete std::exchange(QGuiApplicationPrivate::platform_theme, new TDesktopTheme);
    if (RegisterClasses)
        RegisterClasses();
    return RUN_ALL_TESTS();
}

void SavePicture(QWidget &AWindow, const QString &AName)
{
    const QString Folder = qEnvironmentVariable("PICTURES");
    if (Folder.isEmpty())
        return;
    EXPECT_TRUE(AWindow.grab().save(Folder + "/" + AName + ".png"));
}
