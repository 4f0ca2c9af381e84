// Offers the skin that the player has just tried. The first one bought here costs half.
#pragma once
#include "engine/content/Assets.h"
#include "recharge/ui/OfferViews.h"
#include "shell/ui/About.h"
#include "shell/ui/BasePanel.h"

namespace engine {
class Label;
}
struct HeroData;

class TestSkinEndManager : public BasePanel<TestSkinEndManager, About<Followed>> {
public:
    static constexpr const char* SAVE_FRIST_DISCOUNT = "di35f5ds1af5d4sa5";
    /// The packs that are proposed when diamonds are short.
    static constexpr Array diamondPrice{6, 25, 68}, diamondNum{96, 416, 1200};
    inline static Shared<HeroData> showHero;

    Ref<Object> discountTip, modelParent;
    Ref<Label> skinName, roleName;
    Ref<Image> price;
    List<SpritePtr> priceSprite, discountPriceSprite;  ///< for skins of 500, 750 and 1000 diamonds

    /// A skin is due from then on until it is offered; without one it stays as it was. With `_onClose` the
    /// offer opens.
    static void OnShow(Shared<HeroData> _showHero, Callback<> _onClose);
    static bool IsDue();
    void BtnOfBuy();
    /// The discount is used.
    static bool FristDiscount();
    static void SaveFristDiscount();
    /// Moves the flag of an old install into the store's tables.
    static void ReadOldData();

    void Draw() override;

protected:
    void _OnEnable() override { isOffered_ = true; }
    void _OnDisable() override { RunOnClose(); }

private:
    inline static bool isOffered_ = true;
    /// What the skin costs here and now; 0: it isn't for sale.
    static int Charge();
    static void ProposePack(int charge);
};
