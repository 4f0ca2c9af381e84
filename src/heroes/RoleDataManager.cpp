/*
 * Keeps the heroes in shared lists and hands out pointers to the same entries from look-ups in the
 * roster and filters, so a change made through one pointer is seen by every holder. FindRole
 * differs: it copies a table row, and the heroes created outside of the roster start from such a
 * copy. Init has to fill the lists before the roster can answer. A hero becomes owned through
 * Activate, which sets the first skills, raises the quality step by step and saves.
 */
#include "heroes/RoleDataManager.h"

#include "data/DataManager.h"
#include "heroes/SkillDataManager.h"
#include "heroes/rows/EquipmentData.h"
#include "heroes/rows/HeroIds.h"
#include "heroes/rows/RoleQuality.h"
#include "save/SaveDataManager.h"
#include "save/SaveDatas.h"
#include "save/base/SaveText.h"
#include "shell/BattleOrder.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"

using Role = RoleDataManager::Role;
using Roles = RoleDataManager::Roles;

template <class Test>
static Roles Where(const Roles& list, Test test) {
    // The result keeps the order of the list and shares its heroes. Each entry is dereferenced for
    // the test, so the list must hold no null.
    Roles found;
    for (const Role& role : list)
        if (test(*role)) found.push_back(role);
    return found;
}

// Brings a stored level into the range of 1 to kTopLevel; a record that says 0 gives a skill of
// level 1.
static int SkillLevelOf(const AttributeSaveData& saved) {
    return std::clamp(ToInt(saved.Value), 1, SkillData::kTopLevel);
}

FIELDS(RoleDataManager, SingleMono<RoleDataManager>) {}
// An alias and not a copy: whatever is written through it changes the battle order itself.
Roles& RoleDataManager::FightRoleList = BattleOrder::Top.fighters;

// ---- start

void RoleDataManager::Init() {
    Ref<SaveDatas> save = SaveDatas::Instance();
    SkinLevelList = save->ReadSkinLevelList();
    RoleList = save->ReadRoleList();
    SkinInfoLsit = save->ReadSkinInfoList();
    SkinList = save->ReadSkinList();
    // Comes before the sort, which goes by quality, and before SetLastPower, so that both work
    // with the corrected hero.
    CorrectDravikArchive();
    SortRoleList();
    MDebug::Log(SkinLevelList.Count());
    for (const Role& role : RoleList) role->SetLastPower();
}

/// The hero's own record knows neither the quality of the worn form nor, before that is set, all skills.
void RoleDataManager::CorrectDravikArchive() {
    Role hero = FindRoleInRolelistForTies(HeroIds::kDravik);
    if (!hero) return;
    // The order counts: the quality decides which slot addSkill opens, and only a slot that is
    // filled can take its level from the record below.
    hero->Quality = ProgressOf(hero)->Quality;
    addSkill(hero);
    std::string key = std::to_string(HeroIds::kDravik), text = SaveDataManager::GetGameArchiveDic(key);
    if (text.empty()) return;
    SaveText::Read(key, text, [&] {
        auto saved = RoleSaveData::Parse(text).Skills;
        for (size_t slot = 0; slot < std::min(saved.size(), hero->OwnSkills.size()); slot++)
            if (saved[slot].ID != -1 && hero->OwnSkills[slot])
                hero->OwnSkills[slot]->Level = SkillLevelOf(saved[slot]);
    });
}

// ---- look-ups

Role RoleDataManager::FindRoleNotClone(int id) { return DataManager::Roles.Get(id); }
// The copy may be changed freely, while the row from FindRoleNotClone is shared by everyone who
// asks for it.
Role RoleDataManager::FindRole(int id) { return DataManager::Clone(FindRoleNotClone(id)); }

// Compares base ids, so the hero is found whichever form it wears at the moment.
Role RoleDataManager::FindRoleInRolelistForTies(int skins0id) {
    for (const Role& entry : RoleList)
        if (entry->BaseID() == skins0id) return entry;
    return nullptr;
}

Role RoleDataManager::FindRoleInRolelist(const Role& role) {
    return role && !role->skins.empty() ? FindRoleInRolelistForTies(role->BaseID()) : nullptr;
}

// Works on its own copy of the list. Places are kept: a member that the roster lacks, or an empty
// slot, becomes null where it stood.
Roles RoleDataManager::FindRoleInRolelist(Roles team) {
    for (Role& role : team) role = FindRoleInRolelist(role);
    return team;
}

