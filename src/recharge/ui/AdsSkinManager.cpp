/*
 * Draws a skin for DemoRole, shows it on a model and lends it when play is pressed. DemoRole must
 * be set before the window is enabled.
 */
#include "recharge/ui/AdsSkinManager.h"

#include "engine/ui/Label.h"
#include "heroes/RoleDataManager.h"
#include "items/DailyCount.h"
#include "shell/GameManager.h"
#include "shell/UIGameManager.h"

FIELDS(AdsSkinManager, BasePanel<AdsSkinManager>) {
    FIELD(SkillModelParent);
    FIELD(skinName);
    OPERATION(BtnPlay);
}

static DailyCount trialsLeft("skinad", 3);

int AdsSkinManager::GetReaminNum() { return trialsLeft; }
// Used up by the showing, not by the press: 3, 2, 1 and 0 still pass HaveReaminNum, -1 does not.
void AdsSkinManager::SaveReaminNum() { trialsLeft -= 1; }

void AdsSkinManager::_OnEnable() {
    Ref<RoleDataManager> roster = RoleDataManager::Instance();
    const List<int> skins = roster->GetNoBuySkinList(DemoRole);
    // Needs a list with at least one skin, as the drawn number is used as an index straight away.
    const int skin = skins[Random::Range(0, skins.Count())];
    SkinRole = roster->PreviewSkin(DemoRole, DemoRole->skins.IndexOf(skin));
    OfferModel::Show(SkillModelParent, SkinRole->RoleModel);
    skinName->SetText(SkinRole->BackIcon);
    SaveReaminNum();
}

void AdsSkinManager::BtnPlay() {
    GameManager::Instance->gamestate = GameState::Loading;
    HidePanelSelf();
    UIGameManager::LendSkin(SkinRole);
}
