#include "game/ui/controls/ScrolledGrid.h"

#include "engine/scene/Description.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Button.h"

namespace ui {

using engine::Vector2;

namespace {
constexpr int nothing = -1, unwritten = -2;
}

void ScrolledGrid::Describe(engine::Description<ScrolledGrid>& d) {
  d.Inherit<Layout>();
  FIELDS(cell, across, sideways);
}

void ScrolledGrid::OnCreate() {
  scroll = Owner().GetAbove<engine::ScrollRect>();
  (sideways ? fitWidth : fitHeight) = true;
  AddCell(Owner().Child(0));
}

void ScrolledGrid::AddCell(engine::Object& object) {
  object.SetActive(false);
  const size_t place = shown.size();
  shown.push_back(nothing);
  auto* button = object.Get<engine::Button>();
  if (button) Listen(button->OnClick, [this, place] { OnPress.RaiseEach(shown[place]); });
}

void ScrolledGrid::Show(int newCount, Write newWrite) {
  count = newCount;
  write = std::move(newWrite);
  std::ranges::fill(shown, unwritten);

  // The new content may end before the current scroll position.
  auto& content = Owner().Need<engine::Element>();
  sideways ? content.SetWidth(ContentSize().x) : content.SetHeight(ContentSize().y);
  scroll->StayWithin();
  Follow();
}

void ScrolledGrid::OnLateUpdate() {
  if (write) Follow();
}

// Item n goes into cell n modulo the number of cells, so that items keep their cell while they are visible.
void ScrolledGrid::Follow() {
  const float step = Along(Step()), length = Along(scroll->View().Local().Size());
  const int side = Across(), rows = static_cast<int>(length / step) + 2;
  MakeCells(std::min(rows * side, count));

  const int cells = static_cast<int>(shown.size());
  const int lastStart = std::max(0, (Rows() - rows) * side);
  const float before = sideways ? paddingMin.x : paddingMax.y;
  const int first = std::clamp(static_cast<int>((Hidden() - before) / step) * side, 0, lastStart);
  for (int i = 0; i < cells; ++i) {
    const int index = first + ((i - first) % cells + cells) % cells;
    const int now = index < count ? index : nothing;
    int& before = shown[static_cast<size_t>(i)];
    if (now == before) continue;
    before = now;
    Owner().Unsettle();
    engine::Object& object = Owner().Child(i);
    object.SetActive(now != nothing);
    if (now != nothing) write(object, now);
  }
}

void ScrolledGrid::MakeCells(int needed) {
  if (static_cast<int>(shown.size()) >= needed) return;
  while (static_cast<int>(shown.size()) < needed) AddCell(engine::Instantiate(Owner().Child(0), &Owner()));
  std::ranges::fill(shown, unwritten);
}

engine::Object* ScrolledGrid::CellOf(int index) const {
  const auto found = std::ranges::find(shown, index);
  return found == shown.end() ? nullptr : &Owner().Child(static_cast<int>(found - shown.begin()));
}

void ScrolledGrid::BringIntoSight(int index) {
  const engine::Rect whole = Owner().Need<engine::Element>().LocalIn(scroll->View());
  const Vector2 corner = CornerOf(index);
  scroll->BringIntoSight({whole.x + corner.x, whole.MaxY() - corner.y - cell.y, cell.x, cell.y});
  Follow();
  Arrange();
}

// Layout

int ScrolledGrid::Across() const {
  if (across > 0) return across;
  const Vector2 room = Owner().Need<engine::Element>().Local().Size() - paddingMin - paddingMax + spacing;
  constexpr float almost = 0.01f;
  const float fits = sideways ? room.y / Step().y : room.x / Step().x;
  return std::max(1, static_cast<int>(fits + almost));
}

float ScrolledGrid::Hidden() const {
  const engine::Rect view = scroll->View().Local();
  const engine::Rect whole = Owner().Need<engine::Element>().LocalIn(scroll->View());
  return sideways ? view.x - whole.x : whole.MaxY() - view.MaxY();
}

// Measured from the top left of the content.
Vector2 ScrolledGrid::CornerOf(int index) const {
  const int row = index / Across(), place = index % Across();
  const Vector2 steps{static_cast<float>(sideways ? row : place), static_cast<float>(sideways ? place : row)};
  return Vector2{paddingMin.x, paddingMax.y} + steps * Step();
}

Vector2 ScrolledGrid::ContentSize() const {
  const float rows = static_cast<float>(Rows()), side = static_cast<float>(Across());
  const Vector2 cells = sideways ? Vector2{rows, side} : Vector2{side, rows};
  return cells * Step() - (rows > 0 ? spacing : Vector2{}) + paddingMin + paddingMax;
}

void ScrolledGrid::Arrange() const {
  for (size_t i = 0; i < shown.size(); ++i) {
    if (shown[i] < 0) continue;
    Put(Owner().Child(static_cast<int>(i)).Need<engine::Element>(), CornerOf(shown[i]), cell);
  }
}

}  // namespace ui
