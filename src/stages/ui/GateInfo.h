#pragma once
#include "shell/base/Prelude.h"

namespace engine {
class Button;
class Image;
class Label;
}  // namespace engine

/// One stage on the story map. The same nine serve every chapter.
class GateInfo : public Component {
public:
    int id = 0;  ///< its place in the chapter, from 0
    Ref<Button> button;
    Ref<Label> Number, StageName;
    Ref<Label> DropTimes;  ///< today's wins that still give fragments
    Ref<Object> Stars;
    Ref<Image> BossHead;
    Ref<Object> Lock;
    Ref<Object> Frame;  ///< round the chosen stage
    Ref<Object> Arrow;  ///< above the one to go on with
    Ref<Image> NameBackground;
    List<Ref<Image>> Backgrounds;

    /// As the stage stands in the mode that the map is on. `panelId` is the chapter, from 0.
    void UpdateUI(int panelId);
};
