/*
 * Builds the player's stat cards from table rows, moves them between the bag and the slots, sells
 * them, and grows them by stars, break-through and remould. A card's attributes are what lasts and
 * grows; its stat members seed the first attributes and are later overwritten with sums whenever
 * totals are asked for. The Buy methods check the conditions, take the price last, and then call
 * the method that changes the card and saves. Lists share their cards by pointer, so growing a
 * card in a slot or in a selection changes that same card everywhere.
 */
#include "gear/cards/CardDataManager.h"

#include "data/DataManager.h"
#include "equipment/GearRules.h"
#include "events/AchievementDataManager.h"
#include "events/missions/EpicMissions.h"
#include "heroes/SkillDataManager.h"
#include "items/ItemsManager.h"
#include "save/SaveDatas.h"
#include "shell/base/MDebug.h"

using Card = CardDataManager::Card;

namespace {

using C = CardData;
using F = FightAttribute;

/// In the order of the attribute table; an attribute's id is its place plus one.
constexpr Array<GearRules::Stat<C>, 15> kStats{{{&C::Attack, &F::Attack},
                                                {&C::HP, &F::HP},
                                                {&C::PhysicsDefense, &F::PhysicsDefense},
                                                {&C::MagicDefense, &F::MagicDefense},
                                                {&C::Dodge, &F::Dodge},
                                                {&C::CritChance, &F::CritChance},
                                                {&C::IgnoreDefense, &F::IgnoreDefense},
                                                {&C::ColdDown, &F::ColdDown},
                                                {&C::CritDamage, &F::CritDamage},
                                                {&C::AntiPd, &F::AntiPd},
                                                {&C::AntiMd, &F::AntiMd},
                                                {&C::AntiCri, &F::AntiCri},
                                                {&C::HitRate, &F::HitRate},
                                                {&C::AntiIgoD, &F::AntiIgoD},
                                                {&C::AntiCriDmg, &F::AntiCriDmg}}};
/// Cards up to this id draw from the first nine stats, all others from the rest.
constexpr int kLastOfFirstKind = 3014, kFirstKindStats = 9;
// Relies on a table row having two stats above zero, since addInitialAttribute adds one attribute
// for each of them. Break-through and remould treat everything from this index on as rolled.
constexpr int kOwnAttributes = 2;                       ///< the rolled ones follow them
constexpr int kRemouldLeast = 175, kRemouldMost = 250;  ///< hundredths of a percent

// Takes the zero-based place, not the attribute's ID, which is one higher.
Shared<CardAttribute> AttributeRow(int place) { return DataManager::Instance()->CardAttributes[place]; }
// One star reads index 0. A quality beyond the list gives 0, as five stars do in QualityUpPrice
// with its four entries.
int ByStars(const List<int>& prices, const Card& card) {
    return prices.HasIndex(card->Quality - 1) ? prices[card->Quality - 1] : 0;
}
void SaveBag() { SaveDatas::Instance()->SaveCardList(); }
bool Pay(AllItems item, int count) {
    return ItemsManager::UseItem(item, count, {}, {}, LPayReason::BuyItem, 0, 1, true);
}
void ReportCollected(const Card& card) {
    EpicMissions::RecordMissionProgress(EPIC_MISSION_TYPE::CollectCards, card->Quality, 0);
}

}  // namespace

void CardDataManager::Init() {
    CardList = SaveDatas::Instance()->ReadCardList();
    MDebug::Log("cardlist:", CardList.Count());
    CardEquipList = SaveDatas::Instance()->ReadEquipCardList();
    MDebug::Log("CardEquipList:", CardEquipList.Count());
}

// Pass true when a slot or a card inside one has changed: heroes fight with copies of the slots,
// so their card list has to be cleared too.
void CardDataManager::SaveAll(bool slotsChanged) {
    SaveBag();
    SaveDatas::Instance()->SaveEquipCardList();
    if (slotsChanged) SaveDatas::Instance()->ClearHeroCardList();
}

// ---- making -----------------------------------------------------------------------------------

