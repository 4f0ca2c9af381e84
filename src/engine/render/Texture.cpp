/*
 * Keeps pictures in memory and brings them to the card when Handle first asks for them. Upload
 * enters the texture in a shared set of those with a handle; DropOldest, ForgetHandles and the
 * destructor take it out again. Pixels that `draw_` can make anew are dropped after the upload, so
 * such a texture can lose its handle and get it back at the next Handle call.
 */
#include "engine/render/Texture.h"

#include <epoxy/gl.h>

#include <unordered_set>

#include "engine/content/Assets.h"
#include "engine/core/Time.h"
#include "engine/render/Gl.h"
#include "engine/render/Graphics.h"

namespace engine {

// Never destroyed: textures held by statics end after everything else.
static std::unordered_set<const Texture*>& Uploaded() {
    static auto* all = new std::unordered_set<const Texture*>;
    return *all;
}

uint32_t Texture::NextId() {
    static uint32_t last = 0;
    return ++last;
}

Texture::~Texture() {
    // The set holds plain pointers, so `erase` has to be tried first whatever the display is.
    if (handle && (Uploaded().erase(this) || Graphics::Kind() != Display::None)) gl::DeleteTexture(handle);
}

std::shared_ptr<Texture> Texture::Make(std::string name, Picture picture) {
    auto texture = std::make_shared<Texture>();
    texture->name = std::move(name);
    texture->width = picture.width;
    texture->height = picture.height;
    texture->pixels_ = std::move(picture);
    return texture;
}

std::shared_ptr<Texture> Texture::Make(std::string name, int width, int height, std::function<Picture()> draw,
                                       bool opaque) {
    auto texture = Make(std::move(name), {width, height, {}});
    texture->draw_ = std::move(draw);
    if (opaque) texture->opaque_ = true;
    return texture;
}

const Picture& Texture::Pixels() const {
    if (!draw_ || !pixels_.Empty()) return pixels_;
    pixels_ = draw_();
    // Its file may have been replaced since it was first read.
    if (pixels_.width != width || pixels_.height != height) pixels_ = {};
    if (pixels_.Empty()) draw_ = {};
    return pixels_;
}

void Texture::DropPixels() const {
    if (!draw_) return;
    // Later, the question would have to draw the picture once more.
    IsOpaque();  // while they are at hand
    pixels_ = {};
}

void Texture::DropOldest() {
    constexpr int kMostBytes = 5 << 20, kSoon = 3;  // frames: a slow machine draws every other one
    std::vector<const Texture*> idle;
    for (const Texture* texture : Uploaded())
        if (texture->draw_ && texture->shownAt_ + kSoon < Time::Frame()) idle.push_back(texture);
    // Latest shown first. With pictures of 4, 2 and 1 MiB in this order the first stays, the
    // second would pass 5 MiB and goes, and the third still fits. They are collected in `idle`
    // because erasing while walking through the set would break the walk.
    std::ranges::sort(idle, std::greater(), &Texture::shownAt_);
    int kept = 0;
    for (const Texture* texture : idle) {
        const int bytes = texture->width * texture->height * 4;
        if (kept + bytes <= kMostBytes) {
            kept += bytes;
            continue;
        }
        gl::DeleteTexture(texture->handle);
        texture->handle = 0;
        Uploaded().erase(texture);
    }
}

uint32_t Texture::Handle(bool mayShrink) const {
    shownAt_ = Time::Frame();
    if (Graphics::Kind() == Display::None) return handle;
    if (!handle) Upload();
    if (handle && mayShrink && smooth && !shrinks_) AddSmallerCopies();
    return handle;
}

void Texture::Upload() const {
    if (Pixels().Empty() && redraw) pixels_ = redraw(width, height);
    if (pixels_.Empty()) return;
    const size_t row = static_cast<size_t>(width) * 4;
    glGenTextures(1, &handle);
    glBindTexture(GL_TEXTURE_2D, handle);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
    // The card counts rows from the bottom, a Picture from the top: with a height of 3, row 0 goes
    // to 2.
    for (int y = 0; y < height; ++y)
        glTexSubImage2D(GL_TEXTURE_2D, 0, 0, height - 1 - y, width, 1, GL_RGBA, GL_UNSIGNED_BYTE,
                        &pixels_.pixels[row * y]);
    const GLint filter = smooth ? GL_LINEAR : GL_NEAREST, wrap = repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, filter);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, filter);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
    // A new upload has one size only; Handle adds the smaller copies again when asked.
    shrinks_ = false;
    Uploaded().insert(this);
    DropPixels();
}

void Texture::AddSmallerCopies() const {
    glBindTexture(GL_TEXTURE_2D, handle);
    glGenerateMipmap(GL_TEXTURE_2D);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_LINEAR);
    shrinks_ = true;
}

bool Texture::IsOpaque() const {
    if (!opaque_) {
        // Without pixels the answer is false, and it is kept like any other.
        const std::vector<uint8_t>& bytes = Pixels().pixels;
        opaque_ = !bytes.empty();
        for (size_t i = 3; i < bytes.size() && *opaque_; i += 4) opaque_ = bytes[i] == 255;
    }
    return *opaque_;
}

// No delete call: the numbers ended with the display. The next Handle uploads again, from the kept
// pixels or from `draw_`.
void Texture::ForgetHandles() {
    for (const Texture* texture : Uploaded()) texture->handle = 0;
    Uploaded().clear();
}

const std::string& AssetKind<Texture>::Name(const Texture& t) { return t.name; }

}  // namespace engine
