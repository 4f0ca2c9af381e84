#include "equipment/ZecterDataManager.h"

#include "data/DataManager.h"
#include "events/AchievementDataManager.h"
#include "save/SaveDatas.h"

using Zecter = ZecterDataManager::Zecter;
using Attribute = ZecterDataManager::Attribute;
using Z = ZectersData;

static constexpr int kFirstKind = 6501;
/// The stats in the order of the attribute table, whose next row is the skill.
static constexpr float Z::*kStats[] = {&Z::Attack,        &Z::HP,       &Z::PhysicsDefense,
                                       &Z::MagicDefense,  &Z::Dodge,    &Z::CritChance,
                                       &Z::IgnoreDefense, &Z::ColdDown, &Z::CritDamage};

void ZecterDataManager::Init() { ZecterList = SaveDatas::Instance()->ReadZecterList(); }

static Attribute CopyOfRow(size_t place) {
    return DataManager::Clone(DataManager::Instance()->ZecterAttributes.at(place));
}

Zecter ZecterDataManager::CreateZecterSpecified(int id, int quality, bool isCount) {
    auto& table = DataManager::Instance()->Zecters;
    Zecter row = DataManager::FindRow(table, &Z::ID, id);
    if (!row) row = DataManager::FindRow(table, &Z::ID, kFirstKind);
    if (!row) return nullptr;
    Zecter zec = DataManager::Clone(row);
    Attribute main = getInitialAttribute(zec);
    if (main) zec->Attribute.push_back(main);
    for (int step = 2; step <= std::min(quality, 5); step++) {
        zec->Quality = step;
        if (main) main->Value += zec->Increase;
        zec->Attribute.push_back(CreateZecterAttribute(step == 3));
    }
    if (isCount) {
        AchievementDataManager::Instance()->CountZecterNumber();
        AchievementDataManager::Instance()->CountZecterQualityNumber(zec);
    }
    return zec;
}

Attribute ZecterDataManager::getInitialAttribute(const Zecter& zec) {
    for (size_t i = 0; i < std::size(kStats); i++) {
        float value = (*zec).*kStats[i];
        if (value <= 0) continue;
        Attribute main = CopyOfRow(i);
        main->Value = value;
        return main;
    }
    return nullptr;
}

Attribute ZecterDataManager::CreateZecterAttribute(bool isSkill) {
    if (isSkill) {
        Attribute skill = CopyOfRow(std::size(kStats));
        skill->Value = static_cast<float>(
            SkillID[static_cast<size_t>(Random::Range(0, static_cast<int>(SkillID.size())))]);
        return skill;
    }
    int draw = Random::Range(0, 100);
    for (size_t i = 0; i < std::size(kStats); i++)
        if (draw < DataManager::Instance()->ZecterAttributes.at(i)->Probability) return CopyOfRow(i);
    return MakeShared<ZecterAttribute>();
}

Attribute ZecterDataManager::CreateZecterAttribute(int id) {
    return DataManager::Clone(
        DataManager::FindRow(DataManager::Instance()->ZecterAttributes, &ZecterAttribute::ID, id));
}
