#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/ui/controls/DoubleTap.h"
#include "game/ui/windows/Screen.h"

namespace ui {

class CarouselView;
class StandingView;
class TimerView;

// The arena: the player chooses an opponent and sees the hero's standing in the current season.
class ArenaInterface : public Screen {
 public:
  static void Describe(engine::Description<ArenaInterface>& d);
  void OnCreate() override;
  void OnUpdate() override;
  std::string_view WindowName() const override { return "Arena"; }
  void Open() override;

  void Fight();
  void FindOthers();
  void ShowRanks();

 private:
  void Refresh() override;
  void ShowOpponents();
  void ShowTimes();
  void AskForOthers();  // once all opponents are beaten
  void TakeOthers();
  void TellOfRewards();

  DoubleTap taps;
  std::string shown, asked;  // id of the current set of opponents, and of the set for which `AskForOthers` was shown
  engine::Ref<CarouselView> opponents;
  engine::Ref<StandingView> standing;
  engine::Ref<engine::Label> fights, others, nobody;
  engine::Ref<TimerView> season, moreFights, moreOthers;
  engine::Ref<engine::Button> fight;
};

}  // namespace ui
