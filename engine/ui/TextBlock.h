#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Colour.h"
#include "engine/ui/Font.h"

namespace engine {

enum class Align { Left, Centre, Right };

struct TextStyle {
  Font font = Font::Text;
  float size = 16;
  float lineHeight = 1.3f;  // relative to the font size
  float width = 0;          // where lines break; 0 means only at line breaks in the text
  int maxLines = 0;         // text that needs more lines, or doesn't fit the width, ends in "…"; 0 means unlimited
  Align align = Align::Left;
  bool ignoresMarkUp = false;
  bool operator==(const TextStyle&) const = default;
};

// A text with its mark-up parsed and its lines broken. A line that gets too wide breaks at its last space, or after a
// slash, as in addresses. A single word that is too long sticks out. Supported mark-up:
//   <color=red> <color=#RRGGBB> <size=35> <size=150%> <b> <smallcaps>, each with its closing tag, [RRGGBB] to [-],
//   <sprite name="gold"/>
//
// All lines are aligned at x = 0: their left ends, their centres or their right ends. y = 0 is the baseline of the
// first line, and up is positive. Letters that are larger than the style's size make their line higher. In the first
// line, that moves the baseline below 0, so that the top of the text stays where it is.
class TextBlock {
 public:
  struct Letter {
    char32_t letter = 0;  // 0 for an icon
    int icon = 0;
    Font font = Font::Text;
    float size = 0;
    Vector2 pen;                   // where it begins, on the baseline
    std::optional<Colour> colour;  // replaces the text's own colour
  };

  void Set(std::string_view newText, const TextStyle& newStyle);  // no-op if neither has changed

  const TextStyle& Style() const { return style; }
  const std::vector<Letter>& Letters() const { return letters; }
  Vector2 Size() const { return size; }  // including all lines
  int LineCount() const { return lines; }

 private:
  // The letters from `first` up to but not including `end`.
  struct Line {
    size_t first, end;
    std::optional<size_t> next;  // where the next line begins; empty after the last one
  };

  void BreakLines();
  Line FillLine(size_t first);
  void PlaceLine(const Line& line);

  std::string text;
  TextStyle style;
  std::vector<Letter> letters;
  Vector2 size;
  int lines = 0;  // 0 before the first call of Set
};

std::u32string DecodeUtf8(std::string_view utf8);

}  // namespace engine
