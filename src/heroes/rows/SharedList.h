#pragma once
#include "shell/base/Prelude.h"

/// A list that several records hold together: assigning it shares the entries, a deep copy gets its own.
template <class T>
class SharedList {
public:
    SharedList() : SharedList(0) {}
    explicit SharedList(int count) : SharedList(List<T>(static_cast<size_t>(count))) {}
    SharedList(List<T> entries) : entries_(std::make_shared<List<T>>(std::move(entries))) {}
    SharedList(const SharedList&) = default;
    SharedList& operator=(const SharedList&) = default;

    template <class Index>
    T& operator[](Index index) const {
        return (*entries_)[index];
    }
    bool operator==(const SharedList& other) const { return *entries_ == *other.entries_; }
    int Count() const { return entries_->Count(); }
    size_t size() const { return entries_->size(); }
    auto begin() const { return entries_->begin(); }
    auto end() const { return entries_->end(); }
    List<T>& Entries() const { return *entries_; }
    operator List<T>&() const { return *entries_; }

    /// For field lists.
    static Kind DeepCopyKind() {
        Kind kind;
        kind.size = sizeof(SharedList);
        kind.copy = [](void* to, const void* from, CopyMap* map) {
            List<T> copy;
            KindOf<List<T>>().copy(&copy, &static_cast<const SharedList*>(from)->Entries(), map);
            *static_cast<SharedList*>(to) = SharedList(std::move(copy));
        };
        return kind;
    }

private:
    std::shared_ptr<List<T>> entries_;
};

/// In place of FIELD, for a member that is a SharedList.
#define FIELD_SHARED_LIST(member)                                            \
    static const Kind member##Kind = decltype(Self::member)::DeepCopyKind(); \
    list.Add(#member, __builtin_offsetof(Self, member), member##Kind)
