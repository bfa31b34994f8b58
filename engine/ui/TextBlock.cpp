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

void TextBlock::Set(std::string_view newText, const TextStyle& newStyle) {
  const bool isUpToDate = lines > 0 && text == newText && style == newStyle;
  if (isUpToDate) return;

  text = newText;
  style = newStyle;
  letters.clear();
  ReadMarkUp(text, style, letters);
  BreakLines();

  const auto isTooLarge = [this] { return lines > style.maxLines || size.x > style.width; };
  while (style.maxLines > 0 && isTooLarge() && letters.size() > 1) {
    letters.pop_back();
    letters.back().letter = U'…';  // the next round removes it again, and replaces the letter before it
    BreakLines();
  }
}

void TextBlock::BreakLines() {
  size = {};
  lines = 0;
  std::optional<size_t> next = 0;
  while (next) {
    const Line line = FillLine(*next);
    PlaceLine(line);
    next = line.next;
  }
}

// Puts letters next to each other, starting at x = 0, until there is no more room. The word that didn't fit begins the
// next line, where its letters get new positions.
TextBlock::Line TextBlock::FillLine(size_t first) {
  std::optional<Line> withoutLastWord;  // empty while there is only one word, which can't be broken
  float x = 0;
  for (size_t i = first; i < letters.size(); ++i) {
    const char32_t letter = letters[i].letter;
    if (letter == '\n') return {.first = first, .end = i, .next = i + 1};

    if (i > first) x += KerningBetween(letters[i - 1], letters[i]);
    letters[i].pen.x = x;
    x += WidthOf(letters[i]);
    const bool isTooWide = style.width > 0 && x > style.width && letter != ' ';  // a space may stick out
    if (isTooWide && withoutLastWord) return *withoutLastWord;

    if (letter == ' ' || letter == '/') {
      const size_t end = letter == ' ' ? i : i + 1;  // a slash stays in the line, a space disappears
      if (end > first) withoutLastWord = {.first = first, .end = end, .next = i + 1};
    }
  }
  return {.first = first, .end = letters.size(), .next = {}};
}

// Aligns the line and places it below the previous ones.
void TextBlock::PlaceLine(const Line& line) {
  const bool isEmpty = line.first == line.end;
  const float width = isEmpty ? 0 : letters[line.end - 1].pen.x + WidthOf(letters[line.end - 1]);
  float largest = isEmpty ? style.size : 0;
  for (size_t i = line.first; i < line.end; ++i) largest = std::max(largest, letters[i].size);

  // Capitals are centred in their line. So this much of it is above the baseline, relative to the size of its letters:
  const float aboveBaseline = (style.lineHeight + CapitalHeight(style.font)) / 2;
  // Each line is below the previous ones. Larger letters push their baseline further down.
  const float baseline = -size.y - (largest - style.size) * aboveBaseline;

  const float shift = style.align == Align::Left ? 0 : style.align == Align::Right ? -width : -width / 2;
  for (size_t i = line.first; i < line.end; ++i) {
    const bool isIcon = letters[i].letter == 0;
    letters[i].pen.x += shift;
    letters[i].pen.y = isIcon ? baseline - letters[i].size * iconDepth : baseline;
  }
  size = {std::max(size.x, width), size.y + largest * style.lineHeight};
  ++lines;
}

}  // namespace engine
