// Writes one channel of 16-bit sound, 44,100 samples a second, as a WAV file or, packed without a loss, as a
// FLAC file. Its ending says which.
#pragma once
#include <sndfile.h>

#include <cstdint>
#include <string>
#include <vector>

inline bool WriteSound(const std::string& path, const std::vector<int16_t>& sound) {
    SF_INFO form{};
    form.samplerate = 44100;
    form.channels = 1;
    form.format = SF_FORMAT_PCM_16 | (path.ends_with(".flac") ? SF_FORMAT_FLAC : SF_FORMAT_WAV);
    SNDFILE* const file = sf_open(path.c_str(), SFM_WRITE, &form);
    if (!file) return false;
    double mostPacked = 1;
    sf_command(file, SFC_SET_COMPRESSION_LEVEL, &mostPacked, sizeof mostPacked);
    const auto length = static_cast<sf_count_t>(sound.size());
    const bool isWhole = sf_write_short(file, sound.data(), length) == length;
    return sf_close(file) == 0 && isWhole;
}
