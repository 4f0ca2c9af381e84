/*
 * Carries a wanted mission from its poster to the start of its fight. WPrisonManager turns the
 * drawn missions into posters and lists of cards, and a touch on a poster hands that mission and
 * its cards to the static fields of WPrisonReadyManager before its panel opens. The ready panel
 * draws both beside the team, takes the energy, and enters the fight when the energy flight ends.
 * WPrisonMoveManager reorders the same team in UIGameManager, so the order on the screen is the
 * order that fights.
 */
#include "modes/ui/WPrisonManager.h"

#include "gear/cards/CardDataManager.h"
#include "items/EnergysManager.h"
#include "items/VipTowerSys.h"
#include "items/ui/ItemGrid.h"
#include "modes/ModeRecords.h"
#include "recharge/VideoPlayManager.h"
#include "sdk/ZRVSDK.h"
#include "shell/Scene3DManager.h"
#include "shell/SendPageJumpManager.h"
#include "shell/TimeDataManager.h"
#include "shell/base/MDebug.h"
#include "shell/ui/DoSth.h"
#include "shell/ui/UIManagerBase.h"
#include "stages/MapDataManager.h"
#include "stages/rows/MapData.h"
#include "stages/ui/WSweepManager.h"

FIELDS(PrisonPrize, Component) {
    FIELD(prisonPrizeBg);
    FIELD(PrisonPrizeIcon);
    FIELD(prisonPrizeGo);
    FIELD(prisonPrzieStat);
}
FIELDS(PrisonMissionUI, Component) {
    FIELD(missionGo);
    FIELD(missionName);
    FIELD(boosName);
    FIELD(boosName_two);
    FIELD(boosLevel);
    FIELD(refrshTime);
    FIELD(boosIcon);
    FIELD(boosNature);
    FIELD(boosStar);
    FIELD(bgImgs);
    FIELD(prizeList);
}
FIELDS(WPrisonManager, BasePanel<WPrisonManager>) {
    FIELD(MinMapNum);
    FIELD(MaxMapNum);
    FIELD(wantedCircularParents);
    FIELD(prisonMissionUIList);
    OPERATION(ChangeMission);
}
FIELDS(WPrisonReadyManager, BasePanel<WPrisonReadyManager>) {
    FIELD(readyMissionUI);
    FIELD(PRHeroUIList);
    FIELD(prisonSkillUIList);
    FIELD(currentAddtion);
    FIELD(nextAddtion);
    FIELD(BossIcon);
    FIELD(BossName);
    FIELD(BtnFight);
    FIELD(EnergyMoveSpeed);
    OPERATION(ClickReplaceHero);
    OPERATION(ClickShowMonster);
    OPERATION(ClickStarFight);
}
FIELDS(WPrisonMoveManager, TeamDrag) {
    FIELD(RightPanel);
    FIELD(rightMoveSpeed);
    FIELD(MoveHero);
    FIELD(MoveHeroStars);
    FIELD(MoveHeroIcon);
    FIELD(MoveHeroTag);
    FIELD(MoveheroNature);
}

using namespace ModeViews;

// Gives the shared team by reference, not a copy, so ClickStarFight checks and enters with
// whatever the last drag left there.
static Rows<HeroData>& LineUp() { return UIGameManager::Instance()->ToPlayRole; }

// ---- A poster

void PrisonPrize::Show(const Shared<CardData>& card) {
    prisonPrizeGo->SetOn(card != nullptr);
    if (!card) return;
    UIGameManager::SetCardQuailty(prisonPrizeBg, card->Quality);
    PrisonPrizeIcon->SetSprite(UIGameManager::CardIcon[card->icon]);
    PanelBase::SetShowStar(prisonPrzieStat, card->Quality);
}

void PrisonMissionUI::Show(const MapData& mission) {
    const HeroData& boss = *BossOf(mission);
    missionName->SetText(mission.MapName);
    boosIcon->SetSprite(Portrait(boss));
    boosLevel->SetText("level:" + mission.MapLevel);
    boosName->SetText("Wanted:" + boss.RoleName);
    boosName_two->SetText("Name:" + boss.RoleName);
    boosNature->SetSprite(UIGameManager::Instance()->Tags[boss.AttackType]);
    // The tens of the level are the stars: level 45 gives 4, which picks the second background
    // below. A count other than 2, 4 or 6, such as 3, leaves the backgrounds as they were.
    int stars = ModeRecords::Number(mission.MapLevel) / 10;
    UIGameManager::ShowPrisonStar(boosStar, stars);
    if (int look = Array{2, 4, 6}.IndexOf(stars); look >= 0) ShowOnly(bgImgs, look);
}

