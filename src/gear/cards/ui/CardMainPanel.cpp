/*
 * Shows the shared card slots with the sums of their cards, and decides what a press on a slot
 * means. Normally a filled slot opens its card and an empty one opens the list, remembering itself
 * in slotToFill. When the list returns with a chosen card, inEquipSate is set: a remembered slot
 * is filled at once, otherwise the next slot pressed gets the card. An occupied slot is changed
 * only after ReplaceCardWindowManager has asked. The statics carry this state between panels, so
 * each is reset once used.
 */
#include "gear/cards/ui/CardMainPanel.h"

#include "engine/ui/Canvas.h"
#include "gear/cards/ui/CardInfoManager.h"
#include "gear/cards/ui/CardListPanel.h"
#include "heroes/rows/FightAttribute.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/ui/UIManagerBase.h"

FIELDS(CardSumsPanel, PanelBase) {
    FIELD(cardAttck);
    FIELD(cardCritChance);
    FIELD(cardCritDamage);
    FIELD(cardIgnoreDefense);
    FIELD(cardHP);
    FIELD(cardDodge);
    FIELD(cardPhysicsDefense);
    FIELD(cardMagicDefense);
    FIELD(cardColdDown);
    FIELD_OPTIONAL(cardAntiPD);
    FIELD_OPTIONAL(cardAntiMD);
    FIELD_OPTIONAL(cardAntiDodge);
    FIELD_OPTIONAL(cardAntiCritC);
    FIELD_OPTIONAL(cardAntiID);
    FIELD_OPTIONAL(cardAntiCritD);
    FIELD(twoDecimals);
    OPERATION(ClickOpenCardEffect);
}
FIELDS(CardMainPanel, CardSumsPanel) {
    FIELD(defaultCardImage);
    FIELD(cardObject);
    FIELD(hint);
    FIELD(noCards);
    FIELD(withCards);
    OPERATION(BtnOfShowCardInfo);
    OPERATION(BtnTOCardListPanel);
    OPERATION(BtnOfGet);
}
FIELDS(CardEffectWindowManager, CardSumsPanel) {}
FIELDS(ReplaceCardWindowManager, PanelBase) {
    FIELD(cardInfo);
    FIELD(NewCardName);
    FIELD(OldCardName);
    FIELD(NewCardNature);
    FIELD(OldCardNature);
    OPERATION(ClickBtnSure);
}

static const Rows<CardData>& Slots() { return CardDataManager::Instance()->CardEquipList; }

void CardSumsPanel::GetCardNature() {
    const FightAttribute sum = CardDataManager::Instance()->getCardAttribute();
    // Pairs each label with its sum, so one loop applies the same text format and the same hiding
    // to all of them.
    for (auto [text, total] : {std::pair{cardAttck, sum.Attack},
                               {cardCritChance, sum.CritChance},
                               {cardCritDamage, sum.CritDamage},
                               {cardIgnoreDefense, sum.IgnoreDefense},
                               {cardHP, sum.HP},
                               {cardDodge, sum.Dodge},
                               {cardPhysicsDefense, sum.PhysicsDefense},
                               {cardMagicDefense, sum.MagicDefense},
                               {cardColdDown, sum.ColdDown},
                               {cardAntiPD, sum.AntiPd},
                               {cardAntiMD, sum.AntiMd},
                               {cardAntiDodge, sum.HitRate},
                               {cardAntiCritC, sum.AntiCri},
                               {cardAntiID, sum.AntiIgoD},
                               {cardAntiCritD, sum.AntiCriDmg}}) {
        // The optional labels are null in a panel that does without them.
        if (!text) continue;
        text->text = CardViews::PercentText(total, twoDecimals);
        text->Owner().SetOn(total != 0);
    }
}

// ---- the slots

void CardMainPanel::_OnEnable() {
    // Deletes the panels the player may have come through before the slot is handled below.
    for (PanelName passed : {PanelName::CardInfoPanel, PanelName::CardLevelUpPanel, PanelName::CardListPanel})
        UIManagerBase::Instances->DeletePanel(passed);
    // Reading also resets the slot, so it serves one return from the list. If the player comes
    // back without a choice, inEquipSate is false and the slot is simply forgotten.
    const int slot = std::exchange(slotToFill, kNone);
    if (inEquipSate && slot != kNone) BtnOfShowCardInfo(slot);
}

