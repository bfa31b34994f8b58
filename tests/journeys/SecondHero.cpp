/*
 * Checks what a second hero takes over from an account whose first hero has finished the tutorial.
 * The setup plays those lessons as the Dwarf, tells the account to sell loot of each rarity, and
 * restarts as the Drow. The tests then look at the signs in the hall and at the gear that is left
 * after two runs.
 */
#include <fmt/format.h>

#include "engine/core/Enumeration.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Label.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/States.h"
#include "game/foundation/StateMachine.h"
#include "game/model/account/SavedGame.h"
#include "tests/journeys/support/TutorialJourney.h"

// A player who has finished all lessons with one hero begins again with another. Lessons and settings count for both.
struct SecondHero : TutorialJourney {
  void SetUp() override {
    bot.ChooseHero(config::PlayerClass::Dwarf);
    bot.PlayUntilStep("TutorialEnded");
    using Action = model::AutoOperationLootSetting::ActionType;
    // Set before the restart, while the first hero is selected, so the second one can only get it
    // through the account.
    for (const config::RarityEnum rarity : config::Rarity::GetRarities())
      app::App::SavedGame().Account().autoOperationLootSetting.ChangeSetting(rarity, Action::Sell);
    Restart({.hero = config::PlayerClass::Drow});
    EnterHall();
  }

  void PlayRun() {
    EnterLocation();
    FightingBot fighter;
    PlayUntil("end of the run", 900, [&] {
      fighter.Update();
      // Victory and defeat both leave GameState, so either ends the run.
      return State() != "GameState";
    });
    Play(1);
    app::App::FSM().ChangeState(app::State::Menu);
    Play(1);
  }
};

TEST_F(SecondHero, SeesFromWhichLevelOnPlacesAreOpen) {
  Play(0.6);
  TakeScreenshots("second-hero");
  for (const auto& [place, level] :
       {std::pair("Wheel", 9), {"Arena", 12}, {"Portals", 20}, {"Maze", 25}, {"Tower", 30}}) {
    const std::string sign = fmt::format("HallScreen/{}/Sign", place);
    EXPECT_EQ(engine::FindShown(sign + "/Texts/Line")->Need<engine::Label>().Text(),
              fmt::format("From level {}", level));
    // A tap on the sign of a closed place must not lead anywhere.
    Tap(sign);
    Play(0.5);
    EXPECT_EQ(State(), "MenuState") << place;
  }
}

TEST_F(SecondHero, KeepsTheGearTheyNeedWhileAllOtherIsSold) {
  for (int i = 0; i < 2; ++i) PlayRun();
  const auto found = Hero().inventory.Gears();
  // Without any gear, the loop below would pass without checking a thing.
  EXPECT_FALSE(found.empty());
  // As all rarities are set to be sold, only gear that beats what the hero wears may remain.
  for (const auto& gear : found) EXPECT_TRUE(Hero().equipment.IsBeatenBy(*gear)) << engine::NameOf(gear->slot);
}
