// What is done to the whole picture once the scene is drawn.
#include <utility>

#include "engine/render/Doubled.h"
#include "engine/render/Gl.h"
#include "engine/render/Graphics.h"
#include "engine/render/SceneCard.h"

namespace engine::scene {

void BlurPart(int x, int y, int w, int h, float strength) {
    GLint drawn = 0;
    glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &drawn);
    glDisable(GL_SCISSOR_TEST);
    // Samples can only be put together at the same size; the second step makes it small.
    glBindFramebuffer(GL_READ_FRAMEBUFFER, static_cast<GLuint>(drawn));
    if (SceneSamples()) {
        card.whole.Bind(Graphics::Width(), Graphics::Height());
        glBlitFramebuffer(x, y, x + w, y + h, x, y, x + w, y + h, GL_COLOR_BUFFER_BIT, GL_NEAREST);
        glBindFramebuffer(GL_READ_FRAMEBUFFER, card.whole.frame);
    }
    card.small.Bind(std::max(w / 4, 1), std::max(h / 4, 1));
    glBlitFramebuffer(x, y, x + w, y + h, 0, 0, card.small.width, card.small.height, GL_COLOR_BUFFER_BIT,
                      GL_LINEAR);
    glBindFramebuffer(GL_FRAMEBUFFER, static_cast<GLuint>(drawn));
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glBindVertexArray(card.emptyArray);
    const GLuint program = ProgramFor(BlurProgram);
    glUseProgram(program);
    glUniform1f(glGetUniformLocation(program, "strength"), Clamp01(strength));
    glBindTexture(GL_TEXTURE_2D, card.small.texture);
    glDrawArrays(GL_TRIANGLES, 0, 3);
    Drawn();
}

/// Fills what is bound from a texture.
static void Fill(int program, GLuint texture) {
    glUseProgram(ProgramFor(program));
    glBindTexture(GL_TEXTURE_2D, texture);
    glDrawArrays(GL_TRIANGLES, 0, 3);
    Drawn();
}

static Pixels drawn, doubled;  // keep their memory from frame to frame

static bool IsDoubled() {
    return card.simple && SceneIsApart() && !SceneSamples() && SceneWidth() == Graphics::Width() / 2 &&
           SceneHeight() == Graphics::Height() / 2;
}

/// Where the processor draws, this takes half of what drawing the scene as a texture does.
static void LayDoubled() {
    const int w = SceneWidth(), h = SceneHeight();
    drawn.width = drawn.row = w;
    drawn.height = h;
    drawn.all.resize(static_cast<size_t>(w) * static_cast<size_t>(h));
    glBindFramebuffer(GL_READ_FRAMEBUFFER, card.scene.frame);
    glReadPixels(0, 0, w, h, GL_BGRA, GL_UNSIGNED_BYTE, drawn.all.data());
    MakeDouble(drawn, Graphics::Width(), Graphics::Height(), doubled);
    Graphics::FillFrame(doubled);
}

static void LayIntoPicture() {
    const int w = SceneWidth(), h = SceneHeight();
    const bool shrunk = h != Graphics::Height();
    GLuint from = card.scene.texture;
    if (shrunk && SceneSamples()) {  // samples can only be put together at the same size
        card.whole.Bind(w, h);
        glBindFramebuffer(GL_READ_FRAMEBUFFER, card.scene.frame);
        glBlitFramebuffer(0, 0, w, h, 0, 0, w, h, GL_COLOR_BUFFER_BIT, GL_NEAREST);
        from = card.whole.texture;
    }
    Graphics::BindFrame();
    if (shrunk) return Graphics::FillFrom(from);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, card.scene.frame);
    glBlitFramebuffer(0, 0, w, h, 0, 0, w, h, GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

/// Piece by piece, as most of a picture doesn't shine.
static void DrawHalo() {
    const int quads = (card.halo.width + 1) * (card.halo.height + 1);
    if (std::exchange(card.haloQuads, quads) != quads) {
        std::vector<GLuint> indices;
        for (GLuint first = 0; first < 4 * static_cast<GLuint>(quads); first += 4)
            indices.insert(indices.end(), {first, first + 1, first + 3, first, first + 3, first + 2});
        if (!card.haloIndices) glGenBuffers(1, &card.haloIndices);
        gl::Upload(GL_ELEMENT_ARRAY_BUFFER, card.haloIndices, indices.data(),
                   indices.size() * sizeof(GLuint));
    }
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, card.haloIndices);
    glUseProgram(ProgramFor(HaloProgram));
    glBindTexture(GL_TEXTURE_2D, card.halo.texture);
    glDrawElements(GL_TRIANGLES, quads * 6, GL_UNSIGNED_INT, nullptr);
    Drawn();
}

void FinishScene(bool soften, bool shine) {
    const int w = Graphics::Width(), h = Graphics::Height();
    if (IsDoubled()) {
        LayDoubled();
    } else {
        drawn = {};
        doubled = {};
        if (SceneIsApart()) LayIntoPicture();
    }
    glBindVertexArray(card.emptyArray);
    Graphics::BindFrame();
    if (soften) {
        card.whole.Bind(w, h);
        glBlitFramebuffer(0, 0, w, h, 0, 0, w, h, GL_COLOR_BUFFER_BIT, GL_NEAREST);
        Graphics::BindFrame();
        Fill(SoftenProgram, card.whole.texture);
    }
    if (shine && w >= 64 && h >= 64) {
        card.bright.Bind(w / 4, h / 4);
        glBlitFramebuffer(0, 0, w, h, 0, 0, w / 4, h / 4, GL_COLOR_BUFFER_BIT, GL_LINEAR);
        card.halo.Bind(w / 16, h / 16);
        glViewport(0, 0, w / 16, h / 16);
        Fill(BrightProgram, card.bright.texture);
        Graphics::BindFrame();
        glEnable(GL_BLEND);
        glBlendFunc(GL_ONE, GL_ONE);
        DrawHalo();
        glDisable(GL_BLEND);
    }
    glBindVertexArray(0);
}

}  // namespace engine::scene
