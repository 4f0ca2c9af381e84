#include "sdk/LUtil.h"

#include <lzma.h>
#include <zlib.h>

#include <pugixml.hpp>

#include "engine/storage/Files.h"

namespace {

/// No saved game comes near it; it keeps a made-up archive from filling the memory.
constexpr size_t kLargest = size_t{128} << 20;
constexpr size_t kAloneHeader = 13;

uint32_t Number(std::string_view bytes, size_t at, int size) {
    uint32_t value = 0;
    for (int i = 0; i < size; i++) value |= uint32_t{static_cast<unsigned char>(bytes[at + i])} << (8 * i);
    return value;
}

struct ZipEntry {
    std::string name;
    uint32_t method, crc, packed, size, header;
};

/// The files in the archive's directory; false when it is damaged or names something that must not be
/// written.
bool ReadDirectory(std::string_view zip, List<ZipEntry>& entries) {
    constexpr size_t kEndSize = 22;
    if (zip.size() < kEndSize) return false;
    size_t end = zip.rfind("PK\5\6", zip.size() - kEndSize);
    if (end == std::string_view::npos) return false;
    uint32_t count = Number(zip, end + 10, 2);
    size_t at = Number(zip, end + 16, 4);
    for (uint32_t i = 0; i < count; i++) {
        if (at + 46 > zip.size() || zip.substr(at, 4) != "PK\1\2") return false;
        uint32_t nameSize = Number(zip, at + 28, 2);
        size_t next = at + 46 + nameSize + Number(zip, at + 30, 2) + Number(zip, at + 32, 2);
        if (next > zip.size()) return false;
        ZipEntry entry{std::string(zip.substr(at + 46, nameSize)),
                       Number(zip, at + 10, 2),
                       Number(zip, at + 16, 4),
                       Number(zip, at + 20, 4),
                       Number(zip, at + 24, 4),
                       Number(zip, at + 42, 4)};
        bool encrypted = Number(zip, at + 8, 2) & 1;
        uint32_t madeOn = Number(zip, at + 4, 2) >> 8;
        uint32_t fileKind = madeOn == 3 ? Number(zip, at + 40, 2) & 0170000 : 0;  // 3: with Unix file modes
        if (encrypted || fileKind == 0120000) return false;
        at = next;
        if (entry.name.ends_with("/")) continue;
        // Archives hold files without folders.
        if (!Files::IsPlainName(entry.name) ||
            entry.name.find_first_of(std::string("\\:\0", 3)) != std::string::npos)
            return false;
        entries.push_back(std::move(entry));
    }
    return true;
}

bool Unpack(std::string_view zip, const ZipEntry& entry, std::string& bytes) {
    if (size_t{entry.header} + 30 > zip.size() || zip.substr(entry.header, 4) != "PK\3\4") return false;
    size_t start =
        size_t{entry.header} + 30 + Number(zip, entry.header + 26, 2) + Number(zip, entry.header + 28, 2);
    if (start + entry.packed > zip.size() || entry.size > kLargest) return false;
    std::string_view packed = zip.substr(start, entry.packed);
    if (entry.method == 0) {
        bytes = packed;
    } else if (entry.method == Z_DEFLATED) {
        bytes.resize(entry.size);
        z_stream stream{};
        if (inflateInit2(&stream, -MAX_WBITS) != Z_OK) return false;
        stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(packed.data()));
        stream.avail_in = static_cast<uInt>(packed.size());
        stream.next_out = reinterpret_cast<Bytef*>(bytes.data());
        stream.avail_out = static_cast<uInt>(bytes.size());
        int result = inflate(&stream, Z_FINISH);
        inflateEnd(&stream);
        if (result != Z_STREAM_END || stream.total_out != entry.size) return false;
    } else {
        return false;
    }
    return bytes.size() == entry.size && crc32(0, reinterpret_cast<const Bytef*>(bytes.data()),
                                               static_cast<uInt>(bytes.size())) == entry.crc;
}

}  // namespace

bool LUtil::Compress(const std::string& from, const std::string& to) {
    std::string bytes;
    if (!Files::Read(from, bytes)) return false;
    lzma_options_lzma options;
    if (lzma_lzma_preset(&options, LZMA_PRESET_DEFAULT)) return false;
    // The library's own writer leaves the length out; readers of this form need it.
    options.ext_flags = 0;
    lzma_set_ext_size(options, bytes.size());
    lzma_filter filters[] = {{LZMA_FILTER_LZMA1EXT, &options}, {LZMA_VLI_UNKNOWN, nullptr}};

    std::string packed(kAloneHeader + lzma_stream_buffer_bound(bytes.size()), '\0');
    auto* out = reinterpret_cast<uint8_t*>(packed.data());
    if (lzma_properties_encode(&filters[0], out) != LZMA_OK) return false;
    for (int i = 0; i < 8; i++) out[5 + i] = static_cast<uint8_t>(uint64_t{bytes.size()} >> (8 * i));
    size_t end = kAloneHeader;
    if (lzma_raw_buffer_encode(filters, nullptr, reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size(),
                               out, &end, packed.size()) != LZMA_OK)
        return false;
    return Files::Write(to, std::string_view(packed).substr(0, end));
}

bool LUtil::Decompress(const std::string& from, const std::string& to) {
    std::string packed;
    if (!Files::Read(from, packed)) return false;
    lzma_stream stream = LZMA_STREAM_INIT;
    if (lzma_alone_decoder(&stream, kLargest) != LZMA_OK) return false;
    stream.next_in = reinterpret_cast<const uint8_t*>(packed.data());
    stream.avail_in = packed.size();
    std::string bytes;
    uint8_t piece[65536];
    lzma_ret result = LZMA_OK;
    while (result == LZMA_OK && bytes.size() <= kLargest) {
        stream.next_out = piece;
        stream.avail_out = sizeof piece;
        result = lzma_code(&stream, LZMA_FINISH);
        bytes.append(reinterpret_cast<char*>(piece), sizeof piece - stream.avail_out);
    }
    lzma_end(&stream);
    return result == LZMA_STREAM_END && Files::Write(to, bytes);
}

List<FileItem> LUtil::unZipFile(const std::string& path, const std::string& folder, bool& failed) {
    failed = false;
    std::string zip;
    if (!Files::Read(path, zip) || !zip.starts_with("PK\3\4")) return {};
    failed = true;
    List<ZipEntry> entries;
    if (!ReadDirectory(zip, entries)) return {};
    List<std::string> contents(entries.size());
    size_t all = 0;
    for (size_t i = 0; i < entries.size(); i++) {
        if (!Unpack(zip, entries[i], contents[i]) || (all += contents[i].size()) > kLargest) return {};
    }
    List<FileItem> files;
    Files::MakeFolder(folder);
    for (size_t i = 0; i < entries.size(); i++) {
        std::string target = folder + "/" + entries[i].name;
        if (!Files::Write(target, contents[i])) return {};
        // Other files may come along; the save is the XML one.
        bool isArchive = entries.size() == 1 || entries[i].name.ends_with(".xml");
        files.push_back({entries[i].name, target, static_cast<int64_t>(contents[i].size()), isArchive});
    }
    failed = files.empty();
    return files;
}

bool LUtil::IsXmlDocument(const std::string& text) {
    pugi::xml_document document;
    return document.load_buffer(text.data(), text.size()) && document.document_element();
}
