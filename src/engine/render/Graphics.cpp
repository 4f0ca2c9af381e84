#include "engine/render/Graphics.h"

#include <SDL.h>
#include <dlfcn.h>
#include <epoxy/gl.h>
#include <link.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>

#include "engine/core/Ceremony.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/platform/Device.h"
#include "engine/render/CanvasPainter.h"
#include "engine/render/Doubled.h"
#include "engine/render/Fingerprint.h"
#include "engine/render/Gl.h"
#include "engine/render/SceneRenderer.h"
#include "engine/ui/Screens.h"

namespace engine {

int Graphics::drawCalls_ = 0;

namespace {

struct State {
    Display kind = Display::None;
    int width = 1280, height = 720;
    int number = 0;
    bool driver = false;  ///< SDL's video part runs
    SDL_Window* window = nullptr;
    SDL_GLContext context = nullptr;
    GLuint frame = 0, color = 0;
    GLuint filler = 0, noCorners = 0;  ///< what FillFrom draws with
    int frameWidth = 0, frameHeight = 0;
    std::unique_ptr<CanvasPainter> painter;
    bool drawsAlways = true, skipNext = false, waited = false;
    uint64_t print = 0;  ///< of the frame before
    int alike = 0;       ///< frames in a row with that fingerprint
    int untilPrint = 0;  ///< frames that are drawn without asking
};

State& state() {
    static State* s = new State;  // outlives what statics still hold at exit
    return *s;
}
std::function<void()>& sceneDrawer() {
    static std::function<void()> draw;
    return draw;
}
std::function<void(Painter&)>& canvasDrawer() {
    static std::function<void(Painter&)> draw = PaintScreens;
    return draw;
}

// Everything is drawn here first: pictures can be taken at any time, and the size is free whatever the window
// is.
void MakeFrame(int width, int height) {
    State& s = state();
    if (!s.frame) {
        glGenFramebuffers(1, &s.frame);
        glGenTextures(1, &s.color);
    }
    if (width != s.frameWidth || height != s.frameHeight) {
        gl::SizeSheet(s.color, width, height);
        // A window has its size, but while the player pulls at it.
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_NEAREST);
        s.frameWidth = width;
        s.frameHeight = height;
    }
    gl::Use({.frame = s.frame});
    glFramebufferTexture2D(GL_DRAW_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, s.color, 0);
    s.width = width;
    s.height = height;
    s.print = s.alike = s.untilPrint = 0;
    gl::Clear(s.frame, {}, gl::Colors, Color::Black);
}

/// The graphics driver keeps memory to the end of the program. Unloaded with its context, it would lose that
/// memory and have to be loaded again for the next one.
void KeepDriverLoaded() {
    std::vector<std::string> libraries;
    dl_iterate_phdr(
        [](dl_phdr_info* library, size_t, void* names) {
            static_cast<std::vector<std::string>*>(names)->emplace_back(library->dlpi_name);
            return 0;
        },
        &libraries);
    for (auto& name : libraries)
        if (!name.empty()) dlopen(name.c_str(), RTLD_LAZY | RTLD_NOLOAD | RTLD_NODELETE);
}

void End() {
    State& s = state();
    if (s.driver) KeepDriverLoaded();
    s.painter.reset();
    Texture::ForgetHandles();
    if (s.context) SDL_GL_DeleteContext(s.context);
    if (s.window) SDL_DestroyWindow(s.window);
    if (s.driver) SDL_QuitSubSystem(SDL_INIT_VIDEO);
    s.context = nullptr;
    s.window = nullptr;
    s.driver = false;
    s.frame = s.color = s.filler = s.noCorners = 0;
    s.frameWidth = s.frameHeight = 0;
    s.kind = Display::None;
}

/// Whether the frame that was drawn last shows all there is. Where things move, that is seldom asked, since
/// asking costs a walk over everything.
bool StandsStill() {
    constexpr int kPause = 10;
    State& s = state();
    if (s.untilPrint > 0) {
        s.untilPrint--;
        return false;
    }
    Fingerprint print;
    if (!ScreensHideScene()) SceneRenderer::AddCameras(print);
    AddScreens(print);
    if (s.alike == 0 || print.Number() == s.print) {
        s.alike++;
    } else {
        s.alike = 0;
        s.untilPrint = kPause;
    }
    s.print = print.Number();
    return s.alike > 2;  // texts become sharp in their second frame at one scale
}

/// The frame's own call.
void DrawWhatChanged() {
    State& s = state();
    s.waited = false;
    if (s.kind == Display::None || std::exchange(s.skipNext, false) || Ceremony::IsHurried()) return;
    if (s.drawsAlways || !StandsStill()) Graphics::DrawFrame();
}

/// `driver`: SDL's own choice when it is null.
bool StartVideo(const char* driver) {
    if (driver) SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, driver, SDL_HINT_OVERRIDE);
    const bool started = SDL_InitSubSystem(SDL_INIT_VIDEO) == 0;
    if (driver) SDL_ResetHint(SDL_HINT_VIDEODRIVER);
    return started;
}

