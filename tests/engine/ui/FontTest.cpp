/*
 * Renders dotted letters in each listed font at sizes from 10 to 32 and checks that a darker row
 * separates the dots from the letter.
 */
#include "engine/ui/Font.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

#include <algorithm>

namespace {

// Returns the highest value in a row of pixels, taken from the top 8 bits of each.
uint32_t BrightestOf(const engine::Image& image, int row) {
  uint32_t brightest = 0;
  for (int x = 0; x < image.width; ++x) brightest = std::max(brightest, image.At(x, row) >> 24);
  return brightest;
}

}  // namespace

TEST(FontTest, KeepsDotsApartFromTheLetterBelow) {
  for (const engine::Font font : {engine::Font::Text, engine::Font::Bold, engine::Font::Title}) {
    for (float size = 10; size <= 32; size += 0.5f) {
      for (const char32_t dotted : {U'i', U'j', U'ё', U'й'}) {
        const engine::Image letter = engine::RenderGlyph({.font = font, .letter = dotted, .size = size}).image;
        uint32_t gap = 255;  // between dots and letter, in the upper half
        // Keeps the darkest row, judged by its brightest pixel: a gap has to be dim across the
        // whole width.
        for (int y = letter.height / 2; y < letter.height - 1; ++y) gap = std::min(gap, BrightestOf(letter, y));
        EXPECT_LT(gap, 255 * 0.7) << fmt::format("font {}, size {}, U+{:04X}", static_cast<int>(font), size,
                                                 static_cast<int>(dotted));
      }
    }
  }
}
