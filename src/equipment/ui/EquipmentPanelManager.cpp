/*
 * Runs the equipment panel for one hero: choosing a slot, looking at worn and spare pieces,
 * putting on, taking off and selling. The hero, the slot and a first choice are static, so
 * BeginWithGrowth can set them before _OnEnable reads them. The handlers for choosing and selling
 * change the current piece or the selling mode and then reach Draw, which rebuilds the bag list
 * and passes the current piece to LevelBox. Slots count from 0 while a piece's Part counts from 1,
 * hence the steps of one between them.
 */
#include "equipment/ui/EquipmentPanelManager.h"

#include "equipment/EquipmentDataManager.h"
#include "equipment/GearRules.h"
#include "equipment/ui/EquipmentCompoundBox.h"
#include "equipment/ui/EquipmentLevelBox.h"
#include "equipment/ui/GearCompare.h"
#include "equipment/ui/GearViews.h"
#include "equipment/ui/_Equipment.h"
#include "heroes/GearGrowth.h"
#include "heroes/RoleDataManager.h"
#include "items/Deals.h"
#include "items/ui/CellGrid.h"
#include "items/ui/SaleButton.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/ui/IdleLook.h"

FIELDS(EquipmentPanelManager, BasePanel<EquipmentPanelManager>) {
    FIELD(Wearer);
    FIELD(Equipments);
    FIELD(Sockets);
    FIELD(SpriteOfEquipBox);
    FIELD(LevelUpBox);
    FIELD(LevelBox);
    FIELD(CompoundBox);
    FIELD(EquipBackpack);
    FIELD(EquipmentsInfo);
    FIELD(Compare);
    FIELD(BtnEquiped);
    FIELD(BtnTakeOff);
    FIELD(BtnSelectToSell);
    FIELD(SellButtons);
    FIELD(NoPiece);
    FIELD(BtnSell);
    OPERATION(BtnOfSelectPanel);
    OPERATION(BtnOfSelectEquipment);
    OPERATION(BtnOfEquipEquipment);
    OPERATION(BtnOfTakeOff);
    OPERATION(BtnOfSelectToSell);
    OPERATION(BtnOfSell);
    OPERATION(BtnOfCancelSell);
    OPERATION(CreatE);
    OPERATION(CreatMaterial);
    OPERATION(BtnOfTestMaxLevel);
}

// Reads through the static role, which must be set by then; _OnEnable sees to that.
static auto& Equips() { return EquipmentPanelManager::role->Equipments; }

void EquipmentPanelManager::_Awake() {
    EquipBackpack->Bind<EquipmentData>([this](Ref<Object> cell, const Piece& piece) { SetData(cell, piece); },
                                       [this](const Piece& piece) { BtnOfSelectInBackpack(piece); });
}

// Looks for something that can still grow, in order of nearness: the wanted hero, the heroes
// chosen to play, the other owned ones, then the spare pieces. A hero listed twice does no harm,
// as the first hit ends the search.
void BeginWithGrowth(const Shared<HeroData>& wanted) {
    using Panel = EquipmentPanelManager;
    const auto canGrow = [](const Panel::Piece& piece) { return piece && piece->Level < piece->MaxLevel(); };
    Panel::role = GearViews::HeroOrDefault(wanted);
    List<Shared<HeroData>> wearers{Panel::role};
    for (const auto& member : UIGameManager::Instance()->ToPlayRole)
        if (member) wearers.push_back(member);
    for (const auto& hero : RoleDataManager::Instance()->ScreenRole(AttributeEnum::RoleIsOwn))
        wearers.push_back(hero);
    for (const auto& hero : wearers)
        for (int slot = 0; slot < hero->Equipments.Count(); slot++)
            if (canGrow(hero->Equipments[slot])) {
                // Hero and slot are set together, since the slot means nothing without its wearer.
                Panel::role = hero;
                Panel::SelectedInEquipBox = slot;
                return;
            }
    const auto spare = std::ranges::find_if(EquipmentDataManager::Instance()->EquipmentList, canGrow);
    // With nothing left to grow, the wanted hero and the slot chosen earlier remain.
    if (spare == EquipmentDataManager::Instance()->EquipmentList.end()) return;
    // A spare piece with Part 3 opens slot 2, whose list contains it.
    Panel::SelectedInEquipBox = (*spare)->Part - 1;
    // Handed over to _OnEnable, which uses it once.
    Panel::firstChoice = *spare;
}

