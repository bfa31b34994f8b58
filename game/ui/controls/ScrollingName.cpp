/*
 * Moves a label and its copy to the left in step when the text is too wide. OnLateUpdate() decides
 * this afresh in each call, and `scrolled`, reset by Begin(), gives both positions.
 */
#include "game/ui/controls/ScrollingName.h"

#include "engine/core/Time.h"
#include "engine/scene/Description.h"
#include "engine/scene/Instantiate.h"

namespace ui {

void ScrollingName::Describe(engine::Description<ScrollingName>& d) {
  FIELDS(text, distancePerSecond, holdSpeedUp);
}

void ScrollingName::Begin() {
  constexpr float secondsToRead = 3;
  scrolled = 0;
  pauseLeft = secondsToRead;
}

void ScrollingName::OnLateUpdate() {
  const float visibleWidth = Owner().Need<engine::Element>().Local().width, textWidth = text->ContentSize().x;
  constexpr float minScale = 0.8f;  // the smallest scale to which a label shrinks its text
  const bool scrolls = textWidth * minScale > visibleWidth;
  text->SetWidth(scrolls ? textWidth : visibleWidth);
  if (scrolls && !next) next = engine::Instantiate(text->Owner(), &Owner()).Need<engine::Label>();
  if (next) next->Owner().SetActive(scrolls);
  if (scrolls)
    Scroll(textWidth);
  else
    text->SetPosition({});
}

void ScrollingName::Scroll(float textWidth) {
  constexpr float gap = 40;
  const float delta = engine::Time::RealDelta();
  // Holding skips the pause without using it up, so what is left of it still applies after the
  // release.
  if (!isHeld) pauseLeft -= delta;
  if (isHeld)
    scrolled += distancePerSecond * holdSpeedUp * delta;
  else if (pauseLeft < 0)
    scrolled += distancePerSecond * delta;
  // By now the copy has arrived at 0, where `text` began, so the jump back isn't noticeable. A
  // text of 200 starts again at 240.
  if (scrolled >= textWidth + gap) Begin();
  text->SetPosition({-scrolled, 0});
  next->SetText(text->Text());
  next->SetWidth(textWidth);
  next->SetPosition({textWidth + gap - scrolled, 0});
}

}  // namespace ui
