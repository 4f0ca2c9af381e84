#include "engine/audio/Samples.h"

#include <FLAC/stream_decoder.h>
#include <SDL_audio.h>

#include <algorithm>
#include <cstdio>
#include <cstring>

#include "engine/core/Log.h"

namespace engine {

namespace {

/// As a file has it: with any rate, but with at most two channels of 16 bits.
struct Raw : Samples {
    int rate = 0;
    std::string problem;  ///< "" when there is none

    void Fail(std::string why) {
        if (problem.empty()) problem = std::move(why);
    }
    void Convert(SDL_AudioFormat format, int channelsThere, const void* bytes, size_t size) {
        SDL_AudioCVT change;
        channels = static_cast<size_t>(std::clamp(channelsThere, 1, 2));
        if (SDL_BuildAudioCVT(&change, format, static_cast<Uint8>(channelsThere), rate, AUDIO_S16SYS,
                              static_cast<Uint8>(channels), kRate) < 0)
            return Fail(SDL_GetError());
        std::vector<uint8_t> buffer(size * static_cast<size_t>(change.len_mult));
        std::memcpy(buffer.data(), bytes, size);
        change.buf = buffer.data();
        change.len = change.len_cvt = static_cast<int>(size);
        if (change.needed && SDL_ConvertAudio(&change) != 0) return Fail(SDL_GetError());
        values.resize(static_cast<size_t>(change.len_cvt) / sizeof(int16_t));
        std::memcpy(values.data(), buffer.data(), values.size() * sizeof(int16_t));
        rate = kRate;
    }
};

void ReadWav(const std::string& file, Raw& raw) {
    SDL_AudioSpec spec;
    Uint8* bytes = nullptr;
    Uint32 size = 0;
    if (!SDL_LoadWAV(file.c_str(), &spec, &bytes, &size)) return raw.Fail(SDL_GetError());
    raw.rate = spec.freq;
    raw.Convert(spec.format, spec.channels, bytes, size);
    SDL_FreeWAV(bytes);
}

void ReadFlac(const std::string& file, Raw& raw) {
    using Decoder = FLAC__StreamDecoder;
    const std::unique_ptr<Decoder, void (*)(Decoder*)> decoder(FLAC__stream_decoder_new(),
                                                               FLAC__stream_decoder_delete);
    const auto write = [](const Decoder*, const FLAC__Frame* frame, const FLAC__int32* const sides[],
                          void* to) {
        Raw& raw = *static_cast<Raw*>(to);
        raw.rate = static_cast<int>(frame->header.sample_rate);
        raw.channels = std::min(frame->header.channels, 2u);
        const int bits = static_cast<int>(frame->header.bits_per_sample);
        for (uint32_t i = 0; i < frame->header.blocksize; i++)
            for (size_t side = 0; side < raw.channels; side++) {
                const FLAC__int32 value = sides[side][i];
                raw.values.push_back(
                    static_cast<int16_t>(bits > 16 ? value >> (bits - 16) : value << (16 - bits)));
            }
        return FLAC__STREAM_DECODER_WRITE_STATUS_CONTINUE;
    };
    const auto fail = [](const Decoder*, FLAC__StreamDecoderErrorStatus why, void* to) {
        static_cast<Raw*>(to)->Fail(FLAC__StreamDecoderErrorStatusString[why]);
    };
    if (FLAC__stream_decoder_init_file(decoder.get(), file.c_str(), write, nullptr, fail, &raw) !=
            FLAC__STREAM_DECODER_INIT_STATUS_OK ||
        !FLAC__stream_decoder_process_until_end_of_metadata(decoder.get()))
        return raw.Fail("it can't be read");
    const uint64_t length = FLAC__stream_decoder_get_total_samples(decoder.get());
    constexpr uint64_t kMostAtOnce = 600 * Samples::kRate;  // a damaged head may name any length
    raw.values.reserve(std::min(length, kMostAtOnce) * FLAC__stream_decoder_get_channels(decoder.get()));
    if (!FLAC__stream_decoder_process_until_end_of_stream(decoder.get()) ||
        raw.values.size() != length * raw.channels)
        raw.Fail("its end is missing");
    if (raw.rate != Samples::kRate && raw.problem.empty()) {
        const auto values = std::exchange(raw.values, {});
        raw.Convert(AUDIO_S16SYS, static_cast<int>(raw.channels), values.data(),
                    values.size() * sizeof(int16_t));
    }
}

uint32_t Number(const unsigned char* at, int bytes) {
    uint32_t n = 0;
    for (int i = bytes - 1; i >= 0; i--) n = n << 8 | at[i];
    return n;
}

}  // namespace

SamplesPtr Samples::Read(const std::string& file) {
    Raw raw;
    file.ends_with(".flac") ? ReadFlac(file, raw) : ReadWav(file, raw);
    if (raw.values.empty()) raw.Fail("there is no sound in it");
    if (raw.problem.empty()) return std::make_shared<const Samples>(std::move(raw));
    Log::Error("Can't play " + file + ": " + raw.problem);
    return nullptr;
}

float Samples::LengthOf(const std::string& file) {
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

}  // namespace engine
