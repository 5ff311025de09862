/*
 * Checks the outline of letters twice: as drawn pixels around two squares, and as the numbers that
 * OutlineLetters writes into a mesh. The first test takes its places from the generated corners of
 * the text, so it must build the mesh before reading them.
 */
#include "engine/draw/PictureTest.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextOutline.h"

namespace engine {
namespace {

class TextOutlineTest : public PictureTest {};

TEST_F(TextOutlineTest, RunsAroundTheLetterOnly) {
    const auto text = AddNode(page, {}, {600, 300})->Add<Text>();
    text->SetAlign(Align::Center);
    text->SetSize(200);
    text->SetText("■■"); // side by side in the texture too
    const auto outline = text->Owner().Add<TextOutline>();
    outline->SetColor(kRed);
    outline->SetWidth(12);
    text->GetMesh();
    const auto& corners = text->Generated().vertices;
    // Four corners belong to each letter, clockwise from the top left, so 6 is the bottom right of
    // the second.
    const Vec2 topLeft = corners[0], bottomRight = corners[6];
    // Places 4 outside an edge lie within the outline of 12, those 20 outside lie beyond it.
    ExpectSeen({{topLeft + Vec2{20, -50}, kWhite},
                {topLeft + Vec2{-4, -50}, kRed},
                {topLeft + Vec2{50, 4}, kRed},
                {topLeft + Vec2{-20, -50}, kBlack},
                {topLeft + Vec2{50, 20}, kBlack},
                {bottomRight + Vec2{4, 50}, kRed},
                {bottomRight + Vec2{20, 50}, kBlack},
                {{0, topLeft.y - 50}, kBlack}});
}

TEST_F(TextOutlineTest, WidensQuadsAndKeepsTheirPictures) {
    Mesh mesh;
    mesh.AddQuad(Rect{{10, 20}, {30, 60}}, Rect{{0.5f, 0.25f}, {0.75f, 0.5f}}, kWhite);
    mesh.AddQuad(Rect{{40, 20}, {40, 20}}, Rect{{0.1f, 0.1f}, {0.1f, 0.1f}}, kWhite); // a blank
    OutlineLetters(mesh, {1, 0.5f, 0.25f, 0.75f}, 4);

    const auto vertices = mesh.Vertices();
    // The quad of 20 by 40 grows by 4 on each side and its picture in proportion: 0.25 / 20 * 4 is
    // 0.05 across, 0.25 / 40 * 4 is 0.025 down.
    EXPECT_EQ(vertices[0].position, (Vec3{6, 16}));
    EXPECT_EQ(vertices[2].position, (Vec3{34, 64}));
    EXPECT_EQ(vertices[0].uv0, (Vec4{0.45f, 0.225f}));
    EXPECT_EQ(vertices[2].uv0, (Vec4{0.8f, 0.525f}));
    for (const Vertex& vertex : vertices.first(4)) {
        // Every corner carries the old bounds of the picture, the colour of the outline, and its
        // alpha and width.
        EXPECT_EQ(vertex.uv1, (Vec4{0.5f, 0.25f}));
        EXPECT_EQ(vertex.uv2, (Vec4{0.75f, 0.5f}));
        EXPECT_EQ(vertex.normal, (Vec3{1, 0.5f, 0.25f}));
        EXPECT_EQ(vertex.uv3, (Vec4{0.75f, 4}));
    }
    EXPECT_EQ(vertices[4].position, vertices[6].position);
}

} // namespace
} // namespace engine
