// Everything visible that is on. Sleeping objects are in none of these lists and cost nothing.
#pragma once
#include "engine/render/Camera.h"
#include "engine/render/Renderers.h"
#include "engine/render/SceneRenderer.h"

namespace engine {

struct SceneRenderer::Lists {
    std::vector<Renderer*> renderers;
    std::vector<Camera*> cameras;
    std::vector<Light*> lights;
    std::vector<Surroundings*> surroundings;
};

}  // namespace engine
