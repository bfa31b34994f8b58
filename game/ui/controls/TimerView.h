#pragma once
#include "engine/ui/Label.h"
#include "engine/ui/LabelTerm.h"
#include "game/presentation/texts/TimeFormat.h"

namespace ui {

// A countdown. The whole object, including anything next to the time, is hidden once the time is up.
class TimerView : public engine::Component {
 public:
  static void Describe(engine::Description<TimerView>& d);
  void OnCreate() override;
  void RefreshTimer(engine::TimeSpan timeLeft);  // can be called every frame

 private:
  presentation::TimeFormat timeFormat = presentation::TimeFormat::DHMS;
  engine::Term term;  // sentence that contains the time; if empty, only the time is shown
  engine::Ref<engine::Label> text;
  int64_t shown = -1;  // seconds
  std::string time;    // `shown` as text, which changes less often
};

}  // namespace ui
