// "Better gear!": a hint at the edge, which leads to the gear of the team's first hero. Its bodies are in
// stages/ui.
#pragma once
#include "shell/base/SingleMono.h"

class EquipmentData;
namespace engine {
class Image;
}

class GearHint : public SingleMono<GearHint> {
public:
    Ref<Image> equipIcon;
    Ref<Object> EquWindow;  ///< with the frame "EquQualityIcon"
    Shared<EquipmentData> newEqu;

    /// Without a new piece it shows the one before.
    void OpenEquWindow(bool IsOpen, Shared<EquipmentData> NewEqu);
    void BtnClick(bool IsSure);

private:
    void OnHidden() override;
};
