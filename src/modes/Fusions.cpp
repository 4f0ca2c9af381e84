/*
 * Turns fusions and star raises into deals: a price, a check whether the step is still open, and
 * an effect. The checks and effects hold only ids and look the hero up in the roster when they
 * run, so they follow its present state. Prices are worked out when the deal is made, so a deal
 * for the next step has to be made anew after each one.
 */
#include "modes/Fusions.h"

#include "data/DataManager.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/HeroIds.h"
#include "modes/rows/CapsuleData.h"

namespace {

RoleDataManager& Roster() { return *RoleDataManager::Instance(); }
Shared<HeroData> Zirel() { return Roster().FindRoleInRolelist(HeroIds::kZirel); }

// An id not owned yet is bought as a form or activated as a hero. Once owned, Dravik and his forms
// rise as skins, each with its own quality, and other heroes rise as a whole.
void TakeStep(int id) {
    Shared<HeroData> hero = Roster().FindRoleInRolelist(id);
    const int form = hero->skins.IndexOf(id);
    if (!Fusions::IsOwned(id))
        Fusions::IsForm(id) ? void(Roster().BuySkin(hero, form)) : Roster().RoleActivation(hero, true);
    else if (Fusions::IsDravik(id))
        Roster().SkinQualityUp(hero, form);
    else
        Roster().QualityUp(hero);
}

}  // namespace

int Fusions::OwnedForms() { return Zirel()->isOwn ? Zirel()->Quality : 0; }

Deal Fusions::OfZirel(int fusion, const List<GoodsInfo>& price) {
    Deal deal;
    deal.price = price;
    // Open only while the form before it is the latest: with quality 1 fusion 0 can be made, and
    // fusion 1 has to wait for quality 2.
    deal.limit.left = [fusion] { return OwnedForms() == fusion + 1; };
    deal.effect = [fusion] {
        Roster().BuySkin(Zirel(), fusion + 1);
        // The quality counts the forms, so it must rise with the purchase; otherwise this fusion
        // would stay open and the next one closed.
        Roster().QualityUp(Zirel());
    };
    return deal;
}

bool Fusions::IsDravik(int id) { return Roster().FindRoleInRolelist(id)->BaseID() == HeroIds::kDravik; }
bool Fusions::IsForm(int id) { return IsDravik(id) && id != HeroIds::kDravik; }
bool Fusions::IsOwned(int id) {
    return (IsForm(id) ? Roster().FindSkin(id) : Roster().FindRoleInRolelist(id))->isOwn;
}
int Fusions::QualityOf(int id) {
    return (IsDravik(id) ? Roster().FindSkinInfo(id) : Roster().FindRoleInRolelist(id))->Quality;
}

// Something not owned pays step 0, the fusion. Owned at quality 3, it pays entry 3 of both capsule
// lists.
List<GoodsInfo> Fusions::PriceOfStep(int id) { return PriceOfStep(id, IsOwned(id) ? QualityOf(id) : 0); }

List<GoodsInfo> Fusions::PriceOfStep(int id, int step) {
    const CapsuleData& row =
        *DataManager::Instance()->capsuleInfo().Get(Roster().FindRoleNotClone(id)->DebrisID);
    // At the top the count lists are not indexed at all, and both capsules stay in the price with
    // a count of zero.
    const bool top = step >= HeroData::kTopQuality;
    return {{row.CapsuleId[0], top ? 0 : row.Capsule1[step], 1},
            {row.CapsuleId[1], top ? 0 : row.Capsule2[step], 1}};
}

Deal Fusions::OfCapsules(int id) {
    Deal deal;
    deal.price = PriceOfStep(id);
    deal.limit.left = [id] { return !IsOwned(id) || QualityOf(id) < HeroData::kTopQuality; };
    deal.effect = [id] { TakeStep(id); };
    return deal;
}
