// Code that is kept to be called later.
#pragma once
#include <functional>
#include <utility>

#include "engine/core/Ref.h"

namespace engine {

/// A stored callback. It runs as a copy, so it may replace or clear itself. An empty one does nothing.
template <class... A>
class Callback : public std::function<void(A...)> {
    using Base = std::function<void(A...)>;

public:
    using Base::Base;
    Callback() = default;
    Callback(Base call) : Base(std::move(call)) {}

    void operator()(A... arguments) const {
        if (Base copy = static_cast<const Base&>(*this)) copy(std::forward<A>(arguments)...);
    }
};

/// `call`, for as long as `owner` lives; afterwards it does nothing. Every callback that captures `this` and
/// outlives its call is made so:  Ask("Leave?", Weak(this, [this] { Leave(); }));
template <class F>
auto Weak(const Tracked* owner, F call) {
    return [life = AnyRef(owner), call = std::move(call)]<class... A>(
               A&&... arguments) mutable -> decltype(void(std::declval<F&>()(std::declval<A>()...))) {
        if (life.Alive()) call(std::forward<A>(arguments)...);
    };
}

}  // namespace engine
