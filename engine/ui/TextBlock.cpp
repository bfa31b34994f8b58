#include "engine/ui/TextBlock.h"

#include <algorithm>

#include "engine/ui/MarkUp.h"

namespace engine {

namespace {

constexpr float iconWidth = 1.15f, iconDepth = 0.2f;  // relative to the text size; icons extend below the baseline

float WidthOf(const TextBlock::Letter& letter) {
  return letter.size * (letter.IsIcon() ? iconWidth : Advance(letter.font, letter.letter));
}

float KerningBetween(const TextBlock::Letter& left, const TextBlock::Letter& right) {
  const bool sameFont = !left.IsIcon() && !right.IsIcon() && left.font == right.font;
  return sameFont ? Kerning(left.font, left.letter, right.letter) * right.size : 0;
}

}  // namespace

void TextBlock::Set(std::string_view newText, const TextStyle& newStyle) {
  const bool isUpToDate = !lines.empty() && text == newText && style == newStyle;
  if (isUpToDate) return;

  text = newText;
  style = newStyle;
  letters.clear();
  ReadMarkUp(text, style, letters);
  BreakIntoLines();
  while (IsTooLong() && letters.size() > 1) {
    // Replace the last two letters by "…". From the second time on, the last letter is the "…" from before.
    letters.pop_back();
    letters.back().letter = U'…';
    BreakIntoLines();
  }
  PlaceLines();
}

bool TextBlock::IsTooLong() const {
  if (style.maxLines == 0) return false;
  const bool isTooWide = style.width > 0 && size.x > style.width;
  return isTooWide || LineCount() > style.maxLines;
}

void TextBlock::BreakIntoLines() {
  lines.clear();
  for (std::optional<size_t> next = 0; next; next = lines.back().next) {
    const std::vector<Line> paragraph = FillParagraph(*next);
    lines.insert(lines.end(), paragraph.begin(), paragraph.end());
  }
  size.x = Longest(lines);
}

// A paragraph shouldn't end with a line of a word or two. So if its last line is short, this moves words down to it by
// making all lines narrower, as long as the words fit and it doesn't take another line:
//
//   Quit the whole          Quit the
//   game?                   whole game?
std::vector<TextBlock::Line> TextBlock::FillParagraph(size_t first) {
  float width = style.width;
  std::vector<Line> paragraph = FillLines(first, width);
  while (paragraph.size() > 1 && paragraph.back().width < Longest(paragraph) / 2) {
    const float nextWidth = std::min(width, Longest(paragraph)) - 1;
    const std::vector<Line> narrower = FillLines(first, nextWidth);
    const bool fits = narrower.size() == paragraph.size() && Longest(narrower) <= nextWidth;
    if (!fits) return FillLines(first, width);  // restores the positions of the letters
    paragraph = narrower;
    width = nextWidth;
  }
  return paragraph;
}

// All lines of a paragraph.
std::vector<TextBlock::Line> TextBlock::FillLines(size_t first, float width) {
  std::vector<Line> filled{FillLine(first, width)};
  const auto isEnd = [this](const Line& line) { return !line.next || letters[line.end].letter == '\n'; };
  while (!isEnd(filled.back())) filled.push_back(FillLine(*filled.back().next, width));
  return filled;
}

float TextBlock::Longest(const std::vector<Line>& lines) {
  return std::ranges::max(lines, {}, &Line::width).width;
}

// Puts letters next to each other until the line is full. If that happens in the middle of a word, the line ends before
// this word. The next line then begins with it, and gives its letters new positions.
TextBlock::Line TextBlock::FillLine(size_t first, float width) {
  std::optional<Line> lineBeforeWord;  // empty in the first word, which can't move to the next line
  float x = 0;
  for (size_t i = first; i < letters.size(); ++i) {
    const char32_t letter = letters[i].letter;
    const float widthBefore = x;
    if (letter == '\n') return {.first = first, .end = i, .width = widthBefore, .next = i + 1};

    if (i > first) x += KerningBetween(letters[i - 1], letters[i]);
    letters[i].pen.x = x;
    x += WidthOf(letters[i]);
    const bool isFull = width > 0 && x > width && letter != ' ';  // a space may stick out
    if (isFull && lineBeforeWord) return *lineBeforeWord;

    // A new word begins after a space, which disappears at the end of a line, or after a slash, which stays.
    if (letter == ' ' && i > first) lineBeforeWord = {.first = first, .end = i, .width = widthBefore, .next = i + 1};
    if (letter == '/') lineBeforeWord = {.first = first, .end = i + 1, .width = x, .next = i + 1};
  }
  return {.first = first, .end = letters.size(), .width = x, .next = {}};
}

// Moves each line to its place in the block.
void TextBlock::PlaceLines() {
  float top = 0;
  for (const Line& line : lines) {
    float largest = line.first == line.end ? style.size : 0;  // an empty line is as high as one of ordinary letters
    for (size_t i = line.first; i < line.end; ++i) largest = std::max(largest, letters[i].size);
    const float height = largest * style.lineHeight;

    const float capitals = largest * CapitalHeight(style.font);
    const float margin = (height - capitals) / 2;  // above and below the capitals, which are centred in the line
    const float baseline = top - margin - capitals;

    const float room = size.x - line.width;
    const float indent = style.align == Align::Left ? 0 : style.align == Align::Right ? room : room / 2;
    for (size_t i = line.first; i < line.end; ++i) {
      letters[i].pen.x += indent;
      letters[i].pen.y = letters[i].IsIcon() ? baseline - letters[i].size * iconDepth : baseline;
    }
    top -= height;
  }
  size.y = -top;
}

}  // namespace engine
