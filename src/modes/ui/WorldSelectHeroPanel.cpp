/*
 * Lets the player choose fighters and helpers for a world boss stage and sends the fighters in.
 * OnShow must run before the panel opens, because the level limit and the stage come from its two
 * values. Each press on a hero goes through Switch, which keeps the list of ids and the list of
 * heroes in step, and then Draw builds everything again from those lists. A hero cannot be fighter
 * and helper at once; one in yetUseRoleId cannot fight but may still help. While the panel is open
 * it borrows the camera of the hall, which _OnDisable gives back.
 */
#include "modes/ui/WorldSelectHeroPanel.h"

#include "engine/render/Camera.h"
#include "heroes/SkillDataManager.h"
#include "heroes/ui/HeroViews.h"
#include "items/ui/Widgets.h"
#include "shell/Scene3DManager.h"
#include "shell/SendPageJumpManager.h"
#include "shell/ui/IdleLook.h"

FIELDS(FighterCell, Component) {
    FIELD(headImage);
    FIELD(level);
    FIELD(starsParent);
    FIELD(selectBox);
    FIELD(cannotUseMask);
}
FIELDS(HelperCell, Component) {
    FIELD(headImage);
    FIELD(name);
    FIELD(effect);
    FIELD(selectBox);
    FIELD(mask);
}
FIELDS(WorldSelectHeroPanel, BasePanel<WorldSelectHeroPanel>) {
    FIELD(fighterParent);
    FIELD(worldBossHeroCell);
    FIELD(nobody);
    FIELD(helpBlock);
    FIELD(helpParent);
    FIELD(notSelectHeroCell);
    FIELD(beSelectIcon);
    FIELD(levelTip);
    FIELD(BtnFight);
    FIELD(chooseTip);
    OPERATION(BtnOfCancelHelpHero);
    OPERATION(BtnOfOpenHelpBlock);
    OPERATION(BtnOfToFight);
}

using namespace ModeViews;

namespace {
constexpr float kFieldOfView = 48, kCameraY = -1.2f;
// The helpers' block, along x.
constexpr Vec3 kBlockStart{-850, 63, 0};
// kBlockHalfWay lies between the two ends, so a single comparison tells which way the block should
// go, even while it is sliding.
constexpr float kBlockIn = -825, kBlockOut = -340, kBlockHalfWay = -500, kSlideSeconds = 0.5f;

/// The hall is seen through the camera of this panel, or through that of the team's.
void UseChooseCamera(Scene3DManager& scene, bool use) {
    scene.teamCaream->SetOn(!use);
    scene.chooseCamera->Owner().SetOn(use);
}

// Takes a chosen hero out, or adds one that is not chosen. Removal is tried first, so it works
// with a full list too. Both lists change at the same place: with ids 5, 8 and 9, a press on 8
// leaves 5 and 9, and 9 moves up to the second slot.
void Switch(const Shared<HeroData>& hero, List<int>& ids, Rows<HeroData>& heroes, int most,
            const char* full) {
    if (int place = ids.IndexOf(hero->BaseID()); place >= 0) {
        ids.RemoveAt(place);
        heroes.RemoveAt(place);
    } else if (ids.Count() >= most) {
        Toast(full);
    } else {
        ids.push_back(hero->BaseID());
        heroes.push_back(hero);
    }
}
}  // namespace

void WorldSelectHeroPanel::OnShow(int _difficultValue, int _mapId) {
    difficultValue = _difficultValue;
    mapId = _mapId;
}

void WorldSelectHeroPanel::_OnEnable() {
    ReadData();
    // The hall may be absent; the choice then works without models.
    if (Ref<Scene3DManager> scene = Scene3DManager::Instance()) {
        scene->OpenTeam3D();
        UseChooseCamera(*scene, true);
        // The old field of view is kept for _OnDisable in the same step that sets the new one.
        cameraView = std::exchange(scene->chooseCamera->fieldOfView, kFieldOfView);
        Vec3 place = scene->chooseCamera->Owner().LocalPosition();
        scene->chooseCamera->Owner().SetLocalPosition({place.x, kCameraY, place.z});
    }
    // Ids and heroes are emptied together, since Switch removes from both by one index.
    useRoleId.clear();
    helpRoleId.clear();
    helpHero.clear();
    beSelectHero.clear();
    levelTip->SetText("Team members must upgrade to level " + NumberText(difficult[difficultValue]));
    Tween::KillAll(helpBlock.Get());
    helpBlock->SetLocalPosition(kBlockStart);
}

void WorldSelectHeroPanel::_OnDisable() {
    Ref<Scene3DManager> scene = Scene3DManager::Instance();
    // If the hall or its camera is already gone, there is nothing to give back.
    if (!scene || !scene->chooseCamera) return;
    scene->chooseCamera->fieldOfView = cameraView;
    UseChooseCamera(*scene, false);
}

// Both grids are built from canUseHeroList in its order, so an index means the same hero in the
// list, in fighters_ and in helpers_. Draw and the press handlers rely on that.
void WorldSelectHeroPanel::ShowCells() {
    HeroViews::ShowHeroPlaces(fighters_, canUseHeroList, 0, worldBossHeroCell, fighterParent, "Cell",
                              Weak(this, [this](int i) { BtnOfSelectHero(i); }));
    ShowHeroes(fighters_, canUseHeroList);
    nobody->SetOn(canUseHeroList.empty());
    HeroViews::ShowHeroPlaces(helpers_, canUseHeroList, 0, notSelectHeroCell, helpParent, "Helper",
                              Weak(this, [this](int i) { BtnOfSelectHelpHero(i); }));
    for (int i = 0; i < canUseHeroList.Count(); i++) {
        const Shared<HeroData>& hero = canUseHeroList[i];
        // What a helper lends depends on its level. The skill must exist, as its name and text are
        // read at once.
        Shared<SkillData> skill =
            SkillDataManager::Instance()->GetSkillBaseInfo(LentSkill(hero, hero->Level));
        helpers_[i]->headImage->SetSprite(Portrait(*hero));
        helpers_[i]->name->SetText(skill->Name);
        helpers_[i]->effect->SetText(skill->Describe);
    }
}

