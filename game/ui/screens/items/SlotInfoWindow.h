#pragma once
#include <optional>
#include <vector>

#include "engine/ui/Panel.h"
#include "game/config/GearType.h"
#include "game/ui/common/CellView.h"
#include "game/ui/controls/StatLine.h"
#include "game/ui/screens/items/SocketView.h"
#include "game/ui/windows/Window.h"

namespace ui {

// Details of an equipment slot: the gear in it, what sharpness and gems add, and its sockets. Pressing a socket unlocks
// it, lets the player choose a gem for it, or removes its gem.
class SlotInfoWindow : public Window {
 public:
  static void Describe(engine::Description<SlotInfoWindow>& d);
  void OnCreate() override;
  void OnClosed() override;
  std::string_view WindowName() const override { return "SlotInfo"; }

  void Show(config::GearTypeEnum type);
  void Change();
  void Sharpen();

 private:
  void Refresh() override;
  void ShowAttributes(const model::GearSlot& slot);
  void PressSocket(size_t index);
  void RemoveGem(size_t socket);
  void ChooseGem(size_t socket);
  void AskToUnlock();

  config::GearTypeEnum slotType{};
  std::optional<size_t> chosenSocket;  // while the player chooses a gem for it
  engine::Ref<engine::Panel> content;
  engine::Ref<CellView> cell;
  engine::Ref<engine::Label> mainTitle, itemTitle, rarity;
  engine::Ref<StatLine> power;
  engine::Ref<StatLine> implicit;         // the stat that all gear for this slot has
  engine::Ref<StatLine> attribute;        // template for all attributes
  engine::Ref<engine::Object> gemsTitle;  // above what gems add to the attributes
  std::vector<engine::Ref<SocketButton>> sockets;
  engine::Ref<engine::Object> glow;  // around the button to change gear, if there is something better
};

}  // namespace ui
