// What the panels of summons share: two rows of the best prizes that take turns, and the line about the free
// summon.
#pragma once
#include "shell/base/Prelude.h"

class ItemGrid;

class PrizeCarousel {
public:
    Ref<Object> cellParent1, cellParent2;  ///< the two rows
    List<Ref<ItemGrid>> group1, group2;
    int delatX = 0;      ///< how far a row slides
    float moveTime = 0;  ///< seconds

    /// Each cell gets another prize of the pool, by chance.
    void SetGroup(const List<Ref<ItemGrid>>& group);

protected:
    static constexpr float kSwapSeconds = 5;

    ~PrizeCarousel() = default;
    virtual void ShowPrize(ItemGrid& cell, int item) = 0;
    /// The row in view slides out, and comes round with new prizes. `panel` is this object as a component.
    void SwapRows(const Component& panel);
    static std::string FreeSummonText(bool isFree);

    List<int> showPool;
    int posIndex = 1;  ///< odd while the first row is in view
};
