#pragma once
#include <functional>

#include "engine/ui/Layout.h"
#include "engine/ui/ScrollRect.h"

namespace ui {

// A scrolling grid for many items, such as the inventory. There are only as many cells as fit into the view. When a
// cell is scrolled out of view, it shows another item that comes into view at the opposite end.
//
// The items fill line after line. A line is a row, or a column if the grid scrolls sideways.
//
// The grid must be the content of a ScrollRect, with the template for its cells as the only child.
class ScrolledGrid : public engine::Layout {
 public:
  static void Describe(engine::Description<ScrolledGrid>& d);

  // Shows each item in a cell of its own. The items are kept until the next call.
  template <class Cell, class Item, class Fill>
  void ShowEach(std::vector<Item> items, Fill fill) {
    const int amount = static_cast<int>(items.size());
    Show(amount, [items = std::move(items), fill](engine::Object& cell, int index) {
      fill(cell.Need<Cell>(), items[static_cast<size_t>(index)]);
    });
  }
  void ScrollIntoView(int index);
  engine::Object* CellOf(int index) const;  // null while the item is out of view
  engine::Event<int> onPress;               // with the index of the item

  void OnCreate() override;
  void OnLateUpdate() override;
  engine::Vector2 ContentSize() const override;
  void Arrange() const override;

 private:
  using FillCell = std::function<void(engine::Object& cell, int index)>;
  void Show(int newCount, FillCell newFillCell);
  void UpdateCells();
  void AddCell(engine::Object& cell);
  void ShowInCell(int cellIndex, int item);

  int CellsPerLine() const;
  int LineCount() const;
  engine::Vector2 Step() const { return cellSize + spacing; }            // from one cell to the next
  float Along(engine::Vector2 v) const { return sideways ? v.x : v.y; }  // the part in the direction of scrolling

  // The top left corner of an item's cell: its distance from the left edge and from the top edge of the content.
  engine::Vector2 CornerOf(int index) const;

  engine::Vector2 cellSize{76, 76};
  int across = 0;  // cells per line; 0 means as many as fit
  bool sideways = false;

  engine::Ref<engine::ScrollRect> scroll;
  int count = 0;  // of the items
  FillCell fillCell;
  std::vector<int> shown;  // for each cell, the index of its item, or one of the constants in the source file
};

}  // namespace ui
