#include "engine/ui/Layout.h"

#include "engine/scene/Description.h"

namespace engine {

namespace {

float RequestedLength(float preferred, float content, float current) {
  if (preferred > 0) return preferred;
  if (content > 0) return content;
  return current;
}

// An element requests its preferred size. If it has none, it requests the size of its content, and if it has no content
// either, it keeps its current size.
Vector2 RequestedSize(const Element& element) {
  const Layout* layout = element.Owner().Get<Layout>();
  const Vector2 content = layout ? layout->ContentSize() : element.ContentSize();
  const Vector2 preferred = element.Preferred(), current = element.Size();
  return {RequestedLength(preferred.x, content.x, current.x), RequestedLength(preferred.y, content.y, current.y)};
}

}  // namespace

void UpdateLayout(Object& object, const Rect& parentRect) {
  Element* element = object.Get<Element>();
  const bool isUpToDate = object.layoutValid && element && element->lastParentRect == parentRect;
  if (isUpToDate) return;

  // The changes below may affect what was laid out before them. They then reset this flag, and the next frame lays the
  // object out again.
  object.layoutValid = true;

  if (element) {
    element->lastParentRect = parentRect;
    element->LocateIn(parentRect);
    const Layout* layout = object.Get<Layout>();
    if (layout && layout->Enabled()) {
      const Vector2 content = layout->ContentSize();
      if (layout->FitsWidth()) element->SetWidth(content.x);
      if (layout->FitsHeight()) element->SetHeight(content.y);
      element->LocateIn(parentRect);  // with the new size
      layout->Arrange();
    }
  }

  const Rect& childArea = element ? element->local : parentRect;
  for (auto& child : object.Children()) {
    if (child->ActiveSelf()) UpdateLayout(*child, childArea);
  }
}

void Layout::Describe(Description<Layout>& d) {
  FIELDS(spacing, paddingMin, paddingMax, align, fitWidth, fitHeight);
}

void Layout::Put(Element& child, Vector2 corner, Vector2 size) {
  constexpr Vector2 topLeft{0, 1};
  child.SetAnchors(topLeft);
  child.SetSize(size);
  // An element is positioned by its pivot, and upwards is positive.
  const Vector2 fromCornerToPivot{size.x * child.Pivot().x, -size.y * (1 - child.Pivot().y)};
  child.SetPosition(Vector2{corner.x, -corner.y} + fromCornerToPivot);
}

// Row and column

void Row::Describe(Description<Row>& d) {
  d.Inherit<Layout>();
}

void Column::Describe(Description<Column>& d) {
  d.Inherit<Layout>();
}

Vector2 RowOrColumn::ContentSize() const {
  Lengths content;
  int count = 0;
  ForEach([&](const Element& child) {
    const Lengths size = ToLengths(RequestedSize(child));
    content.along += size.along;
    content.across = std::max(content.across, size.across);
    ++count;
  });
  if (count > 1) content.along += ToLengths(spacing).along * static_cast<float>(count - 1);
  return ToVector(content) + paddingMin + paddingMax;
}

void RowOrColumn::Arrange() const {
  const Vector2 ownSize = Owner().Need<Element>().Local().Size();
  const Lengths room = ToLengths(ownSize - paddingMin - paddingMax);
  const float spare = ToLengths(ownSize - ContentSize()).along;  // negative if the content is too large
  const Lengths alignment = ToLengths({align.x, 1 - align.y});   // 0 is the left or the top, 1 the right or the bottom

  float totalFlexible = 0;
  ForEach([&](const Element& child) { totalFlexible += ToLengths(child.Flexible()).along; });
  const bool hasFlexibleChildren = totalFlexible > 0;

  const Lengths firstCorner = ToLengths(FirstCorner());
  float next = firstCorner.along;  // where the next child begins
  if (!hasFlexibleChildren) next += spare * alignment.along;

  ForEach([&](Element& child) {
    Lengths size = ToLengths(RequestedSize(child));
    const Lengths flexible = ToLengths(child.Flexible());
    if (hasFlexibleChildren && spare > 0) size.along += spare * flexible.along / totalFlexible;
    if (flexible.across > 0) size.across = room.across;

    const float spareAcross = room.across - size.across;
    const Lengths corner{.along = next, .across = firstCorner.across + spareAcross * alignment.across};
    Put(child, ToVector(corner), ToVector(size));
    next += size.along + ToLengths(spacing).along;
  });
}

// Grid

void Grid::Describe(Description<Grid>& d) {
  d.Inherit<Layout>();
  FIELDS(cell, columns);
}

int Grid::Columns() const {
  if (columns > 0) return columns;
  const float available = Owner().Need<Element>().Local().width - paddingMin.x - paddingMax.x;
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
  const Vector2 gaps{cells.x - 1, std::max(0.0f, cells.y - 1)};
  return cells * cell + gaps * spacing + paddingMin + paddingMax;
}

void Grid::Arrange() const {
  const int perRow = Columns();
  int index = 0;
  ForEach([&](Element& child) {
    const Vector2 step{static_cast<float>(index % perRow), static_cast<float>(index / perRow)};
    Put(child, FirstCorner() + step * (cell + spacing), cell);
    ++index;
  });
}

}  // namespace engine
