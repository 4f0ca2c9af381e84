#include "gear/runes/RuneDataManager.h"

#include "data/DataManager.h"
#include "save/SaveDatas.h"

using Rune = RuneDataManager::Rune;

void RuneDataManager::Init() { RuneList = SaveDatas::Instance()->ReadRuneList(); }

Rune RuneDataManager::getRuneData(int id) {
    Rune row = DataManager::FindRow(DataManager::Instance()->Runes, &RunesData::ID, id);
    return row ? row : MakeShared<RunesData>();
}

Rune RuneDataManager::CreateRune(int id, int level) {
    Rune rune = DataManager::Clone(getRuneData(id));
    rune->Level = level;
    float steps = static_cast<float>(level) - 1;
    rune->HP += steps * rune->HPInc;
    rune->Attack += steps * rune->AttackInc;
    rune->PhysicsDefense += steps * rune->PhysicsDefenseInc;
    rune->MagicDefense += steps * rune->MagicDefenseInc;
    rune->Dodge += steps * rune->DodgeInc;
    rune->CritChance += steps * rune->CritChanceInc;
    rune->CritDamage += steps * rune->CritDamageInc;
    rune->IgnoreDefense += steps * rune->IgnoreDefenseInc;
    return rune;
}
