// A price that a panel writes by itself, in words of its own. (`Cost` writes icon and amount too.)
#pragma once
#include <optional>

#include "items/AllItems.h"
#include "shell/ui/Drawn.h"

namespace engine {
class Image;
class Label;
}  // namespace engine

/// Keeps the label of its object red while the player holds less than `price` of `item`.
class PriceMark : public Drawn {
public:
    int item = 0, price = 0;  ///< a layout may fix them; item 0 is never short
    Ref<Image> icon;          ///< shows the item, where a layout has one

    /// Adds the mark where it is missing.
    static void Set(Ref<Label> label, AnyItem item, int price);

    void Draw() override;

private:
    std::optional<Color> ownColor_;  ///< kept while the label is red
};
