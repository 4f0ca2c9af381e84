// Short battle effects through the phone's low-latency player. Elsewhere nothing is registered and nothing
// plays.
#pragma once
#include "engine/content/Assets.h"
#include "engine/net/WebRequest.h"
#include "shell/base/Prelude.h"

namespace engine {
class PhoneClass;
}

class BypassAudioManager : public Component {
public:
    inline static Ref<BypassAudioManager> Instance;
    List<std::string> sounds;              ///< names of the sound files without ending
    std::map<std::string, int> soundToid;  ///< what the player answered; below 1 it failed
    std::map<std::string, ClipPtr> soundtoids;

    /// Registers the sounds from `start` to before `end`; -1: to the end.
    void InitSoundToids(int start, int end);
    int RegisterSoundFile(const std::string& soundFile);
    /// The number of the play request; -1 without a player.
    int PlaySound(int soundId, float leftVolume, float rightVolume, int priority, int loop, float rate);
    void Pause(int soundId);
    void Stop(int soundId);
    void Resume(int soundId);
    void UnregisterSound(int) {}
    void LoadClip(const std::string& fileName);
    void LoadClipByIOS();

private:
    void OnCreated() override;
    Routine LoadClipRoutine(std::string fileName);
    std::shared_ptr<PhoneClass> audioBypassInstance_;
};

/// Plays one registered sound on request.
class BypassAudioSource : public Component {
public:
    std::string m_audioFile;
    float m_volume = 1, m_rate = 1;
    int Play();
};
