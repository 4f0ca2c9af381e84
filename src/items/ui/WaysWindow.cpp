/*
 * Leads the player to more of an item. ShowWaysTo gathers the ways and decides: none opens the
 * shop, a single one is taken at once, and several are offered in the window. There Draw gives
 * each row its way, and a press on a row closes the window and goes.
 */
#include "items/ui/WaysWindow.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScreenBox.h"
#include "items/GoodsInfo.h"
#include "items/ItemsManager.h"
#include "items/shop/ShopTab.h"
#include "items/ui/ItemGrid.h"
#include "shell/base/Say.h"

FIELDS(WayRow, Component) {
    FIELD(icon);
    FIELD(place);
    FIELD(terms);
    OPERATION(Go);
}
FIELDS(WaysWindow, BasePanel<WaysWindow>) {
    FIELD(Frame);
    FIELD(Good);
    FIELD(Name);
    FIELD(Held);
    FIELD(Rows);
}

void ShowWaysTo(AnyItem item, const ItemWay& last) {
    List<ItemWay> ways = WaysTo(item);
    // The caller's own way comes at the end of the list, and just if it has an action.
    if (last.go) ways.push_back(last);
    if (ways.empty()) {
        OpenShop(ShopTab::LimitedTab);
        return Tell("Not to be had today. The shop has other goods each day.");
    }
    ways.Count() == 1 ? ways[0].go() : WaysWindow::OnShow(item, ways);
}

void WaysWindow::OnShow(AnyItem item, List<ItemWay> ways) {
    OpenAbout(Ways_Window, {item.id, std::move(ways)});
}

void WaysWindow::Draw() {
    const GoodsInfo good(item, 0, 1);
    Good->Show(good);
    Name->SetText(good.TypeName());
    Held->SetText("You have " + NumberText(ItemsManager::GetItems(item)));
    constexpr float kHead = 232, kRow = 68, kMostInSight = 6.4f;  // so that a seventh is seen to follow
    // Three ways give a height of 232 + 68 * 3 = 436. From seven on it stays at 232 + 68 * 6.4 =
    // 667.2.
    Frame->SetSize(
        {Frame->Size().x, kHead + kRow * std::min(static_cast<float>(ways.Count()), kMostInSight)});
    for (int i = 0; i < Rows.Count(); i++) {
        Rows[i]->Owner().SetOn(ways.HasIndex(i));
        if (!ways.HasIndex(i)) continue;
        Rows[i]->icon->sprite = Assets::GetSprite(ways[i].icon);
        Rows[i]->place->SetText(ways[i].place);
        Rows[i]->terms->SetText(ways[i].terms);
        // The row holds its own copy of the action, so it doesn't depend on the list of ways.
        Rows[i]->go = [this, go = ways[i].go] {
            HidePanelSelf();
            go();
        };
    }
}
