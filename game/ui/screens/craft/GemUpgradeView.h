#pragma once
#include "engine/ui/Bar.h"
#include "engine/ui/Label.h"
#include "game/model/items/CraftStuff.h"
#include "game/ui/controls/DoubleTap.h"
#include "game/ui/windows/Window.h"

namespace ui {

class CostView;
class GemView;

// Upgrades a gem by one level, or merges two into a double gem. Upgrading a single gem can fail: the gem stays as it
// is, but the gold is gone.
class GemUpgradeView : public Window {
 public:
  struct Step {  // an upgrade or a merge
    model::Gem::GemTypeEnum type{};
    int level = 1;
    bool isMerging = false;
  };

  static void Describe(engine::Description<GemUpgradeView>& d);
  void OnCreate() override;

  void Show(const Step& newStep);
  void Upgrade() { Pay(false); }
  void MakeAll() { Pay(true); }

 private:
  using Cost = model::CraftStuff::Resources;

  void Refresh() override;
  static Cost CostOf(const Step& step);
  void ShowGems(const Cost& needed);
  void ShowCost(const Cost& needed);
  void Pay(bool makesAll);
  static std::shared_ptr<const model::Gem> Make(const Step& paid, bool makesAll);  // null if it failed
  void FinishUpgrade(const Step& paid, bool makesAll);
  void ContinueWith(const model::Gem& upgraded);

  Step step;
  DoubleTap taps;
  engine::Ref<engine::Label> title, chance, upgradeText, makeAllText;
  engine::Ref<engine::Bar> progress;
  engine::Ref<engine::Object> risk;  // explains what happens on failure
  engine::Ref<engine::Object> plus, makeAll;
  engine::Ref<GemView> first, second, result;
  engine::Ref<CostView> cost;  // template for all costs
};

}  // namespace ui
