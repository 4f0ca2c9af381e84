// Places the children of an object. A layout runs before drawing when something below changed, or on demand.
#pragma once
#include "engine/core/Component.h"
#include "engine/ui/Label.h"

namespace engine {

class Layout : public Component {
public:
    Vec4 padding;                 ///< left, bottom, right, top
    TextAlign align = TextAlign::TopLeft;
    bool fitContent = false;      ///< its own box takes the size of what is in it
    bool hiddenToo = false;       ///< hidden children keep their place
    /// Places the children now.
    virtual void Arrange() = 0;
    static void ArrangeNow(Object& below);  ///< all layouts below, innermost first

private:
    void OnShown() override;
};

class GridLayout : public Layout {
public:
    Vec2 cellSize{100, 100};
    Vec2 spacing;
    int columns = 0;              ///< 0: as many as fit
    void Arrange() override;
};

/// Row or column.
class ListLayout : public Layout {
public:
    bool vertical = true;
    float spacing = 0;
    bool stretch = false;         ///< children take the full width of a column or height of a row
    bool reverse = false;
    void Arrange() override;
};

}  // namespace engine
