/*
 * Fills the windows that raise a skin's level and passes their clicks on to SkinGrowth. A static
 * OnShow stores the skin's id before its window opens, and Draw then reads that id, so a window
 * can be redrawn at any time without arguments. SkinGrowthWindow fills the two columns that both
 * windows have, the present level and the one aimed at. The vouchers are described by two parallel
 * arrays, which the second window reads through VoucherOf. Payment and the change of level itself
 * are left to SkinGrowth.
 */
#include "skins/ui/UpgradeSkinPanelManager.h"

#include "heroes/RoleDataManager.h"
#include "heroes/SkinDataManager.h"
#include "heroes/ui/HeroViews.h"
#include "items/Deals.h"
#include "items/ItemDataManager.h"
#include "items/ui/ItemGrid.h"
#include "items/ui/PriceMark.h"
#include "shell/UIGameManager.h"
#include "skins/SkinGrowth.h"

ENUM(UpgradeType, 三星直升券, 四星直升券, 五星直升券);

FIELDS(SkinGrowthWindow, PanelBase) {
    FIELD(currentLevel);
    FIELD(currentfullAttribute);
    FIELD(currentPower);
    FIELD(addLevel);
    FIELD(addfullAttribute);
    FIELD(addPower);
    FIELD(ItmeInfoParent);
    OPERATION(OnPointUpCloseItem);
}
FIELDS(UpgradeSkinPanelManager, SkinGrowthWindow) {
    FIELD(upgradeGold);
    FIELD(skinName);
    FIELD(roleIcon);
    FIELD(fiveStarRoot);
    FIELD(skinLevelSprite);
    FIELD(UpgradeBtn);
    FIELD(promoteAStar);
    FIELD(FullLevelGo);
    FIELD(materials);
    OPERATION(OnClickUpdateBtn);
    OPERATION(OnClickPormoteAStar);
    OPERATION(OnClose);
    OPERATION(OnPointDownItem);
    OPERATION(AddMaterialsTest);
    OPERATION(AddCoin);
}
FIELDS(UpdateSkinMaterial) {
    FIELD(icon);
    FIELD(selectedImage);
    FIELD(materialCount);
    FIELD(type);
}
FIELDS(ParticularUpgradeSkinManager, SkinGrowthWindow) {
    FIELD(materials);
    OPERATION(OnClickMaterialDown);
    OPERATION(OnClickUpgrade);
    OPERATION(OnClose);
    OPERATION(OnPointDownItem);
    OPERATION(AddSkinMaterials);
}
FIELDS(UpgradeSkinFailManager, BasePanel<UpgradeSkinFailManager>) {
    FIELD(tipsTxt);
    OPERATION(OnClose);
}

namespace {

// A voucher's item, and the skin level that it leads to.
struct Voucher {
    AllItems item;
    int level;
};
// By UpgradeType, from 1.
constexpr Array materialsList{AllItems::ThreeStarTicket, AllItems::FourStarTicket, AllItems::FiveStarTicket};
// Same order as materialsList, since VoucherOf reads both at one place.
constexpr Array TypeLevelDic{15, 20, 25};
// The enum starts at 1 and the arrays at 0: 四星直升券 is 2, so place 1 gives FourStarTicket and level
// 20. The type must be one of the three vouchers, as the place isn't checked.
Voucher VoucherOf(UpgradeType type) {
    const int place = static_cast<int>(type) - 1;
    return {materialsList[place], TypeLevelDic[place]};
}

int LevelOf(int skin) { return SkinDataManager::Instance()->getSkinLevel(skin); }
int Held(AnyItem item) { return ItemDataManager::Instance()->getItemAmount(item); }

// The bonus comes as a fraction: 0.125 is shown as "12.5%" with `oneDecimal`.
std::string BonusText(int skin, int level, bool oneDecimal) {
    const float percent = SkinDataManager::Instance()->getSkinFullAttributeBonusWithLevel(skin, level) * 100;
    return (oneDecimal ? FixedText(percent, 1) : NumberText(percent)) + "%";
}
// The power is worked out for the level passed in, not the one the skin has, so the same text
// serves both columns.
std::string PowerText(int skin, int level) {
    return NumberText(RoleDataManager::Instance()->CalculatePowerWithSkinLevel(skin, level));
}

/// The icon's parent is the cell, and its frame.
void ShowNeed(Ref<Image> icon, Ref<Label> count, AnyItem item, int need) {
    // The amount held is orange-red below the need and green from the exact need on. Holding 3 of
    // 5 gives a coloured 3, then "/5" in the label's own colour.
    const int held = Held(item);
    ItemGrid::ShowFramed(icon, item);
    count->text = (held < need ? "<color=#FF4500>" : "<color=#00FF00>") + NumberText(held) + "</color>/" +
                  NumberText(need);
}

}  // namespace

