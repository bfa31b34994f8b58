#pragma once
#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"

namespace ui {

// One part of a price: what it is, how much the hero has, and how much is needed.
class CostView : public engine::Component {
 public:
  static void Describe(engine::Description<CostView>& d);
  void Show(std::string_view iconName, std::string_view label, int needed, int owned);

 private:
  engine::Ref<engine::Icon> icon;
  engine::Ref<engine::Label> name, amount;
};

}  // namespace ui
