#pragma once
#include "engine/ui/Label.h"
#include "game/account/Rewards.h"
#include "game/ui/windows/Window.h"

namespace ui {

class CellView;
class ProductFigure;

// Rewards that the player has already received, shown one at a time.
class RewardWindow : public Window {
 public:
  static void Describe(engine::Description<RewardWindow>& d);
  std::string_view WindowName() const override { return "RewardView"; }

  void Show(account::GivenReward given);
  void Open() override;
  void Leave() override;  // shows the next reward, or closes after the last one

 private:
  void Refresh() override;
  void ShowItem(const config::ICellContent& item);
  size_t Count() const { return reward.items.size() + (reward.companion ? 1 : 0); }

  account::GivenReward reward;
  size_t index = 0;
  engine::Ref<engine::Label> sourceTitle, name, kind, counter;
  engine::Ref<CellView> thing;
  engine::Ref<ProductFigure> companion;
};

}  // namespace ui
