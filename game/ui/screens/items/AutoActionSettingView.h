#pragma once
#include "game/ui/screens/items/RarityRow.h"
#include "game/ui/windows/Window.h"

namespace ui {

// What becomes of new gear of one rarity: the player chooses one of three.
class ActionCell : public RarityRow {
 public:
  static void Describe(engine::Description<ActionCell>& d);
  void OnCreate() override;
  void Show(config::RarityEnum rarity);

 private:
  engine::Ref<engine::Object> options;  // by their names
};

// Lets the player choose what becomes of gear that the hero finds.
class AutoActionSettingView : public Window {
 public:
  static void Describe(engine::Description<AutoActionSettingView>& d);
  void OnCreate() override;

 private:
  void Refresh() override;

  engine::Ref<ActionCell> block;  // the pattern of all
};

}  // namespace ui
