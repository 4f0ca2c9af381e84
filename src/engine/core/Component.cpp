/*
 * Carries out a component's on/off switch, its operations by name, its coroutine routines and its
 * delayed calls. Routines and delayed calls each live in one list shared by all components;
 * RunRoutines and RunCalls walk these lists to move the entries on. Both walks go by index up to
 * the size at their start, because the code they run may add entries. Ended entries are only
 * marked, and the walks erase them afterwards.
 */
#include "engine/core/Component.h"

#include "engine/core/Event.h"
#include "engine/core/Hooks.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"

namespace engine {

Component::Component() {
    static uint64_t made = 0;
    order_ = ++made;
}
Component::~Component() = default;

void Component::OnAttached() {}
void Component::OnCreated() {}
void Component::OnShown() {}
void Component::OnFirstFrame() {}
void Component::OnHidden() {}
void Component::OnDestroyed() {}
void Component::OnAppPaused(bool) {}
void Component::OnAppQuit() {}
void Component::OnTriggerEnter(Collider&) {}
void Component::OnTriggerLeave(Collider&) {}

// Switching on before creation only sets the flag; ShowComponent is for components already
// created.
void Component::SetEnabled(bool on) {
    if (enabled_ == on) return;
    enabled_ = on;
    if (!on)
        Hooks::HideComponent(*this);
    else if (created_)
        Hooks::ShowComponent(*this);
}

bool Component::Run(std::string_view operation, const Value& argument) {
    const OperationInfo* found = type_->Operation(operation);
    if (!found) {
        Log::Error(type_->Name() + " has no operation \"" + std::string(operation) + "\"");
        return false;
    }
    // The offset counts from the start of the whole object, which dynamic_cast to void* finds;
    // `this` may point at a base part that lies elsewhere in it.
    found->call(static_cast<char*>(dynamic_cast<void*>(this)) + found->offset, argument);
    return true;
}

// Runs the destruction step while the component is still in its owner's list, then takes it out
// and hands it to RemovedComponents. It is not deleted here, so the memory outlasts this call.
void Component::Remove() {
    if (dying_) return;
    Hooks::DestroyComponent(*this);
    std::erase(owner_->components_, this);
    RemovedComponents().push_back(this);
}

// ---- Routines

struct RoutineState {
    std::coroutine_handle<Routine::promise_type> handle;
    Ref<Component> owner;
    RoutineHandle waiter;  ///< goes on when this one has ended
    double due = 0;
    int waitsSince = 0;
    bool running = false, stopped = false, over = false;
    ~RoutineState() {
        if (handle) handle.destroy();
    }
    static void Resume(const RoutineHandle& r);
};

static std::vector<RoutineHandle>& AllRoutines() {
    static auto* all = new std::vector<RoutineHandle>();
    return *all;
}

bool IsRunning(const RoutineHandle& r) { return r && !r->over; }

// Marks it over before destroying the frame, so that destructors of the frame's locals already see
// it as ended. The coroutine must be suspended here: destroying one that is running is undefined
// behaviour.
static void Finish(const RoutineHandle& r) {
    if (r->over) return;
    r->over = true;
    if (r->handle) r->handle.destroy();
    r->handle = nullptr;
}

/// It is a member of something that is gone.
static bool IsOrphan(const RoutineState& r) {
    const AnyRef& self = r.handle.promise().self;
    return self.IsSet() && !self.Alive();
}

// Runs one stretch, up to the next wait or the end, then either ends the routine and wakes its
// waiter or notes when the new wait began. An orphan is not resumed, only ended.
void RoutineState::Resume(const RoutineHandle& r) {
    const bool orphan = IsOrphan(*r);
    r->running = true;
    if (!orphan) r->handle.resume();
    r->running = false;
    std::exception_ptr error = r->handle.promise().error;
    bool done = orphan || r->handle.done();
    if (error) {
        try {
            std::rethrow_exception(error);
        } catch (...) {
            Component* c = r->owner.Get();
            LogCurrentError(c ? "routine of " + c->GetType().Name() + " on \"" + c->Owner().Name() + "\""
                              : "routine");
        }
    }
    if (done || r->stopped) {
        Component* owner =
            r->stopped ? nullptr : r->owner.Get();  // a stopped one was counted out when it was stopped
        Finish(r);
        if (owner) owner->routines_--;
        if (RoutineHandle waiter = std::move(r->waiter); waiter && !waiter->over && !waiter->running)
            Resume(waiter);
        return;
    }
    Wait& wait = r->handle.promise().wait;
    r->waitsSince = Time::Frame();
    if (wait.kind == WaitKind::Seconds) r->due = Time::ExactNow() + wait.seconds;
    if (wait.kind == WaitKind::RealSeconds) r->due = Time::RealNow() + wait.seconds;
    // There is room for one waiter. A second routine waiting for the same one takes the place of
    // the first, which then goes on when RunRoutines sees that the other has ended.
    if (wait.kind == WaitKind::Routine && IsRunning(wait.other)) wait.other->waiter = r;
}

void RunRoutines(bool fixedStep) {
    auto& all = AllRoutines();
    for (size_t i = 0, n = all.size(); i < n; i++) {
        RoutineHandle r = all[i];
        if (r->over || r->running) continue;
        if (IsOrphan(*r)) {
            RoutineState::Resume(r);  // only ends it
            continue;
        }
        Wait& wait = r->handle.promise().wait;
        bool due = false;
        constexpr double kTolerance = 1e-4;
        if (fixedStep != (wait.kind == WaitKind::FixedStep)) continue;
        // Keeps a wait that began in this frame from ending in it. Fixed-step waits are exempt and
        // can end at each step, even within one frame.
        if (!fixedStep && r->waitsSince == Time::Frame()) continue;
        switch (wait.kind) {
            case WaitKind::Frame:
            case WaitKind::FixedStep:
                due = true;
                break;
            case WaitKind::Seconds:
                // With due at 10.5, a clock at 10.49995 is close enough; without the tolerance,
                // rounding could cost another frame.
                due = Time::ExactNow() + kTolerance >= r->due;
                break;
            case WaitKind::RealSeconds:
                due = Time::RealNow() + kTolerance >= r->due;
                break;
            case WaitKind::Until:
                // A missing condition counts as met, and so does one that Guard reports as failed;
                // otherwise a broken condition could hold the routine for ever.
                if (!Guard("routine's wait", [&] { due = !wait.done || wait.done(); })) due = true;
                break;
            case WaitKind::Routine:
                due = !IsRunning(wait.other);
                break;
        }
        if (due) RoutineState::Resume(r);
    }
    if (!fixedStep) std::erase_if(all, [](auto& r) { return r->over; });
}

RoutineHandle Component::StartRoutine(Routine routine) {
    if (Destroyed() || !owner_->IsOn()) return nullptr;
    auto r = std::make_shared<RoutineState>();
    r->handle = std::exchange(routine.handle_, nullptr);
    r->owner = this;
    AllRoutines().push_back(r);
    // Counted before the first stretch, because Resume counts it out again if it ends right there.
    routines_++;
    RoutineState::Resume(r);
    return r;
}

void Component::StopRoutine(const RoutineHandle& r) {
    if (!IsRunning(r) || r->stopped || r->owner != this) return;
    r->stopped = true;
    routines_--;
    // A routine that stops itself is still executing, so its frame can't go yet; Resume sees
    // `stopped` and ends it once control comes back. Finish wakes no waiter: that one goes on at a
    // later RunRoutines.
    if (!r->running) Finish(r);
}

void Component::StopAllRoutines() { EndRoutinesOf(*this); }

void EndRoutinesOf(const Component& c) {
    auto& all = AllRoutines();
    for (size_t i = 0, n = all.size(); i < n; i++) {
        RoutineHandle r = all[i];
        if (r->owner == &c) const_cast<Component&>(c).StopRoutine(r);
    }
}

void ClearRoutines() {
    for (auto& r : AllRoutines())
        if (!r->running) Finish(r);
    AllRoutines().clear();
}

// ---- Delayed calls

struct DelayedCall {
    Ref<Component> owner;
    std::string name;
    std::function<void()> call;  ///< none: the operation of that name
    double due;
    float every;
    int madeAt;
    bool over = false;
};
static std::vector<std::shared_ptr<DelayedCall>>& AllCalls() {
    static auto* all = new std::vector<std::shared_ptr<DelayedCall>>();
    return *all;
}

void Component::CallLater(const std::string& operation, float seconds, float every) {
    if (!type_->Operation(operation)) {
        Log::Error(type_->Name() + " has no operation \"" + operation + "\" to call later");
        return;
    }
    CallLater(operation, seconds, every, {});
}
void Component::CallLater(const std::string& name, float seconds, float every, std::function<void()> call) {
    if (Destroyed()) return;
    AllCalls().push_back(std::make_shared<DelayedCall>(
        DelayedCall{this, name, std::move(call), Time::ExactNow() + seconds, every, Time::Frame()}));
    hasCalls_ = true;
}
void Component::CancelCall(const std::string& name) {
    // Only marks them, so a call may cancel itself or others while RunCalls is walking the list.
    for (auto& c : AllCalls())
        if (!c->over && c->owner == this && c->name == name) c->over = true;
}
void Component::CancelAllCalls() { EndCallsOf(*this); }
bool Component::HasCall(const std::string& name) const {
    for (auto& c : AllCalls())
        if (!c->over && c->owner == this && c->name == name) return true;
    return false;
}

void EndCallsOf(const Component& owner) {
    for (auto& c : AllCalls())
        if (c->owner == &owner) c->over = true;
}

void RunCalls() {
    auto& all = AllCalls();
    for (size_t i = 0, n = all.size(); i < n; i++) {
        auto c = all[i];
        // Makes up for missed turns: with `every` at 0.1, due at 1.0 and the clock at 1.25, it
        // runs three times, for 1.0, 1.1 and 1.2, and leaves due at 1.3.
        while (!c->over && c->madeAt != Time::Frame() && Time::ExactNow() + 1e-4 >= c->due) {
            Component* owner = c->owner.Get();
            if (!owner) {
                c->over = true;
                break;
            }
            // Settled before the call: a one-time call that throws isn't repeated, and a repeating
            // one that cancels itself stays cancelled.
            if (c->every > 0)
                c->due += static_cast<double>(c->every);
            else
                c->over = true;
            Guard(c->name.c_str(), [&] {
                if (c->call)
                    c->call();
                else
                    owner->Run(c->name);
            });
        }
    }
    std::erase_if(all, [](auto& c) { return c->over || !c->owner; });
}

// ---- Events, and the calls that layouts bind

template class Event<>;
template class Event<bool>;
template class Event<int>;

void BoundCall::Run(const Value& own) const {
    Component* c = target.Get();
    if (c) c->Run(operation, std::holds_alternative<std::monostate>(argument) ? own : argument);
}
// Serves copied layouts: a target or object argument that was copied along is switched to its
// copy, while one that the map doesn't hold, or any without a map, stays as it is.
void MoveBoundCall(BoundCall& call, const CopyMap* map) {
    if (Component* old = call.target.Get())
        if (Tracked* moved = map ? map->Find(old) : nullptr) call.target = static_cast<Component*>(moved);
    if (auto* argument = std::get_if<Ref<Object>>(&call.argument); argument && *argument)
        if (Tracked* moved = map ? map->Find(argument->Get()) : nullptr)
            *argument = static_cast<Object*>(moved);
}
ListenerId NextListenerId() {
    static ListenerId last = 0;
    return ++last;
}

}  // namespace engine
