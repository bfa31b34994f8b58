#include "game/tutorial/MascotView.h"

#include <algorithm>

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "engine/scene/World.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "game/ui/controls/Motion.h"
#include "game/ui/screens/ingame/CooldownButton.h"
#include "game/ui/screens/ingame/HeaderView.h"

namespace tutorial {

using engine::Element;
using engine::Rect;
using engine::Vector2;

namespace {

constexpr float mothDistance = 487;  // horizontal distance from the middle of the screen

// A button or text that the bubble shouldn't cover
struct Obstacle {
  Rect rect;
  float area = 0;    // how much of `rect` is really filled
  float weight = 1;  // how bad it is to cover it
};

std::vector<Obstacle> ObstaclesOn(const Element& screen, const engine::Object& excluded) {
  std::vector<Obstacle> obstacles;
  const auto add = [&](const Element& element, Vector2 size) {
    const engine::Object& object = element.Owner();
    const auto* canvas = object.GetInAncestors<engine::Canvas>();  // disabled once a loading screen has finished
    const bool isSeen = object.Active() && canvas && canvas->Enabled();
    if (!isSeen || object.IsWithin(excluded)) return;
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
  FIELDS(moth, figure, bubble, tail, words, dismiss, answer);
}

// The screen may look different the next time the moth speaks.
void MascotView::OnDisable() {
  hasSpot = false;
}

void MascotView::ShowButton(const char* term) {
  dismiss->SetActive(term);
  if (term) answer->SetText(engine::Translate(term));
}

void MascotView::Say(const std::string& text, Side side, const Rect& awayFrom, const Element& screen) {
  constexpr float margins = 40, button = 46;
  if (hasSpot && words->Text() == text && avoided == awayFrom) return;
  hasSpot = true;
  avoided = awayFrom;
  words->SetText(text);
  bubble->SetHeight(words->ContentSize().y + margins + (dismiss->ActiveSelf() ? button : 0));
  MoveTo(FindSpot(side, screen));
}

MascotView::Spot MascotView::FindSpot(Side side, const Element& screen) const {
  constexpr float avoidedWeight = 1e6f;
  const std::vector<Obstacle> obstacles = ObstaclesOn(screen, Owner());
  const auto coveredAt = [&](const Spot& spot) {
    float covered = 0;
    for (const Rect& part : AreasAt(spot)) {
      covered += avoidedWeight * OverlapArea(part, avoided);
      for (const Obstacle& obstacle : obstacles)
        covered += obstacle.weight * std::min(OverlapArea(part, obstacle.rect), obstacle.area);
    }
    return covered;
  };
  // Limits for the bubble's upper and lower edge that leave room for the header, the footer and the hero's skills.
  constexpr float headerLimit = 240, footerLimit = -244, skillsLimit = -156;
  const float halfHeight = bubble->Local().height / 2;
  const float top = headerLimit - halfHeight, middle = 0, bottom = footerLimit + halfHeight;
  const float aboveSkills = skillsLimit + halfHeight;
  const float preferred = side == Side::Top ? top : side == Side::Middle ? middle : bottom;
  std::vector<Spot> spots;
  for (const float height : {preferred, bottom, aboveSkills, top, middle}) {
    for (const bool isRight : {false, true}) spots.push_back({height, isRight});
  }
  return *std::ranges::min_element(spots, {}, coveredAt);
}

// Relative to the middle of the screen, like all panels. The moth extends further up than down.
MascotView::Areas MascotView::AreasAt(const Spot& spot) const {
  constexpr float bubbleDistance = 210, mothSize = 200, raised = 35;
  const float sign = spot.isRight ? 1 : -1;
  Rect text{0, 0, bubble->Local().width, bubble->Local().height}, speaker{0, 0, mothSize, mothSize};
  text.SetCentre({sign * bubbleDistance, spot.height});
  speaker.SetCentre({sign * mothDistance, spot.height + raised});
  return {text, speaker};
}

// The moth faces its bubble. If it moves far, both fade in at their new position instead of jumping there.
void MascotView::MoveTo(const Spot& spot) {
  constexpr float nearby = 100, tailOffset = 12, turn = 30;  // `turn`: degrees towards the bubble
  const Rect text = AreasAt(spot).front();
  const float sign = spot.isRight ? 1 : -1;
  const Vector2 perch{sign * mothDistance, spot.height};
  if (engine::Distance(moth->Position(), perch) > nearby) Owner().Need<ui::Motion>().Play();
  moth->SetPosition(perch);
  bubble->SetPosition(text.Centre());
  tail->SetPosition({sign * (text.width / 2 + tailOffset), 0});
  tail->Owner().SetLocalRotation(engine::Rotation::Euler(0, 0, spot.isRight ? 180 : 0));
  figure->SetLocalRotation(engine::Rotation::Euler(0, 180 + sign * turn, 0));
}

}  // namespace tutorial
