/*
 * Draws small scenes without a visible window and judges the pixels that come back. A test fills a
 * DrawList with models, sprites, marks, lamps or trails, hands it to the renderer and then reads
 * the target. The fixture holds window, renderer and target, and each test runs once for every
 * quality its suite is instantiated with. Many checks compare red with blue or leave a wide
 * margin, because light, fog and quality shift the exact values.
 */
#include "engine/render/drawing/Renderer.h"

#include <gtest/gtest.h>

#include "engine/render/device/Window.h"

using engine::Colour;
using engine::Vector3;

namespace {

// Two triangles with the same winding make a square from -1 to 1 in x and z, so it is 2 units wide
// before any scaling. Every corner gets the same normal.
engine::Model Square(Colour colour) {  // faces up
  engine::Mesh mesh;
  const Vector3 corners[] = {{-1, 0, -1}, {-1, 0, 1}, {1, 0, 1}, {-1, 0, -1}, {1, 0, 1}, {1, 0, -1}};
  for (Vector3 corner : corners) mesh.vertices.push_back({corner, engine::up, colour.ToBytes()});
  return engine::Model(mesh);
}

// Red is in the lowest byte of a pixel and blue in the third one. For example, 0xFFFF0000 has Red
// 0 and Blue 255.
int Red(uint32_t pixel) {
  return pixel & 0xFF;
}
int Blue(uint32_t pixel) {
  return pixel >> 16 & 0xFF;
}

// Draws in the quality for graphics cards, and in the one for processors.
struct Renderer : testing::TestWithParam<engine::RenderQuality> {
  // This runs before the first fixture is constructed, and so before its window member needs a
  // video driver.
  static void SetUpTestSuite() { setenv("SDL_VIDEODRIVER", "offscreen", 1); }

  // Looks down on the origin.
  static engine::DrawList ViewFrom(float height) {
    engine::DrawList list;
    list.camera = {.position = {0, height, 0}, .rotation = engine::Rotation::Euler(90, 0, 0), .size = {64, 64}};
    return list;
  }

  // Members are constructed in this order and destroyed in reverse, so the window is there before
  // the renderer and the target, and outlives both.
  engine::Window window{"test", {64, 64}};
  engine::Renderer renderer;
  engine::RenderTarget target{64, 64, GetParam()};
};

// Replaces the plain index in the names of the tests. Any quality that differs from the default is
// called ForProcessors, so a third value in the list would need a name of its own.
std::string NameOf(const testing::TestParamInfo<engine::RenderQuality>& info) {
  return info.param == engine::RenderQuality() ? "ForGraphicsCards" : "ForProcessors";
}
INSTANTIATE_TEST_SUITE_P(, Renderer, testing::Values(engine::RenderQuality(), engine::processorQuality), NameOf);

// Uses softpipe, a software renderer in Mesa that has no multisampling. Other drivers ignore this choice.
struct RendererWithoutMultisampling : Renderer {
  // GoogleTest only calls the function of the derived suite, which hides the inherited one. So the
  // video driver has to be chosen by an explicit call.
  static void SetUpTestSuite() {
    Renderer::SetUpTestSuite();
    setenv("GALLIUM_DRIVER", "softpipe", 1);
  }
  // The environment belongs to the whole process. Without this, suites that run later would be
  // drawn by softpipe too.
  static void TearDownTestSuite() { unsetenv("GALLIUM_DRIVER"); }
};
INSTANTIATE_TEST_SUITE_P(, RendererWithoutMultisampling, testing::Values(engine::RenderQuality()), NameOf);

}  // namespace

