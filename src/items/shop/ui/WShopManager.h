#pragma once
#include "items/shop/ShopTab.h"
#include "shell/ui/BasePanel.h"

namespace engine {
class Button;
class Label;
}  // namespace engine

/// WShopPanel: four tabs, each made from a template of its own when it is first chosen.
class WShopManager : public BasePanel<WShopManager>, public ShopTab {
public:
    List<Ref<Button>> allShops;  ///< named "..._" and their tab
    Ref<Object> shopParents;
    Ref<Label> CountDownTime;
    Ref<Object> GloryMoneyBg;  ///< its first child holds the balance
    Ref<Object> redPoint;
    Ref<Object> testButton;       ///< shown to developers only
    List<Ref<Button>> chectsBox;  ///< the chests of the summon tab, which turn over
    int CurShopIndex = SummonTab;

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
