/*
 * Shows the time left, hides itself at zero, and rebuilds its text only when the whole seconds
 * change.
 */
#include "game/ui/framework/TimerView.h"

#include "engine/scene/Description.h"

namespace ui {

void TimerView::Describe(engine::Description<TimerView>& d) {
  d.Field("timeFormat", &TimerView::timeFormat);
  d.Field("term", &TimerView::term);
  d.Field("text", &TimerView::text);
}

void TimerView::OnCreate() {
  // No time left that is shown gives -1, so the next call rebuilds the text in the new language.
  Listen(engine::OnLanguageChanged(), [this] { shown = -1; });
}

void TimerView::RefreshTimer(engine::TimeSpan timeLeft) {
  Owner().SetActive(timeLeft > engine::TimeSpan::zero());
  // Division cuts off fractions: 2.9 s and 2.1 s both give 2, and the text stays.
  const int64_t seconds = timeLeft / std::chrono::seconds(1);
  if (seconds == std::exchange(shown, seconds)) return;
  const std::string time = presentation::FormatTime(timeLeft, timeFormat);
  text->SetText(term.empty() ? time : engine::Translate(term, time));
}

}  // namespace ui
