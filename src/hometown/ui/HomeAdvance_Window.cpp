/*
 * Shows what a building's next level or next transformation costs and changes, and hands the
 * chosen one to the hometown as a task. Which of the two it is comes from a flag in the hometown's
 * data, copied once on enabling and used throughout. Draw first loads the record of the next step;
 * the price, the items, the button and the two models all depend on it. At the end of the table
 * there is no record, and the button is disabled.
 */
#include "hometown/ui/HomeAdvance_Window.h"

#include "engine/ui/Layout.h"
#include "engine/ui/ScreenBox.h"
#include "hometown/ui/HomeDisplayManager.h"
#include "hometown/ui/HomeGrowth.h"
#include "items/Deals.h"
#include "items/ItemsManager.h"
#include "items/VipTowerSys.h"
#include "shell/base/TextFormatUtil.h"
#include "shell/ui/MButton.h"

FIELDS(HomeAdvance_Window, BasePanel<HomeAdvance_Window>) {
    FIELD(topName);
    FIELD(remakeText);
    FIELD(VIPText);
    FIELD(priceCount);
    FIELD(priceType);
    FIELD(spendTime);
    FIELD(remakeBg);
    FIELD(firstProp);
    FIELD(VIP);
    FIELD(content);
    FIELD(textPool);
    FIELD(rewardPool);
    FIELD(lvlBtn);
    FIELD(remakeBtn);
    FIELD(before);
    FIELD(after);
    FIELD(levelBefore);
    FIELD(levelAfter);
    OPERATION(BtnOfOpenProcess);
    OPERATION(BtnOfTestAddMaterials);
}

// Joins two values with a yellow arrow: "10" and "12" give "10>>12" with the 12 in light green,
// while an unchanged value stays uncoloured.
static std::string ChangeText(const std::string& before, const std::string& after) {
    constexpr Color kLightGreen{0.56f, 0.93f, 0.56f, 1};
    return before + TextFormatUtil::SetTextWithColor(">>", Color::Yellow) +
           (before == after ? after : TextFormatUtil::SetTextWithColor(after, kLightGreen));
}

static std::string HaveNeed(int item, int need) {
    return TextFormatUtil::SetLikeGoldText(ItemsManager::GetItems(item), need);
}

void HomeAdvance_Window::_OnEnable() {
    islvlWindow = Hometown().isLvlWindow;
    for (auto& place : {before, after})
        while (place->ChildCount() > 0) place->Child(0)->DestroyNow();
}

void HomeAdvance_Window::_OnDisable() {
    buildBreak = nullptr;
    buildLevel = nullptr;
}

void HomeAdvance_Window::Draw() {
    // Must come first: the VIP mark, the button's state and the level shown on the right all read
    // the records loaded here.
    DataRefresh();
    topName->SetText(islvlWindow ? "Building upgrading" : "");
    topName->Owner().Parent()->SetOn(islvlWindow);
    for (auto& part : {remakeBg, firstProp}) part->SetOn(!islvlWindow);
    VIP->SetOn(!islvlWindow && buildBreak && buildBreak->VipLv > 0);
    remakeBtn->Owner().SetOn(!islvlWindow);
    lvlBtn->Owner().SetOn(islvlWindow);
    CheckConditionsForAdvance();
    // A transformation is seen from the first level that it allows.
    auto building = Hometown().GetCurHomeBuildingData();
    ShowBuilding(before, levelBefore, building->level);
    // A building at level 10 is shown beside level 11; without a next step both sides show level
    // 10.
    ShowBuilding(after, levelAfter, building->level + (Step() ? 1 : 0));
}

/// A copy of the scene's own, made once each time the window opens.
void HomeAdvance_Window::ShowBuilding(Ref<Object> place, Ref<Label> caption, int level) {
    caption->SetText("Level " + NumberText(level));
    Ref<HomeDisplayManager> scene = HomeDisplayManager::Instance;
    if (!scene) return;
    if (place->ChildCount() == 0) {
        const int type = PlaceOf(Hometown().GetCurHomeBuildingData()->Kind());
        scene->homeModels[type]->Copy(place.Get())->SetLocalPosition({});
    }
    // Set on every call, also when the copy already stands there, so that a redraw after a level
    // change updates the model without copying it again.
    place->Child(0)->Get<HomeGrowth>()->level = level;
}

/// None at the end of the table.
Shared<BuildAdvance> HomeAdvance_Window::Step() const {
    // Both branches are converted to the shared base by hand, because the two pointer types have
    // no common type for the conditional operator.
    return islvlWindow ? Shared<BuildAdvance>(buildLevel) : Shared<BuildAdvance>(buildBreak);
}

