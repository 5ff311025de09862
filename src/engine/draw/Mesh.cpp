/*
 * Appends quads to a mesh, either built from a rectangle of the texture or copied from another
 * mesh.
 */
#include "engine/draw/Mesh.h"

namespace engine {

void Mesh::AddQuad(const std::array<Vec2, 4>& corners, const Rect& uv, Color color) {
    const auto places = uv.Corners();
    std::array<Vertex, 4> quad;
    for (size_t i = 0; i < 4; ++i) {
        quad[i].position = corners[i];
        quad[i].color = color;
        quad[i].uv0 = {places[i].x, places[i].y};
    }
    AddQuad(quad);
}

void Mesh::AddQuads(const Mesh& from, int first, int count) {
    // The end counts from the first as given: of 5 quads, first -1 and count 3 copy quads 0 and 1.
    const int begin = std::clamp(first, 0, from.QuadCount()), end = std::clamp(first + count, begin, from.QuadCount());
    vertices_.insert(vertices_.end(), from.vertices_.begin() + begin * 4, from.vertices_.begin() + end * 4);
}

} // namespace engine
