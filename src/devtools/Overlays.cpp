/*
 * Draws the frame rate, the developers' lines and the memory figures over the game. These three
 * overlays set their texts and boxes anew in OnFrame, and Place turns pixels into the canvas's
 * units each time, so the boxes follow a change of screen size. The lines and their shown_ switch
 * are static: Debug can be called without an overlay at hand, and the next frame of one shows the
 * text.
 */
#include "devtools/Overlays.h"

#include <malloc.h>
#include <unistd.h>

#include <fstream>

#include "engine/platform/Device.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScreenBox.h"

FIELDS(DebugScreen, Component) { FIELD(label); }
FIELDS(UIDebug, Component) {
    FIELD(backgroundRect);
    FIELD(closeButton);
    FIELD(label);
    OPERATION(Close);
}
FIELDS(ShowMemory, Component) {
    FIELD(statistics);
    FIELD(system);
}
FIELDS(ShowFPS1, Component) { FIELD(f_UpdateInterval); }

/// In pixels from the screen's upper left corner, on which the box hangs.
static void Place(const Component& overlay, Ref<ScreenBox> box, Vec2 corner, Vec2 size) {
    const float pixels = overlay.Owner().Get<Canvas>()->PixelsPerUnit();
    // The corner counts downwards and the position upwards, hence the minus. At 2 pixels a unit,
    // corner {50, 32} becomes {25, -16} and size {64, 24} becomes {32, 12}.
    box->SetAnchoredPosition(Vec2{corner.x, -corner.y} / pixels);
    box->SetSize(size / pixels);
}

// ---- Frame rate

void DebugScreen::OnFrame() {
    UpdateTick();
    DrawFps();
}

void DebugScreen::UpdateTick() {
    constexpr int kReportMilliseconds = 1000;
    mFrameCount++;
    const int64_t now = TickToMilliSec(Time::LocalDate().ticks);
    // The first call only starts the clock, so the rate stays at 0 until a full second has gone
    // by.
    if (mLastFrameTime == 0) mLastFrameTime = now;
    if (now - mLastFrameTime < kReportMilliseconds) return;
    // Divides by the time that really passed, which may be more than a second: 45 frames in 1500
    // ms make 30.
    mLastFps = ToInt(static_cast<float>(mFrameCount) /
                     (static_cast<float>(now - mLastFrameTime) / kReportMilliseconds));
    mFrameCount = 0;
    mLastFrameTime = now;
}

Color DebugScreen::ColorOf(int64_t fps) {
    // Green above 50, red below 41, yellow from 41 to 50.
    return fps > 50 ? Color{0, 1, 0, 1} : fps < 41 ? Color{1, 0, 0, 1} : Color{1, 1, 0, 1};
}

void DebugScreen::DrawFps() {
    label->color = ColorOf(mLastFps);
    label->SetText("fps: " + NumberText(mLastFps));
    Place(*this, label->Owner().Get<ScreenBox>(), {50, 32}, {64, 24});
}

// ---- Lines

void UIDebug::Debug(const std::string& content) {
    debugContent += "\n" + content;
    shown_ = true;
}

void UIDebug::OnFrame() {
    backgroundRect->Owner().SetOn(shown_);
    closeButton->Owner().SetOn(shown_);
    if (!shown_) return;
    const Vec2 screen = Device::ScreenSize();
    // Each line is stored with a line break in front, so the text starts with an empty line that
    // counts too: one call of Debug makes two lines and a box a tenth of the screen high.
    const auto lines = static_cast<float>(std::ranges::count(debugContent, '\n') + 1);
    label->SetText(debugContent);
    Place(*this, backgroundRect, {0, 0.1f * screen.y}, {0.3f * screen.x, lines * 0.05f * screen.y});
    Place(*this, closeButton, {0, 0}, screen * 0.1f);
}

// ---- Memory

ShowMemory::Figures ShowMemory::Measure() {
    uint64_t mapped = 0, resident = 0;
    // The first two numbers of statm are the process's total and resident size, counted in pages.
    // Both stay 0 if the file cannot be read.
    std::ifstream("/proc/self/statm") >> mapped >> resident;
    const auto page = static_cast<uint64_t>(sysconf(_SC_PAGESIZE));
    const auto heap = mallinfo2();
    // Blocks that malloc maps singly, hblkhd, are not part of arena or uordblks, so they are added
    // to the heap's size and to its used part alike.
    return {resident * page, mapped * page, (mapped - resident) * page, heap.arena + heap.hblkhd,
            heap.uordblks + heap.hblkhd};
}

std::string ShowMemory::GetMemoryInfo(const Figures& figures) {
    constexpr float m_KBSize = 1048576;  // a megabyte
    auto mb = [](uint64_t bytes) { return NumberText(static_cast<float>(bytes) / m_KBSize) + "MB"; };
    return "chhh:TotalAllocatedMemory：" + mb(figures.allocated) + "， TotalReservedMemory：" +
           mb(figures.reserved) + "，TotalUnusedReservedMemory:" + mb(figures.unusedReserved) +
           ",  MonoHeapSize:" + mb(figures.heap) + ", MonoUsedSize:" + mb(figures.heapUsed);
}

void ShowMemory::OnFrame() {
    statistics->SetText(GetMemoryInfo());
    system->SetText(NumberText(Device::MemoryMegabytes()));
    Place(*this, statistics->Owner().Get<ScreenBox>(), {40, 40}, {400, 400});
    Place(*this, system->Owner().Get<ScreenBox>(), {400, 400}, {600, 600});
}
