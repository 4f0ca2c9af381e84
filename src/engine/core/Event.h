// Events. Two kinds of listeners: set in a layout (countable, lasting) and added by code.
#pragma once
#include <cstring>
#include <functional>
#include <memory>
#include <string>
#include <type_traits>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/core/Log.h"
#include "engine/core/Ref.h"
#include "engine/core/Value.h"

namespace engine {

/// A call that a layout binds: an operation of a component, with an optional fixed argument.
struct BoundCall {
    Ref<Component> target;
    std::string operation;
    Value argument;  ///< none: the event's own first argument is handed on
    void Run(const Value& own) const;
};
void MoveBoundCall(BoundCall& call, const CopyMap* map);

using ListenerId = uint64_t;
ListenerId NextListenerId();

/// A raise runs over the listeners as they are at its start, in order; listeners may come, go or raise again
/// meanwhile. A listener whose owner is destroyed is skipped; one whose owner is only hidden still runs.
template <class... A>
class Event {
public:
    using Call = std::function<void(A...)>;

    Event() = default;
    // Copies of an event start without code listeners; see CopyLayout.
    Event(const Event& other) : layout_(other.layout_) {}
    Event& operator=(const Event& other) {
        layout_ = other.layout_;
        return *this;
    }

    ListenerId Add(Call call) { return Add(AnyRef(), std::move(call)); }
    /// Skipped once `owner` is destroyed.
    ListenerId Add(const Tracked* owner, Call call) { return Add(AnyRef(owner), std::move(call)); }
    /// A member function, which Remove(owner, method) finds again.
    template <class T, class R>
    ListenerId Add(T* owner, R (T::*method)(A...)) {
        ListenerId id = Add(AnyRef(owner), [owner, method](A... a) { (owner->*method)(a...); });
        std::memcpy(&list_->back().method, &method, std::min(sizeof method, sizeof(Method)));
        return id;
    }
    bool Remove(ListenerId id) {
        return RemoveIf([&](const Listener& l) { return l.id == id; });
    }
    template <class T, class R>
    bool Remove(T* owner, R (T::*method)(A...)) {
        Method wanted{};
        std::memcpy(&wanted, &method, std::min(sizeof method, sizeof(Method)));
        AnyRef ref(owner);
        return RemoveIf([&](const Listener& l) { return l.owner == ref && l.method == wanted; });
    }
    /// Those added by code; the layout's stay.
    void RemoveAll() { list_.reset(); }

    /// Layout only: a call to a named operation.
    void Bind(BoundCall call) { layout_.push_back(std::move(call)); }
    int LayoutCount() const { return static_cast<int>(layout_.size()); }
    int Count() const { return LayoutCount() + (list_ ? static_cast<int>(list_->size()) : 0); }
    bool Empty() const { return Count() == 0; }

    void Raise(A... a) const {
        if (!layout_.empty()) {
            Value own;
            if constexpr (sizeof...(A) > 0) own = FirstValue(a...);
            auto calls = layout_;
            for (auto& call : calls) Guard(call.operation.c_str(), [&] { call.Run(own); });
        }
        if (!list_) return;
        auto now = list_;  // a change while raising makes a new list
        for (const Listener& l : *now)
            if (!l.IsDead()) Guard("event listener", [&] { l.call(a...); });
    }
    void operator()(A... a) const { Raise(a...); }

    void CopyLayout(const Event& from, CopyMap* map) {
        layout_ = from.layout_;
        for (auto& call : layout_) MoveBoundCall(call, map);
    }

private:
    using Method = std::array<unsigned char, 16>;
    struct Listener {
        ListenerId id;
        AnyRef owner;
        Method method;
        Call call;
        bool IsDead() const { return owner.IsSet() && !owner.Alive(); }
    };
    using Listeners = std::vector<Listener>;

    ListenerId Add(AnyRef owner, Call call) {
        ListenerId id = NextListenerId();
        list_ = list_ ? std::make_shared<Listeners>(*list_) : std::make_shared<Listeners>();
        std::erase_if(*list_, [](const Listener& l) { return l.IsDead(); });
        list_->push_back({id, owner, {}, std::move(call)});
        return id;
    }
    /// Takes the first match away.
    template <class F>
    bool RemoveIf(F match) {
        if (!list_) return false;
        for (size_t i = 0; i < list_->size(); i++)
            if (match((*list_)[i])) {
                list_ = std::make_shared<Listeners>(*list_);
                list_->erase(list_->begin() + static_cast<long>(i));
                return true;
            }
        return false;
    }
    template <class F, class... Rest>
    static Value FirstValue(const F& first, const Rest&...) {
        if constexpr (std::is_enum_v<F>)
            return static_cast<int>(first);
        else if constexpr (std::is_constructible_v<Value, F>)
            return Value(first);
        else
            return {};
    }

    std::vector<BoundCall> layout_;
    std::shared_ptr<Listeners> list_;
};

extern template class Event<>;
extern template class Event<bool>;
extern template class Event<int>;

}  // namespace engine
