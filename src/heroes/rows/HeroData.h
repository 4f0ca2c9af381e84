#pragma once
#include <map>
#include <string>

#include "shell/base/Prelude.h"

struct CardData;
struct EquipmentData;
struct RunesData;
struct SkillData;
struct SkinPowerGemData;
struct ZectersData;

/// A hero in every role it plays: a table row of one hero form, an entry of the roster, a skin, an opponent's
/// or a boss's hero.
struct HeroData {
    int RoleID = 0;    ///< 5001..5099 hero, 5101..5199 skin
    int DebrisID = 0;  ///< item id of its fragments
    List<int> skins;   ///< [0] the base hero's id, then the ids of its skins
    std::string RoleName, RoleIcon, BackIcon, RoleModel, Describe;
    int Species = 0, AttackType = 0, Rarity = 0, SkinLevel = 0;
    int SkinRarity = 0;  ///< 1 ordinary, 2 excellence, 3 epic, 4 legend
    int SkinDebris = 0;  ///< item id of the skin's fragments
    float HP = 0, Attack = 0, PhysicsDefense = 0, MagicDefense = 0, AntiMd = 0, AntiCri = 0, AntiIgoD = 0;
    float AntiCriDmg = 0, HitRate = 0, AntiPd = 0, Speed = 0, Dodge = 0, IgnoreDefense = 0, CritChance = 0;
    float CritDamage = 0, AbnormalCondition = 0;
    float HPInc = 0;  ///< growth per level
    float AttackInc = 0, PhysicsDefenseInc = 0, MagicDefenseInc = 0;
    float HPWeighing = 0;  ///< exponent of the level curve up to level 60
    float AttactWeighing = 0;
    float HPWeighingsuper = 0;  ///< the same from level 61
    float AttactWeighingsuper = 0, ColdDown = 0;
    int Ability = 0, CaptainSkill = 0;
    List<int> Skill;     ///< skills of a new hero, from slot 0
    List<int> SkillBox;  ///< skills that quality opens
    List<int> Passive, AddSkill;
    bool IsNewRole = false;
    int Level = 1;
    int Quality = 1;
    bool isOwn = false;
    int RoleExp = 0, curSkin = 0, breakExp = 0;
    float CurrentHP = 0;
    std::map<int, std::map<int, Shared<SkinPowerGemData>>> SkinEquipmentDic;  ///< per skin index and slot
    /// one per body part, none when empty
    List<Shared<EquipmentData>> Equipments = List<Shared<EquipmentData>>(4);
    List<Shared<CardData>> Cards;
    List<Shared<RunesData>> Rune = List<Shared<RunesData>>(8);
    Shared<ZectersData> Zecter;
    /// none: locked or empty
    List<Shared<SkillData>> OwnSkills = List<Shared<SkillData>>(10);
    Array<int, 3> tiesLevel{};  ///< 0 locked, then 1..10
    int currentPower = 0;       ///< last computed combat power, 0: none yet

    int CalculatePower();
    /// Remembers the power of this hero for the next comparison.
    void SetLastPower();
};
