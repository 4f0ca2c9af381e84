#include "gear/cards/ui/CardLevelUpmanager.h"

#include "events/AchievementDataManager.h"
#include "items/ItemsManager.h"
#include "items/ui/CellGrid.h"
#include "items/ui/Cost.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/ui/TipsWindow.h"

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

Ref<CardDataManager> Store() { return CardDataManager::Instance(); }
Rows<CardData>& Materials() { return Store()->CardQualityUpList; }
int Price() { return Store()->getQualityUpPrice(CardLevelUpmanager::card); }
int Gold() { return ItemsManager::GetItems(AllItems::Gold); }

}  // namespace

void CardLevelUpmanager::_Awake() {
    CreatChoiveCardList();
    cardMateaiList->fill = [this](Ref<Object> cell, int place) { FindCardMaterial(cell, place); };
    cardMateaiList->pressed = [this](int place) {
        ChoiceLevelUpCard(!Materials().Contains(cardMateaiDataList[place]), cardMateaiDataList[place]);
    };
}

void CardLevelUpmanager::CreatChoiveCardList() {
    constexpr int kSlots = CardDataManager::kMaterialSlots;
    CreatBackpackCell(
        levelCardItem, levelUpCardParents, 0, kSlots, kSlots,
        [this](Ref<Object> cell) { FindLevelCard(cell); }, "Slot");
}

void CardLevelUpmanager::FindLevelCard(Ref<Object> cardGo) {
    cardGo->Get<Button>()->onClick.Add(this, [this, slot = levelCardUIList.Count()] {
        if (Materials()[slot]) ChoiceLevelUpCard(false, Materials()[slot]);
    });
    levelCardUIList.push_back(cardGo->Get<_CardData>());
}

void CardLevelUpmanager::_OnEnable() {
    CardLevelUpDataManager();
    ShowLevelCard();
    ItemsManager::onAddItems.Add(this, &CardLevelUpmanager::ItemsManager_onAddItems);
}

void CardLevelUpmanager::_OnDisable() {
    Store()->setQualityUpListEmpty();
    ItemsManager::onAddItems.Remove(this, &CardLevelUpmanager::ItemsManager_onAddItems);
}

// ---- drawing

void CardLevelUpmanager::CardLevelUpDataManager() {
    cardMateaiDataList = Store()->ScreenCardList(card);
    UpDateCardMaterialData();
    UpDataLevelCardList();
}

void CardLevelUpmanager::UpDateCardMaterialData() { cardMateaiList->ShowFromTop(cardMateaiDataList.Count()); }

void CardLevelUpmanager::FindCardMaterial(Ref<Object> cardGo, int place) {
    _CardData& cell = *cardGo->Get<_CardData>();
    const Shared<CardData> material =
        cardMateaiDataList.HasIndex(place) ? cardMateaiDataList[place] : nullptr;
    cell.Show(material);
    cell.ShowTick(false, material && Materials().Contains(material));
}

void CardLevelUpmanager::ShowLevelCard() {
    cardLevelShow->Show(card);
    auto next = MakeShared<CardData>(*card);
    next->Quality = std::min(card->Quality + 1, CardDataManager::kTopStars);
    nextLevelShow->Show(next);
    cardLevelUpPrice->text = NumberText(Price());
    ItemsManager_onAddItems();
}

void CardLevelUpmanager::UpDataLevelCardList() {
    for (int slot = 0; slot < levelCardUIList.Count(); slot++) levelCardUIList[slot]->Show(Materials()[slot]);
    SetLevelUpActive();
}

void CardLevelUpmanager::ItemsManager_onAddItems() {
    Cost::Tint(cardLevelUpPrice, Price() < Gold(), Color::White);
    SetLevelUpActive();
}

void CardLevelUpmanager::SetLevelUpActive() {
    NotGetLevelUpBtn->SetOn(Store()->HasEmpty() || Gold() < Price());
}

// ---- choosing

void CardLevelUpmanager::ChoiceLevelUpCard(bool isOn, Shared<CardData> cardData) {
    if (isOn == Materials().Contains(cardData)) return;
    const int slot = Materials().IndexOf(isOn ? nullptr : cardData);
    if (slot < 0) return;
    Materials()[slot] = isOn ? cardData : nullptr;
    cardMateaiList->Refresh();
    UpDataLevelCardList();
}

void CardLevelUpmanager::ClickBtnAutomaticChoice() {
    if (cardMateaiDataList.Count() < CardDataManager::kMaterialSlots)
        return UIGameManager::CreatTips("Insufficient upgrade materials, please get enough materials first");
    for (int place = 0; place < CardDataManager::kMaterialSlots; place++)
        ChoiceLevelUpCard(true, cardMateaiDataList[place]);
}

// ---- raising

void CardLevelUpmanager::ClickLevelUpBtn() {
    if (Store()->HasEmpty()) return UIGameManager::CreatTips("No upgrade materials selected yet");
    if (Gold() < Price())
        return TipsWindow::Instance()->CreatPopWindow(
            "Insufficient coins, do you want to buy?",
            Weak(this, [this] { ShowPanel(PanelName::ChargePanel_Window); }), {}, false);
    if (card->Quality >= CardDataManager::kTopStars) {
        MDebug::Log(kAtTheTop);
        return UIGameManager::CreatTips("The card reaches the maximum star rating!");
    }
    ItemsManager::UseItem(
        AllItems::Gold, Price(), [this] { LevelUp(); }, {}, LPayReason::升级物品, AllItems::卡片升级,
        card->Quality, true);
}

void CardLevelUpmanager::LevelUp() {
    Store()->CardQualityUp(card);
    ShowLevelCard();
    CardLevelUpDataManager();
    ShowCradResult();
    UIGameManager::ShowPower(nullptr);
}

void CardLevelUpmanager::ShowCradResult() {
    LevelUpResultWindowManager::OnShow(card);
    ShowPanel(PanelName::LevelUpResult_Window);
}

// ---- the result

void LevelUpResultWindowManager::_OnEnable() {
    constexpr int kCardGrowth = 4;  // its step of the hero's journey
    AchievementDataManager::Instance()->FinishIntensify(kCardGrowth);
    ShowLeveledCard();
    ShowCardNature();
}

void LevelUpResultWindowManager::ShowLeveledCard() {
    leveledShowCard->Show(card);
    leveledShowCardName->text = card->name;
}

void LevelUpResultWindowManager::ShowCardNature() {
    MDebug::Log("升级后卡片属性的列表长度", card->Attribute.Count());
    leveledShowCardNature->Show(card);
}

void LevelUpResultWindowManager::ClickBtnSure() {
    HidePanelSelf();
    if (card->Quality >= CardDataManager::kTopStars)
        UIGameManager::Instance()->Return();
    else
        ShowPanel(PanelName::CardLevelUpPanel);
}

void MakeSureLevelUpManager::ClickBtnSure() { MDebug::Log(kAtTheTop); }
