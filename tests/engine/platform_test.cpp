// The phone's bridge, device facts, input and sound.
#include <gtest/gtest.h>

#include <thread>

#include "engine/audio/Audio.h"
#include "engine/core/Engine.h"
#include "engine/platform/Bridge.h"
#include "engine/platform/Device.h"
#include "engine/platform/Input.h"
#include "engine/storage/Files.h"

using namespace engine;

static std::string told;
// Hands over what was heard and clears it, so each check sees only the calls since the one before.
static std::string Told() { return std::exchange(told, ""); }

class Listener : public Component {
public:
    void OnResult(std::string text) { told += text + " "; }
    void Fail(std::string text) { throw std::runtime_error("cannot take " + text); }
    // Sends from within a delivery. The new call must wait for the next frame, or a listener that
    // answers itself would never let the frame end.
    void AskAgain(std::string text) {
        told += text + " ";
        Bridge::Send("SDK", "OnResult", "again");
    }
    void Count(int n) { told += std::to_string(n + 1) + " "; }
};
FIELDS(Listener) {
    OPERATION(OnResult);
    OPERATION(Fail);
    OPERATION(AskAgain);
    OPERATION(Count);
}

class SlowScene : public SceneSource {
    int steps_ = 0;
    // Four calls return 0.25, 0.5, 0.75 and 1, so loading spreads over several frames.
    float Step(Object&) override { return static_cast<float>(++steps_) / 4; }
};

class Phones : public testing::Test {
protected:
    static inline int warnings;
    static void SetUpTestSuite() {
        // Set once for the suite and counted in a static, which SetUp resets; warnings and errors
        // both add one.
        Log::Listen([](LogLevel level, std::string_view) { warnings += level >= LogLevel::Warning; });
    }
    void SetUp() override {
        warnings = 0;
        Ref<Object> sdk = Object::Make("SDK");
        sdk->Add<Listener>();
        sdk->SetLasting();
    }
    void TearDown() override { World::Clear(); }
};

TEST_F(Phones, CallsArriveInOrderInTheNextFrame) {
    Bridge::Send("SDK", "OnResult", "1");
    // Joined at once, so the call from the other thread has its fixed place after 1.
    std::thread([] { Bridge::Send("SDK", "OnResult", "2"); }).join();
    Bridge::Send("SDK", "Fail", "x");
    Bridge::Send("SDK", "AskAgain", "3");
    Bridge::Send("SDK", "Count", "3");
    Bridge::Send("Nobody", "OnResult", "x");
    Bridge::Send("SDK", "NoSuchOperation", "x");
    EXPECT_EQ(Told(), "");
    // The two calls that nobody can take wait with the other five.
    EXPECT_EQ(Bridge::Waiting(), 7);
    World::Frame(0.01f);
    // The text 3 reached Count as a number and came back as 4, and the failure of x before it
    // stopped nobody.
    EXPECT_EQ(Told(), "1 2 3 4 ");
    EXPECT_EQ(warnings, 3) << "an error, an unknown object and an unknown operation: a line each, no more";
    EXPECT_EQ(Bridge::Waiting(), 1);
    World::Frame(0.01f);
    EXPECT_EQ(Told(), "again ");
}

TEST_F(Phones, CallsArriveWhileASceneLoadsAndTimeStandsStill) {
    World::SetSceneFinder([](const std::string&) { return std::make_unique<SlowScene>(); });
    auto load = World::LoadScene("battle");
    const Time::Hold still = Time::Stop();
    // The delay goes by the seconds of the frames, not by the stopped time: 0.02 and 0.04 are too
    // early, 0.06 is past 0.05.
    Bridge::SendLater(0.05, "SDK", "OnResult", "later");
    Bridge::Send("SDK", "OnResult", "now");
    World::Frame(0.02f);
    EXPECT_FALSE(load->done);
    EXPECT_EQ(Told(), "now ");
    World::Frame(0.02f);
    EXPECT_EQ(Told(), "");
    World::Frame(0.02f);
    EXPECT_FALSE(load->done);
    EXPECT_EQ(Told(), "later ");
    World::Frames(3);
    EXPECT_TRUE(load->done);
}

