// Loud sound is turned down, and not cut off.
#include "engine/audio/Limiter.h"

#include <cmath>

#include "gtest/gtest.h"

namespace {

constexpr int kRate = 44100, kDelay = 127;

/// Both channels of a tone whose strength changes.
template <class Strength>
std::vector<float> Tone(int samples, Strength strength) {
    std::vector<float> tone;
    for (int i = 0; i < samples; i++)
        for (float side : {1.0f, -0.5f})
            tone.push_back(side * strength(i) * std::sin(static_cast<float>(i) * 0.06f));
    return tone;
}

std::vector<float> Limited(std::vector<float> tone) {
    engine::Limiter limiter;
    for (size_t i = 0; i < tone.size(); i += 2048)  // as the device asks for it
        limiter.Run(&tone[i], static_cast<int>(std::min<size_t>(2048, tone.size() - i)) / 2);
    return tone;
}

TEST(Limiter, LeavesQuietSoundAlone) {
    const auto tone = Tone(kRate, [](int) { return 0.9f; }), heard = Limited(tone);
    for (size_t i = 0; i + kDelay * 2 < tone.size(); i++) ASSERT_FLOAT_EQ(heard[i + kDelay * 2], tone[i]);
}

TEST(Limiter, TurnsPeaksDownWithoutCuttingThem) {
    // A crowded fight: quiet, then four times too loud, then quiet again.
    const auto strength = [](int i) { return i > kRate / 4 && i < kRate / 2 ? 4.0f : 0.5f; };
    const auto tone = Tone(2 * kRate, strength), heard = Limited(tone);
    int atLimit = 0;
    for (size_t i = 2; i < heard.size(); i += 2) {
        ASSERT_LE(std::abs(heard[i]), 0.981f);
        ASSERT_FLOAT_EQ(heard[i + 1], heard[i] * -0.5f) << "it comes from another side";
        atLimit += std::abs(heard[i]) > 0.97f && heard[i] == heard[i - 2];
    }
    EXPECT_EQ(atLimit, 0);
    // A second later it is as loud as before.
    float loudest = 0;
    for (size_t i = heard.size() - 2000; i < heard.size(); i++) loudest = std::max(loudest, heard[i]);
    EXPECT_NEAR(loudest, 0.5f, 0.01f);
}

}  // namespace
