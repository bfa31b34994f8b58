#pragma once
#include "game/ui/windows/View.h"

namespace ui {

enum class News { Hall, Items, Skills, Bosses, Tasks, Goods, Spin, Fight };

// A badge on a button that leads to something new: <NewsBadge news="Skills"/>. It shows once the button is unlocked,
// and until the player has been there.
class NewsBadge : public View {
 public:
  static void Describe(engine::Description<NewsBadge>& d);
  void OnCreate() override;

 private:
  void Refresh() override;

  News news{};
  int seen = 0;  // the count when the player last looked
  engine::Ref<engine::Object> badge;
};

}  // namespace ui
