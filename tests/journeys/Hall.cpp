/*
 * Checks the hall with its places and signs, and the hero selection that comes before a session.
 * The two need different fixtures: Hall starts in the hall with a beginner, while
 * HallHeroSelection leaves the run through an empty state and opens the selection window in its
 * own scene. Tests then tap or drag, play a moment so that texts and layouts follow, and read the
 * labels or the saved hero.
 */
#include <fmt/format.h>

#include <map>

#include "engine/scene/World.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Label.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Gates.h"
#include "game/app/States.h"
#include "game/config/Tables.h"
#include "game/foundation/StateMachine.h"
#include "game/model/Context.h"
#include "game/model/account/SavedGame.h"
#include "game/model/items/ItemFactory.h"
#include "game/model/modes/Maze.h"
#include "game/presentation/texts/Localisation.h"
#include "game/shop/Shop.h"
#include "game/ui/screens/hall/CharacterSelectionWindow.h"
#include "game/ui/screens/hall/HallPlace.h"
#include "game/ui/windows/GuiManager.h"
#include "tests/journeys/support/Journey.h"

namespace {

struct Hall : Journey {
  // No start options: the hero is a beginner, for whom some places are still locked.
  Hall() : Journey({}) { EnterHall(); }
};

// Hero selection has its own scene, because it comes before the session.
struct HallHeroSelection : Journey {
  HallHeroSelection() : Journey({}) {}  // the normal start, not right in a dungeon
  // The order matters: the location has to be loaded before its state can be left, and the empty
  // state must be added before the change to it. The selection window is then opened by hand,
  // since that state does nothing by itself.
  void SetUp() override {
    EnterLocation();
    auto& flow = app::App::FSM();
    constexpr app::State empty{100};  // not one of the game's states
    flow.Add(empty, std::make_unique<app::Flow::Behaviour>());
    flow.ChangeState(empty);  // ends the run, or the dungeon would show behind the selection
    auto load = engine::World::Current().LoadScene("CharacterSelectionScene");
    // The scene loads over several frames, so its value is only read once loading is done.
    PlayUntil("choice", 1, [&] { return load.Done(); });
    load.Value()->Find("Gui")->Need<ui::GuiManager>().ShowPopup<ui::CharacterSelectionWindow>();
    WaitFor("Turn/Next");
    Play(0.6);
  }
};

}  // namespace

TEST_F(Hall, PlacesAreLockedUntilTheHeroReachesTheirLevel) {
  // With its gate closed, the shop's sign names a level instead of the time until new goods
  // arrive.
  for (const app::Gate lesson : {app::Feature::Shop, app::Feature::Maze})
    app::App::Service<app::Gates>().Set(lesson, false);
  Play(0.6);
  TakeScreenshots("menu");
  EXPECT_EQ(engine::FindShown("Shop/Sign/Texts/Line")->Need<engine::Label>().Text(), "From level 8");
  for (const char* place : {"Maze", "Portals"}) Tap(std::string("HallScreen/") + place);
  Play(0.5);
  EXPECT_EQ(State(), "MenuState") << "both require a higher level";
  // Battle is open to beginners as well. Entering it also shows that the refused taps have not
  // blocked the hall.
  Tap("HallScreen/Battle");
  WaitForState("GameState");
}

// Otherwise, players could press a neighbour of the place that a lesson lights.
TEST_F(Hall, PlacesAndTheirSignsDontOverlap) {
  // Serves as the common frame of reference: areas can only be compared once they are all measured
  // in the coordinates of one element.
  const auto& screen = engine::FindShown("HallScreen/Battle")->Need<engine::Element>();
  // Signs can differ in size with the length of their texts, so one language isn't enough.
  for (const char* language : {"English", "Russian"}) {
    app::App::Service<presentation::Localisation>().ChangeLanguage(language);
    Play(0.1);
    std::map<std::string, engine::Rect> areas;
    for (const ui::HallPlace* place : Gui().Owner().AllInSubtree<ui::HallPlace>()) {
      const engine::Rect sign = place->Owner().Child("Sign").Need<engine::Element>().LocalIn(screen);
      // A sign can stick out of its place, and both react to a tap. Their union is therefore what
      // must stay clear of the neighbours.
      areas[place->Owner().Name()] = place->Owner().Need<engine::Element>().LocalIn(screen).Union(sign);
    }
    // Without this, an empty map would pass, as the loops below would compare nothing. Two places
    // of the same name would share one entry and fail here, too.
    ASSERT_EQ(areas.size(), 7u);
    for (const auto& [name, area] : areas) {
      for (const auto& [other, otherArea] : areas)
        EXPECT_TRUE(name == other || !area.Overlaps(otherArea)) << language << ": " << name << ", " << other;
    }
  }
}

