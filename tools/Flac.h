// Writes one channel of 16-bit sound, 44,100 samples a second, as a FLAC file, which loses nothing.
#pragma once
#include <FLAC/stream_encoder.h>

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

// Widens the samples and passes them to libFLAC in one call; the answer is true only if opening,
// encoding and finishing all succeed.
inline bool WriteFlac(const std::string& file, const std::vector<int16_t>& sound) {
    const std::unique_ptr<FLAC__StreamEncoder, void (*)(FLAC__StreamEncoder*)> encoder(
        FLAC__stream_encoder_new(), FLAC__stream_encoder_delete);
    // libFLAC starts out with two channels, 16 bits and 44,100 samples a second, so only the
    // channels differ. Settings must precede init.
    FLAC__stream_encoder_set_channels(encoder.get(), 1);
    FLAC__stream_encoder_set_compression_level(encoder.get(), 8);
    // The encoder takes 32-bit integers.
    const std::vector<FLAC__int32> samples(sound.begin(), sound.end());
    const FLAC__int32* const channels[] = {samples.data()};
    return FLAC__stream_encoder_init_file(encoder.get(), file.c_str(), nullptr, nullptr) ==
               FLAC__STREAM_ENCODER_INIT_STATUS_OK &&
           FLAC__stream_encoder_process(encoder.get(), channels, static_cast<uint32_t>(samples.size())) &&
           FLAC__stream_encoder_finish(encoder.get());
}
