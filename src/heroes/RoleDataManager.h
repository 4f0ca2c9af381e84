// The roster of heroes, the fight team, and every rule by which a hero grows. A rule changes the hero in
// place and saves it; its price is paid by the caller unless it says otherwise.
// More of its source: battle/actors/FighterFacts.cpp.
#pragma once
#include "heroes/rows/FightAttribute.h"
#include "heroes/rows/HeroData.h"
#include "shell/base/SingleMono.h"

struct EnemyData;
struct HeroBreakClass;
struct ItemData;
struct RoleQuality;
struct RoleSaveData;

/// What a list of heroes or of equipment is filtered by.
enum class AttributeEnum {
    RoleAttackType,
    RoleQuality,
    RoleSpecies,
    RoleIsOwn,
    RoleSkin,
    EquipmentQuality,
    EquipmentPart
};

class RoleDataManager : public SingleMono<RoleDataManager> {
public:
    using Role = Shared<HeroData>;
    using Roles = Rows<HeroData>;
    static constexpr int kTeamSize = 3;

    /// Gold for leaving quality 1, 2, ...
    const List<int> QualityUpGold{20000, 40000, 100000, 200000, 400000};
    inline static const List<int> legendHeroId{5006, 5014, 5018, 5019, 5025, 5026, 5029, 5036, 5040};

    /// One entry for each base hero, owned or not, in display order. This and the next three are read from
    /// the save on the first frame.
    Roles RoleList;
    Roles SkinList;       ///< every form; `isOwn` says whether it is owned
    Roles SkinLevelList;  ///< every form with its `SkinLevel`
    Roles SkinInfoLsit;   ///< progress of each form of the hero that keeps them apart
    /// Whom the topmost BattleOrder sends; an empty slot holds none.
    static Roles& FightRoleList;
    int NewestRoleID = -1;  ///< the hero last marked new, -1: none

    // ==== Roster (RoleDataManager.cpp). Look-ups answer none when there is none.
    /// A copy of the hero's row in the table.
    Role FindRole(int id);
    /// The row itself, to be read only.
    Role FindRoleNotClone(int id);
    /// The entry of the roster for a hero's or a skin's id.
    Role FindRoleInRolelist(int id);
    Role FindRoleInRolelist(const Role& role);
    Roles FindRoleInRolelist(Roles team);
    Role FindRoleInRolelistForTies(int skins0id);
    /// By the form that it wears.
    Role FindRoleInFightRoleList(int id);
    bool CheckRoleOwnOrNot(const Role& role);
    bool IsOwnRole(int roleId);
    template <class ItemId>
        requires std::is_enum_v<ItemId>
    bool IsOwnRole(ItemId roleId) {
        return IsOwnRole(static_cast<int>(roleId));
    }
    Shared<RoleQuality> getRoleQualityData(int i);
    Shared<RoleQuality> getRoleQualityData(const Role& role);
    int GetRoleDatePower(const Role& role);
    int getCommonDribesNumer(const Role& role);

    /// Makes the roster's hero owned at this hero's level and quality. Nothing happens when it is owned
    /// already.
    void RoleActivation(Role role, bool send);
    void RoleActivation(int id, int level, int quality);
    void SetHeroNew(Role role, bool bl);

    /// Heroes whose fragments are complete, the newest hero, then new, owned, higher quality, higher level,
    /// lower id.
    void SortRoleList();
    /// Empty for a filter that the list can't be screened by.
    Roles ScreenRole(AttributeEnum what, int i = 0);
    Roles ScreenShowRole(const Roles& list, AttributeEnum what, int i = 0);
    /// For the gallery: a copy of every hero at its best, highest id first.
    Roles getShowRoleList();
    /// Icons that the player may take: those of owned heroes and skins.
    List<std::string> getHeadIconList();
    Roles CanUseInWorldBoss(int level);
    /// "id-level-quality" of each legend hero, joined by commas.
    std::string GetLegendHeroInfo();
    /// Swaps two slots of the fight team.
    void ChangePlace(int m, int n);

    // ---- heroes outside of the roster; none when the table lacks the id
    /// With its first skills.
    Role CreateRole(int id);
    /// With the skills of its quality too. The stats stay those of the table.
    Role CreateRole(int id, int quality, int level);
    /// Any hero, by chance.
    Role getNewRole();
    Shared<EnemyData> getEnemyData(int id);
    Role getBossData(int id, int qua, int lv);
    /// Lent for one battle, with all six skills and no further slots.
    Role CreateHelpRole(int id, int level);
    /// A hero from a record that may hold anything: what doesn't fit is left out or brought into range.
    Role CreatRoleFromRoleSave(const RoleSaveData& saveData);

