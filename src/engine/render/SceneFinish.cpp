// What is done to the whole picture once the scene is drawn.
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
static void Fill(int program, GLuint texture, int corners = 3) {
    glUseProgram(ProgramFor(program));
    glBindTexture(GL_TEXTURE_2D, texture);
    glDrawArrays(GL_TRIANGLES, 0, corners);
    Drawn();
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
    if (shrunk) return Fill(WidenProgram, from);  // takes a quarter less than a copy that widens
    glBindFramebuffer(GL_READ_FRAMEBUFFER, card.scene.frame);
    glBlitFramebuffer(0, 0, w, h, 0, 0, w, h, GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

void FinishScene(bool soften, bool shine) {
    const int w = Graphics::Width(), h = Graphics::Height();
    glBindVertexArray(card.emptyArray);
    if (SceneIsApart()) LayIntoPicture();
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
        // Piece by piece, as most of a picture doesn't shine.
        constexpr int kPieces = 32 * 18;
        Fill(HaloProgram, card.halo.texture, kPieces * 6);
        glDisable(GL_BLEND);
    }
    glBindVertexArray(0);
}

}  // namespace engine::scene
