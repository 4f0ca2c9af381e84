// Diagnostics over the game. Each is a template of its own name, on a canvas above all panels.
#pragma once
#include "shell/base/Prelude.h"

namespace engine {
class Label;
class ScreenBox;
}  // namespace engine

/// Frames a second.
class DebugScreen : public Component {
public:
    inline static int64_t mLastFps = 0;
    Ref<Label> label;

    static int64_t TickToMilliSec(int64_t tick) { return tick / 10000; }
    static Color ColorOf(int64_t fps);
    void UpdateTick();
    void DrawFps();

private:
    void OnFrame() override;
    int64_t mFrameCount = 0;
    int64_t mLastFrameTime = 0;  ///< milliseconds; 0: no report yet
};

/// A box of lines that developers write.
class UIDebug : public Component {
public:
    inline static std::string debugContent;
    Ref<ScreenBox> backgroundRect, closeButton;
    Ref<Label> label;

    /// Adds a line and shows the box.
    static void Debug(const std::string& content);
    /// The lines are kept.
    void Close() { shown_ = false; }

private:
    void OnFrame() override;
    inline static bool shown_ = false;
};

class ShowMemory : public Component {
public:
    /// Bytes. The first three are the process's, the last two its heap's.
    struct Figures {
        uint64_t allocated = 0, reserved = 0, unusedReserved = 0, heap = 0, heapUsed = 0;
    };
    Ref<Label> statistics, system;

    static Figures Measure();
    static std::string GetMemoryInfo(const Figures& figures = Measure());

private:
    void OnFrame() override;
};

class ShowFPS1 : public Component {
public:
    float f_UpdateInterval = 0.7f, f_LastInterval = 0, f_Fps = 0;
    int i_Frames = 0;
};
