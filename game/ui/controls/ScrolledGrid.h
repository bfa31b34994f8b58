#pragma once
#include <functional>

#include "engine/ui/Layout.h"
#include "engine/ui/ScrollRect.h"

namespace ui {

// Many things in a grid that is scrolled. Cells exist only for what is in sight, and serve again for what comes next.
// It is the content of a ScrollRect, and its one child is the pattern.
class ScrolledGrid : public engine::Layout {
 public:
  static void Describe(engine::Description<ScrolledGrid>& d);

  // Shows each thing in a cell of its own. The things are kept until the next call.
  template <class Cell, class Thing, class Fill>
  void ShowEach(std::vector<Thing> things, Fill fill) {
    const int amount = static_cast<int>(things.size());
    Show(amount, [things = std::move(things), fill](engine::Object& cell, int index) {
      fill(cell.Need<Cell>(), things[static_cast<size_t>(index)]);
    });
  }
  void BringIntoSight(int index);
  engine::Object* CellOf(int index) const;  // none while it is out of sight
  engine::Event<int> OnPress;               // of the cell of that thing

  void OnCreate() override;
  void OnLateUpdate() override;
  engine::Vector2 ContentSize() const override;
  void Arrange() const override;

 private:
  using Write = std::function<void(engine::Object& cell, int index)>;
  void Show(int newCount, Write newWrite);
  void Follow();  // writes the cells that have to show something else
  void MakeCells(int needed);
  void AddCell(engine::Object& cell);

  int Across() const;
  int Rows() const { return (count + Across() - 1) / Across(); }
  engine::Vector2 Step() const { return cell + spacing; }
  float Along(engine::Vector2 v) const { return sideways ? v.x : v.y; }
  float Hidden() const;  // how much of the content lies before the view
  engine::Vector2 CornerOf(int index) const;

  engine::Vector2 cell{76, 76};
  int across = 0;  // cells side by side; 0: as many as fit
  bool sideways = false;

  engine::Ref<engine::ScrollRect> scroll;
  int count = 0;
  Write write;
  std::vector<int> shown;  // which thing each cell shows
};

}  // namespace ui
