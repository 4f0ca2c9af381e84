// More of its source: skins/HeroAttributes.cpp.
#pragma once
#include <map>

#include "heroes/rows/FightAttribute.h"
#include "heroes/rows/SharedList.h"

struct CardData;
struct EquipmentData;
struct RoleData;
struct RunesData;
struct SkillData;
struct SkinPowerGemData;
struct ZectersData;

/// A hero in every role it plays: a table row of one hero form, an entry of the roster, a skin, an opponent's
/// or a boss's hero. Its stats are those of the row, at level 1, whatever it has grown to: panels and rules
/// ask RoleDataManager::OwnStats and DataManager::getFightAttribute. Bosses and the heroes of the chase are
/// made with their own.
struct HeroData : FightAttribute {
    static constexpr int kTopQuality = 6;
    static constexpr int kBreakLevel = 60;  ///< from here on a level takes a breakthrough
    static constexpr int kTopLevel = 80;
    static constexpr int kEquipmentSlots = 4, kRuneSlots = 8, kSkillSlots = 10, kTies = 3;
    /// Of OwnSkills. Slots 0 to 5 open with quality; all but the passive one hold active skills.
    static constexpr int kPassiveSlot = 3, kQualitySlots = 6, kCaptainSlot = 6, kZecterSlot = 7;

    // ---- from the table
    int RoleID = 0;    ///< the form: 5001..5099 a hero's own, 5101..5199 a skin
    int DebrisID = 0;  ///< item id of its fragments
    List<int> skins;   ///< [0] the base hero's id, then the ids of its skins
    std::string RoleName, RoleIcon;
    std::string BackIcon;  ///< the name of this form
    std::string RoleModel, Describe;
    int Species = 0, AttackType = 0;
    int Rarity = 0;  ///< 1 is the rarest
    int SkinLevel = 0;
    int SkinRarity = 0;  ///< 1 ordinary, 2 excellence, 3 epic, 4 legend
    int SkinDebris = 0;  ///< item id of the skin's fragments
    float HPInc = 0, AttackInc = 0, PhysicsDefenseInc = 0, MagicDefenseInc = 0;  ///< growth per level
    float HPWeighing = 0, AttactWeighing = 0;            ///< exponents of the level curve up to level 60
    float HPWeighingsuper = 0, AttactWeighingsuper = 0;  ///< the same from level 61
    int Ability = 0, CaptainSkill = 0;
    List<int> Skill;     ///< skills of a new hero, from slot 0
    List<int> SkillBox;  ///< five active skills, then the passive one
    List<int> Passive;
    List<int> AddSkill;  ///< three skills that it lends to a world boss team

    // ---- the player's progress
    bool IsNewRole = false;
    int Level = 1;
    int Quality = 1;
    bool isOwn = false;
    int RoleExp = 0, curSkin = 0, breakExp = 0;
    float CurrentHP = 0;  ///< carried from one scene of a stage to the next
    std::map<int, std::map<int, Shared<SkinPowerGemData>>>
        SkinEquipmentDic;                                           ///< by place in `skins`, then by slot
    SharedList<Shared<EquipmentData>> Equipments{kEquipmentSlots};  ///< by body part; none: empty
    List<Shared<CardData>> Cards;
    SharedList<Shared<RunesData>> Rune{kRuneSlots};
    Shared<ZectersData> Zecter;
    List<Shared<SkillData>> OwnSkills = List<Shared<SkillData>>(kSkillSlots);  ///< none: locked or empty
    SharedList<int> tiesLevel{kTies};                                          ///< 0 locked, then 1..10
    int currentPower = 0;  ///< last computed combat power, 0: none yet

    /// What the roster and the save know this hero by, whichever form it wears.
    int BaseID() const { return skins[0]; }
    /// The id of the skill that one of the slots 0 to 5 holds once it is open.
    int SkillOfSlot(int slot) const {
        return SkillBox[slot == kPassiveSlot ? 5 : slot < kPassiveSlot ? slot : slot - 1];
    }
    /// Level, quality and both kinds of experience.
    void TakeProgress(const HeroData& from);
    /// The level cap of its quality.
    int MaxLevel() const;
    int CalculatePower();
    /// Calculates the power and keeps it in currentPower.
    int CurrentPower();
    /// Remembers the power of this hero for the next comparison.
    void SetLastPower();
    /// What SetLastPower remembered for the base hero. Throws when it never ran.
    int lastPower() const;
    static Shared<HeroData> Parse(const RoleData& data);
};
