#include "recharge/Offers.h"

#include "heroes/RoleDataManager.h"
#include "heropanels/ui/GetHeroWindowManager.h"
#include "hub/UIGameManager.h"
#include "items/DailyBox.h"
#include "shell/ui/UIManagerBase.h"

namespace Offers {

void Grant(const Goods& goods, OUTPUTTYPE source) {
    for (auto& good : goods) UIGameManager::AddAllData(good.Id(), good.Num, source, 1, true);
}

void GrantAndShow(const Goods& goods, OUTPUTTYPE source, Callback<> onClose) {
    Grant(goods, source);
    UIGameManager::SetGetWindowUI(goods, std::move(onClose));
}

GoodsInfo HeroOrFragments(AnyItem hero, int quality) {
    Shared<HeroData> own = RoleDataManager::Instance()->FindRoleInRolelist(hero.id);
    if (!own->isOwn) return {hero, 1, quality};
    return {own->DebrisID, UIGameManager::RoleDebrisOfQuality[quality], 1};
}

GoodsInfo GrantHero(AnyItem hero, int level, int quality) {
    GoodsInfo good = HeroOrFragments(hero, quality);
    if (good.Id() == hero.id)
        RoleDataManager::Instance()->RoleActivation(hero.id, level, quality);
    else
        Grant({good});
    return good;
}

void LeaveFor(PanelName panel) {
    Ref<UIManagerBase> panels = UIManagerBase::Instances;
    if (UIManagerBase::CanOpenPanel(panel)) panels->HidePanel(panels->GetCurrentOpenPanel());
    panels->OpenPanel(panel, true, true);
}

void PresentHero(AnyItem hero) {
    GetHeroWindowManager::role = RoleDataManager::Instance()->FindRoleInRolelist(hero.id);
    LeaveFor(PanelName::GetHero);
}

void GrantDailyBox() {
    Grant({{AllItems::DailyBox, 1, 1}});
    DailyBox::SaveQuorlenRemianTimes();
}

const Goods& GrowthPack() {
    static const Goods pack{{AllItems::TopChip, 200, 1},
                            {AllItems::UltimateChip, 200, 1},
                            {AllItems::EnergyCore, 200, 1},
                            {AllItems::SparkCrystal, 200, 1}};
    return pack;
}

const Goods& AdvancePack(int stage) {
    static const Goods gift1{{AllItems::FiveStarDirectRise, 1, 0}, {AllItems::Gold, 300000, 0}};
    static const Goods gift2{{AllItems::六星进阶卷, 1, 0}, {AllItems::UltimateChip, 80, 0}};
    return stage == 0 ? gift1 : gift2;
}

}  // namespace Offers
