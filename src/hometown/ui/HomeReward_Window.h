// The hometown's two notices.
#pragma once
#include "hometown/ui/HomeCells.h"
#include "shell/ui/BasePanel.h"

/// What a core box may hold.
class HomeReward_Window : public BasePanel<HomeReward_Window> {
public:
    Ref<PreviewUnit> previewUnit;
    Ref<Object> previewParent;

    /// Before it is opened.
    static void ItemDecorate(const List<int>& itemIds) { ItemIds = itemIds; }
    /// The different ones among the first twelve.
    static List<int> GetMainItemIds(const List<int>& ids);

private:
    void _OnEnable() override { Refresh(); }
    void Refresh();

    inline static List<int> ItemIds;
    List<Ref<PreviewUnit>> previewPool;
};

/// An expedition has brought nothing. A tap anywhere closes it.
class HomeTaskFail_Window : public BasePanel<HomeTaskFail_Window> {};
