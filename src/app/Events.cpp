/*
 * Empties SDL's queue before a frame and passes each event on to Input, Graphics, World and the
 * others. Events::Take() polls, the static Take() sorts by type, and the helpers turn SDL's names,
 * units and directions into the game's. Polling stops after an event that EndsFrame() picks, and
 * what is left in the queue waits for the next frame. While the window is hidden it blocks on
 * SDL_WaitEvent instead, and the seconds lost go both to World and back to the caller.
 */
#include "app/Events.h"

#include <SDL.h>

#include "app/PlayersWindow.h"
#include "engine/audio/Audio.h"
#include "engine/core/World.h"
#include "engine/platform/AppFocus.h"
#include "engine/platform/Device.h"
#include "engine/platform/Input.h"
#include "engine/render/Graphics.h"
#include "engine/ui/Focus.h"
#include "engine/ui/KeyControls.h"

using namespace engine;

// With hidden, a second event that says the same, such as minimized after hidden, doesn't pause
// twice. With unfocused, a gain of focus is reported only after a loss.
static bool hidden = false, unfocused = false;
static uint64_t hiddenSince = 0;
// A sum for one call of Events::Take(), since the window can be hidden and shown more than once in
// it.
static double waited = 0;
static float wheel = 0;

/// Numbers of the system's fingers, in the order in which they came down. A free place is -1.
static std::vector<SDL_FingerID> fingers;

// Gives a finger one small number from its coming down to its lifting. A known id keeps its place,
// a new one takes the first free place, and without one the list grows. Fingers 7 and 9 get 0 and
// 1; when 7 lifts and 12 comes down, 12 gets 0 and 9 stays 1.
static int FingerOf(SDL_FingerID id) {
    auto found = std::find(fingers.begin(), fingers.end(), id);
    if (found == fingers.end()) found = std::find(fingers.begin(), fingers.end(), SDL_FingerID{-1});
    if (found == fingers.end()) found = fingers.insert(found, id);
    *found = id;
    return static_cast<int>(found - fingers.begin());
}

// SDL counts y from the top, Input from the bottom.
static Vec2 Pixel(float x, float y) { return {x, static_cast<float>(Graphics::Height()) - y}; }
static Vec2 MousePixel(int x, int y) {
    // Mouse events come in points, the game counts pixels. At a scale of 2 and a height of 1440
    // pixels, the point (100, 50) becomes the pixel (200, 1340).
    const float scale = Graphics::PixelsPerPoint();
    return Pixel(static_cast<float>(x) * scale, static_cast<float>(y) * scale);
}

static void TakeKey(const SDL_KeyboardEvent& event) {
    const SDL_Keycode key = event.keysym.sym;
    NoteGamepad(false);
    if (key == SDLK_F11 || (key == SDLK_RETURN && event.keysym.mod & KMOD_ALT)) {
        // A held key repeats, and without this check the window would flicker between both states.
        if (event.state == SDL_PRESSED && !event.repeat) PlayersWindow::ToggleFullScreen();
        return;
    }
    std::string name = SDL_GetKeyName(event.keysym.sym);
    if (event.repeat) {
        // A held arrow moves the focus on; no other key counts twice.
        if (!KeyFocus() || (name != "Left" && name != "Right" && name != "Up" && name != "Down")) return;
        // The key is let go first, so that the press below is a new one.
        Input::SetKey(name, false);
    }
    // Keys with the same meaning get one name, so that the game has to ask for only one.
    if (name == "AC Back") name = "Escape";
    if (name == "Keypad Enter") name = "Enter";
    if (!name.empty()) Input::SetKey(name, event.state == SDL_PRESSED);
}

static void TakeButton(const SDL_ControllerButtonEvent& event) {
    static const std::map<int, const char*> names = {{SDL_CONTROLLER_BUTTON_A, "PadA"},
                                                     {SDL_CONTROLLER_BUTTON_B, "Escape"},
                                                     {SDL_CONTROLLER_BUTTON_X, "PadX"},
                                                     {SDL_CONTROLLER_BUTTON_Y, "PadY"},
                                                     {SDL_CONTROLLER_BUTTON_START, "Escape"},
                                                     {SDL_CONTROLLER_BUTTON_DPAD_LEFT, "PadLeft"},
                                                     {SDL_CONTROLLER_BUTTON_DPAD_UP, "PadUp"},
                                                     {SDL_CONTROLLER_BUTTON_DPAD_RIGHT, "PadRight"},
                                                     {SDL_CONTROLLER_BUTTON_DPAD_DOWN, "PadDown"},
                                                     {SDL_CONTROLLER_BUTTON_LEFTSHOULDER, "PadLB"},
                                                     {SDL_CONTROLLER_BUTTON_RIGHTSHOULDER, "PadRB"},
                                                     {SDL_CONTROLLER_BUTTON_BACK, "PadBack"}};
    NoteGamepad(true);
    // A button that isn't listed still counts as use of the gamepad, but sends no key.
    if (auto found = names.find(event.button); found != names.end())
        Input::SetKey(found->second, event.state == SDL_PRESSED);
}

