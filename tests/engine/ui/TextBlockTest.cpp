/*
 * Checks how a text block turns marked-up text into placed letters and breaks them into lines. The
 * tests set a text with a style, then look at the letters, the line count or the size. The
 * vertical axis points up and the block begins at 0, so lower lines have a smaller `pen.y`.
 */
#include "engine/ui/TextBlock.h"

using engine::TextBlock;

namespace {

std::string TextOf(const TextBlock& block) {
  std::string text;
  // Sprites have 0 as their letter and are shown as '@'. The cast to char only suits texts in
  // ASCII.
  for (const TextBlock::Letter& letter : block.Letters())
    text += letter.letter ? static_cast<char>(letter.letter) : '@';
  return text;
}

}  // namespace

TEST(TextBlockTest, MarkupIsParsed) {
  // Markup that can't be understood stays in the text as it was typed, such as a size that isn't a
  // number or is out of range. A sprite with an unknown name leaves no letter.
  const std::pair<const char*, const char*> cases[] = {
      {"<color=red>a<color=\"#00FF00\">b</color></color>c", "abc"},
      {"<size=150%>x</size=150%>", "x"},
      {"<size=big>x<size=1e9>y<size=-4>", "<size=big>x<size=1e9>y<size=-4>"},
      {"[FF0000]red[-] [1]", "red [1]"},
      {"<sprite name=\"crystal\"/>3 <sprite name=\"gold\"/><sprite name=\"nothing\"/>", "@3 @"},
      {"<smallcaps>Abc</smallcaps>", "ABC"},
      {"1 < 2, <what>", "1 < 2, <what>"},
  };
  for (auto& [text, expected] : cases) {
    TextBlock block;
    block.Set(text, {});
    EXPECT_EQ(TextOf(block), expected);
  }

  TextBlock typed;
  typed.Set("<b>[FF0000]Bob</b>", {.ignoresMarkUp = true});
  EXPECT_EQ(TextOf(typed), "<b>[FF0000]Bob</b>");

  TextBlock block;
  // A percentage refers to the size around it: 50 % of 20 is 10, whereas 50 % of the basic 16
  // would be 8.
  block.Set("<size=20>a<size=50%>b</size></size>c", {.size = 16});
  EXPECT_EQ(block.Letters()[0].size, 20);
  EXPECT_EQ(block.Letters()[1].size, 10);
  EXPECT_EQ(block.Letters()[2].size, 16);
}

// Capitals are centred vertically in their line. Larger text has a taller line.
TEST(TextBlockTest, EnlargedTextStaysWithinItsLineHeight) {
  constexpr float lineHeight = 1.5f;
  const float capital = engine::CapitalHeight(engine::Font::Text);
  const auto margin = [&](float fontSize) { return fontSize * (lineHeight - capital) / 2; };  // above and below them
  for (const char* text : {"<size=32>A</size>\nb", "<size=32>A</size>"}) {
    TextBlock block;
    block.Set(text, {.size = 16, .lineHeight = lineHeight});
    const float above = -(block.Letters()[0].pen.y + 32 * capital);  // the top of the block is at 0
    EXPECT_FLOAT_EQ(above, margin(32)) << text;
  }
}

namespace {

// The text with a "|" at each line break.
std::string BrokenIntoLines(const std::string& text, const std::string& widest) {
  TextBlock line, block;
  line.Set(widest, {});
  block.Set(text, {.width = line.Size().x + 1});
  std::string lines = TextOf(block);
  for (size_t i = 1; i < block.Letters().size(); ++i) {
    const bool isNewLine = block.Letters()[i].pen.y < block.Letters()[i - 1].pen.y;
    // In these texts the letter before a break is the space or newline itself, which the block
    // keeps among its letters. Replacing it leaves the indices in step with the text.
    if (isNewLine) lines[i - 1] = '|';
  }
  return lines;
}

}  // namespace

TEST(TextBlockTest, ParagraphDoesNotEndWithAShortLine) {
  // "Quit the whole" would fit on the first line but leave "game?" alone on the second, so "whole"
  // moves down too.
  EXPECT_EQ(BrokenIntoLines("Quit the whole game?", "Quit the whole"), "Quit the|whole game?");
  EXPECT_EQ(BrokenIntoLines("Some days are free.", "Some days are"), "Some days|are free.");
  EXPECT_EQ(BrokenIntoLines("Your hero fights on", "Your hero"), "Your hero|fights on");
  EXPECT_EQ(BrokenIntoLines("Tomb-Keeper's Ring", "Tomb-Keeper's"), "Tomb-Keeper's|Ring") << "no word can move";
  EXPECT_EQ(BrokenIntoLines("a long sentence here\nand more", "a long sentence"), "a long|sentence here|and more");
  EXPECT_EQ(BrokenIntoLines("An encyclopaedia entry", "An encyclopaedia"), "An encyclopaedia|entry")
      << "it would take three lines";
}

TEST(TextBlockTest, LinesDoNotBreakAtNonBreakingSpaces) {
  TextBlock block;
  block.Set("3\u00A0of\u00A014", {.width = 1});
  EXPECT_EQ(block.LineCount(), 1);
}

TEST(TextBlockTest, LongLinesWrapBetweenWords) {
  TextBlock line;
  line.Set("one two", {});
  TextBlock block;
  block.Set("one two three\r\nfour", {.width = line.Size().x + 1});
  EXPECT_EQ(block.LineCount(), 3);
  EXPECT_NEAR(block.Size().x, line.Size().x, 0.1f);
  EXPECT_FLOAT_EQ(block.Size().y, 3 * line.Size().y);
  // "one two " has eight characters, so index 8 is the 't' of "three".
  EXPECT_EQ(block.Letters()[8].pen.x, 0) << "'three' starts a new line";
  EXPECT_LT(block.Letters()[8].pen.y, block.Letters()[0].pen.y);
  line.Set("/one/two/", {});
  block.Set("/one/two/three", {.width = line.Size().x + 1});
  EXPECT_NEAR(block.Size().x, line.Size().x, 0.1f) << "an address wraps although it has no spaces";
}
