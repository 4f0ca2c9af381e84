// What all panels of cards have in common: a card's face, its attribute rows and its skill line.
#pragma once
#include "engine/ui/Controls.h"
#include "gear/cards/CardDataManager.h"
#include "items/Consent.h"

class EquipmentAttributeItem;
class PanelBase;
class SaleButton;

/// The face of a card, large or as a cell; the part `card-face` carries it.
class CardGameObject : public Component {
public:
    Ref<Image> cradImage, qualityBox;
    Ref<Object> starParent, effectParent;
    Ref<Object> flashMark;  ///< stands in the place of a flash card's stars
    Ref<Object> selectBox;
    Ref<Object> sellBg, sellMark;  ///< the box for a tick, and the tick
    Ref<Object> addTip;            ///< on an empty slot
    Ref<Label> caption;

    /// Without a card it shows `blank`, or the empty frame.
    void Show(const Shared<CardData>& card, const SpritePtr& blank = nullptr);
    void ShowTick(bool offered, bool ticked);

private:
    /// For none the row is hidden.
    static void SetCardStart(Ref<Object> cardStarts, int startCountSinger);
    void ShowEffect(const std::string& icon);
    std::string effectOf;  ///< the icon whose effect lies in `effectParent`
};
using _CardData = CardGameObject;

/// The attributes of one card, a row each; the part `card-nature` carries it.
class CardNature : public Component {
public:
    static constexpr int kOwnRows = 2;  ///< those of the card's kind; the rolled ones follow

    List<Ref<EquipmentAttributeItem>> rows;
    List<Ref<Object>> toCome;  ///< each stands in for a rolled row until the card has the stars for it
    Ref<Object> emptyNote;     ///< shown without a card
    bool twoDecimals = false;
    bool yellowOwnRows = false;

    void Show(const Shared<CardData>& card);
};

namespace CardViews {

/// "12.5%", or "12.50%".
std::string PercentText(float value, bool twoDecimals);
/// "name:description"; the line is hidden without a card or a skill.
void ShowSkill(Ref<Label> line, const Shared<CardData>& card);
/// Opens the panel of the card's next step in place of `from`. `broken` runs after a break-through, which
/// moves the card in the bag.
void OpenGrowth(PanelBase& from, const Shared<CardData>& card, Callback<> broken = {});
Sale SaleOf(const Rows<CardData>& cards);
/// Leaves out those that have gone from the bag meanwhile.
void Sell(const Rows<CardData>& cards);
/// Of a random kind up to `lastId`; only in developer mode.
void GiveTestCards(int count, int lastId, int quality);

}  // namespace CardViews
