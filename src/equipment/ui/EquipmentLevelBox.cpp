/*
 * Shows one piece of equipment with its stats now and at the next level, the price of that level,
 * and the buttons it allows. Show stores the piece, which may be null, and refreshes the level,
 * material and break-through parts from it. The buttons hand the work to EquipmentDataManager or
 * open the result, break-through and remould windows. The hero whose power is shown afterwards
 * comes from EquipmentPanelManager::role.
 */
#include "equipment/ui/EquipmentLevelBox.h"

#include "equipment/EquipmentDataManager.h"
#include "equipment/ui/EquipmentPanelManager.h"
#include "equipment/ui/EquipmentWindows.h"
#include "equipment/ui/GearViews.h"
#include "equipment/ui/_Equipment.h"
#include "heroes/rows/HeroData.h"
#include "items/ItemsManager.h"
#include "items/ui/Cost.h"
#include "items/ui/EquipmentAttributeItem.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"

FIELDS(_Material, Component) {
    FIELD(MaterialImage);
    FIELD(NeedNum);
}
FIELDS(EquipmentLevelBox, Component) {
    FIELD(panel);
    FIELD(CurrentEquip);
    FIELD(CurrentEquipName);
    FIELD(NoEquip);
    FIELD(CanAddLevel);
    FIELD(MaxLevelPanel);
    FIELD(attributeNormal);
    FIELD(attributeBreak);
    FIELD(Name_0);
    FIELD(Attribute1_0);
    FIELD(Attribute2_0);
    FIELD(Name_1);
    FIELD(Attribute1_1);
    FIELD(Attribute2_1);
    FIELD(MaxName);
    FIELD(MaxAttribute1);
    FIELD(MaxAttribute2);
    FIELD(MaxTip);
    FIELD(MaxNote);
    FIELD(attributeRows);
    FIELD(successRate);
    FIELD(materialParent);
    FIELD(Material);
    FIELD(BtnCoinLvUp);
    FIELD(BtnDiamondLvUp);
    FIELD(BtnResetAttribute);
    FIELD(BtnResetAttributeMask);
    FIELD(BtnBreak);
    FIELD(OneKeyDiamond);
    FIELD(Grown);
    OPERATION(BtnOfCoinLevelUp);
    OPERATION(BtnOfDiamondLevelUp);
    OPERATION(BtnOfBreak);
    OPERATION(BtnOfRemould);
}

static constexpr int kSure = 100, kLeastShownChance = 15;  ///< percent; the second below the top quality

static bool IsTop(const Shared<EquipmentData>& piece) {
    return piece->Quality == EquipmentDataManager::kTopQuality;
}

void _Material::Show(int item, std::string amount, bool enough) {
    // UpdateMaterialBox switches unused lines off, so a line that is needed again has to be
    // switched on.
    Owner().SetOn(true);
    MaterialImage->sprite = UIGameManager::GetSprite(item, false);
    NeedNum->SetText(std::move(amount));
    Cost::Tint(NeedNum, enough, Color::White);
}

// False for an empty slot too, so the buttons need no null check of their own.
bool EquipmentLevelBox::CanGrow() const { return piece && piece->Level < piece->MaxLevel(); }
// Both conditions are exact: another quality, or any level but 30, gives null. The button's
// visibility and its handler both ask here.
EquipmentLevelBox::Piece EquipmentLevelBox::breakEquipment() const {
    bool ready =
        piece && piece->Quality == EquipmentDataManager::kBreakQuality && piece->Level == kBreakLevel;
    return ready ? piece : nullptr;
}

// ---- showing ----------------------------------------------------------------------------------

void EquipmentLevelBox::Show(Piece current) {
    piece = current;
    UpdateLevelBox();
    UpdateMaterialBox();
    UpdateBreakButton();
}

