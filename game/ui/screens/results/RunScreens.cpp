#include "game/ui/screens/results/RunScreens.h"

#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Gates.h"
#include "game/app/Session.h"
#include "game/loading/LoadingQueue.h"
#include "game/model/account/SavedGame.h"
#include "game/ui/common/Hero.h"
#include "game/ui/common/Leaving.h"
#include "game/ui/screens/hud/RunHud.h"
#include "game/ui/screens/results/DeathWindow.h"
#include "game/ui/screens/results/DefeatWindow.h"
#include "game/ui/screens/results/LevelUpWindow.h"
#include "game/ui/screens/results/VictoryWindow.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

GuiManager& RunScreens::Gui() const {
  return Owner().Need<GuiManager>();
}

void RunScreens::Init() {
  hud = Owner().GetInSubtree<RunHud>();
  hud->ListenTo(app::App::Game());
  Gui().leaveRun = [this] {
    const bool isInRun = hud->Owner().Active();
    const bool isHandled = isInRun && hud->Leave();
    if (!isHandled) AskToQuit(Gui());
  };
}

void RunScreens::OnUpdate() {
  if (MustAnnounceLevel()) AnnounceLevel();
}

// The player learns of each new level once. If they can't now, or quit before they do, the popup opens later.
bool RunScreens::MustAnnounceLevel() const {
  if (loading::LoadingQueue::Instance().IsLoading() || Hero().UnseenLevels() <= 0) return false;
  if (IsAskedToQuit(Gui())) return false;
  const bool isInLesson = !app::App::Service<app::Gates>().IsOpen(app::Feature::Interruptions);
  // Players want to see the boss fall. And monsters may still burn to death after the hero has died: the popup would
  // then cover the result.
  const app::Fight& fight = app::App::Game().fight;
  const bool isFightEnding = fight.IsHeroDead() || (fight.IsWon() && hud->Owner().Active());
  return !isInLesson && !isFightEnding;
}

// Saves first, so that the player can't lose a level that was already announced.
void RunScreens::AnnounceLevel() {
  const int newPoints = Hero().UnseenLevels();
  Hero().UpdateLastSeenLevel();
  app::App::SavedGame().ForceSave();
  Gui().ShowPopup<LevelUpWindow>(newPoints);
}

// The HUD

RunHud& RunScreens::Hud() const {
  return *hud;
}

void RunScreens::ShowHud() {
  hud->Show();
  Gui().onWindow.RaiseSafely("Ingame", true);
}

void RunScreens::HideHud() {
  hud->Hide();
  Gui().onWindow.RaiseSafely("Ingame", false);
}

// The result of a fight. The HUD is hidden by now, because the fight is over.

void RunScreens::ShowVictoryScreen(const Victory& victory) {
  ShowEndOfFight([this, victory] { result = Gui().ShowPopup<VictoryWindow>(victory); });
}

void RunScreens::ShowDefeatScreen(const Defeat& defeat) {
  ShowEndOfFight([this, defeat] { result = Gui().ShowPopup<DefeatWindow>(defeat); });
}

engine::Routine RunScreens::ShowEndOfFight(std::function<void()> then) {
  hud->Show();  // it belongs to the last moments of the fight, so it comes back for them

  co_await engine::RealSeconds(3);  // real time, which also passes while a window pauses the game
  hud->Hide();
  while (MustAnnounceLevel() || Gui().GetWindow<LevelUpWindow>().IsOpen()) co_await engine::NextFrame();
  then();
}

void RunScreens::ShowDeathScreen() {
  result = Gui().ShowPopup<DeathWindow>();
}

void RunScreens::HideResult() {
  // If the player leaves before the result has appeared, `ShowEndOfFight` is still running and shows the HUD.
  StopRoutines();
  hud->Hide();

  if (result) result->Close();
  result = {};
}

}  // namespace ui
