// Ways_Window: where more of an item is to be had, what costs nothing first.
#pragma once
#include "items/Shortage.h"
#include "shell/PanelNeeds.h"
#include "shell/ui/About.h"
#include "shell/ui/BasePanel.h"

namespace engine {
class Label;
class ScreenBox;
}  // namespace engine
class ItemGrid;

inline const PanelName Ways_Window = NewPanel("Ways_Window");

/// One way; the part `item-way` carries it.
class WayRow : public Component {
public:
    Ref<Image> icon;
    Ref<Label> place, terms;
    Callback<> go;

    void Go() { go(); }
};

struct WaysAsked {
    int item = 0;
    List<ItemWay> ways;
};

class WaysWindow : public BasePanel<WaysWindow, About<WaysAsked>> {
public:
    Ref<ScreenBox> Frame;
    Ref<ItemGrid> Good;
    Ref<Label> Name, Held;
    List<Ref<WayRow>> Rows;

    static void OnShow(AnyItem item, List<ItemWay> ways);
    void Draw() override;
};
