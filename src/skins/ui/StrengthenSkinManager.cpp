/*
 * Shows a skin's gem slots, the total of their attributes and the list of loose gems, and turns
 * clicks into fitting, unloading or selling. The handlers for slots, filters and gems only change
 * the choice, then call Draw, which rebuilds the screen from SkinSlots and PowerGemDataManager.
 * Fitting and unloading are handed to SkinSlots. CurrentSkinID must be set before the panel opens,
 * since all slot lookups go by it. One list serves both modes, with isReallySell deciding what a
 * click and a mark mean.
 */
#include "skins/ui/StrengthenSkinManager.h"

#include "gear/gems/PowerGemDataManager.h"
#include "gear/gems/ui/_PowerGemInfo.h"
#include "heroes/RoleDataManager.h"
#include "items/ui/CellGrid.h"
#include "items/ui/ItemGrid.h"
#include "items/ui/SaleButton.h"
#include "items/ui/Widgets.h"
#include "shell/UIGameManager.h"
#include "shell/ui/IdleLook.h"
#include "shell/ui/UIManagerBase.h"
#include "skins/SkinSlots.h"
#include "skins/ui/SkinMailManager.h"

FIELDS(StrengtStone, Component) {
    FIELD(lockImg);
    FIELD(addImg);
    FIELD(HightLight);
    FIELD(lockInfo);
    FIELD(stone);
}
FIELDS(StrengthenSkinManager, BasePanel<StrengthenSkinManager>) {
    FIELD(slot);
    FIELD(skinIcon);
    FIELD(AttackTxt);
    FIELD(LifeTxt);
    FIELD(DodgeTxt);
    FIELD(PhysicalDefenseTxt);
    FIELD(EnergyDefenseTxt);
    FIELD(CrticalTxt);
    FIELD(CritDamageTxt);
    FIELD(ParentNode);
    FIELD(powergemInfo);
    FIELD(powAttribute);
    FIELD(NormalBtn);
    FIELD(SellBtn);
    FIELD(ConfirmSale);
    OPERATION(OnClickSlot);
    OPERATION(OnClickAttributeDropItem);
    OPERATION(OnClickLevelRarityDropItem);
    OPERATION(OnClickEquipPowerGem);
    OPERATION(OnClickUnloadPowerGem);
    OPERATION(OnClickReallySellPowerGem);
    OPERATION(OnClickConfirmSellPowerGems);
    OPERATION(OnClickCancelSellPowerGems);
    OPERATION(OnClickFusionPowerGem);
    OPERATION(OnClose);
}

using Gem = StrengthenSkinManager::Gem;

// Returns the manager's own list by reference, so tests for membership see gems that were fitted
// or sold a moment ago.
static List<Gem>& LooseGems() { return PowerGemDataManager::Instance()->SkinPowerGemList; }

/// Gems have one colour less than other goods.
static Sale SaleOf(const List<Gem>& gems) {
    Sale sale;
    // A rarity of 2 is thus entered as 3. No gems give an empty sale.
    for (const Gem& gem : gems)
        sale.Add(_PowerGemInfo::Title(gem), gem->Rarity + 1,
                 PowerGemDataManager::Instance()->GetPowerGemSellPrice(gem));
    return sale;
}

void StrengthenSkinManager::_Awake() {
    // Bound once; later calls of Show only bring new rows. The callbacks read the mode when they
    // run, so switching to selling needs no new binding.
    ParentNode->Bind<SkinPowerGemData>(
        [this](Ref<Object> cell, const Gem& gem) { FillCell(*cell->Get<_PowerGemInfo>(), gem); },
        [this](const Gem& gem) { OnClickPowerGemInfo(gem); });
}

void StrengthenSkinManager::_OnEnable() {
    // LastSkinID is written in OnClose. Closing on slot 3 and reopening the same skin returns to
    // slot 3; another skin starts at slot 0.
    if (CurrentSkinID != LastSkinID) CurrentSelectedSlotIndex = 0;
    CurrentSelectedSkinPowerGem = nullptr;
}

