// Tells what a closed feature waits for. Its bodies are in FunctionNotices.cpp.
// Its source: hub/ui/FunctionNotices.cpp.
#pragma once
#include "engine/content/Assets.h"
#include "shell/NewFunction.h"
#include "shell/ui/BasePanel.h"

namespace engine {
class Image;
class Label;
}  // namespace engine

class CueNotOFuntionManager : public BasePanel<CueNotOFuntionManager> {
public:
    /// Values of ShowID.
    enum Notice { SparkTower, Airport, GuardTeam, Prison, TechBureau, Pvp, Guild };
    inline static int ShowID = 0;  ///< set it before the window opens
    /// The window's name, once it is set to tell of that feature.
    static PanelName About(NewFunction closed);

    List<SpritePtr> ModelSprite;
    List<std::string> Conditions;  ///< each goes on with the stage
    List<std::string> Tips;
    Ref<Image> ModelImage;
    Ref<Label> ConditionText, TipText;

protected:
    void _OnEnable() override;
};
