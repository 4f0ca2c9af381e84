/*
 * Fills the panel before a battle for four kinds of stage and leads on to the fight or the sweep.
 * The static tollType and the chosen level decide which map row Stage() finds, so both must be set
 * before the panel is enabled. SetShowUI writes what belongs to the stage, while Draw writes the
 * team, the VIP texts and the counts. A fight passes its checks, pays energy, waits for the
 * energy's flight and then hands a BattleOrder to UIGameManager. A sweep goes through the warning
 * window, or through a video whose reward is granted directly.
 */
#include "stages/ui/WSweepManager.h"

#include "data/DataManager.h"
#include "engine/ui/Controls.h"
#include "events/rows/VIPInfoXml.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/SkillData.h"
#include "items/Deals.h"
#include "items/EnergysManager.h"
#include "items/ItemsManager.h"
#include "items/VipTowerSys.h"
#include "items/ui/ItemGrid.h"
#include "items/ui/PriceMark.h"
#include "recharge/VideoPlayManager.h"
#include "save/MPlayerPrefs.h"
#include "save/PlayerDataManager.h"
#include "shell/BattleOrder.h"
#include "shell/SendPageJumpManager.h"
#include "shell/TutorialSystem.h"
#include "shell/UIGameManager.h"
#include "shell/base/Bring.h"
#include "shell/base/MDebug.h"
#include "shell/ui/IdleLook.h"
#include "shell/ui/TipsWindow.h"
#include "stages/FROMTYPE.h"
#include "stages/MapDataManager.h"
#include "stages/StageEntry.h"
#include "stages/ui/HeroEvents.h"
#include "stages/ui/PrisonReadyHeroUI.h"
#include "stages/ui/PrizeCells.h"
#include "stages/ui/SweepResultsManager.h"
#include "stages/ui/TollgatePanelManager.h"
#include "stages/ui/WarningSweepmanager.h"

FIELDS(WSweepManager, BasePanel<WSweepManager>) {
    FIELD(Title);
    FIELD(StorySection);
    FIELD(SabrethSection);
    FIELD(HalveroSection);
    FIELD(QuenmarSection);
    FIELD(EnemyHead);
    FIELD(StageName);
    FIELD(StageLevel);
    FIELD(StageDescribe);
    FIELD(TeamNote);
    FIELD(StageStars);
    FIELD(LeftArrow);
    FIELD(RightArrow);
    FIELD(BossFragmentIcon);
    FIELD(BossFragmentName);
    FIELD(BossFragmentCount);
    FIELD(BossFragmentSlider);
    FIELD(EnemyStars);
    FIELD(RemainText);
    FIELD(Drops);
    FIELD(DropName);
    FIELD(SweepHeroUIList);
    FIELD(skillIcon);
    FIELD(skillInfo);
    FIELD(VipNow);
    FIELD(VipNext);
    FIELD(BtnFight);
    FIELD(BtnSweep);
    FIELD(BtnFreeSweep);
    FIELD(EnergyCost);
    FIELD(SweepValumCount);
    FIELD(EnergyMoveSpeed);
    OPERATION(ClickStarFight);
    OPERATION(ClickSweep);
    OPERATION(BtnOfFreeSweep);
    OPERATION(ChangeCheckpoint);
    OPERATION(ClcikRepalceHero);
    OPERATION(OnPointDownShowDrop);
    OPERATION(OnPointDownShowSkill);
    OPERATION(OnPointUp);
    OPERATION(ClickShowMonster);
    OPERATION(ReWriteReturnFuction);
    OPERATION(CreatSweepValum);
}

