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
constexpr float rowHeights[] = {104, 106, 88, 105, 90, 108, 92, 96};  // from the floor up, and again in a tall window

const Colour& Ambient() {
  static const Colour light{0.07f, 0.1f, 0.155f};
  return light;
}

}  // namespace

void StoneWall::Describe(engine::Description<StoneWall>& d) {
  d.Inherit<Element>();
}

void StoneWall::Build() const {
  builtSize = Local().Size();
  vertices.clear();
  unlit.clear();
  FindLamps();

  float y = Local().y - 30;  // the window cuts off part of the lowest row
  for (int row = 0; y < Local().MaxY(); ++row) {
    const float height = rowHeights[static_cast<size_t>(row) % std::size(rowHeights)];
    AddRow(row + 1, y, height);
    y += height;
  }
}

void StoneWall::FindLamps() const {
  lamps.clear();
  for (auto* element : Owner().AllInSubtree<Element>()) {
    auto* source = dynamic_cast<WallLamp*>(element);
    if (source) lamps.push_back({.source = source, .position = element->LocalIn(*this).Centre(), .colours = {}});
  }
}

// A row starts at a random position near the middle, and grows to the right and to the left from there. Each side has
// its own random generator. So in a wider window, the same blocks stay where they are, and others are added at the
// ends.
void StoneWall::AddRow(int row, float y, float height) const {
  static const Colour stones[] = {Colour::FromHex("#4E5A78"), Colour::FromHex("#46516D"), Colour::FromHex("#566282"),
                                  Colour::FromHex("#4A5672")};
  constexpr float minWidth = 118, maxWidth = 228;
  const float start = engine::Random(row).Range(-110, 110);
  const float end = Local().width / 2 + 10;

  engine::Random right(7 * row);
  for (float x = start; x < end;) {
    const float width = right.Range(minWidth, maxWidth);
    AddBlock({x, y, width - gap, height - gap}, stones[right.Next(4)]);
    x += width;
  }

  engine::Random left(-7 * row);
  for (float x = start; x > -end;) {
    const float width = left.Range(minWidth, maxWidth);
    x -= width;
    AddBlock({x, y, width - gap, height - gap}, stones[left.Next(4)]);
  }
}

// A block has a face and four bevels. The top one catches the light; the others are in shadow.
//
//   +-----------------+
//   | \     top     / |
//   |   +---------+   |
//   |   |  face   |   |
//   |   +---------+   |
//   | /   bottom    \ |
//   +-----------------+
//
// The light is only right at the corners of a facet. So the face is divided into columns and rows of small facets, and
// the top and bottom bevels into the same columns.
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
      const float low = rowAt(row), high = rowAt(row + 1);
      AddFacet(
          {.bottomLeft = {left, low}, .topLeft = {left, high}, .topRight = {right, high}, .bottomRight = {right, low}},
          stone);
    }

    // The first and the last column of these bevels reach the corners of the block.
    const float outerLeft = column == 0 ? block.x : left;
    const float outerRight = column == columns - 1 ? block.MaxX() : right;
    const Facet top{.bottomLeft = {left, face.MaxY()},
                    .topLeft = {outerLeft, block.MaxY()},
                    .topRight = {outerRight, block.MaxY()},
                    .bottomRight = {right, face.MaxY()}};
    const Facet bottom{.bottomLeft = {outerLeft, block.y},
                       .topLeft = {left, face.y},
                       .topRight = {right, face.y},
                       .bottomRight = {outerRight, block.y}};
    AddFacet(top, stone * 1.22f);
    AddFacet(bottom, stone * 0.75f);
  }

  const Facet left{.bottomLeft = block.Min(),
                   .topLeft = {block.x, block.MaxY()},
                   .topRight = {face.x, face.MaxY()},
                   .bottomRight = face.Min()};
  const Facet right{.bottomLeft = {face.MaxX(), face.y},
                    .topLeft = face.Max(),
                    .topRight = block.Max(),
                    .bottomRight = {block.MaxX(), block.y}};
  AddFacet(left, stone * 0.87f);
  AddFacet(right, stone * 0.77f);
}

void StoneWall::AddFacet(const Facet& facet, Colour stone) const {
  const auto& [bottomLeft, topLeft, topRight, bottomRight] = facet;
  for (const Vector2 corner : {bottomLeft, topLeft, topRight}) AddVertex(corner, stone);
  for (const Vector2 corner : {bottomLeft, topRight, bottomRight}) AddVertex(corner, stone);
}

void StoneWall::AddVertex(Vector2 position, Colour stone) const {
  vertices.push_back({.position = position});
  unlit.push_back(stone * Ambient());
  for (Lamp& lamp : lamps) {
    const WallLamp& source = *lamp.source;
    Vector2 offset = position - lamp.position;
    offset.x /= source.breadth;  // the light reaches further to the sides
    const float distance = std::max(nearest, engine::Length(offset));
    const float strength = std::max(0.0f, 1 - distance / source.reach);
    lamp.colours.push_back(stone * source.light * (strength * strength));
  }
}

void StoneWall::Paint(engine::Painter& painter) const {
  static const Colour joint = Colour::FromHex("#05060D");
  if (builtSize != Local().Size()) Build();
  painter.Fill(Local(), joint);

  for (size_t i = 0; i < vertices.size(); ++i) {
    Colour colour = unlit[i];
    for (const Lamp& lamp : lamps) {
      const WallLamp* source = lamp.source.Get();
      if (source) colour = colour + lamp.colours[i] * source->Flicker();
    }
    vertices[i].colour = colour.WithAlpha(1).ToBytes();
  }
  painter.Triangles(vertices);
}

}  // namespace ui
