/*
 * Leads from the hero panels to other places, handing the target its hero or settings before it
 * opens, since a panel may read them as soon as it is shown. LeaveFor is the common way out, and
 * ToMode puts the main panel's gates in front of it.
 */
#include "heropanels/ui/HeroWays.h"

#include "heroes/RoleDataManager.h"
#include "heroes/rows/HeroIds.h"
#include "heroes/ui/CompleteAdvanceManager.h"
#include "heroes/ui/ImprovePowerManager.h"
#include "heropanels/HeroGrowth.h"
#include "heropanels/ui/HerosPanelManager.h"
#include "hub/ui/MainPanelManager.h"
#include "items/Deals.h"
#include "items/GiftCenter.h"
#include "modes/ui/DravikFusePanel.h"
#include "modes/ui/DravikMainPanel.h"
#include "recharge/ui/ActivityQuorlen.h"
#include "shell/UIGameManager.h"
#include "shell/base/Say.h"
#include "shell/ui/UIManagerBase.h"

namespace HeroWays {

void ToGrowthGift() { OpenGiftCenter(GIFT_ENUM::GrowthPack); }
void ToMonthCard() { OpenGiftCenter(GIFT_ENUM::MonthCard); }

void LeaveFor(PanelName name) {
    Ref<UIManagerBase> panels = UIManagerBase::Instances;
    // Nothing is hidden for a window, which lies above the present panel, or for a panel that
    // can't open, which would leave the screen bare. OpenPanel is called in either case.
    if (!UIManagerBase::JudgeWindow(name) && UIManagerBase::CanOpenPanel(name)) {
        panels->HidePanel(PanelName::HerosAdvance_Window);
        panels->HidePanel(panels->GetCurrentOpenPanel());
    }
    panels->OpenPanel(name, true, true);
}

void Feed(const Shared<HeroData>& hero, const List<GoodsInfo>& food) {
    // Read before feeding, which changes RoleExp on this very object.
    const int before = hero->RoleExp;
    if (!HeroGrowth::Feed(hero, food)) return;
    ImprovePowerManager::ShowRise("Experience", before, hero->RoleExp);
    UIGameManager::ShowPower(hero);  // takes its place
}

void ToAdvanceShow(const Shared<HeroData>& hero) {
    HerosPanelManager::role = hero;
    CompleteAdvanceManager::OnShow(hero, PanelName::HerosPanel);
    // The place of the hero's present RoleID among the skins, so that the show begins with the
    // look being worn.
    CompleteAdvanceManager::skinId = hero->skins.IndexOf(hero->RoleID);
    LeaveFor(PanelName::CompleteAdvance);
}

void ToMode(PanelName name) {
    Ref<MainPanelManager> main = MainPanelManager::Instance();
    // Without a main panel there are no gates to ask, so the way leads to the main panel instead
    // of the mode. CheckCondition may also answer another target than the one asked for, and Null
    // stops here.
    PanelName target = main ? main->CheckCondition(name) : PanelName::MainPanel;
    if (target == PanelName::Null) return;
    if (main) main->DoThingsWhenJump(target);
    LeaveFor(target);
}

void ToCapsuleHero(PanelBase& from, int baseId) {
    if (RoleDataManager::Instance()->IsOwnRole(HeroIds::kDravik)) {
        DravikFusePanel::OnShow(baseId);
        from.ShowPanel(PanelName::DravikFusePanel);
    } else {
        DravikActivityWindow::OnShow(false);
        from.ShowPanel(PanelName::ActivityDravik_Window);
    }
}

void ToQuorlenOffer(PanelBase& from) {
    ActivityQuorlen::OnShow(false);
    from.ShowPanel(PanelName::ActivityQuorlen_Window);
}

void GiveAtRandom(AnyItem first, AnyItem last, int count) {
    List<GoodsInfo> goods;
    // Each item is drawn anew as an entry of one, so an id can come up twice. A count of 0 leaves
    // the list empty.
    for (int i = 0; i < count; i++) goods.emplace_back(Random::RangeInclusive(IdOf(first), IdOf(last)), 1, 1);
    Deals::GiveForTest(goods);
}

}  // namespace HeroWays
