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

constexpr float minDrag = 0.14f;  // in cards; after a shorter drag it snaps back
constexpr float dimmed = 0.75f;
constexpr float easingRate = 12, maxSpeed = 16;  // per second, and in cards per second
constexpr float snapDistance = 0.003f;           // in cards; closer than this, it comes to rest
constexpr int noPosition = std::numeric_limits<int>::min();

int Modulo(int value, int divisor) {
  return (value % divisor + divisor) % divisor;
}

}  // namespace

void CarouselView::Describe(engine::Description<CarouselView>& d) {
  FIELDS(cards, mark, number, sideSize, sideDistance);
  OPERATIONS(Next, Previous);
}

void CarouselView::OnCreate() {
  const engine::Object& cardTemplate = cards->Child(0);
  middleSize = cardTemplate.Need<engine::Element>().Size();
  middle = cardTemplate.Need<engine::Element>().Position();
  while (cards->ChildCount() < cardCount) engine::Instantiate(cardTemplate, cards.Get());
  for (int i = 0; i < cardCount; ++i) {
    auto* button = cards->Child(i).Get<engine::Button>();
    if (button) Listen(button->OnClick, [this, i] { Turn(shown[static_cast<size_t>(i)] - goal); });
  }
}

void CarouselView::Show(int newCount, int newSelected, FillCard newFillCard) {
  count = newCount;
  fillCard = std::move(newFillCard);
  goal = newSelected;
  scrollPosition = static_cast<float>(goal);
  dragging = false;  // a drag of the earlier cards ends here
  isResting = true;
  RefreshCards();
  MarkSelected();
}

void CarouselView::RefreshCards() {
  shown.fill(noPosition);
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
  dragStart = previousPosition = scrollPosition;
  speed = 0;
}

void CarouselView::OnDrag(const engine::PointerEvent& event) {
  if (!dragging) return;
  const auto& element = Owner().Need<engine::Element>();
  const float dragged = element.ToLocal(event.position).x - element.ToLocal(event.pressPosition).x;
  scrollPosition = dragStart - dragged / sideDistance;
}

void CarouselView::OnEndDrag(const engine::PointerEvent&) {
  if (!dragging) return;
  dragging = false;
  const float dragged = scrollPosition - dragStart;
  if (std::abs(dragged) <= minDrag)
    goal = static_cast<int>(std::round(dragStart));
  else
    goal = static_cast<int>(dragged > 0 ? std::ceil(scrollPosition) : std::floor(scrollPosition)) + CardsAfterFlick();
}

// After a flick it carries on for a few cards, but at most a quarter of the way round.
int CarouselView::CardsAfterFlick() const {
  constexpr float friction = 10;  // in cards per second squared
  const float brakingDistance = speed * std::abs(speed) / (2 * friction);
  const int maxCards = count / 4;
  return std::clamp(static_cast<int>(brakingDistance), -maxCards, maxCards);
}

void CarouselView::OnUpdate() {
  if (!fillCard) return;
  if (dragging)
    MeasureSpeed();
  else if (!isResting)
    Glide();
  Arrange();
}

void CarouselView::MeasureSpeed() {
  constexpr float smoothing = 10;  // per second
  const float seconds = engine::Time::RealDelta();
  if (seconds <= 0) return;
  const float currentSpeed = (scrollPosition - std::exchange(previousPosition, scrollPosition)) / seconds;
  speed = engine::Lerp(speed, currentSpeed, seconds * smoothing);
}

void CarouselView::Glide() {
  const float end = static_cast<float>(goal), seconds = engine::Time::RealDelta();
  const float step = (end - scrollPosition) * (1 - std::exp(-easingRate * seconds));
  scrollPosition += engine::Clamp(step, -maxSpeed * seconds, maxSpeed * seconds);
  if (std::abs(end - scrollPosition) >= snapDistance) return;
  scrollPosition = end;
  isResting = true;
  MarkSelected();
  OnSelected.RaiseSafely(Selected());
}

// A position keeps its card object as long as it is visible.
void CarouselView::Arrange() {
  constexpr int cardsPerSide = cardCount / 2;
  const int centre = static_cast<int>(std::round(scrollPosition));
  for (int position = centre - cardsPerSide; position <= centre + cardsPerSide; ++position) {
    const int cardIndex = Modulo(position, cardCount);
    engine::Object& card = cards->Child(cardIndex);
    int& shownPosition = shown[static_cast<size_t>(cardIndex)];
    if (shownPosition != position) {
      shownPosition = position;
      if (count > 0) fillCard(card, IndexAt(position));
    }
    Place(card, static_cast<float>(position) - scrollPosition);
  }
}

void CarouselView::Place(engine::Object& object, float distance) const {
  // A card shrinks and darkens on its way from the middle to the side. Beyond that it fades out.
  const float toSide = std::min(std::abs(distance), 1.0f), beyond = std::max(std::abs(distance) - 1, 0.0f);
  auto& element = object.Need<engine::Element>();
  element.SetSize(engine::Lerp(middleSize, sideSize, toSide));
  element.SetPosition(middle + engine::Vector2{distance * sideDistance, 0});
  const float alpha = engine::Lerp(1, dimmed, toSide) * std::max(0.0f, 1 - 2 * beyond);
  object.Need<engine::Group>().SetAlpha(alpha);
  object.SetActive(count > 0 && alpha > 0);
  object.Find("Chosen")->SetActive(distance == 0);
}

void CarouselView::MarkSelected() {
  static const engine::Colour gold = engine::Colour::FromHex("#FFC93C"), quiet = engine::Colour::FromHex("#4A5672");
  constexpr int maxMarks = 7;
  const bool isLong = count > maxMarks;
  number->SetText(isLong ? fmt::format("{} / {}", Selected() + 1, count) : "");
  std::vector<engine::Colour> colours(isLong ? 0 : static_cast<size_t>(count), quiet);
  if (!colours.empty()) colours[static_cast<size_t>(Selected())] = gold;
  ShowEach(mark, colours, [](engine::Icon& icon, engine::Colour colour) { icon.SetTint(colour); });
}

}  // namespace ui
