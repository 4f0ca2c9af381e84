/*
 * Lets the player choose experience chips for the hero panel's hero and plays the preview on a
 * level bar. ChipList, CurChipCount and ChipUIList share one index. OldRoleLevel and OldRoleEXP
 * hold the point the preview has reached, while showRole keeps the hero's real values. Adding,
 * reducing and taking the maximum go through Choose, which limits the count and starts
 * DynamicShowRole; while that steps through levels, IsMove turns further choices away.
 * ClickUseChip ends the choice and leads to HeroWays::Feed.
 */
#include "heropanels/ui/growth/ChoiceleveLUpChipManager.h"

#include "heroes/RoleDataManager.h"
#include "heropanels/ui/HeroWays.h"
#include "heropanels/ui/HerosPanelManager.h"
#include "items/ItemDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/ui/IdleLook.h"

FIELDS(ChipUI, Component) {
    FIELD(ChipGo);
    FIELD(ChipIcon);
    FIELD(Frame);
    FIELD(starParent);
    FIELD(ChipName);
    FIELD(ChipValue);
    FIELD(ChipCount);
    FIELD(ChipCurCount);
    FIELD(ChipAddBtn);
    FIELD(ChipReduceBtn);
    FIELD(ChipMaxBtn);
    FIELD(ChipMinBtn);
}
FIELDS(ChoiceleveLUpChipManager, BasePanel<ChoiceleveLUpChipManager>) {
    FIELD(ChipUIList);
    FIELD(Hero);
    FIELD(RoleLevelAndMaxLevel);
    FIELD(RoleSliderValue);
    FIELD(RoleEXPSlider);
    FIELD(MaxLevelGo);
    FIELD(sureButton);
    OPERATION(ClickAddChipCount);
    OPERATION(ClickReduceChipCount);
    OPERATION(ClickAddMaxChip);
    OPERATION(ClickCancelChip);
    OPERATION(ClickUseChip);
    OPERATION(ClickClose);
}

static constexpr float kSecondsPerLevel = 0.05f, kSecondsToSettle = 0.2f;

static float ShareOfLevel(int level, int exp) {
    return HeroViews::Share(exp, RoleDataManager::ExpBetween(level, level + 1));
}

void ChipUI::Show(const ItemData& item) {
    ChipIcon->sprite = UIGameManager::ItemIcon[item.ItemIcon];
    Frame->sprite = UIGameManager::Instance()->SpriteOfQuality[item.Quality];
    // Only capsules show stars; for a chip the count is 0.
    PanelBase::SetShowStar(starParent, item.IsCapsule() ? item.Quality : 0);
    ChipName->text = item.ItemName;
    ChipValue->text = "Increased experience:" + std::to_string(item.Value);
    // The full amount. In the chip window SetBtnState then replaces it with what is left after the
    // choice.
    ChipCount->text = std::to_string(item.Amount);
}

void ChoiceleveLUpChipManager::_OnEnable() {
    // The hero and the preview's starting point come first, since ShowRoel and Draw both work from
    // them.
    showRole = HerosPanelManager::role;
    OldRoleLevel = showRole->Level;
    OldRoleEXP = showRole->RoleExp;
    ChipList.clear();
    CurChipCount.clear();
    ShowRoel();
    Draw();  // for the list
    if (!ChipList.empty()) ClickAddChipCount(0);
}

/// The bar shows the preview, and stays.
void ChoiceleveLUpChipManager::Draw() {
    for (const auto& chip : ItemDataManager::Instance()->ScreenItemList(ItemKind::ExpChip)) {
        // A known chip is skipped, so its count survives a redraw. The cells are fixed in number,
        // and kinds beyond them are left out.
        if (ChipList.Contains(chip) || ChipList.Count() == ChipUIList.Count()) continue;
        ChipList.push_back(chip);
        CurChipCount.push_back(0);
    }
    // The stock may have shrunk since the choice: 5 chosen with 3 now held becomes 3. Without this
    // MaxChipCount would turn negative.
    for (int i = 0; i < ChipList.Count(); i++)
        CurChipCount[i] = std::min(CurChipCount[i], ChipList[i]->Amount);
    for (int i = 0; i < ChipUIList.Count(); i++) {
        ChipUIList[i]->ChipGo->SetOn(ChipList.HasIndex(i));
        if (ChipList.HasIndex(i)) ChipUIList[i]->Show(*ChipList[i]);
    }
    SetBtnState();
}

