// The cells that the hometown's panels share.
#pragma once
#include "engine/ui/Controls.h"
#include "hometown/HometownDataManager.h"

class ButtonCandy;

inline HometownDataManager& Hometown() { return *HometownDataManager::Instance(); }

/// A property: its label and its value.
class SimpleUnit : public Component {
public:
    Ref<Label> sText, dText;
};

/// A building's properties, one row each.
class HomePropertyList : public Component {
public:
    Ref<SimpleUnit> cell;
    Ref<Object> parent;
    List<Ref<SimpleUnit>> pool;

    void Show(const HomeBuildingData& building);
    void SetCount(int rows);
};

/// An item's slot. It tells the item's name while it is held.
class SubBoxUnit : public TouchTarget {
public:
    int itemId = 0;
    Ref<Image> frame, icon;
    SpritePtr defaultSprite;
    Ref<Object> selectedIcon;
    Ref<Label> numText, subText, showText;

    /// Picture and frame; 0 empties the slot.
    void Show(int id);
    bool Selected();
    void OnPress(const Touch&) override;
    void OnRelease(const Touch&) override { ShowTip(false); }

private:
    void OnHidden() override { ShowTip(false); }
    void ShowTip(bool shown);
};

/// A row of slots.
class HomeItemList : public Component {
public:
    Ref<SubBoxUnit> cell;
    Ref<Object> parent;
    List<Ref<SubBoxUnit>> pool;

    void Show(const List<int>& ids);
    /// With counts and names.
    void Show(const TaskReward& reward);
};

/// One of the things that a core box may hold.
class PreviewUnit : public Component {
public:
    Ref<Image> background, icon;
    SpritePtr defaultSprite;
    Ref<Label> content;

    void Show(int id);
};

namespace HomeTexts {
/// "Level 3/10"
std::string Grade(const HomeBuildingData& building);
/// "Upgrade..."
std::string Working(HomeTaskType task);
/// "1:02:05"; never below 0.
std::string Clock(int seconds);
}  // namespace HomeTexts

/// How much of a task's time has passed; 1 for a task that takes none.
template <class Task>
float ShareDone(const Task& task) {
    if (task.durationTime <= 0) return 1;
    return static_cast<float>(HometownDataManager::HavePassTime(task.startTime)) /
           static_cast<float>(task.durationTime);
}
