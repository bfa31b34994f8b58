#include "game/ui/controls/ScrolledGrid.h"

#include "engine/scene/Description.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Button.h"

namespace ui {

using engine::Vector2;

namespace {
constexpr int nothing = -1, unfilled = -2;  // in `shown`: a hidden cell, and one that must be filled again
}

void ScrolledGrid::Describe(engine::Description<ScrolledGrid>& d) {
  d.Inherit<Layout>();
  FIELDS(cell, across, sideways);
}

void ScrolledGrid::OnCreate() {
  scroll = Owner().GetInAncestors<engine::ScrollRect>();
  fitWidth = sideways;
  fitHeight = !sideways;
  AddCell(Owner().Child(0));
}

void ScrolledGrid::AddCell(engine::Object& object) {
  object.SetActive(false);
  const size_t cellIndex = shown.size();
  shown.push_back(nothing);
  auto* button = object.Get<engine::Button>();
  if (button) Listen(button->OnClick, [this, cellIndex] { OnPress.RaiseSafely(shown[cellIndex]); });
}

void ScrolledGrid::Show(int newCount, FillCell newFillCell) {
  count = newCount;
  fillCell = std::move(newFillCell);
  std::ranges::fill(shown, unfilled);

  // The new content may end before the current scroll position.
  auto& content = Owner().Need<engine::Element>();
  if (sideways)
    content.SetWidth(ContentSize().x);
  else
    content.SetHeight(ContentSize().y);
  scroll->ClampToBounds();
  UpdateCells();
}

void ScrolledGrid::OnLateUpdate() {
  if (fillCell) UpdateCells();
}

// Item n goes into cell n modulo the number of cells, so that items keep their cell while they are visible.
void ScrolledGrid::UpdateCells() {
  const float step = Along(Step()), viewLength = Along(scroll->View().Local().Size());
  const int perRow = Across(), visibleRows = static_cast<int>(viewLength / step) + 2;  // including two that are cut off
  MakeCells(std::min(visibleRows * perRow, count));

  const int cells = static_cast<int>(shown.size());
  const int lastStart = std::max(0, (Rows() - visibleRows) * perRow);
  const float padding = sideways ? paddingMin.x : paddingMax.y;
  const int first = std::clamp(static_cast<int>((ScrollOffset() - padding) / step) * perRow, 0, lastStart);
  for (int i = 0; i < cells; ++i) {
    const int offset = (i - first % cells + cells) % cells;  // from the first visible item to the one for this cell
    const int newIndex = first + offset < count ? first + offset : nothing;
    int& shownIndex = shown[static_cast<size_t>(i)];
    if (newIndex == shownIndex) continue;
    shownIndex = newIndex;
    Owner().InvalidateLayout();
    engine::Object& object = Owner().Child(i);
    object.SetActive(newIndex != nothing);
    if (newIndex != nothing) fillCell(object, newIndex);
  }
}

void ScrolledGrid::MakeCells(int needed) {
  if (static_cast<int>(shown.size()) >= needed) return;
  while (static_cast<int>(shown.size()) < needed) AddCell(engine::Instantiate(Owner().Child(0), &Owner()));
  std::ranges::fill(shown, unfilled);
}

engine::Object* ScrolledGrid::CellOf(int index) const {
  const auto found = std::ranges::find(shown, index);
  return found == shown.end() ? nullptr : &Owner().Child(static_cast<int>(found - shown.begin()));
}

void ScrolledGrid::ScrollIntoView(int index) {
  const engine::Rect content = Owner().Need<engine::Element>().LocalIn(scroll->View());
  const Vector2 corner = CornerOf(index);
  scroll->ScrollIntoView({content.x + corner.x, content.MaxY() - corner.y - cell.y, cell.x, cell.y});
  UpdateCells();
  Arrange();
}

// Layout

int ScrolledGrid::Across() const {
  if (across > 0) return across;
  const Vector2 available = Owner().Need<engine::Element>().Local().Size() - paddingMin - paddingMax + spacing;
  constexpr float tolerance = 0.01f;
  const float fits = sideways ? available.y / Step().y : available.x / Step().x;
  return std::max(1, static_cast<int>(fits + tolerance));
}

float ScrolledGrid::ScrollOffset() const {
  const engine::Rect view = scroll->View().Local();
  const engine::Rect content = Owner().Need<engine::Element>().LocalIn(scroll->View());
  return sideways ? view.x - content.x : content.MaxY() - view.MaxY();
}

// Measured from the top left of the content.
Vector2 ScrolledGrid::CornerOf(int index) const {
  const int row = index / Across(), column = index % Across();
  const Vector2 steps{static_cast<float>(sideways ? row : column), static_cast<float>(sideways ? column : row)};
  return Vector2{paddingMin.x, paddingMax.y} + steps * Step();
}

Vector2 ScrolledGrid::ContentSize() const {
  const float rows = static_cast<float>(Rows()), columns = static_cast<float>(Across());
  const Vector2 cells = sideways ? Vector2{rows, columns} : Vector2{columns, rows};
  return cells * Step() - (rows > 0 ? spacing : Vector2{}) + paddingMin + paddingMax;
}

void ScrolledGrid::Arrange() const {
  for (size_t i = 0; i < shown.size(); ++i) {
    if (shown[i] < 0) continue;
    Put(Owner().Child(static_cast<int>(i)).Need<engine::Element>(), CornerOf(shown[i]), cell);
  }
}

}  // namespace ui
