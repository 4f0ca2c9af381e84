// Pixels on the graphics card.
#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// Pixels in memory, rows from the top, 4 bytes each (red, green, blue, alpha).
struct Picture {
    int width = 0, height = 0;
    std::vector<uint8_t> pixels;
    bool Empty() const { return pixels.empty(); }
};
bool ReadPicture(const std::string& file, Picture& to);  ///< PNG
/// Its pixels stay unread. `opaque`: it has no alpha.
bool ReadPictureHead(const std::string& file, int& width, int& height, bool& opaque);
bool ReadPictureBytes(std::string_view bytes, Picture& to);
bool WritePicture(const std::string& file, const Picture& picture);

/// Without a display only the size is kept; pictures of a test come from the offscreen renderer.
struct Texture {
    std::string name;
    int width = 0, height = 0;
    mutable uint32_t handle = 0;  ///< the card's own number, 0 until it is first drawn; see Handle()
    bool smooth = true, repeat = false;
    /// Pictures that are drawn anew for each size in pixels, so that they are always sharp (icons). Screens
    /// use it in place of Pixels().
    std::function<Picture(int width, int height)> redraw;
    const uint32_t id = NextId();  ///< never given twice
    Texture() = default;
    Texture(const Texture&) = delete;
    ~Texture();
    static std::shared_ptr<Texture> Make(std::string name, Picture picture);
    /// `draw` waits until the pixels are needed: most pictures of a panel are hidden when it opens. `opaque`:
    /// it is known that no pixel lets anything through.
    static std::shared_ptr<Texture> Make(std::string name, int width, int height,
                                         std::function<Picture()> draw, bool opaque = false);
    /// Empty for what a camera draws, and for what is redrawn and was never
    /// uploaded.
    const Picture& Pixels() const;
    /// The card has them now: those that can be drawn again are not kept.
    void DropPixels() const;
    /// The card's number; uploads the pixels at first use. 0 without a display. (0, 0) is the lower left
    /// corner. `mayShrink`: it may be shown much smaller than it is, and needs a third more memory.
    uint32_t Handle(bool mayShrink = false) const;
    /// No pixel of it lets anything through. Found out once.
    bool IsOpaque() const;
    /// The display closes: all uploaded textures lose their numbers.
    static void ForgetHandles();
    /// Before each frame: of those that can be drawn again and aren't shown, the card keeps the last few, or
    /// one that fills the screen. A panel that opens again soon is there at once.
    static void DropOldest();

private:
    static uint32_t NextId();
    void Upload() const;
    void AddSmallerCopies() const;
    mutable Picture pixels_;
    mutable std::function<Picture()> draw_;
    mutable std::optional<bool> opaque_;
    mutable bool shrinks_ = false;  ///< the card has smaller copies
    mutable int shownAt_ = 0;       ///< the last frame that showed it
};

}  // namespace engine
