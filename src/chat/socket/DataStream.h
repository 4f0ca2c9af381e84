// Numbers and texts as the socket carries them. Reading and writing share one position.
#pragma once
#include <span>

#include "shell/base/Prelude.h"

namespace KXNet {

struct EndOfStream : std::runtime_error {
    EndOfStream() : std::runtime_error("end of stream") {}
};

enum class SeekOrigin { Begin, Current, End };

class DataStream {
public:
    /// Empty, and grows with what is written.
    explicit DataStream(bool isBigEndian) : mBEMode(isBigEndian) {}
    /// Works in the caller's bytes, which must outlive it, and can't grow.
    DataStream(std::string& buffer, bool isBigEndian) : DataStream(buffer, 0, buffer.size(), isBigEndian) {}
    DataStream(std::string& buffer, size_t index, size_t count, bool isBigEndian);

    void Close() { closed_ = true; }
    void SetBigEndian(bool isBigEndian) { mBEMode = isBigEndian; }
    bool IsBigEndian() const { return mBEMode; }
    int64_t Position() const { return static_cast<int64_t>(position_); }
    void SetPosition(int64_t position) { Seek(position, SeekOrigin::Begin); }
    int64_t Length() const { return static_cast<int64_t>(Bytes().size()); }
    int64_t Seek(int64_t offset, SeekOrigin origin);
    /// All of it, whatever the position.
    std::string ToByteArray() const { return std::string(Bytes()); }

    void WriteByte(uint8_t value) { WriteNumber(value, 1); }
    void WriteUByte(uint8_t value) { WriteByte(value); }
    void WriteSByte(int8_t value) { WriteByte(static_cast<uint8_t>(value)); }
    void WriteUInt16(uint16_t value) { WriteNumber(value, 2); }
    void WriteInt16(int16_t value) { WriteUInt16(static_cast<uint16_t>(value)); }
    void WriteSInt16(int16_t value) { WriteInt16(value); }
    void WriteUInt32(uint32_t value) { WriteNumber(value, 4); }
    void WriteInt32(int32_t value) { WriteUInt32(static_cast<uint32_t>(value)); }
    void WriteSInt32(int32_t value) { WriteInt32(value); }
    void WriteUInt64(uint64_t value) { WriteNumber(value, 8); }
    void WriteInt64(int64_t value) { WriteUInt64(static_cast<uint64_t>(value)); }
    void WriteSInt64(int64_t value) { WriteInt64(value); }
    void WriteFloat(float value);
    // A text too long for its count is cut at a whole character.
    void WriteString8(std::string_view text) { WriteText(text, 1); }
    void WriteString16(std::string_view text) { WriteText(text, 2); }
    void WriteString16ASCIIEncoding(std::string_view text);
    void WriteRaw(std::string_view bytes);
    void WriteRaw(std::string_view bytes, size_t offset, size_t count) {
        WriteRaw(bytes.substr(offset, count));
    }

    // Numbers throw EndOfStream when their bytes are not there; a text takes what there is.
    uint8_t ReadByte() { return static_cast<uint8_t>(ReadNumber(1)); }
    uint8_t ReadUByte() { return ReadByte(); }
    int8_t ReadSByte() { return static_cast<int8_t>(ReadByte()); }
    uint16_t ReadUInt16() { return static_cast<uint16_t>(ReadNumber(2)); }
    int16_t ReadInt16() { return static_cast<int16_t>(ReadUInt16()); }
    int16_t ReadSInt16() { return ReadInt16(); }
    uint32_t ReadUInt32() { return static_cast<uint32_t>(ReadNumber(4)); }
    int32_t ReadInt32() { return static_cast<int32_t>(ReadUInt32()); }
    int32_t ReadSInt32() { return ReadInt32(); }
    uint64_t ReadUInt64() { return ReadNumber(8); }
    int64_t ReadInt64() { return static_cast<int64_t>(ReadUInt64()); }
    int64_t ReadSInt64() { return ReadInt64(); }
    float ReadFloat();
    std::string ReadString8() { return ReadText(ReadByte()); }
    std::string ReadString16() { return ReadText(ReadUInt16()); }

private:
    std::string_view Bytes() const;
    std::string_view Take(size_t most);
    void WriteNumber(uint64_t value, size_t width);
    uint64_t ReadNumber(size_t width);
    void WriteText(std::string_view text, size_t countWidth);
    std::string ReadText(size_t count);

    std::string own_;
    std::optional<std::span<char>> wrapped_;
    size_t position_ = 0;
    bool mBEMode, closed_ = false;
};

/// What can be written to a stream and read from one.
struct IData {
    virtual ~IData() = default;
    virtual void Serialize(DataStream& writer) const = 0;
    virtual void Deserialize(DataStream& reader) = 0;
};

}  // namespace KXNet

/// User ids: decimal digits and nothing else. `value` is left alone when the text is none.
bool ParseUInt64(std::string_view text, uint64_t& value);
