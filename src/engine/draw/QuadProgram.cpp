/*
 * Draws the batches of a Quads object with one shader program. Draw sets the blending and the
 * matrix, points the vertex array at the corners, makes the index buffer long enough, and then
 * makes one draw call for each batch that has quads, with the textures and styles of that batch.
 * The slots that Quads wrote into the corners count within their batch, so both must be bound anew
 * each time. The array sizes in the shaders have to agree with kTextures and kStyles.
 */
#include "engine/draw/QuadProgram.h"

#include "engine/draw/Gl.h"

namespace engine {
namespace {

// Quads::Style is copied into the uniform block byte for byte, so its members must keep the order
// and size of this struct: place is offset and tiling, modes is grey and additive. In choice.z,
// bit 0 means repeating, bit 1 grey, and 4 or more an outline. The tint is multiplied by its alpha
// here, as the blending in Draw expects.
const char* const kVertexShader = R"(
struct Style { vec4 color, over, place, modes; };
layout(std140) uniform Styles { Style styles[128]; };
uniform mat4 toClip;

layout(location = 0) in vec3 position;
layout(location = 1) in vec2 uv;
layout(location = 2) in vec4 color;
layout(location = 3) in uvec4 choice; // texture, style, mode
layout(location = 4) in vec4 area;
layout(location = 5) in vec2 reach;
layout(location = 6) in vec4 outline;

out vec2 at;
out vec4 tint;
flat out vec3 over;
flat out vec2 looks; // grey, additive
flat out uint picture;
flat out uint repeats;
flat out vec4 piece;
flat out vec2 ring;
flat out vec4 ringColor;
flat out int taps;

void main() {
    Style style = styles[choice.y];
    gl_Position = toClip * vec4(position, 1);
    tint = color * clamp(style.color, 0.0, 1.0);
    tint.rgb *= tint.a;
    over = style.over.rgb;
    looks = vec2(max(style.modes.x, float((choice.z >> 1u) & 1u)), style.modes.y);
    picture = choice.x;
    repeats = (choice.z & 1u) != 0u || style.place != vec4(0, 0, 1, 1) ? 1u : 0u;
    piece = area;
    // Shifts count in the size of the picture, wherever that lies in its texture.
    vec2 size = area.zw - area.xy;
    at = repeats == 1u ? (uv - area.xy) / size * style.place.zw + style.place.xy : uv;
    taps = choice.z >= 4u ? 24 : 0;
    ring = reach;
    ringColor = vec4(outline.rgb * outline.a, outline.a) * color.a;
}
)";

// The slopes dx and dy are taken before fract, whose jump at each seam would otherwise pick a far
// too small mipmap. For a piece from 0.25 to 0.75 and a tiling of 2, uv 0.6 becomes at = 0.35 /
// 0.5 * 2 = 1.4, and fract leads it back to 0.25 + 0.4 * 0.5 = 0.45. An additive look sets alpha
// to 0, so that the blending keeps all of the background and adds the colour.
const char* const kFragmentShader = R"(
uniform sampler2D textures[4];

in vec2 at;
in vec4 tint;
flat in vec3 over;
flat in vec2 looks;
flat in uint picture;
flat in uint repeats;
flat in vec4 piece;
flat in vec2 ring;
flat in vec4 ringColor;
flat in int taps;
out vec4 result;

vec4 Look(vec2 place, vec2 dx, vec2 dy) {
#ifdef ONE_BY_ONE
    // A processor would look into all four textures below, which takes three times as long.
    return textureGrad(textures[picture], place, dx, dy);
#else
    // A card draws several triangles at once, and they may differ in their texture.
    switch (picture) {
        case 0u: return textureGrad(textures[0], place, dx, dy);
        case 1u: return textureGrad(textures[1], place, dx, dy);
        case 2u: return textureGrad(textures[2], place, dx, dy);
        default: return textureGrad(textures[3], place, dx, dy);
    }
#endif
}

/// 1 in the own piece of the texture, 0 outside.
float Inside(vec2 place) {
    vec2 inside = step(piece.xy, place) * step(place, piece.zw);
    return inside.x * inside.y;
}

void main() {
    vec2 dx = dFdx(at), dy = dFdy(at), place = at;
    if (repeats == 1u) {
        vec2 size = piece.zw - piece.xy;
        place = piece.xy + fract(at) * size;
        dx *= size, dy *= size;
    }
    vec4 color = Look(place, dx, dy) * tint;
    if (taps > 0) color *= Inside(place);

    // The outline is the glyph seen from all around, below the glyph itself: from 16 sides, and from 8 half as far away
    // for strokes that are thinner than their outline.
    float cover = 0.0;
    for (int i = 0; i < taps; ++i) {
        bool near = i >= 16;
        float turn = float(i) * (near ? 0.7853982 : 0.3926991);
        vec2 beside = at + vec2(cos(turn), sin(turn)) * ring * (near ? 0.5 : 1.0);
        cover = max(cover, Look(beside, dx, dy).a * Inside(beside));
    }
    color += ringColor * cover * (1.0 - color.a);

    float grey = dot(color.rgb, vec3(0.299, 0.587, 0.114));
    color.rgb = mix(color.rgb, vec3(grey), looks.x) + over * color.a;
    result = vec4(color.rgb, color.a * (1.0 - looks.y));
    if (result == vec4(0)) discard; // so that it leaves no depth
}
)";

} // namespace