Card CardDataManager::getCardData(int id) {
    // The clone keeps later growth of the card out of the shared table row.
    Card card = DataManager::Clone(DataManager::FindRow(DataManager::Cards, &C::id, id));
    return card ? card : MakeShared<CardData>();
}

Card CardDataManager::CreateCard(int id, int quality, bool isCount) {
    Card card = getCardData(id);
    // The card's own attributes must come before the rolled ones, because later steps tell them
    // apart by index alone.
    addInitialAttribute(card);
    // The first star brings no roll, so quality 4 runs for stars 2, 3 and 4 and adds three
    // attributes.
    for (int star = 2; star <= quality; star++) addRandomAttribute(card);
    card->Quality = quality;
    if (isCount) {
        AchievementDataManager::Instance()->CountCardNumber();
        AchievementDataManager::Instance()->CountCardQualityNumber(card);
    }
    return card;
}

void CardDataManager::addInitialAttribute(const Card& card) {
    for (int place = 0; place < kStats.Count(); place++) {
        // Reads the stat members as the table gave them, so this belongs to a fresh card, before
        // setCardAttribute overwrites them with sums.
        float value = (*card).*kStats[place].own;
        if (value <= 0) continue;
        card->Attribute.push_back(DataManager::Clone(AttributeRow(place)));
        card->Attribute.back()->Value = value;
    }
}

void CardDataManager::addRandomAttribute(const Card& card) {
    // One draw is compared with the rows in turn, so Probability works as a rising upper bound
    // within each kind, not as a separate chance. With bounds of 10 and 25, a draw of 17 passes
    // the first row and stops at the second.
    int draw = Random::Range(0, 100);
    bool firstKind = card->id <= kLastOfFirstKind;
    int place = firstKind ? 0 : kFirstKindStats;
    // Gives place 8 for the first kind (places 0 to 8) and 14 for the others (9 to 14). The loop
    // stops there without looking at the bound, so a high draw still ends on a row of the right
    // kind.
    int last = (firstKind ? kFirstKindStats : kStats.Count()) - 1;  // it takes the rest of the draws
    while (place < last && draw >= AttributeRow(place)->Probability) place++;
    // The same row may be drawn twice; both entries stay and setCardAttribute adds them up. Each
    // is a clone because break-through and remould write to its Value.
    card->Attribute.push_back(DataManager::Clone(AttributeRow(place)));
}

Shared<CardAttribute> CardDataManager::CreateCardAttribute(int id) {
    return DataManager::Clone(
        DataManager::FindRow(DataManager::Instance()->CardAttributes, &CardAttribute::ID, id));
}

// ---- the bag ----------------------------------------------------------------------------------

void CardDataManager::AddCardToPackage(const Card& card) {
    if (!card) return;
    CardList.push_back(card);
    SortCardList();
    SaveBag();
    ReportCollected(card);
}

// The card comes by value, so the pointer stays valid even if the caller passed the very list
// entry that is erased here.
void CardDataManager::RemoveFromPackage(Card card, bool save) {
    CardList.Remove(card);
    if (save) SaveBag();
}

void CardDataManager::SortCardList() {
    // Sorting moves cards to other places, so places kept for SellCardList don't outlast it. Cards
    // equal in stars and id keep their order.
    std::ranges::stable_sort(CardList, {},
                             [](const Card& card) { return std::pair(card->Quality, card->id); });
}

List<Card> CardDataManager::ScreenCardList(const Card& card) {
    return Where(CardList,
                 [&](const Card& other) { return other != card && other->Quality == card->Quality; });
}

void CardDataManager::DeleteAllCard() {
    CardList.clear();
    SaveBag();
}

// ---- selling ----------------------------------------------------------------------------------

int CardDataManager::getCardSellPrice(const Card& card) const { return ByStars(CardPrice, card); }

void CardDataManager::Sell(const List<Card>& cards) {
    GearRules::Sell(CardList, cards, [this](const Card& card) { return getCardSellPrice(card); });
    SaveBag();
}

void CardDataManager::SellCard(Card card) { Sell({card}); }

void CardDataManager::SellCardList(const List<int>& cardPos) {
    // All places are turned into cards before anything is sold. Selling place 2 first would move
    // the card at place 5 to place 4.
    List<Card> cards;
    for (int place : cardPos) cards.push_back(CardList[place]);
    Sell(cards);
}

