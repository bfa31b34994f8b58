#pragma once
#include "engine/ui/Element.h"
#include "engine/ui/TextBlock.h"

namespace engine {

enum class VerticalAlign { Top, Middle, Bottom };

// A text with mark-up (see TextBlock). It breaks its lines where its element ends, if it wraps.
class Label : public Element {
 public:
  static void Describe(Description<Label>& d);

  const std::string& Text() const { return text; }
  void SetText(std::string_view value);  // costs nothing if it says so already

  void SetFont(Font value) { Change(font, value); }
  float FontSize() const { return fontSize; }
  void SetFontSize(float value) { Change(fontSize, value); }
  void SetOutline(float width, Colour newColour) { outline = width, outlineColour = newColour; }

  Vector2 ContentSize() const override;
  void Paint(Painter& painter) const override;

 private:
  struct Pass;
  const TextBlock& Block() const;
  void PaintLetters(Painter& painter, const Pass& pass) const;
  void PaintIcon(Painter& painter, const TextBlock::Letter& icon, Vector2 pen) const;
  Vector2 Start() const;

  std::string text;
  Font font = Font::Text;
  float fontSize = 16, lineHeight = 1.3f;
  Align align = Align::Centre;
  VerticalAlign vertical = VerticalAlign::Middle;
  bool wraps = false;
  std::vector<IconName> icons;  // what <sprite=0/> and so on show

  float outline = 0;
  Colour outlineColour = Colour::FromHex("#12141F");
  bool shadow = false;  // over the world
  Colour shadowColour = Colour::FromHex("#0B0F1A");
  float halo = 0;
  Colour haloColour = Colour::FromHex("#FF9A20");

  mutable TextBlock block;
  mutable std::string shownText;
  mutable TextStyle shownStyle;
};

}  // namespace engine