// The first call builds the program and its buffers, so a context must be current by then.
QuadProgram& QuadProgram::Get() {
    static QuadProgram program;
    return program;
}

QuadProgram::QuadProgram() : program_(gl::Link(kVertexShader, kFragmentShader)) {
    toClip_ = glGetUniformLocation(program_, "toClip");
    glUniformBlockBinding(program_, glGetUniformBlockIndex(program_, "Styles"), 0);
    // glUniform1iv writes to the program in use, so this has to come first. Sampler i then reads
    // from texture unit i for good.
    glUseProgram(program_);
    std::array<GLint, Quads::kTextures> units{};
    for (size_t i = 0; i < units.size(); ++i) units[i] = static_cast<GLint>(i);
    glUniform1iv(glGetUniformLocation(program_, "textures"), static_cast<GLsizei>(units.size()), units.data());
    glGenVertexArrays(1, &corners_);
    glGenBuffers(1, &indexes_);
    glGenBuffers(1, &styles_);
    glBindBuffer(GL_UNIFORM_BUFFER, styles_);
    // Takes the full size of the block at once, as the shader may not run with a smaller buffer.
    // UseStyles later overwrites only the front of it.
    glBufferData(GL_UNIFORM_BUFFER, sizeof(Quads::Style) * Quads::kStyles, nullptr, GL_DYNAMIC_DRAW);
}

void QuadProgram::Draw(const Quads& quads, const Matrix& toClip) {
    if (quads.Corners().empty()) return;
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    // What comes later lies on top, however far away it is. Depth is only noted, for the passes of cameras.
    glEnable(GL_DEPTH_TEST);
    // Without the depth test GL would write no depth at all, so the test is on but lets everything
    // pass.
    glDepthFunc(GL_ALWAYS);
    glUseProgram(program_);
    std::array<float, 16> matrix{};
    // GL wants the matrix column by column, while m holds three rows: the shift along x, m[0][3],
    // goes to matrix[12]. The fourth row is always 0, 0, 0, 1.
    for (size_t row = 0; row < 3; ++row)
        for (size_t column = 0; column < 4; ++column)
            matrix[column * 4 + row] = static_cast<float>(toClip.m[row][column]);
    matrix[15] = 1;
    glUniformMatrix4fv(toClip_, 1, GL_FALSE, matrix.data());
    ReadCorners(quads);
    GrowIndexes(quads.Corners().size() / 4);

    for (const auto& batch : quads.Batches()) {
        // A batch is opened before it is known whether any quad of the mesh can be seen, so it may
        // stay empty.
        if (batch.quadCount == 0) continue;
        for (size_t i = 0; i < batch.textures.size(); ++i) {
            // Asked before the unit is chosen, because an upload may make another unit the active
            // one.
            const GLuint texture = batch.textures[i]->Handle(); // may upload, through a unit of its own
            glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(i));
            glBindTexture(GL_TEXTURE_2D, texture);
        }
        UseStyles(batch.materials);
        glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(batch.quadCount * 6), GL_UNSIGNED_INT,
                       reinterpret_cast<const void*>(batch.firstQuad * 6 * sizeof(GLuint)));
    }
}

