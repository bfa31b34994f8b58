#pragma once
#include "engine/scene/Object.h"
#include "engine/ui/Element.h"

namespace engine {

// Arranges the elements of the objects right below its own; inactive ones take no place. Disabled, it leaves them where
// they are.
class Layout : public Component {
 public:
  static void Describe(Description<Layout>& d);

  virtual Vector2 ContentSize() const = 0;  // with the padding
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
  // From this element's top left corner to the child's.
  static void Put(Element& child, Vector2 corner, Vector2 size);

  Vector2 spacing;
  Vector2 paddingMin, paddingMax;            // left and bottom, right and top
  Vector2 align{0.5f, 0.5f};                 // where the content stands if there is room, in shares
  bool fitWidth = false, fitHeight = false;  // its element takes the size of the content
};

// Next to each other from left to right, or from top to bottom. A child has its preferred size, else its own; what is
// left over is shared among the flexible ones.
class Row : public Layout {
 public:
  static void Describe(Description<Row>& d);
  Vector2 ContentSize() const override { return Measure(0); }
  void Arrange() const override { ArrangeAlong(0); }

 protected:
  Vector2 Measure(int axis) const;
  void ArrangeAlong(int axis) const;
};

class Column : public Row {
 public:
  static void Describe(Description<Column>& d);
  Vector2 ContentSize() const override { return Measure(1); }
  void Arrange() const override { ArrangeAlong(1); }
};

// Cells of one size, row after row from the top.
class Grid : public Layout {
 public:
  static void Describe(Description<Grid>& d);
  int Columns() const;
  Vector2 ContentSize() const override;
  void Arrange() const override;

 private:
  Vector2 cell{76, 76};
  int columns = 0;  // 0: as many as fit
};

// What an element would like to have: its layout's content, or its own wish, or the size that it has.
Vector2 PreferredSize(const Element& element);

// Lays out an object and everything active below it, where anything has changed since the last time. Happens by itself
// at the end of each frame's updates.
void LayOut(Object& object, const Rect& above);

}  // namespace engine
