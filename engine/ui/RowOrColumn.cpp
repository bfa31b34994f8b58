/*
 * Lays out children one after another, measuring and placing them in terms of along and across, so
 * that the same code serves both directions. ContentSize and Arrange both ask RequestedSize for
 * each child. They must agree on it, because Arrange takes the difference between its own size and
 * ContentSize as the room to spare.
 */
#include "engine/ui/RowOrColumn.h"

#include "engine/scene/Description.h"

namespace engine {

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

// A child with its own layout is measured through that, so nested rows and columns add up from the
// inside out. Each axis falls back separately: preferred (0, 30), content (80, 20) and current
// (50, 50) give (80, 30).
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
  // Spacing lies only between children: three of 50 with a spacing of 10 need 170.
  if (count > 1) content.along += ToExtent(spacing).along * static_cast<float>(count - 1);
  return ToVector(content) + Padding();
}

void RowOrColumn::Arrange() const {
  const Vector2 ownSize = Owner().Need<Element>().Local().Size();
  const Extent first = ToExtent(FirstCorner()), alignment = ToExtent(Alignment());

  // Along the row or column, the children share the room. Flexible ones get what the others leave, each its share.
  const float spare = ToExtent(ownSize - ContentSize()).along;  // negative if the children stick out
  float totalFlexible = 0;
  ForEach([&](const Element& child) { totalFlexible += ToExtent(child.Flexible()).along; });
  const bool hasFlexibleChildren = totalFlexible > 0;

  // Across it, each child has all of the room for itself.
  const float roomAcross = ToExtent(ownSize - Padding()).across;

  float next = first.along;  // where the next child begins
  // With a spare of -40 and an alignment of 0.5, the group begins 20 before the first corner.
  if (!hasFlexibleChildren) next += spare * alignment.along;
  ForEach([&](Element& child) {
    Extent size = ToExtent(RequestedSize(child));
    const Extent flexible = ToExtent(child.Flexible());
    // A spare of 90 is split into 30 and 60 between children with 1 and 2. A negative one never
    // shrinks them.
    if (hasFlexibleChildren && spare > 0) size.along += spare * flexible.along / totalFlexible;
    const bool fillsRoomAcross = flexible.across > 0;
    if (fillsRoomAcross) size.across = roomAcross;

    const float startAcross = first.across + (roomAcross - size.across) * alignment.across;
    Put(child, ToVector({next, startAcross}), ToVector(size));
    next += size.along + ToExtent(spacing).along;
  });
}

}  // namespace engine
