/*
 * Shows the month card with its legend skins, and lets the player choose which fragments to take
 * each day. Both panels build their cells through MakeCells and keep rows and cells in parallel
 * lists, so one index serves both. Buying and claiming go through the deals of SkinCard, whose
 * static state decides which button is shown.
 */
#include "skins/shop/ui/SkinShopMonthCard.h"

#include "data/DataManager.h"
#include "heroes/RoleDataManager.h"
#include "heroes/ui/HeroViews.h"
#include "items/Deals.h"
#include "items/ui/ItemGrid.h"
#include "recharge/PayManager.h"
#include "recharge/rows/MonthCardData.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "skins/rows/SkinRarity.h"
#include "skins/shop/ui/SkinItem.h"
#include "skins/shop/ui/SkinShopManager.h"

FIELDS(SkinShopMonthCard, Drawn) {
    FIELD(itemCell);
    FIELD(itemParent);
    FIELD(modelParent);
    FIELD(selectBox);
    FIELD(skinInfo);
    FIELD(remainTime);
    FIELD(priceText);
    FIELD(buyButton);
    FIELD(getButton);
    FIELD(yetGet);
    OPERATION(BtnOfBuy);
    OPERATION(BtnOfOpenSelect);
}
FIELDS(SkinShopMonthCardSelect, BasePanel<SkinShopMonthCardSelect>) {
    FIELD(itemCell);
    FIELD(itemParent);
    FIELD(selectBox);
    FIELD(selectName);
    OPERATION(BtnOfCancle);
    OPERATION(BtnOfSure);
}

// Makes one cell for each row in the same order, and hands the row's index to `chosen` when the
// cell is pressed. Filter the rows before the call, or the indexes no longer match.
static List<Ref<Object>> MakeCells(const Rows<MonthCardData>& rows, const Object& cell, Ref<Object> parent,
                                   Callback<int> chosen) {
    List<Ref<Object>> cells;
    for (int i = 0; i < rows.Count(); i++) {
        Ref<Object> made = AddShopCell(cell, parent, i, [chosen, i] { chosen(i); });
        made->Get<Image>()->sprite = ItemGrid::FrameOf(GoodsInfo(rows[i]->ItemID, 1, 0));
        made->Child(0)->Get<Image>()->sprite = UIGameManager::GetSprite(rows[i]->ItemID, false);
        cells.push_back(made);
    }
    return cells;
}

// There is one frame for all cells, so moving it to a cell also takes it off the former one.
static void Frame(Ref<Object> cell, Ref<Object> selectBox) {
    selectBox->SetParent(cell.Get(), false);
    selectBox->SetOn(true);
}

// ---- The tab

void SkinShopMonthCard::OnCreated() {
    for (const auto& row : DataManager::Instance()->GetMonthCardDataByType(kRowType))
        if (row->Quality == SkinRarities::Legend) showPool.push_back(row);
    itemList = MakeCells(showPool, *itemCell, itemParent, Weak(this, [this](int i) { SelectItem(i); }));
    // buyDate holds nothing until it is read, and Runs would then report no card.
    ReadCard();
    // Without a price from PayManager the label keeps the text it has.
    if (std::string price = PayManager::PriceText(AllItems::SkinMonthCard, 1); !price.empty())
        priceText->text = price;
}

void SkinShopMonthCard::SelectItem(int id) {
    selected_ = id;
    Draw();
}

void SkinShopMonthCard::Draw() {
    // selected_ starts at 0, so the table must have at least one row of legend quality.
    auto skin = RoleDataManager::Instance()->FindRoleNotClone(showPool[selected_]->HeroId);
    Frame(itemList[selected_], selectBox);
    skinInfo->text = skin->RoleName + "\n<color=#27E3E4><size=25>" + skin->BackIcon + "</size></color>";
    HeroViews::ShowModel(modelParent, *skin);
    // Just one of the three shows: buy without a running card, get while today's fragments wait,
    // and yetGet once they are taken.
    buyButton->SetOn(!Runs());
    getButton->SetOn(Runs() && todayGot != 1);
    yetGet->SetOn(Runs() && todayGot == 1);
    HeroViews::Show(remainTime, Runs());
}

void SkinShopMonthCard::OnFrame() {
    if (!Runs()) return;
    // With End at 1 April 0:00 this counts to 30 March 23:59:59. At noon on 31 March the rest is
    // minus 12 hours and 1 second; adding a day makes it 11 hours 59 minutes, the same as at noon
    // on 30 March.
    TimeSpan rest = End().AddDays(-1).AddSeconds(-1) - TimeDataManager::NowTime();
    if (rest.ticks < 0) rest = rest + TimeSpan::FromSeconds(24 * 3600);  // the last two days count as one
    remainTime->text = NumberText(rest.Days()) + " days " + NumberText(rest.Hours()) + "hour " +
                       NumberText(rest.Minutes()) + " minute";
}

void SkinShopMonthCard::BtnOfBuy() { Deals::Buy(Offer()); }

void SkinShopMonthCard::BtnOfOpenSelect() {
    SkinShopManager::Instance()->ShowPanel(PanelName::SkinShopMonthCardSelect_Window, true);
}

// ---- The day's choice

void SkinShopMonthCardSelect::_Awake() {
    // Takes rows of every quality, unlike the tab, which shows legend ones only.
    list = DataManager::Instance()->GetMonthCardDataByType(SkinCard::kRowType);
    itemList = MakeCells(list, *itemCell, itemParent, Weak(this, [this](int i) { SelectItem(i); }));
}

void SkinShopMonthCardSelect::SelectItem(int id) {
    select = id;
    Draw();
}

void SkinShopMonthCardSelect::Draw() {
    Frame(itemList[select], selectBox);
    selectName->text =
        UIGameManager::GetItmeName(list[select]->ItemID) + " x" + NumberText(SkinCard::kFragmentsADay);
}

void SkinShopMonthCardSelect::BtnOfSure() {
    HidePanelSelf();
    // Needs no check of the card here: the deal's own limit is 0 when no card runs or today's
    // fragments are taken.
    Deals::Buy(SkinCard::FragmentsOfToday(list[select]->ItemID));
}
