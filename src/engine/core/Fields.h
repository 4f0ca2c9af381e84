// The one description of a class's fields and operations. It stands in the class's source file:
//
//     FIELDS(ReNameWindow, BasePanel<ReNameWindow>) {   // the class, then its base, if that has a list too
//         FIELD(NameInput);
//         OPERATION(BtnOfSure);
//     }
//
// A class template has a static ListFields(FieldList& list) instead, with `using Self = ...;` as its first
// line.
//
// Layouts, table rows, deep copies, JSON and debug output all read it. Order is the order of the list.
// Use it outside of any function, in the class's own namespace or outside of all.
#pragma once
#include <array>
#include <cstddef>
#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeindex>
#include <unordered_map>
#include <vector>

#include "engine/core/Checked.h"
#include "engine/core/Dictionary.h"
#include "engine/core/Math.h"
#include "engine/core/Ref.h"
#include "engine/core/Strings.h"
#include "engine/core/Value.h"

namespace engine {

class Component;
class Type;
template <class... A>
class Event;
struct BoundCall;

/// What a deep copy knows: which old object or component became which new one, and the shared records it
/// copied.
struct CopyMap {
    CopyMap();
    std::unordered_map<const void*, std::shared_ptr<void>> records;
    void Add(const Tracked* old, Tracked* fresh) const {
        old->copy_ = fresh;
        old->copyRun_ = run_;
    }
    Tracked* Find(const Tracked* old) const { return old->copyRun_ == run_ ? old->copy_ : nullptr; }

private:
    uint32_t run_;
};

enum class Shape : uint8_t {
    Bool,
    Int,
    Float,
    Text,
    Enum,
    Numbers,  ///< vectors, colours: several floats, separated by blanks or commas
    Ref,      ///< a reference to an object or component
    Record,   ///< a struct held by value
    Shared,   ///< a struct held by Shared or std::shared_ptr
    Asset,    ///< a picture, clip or other shared thing, read by name, never copied
    List,
    Array,
    Map,
    Event,
    Other
};

/// How to handle one kind of value. There is one descriptor per kind, shared by all fields of that kind.
struct Kind {
    Shape shape = Shape::Other;
    uint32_t size = 0;
    /// Deep copy. `map` may be null: references are then kept as they are.
    void (*copy)(void* to, const void* from, CopyMap* map) = nullptr;
    /// Reads the value's text; false when the text is no such value (the value is then left alone).
    bool (*read)(void* to, std::string_view text) = nullptr;
    void (*write)(const void* from, std::string& to) = nullptr;
    /// Ref: points it at the object, or at the fitting component on it; false when there is none.
    bool (*bind)(void* to, Object* target) = nullptr;
    /// Event: adds a call that a layout binds.
    void (*addCall)(void* event, BoundCall& call) = nullptr;
    // List, Array
    const Kind* (*element)() = nullptr;
    size_t (*count)(const void* list) = nullptr;
    void* (*at)(void* list, size_t index) = nullptr;
    void (*resize)(void* list, size_t count) = nullptr;
    // Map: the entry of a key's text, made when it is missing (null for no such key), and all entries in turn
    void* (*entry)(void* map, std::string_view key) = nullptr;
    void (*each)(const void* map,
                 void (*call)(void* to, const std::string& key, const void* value, const Kind& kind),
                 void* to) = nullptr;
    // Record, Shared
    const Type* (*type)() = nullptr;
    /// The record itself; made when it is missing and `make` is set.
    void* (*record)(void* value, bool make) = nullptr;
};

template <class T>
const Kind& KindOf();

struct FieldInfo {
    const char* name;
    uint32_t offset;
    const Kind* kind;
    bool optional = false;  ///< a reference that a layout may leave out
    void* In(void* object) const { return static_cast<char*>(object) + offset; }
    const void* In(const void* object) const { return static_cast<const char*>(object) + offset; }
};

struct OperationInfo {
    const char* name;
    void (*call)(void* object, const Value& argument);
    uint32_t offset = 0;  ///< of the class that declares it, inside the object
};

/// A class as layouts, tables and copies see it.
class Type {
public:
    /// By the name given to FIELDS; null when there is none.
    static const Type* Find(std::string_view name);
    template <class T>
    static const Type& Of();
    static std::vector<const Type*> All();

