/*
 * Shows what a dispatch mission brought, from the outcome that was stored before the window
 * opened. Enabling the window first paints the heroes as they were, then runs the experience bars
 * to where they stand now, and half a second after opening reveals the fragments. The rewards have
 * been granted by then, so nothing here changes the player's data.
 */
#include "hometown/ui/AirportMissionComplete.h"

#include "heroes/RoleDataManager.h"
#include "items/rows/ItemData.h"
#include "shell/UIGameManager.h"

FIELDS(AirportComleteHeroItem, Component) {
    FIELD(heroIcon);
    FIELD(levelText);
    FIELD(expText);
    FIELD(expBar);
}
FIELDS(AirportMissionComplete, BasePanel<AirportMissionComplete>) {
    FIELD(resultSprites);
    FIELD(resultImage);
    FIELD(debrisIcons);
    FIELD(debrisEffects);
    FIELD(heroItems);
}

namespace {

constexpr float kFillSeconds = 0.2f, kRefillSeconds = 0.5f, kRevealSeconds = 0.5f;

// A hero at the top level counts as full, without asking for the experience of a next level.
float ExpShare(const Shared<HeroData>& hero) {
    if (hero->Level >= hero->MaxLevel()) return 1;
    return static_cast<float>(hero->RoleExp) /
           static_cast<float>(RoleDataManager::Instance()->getRoleLevelUpExp(hero));
}

Tween Fill(Ref<ProgressBar> bar, float from, float to, float seconds) {
    return Tween::Number(bar.Get(), from, to, seconds, [bar](float value) { bar->SetValue(value); });
}

}  // namespace

void AirportMissionComplete::_OnEnable() {
    SetBaseUI();
    if (outcome.completeState != COMPLETE_STATE_ENUM::Failed) FillBars();
    DelayAction(kRevealSeconds, Weak(this, [this] { SetDebrisShow(); }));
}

void AirportMissionComplete::_OnDisable() {
    // Fill starts its tweens under the bar as their key, so the same key stops both the first fill
    // and the refill.
    for (auto& row : heroItems) Tween::KillAll(row->expBar.Get());
}

void AirportMissionComplete::SetBaseUI() {
    for (int i = 0; i < heroItems.Count(); i++) {
        AirportComleteHeroItem& row = *heroItems[i];
        row.Owner().SetOn(outcome.before.HasIndex(i));
        if (!outcome.before.HasIndex(i)) continue;
        const Shared<HeroData>& hero = outcome.before[i];
        row.heroIcon->sprite = UIGameManager::GetSprite(hero->RoleIcon);
        row.levelText->SetText("Level:" + NumberText(hero->Level));
        row.expText->SetText(NumberText(ToInt(ExpShare(hero) * 100)) + "%");
        row.expBar->SetValue(ExpShare(hero));
    }
    // Hidden on each opening, as an earlier outcome may have left them on.
    for (auto& icon : debrisIcons) icon->Owner().SetOn(false);
    for (auto& effect : debrisEffects) effect->SetOn(false);
    resultImage->sprite = resultSprites[static_cast<int>(outcome.completeState)];
}

void AirportMissionComplete::FillBars() {
    for (int i = 0; i < outcome.heroDataList.Count(); i++) {
        const Shared<HeroData>& hero = outcome.heroDataList[i];
        Ref<ProgressBar> bar = heroItems[i]->expBar;
        float end = ExpShare(hero);
        // A gained level runs the bar to full and then again from 0, for example from 0.8 to 1 and
        // then from 0 to 0.3. Several levels still give one refill. A hero now at the top level
        // goes straight to 1.
        if (hero->Level > outcome.before[i]->Level && hero->Level < hero->MaxLevel())
            Fill(bar, bar->Value(), 1, kFillSeconds).OnDone([bar, end] {
                Fill(bar, 0, end, kRefillSeconds);
            });
        else
            Fill(bar, bar->Value(), end, kFillSeconds);
    }
}

void AirportMissionComplete::SetDebrisShow() {
    for (int i = 0; i < outcome.debrisData.Count(); i++) {
        debrisIcons[i]->sprite = UIGameManager::GetSprite(outcome.debrisData[i]->ItemIcon);
        debrisIcons[i]->Owner().SetOn(true);
        debrisEffects[i]->SetOn(true);
    }
}
