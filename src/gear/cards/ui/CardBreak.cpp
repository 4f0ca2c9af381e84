#include "gear/cards/ui/CardBreak.h"

#include "heroes/rows/SkillData.h"
#include "items/ItemsManager.h"
#include "items/ui/CellGrid.h"
#include "items/ui/Cost.h"
#include "items/ui/EquipmentAttributeItem.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"

FIELDS(CardBreak, BasePanel<CardBreak>) {
    FIELD(consumeCard);
    FIELD(mainCard);
    FIELD(cardPackage);
    FIELD(breakButtonMask);
    FIELD(consumeMaterial);
    OPERATION(BtnOfCancelSelectCard);
    OPERATION(BtnOfBreakCard);
}
FIELDS(CardBreakOverPanel_Window, BasePanel<CardBreakOverPanel_Window>) {
    FIELD(cardIcon);
    FIELD(cardAttribute);
    FIELD(cardName);
    FIELD(cardSkill);
    OPERATION(BtnOfExit);
}
FIELDS(CardRemould_Window, BasePanel<CardRemould_Window>) {
    FIELD(cardIcon);
    FIELD(cardAttribute);
    FIELD(cardSkill);
    FIELD(price);
    OPERATION(BtnOfChange);
    OPERATION(BtnOfExit);
}

namespace {

constexpr float kResultDelay = 0.1f, kRemouldFlash = 0.5f;  // seconds

void Pay(AllItems item, int count, Callback<> paid) {
    ItemsManager::UseItem(item, count, paid, {}, LPayReason::购买物品, 0, 1, true);
}

std::string SkillText(const Shared<CardData>& card) {
    return card->cardSkill ? card->cardSkill->Describe : "";
}

}  // namespace

// ---- the break-through

void CardBreak::OnShow(Shared<CardData> _card, Callback<> _onBreakOver) {
    card = _card;
    onBreakOver = _onBreakOver;
}

void CardBreak::InitCardGrid() {
    cardPackage->fill = [this](Ref<Object> cell, int id) {
        const Shared<CardData> copy = packageCardData.HasIndex(id) ? packageCardData[id] : nullptr;
        cell->Get<CardGameObject>()->Show(copy);
        cell->Get<CardGameObject>()->ShowTick(false, consumeCardPos.Contains(id));
    };
    cardPackage->pressed = cardPackage->pressedBlank = [this](int id) { BtnOfSelectCard(id); };
}

void CardBreak::_OnEnable() {
    RefreshData();
    CreatCardGrid();
    RefreshUI();
    ItemsManager::onAddItems.Add(this, &CardBreak::ShowPlasma);
}

void CardBreak::_OnDisable() { ItemsManager::onAddItems.Remove(this, &CardBreak::ShowPlasma); }

void CardBreak::RefreshData() {
    packageCardData = CardDataManager::Instance()->GetFiveQualityCard(card);
    consumeCardPos.clear();
}

void CardBreak::CreatCardGrid() { cardPackage->ShowFromTop(packageCardData.Count()); }

Rows<CardData> CardBreak::consumeCardData() const {
    return CardViews::CardsAt(packageCardData, consumeCardPos);
}

void CardBreak::RefreshUI() {
    ShowPlasma();
    mainCard->Show(card);
    RefreshBreakUI();
}

void CardBreak::ShowPlasma() {
    const int held = ItemsManager::GetItems(AllItems::Plasma);
    consumeMaterial->text = "Consume " + NumberText(kPlasma) + "/" + NumberText(held);
    Cost::Tint(consumeMaterial, held >= kPlasma);
}

void CardBreak::RefreshBreakUI() {
    for (int i = 0; i < consumeCard.Count(); i++)
        consumeCard[i]->Show(consumeCardPos.HasIndex(i) ? packageCardData[consumeCardPos[i]] : nullptr);
    breakButtonMask->SetOn(consumeCardPos.Count() < kCopies);
    cardPackage->Refresh();
}

void CardBreak::BtnOfSelectCard(int id) {
    if (!packageCardData.HasIndex(id)) return UIGameManager::CreatTips("Please choose the right card!");
    if (consumeCardPos.Contains(id))
        consumeCardPos.Remove(id);
    else if (consumeCardPos.Count() < kCopies)
        consumeCardPos.push_back(id);
    else
        return UIGameManager::CreatTips("Please click the card breakthrough button!");
    RefreshBreakUI();
}

void CardBreak::BtnOfCancelSelectCard(int i) {
    if (!consumeCardPos.HasIndex(i)) return;
    consumeCardPos.RemoveAt(i);
    RefreshBreakUI();
}

void CardBreak::BtnOfBreakCard() {
    if (consumeCardPos.Count() == kCopies) Pay(AllItems::Plasma, kPlasma, [this] { BreakThrough(); });
}

void CardBreak::BreakThrough() {
    Rows<CardData> copies = consumeCardData();
    consumeCardPos.clear();  // a second press finds nothing chosen
    CardDataManager::Instance()->CardBreak(card, copies);
    for (const auto& attribute : card->Attribute) MDebug::LogError("新的Value", attribute->Value);
    onBreakOver();
    DelayAction(kResultDelay, [this] {
        CardBreakOverPanel_Window::OnShow(card);
        HidePanelSelf();
        ShowPanel(PanelName::CardBreakOverPanel_Window);
        UIGameManager::ShowPower(nullptr);
    });
}

void CardBreakOverPanel_Window::RefreshUI() {
    cardIcon->Show(card);
    cardName->text = card->name;
    cardAttribute->Show(card);
    cardSkill->text = "Card skill:" + SkillText(card);
}

// ---- the remould

void CardRemould_Window::OnShow(Shared<CardData> _card, Callback<> _onChangeOver) {
    card = _card;
    onChangeOver = _onChangeOver;
}

void CardRemould_Window::InitUI() {
    cardIcon->Show(card);
    cardSkill->text = SkillText(card);
    price->Show(AllItems::Diamond, kDiamonds);
    RefreshUI();
    for (int i = CardNature::kOwnRows; i < cardAttribute->rows.Count(); i++)
        cardAttribute->rows[i]->swapSign->SetOn(false);
}

void CardRemould_Window::RefreshUI() {
    cardAttribute->Show(card);
    for (const auto& row : cardAttribute->rows) {
        row->whiteLight->SetOn(false);
        row->swapSign->SetOn(true);
    }
}

void CardRemould_Window::BtnOfChange() {
    Pay(AllItems::Diamond, kDiamonds, [this] { Remould(); });
}

void CardRemould_Window::Remould() {
    CardDataManager::Instance()->ChangeCardAttribute(card);
    for (int i = CardNature::kOwnRows; i < cardAttribute->rows.Count(); i++)
        cardAttribute->rows[i]->whiteLight->SetOn(true);
    DelayAction(kRemouldFlash, [this] {
        RefreshUI();
        UIGameManager::ShowPower(nullptr);
    });
}
