#include "engine/ui/Layout.h"

#include "engine/scene/Description.h"

namespace engine {

namespace {

float& Along(Vector2& v, int axis) {
  return axis == 0 ? v.x : v.y;
}
float Along(const Vector2& v, int axis) {
  return axis == 0 ? v.x : v.y;
}

float PreferredLength(float preferred, float content, float size) {
  return preferred > 0 ? preferred : content > 0 ? content : size;
}

}  // namespace

void Layout::Describe(Description<Layout>& d) {
  FIELDS(spacing, paddingMin, paddingMax, align, fitWidth, fitHeight);
}

void Layout::Put(Element& child, Vector2 corner, Vector2 size) {
  child.SetAnchors({0, 1});
  child.SetSize(size);
  const Vector2 place{corner.x + size.x * child.pivot.x, -corner.y - size.y * (1 - child.pivot.y)};
  if (child.laidOut && child.place == place && child.Owner().LocalPosition() == child.lastPosition) return;
  child.place = place;
  child.laidOut = false;  // ignore any position that the object was moved to
  child.Owner().InvalidateLayout();
}

Vector2 PreferredSize(const Element& element) {
  const Layout* layout = element.Owner().Get<Layout>();
  const Vector2 content = layout ? layout->ContentSize() : element.ContentSize(), preferred = element.Preferred();
  return {PreferredLength(preferred.x, content.x, element.Size().x),
          PreferredLength(preferred.y, content.y, element.Size().y)};
}

void UpdateLayout(Object& object, const Rect& parentRect) {
  Element* element = object.Get<Element>();
  if (object.layoutValid && element && element->lastParentRect == parentRect) return;
  object.layoutValid = true;  // set this first, so that any change from here on triggers another pass in the next frame

  const Rect* area = &parentRect;
  if (element) {
    element->lastParentRect = parentRect;
    area = &element->UpdateRect(parentRect);
    const Layout* layout = object.Get<Layout>();
    if (layout && layout->Enabled()) {
      const Vector2 content = layout->ContentSize();
      if (layout->FitsWidth()) element->SetWidth(content.x);
      if (layout->FitsHeight()) element->SetHeight(content.y);
      element->UpdateRect(parentRect);
      layout->Arrange();
    }
  }
  for (auto& child : object.Children()) {
    if (child->ActiveSelf()) UpdateLayout(*child, *area);
  }
}

// Row and column

void Row::Describe(Description<Row>& d) {
  d.Inherit<Layout>();
}

void Column::Describe(Description<Column>& d) {
  d.Inherit<Layout>();
}

Vector2 Row::Measure(int axis) const {
  const int across = 1 - axis;
  Vector2 sum;
  int count = 0;
  ForEach([&](const Element& child) {
    const Vector2 preferred = PreferredSize(child);
    Along(sum, axis) += Along(preferred, axis);
    Along(sum, across) = std::max(Along(sum, across), Along(preferred, across));
    ++count;
  });
  if (count > 1) Along(sum, axis) += Along(spacing, axis) * static_cast<float>(count - 1);
  return sum + paddingMin + paddingMax;
}

void Row::ArrangeAlong(int axis) const {
  const int across = 1 - axis;
  const Vector2 size = Owner().Need<Element>().Local().Size();
  const Vector2 available = size - paddingMin - paddingMax;
  const float spare = Along(size - Measure(axis), axis);
  float totalFlexible = 0;
  ForEach([&](const Element& child) { totalFlexible += Along(child.Flexible(), axis); });

  const Vector2 start{paddingMin.x, paddingMax.y};
  const Vector2 alignFromTop{align.x, 1 - align.y};  // corners are measured from the top
  float next = Along(start, axis) + (totalFlexible > 0 ? 0 : spare * Along(alignFromTop, axis));
  ForEach([&](Element& child) {
    Vector2 childSize = PreferredSize(child), corner;
    if (totalFlexible > 0 && spare > 0) Along(childSize, axis) += spare * Along(child.Flexible(), axis) / totalFlexible;
    if (Along(child.Flexible(), across) > 0) Along(childSize, across) = Along(available, across);
    Along(corner, axis) = next;
    Along(corner, across) = Along(start, across) + Along(available - childSize, across) * Along(alignFromTop, across);
    Put(child, corner, childSize);
    next += Along(childSize, axis) + Along(spacing, axis);
  });
}

// Grid

void Grid::Describe(Description<Grid>& d) {
  d.Inherit<Layout>();
  FIELDS(cell, columns);
}

int Grid::Columns() const {
  if (columns > 0) return columns;
  constexpr float rounding = 0.01f;
  const float available = Owner().Need<Element>().Local().width - paddingMin.x - paddingMax.x;
  return std::max(1, static_cast<int>((available + spacing.x + rounding) / (cell.x + spacing.x)));
}

Vector2 Grid::ContentSize() const {
  int count = 0;
  ForEach([&](const Element&) { ++count; });
  const int usedColumns = std::min(Columns(), std::max(count, 1)), rows = (count + Columns() - 1) / Columns();
  const Vector2 cells{static_cast<float>(usedColumns), static_cast<float>(rows)};
  const Vector2 gaps{cells.x - 1, std::max(0.0f, cells.y - 1)};
  return cells * cell + gaps * spacing + paddingMin + paddingMax;
}

void Grid::Arrange() const {
  const int perRow = Columns();
  int index = 0;
  ForEach([&](Element& child) {
    const Vector2 step{static_cast<float>(index % perRow), static_cast<float>(index / perRow)};
    Put(child, Vector2{paddingMin.x, paddingMax.y} + step * (cell + spacing), cell);
    ++index;
  });
}

}  // namespace engine
