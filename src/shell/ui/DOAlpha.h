// Small movements of screens, each told by its fields.
#pragma once
#include "engine/content/Assets.h"
#include "engine/ui/Controls.h"
#include "shell/base/Prelude.h"

namespace engine {
class Camera;
}

/// Fades everything on its object.
class DOAlpha : public Component {
public:
    bool IgnoreTime = false;
    float AlphaDelay = 0;
    bool AlphaLoop = false;
    LoopKind AlphaLoopType = LoopKind::Restart;
    int AlphaLoopTimes = -1;
    float startAlpha = 0, endAlpha = 1, ALife = 0.5f;
    Curve curve;

private:
    void OnShown() override;
    void OnHidden() override;
};

/// Grows while it is pressed.
class ButtonEffect : public TouchTarget {
public:
    bool DoScale = false;
    Vec3 StartScale{1, 1, 1}, EndScale{1.2f, 1.2f, 1.2f};
    void OnPress(const Touch&) override { Go(EndScale); }
    void OnRelease(const Touch&) override { Go(StartScale); }
    void OnLeave(const Touch&) override { Go(StartScale); }

private:
    void OnHidden() override { Go(StartScale); }
    void Go(Vec3 scale);
};

/// Swells and shrinks for ever.
class BreathButton : public Component {
public:
    float breathSize = 0.1f, breathRate = 1;

private:
    void OnFirstFrame() override;
};

class DoRotate : public Component {
public:
    float speed = 90;  ///< degrees a second about its own up axis

private:
    void OnFrame() override;
};
class DoShark : public Component {};

class MyRotate : public Component {
public:
    Vec3 RotateV3;
    float Time = 1;
    bool IsLoop = false, yoyoLoop = false;

private:
    void OnCreated() override { InitV3_ = Owner().LocalAngles(); }
    void OnShown() override;
    void OnHidden() override;
    Vec3 InitV3_;
};

/// Turns in steps, ten a second.
class SpinnerRotate : public Component {
public:
    int Segments = 12;

private:
    void OnFirstFrame() override { interval_ = 360 / std::max(1, Segments); }
    void OnFrame() override;
    int interval_ = 30, rotation_ = 0;
    double nextFrame_ = 0;
};

/// Shows pictures in turn.
class ImgSwitch : public Component {
public:
    Ref<Image> Img;
    List<SpritePtr> sprite;
    float time = 1;  ///< seconds a picture
    int CurrNum = 0;
    Ref<Object> SetT, SetF;  ///< shown when this is hidden; hidden when it is shown
    void ChangImg();

private:
    void OnShown() override;
    void OnHidden() override;
};

/// A drag turns the model that was pressed.
class RoateSth : public TouchTarget {
public:
    Ref<Camera> cam;
    float speed = 10;
    std::string Tag;  ///< of what may be turned; "": the own tag
    void OnPress(const Touch&) override;
    void OnDrag(const Touch&) override;
    bool TakesDrag() const override { return true; }

private:
    Vec3 origin_, direction_;
    std::string tags_;
};
