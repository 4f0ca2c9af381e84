/*
 * Draws the rune holes of the current hero and the sum of what the runes add. UpdateBlessBox takes
 * the hero from HerosPanelManager::role and hands each hole its rune and whether it is open. A
 * hole then shows its rune, an add button or a lock.
 */
#include "heropanels/ui/tabs/HeroRunesTab.h"

#include "gear/runes/RuneDataManager.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/RunesData.h"
#include "heropanels/ui/HerosPanelManager.h"
#include "shell/UIGameManager.h"

FIELDS(_Bless, Component) {
    FIELD(BlessBg);
    FIELD(BlessIcon);
    FIELD(Level);
    FIELD(BtnAddBless);
    FIELD(Locked);
    FIELD(ShowLevelText);
}
FIELDS(HeroRunesTab, Component) {
    FIELD(Bless);
    FIELD(LifeValuesBless);
    FIELD(AttackValueBless);
    FIELD(PhysicalDefenseBless);
    FIELD(EnergyDefenseBless);
    FIELD(DodgeBless);
    FIELD(CriticalChanceBless);
    FIELD(HitChanceBless);
    FIELD(CritDamageBless);
}

// A hole with a rune shows neither button nor lock, whatever open says. An empty one shows exactly
// one of them.
void _Bless::ShowRunLock(bool empty, bool open) {
    BtnAddBless->SetOn(empty && open);
    Locked->SetOn(empty && !open);
    ShowLevelText->SetOn(empty && !open);
}

void _Bless::Show(const Shared<RunesData>& rune, bool open) {
    constexpr int kEmptyFrame = 3;
    Ref<UIGameManager> game = UIGameManager::Instance();
    BlessBg->sprite = rune ? game->SpriteOfQuality[rune->Quality] : game->SpriteOfBackpackBox[kEmptyFrame];
    HeroViews::Show(BlessIcon, rune != nullptr);
    HeroViews::Show(Level, rune != nullptr);
    ShowRunLock(!rune, open);
    // An empty hole stops here, because the lines below read the rune. Its icon and level are
    // already hidden, so nothing of an earlier hero remains visible.
    if (!rune) return;
    BlessIcon->sprite = UIGameManager::BlessIcon[rune->Icon];
    Level->text = "+" + std::to_string(rune->Level);
}

void HeroRunesTab::UpdateBlessBox() {
    using HeroViews::RoundedText;
    auto hero = HerosPanelManager::role;
    Ref<RuneDataManager> runes = RuneDataManager::Instance();
    int open = RoleDataManager::Instance()->getOpenRuneHole(hero);
    // Holes open from the first on: with open at 3, holes 0 to 2 are open. The rune list needs an
    // entry for every hole, null where it is empty.
    for (int hole = 0; hole < Bless.Count(); hole++)
        Bless[hole]->Show(runes->getRoleRuneList(hero)[hole], hole < open);

    FightAttribute sum = runes->getRuneAttribute(hero);
    LifeValuesBless->text = RoundedText(sum.HP);
    AttackValueBless->text = RoundedText(sum.Attack);
    PhysicalDefenseBless->text = RoundedText(sum.PhysicsDefense);
    EnergyDefenseBless->text = RoundedText(sum.MagicDefense);
    DodgeBless->text = RoundedText(sum.Dodge);
    CriticalChanceBless->text = RoundedText(sum.CritChance);
    HitChanceBless->text = RoundedText(sum.IgnoreDefense);
    CritDamageBless->text = RoundedText(sum.CritDamage);
}
