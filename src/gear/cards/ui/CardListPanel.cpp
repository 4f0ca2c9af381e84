/*
 * Lists the cards of the bag, details the selected one, and sells, equips or grows cards from
 * there. A press always selects; while readySell is set it also ticks or unticks the card for
 * sale. Draw first repairs the selection and the ticks against the current bag, then paints cells,
 * buttons and details from them, so the handlers change the state and redraw. Equipping leaves the
 * chosen card in a static and passes control to the main panel, which decides on the slot.
 */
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

void CardListPanel::CreatCardUI() {
    auto select = [this](const Shared<CardData>& card) { BtnOfSelectCard(card); };
    cardObjectList->Bind<CardData>(
        [this](Ref<Object> cell, const Shared<CardData>& card) {
            DrawCell(*cell->Get<CardGameObject>(), card);
        },
        select);
    // A press beside the cells selects null, which the next draw turns into the first card of the
    // bag.
    cardObjectList->pressedBlank = [select] { select(nullptr); };
}

void CardListPanel::_OnEnable() {
    testButton->SetOn(UIGameManager::AllowTestButton);
    Reveal();
}

// Only the flag is reset; the ticks go with the next draw, which drops them all outside a sale.
void CardListPanel::_OnDisable() { readySell = false; }

void CardListPanel::Reveal() {
    Draw();
    // Without a selection the search gives a negative index, so the list scrolls to its start.
    cardObjectList->Reveal(std::max(0, CardDataManager::Instance()->CardList.IndexOf(selected_)));
}

// ---- drawing

void CardListPanel::Draw() {
    const Rows<CardData>& bag = CardDataManager::Instance()->CardList;
    // A selected card may have been sold or put in a slot since the last draw. The first card then
    // takes over, or none if the bag is empty.
    if (!bag.Contains(selected_)) selected_ = bag.empty() ? nullptr : bag.front();
    // This runs before the cells and the total are drawn, so neither can count a card that has
    // left the bag.
    std::erase_if(ticked_, [&](const Shared<CardData>& card) { return !readySell || !bag.Contains(card); });
    cardObjectList->Show(bag);
    UpdateSellButton();
    RefreshSeselectCardIfo(selected_);
}

void CardListPanel::DrawCell(CardGameObject& cell, const Shared<CardData>& card) {
    cell.Show(card, defaultCradImage);
    cell.ShowTick(readySell && card, card && ticked_.Contains(card));
    // ShowTick has just set the same box to the tick, so this has to come after it. During a sale
    // the box marks ticked cards, otherwise the selected one.
    if (!readySell) cell.selectBox->SetOn(card && card == selected_);
}

void CardListPanel::UpdateSellButton() {
    const int count = CardDataManager::Instance()->CardList.Count();
    quicklySellButton->SetOn(!readySell);
    sureSellButton->SetOn(readySell);
    cancelSellButton->SetOn(readySell);
    cardCount->text = readySell ? "Chosen: " + NumberText(ticked_.Count()) : "Cards: " + NumberText(count);
    int gold = 0;
    // Sums the price of each ticked card; with no ticks the total is 0 and the sell button looks
    // idle.
    for (const auto& card : ticked_) gold += CardDataManager::Instance()->getCardSellPrice(card);
    sellPrice->text = NumberText(gold);
    IdleLook::Set(sureSellButton, ticked_.empty());
    for (Ref<Object> button : useButtons) IdleLook::Set(button, readySell);
}

void CardListPanel::RefreshSeselectCardIfo(const Shared<CardData>& card) {
    beSelectCardImage->Show(card, defaultCradImage);
    beSelectCardName->text = card ? card->name : "";
    beSelectCardAttribute->Show(card);
    CardViews::ShowSkill(cardSkillText, card);
    // The null test comes first because the later ones read the card's quality.
    levelUpButtonText->text = !card                                         ? "upgrade"
                              : card->Quality == CardDataManager::kTopStars ? "Breakthrough"
                              : card->Quality == CardDataManager::kFlash    ? "属性重置"
                                                                            : "Upgrade";
}

void CardListPanel::BtnOfSelectCard(const Shared<CardData>& card) {
    selected_ = card;
    // Toggling is skipped for null, so a press on blank space leaves the ticks alone.
    if (readySell && card) GearRules::Toggle(ticked_, card);
    Draw();
}

// ---- selling

void CardListPanel::BtnOfQuicklySell() {
    if (CardDataManager::Instance()->CardList.empty())
        return UIGameManager::CreatTips("There are currently no cards available for sale!");
    readySell = true;
    Draw();
}

void CardListPanel::BtnOfSureSell() {
    MDebug::LogError("确认出售");
    // The sale has to come before the cancel, whose redraw empties ticked_.
    CardViews::Sell(ticked_);
    BtnOfCancelSell();
}

void CardListPanel::BtnOfCancelSell() {
    MDebug::LogError("取消出售");
    readySell = false;
    Draw();
}

// ---- equipping and growing

Shared<CardData> CardListPanel::CardToUse() const {
    // While cards are being ticked for sale, none may be equipped or grown, even though one is
    // still selected.
    const Shared<CardData> card = readySell ? nullptr : selected_;
    if (!card) UIGameManager::CreatTips(readySell ? "Sale!" : "Please choose a card first!");
    return card;
}

void CardListPanel::BtnOfEquip() {
    const Shared<CardData> card = CardToUse();
    if (!card) return;
    // With slotToFill set, the card is meant for an empty slot, so a second card of that name can
    // be refused at once. Without it the slot is still unknown, and the card might replace its
    // namesake, so CardMainPanel checks later.
    if (CardMainPanel::slotToFill != CardMainPanel::kNone && CardMainPanel::HaveSameCard(card->name))
        return UIGameManager::CreatTips("Already have the same type of card, can't be equipped!");
    // Both statics are set before the panel is shown, because CardMainPanel reads them as it
    // opens.
    beSelectCardToEquip = card;
    CardMainPanel::inEquipSate = true;
    ShowPanel(PanelName::ScienceTechnologyPanel);
    MDebug::LogError("装备卡牌");
}

void CardListPanel::BtnOfUpgrade() {
    const Shared<CardData> card = CardToUse();
    if (!card) return;
    // The callback matters only for a breakthrough; OpenGrowth ignores it for the other two kinds
    // of growth.
    CardViews::OpenGrowth(*this, card, Weak(this, [this] { Reveal(); }));
}

void CardListPanel::TestAddCard() {
    constexpr int kCount = 5, kLastId = 3020;
    CardViews::GiveTestCards(kCount, kLastId, CardDataManager::kTopStars);
}

// ---- the sale of one card

void CardSellWindowManager::ShowSellCardInfo() {
    cardImage->Show(card);
    cardNum->text = "1";
    cardPrice->text = NumberText(card ? CardDataManager::Instance()->getCardSellPrice(card) : 0);
}

void CardSellWindowManager::ClickBtnSureSell() {
    HidePanelSelf();
    // The card is kept in a static from before the window opened, so it is looked up in the bag
    // again before it is sold.
    if (!CardDataManager::Instance()->CardList.Contains(card))
        return UIGameManager::CreatTips("Please choose a card first!");
    UIManagerBase::Instances->DeletePanel(PanelName::CardInfoPanel);
    CardDataManager::Instance()->SellCard(card);
    ShowPanel(PanelName::ScienceTechnologyPanel);
    UIGameManager::CreatTips("Selling cards successfully");
}
