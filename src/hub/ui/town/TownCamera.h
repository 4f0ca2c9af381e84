// The view of the town: a finger pans it, and a lesson or a new feature turns it. A small second camera lays
// the hero over the summon stage, wherever that stands on the screen.
#pragma once
#include "shell/base/Prelude.h"

class TownCamera : public Component {
public:
    // ---- Set in the layout
    float POS_X = 0;              ///< how far it pans to either side
    Vec3 CameraPos, CameraRot;    ///< where it stands when the town is shown
    float CameraSmall_Width = 0;  ///< as a part of the screen's width
    Ref<Object> More, Back;       ///< at the right and left edge, as long as the town goes on there

    void Place(Vec3 position, Vec3 angles);
    void GlideTo(float x, Vec3 angles, float seconds);
    void TouchDown(bool isDown);
    void TouchDrag();
    /// By half of the town, to the right and to the left.
    void GoOn() { GoTowards(-1); }
    void GoBack() { GoTowards(1); }
    /// Moves the hero onto the stage, or away when that is out of sight.
    void CalculCameraSamllVB();
    /// The hero's picture trembles now and then.
    void CameraEffect();

private:
    void OnCreated() override { JudegeCamreaPos(); }
    void OnShown() override;
    void OnHidden() override;
    void OnFrame() override;
    void JudegeCamreaPos();
    void GoTowards(float side);
    void HideSmallCamera();
    Routine DoubleVision();

    float TouchPositionX = 0;
    bool dragging = false;
    bool ValueChange = true;  ///< the small camera is hidden
};
