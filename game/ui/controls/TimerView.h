#pragma once
#include "engine/ui/Label.h"
#include "engine/ui/LabelTerm.h"
#include "game/presentation/texts/TimeFormat.h"

namespace ui {

// The time that is left, with whatever stands beside it. Nothing of it shows once the time is up.
class TimerView : public engine::Component {
 public:
  static void Describe(engine::Description<TimerView>& d);
  void OnCreate() override;
  void RefreshTimer(engine::TimeSpan timeLeft);  // can be called in each frame

 private:
  presentation::TimeFormat timeFormat = presentation::TimeFormat::DHMS;
  engine::Term term;  // a sentence around it; none: the bare time
  engine::Ref<engine::Label> text;
  int64_t shown = -1;  // seconds
  std::string time;    // the same in words, which change less often
};

}  // namespace ui