void EquipmentLevelBox::UpdateLevelBox() {
    CurrentEquip->Show(piece);
    CurrentEquipName->SetText(piece ? piece->Name : "");
    NoEquip->SetOn(!piece);
    // A piece of top quality stays in this view even at its highest level, where its attribute
    // rows take the place of the two level columns.
    CanAddLevel->SetOn(piece && (CanGrow() || IsTop(piece)));
    MaxLevelPanel->SetOn(piece && !CanGrow() && !IsTop(piece));
    // Everything below reads the piece.
    if (!piece) return;

    MDebug::Log(CanGrow() ? "装备当前属性" : "装备最大属性");
    attributeNormal->SetOn(!IsTop(piece));
    attributeBreak->SetOn(IsTop(piece));
    BtnCoinLvUp->SetOn(CanGrow());
    materialParent->SetOn(CanGrow());
    if (IsTop(piece)) {
        GearViews::ShowStats(attributeRows, piece);
    } else if (CanGrow()) {
        ShowLevel(Name_0, Attribute1_0, Attribute2_0, 0);
        ShowLevel(Name_1, Attribute1_1, Attribute2_1, 1);
    } else {
        MaxTip->SetText("Equipment reaches the maximum level");
        // A piece stopped below level 30 is held back by its present limit, one at 30 by its
        // grade.
        MaxNote->SetText(piece->Level < kBreakLevel ? "It can grow again as soon as you do."
                                                    : "At this grade it is as strong as it gets.");
        ShowLevel(MaxName, MaxAttribute1, MaxAttribute2, 0);
    }
    successRate->Owner().SetOn(CanGrow());
    // The lower bound touches just the text: below top quality a chance of 8 reads as 15%.
    // BtnOfCoinLevelUp asks for the real chance.
    int chance = std::max(EquipmentDataManager::Instance()->getLevelUpChance(piece),
                          IsTop(piece) ? 0 : kLeastShownChance);
    successRate->SetText("Current success rate:" + NumberText(chance) + "%");
}

void EquipmentLevelBox::ShowLevel(Ref<Label> name, Ref<Label> first, Ref<Label> second, int addLevel) {
    // With level 12, an addLevel of 0 gives "+12" and 1 gives "+13".
    name->SetText(piece->Name + "+" + NumberText(piece->Level + addLevel));
    // Part counts from 1, the stat labels from 0.
    first->SetText(GetAttributeString(piece, piece->Part - 1, 0, addLevel));
    second->SetText(GetAttributeString(piece, piece->Part - 1, 1, addLevel));
}

std::string EquipmentLevelBox::GetAttributeString(const Piece& equip, int ID, int pos, int addLevel) {
    // The level is passed separately, so the next level's value can be worked out without changing
    // the piece.
    float value = EquipmentDataManager::Instance()->getAttrbuteOfPart(equip, equip->Level + addLevel, 0)[pos];
    return GearViews::StatLabel(ID, pos) + ":" + FixedText(value, 0);
}

void EquipmentLevelBox::UpdateMaterialBox() {
    if (!piece) return;
    List<int> EquMaterial = EquipmentDataManager::Instance()->getLevelUpMaterial(piece);
    int slot = 0;
    for (int i = 0; i < EquMaterial.Count(); i++) {
        // The needs and materialIDArray share their index, so their order must agree.
        int item = EquipmentDataManager::materialIDArray[i], need = EquMaterial[i];
        int have = ItemsManager::GetItems(item);
        // Materials that are not needed take up no line. Needs of 0 and 4 with 10 in stock put
        // "4/10" on the first line and the gold on the second.
        if (need > 0) Material[slot++]->Show(item, NumberText(need) + "/" + NumberText(have), have >= need);
    }
    const int gold = EquipmentDataManager::Instance()->getLevelUpGold(piece);
    // Gold takes a line even when materials are needed, so Material must have one more line than
    // the materials in use.
    Material[slot++]->Show(IdOf(AllItems::Gold), NumberText(gold),
                           ItemsManager::GetItems(AllItems::Gold) >= gold);
    while (slot < Material.Count()) Material[slot++]->Owner().SetOn(false);

    int diamonds = EquipmentDataManager::Instance()->getCostDiamond(piece);
    // Nobody pays diamonds for a single step that gold takes for sure.
    const bool bringsMore = piece->MaxLevel() - piece->Level > 1 ||
                            EquipmentDataManager::Instance()->getLevelUpChance(piece) < kSure ||
                            std::ranges::any_of(EquMaterial, [](int need) { return need > 0; });
    // At level 9 of 10, with a sure step and no materials, the button is hidden. At level 8 of 10
    // two steps remain, and it is shown if the diamond price is above 0.
    BtnDiamondLvUp->SetOn(diamonds > 0 && !IsTop(piece) && bringsMore);
    OneKeyDiamond->Show(AllItems::Diamond, diamonds);
    BtnResetAttribute->SetOn(IsTop(piece));
    // The mask lies over the remould button until the piece reaches level 5.
    BtnResetAttributeMask->SetOn(IsTop(piece) && piece->Level < kRemouldLevel);
}

