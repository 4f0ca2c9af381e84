#include "heroes/RoleDataManager.h"

#include "data/DataManager.h"
#include "heroes/SkillDataManager.h"
#include "heroes/rows/RoleQuality.h"
#include "items/ItemDataManager.h"
#include "save/SaveDataManager.h"
#include "save/SaveDatas.h"
#include "save/base/RoleSaveData.h"
#include "save/base/SaveText.h"

using Role = RoleDataManager::Role;

static constexpr int kDravik = 5040;  ///< keeps progress for each of its forms

void RoleDataManager::OnFirstFrame() {
    Ref<SaveDatas> save = SaveDatas::Instance();
    SkinLevelList = save->ReadSkinLevelList();
    RoleList = save->ReadRoleList();
    SkinInfoLsit = save->ReadSkinInfoList();
    SkinList = save->ReadSkinList();
    CorrectDravikArchive();
    SortRoleList();
    MDebug::Log(static_cast<int>(SkinLevelList.size()));
    for (const Role& role : RoleList) role->SetLastPower();
}

/// The hero's own record knows neither the quality of the worn form nor, before that is set, all skills.
void RoleDataManager::CorrectDravikArchive() {
    Role hero = FindRoleInRolelist(kDravik);
    if (!hero) return;
    if (Role form = FindSkinInfo(hero->RoleID)) hero->Quality = form->Quality;
    addSkill(hero);
    std::string text = SaveDataManager::GetGameArchiveDic(std::to_string(kDravik));
    if (text.empty()) return;
    SaveText::Read("5040", text, [&] {
        auto saved = RoleSaveData::Parse(text).Skills;
        for (size_t i = 0; i < std::min(saved.size(), hero->OwnSkills.size()); i++)
            if (saved[i].ID != -1 && hero->OwnSkills[i]) hero->OwnSkills[i]->Level = ToInt(saved[i].Value);
    });
}

// ---- look-ups ---------------------------------------------------------------------------------

static Role Find(const List<Role>& list, int id) { return DataManager::FindRow(list, &HeroData::RoleID, id); }

Role RoleDataManager::FindRoleNotClone(int id) { return DataManager::Roles.Get(id); }
Role RoleDataManager::FindRole(int id) { return DataManager::Clone(FindRoleNotClone(id)); }

Role RoleDataManager::FindRoleInRolelist(const Role& role) {
    if (!role || role->skins.empty()) return nullptr;
    for (const Role& entry : RoleList)
        if (entry->skins[0] == role->skins[0]) return entry;
    return nullptr;
}
Role RoleDataManager::FindRoleInRolelist(int id) { return FindRoleInRolelist(FindRoleNotClone(id)); }

Role RoleDataManager::FindSkin(int id) {
    Role skin = Find(SkinList, id);
    return skin ? skin : MakeShared<HeroData>();
}
Role RoleDataManager::FindLevelSkin(int id) {
    Role skin = Find(SkinLevelList, id);
    if (!skin) MDebug::LogError("cound not Find!!!" + std::to_string(id));
    return skin;
}
Role RoleDataManager::FindSkinInfo(int id) {
    Role skin = Find(SkinInfoLsit, id);
    if (!skin) MDebug::LogError("cound not Find!!!");
    return skin;
}

Shared<RoleQuality> RoleDataManager::getRoleQualityData(int i) {
    return DataManager::FindRow(DataManager::Instance()->RoleQualityDatas, &RoleQuality::Level,
                                std::min(i, 6));
}
Shared<RoleQuality> RoleDataManager::getRoleQualityData(const Role& role) {
    return DataManager::FindRow(DataManager::Instance()->RoleQualityDatas, &RoleQuality::Level,
                                role->Quality);
}

Shared<ItemData> RoleDataManager::getDebrisOfRole(const Role& role) {
    Ref<ItemDataManager> items = ItemDataManager::Instance();
    auto held = DataManager::FindRow(items->DebrisList, &ItemData::ItemID, role->DebrisID);
    return held ? held : items->CreateItem(role->DebrisID);
}

// ---- new heroes -------------------------------------------------------------------------------

Role RoleDataManager::CreateRole(int id) {
    Role role = FindRole(id);
    if (role) setInitialSkills(role);
    return role;
}

Role RoleDataManager::CreateRole(int id, int quality, int level) {
    Role role = CreateRole(id);
    if (!role) return nullptr;
    role->Level = level;
    while (role->Quality < quality) {
        role->Quality++;
        addSkill(role);
    }
    return role;
}

void RoleDataManager::setInitialSkills(const Role& role) {
    Ref<SkillDataManager> skills = SkillDataManager::Instance();
    for (size_t i = 0; i < role->Skill.size(); i++)
        role->OwnSkills.at(i) = skills->CreateSkill(role->Skill[i]);
    role->OwnSkills[6] = skills->CreateSkill(role->CaptainSkill);
}

void RoleDataManager::addSkill(const Role& role) {
    struct {
        size_t slot, place;
    } const opened[] = {{2, 2}, {3, 5}, {4, 3}, {5, 4}};  // by quality from 3
    if (role->Quality < 3 || role->Quality > 6) return;
    auto [slot, place] = opened[role->Quality - 3];
    auto& skill = role->OwnSkills.at(slot);
    if (!skill) skill = SkillDataManager::Instance()->CreateSkill(role->SkillBox.at(place));
}

// ---- the roster -------------------------------------------------------------------------------

void RoleDataManager::SortRoleList() {
    auto rank = [](const Role& r) {
        return std::tuple(!r->IsNewRole, !r->isOwn, -r->Quality, -r->Level, r->skins[0]);
    };
    std::sort(RoleList.begin(), RoleList.end(),
              [&](const Role& a, const Role& b) { return rank(a) < rank(b); });
    auto toFront = [&](size_t place) {
        auto at = RoleList.begin() + static_cast<long>(place);
        std::rotate(RoleList.begin(), at, at + 1);
    };
    for (size_t i = 0; i < RoleList.size(); i++)
        if (RoleList[i]->RoleID == NewestRoleID) {
            toFront(i);
            break;
        }
    for (size_t i = 0; i < RoleList.size(); i++) {
        const Role& role = RoleList[i];
        if (role->isOwn) continue;
        auto debris = getDebrisOfRole(role);
        auto quality = getRoleQualityData(role);
        if (debris && quality && debris->Amount >= quality->Need) toFront(i);  // enough to make the hero
    }
}

void RoleDataManager::RoleActivation(int, int, int) { UNBUILT("RoleDataManager.RoleActivation"); }

List<std::string> RoleDataManager::getHeadIconList() {
    List<std::string> icons;
    for (const Role& form : SkinList) {
        Role hero = form->RoleID <= 5099 ? FindRoleInRolelist(form->RoleID) : form;
        if (form->RoleID > 5000 && hero && hero->isOwn) icons.push_back(form->RoleIcon);
    }
    return icons;
}
