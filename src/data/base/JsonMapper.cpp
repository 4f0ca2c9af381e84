/*
 * Maps JSON to and from C++ values by their Kind descriptors, without code for single types.
 * ReadNode and WriteNode switch on the shape and call themselves for elements, fields and entries;
 * plain values pass through the kind's text form. Reading writes straight into the target, so an
 * exception halfway leaves what was read before it.
 */
#include "data/base/JsonMapper.h"

#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/core/Strings.h"

using Json = nlohmann::ordered_json;
using namespace engine;

static void ReadNode(const Json& json, const Kind& kind, void* to);

// Goes by the type's fields, not by the JSON: unknown keys are ignored, and a field without a key
// keeps its value.
static void ReadRecord(const Json& json, const Type& type, void* to) {
    if (!json.is_object()) throw std::runtime_error("JSON: an object was expected for " + type.Name());
    for (const FieldInfo& field : type.Fields())
        if (auto found = json.find(field.name); found != json.end())
            ReadNode(*found, *field.kind, field.In(to));
}

static void ReadNode(const Json& json, const Kind& kind, void* to) {
    switch (kind.shape) {
        case Shape::List:
        case Shape::Array: {
            if (json.is_null()) return;
            if (!json.is_array()) throw std::runtime_error("JSON: a list was expected");
            // Without `resize` the size is fixed: three values for an array of two fill both
            // places and the third is dropped.
            if (kind.resize) kind.resize(to, json.size());
            for (size_t i = 0; i < std::min(json.size(), kind.count(to)); i++)
                ReadNode(json[i], *kind.element(), kind.at(to, i));
            return;
        }
        case Shape::Shared:
            // Null leaves the target as it is. For a plain record it is an error, raised in
            // ReadRecord.
            if (json.is_null()) return;
            [[fallthrough]];
        case Shape::Record:
            return ReadRecord(json, *kind.type(), kind.record(to, true));
        case Shape::Map: {
            if (!json.is_object() || !kind.entry) throw std::runtime_error("JSON: a dictionary was expected");
            // A key for which `entry` returns null is skipped.
            for (auto& [key, value] : json.items())
                if (void* entry = kind.entry(to, key)) ReadNode(value, *kind.element(), entry);
            return;
        }
        default:
            break;
    }
    if (json.is_null()) return;
    // A string loses its quotes here, so "12" and 12 both reach the reader as 12.
    std::string text = json.is_string()         ? json.get<std::string>()
                       : json.is_number_float() ? NumberText(json.get<double>())
                                                : json.dump();
    if (!kind.read || !kind.read(to, text))
        throw std::runtime_error("JSON: \"" + text.substr(0, 40) + "\" does not fit");
}

void JsonMapper::DeserializeJson(std::string_view text, const Kind& kind, void* to) {
    ReadNode(Json::parse(text), kind, to);
}

static Json WriteNode(const Kind& kind, const void* from) {
    // The accessors take a plain void*; nothing is changed through it.
    void* value = const_cast<void*>(from);
    std::string text;
    switch (kind.shape) {
        case Shape::List:
        case Shape::Array: {
            Json list = Json::array();
            for (size_t i = 0; i < kind.count(from); i++)
                list.push_back(WriteNode(*kind.element(), kind.at(value, i)));
            return list;
        }
        case Shape::Shared:
        case Shape::Record: {
            void* record = kind.record(value, false);
            // An empty pointer becomes JSON null, which ReadNode skips for a shared record.
            if (!record) return nullptr;
            Json object = Json::object();
            for (const FieldInfo& field : kind.type()->Fields())
                object[field.name] = WriteNode(*field.kind, field.In(static_cast<const void*>(record)));
            return object;
        }
        case Shape::Map: {
            Json object = Json::object();
            // The callback captures nothing, so the object travels through the void* argument.
            if (kind.each)
                kind.each(
                    from,
                    [](void* to, const std::string& key, const void* entry, const Kind& element) {
                        (*static_cast<Json*>(to))[key] = WriteNode(element, entry);
                    },
                    &object);
            return object;
        }
        case Shape::Bool:
        case Shape::Int:
        case Shape::Float:
            // Parsed again so that the value stands in the JSON without quotes; the text must be
            // valid JSON.
            kind.write(from, text);
            return Json::parse(text);
        case Shape::Enum: {
            // Zeroed first, as a smaller enum fills only some of the eight bytes.
            int64_t number = 0;
            std::memcpy(&number, from, std::min<size_t>(kind.size, 8));
            return number;
        }
        default:
            if (kind.write) kind.write(from, text);
            return text;
    }
}

std::string JsonMapper::SerializeJson(const Kind& kind, const void* from) {
    return WriteNode(kind, from).dump();
}
