#include "engine/ui/Layout.h"

#include "engine/scene/Description.h"

namespace engine {

void UpdateLayout(Object& object, const Rect& parentRect) {
  Element* element = object.Get<Element>();
  const bool isUpToDate = object.layoutValid && element && element->lastParentRect == parentRect;
  if (isUpToDate) return;

  // Set this first, because the changes below may reset it: they can affect something that was laid out before them.
  // The next frame then lays the object out again.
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

void Layout::Put(Element& child, Vector2 topLeft, Vector2 size) {
  child.SetAnchors({0, 1});  // the top left corner of this element
  child.SetSize(size);
  const Vector2 toPivot{size.x * child.Pivot().x, size.y * (1 - child.Pivot().y)};  // to the right and down
  const Vector2 pivot = topLeft + toPivot;
  child.SetPosition({pivot.x, -pivot.y});  // for elements, up is positive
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

Vector2 RowOrColumn::ContentSize() const {
  Vector2 content;
  int count = 0;
  ForEach([&](const Element& child) {
    const Vector2 size = RequestedSize(child);
    content.*along += size.*along;
    content.*across = std::max(content.*across, size.*across);
    ++count;
  });
  if (count > 1) content.*along += spacing.*along * static_cast<float>(count - 1);
  return content + paddingMin + paddingMax;
}

void RowOrColumn::Arrange() const {
  const Vector2 ownSize = Owner().Need<Element>().Local().Size();
  const Vector2 room = ownSize - paddingMin - paddingMax;
  const float spare = (ownSize - ContentSize()).*along;  // negative if the children need more room than there is
  const Vector2 alignment{align.x, 1 - align.y};         // from the top left: (1, 1) is the bottom right

  float totalFlexible = 0;
  ForEach([&](const Element& child) { totalFlexible += child.Flexible().*along; });
  const bool hasFlexibleChildren = totalFlexible > 0;

  float next = FirstCorner().*along;  // where the next child begins
  if (!hasFlexibleChildren) next += spare * alignment.*along;

  ForEach([&](Element& child) {
    Vector2 size = RequestedSize(child);
    const Vector2 flexible = child.Flexible();
    if (hasFlexibleChildren && spare > 0) size.*along += spare * flexible.*along / totalFlexible;
    if (flexible.*across > 0) size.*across = room.*across;  // in this direction, nobody else needs room

    Vector2 topLeft;
    topLeft.*along = next;
    topLeft.*across = FirstCorner().*across + (room - size).*across * alignment.*across;
    Put(child, topLeft, size);
    next += size.*along + spacing.*along;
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
