/*
 * Lays out a text and paints it inside its element. Look combines the style with the label's own
 * font, size and tint. WholeText lays the text out with that, and VisibleText replaces the result
 * with a smaller one if lines can't wrap and don't fit. TextArea then places it by its alignment,
 * and Paint draws it in layers. Both layouts are kept in mutable members, so a returned reference
 * shows the new layout after the next change.
 */
#include "engine/ui/Label.h"

#include "engine/scene/Description.h"
#include "engine/ui/FitText.h"
#include "engine/ui/UiAtlas.h"

namespace engine {

void Label::Describe(Description<Label>& d) {
  d.Inherit<Element>();
  FIELDS(text, style, font, fontSize, lineHeight, align, vertical, wraps, outline, outlineColour, shadow, halo,
         haloColour, shadowColour);
  d.AddField("plain", &Label::ignoresMarkUp);
}

void Label::SetText(std::string_view value) {
  if (text == value) return;
  text = value;
  // The size of the content depends on the text, so the layout may have to change with it.
  Owner().InvalidateLayout();
}

LabelLook Label::Look() const {
  // A copy, because LookOf returns an entry that all labels of this style share.
  LabelLook look = LookOf(style);
  // Text doubles as "not set", so a label can't use it to override a style with another font.
  if (font != Font::Text) look.font = font;
  if (fontSize > 0) look.size = fontSize;
  const bool hasTint = Tint().WithAlpha(1) != colours::white;
  // White with an alpha of 0.5 isn't a tint: the colour of the style stays and only gets that
  // alpha.
  look.colour = hasTint ? Tint() : look.colour.WithAlpha(Tint().a);
  return look;
}

// Layout

const TextBlock& Label::WholeText() const {
  const LabelLook look = Look();
  whole.Set(text, {.font = look.font,
                   .size = look.size,
                   .lineHeight = lineHeight,
                   .width = wraps ? Local().width : 0,
                   .align = align,
                   .ignoresMarkUp = ignoresMarkUp});
  return whole;
}

const TextBlock& Label::VisibleText() const {
  const TextBlock& original = WholeText();
  const Vector2 area = Local().Size();
  const bool canBeTooWide = !wraps && area.x > 0;  // an element without a width doesn't limit its text
  if (!canBeTooWide) return original;

  const TextStyle fittedStyle = StyleToFit(original, area);
  if (fittedStyle == original.Style()) return original;
  fitted.Set(text, fittedStyle);
  return fitted;
}

Vector2 Label::ContentSize() const {
  // Measures the whole text, not the visible one. Otherwise, a label that was made smaller would
  // only ask for the space it already has.
  return text.empty() ? Vector2{} : WholeText().Size();
}

Rect Label::TextArea() const {
  const Vector2 size = VisibleText().Size();
  const Rect& element = Local();
  Rect area{.width = size.x, .height = size.y};
  // Centred on both axes first; each alignment then moves one of them. In an element from x = 0 to
  // 200, a text 80 wide starts at 60, or at 120 if aligned right.
  area.SetCentre(element.Centre());
  if (align == Align::Left) area.x = element.x;
  if (align == Align::Right) area.x = element.MaxX() - size.x;
  if (vertical == VerticalAlign::Top) area.y = element.MaxY() - size.y;
  if (vertical == VerticalAlign::Bottom) area.y = element.y;
  return area;
}

// Painting

void Label::Paint(Painter& painter) const {
  if (text.empty()) return;
  const Rect area = TextArea();
  const Vector2 topLeft{area.x, area.MaxY()};
  // Each layer covers the ones before it, so the order is halo, shadow, outline, text.
  if (halo > 0) PaintSilhouette(painter, topLeft, haloColour, {.blur = halo});
  if (shadow) {
    // Stays at 2 up to a font size of 48; a size of 72 gives 3.
    const float distance = std::max(2.0f, FontSize() / 24);
    // With the same outline as the text, which would hide most of a thinner shadow.
    PaintSilhouette(painter, topLeft - Vector2{0, distance}, shadowColour, {.outline = outline});
  }
  if (outline > 0) PaintSilhouette(painter, topLeft, outlineColour, {.outline = outline});
  PaintText(painter, topLeft);
}

// Paints all letters in one colour, without icons. The text itself is painted over them.
void Label::PaintSilhouette(Painter& painter, Vector2 topLeft, Colour silhouette, const LetterEffect& effect) const {
  // Takes only the alpha of the tint, so a tinted label keeps the colour of its outline but fades
  // along with it.
  const Colour fadedWithText = silhouette * colours::white.WithAlpha(Tint().a);
  for (const TextBlock::Letter& letter : VisibleText().Letters()) {
    if (letter.letter > ' ') PaintLetter(painter, letter, topLeft + letter.pen, fadedWithText, effect);
  }
}

void Label::PaintText(Painter& painter, Vector2 topLeft) const {
  static const Colour disabledColour = Colour::FromHex("#8490AE");
  const Colour colour = IsGreyedOut() ? disabledColour : Look().colour;
  for (const TextBlock::Letter& letter : VisibleText().Letters()) {
    const Vector2 start = topLeft + letter.pen;
    if (letter.IsIcon()) {
      const float size = letter.size * 1.1f;
      // The atlas is asked for the size in pixels, while the icon is drawn in local units.
      const TextureRegion icon = UiAtlas::Shared().Icon(letter.icon, size / painter.UnitsPerPixel());
      painter.Draw(icon, {start.x, start.y, size, size}, colours::white.WithAlpha(Tint().a));
    } else if (letter.letter > ' ') {
      // Words that have a colour from mark-up keep it in a label with a tint, but get a little darker.
      PaintLetter(painter, letter, start, letter.colour ? *letter.colour * Tint() : colour);
    }
  }
}

}  // namespace engine
