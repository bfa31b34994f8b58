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

// The tint replaces the colour of the style, unless it is white. Its opacity always applies.
Colour Label::TextColour() const {
  const bool isWhite = colour.WithAlpha(1) == colours::white;
  return isWhite ? LookOf(style).colour.WithAlpha(colour.a) : colour;
}

// Layout

const Label::LaidOutText& Label::Original() const {
  const float width = wraps ? Local().width : 0;
  const TextStyle textStyle{.font = Font(),
                            .size = FontSize(),
                            .lineHeight = lineHeight,
                            .width = width,
                            .align = align,
                            .ignoresMarkUp = ignoresMarkUp};
  const bool isUpToDate = original.text == text && original.style == textStyle;
  if (isUpToDate) return original;

  original.text = text;
  original.style = textStyle;
  original.block.Set(text, textStyle);
  fittedArea = {};  // `fitted` is out of date as well
  return original;
}

const Label::LaidOutText& Label::Visible() const {
  const LaidOutText& whole = Original();
  const Vector2 area = Local().Size();
  constexpr float rounding = 0.5f;
  const bool fits = wraps || area.x <= 0 || whole.block.Size().x <= area.x + rounding;
  if (fits) return whole;

  if (fittedArea != area) {
    Fit(whole, area);
    fittedArea = area;
  }
  return fitted;
}

void Label::Fit(const LaidOutText& whole, Vector2 area) const {
  constexpr float smallestScale = 0.8f;
  const float scale = area.x / whole.block.Size().x;  // makes it just narrow enough
  fitted.style = whole.style;
  if (scale >= smallestScale) {
    fitted.style.size *= scale;
    fitted.block.Set(text, fitted.style);
    return;
  }

  // Shrinking isn't enough, so it also wraps.
  fitted.style.size *= smallestScale;
  fitted.style.width = area.x;

  // Lines for which there is no room are cut off. But if the text was written in several lines, it keeps that many.
  const auto linesWithRoom = static_cast<int>(area.y / (fitted.style.size * lineHeight));
  const int writtenLines = whole.block.LineCount();
  fitted.style.maxLines = std::max(linesWithRoom, writtenLines);
  fitted.block.Set(text, fitted.style);
}

Vector2 Label::ContentSize() const {
  return text.empty() ? Vector2{} : Original().block.Size();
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
  const float margin = (line - capitals) / 2;                  // above and below the capitals of a line
  const float toLastBaseline = visible.block.Size().y - line;  // from the first one down

  const float x = align == Align::Left ? r.x : align == Align::Right ? r.MaxX() : r.Centre().x;
  if (vertical == VerticalAlign::Top) {
    const float topOfCapitals = r.MaxY() - margin;
    return {x, topOfCapitals - capitals};
  }
  if (vertical == VerticalAlign::Bottom) {
    const float lastBaseline = r.y + margin;
    return {x, lastBaseline + toLastBaseline};
  }
  // What is centred reaches from the top of the first capitals to the last baseline. Descenders don't count.
  const float middleAboveFirstBaseline = (capitals - toLastBaseline) / 2;
  return {x, r.Centre().y - middleAboveFirstBaseline};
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

namespace {

// Each letter is rendered once, into the atlas. To stay sharp, its image is drawn on whole pixels. Horizontally, the
// gaps between the letters would become uneven. So there are up to four images of each letter, each shifted by another
// quarter of a pixel.
struct PixelPosition {
  float column, row;  // whole numbers
  float shift;        // 0, 0.25, 0.5 or 0.75
};

PixelPosition Rounded(Vector2 pixels) {
  const float x = std::floor(pixels.x * 4 + 0.5f) / 4;  // to the nearest quarter
  const float column = std::floor(x);
  const float row = std::floor(pixels.y + 0.5f);  // to the nearest whole pixel
  return {.column = column, .row = row, .shift = x - column};
}

}  // namespace

void Label::PaintLetter(Painter& painter, const TextBlock::Letter& letter, Vector2 pen, const Pass& pass) const {
  // A halo is blurred, so it needs no more pixels in a large window. Otherwise, its letters would fill the atlas.
  constexpr float pixelsPerBlur = 10;
  const float unitsPerPixel = std::max(painter.UnitsPerPixel(), pass.blur / pixelsPerBlur);

  // The pixels of the window begin at the corner of the canvas, not at the origin of this label.
  const Vector2 origin = painter.Origin();
  const PixelPosition position = Rounded((pen + origin) / unitsPerPixel);
  const UiAtlas::Letter& image = UiAtlas::Shared().Get({.font = letter.font,
                                                        .letter = letter.letter,
                                                        .size = letter.size / unitsPerPixel,
                                                        .outline = pass.outline / unitsPerPixel,
                                                        .blur = pass.blur / unitsPerPixel,
                                                        .shift = position.shift});
  const Vector2 corner = (Vector2{position.column, position.row} + image.offset) * unitsPerPixel - origin;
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
