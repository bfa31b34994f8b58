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

// Parses the mark-up of a text, breaks it into lines, and calculates the position of each letter. A line that gets too
// wide breaks at its last space, or after a slash, as in addresses. A single word that is too long sticks out.
//
// Supported mark-up:
//   <color=red> <color=#RRGGBB> <size=35> <size=150%> <b> <smallcaps>, each with its closing tag, [RRGGBB] to [-],
//   <sprite name="gold"/>
class TextBlock {
 public:
  struct Letter {
    char32_t letter = 0;  // 0 for an icon
    int icon = 0;
    Font font = Font::Text;
    float size = 0;
    Vector2 pen;                   // its left end on the baseline, measured from the top left of the block; y points up
    std::optional<Colour> colour;  // replaces the text's own colour

    bool IsIcon() const { return letter == 0; }
  };

  void Set(std::string_view newText, const TextStyle& newStyle);  // no-op if neither has changed

  const TextStyle& Style() const { return style; }
  const std::vector<Letter>& Letters() const { return letters; }
  Vector2 Size() const { return size; }
  int LineCount() const { return static_cast<int>(lines.size()); }

 private:
  struct Line {
    size_t first, end;  // its letters: from `first` up to but not including `end`
    float width;
    std::optional<size_t> next;  // where the next line begins; empty after the last one
  };

  void BreakIntoLines();
  std::vector<Line> FillParagraph(size_t first);
  std::vector<Line> FillLines(size_t first, float width);
  Line FillLine(size_t first, float width);
  static float Longest(const std::vector<Line>& lines);  // the width of the longest one
  bool IsTooLong() const;
  void PlaceLines();

  std::string text;
  TextStyle style;
  std::vector<Letter> letters;
  std::vector<Line> lines;  // empty before the first call of Set
  Vector2 size;             // that of the whole block
};

}  // namespace engine
