#pragma once
#include <optional>

#include "game/config/GearType.h"
#include "game/ui/windows/Screen.h"

namespace ui {

// What the hero wears, and what he is worth with it. A press on a slot tells all about it.
class EquipmentInterface : public Screen {
 public:
  static void Describe(engine::Description<EquipmentInterface>& d);
  void OnCreate() override;
  std::string_view WindowName() const override { return "Equipment"; }

  void ShowCharacterMoreInfo();

 private:
  void Refresh() override;
  void Choose(config::GearTypeEnum slot);

  std::optional<config::GearTypeEnum> chosen;  // while a window tells about it
  engine::Ref<engine::Object> slots;
};

}  // namespace ui
