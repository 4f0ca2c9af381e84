#include "engine/render/Gl.h"

#include <epoxy/gl.h>

#include <string>

#include "engine/core/Log.h"
#include "engine/core/Strings.h"

namespace engine::gl {

static uint32_t Shader(const char* name, GLenum kind, std::string_view source) {
    static const char version[] = "#version 330 core\n#line 1\n";
    const char* parts[] = {version, source.data()};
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
    GLuint f = Shader(name, GL_FRAGMENT_SHADER, fragment);
    GLuint program = 0;
    if (v && f) {
        program = glCreateProgram();
        glAttachShader(program, v);
        glAttachShader(program, f);
        GLuint location = 0;
        for (const std::string& attribute : Split(attributes, ' ')) {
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
    glDeleteShader(v);
    glDeleteShader(f);
    return program;
}

void Upload(uint32_t target, uint32_t buffer, const void* data, size_t bytes) {
    glBindBuffer(target, buffer);
    glBufferData(target, static_cast<GLsizeiptr>(bytes), data, GL_STREAM_DRAW);
}

void SizeSheet(uint32_t texture, int width, int height) {
    glBindTexture(GL_TEXTURE_2D, texture);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    // Asked for like this it has the order of colours that windows have, which Graphics::FillFrom lives on.
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, width, height, 0, GL_BGRA, GL_UNSIGNED_BYTE, nullptr);
}

bool NoErrors(const char* place) {
    bool clean = true;
    for (GLenum error; (error = glGetError()) != GL_NO_ERROR; clean = false) {
        char text[32];
        std::snprintf(text, sizeof text, "0x%04X", error);
        Log::Error(std::string("OpenGL error ") + text + " in " + place);
        if (error == GL_CONTEXT_LOST) break;
    }
    return clean;
}

}  // namespace engine::gl
