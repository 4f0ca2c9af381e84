// The summon stage in the middle of the town: a hero stands on it, every 20 seconds another one. In one
// showing of five a chest in a pillar of light takes the hero's place, and a video opens it.
#pragma once
#include "engine/content/Assets.h"
#include "shell/base/Prelude.h"

class SummonStage : public Component {
public:
    static constexpr const char* kNameTip = "召唤";

    // ---- Set in the layout: what the sign over the stage says
    SpritePtr lightVariationName, callHeroName;

    bool apperaLightVariation = false;  ///< the chest is there

    /// A tap: the summons, or the video.
    void Enter();
    void OnLightVariationAppear();
    void OnLightVariationDisappera();
    /// The sign says that a summon is free.
    void SetShowFreeCallHero();

private:
    void OnCreated() override;
    void OnShown() override;
    void OnFrame() override;
    void OnHidden() override;
    void SwapModel();
    void StartSwappingModels();
    static bool canShowLightVariation();

    Tween functionTweener;
};
