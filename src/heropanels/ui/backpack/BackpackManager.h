// BackpackPanel: six tabs over the stores that own the goods. BackpackManager.cpp shows and sells them,
// BackpackUse.cpp does what the button beside them says.
#pragma once
#include "engine/content/Assets.h"
#include "heropanels/BackpackGoods.h"
#include "items/DailyBox.h"
#include "shell/ui/BasePanel.h"

namespace engine {
class Image;
class Label;
class Slider;
}  // namespace engine
class CellGrid;
struct GiftData;
struct HeroData;
struct ItemData;

class BackpackManager : public BasePanel<BackpackManager>, public DailyBox {
public:
    using Entry = Shared<BackpackEntry>;

    Ref<Object> ButtonLabel;  ///< child i is the toggle of tab i
    Ref<CellGrid> Package;
    Ref<Object> SellLabel, ShowLabel, ShowInfo, ShowAttribute, ShowDescribe, HeroChosen;
    SpritePtr ItemUnchecked, ItemChecked, HeroUnChecked, HeroChecked;
    Ref<Label> remainTimes, quorlenBoxDescrib;
    Ref<Label> quorlenCD_Right;  ///< its parent is the badge
    Ref<Object> backpackDot;
    Ref<Object> emptyNote;  ///< child i of its "Notes" says where the goods of tab i come from
    Ref<Object> giftNote;   ///< what the picked pack holds, and the way to its chances
    BackpackTab ButtonID = BackpackTab::Equipment;
    Entry picked;  ///< none in an empty tab
    bool isSelling = false;

    void Draw() override;
    void SetRedPoint() override;
    void refreshButtons(bool isOn, int value);
    void RateButton(int id);

    // ---- selling
    void SelectToSell();
    void SellButton();
    void CancelButton();

    // ---- the action button
    void ManagerButton();
    List<Shared<HeroData>> SelectList;  ///< who may get the picked scroll
    void CancelToUse();
    void SureToUse();

protected:
    void _Awake() override;
    void _OnEnable() override;
    void _OnDisable() override;
    void DoThingsWhenJump(PanelName) override;

private:
    void FillCell(Ref<Object> cell, const Entry& entry);
    void OnCell(const Entry& entry);
    void ShowSellButtons();
    void DrawInfo();
    void DrawGift(const GiftData& gift, bool& canOpen);

    void GoToManagerPanel();
    void UseProp(const Shared<ItemData>& item);
    void createHeroLabel();
    void ChooseHero(const Shared<HeroData>& hero);

    Shared<ItemData> scroll_;    ///< waits for a hero
    Shared<HeroData> hero_;      ///< chosen for it
    bool IsGetInOrExit = false;  ///< the next change of the tab is silent
};

/// BackpackSelectSell_Window: asks how many units to sell.
class BackpackSelectSell : public BasePanel<BackpackSelectSell> {
public:
    Ref<Image> iconImg;
    Ref<Label> nameText, numText, numGoldText;
    Ref<Slider> slider;
    inline static Shared<ItemData> item;  ///< the backpack's own

    static void OnShow(Shared<ItemData> what) { item = std::move(what); }
    void Refresh();
    void BtnOfSelectSell(int num);
    void BtnOfSelectMax();
    void BtnOfDragSlider() { Refresh(); }
    void BtnOfSureSell();
    void BtnOfCancelSell();

    void Draw() override;

protected:
    void _OnEnable() override;

private:
    int Count() const;
};
