#pragma once
#include "engine/core/Vector.h"
#include "engine/render/device/Image.h"

namespace engine {

// What the interface is written in: most things in Text and Bold, names, titles and big numbers in Title.
enum class Font { Text, Bold, Title };

// Measures are for a size of 1, and the same at every size: a text breaks its lines alike in every window.
float Advance(Font font, char32_t letter);
float Kerning(Font font, char32_t left, char32_t right);
float CapitalHeight(Font font);

// How a letter is drawn. Lengths are pixels.
struct LetterForm {
  Font font = Font::Text;
  char32_t letter = 0;
  float size = 16;
  float outline = 0;  // grown by this on all sides
  float blur = 0;     // spread by this, for a halo
  float shift = 0;    // from 0 to 1: where it begins within its first pixel
};

struct DrawnLetter {
  Image image;     // white
  Vector2 offset;  // from the pen to the image's bottom left
};
DrawnLetter DrawLetter(const LetterForm& form);

}  // namespace engine
