/*
 * Shows the slots' cards and the bag on two tabs, and lets cards of the bag be marked and sold.
 * _Awake builds the slot cells and binds the bag's grid once; _OnEnable then starts on the first
 * tab with selling switched off. Slots and bag are read from CardDataManager when they are drawn.
 * A press on a bag cell depends on `selling`: it marks the card in wantSellList or opens
 * CardInfoPanel, which takes its card from a static set just before. `IsIn` marks a change of tabs
 * that the screen makes itself.
 */
#include "gear/cards/ui/ScienceTechnologyManager.h"

#include "gear/cards/ui/CardMainPanel.h"
#include "items/ui/CellGrid.h"
#include "items/ui/SaleButton.h"
#include "shell/AudioManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/ui/UIManagerBase.h"

FIELDS(ScienceTechnologyManager, BasePanel<ScienceTechnologyManager>) {
    FIELD(cardsI);
    FIELD(parentOfcardsI);
    FIELD(parentsOfbackCardItem);
    FIELD(havedCardNum);
    FIELD(cardItemPanel);
    FIELD(cardBackPanel);
    FIELD(fristTog);
    FIELD(secondToggle);
    FIELD(jianTouImgs);
    FIELD(btnCancelEquipment);
    FIELD(btnCheckCard);
    FIELD(sellSelectButton);
    FIELD(sureButton);
    FIELD(cancelButton);
    FIELD(testButtons);
    FIELD(ScaleDelayTime);
    OPERATION(CloseThis);
    OPERATION(GoToCardInfoPanel);
    OPERATION(CancelEquipmentCard);
    OPERATION(BtnOfOneKeySell);
    OPERATION(BtnOfSureSell);
    OPERATION(BtnOfCanel);
    OPERATION(ClickAddCard);
    OPERATION(CreatMyCrad);
}
FIELDS(CardInfoPanel, BasePanel<CardInfoPanel>) {
    FIELD(cardImage);
    FIELD(cardNature);
    FIELD(cardName);
    FIELD(cardSkillText);
}

static constexpr int kMostForSale = 100, kLastTestId = 3014;

static Ref<CardDataManager> cardManager() { return CardDataManager::Instance(); }

void ScienceTechnologyManager::Open() {
    constexpr PanelName kHost = PanelName::ScienceTechnologyPanel;
    Ref<UIManagerBase> panels = UIManagerBase::Instances;
    // The screen hangs below the host panel, so without that panel there is nothing to open.
    if (!panels->OpenPanel(kHost, true, true)) return;
    // While Self is set the existing screen is switched on again; otherwise the template is copied
    // below the host.
    Ref<Object> screen =
        Self ? &Self->Owner() : Assets::Template("CardBureau")->Copy(panels->Find(kHost).Get());
    screen->SetName(EnumText(kHost));
    screen->SetOn(true);
}

void ScienceTechnologyManager::CloseThis() {
    Owner().SetOn(false);
    UIGameManager::SetReturnButton(true);
}

void ScienceTechnologyManager::_Awake() {
    // The handler runs for the tab that goes off as well as for the one that comes on, so it is
    // told which tab it serves.
    for (Ref<Toggle> tab : {fristTog, secondToggle})
        tab->onChange.Add(this, [this, tab](bool) { ChangeCardPanel(tab); });
    CreatCardsInfo(CardDataManager::kSlots);
    CreatCardBackInfo();
}

void ScienceTechnologyManager::CreatCardsInfo(int count) {
    CreatBackpackCell(
        cardsI, parentOfcardsI, 0, count, count, [this](Ref<Object> cell) { FindCardData(cell); }, "Slot");
}

void ScienceTechnologyManager::FindCardData(Ref<Object> cardGo) {
    // `slot` is the count before the push below, thus the index this cell is about to get: 0 for
    // the first, 1 for the second. Pushing first would make each button answer for its neighbour.
    cardGo->Get<Button>()->onClick.Add(this, [this, slot = cardDataList.Count()] { ClickSlot(slot); });
    cardDataList.push_back(cardGo->Get<_CardData>());
}

