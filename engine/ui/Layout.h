#pragma once
#include "engine/scene/Object.h"
#include "engine/ui/Element.h"

namespace engine {

// Arranges the elements of its object's direct children. Inactive children take up no space. While disabled, it leaves
// all of them where they are.
//
// Like text, layouts begin at the top left. So unlike elsewhere, their positions count from the top left corner of this
// element, to the right and down.
class Layout : public Component {
 public:
  static void Describe(Description<Layout>& d);

  virtual Vector2 ContentSize() const = 0;  // how large the element must be for its children and the padding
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
  Vector2 FirstCorner() const { return {paddingMin.x, paddingMax.y}; }  // the top left corner of the content
  static void Put(Element& child, Vector2 topLeft, Vector2 size);

  Vector2 spacing;
  Vector2 paddingMin, paddingMax;  // left and bottom; right and top
  Vector2 align{0.5f, 0.5f};       // where the content goes if there is room to spare; (0, 0) is the bottom left
  bool fitWidth = false, fitHeight = false;  // resize the element to fit its content
};

// Places children next to each other. Each gets the size it requests: its preferred size, otherwise the size of its
// content, and if it has no content either, the size it already has.
//
// If there is room to spare, flexible children grow to fill it. Without any, all children are aligned as a group.
class RowOrColumn : public Layout {
 public:
  Vector2 ContentSize() const override;
  void Arrange() const override;

 protected:
  // The coordinates along the row or column and across it: x and y for a row, y and x for a column. So `size.*along` is
  // the width of a child in a row, and its height in a column.
  using Coordinate = float Vector2::*;
  RowOrColumn(Coordinate along, Coordinate across) : along(along), across(across) {}

 private:
  Coordinate along, across;
};

class Row : public RowOrColumn {
 public:
  static void Describe(Description<Row>& d);
  Row() : RowOrColumn(&Vector2::x, &Vector2::y) {}
};

class Column : public RowOrColumn {
 public:
  static void Describe(Description<Column>& d);
  Column() : RowOrColumn(&Vector2::y, &Vector2::x) {}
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

// Lays out an object and everything active below it, but only where something has changed since the last time. Called
// automatically at the end of each frame's updates.
void UpdateLayout(Object& object, const Rect& parentRect);

}  // namespace engine
