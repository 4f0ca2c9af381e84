/*
 * Holds the registry of types, the names of enumeration values, and conversions between values and
 * text. Make enters a type under its key, and under its name if given one; its field list runs
 * only in Complete, which finishes the base first. ByKey, Find and All complete a type before
 * handing it out, so searches and copies include what the base has. The tables are made on first
 * use and never freed, so static initialisers may register in any order.
 */
#include "engine/core/Fields.h"

#include <cxxabi.h>

#include <cstdlib>

#include "engine/core/Component.h"
#include "engine/core/Digits.h"
#include "engine/core/Log.h"
#include "engine/core/Object.h"
#include "engine/core/Strings.h"

namespace engine {

// Types stay at their address for good: TypesByName and callers keep plain pointers to them.
static std::map<std::type_index, std::unique_ptr<Type>>& Types() {
    static auto* types = new std::map<std::type_index, std::unique_ptr<Type>>();
    return *types;
}
static std::map<std::string, Type*, std::less<>>& TypesByName() {
    static auto* types = new std::map<std::string, Type*, std::less<>>();
    return *types;
}

#define ENGINE_KIND_HERE(T) template const Kind& KindOf<T>();
ENGINE_COMMON_KINDS(ENGINE_KIND_HERE)

static std::vector<std::string>& ClashingNames() {
    static auto* names = new std::vector<std::string>();
    return *names;
}
const std::vector<std::string>& Type::Clashes() { return ClashingNames(); }

Type& Type::Make(std::type_index key, const char* name) {
    auto& slot = Types()[key];
    if (!slot) slot = std::make_unique<Type>();
    if (name) {
        std::string_view plain = name;
        if (plain.starts_with("engine::")) plain.remove_prefix(8);
        slot->name_ = plain;
        // The first type to take a name keeps it; another one of that name is noted as a clash,
        // and Find does not return it.
        auto [named, fresh] = TypesByName().emplace(slot->name_, slot.get());
        if (!fresh && named->second != slot.get()) ClashingNames().push_back(slot->name_);
    }
    return *slot;
}

// Also serves types that were never registered: they get a name from the demangled type name, but
// no entry in TypesByName, so Find does not see them.
const Type& Type::ByKey(std::type_index key, const char* fallback, Component* (*make)()) {
    Type& type = Make(key, nullptr);
    if (type.name_.empty()) {
        char* name = abi::__cxa_demangle(fallback, nullptr, nullptr, nullptr);
        type.name_ = name ? name : fallback;
        std::free(name);
    }
    if (make) type.makeComponent_ = make;
    type.Complete();
    return type;
}

void Type::Complete() const {
    if (complete_) return;
    Type& self = const_cast<Type&>(*this);
    // Set before the work, so that a field list that asks for its own type comes straight back and
    // does not recurse without end.
    self.complete_ = true;
    if (base_) {
        base_->Complete();
        for (FieldInfo f : base_->fields_) {
            // A base field at 8, in a base that starts at 16 within this type, ends up at 24.
            f.offset += baseOffset_;
            self.fields_.push_back(f);
        }
        for (OperationInfo o : base_->operations_) {
            o.offset += baseOffset_;
            self.operations_.push_back(o);
        }
    }
    // Own entries come after the base's, which is what lets Field and Operation prefer them by
    // searching from the back.
    if (list_) {
        FieldList list(self);
        list_(list);
    }
}

/// Those that ever had an object; the world looks components up by type here.
const std::vector<const Type*>& ComponentTypes() {
    static auto* types = new std::vector<const Type*>();
    // Types are only ever added, so a differing count is enough to tell that the list is stale.
    if (types->size() != Types().size()) {
        types->clear();
        for (auto& [key, type] : Types()) types->push_back(type.get());
    }
    return *types;
}

const Type* Type::Find(std::string_view name) {
    auto it = TypesByName().find(name);
    if (it == TypesByName().end()) return nullptr;
    it->second->Complete();
    return it->second;
}

std::vector<const Type*> Type::All() {
    std::vector<const Type*> all;
    for (auto& [name, type] : TypesByName()) {
        type->Complete();
        all.push_back(type);
    }
    return all;
}

// Later ones first: a class may list a field or an operation of its base again.
const FieldInfo* Type::Field(std::string_view name) const {
    for (size_t i = fields_.size(); i-- > 0;)
        if (name == fields_[i].name) return &fields_[i];
    return nullptr;
}
const OperationInfo* Type::Operation(std::string_view name) const {
    for (size_t i = operations_.size(); i-- > 0;)
        if (name == operations_[i].name) return &operations_[i];
    return nullptr;
}

void Type::Copy(void* to, const void* from, CopyMap* map) const {
    for (const FieldInfo& f : fields_)
        if (f.kind->copy) f.kind->copy(f.In(to), f.In(from), map);
}

void Type::CopyRecord(void* to, const void* from, CopyMap* map) const {
    if (!list_) Log::Error(name_ + " can't be copied: it has no field list");
    Copy(to, from, map);
}

CopyMap::CopyMap() {
    static uint32_t runs = 0;
    run_ = ++runs;
}

// ---- Enumerations

EnumNames& EnumNames::Of(std::type_index key) {
    static auto* all = new std::map<std::type_index, EnumNames>();
    // Makes an empty entry for a new key. Map nodes don't move, so the reference stays good when
    // other enumerations are added.
    return (*all)[key];
}

void EnumNames::Add(const char* name, int64_t value) {
    list_.emplace_back(name, value);
    values_.emplace(name, value);
    // The first name of a value stays. With Left and then Start both 0, Parse takes either name,
    // while Text(0) gives Left.
    names_.emplace(value, name);
}

std::string EnumNames::Text(int64_t value) const {
    auto it = names_.find(value);
    return it == names_.end() ? std::to_string(value) : it->second;
}

bool EnumNames::Parse(std::string_view text, int64_t& value) const {
    text = Trim(text);
    if (auto it = values_.find(std::string(text)); it != values_.end()) {
        value = it->second;
        return true;
    }
    // Reads back the plain number that Text writes for a value without a name.
    return ParseInt64(text, value);
}

void AddEnumNames(std::type_index key, std::string_view names, std::initializer_list<EnumValue> values) {
    EnumNames& e = EnumNames::Of(key);
    auto parts = Split(names, ',');
    size_t i = 0;
    // Pairs names and values by position: "Idle, Run" gives Idle the first value and Run the
    // second. The text must hold at least as many names as there are values.
    for (EnumValue v : values) e.Add(std::string(Trim(parts[i++])).c_str(), v.value);
}

// ---- Texts of values

bool ReadBool(std::string_view text, bool& value) {
    text = Trim(text);
    if (text == "true" || text == "True" || text == "1")
        value = true;
    else if (text == "false" || text == "False" || text == "0")
        value = false;
    else
        return false;
    return true;
}

// Reads exactly `count` numbers, at most 16, parted by blanks or commas. One number fills all
// places: "2" with count 3 gives 2 2 2, while "1 2" fails. `values` is written only on success.
bool ReadFloats(std::string_view text, float* values, int count) {
    float read[16];
    int n = 0;
    size_t i = 0;
    auto gap = [](char c) { return c == ' ' || c == ',' || c == '\t' || c == '\n'; };
    while (true) {
        while (i < text.size() && gap(text[i])) i++;
        if (i == text.size()) break;
        size_t end = i;
        while (end < text.size() && !gap(text[end])) end++;
        if (n == count || !ParseFloat(text.substr(i, end - i), read[n])) return false;
        n++;
        i = end;
    }
    if (n == 1)  // one number serves for all
        while (n < count) {
            read[n] = read[0];
            n++;
        }
    if (n != count) return false;
    std::copy_n(read, count, values);
    return true;
}

void WriteFloats(const float* values, int count, std::string& to) {
    for (int i = 0; i < count; i++) {
        if (i) to += ' ';
        to += NumberText(values[i]);
    }
}

static bool ReadColor(std::string_view text, Color& c) {
    text = Trim(text);
    static const std::pair<std::string_view, Color> names[] = {
        {"white", Color::White}, {"black", Color::Black},   {"red", Color::Red},   {"green", Color::Green},
        {"blue", Color::Blue},   {"yellow", Color::Yellow}, {"grey", Color::Grey}, {"clear", Color::Clear}};
    for (auto& [name, color] : names)
        if (text == name) {
            c = color;
            return true;
        }
    if (text.starts_with('#')) return ParseHexColor(text, c);
    float parts[4] = {0, 0, 0, 1};
    // Four numbers are tried first. "1 0 0" fails there and passes as three, leaving alpha at 1,
    // since a failed read doesn't touch parts. A single "0.5" passes as four and so sets alpha to
    // 0.5 too.
    if (!ReadFloats(text, parts, 4) && !ReadFloats(text, parts, 3)) return false;
    c = {parts[0], parts[1], parts[2], parts[3]};
    return true;
}

template <>
const Kind& KindOf<Color>() {
    static const Kind kind = [] {
        Kind k;
        k.shape = Shape::Numbers;
        k.size = sizeof(Color);
        k.copy = &kinds::CopyPlain<Color>;
        k.read = [](void* to, std::string_view t) { return ReadColor(t, *static_cast<Color*>(to)); };
        // Relies on Color being four floats in a row.
        k.write = [](const void* v, std::string& to) { WriteFloats(static_cast<const float*>(v), 4, to); };
        return k;
    }();
    return kind;
}

// ---- Values

bool ValueToBool(const Value& v) {
    if (auto b = std::get_if<bool>(&v)) return *b;
    if (auto s = std::get_if<std::string>(&v)) {
        bool b = false;
        ReadBool(*s, b);
        return b;
    }
    return ValueToFloat(v) != 0;
}
int ValueToInt(const Value& v) {
    if (auto i = std::get_if<int>(&v)) return *i;
    if (auto s = std::get_if<std::string>(&v)) {
        int i = 0;
        return ParseInt(*s, i) ? i : ToInt(ValueToFloat(v));
    }
    return ToInt(ValueToFloat(v));
}
float ValueToFloat(const Value& v) {
    if (auto f = std::get_if<float>(&v)) return *f;
    if (auto i = std::get_if<int>(&v)) return static_cast<float>(*i);
    if (auto b = std::get_if<bool>(&v)) return *b ? 1.0f : 0.0f;
    // Stays 0 for an empty value or an object, so ValueToBool gives false even for an object that
    // exists.
    float f = 0;
    if (auto s = std::get_if<std::string>(&v)) ParseFloat(*s, f);
    return f;
}
std::string ValueToText(const Value& v) {
    if (auto s = std::get_if<std::string>(&v)) return *s;
    if (auto f = std::get_if<float>(&v)) return NumberText(*f);
    if (auto i = std::get_if<int>(&v)) return std::to_string(*i);
    if (auto b = std::get_if<bool>(&v)) return *b ? "True" : "False";
    if (auto o = std::get_if<Ref<Object>>(&v)) return *o ? (*o)->Name() : "";
    return "";
}
Ref<Object> ValueToObject(const Value& v) {
    auto o = std::get_if<Ref<Object>>(&v);
    return o ? *o : Ref<Object>();
}

}  // namespace engine
