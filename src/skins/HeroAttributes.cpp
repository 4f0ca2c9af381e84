// A hero's full stats: what level and quality give, with gear, skin and ties on top. Nothing here is kept.
#include "data/DataManager.h"
#include "equipment/EquipmentDataManager.h"
#include "equipment/ZecterDataManager.h"
#include "gear/cards/CardDataManager.h"
#include "gear/runes/RuneDataManager.h"
#include "heroes/RoleDataManager.h"
#include "heroes/SkinDataManager.h"
#include "heroes/TiesDataManager.h"
#include "heroes/rows/HeroIds.h"
#include "heroes/rows/RoleData.h"
#include "heroes/rows/RoleQuality.h"
#include "heroes/rows/SkinPowerGemData.h"
#include "shell/UIGameManager.h"

namespace {

using Role = Shared<HeroData>;
using Stats = FightAttribute;

constexpr float kColdDownPoints = 30;
/// By a gem attribute's id, from 1.
constexpr Stats::Stat kGemStats[] = {&Stats::Attack,         &Stats::HP,           &Stats::Dodge,
                                     &Stats::PhysicsDefense, &Stats::MagicDefense, &Stats::CritChance,
                                     &Stats::CritDamage};

Stats BaseOf(const Role& role) {
    return RoleDataManager::Instance()->getRoleAttribute(role, role->Level, role->Quality);
}

/// Equipment, runes and ties add points; the zecter and the cards add percent of all but the ties.
Stats External(const Role& role, const Stats& base, const Stats& cards, bool includeTies) {
    Stats zecter = ZecterDataManager::Instance()->getAttribute(role);
    Stats equipment = EquipmentDataManager::Instance()->getAttribute(role);
    Stats runes = RuneDataManager::Instance()->getRuneAttribute(role);
    Stats ties = includeTies ? TiesDataManager::Instance()->GetFightAttribute(role) : Stats();
    Stats gain;
    // The gain leaves out the base itself. With base 100, equipment 50, runes 10, zecter 20 and
    // cards 5, sum is 160 and share 0.25, so the gain is 10 + 50 + 40 = 100, plus the ties.
    for (Stats::Stat stat : Stats::kAll) {
        float sum = base.*stat + equipment.*stat + runes.*stat;
        float share = zecter.*stat / 100 + cards.*stat / 100;
        gain.*stat = ties.*stat + (runes.*stat + (equipment.*stat + sum * share));
    }
    return gain;
}

Stats External(const Role& role, const Stats& base, bool includeTies) {
    return External(role, base, CardDataManager::Instance()->getCardAttributeInCardList(role->Cards),
                    includeTies);
}

/// The skin's bonus and the gems' fractions raise the base part only.
Stats Full(const Role& role, bool includeTies, float skinBonus, const Stats& gems = {}) {
    Stats base = BaseOf(role), full = External(role, base, includeTies), skin;
    for (Stats::Stat stat : Stats::kGrown) skin.*stat = skinBonus;
    // Up to here full holds just the external gain, so the 1 brings in the base itself. With base
    // 100, gain 100, skin 0.1 and gems 0.05 the stat becomes 100 + 1.15 * 100 = 215.
    for (Stats::Stat stat : Stats::kAll) full.*stat += (1 + skin.*stat + gems.*stat) * base.*stat;
    // Done once, after gain and base are summed: 45 points come out as 1.5. getExternalAttribute
    // doesn't pass here and gives ColdDown undivided.
    full.ColdDown /= kColdDownPoints;
    return full;
}

float WornSkinBonus(const Role& role) {
    return SkinDataManager::Instance()->getSkinFulllAttributeBonus(role->RoleID);
}

// Sums the gems fitted to the form that role->RoleID names. They come from the record found by
// BaseID, not from role itself, keyed by the form's index in skins; no record or no entry gives an
// empty sum.
Stats GemsOfWornSkin(const Role& role) {
    Stats sum;
    auto owner = RoleDataManager::Instance()->FindRoleInRolelistForTies(role->BaseID());
    if (!owner) return sum;
    auto sockets = owner->SkinEquipmentDic.find(owner->skins.IndexOf(role->RoleID));
    if (sockets == owner->SkinEquipmentDic.end()) return sum;
    for (auto& [slot, gem] : sockets->second) {
        if (!gem) continue;
        // IDs count from 1 and the array from 0, so ID 2 adds to HP. An ID outside 1 to 7 is
        // passed over, as it would index beyond the array.
        for (auto& attribute : gem->Attribute)
            if (attribute.ID >= 1 && attribute.ID <= std::ssize(kGemStats))
                sum.*kGemStats[attribute.ID - 1] += attribute.Value;
    }
    return sum;
}

}  // namespace