namespace {

// The event level is added to these to get the map's ID, so Halvero's levels 0 to 2 are 1100 to
// 1102 and Quenmar's start right behind them. A fourth Halvero level would run into Quenmar's
// first. The form tables below also hold three entries, so a level must stay within 0 to 2.
constexpr int kFirstHalveroStage = 1100, kFirstQuenmarStage = 1103;
/// By an event's level: the form that its hero fights in.
constexpr Array<int, 3> kHalveroForms{{5028, 5133, 5133}}, kQuenmarForms{{5037, 5135, 5135}};
constexpr Vec3 kEnergyGoal{449, -232, 0};  ///< on the fight button
/// Chances of the free sweep in percent. The lower one is for a high VIP who has no ticket.
constexpr int kFreeSweepChance = 50, kHighVipFreeSweepChance = 30, kHighVip = 4;
// ShowPaidSweep compares the VIP level with this number, while ClickSweep and ShowCounts ask the
// sweeping flag of the VIP data. A change to one has to be matched in the other, and in the tip
// that names VIP 3.
constexpr int kSweepVip = 3;

// This is the live list, not a copy. Slot 0 is the leader, and an empty slot holds null.
Rows<HeroData>& Team() { return UIGameManager::Instance()->ToPlayRole; }
int Tickets() { return ItemsManager::GetItems(AllItems::SweepTicket); }
Shared<HeroData> BossOf(const MapData& stage) {
    return RoleDataManager::Instance()->FindRoleNotClone(stage.BossID[0]);
}

/// On the first way through some stages.
bool LendsHero() {
    // Besides the mode and the demo check, the stage must be the one that the player's Scene value
    // points at: with Scene at 7, stage 7 qualifies and stage 6 does not.
    return !StageEntry::IsElite() && UIGameManager::IsMonthCardDemo() &&
           UIGameManager::CurrentLevel == PlayerDataManager::Instance()->Player.Scene;
}

// Null when slot 0 is empty, even if other slots are filled, so callers must test the result.
Shared<SkillData> LeaderSkill(const Rows<HeroData>& team) {
    return team[0] ? DataManager::Instance()->Skills.Get(team[0]->CaptainSkill) : nullptr;
}

}  // namespace

// ---- attempts ---------------------------------------------------------------------------------

void WSweepManager::ReadHalveroRemainNum(int index) {
    remainNumHlvr = HalveroLevelChooseManager::GetRemainEnterCount()[index];
}

// Counts down the cached number, not the stored one, so ReadHalveroRemainNum must have run for the
// same index before. ClickStarFight sees to that by calling AttemptsLeft.
void WSweepManager::ReduceHlvrRemainNum(int index) {
    remainNumHlvr--;
    SaveHalveroRemainNum(index);
}

void WSweepManager::SaveHalveroRemainNum(int index) {
    HalveroLevelChooseManager::SetRemianEnterCount(index, remainNumHlvr);
}

// Means something for Halvero and Quenmar only; with other types it still returns Quenmar's level.
int WSweepManager::EventLevel() {
    return tollType == kHalvero ? HalveroLevelChooseManager::currentSelectedLevel
                                : QuenmarLevelManager::currentLevel;
}

// For Halvero this also refreshes remainNumHlvr, which ReduceHlvrRemainNum relies on later. The
// story has no such limit and would end up at Quenmar's counter, so callers rule it out first.
int WSweepManager::AttemptsLeft() {
    if (tollType == kSabreth) return remainNum;
    if (tollType != kHalvero) return QuenmarLevelManager::GetRemainEnterCount()[EventLevel()];
    ReadHalveroRemainNum(EventLevel());
    return remainNumHlvr;
}

// Looked up anew from the static choices at each call, so code that runs later must keep the
// result if it needs the stage of now. Quenmar's level 2, for example, gives map 1103 + 2 = 1105.
Shared<MapData> WSweepManager::Stage() {
    switch (tollType) {
        case kStory:
            return MapDataManager::getMapData(UIGameManager::CurrentLevel);
        case kSabreth:
            return MapDataManager::getMapData(SABRETH_LEVEL);
        case kHalvero:
            return MapDataManager::getMapData(kFirstHalveroStage + EventLevel());
        default:
            return MapDataManager::getMapData(kFirstQuenmarStage + EventLevel());
    }
}

// ---- showing ----------------------------------------------------------------------------------

void WSweepManager::_Awake() {
    // The cells are collected once. Their handlers keep a position and not a drop, because the
    // drops change with each stage while the cells stay.
    PirzeUIList = PrizeCells::Below(*Drops, Drops->ChildCount());
    for (int position = 0; position < PirzeUIList.Count(); position++)
        PrizeCells::OnHold(PirzeUIList[position],
                           Weak(this, [this, position] { OnPointDownShowDrop(position); }),
                           Weak(this, [this] { OnPointUp(true); }));
}

