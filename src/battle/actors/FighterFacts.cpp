// What the roster answers from the battle that runs and from the enemies' table.
#include "battle/actors/Player.h"
#include "battle/actors/PlayerManager.h"
#include "battle/actors/RoleInfo.h"
#include "battle/enemies/rows/EnemyData.h"
#include "data/DataManager.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/SkillData.h"

Shared<EnemyData> RoleDataManager::getEnemyData(int id) {
    return DataManager::FindRow(DataManager::Instance()->Enemies, &EnemyData::RoleID, id);
}

// While the player's current hero has several forms, `role` is ignored and the search covers that
// hero's current form, so the same id can change position or give -1 after a change of form.
// Otherwise the active skills of `role` are searched.
int RoleDataManager::getSkillPosition(const Shared<HeroData>& role, int id) {
    Ref<Player> fighter = PlayerManager::curPlayer;
    bool hasForms = fighter && fighter->roleInfo->haveSerialModel;
    List<Shared<SkillData>> active =
        hasForms ? fighter->HeroSkills.At(fighter->roleInfo->curModel) : getInitiativeSkill(role);
    for (int i = 0; i < active.Count(); i++)
        if (active[i] && active[i]->ID == id) return i;
    return -1;
}