// Goes through the table row to the base id, which is how a skin's id leads to its hero.
Role RoleDataManager::FindRoleInRolelist(int id) { return FindRoleInRolelist(FindRoleNotClone(id)); }

// Compares RoleID, the form worn, so a base id misses a member that wears another skin. Empty
// slots are skipped.
Role RoleDataManager::FindRoleInFightRoleList(int id) {
    for (const Role& member : FightRoleList)
        if (member && member->RoleID == id) return member;
    return nullptr;
}

bool RoleDataManager::CheckRoleOwnOrNot(const Role& role) {
    Role hero = FindRoleInRolelist(role);
    return hero && hero->isOwn;
}

bool RoleDataManager::IsOwnRole(int roleId) { return CheckRoleOwnOrNot(FindRoleNotClone(roleId)); }

static Shared<RoleQuality> QualityRow(int quality) {
    return DataManager::FindRow(DataManager::Instance()->RoleQualityDatas, &RoleQuality::Level, quality);
}
// A number above the top quality gets the row of the top one; the overload below takes the hero's
// quality as it is.
Shared<RoleQuality> RoleDataManager::getRoleQualityData(int i) {
    return QualityRow(std::min(i, HeroData::kTopQuality));
}
Shared<RoleQuality> RoleDataManager::getRoleQualityData(const Role& role) {
    return QualityRow(role->Quality);
}

int RoleDataManager::GetRoleDatePower(const Role& role) { return role->CurrentPower(); }
// Goes by the quality in the hero's table row, so stars gained since don't change the number.
int RoleDataManager::getCommonDribesNumer(const Role& role) {
    return getRoleQualityData(FindRoleNotClone(role->RoleID))->Sell;
}

// ---- ownership

void RoleDataManager::RoleActivation(Role role, bool send) {
    // Only level and quality are taken from the argument; the hero that changes is the roster's
    // entry. It must exist, since Activate reads it without a test.
    Activate(FindRoleInRolelist(role), role->Level, role->Quality, send);
}
void RoleDataManager::RoleActivation(int id, int level, int quality) {
    Activate(FindRoleInRolelist(id), level, quality, true);
}

void RoleDataManager::Activate(Role hero, int level, int quality, bool saveData) {
    // An owned hero is left alone, which keeps a second activation from resetting its level, cards
    // and skills.
    if (hero->isOwn) return;
    hero->isOwn = true;
    hero->Level = std::clamp(level, 1, HeroData::kTopLevel);
    hero->Cards = SaveDatas::Instance()->ReadEquipCardList();
    // Has to precede RaiseQuality: this call overwrites slots, while the raise fills just the
    // empty ones.
    setInitialSkills(hero);
    RaiseQuality(hero, quality);
    SetHeroNew(hero, true);
    SaveProgress(hero, saveData);
}

// Taking the mark from any hero clears NewestRoleID, whichever hero it named. The roster is sorted
// only then; after a mark is set, Activate leaves the sorting to SaveProgress.
void RoleDataManager::SetHeroNew(Role role, bool bl) {
    role->IsNewRole = bl;
    NewestRoleID = bl ? role->RoleID : -1;
    if (!bl) SortRoleList();
    SaveDatas::Instance()->SaveRole(role, true, false);
}

// ---- order and filters

void RoleDataManager::SortRoleList() {
    // False sorts before true, so a negated flag puts the flagged heroes first, and a negated
    // number puts the higher one first. The base id settles ties.
    std::ranges::sort(RoleList, {}, [](const Role& hero) {
        return std::tuple(!hero->IsNewRole, !hero->isOwn, -hero->Quality, -hero->Level, hero->BaseID());
    });
    // Moves each match to the very front and shifts the ones before it back by one. Of A, B, C, D
    // with B and D matching, the result is D, B, A, C.
    auto eachToFront = [&](auto test) {
        for (auto at = RoleList.begin(); at != RoleList.end(); ++at)
            if (test(*at)) std::rotate(RoleList.begin(), at, at + 1);
    };
    eachToFront([&](const Role& hero) { return hero->RoleID == NewestRoleID; });
    // The later pass wins the front, so heroes with complete fragments stand before the newest
    // one.
    eachToFront([&](const Role& hero) { return HasFragmentsFor(hero); });
}

