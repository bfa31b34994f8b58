#pragma once
#include "engine/ui/Bar.h"
#include "engine/ui/Label.h"
#include "game/model/items/ItemPrices.h"
#include "game/ui/windows/Window.h"

namespace ui {

class CostView;
class GemView;

// There are two ways to improve a gem:
//  - Upgrading it by one level. With a single gem, this can fail: the gem stays as it is, but the gold is gone.
//  - Merging two single gems of level 1 into a double gem of level 1. This always works.
class GemUpgradeWindow : public Window {
 public:
  struct Step {  // an upgrade or a merge
    model::Gem::GemTypeEnum type{};
    int level = 1;  // of the gem now, before it is upgraded
    bool isMerging = false;
    int NextLevel() const { return level + 1; }
  };

  static void Describe(engine::Description<GemUpgradeWindow>& d);
  std::string_view WindowName() const override { return "GemUpgradeView"; }

  void Show(const Step& newStep);
  void Upgrade() { Pay(false); }  // or merges
  void MakeAll() { Pay(true); }   // repeats it as often as the hero can afford

 private:
  using Cost = model::ItemPrices::Resources;

  void Refresh() override;
  static Cost CostOf(const Step& step);
  void ShowGems(const Cost& needed);
  void ShowCost(const Cost& needed);
  void Pay(bool makesAll);
  static std::shared_ptr<const model::Gem> Make(const Step& paid, bool makesAll);  // null if it failed
  void MakeAndShow(const Step& paid, bool makesAll);
  void ContinueWith(const model::Gem& upgraded);

  Step step;
  engine::Ref<engine::Label> title, chance, upgradeText, makeAllText;
  engine::Ref<engine::Bar> progress;
  engine::Ref<engine::Object> risk;  // explains what happens on failure
  engine::Ref<engine::Object> plus, makeAll;
  engine::Ref<GemView> first, second, result;
  engine::Ref<CostView> cost;  // template for all costs
};

}  // namespace ui
