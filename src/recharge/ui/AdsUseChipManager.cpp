/*
 * Gives a hero experience for a watched video and lets the bar climb to the new state. levelRole
 * must be set before the window is enabled, since the portrait, the stars and the bar are read
 * from it. The hero's data change at once in the video's callback, while OldRoleLevel keeps the
 * level still on screen and follows one level at a time.
 */
#include "recharge/ui/AdsUseChipManager.h"

#include "engine/ui/Controls.h"
#include "heroes/RoleDataManager.h"
#include "recharge/VideoRewards.h"
#include "recharge/ui/OfferViews.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"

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
    FIELD(Words);
    FIELD(PlayVideoCount);
    FIELD(expShow);
    FIELD(BtnPlay);
    FIELD(HideBtnPlay);
    OPERATION(BtnPlayVideo);
}

static constexpr float kSlideSeconds = 0.2f;

/// Full where there is nothing to reach.
static float ExpShare(const Shared<HeroData>& hero) {
    const int need = RoleDataManager::Instance()->getRoleLevelUpExp(hero);
    // Divided as floats to keep the fraction: 150 of 600 gives 0.25, where whole numbers would
    // give 0.
    return need > 0 ? static_cast<float>(hero->RoleExp) / static_cast<float>(need) : 1;
}

void AdsUseChipManager::_OnEnable() {
    UIRole.roleIcon->sprite = UIGameManager::GetSprite(levelRole->RoleIcon);
    UIRole.roleName->SetText(levelRole->RoleName);
    UIRole.roleType->sprite = UIGameManager::Instance()->Tags[levelRole->AttackType];
    SetShowStar(UIRole.roleStar, levelRole->Quality);
    UIRole.roleExpSlider->Owner().SetOn(true);
    UIRole.roleExpSlider->SetValue(ExpShare(levelRole));
    OldRoleLevel = levelRole->Level;
    ShowLevel();
    PlayVideoCount->Owner().SetOn(!UIGameManager::IsAndroid() && !UIGameManager::IsEditor());
    BtnPlay->SetInteractable(true);
}

void AdsUseChipManager::_OnDisable() {
    // Ends the slides that SlideTo started in this window's name, so that none goes on moving the
    // bar or the shown level after closing.
    Tween::KillAll(this);
    UIRole.roleMaxLevel->SetOn(false);
}

void AdsUseChipManager::Draw() {
    expShow->SetText(NumberText(levelRole->RoleExp) + "/" +
                     NumberText(RoleDataManager::Instance()->getRoleLevelUpExp(levelRole)));
    PlayVideoCount->SetText(ViewsLeftText(VideoPosEnum::ExtraExp));
    const int left =
        VideoPlayManager::GetPanelRemainVideoTimes(VideoPosEnum::ExtraExp, VideoPosEnumAndroid::ExtraExp);
    Words->SetText("Each video gives this hero " + NumberText(VideoRewards::kExperience) +
                   " experience.\nAll heroes share the day’s videos. Left today: " + NumberText(left));
    BtnPlay->Owner().SetOn(left > 0);
    HideBtnPlay->SetOn(left <= 0);
}

void AdsUseChipManager::ShowLevel() {
    UIRole.roleLevel->SetText(NumberText(OldRoleLevel) + "/" + NumberText(levelRole->MaxLevel()));
}

void AdsUseChipManager::BtnPlayVideo() {
    // The hero is captured because the static levelRole may name another one by the time the video
    // ends. The experience is given even if the window has closed meanwhile; only the animation
    // needs it open.
    auto watched = [hero = levelRole, window = Ref(this)] {
        MDebug::Log("视频观看成功获取相应经验值");
        RoleDataManager::Instance()->AddExp(hero, VideoRewards::kExperience, true);
        RoleDataManager::Instance()->LevelUp(hero, true);
        UIGameManager::CreatTips("Video viewing success, gain additional experience");
        if (window && window->IsOn()) window->AnimateBar();
    };
    VideoPlayManager::PlayVideo(VideoPosEnum::ExtraExp, watched, VideoPosEnumAndroid::ExtraExp);
}

Tween AdsUseChipManager::SlideTo(float share) {
    Ref<ProgressBar> bar = UIRole.roleExpSlider;
    // Starts from the bar's present value, so a new slide carries on from where the bar stands.
    return Tween::Number(this, bar->Value(), share, kSlideSeconds,
                         [bar](float value) { bar->SetValue(value); });
}

// Each call plays one slide. While the shown level is behind, the bar fills, the level goes up by
// one and the method calls itself again. From 3 to 5, below the cap, it fills twice and then
// slides to the share reached within level 5.
void AdsUseChipManager::AnimateBar() {
    const bool atCap = OldRoleLevel >= levelRole->MaxLevel();
    UIRole.roleExpSlider->Owner().SetOn(!atCap);
    UIRole.roleMaxLevel->SetOn(atCap);
    const bool climbs = OldRoleLevel < levelRole->Level;
    // Locked during a climb, so no further video can be started from here; the last call, with
    // both levels equal, unlocks it.
    BtnPlay->SetInteractable(!climbs);
    if (atCap) return;
    if (!climbs) return void(SlideTo(ExpShare(levelRole)));
    SlideTo(1).OnDone([this] {
        OldRoleLevel++;
        ShowLevel();
        if (OldRoleLevel < levelRole->MaxLevel()) {
            // Emptied for the next level, or the following slide would start from a full bar.
            UIRole.roleExpSlider->SetValue(0);
            return AnimateBar();
        }
        // At the cap AnimateBar is not called again, so the button locked above has to be unlocked
        // here.
        UIRole.roleLevel->SetText("100%");
        BtnPlay->SetInteractable(true);
    });
}
