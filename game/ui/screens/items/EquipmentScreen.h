#pragma once
#include <optional>

#include "game/config/GearType.h"
#include "game/ui/windows/Screen.h"

namespace ui {

// The hero's equipment and main stats. Pressing a slot shows its details.
class EquipmentScreen : public Screen {
 public:
  static void Describe(engine::Description<EquipmentScreen>& d);
  void OnCreate() override;
  std::string_view WindowName() const override { return "Equipment"; }

  void ShowHeroStats();

 private:
  void Refresh() override;
  void Choose(config::GearTypeEnum slot);

  std::optional<config::GearTypeEnum> chosen;  // while its details are open
  engine::Ref<engine::Object> slots;
};

}  // namespace ui