void WSweepManager::_OnEnable() {
    // A flight still under way means that a fight is already paid for, so the button stays off.
    BtnFight->SetInteractable(!flight_.IsUnderWay());
    SetShowUI();
}

// Covers what can change while the same stage stays on show. Whoever changes the stage must call
// SetShowUI as well, as ChangeCheckpoint does.
void WSweepManager::Draw() {
    UpdateSweepHeroUIList(Team());
    RefreshVIPAddtionUI();
    if (tollType == kStory)
        ShowCounts();
    else
        RemainText->SetText("Remaining challenges today: " + std::to_string(AttemptsLeft()) + " times");
}

void WSweepManager::_OnDisable() {
    // The flying icon is held by UIGameManager, not by this panel, so it has to be turned off
    // separately.
    if (Ref<Object> flight = UIGameManager::Instance()->MoveEnergy) flight->SetOn(false);
    // Both hints are closed here because the panel may go while a finger is still down.
    OnPointUp(true);
    OnPointUp(false);
    TollgatePanelManager::needPlayBack = true;
}

void WSweepManager::SetShowUI() {
    bool story = tollType == kStory;
    StorySection->SetOn(story);
    SabrethSection->SetOn(tollType == kSabreth);
    HalveroSection->SetOn(tollType == kHalvero);
    QuenmarSection->SetOn(tollType == kQuenmar);
    RemainText->Owner().Parent()->SetOn(!story);
    EnemyStars->SetOn(tollType == kHalvero || tollType == kQuenmar);
    TeamNote->SetText(story && LendsHero() ? "Here a lent hero takes their place"
                                           : "Drag a hero to change the order");
    // Both start hidden. Only ShowStory brings one back, through ChooseSweepButton and for a stage
    // with full stars, so events show neither.
    BtnSweep->Owner().SetOn(false);
    BtnFreeSweep->Owner().SetOn(false);
    EnterNeedEnerys = story ? StageEntry::kStoryEnergy : StageEntry::kEventEnergy;
    EnergyCost->SetText(std::to_string(EnterNeedEnerys));
    PriceMark::Set(EnergyCost, AllItems::Energy, EnterNeedEnerys);

    Shared<MapData> stage = Stage();
    StageName->SetText(stage->MapName);
    StageDescribe->SetText(stage->MapDescribe);
    StageLevel->SetText("<color=#30F6F0> Level:</color> <color=#E6B106>" + stage->MapLevel + "</color>");
    EnemyHead->SetSprite(UIGameManager::RoleIcon[BossOf(*stage)->RoleIcon]);
    // Has to follow the general texts above: for Halvero and Quenmar, ShowEvent replaces the head
    // and the level that were just taken from the map row.
    if (story)
        ShowStory(*stage);
    else
        ShowEvent();

    // The call below takes these two, but nothing here reads them afterwards.
    int rows = 0;
    bool IsGetNewEqu = false;
    UIGameManager::UpdateDropThing(PirzeUIList, stage, rows, NewDropList, false, IsGetNewEqu);
    // The layout fixes the number of cells. With 8 cells and 5 drops, positions 5 to 7 are hidden;
    // drops beyond the last cell are not shown.
    for (int position = 0; position < PirzeUIList.Count(); position++) {
        PirzeUIList[position].PrizeGo->SetOn(NewDropList.HasIndex(position));
        if (NewDropList.HasIndex(position))
            PrizeCells::ShowRarity(PirzeUIList[position], NewDropList[position].ID);
    }
}