void WorldSelectHeroPanel::Draw() {
    // The list is fetched anew for each drawing, and the cells must follow it before they are
    // marked below.
    canUseHeroList = RoleDataManager::Instance()->CanUseInWorldBoss(difficult[difficultValue]);
    ShowCells();
    for (int i = 0; i < canUseHeroList.Count(); i++) {
        int id = canUseHeroList[i]->BaseID();
        fighters_[i]->selectBox->SetOn(useRoleId.Contains(id));
        // A fighter's cell is masked if the hero is in yetUseRoleId or helps. If both hold, the
        // text is "Helps".
        fighters_[i]->cannotUseMask->SetOn(yetUseRoleId.Contains(id) || helpRoleId.Contains(id));
        Widgets::SetText(fighters_[i]->cannotUseMask, "Text", helpRoleId.Contains(id) ? "Helps" : "Rests");
        helpers_[i]->selectBox->SetOn(helpRoleId.Contains(id));
        helpers_[i]->mask->SetOn(useRoleId.Contains(id));
    }
    for (int slot = 0; slot < beSelectIcon.Count(); slot++)
        Widgets::Show(beSelectIcon[slot], helpHero.HasIndex(slot) ? Portrait(*helpHero[slot]) : nullptr);
    chooseTip->SetOn(useRoleId.Count() < kFighters);
    // Until the team is full the button looks idle. BtnOfToFight makes the same check itself and
    // says what is missing.
    IdleLook::Set(BtnFight, useRoleId.Count() < kFighters);
    ShowModels();
}

void WorldSelectHeroPanel::ShowModels() {
    Ref<Scene3DManager> scene = Scene3DManager::Instance();
    for (int slot = 0; scene && slot < scene->models.Count(); slot++) {
        // An empty slot shows its plus sign and loses the model left from an earlier choice.
        // Without the hall the loop does not run.
        scene->plus[slot]->SetOn(!beSelectHero.HasIndex(slot));
        if (beSelectHero.HasIndex(slot))
            HeroViews::ShowModel(scene->models[slot], *beSelectHero[slot]);
        else if (Ref<Object> model = scene->models[slot]->Child(0))
            model->DestroyNow();
    }
}

void WorldSelectHeroPanel::BtnOfSelectHero(int i) {
    int id = canUseHeroList[i]->BaseID();
    if (yetUseRoleId.Contains(id)) return Toast("This character has been used!");
    if (helpRoleId.Contains(id)) return Toast("This character has been playing for help!");
    Switch(canUseHeroList[i], useRoleId, beSelectHero, kFighters, "The number of players is full!");
    Draw();
}

void WorldSelectHeroPanel::BtnOfSelectHelpHero(int i) {
    // Together with the helper check in BtnOfSelectHero this keeps the two teams apart.
    // yetUseRoleId is not asked here.
    if (useRoleId.Contains(canUseHeroList[i]->BaseID())) return Toast("This character is already in battle!");
    Switch(canUseHeroList[i], helpRoleId, helpHero, kHelpers, "The role of the helper is full!");
    Draw();
}

bool WorldSelectHeroPanel::IsHelpBlockOut() const { return helpBlock->LocalPosition().x > kBlockHalfWay; }

void WorldSelectHeroPanel::BtnOfOpenHelpBlock() {
    // The running slide is stopped first, so the block turns round from where it stands. A press
    // at x = -400 counts as out and sends it in; at x = -600 it goes out.
    Tween::KillAll(helpBlock.Get());
    Tween::MoveLocalX(helpBlock, IsHelpBlockOut() ? kBlockIn : kBlockOut, kSlideSeconds);
}

void WorldSelectHeroPanel::BtnOfCancelHelpHero(int pos) {
    // While the block is in, a press on a helper's icon only brings it out; a second press can
    // then remove the helper. Empty slots are ignored.
    if (!IsHelpBlockOut()) return BtnOfOpenHelpBlock();
    if (!helpRoleId.HasIndex(pos)) return;
    helpRoleId.RemoveAt(pos);
    helpHero.RemoveAt(pos);
    Draw();
}

void WorldSelectHeroPanel::BtnOfToFight() {
    if (useRoleId.Count() < kFighters) return Toast("You need to choose 3 characters!");
    // Asked again here, although the panel before has checked it, because this is the last point
    // before the stage is entered.
    if (WorldBoss::remainNum <= 0) return Toast("The number of challenges has been exhausted today!");
    // Midnight may have passed over the choice. Developers choose any day's boss.
    if (WorldBoss::DayOf(mapId) != WorldBoss::Weekday() && !UIGameManager::AllowTestButton)
        return Toast("This boss has left. Today another one is here!");
    // Only the fighters are passed on. The helpers stay in helpRoleId.
    Enter(FROMTYPE::WorldBoss, mapId, beSelectHero, GameType::WorldBoss);
    SendPageJumpManager::Instance()->SendButtonLog("冥渊兽英雄选择", "出战按钮");
}
