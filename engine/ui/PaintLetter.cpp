#include "engine/ui/PaintLetter.h"

#include "engine/ui/UiAtlas.h"

namespace engine {

// The atlas draws an image of each letter. To stay sharp, the image has to be painted on whole pixels of the window.
//
// Vertically, the letter is simply moved to the nearest pixel. Horizontally, that would make the gaps between letters
// uneven. So letters are moved to the nearest quarter of a pixel, and there are up to four images of each letter: one
// for each quarter. For example, a letter at 20.3 pixels is moved to 20.25. So it is painted at column 20, with the
// image in which the letter is shifted by 0.25.
void PaintLetter(Painter& painter, const TextBlock::Letter& letter, Vector2 start, Colour colour,
                 const LetterEffect& effect) {
  // The image usually has as many pixels as it covers in the window. But blurred letters can do with fewer in a large
  // window, where they would otherwise fill the atlas.
  constexpr float pixelsPerBlur = 10;
  const float unitsPerPixel = std::max(painter.UnitsPerPixel(), effect.blur / pixelsPerBlur);

  const Vector2 inWindow = (start + painter.Origin()) / unitsPerPixel;
  const float x = std::floor(inWindow.x * 4 + 0.5f) / 4;
  const float column = std::floor(x), row = std::floor(inWindow.y + 0.5f);
  const UiAtlas::Letter& image = UiAtlas::Shared().Get({.font = letter.font,
                                                        .letter = letter.letter,
                                                        .size = letter.size / unitsPerPixel,
                                                        .outline = effect.outline / unitsPerPixel,
                                                        .blur = effect.blur / unitsPerPixel,
                                                        .shift = x - column});

  const Vector2 corner = (Vector2{column, row} + image.offset) * unitsPerPixel - painter.Origin();
  const Vector2 size = image.region.size * unitsPerPixel;
  painter.Draw(image.region, {corner.x, corner.y, size.x, size.y}, colour);
}

}  // namespace engine
