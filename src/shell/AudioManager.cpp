/*
 * Plays music, voices and interface sounds on separate channels, and battle effects on a growing
 * pool of sources. Clips are looked up by name, and the two switches are read from the preferences
 * when the manager is created. Music has two channels: while the second is enabled it stands in
 * for the first, and that flag also tells SetMusic which one to start again. Effects reuse a
 * source as soon as its clip has been cleared.
 */
#include "shell/AudioManager.h"

#include "engine/content/Assets.h"
#include "engine/platform/Device.h"
#include "engine/storage/Preferences.h"
#include "shell/BypassAudioManager.h"
#include "shell/base/MDebug.h"

FIELDS(AudioManager, SingleMono<AudioManager>) {
    FIELD(SpeakPlayer);
    FIELD(ButtonPalyer);
    FIELD(BGMusicPalyer);
    FIELD(secondAudio);
    FIELD(Sounds);
}
FIELDS(EffectAudioManager, Component) {}
FIELDS(SoundPause, Component) { FIELD_OPTIONAL(Audio); }
ENUM(AudioName, None, 按钮点击, 返回取消, UI界面, MainBgm2, MainBgm3, MainBgm4, 兹芮界面BGM, 背包卡牌UIBgm,
     PVP准备界面BGM, 战斗准备场景, BOSS出场音效, boss战1, 主界面开场, 冥渊兽战, 卓瑞斐场景);

void AudioManager::OnCreated() {
    // Empty entries are skipped, and of two clips with the same name the first one stays.
    for (ClipPtr& clip : Sounds)
        if (clip) AudioDic.emplace(clip->name, clip);
    // A manager that no scene set up makes its own channels.
    for (Ref<AudioSource>* channel : {&SpeakPlayer, &ButtonPalyer, &BGMusicPalyer, &secondAudio})
        if (!*channel) *channel = Owner().Add<AudioSource>();
    secondAudio->SetEnabled(false);
    // A missing entry counts as on; any text but "True" counts as off.
    SoundControl = Preferences::GetText("SoundControl", "True") == "True";
    MusicControl = Preferences::GetText("MusicControl", "True") == "True";
}

ClipPtr AudioManager::Clip(const std::string& name, bool quiet) const {
    auto found = AudioDic.find(name);
    if (found != AudioDic.end()) return found->second;
    if (Sounds.empty()) return Assets::GetClip(name, quiet);  // no scene set it up: a panel shown alone
    static std::set<std::string> missed;
    // The set remembers names already reported, so each missing sound is logged once and not at
    // every play.
    if (!quiet && !name.empty() && missed.insert(name).second)
        Log::Warning("no scene lists the sound \"" + name + "\"");
    return nullptr;
}

// Writes the same two words that OnCreated compares with.
static void Keep(const char* key, bool on) { Preferences::SetText(key, on ? "True" : "False"); }

void AudioManager::SetSound(bool isOn) {
    MDebug::Log("音效", isOn);
    SoundControl = isOn;
    Keep("SoundControl", isOn);
}

void AudioManager::SetMusic(bool isOn) {
    MDebug::Log("音乐", isOn);
    MusicControl = isOn;
    // Both channels stop, but the second one's enabled flag is left alone. Switching music on
    // again therefore starts the second channel if it was standing in, and otherwise the main one.
    if (!isOn) {
        BGMusicPalyer->Stop();
        secondAudio->Stop();
    } else if (secondAudio->IsEnabled()) {
        if (!secondAudio->IsPlaying()) secondAudio->Play();
    } else if (!BGMusicPalyer->IsPlaying()) {
        BGMusicPalyer->Play();
    }
    Keep("MusicControl", isOn);
}

void AudioManager::StopSpeak() { SpeakPlayer->Stop(); }

void AudioManager::PlayButton(const std::string& audioName) {
    ClipPtr clip = Clip(audioName);
    if (!clip) return;
    ButtonPalyer->SetClip(clip);
    if (SoundControl) ButtonPalyer->Play();
}

void AudioManager::StartMusic(ClipPtr clip) {
    // An unknown tune leaves the current music running.
    if (!clip) return;
    BGMusicPalyer->SetClip(clip);
    secondAudio->Stop();
    secondAudio->SetEnabled(false);
    if (MusicControl) BGMusicPalyer->Play();  // else the clip waits for the switch
}

