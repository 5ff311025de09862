#pragma once
#include <GLES3/gl3.h>
#include <cstdint>
#include <string>

struct SDL_Window;

/// The one OpenGL context of the program, for the sources of this module. It lives until the program ends, so that
/// textures outlive an engine.
namespace engine::gl {

/// Whether there may be GL calls; makes the context at the first time. False when the engine runs without drawing or
/// there is no context to be had, which is logged once.
bool Ready();
/// Returns the window, or null before the context was made.
SDL_Window* TheWindow();

enum class Kind { Texture, FrameBuffer, Buffer };
/// Marks an object to be deleted. Callable from any thread and without a context.
void Drop(Kind kind, std::uint32_t name);
/// Deletes what was marked.
void DeleteDropped();

/// The texture unit for uploads, which no drawing uses.
inline constexpr GLenum kUploadUnit = GL_TEXTURE15;

/// A program of two sources that both follow the line "#version". ONE_BY_ONE is defined for them when there is no
/// graphics card: then all pixels that are drawn at the same time belong to one triangle. Throws std::runtime_error
/// with what the compiler said.
GLuint Link(const std::string& vertexSource, const std::string& fragmentSource);

} // namespace engine::gl
