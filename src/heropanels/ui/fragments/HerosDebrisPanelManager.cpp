/*
 * Shows how many of a hero's fragments are held and needed, and lists the stages that give them.
 * The static role must be set before the panel is drawn. Each draw rebuilds places from the
 * SceneID list of the fragments, and cell i of SceneInfo belongs to places[i]. A click on a cell
 * looks the stage up there, tests its lock and chooses the target panel by the range its id falls
 * in.
 */
#include "heropanels/ui/fragments/HerosDebrisPanelManager.h"

#include "events/welfare/ui/WelfareCenterWindow.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/RoleQuality.h"
#include "heropanels/ui/HeroWays.h"
#include "items/Deals.h"
#include "items/rows/ItemData.h"
#include "items/ui/Cost.h"
#include "save/PlayerDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "stages/MapDataManager.h"
#include "stages/rows/MapData.h"
#include "stages/ui/WSweepManager.h"

FIELDS(_SceneInfo, Component) {
    FIELD(Chapter);
    FIELD(Content);
    FIELD(Lock);
}
FIELDS(HerosDebrisPanelManager, BasePanel<HerosDebrisPanelManager>) {
    FIELD(Hero);
    FIELD(Name);
    FIELD(Total);
    FIELD(Describe);
    FIELD(MonthCard);
    FIELD(speacialGetWay);
    FIELD(BtnGet);
    FIELD(ScrollRect);
    OPERATION(GoToMonthCard);
    OPERATION(GoToSpeacialGetWay);
    OPERATION(TestAddDebris);
}

// Values that may stand in a SceneID list among the stage ids and name a source that is no stage.
static constexpr int kByMonthCard = -1, kByOwnMissions = -2;
static constexpr int kLastStoryStage = 99;

static constexpr IdRange kEventHeroes{1100, 1105};

// Event stages depend on the event being active, not on progress. Story stages open with
// Player.Scene: at 12, stage 12 is open and 13 is locked. Other stages above 99 count as open
// here.
static bool IsLocked(int stage) {
    if (kEventHeroes.Has(stage)) return !WelfareCenterWindow::CheckButtonActive(WELFARE_ENUM::Quenmar);
    return stage <= kLastStoryStage && PlayerDataManager::Instance()->Player.Scene < stage;
}

void HerosDebrisPanelManager::Draw() {
    WelfareRecord::GetActivityTime();
    SetDefaultValue();
    CreatHowToGetPanel();
}

void HerosDebrisPanelManager::SetDefaultValue() {
    Ref<RoleDataManager> roles = RoleDataManager::Instance();
    auto hero = roles->FindRoleInRolelist(role);
    auto fragments = roles->getDebrisOfRole(role);
    const bool hasAllStars = hero->Quality >= HeroData::kTopQuality;
    // A hero not yet owned needs the amount of its own quality, an owned one that of the next: at
    // quality 3, row 3 or row 4. Top quality is tested first, so an owned hero never asks for a
    // row above it.
    int need = hasAllStars ? roles->GetBreakNeedDebris(hero)
                           : roles->getRoleQualityData(hero->Quality + (hero->isOwn ? 1 : 0))->Need;
    Hero->Show(hero);
    Name->text = fragments->ItemName;
    // Ownership is tested first, so a hero of top quality that is not owned still shows the
    // fragments' own description.
    Describe->text = !hero->isOwn  ? fragments->Describe
                     : hasAllStars ? "This hero is yours. Fragments now pay for breakthroughs."
                                   : "This hero is yours. Enough fragments add the next star.";
    Cost::HaveNeed(Total, fragments->Amount, need, Cost::Order::NeedFirst);
    // Must follow HaveNeed, because it puts the prefix before the text that call leaves in Total.
    Total->text = "need:" + Total->text;
}

void HerosDebrisPanelManager::CreatHowToGetPanel() {
    int marker = 0;
    places.clear();
    auto fragments = RoleDataManager::Instance()->getDebrisOfRole(role);
    for (int entry : fragments->SceneID) {
        // A marker ends the list, so at most one is found. From {5, 12, -1, 20} come the places 5
        // and 12 and the month card's button; 20 is not read.
        if (entry == kByMonthCard || entry == kByOwnMissions) {
            marker = entry;
            break;
        }
        // Ids without map data are dropped here, which lets UpdateGetPanel use the record without
        // a test.
        if (MapDataManager::getMapData(entry)) places.push_back(entry);
    }
    MonthCard->SetOn(marker == kByMonthCard);
    speacialGetWay->SetOn(marker == kByOwnMissions);
    // The click carries an index and reads places when it happens, so a cell stays right after
    // places is rebuilt for another hero.
    HeroViews::ShowCells(SceneInfo, places.Count(), BtnGet, ScrollRect, "Cell",
                         Weak(this, [this](int i) { BtnOfTrunToTollge(places[i]); }));
    UpdateGetPanel();
}

void HerosDebrisPanelManager::UpdateGetPanel() {
    for (int i = 0; i < places.Count(); i++) {
        auto stage = MapDataManager::getMapData(places[i]);
        SceneInfo[i]->Chapter->text = stage->MapChapter;
        SceneInfo[i]->Content->text = stage->MapName;
        SceneInfo[i]->Lock->SetOn(IsLocked(places[i]));
    }
}

void HerosDebrisPanelManager::BtnOfTrunToTollge(int a) {
    // A locked cell can still be clicked, so the lock is tested again and the panel stays open.
    if (IsLocked(a)) {
        UIGameManager::CreatTips("The level is not turned on!");
        return;
    }
    HidePanelSelf();
    // This single id is compared before the ranges, so it wins over any range it might fall in.
    // Apart from it, 150 leads to the prison, 1250 to the bosses and 300 to the tower.
    if (a == WSweepManager::SABRETH_LEVEL) {
        OpenStageEntry(WSweepManager::kSabreth);
    } else if (a <= kLastStoryStage) {
        // Level and mode are shared state and are set before the sweep panel is opened.
        UIGameManager::CurrentLevel = a;
        UIGameManager::tollgateMode = TOLLGATE_MODE::Normal;
        OpenStageEntry(WSweepManager::kStory);
    } else if (kEventHeroes.Has(a)) {
        WelfareCenterWindow::OnShow(WELFARE_ENUM::Quenmar);
        ShowPanel(PanelName::WelfareCenter_Window);
    } else {
        constexpr IdRange kPrison{100, 199}, kWorldBosses{1200, 1299};
        HeroWays::ToMode(kPrison.Has(a)        ? PanelName::WPrisonPanel
                         : kWorldBosses.Has(a) ? PanelName::BossSelectPanel
                                               : PanelName::WPlasmaTowerPanel);
    }
}

void HerosDebrisPanelManager::OpenStageEntry(int kind) {
    WSweepManager::OnShow(kind);
    HeroWays::LeaveFor(PanelName::WSweepPanel);
}

void HerosDebrisPanelManager::GoToMonthCard() {
    HidePanelSelf();
    HeroWays::ToMonthCard();
}

void HerosDebrisPanelManager::GoToSpeacialGetWay() {
    HidePanelSelf();
    MDebug::Log("专属任务获取");
}

void HerosDebrisPanelManager::TestAddDebris() { Deals::GiveForTest({{role->DebrisID, 10, 1}}); }