void AudioManager::PlayMainBGM() {
    const std::string& picked =
        mainBGMList[static_cast<size_t>(Random::Range(0, static_cast<int>(mainBGMList.size())))];
    // It is enough that the playing clip is in the list; it needn't be the picked one. With music
    // switched off nothing plays, so a call lays in a fresh pick for the switch to start.
    if (BGMusicPalyer->IsPlaying() && BGMusicPalyer->clip &&
        std::find(mainBGMList.begin(), mainBGMList.end(), BGMusicPalyer->clip->name) != mainBGMList.end())
        return;
    StartMusic(Clip(picked));
}

void AudioManager::PlayBGM(const std::string& audioName) {
    if (BGMusicPalyer->IsPlaying() && BGMusicPalyer->clip && BGMusicPalyer->clip->name == audioName) return;
    StartMusic(Clip(audioName));
}

void AudioManager::StopBGM() {
    BGMusicPalyer->Stop();
    secondAudio->Stop();
    secondAudio->SetEnabled(false);
}

void AudioManager::PlaySecondBGM(AudioName audioName) {
    ClipPtr clip = Clip(EnumText(audioName));
    if (!clip) return;
    secondAudio->SetClip(clip);
    // Enabled even with music switched off, so that SetMusic starts this channel and not the main
    // one later.
    secondAudio->SetEnabled(true);
    BGMusicPalyer->Pause();
    if (!MusicControl || secondAudio->IsPlaying()) return;  // a different clip has stopped it
    secondAudio->Play();
}

void AudioManager::StopSecondBGM() {
    if (!secondAudio->IsPlaying()) return;
    secondAudio->Stop();
    secondAudio->SetEnabled(false);
    // MusicControl needs no check here: the second channel is started only while it is on, and
    // SetMusic stops it when it goes off.
    BGMusicPalyer->Play();
}

// ---- Effects

void EffectAudioManager::OnFirstFrame() {
    audios = Owner().GetAll<AudioSource>();
    Instance = this;
}

void EffectAudioManager::OnFrame() {
    // An empty clip marks a source as free for PlaySound, so finished ones are cleared every
    // frame.
    for (auto& source : audios)
        if (source && source->clip && !source->IsPlaying()) source->clip = nullptr;
    // Every hundredth frame a pool of 11 or more sheds all its idle sources, not just the surplus:
    // of 12 with 4 playing, 4 remain. The references to removed sources are then dropped from the
    // list.
    if (Time::Frame() % 100 != 0 || audios.size() < 11) return;
    for (auto& source : audios)
        if (source && !source->clip) source->Remove();
    std::erase_if(audios, [](auto& source) { return !source; });
}

// The volume passed in is ignored in favour of fixed values. An id that the player doesn't know
// stays silent.
void EffectAudioManager::PlaySound(const std::string& id, float) {
    Ref<BypassAudioManager> player = BypassAudioManager::Instance;
    if (!Device::IsPhone() || !AudioManager::SoundControl || !player) return;
    auto found = player->soundToid.find(id);
    if (found != player->soundToid.end()) player->PlaySound(found->second, 0.5f, 0.5f, 1, 0, 1);
}

void EffectAudioManager::PlaySound(ClipPtr clip, float volume) {
    // Takes an idle source, or adds one to the pool, so that a new effect doesn't cut off one
    // still playing.
    auto free =
        std::find_if(audios.begin(), audios.end(), [](auto& source) { return source && !source->clip; });
    Ref<AudioSource> source = free != audios.end() ? *free : audios.emplace_back(Owner().Add<AudioSource>());
    source->SetClip(clip);
    source->SetVolume(volume);
    source->Play();
}

void SoundPause::OnShown() {
    // A list filled in the scene is kept; otherwise the object's own sources are collected once.
    // Sources added later aren't picked up.
    if (Audio.empty()) Audio = Owner().GetAll<AudioSource>();
    SetGameAudio();
}
// SetSound doesn't call this, so after a change of the switch these sources follow when the object
// is next shown or someone calls it.
void SoundPause::SetGameAudio() {
    for (auto& source : Audio)
        if (source) source->SetEnabled(AudioManager::SoundControl);
}
