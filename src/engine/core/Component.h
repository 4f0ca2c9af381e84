// Base of everything that sits on an object and does something.
#pragma once
#include <functional>
#include <string>

#include "engine/core/Fields.h"
#include "engine/core/Ref.h"
#include "engine/core/Routine.h"

namespace engine {

class Collider;
class Object;

/// Hooks are private here so that no override can call them by mistake: an override replaces the whole hook.
/// A hook that a class does not override costs nothing per frame.
class Component : public Tracked {
public:
    Component();
    ~Component() override;

    /// The object it sits on. Valid from the constructor's end until the frame after its destruction.
    Object& Owner() const { return *owner_; }
    const Type& GetType() const { return *type_; }

    /// Its own switch. Off: no frame hooks and no trigger contacts; routines go on.
    void SetEnabled(bool on);
    bool IsEnabled() const { return enabled_; }
    /// Its own switch and its object's effective state.
    bool IsOn() const { return shown_; }

    /// Runs the first stretch at once. Does nothing, and returns none, when the object is off.
    /// Hiding or destroying the object ends the routine for good.
    RoutineHandle StartRoutine(Routine routine);
    void StopRoutine(const RoutineHandle& routine);
    void StopAllRoutines();

    /// Calls a named operation (see OPERATION) after `seconds` of scaled time, also while the object is
    /// hidden. `every` above 0 repeats it. Ends by cancel or destruction.
    void CallLater(const std::string& operation, float seconds, float every = 0);
    /// The same for a piece of code; the name serves for cancelling.
    void CallLater(const std::string& name, float seconds, float every, std::function<void()> call);
    void CancelCall(const std::string& name);
    void CancelAllCalls();
    bool HasCall(const std::string& name) const;

    /// Runs an operation by name; false (and a log line) when the class has none of that name.
    bool Run(std::string_view operation, const Value& argument = {});

    /// Takes the component off its object, at once.
    void Remove();

private:
    virtual void
    OnAttached();  ///< right after it was put on its object, also while that is off; for engine parts
    virtual void OnCreated();     ///< once, when its object is first on
    virtual void OnShown();       ///< each time it and its object become on
    virtual void OnFirstFrame();  ///< once, before its first frame hook
    virtual void OnFrame();
    virtual void OnLateFrame();  ///< after all frame hooks, routines and tweens
    virtual void OnFixedStep();
    virtual void OnHidden();
    virtual void OnDestroyed();
    virtual void OnAppPaused(bool paused);
    virtual void OnAppQuit();
    // A trigger volume on the same object, or this object's collider inside one. Once per collider.
    virtual void OnTriggerEnter(Collider& other);
    virtual void OnTriggerLeave(Collider& other);

    friend class Object;
    friend class World;
    friend struct Hooks;
    friend class PhysicsWorld;  // runs the trigger hooks
    friend struct HookList;
    friend struct Copier;
    friend struct RoutineState;
    const Type* type_ = nullptr;
    Object* owner_ = nullptr;
    uint64_t order_ = 0;     ///< order of creation
    int32_t liveSlot_ = -1;  ///< places in the world's lists, -1 when absent
    int32_t frameSlot_ = -1;
    int32_t lateSlot_ = -1;
    int32_t fixedSlot_ = -1;
    int32_t routines_ = 0;
    bool hasCalls_ = false;
    bool enabled_ = true;
    bool created_ = false;
    bool shown_ = false;
    bool started_ = false;
    bool dying_ = false;  ///< its end has begun
    bool waits_ = false;  ///< for its first frame
};

}  // namespace engine
