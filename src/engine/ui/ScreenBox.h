// Where a screen object stands: a rectangle hung on its parent's rectangle. Units are those of the 1280 x 720
// reference; y goes up. An object's local position and its box always agree.
#pragma once
#include "engine/core/Component.h"
#include "engine/core/Event.h"

namespace engine {

class ScreenBox : public Component {
public:
    // Anchors are fractions of the parent's rectangle. Equal ones hang a box of fixed size on a point;
    // different ones stretch it with the parent, and `size` is then added to the stretched size.
    Vec2 AnchorMin() const { return anchorMin_; }
    Vec2 AnchorMax() const { return anchorMax_; }
    Vec2 Pivot() const { return pivot_; }
    void SetAnchors(Vec2 min, Vec2 max);  ///< keeps the anchored position and the size delta
    void SetPivot(Vec2 pivot);            ///< keeps the anchored position
    /// Fills the parent's whole rectangle.
    void Stretch();

    /// The pivot's place relative to the anchors.
    Vec2 AnchoredPosition() const;
    void SetAnchoredPosition(Vec2 p);
    Vec2 SizeDelta() const { return sizeDelta_; }
    void SetSizeDelta(Vec2 size);
    /// The real size, anchors included.
    Vec2 Size() const;
    void SetSize(Vec2 size);
    /// In local space: the pivot is (0, 0).
    Rect LocalRect() const;
    bool StretchesX() const { return anchorMin_.x != anchorMax_.x; }
    bool StretchesY() const { return anchorMin_.y != anchorMax_.y; }

    /// Moves and stretches with the parent's rectangle if that is another one than before. The engine calls
    /// it wherever that can happen: a new parent, a parent's resize, a copy.
    void Follow();
    /// For the engine's walks over screens.
    static const std::vector<Object*>& Children(const Object& object);

    Event<> onResize;  ///< its real size changed

private:
    friend class Object;
    void OnAttached() override;
    void OnDestroyed() override;
    Vec2 AnchorPoint() const;
    void Resized(Vec2 before);

    Vec2 anchorMin_{0.5f, 0.5f}, anchorMax_{0.5f, 0.5f}, pivot_{0.5f, 0.5f}, sizeDelta_{100, 100};
    /// The parent's rectangle that the local position was worked out for. Copies take it along.
    Rect parent_;

public:  // for the field list
    struct Access;
};

}  // namespace engine
