// The heroes: one record for each owned hero under its base id, and the list of these ids.
#include "data/DataManager.h"
#include "equipment/rows/EquipmentData.h"
#include "equipment/rows/ZecterAttribute.h"
#include "equipment/rows/ZectersData.h"
#include "gear/rows/CardAttribute.h"
#include "gear/rows/CardData.h"
#include "gear/rows/RunesData.h"
#include "heroes/RoleDataManager.h"
#include "heroes/SkillDataManager.h"
#include "heroes/rows/RoleQuality.h"
#include "hub/UIGameManager.h"
#include "save/MPlayerPrefs.h"
#include "save/SaveDataManager.h"
#include "save/SaveDatas.h"
#include "save/base/SaveText.h"
#include "skins/SkinDataManager.h"

using Role = SaveDatas::Role;

// The range bounds the old record count, 5099 - 5001 + 1 = 99, and drives the final fill in
// ReadRoleList.
static constexpr int kFirstHero = SaveKey::kFirstHero, kLastHero = SaveKey::kLastHero;
/// Heroes as older versions kept them: a number of records, each under a key with its place; before that one
/// list.
static constexpr const char *kOldCount = "f2d1h45f2d", *kOldEnd = "fg56d", *kOldList = "RoleSaving";

/// A record holds what the hero wears, so it needs the tables of all that.
static bool CanSave() {
    // With one of these tables missing, a hero could be rebuilt without some of its gear, and
    // saving it would write that loss over the good record.
    return !DataManager::HasFailed(
        {"Hero", "Skill", "Equipments", "Rune", "Zecter", "ZecterAttribute", "Card", "CardAttribute"});
}

// ---- writing ----------------------------------------------------------------------------------

static RoleSaveData Record(const HeroData& role) {
    // Takes all but the cards and the skin level, which SaveRole adds itself. The first skin is
    // the base id and names the record, while RoleID is the form being worn; `at` throws if the
    // hero has no skins.
    RoleSaveData data;
    data.ID = role.skins.at(0);
    data.useSkinId = role.RoleID;
    data.Level = role.Level;
    data.Quality = role.Quality;
    data.Exp = role.RoleExp;
    data.breakExp = role.breakExp;
    data.isOwn = role.isOwn;
    data.isNew = role.IsNewRole;
    data.tiesLevel.assign(role.tiesLevel.begin(), role.tiesLevel.end());
    // An empty place is written with id -1 instead of being left out, because Rebuild matches
    // skills to places by index.
    for (auto& skill : role.OwnSkills)
        data.Skills.push_back(skill ? AttributeSaveData{skill->ID, static_cast<float>(skill->Level)}
                                    : AttributeSaveData{});
    for (auto& equ : role.Equipments) {
        // The entry is added before the check for the same reason: an empty slot must still take
        // up its place.
        GoodsSaveData& item = data.Equipments.emplace_back();
        if (!equ) continue;
        item.ID = equ->ID;
        item.Level = equ->Level;
        // Only the ids of the changed attributes are kept; their value is written as 0.
        for (int id : equ->changeAttributeID) item.Attribute.push_back({id, 0});
    }
    for (auto& rune : role.Rune) {
        GoodsSaveData& item = data.Runes.emplace_back();
        if (!rune) continue;
        item.ID = rune->ID;
        item.Level = rune->Level;
    }
    if (auto& zecter = role.Zecter) {
        data.Zecter.ID = zecter->ID;
        data.Zecter.Quality = zecter->Quality;
        data.Zecter.exp = zecter->TotalExp;
        for (auto& attribute : zecter->Attribute)
            data.Zecter.Attribute.push_back({attribute->ID, attribute->Value});
    }
    return data;
}

// One entry for each card slot, empty ones included. A card's quality travels in the Level field.
static List<GoodsSaveData> CardItems(const HeroData& role) {
    List<GoodsSaveData> items;
    for (auto& card : role.Cards) {
        GoodsSaveData& item = items.emplace_back();
        if (!card) continue;
        item.ID = card->id;
        item.Level = card->Quality;
        for (auto& attribute : card->Attribute) item.Attribute.push_back({attribute->ID, attribute->Value});
    }
    return items;
}

// Keeps each id once and rewrites the stored list only when an id is new, for example from "5001"
// to "5001_5007".
void SaveDatas::AddOwnRole(int id) {
    if (std::find(ownRoleIdList.begin(), ownRoleIdList.end(), id) != ownRoleIdList.end()) return;
    ownRoleIdList.push_back(id);
    MPlayerPrefs::SetString(SAVE_OWN_ROLE, MyExtendScript::ListToString(ownRoleIdList, "_"));
}

