#include "engine/render/CanvasPainter.h"

#include <epoxy/gl.h>

#include <cstddef>

#include "engine/core/Log.h"
#include "engine/render/Gl.h"
#include "engine/render/Graphics.h"
#include "engine/render/Texture.h"

namespace engine {

static const char vertexShader[] = R"(
in vec2 place; in vec2 part; in vec4 color; in vec4 how;
uniform vec2 scale;
out vec2 uv; out vec4 tint; flat out vec4 mode;
void main() {
    gl_Position = vec4(place * scale - 1.0, 0.0, 1.0);
    uv = part; tint = color; mode = how;
})";

// Colours are multiplied by their alpha before blending, so that smoothed edges of sprites get no dark rim.
static const char fragmentShader[] = R"(
in vec2 uv; in vec4 tint; flat in vec4 mode;
uniform sampler2D picture;
out vec4 result;
void main() {
    vec4 c = texture(picture, uv);
    c.rgb *= c.a;
    c *= vec4(tint.rgb * tint.a, tint.a);
    if (mode.x > 0.0) c.rgb = vec3(dot(c.rgb, vec3(0.30, 0.59, 0.11)));
    result = c;
})";

CanvasPainter::CanvasPainter() {
    program_ = gl::Program("canvas", vertexShader, fragmentShader, "place part color how");
    scaleUniform_ = glGetUniformLocation(program_, "scale");
    glGenVertexArrays(1, &array_);
    glGenBuffers(1, &buffer_);
    glGenBuffers(1, &indexBuffer_);
    glBindVertexArray(array_);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer_);
    glBindBuffer(GL_ARRAY_BUFFER, buffer_);
    auto field = [](GLuint at, GLint count, GLenum kind, bool normalized, size_t offset) {
        glEnableVertexAttribArray(at);
        glVertexAttribPointer(at, count, kind, normalized, sizeof(Vertex), reinterpret_cast<void*>(offset));
    };
    field(0, 2, GL_FLOAT, false, offsetof(Vertex, x));
    field(1, 2, GL_FLOAT, false, offsetof(Vertex, u));
    field(2, 4, GL_UNSIGNED_BYTE, true, offsetof(Vertex, color));
    field(3, 4, GL_UNSIGNED_BYTE, false, offsetof(Vertex, effect));
    glBindVertexArray(0);

    const uint32_t pixel = 0xFFFFFFFF;
    glGenTextures(1, &white_);
    glBindTexture(GL_TEXTURE_2D, white_);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, 1, 1, 0, GL_RGBA, GL_UNSIGNED_BYTE, &pixel);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
}

CanvasPainter::~CanvasPainter() {
    glDeleteTextures(1, &white_);
    glDeleteBuffers(1, &buffer_);
    glDeleteBuffers(1, &indexBuffer_);
    glDeleteVertexArrays(1, &array_);
    glDeleteProgram(program_);
}

void CanvasPainter::Begin(int width, int height) {
    width_ = width;
    height_ = height;
    place_ = {};
    fade_ = 1;
    edges_.clear();
    clips_.clear();
    vertices_.clear();
    indices_.clear();
}

void CanvasPainter::End() { Flush(); }

void CanvasPainter::SetPlace(const Mat4& toScreen) { place_ = toScreen; }

Vec2 CanvasPainter::ToScreen(Vec2 p) const {
    const float* m = place_.m;
    const float w = m[3] * p.x + m[7] * p.y + m[15];
    return {(m[0] * p.x + m[4] * p.y + m[12]) / w, (m[1] * p.x + m[5] * p.y + m[13]) / w};
}

void CanvasPainter::PushClip(Rect box) {
    clips_.push_back(edges_.size());
    const Vec2 p[4] = {ToScreen({box.x, box.y}), ToScreen({box.x, box.Top()}), ToScreen({box.Right(), box.Top()}),
                       ToScreen({box.Right(), box.y})};
    float area = 0;  // its sign tells which way round the corners go: mirrored boxes clip as well
    for (int i = 0; i < 4; ++i) area += p[i].x * p[(i + 1) % 4].y - p[(i + 1) % 4].x * p[i].y;
    const float side = area < 0 ? 1.0f : -1.0f;
    for (int i = 0; i < 4; ++i) {
        const Vec2 a = p[i], b = p[(i + 1) % 4];
        Edge edge{(b.y - a.y) * side, (a.x - b.x) * side, 0};
        edge.c = edge.a * a.x + edge.b * a.y;
        if (area == 0) edge = {0, 0, 1};  // an empty box shows nothing
        edges_.push_back(edge);
    }
}

