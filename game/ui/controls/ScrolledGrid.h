#pragma once
#include <functional>

#include "engine/ui/Layout.h"
#include "engine/ui/ScrollRect.h"

namespace ui {

// A scrolling grid for many items. Only visible items have a cell; cells are reused while scrolling. It must be the
// content of a ScrollRect, with the cell template as its only child.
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
  engine::Object* CellOf(int index) const;  // null while it is out of view
  engine::Event<int> OnPress;               // with the index of the item

  void OnCreate() override;
  void OnLateUpdate() override;
  engine::Vector2 ContentSize() const override;
  void Arrange() const override;

 private:
  using FillCell = std::function<void(engine::Object& cell, int index)>;
  void Show(int newCount, FillCell newFillCell);
  void UpdateCells();  // refills the cells that have to show another item
  void MakeCells(int needed);
  void AddCell(engine::Object& cell);

  int Across() const;
  int Rows() const { return (count + Across() - 1) / Across(); }
  engine::Vector2 Step() const { return cell + spacing; }
  float Along(engine::Vector2 v) const { return sideways ? v.x : v.y; }  // in the direction of scrolling
  float ScrollOffset() const;                                            // how far the content has been scrolled
  engine::Vector2 CornerOf(int index) const;

  engine::Vector2 cell{76, 76};  // the size of a cell
  int across = 0;                // cells side by side; 0 means as many as fit
  bool sideways = false;

  engine::Ref<engine::ScrollRect> scroll;
  int count = 0;
  FillCell fillCell;
  std::vector<int> shown;  // index of the item in each cell
};

}  // namespace ui
