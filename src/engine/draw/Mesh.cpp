#include "engine/draw/Mesh.h"

namespace engine {
namespace {

bool SameCorner(const Vertex& a, const Vertex& b) { return a.position == b.position && a.color == b.color; }

} // namespace

void Mesh::AddQuad(const std::array<Vec2, 4>& corners, const Rect& uv, Color color) {
    const std::array<Vec4, 4> places{Vec4{uv.min.x, uv.min.y}, Vec4{uv.min.x, uv.max.y}, Vec4{uv.max.x, uv.max.y},
                                     Vec4{uv.max.x, uv.min.y}};
    std::array<Vertex, 4> quad;
    for (size_t i = 0; i < 4; ++i) {
        quad[i].position = corners[i];
        quad[i].color = color;
        quad[i].uv0 = places[i];
    }
    AddQuad(quad);
}

void Mesh::AddQuad(const Rect& place, const Rect& uv, Color color) {
    const auto& [min, max] = place;
    AddQuad({min, Vec2{min.x, max.y}, max, Vec2{max.x, min.y}}, uv, color);
}

void Mesh::AddQuads(const Mesh& from, int first, int count) {
    const int begin = std::clamp(first, 0, from.QuadCount()), end = std::clamp(first + count, begin, from.QuadCount());
    vertices_.insert(vertices_.end(), from.vertices_.begin() + begin * 4, from.vertices_.begin() + end * 4);
}

std::vector<Vertex> Mesh::TriangleStream() const {
    std::vector<Vertex> stream;
    stream.reserve(vertices_.size() / 4 * 6);
    for (size_t i = 0; i + 4 <= vertices_.size(); i += 4)
        for (const size_t corner : {0, 1, 2, 2, 3, 0}) stream.push_back(vertices_[i + corner]);
    return stream;
}

void Mesh::AddTriangleStream(std::span<const Vertex> triangles) {
    vertices_.reserve(vertices_.size() + triangles.size());
    while (triangles.size() >= 3) {
        const auto& t = triangles;
        if (t.size() >= 6 && SameCorner(t[2], t[3]) && SameCorner(t[5], t[0])) {
            AddQuad({t[0], t[1], t[2], t[4]});
            triangles = triangles.subspan(6);
        } else {
            AddQuad({t[0], t[1], t[2], t[2]});
            triangles = triangles.subspan(3);
        }
    }
}

} // namespace engine
