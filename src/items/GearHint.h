// "Worth a look!": a hint at the edge, which leads to the gear of the team's first hero. Its bodies are in
// stages/ui. Its source: stages/ui/GearHint.cpp.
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
    /// Hides the hint until the town has nothing else to say. It comes if the piece is still the better one.
    void WaitForTown();

private:
    void OnFrame() override;
    void OnHidden() override;

    bool waits_ = false, isInTown_ = false;
    float quiet_ = 0;  ///< seconds that nothing else has happened in the town
};
