#include "engine/audio/Mixer.h"

#include <SDL_audio.h>
#include <SDL_timer.h>

#include <array>
#include <future>
#include <mutex>

#include "engine/audio/Audio.h"
#include "engine/audio/Limiter.h"
#include "engine/audio/Samples.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/storage/Files.h"

namespace engine {

namespace {

/// What a clip is heard of. An effect's samples stay; a tune's are many, and go with the last voice.
struct Sound {
    std::string file;
    SamplesPtr effect = {};
    std::weak_ptr<const Samples> tune = {};
    std::future<SamplesPtr> coming = {};
};
std::vector<std::shared_ptr<Sound>> unpacking;

struct Voice {
    int number = 0;  ///< 0: free
    float volume = 1;
    bool loop = false, paused = false;
    SamplesPtr samples = {};
    std::shared_ptr<Sound> awaited = {};  ///< while there are none
    size_t at = 0;                        ///< in the samples' values

    bool IsOver() const { return samples && !loop && at == samples->values.size(); }
    /// To `count` samples of both sides.
    void AddTo(float* heard, size_t count, float volumeOfAll) {
        if (!samples || paused) return;
        const float share = Clamp01(volume * volumeOfAll) / 32768;
        const auto& values = samples->values;
        for (; count > 0 && !IsOver(); count--, at += samples->channels) {
            if (at == values.size()) at = 0;
            *heard++ += static_cast<float>(values[at]) * share;
            *heard++ += static_cast<float>(values[at + samples->channels - 1]) * share;
        }
    }
};

/// The device's thread hears them while the game changes them.
struct Voices {
    std::mutex mutex;
    std::array<Voice, 48> all;
    float volume = 1;
    Limiter limiter;
};
Voices& voices = *new Voices();  // the device may outlast the program's own objects

void Mix(void*, Uint8* bytes, int size) {
    auto* heard = reinterpret_cast<float*>(bytes);
    const size_t count = static_cast<size_t>(size) / sizeof(float) / 2;
    std::fill_n(heard, count * 2, 0.0f);
    std::lock_guard lock(voices.mutex);
    for (Voice& voice : voices.all) voice.AddTo(heard, count, voices.volume);
    voices.limiter.Run(heard, static_cast<int>(count));
}

/// Runs `change` with the voice, if it still plays.
template <class F>
void Change(int number, F change) {
    std::lock_guard lock(voices.mutex);
    for (Voice& voice : voices.all)
        if (number != 0 && voice.number == number) change(voice);
}

// ---- The device

bool isOpen = false, isPaused = false;
SDL_AudioDeviceID device = 0;  ///< 0 while there is none to be had
std::string driver;            ///< "": whichever there is
Uint64 triedAt = 0;            ///< milliseconds

bool OpenDevice() {
    triedAt = SDL_GetTicks64();
    if (SDL_AudioInit(driver.empty() ? nullptr : driver.c_str()) != 0) return false;
    SDL_AudioSpec wanted{};
    wanted.freq = Samples::kRate;
    wanted.format = AUDIO_F32SYS;  // as whole numbers, the sum of all voices would be cut off
    wanted.channels = 2;
    wanted.samples = 1024;
    wanted.callback = &Mix;
    device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    if (device == 0) {
        SDL_AudioQuit();
        return false;
    }
    driver = SDL_GetCurrentAudioDriver();
    SDL_PauseAudioDevice(device, isPaused);
    return true;
}

void CloseDevice() {
    if (device == 0) return;
    SDL_CloseAudioDevice(std::exchange(device, 0));
    SDL_AudioQuit();
}

/// A sound server that has ended comes back, and what goes on in circles goes on there. No other driver takes
/// its place: it would keep the card from the next server.
void FollowDevice() {
    constexpr Uint64 kBetweenTries = 2000;
    if (!isOpen || (device != 0 && SDL_GetAudioDeviceStatus(device) != SDL_AUDIO_STOPPED)) return;
    if (device != 0) {
        Log::Info("The sound device is gone");
        CloseDevice();
        std::lock_guard lock(voices.mutex);
        for (Voice& voice : voices.all)
            if (!voice.loop) voice = {};
    }
    if (SDL_GetTicks64() - triedAt >= kBetweenTries && OpenDevice()) Log::Info("There is sound again");
}

// ---- Sounds

/// None while it is unpacked: that takes longer than a frame, so a thread does it.
SamplesPtr SamplesOf(const std::shared_ptr<Sound>& sound) {
    if (!sound->file.ends_with(".flac")) {
        if (!sound->effect) sound->effect = Samples::Read(sound->file);
        return sound->effect;
    }
    if (SamplesPtr known = sound->tune.lock()) return known;
    if (!sound->coming.valid()) {
        sound->coming = std::async(std::launch::async, &Samples::Read, sound->file);
        unpacking.push_back(sound);
    }
    return nullptr;
}

void TakeWhatCame() {
    std::erase_if(unpacking, [](auto& sound) {
        if (sound->coming.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return false;
        const SamplesPtr samples = sound->coming.get();
        sound->tune = samples;
        std::lock_guard lock(voices.mutex);
        for (Voice& voice : voices.all) {
            if (voice.awaited != sound) continue;
            voice.awaited = nullptr;
            voice.samples = samples;
            if (!samples) voice = {};
        }
        return true;
    });
}

[[maybe_unused]] const bool hooked = [] {
    World::OnPhase(World::Phase::End, 0, &TakeWhatCame);
    World::OnPhase(World::Phase::End, 0, &FollowDevice);
    return true;
}();

}  // namespace

bool Audio::Open() {
    if (isOpen) return true;
    driver.clear();
    isOpen = OpenDevice();
    if (!isOpen) Log::Info(std::string("No sound: ") + SDL_GetError());
    return isOpen;
}

void Audio::Close() {
    isOpen = false;
    CloseDevice();
    for (Voice& voice : voices.all) voice = {};
    voices.limiter = {};
    unpacking.clear();  // waits for them
}

void Audio::SetVolume(float all) {
    std::lock_guard lock(voices.mutex);
    voices.volume = all;
}

void Audio::PauseAll(bool paused) {
    isPaused = paused;
    SDL_PauseAudioDevice(device, paused);
}

ClipPtr Audio::Load(const std::string& file) {
    const float length = Samples::LengthOf(file);
    if (length <= 0) return nullptr;
    auto clip = std::make_shared<AudioClip>();
    size_t slash = file.rfind('/'), start = slash == file.npos ? 0 : slash + 1, dot = file.rfind('.');
    clip->name = file.substr(start, dot != file.npos && dot > start ? dot - start : file.npos);
    clip->length = length;
    clip->sound = std::make_shared<Sound>(Sound{file});
    return clip;
}

std::string Audio::SoundFile(const std::string& name) {
    const std::string file = Files::PackageFolder() + "/sounds/" + name;
    return file + (Files::Exists(file + ".flac") ? ".flac" : ".wav");
}

int Mixer::Start(const AudioClip& clip, float volume, bool loop) {
    auto sound = std::static_pointer_cast<Sound>(clip.sound);
    if (!isOpen || !sound || (device == 0 && !loop)) return 0;
    SamplesPtr samples = SamplesOf(sound);
    const bool isComing = sound->coming.valid();
    if (!samples && !isComing) return 0;
    std::lock_guard lock(voices.mutex);
    auto free = std::ranges::find_if(voices.all, [](auto& v) { return v.number == 0 || v.IsOver(); });
    if (free == voices.all.end()) return 0;  // one more would not be heard
    static int last = 0;
    *free = {++last, volume, loop, false, std::move(samples), isComing ? sound : nullptr};
    return last;
}

void Mixer::SetVolume(int voice, float volume) {
    Change(voice, [&](Voice& v) { v.volume = volume; });
}
void Mixer::Pause(int voice) {
    Change(voice, [](Voice& v) { v.paused = true; });
}
void Mixer::Resume(int voice) {
    Change(voice, [](Voice& v) { v.paused = false; });
}
void Mixer::Stop(int voice) {
    Change(voice, [](Voice& v) { v = {}; });
}

}  // namespace engine
