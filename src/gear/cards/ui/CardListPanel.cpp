#include "gear/cards/ui/CardListPanel.h"

#include "equipment/GearRules.h"
#include "gear/cards/ui/CardMainPanel.h"
#include "items/ui/CellGrid.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/ui/IdleLook.h"
#include "shell/ui/UIManagerBase.h"

FIELDS(CardListPanel, BasePanel<CardListPanel>) {
    FIELD(cardObjectList);
    FIELD(defaultCradImage);
    FIELD(beSelectCardImage);
    FIELD(beSelectCardAttribute);
    FIELD(beSelectCardName);
    FIELD(cardSkillText);
    FIELD(levelUpButtonText);
    FIELD(quicklySellButton);
    FIELD(sureSellButton);
    FIELD(cancelSellButton);
    FIELD(testButton);
    FIELD(useButtons);
    FIELD(cardCount);
    FIELD(sellPrice);
    OPERATION(BtnOfQuicklySell);
    OPERATION(BtnOfSureSell);
    OPERATION(BtnOfCancelSell);
    OPERATION(BtnOfEquip);
    OPERATION(BtnOfUpgrade);
    OPERATION(TestAddCard);
}
FIELDS(CardSellWindowManager, BasePanel<CardSellWindowManager>) {
    FIELD(cardImage);
    FIELD(cardPrice);
    FIELD(cardNum);
    OPERATION(ClickBtnSureSell);
}

static Ref<CardDataManager> Store() { return CardDataManager::Instance(); }

void CardListPanel::CreatCardUI() {
    cardObjectList->fill = [this](Ref<Object> cell, int pos) { DrawCell(*cell->Get<CardGameObject>(), pos); };
    cardObjectList->pressed = cardObjectList->pressedBlank = [this](int pos) { BtnOfSelectCard(pos); };
}

void CardListPanel::_OnEnable() {
    testButton->SetOn(UIGameManager::AllowTestButton);
    ShowBag(currentSelectPos);
}

void CardListPanel::_OnDisable() {
    readySell = false;
    UpdateSellButton();
}

void CardListPanel::InitData() { allCardList = Store()->CardList; }

void CardListPanel::ShowBag(int selected) {
    InitData();
    readySell = false;
    readySellCardPosList.clear();
    BtnOfSelectCard(selected);
    cardObjectList->Reveal(currentSelectPos);
}

// ---- drawing

void CardListPanel::RefreshCardListUI() {
    cardObjectList->Show(allCardList.Count());
    UpdateSellButton();
}

void CardListPanel::DrawCell(CardGameObject& cell, int pos) {
    const Shared<CardData> card = CardAt(pos);
    cell.Show(card, defaultCradImage);
    cell.ShowTick(readySell && card, readySell && readySellCardPosList.Contains(pos));
    if (!readySell) cell.selectBox->SetOn(card && pos == currentSelectPos);
}

void CardListPanel::UpdateSellButton() {
    quicklySellButton->SetOn(!readySell);
    sureSellButton->SetOn(readySell);
    cancelSellButton->SetOn(readySell);
    cardCount->text = readySell ? "Chosen: " + NumberText(readySellCardPosList.Count())
                                : "Cards: " + NumberText(allCardList.Count());
    int gold = 0;
    for (int pos : readySellCardPosList) gold += Store()->getCardSellPrice(allCardList[pos]);
    sellPrice->text = NumberText(gold);
    IdleLook::Set(quicklySellButton, allCardList.empty());
    IdleLook::Set(sureSellButton, readySellCardPosList.empty());
    for (Ref<Object> button : useButtons) IdleLook::Set(button, readySell || allCardList.empty());
}

void CardListPanel::RefreshSeselectCardIfo(const Shared<CardData>& card) {
    beSelectCardImage->Show(card, defaultCradImage);
    beSelectCardName->text = card ? card->name : "";
    beSelectCardAttribute->Show(card);
    CardViews::ShowSkill(cardSkillText, card);
    levelUpButtonText->text = !card                                         ? "upgrade"
                              : card->Quality == CardDataManager::kTopStars ? "Breakthrough"
                              : card->Quality == CardDataManager::kFlash    ? "属性重置"
                                                                            : "Upgrade";
}

void CardListPanel::BtnOfSelectCard(int pos) {
    if (CardAt(pos)) {
        currentSelectPos = pos;
        if (readySell) GearRules::Toggle(readySellCardPosList, pos);
    } else if (!allCardList.empty()) {
        currentSelectPos = 0;
    }
    RefreshCardListUI();
    RefreshSeselectCardIfo(CardAt(currentSelectPos));
}

// ---- selling

void CardListPanel::BtnOfQuicklySell() {
    if (allCardList.empty())
        return UIGameManager::CreatTips("There are currently no cards available for sale!");
    readySell = true;
    readySellCardPosList.clear();
    RefreshCardListUI();
}

void CardListPanel::BtnOfSureSell() {
    MDebug::LogError("确认出售");
    CardViews::Sell(CardViews::CardsAt(allCardList, readySellCardPosList));
    ShowBag(0);
}

void CardListPanel::BtnOfCancelSell() {
    MDebug::LogError("取消出售");
    ShowBag(currentSelectPos);
}

// ---- equipping and growing

Shared<CardData> CardListPanel::CardToUse() const {
    Shared<CardData> card = readySell ? nullptr : CardAt(currentSelectPos);
    if (!card) UIGameManager::CreatTips(readySell ? "Sale!" : "Please choose a card first!");
    return card;
}

void CardListPanel::BtnOfEquip() {
    const Shared<CardData> card = CardToUse();
    if (!card) return;
    beSelectCardToEquip = card;
    CardMainPanel::inEquipSate = true;
    ShowPanel(PanelName::ScienceTechnologyPanel);
    MDebug::LogError("装备卡牌");
}

void CardListPanel::BtnOfUpgrade() {
    const Shared<CardData> card = CardToUse();
    if (!card) return;
    auto followCard = Weak(this, [this, card] { ShowBag(Store()->CardList.IndexOf(card)); });
    const PanelName growth = CardViews::PrepareGrowth(card, followCard);
    ShowPanel(growth);
    if (growth == PanelName::CardLevelUpPanel) MDebug::LogError("升级卡牌");
}

void CardListPanel::TestAddCard() {
    constexpr int kCount = 5, kLastId = 3020;
    CardViews::GiveTestCards(kCount, kLastId, CardDataManager::kTopStars);
    ShowBag(currentSelectPos);
}

// ---- the sale of one card

void CardSellWindowManager::ShowSellCardInfo() {
    cardImage->Show(card);
    cardNum->text = "1";
    cardPrice->text = NumberText(card ? Store()->getCardSellPrice(card) : 0);
}

void CardSellWindowManager::ClickBtnSureSell() {
    HidePanelSelf();
    if (!Store()->CardList.Contains(card)) return UIGameManager::CreatTips("Please choose a card first!");
    UIManagerBase::Instances->DeletePanel(PanelName::CardInfoPanel);
    Store()->SellCard(card);
    ShowPanel(PanelName::ScienceTechnologyPanel);
    UIGameManager::CreatTips("Selling cards successfully");
}
