#pragma once
#include <array>
#include <span>
#include <vector>

#include "engine/base/Math.h"

namespace engine {

struct Vertex {
    Vec3 position;
    Color color;
    /// uv0 is the place in the texture. An outlined text has the rectangle of its glyph in uv1 (min) and uv2 (max), the
    /// colour of the outline in normal and (alpha, width) in uv3.
    Vec4 uv0, uv1, uv2, uv3;
    Vec3 normal;
    Vec4 tangent;
};

/// The quads of one graphic, in its own units around its pivot. Four vertices each, in the order of its outline, drawn
/// as the triangles 0-1-2 and 2-3-0. Mesh effects read and write it.
class Mesh {
public:
    int VertexCount() const { return static_cast<int>(vertices_.size()); }
    int QuadCount() const { return VertexCount() / 4; }
    std::span<Vertex> Vertices() { return vertices_; }
    std::span<const Vertex> Vertices() const { return vertices_; }

    void Clear() { vertices_.clear(); }
    void AddQuad(const std::array<Vertex, 4>& corners) {
        vertices_.insert(vertices_.end(), corners.begin(), corners.end());
    }
    /// A picture on four corners, in the order of Rect::Corners.
    void AddQuad(const std::array<Vec2, 4>& corners, const Rect& uv, Color color);
    void AddQuad(const Rect& place, const Rect& uv, Color color) { AddQuad(place.Corners(), uv, color); }
    /// A part of another mesh, cut to what is there.
    void AddQuads(const Mesh& from, int first, int count);

private:
    std::vector<Vertex> vertices_;
};

} // namespace engine
