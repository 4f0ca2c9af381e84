#include "gear/cards/CardDataManager.h"

#include "data/DataManager.h"
#include "events/AchievementDataManager.h"
#include "save/SaveDatas.h"
#include "shell/base/MDebug.h"

using Card = CardDataManager::Card;
using C = CardData;

/// In the order of the attribute table.
static constexpr float C::*kStats[] = {&C::Attack,     &C::HP,         &C::PhysicsDefense, &C::MagicDefense,
                                       &C::Dodge,      &C::CritChance, &C::IgnoreDefense,  &C::ColdDown,
                                       &C::CritDamage, &C::AntiPd,     &C::AntiMd,         &C::AntiCri,
                                       &C::HitRate,    &C::AntiIgoD,   &C::AntiCriDmg};
static constexpr int kLastOfFirstKind =
    3014;  ///< cards up to here draw from the first nine stats, others from the rest

void CardDataManager::Init() {
    CardList = SaveDatas::Instance()->ReadCardList();
    MDebug::Log("cardlist:", static_cast<int>(CardList.size()));
    CardEquipList = SaveDatas::Instance()->ReadEquipCardList();
    MDebug::Log("CardEquipList:", static_cast<int>(CardEquipList.size()));
}

Card CardDataManager::getCardData(int id) {
    Card card = DataManager::Clone(DataManager::FindRow(DataManager::Cards, &C::id, id));
    return card ? card : MakeShared<CardData>();
}

Card CardDataManager::CreateCard(int id, int quality, bool isCount) {
    Card card = getCardData(id);
    addInitialAttribute(card);
    for (int star = 2; star <= quality; star++) addRandomAttribute(card);
    card->Quality = quality;
    if (isCount) {
        AchievementDataManager::Instance()->CountCardNumber();
        AchievementDataManager::Instance()->CountCardQualityNumber(card);
    }
    return card;
}

static void Append(const Card& card, size_t place, const float* value) {
    auto attribute = DataManager::Clone(DataManager::Instance()->CardAttributes.at(place));
    if (value) attribute->Value = *value;
    card->Attribute.push_back(attribute);
}

void CardDataManager::addInitialAttribute(const Card& card) {
    for (size_t i = 0; i < std::size(kStats); i++)
        if (float value = (*card).*kStats[i]; value > 0) Append(card, i, &value);
}

void CardDataManager::addRandomAttribute(const Card& card) {
    int draw = Random::Range(0, 100);
    bool first = card->id <= kLastOfFirstKind;
    size_t place = first ? 0 : 9, last = first ? 8 : 14;  // the last one takes the rest of the draws
    while (place < last && draw >= DataManager::Instance()->CardAttributes.at(place)->Probability) place++;
    Append(card, place, nullptr);
}

Shared<CardAttribute> CardDataManager::CreateCardAttribute(int id) {
    return DataManager::Clone(
        DataManager::FindRow(DataManager::Instance()->CardAttributes, &CardAttribute::ID, id));
}

void CardDataManager::DeleteAllCard() {
    CardList.clear();
    SaveDatas::Instance()->SaveCardList();
}
