#include "recharge/Offers.h"

#include "heroes/RoleDataManager.h"
#include "heroes/ShownHero.h"
#include "items/DailyBox.h"
#include "save/MPlayerPrefs.h"
#include "save/SaveDatas.h"
#include "shell/UIGameManager.h"
#include "shell/ui/UIManagerBase.h"

namespace Offers {

void Grant(const Goods& goods, OUTPUTTYPE source) {
    SaveBatch once;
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

Goods GrantPack(const HeroPack& pack) {
    Goods got;
    for (AllItems hero : pack.Roles) got.push_back(GrantHero(hero, 1, pack.quality));
    Grant(pack.Goods);
    got.insert(got.end(), pack.Goods.begin(), pack.Goods.end());
    return got;
}

void LeaveFor(PanelName panel) {
    Ref<UIManagerBase> panels = UIManagerBase::Instances;
    if (UIManagerBase::CanOpenPanel(panel)) panels->HidePanel(panels->GetCurrentOpenPanel());
    panels->OpenPanel(panel, true, true);
}

void PresentHero(AnyItem hero) {
    ShownHero::arriving = RoleDataManager::Instance()->FindRoleInRolelist(hero.id);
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

HeroPack MonsterPack() {
    using enum AllItems;
    return {银河大怪兽礼包, {R萨尔蒙, R莫沃克, R陶尔贡}, 3};
}

HeroPack BrothersPack() {
    using enum AllItems;
    return {卢玛兄弟大礼包, {R赫斯珂卢玛隆, R塔维什卢玛隆, R培岚卢玛隆}, 3};
}

static constexpr const char* kTenLevelsKey = "tenLevelsHero";

void OrderTenLevels(int heroId) { MPlayerPrefs::SetInt(kTenLevelsKey, heroId); }

int HeroOfTenLevels() { return MPlayerPrefs::GetInt(kTenLevelsKey); }

void GrantTenLevels(int heroId) {
    constexpr int kLevels = 10;
    Ref<RoleDataManager> roles = RoleDataManager::Instance();
    if (Shared<HeroData> hero = roles->FindRoleInRolelist(heroId)) roles->AddLevelUp(hero, kLevels);
}

const Goods& AdvancePack(int stage) {
    static const Goods gift1{{AllItems::FiveStarDirectRise, 1, 0}, {AllItems::Gold, 300000, 0}};
    static const Goods gift2{{AllItems::六星进阶卷, 1, 0}, {AllItems::UltimateChip, 80, 0}};
    return stage == 0 ? gift1 : gift2;
}

}  // namespace Offers
