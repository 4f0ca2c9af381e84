#include "engine/audio/Mixer.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include "engine/audio/Audio.h"
#include "engine/core/Log.h"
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
#define Mix_PlayChannel LATE(mixer, Mix_PlayChannel)
#define Mix_Resume LATE(mixer, Mix_Resume)
#define Mix_Volume LATE(mixer, Mix_Volume)

namespace engine {

namespace {

constexpr int kVoices = 48;

bool isOpen = false;
float volumeOfAll = 1;
int lastVoice = 0;

struct Channel {
    int voice = 0;
    float volume = 1;
    bool paused = false;  ///< itself, whatever the whole does
};
Channel channels[kVoices];

/// The clip's samples, read when they are first heard.
struct Sound {
    std::string file;
    Mix_Chunk* chunk = nullptr;
    int generation = 0;  ///< of the device that the samples were made for
};
int generation = 0;
std::vector<std::weak_ptr<Sound>> loaded;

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

/// Seconds, from the head of a WAV file; 0 when it is none.
float LengthOf(const std::string& file) {
    std::FILE* f = std::fopen(file.c_str(), "rb");
    if (!f) return 0;
    unsigned char head[12], part[24];
    float length = 0;
    uint32_t bytesPerSecond = 0;
    if (std::fread(head, 1, 12, f) == 12 && !std::memcmp(head, "RIFF", 4) &&
        !std::memcmp(head + 8, "WAVE", 4))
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
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0 || Mix_OpenAudio(44100, AUDIO_S16SYS, 2, 1024) != 0) {
        Log::Info(std::string("No sound: ") + SDL_GetError());
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
        return false;
    }
    Mix_AllocateChannels(kVoices);
    generation++;
    isOpen = true;
    return true;
}

void Audio::Close() {
    if (!isOpen) return;
    Mix_HaltChannel(-1);
    for (auto& c : channels) c = {};
    for (auto& weak : loaded)
        if (auto sound = weak.lock()) {
            Mix_FreeChunk(sound->chunk);
            sound->chunk = nullptr;
        }
    loaded.clear();
    isOpen = false;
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
    return Files::PackageFolder() + "/sounds/" + name + ".wav";
}

int Mixer::Start(const AudioClip& clip, float volume, bool loop) {
    auto sound = std::static_pointer_cast<Sound>(clip.sound);
    if (!isOpen || !sound) return 0;
    if (!sound->chunk) {
        sound->chunk = Mix_LoadWAV(sound->file.c_str());
        if (!sound->chunk) {
            Log::Error("Can't play " + sound->file + ": " + SDL_GetError());
            return 0;
        }
        sound->generation = generation;
        loaded.push_back(sound);
    }
    int channel = Mix_PlayChannel(-1, sound->chunk, loop ? -1 : 0);
    if (channel < 0) return 0;  // all voices are busy: one more would not be heard
    channels[channel] = {++lastVoice, volume};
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
    channels[channel].voice = 0;
}

}  // namespace engine