void QuadProgram::ReadCorners(const Quads& quads) {
    using Corner = Quads::Corner;
    // The vertex array also remembers the index buffer, so it must be bound before GrowIndexes
    // binds that one. The attributes are set for every Draw, since each Quads has a buffer of its
    // own.
    glBindVertexArray(corners_);
    glBindBuffer(GL_ARRAY_BUFFER, quads.Buffer());
    const auto read = [](GLuint location, GLint count, GLenum type, size_t offset) {
        glEnableVertexAttribArray(location);
        const void* start = reinterpret_cast<const void*>(offset);
        if (location == 3)
            glVertexAttribIPointer(location, count, type, sizeof(Corner), start);
        else
            glVertexAttribPointer(location, count, type, type != GL_FLOAT, sizeof(Corner), start);
    };
    read(0, 3, GL_FLOAT, offsetof(Corner, position));
    read(1, 2, GL_FLOAT, offsetof(Corner, uv));
    read(2, 4, GL_UNSIGNED_BYTE, offsetof(Corner, color));
    // Reads four bytes from texture on, so style and mode must follow it directly in Corner.
    read(3, 4, GL_UNSIGNED_BYTE, offsetof(Corner, texture));
    read(4, 4, GL_UNSIGNED_SHORT, offsetof(Corner, area));
    read(5, 2, GL_UNSIGNED_SHORT, offsetof(Corner, reach));
    read(6, 4, GL_UNSIGNED_BYTE, offsetof(Corner, outline));
}

void QuadProgram::GrowIndexes(size_t quadCount) {
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexes_);
    if (quadCount <= indexedQuads_) return;
    // At least doubles, so that a slowly growing scene doesn't rebuild the buffer in each frame:
    // after 100 quads, 101 make room for 200, but 500 for just 500.
    indexedQuads_ = std::max(quadCount, indexedQuads_ * 2);
    std::vector<GLuint> indexes;
    indexes.reserve(indexedQuads_ * 6);
    // Two triangles for each quad; the second quad gets 4, 5, 6, 6, 7, 4.
    for (GLuint first = 0; first < indexedQuads_ * 4; first += 4)
        for (const GLuint corner : {0u, 1u, 2u, 2u, 3u, 0u}) indexes.push_back(first + corner);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indexes.size() * sizeof(GLuint)), indexes.data(),
                 GL_STATIC_DRAW);
}

// Reads the materials at the time of drawing, so a change made after the quads were gathered still
// shows.
void QuadProgram::UseStyles(const std::vector<std::shared_ptr<const Material>>& materials) {
    std::vector<Quads::Style> styles;
    styles.reserve(materials.size());
    for (const auto& material : materials) styles.push_back(Quads::Style::Of(material.get()));
    // Also binds the buffer to the general target that glBufferSubData writes to, so it is needed
    // even before an upload.
    glBindBufferBase(GL_UNIFORM_BUFFER, 0, styles_);
    if (styles == usedStyles_) return;
    glBufferSubData(GL_UNIFORM_BUFFER, 0, static_cast<GLsizeiptr>(styles.size() * sizeof(Quads::Style)), styles.data());
    usedStyles_ = std::move(styles);
}

} // namespace engine
