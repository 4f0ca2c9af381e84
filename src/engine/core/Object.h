// A named thing in the tree of a scene. What it does, its components do.
#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Math.h"
#include "engine/core/Ref.h"

namespace engine {

class ScreenBox;

class Object final : public Tracked {
public:
    /// A new object that is on, in the current scene or under `parent` (local placement 0).
    static Ref<Object> Make(std::string name, Object* parent = nullptr);
    /// A new object that is off: add to it in peace, then switch it on.
    static Ref<Object> MakeOff(std::string name, Object* parent = nullptr);
    /// A deep copy, called like its source plus "(Clone)". It keeps the source's own switch and local
    /// placement. References inside the copied tree point into the copy.
    Ref<Object> Copy(Object* parent = nullptr) const;

    const std::string& Name() const { return name_; }
    void SetName(std::string name) { name_ = std::move(name); }
    const std::string& Tag() const { return tag_; }
    void SetTag(std::string tag) { tag_ = std::move(tag); }
    /// 0..31; cameras, lights and rays choose by it.
    int Layer() const { return layer_; }
    void SetLayer(int layer) { layer_ = layer; }

    // ---- on and off
    /// Runs the hooks of all components below whose effective state changes, inside this call.
    void SetOn(bool on);
    bool IsOnSelf() const { return on_; }
    /// It and all its ancestors are on.
    bool IsOn() const { return effective_; }

    // ---- tree
    Ref<Object> Parent() const;
    /// `parent` null: a top object of the current scene.
    void SetParent(Object* parent, bool keepWorldPlacement = true);
    int ChildCount() const { return static_cast<int>(children_.size()); }
    /// Hidden ones count too. None when the index is out of range.
    Ref<Object> Child(int index) const;
    /// By name or by path "A/B", hidden ones too. An exact name that holds "/" is not looked for.
    Ref<Object> Find(std::string_view path) const;
    int SiblingIndex() const;
    void SetSiblingIndex(int index);
    /// Later siblings are drawn over earlier ones.
    void SendBehind() { SetSiblingIndex(0); }
    void BringOnTop() { SetSiblingIndex(1 << 30); }
    bool IsBelow(const Object* ancestor) const;

    // ---- placement
    Vec3 LocalPosition() const { return position_; }
    Quat LocalRotation() const { return rotation_; }
    Vec3 LocalScale() const { return scale_; }
    /// The angles as they were set, not folded into 0..360.
    Vec3 LocalAngles() const;
    void SetLocalPosition(Vec3 p) {
        position_ = p;
        Moved();
    }
    void SetLocalRotation(Quat q) {
        rotation_ = q;
        anglesDue_ = true;
        Moved();
    }
    void SetLocalAngles(Vec3 degrees);
    void SetLocalScale(Vec3 s) {
        scale_ = s;
        Moved();
    }
    Vec3 Position() const;
    Quat Rotation() const;
    Vec3 Scale() const;  ///< along the own axes; shear is left out
    void SetPosition(Vec3 p);
    void SetRotation(Quat q);
    Vec3 Forward() const { return Rotation() * Vec3{0, 0, 1}; }
    Vec3 Right() const { return Rotation() * Vec3{1, 0, 0}; }
    Vec3 Up() const { return Rotation() * Vec3{0, 1, 0}; }
    const Mat4& ToWorld() const;
    Vec3 WorldPoint(Vec3 local) const { return ToWorld().Point(local); }
    Vec3 LocalPoint(Vec3 world) const { return ToWorld().Inverse().Point(world); }
    void LookAt(Vec3 point);
    /// Turns about an axis through a world point.
    void RotateAround(Vec3 point, Vec3 axis, float degrees);
    /// Goes up by one or more whenever the world placement may have changed.
    uint32_t PlacementVersion() const;

