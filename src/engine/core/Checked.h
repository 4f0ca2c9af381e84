// What game code holds its data in. A mistake with one of these throws, and so ends the hook, routine or
// listener that made it, with a line in the log; the program goes on.
#pragma once
#include <algorithm>
#include <array>
#include <deque>
#include <memory>
#include <type_traits>
#include <vector>

#include "engine/core/Ref.h"

namespace engine {

[[noreturn]] void ThrowOutside(long long index, size_t count);
[[noreturn]] void ThrowDivisionByZero();

/// A record that several may hold. `->` and `*` throw when there is none.
template <class T>
class Shared : public std::shared_ptr<T> {
public:
    Shared() = default;
    Shared(std::nullptr_t) {}
    template <class U, class = std::enable_if_t<std::is_convertible_v<U*, T*>>>
    Shared(std::shared_ptr<U> other) : std::shared_ptr<T>(std::move(other)) {}

    T* operator->() const { return &**this; }
    T& operator*() const {
        T* target = this->get();
        if (!target) ThrowNone(typeid(Shared).name());
        return *target;
    }
};

template <class T, class... A>
Shared<T> MakeShared(A&&... arguments) {
    return std::make_shared<T>(std::forward<A>(arguments)...);
}

/// A pointer that may be none, for use at once. What is kept over a frame is a Ref.
template <class T>
class Maybe {
public:
    Maybe(T* pointer = nullptr) : pointer_(pointer) {}
    operator T*() const { return pointer_; }
    T* operator->() const { return &**this; }
    T& operator*() const {
        if (!pointer_) ThrowNone(typeid(Maybe).name());
        return *pointer_;
    }

private:
    T* pointer_;
};

inline size_t CheckedIndex(long long index, size_t count) {
    if (static_cast<size_t>(index) >= count) ThrowOutside(index, count);
    return static_cast<size_t>(index);
}

/// Flags stand in a deque, whose entries are real bools.
template <class T>
using ListBase = std::conditional_t<std::is_same_v<T, bool>, std::deque<T>, std::vector<T>>;

/// A vector that throws when it is read past its ends. A loop whose body may change the list walks a copy.
template <class T>
class List : public ListBase<T> {
    using Base = ListBase<T>;

public:
    using Base::Base;
    List() = default;
    List(Base other) : Base(std::move(other)) {}

    T& operator[](long long index) { return Base::operator[](CheckedIndex(index, this->size())); }
    const T& operator[](long long index) const { return Base::operator[](CheckedIndex(index, this->size())); }
    T& front() { return (*this)[0]; }
    const T& front() const { return (*this)[0]; }
    T& back() { return (*this)[Count() - 1]; }
    const T& back() const { return (*this)[Count() - 1]; }
    void pop_back() { RemoveAt(Count() - 1); }

    int Count() const { return static_cast<int>(this->size()); }
    bool HasIndex(long long index) const { return static_cast<size_t>(index) < this->size(); }
    /// Of the first equal entry; -1 when there is none.
    int IndexOf(const T& value) const {
        for (int i = 0; i < Count(); i++)
            if (Base::operator[](static_cast<size_t>(i)) == value) return i;
        return -1;
    }
    bool Contains(const T& value) const { return IndexOf(value) >= 0; }
    /// Takes the first equal entry away; false when there is none.
    bool Remove(const T& value) {
        int index = IndexOf(value);
        if (index >= 0) RemoveAt(index);
        return index >= 0;
    }
    void RemoveAt(long long index) {
        this->erase(this->begin() + static_cast<long>(CheckedIndex(index, this->size())));
    }
    /// `index` may be the count.
    void Insert(long long index, T value) {
        this->insert(this->begin() + static_cast<long>(CheckedIndex(index, this->size() + 1)),
                     std::move(value));
    }
};

/// A fixed number of entries, checked like a List.
template <class T, size_t N>
struct Array {
    T entries[N];

    constexpr T& operator[](long long index) { return entries[Check(index)]; }
    constexpr const T& operator[](long long index) const { return entries[Check(index)]; }
    static constexpr size_t size() { return N; }
    static constexpr int Count() { return static_cast<int>(N); }
    static constexpr bool HasIndex(long long index) { return static_cast<size_t>(index) < N; }
    constexpr T* begin() { return entries; }
    constexpr T* end() { return entries + N; }
    constexpr const T* begin() const { return entries; }
    constexpr const T* end() const { return entries + N; }
    constexpr T& front() { return entries[0]; }
    constexpr const T& front() const { return entries[0]; }
    constexpr T& back() { return entries[N - 1]; }
    constexpr const T& back() const { return entries[N - 1]; }
    constexpr void fill(const T& value) { std::fill(begin(), end(), value); }
    int IndexOf(const T& value) const {
        const T* found = std::find(begin(), end(), value);
        return found == end() ? -1 : static_cast<int>(found - begin());
    }
    bool Contains(const T& value) const { return IndexOf(value) >= 0; }
    bool operator==(const Array& other) const { return std::equal(begin(), end(), other.begin()); }

private:
    static constexpr size_t Check(long long index) {
        if (!HasIndex(index)) ThrowOutside(index, N);
        return static_cast<size_t>(index);
    }
};
template <class T, class... Rest>
Array(T, Rest...) -> Array<T, 1 + sizeof...(Rest)>;

/// Whole numbers, cut toward zero. Throws for a divisor of 0.
template <class A, class B, class R = std::common_type_t<A, B>>
    requires std::is_integral_v<R>
R Divide(A a, B b) {
    if (b == 0) ThrowDivisionByZero();
    // The lowest number over -1 traps in the processor; negating it wraps round.
    if (std::is_signed_v<R> && static_cast<R>(b) == static_cast<R>(-1)) return 0 - static_cast<R>(a);
    return static_cast<R>(a) / static_cast<R>(b);
}
/// Has the sign of `a`. Throws for a divisor of 0.
template <class A, class B, class R = std::common_type_t<A, B>>
    requires std::is_integral_v<R>
R Remainder(A a, B b) {
    return static_cast<R>(a) - Divide(a, b) * static_cast<R>(b);
}

}  // namespace engine
