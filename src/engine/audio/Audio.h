// Sound. A machine without sound plays on in silence: sources then only keep time.
#pragma once
#include <string>

#include "engine/content/Assets.h"
#include "engine/core/Component.h"

namespace engine {

struct AudioClip {
    std::string name;
    float length = 0;  ///< seconds
    std::shared_ptr<void> sound;
};

class AudioSource : public Component {
public:
    ClipPtr clip;
    float volume = 1;
    bool loop = false;
    bool playOnShown = false;

    /// A different clip stops a playing source; the same one does not.
    void SetClip(ClipPtr c);
    void SetVolume(float v);
    /// From the beginning. Nothing is heard of a source that is off or has no clip.
    void Play();
    void Stop();
    void Pause();
    void Resume();
    bool IsPlaying() const;  ///< false while paused
    /// Fades over to another clip.
    void CrossFade(ClipPtr next, float seconds);

private:
    void OnShown() override;
    void OnFrame() override;
    void OnHidden() override;
    void OnDestroyed() override;
    double Position() const;
    void SetHeardVolumes();

    int voice_ = 0, fadingVoice_ = 0;  ///< 0: none
    double startedAt_ = 0, pausedAt_ = 0;
    double fadeStart_ = 0;
    float fadeSeconds_ = 0;  ///< 0: no fade is under way
    bool playing_ = false, paused_ = false;
};

/// Short effects with the least delay: registered once, then played by number.
class QuickSounds {
public:
    /// A file, or the plain name of one of the game's sounds with any ending. 0 when it can't be had.
    static int Register(const std::string& file);
    static int Play(int sound, float volume = 1,
                    bool loop = false);  ///< a number for the calls below, 0: none
    static void Pause(int playing);
    static void Resume(int playing);
    static void Stop(int playing);
    static void Release();
};

class Audio {
public:
    static bool Open();  ///< false, and silence, when there is no device
    static void Close();
    static void SetVolume(float all);
    static void PauseAll(bool paused);
    /// A WAV or FLAC file, named after the file. Only its head is read until it is first played. None when it
    /// is no such file.
    static ClipPtr Load(const std::string& file);
    /// Where the game's own sounds lie, as the tool that makes them leaves them.
    static std::string SoundFile(const std::string& name);
};

}  // namespace engine
