#include "engine/draw/PictureTest.h"

namespace engine {
namespace {

using RendererTest = PictureTest;

TEST_F(RendererTest, ShowsWhatStandsOnAPage) {
    AddImage(page, {-300, 200}, {200, 100}, kRed);
    ExpectSeen({{{-300, 200}, kRed},
                {{-398, 248}, kRed},
                {{-202, 152}, kRed},
                {{-404, 200}, kBlack},
                {{-300, 256}, kBlack},
                {{300, -200}, kBlack}});
}

} // namespace
} // namespace engine
