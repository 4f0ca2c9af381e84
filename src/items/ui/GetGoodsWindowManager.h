// ReceiveReward_Window: shows what the player has just received, one cell after another. It grants nothing.
#pragma once
#include "items/GoodsInfo.h"
#include "shell/GameManager.h"
#include "shell/ui/About.h"
#include "shell/ui/BasePanel.h"

namespace engine {
class Label;
}

struct GoodsUI {
    Ref<Object> Self;
    Ref<Image> Plate;  ///< in the colour of the good's rarity
    Ref<Image> GoodsQualityBG, GoodsImage;
    Ref<Label> GoodsName, GoodsNum;
    Ref<Object> Star;
};

struct ReceivedGoods : Followed {
    List<GoodsInfo> GoodsList;
};

/// Stops game time while it shows.
class GetGoodsWindowManager : public BasePanel<GetGoodsWindowManager, About<ReceivedGoods>> {
public:
    List<Ref<Object>> cells;  ///< named "1", "2", ...
    List<GoodsUI> GoodsUIList;
    bool isCanClick = false;       ///< the last good has appeared
    float ScaleDelayTime = 0.01f;  ///< seconds

    /// `onClose` runs once. What comes while others are shown isn't shown itself, but followed as well.
    static void OnShow(List<GoodsInfo> goodsList, Callback<> onClose = {});
    void BtnOfClosePanel();
    void OnUIComplete(Ref<Object> FlashEffect);
    void SetGetItemAnimation();
    void AddItems() {}

protected:
    void _Awake() override;
    void _OnEnable() override;
    void _OnDisable() override;

private:
    int filled_ = 0;
};
