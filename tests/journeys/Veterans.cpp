#include <set>

#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/States.h"
#include "game/config/Tables.h"
#include "game/foundation/StateMachine.h"
#include "game/model/account/TypicalHero.h"
#include "game/ui/windows/GuiManager.h"
#include "tests/journeys/support/Journey.h"

namespace {

// A player from before there was a tutorial.
struct Veterans : Journey, testing::WithParamInterface<int> {
  Veterans() : Journey({}) {}

  void Add(std::set<std::string>& controls) {
    for (const engine::Object* button : Buttons()) controls.insert(button->Path());
  }

  // Everything that can be pressed in the hall, in the screens around it and in a run.
  std::set<std::string> Controls() {
    using enum app::Event;
    std::set<std::string> controls;
    EnterHall();
    for (const app::Event screen : {ShowHall, ShowEquipment, ShowInventory, ShowSkills, ShowCraft, ShowShop, ShowMaze,
                                    ShowTower, ShowInvasionPortals, ShowArena, ShowWheel, GoIntoBattle}) {
      app::App::FSM().ChangeState(app::State::Menu);
      Play(0.5);
      Gui().CloseAll();
      app::App::FSM().Event(screen);
      Play(2);
      Add(controls);
      const char* paths[] = {"Slots/Weapon", "InventoryScreen/Content/Main/List/View/Things/Cell"};
      for (const char* path : paths) {
        const engine::Object* object = engine::FindShown(path);
        if (!object || !engine::Interface::Current().CanPress(*object)) continue;
        Tap(*object);
        Play(0.5);
        Add(controls);
      }
    }
    return controls;
  }
};

}  // namespace

TEST_P(Veterans, TutorialLocksNothingForExistingPlayers) {
  EnterLocation();
  model::MakeTypicalHero(Hero(), GetParam(), app::App::Service<config::Tables>());
  Restart();
  const std::set<std::string> before = Controls();
  EnableTutorial();
  Restart();
  const std::set<std::string> after = Controls();
  for (const std::string& control : before) EXPECT_TRUE(after.contains(control)) << control;
}

// Hero levels. New players would be in the middle of the tutorial, except at the last one.
INSTANTIATE_TEST_SUITE_P(, Veterans, testing::Values(5, 12, 28, 35), testing::PrintToStringParamName());
