#include "equipment/ui/EquipmentCompoundBox.h"

#include "equipment/EquipmentDataManager.h"
#include "equipment/ui/GearViews.h"
#include "equipment/ui/_Equipment.h"
#include "heroes/RoleDataManager.h"
#include "items/ItemsManager.h"
#include "items/ui/CellGrid.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/ui/IdleLook.h"

FIELDS(EquipmentCompoundBox, Component) {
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

static constexpr int kCompoundInTheLog = 100007;

static Ref<EquipmentDataManager> Store() { return EquipmentDataManager::Instance(); }

void EquipmentCompoundBox::OnCreated() {
    EquipBackpackOfCom->pressed = [this](int pos) { BtnOfPutIn(pos); };
    EquipBackpackOfCom->fill = [this](Ref<Object> cell, int pos) { SetDataOfCom(cell, pos); };
}

void EquipmentCompoundBox::SetDataOfCom(Ref<Object> cell, int pos) {
    Piece piece = listed.HasIndex(pos) ? listed[pos] : nullptr;
    cell->Get<_EquipBackpack>()->Show(piece);
    cell->Get<_EquipBackpack>()->Mark(piece && Store()->EquipmentCompoundList.Contains(piece));
}

void EquipmentCompoundBox::OnShown() { ResetCompoundData(); }

void EquipmentCompoundBox::ResetCompoundData() {
    Store()->EquipmentCompoundList = List<Piece>(EquipmentDataManager::kCompoundSlots);
    NewEquipment->Show(Piece());
    Success->SetOn(false);
    UpdateCompoundBackpack(kEveryQuality);
    UpdateCompoundBox();
}

void EquipmentCompoundBox::UpdateCompoundBackpack(int showQuality) {
    bool all = showQuality == kEveryQuality;
    listed = all ? Store()->EquipmentList
                 : Store()->ScreenEquipments(AttributeEnum::EquipmentQuality, showQuality);
    if (all) ShowInfo(nullptr);
    EquipBackpackOfCom->ShowFromTop(listed.Count());
}

void EquipmentCompoundBox::UpdateCompoundBox() {
    MDebug::Log("刷新合成栏");
    for (int slot = 0; slot < Compound.Count(); slot++)
        Compound[slot]->Show(Store()->EquipmentCompoundList[slot]);
    IdleLook::Set(BtnCompound, Store()->hasEmpty());
    EquipBackpackOfCom->Refresh();
}

void EquipmentCompoundBox::ShowInfo(const Piece& piece) {
    EquipmentsInfoOfCom->SetText(piece ? piece->Name + "\n" + piece->Describe : "");
}

void EquipmentCompoundBox::BtnOfPutIn(int Pos) {
    ShowInfo(nullptr);
    if (!listed.HasIndex(Pos)) return;
    Piece piece = listed[Pos];
    if (int slot = Store()->EquipmentCompoundList.IndexOf(piece); slot >= 0) return BtnOfTakeOff(slot);

    bool isPutFrist = Store()->isCompoundListEmpty();
    if (Store()->PutInCompoundList(piece) < 0) {
        if (isPutFrist) return UIGameManager::CreatTips("The grade is too high to be synthesized!");
        MDebug::Log("合成栏满了！");
        return UIGameManager::CreatTips("The synthesis bar is full!");
    }
    if (isPutFrist) UpdateCompoundBackpack(piece->Quality);
    UpdateCompoundBox();
    ShowInfo(piece);
}

void EquipmentCompoundBox::BtnOfTakeOff(int Pos) {
    if (!Store()->EquipmentCompoundList[Pos]) return;
    Store()->RemoveFromCompoundList(Pos);
    if (Store()->isCompoundListEmpty()) UpdateCompoundBackpack(kEveryQuality);
    UpdateCompoundBox();
}

void EquipmentCompoundBox::BtnOfOneKeyPutIn() {
    ResetCompoundData();
    if (!Store()->PutInCompoundListOneKey()) {
        MDebug::Log("找不到5个品级相同的装备！");
        return UIGameManager::CreatTips("Insufficient upgrade materials");
    }
    const List<Piece>& CompoundList = Store()->EquipmentCompoundList;
    UpdateCompoundBackpack(CompoundList.front()->Quality);
    UpdateCompoundBox();
    ShowInfo(CompoundList.back());
}

void EquipmentCompoundBox::BtnOfCompound() {
    if (Store()->hasEmpty()) return MDebug::Log("装备材料不足");
    if (!ItemsManager::UseItem(AllItems::Gold, EquipmentDataManager::kCompoundGold, {}, {},
                               LPayReason::购买物品, kCompoundInTheLog, 1, true))
        return;
    Piece made = Store()->EquipmentCompound();
    ResetCompoundData();
    NewEquipment->Show(made);
    ShowInfo(made);
    Success->SetOn(true);
}
