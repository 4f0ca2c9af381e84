/*
 * Shows the card in one slot of CardEquipList and lets the player grow it or take it out. OnShow
 * stores only the slot's index, so the card is looked up anew on each draw or press, and an empty
 * slot gives null.
 */
#include "gear/cards/ui/CardInfoManager.h"

FIELDS(CardInfoManager, BasePanel<CardInfoManager>) {
    FIELD(cardImage);
    FIELD(cardNature);
    FIELD(cardName);
    FIELD(levelUpButtonContent);
    FIELD(cardSkillText);
    OPERATION(ClickBtnLevelUp);
    OPERATION(RemoveCard);
}

static Shared<CardData> ShownCard() {
    return CardDataManager::Instance()->CardEquipList[CardInfoManager::cardIndex];
}

void CardInfoManager::Draw() {
    const Shared<CardData> card = ShownCard();
    const int quality = card ? card->Quality : 0;
    cardImage->Show(card);
    cardNature->Show(card);
    cardName->text = card ? card->name : "";
    CardViews::ShowSkill(cardSkillText, card);
    // An empty slot counts as quality 0 and so takes the first text.
    levelUpButtonContent->text = quality < CardDataManager::kTopStars ? "upgrade"
                                 : quality < CardDataManager::kFlash  ? "突破"
                                                                      : "属性重置";
}

void CardInfoManager::ClickBtnLevelUp() {
    HidePanelSelf();
    if (auto card = ShownCard()) CardViews::OpenGrowth(*this, card);
}

void CardInfoManager::RemoveCard() {
    CardDataManager::Instance()->DemountCard(cardIndex);
    HidePanelSelf();
}
