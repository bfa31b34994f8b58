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
  float lineHeight = 1.3f;  // in sizes
  float width = 0;          // where lines break; 0: only where the text says so
  Align align = Align::Left;
  bool plain = false;  // no mark-up
};

// A text with its mark-up understood and its lines broken. Its origin is the left (or middle, or right) end of the
// first line, if that has the style's size; y grows upwards, so further lines, and a first one that is larger, lie
// below 0.
//   <color=red> <color=#RRGGBB> <size=35> <size=150%> <b> <smallcaps>, each with its closing tag, [RRGGBB] to [-],
//   <sprite name="gold"/>
class TextBlock {
 public:
  struct Letter {
    char32_t letter = 0;  // 0: an icon
    int icon = 0;
    Font font = Font::Text;
    float size = 0;
    Vector2 pen;
    std::optional<Colour> colour;  // in place of the text's own
  };

  void Set(std::string_view text, const TextStyle& style);
  // Puts "…" in place of its end, until it has no more lines than these and none wider than the style says.
  void Shorten(const TextStyle& style, int mostLines);

  const std::vector<Letter>& Letters() const { return letters; }
  Vector2 Size() const { return size; }  // as high as all its lines
  int Lines() const { return lines; }

 private:
  void BreakLines(const TextStyle& style);
  void EndLine(size_t first, size_t end, const TextStyle& style);

  std::vector<Letter> letters;
  Vector2 size;
  int lines = 0;
};

std::u32string Decoded(std::string_view utf8);

}  // namespace engine
