// How a hero grows: experience, quality and breakthrough.
#include "data/DataManager.h"
#include "heroes/RoleDataManager.h"
#include "heroes/SkinDataManager.h"
#include "heroes/rows/HeroBreakClass.h"
#include "heroes/rows/HeroIds.h"
#include "heroes/rows/RoleQuality.h"
#include "save/SaveDatas.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"

using Role = RoleDataManager::Role;

// The amount is what it takes to leave this level, not to reach it, so callers must stay below the
// hero's cap.
static int ExpToLeave(int level) { return DataManager::Instance()->RoleLevelUpExp.At(level); }

// The sum is made in 64 bits and then clamped, so a huge grant stops at INT32_MAX instead of
// overflowing into a negative amount.
static int CappedSum(int a, int b) {
    return static_cast<int>(std::clamp<int64_t>(int64_t{a} + b, INT32_MIN, INT32_MAX));
}

// ---- stats

FightAttribute RoleDataManager::getRoleAttribute(const HeroData& currentRole, int lv, int qua) {
    // Some forms have a stat row of their own; the others are computed from the row of their base
    // hero.
    return getRoleAttribute(
        HeroIds::HasOwnStats(currentRole.RoleID) ? currentRole.RoleID : currentRole.BaseID(), lv, qua);
}

FightAttribute RoleDataManager::getRoleAttribute(int baseRoleId, int lv, int qua) {
    Role row = FindRoleNotClone(baseRoleId);
    auto ratios = getRoleQualityData(qua);
    if (!row || !ratios || lv < 1) return {};
    // The test is strict: a hero at exactly kBreakLevel still uses the ordinary exponents, and the
    // super ones begin one level higher.
    bool brokenThrough = lv > HeroData::kBreakLevel;
    // Growth counts from level 1, where steps is 0 and the linear terms vanish, leaving the row's
    // base defences times the quality ratio.
    auto steps = static_cast<float>(lv - 1);
    float hpCurve = std::pow(steps, brokenThrough ? row->HPWeighingsuper : row->HPWeighing);
    float attackCurve = std::pow(steps, brokenThrough ? row->AttactWeighingsuper : row->AttactWeighing);
    // Starting from a copy of the row keeps its other stats as they are; just the four below grow
    // with level and quality.
    FightAttribute stats = *row;
    stats.HP = (row->HP + row->HPInc * hpCurve) * ratios->HPRatio;
    stats.Attack = (row->Attack + row->AttackInc * attackCurve) * ratios->AttackRatio;
    stats.PhysicsDefense = (row->PhysicsDefense + steps * row->PhysicsDefenseInc) * ratios->PDRatio;
    stats.MagicDefense = (row->MagicDefense + steps * row->MagicDefenseInc) * ratios->MDRatio;
    return stats;
}

FightAttribute RoleDataManager::OwnStats(const HeroData& hero, int quality) {
    FightAttribute stats = getRoleAttribute(hero, hero.Level, quality);
    // The bonus is a fraction added to one: 0.1 multiplies each grown stat by 1.1.
    const float factor = 1 + SkinDataManager::Instance()->getSkinFulllAttributeBonus(hero.RoleID);
    for (FightAttribute::Stat stat : FightAttribute::kGrown) stats.*stat *= factor;
    return stats;
}

// ---- saving

void RoleDataManager::Save(const Role& role, bool saveData) {
    Ref<SaveDatas> save = SaveDatas::Instance();
    if (saveData)
        save->SaveRole(role, true, false);
    else
        save->SaveRoleInCache(role, true);
    // ProgressOf gives back the same pointer unless this hero's forms progress separately. In that
    // case the worn form's own record must be updated too, or changing forms would bring back old
    // progress.
    if (Role form = ProgressOf(role); form != role) {
        form->TakeProgress(*role);
        save->SaveSkinInfo();
    }
}

void RoleDataManager::SaveProgress(Role role, bool saveData) {
    SortRoleList();
    Save(role, saveData);
}

// ---- levels

int RoleDataManager::getRoleLevelUpExp(const Role& role) {
    return role->Level < role->MaxLevel() ? ExpToLeave(role->Level) : 0;
}

int RoleDataManager::ExpBetween(int level, int toLevel) {
    // The upper level is excluded: from 3 to 6 it adds the costs of levels 3, 4 and 5. The sum is
    // 0 when level is not below toLevel.
    int sum = 0;
    for (; level < toLevel; level++) sum += ExpToLeave(level);
    return sum;
}

int RoleDataManager::getNeedExp(const Role& role) {
    // RoleExp holds just what was gathered since the current level began. The result is zero or
    // negative once that is enough to reach the cap.
    return ExpBetween(role->Level, role->MaxLevel()) - role->RoleExp;
}

