// The player's equipment: making, keeping, wearing, selling and growing it. What is called Buy takes its
// price (EquipmentGrowth.cpp). A piece lies either in EquipmentList or in one slot of one hero.
#pragma once
#include "equipment/KeyValue.h"
#include "heroes/rows/EquipmentData.h"
#include "shell/base/SingleMono.h"

enum class AttributeEnum;
struct FightAttribute;
struct HeroData;
struct Strengthening;

class EquipmentDataManager : public SingleMono<EquipmentDataManager> {
public:
    using Piece = Shared<EquipmentData>;
    using Role = Shared<HeroData>;

    /// A stat that a body part can gain, with the range of its values.
    struct AttributeShow {
        int attributeID = 0, minValue = 0, maxValue = 0;
    };

    static constexpr int kCompoundSlots = 5;
    static constexpr int kCompoundGold = 8000;
    static constexpr int kRemouldDiamonds = 300;
    static constexpr int kBreakQuality = 5;  ///< what a break-through starts from, and consumes
    static constexpr int kBreakMaterials = 4;
    static constexpr int kTopQuality = 6;
    static constexpr int kLastPricedLevel = 40;  ///< the price table ends there; an edited save may go on
    /// What a level-up consumes besides gold: energy core, spark crystal, plasma.
    inline static const List<int> materialIDArray{18, 19, 2032};

    List<Piece> EquipmentList;                                        ///< worn by no hero; best first
    List<Piece> EquipmentCompoundList = List<Piece>(kCompoundSlots);  ///< none: an empty slot
    List<Piece> EquipmentSellList;

    // ---- making
    /// The table's row, to be read only, or none.
    Piece getEquipmentData(int id);
    /// A new piece that is in no list yet; a blank one when the table lacks the id. `isCount`: it counts as
    /// obtained.
    Piece CreateEquipment(int id, int level, bool isCount, int quality);
    Piece CreateEquipmentInCache(int id, int level, bool isCount, int quality);
    /// Adds an extra attribute (1..96) to the stat that it raises: `defaultValue`, or when that is -1 `add`
    /// times the table's value. An `add` of -1 takes it off.
    void AddAttribute(const Piece& equ, int attributeID, int add, int defaultValue);

    // ---- the bag
    void AddToPackage(const Piece& equ, bool send);
    void RemoveFromPackage(Piece equ);
    void SortEquipmentList();
    /// The pieces of one part or one quality. Any other selector is logged and finds none.
    List<Piece> ScreenEquipments(AttributeEnum selector, int value);
    /// Ticks a piece for sale, or takes the tick away. Hands `key` back.
    bool RefeshSellList(Piece equ, bool key);
    void ClearSellList() { EquipmentSellList.clear(); }
    /// Pays for the ticked pieces that are still in the bag.
    void SellEquipment();

    // ---- wearing; a slot's `id` is the body part less one
    List<Piece>& getRoleEquipmentList(const Role& role);
    void PutOnEquipment(const Role& role, Piece equ, int id);
    void TakeOffEquipment(const Role& role, int id);
    bool HaveEquipInCurBox(const Role& role, int id);
    /// Shows the hint when the piece beats what the team's first hero wears, and then sets the flag.
    void CheckNewEqu(const Piece& newEqu, bool& IsGetNewEqu);
    /// The hero's power if it wore this piece.
    static int PowerWith(const Role& role, const Piece& equ);
    /// The piece of the bag that makes the hero strongest; none while what it wears there is as good.
    Piece BestSpare(const Role& role, int id);

    // ---- stats
    /// The sum over what the hero wears.
    FightAttribute getAttribute(const Role& role);
    /// The base stats of a kind at a level.
    FightAttribute getAttribute(int id, int lv);
    /// The two headline stats of the piece's kind at a level.
    Array<float, 2> getAttrbuteOfPart(const Piece& baseEquip, int level, int roleType);
    /// A line for each base stat that the piece has.
    List<KeyValue> getEquipmentAttribute(const Piece& equ);

    // ---- extra attributes
    /// The ids that a body part can draw; the rarest only with `selectBest`.
    List<int> SelectPart(int part, bool selectBest);
    List<AttributeShow> GetAttributeShowList(int part);
    /// Draws one of SelectPart by its weight; 0 when there is none.
    int SelectAttribute(int part, bool selectBset);
    void SetEquipNewAttribute(const Piece& equ);
    /// Draws the extra attribute at this place anew.
    void RemouldAttribute(const Piece& equ, int changePos);
    bool BuyRemould(const Piece& equ, int changePos);

    // ---- levels
    /// Gold for one attempt at the next level.
    int getLevelUpGold(const Piece& equ);
    /// The attempt's chance, in percent.
    int getLevelUpChance(const Piece& equ);
    /// Counts of the items of materialIDArray.
    List<int> getLevelUpMaterial(const Piece& equ);
    /// Rolls a paid attempt, and raises the piece when it succeeds.
    bool TryLevelUp(const Piece& equ);
    /// Whether the attempt succeeded; none when there was none.
    std::optional<bool> BuyLevelUp(const Piece& equ, Callback<> unpaid);
    /// One level; with `breakMaxLevel` beyond the player's own.
    void EquipmentLevleUp(const Piece& equ, bool breakMaxLevel);
    /// Diamonds for EquipmentLevelUpOneKey; 0: not offered.
    int getCostDiamond(const Piece& equ);
    /// Up to the player's level, without a roll.
    void EquipmentLevelUpOneKey(const Piece& equ);
    void BuyLevelUpOneKey(const Piece& equ, Callback<> then);
    /// Gives the player the materials of the next level. Only while test buttons are allowed.
    void MaterialExpend(const Piece& equ);

    // ---- five of one quality make one of the next
    /// The slot taken; -1 when all are full or the quality is too high.
    int PutInCompoundList(const Piece& equ);
    void RemoveFromCompoundList(int slot) { EquipmentCompoundList[slot] = nullptr; }
    bool isCompoundListEmpty() const;
    bool hasEmpty() const { return EquipmentCompoundList.Contains(nullptr); }
    /// Fills all slots, or else empties them: false.
    bool PutInCompoundListOneKey();
    /// The new piece; none unless the slots hold five pieces of the bag.
    Piece EquipmentCompound();
    Piece BuyCompound();

    // ---- break-through
    List<Piece> ScreenBreakEquip(int part);
    /// What chance may make of the piece: the one with which the hero is weakest.
    Piece WeakestAfterBreak(const Piece& mainEquip, const Role& hero);
    /// `inBackpack`: the hero's slots when the main piece is worn, else null.
    Piece BreakEquip(Piece mainEquip, List<Piece> materialList, List<Piece>* inBackpack);
    /// The new piece, or none. `wearer` is none for a piece of the bag.
    Piece BuyBreak(const Piece& mainEquip, const List<Piece>& materials, const Role& wearer);

private:
    void OnCreated() override;
    Piece Create(int id, int level, bool isCount, bool send);
    void FillCompoundSlots(int quality);
    void ClearCompoundSlots() { EquipmentCompoundList = List<Piece>(kCompoundSlots); }
    void ReportLevels(const Piece& equ, int gained);
    void SaveWithWearer(const Piece& equ);
    void SaveWith(const Role& role);
};
