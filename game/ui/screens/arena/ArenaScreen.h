#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/ui/controls/ReplacingButton.h"
#include "game/ui/windows/Screen.h"

namespace ui {

class CarouselView;
class StandingView;
class TimerView;

// The arena: the player chooses an opponent and sees the hero's standing in the current season.
class ArenaScreen : public Screen {
 public:
  static void Describe(engine::Description<ArenaScreen>& d);
  void OnCreate() override;
  void OnUpdate() override;
  std::string_view WindowName() const override { return "Arena"; }
  void Open() override;

  void Fight();
  void FindOpponents();  // replaces the current ones
  void ShowRanks();

 private:
  void Refresh() override;
  void ShowOpponents();
  void ShowTimes();
  const char* WhyNoFight() const;  // translation key; empty if the hero can fight the selected opponent
  void ShowNextPopup();
  void AskForNewOpponents();

  // Opponents come in sets. A set has the id of its first opponent; empty if there are none.
  std::string shownSet;  // the one on display
  std::string askedSet;  // the last one for which `AskForNewOpponents` was called

  ReplacingButton findOpponents;
  engine::Ref<engine::Object> others;  // its object
  engine::Ref<CarouselView> opponents;
  engine::Ref<StandingView> standing;
  engine::Ref<engine::Label> fights, refreshes, noOpponents;
  engine::Ref<TimerView> season, moreFights, moreRefreshes;
  engine::Ref<engine::Button> fight;
};

}  // namespace ui
