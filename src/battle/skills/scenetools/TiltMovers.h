// Objects that move with the tilt of the device, or by themselves.
#pragma once
#include "shell/base/Prelude.h"

/// Travels at a steady speed the way the tilt last changed, up to a limit: along z for sideways, along y for
/// forwards.
class GravityControll : public Component {
public:
    float restdump = 0;
    float maxY = 0, maxX = 0, maxZ = 0;  ///< how far it may get from its start
    float SpeedMax = 0;                  ///< units a second
    float accelerationY = 0, accelerationX = 0;
    float movetotalX = 0, movetotalY = 0;
    float preAccelerationX = 0, preAccelerationY = 0;
    int xMove = 0, yMove = 0;  ///< -1, 0 or 1

private:
    void OnCreated() override;
    void OnFrame() override;
};

struct SetUp {
    float sensitivity = 15;   ///< how fast the target follows
    float maxturnSpeed = 35;  ///< scale of the forward tilt
    float maxTilt = 35;       ///< scale of the sideways tilt
    float posRate = 1.5f;     ///< from tilt to position
};

/// Lets `tager` follow the tilt. It moves only with both axes on All and the mode on Postion.
class test : public Component {
public:
    enum class MotionAxial { All = 1, None = 2, x = 3, y = 4, z = 5 };
    enum class MotionMode { Postion = 1, Rotation = 2, All = 3 };

    MotionAxial motionAxial1 = MotionAxial::y, motionAxial2 = MotionAxial::None;
    MotionMode motionMode = MotionMode::Rotation;
    SetUp setUp;
    Ref<Object> tager;
    Vec3 m_MobileOrientation;  ///< the last reading
    Vec3 m_tagerTransform;     ///< the tilt, smoothed
    Vec3 m_tagerPos;
    Vec3 ReversePosition{1, 1, 1};  ///< a sign for each axis
    Vec3 Base;                      ///< the reading when it was created

private:
    void OnCreated() override;
    void OnLateFrame() override;
};

/// Rises steadily, or keeps its place in x and y as seen from the main camera.
class AutoMo : public Component {
public:
    float Speed = 0;           ///< units a second, along its own up
    bool isRigidbody = false;  ///< it follows the camera
    Vec3 cameraPt;             ///< from it to the camera, when it was created

private:
    void OnCreated() override;
    void OnFrame() override;
};
