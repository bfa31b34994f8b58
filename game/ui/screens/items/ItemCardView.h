#pragma once
#include <memory>

#include "engine/scene/Component.h"

namespace model {
class Gear;
}

namespace ui {

// A piece from the bag that can be put on, compared with what is worn in its place.
class ItemCardView : public engine::Component {
 public:
  static void Describe(engine::Description<ItemCardView>& d);
  void Show(std::shared_ptr<model::Gear> shown, const model::Gear* worn, bool isBetter);
  void OnEquipButton();

 private:
  std::shared_ptr<model::Gear> gear;
  engine::Ref<engine::Object> equip;
};

}  // namespace ui