void SaveDatas::SaveRole(const Role& role, bool setPower, bool) {
    // During a try nothing is touched, not even the remembered power.
    if (UIGameManager::isTry) return;
    if (CanSave()) {
        RoleSaveData data = Record(*role);
        data.SkinLevel = SkinDataManager::Instance()->getSkinLevel(role->RoleID);
        data.Cards = CardItems(*role);
        SaveDataManager::SaveData(std::to_string(data.ID), data.ToString());
        // Entered after the record is stored, since ReadRoleList looks up a record for each id in
        // the list.
        AddOwnRole(data.ID);
    }
    // Outside the table check: the power is refreshed even when the record could not be written.
    if (setPower) role->SetLastPower();
}

void SaveDatas::SaveRole(int id, bool send) {
    SaveRole(RoleDataManager::Instance()->FindRoleInRolelist(id), true, send);
}

void SaveDatas::SaveRoleInCache(const Role& role, bool setPower) {
    if (UIGameManager::isTry) return;
    if (CanSave()) {
        RoleSaveData data = Record(*role);
        // Leaving out cards and skin level does not change what Rebuild makes: it takes the cards
        // from the shared slots and does not read the record's skin level.
        SaveDataManager::SaveDataInCache(std::to_string(data.ID), data.ToString());
        // The id joins the owned list only if the hero found under the base id is owned; SaveRole
        // adds it without asking.
        if (RoleDataManager::Instance()->FindSkin(data.ID)->isOwn) AddOwnRole(data.ID);
    }
    if (setPower) role->SetLastPower();
}

std::string SaveDatas::GetRoleSaveJson(const Role& role, bool setPower) {
    RoleSaveData data = Record(*role);
    // The text is returned and not stored, yet the id is entered in the owned list.
    AddOwnRole(data.ID);
    if (setPower) role->SetLastPower();
    return data.ToString();
}

// ---- reading ----------------------------------------------------------------------------------

namespace {

struct OldHeroes {
    List<RoleSaveData> records;
    bool damaged = false;
};

// Prefers the counted records to the single list. Readable records are returned even when others
// fail, and `damaged` then keeps the caller from deleting the old key.
OldHeroes ReadOldHeroes() {
    OldHeroes old;
    if (SaveDataManager::HasKey(kOldCount)) {
        // The cap keeps a corrupt count from causing a huge loop; a negative one gives no rounds
        // at all.
        int count = std::min(SaveDataManager::ReadData<int>(kOldCount), kLastHero - kFirstHero + 1);
        for (int i = 0; i < count; i++) {
            bool damaged = false;
            // The record in place 0 lies under "f2d1h45f2d0fg56d".
            std::string key = kOldCount + std::to_string(i) + kOldEnd;
            auto record = SaveDataManager::ReadData<RoleSaveData>(key, {}, &damaged);
            old.damaged |= damaged;
            if (damaged) continue;
            // Rebuild creates the hero from useSkinId, so these records come back in their base
            // form.
            record.useSkinId = record.ID;
            old.records.push_back(std::move(record));
        }
    } else if (SaveDataManager::HasKey(kOldList)) {
        old.records = SaveDataManager::ReadData<List<RoleSaveData>>(kOldList, {}, &old.damaged);
    }
    return old;
}

/// The stats of the worn form at the record's level and quality.
void SetStats(HeroData& hero) {
    // Adds to the values already in the hero, so it may run only once on a newly created one,
    // after level and quality are set. Level 60 grows by 59 steps with the normal exponents, level
    // 61 by 60 steps with the super ones; the defences grow linearly. The quality ratios then
    // scale base and growth together, and the skin bonus comes last: 0.1 multiplies all four by
    // 1.1.
    bool high = hero.Level > 60;
    auto steps = static_cast<float>(hero.Level - 1);
    hero.HP += hero.HPInc * std::pow(steps, high ? hero.HPWeighingsuper : hero.HPWeighing);
    hero.Attack += hero.AttackInc * std::pow(steps, high ? hero.AttactWeighingsuper : hero.AttactWeighing);
    hero.PhysicsDefense += hero.PhysicsDefenseInc * steps;
    hero.MagicDefense += hero.MagicDefenseInc * steps;
    if (auto ratio = RoleDataManager::Instance()->getRoleQualityData(hero.Quality)) {
        hero.HP *= ratio->HPRatio;
        hero.Attack *= ratio->AttackRatio;
        hero.PhysicsDefense *= ratio->PDRatio;
        hero.MagicDefense *= ratio->MDRatio;
    }
    float bonus = 1 + SkinDataManager::Instance()->getSkinFulllAttributeBonus(hero.RoleID);
    for (float* stat : {&hero.HP, &hero.Attack, &hero.PhysicsDefense, &hero.MagicDefense}) *stat *= bonus;
}

/// None when the table lacks the worn form.
Role Rebuild(SaveDatas& save, const RoleSaveData& data) {
    // Quality 0 becomes 1 and 9 becomes 6. A level below 1 would give SetStats negative steps, for
    // which pow with a fractional exponent yields no number.
    int quality = std::clamp(data.Quality, 1, 6), level = std::max(data.Level, 1);
    Role hero = RoleDataManager::Instance()->CreateRole(data.useSkinId, quality, level);
    // The first skin is needed below as the owner's id, and again in ReadRoleList.
    if (!hero || hero->skins.empty()) return nullptr;
    hero->isOwn = true;
    hero->IsNewRole = data.isNew;
    hero->Quality = quality;
    hero->RoleExp = data.Exp;
    hero->breakExp = data.breakExp;
    SetStats(*hero);
    // Copies what both sides have room for: a short record leaves the remaining ties as created, a
    // long one is cut.
    std::copy_n(data.tiesLevel.begin(), std::min(data.tiesLevel.size(), hero->tiesLevel.size()),
                hero->tiesLevel.begin());
    for (size_t i = 0; i < std::min(data.Skills.size(), hero->OwnSkills.size()); i++) {
        const AttributeSaveData& skill = data.Skills[i];
        if (skill.ID == -1)
            hero->OwnSkills[i] = nullptr;
        else
            SaveText::Read(std::to_string(data.ID), skill.ToString(), [&] {
                // The slot is assigned last, so an exception before that leaves the skill the hero
                // was created with.
                auto made = SkillDataManager::Instance()->CreateSkill(skill.ID);
                made->Level = ToInt(skill.Value);
                hero->OwnSkills[i] = made;
            });
    }
    for (size_t i = 0; i < std::min(data.Equipments.size(), hero->Equipments.size()); i++) {
        hero->Equipments[i] = save.ReadEquipment(data.Equipments[i]);
        // Gear belongs to the base id, whichever form is worn.
        if (hero->Equipments[i]) hero->Equipments[i]->belongTo = hero->skins[0];
    }
    for (size_t i = 0; i < std::min(data.Runes.size(), hero->Rune.size()); i++)
        hero->Rune[i] = save.ReadRune(data.Runes[i]);
    hero->Zecter = save.ReadZecter(data.Zecter);
    // The cards are shared by all heroes, so they come from the common list and not from the
    // record.
    hero->Cards = save.ReadEquipCardList();
    return hero;
}

}  // namespace

