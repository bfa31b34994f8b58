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
//
// The server offers a few opponents at a time. The player can replace them with new ones, which costs a refresh token.
// When all of them are beaten, the screen suggests that by itself.
class ArenaScreen : public Screen {
 public:
  static void Describe(engine::Description<ArenaScreen>& d);
  void OnCreate() override;
  void OnUpdate() override;
  std::string_view WindowName() const override { return "Arena"; }
  void Open() override;

  void Fight();  // the selected opponent
  void RequestNewOpponents();
  void ShowRanks();

 private:
  void Refresh() override;
  void ShowTokens();
  const char* WhyNoFight() const;  // translation key; empty if the hero can fight the selected opponent
  void ShowNextPopup();
  void SuggestNewOpponents();

  std::string shownOpponents;         // the id of the first one; empty if there are none
  bool wereNewOnesSuggested = false;  // instead of the shown ones

  ReplacingButton replacing;                 // hides `newOpponents` for a moment after each press
  engine::Ref<engine::Object> newOpponents;  // the button that requests them
  engine::Ref<CarouselView> opponents;
  engine::Ref<StandingView> standing;
  engine::Ref<engine::Label> noOpponents;  // shown instead of them
  engine::Ref<engine::Label> fightTokens, refreshTokens;
  engine::Ref<TimerView> season, nextFightToken, nextRefreshToken;
  engine::Ref<engine::Button> fight;
};

}  // namespace ui
