/*
 * Draws the compound slots next to the spare pieces that fit them, and trades a full set for one
 * new piece. The slots belong to EquipmentDataManager; the box itself remembers just the piece it
 * describes and the one last made. A button changes this state and then calls Draw, which rebuilds
 * the view from it.
 */
#include "equipment/ui/EquipmentCompoundBox.h"

#include "equipment/EquipmentDataManager.h"
#include "equipment/ui/GearViews.h"
#include "equipment/ui/_Equipment.h"
#include "heroes/RoleDataManager.h"
#include "items/ui/CellGrid.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/ui/IdleLook.h"

FIELDS(EquipmentCompoundBox, Drawn) {
    FIELD(EquipBackpackOfCom);
    FIELD(EquipmentsInfoOfCom);
    FIELD(Compound);
    FIELD(BtnCompound);
    FIELD(NewEquipment);
    FIELD(Success);
    OPERATION(BtnOfTakeOff);
    OPERATION(BtnOfOneKeyPutIn);
    OPERATION(BtnOfCompound);
}

using Piece = EquipmentCompoundBox::Piece;

// Handed out by reference, so that Clear and Draw change the store's own list.
static List<Piece>& Slots() { return EquipmentDataManager::Instance()->EquipmentCompoundList; }

void EquipmentCompoundBox::OnCreated() {
    EquipBackpackOfCom->Bind<EquipmentData>(
        [this](Ref<Object> cell, const Piece& piece) { SetDataOfCom(cell, piece); },
        [this](const Piece& piece) { BtnOfPutIn(piece); });
}

void EquipmentCompoundBox::SetDataOfCom(Ref<Object> cell, const Piece& piece) {
    cell->Get<_EquipBackpack>()->Show(piece);
    // A free slot holds null, so without the first test an empty cell would count as chosen.
    cell->Get<_EquipBackpack>()->Mark(piece && Slots().Contains(piece));
}

void EquipmentCompoundBox::Clear() {
    Slots() = List<Piece>(EquipmentDataManager::kCompoundSlots);
    told_ = made_ = nullptr;
    Success->SetOn(false);
    EquipBackpackOfCom->ToTop();
}

/// The first piece in a slot says which quality goes with it.
void EquipmentCompoundBox::Draw() {
    // A piece may have left the bag since it was chosen. Its slot is freed before the first
    // piece's quality filters the list.
    for (Piece& piece : Slots())
        if (!EquipmentDataManager::Instance()->EquipmentList.Contains(piece)) piece = nullptr;
    const auto first = std::ranges::find_if(Slots(), [](const Piece& piece) { return piece != nullptr; });
    EquipBackpackOfCom->Show(first == Slots().end()
                                 ? EquipmentDataManager::Instance()->EquipmentList
                                 : EquipmentDataManager::Instance()->ScreenEquipments(
                                       AttributeEnum::EquipmentQuality, (*first)->Quality));
    MDebug::Log("刷新合成栏");
    for (int slot = 0; slot < Compound.Count(); slot++) Compound[slot]->Show(Slots()[slot]);
    NewEquipment->Show(made_);
    EquipmentsInfoOfCom->SetText(told_ ? told_->Name + "\n" + told_->Describe : "");
    IdleLook::Set(BtnCompound, EquipmentDataManager::Instance()->hasEmpty());
}

void EquipmentCompoundBox::BtnOfPutIn(const Piece& piece) {
    // Choosing a piece that already lies in a slot takes it out again.
    if (int slot = Slots().IndexOf(piece); slot >= 0) return BtnOfTakeOff(slot);
    // Asked before the piece goes in, as afterwards the slots are no longer empty. It also tells
    // the two refusals apart: with empty slots the grade is at fault, otherwise the space.
    const bool isPutFrist = EquipmentDataManager::Instance()->isCompoundListEmpty();
    if (EquipmentDataManager::Instance()->PutInCompoundList(piece) < 0) {
        if (isPutFrist) return UIGameManager::CreatTips("The grade is too high to be synthesized!");
        MDebug::Log("合成栏满了！");
        return UIGameManager::CreatTips("The synthesis bar is full!");
    }
    // The first piece narrows the list to its quality, so the old scroll position no longer fits.
    if (isPutFrist) EquipBackpackOfCom->ToTop();
    told_ = piece;
    Draw();
}

void EquipmentCompoundBox::BtnOfTakeOff(int Pos) {
    EquipmentDataManager::Instance()->RemoveFromCompoundList(Pos);
    told_ = nullptr;
    Draw();
}

void EquipmentCompoundBox::BtnOfOneKeyPutIn() {
    Clear();
    if (EquipmentDataManager::Instance()->PutInCompoundListOneKey()) {
        // Success means that the slots are filled, so the last one holds a piece to describe.
        told_ = Slots().back();
    } else {
        MDebug::Log("找不到5个品级相同的装备！");
        UIGameManager::CreatTips("Insufficient upgrade materials");
    }
    Draw();
}

void EquipmentCompoundBox::BtnOfCompound() {
    if (EquipmentDataManager::Instance()->hasEmpty()) return MDebug::Log("装备材料不足");
    const Piece made = EquipmentDataManager::Instance()->BuyCompound();
    // Without a purchase the slots stay as they were.
    if (!made) return;
    // Must precede the next lines, since it wipes both remembered pieces and switches Success off.
    Clear();
    told_ = made_ = made;
    Success->SetOn(true);
    Draw();
}