void AskForOpenGL() {
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
    SDL_GL_SetAttribute(SDL_GL_DOUBLEBUFFER, 1);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
}

/// Whether Wayland has several pixels a point, and lets the game draw them.
bool IsFineOnWayland() {
    if (!StartVideo("wayland")) return false;
    AskForOpenGL();
    constexpr int kPoints = 64;
    int pixels = 0;
    bool draws = false;
    if (SDL_Window* probe = SDL_CreateWindow(
            "", 0, 0, kPoints, kPoints, SDL_WINDOW_OPENGL | SDL_WINDOW_HIDDEN | SDL_WINDOW_ALLOW_HIGHDPI)) {
        SDL_GL_GetDrawableSize(probe, &pixels, nullptr);
        SDL_GLContext context = pixels > kPoints ? SDL_GL_CreateContext(probe) : nullptr;
        draws = context != nullptr;
        if (draws) SDL_GL_DeleteContext(context);
        SDL_DestroyWindow(probe);
    }
    return draws;
}

/// A Wayland desktop has a way for X11's windows too, which SDL prefers. But a screen with several pixels a
/// point stretches their pictures, so there the game takes Wayland itself.
bool StretchesX11() {
    if (std::getenv("SDL_VIDEODRIVER") || !std::getenv("DISPLAY") || !std::getenv("WAYLAND_DISPLAY"))
        return false;
    // SDL's Wayland part crashes on a desktop without a mouse and keyboard, so a process of its own asks.
    const pid_t child = ::fork();
    if (child == 0) ::_exit(IsFineOnWayland() ? EXIT_SUCCESS : EXIT_FAILURE);
    int result = 0;
    while (child > 0 && ::waitpid(child, &result, 0) < 0)
        if (errno != EINTR) return false;
    return child > 0 && WIFEXITED(result) && WEXITSTATUS(result) == EXIT_SUCCESS;
}

bool Fail(const char* what) {
    Log::Error(std::string(what) + ": " + SDL_GetError());
    End();
    return false;
}

}  // namespace

bool Graphics::Open(Display display, int width, int height, const std::string& title) {
    Close();
    State& s = state();
    s.width = std::clamp(width, 16, 8192);
    s.height = std::clamp(height, 16, 8192);
    if (display == Display::None) return true;
    static const bool hooked = (World::OnPhase(World::Phase::Draw, 0, DrawWhatChanged), true);
    static_cast<void>(hooked);
    if (display == Display::Offscreen && s.context) {
        s.kind = display;
        MakeFrame(s.width, s.height);
        return true;
    }
    End();

    const char* better = display == Display::Offscreen ? "offscreen" : StretchesX11() ? "wayland" : nullptr;
    if (!StartVideo(better)) return Fail("There is no display");
    s.driver = true;
    // Without a display SDL takes a driver that shows nothing.
    const std::string driver = SDL_GetCurrentVideoDriver();
    const char* chosen = std::getenv("SDL_VIDEODRIVER");
    const bool wanted = driver == "offscreen" && chosen && driver == chosen;
    if (display == Display::Window && !wanted &&
        (driver == "offscreen" || driver == "dummy" || driver == "evdev")) {
        SDL_SetError("neither X11 nor Wayland answers");
        return Fail("There is no display");
    }
    Device::KeepFreedMemory();
    s.kind = display;
    s.number++;
    AskForOpenGL();
    Uint32 flags = SDL_WINDOW_OPENGL;
    if (display == Display::Window) flags |= SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
    s.window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, s.width,
                                s.height, flags);
    if (!s.window) return Fail("Can't open a window");
    s.context = SDL_GL_CreateContext(s.window);
    if (!s.context) return Fail("Can't start OpenGL 3.3");
    gl::BeginCard();
    if (display == Display::Window) {
        SDL_SetWindowMinimumSize(s.window, 320, 180);
        SDL_GL_SetSwapInterval(1);
        SDL_GL_GetDrawableSize(s.window, &s.width, &s.height);
    }
    MakeFrame(s.width, s.height);
    s.painter = std::make_unique<CanvasPainter>();
    return gl::NoErrors("Graphics::Open");
}

void Graphics::Close() {
    // An offscreen context stays for the next time: making one takes long, and drivers leak a little with
    // each.
    if (Kind() == Display::Window) End();
    state().kind = Display::None;
    drawCalls_ = 0;
}

Display Graphics::Kind() { return state().kind; }
int Graphics::Width() { return state().width; }
int Graphics::Height() { return state().height; }

void Graphics::Resize(int width, int height) {
    State& s = state();
    width = std::clamp(width, 16, 8192);
    height = std::clamp(height, 16, 8192);
    if (s.kind != Display::None) MakeFrame(width, height);
    s.width = width;
    s.height = height;
}

