#include "heropanels/ui/growth/HeroBreakManager.h"

#include "heroes/RoleDataManager.h"
#include "heroes/rows/HeroBreakClass.h"
#include "items/ItemsManager.h"
#include "items/ui/Cost.h"
#include "items/ui/ItemGrid.h"
#include "shell/UIGameManager.h"
#include "shell/base/Weights.h"

FIELDS(HeroBreakManager, BasePanel<HeroBreakManager>) {
    FIELD(modelParent);
    FIELD(Hero);
    FIELD(level);
    FIELD(expNumber);
    FIELD(needItem);
    FIELD(expValue);
    FIELD(debrisImg);
    FIELD(breakImage);
    FIELD(breakSprite);
    FIELD(effect_onGoodsDisappear);
    FIELD(effect_onUpgrade);
    OPERATION(BtnOfBreak);
    OPERATION(BtnOfAddTest);
    OPERATION(BtnTestBreak);
}

static void Switch(const List<Ref<Object>>& effects, bool on) {
    for (const Ref<Object>& effect : effects) effect->SetOn(on);
}

/// Of 101 values, so that the first outcome has one chance more than its weight.
static int DrawOutcome(const List<int>& weights) {
    return std::max(0, Weights::IndexAt(weights, Random::RangeInclusive(0, 100)));
}

HeroBreakManager::Price HeroBreakManager::PriceOfAttempt() {
    constexpr int kUniversalPerFragment = 3;
    auto heroBreakData = RoleDataManager::Instance()->GetBreakData(role->Level);
    bool universal = breakUseUniversalDebris.Contains(role->BaseID());
    return {{IdOf(AllItems::Gold), IdOf(AllItems::Plasma),
             universal ? IdOf(AllItems::UniversalFragment) : role->DebrisID},
            {heroBreakData->Coin, heroBreakData->Plasma,
             heroBreakData->Debris * (universal ? kUniversalPerFragment : 1)}};
}

void HeroBreakManager::_OnEnable() {
    isCanClick = true;
    InitEffect();
}

void HeroBreakManager::Draw() {
    int need = RoleDataManager::Instance()->GetBreakNeedExp(role->Level);
    HeroViews::ShowModel(modelParent, *role);
    Hero->Show(role);
    level->text = std::to_string(role->Level);
    expValue->SetValue(HeroViews::Share(role->breakExp, need));
    expNumber->text = need > 0 ? std::to_string(role->breakExp) + "/" + std::to_string(need) : "";
    Price price = PriceOfAttempt();
    ItemGrid::ShowFramed(debrisImg, price.items.back());
    for (int i = 0; i < needItem.Count(); i++)
        Cost::HaveNeed(needItem[i], ItemsManager::GetItems(price.items[i]), price.counts[i],
                       Cost::Order::NeedFirst);
}

void HeroBreakManager::InitEffect() {
    HeroViews::Show(breakImage, false);
    Switch(effect_onGoodsDisappear, false);
    Switch(effect_onUpgrade, false);
}

void HeroBreakManager::BtnOfBreak() {
    if (role->Level >= HeroData::kTopLevel) {
        UIGameManager::CreatTips("Has breakthrough to the highest level!");
        return;
    }
    if (!std::exchange(isCanClick, false)) return;
    DelayAction(1, Weak(this, [this] { isCanClick = true; }));
    InitEffect();
    Price price = PriceOfAttempt();
    if (ItemsManager::UseItems(price.items, price.counts, {}, {}, LPayReason::UpgradeItem, role->RoleID,
                               role->Level, true))
        Roll();
}

void HeroBreakManager::Roll() {
    Ref<RoleDataManager> roles = RoleDataManager::Instance();
    auto heroBreakData = roles->GetBreakData(role->Level);
    int outcome = DrawOutcome(heroBreakData->Pro);
    bool rose = roles->HeroBreak(role->RoleID, heroBreakData->AddExp[outcome]);
    Switch(effect_onGoodsDisappear, true);
    breakImage->sprite = breakSprite[outcome];
    HeroViews::Show(breakImage, true);
    Switch(effect_onUpgrade, rose);
}

void HeroBreakManager::BtnOfAddTest() {
    if (!UIGameManager::AllowTestButton) return;
    Price price = PriceOfAttempt();
    for (int i = 0; i < price.items.Count(); i++)
        UIGameManager::AddAllData(price.items[i], price.counts[i], OUTPUTTYPE::NotSent, 1, true);
}

void HeroBreakManager::BtnTestBreak() {
    if (!UIGameManager::AllowTestButton) return;
    RoleDataManager::Instance()->TestBreak(role);
}
