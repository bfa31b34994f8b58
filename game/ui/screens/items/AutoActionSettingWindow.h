#pragma once
#include "game/ui/screens/items/RarityRow.h"
#include "game/ui/windows/Window.h"

namespace ui {

// What happens to newly found gear of one rarity: the player chooses one of three options.
class ActionCell : public RarityRow {
 public:
  static void Describe(engine::Description<ActionCell>& d);
  void OnCreate() override;
  void Show(config::RarityEnum rarity);

 private:
  engine::Ref<engine::Object> options;  // children named after the options
};

// Settings for selling or recycling found gear automatically.
class AutoActionSettingWindow : public Window {
 public:
  static void Describe(engine::Description<AutoActionSettingWindow>& d);
  std::string_view WindowName() const override { return "AutoActionSettingView"; }

 private:
  void Refresh() override;

  engine::Ref<ActionCell> block;  // template for all rarities
};

}  // namespace ui