// ---- What the two share

void SkinGrowthWindow::ShowCurrent(int skin) {
    const int level = LevelOf(skin);
    currentLevel->text = NumberText(level);
    currentfullAttribute->text = BonusText(skin, level, true);
    currentPower->text = PowerText(skin, level);
}

// The level the skin already has counts as reached too. At level 17 a voucher for 15 gives
// "lvmax", one for 20 shows the values of level 20.
void SkinGrowthWindow::ShowTarget(int skin, int level, bool oneDecimal) {
    if (level > maxSkinLevel || level <= LevelOf(skin)) {
        addLevel->text = addfullAttribute->text = addPower->text = "lvmax";
        return;
    }
    addLevel->text = NumberText(level);
    addfullAttribute->text = BonusText(skin, level, oneDecimal);
    addPower->text = PowerText(skin, level);
}

// All cells share one name label, which is hung on the cell that is pressed. The position is set
// after the parent because it is measured from that cell.
void SkinGrowthWindow::ShowItemName(Ref<Image> icon, int item) {
    constexpr float kAboveCell = 90;
    ItmeInfoParent->SetOn(true);
    ItmeInfoParent->SetParent(icon->Owner().Parent().Get(), false);
    ItmeInfoParent->SetLocalPosition({0, kAboveCell, 0});
    ItmeInfoParent->Child(0)->Get<Label>()->text = UIGameManager::GetItmeName(item);
}

// ---- One level

void UpgradeSkinPanelManager::_OnDisable() { OnPointUpCloseItem(); }

// Redraws everything from CurrentSkinID. An id without a role leaves the window as it was.
void UpgradeSkinPanelManager::Draw() {
    using SkinLevels::PerStar;
    auto skin = RoleDataManager::Instance()->FindRoleNotClone(CurrentSkinID);
    if (!skin) return;
    const int level = LevelOf(CurrentSkinID);
    ItemGrid::ShowFramed(roleIcon, CurrentSkinID);
    // Must follow ShowFramed, so that the small head is the picture that stays.
    roleIcon->sprite = UIGameManager::GetSprite(CurrentSkinID, true);  // the small head
    skinName->text = skin->BackIcon;
    ShowCurrent(CurrentSkinID);
    // Each star takes its own share of the level. With five levels to a star, level 17 fills stars
    // 0 to 2 (sprite 0), gives star 3 two fifths (5 - 2, sprite 3) and leaves star 4 empty (sprite
    // 5). The list therefore needs PerStar + 1 sprites.
    for (int star = 0; star < fiveStarRoot->ChildCount(); star++)
        fiveStarRoot->Child(star)->Get<Image>()->sprite =
            skinLevelSprite[PerStar - std::clamp(level - star * PerStar, 0, PerStar)];
    ShowTarget(CurrentSkinID, level + 1, true);
    ShowNeededMaterials();
    const bool full = level >= maxSkinLevel;
    promoteAStar->SetOn(!full);
    UpgradeBtn->SetOn(!full);
    FullLevelGo->SetOn(full);
}

// Keeps the materials in skinUpgradeData, because OnPointDownItem and AddMaterialsTest read them
// later. An empty price leaves the gold label untouched and hides all the cells.
void UpgradeSkinPanelManager::ShowNeededMaterials() {
    skinUpgradeData = SkinGrowth::PriceOfLevel(CurrentSkinID);
    if (!skinUpgradeData.empty()) {
        // Gold is the last entry of the price. It is taken off the list, as it has a label of its
        // own and would otherwise fill a material cell.
        const int gold = skinUpgradeData.back().Num;
        skinUpgradeData.pop_back();
        upgradeGold->text = NumberText(gold);
        PriceMark::Set(upgradeGold, AllItems::Gold, gold);
    }
    for (int i = 0; i < materials.Count(); i++) {
        materials[i].icon->Owner().Parent()->SetOn(skinUpgradeData.HasIndex(i));
        if (skinUpgradeData.HasIndex(i))
            ShowNeed(materials[i].icon, materials[i].materialCount, skinUpgradeData[i].Type,
                     skinUpgradeData[i].Num);
    }
}

