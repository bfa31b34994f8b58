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

Rect Label::TextArea() const {
  const Vector2 size = VisibleText().Size();
  Rect text{.width = size.x, .height = size.y};
  const Rect& area = Local();
  text.SetCentre(area.Centre());
  if (align == Align::Left) text.x = area.x;
  if (align == Align::Right) text.x = area.MaxX() - size.x;
  if (vertical == VerticalAlign::Top) text.y = area.MaxY() - size.y;
  if (vertical == VerticalAlign::Bottom) text.y = area.y;
  return text;
}

// Painting

void Label::Paint(Painter& painter) const {
  if (text.empty()) return;
  const Rect area = TextArea();
  const Vector2 topLeft{area.x, area.MaxY()};
  if (halo > 0) PaintSilhouette(painter, topLeft, haloColour, {.blur = halo});
  if (shadow) {
    const float distance = std::max(2.0f, FontSize() / 24);
    PaintSilhouette(painter, topLeft - Vector2{0, distance}, shadowColour, {.outline = outline});
  }
  if (outline > 0) PaintSilhouette(painter, topLeft, outlineColour, {.outline = outline});
  PaintText(painter, topLeft);
}

void Label::PaintSilhouette(Painter& painter, Vector2 topLeft, Colour silhouette, const LetterEffect& effect) const {
  const Colour visibleColour = silhouette * colours::white.WithAlpha(Tint().a);
  for (const TextBlock::Letter& letter : VisibleText().Letters()) {
    if (letter.letter > ' ') PaintLetter(painter, letter, topLeft + letter.pen, visibleColour, effect);
  }
}

void Label::PaintText(Painter& painter, Vector2 topLeft) const {
  static const Colour disabledColour = Colour::FromHex("#8490AE");
  const Colour mainColour = IsGreyedOut() ? disabledColour : TextColour();
  for (const TextBlock::Letter& letter : VisibleText().Letters()) {
    const Vector2 start = topLeft + letter.pen;
    if (letter.IsIcon()) {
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
