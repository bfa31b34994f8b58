#pragma once
#include "engine/core/Colour.h"
#include "engine/ui/Font.h"

namespace engine {

// The purpose of a text, which decides what it looks like.
enum class LabelStyle {
  Plain,
  Screen,   // title of a screen
  Title,    // title of a panel or window
  Heading,  // heading within a panel
  Text,
  Line,    // names a value next to it
  Quiet,   // explains something else
  Note,    // rarely read
  Value,   // an important number or word
  Number,  // in the corner of a cell or in a badge
  Button,
  Main,  // on the main button
  Key,
};

struct LabelLook {
  Font font;
  float size;
  Colour colour;
};
const LabelLook& LookOf(LabelStyle style);

}  // namespace engine
