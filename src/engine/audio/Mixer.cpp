#include "engine/audio/Mixer.h"

#include <SDL.h>
#include <SDL_mixer.h>
#include <future>

#include "engine/audio/Audio.h"
#include "engine/audio/Limiter.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/platform/LateLibrary.h"
#include "engine/storage/Files.h"

static constinit engine::LateLibrary mixer("libSDL2_mixer-2.0.so.0");
#define Mix_AllocateChannels LATE(mixer, Mix_AllocateChannels)
#define Mix_CloseAudio LATE(mixer, Mix_CloseAudio)
#define Mix_FreeChunk LATE(mixer, Mix_FreeChunk)
#define Mix_HaltChannel LATE(mixer, Mix_HaltChannel)
#define Mix_LoadWAV LATE(mixer, Mix_LoadWAV)
#define Mix_OpenAudio LATE(mixer, Mix_OpenAudio)
#define Mix_Pause LATE(mixer, Mix_Pause)
#define Mix_Paused LATE(mixer, Mix_Paused)
#define Mix_PlayChannel LATE(mixer, Mix_PlayChannel)
#define Mix_QuerySpec LATE(mixer, Mix_QuerySpec)
#define Mix_Resume LATE(mixer, Mix_Resume)
#define Mix_SetPostMix LATE(mixer, Mix_SetPostMix)
#define Mix_Volume LATE(mixer, Mix_Volume)

