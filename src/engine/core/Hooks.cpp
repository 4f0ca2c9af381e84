/*
 * Runs the life-cycle hooks of components: it keeps those that want per-frame, late and fixed-step
 * calls in ordered lists and walks these. Turning an object on is meant to go in two passes,
 * MarkOn over the tree and then ObjectOn, which creates and shows components; MarkOff and
 * ObjectOff mirror this. Showing a component enters it in the lists and queues it for
 * OnFirstFrame, and until RunFirst has handled it the walks pass it over. Destroying runs the last
 * hooks but releases no memory; Free does that. Hooks may change the tree while it is walked, so
 * flags are set before hooks run and loops work on copies or search again.
 */
#include "engine/core/Hooks.h"

#include "engine/core/Log.h"

namespace engine {

// Each list has its own slot member in the component, so one component can stand in all three at
// once.
HookList Hooks::frame{&Component::frameSlot_, {}, {}, 0};
HookList Hooks::late{&Component::lateSlot_, {}, {}, 0};
HookList Hooks::fixed{&Component::fixedSlot_, {}, {}, 0};
std::vector<Ref<Component>> Hooks::first;

constexpr int32_t kAdded = 1 << 30;  // slots from here on are places in `added`

// The slot tells where the component is: -1 for nowhere, below kAdded an index in `items`, from
// there on an index in `added`. The third one waiting gets kAdded + 2. New ones wait in `added`
// because a walk may be going through `items`, which must not grow or move meanwhile.
void HookList::Add(Component* c) {
    if (c->*slot >= 0) return;
    c->*slot = kAdded + static_cast<int32_t>(added.size());
    added.push_back(c);
}

// Leaves a null in place of the component, so the indexes of the others and of a running walk stay
// right.
void HookList::Remove(Component* c) {
    int32_t at = c->*slot;
    if (at < 0) return;
    if (at >= kAdded)
        added[static_cast<size_t>(at - kAdded)] = nullptr;
    else
        items[static_cast<size_t>(at)] = nullptr, holes++;
    c->*slot = -1;
}

void HookList::Settle() {
    // With nothing to add, up to a quarter of holes is tolerated: of 100 places 25 may be empty,
    // the 26th triggers the clean-up.
    if (added.empty() && holes * 4 <= items.size()) return;
    auto order = [](Component* a, Component* b) { return a->order_ < b->order_; };
    std::erase(items, nullptr);
    std::erase(added, nullptr);
    if (!added.empty()) {
        if (!std::is_sorted(added.begin(), added.end(), order)) std::sort(added.begin(), added.end(), order);
        size_t old = items.size();
        items.insert(items.end(), added.begin(), added.end());
        // Merging is needed only if the first new component sorts before the last old one.
        if (old && order(items[old], items[old - 1]))
            std::inplace_merge(items.begin(), items.begin() + static_cast<long>(old), items.end(), order);
        added.clear();
    }
    holes = 0;
    // Erasing and merging have moved the components, so the slots are stale until this loop has
    // rewritten them.
    for (size_t i = 0; i < items.size(); i++) items[i]->*slot = static_cast<int32_t>(i);
}

void Hooks::LogError(const Component& c, const char* hook) {
    LogCurrentError(c.type_->Name() + "." + hook + " on \"" + c.owner_->Name() + "\"");
}

/// One guard around the whole walk keeps the loop as fast as plain virtual calls.
template <class F>
static void Walk(HookList& list, const char* hook, F&& call) {
    // Settling must come before the size is read. Components added during the walk are first
    // called in a later one.
    list.Settle();
    size_t i = 0, n = list.items.size();
    while (i < n) {
        try {
            for (; i < n; i++)
                if (Component* c = list.items[i]) call(*c);
        } catch (...) {
            // `i` lives outside the try block, so it still points at the component that threw.
            // That place is null if the component left the list before throwing; then the hook's
            // name alone is logged. The walk goes on behind it.
            if (Component* c = list.items[i])
                Hooks::LogError(*c, hook);
            else
                LogCurrentError(hook);
            i++;
        }
    }
}

void Hooks::RunFirst() {
    // Hooks may make further objects; theirs run in the same frame, before any frame hook.
    for (int rounds = 0; !first.empty() && rounds < 100; rounds++) {
        auto now = std::move(first);
        first.clear();
        // References whose component is gone sort to the end; equal order keeps the order of
        // queueing.
        std::stable_sort(now.begin(), now.end(), [](const Ref<Component>& a, const Ref<Component>& b) {
            Component *x = a.Get(), *y = b.Get();
            return x && y ? x->order_ < y->order_ : x && !y;
        });
        for (auto& ref : now) {
            Component* c = ref.Get();
            if (!c) continue;
            // Cleared before the test below, so that a component hidden before its turn is queued
            // again when it is next shown.
            c->waits_ = false;
            if (!c->shown_ || c->started_) continue;
            c->started_ = true;
            Call(*c, &Component::OnFirstFrame, "OnFirstFrame");
        }
    }
}
void Hooks::RunFrame() {
    Walk(frame, "OnFrame", [](Component& c) {
        if (c.started_) c.OnFrame();
    });
}
void Hooks::RunLate() {
    Walk(late, "OnLateFrame", [](Component& c) {
        if (c.started_) c.OnLateFrame();
    });
}
void Hooks::RunFixed() {
    Walk(fixed, "OnFixedStep", [](Component& c) {
        if (c.started_) c.OnFixedStep();
    });
}

// A class that leaves a hook to the base is found out by its first call and never asked again.
void Component::OnFrame() {
    // The mark holds for the whole class: ShowComponent no longer enters its components in this
    // list. An override must therefore not call this base version, or it would lose its own frame
    // calls.
    type_->noHooks_ |= Hooks::kFrame;
    Hooks::frame.Remove(this);
}
void Component::OnLateFrame() {
    type_->noHooks_ |= Hooks::kLate;
    Hooks::late.Remove(this);
}
void Component::OnFixedStep() {
    type_->noHooks_ |= Hooks::kFixed;
    Hooks::fixed.Remove(this);
}

void Hooks::Call(Component& c, void (Component::*hook)(), const char* name) {
    try {
        (c.*hook)();
    } catch (...) {
        LogError(c, name);
    }
}

void Hooks::CreateComponent(Component& c) {
    if (c.created_ || c.dying_) return;
    // Set before the call, so a hook that leads back here doesn't run OnCreated twice.
    c.created_ = true;
    Call(c, &Component::OnCreated, "OnCreated");
}

void Hooks::ShowComponent(Component& c) {
    if (c.shown_ || !c.enabled_ || !c.owner_->effective_ || c.dying_) return;
    c.shown_ = true;
    uint8_t none = c.type_->noHooks_;
    if (!(none & kFrame)) frame.Add(&c);
    if (!(none & kLate)) late.Add(&c);
    if (!(none & kFixed)) fixed.Add(&c);
    if (!c.started_ && !c.waits_) {
        c.waits_ = true;
        first.push_back(&c);
    }
    Call(c, &Component::OnShown, "OnShown");
}

void Hooks::HideComponent(Component& c) {
    // The component may stay queued in `first`; RunFirst checks shown_ and passes it over.
    if (!c.shown_) return;
    c.shown_ = false;
    frame.Remove(&c);
    late.Remove(&c);
    fixed.Remove(&c);
    Call(c, &Component::OnHidden, "OnHidden");
}

// What is on is marked for the whole tree before any hook runs, so that hooks see the new state everywhere.
void Hooks::MarkOn(Object& o) {
    o.effective_ = true;
    for (Component* c : o.components_)
        if (c->liveSlot_ < 0 && !c->dying_) {
            c->liveSlot_ = static_cast<int32_t>(c->type_->live_.size());
            c->type_->live_.push_back(c);
        }
    for (Object* child : o.children_)
        if (child->on_ && !child->effective_ && !child->dying_) MarkOn(*child);
}

static void LeaveLive(std::vector<Component*>& live, int32_t Component::* slot, Component* c) {
    int32_t at = c->*slot;
    if (at < 0) return;
    // The last entry fills the gap: removing A from A, B, C gives C, B. If `c` is itself the last,
    // the line below writes its old place back, so -1 must be set at the end.
    live[static_cast<size_t>(at)] = live.back();
    live[static_cast<size_t>(at)]->*slot = at;
    live.pop_back();
    c->*slot = -1;
}

void Hooks::MarkOff(Object& o) {
    o.effective_ = false;
    for (Component* c : o.components_) LeaveLive(c->type_->live_, &Component::liveSlot_, c);
    for (Object* child : o.children_)
        if (child->effective_) MarkOff(*child);
}

void Hooks::ObjectOn(Object& o) {
    for (size_t i = 0; i < o.components_.size() && o.effective_;) {
        Component& c = *o.components_[i];
        size_t count = o.components_.size();
        CreateComponent(c);
        ShowComponent(c);
        // After a removal the places have moved. Those that had their hooks are passed over.
        bool moved = o.components_.size() < count || o.components_[i] != &c;
        // Starting over is harmless, as created_ and shown_ stop a second call. The size is
        // compared first, which keeps the index `i` valid in the second test.
        i = moved ? 0 : i + 1;
    }
    if (o.children_.empty() || !o.effective_) return;
    auto children = o.children_;  // hooks may change the tree; memory stays until the frame is over
    for (Object* child : children)
        if (child->effective_) ObjectOn(*child);
}

void Hooks::ObjectOff(Object& o) {
    if (o.effective_) return;
    // `hiding` is a stack of the objects being turned off, innermost last. The loops below leave
    // with break, not return, so that the entry is popped again.
    hiding.push_back(&o);
    // A hook may turn it on again, which ends this first.
    auto components = o.components_;
    for (Component* c : components) {
        if (o.effective_) break;
        if (c->routines_) EndRoutinesOf(*c);
        HideComponent(*c);
    }
    auto children = o.children_;
    for (Object* child : children) {
        if (o.effective_) break;
        ObjectOff(*child);
    }
    hiding.pop_back();
}

void Hooks::DestroyComponent(Component& c) {
    // The flag also keeps CreateComponent and ShowComponent from reviving the component while its
    // last hooks run.
    if (std::exchange(c.dying_, true)) return;
    if (c.routines_) EndRoutinesOf(c);
    HideComponent(c);
    if (c.created_) Call(c, &Component::OnDestroyed, "OnDestroyed");
    // OnHidden and OnDestroyed may have started new routines, so they are ended a second time.
    if (c.routines_) EndRoutinesOf(c);
    if (c.hasCalls_) EndCallsOf(c);
    LeaveLive(c.type_->live_, &Component::liveSlot_, &c);
    c.Invalidate();
}

// Hooks may remove and add components and children, or destroy what is above: each list is searched anew each
// time.
void Hooks::DestroyTree(Object& o) {
    o.dying_ = true;
    auto lives = [](Component* c) { return !c->dying_; };
    for (auto& all = o.components_; std::any_of(all.begin(), all.end(), lives);)
        DestroyComponent(**std::find_if(all.begin(), all.end(), lives));
    for (bool again = true; again;) {
        again = false;
        // A child that a hook has moved to another parent is spared. The search repeats until a
        // pass finds nothing to destroy, which catches children added meanwhile.
        for (Object* child : std::vector(o.children_))
            if (child->parent_ == &o && !child->dying_) {
                DestroyTree(*child);
                again = true;
            }
    }
    o.Invalidate();
}

void Hooks::Tell(Object& o, bool hiddenToo, void (*call)(Component&)) {
    if (!hiddenToo && !o.effective_) return;
    auto components = o.components_;
    // Tested at each step, as an earlier call may have destroyed a component in the copied list.
    for (Component* c : components)
        if (c->created_ && !c->Destroyed()) call(*c);
    auto children = o.children_;
    for (Object* child : children)
        if (!child->Destroyed()) Tell(*child, hiddenToo, call);
}

// Runs no hooks. The lists hold plain pointers, so the component must leave them before it is
// deleted.
void Hooks::Free(Component* c) {
    frame.Remove(c);
    late.Remove(c);
    fixed.Remove(c);
    LeaveLive(c->type_->live_, &Component::liveSlot_, c);
    delete c;
}
void Hooks::Free(Object* o) {
    for (Component* c : o->components_) Free(c);
    for (Object* child : o->children_) Free(child);
    delete o;
}

}  // namespace engine
