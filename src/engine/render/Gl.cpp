/*
 * Keeps in `now` a copy of the card's drawing state, so that Use() can compare a wanted Drawing
 * with it and call OpenGL just for what differs. Clear() and Copy() go through Use() too, and the
 * two Delete functions strike dead numbers from the copy. BeginCard() has to run once a new
 * context is current, before the first Use(), or the copy would describe the context before. The
 * helpers below build shader programs, fill buffers and textures, and log errors.
 */
#include "engine/render/Gl.h"

#include <epoxy/gl.h>

#include <string>
#include <utility>

#include "engine/core/Log.h"
#include "engine/core/Strings.h"

namespace engine::gl {

// ---- How something is drawn

static Drawing now;

void BeginCard() {
    now = {};
    // SizeSheet() binds to whichever unit is active, so the workbench stays active between calls
    // and the units that `now` tracks keep their textures.
    glActiveTexture(GL_TEXTURE0 + Workbench);
}

static void Turn(GLenum what, bool on) { on ? glEnable(what) : glDisable(what); }

static void SetDepth(Depth depth) {
    Turn(GL_DEPTH_TEST, depth != Depth::Off);
    glDepthFunc(depth == Depth::Behind ? GL_GREATER : GL_LEQUAL);
    // With the test off OpenGL writes no depths, so Off can leave the mask open. After Asked or
    // Behind has closed it, Clear() opens it again by asking for the default Off.
    glDepthMask(depth == Depth::Off || depth == Depth::Nearest);  // clearing goes by it, too
}

static void SetSides(Sides sides) {
    Turn(GL_CULL_FACE, sides != Sides::Both);
    // OpenGL wants the side to drop, `sides` names the one to keep: Back culls the front.
    glCullFace(sides == Sides::Back ? GL_FRONT : GL_BACK);
}

static void SetMix(Mix mix) {
    Turn(GL_BLEND, mix != Mix::Replace);
    // The source isn't multiplied by its alpha here, so colours must come premultiplied:
    // half-covering white is 0.5 in all four channels, and gives 0.5 over black.
    glBlendFunc(GL_ONE, mix == Mix::Add ? GL_ONE : GL_ONE_MINUS_SRC_ALPHA);
}

static void SetMarks(Marks marks) {
    Turn(GL_STENCIL_TEST, marks != Marks::Off);
    const bool once = marks == Marks::Once;
    // Once passes where the mark is 0 and raises it to 1, so a second shape over the same pixel
    // fails the test. Set passes everywhere and writes the 1. A pixel that fails the depth test
    // leaves no mark.
    glStencilFunc(once ? GL_EQUAL : GL_ALWAYS, once ? 0 : 1, 0xFF);
    glStencilOp(GL_KEEP, GL_KEEP, once ? GL_INCR : GL_REPLACE);
}

static void UseTexture(Unit unit, GLenum kind, uint32_t& bound, uint32_t wanted) {
    if (wanted == 0 || std::exchange(bound, wanted) == wanted) return;
    glActiveTexture(GL_TEXTURE0 + unit);
    glBindTexture(kind, wanted);
    glActiveTexture(GL_TEXTURE0 + Workbench);
}

void Use(const Drawing& next) {
    const auto needs = [](uint32_t& bound, uint32_t wanted) {
        // The test for 0 comes first, so that an unneeded entry doesn't overwrite what `now` knows
        // to be bound.
        return wanted != 0 && std::exchange(bound, wanted) != wanted;
    };
    // OpenGL calls the window 0, which here means "not needed". So `now` holds kWindow, and it
    // becomes 0 just for the call.
    if (needs(now.frame, next.frame))
        glBindFramebuffer(GL_DRAW_FRAMEBUFFER, next.frame == kWindow ? 0 : next.frame);
    if (const Area& v = next.view; v.w > 0 && std::exchange(now.view, v) != v) glViewport(v.x, v.y, v.w, v.h);
    if (needs(now.program, next.program)) glUseProgram(next.program);
    if (needs(now.corners, next.corners)) glBindVertexArray(next.corners);
    UseTexture(PictureUnit, GL_TEXTURE_2D, now.picture, next.picture);
    UseTexture(ShadowsUnit, GL_TEXTURE_2D, now.shadows, next.shadows);
    UseTexture(PatternUnit, GL_TEXTURE_2D, now.pattern, next.pattern);
    UseTexture(AtlasUnit, GL_TEXTURE_2D_ARRAY, now.atlas, next.atlas);

    if (const Area& c = next.cut; std::exchange(now.cut, c) != c) {
        Turn(GL_SCISSOR_TEST, c.w > 0);
        glScissor(c.x, c.y, c.w, c.h);
    }
    if (std::exchange(now.depth, next.depth) != next.depth) SetDepth(next.depth);
    if (std::exchange(now.sides, next.sides) != next.sides) SetSides(next.sides);
    if (std::exchange(now.mix, next.mix) != next.mix) SetMix(next.mix);
    if (std::exchange(now.marks, next.marks) != next.marks) SetMarks(next.marks);
    if (const bool on = next.colors; std::exchange(now.colors, on) != on) glColorMask(on, on, on, on);
    if (std::exchange(now.sunk, next.sunk) != next.sunk) {
        Turn(GL_POLYGON_OFFSET_FILL, next.sunk);
        // Pushes depths away by 1.5 times the surface's slope plus 2 of the smallest depth steps,
        // so steep faces sink further.
        glPolygonOffset(1.5f, 2);
    }
}

static GLbitfield Bits(int what) {
    return (what & Colors ? GL_COLOR_BUFFER_BIT : 0u) |
           (what & Depths ? GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT : 0u);
}

void Clear(uint32_t frame, Area cut, int what, Color color) {
    // glClear obeys the scissor and the masks for colour and depth. The defaults of this Drawing
    // open both masks, whatever was drawn before.
    Use({.frame = frame, .cut = cut});
    glClearColor(color.r, color.g, color.b, color.a);
    glClear(Bits(what));
}

void Copy(uint32_t from, Area part, uint32_t to, Area place, int what) {
    // The empty cut matters, since a scissor would clip the copy as well.
    Use({.frame = to});
    glBindFramebuffer(GL_READ_FRAMEBUFFER, from);
    const bool stretches = part.w != place.w || part.h != place.h;
    // OpenGL filters linearly for colours alone, so copying Depths needs areas of equal size.
    glBlitFramebuffer(part.x, part.y, part.x + part.w, part.y + part.h, place.x, place.y, place.x + place.w,
                      place.y + place.h, Bits(what), stretches ? GL_LINEAR : GL_NEAREST);
}

void DeleteTexture(uint32_t texture) {
    glDeleteTextures(1, &texture);
    // OpenGL may give the number to a new texture. If it were still noted here, Use() would take
    // the new one for bound and skip it.
    for (uint32_t* bound : {&now.picture, &now.shadows, &now.pattern, &now.atlas})
        if (*bound == texture) *bound = 0;
}

void DeleteFrame(uint32_t frame) {
    glDeleteFramebuffers(1, &frame);
    if (now.frame == frame) now.frame = 0;
}

// ---- Helpers

static uint32_t Shader(const char* name, GLenum kind, std::string_view source) {
    // The #line makes the compiler's messages count from the first line of `source`.
    static const char version[] = "#version 330 core\n#line 1\n";
    const char* parts[] = {version, source.data()};
    // Lengths are passed because a string_view need not end in a zero; the -1 leaves out the one
    // of `version`.
    const GLint lengths[] = {sizeof version - 1, static_cast<GLint>(source.size())};
    GLuint shader = glCreateShader(kind);
    glShaderSource(shader, 2, parts, lengths);
    glCompileShader(shader);
    GLint done = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &done);
    if (done) return shader;
    char words[2048] = "";
    glGetShaderInfoLog(shader, sizeof words, nullptr, words);
    Log::Error(std::string(kind == GL_VERTEX_SHADER ? "Vertex" : "Fragment") + " shader \"" + name +
               "\" doesn't compile: " + std::string(Trim(words)));
    glDeleteShader(shader);
    return 0;
}

