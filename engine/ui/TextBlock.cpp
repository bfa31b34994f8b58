#include "engine/ui/TextBlock.h"

#include "engine/ui/MarkUp.h"

namespace engine {

namespace {

constexpr float iconWidth = 1.15f, iconDepth = 0.2f;  // relative to the text size

float WidthOf(const TextBlock::Letter& letter) {
  return letter.size * (letter.letter ? Advance(letter.font, letter.letter) : iconWidth);
}

float KerningBetween(const TextBlock::Letter& left, const TextBlock::Letter& right) {
  const bool sameFont = left.letter && right.letter && left.font == right.font;
  return sameFont ? Kerning(left.font, left.letter, right.letter) * right.size : 0;
}

}  // namespace

// The first byte of a letter says how many more follow: 0xxxxxxx none, 110xxxxx one, 1110xxxx two, 11110xxx three.
// These are 10xxxxxx. All x together are the letter.
std::u32string DecodeUtf8(std::string_view utf8) {
  std::u32string text;
  for (size_t i = 0; i < utf8.size();) {
    const auto lead = static_cast<unsigned char>(utf8[i++]);
    const int more = lead >= 0xF0 ? 3 : lead >= 0xE0 ? 2 : lead >= 0xC0 ? 1 : 0;
    char32_t letter = more ? lead & (0x3F >> more) : lead;
    for (int k = 0; k < more && i < utf8.size(); ++k) letter = letter << 6 | (utf8[i++] & 0x3F);
    text += letter;
  }
  return text;
}

void TextBlock::Set(std::string_view text, const TextStyle& style) {
  letters.clear();
  ReadMarkUp(text, style, letters);
  BreakLines(style);
}

void TextBlock::Shorten(const TextStyle& style, int maxLines) {
  while (letters.size() > 1 && (lines > maxLines || size.x > style.width)) {
    letters.pop_back();
    letters.back().letter = U'…';
    BreakLines(style);
  }
}

void TextBlock::BreakLines(const TextStyle& style) {
  size = {};
  lines = 0;
  Line line{};
  do {
    line = FindLine(line.next, style.width);
    PlaceLine(line, style);
  } while (!line.isLast);
}

// Puts letters next to each other, starting at x = 0, until the line is full. If the last word doesn't fit, its letters
// are placed again in the next line.
TextBlock::Line TextBlock::FindLine(size_t first, float maxWidth) {
  std::optional<Line> upToLastBreak;  // the line, if it ends at the last space or slash so far
  float x = 0;
  for (size_t i = first; i < letters.size(); ++i) {
    const char32_t letter = letters[i].letter;
    if (letter == '\n') return {.first = first, .end = i, .next = i + 1};

    if (i > first) x += KerningBetween(letters[i - 1], letters[i]);
    letters[i].pen.x = x;
    x += WidthOf(letters[i]);
    const bool isTooWide = maxWidth > 0 && x > maxWidth && letter != ' ';  // a space may stick out
    if (isTooWide && upToLastBreak) return *upToLastBreak;

    const bool wouldBeEmpty = i == first;
    if (letter == ' ' && !wouldBeEmpty) upToLastBreak = {.first = first, .end = i, .next = i + 1};
    if (letter == '/') upToLastBreak = {.first = first, .end = i + 1, .next = i + 1};
  }
  return {.first = first, .end = letters.size(), .next = letters.size(), .isLast = true};
}

// Aligns the line and places it below the previous ones.
void TextBlock::PlaceLine(const Line& line, const TextStyle& style) {
  const bool isEmpty = line.first == line.end;
  const float width = isEmpty ? 0 : letters[line.end - 1].pen.x + WidthOf(letters[line.end - 1]);
  float largest = isEmpty ? style.size : 0;
  for (size_t i = line.first; i < line.end; ++i) largest = std::max(largest, letters[i].size);

  // In the usual size, the baseline of the first line is 0, and each further one is a line height below. Larger letters
  // make their line higher, which moves its baseline down. But capitals are centred in their line, so some of the
  // additional height is below them, and doesn't count.
  const float height = largest * style.lineHeight, usualHeight = style.size * style.lineHeight;
  const float spaceBelowCapitals = (style.lineHeight - CapitalHeight(style.font)) / 2;  // relative to the letters' size
  const float additionalSpaceBelow = (largest - style.size) * spaceBelowCapitals;
  const float baseline = usualHeight - size.y - height + additionalSpaceBelow;

  const float shift = style.align == Align::Left ? 0 : style.align == Align::Right ? -width : -width / 2;
  for (size_t i = line.first; i < line.end; ++i) {
    const bool isIcon = letters[i].letter == 0;
    letters[i].pen.x += shift;
    letters[i].pen.y = isIcon ? baseline - letters[i].size * iconDepth : baseline;
  }
  size = {std::max(size.x, width), size.y + height};
  ++lines;
}

}  // namespace engine
