/*
 * Fills the pieces that offer windows share: price tags, rows of goods, hero models and the texts
 * for remaining views and time. The functions in Offers lead from a pop-up to a full panel, or
 * hold parts of an offer back while its hero is shown. Components with a preset item or hero fill
 * themselves when they appear; the others wait for a call to Show.
 */
#include "recharge/ui/OfferViews.h"

#include "engine/anim/Animator.h"
#include "engine/core/Ceremony.h"
#include "engine/ui/Label.h"
#include "heroes/RoleDataManager.h"
#include "heroes/ShownHero.h"
#include "items/ItemCaption.h"
#include "recharge/PayManager.h"
#include "shell/UIGameManager.h"
#include "shell/ui/UIManagerBase.h"

FIELDS(PriceTag, Component) {
    FIELD(text);
    FIELD(item);
    FIELD(count);
}
FIELDS(OfferGoods, Component) { FIELD(cells); }
FIELDS(OfferModel, Component) { FIELD(hero); }

/// A few buttons that one button of the hub folds out.
class Tray : public Component {
public:
    void Fold() { Owner().SetOn(false); }
};
FIELDS(Tray, Component) { OPERATION(Fold); }

// The offer is remembered, so OnShown can ask for its price again whenever the tag reappears.
void PriceTag::Show(AnyItem offer, int howMany) {
    item = offer.id;
    count = howMany;
    text->SetText(PayManager::PriceText(item, count));
}

void PriceTag::OnShown() {
    if (item != 0) Show(item, count);
}

void OfferGoods::Show(const List<GoodsInfo>& goods) {
    for (int i = 0; i < cells.Count(); i++) {
        cells[i]->Owner().SetOn(goods.HasIndex(i));
        if (!goods.HasIndex(i)) continue;
        cells[i]->Show(goods[i]);
        // The name label is optional: a cell without a child "Name" shows just the goods.
        if (Ref<Object> name = cells[i]->Owner().Find("Name"))
            name->Get<Label>()->SetText(ItemCaption(goods[i].Type));
    }
}

void OfferModel::Show(Ref<Object> anchor, const std::string& model) {
    PanelBase::SetModel(anchor, UIGameManager::GetRoleModel(model));
    // The animator belongs to the model, so it can be looked for only after SetModel has placed
    // it.
    if (Ref<Animator> animator = anchor->GetBelow<Animator>(true)) animator->realTime = true;
}

void OfferModel::OnShown() { Show(&Owner(), RoleDataManager::Instance()->FindRoleNotClone(hero)->RoleModel); }

void Offers::LeaveFor(PanelName panel) {
    Ref<UIManagerBase> panels = UIManagerBase::Instances;
    // The current panel is hidden only if the new one can open; otherwise the player keeps what is
    // on screen. OpenPanel is called in both cases.
    if (UIManagerBase::CanOpenPanel(panel)) panels->HidePanel(panels->GetCurrentOpenPanel());
    panels->OpenPanel(panel, true, true);
}

void Offers::PresentHero(AnyItem hero, PanelName next) {
    // Both values are set before the panel opens, so they are ready when it appears.
    ShownHero::arriving = RoleDataManager::Instance()->FindRoleInRolelist(hero.id);
    ShownHero::afterArrival = next;
    LeaveFor(PanelName::GetHero);
}

// The parameters are taken by value because the routine runs on after ShowHeroFirst has returned
// and its references may have ended. The larger step counts: with game time stopped, a real frame
// of 0.02 still takes 0.02 off.
static Routine LetAppear(Ref<Object> offer, List<Ref<Object>> rest, float seconds) {
    // An offer over a fight stops the game's time, and a press lets just that run ahead.
    while ((seconds -= std::max(Time::RealDelta(), Time::Delta())) > 0) co_await NextFrame();
    for (auto& part : rest) part->SetOn(true);
    Ceremony::End(*offer);
}

// The parts are hidden before the wait starts, and LetAppear ends the ceremony that begins here.
void Offers::ShowHeroFirst(PanelBase& offer, const List<Ref<Object>>& rest, float seconds) {
    for (auto& part : rest) part->SetOn(false);
    Ceremony::Begin(offer.Owner());
    offer.StartRoutine(LetAppear(&offer.Owner(), rest, seconds));
}

std::string ViewsLeftText(VideoPosEnum place, std::optional<VideoPosEnumAndroid> android,
                          const std::string& unit) {
    return "<color=#a7c6fd>The remaining times today:</color><color=#0fd300>" +
           NumberText(VideoPlayManager::GetPanelRemainVideoTimes(place, android)) +
           "</color><color=#a7c6fd>" + unit + "</color>";
}

std::string HoursText(int minutes, const char* unit) {
    // A negative rest counts as 0. For example, 4205 minutes give 70 hours and 5 minutes, and -3
    // gives 0 and 0.
    minutes = std::max(0, minutes);
    return NumberText(minutes / 60) + "hour" + NumberText(minutes % 60) + unit;
}