// The red square covers x from -2.5 to -0.5 and the blue one from 0.5 to 2.5, which leaves the
// middle free.
TEST_P(Renderer, InterfaceIsDrawnOverTheWorld) {
  const engine::Model red = Square(engine::colours::red), blue = Square(engine::colours::blue);

  engine::DrawList list = ViewFrom(10);
  list.Add(red, engine::Matrix::FromTransform({-1.5f, 0, 0}, {}));
  list.Add(blue, engine::Matrix::FromTransform({1.5f, 0, 0}, {}));
  list.Add(blue, engine::Matrix::FromTransform({500, 0, 0}, {}));  // out of sight
  list.sprites.push_back({.position = {0, 1, 0}, .light = engine::AdditiveColour(engine::colours::white, 1)});
  renderer.Draw(list, target);
  // Two squares of two triangles, drawn in two passes, make 8. The square at x = 500 must add
  // nothing, and the sprite isn't counted either.
  EXPECT_EQ(renderer.TotalCost().triangles, 8u) << "two squares, each also in the shadow pass";

  engine::Painter painter;
  painter.Start({64, 64});
  painter.Fill(engine::Rect{0, 0, painter.Size().x, painter.Size().y / 10}, engine::colours::white);
  // Goes to the same target as the world. The checks below need both, so this draw mustn't clear
  // what is already there.
  renderer.Draw(painter, target);

  const engine::Image image = target.Read();
  // Columns 18 and 46 are both 14 pixels from the middle, one on each side.
  EXPECT_GT(Red(image.At(18, 32)), 2 * Blue(image.At(18, 32))) << "red is on the left";
  EXPECT_GT(Blue(image.At(46, 32)), 2 * Red(image.At(46, 32)));
  // The painted strip is a tenth of the height, about 6 of 64 rows. Row 2 is within it, and the
  // rows count from the bottom.
  EXPECT_EQ(image.At(32, 2), 0xFFFFFFFFu) << "the interface is at the bottom";
}

TEST_P(Renderer, FogFillsTheBackground) {
  // The list has no models, so the pixel in the middle shows nothing but background.
  engine::DrawList list = ViewFrom(10);
  list.light.fog = engine::colours::red;
  renderer.Draw(list, target);
  const uint32_t middle = target.Read().At(32, 32);
  EXPECT_GT(Red(middle), 2 * Blue(middle));

  list.transparentBackground = true;
  renderer.Draw(list, target);
  // The highest byte is alpha. It has to be 0 although the list still asks for red fog.
  EXPECT_EQ(target.Read().At(32, 32) >> 24, 0u);
}

TEST_P(Renderer, LampOnTheGroundLightsIt) {
  const engine::Model red = Square(engine::colours::red);
  // Adds up the red of the whole image, with the lamp above a corner of the square. The sum is at
  // most 64 * 64 * 255, about a million, so it fits an int.
  const auto brightness = [&](float height) {
    engine::DrawList list = ViewFrom(4);
    list.Add(red, engine::Matrix::FromTransform({}, {}));
    list.lamps.push_back({.position = {-1, height, -1}, .colour = engine::colours::white});
    renderer.Draw(list, target);
    const engine::Image image = target.Read();
    int sum = 0;
    for (int i = 0; i < 64 * 64; ++i) sum += Red(image.At(i % 64, i / 64));
    return sum;
  };
  // A lamp at exactly the height of the surface must give the same light as one slightly above it,
  // within 2 percent. If the sum is 100000, it may differ by 2000.
  EXPECT_NEAR(brightness(0), brightness(0.01f), brightness(0.01f) / 50);
}

TEST_P(Renderer, VanishedModelCastsNoShadow) {
  const engine::Model ground = Square(engine::colours::red), roof = Square(engine::colours::blue);
  // The camera is at height 2 and looks down, while the roof is at height 3. So the roof can only
  // change the image by its shadow, which falls straight down.
  const auto lightBelow = [&](float transparency) {
    engine::DrawList list = ViewFrom(2);
    list.light.towardsSun = engine::up;
    list.Add(ground, engine::Matrix::FromTransform({}, {}));
    list.Add(roof, engine::Matrix::FromTransform({0, 3, 0}, {}), {.transparency = transparency});  // behind the camera
    renderer.Draw(list, target);
    return Red(target.Read().At(32, 32));
  };
  // The solid roof must take away more than a quarter of the light: if the ground has 200 without
  // a shadow, it must have less than 150 with one.
  EXPECT_LT(lightBelow(0), lightBelow(1) * 3 / 4);
}

