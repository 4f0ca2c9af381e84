// The player's zecters (transformation items): making, keeping, wearing, selling and improving them. A hero
// wears one at most. Its attributes are bonuses in percent and, from quality 3 on, a skill.
#pragma once
#include "heroes/rows/ZecterAttribute.h"
#include "heroes/rows/ZectersData.h"
#include "shell/base/SingleMono.h"

struct FightAttribute;
struct HeroData;
struct SkillData;

class ZecterDataManager : public SingleMono<ZecterDataManager> {
public:
    using Zecter = Shared<ZectersData>;
    using Attribute = Shared<ZecterAttribute>;
    using Role = Shared<HeroData>;

    static constexpr int kMaterialSlots = 5;
    static constexpr int kSkillQuality = 3;  ///< the step to it brings the skill
    static constexpr int kTopQuality = 5;

    List<Zecter> ZecterList;  ///< worn by no hero; best first
    List<Zecter> ZecterExpList =
        List<Zecter>(kMaterialSlots);  ///< what an improvement consumes; none: an empty slot
    List<Zecter> ZecterSellList;
    /// What the skill attribute can hold.
    const List<int> SkillID{178, 179, 180, 181, 182, 183, 184, 185, 186, 187, 188, 189, 190};
    /// Experience for the step from quality 1, 2, 3 and 4.
    const List<int> Exp{1000, 5000, 25000, 125000};

    void Init();

    // ---- making
    /// The table's row, to be read only, or a blank one.
    Zecter getZecterData(int id);
    /// A new zecter that is in no list yet; of kind 6501 when the table lacks the id. `isCount`: it counts as
    /// obtained.
    Zecter CreateZecterSpecified(int id, int quality, bool isCount);
    /// None above quality 5.
    Zecter CreateZecterRandom(int quality);
    /// The main attribute: the first stat that the kind has.
    Attribute getInitialAttribute(const Zecter& zec);
    /// A random skill, or a random stat.
    Attribute CreateZecterAttribute(bool isSkill);
    /// A copy of the table's row, or none.
    Attribute CreateZecterAttribute(int id);

    // ---- stats
    /// Sets the nine stats to the sums of the attributes.
    void setZecterAttribute(const Zecter& zec);
    /// Percentages; all 0 without a zecter.
    FightAttribute getAttribute(const Role& role);
    FightAttribute getAttribute(const Zecter& zecter);
    /// A new record of its skill; none below quality 3.
    Shared<SkillData> getZecterSkill(const Zecter& zec);

    // ---- the bag
    void Add(const Zecter& zec, bool send);
    /// Back into the bag after it was taken out to be improved: that is no new one for the missions.
    void PutBack(const Zecter& zec);
    void Remove(Zecter zec);
    void SortZecterList();
    List<Zecter> ScreenZecter(int quality);
    /// Ticks a zecter for sale, or takes the tick away. Hands `key` back.
    bool RefreshSellList(Zecter sth, bool key);
    /// Pays for the ticked ones that are still in the bag.
    void Sell();
    void CancelSell() { ZecterSellList.clear(); }

    // ---- wearing
    void PutOn(const Role& role, Zecter zec);
    void TakeOff(const Role& role);
    Zecter getRoleZecter(const Role& role);
    /// The one of the bag that would make the hero strongest; none when the worn one does.
    Zecter BestSpare(const Role& role);
    bool HaveBestZector(const Role& role) { return BestSpare(role) != nullptr; }

    // ---- improving
    void ChooseMaterial(const Zecter& zec);
    /// Adds the weakest ones until they cover the step of `zec`.
    void ChooseMaterialOneKey(const Zecter& zec);
    void CancelChooseMaterial(Zecter zec);
    void ClearMaterial() { ZecterExpList = List<Zecter>(kMaterialSlots); }
    int getQualityUpExp(const Zecter& zec) const;
    int getTotalExp() const;
    /// The materials alone cover a whole step.
    bool isExpFull(const Zecter& zecter) const { return getTotalExp() >= getQualityUpExp(zecter); }
    /// Consumes the materials. `role` wears the zecter; without one the zecter goes back into the bag.
    void AddExp(Zecter zec, const Role& role);
    void QualityUp(const Zecter& zec, const Role& role);

private:
    void OnCreated() override { Init(); }
    Zecter Create(const Zecter& row, int quality, bool isCount);
    void Raise(const Zecter& zec, int quality);
    void Unwear(const Role& role);
    void SaveWith(const Role& role);
};