static void TakeStick(const SDL_ControllerAxisEvent& event) {
    constexpr float kRest = 0.2f;  // worn sticks don't come back to the very middle
    float value = static_cast<float>(event.value) / 32767;
    // What lies beyond the rest is stretched to the full range, so that the value starts at 0
    // without a jump: 0.2 gives 0, 0.6 gives 0.5 and 1 gives 1. The clamp also catches -32768,
    // which is a little more than 1 after the division.
    value = std::abs(value) < kRest
                ? 0
                : Clamp((std::abs(value) - kRest) / (1 - kRest), 0, 1) * (value < 0 ? -1.f : 1.f);
    // A stick that drifts within its rest doesn't count as use of the gamepad.
    if (value != 0) NoteGamepad(true);
    if (event.axis == SDL_CONTROLLER_AXIS_LEFTX) Input::SetAxis("Horizontal", value);
    // SDL's vertical axis grows downwards, the game's upwards.
    if (event.axis == SDL_CONTROLLER_AXIS_LEFTY) Input::SetAxis("Vertical", -value);
    if (event.axis == SDL_CONTROLLER_AXIS_TRIGGERRIGHT) Input::SetKey("PadRT", value > 0);
}

static void TakeWindow(const SDL_WindowEvent& event) {
    Graphics::Redraw();
    PlayersWindow::Follow(event);
    switch (event.event) {
        case SDL_WINDOWEVENT_SIZE_CHANGED:
            Graphics::FollowWindow();
            break;
        case SDL_WINDOWEVENT_FOCUS_LOST:
            // A key released while another window has the focus isn't reported here and would stay
            // down.
            Input::LetGo();
            unfocused = true;
            AppFocus::changed(false);
            break;
        case SDL_WINDOWEVENT_FOCUS_GAINED:
            if (std::exchange(unfocused, false)) AppFocus::changed(true);
            break;
        case SDL_WINDOWEVENT_HIDDEN:
        case SDL_WINDOWEVENT_MINIMIZED:
        case SDL_WINDOWEVENT_SHOWN:
        case SDL_WINDOWEVENT_RESTORED: {
            bool now = event.event == SDL_WINDOWEVENT_HIDDEN || event.event == SDL_WINDOWEVENT_MINIMIZED;
            if (now == hidden) break;
            hidden = now;
            if (hidden) {
                hiddenSince = SDL_GetPerformanceCounter();
            } else {
                double seconds = static_cast<double>(SDL_GetPerformanceCounter() - hiddenSince) /
                                 static_cast<double>(SDL_GetPerformanceFrequency());
                // No frame ran while the window was hidden, so the real clock is moved on here.
                // The caller gets the same seconds through waited and can leave them out of its
                // next frame's length.
                World::PassRealTime(seconds);
                waited += seconds;
            }
            Audio::PauseAll(hidden);
            World::ReportPause(hidden);
            break;
        }
        default:
            break;
    }
}

