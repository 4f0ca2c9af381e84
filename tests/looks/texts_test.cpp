// What the pictures of all screens take for a text that reads badly.
#include "support/DrawnTexts.h"
#include "support/GameTest.h"

TEST(DrawnTextsTest, WhatReadsBadly) {
    for (const char* good : {"Level 3", "3 stars", "x5", "1d 4h 20m", "1,200K", "the 3rd fight", "3v3",
                             "<color=#FF00AA>12</color> of 30", "5 \xC3\x97 Gold"})
        EXPECT_EQ(BlemishOf(good), "") << good;
    for (const char* bad : {"Level3", "3stars", "1d4h", "Level<b>3</b>次", "取消", "need30/10"})
        EXPECT_NE(BlemishOf(bad), "") << bad;
}
