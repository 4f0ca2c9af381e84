/*
 * Draws the shop tab of the summon chests, starts what its buttons ask for, and fills the window
 * that previews a chest. Draw loads the record and turns it into button texts, prices, hint dots
 * and countdowns; the countdowns alone are also renewed on each frame. A summon leaves here as a
 * Deal with its display and its failure notice attached, and Deals::Buy carries it on. The preview
 * takes its contents through static fields, so they have to be set before its panel opens.
 */
#include "items/shop/ui/AllChectManager.h"

#include "engine/ui/Controls.h"
#include "items/Deals.h"
#include "items/GiftDataManager.h"
#include "items/ItemsManager.h"
#include "items/shop/ui/NoEnoughStoneWindow.h"
#include "items/shop/ui/PreviewWindow.h"
#include "items/shop/ui/SummonShow.h"
#include "items/ui/Cost.h"
#include "items/ui/ItemGrid.h"
#include "sdk/LChannelID.h"
#include "shell/TimeDataManager.h"
#include "shell/TutorialSystem.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/ui/RateShowWindow.h"
#include "shell/ui/UIManagerBase.h"

FIELDS(AllChectManager, Drawn) {
    FIELD(CallOneText);
    FIELD(CallOneText_Super);
    FIELD(FreeTime);
    FIELD(FreeTime_Super);
    FIELD(notFreeTip);
    FIELD(notFreeTip_Super);
    FIELD(notYetFree);
    FIELD(notYetFree_Super);
    FIELD(CallOneHintPoint);
    FIELD(CallOneHintPoint_Super);
    FIELD(freeColdDown);
    FIELD(freeSuperColdDown);
    FIELD(remainTimesText);
    FIELD(stones);
    FIELD(stones_Super);
    FIELD(priceOne);
    FIELD(priceOne_Super);
    FIELD(teach);
    FIELD(teachButton);
    FIELD(callButtons);
    OPERATION(BtnOfGalaxyCall);
    OPERATION(BtnOfPreview);
    OPERATION(BtnOfTeach);
}

static void Open(PanelName panel) { UIManagerBase::Instances->OpenPanel(panel, true, true); }

void AllChectManager::ShowCountdowns() {
    const DateTime now = TimeDataManager::NowTime().shown, today = now.Date();
    // Days until the next day 1, when the week turns: day 0 gives 1, day 1 gives 7 and day 6 gives
    // 2. The result is never 0, so on day 1 itself the countdown runs to the following week.
    const int dayToNextWeek = today.DayOfWeek() == 0 ? 1 : 8 - today.DayOfWeek();
    freeColdDown->SetText(ChangeToGeneral(today.AddDays(1) - now));
    freeSuperColdDown->SetText(ChangeToGeneral(today.AddDays(dayToNextWeek) - now));
}

std::string AllChectManager::ChangeToGeneral(TimeSpan time) {
    return (time.Days() < 1 ? "" : NumberText(time.Days()) + "d") + NumberText(time.Hours()) + "h" +
           NumberText(time.Minutes()) + "m";
}