void ScienceTechnologyManager::CreatCardBackInfo() {
    parentsOfbackCardItem->Bind<CardData>(
        [this](Ref<Object> cell, const Shared<CardData>& card) {
            cell->Get<_CardData>()->Show(card);
            // Empty cells get no box. While selling, a card's tick comes straight from
            // wantSellList, which is why a change of that list has to end in a Refresh.
            cell->Get<_CardData>()->ShowTick(selling && card, card && wantSellList.Contains(card));
        },
        [this](const Shared<CardData>& card) {
            selling ? BtnOfSelectSell(!wantSellList.Contains(card), card) : ShowCard(card);
        });
}

void ScienceTechnologyManager::_OnEnable() {
    // Set before the tab is switched, as the tab's handler uses it up.
    IsIn = true;
    fristTog->SetOn(true);
    jianTouImgs->SetOn(true);
    btnCancelEquipment->SetOn(true);
    // Has to follow the switch to the first tab, whose handler turns this button on through
    // SetOtherGb.
    btnCheckCard->SetOn(false);
    sellSelectButton->SetOn(cardBackPanel->IsOnSelf());
    BtnOfCanel();
    testButtons->SetOn(UIGameManager::AllowTestButton);
    UIManagerBase::Instances->DeletePanel(PanelName::CardInfoPanel);
    UIManagerBase::Instances->DeletePanel(PanelName::CardLevelUpPanel);
}

void ScienceTechnologyManager::_OnDisable() {
    BtnOfCanel();
    // Leaving the second tab chosen gives the next _OnEnable a real change to make: choosing the
    // first tab then runs ChangeCardPanel, which shows the slots and pops them in.
    IsIn = true;
    secondToggle->SetOn(true);
    Owner().SetOn(false);  // it does not come back with the panel below it
}

// ---- drawing

void ScienceTechnologyManager::Draw() {
    const Rows<CardData>& bag = cardManager()->CardList;
    // CardEquipList needs an entry for each slot cell; a null entry is drawn as an empty slot.
    for (int slot = 0; slot < cardDataList.Count(); slot++)
        cardDataList[slot]->Show(cardManager()->CardEquipList[slot]);
    havedCardNum->Find("CardNumText")->Get<Label>()->text = NumberText(bag.Count());
    parentsOfbackCardItem->Show(bag);
}

void ScienceTechnologyManager::ChangeCardPanel(Ref<Toggle> tog) {
    tog->Owner().Child(0)->SetOn(tog->IsChecked());
    // The tab that goes off only loses its highlight. It must return before the next line, or it
    // would use up IsIn and the tab coming on would make a sound.
    if (!tog->IsChecked()) return;
    if (!std::exchange(IsIn, false)) AudioManager::Instance()->PlayButton(AudioName::ButtonPress);
    const bool bag = tog == secondToggle;
    cardItemPanel->SetOn(!bag);
    cardBackPanel->SetOn(bag);
    sellSelectButton->SetOn(bag);
    SetOtherGb(!bag);
    if (!bag) return SetEquCardAnimation();
    // The grid is filled before SetOpenAnimation walks through its cells.
    parentsOfbackCardItem->ShowFromTop(cardManager()->CardList);
    SetOpenAnimation();
}

void ScienceTechnologyManager::SetOtherGb(bool isOpen) {
    btnCheckCard->SetOn(isOpen);
    havedCardNum->SetOn(!isOpen);
}

void ScienceTechnologyManager::SetEquCardAnimation() {
    for (int slot = 0; slot < cardDataList.Count(); slot++) PopIn(&cardDataList[slot]->Owner(), slot);
}

void ScienceTechnologyManager::SetOpenAnimation() {
    const int columns = parentsOfbackCardItem->columns;
    // CellOf gives null past the last row, which ends the loop. The turn counts on across rows:
    // with 4 columns, row 2 and column 1 give 2 * 4 + 1 = 9.
    for (int row = 0; Ref<Object> cells = parentsOfbackCardItem->rows->CellOf(row); row++)
        for (int column = 0; column < columns; column++) PopIn(cells->Child(column), row * columns + column);
}

// Shrinks the cell to a tenth, then lets it grow once its turn comes. With a ScaleDelayTime of
// 0.01, turn 9 waits 0.09 s and has its full size after 0.29 s.
void ScienceTechnologyManager::PopIn(Ref<Object> cell, int turn) {
    constexpr float kSeconds = 0.2f, kFrom = 0.1f;
    // A tween still running from an earlier change of tabs would scale the cell against the new
    // one.
    Tween::KillAll(cell.Get());
    cell->SetLocalScale({kFrom, kFrom, 1});
    Tween::Scale(cell, {1, 1, 1}, kSeconds).SetDelay(static_cast<float>(turn) * ScaleDelayTime);
}