void EquipmentPanelManager::_OnEnable() {
    MDebug::Log("出始选中ID", SelectedInEquipBox);
    role = GearViews::HeroOrDefault(role);
    BtnOfSelectPanel(LevelUpTab);
    // Ends in Draw, which fills EquipInBackpack; the check of the first choice below depends on
    // that list. It also ends a sale left over from the last opening.
    BtnOfSelectEquipment(SelectedInEquipBox);
    // It may have been sold or put on since.
    if (Piece first = std::exchange(firstChoice, nullptr); EquipInBackpack.Contains(first))
        BtnOfSelectInBackpack(first);
}

void EquipmentPanelManager::_OnDisable() {
    EquipmentDataManager::Instance()->ClearSellList();  // the backpack sells from the same list
}

void EquipmentPanelManager::BtnOfSelectPanel(int i) {
    if (i != LevelUpTab && i != CompoundTab) return MDebug::LogError("error");
    if (i == LevelUpTab) MDebug::Log("当前点击位置", SelectedInEquipBox);
    LevelUpBox->SetOn(i == LevelUpTab);
    CompoundBox->Owner().SetOn(i == CompoundTab);
}

void EquipmentPanelManager::Draw() {
    Wearer->Show(role);
    // Has to be filled before the cells, the buttons and the hints below, which all read it.
    EquipInBackpack = EquipmentDataManager::Instance()->ScreenEquipments(AttributeEnum::EquipmentPart,
                                                                         SelectedInEquipBox + 1);
    // Unless a spare piece is chosen, the current piece is whatever the slot holds, and null for
    // an empty slot. This comes before the bag is shown because SetData compares its cells with
    // it.
    if (!IsSpare()) beUpgreadeEquip = Equips()[SelectedInEquipBox];
    EquipBackpack->Show(EquipInBackpack);
    UpdateEquipBox();
    UpdateButtonShow();
    const std::string worn = IsSpare() ? "" : "<color=red>(In equipment)</color>";
    EquipmentsInfo->SetText(beUpgreadeEquip ? beUpgreadeEquip->Name + worn + "\n" + beUpgreadeEquip->Describe
                                            : "");
    Compare->Owner().SetOn(beUpgreadeEquip != nullptr);
    // The last argument is null for a worn piece, which leaves nothing to compare it with.
    Compare->Show(role, SelectedInEquipBox, Equips()[SelectedInEquipBox],
                  IsSpare() ? beUpgreadeEquip : nullptr);
    LevelBox->Show(beUpgreadeEquip);
    // The hint to choose makes sense just when the bag has a piece for this slot.
    LevelBox->NoEquip->Find("Choose")->SetOn(!EquipInBackpack.empty());
}

// ---- selecting --------------------------------------------------------------------------------

void EquipmentPanelManager::BtnOfSelectEquipment(int ID) {
    MDebug::Log("当前点击的装备位置", ID);
    SelectedInEquipBox = ID;
    // An empty slot begins on what would fill it best.
    beUpgreadeEquip = Equips()[ID] ? nullptr : EquipmentDataManager::Instance()->BestSpare(role, ID);
    EquipBackpack->ToTop();
    // Another slot shows other pieces, so the ticks are dropped. This also draws the panel, so no
    // Draw follows here.
    BtnOfCancelSell();
}

void EquipmentPanelManager::BtnOfSelectInBackpack(const Piece& piece) {
    MDebug::Log("当前点击的位置是", EquipInBackpack.IndexOf(piece));
    // While selling, a click flips the tick and still makes the piece the current one.
    if (isSelling)
        EquipmentDataManager::Instance()->RefeshSellList(
            piece, !EquipmentDataManager::Instance()->EquipmentSellList.Contains(piece));
    beUpgreadeEquip = piece;
    Draw();
}

void EquipmentPanelManager::SetData(Ref<Object> cell, const Piece& piece) {
    Ref<_EquipBackpack> view = cell->Get<_EquipBackpack>();
    view->Show(piece);
    // A cell without a piece would match an empty current choice and be highlighted.
    if (!piece) return;
    view->Highlight(piece == beUpgreadeEquip);
    if (isSelling) view->ShowTickBox(EquipmentDataManager::Instance()->EquipmentSellList.Contains(piece));
}

