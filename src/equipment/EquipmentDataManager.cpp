#include "equipment/EquipmentDataManager.h"

#include "data/DataManager.h"
#include "equipment/rows/EquipmentResetAttribute.h"
#include "events/AchievementDataManager.h"
#include "save/SaveDatas.h"

using Piece = EquipmentDataManager::Piece;
using E = EquipmentData;

/// The stat of each four extra attributes.
static constexpr float E::*kStats[] = {&E::Attack,   &E::HP,         &E::PhysicsDefense, &E::MagicDefense,
                                       &E::Dodge,    &E::CritChance, &E::IgnoreDefense,  &E::ColdDown,
                                       &E::AntiPd,   &E::AntiMd,     &E::AntiCri,        &E::HitRate,
                                       &E::AntiIgoD, &E::AntiCriDmg, &E::CritChance,     &E::IgnoreDefense,
                                       &E::AntiPd,   &E::AntiMd,     &E::HitRate,        &E::AntiCri,
                                       &E::AntiIgoD, &E::AntiCriDmg, &E::PhysicsDefense, &E::MagicDefense};

void EquipmentDataManager::OnCreated() { EquipmentList = SaveDatas::Instance()->ReadEquipmentList(); }

Piece EquipmentDataManager::getEquipmentData(int id) {
    return DataManager::FindRow(DataManager::Instance()->Equipments, &E::ID, id);
}

Piece EquipmentDataManager::CreateEquipment(int id, int level, bool isCount, int) {
    Piece equ = DataManager::Clone(getEquipmentData(id));
    if (!equ) equ = MakeShared<EquipmentData>();
    equ->Level = level;
    float steps = static_cast<float>(level) - 1;
    equ->HP += steps * equ->HPInc;
    equ->Attack += steps * equ->AttackInc;
    equ->PhysicsDefense += steps * equ->PhysicsDefenseInc;
    equ->MagicDefense += steps * equ->MagicDefenseInc;
    equ->Dodge += steps * equ->DodgeInc;
    equ->IgnoreDefense += steps * equ->IgnoreDefenseInc;
    equ->CritChance += steps * equ->CritChanceInc;
    equ->ColdDown += steps * equ->ColdDownInc;
    AddAttribute(equ, equ->AttributeId, 1, equ->AttributeValue);
    equ->changeAttributeID.clear();
    if (isCount) {
        AchievementDataManager::Instance()->CountEquipmentNumber(true);
        AchievementDataManager::Instance()->CountEquipmentQualityNumber(equ, true);
    }
    return equ;
}

void EquipmentDataManager::AddAttribute(const Piece& equ, int attributeID, int add, int defaultValue) {
    if (attributeID < 1 || attributeID > 96) return;
    int amount = defaultValue;
    if (amount == -1) amount = add * DataManager::Instance()->GetEquipmentChangeAttribute(attributeID)->Value;
    (*equ).*kStats[(attributeID - 1) / 4] += static_cast<float>(amount);
}
