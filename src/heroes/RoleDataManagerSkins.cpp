// The forms that heroes wear: which are owned, their levels, and moving a hero from one to another.
#include "data/DataManager.h"
#include "heroes/RoleDataManager.h"
#include "heroes/SkillDataManager.h"
#include "heroes/rows/HeroIds.h"
#include "save/SaveDatas.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"

using Role = RoleDataManager::Role;
using Roles = RoleDataManager::Roles;

static Role Find(const Roles& list, int id) { return DataManager::FindRow(list, &HeroData::RoleID, id); }
// For this base hero each form keeps its own progress in SkinInfoLsit. The forms of other heroes
// share the progress of the hero who wears them.
static bool KeepsFormsApart(const HeroData& hero) { return hero.BaseID() == HeroIds::kDravik; }

// ---- look-ups

Role RoleDataManager::FindSkin(int id) {
    // An unknown id yields a blank record instead of null, so callers can read fields without a
    // check. That record is in no list, so changes made to it are not kept.
    Role skin = Find(SkinList, id);
    return skin ? skin : MakeShared<HeroData>();
}

Role RoleDataManager::FindLevelSkin(int id) {
    // Unlike FindSkin, this can return null after logging.
    Role skin = Find(SkinLevelList, id);
    if (!skin) MDebug::LogError("cound not Find!!!" + std::to_string(id));
    return skin;
}

Role RoleDataManager::FindSkinInfo(int id) {
    Role skin = Find(SkinInfoLsit, id);
    if (!skin) MDebug::LogError("cound not Find!!!");
    return skin;
}

Role RoleDataManager::ProgressOf(const Role& role) {
    // A missing record falls back to the hero itself, so the result is null only if the argument
    // was.
    Role form = KeepsFormsApart(*role) ? FindSkinInfo(role->RoleID) : nullptr;
    return form ? form : role;
}

Roles RoleDataManager::GetSkinByType(int type) {
    Roles found;
    // The result shares its records with SkinList, so a change to one shows in both.
    for (const Role& skin : SkinList)
        if (skin->SkinRarity == type) found.push_back(skin);
    return found;
}

List<int> RoleDataManager::GetNoBuySkinList(const Role& role) {
    List<int> ids;
    // The base form, owned forms and special ones are left out.
    for (int id : role->skins)
        if (id != role->BaseID() && !FindSkin(id)->isOwn && !UIGameManager::IsSpecialSkin(id))
            ids.push_back(id);
    return ids;
}

// ---- buying and raising

Role RoleDataManager::BuySkin(Role role, int index) {
    // The index is a place in the hero's own list of forms, where place 0 is the base form.
    Role skin = FindSkin(role->skins[index]);
    skin->isOwn = true;
    SaveDatas::Instance()->SaveSkinList();
    if (KeepsFormsApart(*role)) {
        // The separate progress record starts from what the skin's entry in SkinList holds.
        FindSkinInfo(skin->RoleID)->TakeProgress(*skin);
        SaveDatas::Instance()->SaveSkinInfo();
    }
    return skin;
}

Role RoleDataManager::BuySkin(int skinId) {
    Role skin = FindSkin(skinId);
    // Null tells the caller that the skin was owned already and nothing was changed.
    if (skin->isOwn) return nullptr;
    skin->isOwn = true;
    // A newly bought skin starts from the progress of a blank hero, whatever its entry held
    // before.
    skin->TakeProgress(HeroData());
    SaveDatas::Instance()->SaveSkinList();
    return skin;
}

void RoleDataManager::UpgradeSkin(int skinId, int toLevel) {
    Role skin = FindLevelSkin(skinId);
    // A level of -1 means one more than now; another value is stored as given.
    skin->SkinLevel = toLevel == -1 ? skin->SkinLevel + 1 : toLevel;
    SaveDatas::Instance()->SaveSkinLeveList();
    Role hero = FindRoleInRolelist(skinId);
    // The roster may hold this hero in another form. Power is refreshed and shown only when the
    // upgraded skin is the one being worn.
    if (hero->RoleID != skinId) return;
    hero->SetLastPower();
    UIGameManager::ShowPower(hero);
}