void WSweepManager::ShowStory(const MapData& stage) {
    int number = UIGameManager::CurrentLevel, stars = StageEntry::Stars(number);
    Title->SetText("Chapter " + stage.MapChapter +
                   (StageEntry::IsElite() ? "  <color=#FF7B6B>Elite</color>" : ""));
    // Sprite 0 is for a star that was won, sprite 1 for one that was not. With 2 stars, positions
    // 0 and 1 get sprite 0 and the next gets sprite 1.
    for (int star = 0; star < StageStars.Count(); star++)
        StageStars[star]->SetSprite(UIGameManager::Instance()->StarIcon[star < stars ? 0 : 1]);
    if (stars >= StageEntry::kTopStars) ChooseSweepButton();
    // The arrows follow the range that ChangeCheckpoint clamps to, so neither shows where a press
    // would change nothing.
    LeftArrow->SetOn(number > 1);
    RightArrow->SetOn(number < StageEntry::Progress(UIGameManager::tollgateMode));
    ItemGrid::ShowFramed(BossFragmentIcon, stage.DropDebrisID);
    BossFragmentName->SetText("Hero Fragments:" + BossOf(stage)->RoleName);
    if (!TutorialState::TutorialPlaying) UIGameManager::CheckAchievement();
}

void WSweepManager::ShowEvent() {
    Title->SetText("Challenge");
    // Sabreth's stage has no levels to choose from and keeps the head and level text from
    // SetShowUI.
    if (tollType == kSabreth) return;
    int level = EventLevel();
    EnemyHead->SetSprite(
        UIGameManager::GetSprite((tollType == kHalvero ? kHalveroForms : kQuenmarForms)[level], false));
    // Stars and level are worked out from the event level, not read from the map row: level 0
    // gives 2 and 20, level 2 gives 6 and 60.
    SetShowStar(EnemyStars, 2 * (level + 1));
    StageLevel->SetText("Level:" + std::to_string(20 * (level + 1)));
}

void WSweepManager::ShowCounts() {
    int wins = StageEntry::WinsLeft(Stage());
    BossFragmentCount->SetText(StageEntry::WinsLeftText(wins));
    BossFragmentSlider->SetValue(static_cast<float>(wins));
    SweepValumCount->SetText(std::to_string(Tickets()));
    const bool locked = !VipTowerSys::GetVipBouns().sweeping;
    // ClickSweep tests the same flag and answers a press with a tip when sweeping is locked.
    IdleLook::Set(&BtnSweep->Owner(), locked);
    SweepValumCount->Owner().Parent()->SetOn(!locked);
}

void WSweepManager::ChooseSweepButton() {
    // VIP 5 without tickets gets 30; VIP 5 with one ticket, or VIP 2 with none, gets 50.
    int chance =
        VipTowerSys::VipLevel() < kHighVip || Tickets() > 0 ? kFreeSweepChance : kHighVipFreeSweepChance;
    // The free button needs both a lucky roll and a video left for today; otherwise the ticket
    // button shows, so it is exactly one of the two. The roll is repeated whenever the stage is
    // shown again, so leafing away and back can swap them.
    bool free = Random::Range(0, 100) < chance && VideoPlayManager::GetPanelRemainVideoTimes(
                                                      VideoPosEnum::None, VideoPosEnumAndroid::Sweep) > 0;
    BtnFreeSweep->Owner().SetOn(free);
    BtnSweep->Owner().SetOn(!free);
}

void WSweepManager::ChangeCheckpoint(int count) {
    // The energy was paid for the stage on show, and the battle looks the stage up only when the
    // flight ends. A change in between would start another stage than the one paid for.
    if (flight_.IsUnderWay()) return;
    // At stage 12 with progress 12, a step of 1 stays at 12. The progress must be at least 1, or
    // the bounds of the clamp would cross.
    UIGameManager::CurrentLevel =
        std::clamp(UIGameManager::CurrentLevel + count, 1, StageEntry::Progress(UIGameManager::tollgateMode));
    SetShowUI();
    Draw();
}

// Square brackets in the table's text for the next level mark what to colour green, so "[+10]
// gold" shows +10 in green. The row is used unchecked, so the table must have one for this level.
Array<std::string, 2> WSweepManager::GetVIPAddtion(int vip) {
    const VIPInfoXml& row = *DataManager::Instance()->vipAddtionInfoXml()[vip];
    return {{row.Now, Replace(Replace(row.Next, "[", "<color=#7FFF00>"), "]", "</color>")}};
}

