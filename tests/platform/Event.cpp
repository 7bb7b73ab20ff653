/*
 * An event without a handler can be called and changes nothing; a handler writes to the caller's
 * variable through the reference, and still does so after being taken off and put back.
 */
#include "Event.h"

#include <gtest/gtest.h>

TEST(Event, HasOneHandlerThatCanBeTakenOffAndPutBack)
{
    TEvent<bool &> OnCanChange;
    bool Allowed = true;
    OnCanChange(Allowed);
    EXPECT_TRUE(Allowed);

    OnCanChange = [](bool &AAllowed) { AAllowed = false; };
    const auto Handler = std::exchange(OnCanChange, nullptr);
    EXPECT_FALSE(OnCanChange);
    OnCanChange(Allowed);
    EXPECT_TRUE(Allowed);

    OnCanChange = Handler;
    OnCanChange(Allowed);
    EXPECT_FALSE(Allowed);
}