void RoleDataManager::SkinQualityUp(Role role, int index) {
    if (KeepsFormsApart(*role)) {
        Role form = FindSkinInfo(role->skins[index]);
        form->Quality = std::min(HeroData::kTopQuality, form->Quality + 1);
        // The hero's stars are those of the form that it wears, into whose record each save writes them.
        role->Quality = ProgressOf(role)->Quality;
        MDebug::Log(std::to_string(form->Quality) + ":" + std::to_string(role->Quality));
        SaveDatas::Instance()->SaveSkinInfo();
    }
    addSkinSkill(role, index);
    SaveDatas::Instance()->SaveRole(role, true, false);
}

void RoleDataManager::addSkinSkill(const Role& role, int index) {
    // Skills open by the stars of the form when forms progress separately, otherwise by those of
    // the hero.
    OpenSkillOfQuality(*role,
                       KeepsFormsApart(*role) ? FindSkinInfo(role->skins[index])->Quality : role->Quality);
}

// ---- wearing

void RoleDataManager::changeAttribute(Role SkinData, Role role, int index) {
    MDebug::LogError(std::to_string(SkinData->RoleID) + "==" + std::to_string(role->RoleID));
    // Shared progress travels with the hero. A form with its own must not have it overwritten by
    // that of the form being taken off.
    if (!KeepsFormsApart(*role)) SkinData->TakeProgress(*role);
    SkinData->Equipments = role->Equipments;
    SkinData->Rune = role->Rune;
    SkinData->Zecter = role->Zecter;
    SkinData->tiesLevel = role->tiesLevel;

    // A hero that wears this form is the very same record, so its skills are read before any is replaced.
    List<Shared<SkillData>> learned = role->OwnSkills;
    int open = getOpenSkillNum(role);
    // Skills change with the form, but their levels stay with the slot. With three open slots, a
    // level 4 skill in slot 1 makes the new skill there level 4, while slots from 3 on are
    // emptied. An open slot without a learned skill keeps the level 1 from CreateSkill.
    for (int slot = 0; slot < HeroData::kQualitySlots; slot++) {
        auto skill =
            slot < open ? SkillDataManager::Instance()->CreateSkill(SkinData->SkillOfSlot(slot)) : nullptr;
        if (skill && learned[slot]) skill->Level = learned[slot]->Level;
        SkinData->OwnSkills[slot] = skill;
    }
    SkinData->OwnSkills[HeroData::kZecterSlot] = getZecterSkill(role);
}

Role RoleDataManager::PreviewSkin(Role role, int index) {
    Role skin = FindSkin(role->skins[index]);
    // This writes into the shared entry of SkinList, but neither the roster nor the save is
    // touched.
    changeAttribute(skin, role, index);
    // For heroes with shared progress this is the skin itself, so the two assignments below change
    // nothing.
    Role form = ProgressOf(skin);
    skin->Level = form->Level;
    skin->Quality = form->Quality;
    return skin;
}

void RoleDataManager::ChangeSkin(Role role, int index) {
    MDebug::Log(index);
    Role skin = FindSkin(role->skins[index]);
    // A separately kept form gets its own progress back first. For other heroes this copies the
    // skin onto itself, and changeAttribute then brings in the hero's progress.
    skin->TakeProgress(*ProgressOf(skin));
    changeAttribute(skin, role, index);
    skin->Cards = role->Cards;
    skin->SkinEquipmentDic = role->SkinEquipmentDic;
    // The roster is matched by base id, so the entry is replaced whichever form it was in.
    for (Role& entry : RoleList)
        if (entry->BaseID() == skin->BaseID()) entry = skin;
    // The battle list is matched by pointer, so role must be the very record that stands there.
    std::ranges::replace(FightRoleList, role, skin);
    // SaveRole writes the roster's own entry, so the swap above has to come first or the old form
    // would be saved.
    SaveDatas::Instance()->SaveRole(skin, true, false);
}

// ---- previews of power

int RoleDataManager::CalculatePowerWithSkinLevel(int skinID, int skinLevel) {
    // The level is passed in for the calculation only; the skin's stored level stays unchanged.
    FightAttribute stats = DataManager::Instance()->getFightAttributeForpowerWithSkinLevel(
        FindRoleInRolelist(skinID), skinID, skinLevel, false, true);
    MDebug::Log(stats.HP);
    return CombatPower(stats);
}

FightAttribute RoleDataManager::GetPVPFightAttribute(const Role&, int) {
    FightAttribute none;
    MDebug::Log(none.HP);
    return none;
}
