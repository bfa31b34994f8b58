#include "engine/ui/Label.h"

#include "engine/scene/Description.h"
#include "engine/ui/Sheet.h"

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
      {Quiet, {Font::Text, 14, hex("#9AA6C2")}}, {Note, {Font::Text, 12, hex("#66718E")}},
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
  bool plain = false;  // in the letters' own colours, with icons
};

void Label::Describe(Description<Label>& d) {
  d.Inherit<Element>();
  FIELDS(text, style, font, fontSize, lineHeight, align, vertical, wraps, plain, outline, outlineColour, shadow, halo,
         haloColour, shadowColour);
}

void Label::SetText(std::string_view value) {
  if (text == value) return;
  text = value;
  Owner().Unsettle();
}

Font Label::Font() const {
  return style == LabelStyle::Plain ? font : LookOf(style).font;
}

float Label::FontSize() const {
  return fontSize > 0 ? fontSize : LookOf(style).size;
}

Colour Label::Tone() const {
  const bool isWhite = colour.WithAlpha(1) == colours::white;
  return isWhite ? LookOf(style).colour.WithAlpha(colour.a) : colour;
}

const TextBlock& Label::Block() const {
  const float width = wraps ? Local().width : 0;
  const bool same = shownText == text && shownStyle.font == Font() && shownStyle.size == FontSize() &&
                    shownStyle.lineHeight == lineHeight && shownStyle.width == width && shownStyle.align == align;
  if (same) return block;
  shownText = text;
  shownStyle = {Font(), FontSize(), lineHeight, width, align, plain};
  block.Set(text, shownStyle);
  fittedRoom = {};
  return block;
}

const TextBlock& Label::Shown() const {
  constexpr float rounding = 0.5f;
  const TextBlock& whole = Block();
  const Vector2 room = Local().Size();
  if (wraps || room.x <= 0 || whole.Size().x <= room.x + rounding) return whole;
  if (fittedRoom != room) Fit(room);
  return fitted;
}

void Label::Fit(Vector2 room) const {
  constexpr float smallest = 0.8f;
  const float share = room.x / block.Size().x;
  TextStyle style = shownStyle;
  style.size *= std::max(share, smallest);
  if (share < smallest) style.width = room.x;
  fitted.Set(text, style);
  const int lines = static_cast<int>(room.y / (style.size * style.lineHeight));
  if (share < smallest) fitted.Shorten(style, std::max(lines, block.Lines()));
  fittedRoom = room;
  fittedSize = style.size;
}

Vector2 Label::ContentSize() const {
  return text.empty() ? Vector2{} : Block().Size();
}

Vector2 Label::Middle() const {
  const Rect& r = Local();
  const Vector2 half = Shown().Size() / 2;
  const float x = align == Align::Left ? r.x + half.x : align == Align::Right ? r.MaxX() - half.x : r.Centre().x;
  if (vertical == VerticalAlign::Top) return {x, r.MaxY() - half.y};
  return {x, vertical == VerticalAlign::Bottom ? r.y + half.y : r.Centre().y};
}

// Where the first line begins. Text is centred on its capitals; descenders don't count.
Vector2 Label::Start() const {
  const Rect& r = Local();
  const float x = align == Align::Left ? r.x : align == Align::Right ? r.MaxX() : r.Centre().x;
  const TextBlock& shown = Shown();
  const float size = &shown == &fitted ? fittedSize : FontSize();
  const float capitals = CapitalHeight(Font()) * size, line = size * lineHeight;
  const float further = shown.Size().y - line;  // height of the lines after the first
  const float lead = (line - capitals) / 2;
  if (vertical == VerticalAlign::Top) return {x, r.MaxY() - lead - capitals};
  if (vertical == VerticalAlign::Bottom) return {x, r.y + lead + further};
  return {x, r.Centre().y + (further - capitals) / 2};
}

void Label::Paint(Painter& painter) const {
  if (text.empty()) return;
  static const Colour offColour = Colour::FromHex("#66718E");
  if (halo > 0) PaintLetters(painter, {.blur = halo, .colour = haloColour * colours::white.WithAlpha(colour.a)});
  if (shadow)
    PaintLetters(
        painter,
        {{0, -std::max(2.0f, FontSize() / 24)}, outline, 0, shadowColour * colours::white.WithAlpha(colour.a)});
  if (outline > 0) PaintLetters(painter, {{}, outline, 0, outlineColour * colours::white.WithAlpha(colour.a)});
  PaintLetters(painter, {.colour = Off() ? offColour : Tone(), .plain = true});
}

// Letters are aligned to whole pixels of the canvas. While a label is scaled up, its letters are stretched instead of
// drawn again.
void Label::PaintLetters(Painter& painter, const Pass& pass) const {
  const float pixel = painter.Pixel();
  const Vector2 origin = painter.Origin(), start = Start() + pass.shift;
  for (const TextBlock::Letter& letter : Shown().Letters()) {
    const Vector2 pen = start + letter.pen;
    if (letter.letter == 0 && pass.plain) PaintIcon(painter, letter, pen);
    if (letter.letter <= ' ') continue;

    const float column = std::floor((pen.x + origin.x) / pixel * 4 + 0.5f) / 4, whole = std::floor(column);
    const Sheet::Letter& drawn = Sheet::Shared().Get({.font = letter.font,
                                                      .letter = letter.letter,
                                                      .size = letter.size / pixel,
                                                      .outline = pass.outline / pixel,
                                                      .blur = pass.blur / pixel,
                                                      .shift = column - whole});
    const Vector2 corner = Vector2{whole, std::floor((pen.y + origin.y) / pixel + 0.5f)} + drawn.offset;
    const Vector2 place = corner * pixel - origin, size = drawn.picture.size * pixel;
    const Colour tone = pass.plain && letter.colour ? *letter.colour * colour : pass.colour;
    painter.Draw(drawn.picture, {place.x, place.y, size.x, size.y}, tone);
  }
}

void Label::PaintIcon(Painter& painter, const TextBlock::Letter& icon, Vector2 pen) const {
  const float size = icon.size * 1.1f;
  painter.Draw(Sheet::Shared().Icon(icon.icon, size / painter.Pixel()), {pen.x, pen.y, size, size},
               colours::white.WithAlpha(colour.a));
}

}  // namespace engine
