#include "equipment/ui/EquipmentPanelManager.h"

#include "equipment/EquipmentDataManager.h"
#include "equipment/ui/EquipmentCompoundBox.h"
#include "equipment/ui/EquipmentLevelBox.h"
#include "equipment/ui/GearViews.h"
#include "equipment/ui/_Equipment.h"
#include "heroes/RoleDataManager.h"
#include "items/ItemsManager.h"
#include "items/ui/CellGrid.h"
#include "recharge/ui/AdsEgySupManager.h"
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
    FIELD(BtnEquiped);
    FIELD(BtnTakeOff);
    FIELD(BtnSelectToSell);
    FIELD(SellButtons);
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

static Ref<EquipmentDataManager> Store() { return EquipmentDataManager::Instance(); }
static auto& Equips() { return EquipmentPanelManager::role->Equipments; }

void EquipmentPanelManager::_Awake() {
    EquipBackpack->fill = [this](Ref<Object> cell, int pos) { SetData(cell, pos); };
    EquipBackpack->pressed = [this](int pos) {
        if (isSelling) BtnOfTick(pos, !Store()->EquipmentSellList.Contains(EquipInBackpack[pos]));
        BtnOfSelectInBackpack(pos);
    };
}

void EquipmentPanelManager::_OnEnable() {
    MDebug::Log("出始选中ID", SelectedInEquipBox);
    role = GearViews::HeroOrDefault(role);
    Wearer->Show(role);
    beUpgreadeEquip = Equips()[SelectedInEquipBox];
    SelectdInBackpackBox = -1;
    BtnOfSelectPanel(LevelUpTab);
}

void EquipmentPanelManager::_OnDisable() {
    AdsEgySupManager::IsShowCoin = false;
    EquipmentDataManager::Instance()->ClearSellList();  // the backpack sells from the same list
}

void EquipmentPanelManager::BtnOfSelectPanel(int i) {
    if (i != LevelUpTab && i != CompoundTab) return MDebug::LogError("error");
    LevelUpBox->SetOn(i == LevelUpTab);
    CompoundBox->Owner().SetOn(i == CompoundTab);
    if (i == CompoundTab) return;
    MDebug::Log("当前点击位置", SelectedInEquipBox);
    // Compounding moves the pieces, or consumes the current one.
    UpdateBackpacks(Store()
                        ->ScreenEquipments(AttributeEnum::EquipmentPart, SelectedInEquipBox + 1)
                        .IndexOf(beUpgreadeEquip));
}

// ---- selecting --------------------------------------------------------------------------------

void EquipmentPanelManager::BtnOfSelectEquipment(int ID) {
    MDebug::Log("当前点击的装备位置", ID);
    SelectedInEquipBox = ID;
    UpdateBackpacks(-1);
}

void EquipmentPanelManager::UpdateBackpacks(int pos) {
    EquipInBackpack = Store()->ScreenEquipments(AttributeEnum::EquipmentPart, SelectedInEquipBox + 1);
    isSelling = false;
    Store()->ClearSellList();
    EquipBackpack->ShowFromTop(EquipInBackpack.Count());
    BtnOfSelectInBackpack(pos);
}

void EquipmentPanelManager::BtnOfSelectInBackpack(int Pos) {
    MDebug::Log("当前点击的位置是", Pos);
    bool isSpare = EquipInBackpack.HasIndex(Pos);
    SelectdInBackpackBox = isSpare ? Pos : -1;
    beUpgreadeEquip = isSpare ? EquipInBackpack[Pos] : Equips()[SelectedInEquipBox];
    EquipBackpack->Refresh();
    UpdateEquipBox();
    UpdateButtonShow();
    ShowEquipmentInfo(beUpgreadeEquip, !isSpare);
    LevelBox->Show(beUpgreadeEquip);
}

void EquipmentPanelManager::SetData(Ref<Object> cell, int pos) {
    Ref<_EquipBackpack> view = cell->Get<_EquipBackpack>();
    Piece piece = EquipInBackpack.HasIndex(pos) ? EquipInBackpack[pos] : nullptr;
    view->Show(piece);
    if (!piece) return;
    view->Highlight(pos == SelectdInBackpackBox);
    if (isSelling) view->ShowTickBox(Store()->EquipmentSellList.Contains(piece));
}

