#include "Library.h"

#include "Files.h"

#include <gtest/gtest.h>
#include <QCoreApplication>
#include <QTemporaryDir>

// A copy that was broken off ended the program.
TEST(Library, LoadsOnlyWhatIsComplete)
{
    QByteArray Whole;
    ASSERT_TRUE(ReadWholeFile(QCoreApplication::applicationDirPath() + "/libvexolan.so", Whole));
    const QTemporaryDir Folder;
    for (const auto &[Name, Length, Loaded] :
         {std::tuple("empty", 0, false),
          {"header", 100, false},
          {"part", 10'000, false}, // half of it may lack only what debuggers read
          {"whole", int(Whole.size()), true}}) {
        const QString Path = Folder.filePath(Name);
        ASSERT_TRUE(ReplaceFile(TLibrary::FilePath(Path + ".dll"), Whole.left(Length)));
        EXPECT_EQ(TLibrary(Path + ".dll").IsLoaded(), Loaded) << Name;
    }
}