    // ---- skills
    void setInitialSkills(const Role& role);
    /// The skills that the hero's quality opens, unless their slots are filled.
    void addSkill(const Role& role);
    List<Shared<SkillData>>& getOwnSkills(const Role& role);
    /// The stars that open a skill's slot.
    static int QualityOfSlot(const HeroData& role, int slot);
    /// Of a slot; none while it is locked. Dravik's skills are locked again where a form lacks the stars.
    Shared<SkillData> getOpenSkill(const Role& role, int slot);
    /// The open active skills.
    List<Shared<SkillData>> getInitiativeSkill(const Role& role);
    Shared<SkillData> getPassivitySkill(const Role& role);
    Shared<SkillData> getZecterSkill(const Role& role);
    int getOpenSkillNum(const Role& role);
    /// The table's rows of the six skills in slot order, open or not.
    List<Shared<SkillData>> getRoleSkills(const Role& role);
    Shared<SkillData> getRoleSkill(const Role& role, int key);
    /// Among the active skills, of the form in battle when the controlled hero has several; -1: not there.
    int getSkillPosition(const Role& role, int id);
    List<int> GetBaseAddSkills(const Role& role);
    int getOpenRuneHole(const Role& role);

    // ==== Growth (RoleDataManagerGrowth.cpp)
    /// The stats that level and quality alone give; all 0 for a level or quality below 1.
    FightAttribute getRoleAttribute(const Role& currentRole, int lv, int qua) {
        return getRoleAttribute(*currentRole, lv, qua);
    }
    FightAttribute getRoleAttribute(const HeroData& currentRole, int lv, int qua);
    FightAttribute getRoleAttribute(int baseRoleId, int lv, int qua);
    /// The hero's own part of what it fights with: what level, stars and the worn skin give. Panels show
    /// these beside getExternalAttribute; `quality` is another one for a look ahead or back.
    FightAttribute OwnStats(const HeroData& hero, int quality);
    FightAttribute OwnStats(const HeroData& hero) { return OwnStats(hero, hero.Quality); }

    /// Experience from the beginning of one level to that of another.
    static int ExpBetween(int level, int toLevel);
    /// Experience for the next level; 0 at the cap.
    int getRoleLevelUpExp(const Role& role);
    /// Experience that is missing to the cap.
    int getNeedExp(const Role& role);
    /// The level, and the experience left over, that `exp` more would bring.
    Array<int, 2> PreGetLevel(const Role& role, int exp);
    /// Gathers experience; LevelUp turns it into levels.
    void AddExp(Role role, int exp, bool saveData);
    void LevelUp(Role role, bool saveData);
    void AddLevelUp(Role role, int Level);
    void LevelUpTo(Role role, int Level);
    void TestToMaxLevel(Role role);

    /// Throws at the top quality: there is no price.
    int getQualityUpGold(const Role& role);
    void QualityUp(Role role);
    inline static Event<int> OnStarRaised;  ///< with the id of the hero's form

    /// These three answer 0, or an empty row, outside of levels 60 to 79.
    int GetBreakNeedExp(int level);
    int GetBreakNeedDebris(const Role& role);
    Shared<HeroBreakClass> GetBreakData(int level);
    /// True when the attempt brought a level.
    bool HeroBreak(int roleId, int addExp);
    void TestBreak(Role role);

    // ==== Fragments (items/HeroFragments.cpp)
    /// The hero's fragments in the backpack, or an empty stack of them.
    Shared<ItemData> getDebrisOfRole(const Role& role);
    int getNumofDebris(const Role& role);
    bool CanBeCompound(const Role& role);
    /// Makes the hero from its fragments, and takes them.
    void RoleCompound(Role role);

    // ==== Forms (RoleDataManagerSkins.cpp). `index` is a place in the hero's `skins`.
    /// The form's entry of SkinList; a blank hero when there is none.
    Role FindSkin(int id);
    Role FindLevelSkin(int id);
    Role FindSkinInfo(int id);
    /// The record that holds this hero's level and quality: that of its worn form where forms are kept apart.
    Role ProgressOf(const Role& role);
    Roles GetSkinByType(int type);
    List<int> GetNoBuySkinList(const Role& role);
    Role BuySkin(Role role, int index);
    /// None when it is owned already.
    Role BuySkin(int skinId);
    /// `toLevel` -1: one level up.
    void UpgradeSkin(int skinId, int toLevel = -1);
    /// The form's entry of SkinList, set to show this hero.
    Role PreviewSkin(Role role, int index);
    /// The form's entry of SkinList takes the hero's place in the roster and the fight team.
    void ChangeSkin(Role role, int index);
    void changeAttribute(Role SkinData, Role role, int index);
    void SkinQualityUp(Role role, int index);
    void addSkinSkill(const Role& role, int index);
    /// The power of the skin's hero as if it wore the skin at that level, without gems.
    int CalculatePowerWithSkinLevel(int skinID, int skinLevel);
    FightAttribute GetPVPFightAttribute(const Role& hero, int skinLevel);

private:
    void OnFirstFrame() override { Init(); }
    void Init();
    void CorrectDravikArchive();
    void Activate(Role hero, int level, int quality, bool saveData);
    bool HasFragmentsFor(const Role& hero);
    void OpenSkillOfQuality(HeroData& hero, int quality);
    /// Step by step, with the skills that open on the way.
    void RaiseQuality(const Role& role, int quality);
    void SetLevel(Role role, int level);
    /// The hero, and the record of its worn form where forms are kept apart.
    void Save(const Role& role, bool saveData);
    /// Sorts the roster too.
    void SaveProgress(Role role, bool saveData = true);
};
