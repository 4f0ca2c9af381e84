// The pop-ups that offer something for a video, and the trial of a skin.
#include "battle/stage/ui/NormalFailPanel.h"
#include "engine/ui/Controls.h"
#include "heroes/RoleDataManager.h"
#include "hub/ui/MainPanelManager.h"
#include "items/DailyCount.h"
#include "items/EnergysManager.h"
#include "recharge/VideoPlayManager.h"
#include "recharge/ui/AdsEgySupManager.h"
#include "recharge/ui/AdsMainManager.h"
#include "recharge/ui/AdsReliveManager.h"
#include "recharge/ui/AdsSkinManager.h"
#include "recharge/ui/AdsUseChipManager.h"
#include "save/MPlayerPrefs.h"
#include "sdk/ZRVSDK.h"
#include "shell/GameManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/ui/UIManagerBase.h"
#include "skins/ui/TestSkinEndManager.h"

FIELDS(AdsMainManager, BasePanel<AdsMainManager>) {
    FIELD(rewardUIList);
    OPERATION(BtnPlay);
    OPERATION(BtnOfExit);
}
FIELDS(LightVariation, BasePanel<LightVariation>) {
    FIELD(item);
    OPERATION(BtnPlayVideo);
}
FIELDS(AdsEgySupManager, BasePanel<AdsEgySupManager>) {
    FIELD(PlayCountUI);
    FIELD(TypeCountUI);
    FIELD(ItemCountUI);
    FIELD(ItemIconUI);
    FIELD(closeButtonText);
    OPERATION(BtnPlayVideo);
    OPERATION(BtnOfClose);
}
FIELDS(AdsEnergyManager, BasePanel<AdsEnergyManager>) {
    FIELD(PlayCountUI);
    OPERATION(BtnPlay);
}
FIELDS(AdsReliveManager, BasePanel<AdsReliveManager, PausingPanel>) {
    FIELD(PlayCountUI);
    OPERATION(BtnPlayVideoRelive);
}
FIELDS(AdsSkinManager, BasePanel<AdsSkinManager, PausingPanel>) {
    FIELD(SkillModelParent);
    FIELD(skinName);
    OPERATION(BtnPlay);
}
FIELDS(LevelRole) {
    FIELD(roleExpSlider);
    FIELD(roleLevel);
    FIELD(roleName);
    FIELD(roleIcon);
    FIELD(roleType);
    FIELD(roleMaxLevel);
    FIELD(roleStar);
}
FIELDS(AdsUseChipManager, BasePanel<AdsUseChipManager>) {
    FIELD(UIRole);
    FIELD(PlayVideoCount);
    FIELD(expShow);
    FIELD(BtnPlay);
    FIELD(HideBtnPlay);
    OPERATION(BtnPlayVideo);
}

namespace {

using enum AllItems;
using Place = VideoPosEnum;
using AndroidPlace = VideoPosEnumAndroid;

constexpr OUTPUTTYPE kForVideo = OUTPUTTYPE::看视频;

/// By name: the video may end when the pop-up is gone.
void Hide(PanelName window) { UIManagerBase::Instances->HidePanel(window); }

// The count is asked anew at every call. Only the revival passes its own unit; the other windows
// keep the default.
std::string ViewsLeftText(Place place, std::optional<AndroidPlace> android = {},
                          const std::string& unit = "次") {
    return "<color=#a7c6fd>The remaining times today:</color><color=#0fd300>" +
           NumberText(VideoPlayManager::GetPanelRemainVideoTimes(place, android)) +
           "</color><color=#a7c6fd>" + unit + "</color>";
}

// The pool must not be empty, because an element is always taken from it. The upper bound of the
// range is exclusive, so the last index is Count() - 1.
template <class T>
T OneOf(const List<T>& pool) {
    return pool[Random::Range(0, pool.Count())];
}

struct AdsReward {
    AnyItem RewardID;
    int RewardCount;

