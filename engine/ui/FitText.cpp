#include "engine/ui/FitText.h"

#include <algorithm>

namespace engine {

TextStyle StyleToFit(const TextBlock& text, Vector2 area) {
  TextStyle style = text.Style();
  constexpr float rounding = 0.5f;
  const float width = text.Size().x;
  if (width <= area.x + rounding) return style;

  constexpr float smallestScale = 0.8f;
  const float neededScale = area.x / width;
  if (neededScale >= smallestScale) {
    style.size *= neededScale;
    return style;
  }

  style.size *= smallestScale;
  style.width = area.x;  // lines break here
  const auto linesWithRoom = static_cast<int>(area.y / (style.size * style.lineHeight));
  style.maxLines = std::max(linesWithRoom, text.LineCount());  // the lines it already has stay, even without room
  return style;
}

}  // namespace engine
