// The pieces of an offer's window; the parts of content/parts/recharge carry them.
#pragma once
#include <optional>

#include "items/ui/ItemGrid.h"
#include "recharge/Offers.h"
#include "recharge/VideoPlayManager.h"
#include "shell/base/PanelName.h"
#include "shell/ui/About.h"
#include "shell/ui/BasePanel.h"

/// Writes what the store asks for an offer.
class PriceTag : public Component {
public:
    Ref<Label> text;
    int item = 0, count = 1;  ///< item 0: the panel names the offer

    void Show(AnyItem offer, int howMany = 1);

private:
    void OnShown() override;
};

/// A row of goods with their names. Cells beyond the goods are hidden.
class OfferGoods : public Component {
public:
    List<Ref<ItemGrid>> cells;
    void Show(const List<GoodsInfo>& goods);
};

/// A hero's model, which also moves while the game stands still.
class OfferModel : public Component {
public:
    int hero = 0;
    static void Show(Ref<Object> anchor, const std::string& model);

private:
    void OnShown() override;
};

namespace Offers {
/// From a pop-up to a full panel, which takes the place of the one below.
void LeaveFor(PanelName panel);
/// Opens the panel that presents a new hero, and `next` after it.
void PresentHero(AnyItem hero, PanelName next = PanelName::TeamPanel);
/// The hero stands there alone for a moment before `rest` of his offer appears. A press brings it at once.
void ShowHeroFirst(PanelBase& offer, const List<Ref<Object>>& rest, float seconds);
}  // namespace Offers

/// "The remaining times today:3次"
std::string ViewsLeftText(VideoPosEnum place, std::optional<VideoPosEnumAndroid> android = {},
                          const std::string& unit = "次");

/// How long an offer still lasts: "70hour5" and the unit of the minutes; no time once it is over.
std::string HoursText(int minutes, const char* unit);
