// A price that a panel writes by itself, in words of its own. (`Cost` writes icon and amount too.)
#pragma once
#include <optional>

#include "items/AllItems.h"
#include "shell/base/Prelude.h"

namespace engine {
class Label;
}

/// Keeps the label of its object red while the player holds less than `price` of `item`.
class PriceMark : public Component {
public:
    int item = 0, price = 0;  ///< a layout may fix them; item 0 is never short

    /// Adds the mark where it is missing.
    static void Set(Ref<Label> label, AnyItem item, int price);

private:
    void OnShown() override;
    void OnHidden() override;
    void Draw();

    std::optional<Color> ownColor_;  ///< kept while the label is red
};
