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
  const bool isWhite = colour.WithAlpha(1) == colours::white;
  return isWhite ? LookOf(style).colour.WithAlpha(colour.a) : colour;
}

// Layout

const Label::LaidOutText& Label::Full() const {
  const float width = wraps ? Local().width : 0;
  const TextStyle newStyle{Font(), FontSize(), lineHeight, width, align, ignoresMarkUp};
  const bool isUpToDate = full.text == text && full.style == newStyle;
  if (isUpToDate) return full;

  full.text = text;
  full.style = newStyle;
  full.block.Set(text, newStyle);
  fittedArea = {};  // the fitted text is now out of date as well
  return full;
}

const Label::LaidOutText& Label::Visible() const {
  constexpr float rounding = 0.5f;
  const float fullWidth = Full().block.Size().x;
  const Vector2 available = Local().Size();
  const bool fits = wraps || available.x <= 0 || fullWidth <= available.x + rounding;
  if (fits) return full;
  if (fittedArea != available) Fit(available);
  return fitted;
}

void Label::Fit(Vector2 available) const {
  constexpr float smallestScale = 0.8f;
  const float scale = available.x / full.block.Size().x;
  const bool isShrinkingEnough = scale >= smallestScale;
  fittedArea = available;
  fitted.style = full.style;
  fitted.style.size *= std::max(scale, smallestScale);
  if (!isShrinkingEnough) fitted.style.width = available.x;  // wraps it
  fitted.block.Set(text, fitted.style);
  if (isShrinkingEnough) return;

  const auto linesWithRoom = static_cast<int>(available.y / (fitted.style.size * lineHeight));
  const int ownLines = full.block.LineCount();  // a text with line breaks keeps them, even without enough room
  fitted.block.Shorten(fitted.style, std::max(linesWithRoom, ownLines));
}

Vector2 Label::ContentSize() const {
  return text.empty() ? Vector2{} : Full().block.Size();
}

Vector2 Label::Middle() const {
  const Rect& r = Local();
  const Vector2 half = VisibleText().Size() / 2;
  const float x = align == Align::Left ? r.x + half.x : align == Align::Right ? r.MaxX() - half.x : r.Centre().x;
  if (vertical == VerticalAlign::Top) return {x, r.MaxY() - half.y};
  return {x, vertical == VerticalAlign::Bottom ? r.y + half.y : r.Centre().y};
}

// Where the first line begins, on its baseline.
Vector2 Label::Start() const {
  const Rect& r = Local();
  const LaidOutText& visible = Visible();
  const float line = visible.style.size * lineHeight;
  const float capitals = CapitalHeight(Font()) * visible.style.size;
  const float margin = (line - capitals) / 2;              // above and below the capitals of a line
  const float toLastLine = visible.block.Size().y - line;  // from the first baseline down to the last

  const float x = align == Align::Left ? r.x : align == Align::Right ? r.MaxX() : r.Centre().x;
  if (vertical == VerticalAlign::Top) return {x, r.MaxY() - margin - capitals};
  if (vertical == VerticalAlign::Bottom) return {x, r.y + margin + toLastLine};
  // The text extends from the top of its first capitals to its last baseline. Descenders don't count.
  return {x, r.Centre().y + (toLastLine - capitals) / 2};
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

// Letters are rendered once, into the atlas, and then drawn on whole pixels so that they stay sharp. Horizontally, that
// would be too coarse. So there are up to four images of each letter, each shifted by another quarter of a pixel. While
// a label is scaled up, its letters are stretched instead of rendered again.
void Label::PaintLetters(Painter& painter, const Pass& pass) const {
  // A halo is blurred, so it needs no more pixels in a large window. Otherwise, its letters would fill the atlas.
  constexpr float pixelsPerBlur = 10;
  const float unitsPerPixel = std::max(painter.UnitsPerPixel(), pass.blur / pixelsPerBlur);
  const Vector2 origin = painter.Origin(), start = Start() + pass.shift;
  for (const TextBlock::Letter& letter : VisibleText().Letters()) {
    const Vector2 pen = start + letter.pen;
    const bool isIcon = letter.letter == 0;
    if (isIcon && pass.isText) PaintIcon(painter, letter, pen);
    const bool isVisible = letter.letter > ' ';
    if (isIcon || !isVisible) continue;

    const Vector2 pixel = (pen + origin) / unitsPerPixel;
    const float column = std::floor(pixel.x * 4 + 0.5f) / 4;  // rounded to a quarter
    const float wholeColumn = std::floor(column);
    const float row = std::floor(pixel.y + 0.5f);  // rounded to a whole number
    const UiAtlas::Letter& glyph = UiAtlas::Shared().Get({.font = letter.font,
                                                          .letter = letter.letter,
                                                          .size = letter.size / unitsPerPixel,
                                                          .outline = pass.outline / unitsPerPixel,
                                                          .blur = pass.blur / unitsPerPixel,
                                                          .shift = column - wholeColumn});
    const Vector2 corner = (Vector2{wholeColumn, row} + glyph.offset) * unitsPerPixel - origin;
    const Vector2 size = glyph.region.size * unitsPerPixel;

    const bool hasOwnColour = pass.isText && letter.colour;
    const Colour letterColour = hasOwnColour ? *letter.colour * colour : pass.colour;
    painter.Draw(glyph.region, {corner.x, corner.y, size.x, size.y}, letterColour);
  }
}

void Label::PaintIcon(Painter& painter, const TextBlock::Letter& icon, Vector2 pen) const {
  const float size = icon.size * 1.1f;
  painter.Draw(UiAtlas::Shared().Icon(icon.icon, size / painter.UnitsPerPixel()), {pen.x, pen.y, size, size},
               colours::white.WithAlpha(colour.a));
}

}  // namespace engine
