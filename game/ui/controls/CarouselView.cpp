#include "game/ui/controls/CarouselView.h"

#include <fmt/format.h>

#include "engine/core/Time.h"
#include "engine/scene/Description.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Button.h"
#include "engine/ui/Group.h"
#include "game/ui/controls/ShowEach.h"

namespace ui {

namespace {

constexpr float shortestDrag = 0.14f;  // in cards; after a shorter drag it snaps back
constexpr float dimmed = 0.75f;
constexpr float rate = 12, fastest = 16, nearEnough = 0.003f;
constexpr int nowhere = std::numeric_limits<int>::min();

int Modulo(int value, int divisor) {
  return (value % divisor + divisor) % divisor;
}

}  // namespace

void CarouselView::Describe(engine::Description<CarouselView>& d) {
  FIELDS(cards, mark, number, sideSize, sideDistance);
  OPERATIONS(Next, Previous);
}

void CarouselView::OnCreate() {
  const engine::Object& pattern = cards->Child(0);
  middleSize = pattern.Need<engine::Element>().Size();
  middle = pattern.Need<engine::Element>().Place();
  while (cards->ChildCount() < cardCount) engine::Instantiate(pattern, cards.Get());
  for (int i = 0; i < cardCount; ++i) {
    auto* button = cards->Child(i).Get<engine::Button>();
    if (button) Listen(button->OnClick, [this, i] { Turn(shown[static_cast<size_t>(i)] - goal); });
  }
}

void CarouselView::Show(int newCount, int newSelected, Write newWrite) {
  count = newCount;
  write = std::move(newWrite);
  goal = newSelected;
  place = static_cast<float>(goal);
  isResting = true;
  Rewrite();
  MarkSelected();
}

void CarouselView::Rewrite() {
  shown.fill(nowhere);
  Arrange();
}

int CarouselView::IndexAt(int position) const {
  return count > 0 ? Modulo(position, count) : 0;
}

void CarouselView::Turn(int steps) {
  if (dragging || steps == 0) return;
  goal += steps;
  isResting = false;
}

void CarouselView::OnBeginDrag(const engine::PointerEvent&) {
  dragging = true;
  isResting = false;
  dragStart = placeBefore = place;
  speed = 0;
}

void CarouselView::OnDrag(const engine::PointerEvent& event) {
  if (!dragging) return;
  const auto& element = Owner().Need<engine::Element>();
  const float way = element.ToLocal(event.position).x - element.ToLocal(event.pressPosition).x;
  place = dragStart - way / sideDistance;
}

void CarouselView::OnEndDrag(const engine::PointerEvent&) {
  dragging = false;
  const float way = place - dragStart;
  if (std::abs(way) <= shortestDrag)
    goal = static_cast<int>(std::round(dragStart));
  else
    goal = static_cast<int>(way > 0 ? std::ceil(place) : std::floor(place)) + ThrownCards();
}

// After a flick it carries on for a few cards, but at most a quarter of the way round.
int CarouselView::ThrownCards() const {
  constexpr float friction = 10;  // in cards per second squared
  const int most = count / 4;
  return std::clamp(static_cast<int>(speed * std::abs(speed) / (2 * friction)), -most, most);
}

void CarouselView::OnUpdate() {
  if (!write) return;
  if (dragging)
    MeasureSpeed();
  else if (!isResting)
    Glide();
  Arrange();
}

void CarouselView::MeasureSpeed() {
  const float seconds = engine::Time::RealDelta();
  if (seconds <= 0) return;
  const float now = (place - std::exchange(placeBefore, place)) / seconds;
  speed = engine::Lerp(speed, now, seconds * 10);
}

void CarouselView::Glide() {
  const float end = static_cast<float>(goal), seconds = engine::Time::RealDelta();
  const float step = (end - place) * (1 - std::exp(-rate * seconds));
  place += engine::Clamp(step, -fastest * seconds, fastest * seconds);
  if (std::abs(end - place) >= nearEnough) return;
  place = end;
  isResting = true;
  MarkSelected();
  OnSelected.RaiseEach(Selected());
}

// A position keeps its card object as long as it is visible.
void CarouselView::Arrange() {
  constexpr int beside = cardCount / 2;
  const int centre = static_cast<int>(std::round(place));
  for (int position = centre - beside; position <= centre + beside; ++position) {
    const int number = Modulo(position, cardCount);
    engine::Object& object = cards->Child(number);
    int& before = shown[static_cast<size_t>(number)];
    if (before != position) {
      before = position;
      if (count > 0) write(object, IndexAt(position));
    }
    Place(object, static_cast<float>(position) - place);
  }
}

void CarouselView::Place(engine::Object& object, float distance) const {
  const float away = std::min(std::abs(distance), 1.0f), beyond = std::max(std::abs(distance) - 1, 0.0f);
  auto& element = object.Need<engine::Element>();
  element.SetSize(engine::Lerp(middleSize, sideSize, away));
  element.SetPlace(middle + engine::Vector2{distance * sideDistance, 0});
  const float alpha = engine::Lerp(1, dimmed, away) * std::max(0.0f, 1 - 2 * beyond);
  object.Need<engine::Group>().SetAlpha(alpha);
  object.SetActive(count > 0 && alpha > 0);
  object.Find("Chosen")->SetActive(distance == 0);
}

void CarouselView::MarkSelected() {
  static const engine::Colour gold = engine::Colour::FromHex("#FFC93C"), quiet = engine::Colour::FromHex("#4A5672");
  constexpr int mostMarks = 7;
  const bool isLong = count > mostMarks;
  number->SetText(isLong ? fmt::format("{} / {}", Selected() + 1, count) : "");
  std::vector<engine::Colour> colours(isLong ? 0 : static_cast<size_t>(count), quiet);
  if (!colours.empty()) colours[static_cast<size_t>(Selected())] = gold;
  ShowEach(mark, colours, [](engine::Icon& icon, engine::Colour colour) { icon.SetTint(colour); });
}

}  // namespace ui