void StrengthenSkinManager::Draw() {
    // A skin that leads to no hero in the roster leaves the screen as it was.
    if (!RoleDataManager::Instance()->FindRoleInRolelist(CurrentSkinID)) return;
    DrawSlots();
    ShowTotalAttribute();
    auto isGone = [](const Gem& gem) { return !LooseGems().Contains(gem); };
    // Gems that are no longer loose leave the sale before its total is shown, or they would still
    // be counted.
    std::erase_if(InSalePowerGemsList, isGone);
    const Rows<SkinPowerGemData> listed =
        PowerGemDataManager::Instance()->JointsortPowerGemList(LooseGems(), AttributeType, RightSortIndex);
    Gem& chosen = CurrentSelectedSkinPowerGem;
    // Remembered before the choice changes, because the end of Draw needs it too: the list scrolls
    // only to a gem picked here, not to one the player has just clicked. No gem chosen counts as
    // gone.
    const bool choosesAnew = isGone(chosen);
    if (choosesAnew) {
        // Takes the first gem in the listed order that the slot accepts. If none does, nothing is
        // chosen and both texts are emptied.
        const auto first = std::ranges::find_if(listed, [this](const Gem& gem) { return FitsSlot(gem); });
        chosen = first == listed.end() ? nullptr : *first;
    }
    powergemInfo->text = chosen ? _PowerGemInfo::Title(chosen) : "";
    powAttribute->text = chosen ? _PowerGemInfo::AttributeText(chosen) : "";
    NormalBtn->SetOn(!isReallySell);
    // Unload looks idle while the chosen slot holds no gem.
    IdleLook::Set(NormalBtn->Find("Unload"),
                  !SkinSlots::Fitted(CurrentSkinID).contains(CurrentSelectedSlotIndex));
    SellBtn->SetOn(isReallySell);
    ConfirmSale->Show(SaleOf(InSalePowerGemsList));
    ParentNode->Show(listed);
    // Comes after Show, since the index refers to the rows just handed over.
    if (choosesAnew && chosen) ParentNode->Reveal(listed.IndexOf(chosen));
}

void StrengthenSkinManager::OnClickFusionPowerGem() {
    HidePanelSelf();
    ShowPanel(PanelName::FusionPowerGemPanel_Window);
}

void StrengthenSkinManager::OnClose() {
    // The next opening starts in normal mode.
    isReallySell = false;
    HidePanelSelf();
    LastSkinID = CurrentSkinID;
    // The power is shown only over an open heroes panel; Find may give null, hence the first test.
    if (auto heroes = UIManagerBase::Instances->Find(PanelName::HerosPanel); heroes && heroes->IsOn())
        UIGameManager::ShowPower(SkinMailManager::ShowSkinRole);
}

// ---- The slots

void StrengthenSkinManager::DrawSlots() {
    // Indexed by slot: slot 2, when locked, reads "二star unlock". With six entries, the table
    // covers slots 0 to 5.
    static constexpr Array kNumerals{"", "一", "二", "三", "四", "五"};
    ItemGrid::ShowFramed(skinIcon, CurrentSkinID);
    std::map<int, Gem> fitted = SkinSlots::Fitted(CurrentSkinID);
    for (int i = 0; i < slot.Count(); i++) {
        // A closed slot is never filled, so a gem in it would not be drawn. As fitted[i] is read
        // only for a filled slot, it adds no entry to the map.
        const bool open = SkinSlots::IsOpen(CurrentSkinID, i), filled = open && fitted.contains(i);
        slot[i]->lockImg->SetOn(!open);
        slot[i]->lockInfo->text = open ? "" : std::string(kNumerals[i]) + "star unlock";
        slot[i]->addImg->SetOn(open && !filled);
        Widgets::Show(slot[i]->stone, filled ? _PowerGemInfo::IconOf(fitted[i]) : nullptr);
        slot[i]->HightLight->SetOn(open && i == CurrentSelectedSlotIndex);
    }
}

