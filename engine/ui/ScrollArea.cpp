#include "engine/ui/ScrollArea.h"

#include <algorithm>

#include "engine/core/Maths.h"

namespace engine {

Vector2 ScrollArea::Hidden() const {
  return {std::max(0.0f, content.width - view.width), std::max(0.0f, content.height - view.height)};
}

Vector2 ScrollArea::Fraction() const {
  const auto fraction = [](float scrolled, float hidden) {
    if (hidden > 0) return scrolled / hidden;
    return scrolled > 0 ? 1.0f : 0.0f;  // all of it fits, but it may have been dragged out of the view
  };
  const Vector2 scrolled = view.Min() - content.Min();  // how far the content extends beyond the view's bottom left
  const Vector2 hidden = Hidden();
  return {fraction(scrolled.x, hidden.x), fraction(scrolled.y, hidden.y)};
}

Vector2 ScrollArea::MovementTo(Vector2 fraction) const {
  const Vector2 hidden = Hidden();
  const Vector2 newCorner = view.Min() - fraction * hidden;  // the bottom left of the content
  const Vector2 movement = newCorner - content.Min();
  return {hidden.x > 0 ? movement.x : 0, hidden.y > 0 ? movement.y : 0};
}

Vector2 ScrollArea::MovementToShow(const Rect& visible) const {
  return {Clamp(visible.x, view.x, view.MaxX() - visible.width) - visible.x,
          Clamp(visible.y, view.y, view.MaxY() - visible.height) - visible.y};
}

Vector2 ScrollArea::MovementToCloseGaps() const {
  // Between the edge of the view and that of the content. Negative where the content extends beyond the view.
  const float leftGap = content.x - view.x, rightGap = view.MaxX() - content.MaxX();
  const float bottomGap = content.y - view.y, topGap = view.MaxY() - content.MaxY();
  const Vector2 hidden = Hidden();

  // Content that is smaller than the view always leaves a gap somewhere. It goes to the top left.
  Vector2 movement;
  if (leftGap > 0 || hidden.x == 0)
    movement.x = -leftGap;
  else if (rightGap > 0)
    movement.x = rightGap;

  if (topGap > 0 || hidden.y == 0)
    movement.y = topGap;
  else if (bottomGap > 0)
    movement.y = -bottomGap;
  return movement;
}

}  // namespace engine
