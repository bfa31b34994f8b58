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
  const Vector2 pivot = topLeft + toPivot;
  child.SetPosition({pivot.x, -pivot.y});  // elements count upwards
}

// Row and column

void Row::Describe(Description<Row>& d) {
  d.Inherit<Layout>();
}

void Column::Describe(Description<Column>& d) {
  d.Inherit<Layout>();
}

namespace {

float RequestedLength(float preferred, float content, float current) {
  if (preferred > 0) return preferred;
  if (content > 0) return content;
  return current;
}

Vector2 RequestedSize(const Element& element) {
  const Layout* layout = element.Owner().Get<Layout>();
  const Vector2 content = layout ? layout->ContentSize() : element.ContentSize();
  const Vector2 preferred = element.Preferred(), current = element.Size();
  return {RequestedLength(preferred.x, content.x, current.x), RequestedLength(preferred.y, content.y, current.y)};
}

}  // namespace

RowOrColumn::Extent RowOrColumn::ToExtent(Vector2 v) const {
  return direction == Direction::Row ? Extent{v.x, v.y} : Extent{v.y, v.x};
}

Vector2 RowOrColumn::ToVector(Extent e) const {
  return direction == Direction::Row ? Vector2{e.along, e.across} : Vector2{e.across, e.along};
}

Vector2 RowOrColumn::ContentSize() const {
  Extent content{0, 0};
  int count = 0;
  ForEach([&](const Element& child) {
    const Extent size = ToExtent(RequestedSize(child));
    content.along += size.along;
    content.across = std::max(content.across, size.across);
    ++count;
  });
  if (count > 1) content.along += ToExtent(spacing).along * static_cast<float>(count - 1);
  return ToVector(content) + Padding();
}

void RowOrColumn::Arrange() const {
  const Vector2 ownSize = Owner().Need<Element>().Local().Size();
  const Extent first = ToExtent(FirstCorner()), alignment = ToExtent(Alignment());

  // Along the row or column, the children share the room. Flexible ones get what the others leave, each its share.
  const float spare = ToExtent(ownSize - ContentSize()).along;  // negative if there isn't enough room
  float totalFlexible = 0;
  ForEach([&](const Element& child) { totalFlexible += ToExtent(child.Flexible()).along; });
  const bool hasFlexibleChildren = totalFlexible > 0;

  // Across it, each child has all of the room for itself.
  const float roomAcross = ToExtent(ownSize - Padding()).across;

  float next = first.along;  // where the next child begins
  if (!hasFlexibleChildren) next += spare * alignment.along;
  ForEach([&](Element& child) {
    Extent size = ToExtent(RequestedSize(child));
    const Extent flexible = ToExtent(child.Flexible());
    if (hasFlexibleChildren && spare > 0) size.along += spare * flexible.along / totalFlexible;
    if (flexible.across > 0) size.across = roomAcross;

    const float startAcross = first.across + (roomAcross - size.across) * alignment.across;
    Put(child, ToVector({next, startAcross}), ToVector(size));
    next += size.along + ToExtent(spacing).along;
  });
}

// Grid

void Grid::Describe(Description<Grid>& d) {
  d.Inherit<Layout>();
  FIELDS(cell, columns);
}

int Grid::Columns() const {
  if (columns > 0) return columns;
  const float available = Owner().Need<Element>().Local().width - Padding().x;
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
  return cells * cell + gaps * spacing + Padding();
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

// Updating

void UpdateLayout(Object& object, const Rect& parentRect) {
  Element* element = object.Get<Element>();
  const bool isUpToDate = object.layoutValid && element && element->lastParentRect == parentRect;
  if (isUpToDate) return;

  // Set this first. If the element gets another size below, that resets `layoutValid` for this object and all those
  // above it, because they may have been laid out with the old size. So the next frame lays them out again.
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

}  // namespace engine
