#pragma once
#include "engine/ui/Element.h"
#include "engine/ui/PaintLetter.h"
#include "engine/ui/TextBlock.h"

namespace engine {

enum class VerticalAlign { Top, Middle, Bottom };

// The purpose of a text, which sets its font, size and colour. Size and colour can be overridden.
enum class LabelStyle {
  Plain,    // white, in the label's own `font`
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

// A text with mark-up (see TextBlock).
//
// If it `wraps`, lines break at the edge of the element. Otherwise, they only break where the text says so. If the
// element is too narrow for that, the text is made to fit (see StyleToFit).
//
// The text has the colour of its style. A tint (see Element::SetTint) replaces that colour, unless the tint is white.
// Words that have a colour from mark-up keep it, multiplied by the tint. Whatever is painted with the text, such as its
// icons and its shadow, only gets the alpha of the tint.
class Label : public Element {
 public:
  static void Describe(Description<Label>& d);

  const std::string& Text() const { return text; }
  void SetText(std::string_view value);  // no-op if the text is the same

  void SetStyle(LabelStyle value) { Change(style, value); }
  float FontSize() const;
  void SetFontSize(float value) { Change(fontSize, value); }

  Vector2 ContentSize() const override;
  void Paint(Painter& painter) const override;
  const TextBlock& VisibleText() const;  // after it was made to fit
  Rect TextArea() const;                 // where the visible text is, in local space

 private:
  const TextBlock& WholeText() const;  // as it would be if the element were large enough
  // Paints all letters in one colour, without icons. Used for what is behind the text: halo, shadow and outline.
  void PaintSilhouette(Painter& painter, Vector2 topLeft, Colour silhouette, const LetterEffect& effect) const;
  void PaintText(Painter& painter, Vector2 topLeft) const;

  engine::Font Font() const;
  Colour TextColour() const;

  std::string text;
  LabelStyle style = LabelStyle::Plain;
  engine::Font font = engine::Font::Text;  // for the Plain style
  float fontSize = 0;                      // 0 means the size of the style
  float lineHeight = 1.3f;
  Align align = Align::Centre;
  VerticalAlign vertical = VerticalAlign::Middle;
  bool wraps = false;
  bool ignoresMarkUp = false;  // for text typed by players. Content calls this `plain`

  float outline = 0;
  Colour outlineColour = Colour::FromHex("#12141F");
  bool shadow = false;  // for text over the world
  Colour shadowColour = Colour::FromHex("#0B0F1A");
  float halo = 0;
  Colour haloColour = Colour::FromHex("#FF9A20");

  // Kept until the text or its style changes, because laying them out takes time.
  mutable TextBlock whole;
  mutable TextBlock fitted;  // only used if the whole text doesn't fit
};

}  // namespace engine
