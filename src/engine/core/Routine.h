// Timed routines: functions that run a stretch, wait, and go on in a later frame.
//
//     Routine ShowThenHide() {
//         panel->SetOn(true);
//         co_await Seconds(2);
//         panel->SetOn(false);
//     }
//     ...
//     StartRoutine(ShowThenHide());
//
// A routine belongs to the component that starts it. One that is a member of another component also ends with
// that one. It takes its arguments by value, which the compiler checks; start no lambda that captures. Inside
// a co_await a lambda captures by reference only, since g++ 12 destroys what it has copied there twice;
// tools/lint checks that.
#pragma once
#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <string_view>
#include <type_traits>
#include <utility>

#include "engine/core/Ref.h"

namespace engine {

class Component;
struct RoutineState;
/// Empty when nothing was started.
using RoutineHandle = std::shared_ptr<RoutineState>;
/// False once the routine has ended or was stopped.
bool IsRunning(const RoutineHandle& routine);

enum class WaitKind : unsigned char { Frame, FixedStep, Seconds, RealSeconds, Until, Routine };
struct Wait {
    WaitKind kind = WaitKind::Frame;
    float seconds = 0;
    std::function<bool()> done;
    RoutineHandle other;
};
inline Wait NextFrame() { return {}; }
inline Wait NextFixedStep() { return {WaitKind::FixedStep, 0, {}, {}}; }
/// Scaled time; stands still at time scale 0. 0 seconds: the next frame.
inline Wait Seconds(float seconds) { return {WaitKind::Seconds, seconds, {}, {}}; }
inline Wait RealSeconds(float seconds) { return {WaitKind::RealSeconds, seconds, {}, {}}; }
/// Asked once a frame. A lambda inside a co_await captures by reference: the compiler destroys what it has
/// copied twice.
///     co_await Until([&] { return load->done; });
template <class F>
Wait Until(F done) {
    static_assert(std::is_trivially_destructible_v<F>, "capture by reference");
    return {WaitKind::Until, 0, std::move(done), {}};
}
/// Until the other one has ended; goes on in the same frame.
inline Wait Ended(RoutineHandle other) { return {WaitKind::Routine, 0, {}, std::move(other)}; }

class Routine {
public:
    struct promise_type {
        promise_type() = default;
        /// Gets the routine's own arguments; for a member function the first is its object.
        template <class First, class... Rest>
        promise_type(First&& first, Rest&&...) {
            if constexpr (std::is_convertible_v<decltype(&first), const Tracked*>) self = AnyRef(&first);
        }
        AnyRef self;
        Wait wait;
        std::exception_ptr error;
        Routine get_return_object() {
            return Routine(std::coroutine_handle<promise_type>::from_promise(*this));
        }
        std::suspend_always initial_suspend() noexcept { return {}; }
        std::suspend_always final_suspend() noexcept { return {}; }
        std::suspend_always await_transform(Wait w) {
            wait = std::move(w);
            return {};
        }
        void return_void() {}
        void unhandled_exception() { error = std::current_exception(); }
    };
    Routine(Routine&& other) noexcept : handle_(std::exchange(other.handle_, nullptr)) {}
    Routine& operator=(Routine&&) = delete;
    ~Routine() {
        if (handle_) handle_.destroy();
    }

private:
    friend class World;
    friend class Component;
    friend struct RoutineState;
    explicit Routine(std::coroutine_handle<promise_type> handle) : handle_(handle) {}
    std::coroutine_handle<promise_type> handle_;
};

}  // namespace engine

template <class... A>
struct std::coroutine_traits<engine::Routine, A...> {
    template <class T>
    static constexpr bool kStays =
        !std::is_reference_v<T> && !std::is_same_v<std::remove_cv_t<T>, std::string_view>;
    template <class First = int, class... Rest>
    static constexpr bool Stay() {
        return (kStays<First> || std::is_base_of_v<engine::Tracked, std::remove_cvref_t<First>>) &&
               (kStays<Rest> && ...);
    }
    static_assert(Stay<A...>(),
                  "a routine takes its arguments by value, and is static or a member of a component");
    using promise_type = engine::Routine::promise_type;
};
