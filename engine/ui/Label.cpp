#include "engine/ui/Label.h"

#include "engine/scene/Description.h"
#include "engine/ui/FitText.h"
#include "engine/ui/UiAtlas.h"

namespace engine {

namespace {

struct LabelLook {
  Font font;
  float size;
  Colour colour;
};

const LabelLook& LookOf(LabelStyle style) {
  static const auto hex = [](const char* text) { return Colour::FromHex(text); };
  static const Colour light = hex("#F4E9D2");
  using enum LabelStyle;
  static const std::map<LabelStyle, LabelLook> looks{
      {Plain, {Font::Text, 16, colours::white}}, {Screen, {Font::Title, 34, light}},
      {Title, {Font::Title, 26, light}},         {Heading, {Font::Title, 20, light}},
      {Text, {Font::Text, 16, hex("#E0D8C6")}},  {Line, {Font::Text, 16, hex("#B4BED3")}},
      {Quiet, {Font::Text, 14, hex("#9AA6C2")}}, {Note, {Font::Text, 12, hex("#8490AE")}},
      {Value, {Font::Bold, 16, light}},          {Number, {Font::Bold, 13, light}},
      {Button, {Font::Bold, 18, light}},         {Main, {Font::Bold, 20, hex("#2A1606")}},
      {Key, {Font::Bold, 12, hex("#D9CDB4")}},
  };
  return looks.at(style);
}

}  // namespace

void Label::Describe(Description<Label>& d) {
  d.Inherit<Element>();
  FIELDS(text, style, font, fontSize, lineHeight, align, vertical, wraps, outline, outlineColour, shadow, halo,
         haloColour, shadowColour);
  d.AddField("plain", &Label::ignoresMarkUp);
}

void Label::SetText(std::string_view value) {
  if (text == value) return;
  text = value;
  Owner().InvalidateLayout();
}

Font Label::Font() const {
  return style == LabelStyle::Plain ? font : LookOf(style).font;
}

float Label::FontSize() const {
  return fontSize > 0 ? fontSize : LookOf(style).size;
}

// Layout

const TextBlock& Label::WholeText() const {
  whole.Set(text, {.font = Font(),
                   .size = FontSize(),
                   .lineHeight = lineHeight,
                   .width = wraps ? Local().width : 0,
                   .align = align,
                   .ignoresMarkUp = ignoresMarkUp});
  return whole;
}

const TextBlock& Label::VisibleText() const {
  const TextBlock& original = WholeText();
  const Vector2 area = Local().Size();
  if (wraps) return original;        // its lines already break at the edge
  if (area.x <= 0) return original;  // an element without a width doesn't limit its text

  const TextStyle fittedStyle = StyleToFit(original, area);
  if (fittedStyle == original.Style()) return original;
  fitted.Set(text, fittedStyle);
  return fitted;
}

Vector2 Label::ContentSize() const {
  return text.empty() ? Vector2{} : WholeText().Size();
}

Vector2 Label::Middle() const {
  const Rect& area = Local();
  const Vector2 half = VisibleText().Size() / 2;
  Vector2 middle = area.Centre();
  if (align == Align::Left) middle.x = area.x + half.x;
  if (align == Align::Right) middle.x = area.MaxX() - half.x;
  if (vertical == VerticalAlign::Top) middle.y = area.MaxY() - half.y;
  if (vertical == VerticalAlign::Bottom) middle.y = area.y + half.y;
  return middle;
}

Vector2 Label::Origin() const {
  // At x = 0, a TextBlock has the left ends, centres or right ends of its lines. Find where these belong.
  const Rect& area = Local();
  float x = area.Centre().x;
  if (align == Align::Left) x = area.x;
  if (align == Align::Right) x = area.MaxX();

  // At y = 0, it has the baseline of the first line. Capitals stand on the baseline, and are centred in the line.
  const TextBlock& visible = VisibleText();
  const float top = Middle().y + visible.Size().y / 2;
  const float middleOfFirstLine = top - visible.Style().size * lineHeight / 2;
  const float heightOfCapitals = visible.Style().size * CapitalHeight(Font());
  const float baseline = middleOfFirstLine - heightOfCapitals / 2;
  return {x, baseline};
}

// Painting

void Label::Paint(Painter& painter) const {
  if (text.empty()) return;
  if (halo > 0) PaintSilhouette(painter, haloColour, {.blur = halo});
  if (shadow) {
    const float distance = std::max(2.0f, FontSize() / 24);
    PaintSilhouette(painter, shadowColour, {.outline = outline}, {0, -distance});
  }
  if (outline > 0) PaintSilhouette(painter, outlineColour, {.outline = outline});
  PaintText(painter);
}

void Label::PaintSilhouette(Painter& painter, Colour silhouette, const LetterEffect& effect, Vector2 shift) const {
  const Colour visibleColour = silhouette * colours::white.WithAlpha(Tint().a);
  const Vector2 origin = Origin() + shift;
  for (const TextBlock::Letter& letter : VisibleText().Letters()) {
    if (letter.letter > ' ') PaintLetter(painter, letter, origin + letter.pen, visibleColour, effect);
  }
}

void Label::PaintText(Painter& painter) const {
  static const Colour disabledColour = Colour::FromHex("#8490AE");
  const Colour mainColour = IsGreyedOut() ? disabledColour : TextColour();
  const Vector2 origin = Origin();
  for (const TextBlock::Letter& letter : VisibleText().Letters()) {
    const Vector2 start = origin + letter.pen;
    const bool isIcon = letter.letter == 0;
    if (isIcon) {
      const float size = letter.size * 1.1f;
      const TextureRegion icon = UiAtlas::Shared().Icon(letter.icon, size / painter.UnitsPerPixel());
      painter.Draw(icon, {start.x, start.y, size, size}, colours::white.WithAlpha(Tint().a));
    } else if (letter.letter > ' ') {
      PaintLetter(painter, letter, start, letter.colour ? *letter.colour * Tint() : mainColour);
    }
  }
}

Colour Label::TextColour() const {
  const bool isWhite = Tint().WithAlpha(1) == colours::white;
  return isWhite ? LookOf(style).colour.WithAlpha(Tint().a) : Tint();
}

}  // namespace engine
