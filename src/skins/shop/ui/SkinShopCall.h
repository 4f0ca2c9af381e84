// The skin shop's summons, below a carousel of the best prizes.
#pragma once
#include "skins/shop/SkinSummons.h"

namespace engine {
class Label;
}
class ItemGrid;

class SkinShopCall : public Component, public SkinSummons {
public:
    Ref<Object> cellParent1, cellParent2;  ///< the carousel's two rows
    List<Ref<ItemGrid>> group1, group2;
    int delatX = 0;      ///< how far a row slides
    float moveTime = 0;  ///< seconds
    Ref<Label> remainNumText, nextFreeText;
    Ref<Label> stonesText;
    Ref<Object> freeMark;  ///< covers the price of a single summon while that is free

    void BtnOfCallOne();
    void BtnOfCallTen();
    void CallOneSuccess();
    void CallTenSuccess();
    void CallFail();
    void SwapIcon();
    void SetGroup(const List<Ref<ItemGrid>>& group);
    void RefreshUI();
    void UpdateTime();
    void InitData() { showPool = LegendPrizes(); }
    void InitUI();

private:
    void OnCreated() override;
    void OnShown() override;
    void OnHidden() override;
    void OnFrame() override;
    /// Tells the player when not.
    static bool HasCallsLeft();
    void Pay(int stones, Callback<> summon);

    List<int> showPool;
    int posIndex = 1;  ///< odd while the first row is in view
};
