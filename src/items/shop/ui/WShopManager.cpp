/*
 * Runs the shop panel and its tabs. ChoiceShop lights the button of the chosen tab, shows the
 * countdown or the honour balance where they belong, and has OpenShop swap the content of the one
 * scroll view. Content is copied from its template at the first choice and then kept in shopPanel,
 * so later choices just switch it on. Draw refreshes the balance, the red point and the countdown.
 * The chest cards of the summon tab turn over at a click, and all of them are turned back when the
 * panel closes.
 */
#include "items/shop/ui/WShopManager.h"

#include "engine/ui/Controls.h"
#include "items/Deals.h"
#include "items/ItemDataManager.h"
#include "items/ItemsManager.h"
#include "items/rows/ItemData.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/MyExtendScript.h"
#include "shell/base/Say.h"

FIELDS(WShopManager, BasePanel<WShopManager>) {
    FIELD(allShops);
    FIELD(shopParents);
    FIELD(CountDownTime);
    FIELD(GloryMoneyBg);
    FIELD(redPoint);
    FIELD(testButton);
    OPERATION(BtnRecharge);
    OPERATION(TextAddHour);
}

/// The templates, by tab.
static constexpr Array kTabs{"AllChects", "AllCommoditys", "AllValuePromotion", "aLLGloryMall"};
static constexpr float kTabScale = 0.9f;

// The tab is the number after the last underscore: "Shop_2" gives 2. Without an underscore, npos +
// 1 wraps to 0 and the whole name is parsed.
static int TabOf(const Button& button) {
    const std::string& name = button.Owner().Name();
    return MyExtendScript::AStringToInt(name.substr(name.rfind('_') + 1));
}

void WShopManager::_Awake() {
    for (Ref<Button> button : allShops)
        button->onClick.Add(this, [this, tab = TabOf(*button)] { ChoiceShop(tab); });
}

void WShopManager::_OnEnable() {
    testButton->SetOn(UIGameManager::AllowTestButton);
    ChoiceShop(GetInShopIndex);
}

void WShopManager::Draw() {
    ShowHorCountUI();
    redPoint->SetOn(UIGameManager::IsFreeBuy());
    OnFrame();
}

void WShopManager::_OnDisable() { ReSetChectBox(); }

void WShopManager::OnFrame() {
    const int seconds =
        TimeDataManager::GetDeltaTime(TimeDataManager::TodayEndTime(), TimeDataManager::NowTime().shown);
    // The sign is dropped, so the text is the same whichever way round the difference was taken.
    CountDownTime->SetText("Remaining purchase time remaining:" +
                           TimeDataManager::CountDown(std::abs(seconds)));
}

// ---- Tabs

void OpenShop(ShopTab::Tab tab) {
    ClosePopUps();
    ShopTab::OnShow(tab);
    // The tab is chosen here as well as in _OnEnable, so it is also right if the panel was already
    // on and isn't enabled anew.
    if (Open(PanelName::WShopPanel)) WShopManager::Instance()->ChoiceShop(tab);
}

void WShopManager::ChoiceShop(int shopIndex) {
    CurShopIndex = shopIndex;
    CountDownTime->Owner().SetOn(shopIndex == LimitedTab);
    GloryMoneyBg->SetOn(shopIndex == HonourTab);
    for (Ref<Button> button : allShops) {
        const bool chosen = TabOf(*button) == shopIndex;
        button->Owner().Find("HighLightImg")->SetOn(chosen);
        if (!chosen) button->Owner().Child(1)->SetLocalAngles({});
    }
    // An index without a template lights no matching content: what was shown before stays. Inside
    // the class this name means the member that takes a template's name, not the free function
    // above.
    if (kTabs.HasIndex(shopIndex)) OpenShop(kTabs[shopIndex]);
}

void WShopManager::OpenShop(const std::string& shopName) {
    // At the first choice nothing is shown yet, hence the check. Choosing the current tab again
    // switches it off here and back on below.
    if (Ref<Object> shown = shopPanel.Get(currentPanelName)) shown->SetOn(false);
    currentPanelName = shopName;
    if (!shopPanel.ContainsKey(shopName)) ShowShopPanel(shopName);
    // The view must scroll the content now shown, or dragging would move the hidden one.
    shopParents->Get<ScrollView>()->content = shopPanel[shopName];
    shopPanel[shopName]->SetOn(true);
}

void WShopManager::ShowShopPanel(const std::string& shopName) {
    Ref<Object> content = Assets::Template(shopName)->Copy(shopParents.Get());
    content->SetName(shopName);
    content->SetLocalPosition({});
    content->SetLocalScale({kTabScale, kTabScale, kTabScale});
    shopPanel[shopName] = content;
    // The content must be in shopPanel by now, because SetChectsListener finds the cards through
    // it. As a template is copied once, the listeners are added once too.
    if (shopName == kTabs[SummonTab]) SetChectsListener();
}

void WShopManager::ShowHorCountUI() {
    GloryMoneyBg->Child(0)->Get<Label>()->SetText(
        NumberText(ItemsManager::GetItems(AllItems::HonorCurrency)));
    GloryMoneyBg->Find("About")->Get<Label>()->SetText(
        ItemDataManager::Instance()->getItemInfo(AllItems::HonorCurrency)->Describe);
}

void WShopManager::BtnRecharge() { ShowPanel(PanelName::ChargePanel_Window); }

void WShopManager::TextAddHour() { Deals::GiveForTest({{AllItems::HonorCurrency, 2000, 1}}); }

// ---- Cards that turn over. A card's parent holds its frame, its front and its back.

void WShopManager::SetChectsListener() {
    for (const char* path : {"Galaxy/Card", "Super/Card"}) {
        Ref<Object> card = shopPanel[kTabs[SummonTab]]->Find(path);
        chectsBox.push_back(card->Child(1)->Get<Button>());
        // The index is taken after the push, so Galaxy's card gets 0 and Super's gets 1, their
        // places in chectsBox.
        chectsBox.back()->onClick.Add(this, [this, i = chectsBox.Count() - 1] { ClickChect(i); });
        card->Child(2)->Get<Button>()->onClick.Add(this, [this] { ReSetChectBox(); });
    }
}

void WShopManager::ClickChect(int i) {
    Ref<Object> card = chectsBox[i]->Owner().Parent();
    // The frame and the back are turned by -180 beforehand; when the card has turned by 180 they
    // stand at 0 and aren't mirrored.
    for (int child : {0, 2}) card->Child(child)->SetLocalAngles({0, -180, 0});
    card->Child(1)->SetOn(false);
    card->Child(2)->SetOn(true);
    Tween::RotateLocal(card, card->LocalAngles() + Vec3{0, 180, 0}, 0.5f, true);
}

void WShopManager::ReSetChectBox() {
    for (Ref<Button> button : chectsBox) {
        Ref<Object> card = button->Owner().Parent();
        // A turn still running would go on writing angles after the reset, so it is stopped first.
        Tween::KillAll(card.Get());
        for (Ref<Object> part : {card, card->Child(0), card->Child(2)}) part->SetLocalAngles({});
        card->Child(1)->SetOn(true);
        card->Child(2)->SetOn(false);
    }
}
