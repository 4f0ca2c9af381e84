// Lets the player choose a picture: of the heroes and skins owned, and those that events gave.
#pragma once
#include "shell/BasePanel.h"

namespace engine {
class Image;
}

class PlayerHeadManager : public BasePanel<PlayerHeadManager> {
public:
    struct PlayerHeadUI {
        Ref<Object> PlayerHeadGo;
        Ref<Image> PlayerHeadHighLight, PlayerHeadicon;
    };
    std::vector<PlayerHeadUI> PlayerHeadUIList;
    int CurHeadIconIndex = -1;
    Ref<Object> HeadItemParent, HeadItem;
    std::vector<std::string> activityHead;
    std::vector<std::string> headIconList;

    void ClickChoiceHead(int headIndex);
    void BntChoice();
    void BenCancel() { HidePanelSelf(); }
    int GetHeadIndex(const std::string& roleIcon) const;

protected:
    void _Awake() override;
    void _OnEnable() override;
    void _OnDisable() override;

private:
    void AddCells(int count);
    void HighLight(int index);
};
