/*
 * Packs meshes into quads for the graphics card and groups them into batches, each with no more
 * textures and materials than one draw call can use. After Begin has emptied the lists, each Draw
 * finds its slots, moves the vertices into the target space, drops quads that can't be seen, cuts
 * the others at the clip and appends them. Quads stay in the order of the calls, since later ones
 * lie on top. Buffer uploads once after Begin, so it is to be asked for when the last Draw is
 * done.
 */
#include "engine/draw/Quads.h"

#include "engine/draw/Gl.h"
#include "engine/draw/Sprite.h"

namespace engine {
namespace {

using Corner = Quads::Corner;

/// 0..1 as a share of 65535; what is no number counts as 0.
std::uint16_t ToShare(float part) {
    // The limit comes before the cast, as a float too large for the type has no defined result.
    // Adding 0.5 rounds: 0.5 becomes 32768.
    return part > 0 ? static_cast<std::uint16_t>(std::min(part, 1.f) * 65535 + 0.5f) : std::uint16_t{};
}

/// The texture coordinates that a mesh uses.
Rect UsedArea(std::span<const Vertex> vertices) {
    // Starts the wrong way round, so that the vertices pull both ends into place. For a mesh
    // wholly beyond 1, min stays 1, but max still tells InTexture that it leaves the texture.
    Rect area{{1, 1}, {0, 0}};
    for (const Vertex& vertex : vertices) {
        area.min = {std::min(area.min.x, vertex.uv0.x), std::min(area.min.y, vertex.uv0.y)};
        area.max = {std::max(area.max.x, vertex.uv0.x), std::max(area.max.y, vertex.uv0.y)};
    }
    return area;
}

bool InTexture(const Rect& area) {
    // Without this margin, a 1.00005 from rounding would make the whole mesh count as repeating.
    constexpr float kRounding = 1e-4f;
    return area.min.x >= -kRounding && area.min.y >= -kRounding && area.max.x <= 1 + kRounding &&
           area.max.y <= 1 + kRounding;
}

/// How far a length in the units of the mesh reaches in the texture, across and up.
Vec2 InUv(const Vertex* quad, float length) {
    // Measures the two sides that meet in the first corner, so a turned glyph works too. If a side
    // of 20 units covers 0.1 of the texture, a length of 2 reaches 0.01. A side without length is
    // skipped, as it can't be divided by.
    Vec2 reach;
    for (const Vertex* end : {quad + 1, quad + 3}) {
        const float side = (end->position - quad->position).XY().Length();
        if (side == 0) continue;
        reach.x = std::max(reach.x, std::abs(end->uv0.x - quad->uv0.x) / side * length);
        reach.y = std::max(reach.y, std::abs(end->uv0.y - quad->uv0.y) / side * length);
    }
    return reach;
}

// The first vertex carries the outline for the whole quad: uv3.y is its width, uv1 and uv2 are the
// corners of the glyph's area, the normal is the colour and uv3.x the alpha. All four corners get
// the same values, because the shader reads them flat.
void AddOutline(const Vertex* quad, std::array<Corner, 4>& packed) {
    const Vertex& first = *quad;
    const Vec2 reach = InUv(quad, first.uv3.y);
    for (Corner& corner : packed) {
        // A letter at the edge of its texture has its outline beyond that, but nothing repeats there.
        corner.mode = static_cast<std::uint8_t>((corner.mode & ~Quads::kRepeats) | Quads::kOutlined);
        corner.area = {ToShare(first.uv1.x), ToShare(first.uv1.y), ToShare(first.uv2.x), ToShare(first.uv2.y)};
        corner.reach = {ToShare(reach.x), ToShare(reach.y)};
        corner.outline = ToBytes({first.normal.x, first.normal.y, first.normal.z, first.uv3.x});
    }
}

bool CanBeSeen(const std::array<Corner, 4>& quad) {
    // The cross product of the diagonals is twice the area as seen; it is 0 for a quad that is
    // seen from its edge or has collapsed. Depth plays no part.
    const Vec3 a = quad[2].position - quad[0].position, b = quad[3].position - quad[1].position;
    const bool hasSize = a.x * b.y != a.y * b.x;
    return hasSize && std::ranges::any_of(quad, [](const Corner& corner) { return corner.color[3] != 0; });
}

} // namespace

Quads::Style Quads::Style::Of(const Material* material) {
    if (!material) return {};
    const auto& values = material->Get();
    return {.color = values.color * values.tint,
            .over = values.over,
            .offset = values.offset,
            .tiling = values.tiling,
            .grey = values.grey ? 1.f : 0.f,
            .additive = values.additive ? 1.f : 0.f};
}

Quads::~Quads() { gl::Drop(gl::Kind::Buffer, buffer_); }

void Quads::Begin(const Matrix& fromWorld, std::optional<Projection> seen) {
    // The buffer itself stays and is filled again. Alpha, grey and clip in around_ go back to
    // their defaults, so nothing carries over from the last round.
    fromWorld_ = fromWorld;
    seen_ = seen;
    around_ = {};
    corners_.clear();
    batches_.clear();
    uploaded_ = false;
}

void Quads::Draw(const Mesh& mesh, const Matrix& toWorld, const std::shared_ptr<const Texture>& texture,
                 const std::shared_ptr<const Material>& material, Color tint) {
    const auto vertices = mesh.Vertices();
    if (vertices.empty()) return;
    // Comes before any corner is added, since a new batch notes the present number of quads as its
    // start. Without a texture, that of the white sprite lets the plain colours show.
    const auto [textureSlot, styleSlot] = FindSlots(texture ? texture : Sprite::White()->GetTexture(), material);
    const Matrix toHere = fromWorld_ * toWorld;
    tint.a *= around_.alpha;

    Corner common;
    common.texture = textureSlot;
    common.style = styleSlot;
    if (around_.grey) common.mode |= kGrey;
    // What leaves the texture repeats all of it. What a material shifts repeats itself, not its neighbours in the
    // texture.
    const Rect used = UsedArea(vertices);
    if (!InTexture(used))
        common.mode |= kRepeats;
    else if (material)
        common.area = {ToShare(used.min.x), ToShare(used.min.y), ToShare(used.max.x), ToShare(used.max.y)};

    corners_.reserve(corners_.size() + vertices.size());
    // Vertices that don't make up a full four are left out: 10 give two quads.
    for (size_t i = 0; i + 4 <= vertices.size(); i += 4) {
        std::array<Corner, 4> quad;
        for (size_t k = 0; k < 4; ++k) {
            const Vertex& vertex = vertices[i + k];
            quad[k] = common;
            quad[k].position = toHere.Point(vertex.position);
            quad[k].uv = {vertex.uv0.x, vertex.uv0.y};
            quad[k].color = ToBytes(vertex.color.Clamped() * tint);
        }
        if (vertices[i].uv3.y > 0) AddOutline(&vertices[i], quad);
        if (CanBeSeen(quad)) AddCut(quad);
    }
}

Matrix Quads::ToPixels(const Matrix& toWorld) const {
    if (!seen_ || seen_->pixels.Size() == Vec2()) return toWorld;
    // Halves are rounded up and to the right. The 0.01 more makes up for earlier rounding.
    const auto whole = [](float pixel) { return std::floor(pixel + 0.51f); };
    // Moves the thing by a fraction of a pixel so that its origin meets a whole one: 10.3 goes to
    // 10, and 10.5 to 11. The z of the pixel is kept, so the depth stays as it was.
    const Vec3 place = toWorld.Shift(), pixel = seen_->ToScreen(place);
    const Vec3 step = seen_->ToWorld({whole(pixel.x), whole(pixel.y), pixel.z}) - place;
    // The step stands on the left, so it shifts in the world and is neither turned nor scaled by
    // the thing.
    return Matrix::Of(step.x, step.y, step.z, {}, {1, 1, 1}) * toWorld;
}

Quads::Slots Quads::FindSlots(const std::shared_ptr<const Texture>& texture,
                              const std::shared_ptr<const Material>& material) {
    const auto slotIn = [](auto& list, const auto& wanted) {
        const auto found = std::ranges::find(list, wanted);
        // Taken before push_back, which makes the iterators invalid. For a new entry it is the old
        // size of the list, which is just where the entry lands.
        const auto slot = static_cast<std::uint8_t>(found - list.begin());
        if (found == list.end()) list.push_back(wanted);
        return slot;
    };
    if (batches_.empty()) batches_.emplace_back();
    const auto fits = [](const auto& list, const auto& wanted, size_t most) {
        return list.size() < most || std::ranges::find(list, wanted) != list.end();
    };
    // Only the last batch is looked at: a quad put into an earlier one would be drawn below those
    // that came before it. Texture and material must both fit, or a new batch starts with empty
    // lists.
    if (!fits(batches_.back().textures, texture, kTextures) || !fits(batches_.back().materials, material, kStyles))
        batches_.emplace_back().firstQuad = corners_.size() / 4;
    return {slotIn(batches_.back().textures, texture), slotIn(batches_.back().materials, material)};
}

void Quads::AddCut(const std::array<Corner, 4>& quad) {
    if (!around_.clip) return Append(quad);
    const auto verdict = around_.clip->Test({quad[0].position, quad[1].position, quad[2].position, quad[3].position});
    if (verdict == Clip::Verdict::Inside) return Append(quad);
    if (verdict == Clip::Verdict::Outside) return;

    shape_.clear();
    for (const Corner& corner : quad) shape_.push_back({corner.position, corner.uv, ToColor(corner.color)});
    // Changes shape_ in place, and the number of corners may change with it. If fewer than three
    // are left, the loop below appends nothing.
    around_.clip->Cut(shape_);
    // Five corners give the quads 0, 1, 2, 3 and 0, 3, 4, 4, of which the second is a triangle
    // with its last corner doubled.
    const auto pack = [&](const Clip::Corner& cut) {
        // Slots, mode, area and outline are equal in all four corners, so any one can serve as the
        // pattern for the cut ones.
        Corner corner = quad[0];
        corner.position = cut.position;
        corner.uv = cut.uv;
        corner.color = ToBytes(cut.color);
        return corner;
    };
    // A fan of quads around the first corner; the last one may be a triangle.
    for (size_t i = 1; i + 1 < shape_.size(); i += 2)
        Append(
            {pack(shape_[0]), pack(shape_[i]), pack(shape_[i + 1]), pack(shape_[std::min(i + 2, shape_.size() - 1)])});
}

// Raises the count of the last batch together with the corners, so that firstQuad and quadCount
// always mark one unbroken run. FindSlots must have made a batch before.
void Quads::Append(const std::array<Corner, 4>& quad) {
    corners_.insert(corners_.end(), quad.begin(), quad.end());
    ++batches_.back().quadCount;
}

std::uint32_t Quads::Buffer() const {
    // Made on the first request, so quads can be gathered without any GL call.
    if (!buffer_) glGenBuffers(1, &buffer_);
    // Sets the mark and asks for its old value in one step; further calls until the next Begin
    // return the same buffer without an upload.
    if (std::exchange(uploaded_, true)) return buffer_;
    glBindBuffer(GL_ARRAY_BUFFER, buffer_);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(corners_.size() * sizeof(Corner)), corners_.data(),
                 GL_DYNAMIC_DRAW);
    return buffer_;
}

} // namespace engine
