#include "engine/ui/Label.h"

#include "engine/scene/Description.h"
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

// One pass over all letters. Shadow, halo, outline and the text itself are drawn in separate passes.
struct Label::Pass {
  Vector2 shift;
  float outline = 0, blur = 0;
  Colour colour;
  bool isText = false;  // the text itself: in the letters' own colours, with icons
};

void Label::Describe(Description<Label>& d) {
  d.Inherit<Element>();
  FIELDS(text, style, font, fontSize, lineHeight, align, vertical, wraps, plain, outline, outlineColour, shadow, halo,
         haloColour, shadowColour);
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

Colour Label::TextColour() const {
  const bool isWhite = colour.WithAlpha(1) == colours::white;
  return isWhite ? LookOf(style).colour.WithAlpha(colour.a) : colour;
}

const TextBlock& Label::Block() const {
  const TextStyle currentStyle{Font(), FontSize(), lineHeight, wraps ? Local().width : 0, align, plain};
  if (blockText == text && blockStyle == currentStyle) return block;
  blockText = text;
  blockStyle = currentStyle;
  block.Set(text, blockStyle);
  fittedArea = {};
  return block;
}

const TextBlock& Label::VisibleText() const {
  constexpr float rounding = 0.5f;
  const TextBlock& unfitted = Block();
  const Vector2 available = Local().Size();
  if (wraps || available.x <= 0 || unfitted.Size().x <= available.x + rounding) return unfitted;
  if (fittedArea != available) Fit(available);
  return fitted;
}

void Label::Fit(Vector2 available) const {
  constexpr float smallest = 0.8f;
  const float fraction = available.x / block.Size().x;
  TextStyle fittedStyle = blockStyle;
  fittedStyle.size *= std::max(fraction, smallest);
  if (fraction < smallest) fittedStyle.width = available.x;
  fitted.Set(text, fittedStyle);
  const int lines = static_cast<int>(available.y / (fittedStyle.size * fittedStyle.lineHeight));
  if (fraction < smallest) fitted.Shorten(fittedStyle, std::max(lines, block.LineCount()));
  fittedArea = available;
  fittedSize = fittedStyle.size;
}

Vector2 Label::ContentSize() const {
  return text.empty() ? Vector2{} : Block().Size();
}

Vector2 Label::Middle() const {
  const Rect& r = Local();
  const Vector2 half = VisibleText().Size() / 2;
  const float x = align == Align::Left ? r.x + half.x : align == Align::Right ? r.MaxX() - half.x : r.Centre().x;
  if (vertical == VerticalAlign::Top) return {x, r.MaxY() - half.y};
  return {x, vertical == VerticalAlign::Bottom ? r.y + half.y : r.Centre().y};
}

// Where the first line begins. Text is centred on its capitals; descenders don't count.
Vector2 Label::Start() const {
  const Rect& r = Local();
  const float x = align == Align::Left ? r.x : align == Align::Right ? r.MaxX() : r.Centre().x;
  const TextBlock& visible = VisibleText();
  const float size = &visible == &fitted ? fittedSize : FontSize();
  const float capitals = CapitalHeight(Font()) * size, line = size * lineHeight;
  const float otherLines = visible.Size().y - line;  // height of all lines except the first
  const float lead = (line - capitals) / 2;
  if (vertical == VerticalAlign::Top) return {x, r.MaxY() - lead - capitals};
  if (vertical == VerticalAlign::Bottom) return {x, r.y + lead + otherLines};
  return {x, r.Centre().y + (otherLines - capitals) / 2};
}

void Label::Paint(Painter& painter) const {
  if (text.empty()) return;
  static const Colour disabledColour = Colour::FromHex("#8490AE");
  const Colour opacity = colours::white.WithAlpha(colour.a);
  if (halo > 0) PaintLetters(painter, {.blur = halo, .colour = haloColour * opacity});
  if (shadow) {
    const Vector2 shift{0, -std::max(2.0f, FontSize() / 24)};
    PaintLetters(painter, {.shift = shift, .outline = outline, .colour = shadowColour * opacity});
  }
  if (outline > 0) PaintLetters(painter, {.outline = outline, .colour = outlineColour * opacity});
  PaintLetters(painter, {.colour = IsGreyedOut() ? disabledColour : TextColour(), .isText = true});
}

// Glyph images are placed on whole pixels. The remaining horizontal offset is part of the image, in quarters of a
// pixel. While a label is scaled up, its letters are stretched instead of rendered again.
void Label::PaintLetters(Painter& painter, const Pass& pass) const {
  // A halo is blurred, so it needs no more pixels in a large window. Otherwise, its letters would fill the atlas.
  constexpr float pixelsPerBlur = 10;
  const float unitsPerPixel = std::max(painter.UnitsPerPixel(), pass.blur / pixelsPerBlur);
  const Vector2 origin = painter.Origin(), start = Start() + pass.shift;
  for (const TextBlock::Letter& letter : VisibleText().Letters()) {
    const Vector2 pen = start + letter.pen;
    if (letter.letter == 0 && pass.isText) PaintIcon(painter, letter, pen);
    if (letter.letter <= ' ') continue;

    const float column = std::floor((pen.x + origin.x) / unitsPerPixel * 4 + 0.5f) / 4;  // to a quarter of a pixel
    const float wholeColumn = std::floor(column);
    const UiAtlas::Letter& glyph = UiAtlas::Shared().Get({.font = letter.font,
                                                          .letter = letter.letter,
                                                          .size = letter.size / unitsPerPixel,
                                                          .outline = pass.outline / unitsPerPixel,
                                                          .blur = pass.blur / unitsPerPixel,
                                                          .shift = column - wholeColumn});
    const Vector2 corner = Vector2{wholeColumn, std::floor((pen.y + origin.y) / unitsPerPixel + 0.5f)} + glyph.offset;
    const Vector2 position = corner * unitsPerPixel - origin, size = glyph.region.size * unitsPerPixel;
    const Colour tone = pass.isText && letter.colour ? *letter.colour * colour : pass.colour;
    painter.Draw(glyph.region, {position.x, position.y, size.x, size.y}, tone);
  }
}

void Label::PaintIcon(Painter& painter, const TextBlock::Letter& icon, Vector2 pen) const {
  const float size = icon.size * 1.1f;
  painter.Draw(UiAtlas::Shared().Icon(icon.icon, size / painter.UnitsPerPixel()), {pen.x, pen.y, size, size},
               colours::white.WithAlpha(colour.a));
}

}  // namespace engine
