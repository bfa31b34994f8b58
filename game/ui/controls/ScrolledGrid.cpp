#include "game/ui/controls/ScrolledGrid.h"

#include <utility>

#include "engine/scene/Description.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Button.h"

namespace ui {

using engine::Vector2;

namespace {

constexpr int nothing = -1;   // the cell is hidden
constexpr int outdated = -2;  // the cell shows an old item, and must be filled or hidden

}  // namespace

void ScrolledGrid::Describe(engine::Description<ScrolledGrid>& d) {
  d.Inherit<Layout>();
  d.AddField("cell", &ScrolledGrid::cellSize);
  FIELDS(across, sideways);
}

void ScrolledGrid::OnCreate() {
  scroll = Owner().GetInAncestors<engine::ScrollRect>();
  fitWidth = sideways;
  fitHeight = !sideways;
  AddCell(Owner().Child(0));
}

void ScrolledGrid::AddCell(engine::Object& cell) {
  cell.SetActive(false);
  const size_t cellIndex = shown.size();
  shown.push_back(nothing);
  auto* button = cell.Get<engine::Button>();
  if (button) Listen(button->onPressed, [this, cellIndex] { onPress.RaiseSafely(shown[cellIndex]); });
}

void ScrolledGrid::Show(int newCount, FillCell newFillCell) {
  const bool isSameLength = std::exchange(count, newCount) == newCount;
  fillCell = std::move(newFillCell);
  std::ranges::fill(shown, outdated);

  auto& content = Owner().Need<engine::Element>();
  if (sideways)
    content.SetWidth(ContentSize().x);
  else
    content.SetHeight(ContentSize().y);
  // The new content may end before the current scroll position. But a refresh mustn't stop a list that is drifting.
  if (!isSameLength) scroll->ClampToBounds();
  UpdateCells();
}

// The player may have scrolled, or the size of the view may have changed.
void ScrolledGrid::OnLateUpdate() {
  if (fillCell) UpdateCells();
}

// Finds out which items are visible, and shows them. Cells that already show the right item aren't touched.
void ScrolledGrid::UpdateCells() {
  // A view with room for three and a half lines can show parts of five: three in the middle, and one cut off at each
  // end.
  const float lineStep = Along(Step());
  const float viewLength = Along(scroll->View().Local().Size());
  const int wholeLines = static_cast<int>(viewLength / lineStep);
  const int visibleLines = wholeLines + 2;

  const int neededCells = std::min(visibleLines * CellsPerLine(), count);
  while (static_cast<int>(shown.size()) < neededCells) AddCell(engine::Instantiate(Owner().Child(0), &Owner()));

  const float startOfFirstLine = Along(FirstCorner());
  const int scrolledLines = static_cast<int>((scroll->Position() - startOfFirstLine) / lineStep);
  const int lastPossible = std::max(0, LineCount() - visibleLines);
  const int firstItem = std::clamp(scrolledLines, 0, lastPossible) * CellsPerLine();

  // With 18 cells, item 0 is in the first cell, and so are items 18, 36 and so on. So an item stays in its cell while
  // it is visible.
  const int cellCount = static_cast<int>(shown.size());
  for (int item = firstItem; item < firstItem + cellCount; ++item) {
    ShowInCell(item % cellCount, item < count ? item : nothing);
  }
}

void ScrolledGrid::ShowInCell(int cellIndex, int item) {
  int& shownItem = shown[static_cast<size_t>(cellIndex)];
  if (shownItem == item) return;
  shownItem = item;
  engine::Object& cell = Owner().Child(cellIndex);
  cell.SetActive(item != nothing);
  if (item != nothing) fillCell(cell, item);
  Owner().InvalidateLayout();
}

engine::Object* ScrolledGrid::CellOf(int index) const {
  const auto found = std::ranges::find(shown, index);
  return found == shown.end() ? nullptr : &Owner().Child(static_cast<int>(found - shown.begin()));
}

void ScrolledGrid::ScrollIntoView(int index) {
  const engine::Rect content = Owner().Need<engine::Element>().LocalIn(scroll->View());
  // Include the padding. Otherwise, the first line would end up closer to the edge than in a list that was never
  // scrolled.
  const Vector2 corner = CornerOf(index) - FirstCorner();
  const Vector2 size = cellSize + Padding();
  const float left = content.x + corner.x;
  const float top = content.MaxY() - corner.y;  // y points up, but corners are measured from the top
  scroll->ScrollIntoView({left, top - size.y, size.x, size.y});
  // Otherwise, this would happen at the end of the frame. The caller may need the cell and its position now.
  UpdateCells();
  Arrange();
}

// Layout

int ScrolledGrid::CellsPerLine() const {
  if (across > 0) return across;
  const Vector2 available = Owner().Need<engine::Element>().Local().Size() - Padding() + spacing;
  constexpr float tolerance = 0.01f;
  const float fits = sideways ? available.y / Step().y : available.x / Step().x;
  return std::max(1, static_cast<int>(fits + tolerance));
}

int ScrolledGrid::LineCount() const {
  const int fullLines = count / CellsPerLine();
  const bool hasRest = count % CellsPerLine() > 0;
  return fullLines + (hasRest ? 1 : 0);
}

Vector2 ScrolledGrid::CornerOf(int index) const {
  const int line = index / CellsPerLine(), positionInLine = index % CellsPerLine();
  const Vector2 steps = sideways ? Vector2(line, positionInLine) : Vector2(positionInLine, line);
  return FirstCorner() + steps * Step();
}

Vector2 ScrolledGrid::ContentSize() const {
  const Vector2 cells = sideways ? Vector2(LineCount(), CellsPerLine()) : Vector2(CellsPerLine(), LineCount());
  const Vector2 spacingAfterLast = count > 0 ? spacing : Vector2{};
  return cells * Step() - spacingAfterLast + Padding();
}

void ScrolledGrid::Arrange() const {
  for (size_t i = 0; i < shown.size(); ++i) {
    const bool isVisible = shown[i] >= 0;
    if (isVisible) Put(Owner().Child(static_cast<int>(i)).Need<engine::Element>(), CornerOf(shown[i]), cellSize);
  }
}

}  // namespace ui