void CanvasPainter::PopClip() {
    if (clips_.empty()) return;
    edges_.resize(clips_.back());
    clips_.pop_back();
}

void CanvasPainter::Quad(const Corner (&corners)[4], const TexturePtr& texture, const std::string& effect) {
    const uint32_t handle = texture ? texture->Handle() : white_;
    if (!handle) return;
    if (handle != texture_) Flush();
    texture_ = handle;
    const uint8_t mode = effect == "grey" ? 1 : 0;
    Vertex out[4];
    for (int i = 0; i < 4; ++i) {
        const Vec2 place = ToScreen(corners[i].place);
        const Color c = corners[i].color;
        auto byte = [](float v) { return static_cast<uint8_t>(Clamp01(v) * 255 + 0.5f); };
        out[i] = {place.x, place.y, corners[i].part.x, corners[i].part.y,
                  {byte(c.r), byte(c.g), byte(c.b), byte(c.a * fade_)}, mode, 0, {}};
    }
    Add(out);
}

void CanvasPainter::Add(const Vertex (&corners)[4]) {
    if (!corners[0].color[3] && !corners[1].color[3] && !corners[2].color[3] && !corners[3].color[3]) return;
    clipped_.assign(corners, corners + 4);
    for (const Edge& edge : edges_) {
        auto distance = [&](const Vertex& v) { return edge.a * v.x + edge.b * v.y - edge.c; };
        bool cut = false;
        for (const Vertex& v : clipped_) cut |= distance(v) < 0;
        if (!cut) continue;
        other_.clear();
        for (size_t i = 0; i < clipped_.size(); ++i) {
            const Vertex &a = clipped_[i], &b = clipped_[(i + 1) % clipped_.size()];
            const float da = distance(a), db = distance(b);
            if (da >= 0) other_.push_back(a);
            if ((da >= 0) == (db >= 0)) continue;
            const float t = da / (da - db);
            Vertex v = a;
            v.x += (b.x - a.x) * t;
            v.y += (b.y - a.y) * t;
            v.u += (b.u - a.u) * t;
            v.v += (b.v - a.v) * t;
            for (int k = 0; k < 4; ++k)
                v.color[k] = static_cast<uint8_t>(static_cast<float>(a.color[k]) + (b.color[k] - a.color[k]) * t + 0.5f);
            other_.push_back(v);
        }
        clipped_.swap(other_);
        if (clipped_.size() < 3) return;
    }
    const uint32_t first = static_cast<uint32_t>(vertices_.size());
    vertices_.insert(vertices_.end(), clipped_.begin(), clipped_.end());
    for (uint32_t i = 2; i < clipped_.size(); ++i) {
        const uint32_t fan[] = {first, first + i - 1, first + i};
        indices_.insert(indices_.end(), fan, fan + 3);
    }
}

void CanvasPainter::Flush() {
    if (indices_.empty()) return;
    glBindVertexArray(array_);
    gl::Upload(GL_ARRAY_BUFFER, buffer_, vertices_.data(), vertices_.size() * sizeof(Vertex));
    gl::Upload(GL_ELEMENT_ARRAY_BUFFER, indexBuffer_, indices_.data(), indices_.size() * sizeof(uint32_t));
    glUseProgram(program_);
    glUniform2f(scaleUniform_, 2.0f / static_cast<float>(width_), 2.0f / static_cast<float>(height_));
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D, texture_);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glEnable(GL_BLEND);
    glBlendEquation(GL_FUNC_ADD);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(indices_.size()), GL_UNSIGNED_INT, nullptr);
    glBindVertexArray(0);
    Graphics::CountDrawCall();
    vertices_.clear();
    indices_.clear();
}

void CanvasPainter::Glyphs(const TextLayout&, Vec2, Color, const Label*) {}

}  // namespace engine
