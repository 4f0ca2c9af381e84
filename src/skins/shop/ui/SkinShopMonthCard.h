// The skin shop's month card, and the window in which each day's fragments are chosen.
#pragma once
#include "shell/ui/BasePanel.h"
#include "skins/shop/SkinCard.h"

namespace engine {
class Label;
}
struct MonthCardData;

class SkinShopMonthCard : public Drawn, public SkinCard {
public:
    Ref<Object> itemCell;  ///< template: a button whose first child is the icon
    Ref<Object> itemParent, modelParent;
    Ref<Object> selectBox;  ///< frames the cell whose skin is on the stand
    Ref<Label> skinInfo, remainTime;
    Ref<Label> priceText;
    Ref<Object> buyButton, getButton, yetGet;

    void SelectItem(int id);
    void BtnOfBuy();
    void BtnOfOpenSelect();
    void Draw() override;

private:
    void OnCreated() override;
    void OnFrame() override;

    Rows<MonthCardData> showPool;  ///< the rows of legend quality
    List<Ref<Object>> itemList;
    int selected_ = 0;
};

/// SkinShopMonthCardSelect_Window
class SkinShopMonthCardSelect : public BasePanel<SkinShopMonthCardSelect> {
public:
    Ref<Object> itemCell, itemParent, selectBox;
    Ref<Label> selectName;

    void SelectItem(int id);
    void BtnOfCancle() { HidePanelSelf(); }
    void BtnOfSure();
    void Draw() override;

protected:
    void _Awake() override;
    void _OnEnable() override { select = 0; }

private:
    Rows<MonthCardData> list;
    List<Ref<Object>> itemList;
    int select = 0;
};