Roles RoleDataManager::ScreenRole(AttributeEnum what, int i) {
    switch (what) {
        case AttributeEnum::RoleQuality:
            return Where(RoleList, [&](const HeroData& hero) { return hero.Quality == i; });
        case AttributeEnum::RoleSpecies:
            return Where(RoleList, [&](const HeroData& hero) { return hero.Species == i; });
        case AttributeEnum::RoleSkin: {
            // The first entry of skins is the base form, so only a count above 1 means that there
            // is something else to wear.
            Roles dressed = Where(RoleList, [](const HeroData& hero) { return hero.skins.Count() > 1; });
            std::ranges::sort(dressed, {},
                              [](const Role& hero) { return std::pair(!hero->isOwn, hero->BaseID()); });
            return dressed;
        }
        default:
            return ScreenShowRole(RoleList, what, i);
    }
}

// For ownership `i` plays no part. A filter other than these two matches nobody and gives an empty
// list.
Roles RoleDataManager::ScreenShowRole(const Roles& list, AttributeEnum what, int i) {
    return Where(list, [&](const HeroData& hero) {
        return what == AttributeEnum::RoleIsOwn
                   ? hero.isOwn
                   : what == AttributeEnum::RoleAttackType && hero.AttackType == i;
    });
}

Roles RoleDataManager::getShowRoleList() {
    Roles gallery;
    for (int id = HeroIds::kLastHero; id >= HeroIds::kFirstHero; id--) {
        Role hero = FindRole(id);
        if (!hero) continue;
        // These are copies of table rows, which know nothing of the player, so ownership is asked
        // from the roster. Setting level and quality here leaves the real hero untouched.
        hero->isOwn = CheckRoleOwnOrNot(hero);
        hero->Quality = HeroData::kTopQuality;
        hero->Level = HeroData::kBreakLevel;
        gallery.push_back(hero);
    }
    return gallery;
}

List<std::string> RoleDataManager::getHeadIconList() {
    List<std::string> icons;
    // Ids up to kLastHero are heroes, whose ownership the roster knows; higher ones are skins and
    // carry their own flag.
    for (const Role& form : SkinList)
        if (form->RoleID <= HeroIds::kLastHero ? IsOwnRole(form->RoleID) : form->isOwn)
            icons.push_back(form->RoleIcon);
    return icons;
}

Roles RoleDataManager::CanUseInWorldBoss(int level) {
    return Where(RoleList, [&](const HeroData& hero) { return hero.isOwn && hero.Level >= level; });
}

// Ownership isn't asked, so legends that the player lacks are listed too. Hero 5006 at level 40
// and quality 4 gives "5006-40-4".
std::string RoleDataManager::GetLegendHeroInfo() {
    List<std::string> legends;
    for (const Role& hero : RoleList)
        if (legendHeroId.Contains(hero->BaseID()))
            legends.push_back(
                MyExtendScript::ArrayToString({hero->BaseID(), hero->Level, hero->Quality}, "-"));
    return Join(legends, ",");
}

void RoleDataManager::ChangePlace(int m, int n) {
    std::swap(FightRoleList[m], FightRoleList[n]);
    MDebug::LogError("!!!!!!!!!!!!!!!!!!!!");
}

// ---- heroes outside of the roster

Role RoleDataManager::CreateRole(int id) {
    Role role = FindRole(id);
    if (role) setInitialSkills(role);
    return role;
}

// The quality can only go up from that of the table row: asking for 2 where the row says 3 leaves
// 3. Callers that need the exact number set it afterwards.
Role RoleDataManager::CreateRole(int id, int quality, int level) {
    Role role = CreateRole(id);
    if (!role) return nullptr;
    role->Level = level;
    RaiseQuality(role, quality);
    return role;
}

// Draws a place in the roster, owned or not, but returns a fresh copy of the table row without the
// entry's progress. The roster must not be empty.
Role RoleDataManager::getNewRole() { return FindRole(RoleList[Random::Range(0, RoleList.Count())]->RoleID); }

Role RoleDataManager::getBossData(int id, int qua, int lv) {
    if (qua < 1) {
        MDebug::LogError("品质太低了");
        return nullptr;
    }
    Role boss = CreateRole(id, qua, lv);
    if (!boss) return nullptr;
    // Set once more because the raise in CreateRole neither lowers a quality nor goes beyond the
    // top one.
    boss->Quality = qua;
    // The cast replaces just the fighting stats and leaves the rest of the hero as it is. A level
    // below 1 would give stats of 0, so it counts as 1 here, though boss->Level keeps `lv`.
    static_cast<FightAttribute&>(*boss) = getRoleAttribute(id, std::max(lv, 1), qua);
    return boss;
}

