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

// A text is painted in up to four passes over all letters: halo, shadow, outline, and on top of them the text itself.
struct Label::Pass {
  Vector2 shift;
  float outline = 0, blur = 0;
  Colour colour;
  bool isText = false;  // the text itself, which includes the icons, and letters in colours of their own
};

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

Colour Label::TextColour() const {
  const bool isTinted = colour.WithAlpha(1) != colours::white;
  return isTinted ? colour : LookOf(style).colour.WithAlpha(colour.a);
}

// Layout

const TextBlock& Label::OriginalText() const {
  original.Set(text, {.font = Font(),
                      .size = FontSize(),
                      .lineHeight = lineHeight,
                      .width = wraps ? Local().width : 0,
                      .align = align,
                      .ignoresMarkUp = ignoresMarkUp});
  return original;
}

const TextBlock& Label::VisibleText() const {
  const TextBlock& whole = OriginalText();
  const Vector2 area = Local().Size();
  constexpr float rounding = 0.5f;
  const bool fits = wraps || area.x <= 0 || whole.Size().x <= area.x + rounding;
  if (fits) return whole;

  constexpr float smallestScale = 0.8f;
  const float scale = area.x / whole.Size().x;  // would make it just narrow enough
  TextStyle smaller = whole.Style();
  smaller.size *= std::max(scale, smallestScale);
  if (scale < smallestScale) {
    smaller.width = area.x;
    const auto linesWithRoom = static_cast<int>(area.y / (smaller.size * lineHeight));
    smaller.maxLines = std::max(linesWithRoom, whole.LineCount());  // never fewer than were written
  }
  fitted.Set(text, smaller);
  return fitted;
}

Vector2 Label::ContentSize() const {
  return text.empty() ? Vector2{} : OriginalText().Size();
}

Vector2 Label::Middle() const {
  const Rect& r = Local();
  const Vector2 half = VisibleText().Size() / 2;
  const float x = align == Align::Left ? r.x + half.x : align == Align::Right ? r.MaxX() - half.x : r.Centre().x;
  if (vertical == VerticalAlign::Top) return {x, r.MaxY() - half.y};
  return {x, vertical == VerticalAlign::Bottom ? r.y + half.y : r.Centre().y};
}

// Where the baseline of the first line begins.
Vector2 Label::Start() const {
  const Rect& r = Local();
  const float x = align == Align::Left ? r.x : align == Align::Right ? r.MaxX() : r.Centre().x;

  // Capitals are centred in their line, with the same margin above and below them.
  const TextBlock& visible = VisibleText();
  const float line = visible.Style().size * lineHeight;
  const float capitals = visible.Style().size * CapitalHeight(Font());
  const float margin = (line - capitals) / 2;

  // The first baseline if the text begins at the top of the element, or ends at its bottom. Otherwise, it is halfway.
  const float atTop = r.MaxY() - margin - capitals;
  const float otherLines = visible.Size().y - line;  // the last baseline is this far below the first
  const float atBottom = r.y + margin + otherLines;
  if (vertical == VerticalAlign::Top) return {x, atTop};
  if (vertical == VerticalAlign::Bottom) return {x, atBottom};
  return {x, (atTop + atBottom) / 2};
}

// Painting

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

void Label::PaintLetters(Painter& painter, const Pass& pass) const {
  const Vector2 start = Start() + pass.shift;
  for (const TextBlock::Letter& letter : VisibleText().Letters()) {
    const Vector2 pen = start + letter.pen;
    const bool isIcon = letter.letter == 0;
    if (isIcon && pass.isText) PaintIcon(painter, letter, pen);
    if (letter.letter > ' ') PaintLetter(painter, letter, pen, pass);
  }
}

void Label::PaintLetter(Painter& painter, const TextBlock::Letter& letter, Vector2 pen, const Pass& pass) const {
  // A halo is blurred, so it needs no more pixels in a large window. Otherwise, its letters would fill the atlas.
  constexpr float pixelsPerBlur = 10;
  const float unitsPerPixel = std::max(painter.UnitsPerPixel(), pass.blur / pixelsPerBlur);

  // To stay sharp, the image of a letter is drawn on whole pixels of the window. Horizontally, that alone would make
  // the gaps between letters uneven. So there are up to four images of each letter, shifted by quarters of a pixel.
  const Vector2 inWindow = (pen + painter.Origin()) / unitsPerPixel;
  const float quarters = std::floor(inWindow.x * 4 + 0.5f);
  const float column = std::floor(quarters / 4), row = std::floor(inWindow.y + 0.5f);
  const UiAtlas::Letter& image = UiAtlas::Shared().Get({.font = letter.font,
                                                        .letter = letter.letter,
                                                        .size = letter.size / unitsPerPixel,
                                                        .outline = pass.outline / unitsPerPixel,
                                                        .blur = pass.blur / unitsPerPixel,
                                                        .shift = quarters / 4 - column});

  const Vector2 corner = (Vector2{column, row} + image.offset) * unitsPerPixel - painter.Origin();
  const Vector2 size = image.region.size * unitsPerPixel;
  const bool hasOwnColour = pass.isText && letter.colour;
  const Colour letterColour = hasOwnColour ? *letter.colour * colour : pass.colour;
  painter.Draw(image.region, {corner.x, corner.y, size.x, size.y}, letterColour);
}

void Label::PaintIcon(Painter& painter, const TextBlock::Letter& icon, Vector2 pen) const {
  const float size = icon.size * 1.1f;
  painter.Draw(UiAtlas::Shared().Icon(icon.icon, size / painter.UnitsPerPixel()), {pen.x, pen.y, size, size},
               colours::white.WithAlpha(colour.a));
}

}  // namespace engine