TEST_F(Phones, AScriptedPhoneAnswersAndRecords) {
    auto phone = std::make_shared<ScriptedPhone>();
    Bridge::SetPhone(phone);
    phone->On("com.game.Pay", "price",
              [](const PhoneArguments& a) { return PhoneValue(PhoneInt(a.at(0)) * 100); });
    phone->On("com.game.Pay", "buy", [](const PhoneArguments& a) {
        // The answer comes back as a bridge call one second later, not as the result of buy.
        Bridge::SendLater(1, "SDK", "OnResult", "paid" + PhoneText(a.at(0)));
        return PhoneValue();
    });
    // The star stands for any method of the class; without a function the call yields a value
    // whose text is blank.
    phone->On("com.game.Log", "*", nullptr);

    EXPECT_EQ(Bridge::Open("com.game.Other"), nullptr);
    auto pay = Bridge::Open("com.game.Pay");
    ASSERT_TRUE(pay);
    EXPECT_EQ(PhoneInt(pay->Call("price", {6})), 600);
    pay->Call("buy", {std::string("gem")});
    EXPECT_THROW(pay->Call("refund", {}), PhoneError);
    EXPECT_EQ(PhoneText(Bridge::Open("com.game.Log")->Call("anything", {true, 0.5f})), "");
    // 59 frames are just short of the one second that buy asked for; the sixtieth reaches it.
    World::Frames(59, 1.0f / 60);
    EXPECT_EQ(Told(), "");
    World::Frame(1.0f / 60);
    EXPECT_EQ(Told(), "paidgem ");

    // price, buy, refund and anything: the refused call is recorded as well.
    ASSERT_EQ(phone->Calls().size(), 4u);
    EXPECT_EQ(phone->Calls()[1].className, "com.game.Pay");
    EXPECT_EQ(PhoneText(phone->Calls()[1].arguments.at(0)), "gem");
    EXPECT_EQ(phone->Count("price"), 1);

    for (DeviceKind kind : {DeviceKind::Editor, DeviceKind::IPhone, DeviceKind::Other}) {
        Device::SetKind(kind);
        EXPECT_EQ(Bridge::Open("com.game.Pay"), nullptr);
    }
    phone.reset();
    Bridge::SetPhone(nullptr);
    // By now the kind is Other and the phone has been let go, yet pay keeps what it needs: 1 * 100
    // = 100.
    EXPECT_EQ(PhoneInt(pay->Call("price", {1})), 100) << "an opened class outlives the phone";
}

TEST(Device, TheUniqueIdStays) {
    std::string first = Device::UniqueId(), home = Files::DataFolder();
    EXPECT_EQ(first.size(), 32u);
    Files::MakeFolder(home + "/other");
    // The id belongs to the data folder: another folder gets an id of its own, and the way back
    // finds the first one again.
    Files::SetDataFolder(home + "/other");
    EXPECT_NE(Device::UniqueId(), first);
    Files::SetDataFolder(home);
    EXPECT_EQ(Device::UniqueId(), first);
}

TEST(Input, ATapWithinOneFrameIsSeen) {
    Input::SetPointer(0, {10, 20}, false);
    Input::SetPointer(0, {30, 20}, true);
    EXPECT_TRUE(Input::PointerPressed());
    EXPECT_EQ(Input::Axis("Mouse X"), 0) << "coming down elsewhere is no movement";
    // From x 30 to 70 are 40 pixels, which the axis gives as 2, so 0.05 for each pixel.
    Input::SetPointer(0, {70, 10}, true);
    Input::SetPointer(0, {70, 10}, false);
    Input::SetPointer(3, {1, 1}, true);
    Input::SetKey("Escape", true);
    Input::SetKey("Escape", false);
    EXPECT_TRUE(Input::PointerPressed() && Input::PointerReleased() && !Input::PointerHeld());
    EXPECT_EQ(Input::Axis("Mouse X"), 2);
    // Finger 0 has been lifted but counts until the next frame, beside finger 3, which is down.
    EXPECT_EQ(Input::FingerCount(), 2);
    EXPECT_TRUE(Input::KeyPressed("Escape") && !Input::KeyHeld("Escape") && Input::AnyPressed());
    World::Frame(0.01f);
    EXPECT_FALSE(Input::PointerPressed() || Input::PointerReleased() || Input::AnyPressed());
    EXPECT_EQ(Input::Axis("Mouse X"), 0);
    EXPECT_EQ(Input::FingerCount(), 1);
    EXPECT_EQ(Input::Pointer(), (Vec2{70, 10}));

    Input::LetGo();
    EXPECT_TRUE(Input::PointerReleased(3)) << "whoever is held must hear of the end";
    Input::SetKey("D", true);
    EXPECT_EQ(Input::Axis("Horizontal"), 1);
    Input::SetAxis("Horizontal", -0.5f);
    EXPECT_EQ(Input::Axis("Horizontal"), -0.5f) << "a stick that is moved goes before the keys";
}

// ---- Sound. No device here: sources only keep time.

