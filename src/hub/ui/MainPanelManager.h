// The main panel: every feature starts here. It also keeps how far the player is in each tutorial.
#pragma once
#include "shell/ui/BasePanel.h"

namespace engine {
class Image;
class Label;
}  // namespace engine

class MainPanelManager : public BasePanel<MainPanelManager> {
public:
    Ref<Image> HeadImage;
    Ref<Label> PlayerName;
    void SetPlayerName();
    /// The way back from here: to the title.
    void ThisReturn();

    // ---- Tutorials, by key. Staged ones have a value; flags are only there or not, and each key is used in
    // one way.
    /// 0 when it never began.
    static int GetTutorial(const std::string& key);
    static void SetTutorial(const std::string& key, int value);
    static bool IsCompleteTutorial(const std::string& key);
    static void ReadData();
    static void SaveData();
    static void ResetData();
    static void ReadTeachOldData();

protected:
    void _OnEnable() override;
};