Rows<HeroData> SaveDatas::ReadRoleList() {
    // Rebuilding needs the tables, and CanSave can judge them only when loading is done.
    DataManager::FinishLoading();
    Rows<HeroData> heroes;
    auto has = [&](int id) {
        // Compared by base id, so two forms of one hero count as the same.
        return std::any_of(heroes.begin(), heroes.end(),
                           [&](const Role& hero) { return hero->skins[0] == id; });
    };
    auto add = [&](const RoleSaveData& data, std::string_view text) {
        SaveText::Read(std::to_string(data.ID), text, [&] {
            Role hero = Rebuild(*this, data);
            if (!hero) throw FormatError("there is no hero " + std::to_string(data.useSkinId));
            if (has(hero->skins[0])) throw FormatError("this hero is there already");
            heroes.push_back(hero);
        });
    };

    std::string own = MPlayerPrefs::GetString(SAVE_OWN_ROLE);
    OldHeroes old;
    // A stored id list means the records are in the present format; only without one are the old
    // formats read.
    if (!own.empty()) {
        ownRoleIdList.clear();
        for (auto& piece : Split(own, '_')) {
            int id;
            // Skips pieces that are no number and repeated ids: "5001_x_5001" gives 5001 once.
            if (!ParseInt(piece, id) || MyExtendScript::IndexOf(ownRoleIdList, id) >= 0) continue;
            // Entered before the record is read, so an id whose record is empty or damaged is
            // still in the list when AddOwnRole next writes it.
            ownRoleIdList.push_back(id);
            std::string text = SaveDataManager::GetGameArchiveDic(piece);
            if (text.empty()) {
                MDebug::Log("saveDataString is null");
                continue;
            }
            RoleSaveData data;
            if (SaveText::Read(piece, text, [&] { data = RoleSaveData::Parse(text); })) add(data, text);
        }
    } else {
        old = ReadOldHeroes();
        for (auto& data : old.records) add(data, data.ToString());
    }

    // What could not be read stays where it is.
    const char* oldKey = SaveDataManager::HasKey(kOldList) ? kOldList : kOldCount;
    if (CanSave() && SaveDataManager::HasKey(oldKey)) {
        // The heroes are stored under their new keys before the old key is deleted. This must come
        // before the fill below, or SaveRole would enter every hero as owned.
        for (const Role& hero : heroes) SaveRole(hero, false, false);
        if (!old.damaged) SaveDataManager::DeleteKey(oldKey);
    }

    // Fills the roster with the heroes not read above; ids for which FindRole gives none are
    // passed over.
    for (int id = kFirstHero; id <= kLastHero; id++)
        if (!has(id))
            if (Role hero = RoleDataManager::Instance()->FindRole(id)) heroes.push_back(hero);
    return heroes;
}
