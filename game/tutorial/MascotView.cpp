#include "game/tutorial/MascotView.h"

#include <algorithm>

#include "engine/scene/Description.h"
#include "engine/scene/World.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "game/ui/screens/ingame/CooldownButton.h"
#include "game/ui/screens/ingame/HeaderView.h"

namespace tutorial {

using engine::Element;
using engine::Rect;
using engine::Vector2;

namespace {

constexpr float toMoth = 487;  // horizontal distance from the middle of the screen

// A button or text on screen: its rectangle, how much of that it really fills, and how bad it is to cover it.
struct Thing {
  Rect place;
  float area = 0, worth = 1;
};

std::vector<Thing> ThingsOn(const Element& screen, const engine::Object& butFor) {
  std::vector<Thing> things;
  const auto add = [&](const Element& element, Vector2 size) {
    const engine::Object& object = element.Owner();
    const auto* canvas = object.GetAbove<engine::Canvas>();  // disabled once a loading screen has finished
    const bool isSeen = object.Active() && canvas && canvas->Enabled();
    if (!isSeen || object.IsWithin(butFor)) return;
    constexpr float ofPurse = 100;
    const float worth = object.GetAbove<ui::HeaderView>() ? ofPurse : 1;
    things.push_back({element.LocalIn(screen), size.x * size.y, worth});
  };
  for (const engine::Label* label : engine::World::Current().All<engine::Label>()) add(*label, label->ContentSize());
  for (const engine::Button* button : engine::World::Current().All<engine::Button>()) {
    const auto* element = button->Owner().Get<Element>();
    const bool isWatched = button->Answers() || button->Owner().Get<ui::CooldownButton>();
    if (element && isWatched) add(*element, element->Local().Size());
  }
  return things;
}

float Common(const Rect& one, const Rect& other) {
  const Rect both = one.Common(other);
  return both.width * both.height;
}

}  // namespace

void MascotView::Describe(engine::Description<MascotView>& d) {
  FIELDS(moth, figure, bubble, tail, words, dismiss);
}

// The screen may look different the next time it speaks.
void MascotView::OnDisable() {
  hasSpot = false;
}

void MascotView::SetDismissible(bool value) {
  dismiss->SetActive(value);
}

void MascotView::Say(const std::string& text, Side side, const Rect& awayFrom, const Element& screen) {
  constexpr float margins = 40, button = 46;
  if (hasSpot && words->Text() == text && avoided == awayFrom) return;
  hasSpot = true;
  avoided = awayFrom;
  words->SetText(text);
  bubble->SetHeight(words->ContentSize().y + margins + (dismiss->ActiveSelf() ? button : 0));
  Take(FindSpot(side, screen));
}

MascotView::Spot MascotView::FindSpot(Side side, const Element& screen) const {
  constexpr float worst = 1e6f;
  const std::vector<Thing> things = ThingsOn(screen, Owner());
  const auto coveredAt = [&](const Spot& spot) {
    float covered = 0;
    for (const Rect& part : At(spot)) {
      covered += worst * Common(part, avoided);
      for (const Thing& thing : things) covered += thing.worth * std::min(Common(part, thing.place), thing.area);
    }
    return covered;
  };
  const float half = bubble->Local().height / 2;
  const float top = 240 - half, middle = 0, bottom = half - 244, aboveSkills = half - 198;
  const float wished = side == Side::Top ? top : side == Side::Middle ? middle : bottom;
  std::vector<Spot> spots;
  for (const float height : {wished, bottom, aboveSkills, top, middle}) {
    for (const bool isRight : {false, true}) spots.push_back({height, isRight});
  }
  return *std::ranges::min_element(spots, {}, coveredAt);
}

// Relative to the middle of the screen, like all panels. The moth extends further up than down.
MascotView::Covered MascotView::At(const Spot& spot) const {
  constexpr float toBubble = 210, mothSize = 200, raised = 35;
  const float way = spot.isRight ? 1 : -1;
  Rect text{0, 0, bubble->Local().width, bubble->Local().height}, speaker{0, 0, mothSize, mothSize};
  text.SetCentre({way * toBubble, spot.middle});
  speaker.SetCentre({way * toMoth, spot.middle + raised});
  return {text, speaker};
}

// The moth faces its bubble.
void MascotView::Take(const Spot& spot) {
  const Rect text = At(spot).front();
  const float way = spot.isRight ? 1 : -1;
  bubble->SetPlace(text.Centre());
  moth->SetPlace({way * toMoth, spot.middle});
  tail->SetPlace({way * (text.width / 2 + 12), 0});
  tail->Owner().SetLocalRotation(engine::Rotation::Euler(0, 0, spot.isRight ? 180 : 0));
  figure->SetLocalRotation(engine::Rotation::Euler(0, 180 + way * 30, 0));
}

}  // namespace tutorial