// ---- slots and cards

bool ScienceTechnologyManager::IsHaved() { return !UIGameManager::IsListEmpty(cardManager()->CardEquipList); }

void ScienceTechnologyManager::ClickSlot(int slot) {
    // Kept for GoToCardInfoPanel, which ignores its own argument and reads this.
    equipmentCardPos = slot;
    if (const Shared<CardData> present = cardManager()->CardEquipList[slot]) {
        return ReplaceCardWindowManager::OnShow(present, nullptr, {});
    }
    secondToggle->SetOn(true);
    EquipmentORReplaceCard();
    UIGameManager::ShowPower(nullptr);
}

void ScienceTechnologyManager::EquipmentORReplaceCard() {
    if (IsHaved()) {
        MDebug::Log("不可以装备相同类型的卡片");
        return UIGameManager::CreatTips("Can not be equip the same type of card, please re-select");
    }
    MDebug::Log("全为空必须装备卡片");
    jianTouImgs->SetOn(false);
    btnCancelEquipment->SetOn(false);
}

void ScienceTechnologyManager::CancelEquipmentCard() {
    jianTouImgs->SetOn(false);
    btnCancelEquipment->SetOn(false);
    btnCheckCard->SetOn(true);
}

void ScienceTechnologyManager::GoToCardInfoPanel(int) {
    ShowCard(cardManager()->CardEquipList[equipmentCardPos]);
}

void ScienceTechnologyManager::ShowCard(Shared<CardData> card) {
    // Closing runs _OnDisable, which ends selling and refreshes the grid; `card` is a copy and
    // outlasts that. The static is set before ShowPanel because the panel draws from it.
    CloseThis();
    CardInfoPanel::card = card;
    ShowPanel(PanelName::CardInfoPanel);
}

// ---- selling

void ScienceTechnologyManager::BtnOfOneKeySell() {
    if (cardManager()->CardList.empty())
        return UIGameManager::CreatTips("There are no cards available for sale.");
    // Nothing is sold yet: this starts the marking, and BtnOfSureSell makes the sale.
    ShowSale(true);
}

void ScienceTechnologyManager::BtnOfCanel() { ShowSale(false); }

// Selling starts and ends here. Marks are dropped both ways, and the refresh comes last because
// the cells read `selling` and wantSellList.
void ScienceTechnologyManager::ShowSale(bool on) {
    selling = on;
    wantSellList.clear();
    sureButton->Owner().SetOn(on);
    sureButton->Show({});
    cancelButton->SetOn(on);
    parentsOfbackCardItem->Refresh();
}

void ScienceTechnologyManager::BtnOfSelectSell(bool isOn, Shared<CardData> card) {
    // The limit holds back additions only: with 99 marked one more is taken, with 100 it is
    // refused, and unmarking still works.
    if (isOn && wantSellList.Count() >= kMostForSale) return UIGameManager::CreatTips("Can't select more!");
    // Removing before adding keeps a card from being listed, and priced, twice.
    wantSellList.Remove(card);
    if (isOn) wantSellList.push_back(card);
    sureButton->Show(CardViews::SaleOf(wantSellList));
    parentsOfbackCardItem->Refresh();
}

void ScienceTechnologyManager::BtnOfSureSell() {
    CardViews::Sell(wantSellList);
    // Comes after the sale, since it clears the list that Sell reads.
    ShowSale(false);
}

// ---- developer tools

void ScienceTechnologyManager::ClickAddCard() {
    constexpr int kCount = 5, kQuality = 4;
    CardViews::GiveTestCards(kCount, kLastTestId, kQuality);
}

void ScienceTechnologyManager::CreatMyCrad(int cardCount) {
    // GiveTestCards has its own check, but the clearing comes before it: without this line the bag
    // would be emptied and nothing put in.
    if (!UIGameManager::AllowTestButton) return;
    cardManager()->CardList.clear();
    CardViews::GiveTestCards(cardCount, kLastTestId, 1);
}

// `card` may be null, as GoToCardInfoPanel can be used on an empty slot.
void CardInfoPanel::Draw() {
    cardImage->Show(card);
    cardName->text = card ? card->name : "This slot is empty";
    cardNature->Show(card);
    CardViews::ShowSkill(cardSkillText, card);
}