void AllChectManager::Draw() {
    // Has to come first, since the questions below are answered from the state held in memory.
    ReadData();
    haveFree = HaveFreeCall();
    haveFree_Super = HaveSuperFree();
    const bool carrier = LChannelID::IsCU() || LChannelID::IsCT();  // they allow nothing to be called free
    const std::string word = carrier ? "" : "free";
    FreeTime->SetText("Today " + word + " time" + NumberText(int{haveFree}) + "/1 times");
    FreeTime_Super->SetText(word + " times" + NumberText(int{haveFree_Super}) + "/1 times this week");

    const bool open = FreeSummonsAreOpen();
    notYetFree->SetOn(!open);
    notYetFree_Super->SetOn(!open);
    // A chest that is free shows its count and dot; one that is open but used up shows the tip and
    // the box with the countdown. Before the opening both tip and countdown stay off, and the
    // notYetFree note takes their place.
    auto draw = [&](bool free, Label& button, Label& count, Object& tip, Object& dot, Label& countdown) {
        button.SetText(!free ? "Summon once" : carrier ? "Summon" : "Free summon");
        count.Owner().SetOn(free);
        dot.SetOn(free);
        tip.SetOn(open && !free);
        countdown.Owner().Parent()->SetOn(open && !free);
    };
    draw(haveFree, *CallOneText, *FreeTime, *notFreeTip, *CallOneHintPoint, *freeColdDown);
    draw(haveFree_Super, *CallOneText_Super, *FreeTime_Super, *notFreeTip_Super, *CallOneHintPoint_Super,
         *freeSuperColdDown);
    priceOne->Show(AllItems::LightStone, haveFree ? 0 : 1);
    // The tutorial's summon costs nothing either, though the button text and the dot follow
    // haveFree_Super alone.
    priceOne_Super->Show(AllItems::ShiningLightStone, haveFree_Super || IsTutorialAward() ? 0 : 1);
    // 12 paid summons leave 38; the floor of 0 keeps a count above the limit from showing as
    // negative.
    remainTimesText->SetText("Remaining today" + NumberText(std::max(0, kDailyLimit - normalNum)) + " times");
    Cost::Lead(callButtons, LeftToday());
    teachButton->SetOn(haveFree && haveFree_Super);
    stones->SetText(NumberText(ItemsManager::GetItems(AllItems::LightStone)));
    stones_Super->SetText(NumberText(ItemsManager::GetItems(AllItems::ShiningLightStone)));
    ShowCountdowns();
}

// ---- Summoning

void AllChectManager::BtnOfGalaxyCall(int typeId) {
    const auto chest = static_cast<GALAXY_TYPE>(typeId);
    Deal summon = Summon(chest);
    // The deal's own callback is copied into the new one before the assignment replaces it, and it
    // runs first; without that call, what Summon attached would be lost. The price is read at the
    // press, so the notice names the cost of this very attempt.
    summon.unpaid = [count = summon.unpaid, price = PriceOf(chest)] {
        count();
        NoEnoughStoneWindow::OnShow(price.Type, price.Num);
    };
    const bool plain = chest == GALAXY_TYPE::Once || chest == GALAXY_TYPE::Ten;
    summon.show = SummonShow::Of(plain ? "chest-galaxy" : "chest-super");
    Deals::Buy(summon);
}

void AllChectManager::BtnOfPreview(int id) {
    PreviewWindow::OnShowJ(id);
    PreviewWindow::OnShow(GiftDataManager::Instance()->GetPreviewGoods(id), CountOf(id));
    Open(PanelName::Preview_Window);
}

void AllChectManager::BtnOfTeach() {
    MDebug::LogError("开始教程");
    // Asks the state again, because haveFree and haveFree_Super are only as recent as the last
    // Draw.
    if (HaveSuperFree() && HaveFreeCall()) TutorialState::BeginTutorial(teach);
}

// ---- What a chest holds

FIELDS(PreviewWindow, BasePanel<PreviewWindow>) {
    FIELD(cell);
    FIELD(gridParent);
    FIELD(rateButton);
}

void PreviewWindow::OnShow(List<int> _iconId, int _num) {
    iconId = std::move(_iconId);
    num = _num;
}

void PreviewWindow::_Awake() {
    // curId is read at the press, not at the wiring, so this one handler serves whichever chest is
    // previewed.
    rateButton->onClick.Add(this,
                            [this] { ShowRateWindow(curId == static_cast<int>(GALAXY_TYPE::Ten) ? 0 : 1); });
}

void PreviewWindow::_OnEnable() {
    // Cells are kept between openings and only added, never removed. After a chest with 12 goods,
    // one with 8 reuses the first 8 and the loop below hides the other 4.
    while (gridList.Count() < iconId.Count())
        gridList.push_back(cell->Owner().Copy(gridParent.Get())->Get<ItemGrid>());
    for (int i = 0; i < gridList.Count(); i++) {
        gridList[i]->self->SetOn(iconId.HasIndex(i));
        if (!iconId.HasIndex(i)) continue;
        gridList[i]->Show({iconId[i], num, 1});
        gridList[i]->itemNum->SetText(NumberText(num));
    }
    gridParent->GetAbove<ScrollView>()->ScrollToTop();
}

void PreviewWindow::ShowRateWindow(int id) {
    RateShowWindow::OnShow(id);
    ShowPanel(PanelName::RateShow_Window);
}