Array<int, 2> RoleDataManager::PreGetLevel(const Role& role, int exp) {
    // This works on copies, so the hero is unchanged. With costs of 100 and 150, a total of 260
    // gives two levels and leaves 10. The preview also stops at kBreakLevel, since ordinary
    // experience is not what carries a hero through a breakthrough.
    int level = role->Level, left = CappedSum(role->RoleExp, exp),
        cap = std::min(role->MaxLevel(), HeroData::kBreakLevel);
    while (level < cap && left >= ExpToLeave(level)) left -= ExpToLeave(level++);
    return {level, left};
}

void RoleDataManager::AddExp(Role role, int exp, bool saveData) {
    if (role->Level >= role->MaxLevel()) {
        role->RoleExp = 0;
        return;
    }
    // A hero who already holds enough for the cap takes no more. Experience is just stored here;
    // LevelUp is what spends it.
    if (getNeedExp(role) < 1) return;
    role->RoleExp = CappedSum(role->RoleExp, exp);
    Save(role, saveData);
}

void RoleDataManager::LevelUp(Role role, bool saveData) {
    // The cap is checked first, so the cost table is not asked about the level at the cap.
    auto canRise = [&] { return role->Level < role->MaxLevel() && role->RoleExp >= ExpToLeave(role->Level); };
    // Leaving here spares a sort and a save when nothing would change.
    if (!canRise()) return;
    while (canRise()) {
        // The postfix increment charges the cost of the level being left.
        role->RoleExp -= ExpToLeave(role->Level++);
    }
    if (role->Level >= role->MaxLevel()) role->RoleExp = 0;
    SaveProgress(role, saveData);
}

void RoleDataManager::AddLevelUp(Role role, int Level) { LevelUpTo(role, CappedSum(role->Level, Level)); }

void RoleDataManager::LevelUpTo(Role role, int Level) {
    // Experience toward the next level is dropped, even when the level itself stays the same.
    role->RoleExp = 0;
    // The target is cut to the cap but can't lower the hero: at level 30 with a cap of 50, a
    // target of 60 gives 50 and a target of 20 gives 30.
    SetLevel(role, std::max(role->Level, std::min(Level, role->MaxLevel())));
}

void RoleDataManager::SetLevel(Role role, int level) {
    role->Level = level;
    SaveProgress(role);
}

void RoleDataManager::TestToMaxLevel(Role role) {
    // Repeated calls climb in stages: first top quality, then kBreakLevel, then kTopLevel.
    if (role->Quality >= HeroData::kTopQuality) {
        SetLevel(role, role->Level < HeroData::kBreakLevel ? HeroData::kBreakLevel : HeroData::kTopLevel);
        return;
    }
    RaiseQuality(role, HeroData::kTopQuality);
    if (role->BaseID() == HeroIds::kNyrzel) BuySkin(role, 1);
    // The level stays as it is; the call is made for its sorting and saving.
    SetLevel(role, role->Level);
}

// ---- quality

int RoleDataManager::getQualityUpGold(const Role& role) { return QualityUpGold[role->Quality - 1]; }

void RoleDataManager::QualityUp(Role role) {
    constexpr int kQualityOfSecondForm = 5;
    role->Quality = std::min(HeroData::kTopQuality, role->Quality + 1);
    addSkill(role);
    if (role->BaseID() == HeroIds::kNyrzel && role->Quality == kQualityOfSecondForm) BuySkin(role, 1);
    // Saving comes before ShowPower because the save path also refreshes the hero's last power.
    SaveProgress(role);
    UIGameManager::ShowPower(role);
    OnStarRaised(role->RoleID);
}

// ---- breakthrough

Shared<HeroBreakClass> RoleDataManager::GetBreakData(int level) {
    // Levels outside the breakthrough range get a default row, which keeps the index below within
    // bounds. The table's first row belongs to kBreakLevel itself.
    if (level < HeroData::kBreakLevel || level >= HeroData::kTopLevel) return MakeShared<HeroBreakClass>();
    return DataManager::Instance()->heroBreak()[level - HeroData::kBreakLevel];
}

int RoleDataManager::GetBreakNeedExp(int level) { return GetBreakData(level)->NeedExp; }
int RoleDataManager::GetBreakNeedDebris(const Role& role) { return GetBreakData(role->Level)->Debris; }

bool RoleDataManager::HeroBreak(int roleId, int addExp) {
    Role role = FindRoleInRolelist(roleId);
    if (role->Level < HeroData::kBreakLevel || role->Level >= HeroData::kTopLevel) return false;
    role->breakExp += addExp;
    // One call raises at most one level, and the surplus is not carried over: 40 stored plus 90
    // against a need of 100 gives one level and leaves 0. Progress is saved whether or not the
    // level rose.
    bool rose = role->breakExp >= GetBreakNeedExp(role->Level);
    if (rose) {
        role->breakExp = 0;
        role->Level++;
    }
    SaveProgress(role);
    return rose;
}

void RoleDataManager::TestBreak(Role role) { SetLevel(role, HeroData::kTopLevel); }
