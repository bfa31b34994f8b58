#pragma once
#include "engine/ui/Element.h"
#include "engine/ui/TextBlock.h"

namespace engine {

enum class VerticalAlign { Top, Middle, Bottom };

// What a text is; its font, size and colour follow from it. Size and colour can be set apart as well.
enum class LabelStyle {
  Plain,    // sets its own values
  Screen,   // the name of a screen
  Title,    // of a panel or window
  Heading,  // within a panel
  Text,
  Line,    // what names a value
  Quiet,   // explains something else
  Note,    // seldom read
  Value,   // a figure or a word that counts
  Number,  // in the corner of a cell, in a badge
  Button,
  Main,  // on the main button
  Key,
};

// A text with mark-up (see TextBlock). It breaks its lines where its element ends, if it wraps. Otherwise what is too
// long gets smaller, down to 80 %, then breaks if its element is high enough, and then ends in "…".
class Label : public Element {
 public:
  static void Describe(Description<Label>& d);

  const std::string& Text() const { return text; }
  void SetText(std::string_view value);  // costs nothing if it says so already

  void SetStyle(LabelStyle value) { Change(style, value); }
  float FontSize() const;
  void SetFontSize(float value) { Change(fontSize, value); }

  Vector2 ContentSize() const override;
  void Paint(Painter& painter) const override;
  const TextBlock& Shown() const;
  Vector2 Middle() const;  // of what is shown, in its own space

 private:
  struct Pass;
  const TextBlock& Block() const;
  void Fit(Vector2 room) const;
  void PaintLetters(Painter& painter, const Pass& pass) const;
  void PaintIcon(Painter& painter, const TextBlock::Letter& icon, Vector2 pen) const;
  Vector2 Start() const;

  engine::Font Font() const;
  Colour Tone() const;

  std::string text;
  LabelStyle style = LabelStyle::Plain;
  engine::Font font = engine::Font::Text;  // of a plain one
  float fontSize = 0;                      // 0: the style decides, as it does where the colour is white
  float lineHeight = 1.3f;
  Align align = Align::Centre;
  VerticalAlign vertical = VerticalAlign::Middle;
  bool wraps = false;
  bool plain = false;  // shows what a player has typed: letters are letters, never mark-up

  float outline = 0;
  Colour outlineColour = Colour::FromHex("#12141F");
  bool shadow = false;  // over the world
  Colour shadowColour = Colour::FromHex("#0B0F1A");
  float halo = 0;
  Colour haloColour = Colour::FromHex("#FF9A20");

  mutable TextBlock block;
  mutable std::string shownText;
  mutable TextStyle shownStyle;

  mutable TextBlock fitted;
  mutable Vector2 fittedRoom;
  mutable float fittedSize = 0;
};

}  // namespace engine
