#pragma once
#include "engine/ui/Label.h"
#include "game/app/States.h"
#include "game/ui/windows/View.h"

namespace ui {

// A place in the hall that leads to another screen. Its sign says what is waiting there, or when it opens. A badge
// marks it as long as there is something new to look at or to do, such as a reward to collect.
class HallPlace : public View {
 public:
  static void Describe(engine::Description<HallPlace>& d);
  void OnUpdate() override;

  void AttractAttention(app::State state);  // until the game enters that state

 private:
  void Refresh() override;

  int64_t shownMinute = 0;  // minute of the last update
  engine::Connection arrival;
  engine::Ref<engine::Label> line;
  engine::Ref<engine::Object> badge;
};

}  // namespace ui
