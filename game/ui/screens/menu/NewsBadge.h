#pragma once
#include "game/ui/windows/View.h"

namespace ui {

enum class News { Hall, Items, Skills, Bosses, Tasks, Goods, Turn, Fight };

// Marks the way to something new, once it is open and until the player has been there: <NewsBadge news="Skills"/>.
class NewsBadge : public View {
 public:
  static void Describe(engine::Description<NewsBadge>& d);
  void OnCreate() override;

 private:
  void Refresh() override;

  News news{};
  int seen = 0;  // how much of it the player knows
  engine::Ref<engine::Object> badge;
};

}  // namespace ui
