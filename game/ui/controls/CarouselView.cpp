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
constexpr float easingRate = 12, maxSpeed = 16;              // per second, and in cards per second
constexpr float snapDistance = 0.003f;                       // in cards; closer than this, it comes to rest
constexpr int noPosition = std::numeric_limits<int>::min();  // the card has to be filled again

int Modulo(int value, int divisor) {
  return (value % divisor + divisor) % divisor;
}

}  // namespace

void CarouselView::Describe(engine::Description<CarouselView>& d) {
  FIELDS(cards, mark, number, sideSize, sideDistance);
  FUNCTIONS(Next, Previous);
}

void CarouselView::OnCreate() {
  const engine::Object& cardTemplate = cards->Child(0);
  middleSize = cardTemplate.Need<engine::Element>().Size();
  middle = cardTemplate.Need<engine::Element>().Position();
  while (cards->ChildCount() < cardCount) engine::Instantiate(cardTemplate, cards.Get());
  for (int i = 0; i < cardCount; ++i) {
    auto* button = cards->Child(i).Get<engine::Button>();
    if (button) Listen(button->onPressed, [this, i] { Turn(cardPositions[static_cast<size_t>(i)] - target); });
  }
}

void CarouselView::Show(int newEntryCount, int selectedEntry, FillCard newFillCard) {
  entryCount = newEntryCount;
  fillCard = std::move(newFillCard);
  target = selectedEntry;
  scrollPosition = static_cast<float>(target);
  state = State::Resting;  // if the player was dragging the earlier cards, that ends here
  RefreshCards();
  MarkSelected();
}

void CarouselView::RefreshCards() {
  cardPositions.fill(noPosition);
  Arrange();
}

int CarouselView::EntryAt(int position) const {
  return entryCount > 0 ? Modulo(position, entryCount) : 0;
}

void CarouselView::Turn(int steps) {
  if (state == State::Dragged || steps == 0) return;
  target += steps;
  state = State::Gliding;
}

void CarouselView::OnBeginDrag(const engine::PointerEvent&) {
  state = State::Dragged;
  dragStart = scrollPosition;
  previousPosition = scrollPosition;
  speed = 0;
}

void CarouselView::OnDrag(const engine::PointerEvent& event) {
  if (state != State::Dragged) return;
  const auto& element = Owner().Need<engine::Element>();
  const float dragged = element.ToLocal(event.position).x - element.ToLocal(event.pressPosition).x;
  scrollPosition = dragStart - dragged / sideDistance;
}

void CarouselView::OnEndDrag(const engine::PointerEvent&) {
  if (state != State::Dragged) return;
  state = State::Gliding;
  const float dragged = scrollPosition - dragStart;
  if (std::abs(dragged) <= minDrag) {
    target = static_cast<int>(std::round(dragStart));  // back to where it was
    return;
  }
  // On to the next card in the direction of the drag
  const float nextCard = dragged > 0 ? std::ceil(scrollPosition) : std::floor(scrollPosition);
  target = static_cast<int>(nextCard) + CardsAfterFlick();
}

// After a flick, the carousel carries on for a few cards, like a wheel that friction slows down. But it goes at most a
// quarter of the way round. The result is negative if it moves backwards.
int CarouselView::CardsAfterFlick() const {
  constexpr float friction = 10;  // in cards per second squared
  const float brakingDistance = speed * speed / (2 * friction);
  const int cards = std::min(static_cast<int>(brakingDistance), entryCount / 4);
  return speed > 0 ? cards : -cards;
}

void CarouselView::OnUpdate() {
  if (!fillCard) return;
  if (state == State::Dragged) MeasureSpeed();
  if (state == State::Gliding) Glide();
  Arrange();
}

void CarouselView::MeasureSpeed() {
  constexpr float smoothing = 10;  // per second
  const float seconds = engine::Time::RealDelta();
  if (seconds <= 0) return;
  const float currentSpeed = (scrollPosition - previousPosition) / seconds;
  previousPosition = scrollPosition;
  speed = engine::Lerp(speed, currentSpeed, seconds * smoothing);
}

void CarouselView::Glide() {
  const float end = static_cast<float>(target);
  const float seconds = engine::Time::RealDelta();
  const float step = (end - scrollPosition) * (1 - std::exp(-easingRate * seconds));  // slower and slower
  scrollPosition += engine::Clamp(step, -maxSpeed * seconds, maxSpeed * seconds);
  if (std::abs(end - scrollPosition) >= snapDistance) return;

  scrollPosition = end;
  state = State::Resting;
  MarkSelected();
  onSelected.RaiseSafely(Selected());
}

// Positions 0 to 4 use the cards 0 to 4, position 5 uses card 0 again, and so on. So a card keeps its position as long
// as it is visible, and only has to be filled when it comes in at a side.
void CarouselView::Arrange() {
  constexpr int cardsPerSide = cardCount / 2;
  const int centre = static_cast<int>(std::round(scrollPosition));
  for (int position = centre - cardsPerSide; position <= centre + cardsPerSide; ++position) {
    const int cardIndex = Modulo(position, cardCount);
    engine::Object& card = cards->Child(cardIndex);
    int& cardPosition = cardPositions[static_cast<size_t>(cardIndex)];
    if (cardPosition != position) {
      cardPosition = position;
      if (entryCount > 0) fillCard(card, EntryAt(position));
    }
    Place(card, static_cast<float>(position) - scrollPosition);
  }
}

// `offset` is the number of cards between this card and the middle, negative on the left. On the first step away from
// the middle, a card shrinks and darkens. On the next half step, it fades out.
void CarouselView::Place(engine::Object& card, float offset) const {
  constexpr float fadingDistance = 0.5f;
  const float distance = std::abs(offset);
  const float atSide = engine::Clamp01(distance);                        // 0: in the middle, 1: at the side
  const float faded = engine::Clamp01((distance - 1) / fadingDistance);  // 0: visible, 1: gone

  auto& element = card.Need<engine::Element>();
  element.SetSize(engine::Lerp(middleSize, sideSize, atSide));
  element.SetPosition(middle + engine::Vector2{offset * sideDistance, 0});
  const float alpha = engine::Lerp(1, dimmed, atSide) * (1 - faded);
  card.Need<engine::Group>().SetAlpha(alpha);
  card.SetActive(entryCount > 0 && alpha > 0);
  card.Child("Chosen").SetActive(offset == 0);
}

void CarouselView::MarkSelected() {
  static const engine::Colour gold = engine::Colour::FromHex("#FFC93C"), quiet = engine::Colour::FromHex("#4A5672");
  constexpr int maxMarks = 7;
  const bool isLong = entryCount > maxMarks;
  number->SetText(isLong ? fmt::format("{} / {}", Selected() + 1, entryCount) : "");
  std::vector<engine::Colour> colours(isLong ? 0 : static_cast<size_t>(entryCount), quiet);
  if (!colours.empty()) colours[static_cast<size_t>(Selected())] = gold;
  ShowEach(mark, colours, [](engine::Icon& icon, engine::Colour colour) { icon.SetTint(colour); });
}

}  // namespace ui
