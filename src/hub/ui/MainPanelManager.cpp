#include "hub/ui/MainPanelManager.h"

#include "engine/storage/Preferences.h"
#include "engine/ui/Controls.h"
#include "events/festival/ui/FestivalActivity_CenterManager.h"
#include "events/festival/ui/NewYearPages.h"
#include "events/web/ActivitySystem.h"
#include "heroes/RoleDataManager.h"
#include "heroes/ShownHero.h"
#include "hub/TutorialStepAnaly.h"
#include "hub/ui/town/TownCamera.h"
#include "hub/ui/town/TownWays.h"
#include "items/ItemsManager.h"
#include "items/VipTowerSys.h"
#include "items/shop/ui/AllChectManager.h"
#include "recharge/ui/ChargeRebate.h"
#include "save/MPlayerPrefs.h"
#include "save/PlayerDataManager.h"
#include "save/SaveDataManager.h"
#include "sdk/LBaseData.h"
#include "sdk/LChannelID.h"
#include "sdk/SendData.h"
#include "sdk/ZRVSDK.h"
#include "shell/NewFunction.h"
#include "shell/Scene3DManager.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/base/MyExtendScript.h"
#include "shell/base/Settings.h"
#include "shell/ui/DoSth.h"
#include "shell/ui/UIManagerBase.h"

FIELDS(MainPanelManager, BasePanel<MainPanelManager>) {
    FIELD(isTest);
    FIELD(HeadImage);
    FIELD(headBoxBG);
    FIELD(EXP);
    FIELD(Name);
    FIELD(Level);
    FIELD(vipLevel);
    FIELD(rankPanelButton);
    FIELD(FestivalButton);
    FIELD(androidOnly);
    FIELD(androidOnly2);
    FIELD(iosOnly);
    FIELD(sign4399Button);
    FIELD(signOppoButton);
    FIELD(membersGiftButton);
    FIELD(activityIcon);
    FIELD(tournament);
    FIELD(firstChargeObject);
    FIELD(dailyTaskButton);
    FIELD(chargeRebates);
    FIELD(BtnJoureny);
    FIELD(ShopHint);
    FIELD(JourenyHint);
    FIELD(AchHint);
    FIELD(vipRedPoint);
    FIELD(giftCenterDot);
    FIELD(welfareCenterDot);
    FIELD(dailyTaskRedDot);
    FIELD(teamPanelRedDot);
    FIELD(backpackRedDot);
    FIELD(festivalRedPoint);
    FIELD(newSkinTip);
    FIELD(Teach22);
    FIELD(Teach33_1);
    FIELD(SecondStarTeach);
    FIELD(Teach34_1);
    FIELD(Teach25_2_1);
    FIELD(teach_hangkong);
    FIELD(TutorialUITrigger);
    OPERATION(CloseChatwindow);
    OPERATION(OpneHerosHeroTourism);
}

namespace {

constexpr int kActivityPage = 1;
constexpr int kSnapshotPercent = 10;

/// Numbers in UIGameManager::Teach.
constexpr int kJourneyTutorial = 13, kSummonTutorial = 19, kSuperSummonTutorial = 20;

/// For a player who left between the first win and the summon that it pays for.
constexpr int kHesker = IdOf(AllItems::HeskerHero);

void SummonSecondHero() {
    constexpr int kFragments = 10;
    if (MainPanelManager::GetTutorial("autoGet") == 0) {
        // The win panel's own summon has taken them already when the hero is owned.
        if (!RoleDataManager::Instance()->IsOwnRole(kHesker))
            ItemsManager::UseItem(
                AllItems::HeskerFragment, kFragments, {}, [] {}, LPayReason::BuyItem, 0, 1, true);
        MainPanelManager::SetTutorial("autoGet", 1);
    }
    RoleDataManager::Instance()->RoleActivation(kHesker, 1, 1);
}

}  // namespace

int MainPanelManager::Progress() { return PlayerDataManager::Instance()->Player.Scene; }
bool MainPanelManager::HasPopUp() { return !UIManagerBase::Instances->JudgeHavePopUpWindow().empty(); }
bool MainPanelManager::OwnsHero(int id) { return RoleDataManager::Instance()->IsOwnRole(id); }

// ---- Showing and hiding

/// Pop-ups and tutorials hold each other back, so their order matters.
void MainPanelManager::_OnEnable() {
    Ref<UIGameManager> hub = UIGameManager::Instance();
    if (!isPassedThrough) hub->IsOpenActivityWindow(kActivityPage);
    hub->SetCover_MainMask(false);
    ShowChannelButtons();
    HeadImage->Owner().Get<Button>()->SetInteractable(false);
    CallLater("SetHeadImageButton", 1, 0, [this] { SetHeadImageButton(); });
    // The lessons' trigger lies over the summon stage, and its mask in the town.
    TutorialUITrigger[0]->Get<SetTrueOrNot>()->sthToTrueOrNot[0].Sth = Scene3DManager::Instance()->MaskObject;
    hub->ShowConsumeAndSetting(true);
    if (!isPassedThrough) hub->JudgeOpenNFuntion();
    UIManagerBase::Instances->CleanUIPanel();
    hub->SetReturnButton(false);

    if (HasPopUp())
        StartRoutine(TeachWhenAlone());
    else
        PlayDueTutorial();
    IsFromGetHeroPanel = false;
    IsMainPanel = true;
    ShowJourenyHint();
    IsExistence = true;
    OpenFiveStar();
    if (!OpenMianAds() && !hub->isSpecialChannel()) OpenFirstActivity();
    OfferMonthCard();
    SendData::SendDatas(kSnapshotPercent);
    NewYearLuckyBagManager::DailyAddBless();
    NewYearDiamondReturnManager::UpdateLoginDayNum();
    if (TimeDataManager::isServerTime && !HasPopUp() && Settings::Int("signInPopUp", 1)) AutoPopUpDaySign();
}

