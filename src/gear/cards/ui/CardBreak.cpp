/*
 * Runs the break-through panel, the window that shows its result, and the remould window. In the
 * panel, clicks on the grid and on the chosen copies change one selection, from which Draw
 * rebuilds the display; the break button hands it to CardDataManager::BuyBreak, and the result
 * opens after a short delay. The remould window pays first, lights the rolled rows, and shows the
 * new values when the flash ends.
 */
#include "gear/cards/ui/CardBreak.h"

#include "engine/core/Ceremony.h"
#include "equipment/GearRules.h"
#include "heroes/rows/SkillData.h"
#include "items/ItemsManager.h"
#include "items/ui/CellGrid.h"
#include "items/ui/Cost.h"
#include "items/ui/EquipmentAttributeItem.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"

FIELDS(CardBreak, PanelBase) {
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

// Empty until a break-through has given the card its skill.
std::string SkillText(const Shared<CardData>& card) {
    return card->cardSkill ? card->cardSkill->Describe : "";
}

}  // namespace

// ---- the break-through

void CardBreak::_Awake() {
    cardPackage->Bind<CardData>(
        [this](Ref<Object> cell, const Shared<CardData>& copy) {
            cell->Get<CardGameObject>()->Show(copy);
            // A cell may come without a card, which must not be looked up in the selection.
            cell->Get<CardGameObject>()->ShowTick(false, copy && chosen_.Contains(copy));
        },
        [this](const Shared<CardData>& copy) { BtnOfSelectCard(copy); });
    cardPackage->pressedBlank = [] { UIGameManager::CreatTips("Please choose the right card!"); };
}

void CardBreak::_OnEnable() {
    chosen_.clear();
    cardPackage->ToTop();
}

void CardBreak::Draw() {
    const Rows<CardData> copies = CardDataManager::Instance()->GetFiveQualityCard(card);
    // Drops copies that have left the bag since they were chosen, because BuyBreak refuses the
    // whole selection if a single one is no longer offered.
    std::erase_if(chosen_, [&](const Shared<CardData>& copy) { return !copies.Contains(copy); });
    const int held = ItemsManager::GetItems(AllItems::Plasma);
    consumeMaterial->text = "Consume " + NumberText(kPlasma) + "/" + NumberText(held);
    Cost::Tint(consumeMaterial, held >= kPlasma);
    mainCard->Show(card);
    for (int i = 0; i < consumeCard.Count(); i++)
        consumeCard[i]->Show(chosen_.HasIndex(i) ? chosen_[i] : nullptr);
    // Goes by the number of copies alone; whether the plasma suffices is decided in BuyBreak.
    breakButtonMask->SetOn(chosen_.Count() < kCopies);
    cardPackage->Show(copies);
}

void CardBreak::BtnOfSelectCard(const Shared<CardData>& copy) {
    // With a full selection a further copy is turned away, but a chosen one can still be clicked
    // off.
    if (!chosen_.Contains(copy) && chosen_.Count() == kCopies)
        return UIGameManager::CreatTips("Please click the card breakthrough button!");
    GearRules::Toggle(chosen_, copy);
    Draw();
}

void CardBreak::BtnOfCancelSelectCard(int i) {
    if (!chosen_.HasIndex(i)) return;
    // Later copies move up: removing the second of four leaves the former third in its place, and
    // Draw refills the row by index.
    chosen_.RemoveAt(i);
    Draw();
}

void CardBreak::BtnOfBreakCard() {
    // On success the card is changed and saved at once, and chosen_ comes back empty; the delay
    // below only concerns the display.
    if (!card || !CardDataManager::Instance()->BuyBreak(card, chosen_)) return;
    for (const auto& attribute : card->Attribute) MDebug::LogError("新的Value", attribute->Value);
    onBreakOver();
    Ceremony::Begin(Owner());
    DelayAction(kResultDelay, [this] {
        Ceremony::End(Owner());
        // The card is handed over before the panel opens, since the window's Draw uses it without
        // a null test.
        CardBreakOverPanel_Window::OnShow(card);
        HidePanelSelf();
        ShowPanel(PanelName::CardBreakOverPanel_Window);
        UIGameManager::ShowPower(nullptr);
    });
}

void CardBreakOverPanel_Window::Draw() {
    cardIcon->Show(card);
    cardName->text = card->name;
    cardAttribute->Show(card);
    cardSkill->text = "Card skill:" + SkillText(card);
}

// ---- the remould

void CardRemould_Window::_OnEnable() {
    // Clears what an earlier flash may have left, as a flag still set would keep Draw from showing
    // the attributes.
    flashes_ = false;
    for (const auto& row : cardAttribute->rows)
        for (const auto& mark : {row->whiteLight, row->swapSign}) mark->SetOn(false);
}

void CardRemould_Window::Draw() {
    cardIcon->Show(card);
    cardSkill->text = SkillText(card);
    price->Show(AllItems::Diamond, kDiamonds);
    // During the flash the card already holds its new values, so the rows are left alone to keep
    // the old ones on screen.
    if (!flashes_) cardAttribute->Show(card);
}

void CardRemould_Window::BtnOfChange() {
    if (!CardDataManager::Instance()->BuyRemould(card)) return;
    flashes_ = true;
    // The card's own rows stay unlit because a remould doesn't change them.
    for (int i = CardNature::kOwnRows; i < cardAttribute->rows.Count(); i++)
        cardAttribute->rows[i]->whiteLight->SetOn(true);
    DelayAction(kRemouldFlash, [this] { EndFlash(); });
}

void CardRemould_Window::EndFlash() {
    // Must come before Draw, which would otherwise skip the attributes and leave the old values
    // standing.
    flashes_ = false;
    for (const auto& row : cardAttribute->rows) {
        row->whiteLight->SetOn(false);
        row->swapSign->SetOn(true);
    }
    Draw();
    UIGameManager::ShowPower(nullptr);
}
