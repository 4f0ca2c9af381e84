// Draws the scene as its cameras see it.
#pragma once
#include <vector>

#include "engine/core/Math.h"
#include "engine/core/Ref.h"

namespace engine {

class Camera;
class Fingerprint;
class Light;
class Renderer;
class Surroundings;

enum class SceneQuality {
    Low,     ///< half as many pixels each way, no shadows of the sun, hardly an outline
    Middle,  ///< all pixels, no shadows of the sun
    High     ///< shadows, and smooth edges where a graphics card draws
};

class SceneRenderer {
public:
    /// All cameras that are on, in their order, into the frame of Graphics, which calls this.
    static void DrawCameras();
    /// Shapes and effects that stand on a canvas, over what is drawn there already. `clip` is in pixels.
    static void DrawOnScreen(const std::vector<Renderer*>& renderers, const Mat4& toPixels, Rect clip,
                             float fade);
    /// Add what DrawCameras and DrawOnScreen would draw.
    static void AddCameras(Fingerprint& print);
    static void AddOnScreen(Fingerprint& print, const std::vector<Renderer*>& renderers,
                            const Mat4& toPixels);
    /// Of the last call of DrawCameras.
    static int DrawCalls();

    static void SetQuality(SceneQuality quality);
    /// There is no graphics card: the processor draws.
    static bool DrawsInSoftware();

    /// Samples a pixel that smooth the edges: 4 where a graphics card draws, 0 (fast) where the processor has
    /// to. Pictures that may take their time ask for 4 themselves. -1 is that choice again.
    static void SetEdgeSamples(int samples);
    /// How long the last frame took to draw in a window: the scene is drawn smaller while frames take too
    /// long (see Pace.h). Pictures and tests never call it, and are always whole.
    static void FrameTook(float seconds);

    /// While screens hide the scene: lets go of the frames that only it is drawn into. Those that are needed
    /// come back as it is next drawn.
    static void LetGoOfScene();
    /// After each frame: the same for models on screens, unless the frame showed some.
    static void LetGoOfModels();
    /// Between two places: lets go of the scene's frames and of the card's shapes. Those that are needed come
    /// back at once. Shaders stay: some twenty serve all places, and making one stops a fight.
    static void UnloadUnused();

    /// How many renderers are on.
    static int RendererCount();
    /// Cameras that are on, by `order`, then by the time they were shown.
    static std::vector<Camera*> Cameras();

private:
    friend class Camera;
    friend class Light;
    friend class Renderer;
    friend class Surroundings;
    struct Lists;
    struct Pass;
    static Lists& All();
    static Pass& OnePass();
};

}  // namespace engine
