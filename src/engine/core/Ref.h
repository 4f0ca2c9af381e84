// Checked handles. A Ref to a destroyed object or component reads as none, everywhere.
#pragma once
#include <cstdint>
#include <stdexcept>
#include <string>
#include <type_traits>
#include <vector>

namespace engine {

/// Thrown when code reaches through a reference that is none. The engine logs it and ends that call only.
struct NoneError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// Base of everything that a Ref can point at.
class Tracked {
public:
    Tracked(const Tracked&) = delete;
    Tracked& operator=(const Tracked&) = delete;
    bool Destroyed() const { return generations()[slot_] != generation_; }

protected:
    Tracked();
    virtual ~Tracked();
    /// From here on every Ref to this reads as none. The memory stays until the frame is over.
    void Invalidate();

private:
    template <class T>
    friend class Ref;
    friend class AnyRef;
    friend struct CopyMap;
    static std::vector<uint32_t>& generations() { return *table_; }
    static std::vector<uint32_t>* table_;
    uint32_t slot_;
    uint32_t generation_;
    // The copy that the last deep copy made of this.
    mutable Tracked* copy_ = nullptr;
    mutable uint32_t copyRun_ = 0;
};

[[noreturn]] void ThrowNone(const char* type);

template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    /// `pointer` may be none.
    Ref(T* pointer) : pointer_(pointer) {
        if (pointer) {
            const Tracked* tracked = pointer;
            slot_ = tracked->slot_;
            generation_ = tracked->generation_;
        }
    }
    template <class U, class = std::enable_if_t<std::is_convertible_v<U*, T*> && !std::is_same_v<U, T>>>
    Ref(const Ref<U>& other) : pointer_(other.pointer_), slot_(other.slot_), generation_(other.generation_) {}

    /// The target, or nullptr when there is none or it was destroyed.
    T* Get() const { return pointer_ && Tracked::generations()[slot_] == generation_ ? pointer_ : nullptr; }
    T* operator->() const { return &**this; }
    T& operator*() const {
        T* target = Get();
        if (!target) ThrowNone(typeid(Ref).name());
        return *target;
    }
    explicit operator bool() const { return Get() != nullptr; }
    template <class U>
    bool operator==(const Ref<U>& other) const {
        return static_cast<const void*>(Get()) == static_cast<const void*>(other.Get());
    }
    bool operator==(const T* other) const { return Get() == other; }
    bool operator==(std::nullptr_t) const { return !Get(); }

private:
    template <class U>
    friend class Ref;
    T* pointer_ = nullptr;
    uint32_t slot_ = 0;
    uint32_t generation_ = 0;
};

/// A Ref to anything, good only for the question whether it still lives.
class AnyRef {
public:
    AnyRef() = default;
    AnyRef(const Tracked* t)
        : set_(t != nullptr), slot_(t ? t->slot_ : 0), generation_(t ? t->generation_ : 0) {}
    /// False when nothing was ever set.
    bool IsSet() const { return set_; }
    bool Alive() const { return set_ && Tracked::generations()[slot_] == generation_; }
    bool operator==(const AnyRef&) const = default;

private:
    bool set_ = false;
    uint32_t slot_ = 0;
    uint32_t generation_ = 0;
};

}  // namespace engine
