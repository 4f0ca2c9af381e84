#include "data/base/SimpleMyJsonBinary.h"

#include <bit>
#include <cmath>
#include <cstring>

#include "engine/core/Strings.h"

namespace KXOrvelPlugin {

namespace {

using Json = SimpleMyJson;
using Binary = SimpleMyJsonBinary;

// The top two bits of a node's first byte say its kind.
constexpr unsigned kArrayTag = 0x00, kObjectTag = 0x40, kNumberTag = 0x80, kStringTag = 0xC0;
constexpr int kMostPacked = 500;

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

constexpr size_t kMostInTag = 31;  ///< a larger count follows its tag

unsigned MakeArrayTag(size_t arraycount, unsigned bytelen) {
    return kArrayTag | (arraycount <= kMostInTag ? 0x20 | static_cast<unsigned>(arraycount) : bytelen - 1);
}
unsigned MakeObjectTag(size_t arraycount, unsigned bytelen) {
    return kObjectTag | MakeArrayTag(arraycount, bytelen);
}
unsigned MakeStringTag(bool inDict, bool isPubDict, unsigned keylength) {
    return kStringTag | (inDict ? 0x20 : 0) | (isPubDict ? 0x10 : 0) | keylength;
}
/// For floats and whole numbers; null, false and true have one tag each.
unsigned MakeNumberTag(bool isFloat, bool isNeg, unsigned datalength) {
    return kNumberTag | (isFloat ? 0x20 : 0) | (isNeg ? 0x04 : 0) | (datalength - 1);
}
constexpr unsigned kNullTag = 0x88, kFalseTag = 0x90, kTrueTag = 0x98;

void WriteCountHead(std::string& stream, size_t count, unsigned (*makeTag)(size_t, unsigned)) {
    auto number = static_cast<uint32_t>(count);
    Put(stream, makeTag(count, BytesFor(number)));
    if (count > kMostInTag) PutNumber(stream, number, BytesFor(number));
}
void WriteArrayCountHead(std::string& stream, size_t count) { WriteCountHead(stream, count, MakeArrayTag); }
void WriteObjectCountHead(std::string& stream, size_t count) { WriteCountHead(stream, count, MakeObjectTag); }

uint64_t ReadCountHead(std::string_view& stream, unsigned tag) {
    return tag & 0x20 ? tag & 0x1F : TakeNumber(stream, (tag & 0x1F) + 1, 8);
}

void WriteStringDataDirect(std::string& stream, const std::string& str) {
    Put(stream, MakeStringTag(false, false, static_cast<unsigned>(str.size())));
    stream += str;
}

void WriteStringDataDict(std::string& stream, bool isPubDict, int pid) {
    auto number = static_cast<uint32_t>(pid);
    Put(stream, MakeStringTag(true, isPubDict, BytesFor(number)));
    PutNumber(stream, number, BytesFor(number));
}

void PackText(std::string& stream, const std::string& text, Binary::StrDict* pubdict,
              Binary::StrDict& localdict, bool rise) {
    if (engine::TextLength(text) < 2) return WriteStringDataDirect(stream, text);
    int index = pubdict ? pubdict->Find(text) : -1;
    if (index < 0 && rise) {
        if (!pubdict) throw JsonError("packing JSON needs a public dictionary to add to");
        index = pubdict->Add(text);
    }
    if (index >= 0) return WriteStringDataDict(stream, true, index);
    index = localdict.Find(text);
    WriteStringDataDict(stream, false, index >= 0 ? index : localdict.Add(text));
}

std::string ReadString(std::string_view& stream, unsigned tag, const Binary::StrDict* pubdict,
                       const Binary::StrDict& localdict) {
    if ((tag & kStringTag) != kStringTag) throw JsonError("packed JSON has no text where one should be");
    if (!(tag & 0x20)) return std::string(Take(stream, tag & 0x0F));
    uint64_t index = TakeNumber(stream, tag & 0x0F, 4);
    const Binary::StrDict* dict = tag & 0x10 ? pubdict : &localdict;
    if (!dict || index >= dict->Texts().size())
        throw JsonError("packed JSON names a text that isn't in its dictionary");
    return dict->Texts()[index];
}

void WriteFloatData(std::string& stream, float number) {
    Put(stream, MakeNumberTag(true, false, 4));
    PutNumber(stream, std::bit_cast<uint32_t>(number), 4);
}

void WriteIntData(std::string& stream, int64_t number) {
    auto size = static_cast<uint32_t>(number < 0 ? -number : number);
    Put(stream, MakeNumberTag(false, number < 0, BytesFor(size)));
    PutNumber(stream, size, BytesFor(size));
}

void PackJsonNumber(std::string& stream, const Json::JsonNodeValueNumber& node) {
    if (node.isNull) return Put(stream, kNullTag);
    if (node.isBool) return Put(stream, node.value == 1 ? kTrueTag : kFalseTag);
    if (node.ToString().find_first_of(".eE") != std::string::npos)
        return WriteFloatData(stream, static_cast<float>(node.value));
    WriteIntData(stream, node.AsInt());
}

Json::Node UnPackJsonNumber(std::string_view& stream, unsigned tag) {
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

/// What stays the same while one tree is unpacked.
struct Unpacker {
    std::string_view& stream;
    const Binary::StrDict* pubdict;
    const Binary::StrDict& localdict;

    Json::Node Unpack(int depth) {
        if (depth > kMostPacked) throw JsonError("packed JSON has too many containers in each other");
        unsigned tag = TakeByte(stream);
        switch (tag & 0xC0) {
            case kNumberTag:
                return UnPackJsonNumber(stream, tag);
            case kStringTag:
                return UnPackJsonString(tag);
            case kArrayTag:
                return UnPackJsonArray(tag, depth);
        }
        return UnPackJsonObject(tag, depth);
    }

    Json::Node UnPackJsonString(unsigned tag) {
        return Json::Node(new Json::JsonNodeValueString(ReadString(stream, tag, pubdict, localdict)));
    }

    Json::Node UnPackJsonArray(unsigned tag, int depth) {
        Json::Node array(new Json::JsonNodeArray);
        for (uint64_t left = ReadCountHead(stream, tag); left > 0; left--)
            array->AddArrayValue(Unpack(depth + 1));
        return array;
    }

    Json::Node UnPackJsonObject(unsigned tag, int depth) {
        Json::Node object(new Json::JsonNodeObject);
        std::vector<std::string> keys;
        for (uint64_t left = ReadCountHead(stream, tag); left > 0; left--)
            keys.push_back(ReadString(stream, TakeByte(stream), pubdict, localdict));
        for (std::string& key : keys)
            if (!object->asDict().Add(std::move(key), Unpack(depth + 1)))
                throw JsonError("a key stands twice in a packed JSON object");
        return object;
    }
};

/// What stays the same while one tree is packed.
struct Packer {
    std::string& stream;
    Binary::StrDict* pubdict;
    Binary::StrDict& localdict;
    bool riseDictByKey, riseDictByString;

    void Pack(const Json::Node& node) {
        if (!node) return Put(stream, kNullTag);
        switch (node->type()) {
            case Json::jsontype::Value_Number:
                return PackJsonNumber(stream, static_cast<Json::JsonNodeValueNumber&>(*node));
            case Json::jsontype::Value_String:
                return PackJsonString(static_cast<Json::JsonNodeValueString&>(*node));
            case Json::jsontype::Array:
                return PackJsonArray(node);
            case Json::jsontype::Object:
                return PackJsonObject(node);
        }
    }

    void PackJsonString(const Json::JsonNodeValueString& node) {
        if (!node.value) throw JsonError("a JSON text without a value can't be packed");
        PackText(stream, *node.value, pubdict, localdict, riseDictByString);
    }

    void PackJsonArray(const Json::Node& node) {
        WriteArrayCountHead(stream, node->AsList().size());
        for (const Json::Node& item : node->AsList()) Pack(item);
    }

    void PackJsonObject(const Json::Node& node) {
        WriteObjectCountHead(stream, static_cast<size_t>(node->asDict().Count()));
        for (const auto& [key, value] : node->asDict())
            PackText(stream, key, pubdict, localdict, riseDictByKey);
        for (const auto& [key, value] : node->asDict()) Pack(value);
    }
};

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
    Packer{stream, pubdict, localdict, riseDictByKey, riseDictByString}.Pack(node);
}

SimpleMyJson::Node Binary::UnPackJson(std::string_view& stream, const StrDict* pubdict,
                                      const StrDict& localdict) {
    return Unpacker{stream, pubdict, localdict}.Unpack(0);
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
