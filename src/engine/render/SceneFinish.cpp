// What is done to the whole picture once the scene is drawn.
#include <utility>

#include "engine/render/Doubled.h"
#include "engine/render/Graphics.h"
#include "engine/render/SceneCard.h"

namespace engine::scene {

// Brings the finished scene into the picture's own frame and works on it there. FinishScene first
// lays a scene drawn apart over the picture, doubled by the processor or scaled by the card, then
// softens it and adds the halo; each step reads what the one before left in the frame, so their
// order counts. BlurPart stands apart from this: it runs for a camera while the scene is still
// being drawn. The sheets in the shared card are scratch space, sized before each use, and
// card.whole serves several steps, so nothing in it outlasts the next.
static gl::Area Whole(int width, int height) { return {0, 0, width, height}; }
static gl::Area Picture() { return Whole(Graphics::Width(), Graphics::Height()); }

// Draws a quarter-size copy of the part back over itself. Pass::Draw also calls this with strength
// 0 while the program isn't made yet, just to have it made.
void BlurPart(GLuint scene, gl::Area part, float strength) {
    GLuint from = scene;
    // Samples can only be put together at the same size; the second step makes it small.
    if (SceneSamples()) {
        card.whole.Size(Graphics::Width(), Graphics::Height());
        gl::Copy(scene, part, card.whole.frame, part);
        from = card.whole.frame;
    }
    // A part 3 pixels wide would give 3 / 4 = 0, hence at least 1.
    card.small.Size(std::max(part.w / 4, 1), std::max(part.h / 4, 1));
    gl::Copy(from, part, card.small.frame, Whole(card.small.width, card.small.height));
    const GLuint program = ProgramFor(BlurProgram);
    gl::Use({.frame = scene,
             .view = part,
             .program = program,
             .corners = card.emptyArray,
             .picture = card.small.texture,
             .mix = gl::Mix::Over});
    // glUniform1f sets a value of the program in use, so this must follow gl::Use.
    glUniform1f(glGetUniformLocation(program, "strength"), Clamp01(strength));
    DrawWhole();
}

/// Fills an area from a texture.
static void Fill(GLuint frame, gl::Area area, int program, GLuint texture) {
    gl::Use({.frame = frame,
             .view = area,
             .program = ProgramFor(program),
             .corners = card.emptyArray,
             .picture = texture});
    DrawWhole();
}

static Pixels drawn, doubled;  // keep their memory from frame to frame

// Half is rounded down: a picture 1281 wide needs a scene 640 wide. glReadPixels can't read a
// frame with samples.
static bool IsDoubled() {
    return card.simple && SceneIsApart() && !SceneSamples() && SceneWidth() == Graphics::Width() / 2 &&
           SceneHeight() == Graphics::Height() / 2;
}

/// Where the processor draws, this takes half of what drawing the scene as a texture does.
static void LayDoubled() {
    const int w = SceneWidth(), h = SceneHeight();
    drawn.width = w;
    drawn.height = h;
    drawn.all.resize(static_cast<size_t>(w) * static_cast<size_t>(h));
    glBindFramebuffer(GL_READ_FRAMEBUFFER, card.scene.frame);
    glReadPixels(0, 0, w, h, GL_BGRA, GL_UNSIGNED_BYTE, drawn.all.data());
    MakeDouble(drawn, Graphics::Width(), Graphics::Height(), doubled);
    Graphics::FillFrame(doubled);
}

static void LayIntoPicture() {
    const gl::Area scene = Whole(SceneWidth(), SceneHeight());
    if (scene == Picture()) return gl::Copy(card.scene.frame, scene, Graphics::Frame(), scene);
    GLuint from = card.scene.texture;
    if (SceneSamples()) {  // samples can only be put together at the same size
        card.whole.Size(scene.w, scene.h);
        gl::Copy(card.scene.frame, scene, card.whole.frame, scene);
        from = card.whole.texture;
    }
    Graphics::FillFrom(from, Graphics::Frame(), Picture());
}

/// Piece by piece, as most of a picture doesn't shine.
static void DrawHalo() {
    const int quads = (card.halo.width + 1) * (card.halo.height + 1);
    // The indices depend only on the number of quads, so they are made anew only when the halo's
    // size changes. A halo of 120 by 67 has 121 * 68 = 8228 quads.
    if (std::exchange(card.haloQuads, quads) != quads) {
        std::vector<GLuint> indices;
        for (GLuint first = 0; first < 4 * static_cast<GLuint>(quads); first += 4)
            indices.insert(indices.end(), {first, first + 1, first + 3, first, first + 3, first + 2});
        if (!card.haloIndices) glGenBuffers(1, &card.haloIndices);
        gl::Upload(card.haloIndices, indices.data(), indices.size() * sizeof(GLuint));
    }
    gl::Use({.frame = Graphics::Frame(),
             .view = Picture(),
             .program = ProgramFor(HaloProgram),
             .corners = card.emptyArray,
             .picture = card.halo.texture,
             .mix = gl::Mix::Add});
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, card.haloIndices);
    glDrawElements(GL_TRIANGLES, quads * 6, GL_UNSIGNED_INT, nullptr);
    Drawn();
}

void FinishScene(bool soften, bool shine) {
    const gl::Area all = Picture();
    if (IsDoubled()) {
        LayDoubled();
    } else {
        drawn = {};
        doubled = {};
        if (SceneIsApart()) LayIntoPicture();
    }
    if (soften) {
        card.whole.Size(all.w, all.h);
        // A texture can't be read while its own frame is drawn into, so softening reads from a
        // copy.
        gl::Copy(Graphics::Frame(), all, card.whole.frame, all);
        Fill(Graphics::Frame(), all, SoftenProgram, card.whole.texture);
    }
    // From 64 pixels on, a sixteenth is at least 4, so neither sheet gets a side of 0.
    if (shine && all.w >= 64 && all.h >= 64) {
        const gl::Area quarter = Whole(all.w / 4, all.h / 4), sixteenth = Whole(all.w / 16, all.h / 16);
        card.bright.Size(quarter.w, quarter.h);
        gl::Copy(Graphics::Frame(), all, card.bright.frame, quarter);
        card.halo.Size(sixteenth.w, sixteenth.h);
        Fill(card.halo.frame, sixteenth, BrightProgram, card.bright.texture);
        DrawHalo();
    }
}

}  // namespace engine::scene
