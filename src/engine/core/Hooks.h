// Inside the core: runs the hooks of components and keeps the lists of those that want them.
#pragma once
#include <deque>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Object.h"
#include "engine/core/World.h"

namespace engine {

/// Components that want one kind of per-frame hook, in order of creation. One that leaves makes a hole, so
/// that the list can change while it runs.
struct HookList {
    int32_t Component::* slot;
    std::vector<Component*> items;
    std::vector<Component*> added;  ///< join before the next run
    size_t holes = 0;
    void Add(Component* c);
    void Remove(Component* c);
    void Settle();
};

struct Hooks {
    enum Bit : uint8_t { kFrame = 1, kLate = 2, kFixed = 4 };
    static HookList frame, late, fixed;
    static std::vector<Ref<Component>> first;         ///< wait for their first frame
    inline static std::vector<const Object*> hiding;  ///< whose ObjectOff runs

    static void ObjectOn(Object& o);  ///< created and shown hooks of the object and all below that are on
    static void ObjectOff(Object& o);
    static void ShowComponent(Component& c);
    static void HideComponent(Component& c);
    static void CreateComponent(Component& c);
    static void DestroyComponent(Component& c);
    static void DestroyTree(Object& o);
    static void MarkOn(Object& o);
    static void MarkOff(Object& o);
    static void RunFirst();
    static void RunFrame();
    static void RunLate();
    static void RunFixed();
    static void Tell(Object& o, bool hiddenToo, void (*call)(Component&));
    static void Call(Component& c, void (Component::*hook)(),
                     const char* name);  ///< an error ends this call only
    static void LogError(const Component& c, const char* hook);
    static void Free(Component* c);
    static void Free(Object* o);
};

// The time side of a component: what it started and waits for.
void EndRoutinesOf(const Component& c);
void EndCallsOf(const Component& c);
void RunRoutines(bool fixedStep);
void RunCalls();
void ClearRoutines();

struct Roots {
    Object* scene = nullptr;  ///< top objects of the current scene sit below it
    Object* lasting = nullptr;
    Object* limbo = nullptr;  ///< off for ever: templates
};
Roots& TheRoots();
/// Destroyed things whose memory goes when the frame is over.
std::vector<Object*>& Graveyard();
std::vector<Component*>& RemovedComponents();

}  // namespace engine
