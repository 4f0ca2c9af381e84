/*
 * Lets the player pick one kind of item and how many of it to spend on a running task, and shows
 * the time saved and the time left. Draw builds the offers and their cells place for place and
 * leaves the first choice to the next frame. Clicks, plus and minus then change the selection or
 * the count and end in RefreshText, which brings the count back into range and writes the labels.
 * OK closes the panel only when the hometown has really used the items.
 */
#include "hometown/ui/HomeSpeedUp_Window.h"

#include "items/Deals.h"
#include "items/rows/ItemData.h"
#include "shell/UIGameManager.h"
#include "shell/ui/ChildUnit.h"
#include "shell/ui/MButton.h"

FIELDS(HomeSpeedUp_Window, PanelBase) {
    FIELD(countText);
    FIELD(speedTime);
    FIELD(lastTime);
    FIELD(speedUnit);
    FIELD(speedParent);
    FIELD(btnOk);
    OPERATION(BtnOfAdd);
    OPERATION(BtnOfReduce);
    OPERATION(BtnOfOk);
    OPERATION(BtnOfTestCreateBuildThing);
    OPERATION(BtnOfTestCreateTaskThing);
}

void HomeSpeedUp_Window::DecorateData(const List<int>& items, int64_t startTime, int durationTime,
                                      HomeBuildingType building, HomeSpeedType speedType, int taskID,
                                      Callback<> clickEvent) {
    // The braces fill RunningTask by position, so their order must stay that of its fields.
    OpenAbout(PanelName::HomeSpeedUp_Window,
              {items, startTime, durationTime, building, speedType, taskID, std::move(clickEvent)});
}

void HomeSpeedUp_Window::OnFrame() {
    // The flag is taken down as it is read, so the refresh runs once for each Draw, while the
    // clock below runs on every frame.
    if (std::exchange(updateRefresh, false)) UpdateRefresh();
    lastTime->SetText(HomeTexts::Clock(SecondsLeftAfterUse()));
}

void HomeSpeedUp_Window::RefreshData() {
    itemDecos.clear();
    for (int id : speedItems) itemDecos.emplace_back().SetData(id);
}

void HomeSpeedUp_Window::Draw() {
    RefreshData();
    // Has to come before the loop, which expects a cell in speedPool for each place in itemDecos.
    HometownDataManager::AutoCreateItems(itemDecos.Count(), speedUnit, speedPool, speedParent);
    for (int place = 0; place < itemDecos.Count(); place++) {
        const ItemDecorate& offer = itemDecos[place];
        ChildUnit& cell = *speedPool[place];
        cell.Owner().SetOn(!offer.IsNull());
        if (offer.IsNull()) continue;
        cell.childId = offer.itemId;
        SpritePtr picture = UIGameManager::GetSprite(offer.item->ItemIcon);
        cell.icon->sprite = picture ? picture : cell.defaultSprite;
        cell.subText->SetText(offer.item->ItemName + "x" + NumberText(offer.itemNum));
        // Cells are reused from one Draw to the next. Without this, a click would run OnClickItem
        // once for each time the panel was drawn.
        cell.SelfBtn()->onClick.RemoveAll();
        cell.SetListener();
        cell.SelfBtn()->onClick.Add(this, [this, place] { OnClickItem(place); });
    }
    updateRefresh = true;
}

void HomeSpeedUp_Window::UpdateRefresh() {
    // Only the first refresh after opening chooses by itself; later draws keep the player's
    // choice. With 0, 4 and 2 items held, place 1 is taken; when none are held, place 0.
    if (std::exchange(isNew_, false) && !itemDecos.empty()) {
        auto held =
            std::ranges::find_if(itemDecos, [](auto& offer) { return !offer.IsNull() && offer.itemNum > 0; });
        int place = held == itemDecos.end() ? 0 : static_cast<int>(held - itemDecos.begin());
        // Must come before OnClickItem, which reads the cell's state to tell choosing from letting
        // go.
        speedPool[place]->SetOn(true);
        OnClickItem(place);
    }
    RefreshText();
}

void HomeSpeedUp_Window::OnClickItem(int place) {
    const ItemDecorate& offer = itemDecos[place];
    // A click that switched the cell off leaves 0, no item chosen.
    selectedItemId = speedPool[place]->IsOn() && !offer.IsNull() ? offer.itemId : 0;
    displayChangeValue = std::min(offer.itemNum, 1);
    RefreshText();
}

int HomeSpeedUp_Window::SecondsSaved() const {
    auto chosen = std::ranges::find(itemDecos, selectedItemId, &ItemDecorate::itemId);
    // Value counts minutes: 3 items with a Value of 5 save 3 * 5 * 60 = 900 seconds.
    return chosen == itemDecos.end() ? 0 : displayChangeValue * ToInt(chosen->item->Value) * 60;
}

int HomeSpeedUp_Window::SecondsLeftAfterUse() const {
    // The time passed since the task's end is negative while the task runs, hence the minus. With
    // 600 seconds to go and 900 saved, the result stops at 0.
    return std::max(-HometownDataManager::HavePassTime(sTime + dTime) - SecondsSaved(), 0);
}

void HomeSpeedUp_Window::RefreshText() {
    auto chosen = std::ranges::find(itemDecos, selectedItemId, &ItemDecorate::itemId);
    displayCount = chosen == itemDecos.end() ? 0 : chosen->itemNum;
    displayChangeValue = std::min(displayChangeValue, displayCount);
    countText->SetText(NumberText(displayChangeValue) + "/" + NumberText(displayCount));
    btnOk->SetEnable(displayChangeValue != 0);
    speedTime->SetText(HomeTexts::Clock(SecondsSaved()));
    lastTime->SetText(HomeTexts::Clock(SecondsLeftAfterUse()));
}

void HomeSpeedUp_Window::BtnOfAdd() {
    // No more can be added once the task would be finished: with 600 seconds left and items of 5
    // minutes, the count stops at 2; with 601, a third is taken.
    if (SecondsLeftAfterUse() > 0) displayChangeValue = std::min(displayChangeValue + 1, displayCount);
    RefreshText();
}

void HomeSpeedUp_Window::BtnOfReduce() {
    displayChangeValue = std::max(displayChangeValue - 1, 0);
    RefreshText();
}

void HomeSpeedUp_Window::BtnOfOk() {
    // On a refusal the panel stays open with its choice, and the callback does not run.
    if (!Hometown().UsingSpeedUp(buildType, sType, taskId, selectedItemId, displayChangeValue)) return;
    callBack();
    HidePanelSelf();
}

void HomeSpeedUp_Window::GiveForTest(HomeSpeedType kind) {
    constexpr int kOfEach = 10;
    const List<int> items = HometownDataManager::GetSpeendList(kind);
    Deals::GiveForTest(Deals::GoodsOf(items, List<int>(items.size(), kOfEach)));
}