void ChoiceleveLUpChipManager::ShowRoel() {
    Hero->Show(showRole);
    RoleEXPSlider->SetValue(
        HeroViews::Share(showRole->RoleExp, RoleDataManager::Instance()->getRoleLevelUpExp(showRole)));
    RoleSliderValue->text = HeroViews::PercentText(RoleEXPSlider->Value());
    SetRoleMaxLevel();
}

void ChoiceleveLUpChipManager::_OnDisable() {
    Tween::KillAll(RoleEXPSlider.Get());
    // A preview cut short would leave this true, and Choose would then ignore each click after the
    // next opening.
    IsMove = false;
    CurChipCount.assign(CurChipCount.size(), 0);
}

void ChoiceleveLUpChipManager::SetBtnState() {
    IdleLook::Set(sureButton, std::ranges::all_of(CurChipCount, [](int chosen) { return chosen == 0; }));
    for (int i = 0; i < ChipList.Count(); i++) {
        ChipUI& cell = *ChipUIList[i];
        // With 5 held and 2 chosen the cell shows 3 and "X2". Taking more needs both a rest and a
        // preview below the highest level; reducing needs only a choice.
        int chosen = CurChipCount[i], left = MaxChipCount(i);
        cell.ChipCount->text = std::to_string(left);
        HeroViews::Show(cell.ChipCount, left > 0);
        cell.ChipCurCount->text = "X" + std::to_string(chosen);
        HeroViews::Show(cell.ChipCurCount, chosen > 0);
        HeroViews::Show(cell.ChipMinBtn, chosen > 0);
        cell.ChipReduceBtn->interactable = chosen > 0;
        cell.ChipAddBtn->interactable = cell.ChipMaxBtn->interactable = left > 0 && !RoleIsMaxLevel();
    }
}

void ChoiceleveLUpChipManager::SetRoleMaxLevel() {
    // The level comes from the preview, so calling this after each step makes the text count along
    // with the bar.
    RoleLevelAndMaxLevel->text = std::to_string(OldRoleLevel) + "/" + std::to_string(showRole->MaxLevel());
    HeroViews::Show(RoleEXPSlider, !RoleIsMaxLevel());
    MaxLevelGo->SetOn(RoleIsMaxLevel());
}

// ---- choosing

void ChoiceleveLUpChipManager::ClickAddChipCount(int i) {
    if (!RoleIsMaxLevel()) Choose(i, CurChipCount[i] + 1);
}

void ChoiceleveLUpChipManager::ClickReduceChipCount(int i) { Choose(i, CurChipCount[i] - 1); }

// The one added to the quotient covers a remainder, and Choose cuts the sum to the stock. If the
// preview already passes the highest level, the missing amount is taken as 0, not as a negative
// number.
void ChoiceleveLUpChipManager::ClickAddMaxChip(int i) {
    // What is missing counts from the preview, which holds what is chosen already.
    int enough = Divide(std::max(0, GetMaxEXP(OldRoleLevel, OldRoleEXP)), ChipList[i]->Value) + 1;
    MDebug::Log(enough <= MaxChipCount(i) ? "添加升到满级所需的经验值道具" : "添加所有经验道具");
    Choose(i, CurChipCount[i] + enough);
}

void ChoiceleveLUpChipManager::Choose(int i, int count) {
    // A click during the level steps is dropped, not queued.
    if (IsMove) return;
    CurChipCount[i] = std::clamp(count, 0, ChipList[i]->Amount);
    SetBtnState();
    StartRoutine(DynamicShowRole());
}

int ChoiceleveLUpChipManager::MaxChipCount(int i) const { return ChipList[i]->Amount - CurChipCount[i]; }

// Counts from the hero's real level, not from the preview, so reducing a choice needs no undoing:
// the target is worked out afresh.
int ChoiceleveLUpChipManager::AllAddExp() const {
    int sum = 0;
    for (int i = 0; i < ChipList.Count(); i++) sum += CurChipCount[i] * ChipList[i]->Value;
    return sum;
}

// Experience from the given point to the hero's highest level. It can be negative if roleExp is
// larger than that distance.
int ChoiceleveLUpChipManager::GetMaxEXP(int roleLevel, int roleExp) const {
    return RoleDataManager::ExpBetween(roleLevel, showRole->MaxLevel()) - roleExp;
}

