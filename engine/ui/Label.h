#pragma once
#include "engine/ui/Element.h"
#include "engine/ui/TextBlock.h"

namespace engine {

enum class VerticalAlign { Top, Middle, Bottom };

// The purpose of a text, which sets its font, size and colour. Size and colour can be overridden.
enum class LabelStyle {
  Plain,    // uses the label's own values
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

// A text with mark-up (see TextBlock). If it wraps, lines break at the edge of the element. Otherwise, it stays as it
// was written while there is enough room. If there isn't, it first shrinks, down to 80 %, then wraps if the element is
// high enough, and finally ends in "…".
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
  const TextBlock& VisibleText() const { return Visible().block; }
  Vector2 Middle() const;  // centre of the visible text, in local space

 private:
  // A text and its style, and how it is laid out.
  struct LaidOutText {
    std::string text;
    TextStyle style;
    TextBlock block;
  };
  // Both are kept until something changes.
  const LaidOutText& Original() const;                     // as it was written, whether there is enough room or not
  const LaidOutText& Visible() const;                      // the same, or a version of it that fits
  void Fit(const LaidOutText& whole, Vector2 area) const;  // into `fitted`

  Vector2 Start() const;
  struct Pass;
  void PaintLetters(Painter& painter, const Pass& pass) const;
  void PaintLetter(Painter& painter, const TextBlock::Letter& letter, Vector2 pen, const Pass& pass) const;
  void PaintIcon(Painter& painter, const TextBlock::Letter& icon, Vector2 pen) const;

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
  bool ignoresMarkUp = false;  // for text typed by players. Content calls it `plain`

  float outline = 0;
  Colour outlineColour = Colour::FromHex("#12141F");
  bool shadow = false;  // for text over the world
  Colour shadowColour = Colour::FromHex("#0B0F1A");
  float halo = 0;
  Colour haloColour = Colour::FromHex("#FF9A20");

  mutable LaidOutText original;
  mutable LaidOutText fitted;  // only used while the original doesn't fit
  mutable Vector2 fittedArea;  // the area for which it was made; 0 if it is out of date
};

}  // namespace engine
