/*
 * Makes zecters from table rows, keeps the spare ones in a sorted bag, and moves them between that
 * bag and a hero. A zecter is either in ZecterList or worn: PutOn and Unwear move it from one to
 * the other and also keep the hero's lent skill in step. Creation and improvement share Raise, so
 * a zecter made at a high quality has the same build as one improved to it. Improving runs from
 * ChooseMaterial to AddExp, which consumes the materials and may call QualityUp. The internal
 * steps Raise, Unwear and QualityUp leave the saving to their callers.
 */
#include "equipment/ZecterDataManager.h"

#include "data/DataManager.h"
#include "equipment/GearRules.h"
#include "events/AchievementDataManager.h"
#include "events/missions/EpicMissions.h"
#include "heroes/SkillDataManager.h"
#include "heroes/rows/HeroData.h"
#include "save/SaveDatas.h"
#include "shell/base/MDebug.h"

using Zecter = ZecterDataManager::Zecter;
using Attribute = ZecterDataManager::Attribute;

namespace {

using Z = ZectersData;
using F = FightAttribute;

constexpr int kFirstKind = 6501;
/// In the order of the attribute table, whose next row is the skill.
constexpr Array<GearRules::Stat<Z>, 9> kStats{{{&Z::Attack, &F::Attack},
                                               {&Z::HP, &F::HP},
                                               {&Z::PhysicsDefense, &F::PhysicsDefense},
                                               {&Z::MagicDefense, &F::MagicDefense},
                                               {&Z::Dodge, &F::Dodge},
                                               {&Z::CritChance, &F::CritChance},
                                               {&Z::IgnoreDefense, &F::IgnoreDefense},
                                               {&Z::ColdDown, &F::ColdDown},
                                               {&Z::CritDamage, &F::CritDamage}}};
/// An attribute names its stat by its caption.
constexpr std::pair<std::string_view, float Z::*> kCaptions[] = {
    {"攻击加成", &Z::Attack},       {"生命加成", &Z::HP},       {"物防加成", &Z::PhysicsDefense},
    {"能防加成", &Z::MagicDefense}, {"闪避加成", &Z::Dodge},    {"暴击加成", &Z::CritChance},
    {"暴伤加成", &Z::CritDamage},   {"冷却加成", &Z::ColdDown}, {"穿刺加成", &Z::IgnoreDefense},
    {"穿透加成", &Z::IgnoreDefense}};

// The callers write a Value into what they get, so it must be a copy; otherwise the shared table
// row would change for every later zecter.
Attribute CopyOfRow(int place) {
    return DataManager::Clone(DataManager::Instance()->ZecterAttributes[place]);
}
Zecter FindKind(int id) { return DataManager::FindRow(DataManager::Instance()->Zecters, &Z::ID, id); }

// Add and QualityUp report here. PutBack and Unwear do not, since the zecter they return to the
// bag is not a new one.
void ReportCollected(const Zecter& zec) {
    EpicMissions::RecordMissionProgress(EPIC_MISSION_TYPE::CollectZecters, zec->Quality, 0);
}

}  // namespace

void ZecterDataManager::Init() {
    ZecterList = SaveDatas::Instance()->ReadZecterList();
    ClearMaterial();
}

// Without a role just the bag is saved. After a change of wearer both have to be saved, because
// the zecter has moved from one record to the other.
void ZecterDataManager::SaveWith(const Role& role) {
    SortZecterList();
    SaveDatas::Instance()->SaveZecterList();
    if (role) SaveDatas::Instance()->SaveRole(role, true, true);
}

// ---- making -----------------------------------------------------------------------------------

Zecter ZecterDataManager::getZecterData(int id) {
    Zecter row = FindKind(id);
    return row ? row : MakeShared<ZectersData>();
}

