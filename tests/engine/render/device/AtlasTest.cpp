/*
 * Checks that an atlas keeps its images apart and packs them tightly, with equal images and with a
 * mix of large and small ones.
 */
#include <gtest/gtest.h>

#include "engine/render/device/Texture.h"

TEST(AtlasTest, ImagesDontOverlap) {
  engine::Atlas atlas(32, 32);
  std::vector<engine::TextureRegion> regions;
  while (const auto region = atlas.Add(engine::Image(14, 14))) regions.push_back(*region);
  // Two images take 28 of the 32 pixels in each direction and a third doesn't fit, so 2 x 2 is the
  // limit.
  EXPECT_EQ(regions.size(), 4u);
  for (const auto& a : regions) {
    for (const auto& b : regions) EXPECT_TRUE(&a == &b || !a.area.Overlaps(b.area));
  }
}

TEST(AtlasTest, LettersDontWasteTheSpaceBesideIcons) {
  engine::Atlas atlas(512, 512);
  const engine::Image icon(100, 100), letter(10, 10);
  // 12 x 10000 + 480 x 100 = 168000 of 262144 pixels.
  constexpr int icons = 12, lettersAfterEach = 40;  // they cover two thirds of the atlas
  for (int i = 0; i < icons; ++i) {
    EXPECT_TRUE(atlas.Add(icon)) << i;
    for (int k = 0; k < lettersAfterEach; ++k) EXPECT_TRUE(atlas.Add(letter)) << i;
  }
}
