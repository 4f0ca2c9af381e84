/*
 * Runs three pop-ups about one piece of gear: the outcome of a level-up, the break-through into a
 * new piece, and the redraw of one extra attribute. The first and the last read their piece from a
 * static member that OnShow sets, so OnShow has to come before the window is enabled. Purchases go
 * through EquipmentDataManager; the windows choose what to hand over and show the result. A
 * break-through ends only when the animator calls OnEffectOver, and a redraw when its flash has
 * run out.
 */
#include "equipment/ui/EquipmentWindows.h"

#include "data/DataManager.h"
#include "engine/anim/Animator.h"
#include "equipment/rows/EquipmentResetAttribute.h"
#include "equipment/ui/EquipmentPanelManager.h"
#include "equipment/ui/GearCompare.h"
#include "equipment/ui/GearViews.h"
#include "heroes/rows/HeroData.h"
#include "items/Deals.h"
#include "items/ItemsManager.h"
#include "items/ui/CellGrid.h"
#include "items/ui/Cost.h"
#include "items/ui/EquipmentAttributeItem.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/base/Say.h"

FIELDS(EquipUpgradeResult, BasePanel<EquipUpgradeResult>) {
    FIELD(qualityImg);
    FIELD(icon);
    FIELD(showType);
    FIELD(name);
    FIELD(level);
    FIELD(showSuccessSprite);
    FIELD(showfailSprite);
    FIELD(attributeRows);
    FIELD(levelUpType);
    FIELD(effect_Success);
    FIELD(failMaterial);
}
FIELDS(EquipBreakManager, PanelBase) {
    FIELD(materialEquipList);
    FIELD(beSelectMaterialEquip);
    FIELD(mainEquip);
    FIELD(newEquip);
    FIELD(Compare);
    FIELD(consumeTxt);
    FIELD(breakButtonMask);
    FIELD(breakEffect);
    FIELD(anim);
    OPERATION(BtnOfBreak);
    OPERATION(OnEffectOver);
    OPERATION(ReWriteReturn);
    OPERATION(TestAddDenglizi);
}
FIELDS(EquipmentRemouldManager, BasePanel<EquipmentRemouldManager>) {
    FIELD(equipCell);
    FIELD(equipName);
    FIELD(equipAttribute);
    FIELD(alternativeAttribute);
    FIELD(consume);
    OPERATION(BtnOfSelect);
    OPERATION(BtnOfChange);
}

// ---- the outcome of a level-up ----------------------------------------------------------------

void EquipUpgradeResult::OnShow(Shared<EquipmentData> _equip, bool isSuccess) {
    equip = _equip;
    type = isSuccess;
}

/// Most pieces have two stats, the best ones nine. Few are set larger, so that no half of the window is bare.
static void FillHalf(const List<Ref<EquipmentAttributeItem>>& rows) {
    constexpr int kFew = 4;
    constexpr float kLarge = 1.3f;
    // Counts the rows that are switched on, so the caller must run ShowStats first. Two rows give
    // a scale of 1.3, nine give 1.
    const auto shown = std::ranges::count_if(rows, [](auto& row) { return row->Owner().IsOnSelf(); });
    const float scale = shown <= kFew ? kLarge : 1;
    // The scale goes to the parent of the first row: the list must not be empty, and the rows must
    // share that parent.
    rows[0]->Owner().Parent()->SetLocalScale({scale, scale, 1});
}

void EquipUpgradeResult::_OnEnable() {
    constexpr float kSuspense = 0.15f;
    effect_Success->SetOn(false);
    // A failure leaves failMaterial on both images. Without this reset the next success would be
    // drawn with it.
    qualityImg->effect = icon->effect = "";
    if (!equip) return;
    qualityImg->sprite = UIGameManager::Instance()->SpriteOfQuality[equip->Quality];
    icon->sprite = UIGameManager::GetSprite(equip->Icon);
    name->SetText(equip->Name);
    level->SetText("+" + NumberText(equip->Level));
    showType->sprite = type ? showSuccessSprite : showfailSprite;
    GearViews::ShowStats(attributeRows, equip);
    FillHalf(attributeRows);
    levelUpType->Play(type ? "成功" : "失败");
    // Frame and icon look the same for both outcomes until 0.15 s have passed; only then comes the
    // success effect or the failure material.
    DelayAction(kSuspense, [this] {
        if (type)
            effect_Success->SetOn(true);
        else
            qualityImg->effect = icon->effect = failMaterial;
    });
}

// ---- break-through ----------------------------------------------------------------------------

static constexpr const char* kLevel = "Level:";

