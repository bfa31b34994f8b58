#pragma once
#include "engine/ui/Label.h"
#include "game/model/items/Stackable.h"
#include "game/ui/things/CellView.h"

namespace ui {

// What a gem gives, a line for each attribute: 14 STR.
std::string GiftOf(const model::Gem& gem, std::string_view sign = {});

// A gem, and what it gives.
class GemView : public engine::Component {
 public:
  static void Describe(engine::Description<GemView>& d);
  void Show(const model::Gem& gem);

 private:
  engine::Ref<CellView> cell;
  engine::Ref<engine::Label> gift;
};

}  // namespace ui