    /// Names that two classes have given to FIELDS. Layouts could not tell such classes apart.
    static const std::vector<std::string>& Clashes();

    const std::string& Name() const { return name_; }
    /// Inherited ones first.
    const std::vector<FieldInfo>& Fields() const { return fields_; }
    const std::vector<OperationInfo>& Operations() const { return operations_; }
    const FieldInfo* Field(std::string_view name) const;
    const OperationInfo* Operation(std::string_view name) const;
    bool IsComponent() const { return makeComponent_ != nullptr; }
    /// Null for anything but a component that can stand on its own.
    Component* MakeComponent() const { return makeComponent_ ? makeComponent_() : nullptr; }
    /// Copies every listed field.
    void Copy(void* to, const void* from, CopyMap* map) const;
    /// The same for a record. One without a field list can't be copied deeply: that is logged as an error.
    void CopyRecord(void* to, const void* from, CopyMap* map) const;

private:
    friend class FieldList;
    friend class Component;
    friend class World;
    friend class Object;
    friend struct Hooks;
    template <class T, class B>
    friend struct TypeEntry;
    static Type& Make(std::type_index key, const char* name);
    static const Type& ByKey(std::type_index key, const char* fallback, Component* (*make)());
    void Complete() const;

    std::string name_;
    Type* base_ = nullptr;
    uint32_t baseOffset_ = 0;
    void (*list_)(class FieldList&) = nullptr;
    Component* (*makeComponent_)() = nullptr;
    std::vector<FieldInfo> fields_;
    std::vector<OperationInfo> operations_;
    bool complete_ = false;
    // For components: which hooks the class leaves to the base, and those that live on objects that are on.
    mutable uint8_t noHooks_ = 0;
    mutable std::vector<Component*> live_;
};

/// What the body of FIELDS writes into.
class FieldList {
public:
    explicit FieldList(Type& type) : type_(type) {}
    void Add(const char* name, size_t offset, const Kind& kind) {
        type_.fields_.push_back({name, static_cast<uint32_t>(offset), &kind, false});
    }
    void Add(const char* name, void (*call)(void*, const Value&)) {
        type_.operations_.push_back({name, call, 0});
    }
    void LastIsOptional() { type_.fields_.back().optional = true; }

private:
    Type& type_;
};

template <class T>
Component* MakeComponentOf() {
    if constexpr (std::is_base_of_v<Component, T> && std::is_default_constructible_v<T>)
        return new T();
    else
        return nullptr;
}

template <class T>
const Type& Type::Of() {
    Component* (*make)() = nullptr;
    if constexpr (std::is_base_of_v<Component, T> && std::is_default_constructible_v<T>)
        make = &MakeComponentOf<T>;
    static const Type& type = ByKey(typeid(T), typeid(T).name(), make);
    return type;
}

template <class T, class B>
struct TypeEntry {
    TypeEntry(const char* name, void (*list)(FieldList&)) {
        Type& type = Type::Make(typeid(T), name);
        type.list_ = list;
        if constexpr (std::is_base_of_v<Component, T> && std::is_default_constructible_v<T>)
            type.makeComponent_ = &MakeComponentOf<T>;
        if constexpr (!std::is_void_v<B>) {
            type.base_ = &Type::Make(typeid(B), nullptr);
            if constexpr (requires(FieldList& l) { B::ListFields(l); })
                if (!type.base_->list_) type.base_->list_ = &B::ListFields;
            T* probe = reinterpret_cast<T*>(uintptr_t{4096});
            type.baseOffset_ =
                static_cast<uint32_t>(reinterpret_cast<uintptr_t>(static_cast<B*>(probe)) - 4096);
        }
    }
};

/// A template such as BasePanel<T> has no list of its own: it names itself as `Unlisted` and the class whose
/// list serves for it as `ListOf`.
template <class B, class = void>
struct ListedBase {
    using type = B;
};
template <class B>
struct ListedBase<B, std::enable_if_t<std::is_same_v<B, typename B::Unlisted>>> {
    using type = typename B::ListOf;
};
template <class... B>
struct FirstBase {
    using type = void;
};
template <class B, class... Rest>
struct FirstBase<B, Rest...> {
    using type = typename ListedBase<B>::type;
};

// Turns a member function with no or one argument into an operation that takes a Value.
template <auto Method>
struct Caller;
template <class T>
struct FromValue;
template <>
struct FromValue<bool> {
    static bool Get(const Value& v) { return ValueToBool(v); }
};
template <>
struct FromValue<int> {
    static int Get(const Value& v) { return ValueToInt(v); }
};
template <>
struct FromValue<float> {
    static float Get(const Value& v) { return ValueToFloat(v); }
};
template <>
struct FromValue<std::string> {
    static std::string Get(const Value& v) { return ValueToText(v); }
};
template <>
struct FromValue<Ref<Object>> {
    static Ref<Object> Get(const Value& v) { return ValueToObject(v); }
};
template <>
struct FromValue<Object*> {
    static Object* Get(const Value& v) { return ValueToObject(v).Get(); }
};
template <class C, class R, R (C::*Method)()>
struct Caller<Method> {
    static void Call(void* o, const Value&) { (static_cast<C*>(o)->*Method)(); }
};
template <class C, class R, class A, R (C::*Method)(A)>
struct Caller<Method> {
    static void Call(void* o, const Value& v) {
        using Plain = std::remove_cvref_t<A>;
        if constexpr (std::is_enum_v<Plain>)
            (static_cast<C*>(o)->*Method)(static_cast<Plain>(ValueToInt(v)));
        else
            (static_cast<C*>(o)->*Method)(FromValue<Plain>::Get(v));
    }
};

#define ENGINE_JOIN_(a, b) a##b
#define ENGINE_JOIN(a, b) ENGINE_JOIN_(a, b)

// Every class has a list type of its own, so that the macro works inside of namespaces as well as outside.
#define FIELDS(Class, ...) ENGINE_FIELDS(Class, ENGINE_JOIN(FieldList, __COUNTER__), __VA_ARGS__)
#define ENGINE_FIELDS(Class, Name, ...)                                                                    \
    namespace {                                                                                            \
    struct Name {                                                                                          \
        using Self = Class;                                                                                \
        static void Fill(engine::FieldList& list);                                                         \
        static inline const engine::TypeEntry<Class, typename engine::FirstBase<__VA_ARGS__>::type> entry{ \
            #Class, &Fill};                                                                                \
    };                                                                                                     \
    }                                                                                                      \
    void Name::Fill([[maybe_unused]] engine::FieldList& list)

/// A public data member.
#define FIELD(member) \
    list.Add(#member, __builtin_offsetof(Self, member), engine::KindOf<decltype(Self::member)>())
/// A reference that a layout may leave out. One listed with FIELD must be there, or the layout is in error.
#define FIELD_OPTIONAL(member) (FIELD(member), list.LastIsOptional())
/// A public data member under another name in layouts and tables.
#define FIELD_AS(name, member) \
    list.Add(name, __builtin_offsetof(Self, member), engine::KindOf<decltype(Self::member)>())
/// A public member function with no or one argument (bool, int, float, enum, text, object).
#define OPERATION(method) list.Add(#method, &OperationCall<&Self::method, Self>)

template <auto Method, class Self>
void OperationCall(void* object, const Value& argument) {
    Caller<Method>::Call(static_cast<Self*>(object), argument);
}

// ---- Enumerations -------------------------------------------------------------------------------

/// Names and numbers of an enumeration, in the order of its list.
class EnumNames {
public:
    static EnumNames& Of(std::type_index key);
    void Add(const char* name, int64_t value);
    /// The name, or the number's text when the value has none.
    std::string Text(int64_t value) const;
    bool Has(int64_t value) const { return names_.count(value) != 0; }
    /// Takes a name (exact case) or a whole number.
    bool Parse(std::string_view text, int64_t& value) const;
    const std::vector<std::pair<std::string, int64_t>>& List() const { return list_; }

private:
    std::vector<std::pair<std::string, int64_t>> list_;
    std::unordered_map<std::string, int64_t> values_;
    std::unordered_map<int64_t, std::string> names_;
};

/// In a source file, once per enumeration:  ENUM(GameState, Logic, ChooseRole, Pause)
#define ENUM(E, ...)                                                                 \
    static const bool ENGINE_JOIN(enumEntry, __COUNTER__) = [] {                     \
        using enum E;                                                                \
        engine::AddEnumNames(typeid(E), #__VA_ARGS__, {ENGINE_VALUES(__VA_ARGS__)}); \
        return true;                                                                 \
    }()
#define ENGINE_VALUES(...) __VA_ARGS__

struct EnumValue {
    int64_t value;
    template <class E, class = std::enable_if_t<std::is_enum_v<E>>>
    constexpr EnumValue(E e) : value(static_cast<int64_t>(e)) {}
};
void AddEnumNames(std::type_index key, std::string_view names, std::initializer_list<EnumValue> values);

/// The value's name, or its number when it has none.
template <class E>
std::string EnumText(E value) {
    return EnumNames::Of(typeid(E)).Text(static_cast<int64_t>(value));
}
/// False when the text is neither a name nor a number; `value` is then left alone.
template <class E>
bool ParseEnum(std::string_view text, E& value) {
    int64_t number;
    if (!EnumNames::Of(typeid(E)).Parse(text, number)) return false;
    value = static_cast<E>(number);
    return true;
}

// ---- Kinds --------------------------------------------------------------------------------------

bool ReadFloats(std::string_view text, float* values, int count);
bool ReadBool(std::string_view text, bool& value);
void WriteFloats(const float* values, int count, std::string& to);
/// The component of type T on the object, for binding references.
template <class T>
T* ComponentOn(Object* object);

/// Things shared by name (pictures, clips, materials) say how to find one: specialise with
/// `static std::shared_ptr<const T> Load(std::string_view name)` and `static std::string Name(const T&)`.
template <class T>
struct AssetKind;

namespace kinds {

template <class T>
void CopyPlain(void* to, const void* from, CopyMap*) {
    *static_cast<T*>(to) = *static_cast<const T*>(from);
}

template <class T>
struct IsRef : std::false_type {};
template <class T>
struct IsRef<Ref<T>> : std::true_type {
    using target = T;
};
template <class T>
struct IsShared : std::false_type {};
template <class T>
struct IsShared<std::shared_ptr<T>> : std::true_type {
    using target = T;
};
template <class T>
struct IsShared<Shared<T>> : std::true_type {
    using target = T;
};
template <class T>
struct IsList : std::false_type {};
template <class T>
struct IsList<std::vector<T>> : std::true_type {
    using element = T;
};
template <class T>
struct IsList<List<T>> : std::true_type {
    using element = T;
};
template <class T>
struct IsArray : std::false_type {};
template <class T, size_t N>
struct IsArray<std::array<T, N>> : std::true_type {
    using element = T;
    static constexpr size_t count = N;
};
template <class T, size_t N>
struct IsArray<Array<T, N>> : std::true_type {
    using element = T;
    static constexpr size_t count = N;
};
template <class T>
struct IsMap : std::false_type {};
template <class K, class V>
struct IsMap<std::map<K, V>> : std::true_type {
    using key = K;
    using mapped = V;
};
template <class K, class V>
struct IsMap<Dictionary<K, V>> : std::true_type {
    using key = K;
    using mapped = V;
};
template <class T>
struct IsEvent : std::false_type {};
template <class... A>
struct IsEvent<Event<A...>> : std::true_type {};
template <class T, class = void>
struct IsAsset : std::false_type {};
template <class T>
struct IsAsset<T, std::void_t<decltype(&AssetKind<T>::Load)>> : std::true_type {};

template <class T>
Kind Make() {
    Kind k;
    k.size = sizeof(T);
    if constexpr (std::is_same_v<T, bool>) {
        k.shape = Shape::Bool;
        k.copy = &CopyPlain<T>;
        k.read = [](void* to, std::string_view t) { return ReadBool(t, *static_cast<bool*>(to)); };
        k.write = [](const void* v, std::string& to) {
            to += *static_cast<const bool*>(v) ? "true" : "false";
        };
    } else if constexpr (std::is_integral_v<T>) {
        k.shape = Shape::Int;
        k.copy = &CopyPlain<T>;
        k.read = [](void* to, std::string_view t) {
            int64_t n;
            if (!ParseInt64(t, n) || static_cast<int64_t>(static_cast<T>(n)) != n) return false;
            *static_cast<T*>(to) = static_cast<T>(n);
            return true;
        };
        k.write = [](const void* v, std::string& to) { to += std::to_string(*static_cast<const T*>(v)); };
    } else if constexpr (std::is_floating_point_v<T>) {
        k.shape = Shape::Float;
        k.copy = &CopyPlain<T>;
        k.read = [](void* to, std::string_view t) {
            double n;
            if (!ParseDouble(t, n)) return false;
            *static_cast<T*>(to) = static_cast<T>(n);
            return true;
        };
        k.write = [](const void* v, std::string& to) { to += NumberText(*static_cast<const T*>(v)); };
    } else if constexpr (std::is_same_v<T, std::string>) {
        k.shape = Shape::Text;
        k.copy = &CopyPlain<T>;
        k.read = [](void* to, std::string_view t) {
            *static_cast<std::string*>(to) = std::string(t);
            return true;
        };
        k.write = [](const void* v, std::string& to) { to += *static_cast<const std::string*>(v); };
    } else if constexpr (std::is_enum_v<T>) {
        k.shape = Shape::Enum;
        k.copy = &CopyPlain<T>;
        k.read = [](void* to, std::string_view t) { return ParseEnum(t, *static_cast<T*>(to)); };
        k.write = [](const void* v, std::string& to) { to += EnumText(*static_cast<const T*>(v)); };
    } else if constexpr (std::is_same_v<T, Vec2> || std::is_same_v<T, Vec3> || std::is_same_v<T, Vec4> ||
                         std::is_same_v<T, Rect> || std::is_same_v<T, Quat>) {
        k.shape = Shape::Numbers;
        k.copy = &CopyPlain<T>;
        k.read = [](void* to, std::string_view t) {
            return ReadFloats(t, static_cast<float*>(to), sizeof(T) / sizeof(float));
        };
        k.write = [](const void* v, std::string& to) {
            WriteFloats(static_cast<const float*>(v), sizeof(T) / sizeof(float), to);
        };
    } else if constexpr (IsRef<T>::value) {
        using Target = typename IsRef<T>::target;
        k.shape = Shape::Ref;
        k.copy = [](void* to, const void* from, CopyMap* map) {
            T ref = *static_cast<const T*>(from);
            if (map)
                if (Target* old = ref.Get())
                    if (Tracked* moved = map->Find(old)) ref = static_cast<Target*>(moved);
            *static_cast<T*>(to) = ref;
        };
        k.bind = [](void* to, Object* object) {
            Target* found = ComponentOn<Target>(object);
            if (found || !object) *static_cast<T*>(to) = found;
            return found != nullptr;
        };
    } else if constexpr (IsShared<T>::value) {
        using Target = typename IsShared<T>::target;
        using Plain = std::remove_const_t<Target>;
        if constexpr (IsAsset<Plain>::value) {
            k.shape = Shape::Asset;
            k.copy = &CopyPlain<T>;
            k.read = [](void* to, std::string_view t) {
                auto found = AssetKind<Plain>::Load(t);
                if (!found && !t.empty()) return false;
                *static_cast<T*>(to) = found;
                return true;
            };
            k.write = [](const void* v, std::string& to) {
                if (auto& p = *static_cast<const T*>(v)) to += AssetKind<Plain>::Name(*p);
            };
        } else {
            k.shape = Shape::Shared;
            k.type = [] { return &Type::Of<Plain>(); };
            k.copy = [](void* to, const void* from, CopyMap* map) {
                const T& old = *static_cast<const T*>(from);
                if (!old) {
                    static_cast<T*>(to)->reset();
                    return;
                }
                if (map)
                    if (auto it = map->records.find(old.get()); it != map->records.end()) {
                        *static_cast<T*>(to) = std::static_pointer_cast<Plain>(it->second);
                        return;
                    }
                auto made = std::make_shared<Plain>();
                CopyMap own;
                if (!map) map = &own;
                map->records[old.get()] = made;
                Type::Of<Plain>().CopyRecord(made.get(), old.get(), map);
                *static_cast<T*>(to) = made;
            };
            k.record = [](void* v, bool make) -> void* {
                T& p = *static_cast<T*>(v);
                if (!p && make) p = std::make_shared<Plain>();
                return const_cast<Plain*>(p.get());
            };
        }
    } else if constexpr (IsList<T>::value) {
        using E = typename IsList<T>::element;
        static_assert(!std::is_same_v<T, std::vector<bool>>, "use List<bool>");
        k.shape = Shape::List;
        k.element = [] { return &KindOf<E>(); };
        k.copy = [](void* to, const void* from, CopyMap* map) {
            const T& old = *static_cast<const T*>(from);
            T& fresh = *static_cast<T*>(to);
            fresh.resize(old.size());
            const Kind& e = KindOf<E>();
            for (size_t i = 0; i < old.size(); i++) e.copy(&fresh[i], &old[i], map);
        };
        k.count = [](const void* v) { return static_cast<const T*>(v)->size(); };
        k.at = [](void* v, size_t i) -> void* { return &(*static_cast<T*>(v))[i]; };
        k.resize = [](void* v, size_t n) { static_cast<T*>(v)->resize(n); };
    } else if constexpr (IsArray<T>::value) {
        using E = typename IsArray<T>::element;
        k.shape = Shape::Array;
        k.element = [] { return &KindOf<E>(); };
        k.copy = [](void* to, const void* from, CopyMap* map) {
            const Kind& e = KindOf<E>();
            for (size_t i = 0; i < IsArray<T>::count; i++)
                e.copy(&(*static_cast<T*>(to))[i], &(*static_cast<const T*>(from))[i], map);
        };
        k.count = [](const void*) { return IsArray<T>::count; };
        k.at = [](void* v, size_t i) -> void* { return &(*static_cast<T*>(v))[i]; };
    } else if constexpr (IsMap<T>::value) {
        using V = typename IsMap<T>::mapped;
        k.shape = Shape::Map;
        k.copy = [](void* to, const void* from, CopyMap* map) {
            T fresh;
            for (auto& [key, old] : *static_cast<const T*>(from)) KindOf<V>().copy(&fresh[key], &old, map);
            *static_cast<T*>(to) = std::move(fresh);
        };
        using Key = typename IsMap<T>::key;
        k.element = [] { return &KindOf<V>(); };
        k.entry = [](void* map, std::string_view text) -> void* {
            Key key{};
            return KindOf<Key>().read(&key, text) ? &(*static_cast<T*>(map))[key] : nullptr;
        };
        k.each = [](const void* map, void (*call)(void*, const std::string&, const void*, const Kind&),
                    void* to) {
            for (auto& [key, value] : *static_cast<const T*>(map)) {
                std::string text;
                KindOf<Key>().write(&key, text);
                call(to, text, &value, KindOf<V>());
            }
        };
    } else if constexpr (IsEvent<T>::value) {
        k.shape = Shape::Event;
        k.copy = [](void* to, const void* from, CopyMap* map) {
            static_cast<T*>(to)->CopyLayout(*static_cast<const T*>(from), map);
        };
        k.addCall = [](void* event, BoundCall& call) { static_cast<T*>(event)->Bind(std::move(call)); };
    } else if constexpr (std::is_class_v<T> && std::is_copy_assignable_v<T>) {
        k.shape = Shape::Record;
        k.type = [] { return &Type::Of<T>(); };
        k.copy = [](void* to, const void* from, CopyMap* map) { Type::Of<T>().CopyRecord(to, from, map); };
        k.record = [](void* v, bool) { return v; };
    }
    return k;
}

}  // namespace kinds

template <>
const Kind& KindOf<Color>();

template <class T>
const Kind& KindOf() {
    static const Kind kind = kinds::Make<T>();
    return kind;
}

// The kinds that nearly every class has are made once, not in every source file.
// clang-format off
#define ENGINE_COMMON_KINDS(EACH)                                                            \
    EACH(bool) EACH(int) EACH(float) EACH(std::string) EACH(Vec2) EACH(Vec3) EACH(List<int>) \
    EACH(List<float>) EACH(List<std::string>) EACH(List<Vec3>) EACH(Ref<Object>) EACH(List<Ref<Object>>)
// clang-format on
#define ENGINE_KIND_ELSEWHERE(T) extern template const Kind& KindOf<T>();
ENGINE_COMMON_KINDS(ENGINE_KIND_ELSEWHERE)

/// Deep copy of a record, by its field list. Records shared inside it stay shared in the copy.
template <class T>
T CloneRecord(const T& from) {
    T copy{};
    CopyMap map;
    Type::Of<T>().CopyRecord(&copy, &from, &map);
    return copy;
}

}  // namespace engine