// Walks the places, not the cards, so places left over are hidden and cards beyond the last place
// are not shown. An empty list therefore clears the poster, which ReSetMove relies on.
void PrisonMissionUI::ShowDropCard(const Rows<CardData>& cards) {
    for (int place = 0; place < prizeList.Count(); place++)
        prizeList[place]->Show(cards.HasIndex(place) ? cards[place] : nullptr);
}

// ---- The three missions

void WPrisonManager::_Awake() {
    const List<Ref<Button>> allWantedCriculars = wantedCircularParents->GetAllBelow<Button>(true);
    for (const auto& button : allWantedCriculars) {
        // The poster's place in prisonMissionUIList is also the index of its mission and its
        // cards, so that list must keep the order of PrisonDataList.
        int i = prisonMissionUIList.IndexOf(button->Owner().GetAbove<PrisonMissionUI>());
        button->onClick.Add(this, [this, i] { OnClickWanted(i); });
    }
}

// The order matters: UpdateWantedCircularNum already shows the cards, so ReSetMove has to come
// after it to hide them again until the slide ends.
void WPrisonManager::_OnEnable() {
    ReadData();
    UpdateWantedCircularNum();
    ReSetMove();
    SetOpenAnimation();
}

void WPrisonManager::UpdateWantedCircularNum() {
    // Starts from empty lists, as this also runs after a new draw; otherwise the old missions'
    // cards would stay in front of the new ones.
    ShowCardList.assign(kMissions, {});
    for (int i = 0; i < kMissions; i++) {
        for (const MapDropThings& drop : MapDataManager::getDropItem(PrisonDataList[i])) {
            Shared<CardData> row = CardDataManager::Instance()->getCardData(drop.ID);
            if (!row) continue;
            // The card is copied because its quality is replaced by that of the drop; writing to
            // the row itself would change it for its other holders.
            ShowCardList[i].push_back(MakeShared<CardData>(*row));
            ShowCardList[i].back()->Quality = drop.Quality;
        }
        prisonMissionUIList[i]->Show(*PrisonDataList[i]);
        prisonMissionUIList[i]->ShowDropCard(ShowCardList[i]);
    }
}

void WPrisonManager::ReSetMove() {
    for (const auto& poster : prisonMissionUIList) poster->ShowDropCard({});
}

void WPrisonManager::SetOpenAnimation() {
    for (int i = 0; i < kMissions; i++) {
        Ref<PrisonMissionUI> poster = prisonMissionUIList[i];
        Event<>& arrived = poster->missionGo->Get<DoSth>()->MoveCompleteFuntion;
        // The panel can be enabled many times, and without this each time would add one more
        // listener to the same poster.
        arrived.RemoveAll();
        // The cards are looked up on arrival, not now, so a draw made during the slide shows its
        // own cards.
        arrived.Add(this, [this, poster, i] { poster->ShowDropCard(ShowCardList[i]); });
    }
}

void WPrisonManager::OnFrame() {
    // Stands before the labels, which ask for the seconds again and so count from the state after
    // a draw. At exactly 0 the old missions still stand.
    if (SecondsLeft() < 0) ChangeMission();
    for (const auto& poster : prisonMissionUIList)
        poster->refrshTime->SetText("remain time:" + TimeDataManager::CountDown(ToInt(SecondsLeft())));
}

void WPrisonManager::ChangeMission() {
    DrawLots();
    UpdateWantedCircularNum();
}

void WPrisonManager::OnClickWanted(int i) {
    // If the check fails, the mission chosen before stays in place. Otherwise both static fields
    // must be set before ShowPanel, since the ready panel reads them as it is enabled.
    if (!CheckServerTime()) return;
    WPrisonReadyManager::curPrisonData = PrisonDataList[i];
    WPrisonReadyManager::cardList = ShowCardList[i];
    ShowPanel(PanelName::WPrisonReadyPanel, true);
}

// ---- The team

void WPrisonReadyManager::_OnEnable() {
    BtnFight->SetInteractable(!flight_.IsUnderWay());
    if (Ref<Scene3DManager> scene = Scene3DManager::Instance()) scene->CloseAll();
    if (!curPrisonData) return;
    ShowMissionInfo(*curPrisonData);
    ClikcShowGods();
}

