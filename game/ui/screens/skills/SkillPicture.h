#pragma once
#include "engine/ui/Icon.h"

namespace ui {

// A skill in the colours of its element. The panel beside it is its frame.
class SkillPicture : public engine::Component {
 public:
  static void Describe(engine::Description<SkillPicture>& d);
  void Show(const std::string& skill);  // by its id; an empty one leaves the frame empty
  void Tell();                          // its name

 private:
  std::string shown;
  engine::Ref<engine::Icon> icon;
};

}  // namespace ui