FightAttribute DataManager::getExternalAttribute(const Role& role, bool includeTies) {
    return External(role, BaseOf(role), includeTies);
}

// getCardAttribute isn't given the role, so role->Cards plays no part here, unlike in
// getExternalAttribute.
FightAttribute DataManager::getExternalAttributeInRole(const Role& role, bool includeTies) {
    return External(role, BaseOf(role), CardDataManager::Instance()->getCardAttribute(), includeTies);
}

// With intoRole the skin bonus is 0 and the finished stats are halved: an Attack of 200 counts as
// 100, while Speed and CritChance stay whole. Gems are in neither result;
// getFightAttributeForpower adds them.
FightAttribute DataManager::getFightAttribute(const Role& role, bool intoRole, bool includeTies) {
    if (!intoRole) return Full(role, includeTies, WornSkinBonus(role));
    Stats guest = Full(role, includeTies, 0);
    for (Stats::Stat stat : Stats::kAll)
        if (stat != &Stats::Speed && stat != &Stats::CritChance) guest.*stat *= 0.5f;
    return guest;
}

FightAttribute DataManager::getFightAttributeForpower(const Role& role, bool, bool includeTies) {
    return Full(role, includeTies, WornSkinBonus(role), GemsOfWornSkin(role));
}

FightAttribute DataManager::getFightAttributeForpowerWithSkinLevel(const Role& role, int SkinID,
                                                                   int skinLevel, bool, bool includeTies) {
    float bonus = SkinDataManager::Instance()->getSkinFullAttributeBonusWithLevel(SkinID, skinLevel);
    Role form =
        role->BaseID() == HeroIds::kDravik ? RoleDataManager::Instance()->FindSkinInfo(SkinID) : nullptr;
    if (!form) return Full(role, includeTies, bonus);
    // Full works everything out from the record it is given, so the form's RoleID and progress go
    // onto a copy and the caller's role keeps its own.
    Role wearing = MakeShared<HeroData>(*role);
    wearing->RoleID = form->RoleID;
    wearing->TakeProgress(*form);
    return Full(wearing, includeTies, bonus);
}

// ---- what a record can only answer with the tables and the roster at hand

int HeroData::MaxLevel() const {
    // Row 0 belongs to quality 1. The clamp keeps a Quality of 0, or one above kTopQuality, inside
    // the table.
    return DataManager::Instance()->RoleQualityDatas[std::clamp(Quality, 1, kTopQuality) - 1]->MaxLevel;
}

int HeroData::CalculatePower() {
    // Aliasing an empty shared_ptr makes a pointer to this that owns nothing: it won't delete the
    // hero, nor keep it alive, so it must not be kept after this call.
    Shared<HeroData> borrowed = std::shared_ptr<HeroData>(std::shared_ptr<void>(), this);
    return CombatPower(DataManager::Instance()->getFightAttributeForpower(borrowed, false, true));
}

int HeroData::CurrentPower() { return currentPower = CalculatePower(); }

void HeroData::SetLastPower() {
    auto& remembered = UIGameManager::lastPowerDic;
    // A currentPower of 0 counts as not worked out yet. A remembered value is then preferred, and
    // contains must be asked before lastPower, whose at() needs an entry.
    if (currentPower == 0) currentPower = remembered.contains(BaseID()) ? lastPower() : CalculatePower();
    remembered[BaseID()] = currentPower;
}

int HeroData::lastPower() const { return UIGameManager::lastPowerDic.at(BaseID()); }

Shared<HeroData> HeroData::Parse(const RoleData& data) {
    return RoleDataManager::Instance()->CreateRole(data.RoleID, data.Quality, data.Level);
}