Zecter ZecterDataManager::CreateZecterSpecified(int id, int quality, bool isCount) {
    Zecter row = FindKind(id);
    // An unknown id falls back to the first kind; nothing is made when that row is missing as
    // well.
    if (!row) row = FindKind(kFirstKind);
    if (row) return Create(row, quality, isCount);
    MDebug::LogError("there is no zecter", id);
    return nullptr;
}

Zecter ZecterDataManager::CreateZecterRandom(int quality) {
    if (quality > kTopQuality) {
        MDebug::LogError("品质过高，无法生成");
        return nullptr;
    }
    const List<Zecter>& kinds = DataManager::Instance()->Zecters;
    return Create(kinds[Random::Range(0, kinds.Count())], quality, true);
}

// Starts from a copy of the row with its main attribute and takes one Raise for each quality from
// 2 on. Quality 3 gives the main attribute plus two times Increase, then one random stat, then the
// skill. Qualities above 5 stop at 5, and for quality 1 the loop does not run, so the row's own
// Quality stands.
Zecter ZecterDataManager::Create(const Zecter& row, int quality, bool isCount) {
    Zecter zec = DataManager::Clone(row);
    Attribute main = getInitialAttribute(zec);
    // A blank attribute stands in for a kind without stats, because Raise writes to Attribute[0].
    zec->Attribute.push_back(main ? main : MakeShared<ZecterAttribute>());
    for (int step = 2; step <= std::min(quality, kTopQuality); step++) Raise(zec, step);
    if (isCount) {
        AchievementDataManager::Instance()->CountZecterNumber();
        AchievementDataManager::Instance()->CountZecterQualityNumber(zec);
    }
    return zec;
}

// Adds exactly one attribute per step, so the one gained at quality q lies at index q - 1.
// getZecterSkill relies on this to find the skill.
void ZecterDataManager::Raise(const Zecter& zec, int quality) {
    zec->Quality = quality;
    zec->Attribute[0]->Value += zec->Increase;
    zec->Attribute.push_back(CreateZecterAttribute(quality == kSkillQuality));
}

// The place in kStats doubles as the row number in the attribute table, so both must keep the same
// order. A kind with Attack 0 and HP 8 yields a copy of the second row with Value 8.
Attribute ZecterDataManager::getInitialAttribute(const Zecter& zec) {
    for (int place = 0; place < kStats.Count(); place++) {
        float value = (*zec).*kStats[place].own;
        if (value <= 0) continue;
        Attribute main = CopyOfRow(place);
        main->Value = value;
        return main;
    }
    return nullptr;
}

Attribute ZecterDataManager::CreateZecterAttribute(bool isSkill) {
    if (isSkill) {
        // The skill row follows the nine stat rows, so the number of stats is its index.
        Attribute skill = CopyOfRow(kStats.Count());
        // The skill's id travels in the float Value; getZecterSkill turns it back into a whole
        // number.
        skill->Value = static_cast<float>(SkillID[Random::Range(0, SkillID.Count())]);
        return skill;
    }
    // The first row whose Probability exceeds the draw wins, so the column has to hold rising
    // limits rather than single chances. With limits 10 and 30 a draw of 10 passes the first row
    // and takes the second. A draw that no limit exceeds gives a blank attribute.
    int draw = Random::Range(0, 100);
    for (int place = 0; place < kStats.Count(); place++)
        if (draw < DataManager::Instance()->ZecterAttributes[place]->Probability) return CopyOfRow(place);
    return MakeShared<ZecterAttribute>();
}

Attribute ZecterDataManager::CreateZecterAttribute(int id) {
    return DataManager::Clone(
        DataManager::FindRow(DataManager::Instance()->ZecterAttributes, &ZecterAttribute::ID, id));
}

// ---- stats ------------------------------------------------------------------------------------

