#pragma once
#include <vector>

#include "game/ui/common/CellView.h"
#include "game/ui/screens/items/SocketView.h"

namespace ui {

// An equipment slot with its sockets next to it.
class SlotView : public engine::Component {
 public:
  static void Describe(engine::Description<SlotView>& d);
  void Show(const model::GearSlot& slot, config::PlayerClass wearer, bool hasBetter);
  void SetChosen(bool value) { Owner().Need<CellView>().SetChosen(value); }

 private:
  std::vector<engine::Ref<SocketView>> sockets;
};

}  // namespace ui
