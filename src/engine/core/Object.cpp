/*
 * Builds, copies, switches, moves and destroys the objects of the scene tree. Whether an object is
 * effectively on depends on its own switch and its parent's state; UpdateSwitch() compares the two
 * and has Hooks run what follows. World matrices are computed on demand: Moved() marks a subtree
 * stale and ToWorld() refreshes it from the parent down. Destroying takes an object out of the
 * tree at once but leaves its memory to the Graveyard.
 */
#include "engine/core/Object.h"

#include "engine/core/Event.h"
#include "engine/core/Hooks.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/ui/ScreenBox.h"

namespace engine {

static int liveObjects = 0;
int CountObjects();
int CountObjects() { return liveObjects; }

Object::Object(std::string name) : name_(std::move(name)) { liveObjects++; }
Object::~Object() { liveObjects--; }

Ref<Object> Object::Make(std::string name, Object* parent) {
    Ref<Object> o = MakeOff(std::move(name), parent);
    // Switched on after it is attached, because the effective state depends on the parent.
    o->SetOn(true);
    return o;
}

Ref<Object> Object::MakeOff(std::string name, Object* parent) {
    auto* o = new Object(std::move(name));
    // Off from the start, so the caller can add components and set fields before Make() or SetOn()
    // lets hooks run.
    o->on_ = false;
    o->Attach(parent ? parent : TheRoots().scene);
    return o;
}

// ---- Copies

/// Makes the tree first, then fills in the fields: by then every reference inside it has its new target.
struct Copier {
    // Leads from each copied object and component to its copy; Fill() uses it to redirect
    // references.
    CopyMap map;
    // Copies an object and what is below it without the components' fields. No create or show
    // hooks run here, as the tree isn't attached yet.
    Object* Shell(const Object& from) {
        auto* o = new Object(from.name_);
        o->tag_ = from.tag_;
        o->layer_ = from.layer_;
        o->on_ = from.on_;
        o->position_ = from.position_;
        o->rotation_ = from.rotation_;
        o->scale_ = from.scale_;
        o->angles_ = from.angles_;
        o->anglesDue_ = from.anglesDue_;
        map.Add(&from, o);
        o->components_.reserve(from.components_.size());
        for (Component* c : from.components_) {
            // A type that can't make a component is logged and left out; the rest of the copy goes
            // on.
            Component* fresh = c->GetType().MakeComponent();
            if (!fresh) {
                Log::Error(c->GetType().Name() + " can't be copied");
                continue;
            }
            fresh->type_ = c->type_;
            fresh->owner_ = o;
            fresh->enabled_ = c->enabled_;
            o->components_.push_back(fresh);
            map.Add(c, fresh);
            fresh->OnAttached();
        }
        o->children_.reserve(from.children_.size());
        for (Object* child : from.children_) {
            // Children being destroyed aren't copied. Fill() still visits them, but finds their
            // components missing from the map and skips them.
            if (child->dying_) continue;
            Object* fresh = Shell(*child);
            fresh->parent_ = o;
            o->children_.push_back(fresh);
        }
        return o;
    }
    // Walks the originals, not the copies. The casts to void pointers yield the start of the
    // complete object, whatever base class the component pointer refers to.
    void Fill(const Object& from) {
        for (Component* c : from.components_)
            if (Tracked* fresh = map.Find(c))
                c->GetType().Copy(dynamic_cast<void*>(static_cast<Component*>(fresh)),
                                  dynamic_cast<const void*>(c), &map);
        for (Object* child : from.children_) Fill(*child);
    }
};

Ref<Object> Object::Copy(Object* parent) const {
    Copier copier;
    Object* o = copier.Shell(*this);
    copier.Fill(*this);
    o->name_ += "(Clone)";
    o->Attach(parent ? parent : TheRoots().scene);
    // Comes last: hooks of the copy may run here, and by now the fields are filled and the parent
    // is known.
    o->UpdateSwitch();
    return o;
}

// ---- On and off

void Object::SetOn(bool on) {
    if (on_ == on || Destroyed()) return;
    on_ = on;
    UpdateSwitch();
}

/// Brings the effective state in line with the own switch and the parent's state, and runs what follows from
/// it.
void Object::UpdateSwitch() {
    // Depends on the direct parent alone, as that one's state already includes everything above
    // it. An object without a parent is never due.
    auto isDue = [this] { return on_ && !dying_ && parent_ && parent_->effective_; };
    // Turned on by a hook of its own hiding: all below hears of the hiding before it is shown anew.
    if (!effective_ && isDue() && std::ranges::find(Hooks::hiding, this) != Hooks::hiding.end())
        Hooks::ObjectOff(*this);
    // Asked again, since the hooks that ran just above may have changed the switch or the parent.
    const bool on = isDue();
    if (on == effective_) return;
    if (on) {
        Hooks::MarkOn(*this);
        Hooks::ObjectOn(*this);
    } else {
        Hooks::MarkOff(*this);
        Hooks::ObjectOff(*this);
    }
}

// ---- Tree

Ref<Object> Object::Parent() const { return parent_ && !parent_->root_ ? parent_ : nullptr; }

// Puts the object last among its siblings and marks its placement stale. It runs no hooks: where
// the effective state may change, the caller has to follow with UpdateSwitch().
void Object::Attach(Object* parent) {
    parent_ = parent;
    parent->children_.push_back(this);
    Moved();
    if (box_) box_->Follow();
}

void Object::Detach() {
    if (parent_) std::erase(parent_->children_, this);
    parent_ = nullptr;
}

void Object::SetParent(Object* parent, bool keepWorldPlacement) {
    if (dying_) return;  // its hooks can't save it
    // A loop in the tree would make walks towards the root, such as ToWorld() and IsBelow(), run
    // without end.
    if (parent && (parent == this || parent->IsBelow(this))) {
        Log::Error("\"" + name_ + "\" can't be put below itself");
        return;
    }
    // A lasting object that leaves its parent stays lasting.
    Object* next = parent ? parent : TheRoots().scene;
    // The same parent again changes nothing, not even the place among the siblings.
    if (next == parent_) return;
    Vec3 position, scale;
    Quat rotation;
    // Read before Detach(), because all three are computed through the old parent.
    if (keepWorldPlacement) position = Position(), rotation = Rotation(), scale = Scale();
    Detach();
    Attach(next);
    if (keepWorldPlacement) {
        SetPosition(position);
        SetRotation(rotation);
        Vec3 outer = next->Scale();
        // World scale 2 below a parent of scale 4 gives a local scale of 0.5. Below a parent of
        // scale 0 no local value can restore it, so the world scale is taken as it is.
        auto part = [](float a, float b) { return b != 0 ? a / b : a; };
        SetLocalScale({part(scale.x, outer.x), part(scale.y, outer.y), part(scale.z, outer.z)});
    }
    // After the placement is restored, so hooks that run now see the final position.
    UpdateSwitch();
}

Ref<Object> Object::Child(int index) const {
    return index >= 0 && index < ChildCount() ? children_[static_cast<size_t>(index)] : nullptr;
}

// Follows names separated by slashes, one level each. If several children share a name, each is
// tried in turn: for "Arm/Hand", a first Arm without a Hand doesn't end the search.
Ref<Object> Object::Find(std::string_view path) const {
    size_t slash = path.find('/');
    std::string_view name = path.substr(0, slash);
    for (Object* child : children_)
        if (child->name_ == name) {
            if (slash == std::string_view::npos) return child;
            if (Ref<Object> found = child->Find(path.substr(slash + 1))) return found;
        }
    return {};
}

int Object::SiblingIndex() const {
    if (!parent_) return 0;
    auto& all = parent_->children_;
    return static_cast<int>(std::find(all.begin(), all.end(), this) - all.begin());
}

void Object::SetSiblingIndex(int index) {
    if (!parent_) return;
    auto& all = parent_->children_;
    // Indices out of range go to the nearest end. Rotating shifts just the siblings in between:
    // with A B C D, moving A to 2 gives B C A D, and moving D to 1 gives A D B C.
    int from = SiblingIndex(), to = std::clamp(index, 0, static_cast<int>(all.size()) - 1);
    auto at = [&](int i) { return all.begin() + i; };
    if (from < to)
        std::rotate(at(from), at(from + 1), at(to + 1));
    else
        std::rotate(at(to), at(from), at(from + 1));
}

// An object doesn't count as below itself, so SetParent() tests for that separately.
bool Object::IsBelow(const Object* ancestor) const {
    for (const Object* o = parent_; o; o = o->parent_)
        if (o == ancestor) return true;
    return false;
}

// ---- Placement

// What is stale has only stale things below it, so the walk ends there.
void Object::Moved() {
    if (stale_) return;
    stale_ = true;
    // Counts changes from fresh to stale, not single moves: several moves without a read in
    // between raise it once.
    version_++;
    for (Object* child : children_) child->Moved();
}

uint32_t Object::PlacementVersion() const {
    // Refreshing first makes the next move count. If the object stayed stale, Moved() would return
    // early and the caller would miss that move.
    ToWorld();
    return version_;
}

const Mat4& Object::ToWorld() const {
    if (stale_) {
        Mat4 local = Mat4::Place(position_, rotation_, scale_);
        // Refreshes the parent first, so nothing fresh is ever left below something stale; Moved()
        // relies on this when it stops early.
        toWorld_ = parent_ ? parent_->ToWorld() * local : local;
        stale_ = false;
    }
    return toWorld_;
}

Vec3 Object::LocalAngles() const {
    // Angles are worked out from the rotation when somebody asks, then kept until they are due
    // again.
    if (anglesDue_) {
        angles_ = rotation_.Angles();
        anglesDue_ = false;
    }
    return angles_;
}
void Object::SetLocalAngles(Vec3 degrees) {
    rotation_ = Quat::Euler(degrees);
    // Keeps the angles as given: 370 reads back as 370, where working them out from the rotation
    // would give 10.
    angles_ = degrees;
    anglesDue_ = false;
    Moved();
}
Vec3 Object::Position() const { return ToWorld().Translation(); }
Quat Object::Rotation() const { return parent_ ? parent_->Rotation() * rotation_ : rotation_; }
// Multiplies the scales axis by axis and ignores rotation. Below a turned parent with uneven scale
// the result can differ from what the world matrix does.
Vec3 Object::Scale() const { return parent_ ? Scaled(parent_->Scale(), scale_) : scale_; }
void Object::SetPosition(Vec3 p) {
    // Directly below a root, local and world position are taken as the same; deeper down, the
    // parent's inverse matrix converts the point.
    SetLocalPosition(parent_ && !parent_->root_ ? parent_->ToWorld().Inverse().Point(p) : p);
}
void Object::SetRotation(Quat q) {
    SetLocalRotation(parent_ && !parent_->root_ ? parent_->Rotation().Inverse() * q : q);
}
void Object::LookAt(Vec3 point) {
    Vec3 way = point - Position();
    // A point at the object's own position gives no direction. The rotation then stays, where
    // Look() would reset it.
    if (Normalized(way) != Vec3{}) SetRotation(Quat::Look(way));
}
void Object::RotateAround(Vec3 point, Vec3 axis, float degrees) {
    Quat turn = Quat::AxisAngle(axis, degrees);
    // The offset from the point is turned, then the object itself by the same turn. An object at
    // (1,0,0) turned 90 degrees about y around the origin ends at (0,0,-1).
    SetPosition(point + turn * (Position() - point));
    SetRotation(turn * Rotation());
}

// ---- Components

Component* Object::AddComponent(const Type& type) {
    Component* c = type.MakeComponent();
    if (!c) {
        Log::Error("\"" + type.Name() + "\" is no component that can be added");
        return nullptr;
    }
    // Type and owner are set before OnAttached() and the hooks, which may ask for them.
    c->type_ = &type;
    c->owner_ = this;
    components_.push_back(c);
    c->OnAttached();
    // On an object that is off, no hooks run yet.
    if (effective_) {
        // The size before the push is the index the component gets: with three live ones it is 3.
        c->liveSlot_ = static_cast<int32_t>(type.live_.size());
        type.live_.push_back(c);
        Hooks::CreateComponent(*c);
        Hooks::ShowComponent(*c);
    }
    return c;
}

bool KnownIsA(std::type_index wanted, const Type& type, bool (*test)(Component&), Component& c) {
    struct Hash {
        size_t operator()(const std::pair<std::type_index, const Type*>& k) const {
            return k.first.hash_code() * 31 + std::hash<const void*>()(k.second);
        }
    };
    // Remembers the answer for each pair of wanted class and component type, so the test runs just
    // the first time. This requires that components with the same Type give the same answer.
    static auto* known = new std::unordered_map<std::pair<std::type_index, const Type*>, bool, Hash>();
    auto [it, fresh] = known->try_emplace({wanted, &type}, false);
    if (fresh) it->second = test(c);
    return it->second;
}

// ---- End

void Object::DestroyNow() {
    if (Destroyed() || dying_) return;
    // Set before any hook runs: from here on hooks can't switch the object on, move it to another
    // parent or destroy it a second time.
    dying_ = true;
    if (effective_) {
        Hooks::MarkOff(*this);
        Hooks::ObjectOff(*this);
    }
    // Hiding comes before destroying, and both come before Detach(), so the parent is still there
    // while these hooks run.
    Hooks::DestroyTree(*this);
    Detach();
    Graveyard().push_back(this);
}

void Object::SetLasting() {
    // The whole tree moves: this climbs to the ancestor directly below a root and puts that one
    // below the lasting root. Nothing happens if it is already there, is being destroyed or has no
    // parent.
    Object* top = this;
    while (top->parent_ && !top->parent_->root_) top = top->parent_;
    if (top->dying_ || !top->parent_ || top->parent_ == TheRoots().lasting) return;
    top->Detach();
    top->Attach(TheRoots().lasting);
}

}  // namespace engine
