#include "engine/ui/UiAtlas.h"

#include <gtest/gtest.h>

// Images drawn earlier in a frame may still be in the previous atlas. A second replacement would destroy them.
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
