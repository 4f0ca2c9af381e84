// What machine the game runs on. Every fact can be set, by options and by tests.
#pragma once
#include <functional>
#include <string>

#include "engine/core/Math.h"

namespace engine {

enum class DeviceKind { Phone, Editor, IPhone, Other };  ///< Phone: an Android phone

class Device {
public:
    static DeviceKind Kind();
    static void SetKind(DeviceKind kind);
    static bool IsPhone() { return Kind() == DeviceKind::Phone; }
    static bool IsMobile() { return Kind() == DeviceKind::Phone || Kind() == DeviceKind::IPhone; }
    static bool IsEditor() { return Kind() == DeviceKind::Editor; }
    static int MemoryMegabytes();
    static void SetMemoryMegabytes(int mb);
    static Vec2 ScreenSize();       ///< pixels
    static std::string Language();  ///< "Chinese", "English", ...
    static bool HasNetwork();
    static void SetNetwork(bool on);
    static std::string UniqueId();  ///< made once, kept in the data folder
    static std::string Name();
    static std::string AppVersion();
    static Vec3 Acceleration();  ///< in multiples of gravity; lying still: 0 -1 0
    static void SetAcceleration(Vec3 g);
    /// Small pieces of freed memory stay with the program: a driver that draws with the processor takes and
    /// frees some megabytes with each frame, and to fetch them anew can cost as much as the whole picture.
    static void KeepFreedMemory();
    static void KeepScreenOn(bool on);
    static void SetScreenKeeper(std::function<void(bool)> keeper);  ///< the window does it
    /// In the browser, once the program has allowed it.
    static void OpenAddress(const std::string& url);
    static void AllowBrowser(bool allow);
};

}  // namespace engine
