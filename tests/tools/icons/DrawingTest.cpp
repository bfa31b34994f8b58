/*
 * Draws a coloured gem as an icon in three sizes and checks a few pixels of each. Their positions
 * are fractions of the size, so the same checks fit all sizes.
 */
#include "tools/icons/Drawing.h"

#include "engine/render/shapes/ModelSource.h"

namespace {

uint32_t Red(uint32_t pixel) {
  return pixel & 0xFF;
}
uint32_t Alpha(uint32_t pixel) {
  return pixel >> 24;
}

}  // namespace

TEST(IconDrawingTest, IconHasALitBodyAndADarkEdge) {
  engine::Solid gem = engine::Solid::Gem({1, 1, 1}, 4, 0);
  const std::vector<engine::Solid> solids{std::move(gem).Painted(engine::Colour::FromHex("#C08040"))};
  const icons::Drawing drawing(engine::MeshOf(solids, {}));
  for (const int size : {128, 64, 32}) {
    const engine::Image icon = drawing.Sized(size);
    EXPECT_EQ(Alpha(icon.At(0, 0)), 0u) << "the corners are transparent";
    EXPECT_EQ(Alpha(icon.At(size / 2, size / 2)), 255u);
    // At size 128 this compares the pixels 51, 76 and 76, 51.
    EXPECT_GT(Red(icon.At(size * 2 / 5, size * 3 / 5)), Red(icon.At(size * 3 / 5, size * 2 / 5)) + 30)
        << "lit from the upper left";
    // Rows are counted from the bottom. The search goes down from the highest row to the first
    // pixel that isn't transparent, which belongs to the edge.
    int top = size - 1;
    while (Alpha(icon.At(size / 2, top)) == 0) --top;
    EXPECT_LT(Red(icon.At(size / 2, top)), 80u);
  }
}
