#include <malloc.h>

#include <set>

#include "engine/core/Random.h"
#include "engine/input/Application.h"
#include "engine/render/device/Screen.h"
#include "engine/ui/Interface.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/config/Locations.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/foundation/StateMachine.h"
#include "game/model/account/SavedGame.h"
#include "game/ui/screens/hall/HallScreen.h"
#include "game/ui/windows/GuiManager.h"
#include "tests/journeys/support/Journey.h"

using app::Event;

namespace {

// The event that ends a fight, and the one that leaves its result. Null if the result closes by itself.
struct Ending {
  Event end;
  std::optional<Event> leave{};
};
constexpr Ending endings[] = {{Event::BossDefeated, Event::LeaveResult},
                              {Event::BossDefeated, Event::NextFight},
                              {Event::DefeatedByBoss, Event::NextFight},
                              {Event::DefeatedByBoss, Event::Resurrect},
                              {Event::DefeatedByBoss, Event::ShowEquipment},
                              {Event::DefeatedByBoss, Event::ShowSkills},
                              {Event::DefeatedByBoss, Event::ShowCraft},
                              {Event::PlayerDeath, Event::LoadLocation},
                              {Event::PlayerDeath}};

struct Endurance : Journey {
  explicit Endurance(const app::StartOptions& start = {}) : Journey(start) {}

  static app::Flow& Flow() { return app::App::FSM(); }
  static bool IsInHall() {
    const auto* gui = app::FindInSession<ui::GuiManager>();
    return State() == "MenuState" && gui && dynamic_cast<ui::HallScreen*>(gui->Top());
  }

  void GoToHall() {
    PlayUntil("hall", 60, [] {
      const std::string state = State();
      const bool isLoading = engine::World::Current().All<ui::GuiManager>().empty();
      if (state == "CharacterSelectionState" && !isLoading) Flow().Event(Event::CharacterSelected);
      for (const char* left : {"GameState", "EquipmentState", "SkillsState", "CraftState"})
        if (state == left) Flow().Event(Event::ShowHall);
      return state == "MenuState" && Gui().Top();  // maybe with a level-up popup on top
    });
    Play(0.5);
  }

  // Loses a fight that can't be left, and goes home from its result.
  void LeaveFightsAndResults() {
    if (State() == "GameState" && !Fighter().IsInOrdinaryRoom()) EndFight(false);
    for (const char* home : {"VictoryWindow/Content/Buttons/Back", "DefeatWindow/Content/Buttons/Back"}) {
      const engine::Object* button = engine::FindShown(home);
      if (button) Play(1);  // the result may still be appearing
      if (!button || !engine::Interface::Current().CanPress(*button)) continue;
      Tap(*button);
      Play(1);
      Press(engine::Key::Escape);
    }
  }

  // Goes home as a player would: the back key closes what is open, and the main button continues where there is no way
  // back.
  void ReturnToHall() {
    engine::Application::Pause(false);
    Play(0.1);  // for the last keys to be processed
    for (int tries = 0; !IsInHall(); ++tries) {
      ASSERT_LT(tries, 60) << "no way out of " << State();
      if (HasQuit()) Restart();
      if (State() == "CharacterSelectionState") Type("Lyra");
      Press(tries % 3 == 2 ? engine::Key::Enter : engine::Key::Escape);  // Enter may open another window
      Play(1);
      LeaveFightsAndResults();
    }
  }

  void ExpectNewBattle() {
    PlayUntil("battle", 60, [this] {
      Press(engine::Key::Enter);
      return State() == "GameState";
    });
    EXPECT_TRUE(Fighter().IsAlive());
    EXPECT_FALSE(app::App::Game().fight.IsWon());
    Play(1);
  }

