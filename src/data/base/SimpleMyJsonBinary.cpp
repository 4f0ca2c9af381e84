#include "data/base/SimpleMyJsonBinary.h"

#include <cmath>
#include <cstring>

#include "engine/core/Strings.h"

namespace KXOrvelPlugin {

namespace {

using Json = SimpleMyJson;
using Binary = SimpleMyJsonBinary;

// The top two bits of a node's first byte say its kind.
constexpr unsigned kArray = 0x00, kObject = 0x40, kNumber = 0x80, kString = 0xC0;
constexpr int kMostDepth = 500;

void Put(std::string& stream, unsigned byte) { stream += static_cast<char>(byte); }

std::string_view Take(std::string_view& stream, size_t count) {
    if (count > stream.size()) throw JsonError("packed JSON is cut short");
    std::string_view bytes = stream.substr(0, count);
    stream.remove_prefix(count);
    return bytes;
}
unsigned TakeByte(std::string_view& stream) { return static_cast<unsigned char>(Take(stream, 1)[0]); }

/// Lowest byte first.
uint64_t TakeNumber(std::string_view& stream, size_t count, size_t most) {
    if (count > most) throw JsonError("packed JSON holds a number that is too long");
    uint64_t number = 0;
    std::string_view bytes = Take(stream, count);
    for (size_t i = count; i-- > 0;) number = number << 8 | static_cast<unsigned char>(bytes[i]);
    return number;
}

unsigned BytesFor(uint32_t number) {
    return number > 0xFFFFFF ? 4 : number > 0xFFFF ? 3 : number > 0xFF ? 2 : 1;
}

void PutNumber(std::string& stream, uint32_t number, unsigned count) {
    for (unsigned i = 0; i < count; i++) Put(stream, number >> (8 * i) & 0xFF);
}

void PutCount(std::string& stream, unsigned kind, size_t count) {
    if (count < 32) {
        Put(stream, kind | 0x20 | static_cast<unsigned>(count));
        return;
    }
    auto number = static_cast<uint32_t>(count);
    Put(stream, kind | (BytesFor(number) - 1));
    PutNumber(stream, number, BytesFor(number));
}

uint64_t TakeCount(std::string_view& stream, unsigned tag) {
    return tag & 0x20 ? tag & 0x1F : TakeNumber(stream, (tag & 0x1F) + 1, 8);
}

void PutReference(std::string& stream, int index, bool isPublic) {
    auto number = static_cast<uint32_t>(index);
    Put(stream, kString | 0x20 | (isPublic ? 0x10 : 0) | BytesFor(number));
    PutNumber(stream, number, BytesFor(number));
}

void PutText(std::string& stream, const std::string& text, Binary::StrDict* pubdict,
             Binary::StrDict& localdict, bool rise) {
    if (engine::TextLength(text) < 2) {
        Put(stream, kString | static_cast<unsigned>(text.size()));
        stream += text;
        return;
    }
    int index = pubdict ? pubdict->Find(text) : -1;
    if (index < 0 && rise) {
        if (!pubdict) throw JsonError("packing JSON needs a public dictionary to add to");
        index = pubdict->Add(text);
    }
    if (index >= 0) {
        PutReference(stream, index, true);
        return;
    }
    index = localdict.Find(text);
    PutReference(stream, index >= 0 ? index : localdict.Add(text), false);
}

std::string TakeText(std::string_view& stream, unsigned tag, const Binary::StrDict* pubdict,
                     const Binary::StrDict& localdict) {
    if ((tag & kString) != kString) throw JsonError("packed JSON has no text where one should be");
    if (!(tag & 0x20)) return std::string(Take(stream, tag & 0x0F));
    uint64_t index = TakeNumber(stream, tag & 0x0F, 4);
    const Binary::StrDict* dict = tag & 0x10 ? pubdict : &localdict;
    if (!dict || index >= dict->Texts().size())
        throw JsonError("packed JSON names a text that isn't in its dictionary");
    return dict->Texts()[index];
}

void PutNumberNode(std::string& stream, const Json::JsonNodeValueNumber& node) {
    if (node.isNull) return Put(stream, 0x88);
    if (node.isBool) return Put(stream, node.value == 1 ? 0x98 : 0x90);
    if (node.ToString().find_first_of(".eE") != std::string::npos) {
        auto single = static_cast<float>(node.value);
        uint32_t bits;
        std::memcpy(&bits, &single, sizeof bits);
        Put(stream, 0xA3);
        return PutNumber(stream, bits, 4);
    }
    int64_t whole = node.AsInt();
    auto size = static_cast<uint32_t>(whole < 0 ? -whole : whole);
    Put(stream, kNumber | (whole < 0 ? 0x04 : 0) | (BytesFor(size) - 1));
    PutNumber(stream, size, BytesFor(size));
}

Json::Node TakeNumberNode(std::string_view& stream, unsigned tag) {
    auto* node = new Json::JsonNodeValueNumber;
    Json::Node held(node);
    if (tag & 0x10) {
        node->SetBool(tag & 0x08);
    } else if (tag & 0x08) {
        node->SetNull();
    } else {
        auto bits = static_cast<uint32_t>(TakeNumber(stream, (tag & 0x03) + 1, 4));
        float single;
        std::memcpy(&single, &bits, sizeof single);
        if (tag & 0x20 && !std::isfinite(single)) throw JsonError("packed JSON holds a number that is none");
        if (tag & 0x20)
            node->value = single;
        else
            node->value = static_cast<int32_t>(tag & 0x04 ? 0 - bits : bits);
    }
    return held;
}

Json::Node Unpack(std::string_view& stream, const Binary::StrDict* pubdict, const Binary::StrDict& localdict,
                  int depth) {
    if (depth > kMostDepth) throw JsonError("packed JSON has too many containers in each other");
    unsigned tag = TakeByte(stream);
    switch (tag & 0xC0) {
        case kNumber:
            return TakeNumberNode(stream, tag);
        case kString:
            return Json::Node(new Json::JsonNodeValueString(TakeText(stream, tag, pubdict, localdict)));
        case kArray: {
            Json::Node array(new Json::JsonNodeArray);
            for (uint64_t left = TakeCount(stream, tag); left > 0; left--)
                array->AddArrayValue(Unpack(stream, pubdict, localdict, depth + 1));
            return array;
        }
    }
    Json::Node object(new Json::JsonNodeObject);
    std::vector<std::string> keys;
    for (uint64_t left = TakeCount(stream, tag); left > 0; left--)
        keys.push_back(TakeText(stream, TakeByte(stream), pubdict, localdict));
    for (std::string& key : keys)
        if (!object->asDict().Add(std::move(key), Unpack(stream, pubdict, localdict, depth + 1)))
            throw JsonError("a key stands twice in a packed JSON object");
    return object;
}

}  // namespace

int Binary::StrDict::Add(const std::string& text) {
    int index = static_cast<int>(texts_.size());
    places_.emplace(text, index);
    texts_.push_back(text);
    return index;
}

int Binary::StrDict::Find(const std::string& text) const {
    auto found = places_.find(text);
    return found == places_.end() ? -1 : found->second;
}

void Binary::WriteUIntSingle(std::string& stream, size_t number) {
    if (number > 0xEFFFF) throw JsonError("packed JSON can't hold a text or a dictionary of this size");
    if (number >= 0x1F00)
        Put(stream, 0xC0 | static_cast<unsigned>(number >> 16));
    else if (number >= 0x80)
        Put(stream, 0x80 | static_cast<unsigned>(number >> 8));
    if (number >= 0x1F00) Put(stream, number >> 8 & 0xFF);
    Put(stream, number & 0xFF);
}

size_t Binary::ReadIntSingle(std::string_view& stream) {
    unsigned first = TakeByte(stream);
    if (first < 0x80) return first;
    if (first < 0xC0) return (first & 0x3F) << 8 | TakeByte(stream);
    if (first >= 0xE0) throw JsonError("packed JSON has a length of an unknown form");
    unsigned second = TakeByte(stream);
    return (first & 0x1F) << 16 | second << 8 | TakeByte(stream);
}

void Binary::WriteStrDict(std::string& stream, const StrDict& dict) {
    WriteUIntSingle(stream, dict.Texts().size());
    for (const std::string& text : dict.Texts()) {
        WriteUIntSingle(stream, text.size());
        stream += text;
    }
}

Binary::StrDict Binary::ReadStrDict(std::string_view& stream) {
    StrDict dict;
    for (size_t left = ReadIntSingle(stream); left > 0; left--)
        dict.Add(std::string(Take(stream, ReadIntSingle(stream))));
    return dict;
}

void Binary::PackJson(std::string& stream, const Node& node, StrDict* pubdict, StrDict& localdict,
                      bool riseDictByKey, bool riseDictByString) {
    if (!node) return Put(stream, 0x88);
    switch (node->type()) {
        case Json::jsontype::Value_Number:
            return PutNumberNode(stream, static_cast<Json::JsonNodeValueNumber&>(*node));
        case Json::jsontype::Value_String: {
            const auto& text = static_cast<Json::JsonNodeValueString&>(*node).value;
            if (!text) throw JsonError("a JSON text without a value can't be packed");
            return PutText(stream, *text, pubdict, localdict, riseDictByString);
        }
        case Json::jsontype::Array:
            PutCount(stream, kArray, node->AsList().size());
            for (const Node& item : node->AsList())
                PackJson(stream, item, pubdict, localdict, riseDictByKey, riseDictByString);
            return;
        case Json::jsontype::Object:
            PutCount(stream, kObject, static_cast<size_t>(node->asDict().Count()));
            for (const auto& [key, value] : node->asDict())
                PutText(stream, key, pubdict, localdict, riseDictByKey);
            for (const auto& [key, value] : node->asDict())
                PackJson(stream, value, pubdict, localdict, riseDictByKey, riseDictByString);
    }
}

SimpleMyJson::Node Binary::UnPackJson(std::string_view& stream, const StrDict* pubdict,
                                      const StrDict& localdict) {
    return Unpack(stream, pubdict, localdict, 0);
}

void Binary::Write(std::string& stream, const Node& node, StrDict* pubdict, bool riseDictByKey,
                   bool riseDictByString) {
    StrDict local;
    std::string packed;
    PackJson(packed, node, pubdict, local, riseDictByKey, riseDictByString);
    WriteStrDict(stream, local);
    stream += packed;
}

SimpleMyJson::Node Binary::Read(std::string_view& stream, const StrDict* pubdict) {
    StrDict local = ReadStrDict(stream);
    return UnPackJson(stream, pubdict, local);
}

}  // namespace KXOrvelPlugin
