#pragma once
#include "engine/ui/Element.h"
#include "engine/ui/LabelStyle.h"
#include "engine/ui/PaintLetter.h"
#include "engine/ui/TextBlock.h"

namespace engine {

enum class VerticalAlign { Top, Middle, Bottom };

// A text with mark-up (see TextBlock).
//
// If it `wraps`, lines break at the edge of the element. Otherwise, they only break where the text says so, and text
// that is too wide is made smaller (see StyleToFit).
//
// Its font, size and colour are those of its style, but a label can have its own: a `font` other than Text, a
// `fontSize`, and a tint (see Element::SetTint). White means that there is no tint.
class Label : public Element {
 public:
  static void Describe(Description<Label>& d);

  const std::string& Text() const { return text; }
  void SetText(std::string_view value);  // no-op if the text is the same

  void SetStyle(LabelStyle value) { Change(style, value); }
  float FontSize() const { return Look().size; }
  void SetFontSize(float value) { Change(fontSize, value); }

  Vector2 ContentSize() const override;
  void Paint(Painter& painter) const override;
  const TextBlock& VisibleText() const;  // after it was made to fit
  Rect TextArea() const;                 // where the visible text is, in local space

 private:
  LabelLook Look() const;
  const TextBlock& WholeText() const;  // as it would be if the element were large enough
  void PaintSilhouette(Painter& painter, Vector2 topLeft, Colour silhouette, const LetterEffect& effect) const;
  void PaintText(Painter& painter, Vector2 topLeft) const;

  std::string text;
  LabelStyle style = LabelStyle::Plain;
  Font font = Font::Text;
  float fontSize = 0;  // 0 means the size of the style
  float lineHeight = 1.3f;
  Align align = Align::Centre;
  VerticalAlign vertical = VerticalAlign::Middle;
  bool wraps = false;
  bool ignoresMarkUp = false;  // for text typed by players

  float outline = 0;
  Colour outlineColour = Colour::FromHex("#12141F");
  bool shadow = false;  // for text over the world
  Colour shadowColour = Colour::FromHex("#0B0F1A");
  float halo = 0;
  Colour haloColour = Colour::FromHex("#FF9A20");

  // Results of VisibleText and WholeText. They are only laid out again if the text or its style has changed.
  mutable TextBlock whole;
  mutable TextBlock fitted;  // only used if the whole text doesn't fit
};

}  // namespace engine
