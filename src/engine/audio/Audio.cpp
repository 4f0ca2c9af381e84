/*
 * Plays clips through the Mixer and reckons by the real clock how far they have come, so a source
 * that got no voice still runs for the length of its clip. Play takes a voice, the frame calls
 * carry a fade on and stop the source when its time is up, and hiding or destroying it ends both
 * voices. Short effects go past the sources: their clips lie in one list, and the caller keeps the
 * Mixer's number.
 */
#include "engine/audio/Audio.h"

#include "engine/audio/Mixer.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/storage/Files.h"

namespace engine {

FIELDS(AudioSource) {
    FIELD(clip);
    FIELD(volume);
    FIELD(loop);
    FIELD(playOnShown);
    OPERATION(Play);
    OPERATION(Stop);
    OPERATION(Pause);
    OPERATION(Resume);
}

void AudioSource::SetClip(ClipPtr c) {
    if (c == clip) return;
    Stop();
    clip = std::move(c);
}

void AudioSource::SetVolume(float v) {
    volume = v;
    SetHeardVolumes();
}

void AudioSource::Play() {
    Stop();
    if (!clip || !IsOn()) return;
    playing_ = true;
    startedAt_ = Time::RealNow();
    voice_ = Mixer::Start(*clip, volume, loop);
}

void AudioSource::Stop() {
    Mixer::Stop(voice_);
    Mixer::Stop(fadingVoice_);
    voice_ = fadingVoice_ = 0;
    fadeSeconds_ = 0;
    playing_ = paused_ = false;
}

void AudioSource::Pause() {
    if (!IsPlaying()) return;
    paused_ = true;
    pausedAt_ = Time::RealNow();
    Mixer::Pause(voice_);
    Mixer::Stop(fadingVoice_);
}

void AudioSource::Resume() {
    if (!paused_) return;
    paused_ = false;
    // The start moves on by the length of the pause, so that Position leaves it out: started at
    // 10, paused at 12 and resumed at 15 gives 13, and the position is still 2.
    startedAt_ += Time::RealNow() - pausedAt_;
    Mixer::Resume(voice_);
}

double AudioSource::Position() const { return Time::RealNow() - startedAt_; }

bool AudioSource::IsPlaying() const {
    return playing_ && !paused_ && clip && (loop || Position() < static_cast<double>(clip->length));
}

void AudioSource::CrossFade(ClipPtr next, float seconds) {
    if (next == clip && IsPlaying()) return;
    // The old voice is taken out of voice_ first, since Play begins with Stop, which would end it.
    // One still fading out from an earlier change does end there.
    int old = IsPlaying() ? std::exchange(voice_, 0) : 0;
    clip = std::move(next);
    Play();
    if (seconds <= 0 || !playing_) {
        Mixer::Stop(old);
        return;
    }
    fadingVoice_ = old;
    fadeStart_ = Time::RealNow();
    fadeSeconds_ = seconds;
    SetHeardVolumes();
}

void AudioSource::SetHeardVolumes() {
    float share = 1;
    if (fadeSeconds_ > 0) {
        // Half a second into a fade of 2 seconds the share is 0.25: at a volume of 0.8 the old
        // voice gets 0.6 and the new one 0.2.
        share = Clamp01(static_cast<float>(Time::RealNow() - fadeStart_) / fadeSeconds_);
        Mixer::SetVolume(fadingVoice_, volume * (1 - share));
        if (share >= 1) {
            Mixer::Stop(std::exchange(fadingVoice_, 0));
            fadeSeconds_ = 0;
        }
    }
    Mixer::SetVolume(voice_, volume * share);
}

void AudioSource::OnShown() {
    if (playOnShown) Play();
}

void AudioSource::OnFrame() {
    if (!playing_) return;
    if (!paused_ && !IsPlaying())
        Stop();
    else
        SetHeardVolumes();
}

void AudioSource::OnHidden() { Stop(); }
void AudioSource::OnDestroyed() { Stop(); }

// ---- short effects --------------------------------------------------------------------------------

static std::vector<ClipPtr>& QuickClips() {
    static auto* clips = new std::vector<ClipPtr>();
    return *clips;
}

int QuickSounds::Register(const std::string& file) {
    ClipPtr clip = Audio::Load(file);
    if (!clip) clip = Audio::Load(Audio::SoundFile(file.substr(0, file.rfind('.'))));
    if (!clip) {
        Log::Warning("There is no sound " + file);
        return 0;
    }
    // A sound's number is its place plus one, which leaves 0 for none. After Release the numbers
    // start from 1 again.
    QuickClips().push_back(clip);
    return static_cast<int>(QuickClips().size());
}

int QuickSounds::Play(int sound, float volume, bool loop) {
    auto& clips = QuickClips();
    return sound >= 1 && sound <= static_cast<int>(clips.size())
               ? Mixer::Start(*clips[static_cast<size_t>(sound - 1)], volume, loop)
               : 0;
}
void QuickSounds::Pause(int playing) { Mixer::Pause(playing); }
void QuickSounds::Resume(int playing) { Mixer::Resume(playing); }
void QuickSounds::Stop(int playing) { Mixer::Stop(playing); }
void QuickSounds::Release() { QuickClips().clear(); }

}  // namespace engine