    GoodsInfo Good() const { return {RewardID, RewardCount, 0}; }
};
using LightVariationItemInfo = AdsReward;

/// A pack, a currency and the given third.
Offers::Goods DrawRewards(AdsReward third) {
    // Built once and kept. Pack and currency are picked independently, so three packs and two
    // currencies make six pairs before the third reward joins them.
    static const List<AdsReward> GiftReward{{装备礼包1, 1}, {变身器礼包1, 1}, {卡牌礼包1, 1}};
    static const List<AdsReward> CurrencyReward{{Diamond, 8}, {Gold, 5000}};
    return {OneOf(GiftReward).Good(), OneOf(CurrencyReward).Good(), third.Good()};
}

/// With every count, also that of a single pack.
void ShowRewards(OfferGoods& row, const Offers::Goods& rewards) {
    // Show comes first because the loop then overwrites the count labels it filled. The row needs
    // a cell for each reward.
    row.Show(rewards);
    for (int i = 0; i < rewards.Count(); i++) {
        Label& AwardCount = *row.cells[i]->itemNum;
        AwardCount.SetText(NumberText(rewards[i].Num));
    }
}

}  // namespace

// ---- The daily gift

static DailyCount IsPlay("adsp");

// The hub may not exist when a video or a reward window ends, so it is tested first.
static void NextOfferOfTheHub() {
    if (auto hub = MainPanelManager::Instance()) hub->OpenFirstActivity();
}

int AdsMainManager::GetPlayStatus() { return IsPlay; }
void AdsMainManager::SaveData(int yetPlay) { IsPlay = yetPlay; }

void AdsMainManager::_OnEnable() {
    // Rewards once drawn are kept, so closing and reopening the window shows the same ones instead
    // of a new draw.
    const bool yetCreat = !rewardList.empty();
    if (!yetCreat) rewardList = DrawRewards({UniversalFragment, 2});
    ShowRewards(*rewardUIList, rewardList);
}

void AdsMainManager::BtnPlay() {
    // The lambda captures nothing: `rewardList` is static and still holds the rewards shown, even
    // if the window is gone. The day's gift is marked as taken before it is granted, and the hub's
    // next offer follows the display of the rewards.
    auto watched = [] {
        SaveData(1);
        Hide(PanelName::AdsMain_Window);
        Offers::GrantAndShow(rewardList, kForVideo, NextOfferOfTheHub);
    };
    VideoPlayManager::PlayVideo(Place::开场视频, watched, AndroidPlace::开场视频);
}

// Declining leads to the same next offer of the hub as watching does.
void AdsMainManager::BtnOfExit() {
    HidePanelSelf();
    NextOfferOfTheHub();
}

// ---- The pillar of light

void LightVariation::_OnEnable() {
    static const List<int> kFragments{2001, 2002, 2003, 2004, 2005, 2007, 2008, 2009, 2010, 2011, 2012,
                                      2013, 2015, 2016, 2017, 2019, 2020, 2021, 2022, 2023, 2024};
    const LightVariationItemInfo award3{OneOf(kFragments), 2};
    // Drawn anew at each opening, unlike the daily gift.
    award = DrawRewards(award3);
    ShowRewards(*item, award);
}

void LightVariation::BtnPlayVideo() {
    // The rewards are copied when the video starts, because a reopened window draws new ones into
    // `award`. The player thus gets what was on screen when the button was pressed.
    auto OnVideoSuccess = [drawn = award] {
        Hide(PanelName::LightVariation_Window);
        Offers::GrantAndShow(drawn, kForVideo);
        if (auto hub = MainPanelManager::Instance()) hub->OnLightVariationDisappera();
    };
    VideoPlayManager::PlayVideo(Place::光柱变异, OnVideoSuccess, AndroidPlace::光柱变异);
}

// ---- Support