void ZecterDataManager::setZecterAttribute(const Zecter& zec) {
    // The stats are rebuilt from nothing, or a second call would add the attributes twice. This
    // also overwrites the values copied from the table row, which is why getInitialAttribute has
    // to read them beforehand.
    for (const auto& stat : kStats) (*zec).*stat.own = 0;
    // Attributes with the same caption add up: 10 and 4 of attack give 14. A caption that
    // kCaptions lacks adds nothing.
    for (const Attribute& attribute : zec->Attribute)
        for (auto [caption, stat] : kCaptions)
            if (attribute->Attribute == caption) (*zec).*stat += attribute->Value;
}

FightAttribute ZecterDataManager::getAttribute(const Role& role) {
    return role->Zecter ? getAttribute(role->Zecter) : FightAttribute{};
}

// Refreshes the stats stored in the zecter itself before it reads them, so the call changes its
// argument.
FightAttribute ZecterDataManager::getAttribute(const Zecter& zecter) {
    setZecterAttribute(zecter);
    FightAttribute stats;
    GearRules::AddTo(stats, *zecter, kStats);
    return stats;
}

Shared<SkillData> ZecterDataManager::getZecterSkill(const Zecter& zec) {
    if (zec->Quality < kSkillQuality) return nullptr;
    // The quality check above ensures that the third attribute exists, as Raise adds one per step.
    return SkillDataManager::Instance()->CreateSkill(ToInt(zec->Attribute[kSkillQuality - 1]->Value));
}

// ---- the bag ----------------------------------------------------------------------------------

void ZecterDataManager::Add(const Zecter& zec, bool send) {
    if (!zec) return;
    ZecterList.push_back(zec);
    SortZecterList();
    if (send)
        SaveDatas::Instance()->SaveZecterList();
    else
        SaveDatas::Instance()->SaveZecterListInCache();
    ReportCollected(zec);
}

// Saves even when there is nothing to put back, so AddExp can end here after the materials have
// left the bag. The check keeps a zecter from lying in the bag twice.
void ZecterDataManager::PutBack(const Zecter& zec) {
    if (zec && !ZecterList.Contains(zec)) ZecterList.push_back(zec);
    SaveWith(nullptr);
}

void ZecterDataManager::Remove(Zecter zec) {
    ZecterList.Remove(zec);
    SaveDatas::Instance()->SaveZecterList();
}

void ZecterDataManager::SortZecterList() {
    // Negated keys put high quality and then high experience first, with ties in order of id.
    // ChooseMaterialOneKey needs this order, as it takes the weakest from the end.
    std::ranges::stable_sort(
        ZecterList, {}, [](const Zecter& zec) { return std::tuple(-zec->Quality, -zec->TotalExp, zec->ID); });
}

List<Zecter> ZecterDataManager::ScreenZecter(int quality) {
    return Where(ZecterList, [&](const Zecter& zec) { return zec->Quality == quality; });
}

bool ZecterDataManager::RefreshSellList(Zecter sth, bool key) {
    // Removing first keeps a zecter that is ticked twice from standing in the list twice.
    ZecterSellList.Remove(sth);
    if (key) ZecterSellList.push_back(sth);
    return key;
}

void ZecterDataManager::Sell() {
    GearRules::Sell(ZecterList, ZecterSellList, [](const Zecter& zec) { return zec->Price; });
    CancelSell();
    SaveDatas::Instance()->SaveZecterList();
}

// ---- wearing ----------------------------------------------------------------------------------

void ZecterDataManager::Unwear(const Role& role) {
    if (role->Zecter->Quality >= kSkillQuality) role->OwnSkills[HeroData::kZecterSlot] = nullptr;
    ZecterList.push_back(std::exchange(role->Zecter, nullptr));
}

// The zecter is passed by value because Unwear appends to ZecterList, which can move its elements,
// and the argument may be one of them.
void ZecterDataManager::PutOn(const Role& role, Zecter zec) {
    Shared<SkillData> skill = getZecterSkill(zec);
    // The old zecter goes first: Unwear clears the skill slot, and would wipe the new skill if it
    // ran after that was set.
    if (role->Zecter) Unwear(role);
    role->Zecter = zec;
    ZecterList.Remove(zec);
    if (skill) role->OwnSkills[HeroData::kZecterSlot] = skill;
    SaveWith(role);
}

