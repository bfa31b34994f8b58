#include "game/ui/screens/results/RunScreens.h"

#include "game/account/Rewards.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/config/Locations.h"
#include "game/model/account/Data.h"
#include "game/model/loot/Balance.h"
#include "game/ui/common/Hero.h"
#include "game/ui/screens/ingame/IngameInterface.h"
#include "game/ui/screens/results/DeathInterface.h"
#include "game/ui/screens/results/DefeatedInterface.h"
#include "game/ui/screens/results/LevelUpView.h"
#include "game/ui/screens/results/VictoryInterface.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

constexpr float delayOfResult = 3;

GuiManager& RunScreens::Gui() const {
  return Owner().Need<GuiManager>();
}

void RunScreens::Init() {
  ingame = Owner().GetInSubtree<IngameInterface>();
  ingame->ListenTo(app::App::Game());
  Gui().EscapeFromRun = [this] {
    const bool isInRun = ingame->Owner().Active();
    return isInRun && ingame->Leave();
  };
  Listen(Hero().OnLevelChanged, [this] { OnLevelReached(); });
}

IngameInterface& RunScreens::Ingame() const {
  return *ingame;
}

void RunScreens::ShowIngame() {
  ingame->SetInteractable(true);
  ingame->Activate();
  Gui().OnWindow.RaiseSafely("Ingame", true);
}

void RunScreens::HideIngame() {
  RemoveHud();
  Gui().OnWindow.RaiseSafely("Ingame", false);
}

// If the hero is dead, the dungeon remains visible, so the HUD fades out. Otherwise, another screen is about to replace
// the dungeon, and the HUD disappears with it.
void RunScreens::RemoveHud() {
  const app::Fight& fight = app::App::Game().Fight;
  const bool isHeroDead = !fight.IsRunning() && !fight.IsWon();
  if (isHeroDead)
    ingame->FadeOut();
  else
    ingame->Deactivate();
}

// Saves first, so that the player can't lose a level that was already announced.
void RunScreens::ShowPopupLevelUp() {
  const int newPoints = Hero().SkillPointFromLastSeenLevel();
  Hero().UpdateLastSeenLevel();
  app::App::Data().ForceSave();
  Gui().ShowPopup<LevelUpView>(newPoints);
}

// The results of a fight

// Everything that the hero has won since the last victory. In the arena, the game server grants the loot. If it hasn't
// sent it yet, another screen shows it later.
static model::VictoryReward TakeReward(const Victory& victory) {
  model::VictoryReward won = std::exchange(app::Session<model::Balance>().VictoryReward, {});
  if (victory.given) {
    auto received = app::Session<account::Rewards>().TakeUnseen(*victory.given);
    if (received) won.Loot = std::move(received->loot);
  }
  return won;
}

void RunScreens::ShowVictoryScreen(const Victory& victory) {
  ShowEndOfFight([this, victory] { result = Gui().ShowPopup<VictoryInterface>(TakeReward(victory), victory); });
}

void RunScreens::ShowDefeatScreen(const Defeat& defeat) {
  ShowEndOfFight([this, defeat] { result = Gui().ShowPopup<DefeatedInterface>(defeat); });
}

engine::Routine RunScreens::ShowEndOfFight(std::function<void()> then) {
  // The end of the run has hidden the HUD. It stays for now, but can't be used any more.
  ingame->SetInteractable(false);
  ingame->Activate();
  co_await engine::RealSeconds(delayOfResult);  // real time, which also passes while a window pauses the game
  while (Gui().GetWindow<LevelUpView>().IsOpen()) co_await engine::NextFrame();
  RemoveHud();
  then();
}

// Appears immediately, because the caller has already given the player time to see how the hero died.
void RunScreens::ShowDeath() {
  ingame->Deactivate();
  result = Gui().ShowPopup<DeathInterface>();
}

void RunScreens::HideResult() {
  StopRoutines();        // if the player leaves during `ShowEndOfFight`,
  ingame->Deactivate();  // the HUD is still there
  if (result) result->Close();
  result = {};
}

}  // namespace ui
