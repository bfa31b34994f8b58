/*
 * Checks how the painter turns shapes into batches and vertices. Started returns a painter set up
 * for a 2560 x 1440 window; the tests then fill shapes or draw textures and read the results back
 * from Batches and Vertices.
 */
#include "engine/render/drawing/Painter.h"

using engine::Rect;
using engine::Vector2;
namespace colours = engine::colours;

namespace {

engine::Painter Started() {
  engine::Painter painter;
  painter.Start({2560, 1440});
  return painter;
}

}  // namespace

TEST(PainterTest, SizesAreInCanvasUnits) {
  const engine::Painter painter = Started();
  // The window has 2560 x 1440 pixels, two for each canvas unit, so a pixel is half a unit wide.
  EXPECT_EQ(painter.Size(), (Vector2{1280, 720}));
  EXPECT_FLOAT_EQ(painter.UnitsPerPixel(), 0.5f);
}

TEST(PainterTest, ShapesWithTheSameTextureAndClipAreBatched) {
  const engine::Texture icons(engine::Image(4, 4)), glyphs(engine::Image(4, 4));
  engine::Painter painter = Started();
  for (int i = 0; i < 2; ++i) painter.Fill(Rect{0, 0, 9, 9}, colours::red);
  for (int i = 0; i < 2; ++i) painter.Draw({&icons}, {0, 0, 9, 9});
  EXPECT_EQ(painter.Batches().size(), 2u) << "plain shapes have no texture";
  painter.Draw({&glyphs}, {0, 0, 9, 9});
  // The two textures are alike but separate objects, so the second one needs a batch of its own.
  EXPECT_EQ(painter.Batches().size(), 3u);

  painter.PushClip({0, 0, 100, 50});
  painter.PushClip({50, 0, 100, 100});
  painter.Fill(Rect{0, 0, 9, 9}, colours::red);
  // The clips span x from 0 to 100 and from 50 to 150, and y from 0 to 50 and from 0 to 100. They
  // share x from 50 to 100 and y from 0 to 50.
  EXPECT_EQ(painter.Batches().back().clip, (Rect{50, 0, 50, 50})) << "nested clips are intersected";
}

// The solid part of a shape ends half a pixel inside its outline, its soft border half a pixel outside.
TEST(PainterTest, EdgesAreSoftenedForEitherWindingOrder) {
  const Vector2 clockwise[] = {{0, 0}, {0, 10}, {10, 10}, {10, 0}},
                counterClockwise[] = {{0, 0}, {10, 0}, {10, 10}, {0, 10}};
  // The direction that counts as outwards depends on the winding order. If it were mistaken, the
  // solid part would be the larger one.
  for (std::span<const Vector2> outline : {std::span(clockwise), std::span(counterClockwise)}) {
    engine::Painter painter = Started();
    painter.Fill(outline, colours::white);
    const float halfPixel = painter.UnitsPerPixel() / 2;
    for (const engine::PaintVertex& v : painter.Vertices()) {
      const bool isSolid = v.colour != 0;
      // The square's centre is at 5, so the distance from it is the same on either side: 4.75 for
      // solid vertices and 5.25 for the transparent ones of the border.
      EXPECT_FLOAT_EQ(std::abs(v.position.x - 5), isSolid ? 5 - halfPixel : 5 + halfPixel);
    }
  }
}
