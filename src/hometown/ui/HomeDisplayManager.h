// The hometown's scene: its camera, which flies between the overview and one building, and the taps on
// buildings.
#pragma once
#include "hometown/ui/HomeCells.h"
#include "shell/base/PanelName.h"
#include "shell/ui/Drawn.h"

namespace engine {
class Camera;
}

/// What a tap on a building hits. Its texts stand on the scene's own canvas.
class HomeBuilding : public Drawn {
public:
    HomeBuildingType homeType = HomeBuildingType::Tower;
    Ref<Label> buildingName, buildingGrade;
    Ref<Object> backGround;
    Ref<Object> plate;  ///< holds the texts; shown while the building is pressed

    void ClickCollider();
    void Draw() override;

private:
    void SelfFit(const std::string& name, const std::string& grade);
};

class HomeDisplayManager : public Component {
public:
    inline static Ref<HomeDisplayManager> Instance;  ///< none outside of the hometown
    static constexpr const char *HOME_LAYER = "CloseCamera", *DEFAULT_LAYER = "Default";
    inline static CameraMoveHandler CameraNearEvent, CameraFarAwayEvent;  ///< at the end of a flight

    List<Ref<Object>> homeModels;    ///< in the order of their types
    List<Ref<Object>> buildings;     ///< each carries a HomeBuilding
    List<Ref<Object>> cameraPoints;  ///< the overview, then one for each type
    Ref<Camera> mainCam;

    void CameraNear(HomeBuildingType ht);
    /// Closes the panel, and shows the overview's when the camera is there.
    void CameraFarAway(PanelName panelName);
    void SetLayer(HomeBuildingType ht, const std::string& layer);
    /// True: no building can be tapped.
    void HideIconsDisplay(bool on);

private:
    void OnCreated() override;
    void OnDestroyed() override;
    void OnFrame() override;
    Ref<HomeBuilding> BuildingUnderPointer() const;
    void Fly(const Object& to, Callback<> arrived);
    void OpenDisplay();

    Ref<HomeBuilding> pressed;
    Tween flight;
};