// ---- the preview

void ChoiceleveLUpChipManager::SlideBar(float to, float seconds) {
    // The old tween must go first, or two would write to the bar at once. The new one starts at
    // the bar's present value, so the movement goes on without a jump.
    Tween::KillAll(RoleEXPSlider.Get());
    Tween::Number(RoleEXPSlider.Get(), RoleEXPSlider->Value(), to, seconds,
                  [bar = RoleEXPSlider](float value) { bar->SetValue(value); });
}

// Must run before the preview moves, because it compares the new level with OldRoleLevel.
// ReduceEXP is the distance from the hero's real state: from level 3 with 20 to level 5 with 10,
// with 300 between the levels, it is 300 + 10 - 20 = 290.
void ChoiceleveLUpChipManager::LogPreview(int level, int exp) const {
    // What the preview has counted in already.
    const int ReduceEXP =
        RoleDataManager::ExpBetween(showRole->Level, OldRoleLevel) + OldRoleEXP - showRole->RoleExp;
    MDebug::Log("角色变化的等级是:" + NumberText(OldRoleLevel), "角色变化的经验是：" + NumberText(OldRoleEXP),
                "减去的经验值是：" + NumberText(ReduceEXP));
    if (RoleIsMaxLevel()) MDebug::Log("角色已经升至最高等级(增加经验前)");
    if (level == OldRoleLevel)
        MDebug::Log("角色增减经验但不升级", "当前经验值：" + NumberText(exp),
                    "当前升级所需经验值：" + NumberText(RoleDataManager::ExpBetween(level, level + 1)));
    else
        MDebug::Log(level > OldRoleLevel ? "角色增减经验且升级" : "角色减少经验且降级",
                    level >= showRole->MaxLevel()
                        ? "角色已经升至最高等级(增加经验后)"
                        : "显示的经验值是：" + NumberText(ShareOfLevel(level, exp)));
}

Routine ChoiceleveLUpChipManager::DynamicShowRole() {
    MDebug::Log("增加的经验值是：" + std::to_string(AllAddExp()));
    Array<int, 2> reached = RoleDataManager::Instance()->PreGetLevel(showRole, AllAddExp());
    int level = reached[0], exp = reached[1];
    LogPreview(level, exp);
    // Set before the first wait, so no second routine can change OldRoleLevel while this one
    // steps. Without a change of level the loop is skipped and nothing waits.
    IsMove = level != OldRoleLevel;
    while (OldRoleLevel != level) {
        bool up = level > OldRoleLevel;
        // From level 3 to 5 the bar fills, jumps to 0 and fills again, 0.05 seconds for each
        // level. On the way down it empties and jumps to 1, ready to empty again.
        SlideBar(up ? 1 : 0, kSecondsPerLevel);
        co_await Seconds(kSecondsPerLevel);
        OldRoleLevel += up ? 1 : -1;
        RoleEXPSlider->SetValue(up ? 0 : 1);
        SetRoleMaxLevel();
    }
    OldRoleEXP = exp;
    // Choices are open again before the last slide ends; a new one is harmless to it, since
    // SlideBar stops the running tween.
    IsMove = false;
    SlideBar(ShareOfLevel(level, exp), kSecondsToSettle);
    RoleSliderValue->text = RoleIsMaxLevel() ? "100%" : HeroViews::PercentText(ShareOfLevel(level, exp));
    // Choose set the buttons before the preview moved. Whether more may be added depends on the
    // level reached now, so they are set again.
    SetBtnState();
}

// ---- feeding

void ChoiceleveLUpChipManager::ClickUseChip() {
    if (AllAddExp() > 0)
        ClickSure();
    else
        UIGameManager::OpenPopWindow("You have not selected a chip, please choose first", {}, {});
}

List<GoodsInfo> ChoiceleveLUpChipManager::ShowCurChip() const {
    List<GoodsInfo> chips;
    for (int i = 0; i < ChipList.Count(); i++)
        if (CurChipCount[i] > 0) chips.emplace_back(ChipList[i]->ItemID, CurChipCount[i], 1);
    return chips;
}

void ChoiceleveLUpChipManager::ClickSure() {
    // Collected before closing, because _OnDisable sets each count to 0 and the list would come
    // out empty.
    const List<GoodsInfo> chips = ShowCurChip();
    ClickClose();
    HeroWays::Feed(showRole, chips);
}
