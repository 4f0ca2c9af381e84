/*
 * Draws the breakthrough window for the hero in the static `role` and turns a press into one
 * attempt. Opening arms the button and hides the effects, while Draw reads level, gathered
 * experience and price afresh. BtnOfBreak clears the effects of the attempt before, leaves payment
 * and draw to HeroGrowth::BuyBreak, and shows only what that returns. `role` must be set before
 * the window draws.
 */
#include "heropanels/ui/growth/HeroBreakManager.h"

#include "heroes/RoleDataManager.h"
#include "heropanels/HeroGrowth.h"
#include "items/Deals.h"
#include "items/ItemsManager.h"
#include "items/ui/Cost.h"
#include "items/ui/ItemGrid.h"
#include "shell/UIGameManager.h"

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
    // The last entry of the price gives the framed icon, and entry i belongs to label i, so the
    // price needs at least as many entries as needItem has labels.
    const List<GoodsInfo> price = HeroGrowth::PriceOfBreak(role);
    ItemGrid::ShowFramed(debrisImg, price.back().Type);
    for (int i = 0; i < needItem.Count(); i++)
        Cost::HaveNeed(needItem[i], ItemsManager::GetItems(price[i].Type), price[i].Num,
                       Cost::Order::NeedFirst);
}

void HeroBreakManager::InitEffect() {
    HeroViews::Show(breakImage, false);
    Switch(effect_onGoodsDisappear, false);
    Switch(effect_onUpgrade, false);
}

void HeroBreakManager::BtnOfBreak() {
    // Reads and clears the flag in one step, so a second press stops here until the delayed action
    // sets it again, whether or not the attempt went through.
    if (!std::exchange(isCanClick, false)) return;
    DelayAction(1, Weak(this, [this] { isCanClick = true; }));
    InitEffect();
    auto drawn = HeroGrowth::BuyBreak(role);
    if (!drawn) return;
    Switch(effect_onGoodsDisappear, true);
    // The outcome is used as an index, so breakSprite needs a sprite for each outcome that can be
    // drawn.
    breakImage->sprite = breakSprite[drawn->outcome];
    HeroViews::Show(breakImage, true);
    Switch(effect_onUpgrade, drawn->rose);
}

void HeroBreakManager::BtnOfAddTest() { Deals::GiveForTest(HeroGrowth::PriceOfBreak(role)); }

void HeroBreakManager::BtnTestBreak() {
    if (!UIGameManager::AllowTestButton) return;
    RoleDataManager::Instance()->TestBreak(role);
}
