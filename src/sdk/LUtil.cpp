#include "sdk/LUtil.h"

#include <lzma.h>
#include <minizip/unzip.h>
#include <sys/stat.h>

#include <climits>
#include <pugixml.hpp>

#include "engine/storage/Files.h"

namespace {

/// No saved game comes near it; it keeps a made-up archive from filling the memory.
constexpr size_t kLargest = size_t{128} << 20;
constexpr size_t kAloneHeader = 13;

struct Unpacked {
    std::string name, bytes;
};

/// Archives hold plain files without folders, and without a password.
bool MayBeWritten(const std::string& name, const unz_file_info64& info) {
    constexpr unsigned kMadeOnUnix = 3, kEncrypted = 1;
    const bool isLink = info.version >> 8 == kMadeOnUnix && S_ISLNK(info.external_fa >> 16);
    if (isLink || (info.flag & kEncrypted)) return false;
    return name.ends_with('/') || (Files::IsPlainName(name) &&
                                   name.find_first_of(std::string_view("\\:\0", 3)) == std::string::npos);
}

/// Whether the entry at which the archive stands is as long as it says, and has its check sum.
bool ReadEntry(unzFile zip, size_t size, std::string& bytes) {
    if (unzOpenCurrentFile(zip) != UNZ_OK) return false;
    char piece[65536];
    for (int got; (got = unzReadCurrentFile(zip, piece, sizeof piece)) > 0;)
        bytes.append(piece, static_cast<size_t>(got));
    return unzCloseCurrentFile(zip) == UNZ_OK && bytes.size() == size;
}

/// All files; none when the archive is damaged, too large, or names something that must not be written.
List<Unpacked> ReadZip(const std::string& path) {
    const std::unique_ptr<void, decltype(&unzClose)> zip(unzOpen64(path.c_str()), unzClose);
    unz_global_info64 whole;
    if (!zip || unzGetGlobalInfo64(zip.get(), &whole) != UNZ_OK) return {};
    List<Unpacked> files;
    size_t room = kLargest;
    for (ZPOS64_T entry = 0; entry < whole.number_entry; entry++) {
        unz_file_info64 info;
        char letters[NAME_MAX];
        if ((entry == 0 ? unzGoToFirstFile : unzGoToNextFile)(zip.get()) != UNZ_OK ||
            unzGetCurrentFileInfo64(zip.get(), &info, letters, sizeof letters, nullptr, 0, nullptr, 0) !=
                UNZ_OK ||
            info.size_filename > sizeof letters || info.uncompressed_size > room)
            return {};
        Unpacked file{std::string(letters, info.size_filename)};
        if (!MayBeWritten(file.name, info)) return {};
        if (file.name.ends_with('/')) continue;
        if (!ReadEntry(zip.get(), info.uncompressed_size, file.bytes)) return {};
        room -= file.bytes.size();
        files.push_back(std::move(file));
    }
    return files;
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
    // The header names the usual dictionary. The writer takes eleven times its size, and needs none larger
    // than the text.
    options.dict_size =
        static_cast<uint32_t>(std::clamp<size_t>(bytes.size(), LZMA_DICT_SIZE_MIN, options.dict_size));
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
    const List<Unpacked> entries = ReadZip(path);
    if (entries.empty()) return {};
    List<FileItem> files;
    Files::MakeFolder(folder);
    for (const auto& [name, bytes] : entries) {
        std::string target = folder + "/" + name;
        if (!Files::Write(target, bytes)) return {};
        // Other files may come along; the save is the XML one.
        bool isArchive = entries.size() == 1 || name.ends_with(".xml");
        files.push_back({name, target, static_cast<int64_t>(bytes.size()), isArchive});
    }
    failed = false;
    return files;
}

bool LUtil::IsXmlDocument(const std::string& text) {
    pugi::xml_document document;
    return document.load_buffer(text.data(), text.size()) && document.document_element();
}
