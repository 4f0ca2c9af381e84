// The events of Halvero and Quenmar: three levels each, three entries a day, and a shop for the badges won.
#pragma once
#include "events/EventTime.h"
#include "items/AllItems.h"
#include "shell/ui/BasePanel.h"

namespace engine {
class Image;
class Label;
}  // namespace engine

/// The pages of the welfare centre.
class HalveroActivity : public Drawn {
public:
    Ref<Label> remainDay;
    void BtnOfToHalvero();
    void Draw() override;
};

class QuenmarActivity : public Drawn {
public:
    Ref<Label> remainDay;
    void BtnOfToQuenmar();
    void Draw() override;
};

/// `num` of the item `id` for `cellPriceNum` badges.
class HalveroShopCard : public Component {
public:
    Ref<Image> CellSprite;
    Ref<Label> CellName, CellPrice, CellNum;
    int id = 0, cellPriceNum = 0, num = 0;
};

/// What both choosers do.
class HeroEventChooser : public PanelBase {
public:
    static constexpr int kEntries = 3;  ///< a day, in each level
    static constexpr const char* kOver = "The event is over!";
    /// The event that the player has entered is over. Its badges can still be spent.
    static bool IsOver();
    Ref<Label> remainTime;
    Ref<Object> shopPanel;
    List<Ref<HalveroShopCard>> cards;

    void ButtonOfEnterBattle(int index);
    void BtnOfShop();
    void ButtonOfCloseShop() { shopPanel->SetOn(false); }
    void ButtonOfBuy(int index);
    void ReturnButton();
    /// For developers: ten badges.
    void TestButton();

protected:
    /// Where the two differ.
    struct Rules {
        const List<int>& entries;
        int& chosenLevel;
        DateTime beginTime, endTime;
        AllItems badge;
        int tollType;
        EventTime::Units units;
        const char *entriesBefore, *entriesAfter, *exhausted, *shortOfBadges;
    };
    virtual Rules GetRules() const = 0;
    /// The entries that are left, by level, and the badges held.
    void ShowCounts(const List<Ref<Label>>& entries, Label& badges) const;

private:
    void OnFrame() override;
    /// Of the event that was entered: the next one may be announced while its screens are open.
    inline static DateTime enteredUntil;
};

/// HalveroLevelChoosePanel
class HalveroLevelChooseManager : public BasePanel<HalveroLevelChooseManager, HeroEventChooser> {
public:
    static constexpr const char* SAVE_HALVERO_COUNT = "hlvrs";
    inline static int currentSelectedLevel = 0;  ///< 0 to 2
    Ref<Label> remainTimes1, remainTimes2, remainTimes3, HalveroGoldNum;

    /// Today's entries that are left, by level.
    static List<int> GetRemainEnterCount() { return remainEnterCount; }
    static void SetRemianEnterCount(int pos, int value);
    /// Daily reset.
    static void ClearData();
    void Draw() override { ShowCounts({remainTimes1, remainTimes2, remainTimes3}, *HalveroGoldNum); }

protected:
    Rules GetRules() const override;
    void _Awake() override;
    void _OnEnable() override { ButtonOfCloseShop(); }

private:
    inline static List<int> remainEnterCount{kEntries, kEntries, kEntries};
};

/// QuenmarLevelChoosePanel
class QuenmarLevelManager : public BasePanel<QuenmarLevelManager, HeroEventChooser> {
public:
    static constexpr const char* SAVE_QUENMAR_COUNT = "qnmr";
    inline static int currentLevel = 0;  ///< 0 to 2
    List<Ref<Label>> remainTimesText;
    Ref<Label> goldNum;

    /// Today's entries that are left, by level, as the chooser drew them last.
    static List<int> GetRemainEnterCount() { return remainCount; }
    static void SetRemianEnterCount(int id, int remain);
    /// Daily reset.
    static void ClearData();
    void Draw() override;

protected:
    Rules GetRules() const override;

private:
    inline static List<int> remainCount{kEntries, kEntries, kEntries};
};
