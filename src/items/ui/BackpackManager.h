// BackpackPanel: six tabs over the models that own the goods. BackpackManager.cpp draws the cells,
// BackpackInfo.cpp the pane beside them, and BackpackActions.cpp sells, uses and opens.
#pragma once
#include "engine/content/Assets.h"
#include "items/DailyBox.h"
#include "shell/ui/BasePanel.h"

namespace engine {
class Image;
class Label;
class Slider;
}  // namespace engine
class CellGrid;
struct EquipmentData;
struct GiftData;
struct HeroData;
struct ItemData;
struct RunesData;
struct ZectersData;

class BackpackManager : public BasePanel<BackpackManager>, public DailyBox {
public:
    enum Tab { EquipmentTab, PropTab, FragmentTab, ZecterTab, RuneTab, GiftTab };
    static constexpr int kCapacity = 500;

    Ref<Object> ButtonLabel;  ///< child i is the toggle of tab i
    Ref<CellGrid> Package;
    Ref<Object> SellLabel, ShowLabel, ShowInfo, ShowAttribute, ShowDescribe, HeroChosen;
    SpritePtr ItemUnchecked, ItemChecked, HeroUnChecked, HeroChecked;
    Ref<Label> remainTimes, quorlenBoxDescrib;
    Ref<Label> quorlenCD_Left, quorlenCD_Right;  ///< their parents are the badges
    Ref<Object> backpackDot, rateButton;
    Ref<Object> emptyNote;  ///< child i says where the goods of tab i come from
    Ref<Object> giftNote;   ///< what the picked pack holds, and the way to its chances
    int ButtonID = EquipmentTab;
    int SelectID = -1;  ///< place in the tab's list
    int HeroID = -1;    ///< place in SelectList
    List<Shared<HeroData>> SelectList;
    bool isSelling = false;

    /// Redraws the tab; nothing while the panel is hidden.
    void refreshPackage();
    static bool CanShowRedPoint();
    void SetRedPoint() override;
    void refreshButtons(bool isOn, int value);
    void showInfo(bool isOn, int value);
    void showDefaultInfo();
    void RateButton(int id);

    // ---- selling
    void SelectToSell();
    void SellButton();
    void CancelButton();
    void SureInSelect(Shared<ItemData> item, int count);
    void CancelInSelect();

    // ---- the action button
    void ManagerButton();
    void GoToManagerPanel();
    void createHeroLabel();
    void ChooseHero(int value);
    void CancelToUse();
    void SureToUse();

protected:
    void _Awake() override;
    void _OnEnable() override;
    void _OnDisable() override;

private:
    void OnFrame() override;
    void OnItemsChanged() { stale_ = true; }
    void Init();
    int EntryCount() const;
    const List<Shared<ItemData>>& ItemsOfTab() const;
    void RefreshAll(int totalNum, int count);
    void AdjustGrid(int count);
    /// Blanks a cell before it is drawn.
    void initGrids(Ref<Object> cell);
    void FillCell(Ref<Object> cell, int place);
    void refreshEquipment(Ref<Object> cell, int place);
    void refreshProp(Ref<Object> cell, int place);
    void refreshDebris(Ref<Object> cell, int place) { refreshProp(cell, place); }
    void refreshZecter(Ref<Object> cell, int place);
    void refreshRune(Ref<Object> cell, int place);
    void refreshGiftBag(Ref<Object> cell, int place);
    void OnCell(int place);

    void ClearInfo();
    void ShowHead(const std::string& icon, const std::string& name);
    void ShowGrade(int quality, int level);
    void ShowDescription(const std::string& text);
    void ShowRow(int row, const std::string& name, const std::string& value, Color color);
    void ShowAction(const char* text);
    void ShowEquipment(const Shared<EquipmentData>& piece);
    void ShowItem(const ItemData& item);
    void ShowZecter(const Shared<ZectersData>& zecter);
    void ShowRune(const Shared<RunesData>& rune);
    void ShowGift(const GiftData& gift);

    void ChooseForSale(int place);
    void chooseEquipment(bool isOn, int i);
    void chooseZecter(bool isOn, int i);
    void chooseRune(bool isOn, int i);
    void chooseProp(bool isOn, int i);
    void chooseDebris(bool isOn, int i) { chooseProp(isOn, i); }
    void ShowSellButtons();
    void LeaveSellMode();
    void UseProp(const Shared<ItemData>& item);
    void OpenGift(Shared<GiftData> gift);

    List<int> ticked_;                ///< places that are chosen for sale
    List<int> drawnCounts_;           ///< of the props or fragments
    List<Shared<ItemData>> propList;  ///< as last drawn
    Ref<Object> quorlen_left;         ///< the badge on the daily box's cell
    bool IsGetInOrExit = false;       ///< the next change of the tab is silent
    bool stale_ = false;              ///< items changed since the last redraw
};

/// BackpackSelectSell_Window: asks how many units to sell.
class BackpackSelectSell : public BasePanel<BackpackSelectSell> {
public:
    Ref<Image> iconImg;
    Ref<Label> nameText, numText, numGoldText;
    Ref<Slider> slider;
    inline static Shared<ItemData> item;
    inline static int maxValue = 0;

    static void OnShow(Shared<ItemData> what, int most);
    void InitUI();
    void Refresh();
    void BtnOfSelectSell(int num);
    void BtnOfSelectMax();
    void BtnOfDragSlider() { Refresh(); }
    void BtnOfSureSell();
    void BtnOfCancelSell();

protected:
    void _OnEnable() override { InitUI(); }

private:
    int Count() const;
};
