// Lets the player choose a picture: of the heroes and skins owned, and those that events gave.
#pragma once
#include "shell/ui/BasePanel.h"

namespace engine {
class Image;
}

class PlayerHeadManager : public BasePanel<PlayerHeadManager> {
public:
    struct PlayerHeadUI {
        Ref<Object> PlayerHeadGo;
        Ref<Image> PlayerHeadHighLight, PlayerHeadicon;
    };
    List<PlayerHeadUI> PlayerHeadUIList;
    int CurHeadIconIndex = -1;  ///< of the chosen one; -1 when it isn't in the list
    Ref<Object> HeadItemParent, HeadItem;
    List<std::string> activityHead;
    List<std::string> headIconList;

    void ClickChoiceHead(int headIndex);
    void BntChoice();
    void BenCancel() { HidePanelSelf(); }
    int GetHeadIndex(const std::string& roleIcon) const;

protected:
    void _Awake() override;
    void _OnEnable() override;
    void Draw() override;

private:
    void AddCells(int count);

    std::string chosen_;
};