bool CardDataManager::RefreshSellList(Card card) { return GearRules::Toggle(CardSellList, card); }

void CardDataManager::SellChooseCard() {
    // Empties the ticks while handing them over, so no sold card stays ticked.
    Sell(std::exchange(CardSellList, {}));
    SaveDatas::Instance()->SaveEquipCardList();
}

// ---- the slots --------------------------------------------------------------------------------

void CardDataManager::InlayCard(Card card, int id) {
    // The slot is looked up before any check, so id must be from 0 to 4 even when the card is
    // none.
    Card& slot = CardEquipList[id];
    if (!card || CardEquipList.Contains(card)) return;
    CardList.Remove(card);
    // The former occupant returns to the bag before the slot is overwritten; otherwise no list
    // would hold it any more.
    if (slot) CardList.push_back(slot);
    slot = card;
    SortCardList();
    SaveAll(true);
}

void CardDataManager::DemountCard(int id) {
    if (!CardEquipList[id]) return;
    // Empties the slot and moves its card to the bag in one step, so the card is never in both.
    CardList.push_back(std::exchange(CardEquipList[id], nullptr));
    SortCardList();
    SaveAll(true);
}

// ---- growing ----------------------------------------------------------------------------------

bool CardDataManager::RefreshQualityUpList(Card card) { return GearRules::Toggle(CardQualityUpList, card); }

int CardDataManager::getQualityUpPrice(const Card& card) const { return ByStars(QualityUpPrice, card); }

// Takes no gold and doesn't check the materials; BuyQualityUp does both before calling it.
void CardDataManager::CardQualityUp(Card card) {
    if (card->Quality >= kTopStars) return;
    card->Quality++;
    // Not saved one by one, as SaveAll below writes the bag once after all changes.
    for (const Card& material : CardQualityUpList) RemoveFromPackage(material, false);
    setQualityUpListEmpty();
    // Has to follow the raised Quality, which is the first sort key.
    SortCardList();
    addRandomAttribute(card);
    // A card in a slot has outdated copies with the heroes now, so those are cleared only in that
    // case.
    SaveAll(CardEquipList.Contains(card));
    AchievementDataManager::Instance()->CountCardQualityNumber(card);
    ReportCollected(card);
}

List<Card> CardDataManager::GetFiveQualityCard(const Card& card) {
    // Searches the bag alone, so copies that sit in a slot are never offered as material.
    return Where(CardList, [&](const Card& other) {
        return other != card && other->Quality == kTopStars && other->id == card->id;
    });
}

void CardDataManager::CardBreak(Card card, List<Card>& consumeList) {
    // Moves the list out first, which leaves the caller's selection empty once the materials are
    // gone.
    for (const Card& material : std::exchange(consumeList, {})) CardList.Remove(material);
    CreatFlashCrad(card);
    SortCardList();
    SaveAll(CardEquipList.Contains(card));
}

void CardDataManager::CreatFlashCrad(const Card& card) {
    card->Quality = kFlash;
    for (int i = kOwnAttributes; i < card->Attribute.Count(); i++) {
        CardAttribute& rolled = *card->Attribute[i];
        // Draws between the present value and the attribute's maximum and keeps whole hundredths:
        // from 1.2 with a maximum of 2, the result may be 1.53 but not 1.537.
        rolled.Value = static_cast<float>(ToInt(Random::Range(rolled.Value, rolled.ValueMax) * 100)) / 100;
    }
    // GetCardSkill goes by this member and not by quality, so the card has no skill to offer until
    // it is set.
    card->cardSkill = SkillDataManager::Instance()->CreateSkill(card->Skill);
}

void CardDataManager::ChangeCardAttribute(const Card& card) {
    // Unlike the break-through, this ignores the old value and ValueMax, so a value can also fall.
    // A draw of 213 becomes 2.13, within 1.75 to 2.5.
    for (int i = kOwnAttributes; i < card->Attribute.Count(); i++)
        card->Attribute[i]->Value =
            static_cast<float>(Random::RangeInclusive(kRemouldLeast, kRemouldMost)) / 100;
    SaveAll(CardEquipList.Contains(card));
}