void Graphics::FollowWindow() {
    State& s = state();
    int width = 0, height = 0;
    if (s.kind == Display::Window) SDL_GL_GetDrawableSize(s.window, &width, &height);
    if (width > 0 && height > 0 && (width != s.width || height != s.height)) MakeFrame(width, height);
}

float Graphics::PixelsPerPoint() {
    const State& s = state();
    int points = 0;
    if (s.kind == Display::Window) SDL_GetWindowSize(s.window, &points, nullptr);
    return points > 0 ? static_cast<float>(s.width) / static_cast<float>(points) : 1;
}

void Graphics::SetSceneDrawer(std::function<void()> draw) { sceneDrawer() = std::move(draw); }
void Graphics::SetCanvasDrawer(std::function<void(Painter&)> draw) { canvasDrawer() = std::move(draw); }

void Graphics::RestWhenStill(bool rest) { state().drawsAlways = !rest; }
void Graphics::Redraw() { state().alike = 0; }
void Graphics::SkipNextFrame() { state().skipNext = true; }
bool Graphics::WaitedForScreen() { return state().waited; }

void Graphics::Finish() {
    if (Kind() != Display::None) glFinish();
}

uint32_t Graphics::Frame() { return state().frame; }
uint32_t Graphics::Colors() { return state().color; }

void Graphics::FillFrom(uint32_t texture, uint32_t frame, gl::Area view) {
    State& s = state();
    if (!s.filler) {
        // Two plain triangles, since the driver has a quick way for an upright box.
        s.filler = gl::Program("fill", R"(
out vec2 part;
void main() {
    int corner = gl_VertexID;
    part = vec2(corner == 1 || corner == 2 || corner == 4, corner == 2 || corner > 3);
    gl_Position = vec4(part * 2.0 - 1.0, 0.0, 1.0);
})",
                               R"(
in vec2 part;
uniform sampler2D picture;
out vec4 result;
void main() { result = texture(picture, part); })",
                               "");
        glGenVertexArrays(1, &s.noCorners);
    }
    gl::Use({.frame = frame, .view = view, .program = s.filler, .corners = s.noCorners, .picture = texture});
    glDrawArrays(GL_TRIANGLES, 0, 6);
    CountDrawCall();
}

void Graphics::FillFrame(const Pixels& pixels) {
    glBindTexture(GL_TEXTURE_2D, state().color);
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, pixels.width, pixels.height, GL_BGRA, GL_UNSIGNED_BYTE,
                    pixels.all.data());
}

void Graphics::DrawFrame() {
    State& s = state();
    if (s.kind == Display::None) return;
    const auto begun = std::chrono::steady_clock::now();
    drawCalls_ = 0;
    Texture::DropOldest();
    const bool scene = sceneDrawer() && !ScreensHideScene();
    if (scene) {
        Guard("drawing the scene", sceneDrawer());
    } else {
        SceneRenderer::LetGoOfScene();
        gl::Clear(s.frame, {}, gl::Colors, Color::Black);
    }
    s.painter->Begin(s.width, s.height);
    if (canvasDrawer()) Guard("drawing the screens", [&] { canvasDrawer()(*s.painter); });
    s.painter->End();
    SceneRenderer::LetGoOfModels();
    gl::NoErrors("Graphics::DrawFrame");

    if (s.kind != Display::Window) return;
    int width = 0, height = 0;
    SDL_GL_GetDrawableSize(s.window, &width, &height);
    FillFrom(s.color, gl::kWindow, {0, 0, width, height});
    SDL_GL_SwapWindow(s.window);
    if (scene)
        SceneRenderer::FrameTook(
            std::chrono::duration<float>(std::chrono::steady_clock::now() - begun).count());
    s.waited = SDL_GL_GetSwapInterval() != 0 && !SceneRenderer::DrawsInSoftware();
    FollowWindow();  // the player has pulled at its corner: the next frame has the new size
}

Picture Graphics::TakePicture() {
    State& s = state();
    Picture picture;
    if (s.kind == Display::None) return picture;
    const size_t row = static_cast<size_t>(s.width) * 4;
    picture.width = s.width;
    picture.height = s.height;
    picture.pixels.resize(row * s.height);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, s.frame);
    glReadPixels(0, 0, s.width, s.height, GL_RGBA, GL_UNSIGNED_BYTE, picture.pixels.data());
    for (uint8_t *top = picture.pixels.data(), *bottom = top + row * (s.height - 1); top < bottom;
         top += row, bottom -= row)
        std::swap_ranges(top, top + row, bottom);
    for (size_t i = 3; i < picture.pixels.size(); i += 4) picture.pixels[i] = 255;
    return picture;
}

int Graphics::DisplayNumber() { return state().number; }
int Graphics::DrawCalls() { return drawCalls_; }

}  // namespace engine