void EquipmentPanelManager::UpdateEquipBox() {
    for (int slot = 0; slot < Equipments.Count(); slot++) {
        Piece worn = Equips()[slot];
        Equipments[slot]->Show(worn);
        Equipments[slot]->beSelectedBox->SetOn(worn && worn == beUpgreadeEquip);
    }
    SetSprite(SpriteOfEquipBox[0], SpriteOfEquipBox[1], Sockets[SelectedInEquipBox], CurrentEquipmentImage);
}

void EquipmentPanelManager::ShowEquipmentInfo(const Piece& equip, bool showYetEquip) {
    std::string worn = showYetEquip ? "<color=red>(In equipment)</color>" : "";
    EquipmentsInfo->SetText(equip ? equip->Name + worn + "\n" + equip->Describe : "");
}

void EquipmentPanelManager::ShowTakeOffButton(bool isShow) {
    const bool showSelcetBtn = !isSelling;
    BtnEquiped->SetOn(showSelcetBtn && !isShow);
    BtnTakeOff->SetOn(showSelcetBtn && isShow);
}

void EquipmentPanelManager::UpdateButtonShow() {
    bool showsWorn = beUpgreadeEquip && SelectdInBackpackBox == -1;
    ShowTakeOffButton(showsWorn);
    BtnSelectToSell->SetOn(!isSelling);
    SellButtons->SetOn(isSelling);
    IdleLook::Set(BtnSelectToSell, EquipInBackpack.empty());
    IdleLook::Set(SellButtons->Find("BtnSell"), Store()->EquipmentSellList.empty());
}

// ---- wearing ----------------------------------------------------------------------------------

void EquipmentPanelManager::BtnOfEquipEquipment() {
    if (SelectdInBackpackBox >= EquipInBackpack.Count()) return MDebug::Log("这个地方没装备");
    if (SelectdInBackpackBox == -1) {
        MDebug::Log("请先选择装备");
        return UIGameManager::CreatTips("You have not selected equipment, please choose first");
    }
    Store()->PutOnEquipment(role, EquipInBackpack[SelectdInBackpackBox], SelectedInEquipBox);
    UpdateBackpacks(-1);
    UIGameManager::ShowPower(role);
}

void EquipmentPanelManager::BtnOfTakeOff() {
    Store()->TakeOffEquipment(role, SelectedInEquipBox);
    UpdateBackpacks(0);
    UIGameManager::ShowPower(role);
}

// ---- selling ----------------------------------------------------------------------------------

void EquipmentPanelManager::BtnOfSelectToSell() {
    if (EquipInBackpack.empty()) MDebug::Log("背包没有物品");
    isSelling = true;
    EquipBackpack->Refresh();
    UpdateButtonShow();
}

void EquipmentPanelManager::BtnOfTick(int pos, bool isAdd) {
    Store()->RefeshSellList(EquipInBackpack[pos], isAdd);
}

void EquipmentPanelManager::BtnOfSell() {
    Store()->SellEquipment();
    UpdateBackpacks(-1);
}

void EquipmentPanelManager::BtnOfCancelSell() {
    Store()->ClearSellList();
    isSelling = false;
    EquipBackpack->Refresh();
    UpdateButtonShow();
}

// ---- for developers ---------------------------------------------------------------------------

static constexpr int kTopLevel = EquipmentLevelBox::kBreakLevel;

void EquipmentPanelManager::CreatE() {
    constexpr int kFirstKind = 6001, kLastKind = 6032, kPiecesOfALevel = 10;
    if (!UIGameManager::AllowTestButton) return;
    for (int level : {1, kTopLevel})
        for (int i = 0; i < kPiecesOfALevel; i++)
            Store()->AddToPackage(
                Store()->CreateEquipment(Random::RangeInclusive(kFirstKind, kLastKind), level, false, 0),
                true);
    BtnOfSelectPanel(LevelUpTab);
}

void EquipmentPanelManager::CreatMaterial() {
    if (!UIGameManager::AllowTestButton) return;
    int count = Random::RangeInclusive(50, 99);
    for (Items material : {Items::Material1_能量核心, Items::Material2_火花水晶})
        ItemsManager::AddItems(material, count);
}

void EquipmentPanelManager::BtnOfTestMaxLevel() {
    Piece piece = beUpgreadeEquip;
    if (!UIGameManager::AllowTestButton || !piece || piece->Quality != EquipmentDataManager::kTopQuality)
        return;
    while (piece->Level < kTopLevel) Store()->EquipmentLevleUp(piece, true);
    LevelBox->ShowOutcome(true);
}
