// Music, voices, effects and the two switches.
#include "data/DataManager.h"
#include "engine/platform/Device.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "heroes/rows/HeroData.h"
#include "shell/AudioManager.h"
#include "shell/BypassAudioManager.h"
#include "support/Folders.h"
#include "support/GameTest.h"

namespace {

// The long default keeps a clip playing through a whole test; a test about the end of a clip
// passes a short length.
ClipPtr Clip(const std::string& name, float length = 1000) {
    auto clip = std::make_shared<AudioClip>();
    clip->name = name;
    clip->length = length;
    return clip;
}

// The channels are read as text: the clip's name while it plays, "silent " before it when the clip
// is set but not playing, and nothing without a clip. An overlay whose source is disabled reads
// "off", which differs from a silent one.
struct Sound : GameTest {
    Ref<AudioManager> audio;

    void Start(std::initializer_list<const char*> more = {}) {
        // The object is made while off and switched on last, so the manager finds its clips when
        // it starts. Stored switches have to be written before this call too.
        Ref<Object> object = Object::MakeOff("audio");
        audio = object->Add<AudioManager>();
        for (const char* name :
             {"按钮点击", "UI界面", "MainBgm2", "MainBgm3", "MainBgm4", "战斗准备场景", "boss战1"})
            audio->Sounds.push_back(Clip(name));
        for (const char* name : more) audio->Sounds.push_back(Clip(name));
        object->SetOn(true);
    }
    static std::string Heard(const Ref<AudioSource>& channel) {
        if (!channel->clip) return "";
        return (channel->IsPlaying() ? "" : "silent ") + channel->clip->name;
    }
    std::string Music() const { return Heard(audio->BGMusicPalyer); }
    std::string Overlay() const {
        return audio->secondAudio->IsEnabled() ? Heard(audio->secondAudio) : "off";
    }
};

TEST_F(Sound, TheSwitchesAreKept) {
    Preferences::SetText("MusicControl", "False");
    Start();
    // Nothing was stored for this switch, and it is on without an entry.
    EXPECT_TRUE(AudioManager::SoundControl);
    EXPECT_FALSE(AudioManager::MusicControl);
    audio->PlayBGM(AudioName::BossMusic);
    // Music that is switched off is still remembered, so switching it on has a piece to start
    // with.
    EXPECT_EQ(Music(), "silent boss战1");
    audio->SetMusic(true);
    EXPECT_EQ(Music(), "boss战1");
    audio->SetSound(false);
    EXPECT_EQ(Preferences::GetText("MusicControl"), "True");
    EXPECT_EQ(Preferences::GetText("SoundControl"), "False");
    audio->PlayButton(AudioName::ButtonPress);
    EXPECT_EQ(Heard(audio->ButtonPalyer), "silent 按钮点击");
    audio->SetSound(true);
    audio->PlayButton("按钮点击");
    // An unknown name leaves the channel as it is, so the click before it is still heard.
    audio->PlayButton("no such sound");
    EXPECT_EQ(Heard(audio->ButtonPalyer), "按钮点击");
}

TEST_F(Sound, HubMusicGoesOnThroughThePanels) {
    Start();
    // The first draw, 2, gives MainBgm3 and the last, 0, gives UI界面. The 3 between them changes
    // nothing, since hub music that is playing already is kept. Only after the boss music is a new
    // piece chosen.
    Draws({2, 3, 0});
    audio->PlayMainBGM();
    EXPECT_EQ(Music(), "MainBgm3");
    audio->PlayMainBGM();
    EXPECT_EQ(Music(), "MainBgm3");
    audio->PlayBGM("boss战1");
    audio->PlayBGM("no such music");
    EXPECT_EQ(Music(), "boss战1");
    audio->PlayMainBGM();
    EXPECT_EQ(Music(), "UI界面");
}

TEST_F(Sound, ASwitchThatIsOnAlreadyRestartsNothing) {
    Start();
    // The clip is replaced by one of length 1, because the one from Start would not end within the
    // test.
    audio->AudioDic["战斗准备场景"] = Clip("战斗准备场景", 1);
    audio->PlaySecondBGM(AudioName::PreparingMusic);
    Wait(0.6f);
    audio->SetMusic(true);  // as the settings do when they open
    EXPECT_EQ(Overlay(), "战斗准备场景");
    // After 1.2 in all the clip of length 1 is over. Had SetMusic begun it anew at 0.6, it would
    // still be playing now.
    Wait(0.6f);
    EXPECT_EQ(Overlay(), "silent 战斗准备场景") << "it began anew";
}

TEST_F(Sound, AnOverlayTakesTheMusicsPlace) {
    Start();
    // Stopping an overlay that was never started is allowed and changes nothing.
    audio->StopSecondBGM();
    EXPECT_EQ(Overlay(), "off");
    audio->PlayBGM(AudioName::MenuMusic);
    audio->PlaySecondBGM(AudioName::PreparingMusic);
    EXPECT_EQ(Overlay(), "战斗准备场景");
    EXPECT_EQ(Music(), "silent UI界面");
    audio->SetMusic(false);
    EXPECT_EQ(Overlay(), "silent 战斗准备场景");
    // Only the overlay comes back with the switch. The music beneath keeps its clip but waits
    // until the overlay is stopped.
    audio->SetMusic(true);
    EXPECT_EQ(Overlay(), "战斗准备场景");
    EXPECT_EQ(Music(), "silent UI界面");
    audio->StopSecondBGM();
    EXPECT_EQ(Overlay(), "off");
    EXPECT_EQ(Music(), "UI界面");
    audio->PlaySecondBGM(AudioName::PreparingMusic);
    // New music ends the overlay, while an overlay only silences the music.
    audio->PlayBGM(AudioName::BossMusic);
    EXPECT_EQ(Overlay(), "off");
    EXPECT_EQ(Music(), "boss战1");
    audio->StopBGM();
    EXPECT_EQ(Music(), "silent boss战1");
}

TEST_F(Sound, VoicesGoByTheFirstSkin) {
    // The tables are read from this folder, so it has to be set before FinishLoading, and both
    // come before a role is changed.
    Files::SetPackageFolder(BuildFolder() + "/package");
    DataManager::FinishLoading();
    // The first skin decides: with 5101 in front, a request for Hero5001 plays Hero5101.
    DataManager::Roles.Get(5001)->skins = {5101, 5001};
    Start({"Hero5101", "Other5002"});
    audio->PlaySpeak("Hero5001");
    EXPECT_EQ(Heard(audio->SpeakPlayer), "Hero5101");
    audio->PlaySpeak("Other5002");
    EXPECT_EQ(Heard(audio->SpeakPlayer), "Other5002");
    // None of these leads to a clip: Other5001, for one, turns into the missing Other5101, and
    // some names carry no number at all. Each has to leave the last voice in place.
    for (const char* none : {"Other5001", "Hero9999", "Hero", "x", "无名英雄"}) audio->PlaySpeak(none);
    EXPECT_EQ(Heard(audio->SpeakPlayer), "Other5002");
    audio->StopSpeak();
    EXPECT_EQ(Heard(audio->SpeakPlayer), "silent Other5002");
}

TEST_F(Sound, EffectsShareAPoolOfSources) {
    Ref<Object> object = Object::Make("effects");
    // The sources that are there already are taken into the pool, so it starts with two.
    for (int i = 0; i < 2; i++) object->Add<AudioSource>();
    Ref<EffectAudioManager> effects = object->Add<EffectAudioManager>();
    Frames();
    EXPECT_EQ(effects->audios.size(), 2u);
    // All twelve sounds overlap, so the pool grows from 2 to 12. Only the first three are short
    // enough to end during the test.
    for (int i = 0; i < 12; i++) effects->PlaySound(Clip("hit", i < 3 ? 0.1f : 1000), 0.4f);
    EXPECT_EQ(effects->audios.size(), 12u);
    EXPECT_EQ(effects->audios[11]->volume, 0.4f);
    while (Time::Frame() % 100 != 99) Frames();
    // The loop above stops at a frame number ending in 99. Sources that are done stay until the
    // next step reaches a multiple of 100; then the three short ones go and 12 become 9, on the
    // object as well as in the list.
    EXPECT_EQ(effects->audios.size(), 12u);
    Frames();
    EXPECT_EQ(effects->audios.size(), 9u);
    EXPECT_EQ(object->GetAll<AudioSource>().size(), 9u);
}

TEST_F(Sound, ObjectsFollowTheSoundSwitchWhenShown) {
    Start();
    Ref<Object> object = Object::Make("engine noise");
    Ref<AudioSource> source = object->Add<AudioSource>();
    object->Add<SoundPause>();
    audio->SetSound(false);
    // The switch doesn't reach an object that is already shown; it is looked at when the object is
    // switched on again.
    EXPECT_TRUE(source->IsEnabled());
    object->SetOn(false);
    object->SetOn(true);
    EXPECT_FALSE(source->IsEnabled());
}

// The phone's sound player is replaced by handlers that note their calls. A file missing from
// `ids` gets 0, the map's default, which counts as a failed registration.
struct QuickSound : Sound {
    std::vector<std::string> registered;
    std::string played;
    std::map<std::string, int> ids{{"a.mp3", 7}, {"b.mp3", 8}};

