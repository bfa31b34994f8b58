#pragma once
#include "engine/ui/Label.h"
#include "game/ui/common/CellView.h"

namespace model {
class Gear;
}

namespace ui {

// What the smith makes for one slot, as a selectable card. It is faint while the hero can't afford it.
class CraftCard : public engine::Component {
 public:
  static void Describe(engine::Description<CraftCard>& d);
  void Show(const model::Gear& preview, bool isChosen);

 private:
  engine::Ref<CellView> cell;
  engine::Ref<engine::Label> slot, name, bonus;
};

}  // namespace ui