void WSweepManager::RefreshVIPAddtionUI() {
    Array<std::string, 2> texts = GetVIPAddtion(VipTowerSys::VipLevel());
    VipNow->SetText(texts[0]);
    VipNext->SetText(texts[1]);
}

void WSweepManager::OnPointDownShowDrop(int Position) {
    if (NewDropList.HasIndex(Position))
        PrizeCells::ShowHint(DropName, PirzeUIList[Position].PrizeGo,
                             UIGameManager::GetItmeName(NewDropList[Position].ID));
}

// Serves the release of both kinds of hint: true closes the drop's name, false the box round the
// skill text.
void WSweepManager::OnPointUp(bool IsShowDrop) {
    (IsShowDrop ? DropName : skillInfo->Owner().Parent())->SetOn(false);
}

void WSweepManager::ClickShowMonster() {
    MDebug::Log("展示怪物");
    // Entries that do not parse as a number are skipped.
    for (const std::string& entry : MapDataManager::getEnemys(Stage()))
        if (int id = 0; ParseInt(entry, id))
            MDebug::Log(RoleDataManager::Instance()->FindRoleNotClone(id)->RoleName);
}

void WSweepManager::CreatSweepValum() {
    Deals::GiveForTest({{AllItems::SweepTicket, Random::Range(50, 100), 1}});
}

// ---- the team ---------------------------------------------------------------------------------

void WSweepManager::UpdateSweepHeroUIList(const Rows<HeroData>& list) {
    // The panel's slots set the count, so the list must be at least as long and hold null where no
    // hero stands.
    for (int slot = 0; slot < SweepHeroUIList.Count(); slot++) {
        if (list[slot])
            SetSweepHeroUIList(list, slot);
        else
            ResetSweepHeroUIList(slot);
    }
    ShowLeadSkill(list);
}

void WSweepManager::SetSweepHeroUIList(const Rows<HeroData>& list, int a) {
    SweepHeroUIList[a]->Show(list[a]);
}
void WSweepManager::ResetSweepHeroUIList(int a) { SweepHeroUIList[a]->Show(nullptr); }

void WSweepManager::ShowLeadSkill(const Rows<HeroData>& list) {
    Shared<SkillData> skill = LeaderSkill(list);
    skillIcon->Owner().SetOn(skill != nullptr);
    if (skill) skillIcon->SetSprite(UIGameManager::GetSprite(skill->Icon));
}

void WSweepManager::OnPointDownShowSkill() {
    // Read at the press and not kept from drawing, so the text fits whoever leads now.
    Shared<SkillData> skill = LeaderSkill(Team());
    if (!skill) return;
    skillInfo->SetText(skill->Describe);
    skillInfo->Owner().Parent()->SetOn(true);
}

void WSweepManager::ClcikRepalceHero() { ShowPanel(PanelName::TeamPanel); }

// ---- fighting ---------------------------------------------------------------------------------

void WSweepManager::ClickStarFight() {
    // All refusals come before UseEnergys, so a fight that cannot start costs no energy. The
    // flight check also stops a second press from paying twice while the first is on its way.
    if (flight_.IsUnderWay() || (tollType == kStory && StageEntry::RefuseSpentElite(Stage()))) return;
    if ((tollType == kHalvero || tollType == kQuenmar) && HeroEventChooser::IsOver())
        return TipsWindow::Instance()->CreatTips(HeroEventChooser::kOver);
    if (UIGameManager::IsListEmpty(Team())) {
        MDebug::Log("请选择出战的英雄");
        return TipsWindow::Instance()->CreatTips("Please choose the hero to play");
    }
    if (tollType != kStory && AttemptsLeft() <= 0)
        return TipsWindow::Instance()->CreatTips("The number of challenges today is not enough!");
    // Entering hangs on the callback: FlyEnergy is handed over to UseEnergys and not called here.
    EnergysManager::Instance()->UseEnergys(
        EnterNeedEnerys, [this] { FlyEnergy(); }, StageEntry::OfferEnergy, tollType == kSabreth);
}