    void SetUp() override {
        Sound::SetUp();
        phone->On("AudioBypass", "RegisterSoundFile", [this](const PhoneArguments& a) {
            registered.push_back(PhoneText(a[0]));
            return PhoneValue(ids[PhoneText(a[0])]);
        });
        phone->On("AudioBypass", "PlaySound", [this](const PhoneArguments& a) {
            // Cleared at each call, so only the last one is kept. Every argument is followed by a
            // space, hence the space at the end of the expected texts.
            played.clear();
            for (auto& argument : a) played += PhoneText(argument) + " ";
            return PhoneValue(3);
        });
    }
    Ref<BypassAudioManager> Manager(std::vector<std::string> sounds) {
        Ref<Object> object = Object::MakeOff("quick");
        Ref<BypassAudioManager> manager = object->Add<BypassAudioManager>();
        manager->sounds = std::move(sounds);
        object->SetOn(true);
        return manager;
    }
};

TEST_F(QuickSound, SoundsAreRegisteredOnceAndPlayedByName) {
    Ref<BypassAudioManager> manager = Manager({"a", "b", "broken"});
    // A file answered with 0 is tried a second time and then kept with 0: one call each for a and
    // b and two for broken make four.
    EXPECT_EQ(registered, (std::vector<std::string>{"a.mp3", "b.mp3", "broken.mp3", "broken.mp3"}));
    EXPECT_EQ(manager->soundToid, (std::map<std::string, int>{{"a", 7}, {"b", 8}, {"broken", 0}}));
    // The range goes past the three sounds, yet nothing is registered again.
    manager->InitSoundToids(0, 9);
    EXPECT_EQ(registered.size(), 4u);

    Ref<EffectAudioManager> effects = Object::Make("effects")->Add<EffectAudioManager>();
    effects->PlaySound("b", 1);
    EXPECT_EQ(played, "8 0.5 0.5 1 0 1 ");
    played = "";
    effects->PlaySound("unknown", 1);
    // Neither the unknown name before this nor a known one with the sound switched off may reach
    // the phone.
    AudioManager::SoundControl = false;
    effects->PlaySound("b", 1);
    EXPECT_EQ(played, "");

    Ref<BypassAudioSource> source = Object::Make("source")->Add<BypassAudioSource>();
    source->m_audioFile = "a";
    source->m_rate = 3;
    EXPECT_EQ(source->Play(), 3);
    EXPECT_EQ(played, "7 1 1 1 0 2 ");
    // A rate of 3 is cut to 2, both in the field and in the last number sent. The 3 returned by
    // Play is the phone's answer, not the rate.
    EXPECT_EQ(source->m_rate, 2);
    source->m_audioFile = "unknown";
    EXPECT_EQ(source->Play(), 0);
    EXPECT_EQ(errors.back(), "unknown");
}

// The player can be missing in two ways: on another kind of device, and on a phone without the
// AudioBypass part. Playing then gives -1, stopping passes quietly, and nothing is registered.
TEST_F(QuickSound, OtherDevicesHaveNoSuchPlayer) {
    Device::SetKind(DeviceKind::Other);
    Ref<BypassAudioManager> manager = Manager({"a"});
    EXPECT_EQ(manager->PlaySound(7, 1, 1, 1, 0, 1), -1);
    manager->Stop(7);
    Device::SetKind(DeviceKind::Phone);
    phone->Remove("AudioBypass");
    manager = Manager({"a"});
    manager->InitSoundToids(0, -1);
    EXPECT_TRUE(manager->soundToid.empty());
    EXPECT_TRUE(registered.empty());
}

}  // namespace