namespace engine {

namespace {

constexpr int kVoices = 48;

bool isOpen = false;
Limiter limiter;  ///< the sound thread's while the device is open
float volumeOfAll = 1;
int lastVoice = 0;

/// The clip's samples, read when they are first heard.
struct Sound {
    std::string file;
    Mix_Chunk* chunk = nullptr;
    int generation = 0;  ///< of the device that the samples were made for
    std::future<Mix_Chunk*> coming = {};
};
int generation = 0;
std::vector<std::weak_ptr<Sound>> loaded;
std::vector<std::shared_ptr<Sound>> unpacking;

struct Channel {
    int voice = 0;
    float volume = 1;
    bool paused = false;  ///< itself, whatever the whole does
    bool loop = false;
    std::shared_ptr<Sound> awaited = {};  ///< silence is played until it is there
};
Channel channels[kVoices];

Mix_Chunk* Read(const std::string& file) {
    SDL_ClearError();
    Mix_Chunk* chunk = Mix_LoadWAV(file.c_str());
    const std::string error = SDL_GetError();
    if (chunk && error.empty()) return chunk;
    Log::Error("Can't play " + file + ": " + error);
    if (chunk) Mix_FreeChunk(chunk);  // a damaged tune: the library reads on behind the gap
    return nullptr;
}

/// Unpacking a tune takes longer than a frame, so a thread does it.
void Fetch(const std::shared_ptr<Sound>& sound) {
    sound->generation = generation;
    loaded.push_back(sound);
    if (!sound->file.ends_with(".flac")) {
        sound->chunk = Read(sound->file);
        return;
    }
    sound->coming = std::async(std::launch::async, [file = sound->file] {
        static std::mutex oneByOne;  // the library gets its decoder ready with the first
        std::lock_guard lock(oneByOne);
        Mix_Chunk* chunk = Read(file);
        SDL_TLSCleanup();  // of this thread's error text
        return chunk;
    });
    unpacking.push_back(sound);
}

int ChannelOf(int voice) {
    if (voice != 0 && isOpen)
        for (int i = 0; i < kVoices; i++)
            if (channels[i].voice == voice) return i;
    return -1;
}

void Apply(int channel) {
    Mix_Volume(channel, static_cast<int>(Clamp01(channels[channel].volume * volumeOfAll) * MIX_MAX_VOLUME));
}

uint32_t Number(const unsigned char* at, int bytes) {
    uint32_t n = 0;
    for (int i = bytes - 1; i >= 0; i--) n = n << 8 | at[i];
    return n;
}

void PlayWhatCame() {
    std::erase_if(unpacking, [](auto& sound) {
        if (sound->coming.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return false;
        sound->chunk = sound->coming.get();
        return true;
    });
    for (int i = 0; isOpen && i < kVoices; i++) {
        Channel& channel = channels[i];
        if (!channel.awaited || channel.awaited->coming.valid() || Mix_Paused(i)) continue;
        const auto sound = std::exchange(channel.awaited, nullptr);
        if (sound->chunk)
            Mix_PlayChannel(i, sound->chunk, channel.loop ? -1 : 0);
        else
            Mixer::Stop(channel.voice);
    }
}
[[maybe_unused]] const bool hooked = (World::OnPhase(World::Phase::End, 0, &PlayWhatCame), true);

/// Seconds, from the head of a WAV or FLAC file; 0 when it is none.
float LengthOf(const std::string& file) {
    std::FILE* f = std::fopen(file.c_str(), "rb");
    if (!f) return 0;
    unsigned char head[12], part[24];
    float length = 0;
    uint32_t bytesPerSecond = 0;
    const bool isLongEnough = std::fread(head, 1, 12, f) == 12;
    if (isLongEnough && !std::memcmp(head, "fLaC", 4) && std::fread(part, 1, 14, f) == 14) {
        uint64_t format = 0;  // 20 bits: samples a second, 8: their kind, 36: how many
        for (int i = 6; i < 14; i++) format = format << 8 | part[i];
        if (format >> 44)
            length = static_cast<float>(format & 0xFFFFFFFFF) / static_cast<float>(format >> 44);
    } else if (isLongEnough && !std::memcmp(head, "RIFF", 4) && !std::memcmp(head + 8, "WAVE", 4)) {
        while (length == 0 && std::fread(part, 1, 8, f) == 8) {
            uint32_t size = Number(part + 4, 4);
            if (!std::memcmp(part, "fmt ", 4) && size >= 16) {
                if (std::fread(part, 1, 16, f) != 16) break;
                bytesPerSecond = Number(part + 8, 4);
                size -= 16;
            } else if (!std::memcmp(part, "data", 4)) {
                length = bytesPerSecond ? static_cast<float>(size) / static_cast<float>(bytesPerSecond) : 0;
                break;
            }
            if (std::fseek(f, static_cast<long>(size + (size & 1)), SEEK_CUR) != 0) break;
        }
    }
    std::fclose(f);
    return length;
}

}  // namespace

bool Audio::Open() {
    if (isOpen) return true;
    if (!mixer.IsThere()) {
        Log::Info(std::string("No sound: ") + dlerror());
        return false;
    }
    // As whole numbers, the sum of all voices would be cut off before the limiter sees it.
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0 || Mix_OpenAudio(44100, AUDIO_F32SYS, 2, 1024) != 0) {
        Log::Info(std::string("No sound: ") + SDL_GetError());
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
        return false;
    }
    int channelCount = 2;
    Mix_QuerySpec(nullptr, nullptr, &channelCount);
    limiter = Limiter(channelCount);
    Mix_SetPostMix(
        [](void*, uint8_t* sound, int bytes) {
            limiter.Run(reinterpret_cast<float*>(sound),
                        bytes / static_cast<int>(sizeof(float)) / limiter.Channels());
        },
        nullptr);
    Mix_AllocateChannels(kVoices);
    generation++;
    isOpen = true;
    return true;
}

void Audio::Close() {
    if (!isOpen) return;
    Mix_HaltChannel(-1);
    for (auto& c : channels) c = {};
    for (auto& sound : unpacking) sound->chunk = sound->coming.get();
    unpacking.clear();
    for (auto& weak : loaded)
        if (auto sound = weak.lock()) Mix_FreeChunk(std::exchange(sound->chunk, nullptr));
    loaded.clear();
    isOpen = false;
    Mix_SetPostMix(nullptr, nullptr);  // it would outlast the device, and hear the next one too early
    Mix_CloseAudio();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

void Audio::SetVolume(float all) {
    volumeOfAll = all;
    for (int i = 0; isOpen && i < kVoices; i++) Apply(i);
}

void Audio::PauseAll(bool paused) {
    for (int i = 0; isOpen && i < kVoices; i++) {
        if (paused)
            Mix_Pause(i);
        else if (!channels[i].paused)
            Mix_Resume(i);
    }
}

ClipPtr Audio::Load(const std::string& file) {
    float length = LengthOf(file);
    if (length <= 0) return nullptr;
    auto sound = std::shared_ptr<Sound>(new Sound{file}, [](Sound* s) {
        if (s->chunk && isOpen && s->generation == generation) Mix_FreeChunk(s->chunk);
        delete s;
    });
    auto clip = std::make_shared<AudioClip>();
    size_t slash = file.rfind('/'), start = slash == file.npos ? 0 : slash + 1, dot = file.rfind('.');
    clip->name = file.substr(start, dot != file.npos && dot > start ? dot - start : file.npos);
    clip->length = length;
    clip->sound = sound;
    return clip;
}

std::string Audio::SoundFile(const std::string& name) {
    const std::string file = Files::PackageFolder() + "/sounds/" + name;
    return file + (Files::Exists(file + ".flac") ? ".flac" : ".wav");
}

int Mixer::Start(const AudioClip& clip, float volume, bool loop) {
    auto sound = std::static_pointer_cast<Sound>(clip.sound);
    if (!isOpen || !sound) return 0;
    if (!sound->chunk && !sound->coming.valid()) Fetch(sound);
    const bool isComing = sound->coming.valid();
    if (!isComing && !sound->chunk) return 0;
    static uint8_t silence[4096];
    static Mix_Chunk nothing{0, silence, sizeof silence, 0};
    int channel = Mix_PlayChannel(-1, isComing ? &nothing : sound->chunk, loop || isComing ? -1 : 0);
    if (channel < 0) return 0;  // all voices are busy: one more would not be heard
    channels[channel] = {++lastVoice, volume, false, loop, isComing ? sound : nullptr};
    Apply(channel);
    return lastVoice;
}

void Mixer::SetVolume(int voice, float volume) {
    int channel = ChannelOf(voice);
    if (channel < 0 || channels[channel].volume == volume) return;
    channels[channel].volume = volume;
    Apply(channel);
}
void Mixer::Pause(int voice) {
    int channel = ChannelOf(voice);
    if (channel < 0) return;
    channels[channel].paused = true;
    Mix_Pause(channel);
}
void Mixer::Resume(int voice) {
    int channel = ChannelOf(voice);
    if (channel < 0) return;
    channels[channel].paused = false;
    Mix_Resume(channel);
}
void Mixer::Stop(int voice) {
    int channel = ChannelOf(voice);
    if (channel < 0) return;
    Mix_HaltChannel(channel);
    channels[channel] = {};
}

}  // namespace engine