void WPrisonReadyManager::Draw() {
    RefreshVIPAddtionUI();
    UpdatePRHeroUIList(LineUp());
}

void WPrisonReadyManager::_OnDisable() {
    if (World::IsQuitting()) return;
    // The flying energy is held by UIGameManager, not by this panel, so closing the panel during a
    // flight has to hide it explicitly.
    if (Ref<Object> flight = UIGameManager::Instance()->MoveEnergy) flight->SetOn(false);
}

void WPrisonReadyManager::RefreshVIPAddtionUI() {
    Array<std::string, 2> texts = WSweepManager::GetVIPAddtion(VipTowerSys::VipLevel());
    currentAddtion->SetText(texts[0]);
    nextAddtion->SetText(texts[1]);
}

void WPrisonReadyManager::ClikcShowGods() {
    MDebug::Log("展示物品");
    ItemGrid::ShowFramed(BossIcon, curPrisonData->DropDebrisID);
    BossName->SetText(BossOf(*curPrisonData)->RoleName);
    readyMissionUI->ShowDropCard(cardList);
}

// Slot i of the list is drawn in cell i, and a null entry clears its cell. The skill is taken from
// slot 0, the leader's, so the list must not be empty.
void WPrisonReadyManager::UpdatePRHeroUIList(const Rows<HeroData>& list) {
    for (int i = 0; i < list.Count(); i++) {
        if (list[i])
            SetPRHeroUIList(list, i);
        else
            ResetPRHeroUIList(i);
    }
    ShowLeadSkill(list);
}

void WPrisonReadyManager::ClickShowMonster() { MDebug::Log("展示怪物"); }

void WPrisonReadyManager::ClickStarFight() {
    // Whatever can refuse is asked before the 8 energy is taken. The first test keeps a second
    // press during the flight from paying again.
    if (flight_.IsUnderWay() || !curPrisonData || !CheckTeam(LineUp())) return;
    EnergysManager::Instance()->UseEnergys(kEnergy, [this] { SetEnergyMove(); }, PayFail, true);
}

void WPrisonReadyManager::PayFail() {
    // The answer may come later, so the callback captures nothing of the panel. With no video
    // ready it ends without a message.
    ZRVSDK::checkIsVideoReady([](bool ready) {
        if (!ready) return;
        if (VideoPlayManager::GetPanelRemainVideoTimes(VideoPosEnum::EnergyRefill) < 1)
            return Toast("Insufficient physical strength");
        UIManagerBase::Instances->OpenPanel(PanelName::AdsEnergy_Window, true, true);
    });
}

void WPrisonReadyManager::SetEnergyMove() {
    constexpr Vec3 kFightButton{449, -232, 0};
    // Mission and team are read when the flight ends, not when it starts, so both must still be
    // set by then.
    flight_.Start(*this, BtnFight, kFightButton, EnergyMoveSpeed, [this] {
        SendPageJumpManager::Instance()->SendPageJump("宇宙监狱战斗场景");
        Enter(FROMTYPE::Prison, curPrisonData->MapID, LineUp());
    });
}

void WPrisonMoveManager::OnHidden() {
    TeamDrag::OnHidden();
    Slide(-167);
}

void WPrisonMoveManager::Slide(float y) {
    // Ends a slide still running; a quick close and reopen would otherwise leave two tweens
    // pulling the panel to different heights.
    Tween::KillAll(RightPanel.Get());
    Tween::MoveLocalY(RightPanel, y, rightMoveSpeed);
}

Ref<Object> WPrisonMoveManager::PickUp(const Shared<HeroData>& hero) {
    MDebug::Log("上阵角色：" + hero->RoleName);
    HeroFace{MoveHeroIcon, MoveHeroTag, MoveheroNature, {}, MoveHeroStars}.Show(hero);
    return MoveHero;
}

void WPrisonMoveManager::Swap(int from, int to) {
    // Keeps the dragged hero before his slot is overwritten. With A in slot 1 and B in slot 3, the
    // first call puts B in slot 1, and this copy is what brings A to slot 3.
    Shared<HeroData> dragged = Team()[from];
    UIGameManager::Instance()->ChangeToPlayList(from, Team()[to], false);
    UIGameManager::Instance()->ChangeToPlayList(to, dragged, false);
}
