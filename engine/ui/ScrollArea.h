#pragma once
#include "engine/core/Rect.h"

namespace engine {

// Scrolled content, and the view through which the player sees a part of it. Both rectangles are in the same space,
// where x counts to the right and y upwards. The view stays where it is: to scroll, the content moves.
struct ScrollArea {
  Rect view, content;

  // How far the content is scrolled: (0, 0) shows its bottom left, (1, 1) its top right. Values outside this range
  // leave a gap between the edge of the content and that of the view.
  Vector2 Fraction() const;

  // How far the content has to move...
  Vector2 MovementTo(Vector2 fraction) const;         // ...until it is scrolled this far
  Vector2 MovementToShow(const Rect& visible) const;  // ...until this rectangle, which moves with it, is in the view
  Vector2 MovementToCloseGaps() const;  // ...until it covers the view, or if it is too small, the top left

 private:
  Vector2 Hidden() const;  // how much larger the content is than the view; 0 if all of it fits
};

}  // namespace engine
