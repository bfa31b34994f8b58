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
  // Places the top left corner of a child. Like text, layouts start at the top left: `corner` is the distance from the
  // left edge and from the top edge of this element.
  static void Put(Element& child, Vector2 corner, Vector2 size);
  Vector2 FirstCorner() const { return {paddingMin.x, paddingMax.y}; }

  Vector2 spacing;
  Vector2 paddingMin, paddingMax;  // left and bottom; right and top
  Vector2 align{0.5f, 0.5f};       // where the content goes if there is room to spare; (0, 0) is the bottom left
  bool fitWidth = false, fitHeight = false;  // resize the element to fit its content
};

// Places children next to each other. Each gets the size it requests. If there is room to spare, flexible children grow
// to fill it; without any, all children are aligned as a group.
class RowOrColumn : public Layout {
 public:
  Vector2 ContentSize() const override;
  void Arrange() const override;

 protected:
  enum class Direction { Right, Down };
  explicit RowOrColumn(Direction direction) : direction(direction) {}

 private:
  // A size or a position as seen by the row or column: x and y for a row, y and x for a column.
  struct Lengths {
    float along = 0, across = 0;
  };
  Lengths ToLengths(Vector2 v) const { return direction == Direction::Right ? Lengths{v.x, v.y} : Lengths{v.y, v.x}; }
  Vector2 ToVector(Lengths l) const {
    return direction == Direction::Right ? Vector2{l.along, l.across} : Vector2{l.across, l.along};
  }

  Direction direction;
};

class Row : public RowOrColumn {
 public:
  static void Describe(Description<Row>& d);
  Row() : RowOrColumn(Direction::Right) {}
};

class Column : public RowOrColumn {
 public:
  static void Describe(Description<Column>& d);
  Column() : RowOrColumn(Direction::Down) {}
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
