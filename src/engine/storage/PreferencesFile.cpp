#include "engine/storage/PreferencesFile.h"

#include <zlib.h>

#include <charconv>
#include <filesystem>
#include <pugixml.hpp>
#include <sstream>

#include "engine/core/Digits.h"
#include "engine/core/Log.h"
#include "engine/core/Strings.h"
#include "engine/storage/Files.h"

namespace engine {

using PreferencesFile::Entries;
using PreferencesFile::UnknownEntry;

namespace {

constexpr const char* kKinds[] = {"text", "int", "float"};  // in the order of Entry

/// Whether an XML reader gives the text back as it is. All else is written as pairs of hexadecimal digits.
bool IsPlain(std::string_view text) {
    for (size_t i = 0; i < text.size();) {
        size_t start = i;
        uint32_t c = NextCodePoint(text, i);
        if ((c < 0x20 && c != '\n' && c != '\t') || c == 0x7f || c == 0xfffe || c == 0xffff) return false;
        if (c == 0xfffd && text.substr(start, i - start) != "\xef\xbf\xbd") return false;  // no UTF-8
    }
    return true;
}

void Escape(std::string_view text, std::string& to) {
    for (char c : text) {
        if (c == '&')
            to += "&amp;";
        else if (c == '<')
            to += "&lt;";
        else if (c == '>')
            to += "&gt;";
        else if (c == '"')
            to += "&quot;";
        else if (c == '\n')
            to += "&#10;";  // an attribute would give a blank back
        else if (c == '\t')
            to += "&#9;";
        else
            to += c;
    }
}

/// A line with the sum of what follows it, which tells a changed digit from a sound one. A file without it is
/// taken as it is.
constexpr std::string_view kSumLine = "<!-- Delete this line when editing by hand. Sum: ";
std::string SumLineOf(std::string_view document) {
    return std::string(kSumLine) +
           std::to_string(crc32_z(0, reinterpret_cast<const Bytef*>(document.data()), document.size())) +
           " -->\n";
}
bool FitsItsSum(std::string_view bytes) {
    const size_t line = bytes.find(kSumLine);
    if (line == bytes.npos) return true;
    const size_t body = bytes.find('\n', line) + 1;
    return bytes.substr(line).starts_with(SumLineOf(bytes.substr(body)));
}

std::string ToDocument(const Entries& entries) {
    std::string out = "<preferences>\n";
    for (auto& [key, entry] : entries) {
        if (auto unknown = std::get_if<UnknownEntry>(&entry)) {
            out += unknown->xml + "\n";
            continue;
        }
        const char* kind = kKinds[entry.index()];
        bool plain = IsPlain(key);
        out += std::string("<") + kind + (plain ? " name=\"" : " hexname=\"");
        Escape(plain ? key : ToHex(key), out);
        out += "\"";
        if (auto text = std::get_if<std::string>(&entry)) {
            plain = IsPlain(*text);
            out += plain ? ">" : " hex=\"true\">";
            Escape(plain ? *text : ToHex(*text), out);
        } else if (auto number = std::get_if<int>(&entry)) {
            out += ">" + std::to_string(*number);
        } else {
            char text[32];
            auto end = std::to_chars(text, text + sizeof text, std::get<float>(entry)).ptr;
            out += ">" + std::string(text, end);
        }
        out += std::string("</") + kind + ">\n";
    }
    out += "</preferences>\n";
    return "<?xml version=\"1.0\" encoding=\"utf-8\"?>\n" + SumLineOf(out) + out;
}

std::string AsWritten(const pugi::xml_node& node) {
    std::ostringstream text;
    node.print(text, "", pugi::format_raw, pugi::encoding_utf8);
    return text.str();
}

/// False when it is broken.
bool ReadEntry(const pugi::xml_node& node, Entries& entries) {
    std::string kind = node.name(), key = node.attribute("name").value(), text = node.child_value();
    if (auto hex = node.attribute("hexname"); hex && !FromHex(hex.value(), key)) return false;
    auto number = [&](auto value) {
        if (!ParseDigits(text, value)) return false;
        entries[key] = value;
        return true;
    };
    if (kind == kKinds[1]) return number(0);
    if (kind == kKinds[2]) return number(0.f);
    if (kind != kKinds[0]) {
        UnknownEntry unknown{AsWritten(node)};
        entries[key.empty() ? unknown.xml : key] = unknown;
        return true;
    }
    if (node.attribute("hex").as_bool() && !FromHex(node.child_value(), text)) return false;
    entries[key] = std::move(text);
    return true;
}

constexpr unsigned kParsing = pugi::parse_minimal | pugi::parse_escapes | pugi::parse_ws_pcdata;

/// For bytes that are no document as a whole: each entry was written on a line of its own.
void ReadSoundLines(const std::string& bytes, Entries& entries) {
    pugi::xml_document document;
    for (const std::string& line : Split(bytes, '\n'))
        if (document.load_buffer(line.data(), line.size(), kParsing, pugi::encoding_utf8))
            ReadEntry(document.document_element(), entries);
}

/// Why the bytes are no sound preferences; "" when they are. A broken entry keeps no other from being read.
std::string FromDocument(const std::string& bytes, Entries& entries) {
    pugi::xml_document document;
    const auto result = document.load_buffer(bytes.data(), bytes.size(), kParsing);
    const auto root = document.document_element();
    if (!result || std::string_view(root.name()) != "preferences") {
        ReadSoundLines(bytes, entries);
        return result ? "it holds no preferences"
                      : std::string(result.description()) + " at byte " + std::to_string(result.offset);
    }
    std::string wrong = FitsItsSum(bytes) ? "" : "it does not fit its sum";
    for (auto node : root.children())
        if (node.type() == pugi::node_element && !ReadEntry(node, entries))
            wrong = std::string("a broken entry ") + node.attribute("name").value();
    return wrong;
}

std::string CopyOf(const std::string& file) { return file + ".copy"; }

/// Instead of what is wrong with a document.
constexpr const char *kMissing = "it is missing", *kClosed = "it can't be read";

/// What is wrong with the file; "" when nothing is. `entries` gets all that can be read.
std::string ReadOne(const std::string& path, Entries& entries) {
    std::string bytes;
    if (Files::Read(path, bytes)) return FromDocument(bytes, entries);
    return Files::IsMissing(path) ? kMissing : kClosed;
}

bool salvaged = false;

}  // namespace

std::optional<Entries> PreferencesFile::Read(const std::string& file) {
    salvaged = false;
    Entries entries, copy;
    const std::string wrong = ReadOne(file, entries);
    if (wrong.empty()) return entries;
    const std::string wrongCopy = ReadOne(CopyOf(file), copy);
    if (wrong == kMissing && wrongCopy == kMissing) return Entries{};  // a new player
    if (!wrongCopy.empty() && (wrong == kClosed || wrongCopy == kClosed)) return std::nullopt;
    salvaged = !wrongCopy.empty();
    std::string told = file + ": " + wrong;
    if (wrong != kMissing) told += "; it is kept as " + Files::KeepAsDamaged(file);
    if (salvaged && wrongCopy != kMissing) Files::KeepAsDamaged(CopyOf(file));
    Log::Error(told + (salvaged ? "; there is no good copy" : "; its last good copy is used"));
    if (salvaged)
        entries.merge(copy);
    else
        entries = std::move(copy);
    if (!entries.empty()) Write(file, entries);
    return entries;
}

bool PreferencesFile::WasSalvaged() { return salvaged; }

bool PreferencesFile::Write(const std::string& file, const Entries& entries) {
    const std::string document = ToDocument(entries);
    if (!Files::Write(file, document)) return false;
    Files::Write(CopyOf(file), document);
    return true;
}

}  // namespace engine
