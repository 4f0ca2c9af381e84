/*
 * Runs a timed sequence when the panel opens: effects, model and voice, flying stars, then the
 * stats with a turn of the camera. The input is static, so OnShow and, where needed, skinId,
 * IsUseAdvanced and the earlier quality have to be set before the panel is enabled. ShownForm and
 * ShownRecord decide whose looks and progress appear. Closing switches off what Reveal switched
 * on, so that the next hero starts from the same picture.
 */
#include "heroes/ui/CompleteAdvanceManager.h"

#include "engine/core/Ceremony.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/HeroIds.h"
#include "heroes/ui/HeroViews.h"
#include "shell/AudioManager.h"
#include "shell/UIGameManager.h"
#include "shell/ui/DoSth.h"

FIELDS(CompleteAdvanceManager, BasePanel<CompleteAdvanceManager>) {
    FIELD(Tag);
    FIELD(Level);
    FIELD(Name);
    FIELD(Star);
    FIELD(ModelParentNode);
    FIELD(HeroNatureParent);
    FIELD(EffectCamera);
    FIELD(HP0);
    FIELD(Attack0);
    FIELD(PhysicalDefense0);
    FIELD(MagicDefense0);
    FIELD(HP1);
    FIELD(Attack1);
    FIELD(PhysicalDefense1);
    FIELD(MagicDefense1);
    FIELD(CallEffect);
    FIELD(EffectStarParent);
    OPERATION(BtnExit);
}

void CompleteAdvanceManager::OnShow(Shared<HeroData> _CompleteAdvanceRole, PanelName _backPanel) {
    CompleteAdvanceRole = _CompleteAdvanceRole;
    backPanel = _backPanel;
}

// For the hero with separate forms skinId is used as an index without a check, so it must be a
// valid place in `skins`.
int CompleteAdvanceManager::ShownForm() {
    const HeroData& hero = *CompleteAdvanceRole;
    return hero.BaseID() == HeroIds::kDravik ? hero.skins[skinId] : hero.RoleID;
}

// Level and stars of a separate form are kept in that form's own record, which is found by the
// form's id.
Shared<HeroData> CompleteAdvanceManager::ShownRecord() {
    if (CompleteAdvanceRole->BaseID() != HeroIds::kDravik) return CompleteAdvanceRole;
    return RoleDataManager::Instance()->FindSkinInfo(ShownForm());
}

Routine CompleteAdvanceManager::Reveal() {
    Ceremony::Begin(Owner());
    CallEffect[0]->SetOn(true);
    co_await Seconds(0.45f);
    CallEffect[1]->SetOn(true);
    HeroViews::ShowModel(ModelParentNode, *RoleDataManager::Instance()->FindRoleNotClone(ShownForm()));
    HeroViews::Speak(*CompleteAdvanceRole);
    ShowEffectStar();
    co_await Seconds(0.5f);
    HeroNatureParent->SetOn(true);
    SetDefaultInfo();
    SetAttribute();
    Pan(20, -200);
    Ceremony::End(Owner());
}

// Running tweens are killed first, so that the way back at closing does not compete with a turn
// still under way. The stars' parent is reached through the first star, so the list must not be
// empty.
void CompleteAdvanceManager::Pan(float degrees, float starsX) {
    Ref<Object> stars = EffectStarParent[0]->Parent();
    Tween::KillAll(EffectCamera.Get());
    Tween::KillAll(stars.Get());
    Tween::RotateLocal(EffectCamera, {0, degrees, 0}, 0.5f);
    Tween::MoveLocalX(stars, starsX, 0.5f);
}

void CompleteAdvanceManager::SetDefaultInfo() {
    Tag->sprite = UIGameManager::Instance()->Tags[CompleteAdvanceRole->AttackType];
    Name->text = CompleteAdvanceRole->RoleName;
    Level->text = HeroViews::LevelText(ShownRecord()->Level);
    SetShowStar(Star, ShownRecord()->Quality);
}

void CompleteAdvanceManager::SetAttribute() {
    // A copy, because the id and the progress are overwritten for the form on show and the
    // player's hero must keep its own.
    HeroData shown = *CompleteAdvanceRole;
    shown.RoleID = ShownForm();
    shown.TakeProgress(*ShownRecord());
    auto show = [&](int quality, Ref<Label> hp, Ref<Label> attack, Ref<Label> physical, Ref<Label> magic) {
        const FightAttribute stats = RoleDataManager::Instance()->OwnStats(shown, quality);
        hp->text = HeroViews::RoundedText(stats.HP);
        attack->text = HeroViews::RoundedText(stats.Attack);
        physical->text = HeroViews::RoundedText(stats.PhysicsDefense);
        magic->text = HeroViews::RoundedText(stats.MagicDefense);
    };
    // Both columns use the same level, so the difference comes from the stars. At Quality 5 the
    // first column is worked out for 4, or for 2 if several stars came at once from 2.
    show(IsUseAdvanced ? UnComleteAdvanceRoleQuality : shown.Quality - 1, HP0, Attack0, PhysicalDefense0,
         MagicDefense0);
    show(shown.Quality, HP1, Attack1, PhysicalDefense1, MagicDefense1);
}

void CompleteAdvanceManager::ShowEffectStar() {
    int newest = ShownRecord()->Quality - 1;
    for (const Ref<Object>& star : EffectStarParent) {
        Event<>& landed = star->Get<DoSth>()->MoveCompleteFuntion;
        // Handlers of an earlier showing would otherwise pile up and light the newest star of that
        // hero too.
        landed.RemoveAll();
        landed.Add(this, [star, last = EffectStarParent[newest]] {
            star->Find("XingXing")->SetOn(true);
            last->SetOn(true);
        });
    }
    // The newest star does not fly but is switched on when another lands: at Quality 4 stars 0 to
    // 2 fly in and star 3 follows. At Quality 1 there is no earlier star, so star 0 itself is
    // shown.
    for (int i = 0; i < std::max(newest, 1); i++) EffectStarParent[i]->SetOn(true);
}

void CompleteAdvanceManager::_OnDisable() {
    AudioManager::Instance()->StopSpeak();
    // Without this the next gain of a single star would be compared with the old earlier quality.
    IsUseAdvanced = false;
    Pan(0, -9);
    for (const Ref<Object>& star : EffectStarParent) {
        star->Find("XingXing")->SetOn(false);
        star->SetOn(false);
    }
    for (const Ref<Object>& effect : CallEffect) effect->SetOn(false);
    HeroNatureParent->SetOn(false);
    if (Ref<Object> model = ModelParentNode->Child(0)) model->SetOn(false);
}
