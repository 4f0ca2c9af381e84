/*
 * Shows the outcome of a finished duel. Drawing picks the title by isWin and then fills one of two
 * layouts: the heroes with their remaining health after a 3v3, or the change of score after a 1v1.
 * The result is read from inherited fields, so they have to be set before the panel is drawn.
 */
#include "pvp/ui/PVPEndPanelManager.h"

#include "battle/actors/Player.h"
#include "battle/actors/PlayerManager.h"
#include "battle/actors/RoleInfo.h"
#include "engine/ui/ScreenBox.h"
#include "heroes/RoleDataManager.h"
#include "pvp/MultiPVPManager.h"
#include "shell/UIGameManager.h"

FIELDS(PVPEndPanelManager, BasePanel<PVPEndPanelManager>) {
    FIELD(TitleImage);
    FIELD(WinSprite);
    FIELD(LoseSprite);
    FIELD(TotalScore);
    FIELD(GetScore);
    FIELD(WinningStreakScore);
    FIELD(roles);
    FIELD(PVPUI);
    FIELD(MultiPVPUI);
    FIELD(Rays);
    OPERATION(BtnExit);
}

// A winner cheers below the title. Whoever has beaten the hero stands above him, where it would hide them.
static constexpr Vec2 kTitleAbove{0, -60}, kTitleAside{-400, -75};  // from the screen's upper edge

/// The heroes who fought, in the order of the cards, each with its roster's record.
static List<std::pair<Ref<RoleInfo>, Shared<HeroData>>> Fighters() {
    List<std::pair<Ref<RoleInfo>, Shared<HeroData>>> fighters;
    for (const Ref<Player>& hero : PlayerManager::Instance->roleList)
        fighters.emplace_back(hero->roleInfo,
                              RoleDataManager::Instance()->FindRoleInRolelist(hero->roleInfo->RoleID));
    return fighters;
}

void PVPEndPanelManager::Draw() {
    MultiPVPUI->SetOn(Is3v3());
    PVPUI->SetOn(!Is3v3());
    PvpViews::ShowAtNativeSize(TitleImage, isWin ? WinSprite : LoseSprite);
    TitleImage->Owner().GetBox()->SetAnchoredPosition(isWin ? kTitleAbove : kTitleAside);
    Rays->SetOn(isWin);
    if (Is3v3())
        ShowTeam();
    else
        ShowScore();
}

void PVPEndPanelManager::ShowTeam() {
    const auto fighters = Fighters();
    // Stops at the shorter list, so surplus heroes aren't shown and surplus cards stay as they
    // were.
    for (int i = 0; i < std::min(fighters.Count(), roles.Count()); i++) {
        const auto& [actor, hero] = fighters[i];
        const int left = MultiPVPManager::MutliPvPHp[hero->BaseID()];
        roles[i]->Show(*hero);
        // The divisor is cut to whole points and held at 1 or more, so an HP of 0 can't divide by
        // zero. With 450 left and an HP of 900.7 the bar stands at 450 / 900 = 0.5.
        roles[i]->Hp->fillAmount = static_cast<float>(left) / std::max(1.0f, std::trunc(actor->HP));
        roles[i]->tag->SetSprite(UIGameManager::Instance()->Tags[hero->AttackType]);
        roles[i]->mask->SetOn(left < 1);
    }
}

void PVPEndPanelManager::ShowScore() {
    // A loss gets no sign here, because a negative score brings its own: 12 gives (+12), -8 gives
    // (-8).
    const std::string change = (isWin ? "(+" : "(") + NumberText(score) + ")";
    // Added in 64 bits, so the sum can't overflow an int.
    TotalScore->SetText(PvpViews::ScoreText(int64_t{score} + scoreBefore_) + change);
    GetScore->SetText(change);
    WinningStreakScore->SetText(isWin ? "+" + NumberText(winStreakScoreAdd) : "0");
}

void PVPEndPanelManager::BtnExit() { UIGameManager::Instance()->ExitLevel(false, {}, PanelName::Null); }
