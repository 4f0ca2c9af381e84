/*
 * Moves objects a little each frame, by the device's tilt, by the camera or at a steady speed. One
 * mover reads only the direction in which the tilt last changed and travels that way up to a
 * limit. Another turns the tilt itself into a local position and smooths it twice, once as a tilt
 * and once as a place. The last takes its distance from the main camera on creation and keeps to
 * it, or simply rises.
 */
#include "battle/skills/scenetools/TiltMovers.h"

#include "engine/platform/Device.h"
#include "engine/render/Camera.h"

ENUM(test::MotionAxial, All, None, x, y, z);
ENUM(test::MotionMode, Postion, Rotation, All);

FIELDS(GravityControll) {
    FIELD(restdump);
    FIELD(maxY);
    FIELD(maxX);
    FIELD(maxZ);
    FIELD(SpeedMax);
    FIELD(accelerationY);
    FIELD(accelerationX);
}
FIELDS(SetUp) {
    FIELD(sensitivity);
    FIELD(maxturnSpeed);
    FIELD(maxTilt);
    FIELD(posRate);
}
FIELDS(test) {
    FIELD(motionAxial1);
    FIELD(motionAxial2);
    FIELD(motionMode);
    FIELD(setUp);
    FIELD_OPTIONAL(tager);
    FIELD(ReversePosition);
}
FIELDS(AutoMo) {
    FIELD(Speed);
    FIELD(isRigidbody);
}

namespace {

// An unchanged reading keeps the old direction, so the object travels on while the device is held
// still. Readings of 0.10, 0.12 and 0.12 give 1 and leave it at 1.
void Sample(float now, float& last, int& direction) {
    if (now == last) return;
    direction = now > last ? 1 : -1;
    last = now;
}

/// This frame's step along one axis.
float Travel(int direction, float& travelled, float limit, float speed) {
    const float sign = static_cast<float>(direction);
    // The limit counts only in the direction of travel, so the way back is open from either end.
    // It is tested before the step: with a limit of 2, 1.99 travelled and a step of 0.05 the
    // object stops at 2.04.
    if (sign * travelled >= limit) return 0;
    const float step = sign * speed * Time::Delta();
    travelled += step;
    return step;
}

}  // namespace

void GravityControll::OnCreated() {
    // The first readings are the base for comparison, so the tilt at the start doesn't set it
    // moving.
    preAccelerationX = Device::Acceleration().x;
    preAccelerationY = Device::Acceleration().y;
}

void GravityControll::OnFrame() {
    constexpr int kFramesPerSample = 4;
    if (Time::Frame() % kFramesPerSample == 0) {
        Sample(Device::Acceleration().x, preAccelerationX, xMove);
        Sample(Device::Acceleration().y, preAccelerationY, yMove);
    }
    const Vec3 step{0, Travel(yMove, movetotalY, maxY, SpeedMax), Travel(xMove, movetotalX, maxX, SpeedMax)};
    Owner().SetPosition(Owner().Position() + step);
}

void test::OnCreated() { Base = Device::Acceleration(); }

void test::OnLateFrame() {
    constexpr float kSmoothing = 0.2f;
    if (!tager) return;
    m_MobileOrientation = Device::Acceleration();
    if (motionAxial1 == MotionAxial::All && motionAxial2 == MotionAxial::All) {
        const float forward = -(m_MobileOrientation.y * setUp.maxturnSpeed * ReversePosition.y);
        const float sideways = m_MobileOrientation.x * setUp.maxTilt * ReversePosition.z;
        // Each frame covers a fifth of what is left, whatever the frame's length: towards 10 it
        // goes 0, 2, 3.6, 4.88.
        m_tagerTransform.y = Lerp(m_tagerTransform.y, forward, kSmoothing);
        m_tagerTransform.z = Lerp(m_tagerTransform.z, sideways, kSmoothing);
    }
    // The second change of sign on y undoes the one in `forward`. With the default settings a
    // steady reading of 0.5 on y settles at -17.5 in the smoothed tilt, 17.5 here and 26.25 as a
    // local position.
    m_tagerPos = {m_tagerTransform.x, -m_tagerTransform.y, m_tagerTransform.z};
    if (motionMode == MotionMode::Postion)
        tager->SetLocalPosition(
            Lerp(tager->LocalPosition(), m_tagerPos * setUp.posRate, Time::Delta() * setUp.sensitivity));
}

void AutoMo::OnCreated() {
    if (Ref<Camera> camera = Camera::Main()) cameraPt = camera->Owner().Position() - Owner().Position();
}

void AutoMo::OnFrame() {
    Object& own = Owner();
    if (!isRigidbody) return own.SetPosition(own.Position() + own.Up() * (Speed * Time::Delta()));
    if (Ref<Camera> camera = Camera::Main()) {
        // With the camera at x = 10 and the object at x = 4 the distance is 6; once the camera is
        // at 13, the object is put at 7. Its z is left alone.
        const Vec3 place = camera->Owner().Position() - cameraPt;
        own.SetPosition({place.x, place.y, own.Position().z});
    }
}
