// Packed tunes, as the sound device gets them: one that writes them into a file.
#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <csignal>
#include <filesystem>
#include <thread>

#include "../../tools/SoundFile.h"
#include "engine/audio/Audio.h"
#include "engine/audio/Samples.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/storage/Files.h"
#include "gtest/gtest.h"

using namespace engine;

namespace {

constexpr int kRate = 44100;

/// A tone, then noise, then silence, a third of the time each. It begins loud, though not so loud that it
/// would be turned down.
std::vector<int16_t> Tune(size_t length) {
    std::vector<int16_t> tune;
    // A fixed start gives the same noise on every call, so a test can build the tune anew and
    // compare it with what it heard.
    uint32_t random = 1;
    for (size_t i = 0; i < length; i++) {
        random = random * 1664525u + 1013904223u;
        const double tone = 20000 * std::cos(static_cast<double>(i) / 20);
        // The shift leaves 15 bits, so the noise runs from -16384 to 16383. What the division by
        // three leaves over goes to the silence: of 13522 samples, 4507 are tone, 4507 noise and
        // 4508 silence.
        tune.push_back(static_cast<int16_t>(i < length / 3       ? static_cast<int>(tone)
                                            : i < length / 3 * 2 ? static_cast<int>(random >> 17) - 16384
                                                                 : 0));
    }
    return tune;
}

struct Tunes : testing::Test {
    const std::string file = Files::DataFolder() + "/heard.raw";
    Ref<AudioSource> source = Object::Make("music")->Add<AudioSource>();

    void SetUp() override {
        // SDL looks at these variables when the device is opened, so they must be set before
        // Audio::Open. Its disk driver writes the mixed sound into the named file instead of
        // playing it.
        setenv("SDL_AUDIODRIVER", "disk", 1);
        setenv("SDL_DISKAUDIOFILE", file.c_str(), 1);
        ASSERT_TRUE(Audio::Open());
        source->loop = true;
    }
    void TearDown() override {
        Audio::Close();
        // Whatever opens sound later in this process then gets SDL's silent driver and no longer
        // writes into the file.
        setenv("SDL_AUDIODRIVER", "dummy", 1);
    }