uint32_t Program(const char* name, std::string_view vertex, std::string_view fragment,
                 std::string_view attributes) {
    GLuint v = Shader(name, GL_VERTEX_SHADER, vertex);
    // Compiled even if the vertex shader failed, so one run logs the errors of both.
    GLuint f = Shader(name, GL_FRAGMENT_SHADER, fragment);
    GLuint program = 0;
    if (v && f) {
        program = glCreateProgram();
        glAttachShader(program, v);
        glAttachShader(program, f);
        GLuint location = 0;
        for (const std::string& attribute : Split(attributes, ' ')) {
            // Locations count up from 0 and take effect at linking, so this must precede
            // glLinkProgram. An empty piece uses up no number.
            if (!attribute.empty()) glBindAttribLocation(program, location++, attribute.c_str());
        }
        glLinkProgram(program);
        glDetachShader(program, v);  // or the driver keeps all that it made of their texts
        glDetachShader(program, f);
        GLint done = 0;
        glGetProgramiv(program, GL_LINK_STATUS, &done);
        if (!done) {
            char words[2048] = "";
            glGetProgramInfoLog(program, sizeof words, nullptr, words);
            Log::Error(std::string("Shaders \"") + name + "\" don't link: " + std::string(Trim(words)));
            glDeleteProgram(program);
            program = 0;
        }
    }
    // A shader that failed is 0 here, which glDeleteShader ignores.
    glDeleteShader(v);
    glDeleteShader(f);
    return program;
}

void Upload(uint32_t buffer, const void* data, size_t bytes) {
    glBindBuffer(GL_COPY_WRITE_BUFFER, buffer);  // where it changes no array's indices
    glBufferData(GL_COPY_WRITE_BUFFER, static_cast<GLsizeiptr>(bytes), data, GL_STREAM_DRAW);
}

void SizeSheet(uint32_t texture, int width, int height) {
    glBindTexture(GL_TEXTURE_2D, texture);
    // OpenGL's default filter expects smaller levels of the picture, and without them the texture
    // would be incomplete: only level 0 is made here.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    // Asked for like this it has the order of colours that windows have, which Graphics::FillFrom lives on.
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, width, height, 0, GL_BGRA, GL_UNSIGNED_BYTE, nullptr);
}

bool NoErrors(const char* place) {
    bool clean = true;
    // Each glGetError hands out one pending error, hence the loop. It may stem from any call since
    // the last check, so `place` tells where it was noticed, not where it arose.
    for (GLenum error; (error = glGetError()) != GL_NO_ERROR; clean = false) {
        char text[32];
        std::snprintf(text, sizeof text, "0x%04X", error);
        Log::Error(std::string("OpenGL error ") + text + " in " + place);
        if (error == GL_CONTEXT_LOST) break;
    }
    return clean;
}

}  // namespace engine::gl
