#pragma once
#include "engine/ui/Layout.h"

namespace engine {

// Places children next to each other. Each gets the size it requests: its preferred size, otherwise the size of its
// content, and if it has no content either, the size it already has.
//
// If there is room to spare, flexible children grow to fill it. Without any, all children are aligned as a group. If
// they need more room than there is, they stick out: centred ones on both sides.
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

}  // namespace engine
