// Announces a feature that has just opened. When it closes, its icon flies to the feature's building.
#pragma once
#include "engine/content/Assets.h"
#include "shell/NewFunction.h"
#include "shell/ui/BasePanel.h"

namespace engine {
class Image;
class Label;
}  // namespace engine

class OpenNFuntionManager : public BasePanel<OpenNFuntionManager> {
public:
    Ref<Image> FuntionImage;
    Ref<Label> NameText, TipText;
    // Each in the order prison, arena, tech bureau, spark tower, guard team, airport, guild.
    List<SpritePtr> FuntionsSprite;
    List<std::string> Names, Tips;

    /// A feature has opened that was not announced yet.
    static bool IsDue();
    static void ReadOldData();

protected:
    void _OnEnable() override;
    void _OnDisable() override;

private:
    NewFunction function_{};
};
