// The skin shop's month card, and the window in which each day's fragments are chosen.
#pragma once
#include "shell/ui/BasePanel.h"
#include "skins/shop/SkinCard.h"

namespace engine {
class Label;
}
struct HeroData;
struct MonthCardData;

class SkinShopMonthCard : public Component, public SkinCard {
public:
    Ref<Object> itemCell;  ///< template: a button whose first child is the icon
    Ref<Object> itemParent, modelParent;
    Ref<Object> selectBox;  ///< frames the cell whose skin is on the stand
    Ref<Label> skinInfo, remainTime;
    Ref<Label> priceText;
    Ref<Object> buyButton, getButton, yetGet;

    void InitData();
    void InitUI();
    void RefreshUI();
    void SelectItem(int id);
    void BtnOfBuy();
    void BtnOfOpenSelect();

private:
    void OnCreated() override;
    void OnShown() override { RefreshUI(); }
    void OnFrame() override { ShowCard(); }
    void ShowCard();

    Rows<MonthCardData> showPool;  ///< the rows of legend quality
    List<Ref<Object>> itemList;
    Shared<HeroData> selected;
};

/// SkinShopMonthCardSelect_Window
class SkinShopMonthCardSelect : public BasePanel<SkinShopMonthCardSelect> {
public:
    inline static Callback<> onSureGet;
    Ref<Object> itemCell, itemParent, selectBox;
    Ref<Label> selectName;

    static void OnShow(Callback<> _onSureGet) { onSureGet = std::move(_onSureGet); }
    void InitUI();
    void RefreshUI();
    void SelectItem(int id);
    void BtnOfCancle() { HidePanelSelf(); }
    void BtnOfSure();

protected:
    void _Awake() override { InitUI(); }
    void _OnEnable() override { SelectItem(0); }

private:
    Rows<MonthCardData> list;
    List<Ref<Object>> itemList;
    int select = 0;
};
