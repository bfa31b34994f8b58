#pragma once
#include "engine/render/drawing/Painter.h"
#include "engine/ui/TextBlock.h"

namespace engine {

// Changes the shape of a letter. Both are in canvas units.
struct LetterEffect {
  float outline = 0;  // expands the letter by this much on all sides
  float blur = 0;
};

// Paints a letter whose left end is at this point of the element, on the baseline.
void PaintLetter(Painter& painter, const TextBlock::Letter& letter, Vector2 start, Colour colour,
                 const LetterEffect& effect = {});

}  // namespace engine