static ClipPtr MakeClip(const std::string& name, float seconds) {
    auto number = [](uint32_t n, int size) {
        return std::string(reinterpret_cast<char*>(&n), static_cast<size_t>(size));
    };
    // Two bytes a sample at 8000 samples a second: 1.5 seconds make 12000 samples and 24000 bytes.
    uint32_t size = static_cast<uint32_t>(seconds * 8000) * 2;
    // One channel of plain 16-bit samples. The LIST chunk stands between the format and the data,
    // so a reader has to skip chunks that it doesn't need.
    std::string bytes = "RIFF" + number(size + 44, 4) + "WAVEfmt " + number(16, 4) + number(1, 2) +
                        number(1, 2) + number(8000, 4) + number(16000, 4) + number(2, 2) + number(16, 2) +
                        "LIST" + number(4, 4) + "none" + "data" + number(size, 4) + std::string(size, '\0');
    std::string file = Files::DataFolder() + "/" + name + ".wav";
    Files::Write(file, bytes);
    return Audio::Load(file);
}

TEST(Audio, SourcesKeepTimeInSilence) {
    ClipPtr clip = MakeClip("按钮点击", 1.5f), other = MakeClip("other", 1);
    ASSERT_TRUE(clip && other);
    EXPECT_EQ(clip->name, "按钮点击");
    EXPECT_FLOAT_EQ(clip->length, 1.5f);
    EXPECT_EQ(Audio::Load(Files::DataFolder() + "/none.wav"), nullptr);

    Ref<Object> object = Object::Make("music");
    auto source = object->Add<AudioSource>();
    source->Play();
    EXPECT_FALSE(source->IsPlaying()) << "without a clip";
    source->SetClip(clip);
    source->Play();
    const Time::Hold still = Time::Stop();
    // Time is stopped, but the source counts the seconds of the frames: 1.0 here, nothing during
    // the pause, then 1.4 and at last 1.6, past the clip's 1.5.
    World::Frames(10, 0.1f);
    EXPECT_TRUE(source->IsPlaying());
    source->SetClip(clip);
    EXPECT_TRUE(source->IsPlaying()) << "the same clip does not stop it";
    source->Pause();
    World::Frames(30, 0.1f);
    EXPECT_FALSE(source->IsPlaying());
    source->Resume();
    World::Frames(4, 0.1f);
    EXPECT_TRUE(source->IsPlaying());
    World::Frames(2, 0.1f);
    EXPECT_FALSE(source->IsPlaying());

    source->loop = true;
    source->Play();
    World::Frames(50, 0.1f);
    EXPECT_TRUE(source->IsPlaying());
    source->CrossFade(other, 0.5f);
    EXPECT_TRUE(source->IsPlaying());
    EXPECT_EQ(source->clip, other);
    World::Frames(10, 0.1f);
    source->SetClip(clip);
    EXPECT_FALSE(source->IsPlaying()) << "another clip stops it";

    source->playOnShown = true;
    // A disabled source doesn't play; with playOnShown set, enabling it starts the clip.
    source->SetEnabled(false);
    source->Play();
    EXPECT_FALSE(source->IsPlaying());
    source->SetEnabled(true);
    EXPECT_TRUE(source->IsPlaying());
    object->SetOn(false);
    EXPECT_FALSE(source->IsPlaying());
}

TEST(Audio, PlaysOnADevice) {
    // SDL's dummy driver plays into nothing, so the device code runs on machines without sound. It
    // has to be chosen before Audio::Open.
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    EXPECT_EQ(QuickSounds::Register("none.mp3"), 0);
    ASSERT_TRUE(Audio::Open());
    MakeClip("hit", 0.3f);
    int hit = QuickSounds::Register(Files::DataFolder() + "/hit.wav");
    int first = QuickSounds::Play(hit), second = QuickSounds::Play(hit, 0.5f, true);
    EXPECT_TRUE(first > 0 && second > 0 && first != second);
    // Register gave 0 for a file that isn't there, so playing 0 must do nothing, and neither must
    // a number that was never handed out.
    EXPECT_EQ(QuickSounds::Play(0), 0);
    EXPECT_EQ(QuickSounds::Play(99), 0);
    QuickSounds::Stop(second);
    // Stopping what has already been stopped must do no harm.
    QuickSounds::Stop(second);

    auto source = Object::Make("music")->Add<AudioSource>();
    source->loop = true;
    source->clip = MakeClip("music", 1);
    source->Play();
    source->CrossFade(MakeClip("battle", 1), 0.2f);
    Audio::PauseAll(true);
    Audio::PauseAll(false);
    Audio::SetVolume(0.5f);
    World::Frames(5, 0.1f);
    EXPECT_TRUE(source->IsPlaying());
    QuickSounds::Release();
    Audio::Close();
    World::Frames(5, 0.1f);
    EXPECT_TRUE(source->IsPlaying()) << "it goes on in silence";
    ASSERT_TRUE(Audio::Open());
    source->Play();
    Audio::Close();
}
