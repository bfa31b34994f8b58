#pragma once
#include "engine/ui/Label.h"
#include "game/model/items/Stackable.h"
#include "game/ui/common/CellView.h"

namespace ui {

// The bonuses as text, one line per attribute: "14 STR".
std::string BonusesOf(const std::vector<model::Attribute>& attributes, std::string_view sign = {});

// A gem and its bonuses.
class GemView : public engine::Component {
 public:
  static void Describe(engine::Description<GemView>& d);
  void Show(const model::Gem& gem);

 private:
  engine::Ref<CellView> cell;
  engine::Ref<engine::Label> bonus;
};

}  // namespace ui