void ZecterDataManager::TakeOff(const Role& role) {
    if (!role->Zecter) return;
    Unwear(role);
    SaveWith(role);
}

Zecter ZecterDataManager::getRoleZecter(const Role& role) { return role ? role->Zecter : nullptr; }

Zecter ZecterDataManager::BestSpare(const Role& role) {
    Zecter best;
    int power = role->CalculatePower();
    // The spares are tried on a copy, so the real hero keeps what is worn.
    HeroData wearing = *role;
    for (const Zecter& spare : ZecterList) {
        wearing.Zecter = spare;
        // The power knows nothing of the skill that a zecter lends.
        const bool keepsSkill =
            !role->Zecter || role->Zecter->Quality < kSkillQuality || spare->Quality >= kSkillQuality;
        // Each better spare raises the bar for the next. From 100, spares of 120, 110 and 120
        // leave the first one as the best, and one that merely equals the worn zecter is not
        // offered.
        if (const int with = wearing.CalculatePower(); keepsSkill && with > power) {
            best = spare;
            power = with;
        }
    }
    return best;
}

// ---- improving --------------------------------------------------------------------------------

void ZecterDataManager::ChooseMaterial(const Zecter& zec) {
    if (!ZecterExpList.Contains(zec)) GearRules::PutInFreeSlot(ZecterExpList, zec);
}

void ZecterDataManager::ChooseMaterialOneKey(const Zecter& zec) {
    // Stops as soon as the sum covers the step: with 400 each and 1000 needed, three are chosen.
    // At top quality the need is 0, so none is taken.
    for (int place = ZecterList.Count() - 1; place >= 0 && !isExpFull(zec); place--)
        if (ZecterList[place] != zec) ChooseMaterial(ZecterList[place]);
}

void ZecterDataManager::CancelChooseMaterial(Zecter zec) {
    // The slot is emptied in place and the list keeps its length. A reference into the list would
    // itself turn empty halfway, hence the parameter by value.
    std::ranges::replace(ZecterExpList, zec, Zecter());
}

int ZecterDataManager::getQualityUpExp(const Zecter& zec) const {
    // Exp starts with the step from quality 1, so quality 2 reads Exp[1], which is 5000.
    return zec->Quality < kTopQuality ? Exp[zec->Quality - 1] : 0;
}

int ZecterDataManager::getTotalExp() const {
    int total = 0;
    for (const Zecter& material : ZecterExpList)
        if (material) total += material->Exp();
    return total;
}

void ZecterDataManager::AddExp(Zecter zec, const Role& role) {
    if (!zec || zec->Quality >= kTopQuality) return;
    // One that was sold or put on since it was chosen gives nothing.
    for (const Zecter& material : ZecterExpList)
        if (material != zec && ZecterList.Remove(material)) zec->TotalExp += material->Exp();
    // The materials have left the bag in the loop above, so the slots must not hold on to them.
    ClearMaterial();
    // One call climbs one quality at most and the surplus is lost: 5200 of 5000 gives quality 3
    // with 0 experience.
    if (zec->TotalExp >= getQualityUpExp(zec)) {
        zec->TotalExp = 0;
        QualityUp(zec, role);
    }
    if (role)
        SaveWith(role);
    else
        PutBack(zec);
}

void ZecterDataManager::QualityUp(const Zecter& zec, const Role& role) {
    if (zec->Quality >= kTopQuality) return;
    Raise(zec, zec->Quality + 1);
    AchievementDataManager::Instance()->CountZecterQualityNumber(zec);
    // Raise has to come before this, because the skill is read from the attribute it adds. Later
    // steps leave the hero's skill as it is.
    if (role && zec->Quality == kSkillQuality) role->OwnSkills[HeroData::kZecterSlot] = getZecterSkill(zec);
    ReportCollected(zec);
}
