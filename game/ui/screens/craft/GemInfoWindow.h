#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/model/items/Stackable.h"
#include "game/ui/windows/Window.h"

namespace ui {

class CellView;

// Details of a gem that the hero owns: its bonuses, and what it can be turned into.
class GemInfoWindow : public Window {
 public:
  static void Describe(engine::Description<GemInfoWindow>& d);
  std::string_view WindowName() const override { return "GemInfoView"; }

  void Show(model::Gem::GemTypeEnum newType, int newLevel);
  void Upgrade();
  void Merge();

 private:
  void Refresh() override;

  model::Gem::GemTypeEnum type{};
  int gemLevel = 1;
  engine::Ref<CellView> cell;
  engine::Ref<engine::Label> title, level, bonus;
  engine::Ref<engine::Button> upgrade, merge;
};

}  // namespace ui
