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

// A line that gets too wide breaks at its last space, or after a slash, as in addresses. A single word that is too long
// sticks out.
void TextBlock::BreakLines(const TextStyle& style) {
  size = {};
  lines = 0;
  size_t lineStart = 0;
  size_t breakEnd = 0, breakNext = 0;  // the last possible break: the end of this line and the start of the next
  float x = 0;
  for (size_t i = 0; i < letters.size(); ++i) {
    const char32_t letter = letters[i].letter;
    if (letter == '\n') {
      EndLine(lineStart, i, style);
      lineStart = i + 1;
      x = 0;
      continue;
    }
    if (i > lineStart) x += KerningBetween(letters[i - 1], letters[i]);
    letters[i].pen.x = x;
    x += WidthOf(letters[i]);
    if (style.width > 0 && x > style.width && letter != ' ' && breakEnd > lineStart) {
      EndLine(lineStart, breakEnd, style);
      lineStart = breakNext;
      i = breakNext - 1;
      x = 0;
    } else if (letter == ' ' || letter == '/') {
      breakEnd = letter == ' ' ? i : i + 1;
      breakNext = i + 1;
    }
  }
  EndLine(lineStart, letters.size(), style);
}

void TextBlock::EndLine(size_t first, size_t end, const TextStyle& style) {
  float largest = 0;
  for (size_t i = first; i < end; ++i) largest = std::max(largest, letters[i].size);
  const float width = end > first ? letters[end - 1].pen.x + WidthOf(letters[end - 1]) : 0;
  if (largest == 0) largest = style.size;
  const float height = largest * style.lineHeight, usualHeight = style.size * style.lineHeight;
  const float shift = style.align == Align::Left ? 0 : style.align == Align::Right ? -width : -width / 2;
  // The lower edge of this line, where 0 is that of a first line with letters of the style's size.
  const float lowerEdge = usualHeight - size.y - height;
  // Centre capitals vertically in their line: the larger the letters, the higher they are above its lower edge.
  const float margin = (style.lineHeight - CapitalHeight(style.font)) / 2;
  const float y = lowerEdge + (largest - style.size) * margin;
  for (size_t i = first; i < end; ++i) {
    letters[i].pen.x += shift;
    letters[i].pen.y = letters[i].letter ? y : y - letters[i].size * iconDepth;
  }
  size = {std::max(size.x, width), size.y + height};
  ++lines;
}

}  // namespace engine
