#include "engine/ui/UiAtlas.h"

#include <gtest/gtest.h>

#include "engine/render/device/Screen.h"

// Images drawn earlier in a frame may still be in the previous atlas. A second replacement would destroy them.
TEST(UiAtlasTest, OneFrameNeverReplacesTheAtlasTwice) {
  const engine::Vector2 originalSize = engine::Screen::Size();
  engine::Screen::Resize({7680, 4320});
  int replaced = 0;
  const engine::Texture* current = nullptr;
  for (float size = 300; size < 400; ++size) {  // more than any screen shows in such a window
    const engine::Texture* texture = engine::UiAtlas::Shared().Get({.letter = 'W', .size = size}).region.texture;
    if (current && texture != current) ++replaced;
    current = texture;
  }
  engine::Screen::Resize(originalSize);
  EXPECT_LE(replaced, 1);
}
