#pragma once
#include <memory>

#include "engine/scene/Component.h"

namespace model {
class Gear;
}

namespace ui {

// A piece of gear from the inventory that can be equipped, compared with the piece it would replace.
class ItemCardView : public engine::Component {
 public:
  static void Describe(engine::Description<ItemCardView>& d);
  void Show(std::shared_ptr<model::Gear> newGear, const model::Gear* worn, bool isBetter);
  void OnEquipButton();

 private:
  std::shared_ptr<model::Gear> gear;
  engine::Ref<engine::Object> equip;
};

}  // namespace ui
