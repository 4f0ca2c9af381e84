// Places the children of an object. A layout runs before drawing when something below changed, or on demand.
#pragma once
#include "engine/core/Component.h"
#include "engine/ui/Label.h"

namespace engine {

class Layout : public Component {
public:
    Vec4 padding;  ///< left, bottom, right, top
    TextAlign align = TextAlign::TopLeft;
    bool fitContent = false;  ///< its own box takes the size of what is in it
    bool hiddenToo = false;   ///< hidden children keep their place
    /// Places the children now.
    virtual void Arrange() = 0;
    static void ArrangeNow(Object& below);  ///< all layouts below, innermost first
    /// Those that are on and whose children, sizes or settings changed since their last run. Each frame does
    /// it.
    static void ArrangeChanged();

protected:
    /// The children that take part, in order. Texts that fit their boxes to themselves have done so.
    std::vector<class ScreenBox*> Parts() const;
    /// Where content of this size begins (its upper left corner, local), after the box took its size if it
    /// should.
    Vec2 Begin(Vec2 content, bool fitWidth = true);
    /// Puts a child's upper left corner there.
    static void Put(ScreenBox& child, Vec2 corner);

private:
    void OnShown() override;
    void OnHidden() override;
    /// A number for everything that the outcome hangs on.
    uint64_t Inputs() const;
    uint64_t done_ = 0;
};

class GridLayout : public Layout {
public:
    Vec2 cellSize{100, 100};
    Vec2 spacing;
    int columns = 0;  ///< 0: as many as fit
    void Arrange() override;
};

/// Row or column.
class ListLayout : public Layout {
public:
    bool vertical = true;
    float spacing = 0;
    bool stretch = false;  ///< children take the full width of a column or height of a row
    bool reverse = false;
    void Arrange() override;
};

}  // namespace engine
