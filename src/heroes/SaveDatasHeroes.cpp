// The heroes: one record for each owned hero under its base id, and the list of these ids.
#include "data/DataManager.h"
#include "heroes/RoleDataManager.h"
#include "heroes/SkillDataManager.h"
#include "heroes/SkinDataManager.h"
#include "heroes/rows/CardAttribute.h"
#include "heroes/rows/CardData.h"
#include "heroes/rows/EquipmentData.h"
#include "heroes/rows/RunesData.h"
#include "heroes/rows/SkinPowerGemData.h"
#include "heroes/rows/ZecterAttribute.h"
#include "heroes/rows/ZectersData.h"
#include "save/MPlayerPrefs.h"
#include "save/SaveDataManager.h"
#include "save/SaveDatas.h"
#include "save/base/RecordReader.h"
#include "save/base/SaveText.h"

using Role = SaveDatas::Role;

static constexpr int kFirstHero = SaveKey::kFirstHero, kLastHero = SaveKey::kLastHero;
/// Heroes as older versions kept them: a number of records, each under a key with its place; before that one
/// list.
static constexpr const char *kOldCount = "f2d1h45f2d", *kOldEnd = "fg56d", *kOldList = "RoleSaving";

/// A record holds what the hero wears, so it needs the tables of all that.
static bool CanSave() {
    return !DataManager::HasFailed(
        {"Hero", "Skill", "Equipments", "Rune", "Zecter", "ZecterAttribute", "Card", "CardAttribute"});
}

// ---- fitted gems ------------------------------------------------------------------------------
// Other players' games read a hero's record by its sections, so the gems lie in a text of their own:
// "place of the skin#slot#gem", one for each gem, joined by "|". A named text can't hold the "=" between a
// gem's attributes: "~" stands for it.

static std::string GemsKey(const HeroData& hero) { return "gems" + std::to_string(hero.BaseID()); }

static void SaveFittedGems(const HeroData& hero) {
    if (DataManager::HasFailed({"PowerGem"})) return;
    List<std::string> fitted;
    for (auto& [skin, sockets] : hero.SkinEquipmentDic)
        for (auto& [slot, gem] : sockets)
            if (gem)
                fitted.push_back(Join({std::to_string(skin), std::to_string(slot), gem->ToString()}, "#"));
    std::string text = Replace(Join(fitted, "|"), "=", "~");
    if (text != MPlayerPrefs::GetString(GemsKey(hero))) MPlayerPrefs::SetString(GemsKey(hero), text);
}

static void ReadFittedGems(HeroData& hero) {
    for (auto& fitted : Split(Replace(MPlayerPrefs::GetString(GemsKey(hero)), "~", "="), '|')) {
        if (fitted.empty()) continue;
        SaveText::Read(GemsKey(hero), fitted, [&] {
            List<std::string> parts = Split(fitted, '#');
            int skin = MyExtendScript::AStringToInt(parts[0]), slot = MyExtendScript::AStringToInt(parts[1]);
            auto gem = SkinPowerGemData::Parse(parts[2]);
            hero.SkinEquipmentDic[skin][slot] = SaveDatas::Instance()->ReadGem(gem.ID, gem.Attribute);
        });
    }
}

// ---- writing ----------------------------------------------------------------------------------