// The braces fill PieceToBreak in the order of its fields, so the two must be changed together.
void EquipBreakManager::OnShow(Piece piece, Callback<Piece> after, Shared<HeroData> wearer) {
    OpenAbout(PanelName::EquipmentBreak_Window, {piece, std::move(after), wearer});
}

void EquipBreakManager::_Awake() {
    materialEquipList->Bind<EquipmentData>(
        [this](Ref<Object> cell, const Piece& piece) {
            cell->Get<GearCell>()->Show(piece, kLevel);
            // Has to follow Show, which puts back the plain frame and removes the tick. A cell
            // without a piece is not marked.
            cell->Get<GearCell>()->Mark(piece && beSelectmaterial.Contains(piece));
        },
        [this](const Piece& piece) { BtnOfSelectMaterial(piece); });
}

// Clearing newEquipment lets Draw work again after an earlier break-through, and switching the
// animator off lets ReWriteReturn close the window.
void EquipBreakManager::_OnEnable() {
    beSelectmaterial.clear();
    newEquipment = nullptr;
    anim->SetEnabled(false);
    breakEffect->SetOn(false);
    materialEquipList->ToTop();
}

void EquipBreakManager::Draw() {
    // Break has already dropped the main piece by now. A redraw during the animation would blank
    // the cells it plays over.
    if (newEquipment) return;
    List<Piece> materialList = mainEquipment
                                   ? EquipmentDataManager::Instance()->ScreenBreakEquip(mainEquipment->Part)
                                   : List<Piece>();
    // The main piece may fit its own list of materials, and it must not be used up for itself.
    materialList.Remove(mainEquipment);
    // Drops picks that are no longer on offer, so that the count which lifts the button's mask
    // below is right. Without a main piece the list is empty and every pick goes.
    std::erase_if(beSelectmaterial, [&](const Piece& piece) { return !materialList.Contains(piece); });
    mainEquip->Show(mainEquipment, kLevel);
    newEquip->Show(newEquipment, kLevel);
    // Picks fill the cells from the front and close up: after A, B, C, taking A out shows B, C and
    // blank cells.
    for (int k = 0; k < beSelectMaterialEquip.Count(); k++)
        beSelectMaterialEquip[k]->Show(beSelectmaterial.HasIndex(k) ? beSelectmaterial[k] : Piece(), kLevel);
    materialEquipList->Show(materialList);
    breakButtonMask->SetOn(beSelectmaterial.Count() < kMaterials);
    Compare->Owner().SetOn(mainEquipment != nullptr);
    if (mainEquipment) {
        // Part counts from 1 but the slot from 0, so part 1 is compared as slot 0.
        const auto hero = GearViews::HeroOrDefault(EquipmentPanelManager::role);
        Compare->Show(hero, mainEquipment->Part - 1, mainEquipment,
                      EquipmentDataManager::Instance()->WeakestAfterBreak(mainEquipment, hero));
    }
    int price = mainEquipment ? mainEquipment->UpPrice : 0, held = ItemsManager::GetItems(AllItems::Plasma);
    consumeTxt->SetText("Consume   " + NumberText(price) + "/" + NumberText(held));
    Cost::Tint(consumeTxt, held >= price, Color::White);
}

bool EquipBreakManager::CheckMainPiece() const {
    if (!mainEquipment)
        UIGameManager::CreatTips("Please choose the equipment you want to breakthrough first!");
    return static_cast<bool>(mainEquipment);
}

void EquipBreakManager::BtnOfSelectMaterial(const Piece& piece) {
    if (!CheckMainPiece()) return;
    if (!piece) return MDebug::LogError("位置信息错误！！！");
    // A click on a picked piece takes it back. Removal is tried before the limit is checked, so a
    // full selection can still be changed.
    if (!beSelectmaterial.Remove(piece)) {
        if (beSelectmaterial.Count() == kMaterials)
            return UIGameManager::CreatTips("After the material is filled, you can breakthrough!");
        beSelectmaterial.push_back(piece);
    }
    Draw();
}

void EquipBreakManager::BtnOfBreak() {
    if (!CheckMainPiece()) return;
    // Tested before the question, so that nobody is asked to confirm what cannot be paid for.
    if (ItemsManager::GetItems(AllItems::Plasma) < mainEquipment->UpPrice)
        return Break();  // says what is short
    Ask("Turn " + mainEquipment->Name +
            " into a mythic piece? It starts at +1 and is weaker until it has grown.",
        {"Break through", Weak(this, [this] { Break(); })});
}