bool CardDataManager::BuyQualityUp(const Card& card) {
    constexpr int kCardGrowth = 4;  // its step of the hero's journey
    auto isInBag = [&](const Card& material) { return CardList.Contains(material); };
    // The payment stands last so that gold is taken only after the star and material checks pass.
    // An empty material slot is a null, which isn't in the bag, and so fails the check. The price
    // goes by the stars before the rise: 13000 from two to three.
    if (card->Quality >= kTopStars || !std::ranges::all_of(CardQualityUpList, isInBag) ||
        !ItemsManager::UseItem(AllItems::Gold, getQualityUpPrice(card), {}, {}, LPayReason::UpgradeItem,
                               AllItems::CardUpgrade, card->Quality, true))
        return false;
    CardQualityUp(card);
    AchievementDataManager::Instance()->FinishIntensify(kCardGrowth);
    return true;
}

bool CardDataManager::BuyBreak(const Card& card, List<Card>& copies) {
    const List<Card> offered = GetFiveQualityCard(card);
    auto isOffered = [&](const Card& copy) { return offered.Contains(copy); };
    // Exactly four copies, each still offered by the bag, are needed before the plasma is taken.
    // When refused, the caller's selection stays as it was.
    if (card->Quality != kTopStars || copies.Count() != kBreakCopies ||
        !std::ranges::all_of(copies, isOffered) || !Pay(AllItems::Plasma, kBreakPlasma))
        return false;
    CardBreak(card, copies);
    return true;
}

bool CardDataManager::BuyRemould(const Card& card) {
    // Only a flash card gets as far as the payment, so others cost no diamonds.
    if (card->Quality != kFlash || !Pay(AllItems::Diamond, kRemouldDiamonds)) return false;
    ChangeCardAttribute(card);
    return true;
}

// ---- stats ------------------------------------------------------------------------------------

void CardDataManager::setCardAttribute(const Card& card) {
    // Without this reset, each further call would add the attributes on top of the previous sums.
    for (const auto& stat : kStats) (*card).*stat.own = 0;
    // ID 1 leads to place 0, and IDs outside 1 to 15 are skipped. Two attributes with ID 3 worth
    // 1.5 and 2 make a PhysicsDefense of 3.5.
    for (const auto& attribute : card->Attribute)
        if (kStats.HasIndex(attribute->ID - 1)) (*card).*kStats[attribute->ID - 1].own += attribute->Value;
}

FightAttribute CardDataManager::getCardAttributeInCardList(const List<Card>& cards) {
    FightAttribute sum;
    for (const Card& card : cards) {
        // Empty slots are nulls in CardEquipList, which can therefore be passed in as it is.
        if (!card) continue;
        setCardAttribute(card);
        GearRules::AddTo(sum, *card, kStats);
    }
    return sum;
}

FightAttribute CardDataManager::getCardAttribute() { return getCardAttributeInCardList(CardEquipList); }
FightAttribute CardDataManager::getCardAttribute(const Card& card) {
    return getCardAttributeInCardList({card});
}

// ---- skills -----------------------------------------------------------------------------------

CardDataManager::Skills CardDataManager::GetCardSkill() {
    // Slots without a skill leave no gap, so a place in the result is not a slot number.
    Skills skills;
    for (int slot = 0; slot < kSlots; slot++)
        if (const Card& card = CardEquipList[slot]; card && card->cardSkill)
            skills.push_back(card->cardSkill);
    return skills;
}

List<int> CardDataManager::GetEquipSkillID() {
    List<int> ids;
    for (const auto& skill : GetCradSkillData()) ids.push_back(skill->ID);
    return ids;
}

CardDataManager::Skills CardDataManager::GetEnemySkillData(const List<int>& skillID) {
    Skills skills;
    // An id of 0, or one that yields no skill, is left out, so the result can be shorter than the
    // input.
    for (int id : skillID)
        if (auto skill = id == 0 ? nullptr : SkillDataManager::Instance()->CreateSkill(id))
            skills.push_back(skill);
    return skills;
}
