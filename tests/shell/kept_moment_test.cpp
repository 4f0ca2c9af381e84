// Moments and ends that a clock has written which was put right since.
#include <gtest/gtest.h>

#include "shell/base/KeptMoment.h"

namespace {

constexpr double kHour = 3600, kDay = 24 * kHour, kYear = 365 * kDay;
using PhoneEnd = KeptEnd<PhoneClock>;

struct Kept : testing::Test {
    const DateTime noon{2026, 3, 3, 12};
    /// What was kept at `then`, read back at `noon`.
    PhoneMoment At(double then) const { return PhoneMoment::Of(DateTimeText(noon.AddSeconds(then))); }
    void SetUp() override { Time::SetDate(noon); }
};

TEST_F(Kept, AMomentIsNeverAhead) {
    for (auto [then, ago, wrong] :
         {std::tuple{-kYear, kYear, false}, {-kHour, kHour, false}, {kHour, 0.0, true}, {kYear, 0.0, true}}) {
        PhoneMoment moment = At(then);
        EXPECT_EQ(moment.Ago().TotalSeconds(), ago) << then;
        // Settle moves a moment that lies ahead to now and says so. The second call finds nothing
        // left to correct.
        EXPECT_EQ(moment.Settle(), wrong) << then;
        EXPECT_FALSE(moment.Settle()) << then;
        Time::SetDate(noon.AddSeconds(kHour));
        EXPECT_EQ(moment.Ago().TotalSeconds(), ago + kHour) << "it runs on from there";
        Time::SetDate(noon);
    }
    EXPECT_FALSE(PhoneMoment().Settle()) << "what never happened";
}

// A moment 13 hours ahead is one o'clock of the next day and still counts as today. A whole day
// ahead does not.
TEST_F(Kept, ADayThatHadBegunComesNoSecondTime) {
    for (auto [then, today] : {std::pair{-kYear, false},
                               {-kDay, false},
                               {0.0, true},
                               {13 * kHour, true},
                               {kDay, false},
                               {2 * kDay, false},
                               {kYear, false}})
        EXPECT_EQ(At(then).IsToday(), today) << then;
    // 365 days back is March 3 of the year before, the same day of the year. One day more is March
    // 2.
    EXPECT_TRUE(At(-kYear).IsTodayOfYear());
    EXPECT_FALSE(At(-kYear - kDay).IsTodayOfYear() || PhoneMoment().IsTodayOfYear());
}

// An end a year ahead is cut to one day from now, while one that passed a year ago stays passed.
// 56 years of 365 days back lies in March 1970, and such an end gets the whole day as well.
TEST_F(Kept, AnEndIsNeverFurtherThanItsWholeSpan) {
    for (auto [then, left] :
         {std::pair{-kYear, -kYear}, {-kHour, -kHour}, {kHour, kHour}, {kYear, kDay}, {-56 * kYear, kDay}}) {
        PhoneEnd end(TimeSpan::FromSeconds(kDay));
        ASSERT_TRUE(end.Read(DateTimeText(noon.AddSeconds(then))));
        end.Settle();
        EXPECT_EQ((end.When() - noon).TotalSeconds(), left) << then;
    }
}

}  // namespace
