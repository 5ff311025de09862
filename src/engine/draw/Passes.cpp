/*
 * Draws full-screen effects from one picture into another. Each effect is a piece of shader that
 * defines Change, which Step completes into a program and runs over every pixel of the target. The
 * public functions link their program at the first call that finds GL ready, and do nothing
 * without GL. BlurredCopy chains Copy and Blur over two pictures of its own.
 */
#include "engine/draw/Passes.h"

#include "engine/draw/Gl.h"

namespace engine::passes {
namespace {

/// A triangle that covers the whole target.
const char* const kCoveringTriangle = R"(
out vec2 at;
void main() {
    at = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0;
    gl_Position = vec4(at * 2.0 - 1.0, 0, 1);
}
)";

const char* const kCopy = R"(
vec4 Change(vec4 color) { return color; }
)";

const char* const kBlur = R"(
uniform vec4 offsets;
vec4 Change(vec4 color) {
    vec2 pixel = offsets.xy / vec2(textureSize(source, 0));
    vec4 sum = color * 0.2270270270;
    // Each sample lies between two pixels, and so counts for both.
    for (int side = -1; side <= 1; side += 2) {
        sum += texture(source, at + pixel * 1.3846153846 * float(side)) * 0.3162162162;
        sum += texture(source, at + pixel * 3.2307692308 * float(side)) * 0.0702702703;
    }
    return sum;
}
)";

// Colours come multiplied by their alpha, so the light is divided by it first and multiplied again
// at the end; 0.001 avoids a division by zero. Contrast turns around the middle grey: at 2, a
// light of 0.75 becomes 1. The moment shifts the pattern of the grain, so a new value gives new
// noise.
const char* const kOldFilm = R"(
uniform vec4 tint, look; // contrast, dark corners, grain, moment
vec4 Change(vec4 color) {
    float light = dot(color.rgb, vec3(0.299, 0.587, 0.114)) / max(color.a, 0.001);
    light = (light - 0.5) * look.x + 0.5;
    light += (fract(sin(dot(at + look.w, vec2(12.9898, 78.233))) * 43758.5453) - 0.5) * look.z;
    light *= 1.0 - look.y * smoothstep(0.3, 0.75, distance(at, vec2(0.5)));
    return vec4(clamp(light * tint.rgb, 0.0, 1.0) * color.a, color.a);
}
)";

// The share of the blurred picture grows with the distance from the focus. With the focus at 10
// and a far blur of 0.5, a depth of 11 mixes half and half, and from 12 on only the blurred
// picture shows.
const char* const kBlurByDepth = R"(
uniform sampler2D blurred;
uniform highp sampler2D depth;
uniform vec4 focus; // distance, blur before it, blur behind it
vec4 Change(vec4 color) {
    float behind = texture(depth, at).r - focus.x;
    float share = clamp(behind > 0.0 ? behind * focus.z : -behind * focus.y, 0.0, 1.0);
    return mix(color, texture(blurred, at), share);
}
)";

/// A program that looks at each pixel of a source. It lives as long as the context.
class Step {
public:
    explicit Step(const std::string& change)
        : program_(gl::Link(kCoveringTriangle, "in vec2 at;\nout vec4 result;\nuniform sampler2D source;\n" + change +
                                                   "void main() { result = Change(texture(source, at)); }\n")) {}

    struct Value {
        const char* name;
        Vec4 value;
    };
    struct Picture {
        const char* name;
        std::uint32_t handle;
    };
    // The place of a picture in the list is also its texture unit. The program has to be in use
    // before the uniforms are set, as they go to the current one.
    void Run(const std::vector<Picture>& pictures, const RenderTarget& target, const std::vector<Value>& values) const {
        glUseProgram(program_);
        for (size_t i = 0; i < pictures.size(); ++i) {
            glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(i));
            glBindTexture(GL_TEXTURE_2D, pictures[i].handle);
            glUniform1i(Find(pictures[i].name), static_cast<GLint>(i));
        }
        for (const auto& [name, value] : values) glUniform4f(Find(name), value.x, value.y, value.z, value.w);
        target.BeginDrawing();
        // The result replaces what the target held, alpha included, so blending has to be off.
        glDisable(GL_BLEND);
        glDisable(GL_DEPTH_TEST);
        glBindVertexArray(0);
        // The vertices come from their numbers alone: 0, 1 and 2 land on (-1, -1), (3, -1) and
        // (-1, 3). What sticks out is clipped, and "at" runs from 0 to 1 over the target.
        glDrawArrays(GL_TRIANGLES, 0, 3);
    }

private:
    // Gives -1 for a name that the program does not use, and GL ignores values set there.
    GLint Find(const char* name) const { return glGetUniformLocation(program_, name); }
    GLuint program_;
};

} // namespace

void Copy(const RenderTarget& source, RenderTarget& target) {
    if (!gl::Ready()) return;
    // Must stay below the check, since building the step already makes GL calls.
    static const Step step(kCopy);
    step.Run({{"source", source.Handle()}}, target, {});
}

void Blur(const RenderTarget& source, RenderTarget& target, Vec2 offsets) {
    if (!gl::Ready()) return;
    static const Step step(kBlur);
    step.Run({{"source", source.Handle()}}, target, {{"offsets", {offsets.x, offsets.y}}});
}

const RenderTarget& BlurredCopy::Make(const RenderTarget& source, int halvings, float step, int times) {
    // Keeps the shift in a valid range. Two halvings turn 1920 x 1080 into 480 x 270, and no side
    // falls below 1.
    halvings = std::clamp(halvings, 0, 16);
    const int width = std::max(1, source.Width() >> halvings), height = std::max(1, source.Height() >> halvings);
    // The pictures are kept from call to call and made anew only when the size changes. The
    // returned reference ends with them, or at Clear.
    if (!blurred_ || blurred_->Width() != width || blurred_->Height() != height) {
        blurred_.emplace(width, height);
        halfway_.emplace(width, height);
    }
    Copy(source, *blurred_);
    for (int i = 0; i < times; ++i) {
        // A pass cannot read the picture it draws into, so the vertical blur goes to the second
        // picture and the horizontal one back. The result is thus in blurred_ after any number of
        // rounds; with none it is just the smaller copy.
        Blur(*blurred_, *halfway_, {0, step});
        Blur(*halfway_, *blurred_, {step, 0});
    }
    return *blurred_;
}

void BlurredCopy::Clear() {
    blurred_.reset();
    halfway_.reset();
}

void OldFilm(const RenderTarget& source, RenderTarget& target, const Film& film) {
    if (!gl::Ready()) return;
    static const Step step(kOldFilm);
    step.Run({{"source", source.Handle()}}, target,
             {{"tint", {film.tint.r, film.tint.g, film.tint.b}},
              {"look", {film.contrast, film.darkCorners, film.grain, film.moment}}});
}

void BlurByDepth(const RenderTarget& source, const RenderTarget& blurred, RenderTarget& target, const Focus& focus) {
    if (!gl::Ready()) return;
    static const Step step(kBlurByDepth);
    // The depth comes from the sharp source, as the blurred copy is there for its colours only.
    step.Run({{"source", source.Handle()}, {"blurred", blurred.Handle()}, {"depth", source.DepthHandle()}}, target,
             {{"focus", {focus.distance, focus.nearBlur, focus.farBlur}}});
}

} // namespace engine::passes
