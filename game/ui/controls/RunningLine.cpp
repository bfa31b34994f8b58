/*
 * Scrolls a text that doesn't fit its place. OnLateUpdate() measures it anew in each call and
 * hands a long one to Run(), which places the label and a copy of it according to `way`. Begin()
 * starts each round, also on enabling.
 */
#include "game/ui/controls/RunningLine.h"

#include "engine/core/Time.h"
#include "engine/scene/Description.h"
#include "engine/scene/Instantiate.h"

namespace ui {

void RunningLine::Describe(engine::Description<RunningLine>& d) {
  FIELDS(text, distancePerSecond, holdSpeedUp);
}

void RunningLine::Begin() {
  constexpr float secondsToRead = 3;
  way = 0;
  rest = secondsToRead;
}

void RunningLine::OnLateUpdate() {
  const float room = Owner().Need<engine::Element>().Local().width, length = text->ContentSize().x;
  constexpr float smallest = 0.8f;  // the smallest scale to which a label shrinks its text
  // With 200 units of text, 200 * 0.8 = 160 runs in a room of 150, but not in one of 170, where
  // shrinking is enough.
  const bool runs = length * smallest > room;
  text->SetWidth(runs ? length : room);
  if (runs && !next) next = engine::Instantiate(text->Owner(), &Owner()).Need<engine::Label>();
  if (next) next->Owner().SetActive(runs);
  if (runs)
    Run(length);
  else
    text->SetPlace({});
}

void RunningLine::Run(float length) {
  constexpr float gap = 40;
  const float delta = engine::Time::RealDelta();
  if (isHeld)
    way += distancePerSecond * holdSpeedUp * delta;
  else if ((rest -= delta) < 0)
    way += distancePerSecond * delta;
  if (way >= length + gap) Begin();
  text->SetPlace({-way, 0});
  next->SetText(text->Text());
  next->SetWidth(length);
  next->SetPlace({length + gap - way, 0});
}

}  // namespace ui
