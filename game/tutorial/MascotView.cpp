#include "game/tutorial/MascotView.h"

#include <algorithm>

#include "engine/scene/Description.h"
#include "engine/scene/World.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Popup.h"
#include "game/ui/controls/Motion.h"
#include "game/ui/screens/hud/CooldownButton.h"
#include "game/ui/screens/hud/HeaderView.h"

namespace tutorial {

using engine::Element;
using engine::Rect;
using engine::Vector2;

namespace {

constexpr float mothDistance = 527;  // horizontal distance from the middle of the screen

// A button or text that the moth and its bubble shouldn't cover
struct Obstacle {
  Rect rect;
  float maxCovered;  // its area; in a label only that of the text, because labels are often much larger than their text
  float weight;      // how bad it is to cover it
};

bool IsSeen(const engine::Object& object) {
  // A loading screen that has finished only disables its canvas. The objects on it stay active.
  const auto* canvas = object.GetInAncestors<engine::Canvas>();
  if (!object.Active() || !canvas || !canvas->Enabled()) return false;
  const auto* window = object.GetInAncestors<engine::Popup>();
  const bool isClosing = window && window->State() == engine::PopupState::Hiding;  // gone in a moment
  return !isClosing;
}

std::vector<Obstacle> ObstaclesOn(const Element& screen, const engine::Object& mascot) {
  std::vector<Obstacle> obstacles;
  const auto add = [&](const Element& element, Vector2 size) {
    const engine::Object& object = element.Owner();
    if (!IsSeen(object) || object.IsWithin(mascot)) return;
    constexpr float headerWeight = 100;
    const float weight = object.GetInAncestors<ui::HeaderView>() ? headerWeight : 1;
    obstacles.push_back({element.LocalIn(screen), size.x * size.y, weight});
  };
  for (const engine::Label* label : engine::World::Current().All<engine::Label>()) add(*label, label->ContentSize());
  for (const engine::Button* button : engine::World::Current().All<engine::Button>()) {
    const auto* element = button->Owner().Get<Element>();
    const bool isUseful = button->CanBePressed() || button->Owner().Get<ui::CooldownButton>();
    if (element && isUseful) add(*element, element->Local().Size());
  }
  return obstacles;
}

float OverlapArea(const Rect& a, const Rect& b) {
  const Rect overlap = a.Intersection(b);
  return overlap.width * overlap.height;
}

}  // namespace

void MascotView::Describe(engine::Description<MascotView>& d) {
  FIELDS(moth, figure, bubble, tail, text, button, buttonText);
}

// The screen may look different the next time the moth speaks.
void MascotView::OnDisable() {
  current.reset();
}

void MascotView::Say(const Speech& speech, const Element& screen) {
  const bool isNew = current != speech;
  if (isNew) Write(speech);

  // When a lesson begins, the screen may still be incomplete. Lists, for example, are filled at the end of the frame.
  // So the moth looks for a spot again in the next frame.
  if (isNew || mustLookAgain) MoveTo(FindBestSpot(screen));
  mustLookAgain = isNew;
}

void MascotView::Write(const Speech& speech) {
  current = speech;
  const bool hasButton = !speech.button.empty();
  text->SetText(speech.text);
  button->SetActive(hasButton);
  buttonText->SetText(speech.button);
  constexpr float margins = 40, buttonHeight = 46;
  bubble->SetHeight(text->ContentSize().y + margins + (hasButton ? buttonHeight : 0));
}

MascotView::Spot MascotView::FindBestSpot(const Element& screen) const {
  constexpr float avoidedWeight = 1e6f;
  const std::vector<Obstacle> obstacles = ObstaclesOn(screen, Owner());
  const auto coveredAt = [&](const Spot& spot) {
    float covered = 0;
    for (const Rect& part : AreasAt(spot)) {
      covered += avoidedWeight * OverlapArea(part, current->awayFrom);
      for (const Obstacle& obstacle : obstacles)
        covered += obstacle.weight * std::min(OverlapArea(part, obstacle.rect), obstacle.maxCovered);
    }
    return covered;
  };
  const std::vector<Spot> spots = AllSpots();
  return *std::ranges::min_element(spots, {}, coveredAt);  // the first, if several cover equally little
}

// The best one comes first, as long as nothing is in the way.
std::vector<MascotView::Spot> MascotView::AllSpots() const {
  // Heights at which the edge of the bubble just touches the header, the footer or the hero's skills
  const float halfBubble = bubble->Local().height / 2;
  const float belowHeader = 240 - halfBubble;
  const float aboveFooter = -244 + halfBubble;
  const float aboveSkills = -156 + halfBubble;
  const float middle = 0;

  std::vector<Spot> spots;
  for (const float height : {aboveFooter, aboveSkills, belowHeader, middle}) {
    spots.push_back({height, /*isRight=*/false});
    spots.push_back({height, /*isRight=*/true});
  }
  return spots;
}

// Relative to the middle of the screen, like the positions of all panels. The moth extends further up than down.
std::array<Rect, 2> MascotView::AreasAt(const Spot& spot) const {
  constexpr float bubbleDistance = 250, mothSize = 200, raised = 35;
  const float sign = spot.isRight ? 1 : -1;
  Rect bubbleArea{0, 0, bubble->Local().width, bubble->Local().height}, mothArea{0, 0, mothSize, mothSize};
  bubbleArea.SetCentre({sign * bubbleDistance, spot.height});
  mothArea.SetCentre({sign * mothDistance, spot.height + raised});
  return {bubbleArea, mothArea};
}

void MascotView::MoveTo(const Spot& spot) {
  const float sign = spot.isRight ? 1 : -1;
  const Vector2 perch{sign * mothDistance, spot.height};
  // If the moth moves far, it fades in at its new position together with the bubble, instead of jumping there.
  constexpr float nearby = 100;
  if (engine::Distance(moth->Position(), perch) > nearby) Owner().Need<ui::Motion>().Play();
  moth->SetPosition(perch);

  // The bubble's tail is at the side of the moth. Its picture points to the left.
  constexpr float tailOffset = 12;
  const Rect bubbleArea = AreasAt(spot).front();
  bubble->SetPosition(bubbleArea.Centre());
  tail->SetPosition({sign * (bubbleArea.width / 2 + tailOffset), 0});
  tail->Owner().SetLocalRotation(engine::Rotation::Euler(0, 0, spot.isRight ? 180 : 0));

  // The moth faces the player, and turns a little towards its bubble.
  constexpr float facingPlayer = 180, turn = 30;  // degrees
  figure->SetLocalRotation(engine::Rotation::Euler(0, facingPlayer + sign * turn, 0));
}

}  // namespace tutorial
