// Helpers over OpenGL that the engine's renderers share. Sources that draw include epoxy/gl.h themselves.
// All of this needs an open display (Graphics::Kind() is not None).
#pragma once
#include <cstddef>
#include <cstdint>
#include <string_view>

#include "engine/core/Math.h"

namespace engine::gl {

/// A part of a frame, in pixels from its lower left corner.
struct Area {
    int x = 0, y = 0, w = 0, h = 0;
    bool operator==(const Area&) const = default;
};
enum class Depth : uint8_t {
    Off,
    Nearest,  ///< hides what lies behind it
    Asked,    ///< is hidden, but hides nothing
    Behind    ///< is seen where something hides it
};
enum class Sides : uint8_t { Both, Front, Back };
enum class Mix : uint8_t { Replace, Over, Add };
/// Marks that stay in the frame until it is cleared.
enum class Marks : uint8_t {
    Off,
    Set,
    Once  ///< draws where there is none, and sets one
};

/// How a drawing reaches its frame: all that the card keeps between two drawings. Each names the whole of it,
/// so none hangs on the one before, and nobody puts anything back.
struct Drawing {
    // What is 0 isn't needed, and stays as it is.
    uint32_t frame = 0;
    Area view;  ///< where the picture lies in the frame
    uint32_t program = 0, corners = 0;
    uint32_t picture = 0, shadows = 0, pattern = 0, atlas = 0;  ///< textures, as the shaders call them
    // The rest holds for this drawing alone.
    Area cut;  ///< nothing changes outside of it. Empty: all may change
    Depth depth = Depth::Off;
    Sides sides = Sides::Both;
    Mix mix = Mix::Replace;
    Marks marks = Marks::Off;
    bool colors = true;  ///< off: only its marks are left
    bool sunk = false;   ///< a little behind its place
};
/// Makes the card draw like this, by changing what differs. Nothing else switches anything on or off.
void Use(const Drawing& drawing);
/// A new card, which draws like a fresh one.
void BeginCard();

/// The frame of the window itself.
constexpr uint32_t kWindow = 0xFFFFFFFF;

enum What : uint8_t { Colors = 1, Depths = 2 };  ///< marks lie in the depths
void Clear(uint32_t frame, Area cut, int what, Color color = Color::Clear);
/// Stretched, where the areas differ.
void Copy(uint32_t from, Area part, uint32_t to, Area place, int what = Colors);

/// Where a shader finds its textures. Whoever makes or fills one binds it to the workbench, where none is
/// drawn with.
enum Unit { PictureUnit, ShadowsUnit, PatternUnit, AtlasUnit, Workbench };
// The card gives their numbers anew.
void DeleteTexture(uint32_t texture);
void DeleteFrame(uint32_t frame);

/// A linked program from GLSL sources without their "#version" line (330 core is put in front). `attributes`
/// names the inputs of the vertex shader in the order of their locations, separated by blanks. 0, and a log
/// line with the compiler's words, when it fails.
uint32_t Program(const char* name, std::string_view vertex, std::string_view fragment,
                 std::string_view attributes);

/// Replaces a buffer's whole content without waiting for drawings that still use the old one.
void Upload(uint32_t buffer, const void* data, size_t bytes);

/// Binds the texture to the workbench and makes it an empty picture of this size, to draw into and to read
/// from.
void SizeSheet(uint32_t texture, int width, int height);

/// Logs pending OpenGL errors with the place; true when there was none.
bool NoErrors(const char* place);

}  // namespace engine::gl