    // Null when either the writing or the loading fails, so callers check the clip before they
    // rely on it.
    static ClipPtr Packed(const std::string& name, size_t length) {
        const std::string file = Files::DataFolder() + "/" + name + ".flac";
        return WriteSound(file, Tune(length)) ? Audio::Load(file) : nullptr;
    }
    /// What is heard from now on, both sides of each sample, from the first that isn't silent; fewer samples
    /// when they don't come in time.
    std::vector<int16_t> Hear(size_t count, int milliseconds = 10000) const {
        std::error_code error;
        // What earlier playing left in the file is skipped by starting at its present size.
        const auto before = std::filesystem::exists(file) ? std::filesystem::file_size(file, error) : 0;
        std::vector<int16_t> heard;
        // Only the sleeps count against the time, ten milliseconds a round, so a call with 10
        // looks exactly once. Each round also runs a frame, which lets the engine do its part.
        for (; heard.size() < count && milliseconds > 0; milliseconds -= 10) {
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
            World::Frames(1);
            std::string bytes;
            Files::Read(file, bytes);
            // The whole file is read again each round, so the list is rebuilt and not added to.
            heard.clear();
            for (size_t at = before; at + 4 <= bytes.size() && heard.size() < count; at += 4) {
                float part;
                std::memcpy(&part, &bytes[at], 4);
                const auto sample = static_cast<int16_t>(std::lround(part * 32768));
                // Zeros are dropped only before the first sound. The silent third of a tune is
                // kept, or later samples would move out of place.
                if (sample != 0 || !heard.empty()) heard.push_back(sample);
            }
        }
        return heard;
    }
};

TEST_F(Tunes, AreHeardAsWrittenAndRepeatWithoutASeam) {
    constexpr size_t kLength = 13522;  // ends within a block
    source->clip = Packed("tune", kLength);
    ASSERT_TRUE(source->clip);
    EXPECT_FLOAT_EQ(source->clip->length, static_cast<float>(kLength) / kRate);
    source->Play();
    // Two sides times two passes makes 54088 values. Value 27044 is the left side of the second
    // pass's first sample, so a gap or a lost sample at the seam shifts what follows and fails the
    // comparison.
    const auto samples = Hear(2 * 2 * kLength);
    ASSERT_EQ(samples.size(), 2 * 2 * kLength);
    const auto tune = Tune(kLength);
    for (size_t i = 0; i < samples.size(); i++)  // the mixer rounds each to its neighbour
        ASSERT_NEAR(samples[i], tune[i / 2 % kLength], 1) << "sample " << i / 2;
}

TEST_F(Tunes, ADamagedOneIsAnErrorAndSilence) {
    const std::string file = Files::DataFolder() + "/damaged.flac";
    ASSERT_TRUE(WriteSound(file, Tune(kRate)));
    std::string bytes;
    ASSERT_TRUE(Files::Read(file, bytes));
    std::string cut = bytes.substr(0, bytes.size() / 2), scratched = bytes;
    // An XOR with a value other than zero changes each of the 50 bytes for certain, whatever it
    // held.
    for (size_t i = 0; i < 50; i++) scratched[bytes.size() / 2 + i] ^= 0x5A;
    for (const std::string& damaged : {cut, scratched}) {
        ASSERT_TRUE(Files::Write(file, damaged));
        source->clip = Audio::Load(file);
        const int errors = Log::Errors();
        source->Play();
        // Playing may begin well, so the error is awaited for up to 300 short looks, and what
        // sounds until then is ignored.
        for (int i = 0; i < 300 && Log::Errors() == errors; i++) Hear(1, 10);
        EXPECT_EQ(Log::Errors(), errors + 1);
        // The source loops and the tune begins loud, so starting over after the error would be
        // heard here.
        EXPECT_TRUE(Hear(1, 100).empty());
    }
    // The FLAC marker and its first header block take 42 bytes: 30 ends inside them, 60 shortly
    // after. Here loading itself must fail, not the playing.
    for (size_t length : {30, 60}) {
        ASSERT_TRUE(Files::Write(file, bytes.substr(0, length)));
        EXPECT_FALSE(Audio::Load(file));
    }
}

TEST_F(Tunes, LieInMemoryAsInTheFile) {
    constexpr size_t kLength = 5000;
    const std::string tune = Files::DataFolder() + "/tune.flac";
    ASSERT_TRUE(WriteSound(tune, Tune(kLength)));
    const SamplesPtr samples = Samples::Read(tune);
    ASSERT_TRUE(samples);
    // Exact, unlike the heard samples: FLAC loses nothing and no mixer has rounded the values.
    EXPECT_EQ(samples->values, Tune(kLength));
}

TEST_F(Tunes, OfAnotherFormAndRateLieThereLikeTheOthers) {
    const std::string file = Files::DataFolder() + "/fine.wav";
    SF_INFO form{0, kRate / 2, 2, SF_FORMAT_WAV | SF_FORMAT_FLOAT, 0, 0};
    std::vector<float> second;
    for (int i = 0; i < kRate / 2; i++) second.insert(second.end(), {0.5f, -0.25f});
    SNDFILE* const to = sf_open(file.c_str(), SFM_WRITE, &form);
    // The count is in single values, not in pairs: 22050 pairs, one second at this rate, are 44100
    // values.
    sf_write_float(to, second.data(), std::ssize(second));
    ASSERT_EQ(sf_close(to), 0);
    const SamplesPtr samples = Samples::Read(file);
    ASSERT_TRUE(samples);
    ASSERT_EQ(samples->channels, 2u);
    // One second at 44100 with two sides gives 88200 values; the filter may add or drop a few at
    // the ends.
    EXPECT_NEAR(static_cast<double>(samples->values.size()), 2 * kRate, 100);
    constexpr int kRipple = 50;  // of the filter between two rates
    // An even index is a left side, and this one lies half a second in, far from the ends. There
    // 0.5 becomes 16384, and -0.25 on the right becomes -8192.
    EXPECT_NEAR(samples->values[kRate], 16384, kRipple);
    EXPECT_NEAR(samples->values[kRate + 1], -8192, kRipple);
}

TEST_F(Tunes, GoOnWhenASoundServerThatEndedIsBack) {
    Audio::Close();
    const std::string server = Files::DataFolder() + "/server";
    ASSERT_EQ(mkfifo(server.c_str(), 0600), 0);
    // Opening a pipe to write waits for a reader, so one must exist before Audio::Open. O_NONBLOCK
    // keeps this open from waiting for a writer in turn.
    const int reader = open(server.c_str(), O_RDONLY | O_NONBLOCK);
    setenv("SDL_DISKAUDIOFILE", server.c_str(), 1);
    ASSERT_TRUE(Audio::Open());
    // Once the reader is gone, a write to the pipe raises SIGPIPE, which would end the process by
    // default. It must be ignored before the close.
    std::signal(SIGPIPE, SIG_IGN);  // as the program does
    close(reader);
    // A folder can't be opened for writing, so attempts to reopen the device fail until the path
    // changes.
    setenv("SDL_DISKAUDIOFILE", "/", 1);  // nothing takes the server's place yet
    source->clip = Packed("tune", kRate);
    source->Play();
    EXPECT_TRUE(Hear(1, 3000).empty());
    setenv("SDL_DISKAUDIOFILE", file.c_str(), 1);
    EXPECT_FALSE(Hear(1).empty());
}

TEST_F(Tunes, MayBeStoppedChangedAndLeftWhileTheyUnpack) {
    ASSERT_TRUE(Packed("long", 10 * kRate) && Packed("next", 5 * kRate));
    const std::string folder = Files::DataFolder();
    // The remainders by 2, 3, 4 and 5 mix the steps differently from round to round. Clips are
    // changed, dropped or lose their device after 19 milliseconds of sleep at most, while the
    // tunes last ten and five seconds.
    for (int round = 0; round < 20; round++) {
        source->SetClip(Audio::Load(folder + "/long.flac"));
        source->Play();
        source->Pause();
        source->Resume();
        if (round % 2) World::Frames(1);
        source->CrossFade(Audio::Load(folder + "/next.flac"), 0.1f);
        if (round % 3) std::this_thread::sleep_for(std::chrono::milliseconds(round));
        World::Frames(1);
        if (round % 4 == 0) source->SetClip(nullptr);
        if (round % 5 == 0) {
            Audio::Close();
            ASSERT_TRUE(Audio::Open());
        }
    }
    source->SetClip(Packed("last", kRate));
    source->Play();
    // The rounds themselves check no sound; this shows that the source still plays after them.
    EXPECT_FALSE(Hear(1).empty());
}

}  // namespace