void HomeAdvance_Window::CheckConditionsForAdvance() {
    (islvlWindow ? lvlBtn : remakeBtn)->SetEnable(Step() != nullptr);
}

void HomeAdvance_Window::DataRefresh() {
    auto building = Hometown().GetCurHomeBuildingData();
    if (islvlWindow) {
        buildLevel = HomeTables::GetBuildingLevel(building->id, building->level + 1);
        SetBuildingLevelProp();
    } else {
        buildBreak = HomeTables::GetBuildingBreak(building->id, building->changeLv + 1);
        if (buildBreak) SetBuildingBreakProp(*buildBreak);
    }
    SetBuildingAdvanceData(Step());
}

void HomeAdvance_Window::SetBuildingAdvanceData(const Shared<BuildAdvance>& buildData) {
    if (!buildData) return;
    // Show has to run before the loop, since it provides a slot for each item. ItemNum is read by
    // the same index, so it needs an amount for every entry of ItemId.
    rewardPool->Show(buildData->ItemId);
    for (int i = 0; i < buildData->ItemId.Count(); i++)
        rewardPool->pool[i]->subText->SetText(HaveNeed(buildData->ItemId[i], buildData->ItemNum[i]));
    priceCount->SetText(HaveNeed(buildData->PriceType, buildData->Price));
    // Any currency other than gold is captioned as diamonds.
    priceType->SetText(buildData->PriceType == IdOf(AllItems::Gold) ? "Coin" : "Diamonds");
    spendTime->SetText(HomeTexts::Clock(HometownDataManager::TransferTimeToSeconds(buildData->Time, 0)));
    if (!islvlWindow)
        VIPText->SetText(TextFormatUtil::SetLikeGoldText(VipTowerSys::VipLevel(), buildBreak->VipLv));
}

void HomeAdvance_Window::SetBuildingLevelProp() {
    auto now = Hometown().GetCurHomeBuildingData();
    auto next = HometownDataManager::GetHomeBuildingData(now->Kind(), now->level + 1);
    // Writes the plain current values, which the loop reads back from the labels and extends.
    // Because every draw starts from this call, the arrows do not pile up.
    textPool->Show(*now);
    for (int i = 0; i < now->ProCount(); i++) {
        Label& value = *textPool->pool[i]->dText;
        value.SetText(ChangeText(value.Text(), next->GetPropetyInShow(now->Kind(), i).second));
    }
    AdjustHeight(now->ProCount());
}

void HomeAdvance_Window::SetBuildingBreakProp(const BuildBreak& bb) {
    auto now = Hometown().GetCurHomeBuildingData();
    remakeText->SetText(TextFormatUtil::SetTextWithColor(now->curName, Color::White) + ">>" + bb.BName);
    textPool->SetCount(1);
    textPool->pool[0]->sText->SetText("Upper limit of upgrade");
    textPool->pool[0]->dText->SetText(ChangeText(NumberText(now->maxLv), NumberText(bb.LvMax)));
    AdjustHeight(1);
}

/// The height of the rows' own box is the room around them.
void HomeAdvance_Window::AdjustHeight(int childCount) {
    Ref<Object> textParent = textPool->parent;
    auto rows = static_cast<float>(childCount);
    // The rows' box, plus n cells, plus the n - 1 gaps between them: a box of 20 with three cells
    // of 30 and a spacing of 5 gives 20 + 90 + 10 = 120.
    float height = textParent->GetBox()->Size().y + rows * textPool->cell->Owner().GetBox()->Size().y +
                   (rows - 1) * textParent->Get<ListLayout>()->spacing;
    ScreenBox& well = *textParent->Parent()->GetBox();
    well.SetSize({well.Size().x, height});
    // The surrounding content is arranged at once, so that it takes up the new height without
    // waiting for a later layout pass.
    Layout::ArrangeNow(*content);
}

void HomeAdvance_Window::BtnOfOpenProcess() {
    // Hiding comes first, and disabling drops both records, so nothing after this line may rely on
    // them. The choice of task type survives because islvlWindow is left alone.
    HidePanelSelf();
    Hometown().AddAdvanceTask(Hometown().curHomeBuilding,
                              islvlWindow ? HomeTaskType::Upgrade : HomeTaskType::Transformation);
}

// Grants exactly what the shown step costs, both its items and its currency; at the end of the
// table it does nothing.
void HomeAdvance_Window::BtnOfTestAddMaterials() {
    Shared<BuildAdvance> step = Step();
    if (!step) return;
    Deals::GiveForTest(Deals::GoodsOf(step->ItemId, step->ItemNum));
    Deals::GiveForTest({{step->PriceType, step->Price, 1}});
}
