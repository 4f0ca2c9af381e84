// What the button beside the backpack's cells does: it leads to the hero, uses an item, or opens a pack.
#include "engine/ui/Controls.h"
#include "engine/ui/ScreenBox.h"
#include "equipment/ui/GearViews.h"
#include "heroes/rows/HeroData.h"
#include "heroes/ui/CompleteAdvanceManager.h"
#include "heropanels/ui/HerosPanelManager.h"
#include "heropanels/ui/backpack/BackpackManager.h"
#include "heropanels/ui/fragments/GetHeroFragmentManager.h"
#include "heropanels/ui/growth/UseAdvancedManager.h"
#include "items/GiftDataManager.h"
#include "items/GoodsInfo.h"
#include "items/ItemDataManager.h"
#include "items/ui/UseEnergyPowerManager.h"
#include "items/ui/Widgets.h"
#include "shell/SendPageJumpManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"

using namespace Widgets;
using Tab = BackpackTab;

// The open tab decides the type of the record: picked is read as ItemData in the Props tab and as
// GiftData in the Gifts tab, so ButtonID and picked must change together. The other tabs do not
// read it here and lead to the hero panel.
void BackpackManager::ManagerButton() {
    if (!picked) return;
    if (isSelling) CancelButton();
    if (ButtonID == Tab::Props) return UseProp(picked->As<ItemData>());
    if (ButtonID != Tab::Gifts) return GoToManagerPanel();
    if (auto goods = GiftDataManager::Instance()->OpenPack(picked->As<GiftData>()))
        UIGameManager::SetGetWindowUI(*goods);
}

void BackpackManager::GoToManagerPanel() {
    SendPageJumpManager::Instance()->SendPageJump(PanelName::HerosPanel);
    // Set before ShowPanel, so that whatever reads the shared role while the panel opens finds
    // this hero.
    HerosPanelManager::role = GearViews::HeroOrDefault(nullptr);
    ShowPanel(PanelName::HerosPanel);
}

void BackpackManager::UseProp(const Shared<ItemData>& item) {
    switch (item->ItemType) {
        case ItemKind::AdvanceScroll:
            scroll_ = item;
            return createHeroLabel();
        case ItemKind::Restorer:
            // Tested before the jump is sent: with no uses left the player gets the message and no
            // window opens.
            if (UseEnergyPowerManager::RemainTimes() <= 0) return UseEnergyPowerManager::TellLimit();
            SendPageJumpManager::Instance()->SendPageJump(PanelName::UseEnergyPower_Window);
            UseEnergyPowerManager::EnergyPowerData = item;
            return ShowPanel(PanelName::UseEnergyPower_Window);
        case ItemKind::UniversalFragment:
        case ItemKind::HeroSelector:
            // Both kinds share one window. The ItemID, not the ItemType, picks its mode, and it
            // must be set before the window is shown.
            GetHeroFragmentManager::OnShow(item->ItemID == IdOf(AllItems::UniversalFragment)
                                               ? GetHeroFragmentManager::kUniversalFragments
                                               : GetHeroFragmentManager::kHeroSelector);
            return ShowPanel(PanelName::GetHeroFragment_Window);
    }
}

// ---- Who gets an advance scroll

void BackpackManager::createHeroLabel() {
    constexpr int kInView = 6;
    SelectList = ItemDataManager::Instance()->HeroesForScroll(*scroll_);
    const int count = SelectList.Count();
    Ref<Object> list = HeroChosen->Find("ChooseLabel/Label");
    // Integer division puts two heroes in a row. Up to 6 heroes keep the height of 360; 7 and 8
    // both give 3 * 110 + 130 = 460, and 9 gives 570.
    list->GetBox()->SetSize({860, static_cast<float>(count <= kInView ? 360 : (count - 1) / 2 * 110 + 130)});
    HeroChosen->Find("Nobody")->SetOn(count == 0);
    HeroChosen->Find("ChooseLabel/Vacancies")->SetOn(count > 0 && count < kInView);
    for (const Shared<HeroData>& hero : SelectList) {
        Ref<Object> entry = Assets::Template("SelectHero")->Copy(list.Get());
        SetText(entry, "Name", hero->RoleName);
        entry->Find("Choose")->Get<Button>()->onClick.Add(this, [this, hero] { ChooseHero(hero); });
        entry->Find("Info/Icon")->Get<Image>()->sprite = UIGameManager::RoleIcon[hero->RoleIcon];
        SetShowStar(entry->Find("Quality"), hero->Quality);
        entry->SetOn(true);
    }
    SetText(HeroChosen, "Title/Name", scroll_->ItemName);
    // SureToUse reads hero_->Quality without a test, so the button must stay off when nobody can
    // take the scroll.
    HeroChosen->Find("Sure")->Get<Button>()->SetInteractable(count > 0);
    // Runs after the loop, because ChooseHero repaints the finished entries.
    if (count > 0) ChooseHero(SelectList[0]);
    HeroChosen->SetOn(true);
}

void BackpackManager::ChooseHero(const Shared<HeroData>& hero) {
    hero_ = hero;
    Ref<Object> list = HeroChosen->Find("ChooseLabel/Label");
    // Child i must stand for SelectList[i]. That holds only if the list was empty when
    // createHeroLabel began to fill it.
    for (int i = 0; i < list->ChildCount(); i++)
        list->Child(i)->Get<Image>()->sprite = SelectList[i] == hero ? HeroChecked : HeroUnChecked;
    MDebug::Log("ChooseHero");
}

void BackpackManager::CancelToUse() {
    hero_ = nullptr;
    HeroChosen->SetOn(false);
    // The loop ends only because DestroyNow takes the child out of the list at once; a delayed
    // removal would leave ChildCount unchanged.
    Ref<Object> list = HeroChosen->Find("ChooseLabel/Label");
    while (list->ChildCount() > 0) list->Child(0)->DestroyNow();
}

void BackpackManager::SureToUse() {
    // The scroll and the hero are handed over first, since CancelToUse clears hero_ at the end.
    MakeSureUseAdvancedManager::UsedAdvanced = scroll_;
    MakeSureUseAdvancedManager::MakeSureUseAdvancedRole = hero_;
    CompleteAdvanceManager::UnComleteAdvanceRoleQuality = hero_->Quality;
    ShowPanel(PanelName::MakeSureUseAdvanced_Window);
    CancelToUse();
}
