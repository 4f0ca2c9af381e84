// The shop's tabs.
#pragma once

class ShopTab {
public:
    /// From 1 on these are the shop ids of the table.
    enum Tab { SummonTab, LimitedTab, GiftBoxTab, HonourTab };
    inline static int GetInShopIndex = SummonTab;

    /// The tab that the shop opens on, from now on.
    static void OnShow(int _shopIndex) { GetInShopIndex = _shopIndex; }
};

/// On that tab, also when it is shown already. items/shop/ui/WShopManager.cpp opens it.
void OpenShop(ShopTab::Tab tab);
