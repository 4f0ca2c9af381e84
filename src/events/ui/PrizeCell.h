// The goods that an event shows, and the row in which they are claimed.
#pragma once
#include "items/AllItems.h"
#include "shell/base/Prelude.h"

namespace engine {
class Button;
class Image;
class Label;
}  // namespace engine
class ItemGrid;

/// A cell of goods with its name; the part `prize` carries it. A layout may fix what it shows.
class PrizeCell : public Component {
public:
    Ref<ItemGrid> grid;
    Ref<Label> caption;
    int item = 0, count = 1;

    void Show(AnyItem what, int howMany);

private:
    void OnCreated() override;
};

/// Shows the box around `text` above `cell`, with the item's name; the part `name-tip` is such a box.
void ShowNameTip(Ref<Label> text, Ref<Object> cell, int item);
void HideNameTip(Ref<Label> text);

/// One tier of a reward for payments; the part `claim-row` carries it.
class ChargeRewardItem : public Component {
public:
    Ref<Label> title, chagreNum;
    List<Ref<ItemGrid>> award;
    Ref<Button> getButton;
    Ref<Object> lackMoney, yetGet;
    Ref<Image> slider;
    int id1 = 0;  ///< the tier
    /// Set by the page that made the row: a finger is on reward `id2` of tier `id1`, or has left it.
    Callback<int, int, Ref<Object>> pressed;
    Callback<> released;

    /// Cells beyond the lists are hidden.
    void ShowAwards(const List<int>& ids, const List<int>& counts);
    void ShowProgress(int paid, int target, bool claimed);
    void OnButtonDown(int id2);
    void OnButtonUp() { released(); }
};
