/*
 * Lays out the reward cells after a battle and, in the chase order layout, rolls the main prize on
 * a counter of six digits. A layout with entries in numScrolls takes the chase order path; any
 * other just gets its cells. BuildChaseOrder leaves the digits in finalValue and starts a timed
 * chain: ShowFinalValue turns the reels, then DropEffect and ShowGetThings follow once they have
 * stopped. CallLater names these steps by text, so the names must stay in line with the OPERATION
 * entries.
 */
#include "stages/ui/SuccessGoodsInfo.h"

#include "engine/ui/Label.h"
#include "items/AllItems.h"
#include "modes/ChaseOrders.h"
#include "shell/BattleOrder.h"
#include "stages/ui/PrizeCells.h"
#include "stages/ui/SuccessManager.h"

FIELDS(SuccessGoodsInfo, Component) {
    FIELD(item);
    FIELD(itemNum);
    FIELD(itemParent);
    FIELD_OPTIONAL(multiText);
    FIELD_OPTIONAL(numScrolls);
    FIELD_OPTIONAL(comma);
    FIELD_OPTIONAL(types);
    FIELD_OPTIONAL(multis);
    FIELD_OPTIONAL(firstwin);
    FIELD_OPTIONAL(getThings);
    FIELD_OPTIONAL(GXHD);
    FIELD_OPTIONAL(TextGet);
    FIELD_OPTIONAL(tsetTxt1);
    FIELD_OPTIONAL(tsetTxt2);
    OPERATION(TestButtonJ);
    OPERATION(ShowFinalValue);
    OPERATION(DropEffect);
    OPERATION(ShowGetThings);
}

using Chase = ChaseOrders;

/// How high a reel stands when it shows each digit.
static constexpr Array<float, 10> numValues{{55, 165, 280, 395, 510, 625, 730, 845, 960, 1075}};
// kLargest may not have more than kDigits digits: GetNumValue subtracts the length as an unsigned
// number, and a seventh digit would wrap it round.
static constexpr int kDigits = 6, kLargest = 999999;
static constexpr int kMostTurns = 7;  ///< of the leftmost reel

void SuccessGoodsInfo::OnShown() {
    list.clear();
    if (!numScrolls.empty()) return BuildChaseOrder();
    // itemNum runs parallel to itemParent and tells how many cells go under each.
    for (int parent = 0; parent < itemParent.Count(); parent++)
        for (int i = 0; i < itemNum[parent]; i++) AddCell(itemParent[parent]);
}

void SuccessGoodsInfo::AddCell(Ref<Object> parent) {
    list.push_back(PrizeCells::Of(item->Copy(parent.Get())));
}

/// The chase order that was won, from 0.
static int Fought() { return BattleOrder::Top.stage - Chase::kFirstStage; }

void SuccessGoodsInfo::BuildChaseOrder() {
    // With four entries on a first win, the cell at i = 4 goes under itemParent[1].
    const List<MapDropThings>& mapListThing = SuccessManager::ChallengeTowerDropList;
    firstwin->SetOn(Chase::isFirstWin);
    // The first place is the counter's. The first win of a day adds the last row, which stands apart.
    for (int parent = 0; parent < itemParent.Count(); parent++)
        for (int i = parent == 0 ? 1 : 0; i < itemNum[parent]; i++)
            AddCell(itemParent[Chase::isFirstWin && i == mapListThing.Count() ? 1 : parent]);
    ShowMulti(Fought());
    multiText->SetText(NumberText(Chase::multi));
    // Without drops there is no amount to roll, so no later step is scheduled.
    if (mapListThing.empty()) return;
    JudgeType(mapListThing[0].ID);
    finalValue = GetNumValue(mapListThing[0].Num);
    // Finds the first reel to show. 1200 is "001200", so first is 2 and the comma shows; 850 gives
    // 3 and no comma. For all zeros the search answers npos, which min turns into 5, leaving a
    // single 0.
    const int first = static_cast<int>(std::min(finalValue.find_first_not_of('0'), size_t{kDigits - 1}));
    for (int reel = 0; reel < numScrolls.Count(); reel++) numScrolls[reel]->Parent()->SetOn(reel >= first);
    comma->SetOn(first < kDigits / 2);
    CallLater("ShowFinalValue", 1);
}

void SuccessGoodsInfo::ShowMulti(int level) {
    for (int i = 0; i < multis.Count(); i++) multis[i]->SetOn(i == level);
}

// Any other currency leaves both icons as they were.
void SuccessGoodsInfo::JudgeType(int type) {
    bool diamonds = type == IdOf(AllItems::Diamond);
    if (!diamonds && type != IdOf(AllItems::Gold)) return;
    types[0]->SetOn(diamonds);
    types[1]->SetOn(!diamonds);
}

// Negative amounts become 0 and large ones 999999; the padding gives each reel a digit, as 1200
// becomes "001200".
std::string SuccessGoodsInfo::GetNumValue(int num) {
    std::string digits = std::to_string(std::clamp(num, 0, kLargest));
    return std::string(kDigits - digits.size(), '0') + digits;
}

// A reel shows the digit at its own index, so there may be at most six: at() throws beyond that. A
// 7 stops at numValues[7], which is 845.
void SuccessGoodsInfo::ShowFinalValue() {
    for (int reel = 0; reel < numScrolls.Count(); reel++)
        NumAnimation(numScrolls[reel], kMostTurns - reel,
                     numValues[finalValue.at(static_cast<size_t>(reel)) - '0']);
    // The leftmost reel takes longest, 7 x 0.2 + 1 = 2.4 seconds, so the flash waits until just
    // after it. A change to the turns or durations must be carried over to these delays.
    CallLater("DropEffect", 2.5f);
    CallLater("ShowGetThings", 2.6f);
}

// Runs repeatedly to the height of the 9, then settles on the digit. The lambda copies its values
// because it runs after this call has returned.
void SuccessGoodsInfo::NumAnimation(Ref<Object> reel, int turns, float scrollValve) {
    Tween::MoveLocalY(reel, numValues.back(), 0.2f).SetLoops(turns).OnDone([reel, scrollValve] {
        Tween::MoveLocalY(reel, scrollValve, 1);
    });
}

void SuccessGoodsInfo::DropEffect() {
    GXHD->SetOn(true);
    Tween::Scale(GXHD, {2.6f, 2.6f, 2.6f}, 0.1f).OnDone([flash = GXHD] {
        Tween::Scale(flash, {1, 1, 1}, 0.2f);
    });
}

// TextGet is lit when at least one child is itself switched on.
void SuccessGoodsInfo::ShowGetThings() {
    getThings->SetOn(true);
    for (int i = 0; i < getThings->ChildCount(); i++)
        if (getThings->Child(i)->IsOnSelf()) TextGet->SetOn(true);
}

void SuccessGoodsInfo::TestButtonJ() {
    tsetTxt1->SetText("The current group number is:" + std::to_string(Chase::currentRatePool));
    tsetTxt2->SetText("Currently is the" + std::to_string(Chase::currentRateProgress[Fought()]) + " 个概率");
}
