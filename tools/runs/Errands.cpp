/*
 * Lets a bot do a hero's daily tasks, partly by calling the game's models and partly by tapping
 * its buttons. RunErrands first collects rewards, spins the wheel and buys gear, which needs no
 * screens, and then goes through the modes that are open to the hero. FightAt and FightAtPortals
 * open a mode's screen from the Hall, leave the battle to Fight, and go back with ReturnToHall, so
 * the next mode finds the game where it expects it.
 */
#include "tools/runs/Errands.h"

#include "engine/ui/Button.h"
#include "engine/ui/Interface.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Gates.h"
#include "game/app/Session.h"
#include "game/app/States.h"
#include "game/arena/Arena.h"
#include "game/foundation/StateMachine.h"
#include "game/model/account/Account.h"
#include "game/model/account/SavedGame.h"
#include "game/model/modes/InvasionPortals.h"
#include "game/model/modes/Maze.h"
#include "game/model/modes/Tower.h"
#include "game/model/tasks/Achievements.h"
#include "game/model/tasks/DailyQuests.h"
#include "game/shop/Advertisements.h"
#include "game/shop/Shop.h"
#include "game/wheel/Wheel.h"
#include "tests/bots/GameDriver.h"
#include "tools/runs/OneRun.h"

using app::App;
using engine::FindShown;

namespace runs {

namespace {

template <class Tasks>
void ClaimRewards(Tasks& tasks, const std::vector<model::Task>& list) {
  // Doesn't look at whether a task is finished, but leaves that to ClaimReward.
  for (const model::Task& task : list) tasks.ClaimReward(task.taskId);
}

void SpinWheel(GameDriver& game) {
  constexpr double longestVideo = 60;  // seconds
  auto& wheel = app::Session<wheel::Wheel>();
  if (App::SavedGame().Hero().Level() < wheel.FirstLevel()) return;
  while (wheel.FreeSpins() > 0) wheel.Spin(wheel::PaymentMethod::Free);

  auto& videos = app::Session<shop::Advertisements>();
  // Counts down its own copy of the number, so the loop ends even if a video isn't counted as
  // viewed.
  for (int left = videos.rouletteSpin.ViewsLeft(); left > 0; --left) {
    videos.rouletteSpin.Show([&wheel] { wheel.Spin(wheel::PaymentMethod::Video); });
    // Waits for each video to end, so that the next one doesn't start while it is still running.
    game.PlayUntil("end of the video", longestVideo, [&videos] { return !videos.IsRunning(); });
  }
}

bool CanPay(const model::MarketOffer& offer) {
  const bool costsCrystals = offer.currency == config::CurrencyEnum::Hard;
  // Crystals belong to the account, but gold to the single hero. Having exactly the price is
  // enough.
  return offer.LowestPrice() <=
         (costsCrystals ? App::SavedGame().Account().Crystals() : App::SavedGame().Hero().Gold());
}

void BuyBetterGear() {
  if (!App::Service<app::Gates>().IsOpen(app::Feature::Shop)) return;
  auto& shop = app::Session<shop::Shop>();
  const std::vector<model::MarketOffer> offers =
      shop.market.GetProducts();  // a copy, because each purchase changes them
  for (const model::MarketOffer& offer : offers) {
    // Null for offers that aren't gear, which are then skipped.
    const auto gear = std::dynamic_pointer_cast<model::Gear>(offer.item);
    const bool isBetter = gear && App::SavedGame().Hero().equipment.IsBeatenBy(*gear);
    // The money is checked anew for each offer. With 300 gold and two offers for 200, only the
    // first is bought.
    if (isBetter && !offer.wasSold && CanPay(offer)) shop.Buy(offer);
  }
}

bool CanPress(const std::string& path) {
  const engine::Object* object = FindShown(path);
  // The order matters: a button that isn't shown gives null, and its component can't be asked for.
  return object && object->Need<engine::Button>().CanBePressed() && engine::Interface::Current().CanPress(*object);
}

void TapIfPossible(GameDriver& game, const std::string& path) {
  if (!CanPress(path)) return;
  game.Tap(path);
  game.Play(1);
}

// Has to work from a result screen as well as from a mode's own screen, since callers also come
// here when no fight has started.
void ReturnToHall(GameDriver& game) {
  App::FSM().Event(app::Event::LeaveResult);
  App::FSM().ChangeState(app::State::Menu);
  game.Play(1);
}

// Returns whether the hero has won. Without a token, the button only offers to buy one.
bool Fight(GameDriver& game, const std::string& button) {
  // Remembered to tell whether the tap has started a fight. If the state is still the same
  // afterwards, there was none, and waiting for one would be in vain.
  const std::string place = GameDriver::State();
  game.Tap(button);
  game.Play(1);
  TapIfPossible(game, "MessageWindow/Content/Buttons/Confirm");  // the bag may be full
  if (GameDriver::State() == place) return false;
  game.WaitForState("GameState");
  return PlayToTheEnd(game).state.ends_with("VictoryState");
}

void FightAt(GameDriver& game, app::Event show, const std::string& button) {
  constexpr int mostFights = 6;
  // Starts as true to allow the first fight. A defeat, a button that can't be pressed or a fight
  // that doesn't start ends the loop, but only after the return to the Hall.
  bool hasWon = true;
  for (int i = 0; i < mostFights && hasWon; ++i) {
    App::FSM().Event(show);
    game.Play(1);
    hasWon = CanPress(button) && Fight(game, button);
    ReturnToHall(game);
  }
}

void FightAtPortals(GameDriver& game) {
  auto& portals = app::Session<model::InvasionPortals>();
  const int bosses = static_cast<int>(portals.Bosses().size());
  for (int boss = 0; boss < bosses; ++boss) {
    App::FSM().Event(app::Event::ShowInvasionPortals);
    game.Play(1);
    // The screen was opened anew and shows the first boss, so boss 2 needs two taps.
    for (int i = 0; i < boss; ++i) TapIfPossible(game, "Bosses/Next");
    // The result is ignored, because a defeat by one boss doesn't rule out a victory over the
    // next.
    if (CanPress("Buttons/Fight")) Fight(game, "Buttons/Fight");
    // At midnight, new bosses come, and the screen selects the first one. So it may have been another boss.
    for (int i = 0; i < bosses; ++i)
      if (portals.Bosses()[static_cast<size_t>(i)].HasUnclaimedReward()) portals.TakeReward(i);
    ReturnToHall(game);
  }
}

}  // namespace

void RunErrands(GameDriver& game) {
  auto& quests = app::Session<model::DailyQuests>();
  // Claims come before the update, which may replace the quests.
  ClaimRewards(quests, quests.GetDailyQuests());
  quests.TryToUpdateDailyQuests();
  auto& achievements = app::Session<model::Achievements>();
  ClaimRewards(achievements, achievements.GetAchievements());
  SpinWheel(game);
  BuyBetterGear();

  // Read once, so a level gained in the fights below doesn't open another mode during this call.
  const int level = App::SavedGame().Hero().Level();
  if (app::Session<arena::Arena>().IsOpen()) FightAt(game, app::Event::ShowArena, "ArenaScreen/Content/Standing/Fight");
  if (level >= model::InvasionPortals::FirstLevel()) FightAtPortals(game);
  if (level >= model::Maze::FirstLevel()) FightAt(game, app::Event::ShowMaze, "Buttons/Fight");
  if (level >= model::Tower::FirstLevel()) FightAt(game, app::Event::ShowTower, "TowerScreen/Content/Buttons/Start");
}

}  // namespace runs