void MainPanelManager::Draw() {
    ShowProfile();
    ShowHints();
    ShowOffers();
    activityIcon->SetOn(ActivitySystem::HaveActivity().has_value());
    tournament->SetOn(IsOpenAt(NewFunction::PVP, Progress()));
    dailyTaskButton->SetOn(TimeDataManager::Instance()->GetTotalGameDay() > 0);
    second = ChargeRebate::GetRemainMinutes() * 60.0;
    chargeRebates->SetOn(second > 0);
}

void MainPanelManager::_OnDisable() {
    CancelAllCalls();
    StopAllRoutines();
    UIGameManager::SetReturnButton(true);
    IsExistence = false;
}

void MainPanelManager::OnFrame() {
    if (SaveDataManager::returnUpdate) return;
    if (second > 0) second -= Time::RealDelta();
    if (second <= 0) chargeRebates->SetOn(false);
}

void MainPanelManager::ShowChannelButtons() {
    bool editor = UIGameManager::IsEditor();
    rankPanelButton->SetOn(LBaseData::GetServerParamI("OpenRank", 0) == 0);
    FestivalButton->SetOn(FestivalActivity_CenterManager::HaveActivity());
    if (editor)
        androidOnly2->SetOn(true);
    else
        ZRVSDK::checkIsVideoReady(Weak(this, [this](bool ready) { androidOnly2->SetOn(ready); }));
    iosOnly->SetOn(false);
    sign4399Button->SetOn(editor ||
                          (LChannelID::Is4399() && LBaseData::GetServerParamI("4399CDKey", 0) == 1));
    if (LChannelID::IsOppo()) signOppoButton->SetOn(true);
}

void MainPanelManager::ShowProfile() {
    Ref<PlayerDataManager> profile = PlayerDataManager::Instance();
    HeadImage->sprite = UIGameManager::RoleIcon[profile->Player.icon];
    Name->SetText(profile->Player.PlayerName);
    int needed = profile->getLevelUpExp();
    EXP->fillAmount = needed > 0 ? static_cast<float>(profile->Player.Exp) / static_cast<float>(needed) : 1;
    Level->SetText(NumberText(profile->Player.Level));
    vipLevel->SetText(NumberText(VipTowerSys::VipLevel()));
    MyExtendScript::SetSprite(headBoxBG,
                              UIGameManager::headBoxSprite(VipTowerSys::GetCurrentVipInfo().headBox));
}

void MainPanelManager::SetHeadImageButton() { HeadImage->Owner().Get<Button>()->SetInteractable(true); }

// ---- Tutorials

/// A speech below a window can't be read.
Routine MainPanelManager::TeachWhenAlone() {
    co_await Until([] { return !HasPopUp(); });
    PlayDueTutorial();
}

/// The first test that starts a tutorial stops the rest.
void MainPanelManager::PlayDueTutorial() {
    auto due = [](const char* key, int value) {
        return !TutorialStepAnaly::TutorialPlaying && GetTutorial(key) == value;
    };
    if (due("teach22", 0)) TutorialStepAnaly::BeginTutorial(Teach22);
    if (due("Teach15", 1)) {
        SetTutorial("Teach15", 2);
        const auto& team =
            UIGameManager::Instance()->ToPlayRole;  // the lesson points at Hesker's place in it
        if (team.back() && team.back()->BaseID() == kHesker)
            TutorialStepAnaly::BeginTutorial(SecondStarTeach);
    }
    if (due("Teach18", 1)) {
        UIGameManager::ToPlayTutorial(kSummonTutorial);
        AllChectManager::ResetTeach();
        SetTutorial("Teach18", 2);
    }
    if (due("Teach20", 1)) {
        SetTutorial("Teach20", 2);
        UIGameManager::ToPlayTutorial(kSuperSummonTutorial);
    }
    if (due("teach22", 1) && due("Teach12", 0)) TutorialStepAnaly::BeginTutorial(Teach33_1);
    if (due("Teach12", 2)) TutorialStepAnaly::BeginTutorial(Teach34_1);
    if (due("Teach11", 1) && GetTutorial("Teach12") != 1) {
        SummonSecondHero();
        TutorialStepAnaly::BeginTutorial(Teach25_2_1);
    }
    if (due("teach22", 1) && due("Teach12", 3) && due("Teach11", 2)) {
        MDebug::Log("点击卢玛之旅成就");
        UIGameManager::ToPlayTutorial(kJourneyTutorial);
    }
}

void MainPanelManager::OpenAllTrigger(bool Open) {
    for (auto& trigger : TutorialUITrigger) trigger->SetOn(Open);
    if (!Open && IsExistence)
        Owner().Get<TownCamera>()->CalculCameraSamllVB();  // the hero comes back onto the summon stage
}

void MainPanelManager::ToPlayTutorial(Ref<Object> teach) {
    TutorialStepAnaly::BeginTutorial(teach->Get<TutorialSystem>());
}
void MainPanelManager::StartHomeTeach() { TutorialStepAnaly::BeginTutorial(teach_hangkong); }

// ---- Ways to the features

PanelName MainPanelManager::CheckCondition(PanelName name) {
    return CheckGates(name, isTest ? std::numeric_limits<int>::max() : Progress());
}

void MainPanelManager::GotoPVP() { Owner().Get<TownWays>()->Run("GotoPVP"); }
void MainPanelManager::GotoPlot() { Owner().Get<TownWays>()->Run("GotoPlot"); }
void MainPanelManager::OpenHomeScene() { Owner().Get<TownWays>()->OpenHomeScene(); }
