// Helpers over OpenGL that the engine's renderers share. Sources that draw include epoxy/gl.h themselves.
// All of this needs an open display (Graphics::Kind() is not None).
#pragma once
#include <cstddef>
#include <cstdint>
#include <string_view>

namespace engine::gl {

/// A linked program from GLSL sources without their "#version" line (330 core is put in front). `attributes`
/// names the inputs of the vertex shader in the order of their locations, separated by blanks. 0, and a log
/// line with the compiler's words, when it fails.
uint32_t Program(const char* name, std::string_view vertex, std::string_view fragment,
                 std::string_view attributes);

/// Replaces a buffer's whole content without waiting for drawings that still use the old one.
void Upload(uint32_t target, uint32_t buffer, const void* data, size_t bytes);

/// Binds the texture and makes it an empty picture of this size, to draw into and to read from.
void SizeSheet(uint32_t texture, int width, int height);

/// Logs pending OpenGL errors with the place; true when there was none.
bool NoErrors(const char* place);

}  // namespace engine::gl