  // The window may be resized or lose the focus at any moment. The intervals differ, so that these events coincide in
  // many combinations.
  void PressAtRandom(int times) {
    engine::Random random(3);
    const engine::Vector2 sizes[] = {{1280, 720}, {960, 540}, {1920, 800}, {1000, 1000}};
    constexpr engine::Key keys[] = {engine::Key::Escape, engine::Key::Enter,  engine::Key::Left, engine::Key::Right,
                                    engine::Key::Q,      engine::Key::Digit1, engine::Key::I,    engine::Key::H};
    const auto anyOf = [&](const auto& items) -> const auto& { return items[random.Next(std::size(items))]; };
    for (int i = 1; i <= times; ++i) {
      const engine::Vector2 screen = engine::Screen::Size();
      Tap(engine::Vector2{random.Range(0, screen.x), random.Range(0, screen.y)});
      engine::Input::AddKey(anyOf(keys), i % 2 == 0);
      if (i % 40 == 0) engine::Screen::Resize(anyOf(sizes));
      if (i % 70 == 0) engine::Application::Pause(true);
      if (i % 70 == 3) engine::Application::Pause(false);  // three presses later
      if (i % 90 == 0 && State() == "GameState") EndFight(random.Next(2) == 0);
      if (HasQuit()) Restart();
      if (i % 500 == 250 && !modes.empty()) GoTo(modes[static_cast<size_t>(i / 500) % modes.size()]);
      if (i % 500 != 0) continue;
      ReturnToHall();
      ExpectNewBattle();
    }
  }
  void GoTo(Event mode) {
    ReturnToHall();
    Flow().Event(mode);
    Play(1);
    // Not with the keyboard: Enter doesn't spend tokens.
    for (const char* fight : {"TowerScreen/Content/Buttons/Start", "Buttons/Fight"}) {
      const engine::Object* button = engine::FindShown(fight);
      if (button && engine::Interface::Current().CanPress(*button)) Tap(*button);
    }
  }
  std::vector<Event> modes;  // the events that lead to those that are unlocked
  static void EndFight(bool isWon) {
    if (isWon)
      app::App::Game().fight.Win();
    else
      Fighter().ChangeHealth(-1e7f);
  }

  // Always in the first dungeon, because every other theme would keep its assets loaded.
  void PlayRound(const Ending& ending, double resultSeconds) {
    app::App::SavedGame().Hero().SetCurrentDungeon(0);
    Flow().Event(Event::GoIntoBattle);
    WaitForState("GameState");
    Play(1);
    Flow().Event(ending.end);
    Play(resultSeconds);
    if (ending.leave) Flow().Event(*ending.leave);
    GoToHall();
  }
};

size_t BytesInUse() {
  const auto memory = mallinfo2();
  return memory.uordblks + memory.hblkhd;
}

}  // namespace

TEST_F(Endurance, RunsLeakNoMemoryHoweverTheyEnd) {
  GoToHall();
  size_t early = 0;
  for (size_t i = 0; i < 50; ++i) {
    constexpr double soon = 1, afterTheResult = 4;
    PlayRound(endings[i % std::size(endings)], i % 2 == 0 ? soon : afterTheResult);
    if (i + 1 == std::size(endings)) early = BytesInUse();
  }
  constexpr size_t fluctuation = 600'000;  // as measured between rounds, however many there are
  EXPECT_LT(BytesInUse(), early + fluctuation);
  EXPECT_EQ(engine::World::Current().All<app::Game>().size(), 1u);
  EXPECT_EQ(engine::World::Current().All<ui::GuiManager>().size(), 1u);
  EXPECT_EQ(engine::World::Current().All<creatures::HeroBody>().size(), 1u);
}

TEST_F(Endurance, HallStaysReachableDespiteRandomPresses) {
  GoToHall();
  PressAtRandom(10000);
}

namespace {
// All modes are unlocked for this hero.
struct EnduranceWithAllModes : Endurance {
  EnduranceWithAllModes() : Endurance({.dungeon = 1, .level = 50}) {
    modes = {Event::ShowTower, Event::ShowMaze, Event::ShowInvasionPortals};
  }
};
}  // namespace

TEST_F(EnduranceWithAllModes, HallStaysReachableFromAllModesDespiteRandomPresses) {
  std::set<config::Mode> fought;
  onFrame = [&fought] {
    if (State() == "GameState") fought.insert(app::App::Game().Location()->mode);
  };
  GoToHall();
  PressAtRandom(10000);
  EXPECT_EQ(fought.size(), 4u) << "all four kinds of fights were played";
}
