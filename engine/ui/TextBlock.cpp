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
  size_t first = 0;
  bool isDone = false;
  while (!isDone) {
    const LineEnd line = FindLineEnd(first, style.width);
    PlaceLine(first, line.end, style);
    first = line.next;
    isDone = line.isLastLine;
  }
}

TextBlock::LineEnd TextBlock::FindLineEnd(size_t first, float maxWidth) {
  std::optional<LineEnd> lastBreak;  // the last space or slash in this line
  float x = 0;
  for (size_t i = first; i < letters.size(); ++i) {
    const char32_t letter = letters[i].letter;
    if (letter == '\n') return {.end = i, .next = i + 1};

    if (i > first) x += KerningBetween(letters[i - 1], letters[i]);
    letters[i].pen.x = x;
    x += WidthOf(letters[i]);
    const bool isTooWide = maxWidth > 0 && x > maxWidth && letter != ' ';  // a space may stick out
    if (isTooWide && lastBreak) return *lastBreak;

    if (letter == ' ' && i > first) lastBreak = {.end = i, .next = i + 1};
    if (letter == '/') lastBreak = {.end = i + 1, .next = i + 1};
  }
  return {.end = letters.size(), .next = letters.size(), .isLastLine = true};
}

// Aligns the line and places it below the previous ones.
void TextBlock::PlaceLine(size_t first, size_t end, const TextStyle& style) {
  const bool isEmpty = first == end;
  const float width = isEmpty ? 0 : letters[end - 1].pen.x + WidthOf(letters[end - 1]);
  float largest = isEmpty ? style.size : 0;
  for (size_t i = first; i < end; ++i) largest = std::max(largest, letters[i].size);

  // The lower edge of the line, measured from the lower edge that a first line in the usual size has.
  const float height = largest * style.lineHeight, usualHeight = style.size * style.lineHeight;
  const float lowerEdge = usualHeight - size.y - height;

  // Capitals are centred in their line, so there is a margin below them that grows with their size. The baseline of a
  // first line in the usual size is 0. That of larger letters is higher by what their margin is larger.
  const float marginPerSize = (style.lineHeight - CapitalHeight(style.font)) / 2;
  const float baseline = lowerEdge + (largest - style.size) * marginPerSize;

  const float shift = style.align == Align::Left ? 0 : style.align == Align::Right ? -width : -width / 2;
  for (size_t i = first; i < end; ++i) {
    const bool isIcon = letters[i].letter == 0;
    letters[i].pen.x += shift;
    letters[i].pen.y = isIcon ? baseline - letters[i].size * iconDepth : baseline;
  }
  size = {std::max(size.x, width), size.y + height};
  ++lines;
}

}  // namespace engine
