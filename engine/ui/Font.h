#pragma once
#include "engine/core/Vector.h"
#include "engine/render/device/Image.h"

namespace engine {

// The fonts of the interface. Most texts use Text and Bold; names, titles and big numbers use Title.
enum class Font { Text, Bold, Title };

// Measurements are for a font size of 1 and scale linearly, so that lines break at the same points in every window.
float Advance(Font font, char32_t letter);
float Kerning(Font font, char32_t left, char32_t right);
float CapitalHeight(Font font);

// How to draw a letter. Lengths are in pixels.
struct GlyphStyle {
  Font font = Font::Text;
  char32_t letter = 0;
  float size = 16;
  float outline = 0;  // expands the letter by this much on all sides
  float blur = 0;     // blurs it by this much, for a halo
  float shift = 0;    // horizontal offset within the first pixel, from 0 to 1
};

struct GlyphImage {
  Image image;     // white
  Vector2 offset;  // from the pen position to the bottom left of the image
};
GlyphImage RenderGlyph(const GlyphStyle& style);

}  // namespace engine