namespace {

// One kind of help with a currency. A kind without an Android place is also the one that shows its
// remaining views and has a plain close button.
struct Support {
    Place place;
    std::optional<AndroidPlace> SupportTypeAndroid;
    GoodsInfo reward;
    const char* words;
    // A reference to the window's static flag, so every copy of a Support shares the same flag.
    bool& offered;
};

const Support kSupports[] = {{Place::钻石支援,
                              AndroidPlace::钻石支援,
                              {Diamond, 20, 1},
                              "Watch the video and get 20 diamonds for immediate support",
                              AdsEgySupManager::IsShowDia},
                             {Place::金币支援,
                              AndroidPlace::金币支援,
                              {Gold, 10000, 1},
                              "Watch the video and get 10,000 coins for immediate support",
                              AdsEgySupManager::IsShowCoin},
                             {Place::荣誉币支援,
                              {},
                              {HonorCurrency, 100, 1},
                              "Watch the video and get 100 honor coins for immediate support",
                              AdsEgySupManager::IsShowHor}};

// Returns a copy, or nothing for an unknown place. Setting `offered` through the copy still
// reaches the window's flag.
std::optional<Support> SupportAt(Place place) {
    for (auto& support : kSupports)
        if (support.place == place) return support;
    return {};
}

}  // namespace

// Returns the action that opens the offer, or an empty callback if there is nothing to offer: the
// place is unknown, the offer was already shown, no video is ready or no views are left. The
// caller can test the result before promising anything.
Callback<> AdsEgySupManager::haveAward(VideoPosEnum supportType, bool isShow, Callback<> onVideoSuccess) {
    const auto support = SupportAt(supportType);
    if (!support || isShow || !ZRVSDK::videoWasReady ||
        VideoPlayManager::GetPanelRemainVideoTimes(supportType, support->SupportTypeAndroid) < 1)
        return {};
    return [=] {
        // The type and the callback are stored before the panel opens, because _OnEnable and Draw
        // read the type at once.
        SupportType = supportType;
        OnVideoSuccess = onVideoSuccess;
        UIManagerBase::Instances->OpenPanel(PanelName::AdsEgySup_Window, true, true);
    };
}

// Finds the support by the currency that is short and passes its flag on, so each currency is
// offered until its window has once been shown.
Callback<> AdsEgySupManager::OfferFor(AnyItem currency, Callback<> onVideoSuccess) {
    for (auto& support : kSupports)
        if (currency == support.reward.Type) return haveAward(support.place, support.offered, onVideoSuccess);
    return {};
}

void AdsEgySupManager::_OnEnable() {
    const auto support = SupportAt(SupportType);
    if (!support) return;
    // Marked when the window really opens, not when haveAward builds the action, so an action that
    // is never run does not use up the offer.
    support->offered = true;
}

void AdsEgySupManager::Draw() {
    const auto support = SupportAt(SupportType);
    if (!support) return;
    TypeCountUI->SetText(support->words);
    ItemCountUI->SetText(NumberText(support->reward.Num));
    ItemIconUI->sprite = UIGameManager::GetSprite(support->reward.Id(), false);
    PlayCountUI->SetText(ViewsLeftText(support->place, support->SupportTypeAndroid));
    // The diamond and coin offers have an Android place: they hide the count and their close
    // button leads to the shop. The honor coin offer has none: it shows the count and just closes.
    PlayCountUI->Owner().SetOn(!support->SupportTypeAndroid);
    closeButtonText->SetText(support->SupportTypeAndroid ? "Go to the shop" : "close");
}

void AdsEgySupManager::BtnPlayVideo() {
    const auto support = SupportAt(SupportType);
    if (!support) return;
    // Reward and follow-up are copied when the video starts, so a later change of SupportType or
    // OnVideoSuccess does not affect what this video pays. The follow-up runs last, after the
    // reward is granted.
    auto watched = [reward = support->reward, then = OnVideoSuccess] {
        Hide(PanelName::AdsEgySup_Window);
        Offers::GrantAndShow({reward}, kForVideo);
        UIGameManager::CreatTips("Watch the video successfully and get support rewards");
        then();
    };
    VideoPlayManager::PlayVideo(support->place, watched, support->SupportTypeAndroid);
}

void AdsEgySupManager::BtnOfClose() {
    HidePanelSelf();
    // Goes to the shop for just those supports whose button says so in Draw.
    if (auto support = SupportAt(SupportType); support && support->SupportTypeAndroid)
        ShowPanel(PanelName::ChargePanel_Window);
}

// ---- Energy

static constexpr int kVideoEnergy = 30;

void AdsEnergyManager::Draw() { PlayCountUI->SetText(ViewsLeftText(Place::体力补充)); }