Role RoleDataManager::CreateHelpRole(int id, int level) {
    Role hero = FindRole(id);
    if (!hero) return nullptr;
    hero->Level = level;
    // The list is rebuilt with the quality slots alone, so code that reads a later slot of such a
    // hero has to check the count, as getZecterSkill does.
    hero->OwnSkills.clear();
    for (int slot = 0; slot < HeroData::kQualitySlots; slot++)
        hero->OwnSkills.push_back(SkillDataManager::Instance()->CreateSkill(hero->SkillOfSlot(slot)));
    return hero;
}

/// Fills the slots that both lists have.
template <class Slots, class Records, class Read>
static void FillSlots(Slots& slots, const Records& records, Read read) {
    // Surplus records are dropped, and slots without a record keep what they held: 4 records for 6
    // slots leave the last 2 as they were.
    for (size_t slot = 0; slot < std::min(slots.size(), records.size()); slot++)
        slots[slot] = read(records[slot]);
}

Role RoleDataManager::CreatRoleFromRoleSave(const RoleSaveData& saveData) {
    int quality = std::clamp(saveData.Quality, 1, HeroData::kTopQuality);
    Role hero = CreateRole(saveData.useSkinId, quality, std::max(saveData.Level, 1));
    if (!hero || hero->skins.empty()) return nullptr;
    hero->isOwn = saveData.isOwn;
    hero->IsNewRole = saveData.isNew;
    // CreateRole may have stayed at a higher quality from the table, so the saved one is put in
    // its place.
    hero->Quality = quality;
    hero->RoleExp = saveData.Exp;
    hero->SkinLevel = saveData.SkinLevel;
    hero->breakExp = saveData.breakExp;

    Ref<SaveDatas> save = SaveDatas::Instance();
    FillSlots(hero->tiesLevel, saveData.tiesLevel, [](int level) { return level; });
    // Replaces the skills that CreateRole gave. An id of -1 stands for an empty slot and empties
    // it silently, while another id without a skill does the same and is logged.
    FillSlots(hero->OwnSkills, saveData.Skills, [](const AttributeSaveData& saved) {
        auto skill = SkillDataManager::Instance()->CreateSkill(saved.ID);
        if (skill)
            skill->Level = SkillLevelOf(saved);
        else if (saved.ID != -1)
            Log::Error("a hero's skill is left out: there is no skill " + std::to_string(saved.ID));
        return skill;
    });
    FillSlots(hero->Equipments, saveData.Equipments, [&](const GoodsSaveData& saved) {
        auto piece = save->ReadEquipment(saved);
        // The owner is noted by base id, so the piece stays with the hero when its form changes.
        if (piece) piece->belongTo = hero->BaseID();
        return piece;
    });
    for (const GoodsSaveData& card : saveData.Cards) hero->Cards.push_back(save->ReadCard(card));
    FillSlots(hero->Rune, saveData.Runes, [&](const GoodsSaveData& saved) { return save->ReadRune(saved); });
    hero->Zecter = save->ReadZecter(saveData.Zecter);
    return hero;
}

// ---- skills

void RoleDataManager::setInitialSkills(const Role& role) {
    // Writes over these slots without looking, so a skill that was levelled there is lost.
    // OwnSkills must already be long enough, as nothing is appended.
    Ref<SkillDataManager> skills = SkillDataManager::Instance();
    for (int slot = 0; slot < role->Skill.Count(); slot++)
        role->OwnSkills[slot] = skills->CreateSkill(role->Skill[slot]);
    role->OwnSkills[HeroData::kCaptainSlot] = skills->CreateSkill(role->CaptainSkill);
}

static constexpr int kInitialSkills = 2;  // open from the start

// Opens slots of exactly this quality and not those below it. A hero that jumped from 2 to 4 would
// get slot 3 but miss slot 2, which is why RaiseQuality visits each step.
void RoleDataManager::OpenSkillOfQuality(HeroData& hero, int quality) {
    for (int slot = kInitialSkills; slot < HeroData::kQualitySlots; slot++)
        if (QualityOfSlot(hero, slot) == quality && !hero.OwnSkills[slot])
            hero.OwnSkills[slot] = SkillDataManager::Instance()->CreateSkill(hero.SkillOfSlot(slot));
}