static RoleSaveData Record(const HeroData& role) {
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
    for (auto& skill : role.OwnSkills)
        data.Skills.push_back(skill ? AttributeSaveData{skill->ID, static_cast<float>(skill->Level)}
                                    : AttributeSaveData{});
    for (auto& equ : role.Equipments) {
        GoodsSaveData& item = data.Equipments.emplace_back();
        if (!equ) continue;
        item.ID = equ->ID;
        item.Level = equ->Level;
        for (int id : equ->changeAttributeID) item.Attribute.push_back({id, 0});
    }
    for (auto& rune : role.Rune) {
        GoodsSaveData& item = data.Runes.emplace_back();
        if (!rune) continue;
        item.ID = rune->ID;
        item.Level = rune->Level;
        item.exp = rune->TotalExp;
        item.BoolValue = rune->isLocked;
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

void SaveDatas::AddOwnRole(int id) {
    if (std::find(ownRoleIdList.begin(), ownRoleIdList.end(), id) != ownRoleIdList.end()) return;
    ownRoleIdList.push_back(id);
    MPlayerPrefs::SetString(SAVE_OWN_ROLE, MyExtendScript::ListToString(ownRoleIdList, "_"));
}

void SaveDatas::WriteRole(const HeroData& role) {
    if (!CanSave()) return;
    RoleSaveData data = Record(role);
    data.SkinLevel = SkinDataManager::Instance()->getSkinLevel(role.RoleID);
    data.Cards = CardItems(role);
    SaveDataManager::SaveData(std::to_string(data.ID), data.ToString());
    SaveFittedGems(role);
    AddOwnRole(data.ID);
}

// A hero's record has one writer: the roster's own entry, whichever hero of that base id is at hand. So one
// that is lent to a battle, shown in a skin or made stronger never gets into the save.

void SaveDatas::SaveRole(const Role& role, bool setPower, bool) {
    Role own = RoleDataManager::Instance()->FindRoleInRolelist(role);
    if (!own) return;
    WriteRole(*own);
    if (setPower) own->SetLastPower();
}

void SaveDatas::SaveRole(int id, bool send) {
    SaveRole(RoleDataManager::Instance()->FindRoleInRolelist(id), true, send);
}

void SaveDatas::SaveRoleInCache(const Role& role, bool setPower) {
    Role own = RoleDataManager::Instance()->FindRoleInRolelist(role);
    if (!own) return;
    if (CanSave()) {
        RoleSaveData data = Record(*own);
        SaveDataManager::SaveDataInCache(std::to_string(data.ID), data.ToString());
        if (RoleDataManager::Instance()->FindSkin(data.ID)->isOwn) AddOwnRole(data.ID);
    }
    if (setPower) own->SetLastPower();
}

std::string SaveDatas::GetRoleSaveJson(const Role& role, bool setPower) {
    RoleSaveData data = Record(*role);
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

OldHeroes ReadOldHeroes() {
    OldHeroes old;
    if (SaveDataManager::HasKey(kOldCount)) {
        int count = std::min(SaveDataManager::ReadData<int>(kOldCount), kLastHero - kFirstHero + 1);
        for (int i = 0; i < count; i++) {
            bool damaged = false;
            std::string key = kOldCount + std::to_string(i) + kOldEnd;
            auto record = SaveDataManager::ReadData<RoleSaveData>(key, {}, &damaged);
            old.damaged |= damaged;
            if (damaged) continue;
            record.useSkinId = record.ID;
            old.records.push_back(std::move(record));
        }
    } else if (SaveDataManager::HasKey(kOldList)) {
        old.records = SaveDataManager::ReadData<List<RoleSaveData>>(kOldList, {}, &old.damaged);
    }
    return old;
}

/// A skill that the table no longer has gives way to the one that the hero has there now, at the same level.
void ReplaceLostSkills(HeroData& hero, const RoleSaveData& data) {
    for (int slot = 0; slot < std::min(data.Skills.Count(), HeroData::kCaptainSlot + 1); slot++) {
        auto& skill = hero.OwnSkills[slot];
        if (skill || data.Skills[slot].ID == -1) continue;
        skill = SkillDataManager::Instance()->CreateSkill(
            slot == HeroData::kCaptainSlot ? hero.CaptainSkill : hero.SkillOfSlot(slot));
        if (skill) skill->Level = std::clamp(ToInt(data.Skills[slot].Value), 1, SkillData::kTopLevel);
    }
}

/// None when the table lacks the worn form.
Role Rebuild(SaveDatas& save, const RoleSaveData& data) {
    Ref<RoleDataManager> roles = RoleDataManager::Instance();
    Role hero = roles->CreatRoleFromRoleSave(data);
    if (!hero) return nullptr;
    hero->isOwn = true;
    ReplaceLostSkills(*hero, data);
    for (size_t slot = 0; slot < std::min(data.Runes.size(), hero->Rune.size()); slot++)
        if (auto& rune = hero->Rune[slot]) {
            rune->TotalExp = data.Runes[slot].exp;
            rune->isLocked = data.Runes[slot].BoolValue;
        }
    hero->Cards = save.ReadEquipCardList();
    ReadFittedGems(*hero);
    return hero;
}

/// The list of owned heroes lies in another record than they do. When it is damaged, they are not lost with
/// it.
std::string WithEveryRecord(std::string own) {
    const List<std::string> listed = Split(own, '_');
    for (int id = kFirstHero; id <= kLastHero; id++) {
        const std::string key = std::to_string(id), text = SaveDataManager::GetGameArchiveDic(key);
        constexpr int kOwnedField = 5;
        if (!listed.Contains(key) && RecordReader(text, '_').Int(kOwnedField) == 1)
            own += (own.empty() ? "" : "_") + key;
    }
    return own;
}

}  // namespace

Rows<HeroData> SaveDatas::ReadRoleList() {
    DataManager::FinishLoading();
    Rows<HeroData> heroes;
    auto has = [&](int id) {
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

    std::string own = WithEveryRecord(MPlayerPrefs::GetString(SAVE_OWN_ROLE));
    OldHeroes old;
    if (!own.empty()) {
        ownRoleIdList.clear();
        for (auto& piece : Split(own, '_')) {
            int id;
            if (!ParseInt(piece, id) || MyExtendScript::IndexOf(ownRoleIdList, id) >= 0) continue;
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
        for (const Role& hero : heroes) WriteRole(*hero);  // the roster is still being read
        if (!old.damaged) SaveDataManager::DeleteKey(oldKey);
    }

    for (int id = kFirstHero; id <= kLastHero; id++)
        if (!has(id))
            if (Role hero = RoleDataManager::Instance()->FindRole(id)) heroes.push_back(hero);
    return heroes;
}
