// What a WAV or FLAC file sounds like.
#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

namespace engine {

struct Samples {
    static constexpr int kRate = 44100;  ///< of each channel, in a second

    size_t channels = 1;          ///< or 2
    std::vector<int16_t> values;  ///< of the channels, in turn

    /// None, with an error in the log, when the file is damaged.
    static std::shared_ptr<const Samples> Read(const std::string& file);
    /// Seconds, from the file's head; 0 when it is no such file.
    static float LengthOf(const std::string& file);
};
using SamplesPtr = std::shared_ptr<const Samples>;

}  // namespace engine
