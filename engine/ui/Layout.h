#pragma once
#include "engine/scene/Object.h"
#include "engine/ui/Element.h"

namespace engine {

// Arranges the elements of its object's direct children. Inactive children take up no space. While disabled, it leaves
// all of them where they are.
//
// Layouts begin at the top left, like text. So their positions count from the top left corner of this element, to the
// right and down. Elements and content count from the bottom left instead. All conversions are in this class.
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
  static void Put(Element& child, Vector2 topLeft, Vector2 size);

  Vector2 FirstCorner() const { return {paddingMin.x, paddingMax.y}; }  // where the children begin
  Vector2 Padding() const { return paddingMin + paddingMax; }           // the total of both sides
  // Where the children go if there is room to spare: (0, 0) is the top left, (1, 1) the bottom right.
  Vector2 Alignment() const { return {align.x, 1 - align.y}; }

  Vector2 spacing;                           // between children
  bool fitWidth = false, fitHeight = false;  // resize the element to fit its content

 private:
  // As content writes them, counted from the bottom left.
  Vector2 paddingMin, paddingMax;  // left and bottom; right and top
  Vector2 align{0.5f, 0.5f};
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
  enum class Direction { Row, Column };
  explicit RowOrColumn(Direction direction) : direction(direction) {}

 private:
  // A position or size, split into the direction in which the children follow each other, and the one across it. In a
  // row, `along` is x and `across` is y. In a column, it is the other way round.
  struct Extent {
    float along, across;
  };
  Extent ToExtent(Vector2 v) const;
  Vector2 ToVector(Extent e) const;

  Direction direction;
};

class Row : public RowOrColumn {
 public:
  static void Describe(Description<Row>& d);
  Row() : RowOrColumn(Direction::Row) {}
};

class Column : public RowOrColumn {
 public:
  static void Describe(Description<Column>& d);
  Column() : RowOrColumn(Direction::Column) {}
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