void StrengthenSkinManager::ShowTotalAttribute() {
    // By attribute id, from 1.
    static constexpr Array kCaptions{"Attack: +",         "Life: +", "Dodge: +",      "Physical defense: +",
                                     "Energy prevent: +", "Crit: +", "Crit damage: +"};
    // Must keep the order of kCaptions, since one index serves label, caption and total.
    const Array texts{AttackTxt,        LifeTxt,    DodgeTxt,     PhysicalDefenseTxt,
                      EnergyDefenseTxt, CrticalTxt, CritDamageTxt};
    Array<float, kCaptions.size()> totalAttributeValue{};
    for (auto& [index, gem] : SkinSlots::Fitted(CurrentSkinID))
        for (const AttributeSaveData& attribute : gem->Attribute)
            if (totalAttributeValue.HasIndex(attribute.ID - 1))
                totalAttributeValue[attribute.ID - 1] += attribute.Value;
    for (int i = 0; i < texts.Count(); i++)
        texts[i]->text = kCaptions[i] + FixedText(totalAttributeValue[i], 1) + "%";
}

void StrengthenSkinManager::OnClickSlot(int i) {
    // Set first, because FitsSlot judges by the chosen slot. A gem that suits the new slot stays
    // chosen; otherwise Draw picks another.
    CurrentSelectedSlotIndex = i;
    if (!FitsSlot(CurrentSelectedSkinPowerGem)) CurrentSelectedSkinPowerGem = nullptr;
    Draw();
}

bool StrengthenSkinManager::FitsSlot(const Gem& gem) const {
    return SkinSlots::Takes(CurrentSkinID, CurrentSelectedSlotIndex, gem);
}

void StrengthenSkinManager::OnClickEquipPowerGem() {
    // Once the gem has left the loose list, the next Draw finds it gone and chooses a new one.
    SkinSlots::Fit(CurrentSkinID, CurrentSelectedSlotIndex, CurrentSelectedSkinPowerGem);
}

void StrengthenSkinManager::OnClickUnloadPowerGem() {
    SkinSlots::Unload(CurrentSkinID, CurrentSelectedSlotIndex);
}

// ---- The loose gems

void StrengthenSkinManager::FillCell(_PowerGemInfo& cell, const Gem& gem) const {
    cell.Show(gem);
    // A cell may come without a gem; Show has dealt with it by then, and it gets neither tick nor
    // mark.
    if (!gem) return;
    if (isReallySell)
        cell.ShowTickBox(InSalePowerGemsList.Contains(gem));
    else
        cell.selectedImg->Owner().SetOn(gem == CurrentSelectedSkinPowerGem);
}

void StrengthenSkinManager::OnClickAttributeDropItem(int i) {
    // The entries of the drop-down must follow the order of the enum, as the index is cast
    // directly.
    AttributeType = static_cast<PowerGemAttributeType>(i);
    CurrentSelectedSkinPowerGem = nullptr;
    Draw();
}

void StrengthenSkinManager::OnClickLevelRarityDropItem(int i) {
    RightSortIndex = i;
    // Without a choice, Draw takes the first fitting gem of the new order and scrolls to it.
    CurrentSelectedSkinPowerGem = nullptr;
    Draw();
}

void StrengthenSkinManager::OnClickPowerGemInfo(const Gem& gem) {
    CurrentSelectedSkinPowerGem = gem;
    // Remove tells whether the gem was ticked, so a second click takes it out of the sale. In
    // normal mode the sale is left alone.
    if (isReallySell && !InSalePowerGemsList.Remove(gem)) InSalePowerGemsList.push_back(gem);
    Draw();
}

// ---- Selling

void StrengthenSkinManager::OnClickReallySellPowerGem() {
    isReallySell = true;
    Draw();
}

void StrengthenSkinManager::OnClickCancelSellPowerGems() {
    // The ticked gems stay in the list and are ticked again when selling resumes, unless they have
    // gone meanwhile.
    isReallySell = false;
    Draw();
}

void StrengthenSkinManager::OnClickConfirmSellPowerGems() {
    // The list is emptied before Sell runs, so a redraw during the sale finds no gem still ticked.
    PowerGemDataManager::Instance()->Sell(std::exchange(InSalePowerGemsList, {}));
    OnClickCancelSellPowerGems();
}
