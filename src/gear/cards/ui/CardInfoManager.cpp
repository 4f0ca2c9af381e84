#include "gear/cards/ui/CardInfoManager.h"

#include "shell/base/MDebug.h"

FIELDS(CardInfoManager, BasePanel<CardInfoManager>) {
    FIELD(cardImage);
    FIELD(cardNature);
    FIELD(cardName);
    FIELD(levelUpButtonContent);
    FIELD(cardSkillText);
    OPERATION(ClickBtnLevelUp);
    OPERATION(RemoveCard);
}

void CardInfoManager::OnShow(int _cardIndex, Callback<> _onDisableAction) {
    cardIndex = _cardIndex;
    onDisableAction = _onDisableAction;
}

void CardInfoManager::_OnEnable() {
    card = CardDataManager::Instance()->CardEquipList[cardIndex];
    CardInfoDataManager();
    CardViews::ShowSkill(cardSkillText, card);
    const int quality = card ? card->Quality : 0;
    levelUpButtonContent->text = quality < CardDataManager::kTopStars ? "upgrade"
                                 : quality < CardDataManager::kFlash  ? "突破"
                                                                      : "属性重置";
}

void CardInfoManager::CardInfoDataManager() {
    cardImage->Show(card);
    cardNature->Show(card);
    cardName->text = card ? card->name : "";
    if (!card) return;
    for (const auto& attribute : card->Attribute) MDebug::Log("原始值", attribute->Value);
}

void CardInfoManager::ClickBtnLevelUp() {
    HidePanelSelf();
    if (card) ShowPanel(CardViews::PrepareGrowth(card, [] { onDisableAction(); }));
}

void CardInfoManager::RemoveCard() {
    CardDataManager::Instance()->DemountCard(cardIndex);
    HidePanelSelf();
}