void WSweepManager::FlyEnergy() {
    // The battle is entered from the flight's end callback, and tollType is read only then.
    flight_.Start(*this, BtnFight, kEnergyGoal, EnergyMoveSpeed, [this] {
        if (tollType == kStory)
            EnterStory();
        else
            EnterEvent();
    });
}

void WSweepManager::EnterStory() {
    SendPageJumpManager::Instance()->SendPageJump("剧情场景");
    MDebug::Log("判断乱入ID");
    // Unlike EnterEvent, this sets neither stage nor kind, so what NewBattle filled in for them
    // stays.
    BattleOrder battle = UIGameManager::NewBattle();
    battle.guest = StageEntry::DrawIntruder(*Stage(), Team());
    battle.offersSkin = true;
    UIGameManager::Instance()->Enter(std::move(battle));
}

void WSweepManager::EnterEvent() {
    // Halvero and Quenmar spend their attempt here, on entry, so a lost battle costs one too.
    // Sabreth's is taken through ReduceRemainNum once the stage is won.
    FROMTYPE kind = FROMTYPE::Quenmar;
    if (tollType == kSabreth) {
        kind = FROMTYPE::Sabreth;  // its attempt is spent by the win
        SendPageJumpManager::Instance()->SendPageJump("萨蕾丝场景");
    } else if (tollType == kHalvero) {
        kind = FROMTYPE::Halvero;
        // Uses the number that AttemptsLeft cached during ClickStarFight: with 2 left, 1 is
        // stored.
        ReduceHlvrRemainNum(EventLevel());
    } else {
        QuenmarLevelManager::SetRemianEnterCount(EventLevel(), AttemptsLeft() - 1);
    }
    BattleOrder battle = UIGameManager::NewBattle();
    // Event maps are found by event level and not by CurrentLevel, so the order has to name its
    // map.
    battle.stage = Stage()->MapID;
    battle.kind = kind;
    UIGameManager::Instance()->Enter(std::move(battle));
}

// ---- sweeping ---------------------------------------------------------------------------------

void WSweepManager::ClickSweep() {
    if (StageEntry::RefuseSpentElite(Stage())) return;
    if (!VipTowerSys::GetVipBouns().sweeping)
        return TipsWindow::Instance()->CreatTips("You need upgrade to VIP 3");
    // Keeps a second press from opening the warning twice while the spinner runs.
    BtnSweep->SetInteractable(false);
    PrizeCells::AfterSpinner(Weak(this, [this] {
        BtnSweep->SetInteractable(true);
        // Set before the window opens, so that the sweep's results belong to this stage.
        SweepResultsManager::SweepMapData = Stage();
        WarningSweepmanager::OnShow(Stage());
        Bring(PanelName::WarningSweep_Window);
    }));
}

void WSweepManager::BtnOfFreeSweep() {
    // What was watched for is granted even when this panel has gone meanwhile.
    auto watched = [stage = Stage()] {
        // Takes the stage kept from the moment of the offer, because the choice may have moved on
        // during the video.
        SweepResultsManager::SweepMapData = stage;
        SweepResultsManager::isVideo = true;
        // GrantSweep runs as the capture is built, before the spinner starts. The goods are
        // therefore already given while it turns, and the callback only shows them.
        PrizeCells::AfterSpinner([gain = StageEntry::GrantSweep(stage)] {
            SweepResultsManager::OpenFor(gain, false);
            // The panel may be gone by now, so its instance is asked for again and tested; the
            // results open either way.
            if (auto entry = Instance()) entry->ShowPaidSweep();
        });
    };
    // The same two video positions as in ChooseSweepButton, so the offer matches the count that
    // was checked there.
    VideoPlayManager::OfferVideo("Watch a short video for a free sweep?", VideoPosEnum::None, watched,
                                 VideoPosEnumAndroid::Sweep);
}

// Swaps the free button for the ticket one after a free sweep. Below VIP 3 the ticket button would
// only lead to a refusal, so the free one stays. The next SetShowUI chooses anew.
void WSweepManager::ShowPaidSweep() {
    if (VipTowerSys::VipLevel() < kSweepVip) return;
    BtnSweep->Owner().SetOn(true);
    BtnFreeSweep->Owner().SetOn(false);
}