    // ---- components
    /// Runs created and shown before it returns when the object is on.
    template <class T>
    Ref<T> Add() {
        return Ref<T>(static_cast<T*>(AddComponent(Type::Of<T>())));
    }
    Component* AddComponent(const Type& type);
    /// The first one of the type, derived types included.
    template <class T>
    Ref<T> Get() const {
        for (Component* c : components_)
            if (T* found = As<T>(c)) return found;
        return {};
    }
    template <class T>
    Ref<T> GetOrAdd() {
        Ref<T> c = Get<T>();
        return c ? c : Add<T>();
    }
    template <class T>
    List<Ref<T>> GetAll() const {
        List<Ref<T>> all;
        for (Component* c : components_)
            if (T* found = As<T>(c)) all.emplace_back(found);
        return all;
    }
    /// On this object or below it, depth first. `hiddenToo` false: only on objects that are on.
    template <class T>
    Ref<T> GetBelow(bool hiddenToo = false) const;
    template <class T>
    List<Ref<T>> GetAllBelow(bool hiddenToo = false) const;
    /// On this object or its nearest ancestor that has one.
    template <class T>
    Ref<T> GetAbove() const {
        for (const Object* o = this; o; o = o->parent_)
            if (Ref<T> found = o->Get<T>()) return found;
        return {};
    }
    const std::vector<Component*>& Components() const { return components_; }

    // ---- end
    /// At the end of the frame; until then it is a child as before.
    void Destroy();
    /// After `seconds` of scaled time.
    void DestroyAfter(float seconds);
    /// Now: hidden and destroyed hooks run, the child count drops. Memory goes after the frame.
    void DestroyNow();
    /// It and its children stay when the scene changes.
    void SetLasting();

    /// Places UI objects; empty for others. Owned here because it goes with the placement.
    Maybe<ScreenBox> GetBox() const { return box_; }

    template <class T>
    static T* As(Component* c) {
        if constexpr (std::is_same_v<T, Component>)
            return c;
        else
            return c && IsA<T>(*c) ? static_cast<T*>(c) : nullptr;
    }

private:
    friend class World;
    friend class Component;
    friend class ScreenBox;
    friend struct Copier;
    friend struct SceneSwitch;
    friend struct Hooks;
    explicit Object(std::string name);
    ~Object() override;

    void Moved();
    void UpdateSwitch();
    void Attach(Object* parent);
    void Detach();
    template <class T>
    static bool IsA(Component& c);

    std::string name_, tag_ = "Untagged";
    int layer_ = 0;
    bool on_ = true;
    bool effective_ = false;
    bool dying_ = false;
    bool root_ = false;  ///< an invisible top of a scene
    Object* parent_ = nullptr;
    std::vector<Object*> children_;
    std::vector<Component*> components_;
    ScreenBox* box_ = nullptr;
    Vec3 position_, scale_{1, 1, 1};
    mutable Vec3 angles_;
    mutable bool anglesDue_ = false;  ///< set by rotation: the angles are worked out when asked for
    Quat rotation_;
    mutable Mat4 toWorld_;
    mutable bool stale_ = true;
    uint32_t version_ = 1;
};

/// Whether components of a type are also of class T; asked once per pair of classes.
bool KnownIsA(std::type_index wanted, const Type& type, bool (*test)(Component&), Component& c);

template <class T>
bool Object::IsA(Component& c) {
    if (&c.GetType() == &Type::Of<T>()) return true;
    return KnownIsA(typeid(T), c.GetType(), [](Component& x) { return dynamic_cast<T*>(&x) != nullptr; }, c);
}

template <class T>
Ref<T> Object::GetBelow(bool hiddenToo) const {
    if (!hiddenToo && !effective_) return {};
    if (Ref<T> own = Get<T>()) return own;
    for (Object* child : children_)
        if (Ref<T> found = child->GetBelow<T>(hiddenToo)) return found;
    return {};
}

template <class T>
List<Ref<T>> Object::GetAllBelow(bool hiddenToo) const {
    List<Ref<T>> all;
    auto visit = [&](auto&& self, const Object* o) -> void {
        if (!hiddenToo && !o->effective_) return;
        for (Component* c : o->components_)
            if (T* found = As<T>(c)) all.emplace_back(found);
        for (Object* child : o->children_) self(self, child);
    };
    visit(visit, this);
    return all;
}

template <class T>
T* ComponentOn(Object* object) {
    if constexpr (std::is_same_v<T, Object>)
        return object;
    else
        return object ? object->Get<T>().Get() : nullptr;
}

}  // namespace engine