void EquipBreakManager::Break() {
    // Checked again because the answer to the question comes later than the click that raised it.
    if (!CheckMainPiece()) return;
    newEquipment = EquipmentDataManager::Instance()->BuyBreak(mainEquipment, beSelectmaterial, inBackpack);
    // Nothing was made: the main piece and the picks stay as they were, ready for another try.
    if (!newEquipment) return;
    MDebug::Log(newEquipment->belongTo);
    // Must come after the purchase, which needs the piece. From here on CheckMainPiece stops
    // further clicks on materials or on the button while the animation plays.
    mainEquipment = nullptr;
    anim->SetEnabled(true);
    anim->Play("Break");
    breakEffect->SetOn(true);
}

void EquipBreakManager::OnEffectOver() {
    // Holds its own copies of the callback and the piece, because it runs from the reward window,
    // after this one has been hidden. Without a new piece neither that window nor the callback
    // follows.
    auto show = [then = onSuccess, made = newEquipment] { then(made); };
    HidePanelSelf();
    anim->SetEnabled(false);
    if (newEquipment) UIGameManager::SetGetWindowUI(newEquipment->ID, 1, newEquipment->Quality, show);
}

void EquipBreakManager::ReWriteReturn() {
    // The animator is on from Break until OnEffectOver. Closing in between could cut off the
    // reward window and onSuccess.
    if (!anim->IsEnabled()) HidePanelSelf();
}

void EquipBreakManager::TestAddDenglizi() { Deals::GiveForTest({{AllItems::Plasma, 100000, 1}}); }

// ---- remould ----------------------------------------------------------------------------------

void EquipmentRemouldManager::_OnEnable() {
    // BtnOfChange leaves swapSign lit, and a light left over from a flash would make Draw skip its
    // row.
    for (const auto& row : equipAttribute)
        for (const auto& part : {row->whiteLight, row->swapSign}) part->SetOn(false);
    // Begins on the first gained attribute. -1 means no selection, and BtnOfChange then asks for
    // one.
    BtnOfSelect(equip && !equip->changeAttributeID.empty() ? 0 : -1);
}

void EquipmentRemouldManager::Draw() {
    equipCell->Show(equip);
    equipName->SetText(equip ? equip->Name : "");
    consume->Show(AllItems::Diamond, EquipmentDataManager::kRemouldDiamonds);
    for (int k = 0; k < equipAttribute.Count(); k++) {
        Ref<EquipmentAttributeItem> row = equipAttribute[k];
        // Rows past the last gained attribute are hidden: with three ids, row 3 and those after it
        // go off.
        if (!equip || !equip->changeAttributeID.HasIndex(k))
            row->self->SetOn(false);
        else if (!row->whiteLight->IsOnSelf())  // a flash hides the change of its row
            GearViews::ShowExtra(row, equip->changeAttributeID[k]);
    }
    ShowAlternatives();
}

void EquipmentRemouldManager::ShowAlternatives() {
    for (const auto& row : alternativeAttribute) row->self->SetOn(false);
    if (!equip) return;
    auto showList = EquipmentDataManager::Instance()->GetAttributeShowList(equip->Part);
    // The shorter list sets the limit: six options on four rows show the first four, and two
    // options leave two rows hidden.
    for (int k = 0; k < std::min(showList.Count(), alternativeAttribute.Count()); k++)
        alternativeAttribute[k]->Show(
            DataManager::Instance()->GetEquipmentChangeAttribute(showList[k].attributeID)->Attribute,
            "+" + NumberText(showList[k].minValue) + "~" + NumberText(showList[k].maxValue));
}

void EquipmentRemouldManager::BtnOfSelect(int pos) {
    beSelectedId = pos;
    // No row has the index -1, so that value clears every select box.
    for (int k = 0; k < equipAttribute.Count(); k++) equipAttribute[k]->selectBox->SetOn(k == pos);
}

void EquipmentRemouldManager::BtnOfChange() {
    constexpr float kFlash = 0.2f;
    const int pos = beSelectedId;
    if (pos == -1) return UIGameManager::CreatTips("Please select the property you want to change first!");
    Ref<EquipmentAttributeItem> row = equipAttribute[pos];
    // The light is tested first, so a second click during the flash buys nothing. A purchase that
    // fails leaves the row untouched.
    if (row->whiteLight->IsOnSelf() || !EquipmentDataManager::Instance()->BuyRemould(equip, pos)) return;
    MDebug::Log("属性变更");
    row->selectBox->SetOn(false);
    row->whiteLight->SetOn(true);
    UIGameManager::ShowPower(EquipmentPanelManager::role);
    // The light goes out before Draw, which would otherwise pass over the row and keep the old
    // attribute on it. The flash ends on the row where it began, while the select box returns to
    // whichever row is selected by then.
    DelayAction(kFlash, [this, row] {
        row->whiteLight->SetOn(false);
        row->swapSign->SetOn(true);
        BtnOfSelect(beSelectedId);
        Draw();
    });
}
