// Zip archives, written byte by byte so that they may also be wrong.
#pragma once
#include <zlib.h>

#include <cstdint>
#include <string>
#include <vector>

// The mode is a Unix one, octal, with the file type in its upper bits: 0100644 is a plain file
// that its owner may write. Another type can be set to make an entry that is no plain file.
struct ZipFile {
    std::string name, bytes;
    uint32_t mode = 0100644;
};

// Lowest byte first, as zip stores its numbers: Little(0x1234, 2) gives 34 12. What does not fit
// into size bytes is cut off.
inline std::string Little(uint64_t value, int size) {
    std::string bytes;
    for (int i = 0; i < size; i++) bytes += static_cast<char>(value >> (8 * i));
    return bytes;
}

/// A zip archive; the files are deflated.
inline std::string Zip(const std::vector<ZipFile>& files) {
    std::string zip, directory;
    for (const ZipFile& f : files) {
        // Room for the worst case, so that the single deflate call with Z_FINISH can end the
        // stream; the resize below cuts it to what was written.
        std::string packed(compressBound(f.bytes.size()) + 16, '\0');
        z_stream stream{};
        // Negative window bits give bare deflate data without zlib's header and checksum, as a zip
        // entry wants it.
        deflateInit2(&stream, 9, Z_DEFLATED, -MAX_WBITS, 8, Z_DEFAULT_STRATEGY);
        stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(f.bytes.data()));
        stream.avail_in = static_cast<uInt>(f.bytes.size());
        stream.next_out = reinterpret_cast<Bytef*>(packed.data());
        stream.avail_out = static_cast<uInt>(packed.size());
        deflate(&stream, Z_FINISH);
        packed.resize(stream.total_out);
        deflateEnd(&stream);
        auto crc = static_cast<uint32_t>(
            crc32(0, reinterpret_cast<const Bytef*>(f.bytes.data()), static_cast<uInt>(f.bytes.size())));
        // The 24 bytes that the local header and the directory entry have in common, from the
        // flags to the length of the extra field.
        std::string facts = Little(0, 2) + Little(8, 2) + Little(0, 4) + Little(crc, 4) +
                            Little(static_cast<uint32_t>(packed.size()), 4) +
                            Little(static_cast<uint32_t>(f.bytes.size()), 4) +
                            Little(static_cast<uint32_t>(f.name.size()), 2) + Little(0, 2);
        // Must come before the entry is added to zip, since zip.size() is the offset of its local
        // header. The 3 names Unix as the maker, so the upper half of the attributes is read as
        // the mode.
        directory += "PK\1\2" + Little(3 << 8 | 20, 2) + Little(20, 2) + facts + Little(0, 6) +
                     Little(f.mode << 16, 4) + Little(static_cast<uint32_t>(zip.size()), 4) + f.name;
        zip += "PK\3\4" + Little(20, 2) + facts + f.name + packed;
    }
    auto count = static_cast<uint32_t>(files.size());
    return zip + directory + "PK\5\6" + Little(0, 4) + Little(count, 2) + Little(count, 2) +
           Little(static_cast<uint32_t>(directory.size()), 4) + Little(static_cast<uint32_t>(zip.size()), 4) +
           Little(0, 2);
}
