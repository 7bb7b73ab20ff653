#include "Application.h"

#include <gtest/gtest.h>
#include <QPalette>

// Or a dark desktop would put its own among the program's.
TEST(Application, HasColoursOfItsOwn)
{
    const QPalette Colors = QApplication::palette();
    for (int Group = 0; Group < QPalette::NColorGroups; ++Group)
        for (int Role = 0; Role < QPalette::NColorRoles; ++Role)
            EXPECT_TRUE(Role == QPalette::NoRole ||
                        Colors.isBrushSet(QPalette::ColorGroup(Group), QPalette::ColorRole(Role)))
                << Group << ' ' << Role;
}
