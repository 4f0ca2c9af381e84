/*
 * Decodes a whole sound file with libsndfile into 16-bit values and has SDL bring them to the
 * common rate and to one or two channels. The length alone comes from the file's head, without
 * decoding.
 */
#include "engine/audio/Samples.h"

#include <SDL_audio.h>
#include <sndfile.h>

#include <algorithm>
#include <span>

#include "engine/core/Log.h"

namespace engine {

namespace {

/// Open for reading, if it can be read.
struct SoundFile {
    // Must stay above `file`: members are set up in this order, and sf_open fills the form in. The
    // other way round, the braces would wipe it again.
    SF_INFO form{};
    std::unique_ptr<SNDFILE, decltype(&sf_close)> file;

    explicit SoundFile(const std::string& path) : file(sf_open(path.c_str(), SFM_READ, &form), sf_close) {}
};

/// All of it, or as much as can be read.
std::vector<int16_t> ValuesOf(const SoundFile& sound) {
    // libsndfile gives floats of -1..1. A full 1.0 would become 32768, one more than 16 bits hold,
    // so it is clamped to 32767, while -1.0 fits as -32768.
    constexpr float kWhole = 32768;
    std::vector<int16_t> values;
    // Room for 16384 values of each channel, since sf_read_float wants a whole multiple of the
    // channels.
    std::vector<float> block(static_cast<size_t>(sound.form.channels) << 14);
    while (const auto read = sf_read_float(sound.file.get(), block.data(), std::ssize(block)))
        for (const float value : std::span(block).first(static_cast<size_t>(read)))
            values.push_back(static_cast<int16_t>(std::clamp(value * kWhole, -kWhole, kWhole - 1)));
    values.shrink_to_fit();
    return values;
}

/// With the rate of all samples, and at most two channels. None when that can't be done.
std::vector<int16_t> Converted(std::vector<int16_t> values, const SF_INFO& form, size_t channels) {
    SDL_AudioCVT change;
    const int needed =
        SDL_BuildAudioCVT(&change, AUDIO_S16SYS, static_cast<Uint8>(form.channels), form.samplerate,
                          AUDIO_S16SYS, static_cast<Uint8>(channels), Samples::kRate);
    if (needed == 0) return values;
    if (needed < 0) return {};
    // SDL converts in place: `len` is the input in bytes, taken before the buffer grows by
    // `len_mult` to hold the widest step on the way. The pointer is taken after that, as growing
    // may move the values. Afterwards `len_cvt` tells the bytes that count, so 4000 of them are
    // 2000 values.
    change.len = static_cast<int>(values.size() * sizeof(int16_t));
    values.resize(values.size() * static_cast<size_t>(change.len_mult));
    change.buf = reinterpret_cast<Uint8*>(values.data());
    if (SDL_ConvertAudio(&change) != 0) return {};
    values.resize(static_cast<size_t>(change.len_cvt) / sizeof(int16_t));
    values.shrink_to_fit();
    return values;
}

}  // namespace

SamplesPtr Samples::Read(const std::string& file) {
    const auto fail = [&](const char* why) {
        Log::Error("Can't play " + file + ": " + why);
        return nullptr;
    };
    const SoundFile sound(file);
    if (!sound.file) return fail(sf_strerror(nullptr));
    std::vector<int16_t> values = ValuesOf(sound);
    if (sf_error(sound.file.get()) != SF_ERR_NO_ERROR) return fail(sf_strerror(sound.file.get()));
    // The head promises this many: 1000 frames of two channels are 2000 values.
    if (values.size() != static_cast<size_t>(sound.form.frames * sound.form.channels))
        return fail("its end is missing");
    auto samples = std::make_shared<Samples>();
    samples->channels = static_cast<size_t>(std::min(sound.form.channels, 2));
    samples->values = Converted(std::move(values), sound.form, samples->channels);
    // Empty after a failed conversion as well as for a file without frames.
    if (samples->values.empty()) return fail("there is no sound in it");
    return samples;
}

float Samples::LengthOf(const std::string& file) {
    const SoundFile sound(file);
    return sound.file ? static_cast<float>(sound.form.frames) / static_cast<float>(sound.form.samplerate) : 0;
}

}  // namespace engine
