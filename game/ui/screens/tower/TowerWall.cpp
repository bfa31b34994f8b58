/*
 * Paints one tower floor from plain shapes, in coordinates where y grows upwards. Show stores the
 * floor's number and state, and Paint derives everything from them: the number decides the
 * window's side, the balcony, the steps and the pattern of stones. Later shapes cover earlier
 * ones, so the order of the calls matters. Roof and steps extend beyond the element's own
 * rectangle.
 */
#include "game/ui/screens/tower/TowerWall.h"

#include "engine/core/Random.h"
#include "engine/scene/Description.h"

namespace ui {

using engine::Colour;
using engine::Painter;
using engine::Rect;
using engine::Vector2;

namespace {

constexpr float wallWidth = 338, ledgeWidth = 372, ledgeHeight = 15;
constexpr float windowSill = 49;  // from the bottom of the floor

// Scales the brightness but keeps the alpha, so that a darker colour doesn't become see-through.
Colour Lit(Colour colour, float brightness) {
  return (colour * brightness).WithAlpha(colour.a);
}

// Darkens the wall towards the right, so that it looks round.
void ShadeRight(Painter& painter, const Rect& wall) {
  // Both ends have the same hue and differ only in alpha, from 0 to about half, so the gradient
  // only changes how much of the wall shows through.
  static const uint32_t lit = Painter::Premultiplied(Colour::FromHex("#0D122300")),
                        dark = Painter::Premultiplied(Colour::FromHex("#0D122380"));
  const float middle = wall.Centre().x;
  const engine::PaintVertex a{.position = {middle, wall.y}, .colour = lit},
      b{.position = {middle, wall.MaxY()}, .colour = lit}, c{.position = wall.Max(), .colour = dark},
      d{.position = {wall.MaxX(), wall.y}, .colour = dark};
  // Two triangles that share the diagonal from a to c cover the right half of the wall.
  const engine::PaintVertex corners[] = {a, b, c, a, c, d};
  painter.Triangles(corners);
}

}  // namespace

void TowerWall::Describe(engine::Description<TowerWall>& d) {
  d.Inherit<Element>();
}

void TowerWall::Show(int newFloor, bool isLastFloor, bool isFloorOpen) {
  constexpr float shade = 0.55f;
  floor = newFloor;
  isLast = isLastFloor;
  isOpen = isFloorOpen;
  SetTint(isOpen ? engine::colours::white : Lit(engine::colours::white, shade));
}

// Even floors, including floor 0, have the window on the left.
float TowerWall::WindowOffset() const {
  constexpr float offset = 118;
  return floor % 2 == 0 ? -offset : offset;
}

void TowerWall::Paint(Painter& painter) const {
  const Vector2 foot{Local().Centre().x, Local().y};
  const float window = foot.x + WindowOffset();
  PaintStones(painter);
  PaintWindow(painter, window);
  // Floors 3, 6, 9 and so on. 0 is divisible by 3 as well, so it has to be excluded.
  const bool hasBalcony = floor % 3 == 0 && floor > 0 && !isLast;
  // PaintLedge takes the lower edge. The plain sill thus ends at 42 + 7 = 49, right where the
  // window starts, while a balcony ends at 51 and covers the lowest 2 of the window.
  PaintLedge(painter, {window, foot.y + windowSill - 7}, hasBalcony ? Vector2{92, 9} : Vector2{36, 7});
  PaintLedge(painter, foot, {ledgeWidth, ledgeHeight});
  if (isLast) PaintRoof(painter);
  if (floor == 0) PaintSteps(painter);
}

void TowerWall::PaintStones(Painter& painter) const {
  static const Colour stones[] = {Colour::FromHex("#4E5A78"), Colour::FromHex("#46516D"), Colour::FromHex("#566282"),
                                  Colour::FromHex("#4A5672")},
                      joint = Colour::FromHex("#10152A");
  constexpr int courses = 4;
  constexpr float gap = 2, lightEdge = 2;
  const Rect wall{Local().Centre().x - wallWidth / 2, Local().y + ledgeHeight, wallWidth, Local().height - ledgeHeight};
  const float height = wall.height / courses;
  // The joints are this background, seen wherever the stones leave a gap.
  painter.Fill(wall, joint * colour);
  // The floor is the seed, so each repaint gives the same stones. Adding or reordering random
  // calls changes the pattern.
  engine::Random random(floor);
  for (int course = 0; course < courses; ++course) {
    const float y = wall.y + height * static_cast<float>(course);
    // Starts up to 50 left of the wall, so that the joints of the courses don't line up. Even the
    // narrowest stone, 52, still reaches the wall from there, and the intersection cuts off what
    // sticks out.
    for (float x = wall.x - random.Range(0, 50), width = 0; x < wall.MaxX(); x += width) {
      width = random.Range(52, 86);
      const Colour stone = stones[random.Next(4)] * colour;
      const Rect face = Rect{x, y, width - gap, height - gap}.Intersection(wall);
      painter.Fill(face, stone);
      painter.Fill({face.x, face.MaxY() - lightEdge, face.width, lightEdge}, Lit(stone, 1.25f));
    }
  }
  ShadeRight(painter, wall);
}

void TowerWall::PaintWindow(Painter& painter, float x) const {
  static const Colour light = Colour::FromHex("#FFC65A"), glow = Colour::FromHex("#FFB45A60"),
                      dark = Colour::FromHex("#12172A"), bar = Colour::FromHex("#3A435B");
  const float y = Local().y + windowSill;
  const Vector2 opening[] = {{x - 13, y},     {x - 13, y + 37}, {x - 6, y + 46},
                             {x + 6, y + 46}, {x + 13, y + 37}, {x + 13, y}};
  // Comes before the opening, which would otherwise be covered by the glow.
  if (isOpen) painter.Glow({x, y + 22}, {64, 52}, glow);
  painter.Fill(opening, isOpen ? light : dark);
  painter.Fill({x - 1.5f, y, 3, 46}, bar * colour);
}

// `middle` is the middle of the lower edge. The upper edge catches the light.
void TowerWall::PaintLedge(Painter& painter, Vector2 middle, Vector2 size) const {
  static const Colour stone = Colour::FromHex("#6F7B9A"), edge = Colour::FromHex("#9AA6C6");
  // The lower edge is shorter by the slope at both ends: a ledge of 372 by 15 has a slope of 6, so
  // it is 360 wide at the bottom.
  const float half = size.x / 2, slope = size.y * 0.4f, top = middle.y + size.y;
  const Vector2 ledge[] = {{middle.x - half + slope, middle.y},
                           {middle.x - half, top},
                           {middle.x + half, top},
                           {middle.x + half - slope, middle.y}};
  painter.Fill(ledge, stone * colour);
  const float lit = std::min(4.0f, size.y / 3);
  painter.Fill({middle.x - half + 1, top - lit, size.x - 2, lit}, edge * colour);
}

void TowerWall::PaintRoof(Painter& painter) const {
  static const Colour tiles[] = {Colour::FromHex("#4C7FE6"), Colour::FromHex("#3D6FD8"), Colour::FromHex("#315CB8"),
                                 Colour::FromHex("#274A96")},
                      merlon = Colour::FromHex("#566282"), pole = Colour::FromHex("#F0B643"),
                      flag = Colour::FromHex("#E2412B");
  // Facet i spans corners i and i + 1, so there must be one more corner than tiles.
  constexpr float corners[] = {-128, -82, 0, 82, 128};
  const Vector2 eaves{Local().Centre().x, Local().MaxY() + ledgeHeight + 8};
  const Vector2 peak = eaves + Vector2{0, 118};
  // Starts a little below the peak and is painted before the tiles, so that they overlap its foot.
  painter.Fill({peak.x - 2, peak.y - 4, 4, 44}, pole);
  const Vector2 cloth[] = {{peak.x + 2, peak.y + 14}, {peak.x + 2, peak.y + 38}, {peak.x + 46, peak.y + 26}};
  painter.Fill(cloth, flag);
  for (size_t i = 0; i < std::size(tiles); ++i) {
    const Vector2 facet[] = {{eaves.x + corners[i], eaves.y}, peak, {eaves.x + corners[i + 1], eaves.y}};
    painter.Fill(facet, tiles[i] * colour);
  }
  // Painted after the tiles to hide the lower edge of the roof. The outermost ones end at 160 + 18
  // = 178 from the middle, within the ledge's 186.
  for (const float x : {-160.0f, -96.0f, -32.0f, 32.0f, 96.0f, 160.0f})
    painter.Fill({eaves.x + x - 18, eaves.y - 10, 36, 26}, Lit(merlon, 1.15f) * colour, merlon * colour);
  // Reaches 15 above the wall, and so covers the lowest 2 of the merlons, which start at 13.
  PaintLedge(painter, {eaves.x, Local().MaxY()}, {ledgeWidth, ledgeHeight});
}

void TowerWall::PaintSteps(Painter& painter) const {
  constexpr float height = 8;
  Vector2 middle{Local().Centre().x, Local().y};
  for (const float width : {130.0f, 168.0f, 206.0f}) {
    // Moves down first, because PaintLedge wants the lower edge. The top step thus touches the
    // bottom of the floor, and the third ends 24 below it.
    middle.y -= height;
    PaintLedge(painter, middle, {width, height});
  }
}

}  // namespace ui
