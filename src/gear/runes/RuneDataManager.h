// The player's runes, which the screens call crystals: the bag, the heroes' holes, blessing and upgrading. A
// rune lies either in the bag or in one hole. What is called Buy takes its price.
#pragma once
#include "equipment/KeyValue.h"
#include "heroes/rows/RunesData.h"
#include "items/AllItems.h"
#include "shell/base/SingleMono.h"

struct FightAttribute;
struct HeroData;

class RuneDataManager : public SingleMono<RuneDataManager> {
public:
    using Rune = Shared<RunesData>;
    using Role = Shared<HeroData>;

    static constexpr int kBagSize = 60;  ///< only blessing keeps to it
    static constexpr int kConsumeSlots = 5;
    static constexpr int kExpPerLevel = 1000;  ///< the step from level L takes L times as much
    static constexpr int kFodder = 1;          ///< the quality that is only good for selling

    List<Rune> RuneList;  ///< the bag: locked ones first, then the best
    List<Rune> RuneSellList;

    void Init();

    // ---- making
    /// The table's row, to be read only, or a blank one.
    Rune getRuneData(int id);
    /// A new rune that is in no list yet; a blank one when the table lacks the id.
    Rune CreateRune(int id, int level);
    /// The table's rows of a quality.
    List<Rune> ScreenRunes(int quality);
    /// Ten of one of the best kinds at level 9, in no list.
    List<Rune> TestCreatRune();

    // ---- the bag
    bool HasPlaceOrNot() const { return RuneList.Count() < kBagSize; }
    void AddToPackage(const Rune& rune);
    void SortRuneList();
    void LockRune(Rune rune);
    /// Ticks a rune for sale, or takes its tick away.
    void RefreshSellList(Rune rune);
    void CancelSell() { RuneSellList.clear(); }
    /// Pays for the ticked ones that are still in the bag.
    void SellRune();
    /// Sells all fodder that is not locked.
    void SaleRunesOneKey();

    // ---- holes
    List<Rune>& getRoleRuneList(const Role& hero);
    void InlayRune(const Role& hero, Rune rune, int id);
    void TakeOffRune(const Role& hero, int id);

    // ---- stats
    /// The line that stands for the rune: its last stat, by the stat's name in the code.
    KeyValue getRuneAttribute(const Rune& rune);
    /// The sum over the hero's holes.
    FightAttribute getRuneAttribute(const Role& hero);
    FightAttribute getAttributeByLevel(const Rune& rune, int lv);

    // ---- growing
    /// Turns the experience held into levels. Saves the bag, but not a hero.
    void RuneLevelUp(const Rune& rune);
    /// The best rune that can still grow consumes all others that can.
    void CompoundRunesOneKey();
    /// Whether that would consume one of quality 4 or 5.
    bool IsContainSeniorRune();
    /// Whether that would bring more than the best rune can still use.
    bool MergeWastesSome();

    // ---- blessing: a ladder of five steps, each with its price and odds
    inline static int BlessKey = 0;  ///< the step; not saved
    const List<int> CostGold{100, 1000, 3000, 6000, 12000};
    const int costDiamond = 100;
    /// By step: the weights of qualities 2 to 5.
    const List<List<int>> randomKeyOfCreatRune{
        {100, 0, 0, 0}, {90, 10, 0, 0}, {70, 29, 1, 0}, {40, 56, 4, 0}, {20, 50, 25, 5}};
    /// By step: a draw from 1 to 100 that stays below it climbs.
    const List<int> BasicProbability{100, 55, 45, 20, 0};

    /// For "Gold" or "Diamond".
    int getBlessPrice(const std::string& str) const;
    /// Draws a rune, which is in no list yet, and moves on the ladder.
    Rune BlessProduceRune();
    /// The same from the top step.
    Rune BlessByDiamond();
    /// Puts a new rune into the bag, which has to have room. `currency`: gold, or diamonds.
    bool BuyBless(AllItems currency, Callback<> unpaid);
    void setBlessKey();

    // ---- upgrading: one rune is fed up to five others. The bag changes only with SureUpgrade.
    Rune upgradeRune;
    bool inBackpack = false;                                  ///< it lies in the bag, not in a hole
    List<Rune> cloneRuneList;                                 ///< the candidates
    List<Rune> waitChooseRune;                                ///< set aside: fodder and locked ones
    List<Rune> consumeRuneArray = List<Rune>(kConsumeSlots);  ///< none: an empty slot

    void SelectUpgradeRune(Rune rune, bool inBackpack);
    /// Starts again with the same rune.
    void SelectUpgradeRune();
    /// After a change of the bag: what was chosen and is still there stays chosen.
    void FollowBag();
    void SelectWaitChooseRune();
    void InitConsumeArray() { consumeRuneArray = List<Rune>(kConsumeSlots); }
    void InitWaitChooseList() { waitChooseRune.clear(); }
    void RemoveRuneInList(Rune rune) { cloneRuneList.Remove(rune); }
    void AddRuneInList(Rune rune) { cloneRuneList.push_back(rune); }
    /// Puts the rune into a slot, or takes it out.
    void SelectConsumeRune(Rune rune);
    /// False when all slots are full.
    bool AddConsumeRuneArray(const Rune& rune);
    void DelConsumeRuneArray(Rune rune);
    bool HaveRuneInConsumeArray(const Rune& rune) const { return consumeRuneArray.Contains(rune); }
    bool CurrentRuneSelected(const Rune& rune) const { return HaveRuneInConsumeArray(rune); }
    void ClearConsumeArray() { InitConsumeArray(); }
    void CancelUpgrade() { InitConsumeArray(); }
    /// Fills the free slots with the weakest candidates. False at the rune's highest level.
    bool OnKeySelectRune();
    /// `hero` has the rune in a hole, if any has. False at the rune's highest level, or when it is gone.
    bool SureUpgrade(const Role& hero);
    /// It lies in the bag or in a hero's hole.
    bool OwnsRune(const Rune& rune) const;
    /// Ends the setting aside. These runes never left the bag.
    void ReturnWaitChooseToRuneList() { InitWaitChooseList(); }
    const Rune& GetUpgradeRune() const { return upgradeRune; }
    List<Rune>& GetConsumeRune() { return consumeRuneArray; }
    List<Rune>& GetCloneRuneList() { return cloneRuneList; }
    List<Rune>& GetWaitChooseRune() { return waitChooseRune; }

private:
    void OnCreated() override { Init(); }
    List<Rune> Mergeable() const;
};
