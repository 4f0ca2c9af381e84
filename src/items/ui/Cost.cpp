/*
 * Compares prices with the player's stock and shows the result as text, colour or button look.
 * Show stores an item and its price, and Draw asks for the stock each time, so a redraw needs no
 * arguments.
 */
#include "items/ui/Cost.h"

#include "engine/ui/Focus.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "items/EnumOfItems.h"
#include "items/ItemsManager.h"
#include "shell/ui/IdleLook.h"

FIELDS(Cost, Drawn) {
    FIELD(icon);
    FIELD(amount);
    FIELD(item);
    FIELD(price);
    FIELD(owned);
}

void Cost::Show(AnyItem what, int howMany) {
    item = what.id;
    price = howMany;
    Draw();
}

void Cost::Draw() {
    if (item == 0) return;
    icon->sprite = Assets::GetSprite(EnumOfItems::GetItemsType(item, ItemType::Icon));
    const int have = ItemsManager::GetItems(item);
    amount->SetText(NumberText(owned ? have : price));
    Tint(amount, have >= price, Color::White);
}

void Cost::Lead(const List<Ref<Object>>& buttons, int left) {
    Ref<Object> leader;
    // With prices 50, 100 and 300 and 120 held, the lead passes from the first button to the
    // second and stays there. A price of 0 can be paid, so it takes the lead and ends the search.
    // With left at 0 the loop never starts and nobody leads.
    for (auto button = buttons.begin(); left > 0 && button != buttons.end(); ++button) {
        const Ref<Cost> cost = (*button)->Find("Cost")->Get<Cost>();
        if (cost->price <= ItemsManager::GetItems(cost->item)) leader = *button;
        if (cost->price == 0) break;
    }
    for (const Ref<Object>& button : buttons) {
        IdleLook::Lead(button, button == leader);
        button->Get<MainAction>()->forGood = button->Find("Cost")->Get<Cost>()->price > 0;
        IdleLook::Set(button, left < 1);
    }
}

void Cost::Promise(Ref<Object> button, const List<GoodsInfo>& price) {
    // all_of is true for an empty list, hence the separate test for a price below.
    const bool paid = std::ranges::all_of(
        price, [](const GoodsInfo& part) { return ItemsManager::GetItems(part.Type) >= part.Num; });
    IdleLook::SetKind(button, paid && !price.empty() ? "good" : "plain");
}

void Cost::HaveNeed(Ref<Label> label, int have, int need, Order order) {
    const bool haveFirst = order == Order::HaveFirst;
    label->SetText(NumberText(haveFirst ? have : need) + "/" + NumberText(haveFirst ? need : have));
    Tint(label, have >= need);
}

void Cost::Tint(Ref<Label> label, bool enough, Color whenEnough) {
    label->SetColor(enough ? whenEnough : kShort);
}
