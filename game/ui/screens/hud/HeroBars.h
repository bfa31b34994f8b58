#pragma once
#include <utility>

#include "engine/ui/Bar.h"
#include "engine/ui/Label.h"

namespace ui {

// The hero's health and experience bars.
class HeroBars : public engine::Component {
 public:
  static void Describe(engine::Description<HeroBars>& d);
  void OnCreate() override;
  void OnLateUpdate() override;

 private:
  engine::Ref<engine::Bar> healthBar, experienceBar;
  engine::Ref<engine::Label> healthText, experienceText;
  std::pair<int, int> shown{-1, -1};  // current and maximum health
  int shownExperience = -1;
};

}  // namespace ui
