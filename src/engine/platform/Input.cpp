/*
 * Gathers what fingers, mouse, keys and axes report into maps that outlast the frame, and answers
 * questions about them. The Set methods compare each report with the entry kept from before and so
 * find presses, releases and movement. EndFrame, hung on the world's End phase, wipes these marks
 * and leaves what is held, so a report must arrive before that phase to be seen in its frame.
 */
#include "engine/platform/Input.h"

#include "engine/core/World.h"

namespace engine {

namespace {

// `pressed` and `released` can both be true: a tap that comes and goes between two EndFrames
// leaves both marks. The entry stays after the finger is lifted, so Pointer still tells where it
// was last.
struct Finger {
    Vec2 at, moved;
    bool held = false, pressed = false, released = false;
};
struct Key {
    bool held = false, pressed = false;
};

std::map<int, Finger> fingers;
std::map<std::string, Key, std::less<>> keys;
std::map<std::string, float, std::less<>> axes;
std::string typed;
bool mouse = false;

/// Pixels that make 1 on the axes "Mouse X" and "Mouse Y".
constexpr float kPixelsPerUnit = 20;

// Exists for its initialiser, which registers EndFrame as the program starts.
[[maybe_unused]] const bool endsFrames = (World::OnPhase(World::Phase::End, 0, &Input::EndFrame), true);

const Finger* Find(int finger) {
    auto it = fingers.find(finger);
    return it == fingers.end() ? nullptr : &it->second;
}

float KeyAxis(std::string_view less, std::string_view more, std::string_view less2, std::string_view more2) {
    bool down = Input::KeyHeld(less) || Input::KeyHeld(less2),
         up = Input::KeyHeld(more) || Input::KeyHeld(more2);
    // Opposite keys cancel each other: 1 - 1 = 0.
    return static_cast<float>(up) - static_cast<float>(down);
}

}  // namespace

Vec2 Input::Pointer(int finger) {
    const Finger* f = Find(finger);
    return f ? f->at : Vec2{};
}
bool Input::PointerPressed(int finger) {
    const Finger* f = Find(finger);
    return f && f->pressed;
}
bool Input::PointerHeld(int finger) {
    const Finger* f = Find(finger);
    return f && f->held;
}
bool Input::PointerReleased(int finger) {
    const Finger* f = Find(finger);
    return f && f->released;
}
int Input::FingerCount() {
    int count = 0;
    for (auto& [id, f] : fingers) count += f.held || f.released;
    return count;
}

bool Input::IsMouse() { return mouse; }

bool Input::KeyPressed(std::string_view key) {
    auto it = keys.find(key);
    return it != keys.end() && it->second.pressed;
}
std::vector<std::string> Input::PressedKeys() {
    std::vector<std::string> pressed;
    for (auto& [name, key] : keys)
        if (key.pressed) pressed.push_back(name);
    return pressed;
}
void Input::UseUp(std::string_view key) {
    if (auto it = keys.find(key); it != keys.end()) it->second.pressed = false;
}
bool Input::KeyHeld(std::string_view key) {
    auto it = keys.find(key);
    return it != keys.end() && it->second.held;
}

float Input::Axis(std::string_view name) {
    // A reported value other than 0 wins over keys and finger movement; a stick at rest reports 0
    // and so leaves room for the keys.
    if (auto it = axes.find(name); it != axes.end() && it->second != 0) return it->second;
    if (name == "Horizontal") return KeyAxis("A", "D", "Left", "Right");
    if (name == "Vertical") return KeyAxis("S", "W", "Down", "Up");
    const Finger* f = Find(0);
    if (f && name == "Mouse X") return f->moved.x / kPixelsPerUnit;
    if (f && name == "Mouse Y") return f->moved.y / kPixelsPerUnit;
    return 0;
}

static bool hasMouse = false;
bool Input::HasMouse() { return hasMouse; }
void Input::SetMouse(bool there) { hasMouse = there; }

bool Input::AnyPressed() {
    for (auto& [id, f] : fingers)
        if (f.pressed) return true;
    for (auto& [name, k] : keys)
        if (k.pressed) return true;
    return false;
}

void Input::SetPointer(int finger, Vec2 pixel, bool held, bool isMouse) {
    if (finger == 0) mouse = isMouse;
    // Asked before the next line makes the entry, whose `at` of zero would otherwise count as a
    // jump from the corner.
    bool isNew = fingers.find(finger) == fingers.end();
    Finger& f = fingers[finger];
    // A finger that comes down elsewhere has not moved there.
    if (!isNew && f.held == held) f.moved = f.moved + (pixel - f.at);
    f.at = pixel;
    if (held && !f.held) f.pressed = true;
    if (!held && f.held) f.released = true;
    f.held = held;
}

void Input::SetKey(std::string_view name, bool held) {
    Key& key = keys[std::string(name)];
    // Repeated reports of a key that is still down make no second press.
    if (held && !key.held) key.pressed = true;
    key.held = held;
}

void Input::SetAxis(std::string_view name, float value) { axes[std::string(name)] = value; }

void Input::Type(std::string_view utf8) { typed += utf8; }
std::string Input::TakeTyped() { return std::exchange(typed, {}); }

void Input::EndFrame() {
    for (auto& [id, f] : fingers) {
        f.pressed = f.released = false;
        f.moved = {};
    }
    for (auto& [name, k] : keys) k.pressed = false;
    // Wheel notches belong to one frame; the other axes keep their last report until a new one
    // comes.
    axes.erase("Wheel");
    typed.clear();  // what no field took belongs to none
}

void Input::LetGo() {
    // SetPointer marks the release, which lasts until EndFrame. It changes an entry that exists
    // and adds none, so the loop is not disturbed.
    for (auto& [id, f] : fingers)
        if (f.held) SetPointer(id, f.at, false);
    for (auto& [name, k] : keys) k.held = false;
    axes.clear();
}

void Input::Clear() {
    fingers.clear();
    keys.clear();
    axes.clear();
    typed.clear();
}

}  // namespace engine
