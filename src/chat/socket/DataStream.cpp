/*
 * Moves numbers and texts between C++ values and a run of bytes that is either the stream's own or
 * the caller's. Writes all end in WriteRaw and reads in Take, and both move the one position.
 * Bytes gives the run in use and throws once the stream is closed, which stops reading, writing
 * and seeking alike.
 */
#include "chat/socket/DataStream.h"

#include <bit>
#include "engine/core/Digits.h"

bool ParseUInt64(std::string_view text, uint64_t& value) { return ParseDigits(Trim(text), value); }

namespace KXNet {

DataStream::DataStream(std::string& buffer, size_t index, size_t count, bool isBigEndian)
    : mBEMode(isBigEndian) {
    // Subtracting after the first test can't wrap round, where index + count could.
    if (index > buffer.size() || count > buffer.size() - index) throw EndOfStream();
    wrapped_ = std::span(buffer).subspan(index, count);
}

std::string_view DataStream::Bytes() const {
    if (closed_) throw std::logic_error("the stream is closed");
    return wrapped_ ? std::string_view(wrapped_->data(), wrapped_->size()) : own_;
}

int64_t DataStream::Seek(int64_t offset, SeekOrigin origin) {
    const int64_t length = Length();
    const int64_t place = offset + (origin == SeekOrigin::Begin ? 0
                                    : origin == SeekOrigin::End ? length
                                                                : Position());
    if (place < 0) throw std::out_of_range("a place before the stream's start");
    // A place past the end is allowed: reads there find nothing, and a write to a growing stream
    // fills the gap with zero bytes.
    position_ = static_cast<size_t>(place);
    return place;
}

void DataStream::WriteRaw(std::string_view bytes) {
    const size_t end = position_ + bytes.size();
    if (end > Bytes().size()) {
        if (wrapped_) throw std::length_error("the stream can't grow");
        own_.resize(end);
    }
    bytes.copy((wrapped_ ? wrapped_->data() : own_.data()) + position_, bytes.size());
    position_ = end;
}

std::string_view DataStream::Take(size_t most) {
    // substr throws when its start lies past the end, so the position is capped first.
    std::string_view taken = Bytes().substr(std::min(position_, Bytes().size()), most);
    position_ += taken.size();
    return taken;
}

void DataStream::WriteNumber(uint64_t value, size_t width) {
    char bytes[8];
    // Big-endian 0x1234 in two bytes is 12 34, little-endian 34 12.
    for (size_t i = 0; i < width; i++) bytes[mBEMode ? width - 1 - i : i] = static_cast<char>(value >> 8 * i);
    WriteRaw({bytes, width});
}

uint64_t DataStream::ReadNumber(size_t width) {
    std::string_view bytes = Take(width);
    if (bytes.size() < width) throw EndOfStream();
    uint64_t value = 0;
    for (size_t i = 0; i < width; i++)
        value = value << 8 | static_cast<uint8_t>(bytes[mBEMode ? i : width - 1 - i]);
    return value;
}

void DataStream::WriteFloat(float value) { WriteUInt32(std::bit_cast<uint32_t>(value)); }
float DataStream::ReadFloat() { return std::bit_cast<float>(ReadUInt32()); }

void DataStream::WriteText(std::string_view text, size_t countWidth) {
    // One byte counts to 255, two to 65535. With 254 letters and an "é" of two bytes, the count
    // starts at 255, finds the second byte of "é" left out and steps back to 254.
    size_t count = std::min(text.size(), (size_t{1} << 8 * countWidth) - 1);
    auto continues = [](char byte) { return (byte & 0xC0) == 0x80; };
    while (count > 0 && count < text.size() && continues(text[count])) count--;
    WriteNumber(count, countWidth);
    WriteRaw(text.substr(0, count));
}

void DataStream::WriteString16ASCIIEncoding(std::string_view text) {
    std::string ascii;
    // Each UTF-16 unit beyond ASCII gives one '?', so a character that needs a surrogate pair
    // becomes two.
    for (char16_t unit : ToUtf16(text)) ascii += unit < 0x80 ? static_cast<char>(unit) : '?';
    WriteString16(ascii);
}

std::string DataStream::ReadText(size_t count) {
    std::string_view bytes = Take(count);
    std::string text;
    for (size_t at = 0; at < bytes.size();) AppendUtf8(text, NextCodePoint(bytes, at));
    return text;
}

}  // namespace KXNet