TEST_P(Renderer, FadingModelDoesntHideMarksOnTheFloor) {
  const engine::Model roof = Square(engine::colours::red);
  // The red roof is between the camera and the blue mark, so the pixel tells how much of each is
  // visible.
  const auto middle = [&](float transparency) {
    engine::DrawList list = ViewFrom(4);
    const Colour blue = engine::AlphaBlendedColour(engine::colours::blue, 1);
    list.marks.push_back({.startColour = blue, .endColour = blue});
    list.Add(roof, engine::Matrix::FromTransform({0, 1, 0}, {}), {.transparency = transparency});
    renderer.Draw(list, target);
    return target.Read().At(32, 32);
  };
  const uint32_t solid = middle(0), fading = middle(0.5f), vanished = middle(1);
  // A half transparent roof must let the mark through and still be visible itself. That is why
  // fading is compared with both extremes, by at least 50 of 255.
  EXPECT_GT(Blue(fading), Blue(solid) + 50);
  EXPECT_GT(Red(fading), Red(vanished) + 50);
}

TEST_P(Renderer, SmokeDoesntHideDebris) {
  engine::DrawList list = ViewFrom(4);
  list.focus = {50, 0, 0};  // there is no smoke near the focus
  list.sprites.push_back(
      {.kind = engine::SpriteKind::Facet, .light = engine::AlphaBlendedColour(engine::colours::red, 1)});
  // Smoke is added after the facet, at the same default position. The facet must win nevertheless,
  // so the order in the list can't be what decides.
  list.sprites.push_back(
      {.kind = engine::SpriteKind::Smoke, .light = engine::AlphaBlendedColour(engine::colours::blue, 1)});
  renderer.Draw(list, target);
  const uint32_t middle = target.Read().At(32, 32);
  EXPECT_GT(Red(middle), 2 * Blue(middle));
}

// The dust of a falling boss is as large as a cloud of mist, but the processor has to draw it, too.
TEST_P(Renderer, OnlyMistIsLeftOutWithoutAGraphicsCard) {
  // Both kinds get the same size, place and colour, so a different result can only come from the
  // kind.
  const auto isDrawn = [&](engine::SpriteKind kind) {
    engine::DrawList list = ViewFrom(4);
    list.focus = {50, 0, 0};  // there is no smoke near the focus
    list.sprites.push_back(
        {.kind = kind, .size = {7, 7}, .light = engine::AlphaBlendedColour(engine::colours::red, 1)});
    renderer.Draw(list, target);
    const uint32_t middle = target.Read().At(32, 32);
    return Red(middle) > 2 * Blue(middle);
  };
  EXPECT_TRUE(isDrawn(engine::SpriteKind::Smoke));
  EXPECT_EQ(isDrawn(engine::SpriteKind::Mist), !GetParam().simplifiesSprites);
}

TEST_P(Renderer, ImageWithoutBloomIgnoresTheBloomTexture) {
  engine::DrawList list = ViewFrom(4);
  const engine::Model red = Square(engine::colours::red);
  list.Add(red, engine::Matrix::FromTransform({}, {}));
  list.light.bloom = false;
  renderer.Draw(list, target);
  const engine::Image clean = target.Read();

  // Infinite light leaves NaN in the bloom texture. A new texture can contain such rubbish too.
  engine::DrawList flash = list;
  // The flash is drawn between two draws of the same list, so that anything it leaves behind could
  // reach the second one. Multiplying the bloom by zero wouldn't be enough, because zero times NaN
  // is still NaN.
  flash.light.bloom = true;
  flash.sprites.push_back({.light = {INFINITY, INFINITY, INFINITY, 1}});
  renderer.Draw(flash, target);
  renderer.Draw(list, target);
  // Compares exactly, since one NaN could spoil a few pixels only.
  EXPECT_EQ(target.Read().pixels, clean.pixels);
}

TEST_P(Renderer, TrailThinnerThanAPixelDoesntFlash) {
  // Returns the red of the reddest pixel. The trail rises by 0.3 along its length, so it crosses
  // pixels at varying offsets instead of following one row.
  const auto brightest = [&](float width) {
    engine::DrawList list = ViewFrom(4);
    const Colour light = engine::AdditiveColour(engine::colours::white, 0.1f);
    const Vector3 start{-1, 0, 0}, end{1, 0, 0.3f}, across{0, 0, width};
    const engine::TrailPoint points[] = {{start, start + across, light, light}, {end, end + across, light, light}};
    list.AddTrail(points);
    renderer.Draw(list, target);
    return Red(std::ranges::max(target.Read().pixels, {}, Red));
  };
  // A trail a hundred times thinner has the same light per point, but it covers less of each
  // pixel. It must never look brighter than the wide one.
  EXPECT_LE(brightest(0.005f), brightest(0.5f));
}

