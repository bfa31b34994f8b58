#pragma once
#include "engine/scene/Object.h"
#include "engine/ui/Element.h"

namespace engine {

// Arranges the elements of its object's direct children. Inactive children take up no space. While disabled, it leaves
// all of them where they are.
class Layout : public Component {
 public:
  static void Describe(Description<Layout>& d);

  virtual Vector2 ContentSize() const = 0;  // including the padding
  virtual void Arrange() const = 0;
  bool FitsWidth() const { return fitWidth; }
  bool FitsHeight() const { return fitHeight; }

 protected:
  template <class Visit>
  void ForEach(Visit visit) const {
    for (auto& child : Owner().Children()) {
      Element* element = child->ActiveSelf() ? child->Get<Element>() : nullptr;
      if (element && element->InLayout()) visit(*element);
    }
  }
  // `corner` is the offset from this element's top left corner to the child's, with y pointing down.
  static void Put(Element& child, Vector2 corner, Vector2 size);

  Vector2 spacing;
  Vector2 paddingMin, paddingMax;  // left and bottom; right and top
  Vector2 align{0.5f, 0.5f};       // where the content goes if there is room to spare; (0, 0) is the bottom left
  bool fitWidth = false, fitHeight = false;  // resize the element to fit its content
};

// Places children next to each other, from left to right or (Column) from top to bottom. Each has its preferred size,
// or otherwise its current one. Flexible children share any remaining space.
class Row : public Layout {
 public:
  static void Describe(Description<Row>& d);
  Vector2 ContentSize() const override { return Measure(0); }
  void Arrange() const override { ArrangeAlong(0); }

 protected:
  Vector2 Measure(int axis) const;  // 0 is x, 1 is y
  void ArrangeAlong(int axis) const;
};

class Column : public Row {
 public:
  static void Describe(Description<Column>& d);
  Vector2 ContentSize() const override { return Measure(1); }
  void Arrange() const override { ArrangeAlong(1); }
};

// Cells of the same size, filled row by row from the top.
class Grid : public Layout {
 public:
  static void Describe(Description<Grid>& d);
  int Columns() const;
  Vector2 ContentSize() const override;
  void Arrange() const override;

 private:
  Vector2 cell{76, 76};
  int columns = 0;  // 0 means as many as fit
};

// The size that an element requests: its preferred size if set, otherwise that of its content, otherwise its current
// size.
Vector2 PreferredSize(const Element& element);

// Lays out an object and everything active below it, but only where something has changed since the last time. Called
// automatically at the end of each frame's updates.
void UpdateLayout(Object& object, const Rect& parentRect);

}  // namespace engine
