// A gamepad, a keyboard and a touch screen as SDL reports them, and the frames of the real program's loop.
#pragma once
#include <SDL.h>

#include "app/Events.h"
#include "engine/core/Engine.h"
#include "engine/platform/Device.h"

namespace devices {

using engine::Vec2;

constexpr float kFrame = 1.0f / 30, kTap = 0.1f;  // seconds

inline void Play(float seconds) {
    for (float played = 0; played < seconds - kFrame / 2; played += kFrame) {
        Events::Take();
        engine::World::Frame(kFrame);
    }
}

/// Plugged in for as long as it lives.
class Gamepad {
public:
    Gamepad()
        : index_(SDL_JoystickAttachVirtual(SDL_JOYSTICK_TYPE_GAMECONTROLLER, SDL_CONTROLLER_AXIS_MAX,
                                           SDL_CONTROLLER_BUTTON_MAX, 0)),
          joystick_(SDL_JoystickOpen(index_)) {
        if (!joystick_) throw std::runtime_error(std::string("no virtual gamepad: ") + SDL_GetError());
        HoldTrigger(false);
    }
    Gamepad(const Gamepad&) = delete;
    Gamepad& operator=(const Gamepad&) = delete;
    ~Gamepad() {
        SDL_JoystickDetachVirtual(index_);
        SDL_JoystickClose(joystick_);
    }

    void Hold(SDL_GameControllerButton button, bool held) {
        SDL_JoystickSetVirtualButton(joystick_, button, held);
    }
    void HoldTrigger(bool held) { SetAxis(SDL_CONTROLLER_AXIS_TRIGGERRIGHT, held ? 1 : -1); }
    /// The left stick; y is up.
    void Push(Vec2 way) {
        SetAxis(SDL_CONTROLLER_AXIS_LEFTX, way.x);
        SetAxis(SDL_CONTROLLER_AXIS_LEFTY, -way.y);
    }

private:
    void SetAxis(SDL_GameControllerAxis axis, float value) {
        SDL_JoystickSetVirtualAxis(joystick_, axis, static_cast<Sint16>(value * SDL_JOYSTICK_AXIS_MAX));
    }
    int index_;
    SDL_Joystick* joystick_;
};

inline void HoldKey(SDL_Keycode key, bool held) {
    SDL_Event event{};
    event.type = held ? SDL_KEYDOWN : SDL_KEYUP;
    event.key.state = held ? SDL_PRESSED : SDL_RELEASED;
    event.key.keysym.sym = key;
    SDL_PushEvent(&event);
}

/// Each touch has a new number, as on a real screen.
class Finger {
public:
    bool IsDown() const { return id_ != 0; }
    /// Comes down there, or moves there. Pixels, y up.
    void Touch(Vec2 pixel) {
        static SDL_FingerID last = 0;
        const bool moves = IsDown();
        if (!moves) {
            id_ = ++last;
            leads_ = !std::exchange(oneLeads_, true);
        }
        at_ = pixel;
        Report(moves ? SDL_FINGERMOTION : SDL_FINGERDOWN);
    }
    void Lift() {
        if (IsDown()) Report(SDL_FINGERUP);
        if (std::exchange(leads_, false)) oneLeads_ = false;
        id_ = 0;
    }

private:
    void Report(SDL_EventType type) const {
        const Vec2 screen = engine::Device::ScreenSize();
        if (leads_ && type != SDL_FINGERMOTION) {
            SDL_Event click{};
            click.type = type == SDL_FINGERDOWN ? SDL_MOUSEBUTTONDOWN : SDL_MOUSEBUTTONUP;
            click.button.which = SDL_TOUCH_MOUSEID;
            click.button.button = SDL_BUTTON_LEFT;
            click.button.state = type == SDL_FINGERDOWN ? SDL_PRESSED : SDL_RELEASED;
            click.button.x = static_cast<int>(at_.x);
            click.button.y = static_cast<int>(screen.y - at_.y);
            SDL_PushEvent(&click);
        }
        SDL_Event event{};
        event.type = type;
        event.tfinger.fingerId = id_;
        event.tfinger.x = at_.x / screen.x;
        event.tfinger.y = 1 - at_.y / screen.y;
        SDL_PushEvent(&event);
    }
    inline static bool oneLeads_ = false;
    bool leads_ = false;  ///< SDL tells of the first finger on the screen also as of a mouse
    SDL_FingerID id_ = 0;
    Vec2 at_;
};

}  // namespace devices