void UpgradeSkinPanelManager::OnClickUpdateBtn() { SkinGrowth::BuyLevel(CurrentSkinID); }

// `position` counts both the cells and the materials, so only a cell that ShowNeededMaterials has
// left visible may call this.
void UpgradeSkinPanelManager::OnPointDownItem(int position) {
    ShowItemName(materials[position].icon, skinUpgradeData[position].Id());
}

// The skin is set before the window is shown, because the window's _OnEnable picks a voucher by
// that skin's level.
void UpgradeSkinPanelManager::OnClickPormoteAStar() {
    ParticularUpgradeSkinManager::OnShow(CurrentSkinID);
    ShowPanel(PanelName::ParticularUpgradeSkin_Window, true);
}

// Works on a copy, so the needs on display keep their numbers. Gold was taken off the list before
// and has its own button, AddCoin.
void UpgradeSkinPanelManager::AddMaterialsTest() {
    List<GoodsInfo> goods = skinUpgradeData;
    for (GoodsInfo& need : goods) need.Num *= 10;
    Deals::GiveForTest(goods);
}

void UpgradeSkinPanelManager::AddCoin() { Deals::GiveForTest({{AllItems::Gold, 10000, 1}}); }

// ---- Straight to a star

void ParticularUpgradeSkinManager::_OnEnable() {
    // Goes from the largest voucher down, so the last match is the smallest that helps. At level
    // 17, type 3 (25) and then type 2 (20) match and type 1 (15) doesn't, which leaves 2. From
    // level 25 on nothing matches and the former choice stays.
    for (int type = materialsList.Count(); type > 0; type--)
        if (LevelOf(currentSkinID) < TypeLevelDic[type - 1]) upgradeType = static_cast<UpgradeType>(type);
}

void ParticularUpgradeSkinManager::Draw() {
    if (!RoleDataManager::Instance()->FindRoleNotClone(currentSkinID)) return;
    ShowCurrent(currentSkinID);
    for (const UpdateSkinMaterial& cell : materials) {
        const Voucher voucher = VoucherOf(cell.type);
        // Vouchers that wouldn't raise the skin are hidden together with their cell.
        cell.icon->Owner().Parent()->SetOn(LevelOf(currentSkinID) < voucher.level);
        ShowNeed(cell.icon, cell.materialCount, voucher.item, 1);
        cell.selectedImage->SetOn(cell.type == upgradeType);
    }
    ShowTarget(currentSkinID, VoucherOf(upgradeType).level, upgradeType == UpgradeType::ThreeStars);
}

// The number is cast unchecked and later indexes the voucher arrays, so the buttons may pass only
// 1 to 3. Draw moves the mark and shows the new target.
void ParticularUpgradeSkinManager::OnClickMaterialDown(int type) {
    upgradeType = static_cast<UpgradeType>(type);
    Draw();
}

// Here the cell's place picks the voucher, while Draw goes by the cell's `type`. The cells must
// therefore stand in the order of materialsList.
void ParticularUpgradeSkinManager::OnPointDownItem(int position) {
    ShowItemName(materials[position].icon, IdOf(materialsList[position]));
}

// When the voucher isn't used, the window stays open. After one that leads to the top level, the
// window below is closed as well, since it has no further level to sell.
void ParticularUpgradeSkinManager::OnClickUpgrade() {
    const Voucher voucher = VoucherOf(upgradeType);
    if (!SkinGrowth::UseVoucher(currentSkinID, voucher.item, voucher.level)) return;
    OnClose();
    if (auto below = UpgradeSkinPanelManager::Instance();
        below && below->IsOn() && voucher.level == maxSkinLevel)
        below->OnClose();
}

void ParticularUpgradeSkinManager::AddSkinMaterials() {
    for (AllItems voucher : materialsList) Deals::GiveForTest({{voucher, 1, 1}});
}

// ---- The message

void UpgradeSkinFailManager::_OnEnable() { tipsTxt->text = tips; }