void AdsEnergyManager::BtnPlay() {
    VideoPlayManager::PlayVideo(Place::体力补充, [] {
        MDebug::Log("观看视频成功获取体力");
        EnergysManager::Instance()->AddEnergys(kVideoEnergy, -1);
        Hide(PanelName::AdsEnergy_Window);
        UIGameManager::CreatTips("Watch the video successfully and get physical supplements");
        UIGameManager::SetGetWindowUI(IdOf(Energy), kVideoEnergy, 1);
    });
}

// ---- Revival

void AdsReliveManager::_OnEnable() {
    PausingPanel::_OnEnable();
    // Pause also serves as a mark: _OnDisable decides the battle's outcome only if the state is
    // still Pause.
    GameManager::Instance->gamestate = GameState::Pause;
}

void AdsReliveManager::Draw() { PlayCountUI->SetText(ViewsLeftText(Place::死亡复活, {}, "Times")); }

// A state set by something else in the meantime is left alone. The game manager itself is tested
// because it may already be gone when the panel is disabled.
void AdsReliveManager::_OnDisable() {
    PausingPanel::_OnDisable();
    // Declined, the battle stays lost.
    if (GameManager::Instance && GameManager::Instance->gamestate == GameState::Pause)
        GameManager::Instance->gamestate = IsPlayRelive ? GameState::GameRun : GameState::Fail;
}

void AdsReliveManager::BtnPlayVideoRelive() {
    // Set before the panel is hidden, because hiding runs _OnDisable, which reads it to choose
    // between running on and failing. The revival is granted at once; the tip puts the video after
    // the game.
    IsPlayRelive = true;
    NormalFailPanel::Instance()->Relive();
    HidePanelSelf();
    UIGameManager::CreatTips("Revive the character and play the video after the game is over");
}

// ---- The trial of a skin

static DailyCount trialsLeft("skinad", 3);

int AdsSkinManager::GetReaminNum() { return trialsLeft; }
void AdsSkinManager::SaveReaminNum() { trialsLeft -= 1; }

void AdsSkinManager::_OnEnable() {
    Ref<RoleDataManager> roster = RoleDataManager::Instance();
    // DemoRole must be set before the window opens and must still have a skin that is not bought,
    // as OneOf needs a pool that is not empty.
    const int skin = OneOf(roster->GetNoBuySkinList(DemoRole));
    // PreviewSkin is given the skin's index among the hero's skins, not its id, hence the lookup.
    SkinRole = roster->PreviewSkin(DemoRole, DemoRole->skins.IndexOf(skin));
    OfferModel::Show(SkillModelParent, SkinRole->RoleModel);
    skinName->SetText(SkinRole->BackIcon);
    PausingPanel::_OnEnable();
    // A trial is used up by showing the window, whether or not the player then accepts it.
    SaveReaminNum();
}

void AdsSkinManager::BtnPlay() {
    GameManager::Instance->gamestate = GameState::Loading;
    HidePanelSelf();
    // Lends the very preview that was drawn on opening, so the player gets the skin that was
    // shown.
    UIGameManager::LendSkin(SkinRole);
    TestSkinEndManager::OnShow(SkinRole, {});
}

// ---- Experience

static constexpr float kSlideSeconds = 0.2f;

/// Full where there is nothing to reach.
static float ExpShare(const Shared<HeroData>& hero) {
    // With 30 of 120 points the share is 0.25. A need of 0 gives 1 and avoids a division by zero.
    const int need = RoleDataManager::Instance()->getRoleLevelUpExp(hero);
    return need > 0 ? static_cast<float>(hero->RoleExp) / static_cast<float>(need) : 1;
}

