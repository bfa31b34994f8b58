#include "game/ui/screens/loading/StoneWall.h"

#include "engine/core/Random.h"
#include "engine/scene/Description.h"

namespace ui {

using engine::Colour;
using engine::Rect;
using engine::Vector2;

namespace {

constexpr float gap = 4, bevel = 7, facetSize = 26;
constexpr float nearest = 45;  // closer than this, the light doesn't get any brighter
constexpr float courses[] = {104, 106, 88, 105, 90, 108, 92, 96};  // row heights, from the floor up

const Colour& Ambient() {
  static const Colour light{0.07f, 0.1f, 0.155f};
  return light;
}

}  // namespace

void StoneWall::Describe(engine::Description<StoneWall>& d) {
  d.Inherit<Element>();
}

void StoneWall::OnStart() {
  lamps.clear();
  for (auto* element : Owner().AllInSubtree<Element>()) {
    auto* source = dynamic_cast<WallLamp*>(element);
    if (source) lamps.push_back({source, element->LocalIn(*this).Centre()});
  }
  builtFor = 0;
}

void StoneWall::Build() const {
  static const Colour stones[] = {Colour::FromHex("#4E5A78"), Colour::FromHex("#46516D"), Colour::FromHex("#566282"),
                                  Colour::FromHex("#4A5672")};
  const Rect& wall = Local();
  builtFor = wall.width;
  corners.clear();
  shares.clear();
  int row = 0;
  float y = wall.y - 30;  // the window cuts off part of the lowest row
  for (const float height : courses) {
    ++row;
    // Built from the middle outwards, with a random generator for each side: a wider window only adds blocks.
    const float start = engine::Random(row).Range(-110, 110);
    for (const float direction : {1.0f, -1.0f}) {
      engine::Random random(static_cast<int>(direction) * row * 7);
      for (float x = start; std::abs(x) < wall.width / 2 + 10;) {
        const float width = random.Range(118, 228);
        AddBlock({direction > 0 ? x : x - width, y, width - gap, height - gap}, stones[random.Next(4)]);
        x += width * direction;
      }
    }
    y += height;
  }
}

// The top bevel catches the light; the others are in shadow.
void StoneWall::AddBlock(const Rect& block, Colour stone) const {
  const Rect face{block.x + bevel, block.y + bevel, block.width - 2 * bevel, block.height - 2 * bevel};
  const int columns = static_cast<int>(std::ceil(face.width / facetSize));
  const int rows = static_cast<int>(std::ceil(face.height / facetSize));
  const auto columnAt = [&](int i) {
    return face.x + face.width * static_cast<float>(i) / static_cast<float>(columns);
  };
  const auto rowAt = [&](int i) { return face.y + face.height * static_cast<float>(i) / static_cast<float>(rows); };

  for (int column = 0; column < columns; ++column) {
    const float left = columnAt(column), right = columnAt(column + 1);
    for (int row = 0; row < rows; ++row) {
      const float low = rowAt(row), top = rowAt(row + 1);
      AddFacet({Vector2{left, low}, {left, top}, {right, top}, {right, low}}, stone);
    }
    const float outerLeft = column == 0 ? block.x : left, outerRight = column == columns - 1 ? block.MaxX() : right;
    AddFacet({Vector2{left, face.MaxY()}, {outerLeft, block.MaxY()}, {outerRight, block.MaxY()}, {right, face.MaxY()}},
             stone * 1.22f);
    AddFacet({Vector2{outerLeft, block.y}, {left, face.y}, {right, face.y}, {outerRight, block.y}}, stone * 0.75f);
  }
  AddFacet({block.Min(), Vector2{block.x, block.MaxY()}, {face.x, face.MaxY()}, face.Min()}, stone * 0.87f);
  AddFacet({Vector2{face.MaxX(), face.y}, face.Max(), block.Max(), {block.MaxX(), block.y}}, stone * 0.77f);
}

void StoneWall::AddFacet(const std::array<Vector2, 4>& c, Colour stone) const {
  for (const Vector2 corner : {c[0], c[1], c[2], c[0], c[2], c[3]}) AddCorner(corner, stone);
}

void StoneWall::AddCorner(Vector2 corner, Colour stone) const {
  corners.push_back({.position = corner});
  shares.push_back(stone * Ambient());
  for (const Lamp& lamp : lamps) {
    const Vector2 offset = corner - lamp.position;
    const float distance = std::max(nearest, engine::Length(Vector2{offset.x / lamp.source->breadth, offset.y}));
    const float strength = std::max(0.0f, 1 - distance / lamp.source->reach);
    shares.push_back(stone * lamp.source->light * (strength * strength));
  }
}

void StoneWall::Paint(engine::Painter& painter) const {
  static const Colour joint = Colour::FromHex("#05060D");
  if (builtFor != Local().width) Build();
  painter.Fill(Local(), joint);

  const size_t step = lamps.size() + 1;
  for (size_t i = 0; i < corners.size(); ++i) {
    Colour light = shares[i * step];
    for (size_t lamp = 0; lamp < lamps.size(); ++lamp) {
      const WallLamp* source = lamps[lamp].source.Get();
      if (source) light = light + shares[i * step + lamp + 1] * source->Flicker();
    }
    corners[i].colour = light.WithAlpha(1).ToBytes();
  }
  painter.Triangles(corners);
}

}  // namespace ui
