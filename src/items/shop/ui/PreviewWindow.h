#pragma once
#include "shell/ui/BasePanel.h"

namespace engine {
class Button;
}
class ItemGrid;

/// Preview_Window: what a summon chest can give.
class PreviewWindow : public BasePanel<PreviewWindow> {
public:
    Ref<ItemGrid> cell;  ///< the template
    Ref<Object> gridParent;
    Ref<Button> rateButton;
    inline static List<int> iconId;
    inline static int num = 0;    ///< the count on every cell
    inline static int curId = 0;  ///< the chest's gift id

    static void OnShow(List<int> _iconId, int _num);
    static void OnShowJ(int _Id) { curId = _Id; }
    void ShowRateWindow(int id);

protected:
    void _Awake() override;
    void _OnEnable() override;

private:
    List<Ref<ItemGrid>> gridList;
};
