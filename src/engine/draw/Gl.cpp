/*
 * Makes the context when Ready is first asked, compiles shader programs for it and deletes GL
 * objects that are no longer needed. Ready has to return true before Link or DeleteDropped is
 * called, since both make GL calls at once. Drop only notes a name in a locked list, which
 * DeleteDropped later empties on the thread that has the context.
 */
#include "engine/draw/Gl.h"

#include <SDL.h>
#include <mutex>
#include <stdexcept>

#include "engine/Engine.h"
#include "engine/base/Log.h"

namespace engine::gl {
namespace {

// "tried" is kept apart from the context, so that a failure is not repeated and logged at each
// call of Ready.
struct Context {
    SDL_Window* window = nullptr;
    SDL_GLContext context = nullptr;
    bool tried = false;
};
Context only;

struct Dropped {
    std::mutex mutex;
    std::vector<std::pair<Kind, std::uint32_t>> names;
};

// Never destroyed: textures held by statics end later than everything else.
Dropped& TheDropped() {
    static auto* dropped = new Dropped;
    return *dropped;
}

void MakeContext(const Engine::Options& options) {
    // Set before anything can fail, so that the early return below counts as a try as well.
    only.tried = true;
    // SDL picks its video driver during the initialisation, so the hint has to come first.
    if (!options.window) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return;
    // SDL reads these attributes when it creates the window and the context, so they must be set
    // before both. The driver may give a later version that is compatible, which is why
    // DrawsOneByOne asks for the real one.
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    const auto flags =
        SDL_WINDOW_OPENGL | (options.window ? SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI : SDL_WINDOW_HIDDEN);
    // Without a window all is drawn into a texture, and the size of the surface is of no matter.
    const int width = options.window ? options.screenWidth : 16, height = options.window ? options.screenHeight : 16;
    only.window = SDL_CreateWindow("", SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height, flags);
    if (only.window) only.context = SDL_GL_CreateContext(only.window);
    if (only.context && options.window) SDL_GL_SetSwapInterval(1);
}

/// Whether the driver draws on the processor, one triangle after the other, and knows OpenGL ES 3.2.
bool DrawsOneByOne() {
    const std::string_view renderer = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    GLint major = 0, minor = 0;
    glGetIntegerv(GL_MAJOR_VERSION, &major);
    glGetIntegerv(GL_MINOR_VERSION, &minor);
    // Pairs compare the major number first: 3.2 and 4.0 pass, 3.1 does not.
    return renderer.starts_with("llvmpipe") && std::pair(major, minor) >= std::pair(3, 2);
}

GLuint Compile(GLenum kind, const std::string& source) {
    // The version has to be the first line of a shader, so the sources must not bring their own.
    // Fragment shaders have no default precision for floats, so one is added after it.
    const std::string version = DrawsOneByOne() ? "#version 320 es\n#define ONE_BY_ONE\n" : "#version 300 es\n";
    const std::string whole = version + "precision highp float;\nprecision highp int;\n" + source;
    const char* text = whole.c_str();
    const GLuint shader = glCreateShader(kind);
    glShaderSource(shader, 1, &text, nullptr);
    glCompileShader(shader);
    GLint fine = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &fine);
    if (fine) return shader;
    std::array<char, 1000> said{};
    glGetShaderInfoLog(shader, static_cast<GLsizei>(said.size()), nullptr, said.data());
    glDeleteShader(shader);
    throw std::runtime_error(fmt::format("shader: {}", said.data()));
}

} // namespace

bool Ready() {
    // Without an engine there are no options to read, so that is asked first. A refusal here does
    // not count as a try: a later engine that draws can still make the context.
    if (!Engine::Exists() || !Engine::Get().GetOptions().draw) return false;
    if (!only.tried) {
        MakeContext(Engine::Get().GetOptions());
        if (!only.context) log::Error("no OpenGL ES 3.0, so nothing is drawn: {}", SDL_GetError());
    }
    return only.context;
}

SDL_Window* TheWindow() { return only.window; }

void Drop(Kind kind, std::uint32_t name) {
    // GL uses 0 for no object.
    if (!name) return;
    auto& dropped = TheDropped();
    std::lock_guard lock(dropped.mutex);
    dropped.names.emplace_back(kind, name);
}

void DeleteDropped() {
    std::vector<std::pair<Kind, std::uint32_t>> names;
    {
        auto& dropped = TheDropped();
        std::lock_guard lock(dropped.mutex);
        // Taken out under the lock and deleted after it, so that other threads that call Drop
        // never wait for the driver.
        names.swap(dropped.names);
    }
    for (const auto& [kind, name] : names) {
        if (kind == Kind::Texture) glDeleteTextures(1, &name);
        if (kind == Kind::FrameBuffer) glDeleteFramebuffers(1, &name);
        if (kind == Kind::Buffer) glDeleteBuffers(1, &name);
    }
}

GLuint Link(const std::string& vertexSource, const std::string& fragmentSource) {
    const GLuint program = glCreateProgram();
    for (const GLuint shader : {Compile(GL_VERTEX_SHADER, vertexSource), Compile(GL_FRAGMENT_SHADER, fragmentSource)}) {
        glAttachShader(program, shader);
        // An attached shader is only marked by this; GL frees it together with the program.
        glDeleteShader(shader);
    }
    glLinkProgram(program);
    GLint fine = 0;
    glGetProgramiv(program, GL_LINK_STATUS, &fine);
    if (fine) return program;
    std::array<char, 1000> said{};
    glGetProgramInfoLog(program, static_cast<GLsizei>(said.size()), nullptr, said.data());
    throw std::runtime_error(fmt::format("shader: {}", said.data()));
}

} // namespace engine::gl
