#include "engine/ui/UiAtlas.h"

#include <gtest/gtest.h>

// Images are only valid during the current frame because at most one earlier atlas is kept.
TEST(UiAtlasTest, OneFrameNeverReplacesTheAtlasTwice) {
  int replaced = 0;
  const engine::Texture* current = nullptr;
  for (float size = 300; size < 400; ++size) {  // more than any screen shows in a window of 7680 x 4320
    const engine::Texture* texture = engine::UiAtlas::Shared().Get({.letter = 'W', .size = size}).region.texture;
    if (current && texture != current) ++replaced;
    current = texture;
  }
  EXPECT_LE(replaced, 1);
}
