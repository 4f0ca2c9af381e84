// Music, voices and the sounds of the interface, and the player's two switches for them.
// More of its source: heroes/HeroVoices.cpp.
#pragma once
#include "engine/audio/Audio.h"
#include "shell/base/AudioName.h"
#include "shell/base/SingleMono.h"

class AudioManager : public SingleMono<AudioManager> {
public:
    Ref<AudioSource> SpeakPlayer, ButtonPalyer, BGMusicPalyer;
    List<ClipPtr> Sounds;  ///< every named clip; the first six are the battle music
    std::map<std::string, ClipPtr> AudioDic;
    inline static bool SoundControl = true;  ///< voices, interface and effects
    inline static bool MusicControl = true;
    List<std::string> mainBGMList{"UI界面", "MainBgm2", "MainBgm3", "MainBgm4"};
    Ref<AudioSource> secondAudio;  ///< takes the music's place for a while; on only meanwhile

    void SetSound(bool isOn);
    void SetMusic(bool isOn);
    /// A voice line: a hero's name with its four-digit id.
    void PlaySpeak(const std::string& audioName);
    void PlaySpeak(AudioName audioName) { PlaySpeak(EnumText(audioName)); }
    void StopSpeak();
    void PlayButton(const std::string& audioName);
    void PlayButton(AudioName audioName) { PlayButton(EnumText(audioName)); }
    /// One of the hub's tunes by chance; one that is playing goes on.
    void PlayMainBGM();
    void PlayBGM(const std::string& audioName);
    void PlayBGM(AudioName audioName) { PlayBGM(EnumText(audioName)); }
    void StopBGM();
    void PlaySecondBGM(AudioName audioName);
    void StopSecondBGM();

private:
    void OnCreated() override;
    ClipPtr Clip(const std::string& name, bool quiet = false) const;
    void StartMusic(ClipPtr clip);
};

/// Effects of battles.
class EffectAudioManager : public Component {
public:
    inline static Ref<EffectAudioManager> Instance;
    List<Ref<AudioSource>> audios;
    /// A sound of the low-latency player; phones only.
    void PlaySound(const std::string& id, float v);
    void PlaySound(ClipPtr clip, float volume);

private:
    void OnFirstFrame() override;
    void OnFrame() override;
};

/// On objects with sources of their own: the sound switch rules over them.
class SoundPause : public Component {
public:
    List<Ref<AudioSource>> Audio;
    void SetGameAudio();

private:
    void OnShown() override;
};
