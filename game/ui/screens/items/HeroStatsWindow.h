#pragma once
#include "engine/ui/ScrollRect.h"
#include "game/ui/screens/items/InfoGroup.h"
#include "game/ui/windows/Window.h"

namespace ui {

// All of the hero's stats, with explanations.
class HeroStatsWindow : public Window {
 public:
  static void Describe(engine::Description<HeroStatsWindow>& d);
  std::string_view WindowName() const override { return "CharacterMoreInfoView"; }
  void OnEnable() override;

 private:
  void Refresh() override;

  engine::Connection changes;  // reconnected when shown, because each run creates a new hero
  engine::Ref<engine::ScrollRect> infoScrollView;
  engine::Ref<InfoRow> total, share;  // the hero's power, and the template for its parts
  engine::Ref<InfoGroup> block;       // template for all blocks
};

}  // namespace ui
