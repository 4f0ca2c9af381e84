// The stat cards that the player owns, and the five slots for them that all heroes share.
#pragma once
#include "gear/rows/CardAttribute.h"
#include "gear/rows/CardData.h"
#include "shell/base/SingleMono.h"

class CardDataManager : public SingleMono<CardDataManager> {
public:
    using Card = Shared<CardData>;

    List<Card> CardList;          ///< those in no slot
    List<Card> CardEquipList{5};  ///< the slots; none: empty

    /// A copy of the table's row without attributes; a blank card when the table lacks the id.
    Card getCardData(int id);
    /// A new card that is in no list yet. `isCount`: it counts as obtained.
    Card CreateCard(int id, int quality, bool isCount);
    /// One for each stat that the card has.
    void addInitialAttribute(const Card& card);
    void addRandomAttribute(const Card& card);
    /// A copy of the table's row, or none.
    Shared<CardAttribute> CreateCardAttribute(int id);
    /// The cards in the slots stay.
    void DeleteAllCard();

private:
    void OnCreated() override;
};
