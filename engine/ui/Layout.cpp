/*
 * Places the children of an element, with Grid as a layout in rows of equal cells. Layouts count
 * from the top left corner to the right and down, while elements count upwards; Put, FirstCorner
 * and Alignment translate between the two. In Grid, ContentSize and Arrange both rely on Columns,
 * so that the reported size matches the arrangement.
 */
#include "engine/ui/Layout.h"

#include "engine/scene/Description.h"

namespace engine {

void Layout::Describe(Description<Layout>& d) {
  FIELDS(spacing, paddingMin, paddingMax, align, fitWidth, fitHeight);
}

void Layout::Put(Element& child, Vector2 topLeft, Vector2 size) {
  child.SetAnchors({0, 1});  // the top left corner of this element
  child.SetSize(size);
  const Vector2 toPivot{size.x * child.Pivot().x, size.y * (1 - child.Pivot().y)};  // to the right and down
  // For a child of 100 by 40 with its pivot in the middle, a top left corner of (10, 10) puts the
  // pivot at (60, 30) and the position at (60, -30).
  const Vector2 pivot = topLeft + toPivot;
  child.SetPosition({pivot.x, -pivot.y});  // elements count upwards
}

Vector2 Layout::FirstCorner() const {
  // The top is the maximum, as y points upwards in the padding.
  const float left = paddingMin.x, top = paddingMax.y;
  return {left, top};
}

Vector2 Layout::Alignment() const {
  const float fromLeft = align.x, fromTop = 1 - align.y;
  return {fromLeft, fromTop};
}

// Grid

void Grid::Describe(Description<Grid>& d) {
  d.Inherit<Layout>();
  FIELDS(cell, columns);
}

int Grid::Columns() const {
  if (columns > 0) return columns;
  const float available = Owner().Need<Element>().Local().width - Padding().x;
  // Keeps a column that fits exactly from being lost to a rounding error. With cells of 100, gaps
  // of 10 and 320 available, 330.01 / 110 gives 3.
  constexpr float rounding = 0.01f;
  // Each column takes up a cell and a gap, but the last needs no gap.
  return std::max(1, static_cast<int>((available + spacing.x + rounding) / (cell.x + spacing.x)));
}

Vector2 Grid::ContentSize() const {
  int count = 0;
  ForEach([&](const Element&) { ++count; });
  const int perRow = Columns();
  const int usedColumns = std::clamp(count, 1, perRow);
  const int rows = (count + perRow - 1) / perRow;  // rounded up
  const Vector2 cells{static_cast<float>(usedColumns), static_cast<float>(rows)};
  // An empty grid has no rows, and without the limit its height would shrink by one gap.
  const Vector2 gaps{cells.x - 1, std::max(0.0f, cells.y - 1)};
  return cells * cell + gaps * spacing + Padding();
}

void Grid::Arrange() const {
  const int perRow = Columns();
  int index = 0;
  ForEach([&](Element& child) {
    // With 4 columns, the child with index 5 goes to column 1 of row 1, both counted from 0.
    const Vector2 step{static_cast<float>(index % perRow), static_cast<float>(index / perRow)};
    Put(child, FirstCorner() + step * (cell + spacing), cell);
    ++index;
  });
}

}  // namespace engine
