/*
 * Unwraps and wraps one text: a fixed start, the length, the bytes and an end mark.
 */
#include "data/base/ObjectStream.h"

#include <stdexcept>

namespace {

// Stream header (root 1, header -1, version 1.0), then the record of text 1.
constexpr std::string_view kStart("\0\1\0\0\0\xff\xff\xff\xff\1\0\0\0\0\0\0\0\6\1\0\0\0", 22);
constexpr char kEnd = 11;

}  // namespace

std::string_view ReadTextStream(std::string_view bytes) {
    if (bytes.substr(0, kStart.size()) != kStart) throw std::runtime_error("the file holds no text");
    size_t at = kStart.size(), length = 0;
    for (int shift = 0;; shift += 7) {
        if (at == bytes.size() || shift > 28) throw std::runtime_error("the file's text has no length");
        auto byte = static_cast<unsigned char>(bytes[at++]);
        // Seven bits per byte, lowest first: 0xAC 0x02 is 0x2C + (2 << 7) = 300.
        length |= static_cast<size_t>(byte & 0x7f) << shift;
        if (byte < 0x80) break;
    }
    // `>=` leaves room for the end mark, and subtracting keeps a huge length from overflowing.
    if (length >= bytes.size() - at || bytes[at + length] != kEnd)
        throw std::runtime_error("the file is cut short");
    return bytes.substr(at, length);
}

std::string WriteTextStream(std::string_view text) {
    std::string bytes(kStart);
    size_t length = text.size();
    for (; length >= 0x80; length >>= 7) bytes += static_cast<char>(length | 0x80);
    bytes += static_cast<char>(length);
    bytes += text;
    bytes += kEnd;
    return bytes;
}
