/*
 * Writes a countdown into a label, but only when needed: RefreshTimer() first compares whole
 * seconds, then the formatted time.
 */
#include "game/ui/controls/TimerView.h"

#include "engine/scene/Description.h"

namespace ui {

void TimerView::Describe(engine::Description<TimerView>& d) {
  FIELDS(timeFormat, term, text);
}

void TimerView::OnCreate() {
  Listen(engine::OnLanguageChanged(), [this] {
    // Neither comparison in RefreshTimer() may stop the next call, or the text would stay in the
    // old language.
    shown = -1;
    time.clear();
  });
}

void TimerView::RefreshTimer(engine::TimeSpan timeLeft) {
  Owner().SetActive(timeLeft > engine::TimeSpan::zero());
  const int64_t seconds = timeLeft / std::chrono::seconds(1);
  if (seconds == std::exchange(shown, seconds)) return;
  std::string newTime = presentation::FormatTime(timeLeft, timeFormat);
  if (newTime == time) return;
  time = std::move(newTime);
  text->SetText(term.empty() ? time : engine::Translate(term, time));
}

}  // namespace ui
