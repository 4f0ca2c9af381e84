// The buildings of the town: a tap on one opens its feature, and what the story doesn't open yet has no name
// over it. kBuildings in the source file has them all.
#pragma once
#include "shell/base/Prelude.h"

class TownBuildings : public Component {
public:
    // ---- Set in the layout
    Ref<Object> TouchArea;  ///< where a finger reaches the town
    /// For the flight of a new feature's icon: the camera's place and angles, and where the icon lands.
    List<Vec3> FCPos, FCRot, DesPos;

    /// A copy of the icon `t` flies to the building of the feature; `id` is a NewFunction.
    void OpenNewFunction(int id, Ref<Object> t);
    /// What the finger does is no tap.
    void ForgetTap() { isClick = false; }

private:
    void OnShown() override;
    void OnHidden() override;
    void OnFrame() override;
    void ClickModel();
    void EnterBuilding(const std::string& name);
    void CloseFunctionName();
    void OpenFunctionName();
    void CloseEffect();

    bool isClick = false;  ///< a finger is down on a building
    Ref<Object> hit1;      ///< that building
};