void RoleDataManager::addSkill(const Role& role) { OpenSkillOfQuality(*role, role->Quality); }

void RoleDataManager::RaiseQuality(const Role& role, int quality) {
    while (role->Quality < std::min(quality, HeroData::kTopQuality)) {
        role->Quality++;
        addSkill(role);
    }
}

List<Shared<SkillData>>& RoleDataManager::getOwnSkills(const Role& role) { return role->OwnSkills; }

// Slots 0 and 1 need quality 1, slot 2 needs 3, slot 3 needs 4 and so on. The passive slot of
// Dravik is the exception with a fixed 3.
int RoleDataManager::QualityOfSlot(const HeroData& role, int slot) {
    constexpr int kFormQualityOfPassive = 3;
    if (slot == HeroData::kPassiveSlot && role.BaseID() == HeroIds::kDravik) return kFormQualityOfPassive;
    return slot < kInitialSkills ? 1 : slot + 1;
}

// For other heroes an unopened slot is simply empty, so the stored skill is already the answer.
// Slots beyond the quality slots, such as the captain's, are not locked for Dravik either.
Shared<SkillData> RoleDataManager::getOpenSkill(const Role& role, int slot) {
    const bool locked = role->BaseID() == HeroIds::kDravik && slot < HeroData::kQualitySlots &&
                        role->Quality < QualityOfSlot(*role, slot);
    return locked ? nullptr : role->OwnSkills[slot];
}

// Empty, locked and passive slots are left out, so a place in the result is not a slot number. In
// SkillShow the lock is ignored and every filled slot counts.
List<Shared<SkillData>> RoleDataManager::getInitiativeSkill(const Role& role) {
    const bool isTrial = UIGameManager::gameType == GameType::SkillShow;
    List<Shared<SkillData>> active;
    for (int slot = 0; slot < HeroData::kQualitySlots; slot++) {
        auto skill = isTrial ? role->OwnSkills[slot] : getOpenSkill(role, slot);
        if (skill && slot != HeroData::kPassiveSlot) active.push_back(skill);
    }
    return active;
}

Shared<SkillData> RoleDataManager::getPassivitySkill(const Role& role) {
    return getOpenSkill(role, HeroData::kPassiveSlot);
}

Shared<SkillData> RoleDataManager::getZecterSkill(const Role& role) {
    return role->OwnSkills.Count() > HeroData::kZecterSlot ? role->OwnSkills[HeroData::kZecterSlot] : nullptr;
}

// Counts filled slots, the passive one included, and doesn't apply the lock of getOpenSkill; for
// Dravik the number can be higher than what is usable.
int RoleDataManager::getOpenSkillNum(const Role& role) {
    int open = 0;
    for (int slot = 0; slot < HeroData::kQualitySlots; slot++)
        if (role->OwnSkills[slot]) open++;
    return open;
}

List<Shared<SkillData>> RoleDataManager::getRoleSkills(const Role& role) {
    List<Shared<SkillData>> rows;
    for (int slot = 0; slot < HeroData::kQualitySlots; slot++)
        rows.push_back(SkillDataManager::Instance()->GetSkillBaseInfo(role->SkillOfSlot(slot)));
    return rows;
}

Shared<SkillData> RoleDataManager::getRoleSkill(const Role& role, int key) {
    return SkillDataManager::Instance()->GetSkillBaseInfo(role->SkillBox[key]);
}

// A form that doesn't name exactly three skills falls back on the row of its base hero.
List<int> RoleDataManager::GetBaseAddSkills(const Role& role) {
    constexpr int kLentSkills = 3;
    return role->AddSkill.Count() == kLentSkills ? role->AddSkill
                                                 : FindRoleNotClone(role->BaseID())->AddSkill;
}

// One hole is open from the beginning, and each level reached in the list adds another: level 9
// gives 1, level 35 gives 1 + 4 = 5, and from level 50 on it stays at 8.
int RoleDataManager::getOpenRuneHole(const Role& role) {
    constexpr int kLevelOfFurtherHoles[] = {10, 20, 30, 35, 40, 45, 50};
    return 1 + static_cast<int>(std::ranges::count_if(kLevelOfFurtherHoles,
                                                      [&](int level) { return role->Level >= level; }));
}
