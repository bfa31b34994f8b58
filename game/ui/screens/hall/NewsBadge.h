#pragma once
#include "game/ui/windows/View.h"

namespace ui {

enum class News { Items, Skills, Tasks };

// A badge on a button that leads to something new: <NewsBadge news="Skills"/>. It stays as long as there is something
// to look at or to do, for example a reward to collect. It is hidden while the button is locked.
class NewsBadge : public View {
 public:
  static void Describe(engine::Description<NewsBadge>& d);
  void OnCreate() override;

 private:
  void Refresh() override;
  bool HasNews();

  News news{};
  int seenLevel = 0;  // when the player last looked at the skills
  engine::Ref<engine::Object> badge;
};

}  // namespace ui
