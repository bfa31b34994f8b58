/*
 * Checks how a label fits its text into a given size and how large its letters are in the atlas.
 * The first test resizes one label step by step and reads the resulting text block. The second
 * paints a label for two window sizes and compares the texel distances.
 */
#include "engine/ui/Label.h"

#include "tests/support/TestInterface.h"

namespace {

std::u32string TextOf(const engine::Label& label) {
  std::u32string text;
  for (const auto& letter : label.VisibleText().Letters()) text += letter.letter;
  return text;
}

// The share of the atlas that the first painted letter takes up.
engine::Vector2 SizeInAtlas(engine::Vector2 window, const engine::Label& label) {
  engine::Painter painter;
  painter.Start(window);
  label.Paint(painter);
  // Vertices 0 and 2 are opposite corners of the first letter's rectangle.
  return painter.Vertices()[2].texel - painter.Vertices()[0].texel;
}

}  // namespace

TEST(LabelTest, LongTextIsShrunkWrappedAndTruncated) {
  TestInterface ui;
  auto& label = ui.AddElement<engine::Label>("word");
  label.SetFontSize(20);
  label.SetText("Next dungeon");
  const float width = label.ContentSize().x;
  const auto shownIn = [&](float fraction, float height) -> const engine::TextBlock& {
    label.SetSize({width * fraction, height});
    return label.VisibleText();
  };
  EXPECT_EQ(shownIn(1, 30).Letters()[0].size, 20);
  // At 90 % of the width, 20 shrinks to 18, which is above the lower limit of 16. At 60 % it would
  // need 12, so the size stops at 16 and the text wraps, as a height of 60 has room for two lines.
  EXPECT_NEAR(shownIn(0.9f, 30).Letters()[0].size, 18, 0.01f);
  EXPECT_EQ(TextOf(label), U"Next dungeon");
  EXPECT_EQ(shownIn(0.6f, 60).LineCount(), 2);
  EXPECT_EQ(label.VisibleText().Letters()[0].size, 16) << "text only shrinks to 80 %";
  EXPECT_EQ(shownIn(0.6f, 10).LineCount(), 1);
  EXPECT_TRUE(TextOf(label).starts_with(U"Next d") && TextOf(label).ends_with(U'…'));
  EXPECT_LE(label.VisibleText().Size().x, width * 0.6f);
  EXPECT_EQ(label.ContentSize().x, width) << "a layout gives it the width it needs";
}

TEST(LabelTest, HaloTakesNoMorePixelsInALargeWindow) {
  TestInterface ui;
  auto& label = ui.AddElement<engine::Label>("title");
  label.SetText("V");
  const engine::Vector2 small{1280, 720}, large{3840, 2160};
  EXPECT_LT(SizeInAtlas(small, label).x, SizeInAtlas(large, label).x) << "without a halo";
  Set(label, "halo", "20");
  EXPECT_EQ(SizeInAtlas(small, label), SizeInAtlas(large, label));
}