TEST_F(Hall, SignsChangeWhileThePlayerIsInTheHall) {
  const auto textOn = [](const std::string& place) {
    return engine::FindShown("HallScreen/" + place + "/Sign/Texts/Line")->Need<engine::Label>().Text();
  };
  const config::Tables& tables = Hero().Context().tables;
  // Raises the hero to the first level of the maze, from which on its sign shows tokens instead of
  // a level.
  Hero().OverrideExperience(static_cast<int>(tables.levelingExperience.At(model::Maze::FirstLevel())));
  const model::ItemFactory items(tables);
  const int tokens = app::Session<model::Maze>().MazeTokens();
  Hero().Gain(*items.GetToken(config::TokenTypesEnum::Maze, 5), "gift");  // as for a quest
  Play(0.1);
  EXPECT_EQ(textOn("Maze"), fmt::format("{} tokens", tokens + 5));

  // Moves the clock to 30 seconds before the goods change. The sign rounds this up to "1m" instead
  // of showing "30s" or "0m".
  SetDate(engine::DateTime::UtcNow() + app::Session<shop::Shop>().market.LeftTime() - std::chrono::seconds(30));
  Play(0.1);
  EXPECT_EQ(textOn("Shop"), "New goods in 1m") << "seconds would stand still";
}

TEST_F(Hall, ClickingASignOpensItsScreen) {
  Play(0.6);
  Tap("HallScreen/Craft/Sign");
  WaitForState("CraftState");
}

TEST_F(HallHeroSelection, HeroSelectionShowsEveryClass) {
  // The window starts with the dwarf, so each picture is taken before turning on. The names only
  // label the pictures and have to follow the order of the window.
  for (const char* hero : {"dwarf", "drow", "technomage"}) {
    TakeScreenshots(std::string("hero-") + hero);
    Tap("Turn/Next");
    Play(0.2);
  }
}

TEST_F(HallHeroSelection, DraggingTheStageTurnsToTheNextHero) {
  const auto selected = [] { return engine::FindShown("Card/Class")->Need<engine::Label>().Text(); };
  // Dragging 200 units to the left turns from the dwarf to the drow, and the same way back returns
  // to the dwarf.
  const engine::Vector2 hero{400, 360}, left{200, 360};
  Drag(hero, left);
  EXPECT_EQ(selected(), "Drow");
  Drag(left, hero);
  EXPECT_EQ(selected(), "Dwarf");
}

TEST_F(HallHeroSelection, NewHeroGetsTheTypedName) {
  // One step from the dwarf selects the drow, which the class check at the end relies on.
  Tap("Turn/Next");
  Tap("Card/Done");
  WaitFor("Buttons/Continue");
  Type("<b");  // too short: the player is told so, and continues typing
  Tap("Buttons/Continue");
  WaitFor("MessageWindow/Content/Buttons/Confirm");
  Play(0.5);  // its button has appeared under the pointer
  Tap("MessageWindow/Content/Buttons/Confirm");
  WaitFor("Buttons/Continue");
  Play(0.4);
  // Continues the "<b" that is still in the field. Together they give a name that looks like
  // markup and has letters beyond ASCII, so changes to either would show.
  Type(">Лира");
  Tap("Buttons/Continue");
  const model::Hero& hero = app::App::SavedGame().Hero();
  EXPECT_EQ(hero.name, "<b>Лира") << "names are kept as typed";
  EXPECT_EQ(hero.playerClass, config::PlayerClass::Drow);
  EXPECT_EQ(hero.skills.size(), 1u);
  Play(0.5);
  TakeScreenshots("hero-named");
}
