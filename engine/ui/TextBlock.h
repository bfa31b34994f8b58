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
  Align align = Align::Left;
  bool plain = false;  // ignores mark-up
  bool operator==(const TextStyle&) const = default;
};

// A text with its mark-up parsed and its lines broken. A line that gets too wide breaks at its last space, or after a
// slash, as in addresses. A single word that is too long sticks out. Supported mark-up:
//   <color=red> <color=#RRGGBB> <size=35> <size=150%> <b> <smallcaps>, each with its closing tag, [RRGGBB] to [-],
//   <sprite name="gold"/>
//
// Positions are relative to the first line, with y pointing up: to its left end, its centre or its right end, depending
// on the alignment, and to its baseline.
class TextBlock {
 public:
  struct Letter {
    char32_t letter = 0;  // 0 for an icon
    int icon = 0;
    Font font = Font::Text;
    float size = 0;
    Vector2 pen;
    std::optional<Colour> colour;  // replaces the text's own colour
  };

  void Set(std::string_view text, const TextStyle& style);
  // Replaces the end with "…", so that the text has at most this many lines and none is wider than the style allows.
  // The style must have a width.
  void Shorten(const TextStyle& style, int maxLines);

  const std::vector<Letter>& Letters() const { return letters; }
  Vector2 Size() const { return size; }  // including all lines
  int LineCount() const { return lines; }

 private:
  // The letters from `first` to before `end` are a line. The next line begins at `next`: a space or line break between
  // them belongs to neither.
  struct Line {
    size_t first, end, next;
    bool isLast = false;
  };

  void BreakLines(const TextStyle& style);
  Line FindLine(size_t first, float maxWidth);
  void PlaceLine(const Line& line, const TextStyle& style);

  std::vector<Letter> letters;
  Vector2 size;
  int lines = 0;
};

std::u32string DecodeUtf8(std::string_view utf8);

}  // namespace engine