void EquipmentPanelManager::UpdateEquipBox() {
    for (int slot = 0; slot < Equipments.Count(); slot++) {
        Piece worn = Equips()[slot];
        Equipments[slot]->Show(worn);
        // An empty slot must not count as selected when the current piece is null too.
        Equipments[slot]->beSelectedBox->SetOn(worn && worn == beUpgreadeEquip);
    }
    SetSprite(SpriteOfEquipBox[0], SpriteOfEquipBox[1], Sockets[SelectedInEquipBox], CurrentEquipmentImage);
}

void EquipmentPanelManager::UpdateButtonShow() {
    const bool showsWorn = beUpgreadeEquip && !IsSpare();
    // Also shown when nothing is chosen; BtnOfEquipEquipment then answers with a tip.
    BtnEquiped->SetOn(!isSelling && !showsWorn);
    BtnTakeOff->SetOn(!isSelling && showsWorn);
    IdleLook::Lead(LevelBox->BtnCoinLvUp, showsWorn && !isSelling);  // a spare piece is put on first
    IdleLook::Lead(EquipBackpack->Owner().Find("Empty/Way"), !showsWorn);
    BtnSelectToSell->SetOn(!isSelling);
    SellButtons->SetOn(isSelling);
    // Shown when the slot is empty and the bag has nothing that fits it either.
    NoPiece->SetOn(!beUpgreadeEquip && EquipInBackpack.empty());
    // The sum follows the ticks because each change of them ends in Draw.
    BtnSell->Show(GearRules::SaleOf(EquipmentDataManager::Instance()->EquipmentSellList));
}

// ---- wearing ----------------------------------------------------------------------------------

void EquipmentPanelManager::BtnOfEquipEquipment() {
    // Neither a worn piece nor an empty choice can be put on.
    if (!IsSpare()) {
        MDebug::Log("请先选择装备");
        return UIGameManager::CreatTips("You have not selected equipment, please choose first");
    }
    EquipmentDataManager::Instance()->PutOnEquipment(role, beUpgreadeEquip, SelectedInEquipBox);
    UIGameManager::ShowPower(role);
}

/// What was taken off stays the current piece.
void EquipmentPanelManager::BtnOfTakeOff() {
    EquipmentDataManager::Instance()->TakeOffEquipment(role, SelectedInEquipBox);
    UIGameManager::ShowPower(role);
}

// ---- selling ----------------------------------------------------------------------------------

void EquipmentPanelManager::BtnOfSelectToSell() {
    if (EquipInBackpack.empty()) MDebug::Log("背包没有物品");
    isSelling = true;
    Draw();
}

void EquipmentPanelManager::BtnOfSell() {
    EquipmentDataManager::Instance()->SellEquipment();
    // Comes after the sale, because it clears the ticks that the sale reads.
    BtnOfCancelSell();
}

// Also the common way out of selling: a finished sale and a change of slot both end here.
void EquipmentPanelManager::BtnOfCancelSell() {
    EquipmentDataManager::Instance()->ClearSellList();
    isSelling = false;
    Draw();
}

// ---- for developers ---------------------------------------------------------------------------

static constexpr int kTopLevel = EquipmentLevelBox::kBreakLevel;

void EquipmentPanelManager::CreatE() {
    // Both ends of the range can be drawn. Ten pieces at each of the two levels make twenty per
    // click.
    constexpr int kFirstKind = 6001, kLastKind = 6032, kPiecesOfALevel = 10;
    if (!UIGameManager::AllowTestButton) return;
    for (int level : {1, kTopLevel})
        for (int i = 0; i < kPiecesOfALevel; i++)
            EquipmentDataManager::Instance()->AddToPackage(
                EquipmentDataManager::Instance()->CreateEquipment(
                    Random::RangeInclusive(kFirstKind, kLastKind), level, false, 0),
                true);
}

void EquipmentPanelManager::CreatMaterial() {
    // One draw serves both materials, so they arrive in equal numbers from 50 to 99.
    const int count = Random::RangeInclusive(50, 99);
    Deals::GiveForTest({{AllItems::EnergyCore, count, 1}, {AllItems::SparkCrystal, count, 1}});
}

void EquipmentPanelManager::BtnOfTestMaxLevel() {
    // Raises a piece of top quality step by step to level 30 and then shows the usual result of a
    // success. A piece already there goes straight to that result.
    Piece piece = beUpgreadeEquip;
    if (!UIGameManager::AllowTestButton || !piece || piece->Quality != EquipmentDataManager::kTopQuality)
        return;
    while (piece->Level < kTopLevel) EquipmentDataManager::Instance()->EquipmentLevleUp(piece, true);
    LevelBox->ShowOutcome(true);
}
