#pragma once
#include "game/ui/windows/View.h"

namespace ui {

enum class News { Hall, Items, Skills, Bosses, Tasks, Goods, Spin, Fight };

// A badge on a button that leads to something new: <NewsBadge news="Skills"/>. It is hidden while the button is locked.
//
// Most news lasts as long as there is something to do, for example a reward to collect. New items and skill points are
// counted instead: the badge appears when there are more than the last time the player looked at them.
class NewsBadge : public View {
 public:
  static void Describe(engine::Description<NewsBadge>& d);
  void OnCreate() override;

 private:
  void Refresh() override;
  bool HasNews();

  News news{};
  int seen = 0;  // for counted news: how many there were when the player last looked
  engine::Ref<engine::Object> badge;
};

}  // namespace ui
