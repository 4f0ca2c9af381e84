// Where a screen object stands: a rectangle hung on its parent's rectangle. Units are those of the 1280 x 720
// reference; y goes up. An object's local position and its box always agree.
#pragma once
#include "engine/core/Component.h"
#include "engine/core/Event.h"

namespace engine {

class Box : public Component {
public:
    // Anchors are fractions of the parent's rectangle. Equal ones hang a box of fixed size on a point; different ones
    // stretch it with the parent, and `size` is then added to the stretched size.
    Vec2 AnchorMin() const { return anchorMin_; }
    Vec2 AnchorMax() const { return anchorMax_; }
    Vec2 Pivot() const { return pivot_; }
    void SetAnchors(Vec2 min, Vec2 max);  ///< keeps the anchored position and the size delta
    void SetPivot(Vec2 pivot);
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

    Event<> onResize;  ///< its real size changed

private:
    friend class Object;
    void OnCreated() override;
    void OnDestroyed() override;
    Vec2 anchorMin_{0.5f, 0.5f}, anchorMax_{0.5f, 0.5f}, pivot_{0.5f, 0.5f}, sizeDelta_{100, 100};

public:  // for the field list
    struct Access;
};

}  // namespace engine