// ---- growing ----------------------------------------------------------------------------------

void EquipmentLevelBox::BtnOfCoinLevelUp() {
    if (!CanGrow()) return MDebug::Log("装备满级");
    // Read before the purchase, because a success raises the level and with it the chance that
    // would be asked for.
    const bool canFail = EquipmentDataManager::Instance()->getLevelUpChance(piece) < kSure;
    for (int count : EquipmentDataManager::Instance()->getLevelUpMaterial(piece))
        MDebug::Log("材料数", count);
    const auto isSuccess = EquipmentDataManager::Instance()->BuyLevelUp(piece, {});
    // An empty result means that no attempt took place; false inside it means an attempt that
    // failed.
    if (!isSuccess) return;
    // A step that could fail gets the result window, a sure one just the small show.
    if (canFail) return ShowOutcome(*isSuccess);
    // Switched off first so that the show starts anew when the last one is still on.
    Grown->SetOn(false);
    Grown->SetOn(true);
    UIGameManager::ShowPower(EquipmentPanelManager::role);
}

void EquipmentLevelBox::ShowOutcome(bool isSuccess) {
    if (isSuccess) MDebug::Log("升级成功");
    // The window gets its piece and outcome before the panel opens it.
    EquipUpgradeResult::OnShow(piece, isSuccess);
    panel->ShowPanel(PanelName::EquipUpgradeResult_Window);
    if (isSuccess) UIGameManager::ShowPower(EquipmentPanelManager::role);
}

void EquipmentLevelBox::BtnOfDiamondLevelUp() {
    if (!CanGrow()) return MDebug::Log("装备满级");
    // The hero is captured at the click, so the callback shows that hero's power even if the panel
    // has moved to another by then.
    EquipmentDataManager::Instance()->BuyLevelUpOneKey(
        piece, [hero = EquipmentPanelManager::role] { UIGameManager::ShowPower(hero); });
}

void EquipmentLevelBox::BtnOfBreak() {
    if (!breakEquipment())
        return UIGameManager::CreatTips("Please choose the equipment that can be broken first!");
    auto hero = EquipmentPanelManager::role;
    auto onSuccess = Weak(this, [this, hero](const Piece& made) {
        // The new piece replaces the old one as the panel's choice, and Draw brings it back here
        // through Show.
        panel->beUpgreadeEquip = made;
        panel->Draw();
        UIGameManager::ShowPower(hero);
    });
    // The hero is passed on just when wearing the piece; for a spare one the window gets null.
    EquipBreakManager::OnShow(piece, onSuccess, hero->Equipments.Entries().Contains(piece) ? hero : nullptr);
}

void EquipmentLevelBox::BtnOfRemould() {
    MDebug::Log("装备改造");
    EquipmentRemouldManager::OnShow(piece);
    panel->ShowPanel(PanelName::EquipmentRemould_Window);
}
