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

float Wish(float preferred, float content, float size) {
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
  if (child.settled && child.place == place && child.Owner().LocalPosition() == child.laid) return;
  child.place = place;
  child.settled = false;  // ignore any position that the object was moved to
  child.Owner().Unsettle();
}

Vector2 PreferredSize(const Element& element) {
  const Layout* layout = element.Owner().Get<Layout>();
  const Vector2 content = layout ? layout->ContentSize() : element.ContentSize(), wish = element.Preferred();
  return {Wish(wish.x, content.x, element.Size().x), Wish(wish.y, content.y, element.Size().y)};
}

void LayOut(Object& object, const Rect& above) {
  Element* element = object.Get<Element>();
  if (object.settled && element && element->laidIn == above) return;
  object.settled = true;  // set this first, so that any change from here on triggers another pass in the next frame

  const Rect* area = &above;
  if (element) {
    element->laidIn = above;
    area = &element->Settle(above);
    const Layout* layout = object.Get<Layout>();
    if (layout && layout->Enabled()) {
      const Vector2 content = layout->ContentSize();
      if (layout->FitsWidth()) element->SetWidth(content.x);
      if (layout->FitsHeight()) element->SetHeight(content.y);
      element->Settle(above);
      layout->Arrange();
    }
  }
  for (auto& child : object.Children()) {
    if (child->ActiveSelf()) LayOut(*child, *area);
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
  Vector2 sum;
  int count = 0;
  ForEach([&](const Element& child) {
    const Vector2 wish = PreferredSize(child);
    Along(sum, axis) += Along(wish, axis);
    Along(sum, 1 - axis) = std::max(Along(sum, 1 - axis), Along(wish, 1 - axis));
    ++count;
  });
  if (count > 1) Along(sum, axis) += Along(spacing, axis) * static_cast<float>(count - 1);
  return sum + paddingMin + paddingMax;
}

void Row::ArrangeAlong(int axis) const {
  const Vector2 room = Owner().Need<Element>().Local().Size() - paddingMin - paddingMax;
  const float left = Along(room + paddingMin + paddingMax - Measure(axis), axis);
  float shares = 0;
  ForEach([&](const Element& child) { shares += Along(child.Flexible(), axis); });

  const Vector2 start{paddingMin.x, paddingMax.y};
  const Vector2 lean{align.x, 1 - align.y};  // corners are measured from the top
  float next = Along(start, axis) + (shares > 0 ? 0 : left * Along(lean, axis));
  ForEach([&](Element& child) {
    Vector2 size = PreferredSize(child), corner;
    if (shares > 0 && left > 0) Along(size, axis) += left * Along(child.Flexible(), axis) / shares;
    if (Along(child.Flexible(), 1 - axis) > 0) Along(size, 1 - axis) = Along(room, 1 - axis);
    Along(corner, axis) = next;
    Along(corner, 1 - axis) = Along(start, 1 - axis) + Along(room - size, 1 - axis) * Along(lean, 1 - axis);
    Put(child, corner, size);
    next += Along(size, axis) + Along(spacing, axis);
  });
}

// Grid

void Grid::Describe(Description<Grid>& d) {
  d.Inherit<Layout>();
  FIELDS(cell, columns);
}

int Grid::Columns() const {
  if (columns > 0) return columns;
  const float room = Owner().Need<Element>().Local().width - paddingMin.x - paddingMax.x;
  return std::max(1, static_cast<int>((room + spacing.x + 0.01f) / (cell.x + spacing.x)));
}

Vector2 Grid::ContentSize() const {
  int count = 0;
  ForEach([&](const Element&) { ++count; });
  const int across = std::min(Columns(), std::max(count, 1)), rows = (count + Columns() - 1) / Columns();
  const Vector2 cells{static_cast<float>(across), static_cast<float>(rows)};
  const Vector2 gaps{cells.x - 1, std::max(0.0f, cells.y - 1)};
  return cells * cell + gaps * spacing + paddingMin + paddingMax;
}

void Grid::Arrange() const {
  const int across = Columns();
  int index = 0;
  ForEach([&](Element& child) {
    const Vector2 step{static_cast<float>(index % across), static_cast<float>(index / across)};
    Put(child, Vector2{paddingMin.x, paddingMax.y} + step * (cell + spacing), cell);
    ++index;
  });
}

}  // namespace engine
