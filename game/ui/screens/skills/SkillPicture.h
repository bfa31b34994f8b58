#pragma once
#include "engine/ui/Icon.h"

namespace ui {

// A skill's icon in the colours of its element. The panel on the same object is its frame.
class SkillPicture : public engine::Component {
 public:
  static void Describe(engine::Description<SkillPicture>& d);
  void Show(const std::string& skill);  // takes the skill's id; if empty, so is the frame
  void ShowName();                      // shows the skill's name in a toast

 private:
  std::string shown;
  engine::Ref<engine::Icon> icon;
};

}  // namespace ui
