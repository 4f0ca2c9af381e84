#pragma once
#include "shell/ui/BasePanel.h"

namespace engine {
class Button;
class Label;
}  // namespace engine

/// WShopPanel: four tabs, each made from a template of its own when it is first chosen.
class WShopManager : public BasePanel<WShopManager> {
public:
    /// From 1 on these are the shop ids of the table.
    enum Tab { SummonTab, LimitedTab, GiftBoxTab, HonourTab };

    List<Ref<Button>> allShops;  ///< named "..._" and their tab
    Ref<Object> shopParents;
    Ref<Label> CountDownTime;
    Ref<Object> GloryMoneyBg;  ///< its first child holds the balance
    Ref<Object> redPoint;
    Ref<Object> testButton;       ///< shown to developers only
    List<Ref<Button>> chectsBox;  ///< the chests of the summon tab, which turn over
    int CurShopIndex = SummonTab;
    inline static int GetInShopIndex = SummonTab;

    /// The tab that it opens on, from now on.
    static void OnShow(int _shopIndex) { GetInShopIndex = _shopIndex; }
    void ChoiceShop(int shopIndex);
    void ShowHorCountUI();
    void BtnRecharge();
    /// For developers.
    void TextAddHour();
    void ClickChect(int i);
    void ReSetChectBox();

    void Draw() override;

protected:
    void _Awake() override;
    void _OnEnable() override;
    void _OnDisable() override;

private:
    void OnFrame() override;
    void OpenShop(const std::string& shopName);
    void ShowShopPanel(const std::string& shopName);
    void SetChectsListener();

    Dictionary<std::string, Ref<Object>> shopPanel;
    std::string currentPanelName;
};