void CardMainPanel::Draw() {
    for (int slot = 0; slot < cardObject.Count(); slot++) {
        // The same index serves the view and the store's slot, so the panel must not have more
        // slot views than CardEquipList has entries.
        cardObject[slot]->Show(Slots()[slot], defaultCardImage);
        cardObject[slot]->selectBox->SetOn(inEquipSate);
    }
    // Cards in slots and cards in the bag both count, so a player whose only card is equipped
    // still sees the normal view.
    const bool hasCards =
        !UIGameManager::IsListEmpty(Slots()) || !CardDataManager::Instance()->CardList.empty();
    constexpr float kBehindNote = 0.3f;  // as in a bag without goods
    cardObject[0]->Owner().Parent()->GetOrAdd<FadeGroup>()->alpha = hasCards ? 1 : kBehindNote;
    noCards->SetOn(!hasCards);
    for (const Ref<Object>& part : withCards) part->SetOn(hasCards);
    ShowHint();
    GetCardNature();
}

void CardMainPanel::ShowHint() {
    const auto& chosen = CardListPanel::beSelectCardToEquip;
    hint->text = inEquipSate && chosen
                     ? "<b><color=#FFD35C>Choose a slot for " + chosen->name + "</color></b>"
                     : "The cards in these slots strengthen every hero.";
}

bool CardMainPanel::HaveSameCard(const std::string& cardName) {
    // Empty slots are null and are passed over before the name is read.
    return std::ranges::any_of(Slots(), [&](const auto& card) { return card && card->name == cardName; });
}

void CardMainPanel::BtnOfShowCardInfo(int id) {
    // The equip state ends with this press whether or not the card is accepted; after a refusal
    // the player has to choose it in the list again.
    if (std::exchange(inEquipSate, false)) return OfferChosenCard(id);
    if (!Slots()[id]) {
        // Set before the list opens, since the list reads it to refuse a second card of the same
        // name.
        slotToFill = id;
        return ShowPanel(PanelName::CardListPanel);
    }
    MDebug::Log("打开卡牌信息");
    CardInfoManager::OnShow(id);
    ShowPanel(PanelName::CardInfoPanel_Window);
}

void CardMainPanel::OfferChosenCard(int slot) {
    const Shared<CardData> chosen = CardListPanel::beSelectCardToEquip, present = Slots()[slot];
    // The redraw removes the frames and the hint of the equip state, which has already been
    // cleared.
    auto refuse = [this](const char* why) {
        UIGameManager::CreatTips(why);
        Draw();
    };
    if (!chosen) return refuse("Please choose a card first!");
    // No two slots may hold cards of one name, but a card may replace its namesake. If slot 2
    // holds that name, pressing slot 2 leads on to the question, while pressing slot 4 is refused.
    if (HaveSameCard(chosen->name) && !(present && present->name == chosen->name))
        return refuse("Already have the same type of card, can't be equipped!");
    if (!present) return Equip(chosen, slot);
    Draw();
    // The callback keeps its own copies of card and slot, so a later change of the static choice
    // does not alter what the player confirms.
    ReplaceCardWindowManager::OnShow(present, chosen, [chosen, slot] { Equip(chosen, slot); });
}

void CardMainPanel::Equip(const Shared<CardData>& card, int slot) {
    CardDataManager::Instance()->InlayCard(card, slot);
    UIGameManager::ShowPower(nullptr);
}

void CardMainPanel::BtnTOCardListPanel() {
    MDebug::Log("转到卡牌列表");
    ShowPanel(PanelName::CardListPanel);
}

// ---- the question before a card is replaced

void ReplaceCardWindowManager::Draw() {
    // Index 0 is the card now in the slot and index 1 the one to take its place, the same order as
    // in CardSwap.
    cardInfo[0]->Show(from);
    cardInfo[1]->Show(to);
    NewCardName->text = from ? from->name : "";
    OldCardName->text = to ? to->name : "No card chosen";
    NewCardNature->Show(from);
    OldCardNature->Show(to);
}

void ReplaceCardWindowManager::ClickBtnSure() {
    action();
    HidePanelSelf();
}
