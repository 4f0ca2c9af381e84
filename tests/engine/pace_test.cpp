// The picture shrinks before it stutters.
#include "engine/render/Pace.h"

#include <gtest/gtest.h>

#include <utility>

using engine::Pace;

namespace {

/// Draws as many frames on a machine that needs `fixed` seconds and `whole` more for all pixels of the scene.
void Draw(Pace& pace, int frames, float fixed, float whole) {
    for (int i = 0; i < frames; i++) {
        const float pixels = whole * pace.Part() * pace.Part();
        // The part scales both sides of the picture, so the cost of the pixels goes with its
        // square: at part 0.5 a whole of 0.06 costs 0.015. Once there is time left, the extra work
        // makes the same pixels 1.35 times as dear.
        pace.Took(fixed + pixels * (pace.HasTimeLeft() ? 1.35f : 1));
    }
}

}  // namespace

TEST(Pace, ShrinksUntilFramesComeInTimeAndGrowsAgain) {
    Pace pace;
    EXPECT_EQ(pace.Part(), 1);
    EXPECT_FALSE(pace.HasTimeLeft());
    Draw(pace, 60, 0.005f, 0.06f);
    EXPECT_LT(pace.Part(), 0.75f);
    EXPECT_GT(pace.Part(), 0.5f) << "no smaller than it must be";
    Draw(pace, 600, 0.005f, 0.5f);
    EXPECT_EQ(pace.Part(), 0.5f) << "never smaller than that";
    Draw(pace, 3000, 0.002f, 0.008f);
    EXPECT_EQ(pace.Part(), 1);
    EXPECT_TRUE(pace.HasTimeLeft()) << "soft edges come last";
}

TEST(Pace, OneLongFrameChangesNothing) {
    Pace pace;
    for (int i = 0; i < 50; i++) {
        pace.Took(0.3f);
        // Ten frames of 0.03 seconds follow each one of 0.3, so a single outlier has to be told
        // from a load that lasts.
        Draw(pace, 10, 0, 0.03f);
    }
    EXPECT_EQ(pace.Part(), 1);
}

TEST(Pace, LateFramesNowAndThenDontKeepItSmall) {
    Pace pace;
    Draw(pace, 60, 0, 0.2f);
    EXPECT_EQ(pace.Part(), 0.5f);
    for (int i = 0; i < 400; i++) {
        pace.Took(0.04f);
        Draw(pace, 9, 0.002f, 0.008f);
    }
    EXPECT_EQ(pace.Part(), 1);
}

TEST(Pace, DoesNotSwayBetweenTwoSizes) {
    struct Load {
        int every, lasts;  ///< frames
        float more;        ///< seconds
        int most;          ///< changes in ten minutes
    };
    for (auto [every, lasts, more, most] :
         {Load{180, 90, 0.004f, 30}, {800, 400, 0.02f, 30}, {150, 8, 0.02f, 60}}) {
        Pace pace;
        float part = 1;
        int changes = 0;
        // Sixty frames a second for 600 seconds, 36000 in all: the ten minutes for which most is
        // given.
        for (int i = 0; i < 60 * 600; i++) {
            // With 180 and 90 the fixed part is 0.006 seconds for 90 frames, then 0.002 for the
            // next 90.
            Draw(pace, 1, 0.002f + (i % every < lasts ? more : 0), 0.036f);  // its load comes and goes
            // exchange hands back the part before this frame and stores the new one, so a
            // difference between the two adds one change.
            changes += std::exchange(part, pace.Part()) != pace.Part();
        }
        EXPECT_LT(changes, most) << "every " << every;
        Draw(pace, 1500, 0.002f, 0.008f);
        EXPECT_EQ(pace.Part(), 1) << "a light scene is whole again soon, every " << every;
    }
}
