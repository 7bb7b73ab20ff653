/*
 * Shows one form and writes a picture of it to disk.
 */
#include "Ohrivac.h"

#include <gtest/gtest.h>

TEST(Forms, Picture)
{
    auto F = Tqrv_Form::Create<TFOhrivac>();
    F->show();
    F->grab().save("/tmp/ohrivac.png");
}