static void Take(const SDL_Event& event) {
    switch (event.type) {
        case SDL_QUIT:
            World::Quit();
            break;
        case SDL_WINDOWEVENT:
            TakeWindow(event.window);
            break;
        case SDL_KEYDOWN:
        case SDL_KEYUP:
            TakeKey(event.key);
            break;
        case SDL_TEXTINPUT:
            Input::Type(event.text.text);
            break;
        case SDL_MOUSEMOTION:
            // SDL makes mouse events out of touches as well. The finger events below report these
            // already, so they would count twice.
            if (event.motion.which == SDL_TOUCH_MOUSEID) break;
            // The first one only says where the pointer rests, also where nobody has a mouse.
            if (event.motion.xrel != 0 || event.motion.yrel != 0) Input::SetMouse(true);
            Input::SetPointer(0, MousePixel(event.motion.x, event.motion.y),
                              (event.motion.state & SDL_BUTTON_LMASK) != 0, true);
            break;
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            if (event.button.which == SDL_TOUCH_MOUSEID || event.button.button != SDL_BUTTON_LEFT) break;
            Input::SetMouse(true);
            Input::SetPointer(0, MousePixel(event.button.x, event.button.y),
                              event.button.state == SDL_PRESSED, true);
            break;
        case SDL_MOUSEWHEEL:
            // Sideways scrolling shares the axis with the opposite sign, and all steps before a
            // frame add up.
            wheel += event.wheel.preciseY - event.wheel.preciseX;
            break;
        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
        case SDL_FINGERUP: {
            int finger = FingerOf(event.tfinger.fingerId);
            // A finger's position is a fraction of the window: 0.5 of a width of 1280 is pixel
            // 640.
            Input::SetPointer(finger,
                              Pixel(event.tfinger.x * static_cast<float>(Graphics::Width()),
                                    event.tfinger.y * static_cast<float>(Graphics::Height())),
                              event.type != SDL_FINGERUP);
            // The place becomes free only after the release was reported under its number.
            if (event.type == SDL_FINGERUP) fingers[static_cast<size_t>(finger)] = -1;
            break;
        }
        case SDL_CONTROLLERDEVICEADDED:
            // SDL reports a gamepad's buttons and sticks only once it is opened.
            if (SDL_GameController* pad = SDL_GameControllerOpen(event.cdevice.which))
                SDL_GameControllerSetSensorEnabled(pad, SDL_SENSOR_ACCEL, SDL_TRUE);
            break;
        case SDL_CONTROLLERDEVICEREMOVED:
            // Here the event holds an instance id, not the device index that the added event
            // holds, so the open gamepad is looked up by it.
            SDL_GameControllerClose(SDL_GameControllerFromInstanceID(event.cdevice.which));
            break;
        case SDL_CONTROLLERSENSORUPDATE:
            // A gamepad's tilt stands in for the phone's. It reports the force that holds it up.
            if (const float* force = event.csensor.data; event.csensor.sensor == SDL_SENSOR_ACCEL)
                Device::SetAcceleration(Vec3{force[0], force[1], force[2]} / -SDL_STANDARD_GRAVITY);
            break;
        case SDL_CONTROLLERBUTTONDOWN:
        case SDL_CONTROLLERBUTTONUP:
            TakeButton(event.cbutton);
            break;
        case SDL_CONTROLLERAXISMOTION:
            TakeStick(event.caxis);
            break;
        default:
            break;
    }
}

/// Where frames are slow, what follows such an event waits for the next one: a press is then seen where it
/// was made, and two quick presses are two.
static bool EndsFrame(const SDL_Event& event) {
    // A release ends the frame only when its press is new in this frame, too. Otherwise the frame
    // has nothing to lose by reading on.
    if (event.type == SDL_KEYUP) return Input::KeyPressed(SDL_GetKeyName(event.key.keysym.sym));
    if (event.type == SDL_FINGERDOWN || event.type == SDL_FINGERUP) return true;
    return (event.type == SDL_MOUSEBUTTONDOWN || event.type == SDL_MOUSEBUTTONUP) &&
           event.button.which != SDL_TOUCH_MOUSEID && event.button.button == SDL_BUTTON_LEFT;
}

static void ShowCursor() {
    static bool pointing = false;
    // SDL is called only when the pointer moves onto a button or off it, not at each motion.
    if (pointing == IsButtonAt(Input::Pointer())) return;
    pointing = !pointing;
    static SDL_Cursor* const hand = SDL_CreateSystemCursor(SDL_SYSTEM_CURSOR_HAND);
    SDL_SetCursor(pointing ? hand : SDL_GetDefaultCursor());
}

void Events::Open() {
    SDL_InitSubSystem(SDL_INIT_GAMECONTROLLER);
    SDL_StartTextInput();
}

double Events::Take() {
    SDL_Event event;
    wheel = 0;
    waited = 0;
    bool mouseMoved = false;
    while (SDL_PollEvent(&event)) {
        ::Take(event);
        mouseMoved |= event.type == SDL_MOUSEMOTION;
        if (EndsFrame(event)) break;
    }
    // One look after the loop is enough for all motions of this frame.
    if (mouseMoved) ShowCursor();
    // A request to end must break this wait, or a minimized game could not be closed. The events
    // taken here clear hidden and add to waited.
    while (hidden && !World::QuitAsked())
        if (SDL_WaitEvent(&event)) ::Take(event);
    if (wheel != 0) Input::SetAxis("Wheel", wheel);
    return waited;
}
