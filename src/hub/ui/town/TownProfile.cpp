/*
 * Fills the town's corner from the player's save and the VIP state. Draw overwrites each part from
 * the current data and keeps nothing of its own, so it can run again at any time.
 */
#include "hub/ui/town/TownProfile.h"

#include "engine/ui/Controls.h"
#include "items/VipTowerSys.h"
#include "recharge/ui/VipPrivilegeShow.h"
#include "save/PlayerDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/MyExtendScript.h"

FIELDS(TownProfile, Drawn) {
    FIELD(HeadImage);
    FIELD(headBoxBG);
    FIELD(EXP);
    FIELD(Name);
    FIELD(Level);
    FIELD(vipLevel);
    FIELD(vipRedPoint);
}

/// The picture takes presses from a second on.
void TownProfile::_OnEnable() {
    HeadImage->Owner().Get<Button>()->SetInteractable(false);
    // OnHidden cancels this call, so hiding the town within the second leaves the button off until
    // _OnEnable starts the wait anew.
    CallLater("SetHeadImageButton", 1, 0, [this] { SetHeadImageButton(); });
}

void TownProfile::SetHeadImageButton() { HeadImage->Owner().Get<Button>()->SetInteractable(true); }

void TownProfile::Draw() {
    Ref<PlayerDataManager> profile = PlayerDataManager::Instance();
    HeadImage->sprite = UIGameManager::RoleIcon[profile->Player.icon];
    Name->SetText(profile->Player.PlayerName);
    int needed = profile->getLevelUpExp();
    // With no experience needed the bar is full, which also avoids a division by zero; 30 of 120
    // fills a quarter.
    EXP->fillAmount = needed > 0 ? static_cast<float>(profile->Player.Exp) / static_cast<float>(needed) : 1;
    Level->SetText(NumberText(profile->Player.Level));
    vipLevel->SetText(NumberText(VipTowerSys::VipLevel()));
    MyExtendScript::SetSprite(headBoxBG,
                              UIGameManager::headBoxSprite(VipTowerSys::GetCurrentVipInfo().headBox));
    vipRedPoint->SetOn(VipPrivilegeShow::HaveNotGot());
}
