/*
 * Raises a card by one star in exchange for gold and material cards, then shows the result. The
 * choice lives in the store's CardQualityUpList, where null marks a free slot; presses in the
 * list, presses on a slot and the automatic choice all change it through ChoiceLevelUpCard, which
 * redraws. ClickLevelUpBtn checks the choice, the gold and the stars before it buys, then hands
 * the card to the result window. That window leads back here until the card has its top stars.
 */
#include "gear/cards/ui/CardLevelUpmanager.h"

#include "items/ItemsManager.h"
#include "items/Shortage.h"
#include "items/TopUp.h"
#include "items/ui/CellGrid.h"
#include "items/ui/Cost.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/base/Say.h"

FIELDS(CardLevelUpmanager, BasePanel<CardLevelUpmanager>) {
    FIELD(cardLevelShow);
    FIELD(nextLevelShow);
    FIELD(cardMateaiList);
    FIELD(levelCardItem);
    FIELD(levelUpCardParents);
    FIELD(NotGetLevelUpBtn);
    FIELD(cardLevelUpPrice);
    OPERATION(ClickBtnAutomaticChoice);
    OPERATION(ClickLevelUpBtn);
}
FIELDS(LevelUpResultWindowManager, BasePanel<LevelUpResultWindowManager>) {
    FIELD(leveledShowCard);
    FIELD(leveledShowCardName);
    FIELD(leveledShowCardNature);
    OPERATION(ClickBtnSure);
}
FIELDS(MakeSureLevelUpManager, BasePanel<MakeSureLevelUpManager>) { OPERATION(ClickBtnSure); }

namespace {

constexpr const char* kAtTheTop = "卡牌等级达到最大值";

Rows<CardData>& Materials() { return CardDataManager::Instance()->CardQualityUpList; }
int Price() { return CardDataManager::Instance()->getQualityUpPrice(CardLevelUpmanager::card); }
int Gold() { return ItemsManager::GetItems(AllItems::Gold); }

}  // namespace

void CardLevelUpmanager::_Awake() {
    CreatChoiveCardList();
    cardMateaiList->Bind<CardData>(
        [](Ref<Object> cell, const Shared<CardData>& material) {
            cell->Get<_CardData>()->Show(material);
            cell->Get<_CardData>()->ShowTick(false, material && Materials().Contains(material));
        },
        [this](const Shared<CardData>& material) {
            // A press toggles: a card that is not yet a material is added, one that is already
            // chosen is taken out again.
            ChoiceLevelUpCard(!Materials().Contains(material), material);
        });
}

void CardLevelUpmanager::CreatChoiveCardList() {
    constexpr int kSlots = CardDataManager::kMaterialSlots;
    CreatBackpackCell(
        levelCardItem, levelUpCardParents, 0, kSlots, kSlots,
        [this](Ref<Object> cell) { FindLevelCard(cell); }, "Slot");
}

void CardLevelUpmanager::FindLevelCard(Ref<Object> cardGo) {
    // The slot number is the count before this cell is appended, so the first cell gets 0.
    // Appending first would shift each button to its neighbour's material.
    cardGo->Get<Button>()->onClick.Add(this, [this, slot = levelCardUIList.Count()] {
        if (Materials()[slot]) ChoiceLevelUpCard(false, Materials()[slot]);
    });
    levelCardUIList.push_back(cardGo->Get<_CardData>());
}

void CardLevelUpmanager::_OnEnable() {
    // The list belongs to the store and outlives the panel, so it is emptied on opening as well as
    // on closing; otherwise an old choice could count for another card.
    CardDataManager::Instance()->setQualityUpListEmpty();
    cardMateaiList->ToTop();
}

void CardLevelUpmanager::_OnDisable() { CardDataManager::Instance()->setQualityUpListEmpty(); }

// ---- drawing

void CardLevelUpmanager::Draw() {
    ShowLevelCard();
    cardMateaiList->Show(CardDataManager::Instance()->ScreenCardList(card));
    // Slot and material share an index, which is why a removed material leaves a null instead of
    // moving the others up.
    for (int slot = 0; slot < levelCardUIList.Count(); slot++) levelCardUIList[slot]->Show(Materials()[slot]);
    NotGetLevelUpBtn->SetOn(CardDataManager::Instance()->HasEmpty() || Gold() < Price());
}

void CardLevelUpmanager::ShowLevelCard() {
    cardLevelShow->Show(card);
    // A copy carries the raised star count for the preview, so the player's own card stays as it
    // is. At kTopStars the preview shows the same stars as the card.
    auto next = MakeShared<CardData>(*card);
    next->Quality = std::min(card->Quality + 1, CardDataManager::kTopStars);
    nextLevelShow->Show(next);
    cardLevelUpPrice->text = NumberText(Price());
    Cost::Tint(cardLevelUpPrice, Price() <= Gold(), Color::White);
}

// ---- choosing

void CardLevelUpmanager::ChoiceLevelUpCard(bool isOn, Shared<CardData> cardData) {
    // Nothing to do when the card is already in the wanted state, which also keeps one card from
    // filling two slots.
    if (isOn == Materials().Contains(cardData)) return;
    // Adding searches for a free slot, that is a null; removing searches for the card itself. A
    // negative result when adding means that all slots are taken.
    const int slot = Materials().IndexOf(isOn ? nullptr : cardData);
    if (slot < 0) return;
    Materials()[slot] = isOn ? cardData : nullptr;
    Draw();
}

void CardLevelUpmanager::ClickBtnAutomaticChoice() {
    const Rows<CardData> candidates = CardDataManager::Instance()->ScreenCardList(card);
    if (candidates.Count() < CardDataManager::kMaterialSlots)
        return UIGameManager::CreatTips("Insufficient upgrade materials, please get enough materials first");
    // Cards chosen by hand stay. With five slots and only the seventh candidate chosen, places 0
    // to 3 fill the free slots and place 4 finds none left.
    for (int place = 0; place < CardDataManager::kMaterialSlots; place++)
        ChoiceLevelUpCard(true, candidates[place]);
}

// ---- raising

void CardLevelUpmanager::ClickLevelUpBtn() {
    if (CardDataManager::Instance()->HasEmpty())
        return UIGameManager::CreatTips("No upgrade materials selected yet");
    if (Gold() < Price()) return OfferMore(AllItems::Gold, Price());
    if (card->Quality >= CardDataManager::kTopStars) {
        MDebug::Log(kAtTheTop);
        return UIGameManager::CreatTips("The card reaches the maximum star rating!");
    }
    if (!CardDataManager::Instance()->BuyQualityUp(card)) return;
    // The result window reads its static card when it draws, so the card is set before the panel
    // is shown.
    LevelUpResultWindowManager::OnShow(card);
    ShowPanel(PanelName::LevelUpResult_Window);
    UIGameManager::ShowPower(nullptr);
}

// ---- the result

void LevelUpResultWindowManager::Draw() {
    leveledShowCard->Show(card);
    leveledShowCardName->text = card->name;
    MDebug::Log("升级后卡片属性的列表长度", card->Attribute.Count());
    leveledShowCardNature->Show(card);
}

void LevelUpResultWindowManager::ClickBtnSure() {
    HidePanelSelf();
    // Below the top the level-up panel opens again for the same card, whose static there is
    // unchanged. At the top there is no further star to buy here.
    if (card->Quality >= CardDataManager::kTopStars)
        UIGameManager::Instance()->Return();
    else
        ShowPanel(PanelName::CardLevelUpPanel);
}

void MakeSureLevelUpManager::ClickBtnSure() { MDebug::Log(kAtTheTop); }
