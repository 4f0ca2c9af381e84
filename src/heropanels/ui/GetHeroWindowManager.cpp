/*
 * Makes a hero from fragments and plays the arrival of a new one. CallHeroPanelManager hands its
 * hero over through the static `role` of GetHeroWindowManager, which has to be set before that
 * window opens, as enabling it starts Reveal. Disabling it undoes what Reveal switched on.
 */
#include "heropanels/ui/GetHeroWindowManager.h"

#include "engine/core/Ceremony.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/RoleQuality.h"
#include "heropanels/ui/HeroWays.h"
#include "items/rows/ItemData.h"
#include "items/ui/ItemGrid.h"
#include "save/TutorialRecord.h"
#include "shell/AudioManager.h"
#include "shell/SendPageJumpManager.h"
#include "shell/UIGameManager.h"

FIELDS(GetHeroWindowManager, BasePanel<GetHeroWindowManager>) {
    FIELD(Model);
    FIELD(EffectCamera);
    FIELD(HeroNatureParent);
    FIELD(CallEffect);
    OPERATION(BtnExit);
}
FIELDS(CallHeroPanelManager, BasePanel<CallHeroPanelManager>) {
    FIELD(Hero);
    FIELD(Fragment);
    FIELD(Consume);
    OPERATION(BtnOfSure);
}

Routine GetHeroWindowManager::Reveal() {
    constexpr int kNewHeroTutorial = 12;
    // End must follow on the same owner. The two waits between them add up to 0.95 seconds.
    Ceremony::Begin(Owner());
    CallEffect[0]->SetOn(true);
    co_await Seconds(0.45f);
    CallEffect[1]->SetOn(true);
    HeroViews::ShowModel(Model, *role);
    HeroViews::Speak(*role);
    co_await Seconds(0.5f);
    HeroViews::Show(HeroNatureParent, true);
    HeroNatureParent->Show(role);
    TurnCamera(25);
    Ceremony::End(Owner());
    // The exchange clears the flag as it is read, so the lesson plays for one arrival and not for
    // the next.
    if (std::exchange(IsPlayTeach, false)) {
        UIGameManager::ToPlayTutorial(kNewHeroTutorial);
        TutorialRecord::SetTutorial("Teach12", 3);
    }
}

void GetHeroWindowManager::TurnCamera(float degrees) {
    // A turn still under way is stopped first; otherwise closing the window early would leave two
    // tweens pulling at the camera.
    Tween::KillAll(EffectCamera.Get());
    Tween::RotateLocal(EffectCamera, {0, degrees, 0}, 0.5f);
}

void GetHeroWindowManager::_OnDisable() {
    AudioManager::Instance()->StopSpeak();
    for (const Ref<Object>& effect : CallEffect) effect->SetOn(false);
    // There may be no model yet when the window closes before Reveal has got that far.
    if (Ref<Object> model = Model->Child(0)) model->SetOn(false);
    HeroViews::Show(HeroNatureParent, false);
    TurnCamera(0);
}

// ---- from fragments

void CallHeroPanelManager::Draw() {
    Ref<RoleDataManager> roles = RoleDataManager::Instance();
    Hero->Show(role);
    ItemGrid::ShowFramed(Fragment, role->DebrisID);
    // The price comes from the row of the hero's own quality, where a further star takes the next
    // row.
    Consume->text = roles->getDebrisOfRole(role)->ItemName + "<color=white>x" +
                    std::to_string(roles->getRoleQualityData(role)->Need) + "</color>";
}

void CallHeroPanelManager::BtnOfSure() {
    Ref<RoleDataManager> roles = RoleDataManager::Instance();
    roles->RoleCompound(role);
    HidePanelSelf();
    // Whether the hero was made is seen from the roster afterwards. If not, the window is closed
    // and no arrival follows.
    if (!roles->CheckRoleOwnOrNot(role)) return;
    GetHeroWindowManager::role = role;
    SendPageJumpManager::Instance()->SendPageJump(PanelName::GetHero);
    HeroWays::LeaveFor(PanelName::GetHero);
}