void AdsUseChipManager::_OnEnable() {
    UIRole.roleIcon->sprite = UIGameManager::GetSprite(levelRole->RoleIcon);
    UIRole.roleName->SetText(levelRole->RoleName);
    UIRole.roleType->sprite = UIGameManager::Instance()->Tags[levelRole->AttackType];
    SetShowStar(UIRole.roleStar, levelRole->Quality);
    UIRole.roleExpSlider->Owner().SetOn(true);
    UIRole.roleExpSlider->SetValue(ExpShare(levelRole));
    // The level on display is kept apart from the hero's real one, so AnimateBar can climb from
    // one to the other. It is set before ShowLevel, which prints it.
    OldRoleLevel = levelRole->Level;
    ShowLevel();
    PlayVideoCount->Owner().SetOn(!UIGameManager::IsAndroid() && !UIGameManager::IsEditor());
    BtnPlay->SetInteractable(true);
}

void AdsUseChipManager::_OnDisable() {
    // Stops the running slides together with their OnDone steps, which would otherwise go on
    // changing a closed window.
    Tween::KillAll(this);
    // Cleared here because _OnEnable turns the bar on again but does not touch this mark.
    UIRole.roleMaxLevel->SetOn(false);
}

void AdsUseChipManager::Draw() {
    const bool anyLeft =
        VideoPlayManager::GetPanelRemainVideoTimes(Place::额外经验, AndroidPlace::额外经验) > 0;
    // The two buttons share one place: the active one shows while views are left, the other one
    // when they are used up.
    BtnPlay->Owner().SetOn(anyLeft);
    HideBtnPlay->SetOn(!anyLeft);
    expShow->SetText(NumberText(levelRole->RoleExp) + "/" +
                     NumberText(RoleDataManager::Instance()->getRoleLevelUpExp(levelRole)));
    PlayVideoCount->SetText(ViewsLeftText(Place::额外经验));
}

void AdsUseChipManager::ShowLevel() {
    UIRole.roleLevel->SetText(NumberText(OldRoleLevel) + "/" + NumberText(levelRole->MaxLevel()));
}

void AdsUseChipManager::BtnPlayVideo() {
    // The hero is captured on its own, so the experience is granted even if the window has closed
    // meanwhile. The window is needed only for the animation, which runs only while it is on.
    auto watched = [hero = levelRole, window = Ref(this)] {
        MDebug::Log("视频观看成功获取相应经验值");
        // Experience is added before LevelUp, so the new points count towards the levels gained.
        RoleDataManager::Instance()->AddExp(hero, kExperience, true);
        RoleDataManager::Instance()->LevelUp(hero, true);
        UIGameManager::CreatTips("Video viewing success, gain additional experience");
        if (window && window->IsOn()) window->AnimateBar();
    };
    VideoPlayManager::PlayVideo(Place::额外经验, watched, AndroidPlace::额外经验);
}

Tween AdsUseChipManager::SlideTo(float share) {
    Ref<ProgressBar> bar = UIRole.roleExpSlider;
    // Starts at the bar's present value, so a new slide continues from where the bar stands. The
    // tween is tied to this window, which lets _OnDisable stop it.
    return Tween::Number(this, bar->Value(), share, kSlideSeconds,
                         [bar](float value) { bar->SetValue(value); });
}

// Catches the display up with the hero, one level for each slide. From level 5 to 7 below the cap,
// the bar fills, shows 6 and empties, fills again, shows 7 and empties, then slides to the share
// of level 7.
void AdsUseChipManager::AnimateBar() {
    const bool atCap = OldRoleLevel >= levelRole->MaxLevel();
    UIRole.roleExpSlider->Owner().SetOn(!atCap);
    UIRole.roleMaxLevel->SetOn(atCap);
    const bool climbs = OldRoleLevel < levelRole->Level;
    // Locked during the climb, because another video would start a second chain of slides. The
    // last pass no longer climbs and unlocks it.
    BtnPlay->SetInteractable(!climbs);
    if (atCap) return;
    if (!climbs) return void(SlideTo(ExpShare(levelRole)));
    SlideTo(1).OnDone([this] {
        OldRoleLevel++;
        ShowLevel();
        if (OldRoleLevel < levelRole->MaxLevel()) {
            // Emptied first, so the next level's slide starts at the left and not from the full
            // bar.
            UIRole.roleExpSlider->SetValue(0);
            return AnimateBar();
        }
        UIRole.roleLevel->SetText("100%");
        // At the cap no further pass follows that would unlock the button, so it is done here.
        BtnPlay->SetInteractable(true);
    });
}