TEST_P(Renderer, WindowIsBlackBesideASmallerImage) {
  engine::RenderTarget whole(64, 64, {}, engine::RenderTarget::Kind::Window);
  engine::RenderTarget smaller(32, 32, {}, engine::RenderTarget::Kind::Window);  // while the player enlarges the window
  // Both targets stand for the same window. The red must vanish even outside the 32 pixels of the
  // smaller target, so clearing that one has to reach the whole window.
  renderer.Clear(whole, engine::colours::red);
  renderer.Clear(smaller, engine::colours::black);
  engine::Painter painter;
  painter.Start({32, 32});
  painter.Fill(engine::Rect{0, 0, painter.Size().x, painter.Size().y}, engine::colours::red);
  renderer.Draw(painter, smaller);
  const engine::Image image = whole.Read();
  // Pixel 16 is inside the smaller image and pixel 48 is beside it.
  EXPECT_GT(Red(image.At(16, 16)), 0);
  EXPECT_EQ(Red(image.At(48, 48)), 0);
}

// Everything that is converted in another way without HDR: surfaces, fog, vignette, bloom and each kind of effect.
TEST_P(Renderer, QualityHardlyChangesColours) {
  engine::DrawList list = ViewFrom(5);
  list.light.fog = Colour::FromHex("#304020");
  const engine::Model floor = Square(Colour::FromHex("#405060")), hot = Square(Colour::FromHex("#FF8020"));
  list.Add(floor, engine::Matrix::FromTransform({0.5f, 0, 0}, {}, {2, 2, 2}));  // the rest is fog
  list.Add(hot, engine::Matrix::FromTransform({-1, 0.5f, 1}, {}, {0.3f, 0.3f, 0.3f}), {.glow = 3});
  const Colour orange = Colour::FromHex("#FF8020"), blue = engine::AlphaBlendedColour(engine::colours::blue, 0.5f);
  list.sprites.push_back({.position = {1, 0.5f, 1}, .light = engine::AdditiveColour(orange, 1)});
  list.marks.push_back({.position = {1, 0, -1}, .outerRadius = 0.7f, .startColour = blue, .endColour = blue});
  const Colour light = engine::SemiAdditiveColour(orange, 1);
  const engine::TrailPoint trail[] = {{{-2, 0.5f, -1.5f}, {-2, 0.5f, -0.5f}, light, light},
                                      {{0, 0.5f, -1.5f}, {0, 0.5f, -0.5f}, light, light}};
  list.AddTrail(trail);

  constexpr int size = 256, area = 32;
  // This target hides the one of the fixture, which is too small to be divided into areas. The
  // other one has the default quality and serves as the reference.
  engine::RenderTarget best(size, size), target(size, size, GetParam());
  renderer.Draw(list, best);
  renderer.Draw(list, target);
  const engine::Image expected = best.Read(), image = target.Read();
  // Averages the absolute difference of red, green and blue over one area of 32 by 32 pixels. The
  // division rounds down, so an average of 16.9 still counts as 16.
  const auto differenceAt = [&](int left, int bottom) {
    int sum = 0;
    for (int i = 0; i < area * area; ++i) {
      const int x = left + i % area, y = bottom + i / area;
      for (int shift : {0, 8, 16}) {
        const auto channel = [&](uint32_t pixel) { return static_cast<int>(pixel >> shift & 0xFF); };
        sum += std::abs(channel(image.At(x, y)) - channel(expected.At(x, y)));
      }
    }
    return sum / (3 * area * area);
  };
  // Checks 8 by 8 areas one by one. In an average of the whole image, one wrong effect would be
  // lost among the areas that match.
  for (int y = 0; y < size; y += area) {
    for (int x = 0; x < size; x += area)
      EXPECT_LE(differenceAt(x, y), 16) << "of 255, on average, around " << x << ", " << y;
  }
}

TEST_P(RendererWithoutMultisampling, DrawsTheWorld) {
  const engine::Model red = Square(engine::colours::red);
  engine::DrawList list = ViewFrom(4);
  list.Add(red, engine::Matrix::FromTransform({}, {}));
  // The default quality has to give a proper image even where the driver can't multisample.
  renderer.Draw(list, target);
  const uint32_t middle = target.Read().At(32, 32);
  EXPECT_GT(Red(middle), 2 * Blue(middle));
}
