// How prices look, on every panel.
#pragma once
#include "items/GoodsInfo.h"
#include "shell/ui/Drawn.h"

namespace engine {
class Image;
class Label;
}  // namespace engine

/// An icon and an amount; the parts `cost` and `cost-button` carry it. After Show it follows the player's
/// stock.
class Cost : public Drawn {
public:
    static constexpr Color kEnough{0.45f, 1, 0.45f, 1}, kShort{1, 0.35f, 0.35f, 1};
    enum class Order { HaveFirst, NeedFirst };

    Ref<Image> icon;
    Ref<Label> amount;
    int item = 0, price = 0;  ///< a layout may fix them; item 0 leaves icon and amount to the panel
    bool owned = false;       ///< shows what the player has towards the price

    /// The amount turns red while it can't be paid.
    void Show(AnyItem what, int howMany);
    /// Writes "have/need" or "need/have", green or red.
    static void HaveNeed(Ref<Label> label, int have, int need, Order order = Order::HaveFirst);
    static void Tint(Ref<Label> label, bool enough, Color whenEnough = kEnough);

    /// Of cost buttons that are seen together one is golden: the first that costs nothing now, else the last
    /// that can be paid, else none. What is free is nothing to think over, so Enter presses it at once.
    /// Once today's `left` are used up, all look blocked.
    static void Lead(const List<Ref<Object>>& buttons, int left = 1);

    /// A button that leads to a step up is green while the player holds all that the step takes, else blue.
    /// Without a price there is no step left.
    static void Promise(Ref<Object> button, const List<GoodsInfo>& price);

    void Draw() override;
};
