// The stat cards that the player owns, and the five slots for them that all heroes share. A card lies either
// in CardList or in one slot. What is called Buy takes its price.
#pragma once
#include "heroes/rows/CardAttribute.h"
#include "heroes/rows/CardData.h"
#include "shell/base/SingleMono.h"

struct FightAttribute;

class CardDataManager : public SingleMono<CardDataManager> {
public:
    using Card = Shared<CardData>;
    using Skills = List<Shared<SkillData>>;

    static constexpr int kSlots = 5;
    static constexpr int kMaterialSlots = 5;
    static constexpr int kTopStars = 5;  ///< a break-through leads from here to the flash card
    static constexpr int kFlash = 6;
    static constexpr int kBreakCopies = 4, kBreakPlasma = 10000, kRemouldDiamonds = 300;

    List<Card> CardList;                            ///< those in no slot; fewest stars first
    List<Card> CardEquipList = List<Card>(kSlots);  ///< none: an empty slot. Heroes fight with copies of it
    List<Card> CardSellList;
    List<Card> CardQualityUpList =
        List<Card>(kMaterialSlots);  ///< what a further star consumes; none: an empty slot
    const List<int> CardPrice{50, 500, 2000, 10000, 20000};     ///< gold, by stars from 1
    const List<int> QualityUpPrice{8000, 13000, 22000, 37000};  ///< gold, by stars from 1

    void Init();

    // ---- making
    /// A copy of the table's row without attributes; a blank card when the table lacks the id.
    Card getCardData(int id);
    /// A new card that is in no list yet. `isCount`: it counts as obtained.
    Card CreateCard(int id, int quality, bool isCount);
    /// One for each stat that the card has.
    void addInitialAttribute(const Card& card);
    void addRandomAttribute(const Card& card);
    /// A copy of the table's row, or none.
    Shared<CardAttribute> CreateCardAttribute(int id);

    // ---- the bag
    void AddCardToPackage(const Card& card);
    void RemoveFromPackage(Card card, bool save);
    void SortCardList();
    /// The other cards of the same quality.
    List<Card> ScreenCardList(const Card& card);
    /// The cards in the slots stay.
    void DeleteAllCard();

    // ---- selling; only what is still in the bag is paid for
    int getCardSellPrice(const Card& card) const;
    void SellCard(Card card);
    /// By places in CardList.
    void SellCardList(const List<int>& cardPos);
    /// Ticks a card for sale (true), or takes its tick away (false).
    bool RefreshSellList(Card card);
    void SellChooseCard();

    // ---- the slots
    /// Does nothing for a card that sits in a slot already.
    void InlayCard(Card card, int id);
    void DemountCard(int id);

    // ---- growing
    void setQualityUpListEmpty() { CardQualityUpList = List<Card>(kMaterialSlots); }
    /// Adds a material (true), or takes it away (false).
    bool RefreshQualityUpList(Card card);
    bool HasEmpty() const { return CardQualityUpList.Contains(nullptr); }
    int getQualityUpPrice(const Card& card) const;
    /// One more star and one more attribute, for the cards of CardQualityUpList.
    void CardQualityUp(Card card);
    bool BuyQualityUp(const Card& card);
    /// The other five-star cards of the same kind.
    List<Card> GetFiveQualityCard(const Card& card);
    /// Empties `consumeList`.
    void CardBreak(Card card, List<Card>& consumeList);
    /// `copies` are of GetFiveQualityCard.
    bool BuyBreak(const Card& card, List<Card>& copies);
    void CreatFlashCrad(const Card& card);
    /// Draws the values of the rolled attributes anew.
    void ChangeCardAttribute(const Card& card);
    bool BuyRemould(const Card& card);

    // ---- stats, in percent
    /// Sets the card's stats to the sums of its attributes.
    void setCardAttribute(const Card& card);
    FightAttribute getCardAttributeInCardList(const List<Card>& cards);
    FightAttribute getCardAttribute();  ///< of the slots
    FightAttribute getCardAttribute(const Card& card);

    // ---- skills of the flash cards in the slots
    Skills GetCardSkill();
    Skills GetCradSkillData() { return GetCardSkill(); }  ///< only flash cards have a skill
    List<int> GetEquipSkillID();
    /// New records for another player's ids; 0 stands for none.
    Skills GetEnemySkillData(const List<int>& skillID);

private:
    void OnCreated() override { Init(); }
    void Sell(const List<Card>& cards);
    void SaveAll(bool slotsChanged);
};
