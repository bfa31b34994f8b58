/*
 * Drives an offscreen game with weighted random actions and gathers faults instead of stopping at
 * the first one. Play alternates batches of 200 actions with a check that a run can still be
 * reached, and restarts the game now and then, sometimes with a damaged save. State is checked
 * after each action, while log entries add faults from inside whatever call logged them. The
 * driver is replaced at each start, but the data folder, the server and the counters last as long
 * as the test, so a new start finds the earlier save.
 */
#include "tools/runs/MonkeyTest.h"

#include <fmt/format.h>

#include <map>
#include <set>

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/data/Settings.h"
#include "engine/input/Application.h"
#include "engine/render/device/Screen.h"
#include "engine/ui/Label.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/foundation/StateMachine.h"
#include "game/foundation/Weights.h"
#include "game/model/account/SavedGame.h"
#include "game/ui/windows/Window.h"
#include "services/LocalStore.h"
#include "services/Videos.h"
#include "tests/bots/TutorialBot.h"
#include "tools/runs/DamagedSaves.h"
#include "tools/runs/UnreliableServer.h"

namespace runs {

namespace {

using engine::Key;

// Whether a text is a negative number other than a percentage, an unfilled placeholder, or a term instead of its text.
bool IsNonsense(const std::string& text) {
  // Only the first minus counts. It must begin the text or follow a space, with a digit after it:
  // "-5" and "gold -5" are caught, "1-5" and "-5%" aren't.
  const size_t minus = text.find('-');
  const bool isBelowZero = minus != std::string::npos && (minus == 0 || text[minus - 1] == ' ') &&
                           minus + 1 < text.size() && std::isdigit(text[minus + 1]) && !text.ends_with('%');
  const bool isTerm = text.find("uilabel_") != std::string::npos;
  return isBelowZero || isTerm || text == "nan" || text == "inf" || text.find("{0}") != std::string::npos;
}

class MonkeyTest {
 public:
  // Even seeds play with the server, odd ones without. Start reads playsTutorial, so the level is
  // drawn first; level 1 plays the tutorial, the others are levelled up once the game exists.
  explicit MonkeyTest(int seed) : usesRemoteServer(seed % 2 == 0), random(seed) {
    constexpr int levels[] = {1, 10, 25, 45};
    const int startLevel = AnyOf(levels);
    playsTutorial = startLevel == 1;
    Start();
    if (!playsTutorial) game->LevelUpTo(startLevel);
  }

  void Play(double hours) {
    // This is played time, not real time: an hour is 216,000 frames. It's compared only between
    // rounds, so the last round runs past the limit.
    while (Seconds() < hours * 3600) {
      for (int i = 0; i < 200; ++i) Act();
      ExpectWayOut();
      if (random.Next(4) == 0) Restart();
    }
  }

  std::string Report() const {
    std::string report = fmt::format("{:.1f} h, {} starts, {} actions, windows:", Seconds() / 3600, starts, actions);
    for (const std::string& window : windows) report += " " + window;
    for (const auto& [fault, details] : faults) report += fmt::format("\n  {} ({})", fault, details);
    return report;
  }
  double Seconds() const { return static_cast<double>(frames) / 60; }
  bool HasFaults() const { return !faults.empty(); }

 private:
  void Act() {
    // The weights are relative. They add up to 117, so about half of the actions tap a button.
    static const std::vector<std::pair<void (MonkeyTest::*)(), float>> actionWeights = {
        {&MonkeyTest::TapButton, 60},     {&MonkeyTest::TapAnywhere, 10}, {&MonkeyTest::TapTwice, 8},
        {&MonkeyTest::DragAnywhere, 8},   {&MonkeyTest::PressKey, 12},    {&MonkeyTest::GoBack, 5},
        {&MonkeyTest::Resize, 2},         {&MonkeyTest::TypeAnything, 2}, {&MonkeyTest::SwitchToAnotherProgram, 2},
        {&MonkeyTest::ChangeServices, 1}, {&MonkeyTest::Wait, 4},         {&MonkeyTest::MoveClock, 2},
        {&MonkeyTest::ChangeServer, 1}};
    (this->*foundation::WeightedRandom(actionWeights, random))();
    ++actions;
    // Between 0 and 29 frames, so that the next action can also fall into the middle of what this
    // one began.
    Frames(random.Next(30));
    Check();
  }

  void Frames(int count) {
    // Stops early when the game quits, and drops the remaining frames. Quitting is a fault only
    // with an error, as random presses may well close the game. Either way a new game is started,
    // so callers can go on using it.
    for (int i = 0; i < count && !game->HasQuit(); ++i) game->Frame();
    if (!game->HasQuit()) return;
    if (!engine::Application::Failure().empty())
      AddFault("the game quit with an error: " + engine::Application::Failure());
    Start();
  }

  // Actions

  template <class T, size_t count>
  const T& AnyOf(const T (&items)[count]) {
    return items[random.Next(static_cast<int>(count))];
  }
  engine::Vector2 Anywhere() {
    const engine::Vector2 size = engine::Screen::Size();
    return {random.Range(0, size.x), random.Range(0, size.y)};
  }
  const engine::Object* AnyButton() {
    const auto buttons = game->Buttons();
    return buttons.empty() ? nullptr : buttons[static_cast<size_t>(random.Next(static_cast<int>(buttons.size())))];
  }

  void TapButton() {
    if (const engine::Object* button = AnyButton()) game->Tap(*button);
  }
  void TapAnywhere() { game->Tap(Anywhere()); }
  void TapTwice() {
    const engine::Object* button = AnyButton();
    if (!button) return;
    game->Tap(*button);
    for (const bool isDown : {true, false, true, false}) engine::Input::AddPress(isDown);  // two clicks in one frame
  }
  void DragAnywhere() {
    const engine::Vector2 from = Anywhere(), to = Anywhere();
    game->Drag(from, to);
  }
  void PressKey() {
    constexpr Key keys[] = {Key::Enter, Key::Space, Key::Tab,  Key::Digit1, Key::Digit2, Key::Digit3,
                            Key::Q,     Key::E,     Key::Left, Key::Right,  Key::Up,     Key::Backspace};
    game->Press(AnyOf(keys));
  }
  void GoBack() { game->Press(Key::Escape); }
  void TypeAnything() {
    // Markup, braces, letters outside ASCII, nothing but spaces, format specifiers and an overlong
    // name: each could upset code that expects a plain name.
    constexpr const char* texts[] = {
        "Ada", "<b>", "{}", "Ёж", "  ", "%s%n\"\\", "A very long name that goes on and on"};
    game->Type(AnyOf(texts));
  }
  void Resize() {
    constexpr engine::Vector2 sizes[] = {{1280, 720}, {960, 540}, {2560, 1080}, {1080, 1920}, {1920, 1080}};
    engine::Screen::Resize(AnyOf(sizes));
  }
  void SwitchToAnotherProgram() {
    engine::Application::Pause(true);
    // In half of the cases the clock jumps during the pause, as if the player came back much
    // later, or earlier.
    if (random.Next(2) == 0) MoveClock();
    engine::Application::Pause(false);
  }
  void MoveClock() {
    constexpr double hour = 3600, day = 24 * hour, year = 365 * day;
    constexpr double steps[] = {hour, 9 * hour, day, 30 * day, 3 * year};
    engine::Time::ShiftUnixTime(random.Next(2) == 0 ? AnyOf(steps) : -AnyOf(steps));
  }
  void ChangeServices() {
    constexpr services::SimulatedResult answers[] = {services::SimulatedResult::Yes, services::SimulatedResult::No,
                                                     services::SimulatedResult::Fail, services::SimulatedResult::Never};
    SetAnswers(AnyOf(answers));
  }
  // Skips a service that isn't registered. ExpectWayOut uses this too, to end an answer of Never
  // or Fail.
  static void SetAnswers(services::SimulatedResult answer) {
    app::Services& all = app::App::Services();
    if (auto* store = all.Find<services::LocalStore>()) store->result = answer;
    if (auto* videos = all.Find<services::LocalVideos>()) videos->result = answer;
  }
  void ChangeServer() {
    // Taken from the enum itself, so a new kind of failure is drawn without a change here. None is
    // among them, so this action can also end a failure.
    constexpr auto failures = engine::Members<UnreliableServer::Failure>();
    server.SetFailure(failures[static_cast<size_t>(random.Next(static_cast<int>(failures.size())))].value);
    if (random.Next(10) == 0) server.SwapFiles();
  }
  void Wait() { Frames(60 * random.Next(20)); }

  // Starting the program

  void Start() {
    // The old game has to go first: the assignment alone would build the new one while the old one
    // still exists.
    game.reset();
    ++starts;
    // The game's seed comes from the test's own generator, so one seed determines the seeds of all
    // starts. The data folder stays the same.
    game =
        std::make_unique<GameDriver>(Options{.offscreen = true, .seed = random.Next(), .data = folder.path / "data"});
    if (usesRemoteServer) {
      game->UseServer(server);
      game->Restart();
    }
    game->EnableTutorial(playsTutorial);
    tutorialBot.emplace(*game);
    // Each new driver needs this again. Frames that the calls above may run aren't counted.
    game->onFrame = [this] { ++frames; };
  }

  // Closes the game before the save is damaged, so that it can't write over the damage. The old
  // damage is forgotten first, or later faults would be reported with it.
  void Restart() {
    game.reset();
    damage.clear();
    if (random.Next(2) == 0) DamageSave();
    Start();
    Frames(60 * 20);
    // UpdateLevel only ever raises the level, so it has to begin at zero to notice a loss: 25
    // before and 10 now is a fault.
    const int before = std::exchange(level, 0);
    UpdateLevel();
    // Only these two kinds of damage may cost levels. After any other, or none, the hero must be
    // as far as before.
    const bool mayBeLost = damage == "cut off" || damage.starts_with("exp ");
    if (level < before && !mayBeLost) AddFault("the hero is lost");
    ExpectWayOut();
    if (damage == "cut off") ExpectCopy();
  }

  // The copy is made when the next account is saved.
  void ExpectCopy() {
    Frames(60 * 4);
    if (!engine::Files(folder.path / "data").Exists("Save.backup-1")) AddFault("no copy was kept");
  }

  // Without a save there is nothing to damage, and the damage stays empty. CorruptSave changes the
  // text in place and returns the name of what it did, which Restart compares.
  void DamageSave() {
    engine::Settings settings(folder.path / "data");
    std::string save = settings.Get(accountKey);
    if (save.empty()) return;
    damage = CorruptSave(save, random);
    settings.Set(accountKey, save);
  }

  // Checks

  std::string CurrentScreen() const {
    // Gives the state and, if a window is open, its name, as in "MenuState/HallScreen".
    // ExpectWayOut wants exactly "GameState", so a run with a window on top doesn't count as
    // reached.
    if (!app::App::HasFSM()) return "start";
    std::string screen = app::App::FSM().StateName();
    if (const ui::Window* top = GameDriver::TopWindow()) screen += "/" + top->Owner().Name();
    return screen;
  }

  // Without digits, a label that reads "-5" and later "-12" is one fault. As emplace doesn't
  // replace an entry, the details of the first time are kept.
  void AddFault(std::string fault) {
    std::erase_if(fault, [](char letter) { return letter >= '0' && letter <= '9'; });  // so that numbers don't matter
    faults.emplace(std::move(fault), fmt::format("{} {}, {:.0f} s after start {}, damage: {}", CurrentScreen(),
                                                 IsTutorialActive() ? TutorialBot::CurrentStep().id.name : "",
                                                 engine::Time::RealNow(), starts, damage));
  }

  void CheckPossessions(const model::Account& account) {
    if (account.Crystals() < 0) AddFault("crystals are below zero");
    for (const auto& hero : account.Heroes()) {
      if (hero->Gold() < 0 || hero->SkillPoints() < 0) AddFault("gold or points are below zero");
      // The cast is to a reference, so it throws if something in these two bags can't be stacked.
      for (const model::Bag* bag : {&hero->resources, &hero->consumables})
        for (const auto& cell : bag->Cells())
          if (dynamic_cast<const model::Stackable&>(*cell->Held()).Quantity() <= 0) AddFault("a stack is empty");
    }
  }

  void UpdateLevel() {
    auto* savedGame = app::App::Services().Find<model::SavedGame>();
    if (!savedGame) return;
    for (const auto& hero : savedGame->Account().Heroes()) level = std::max(level, hero->Level());
  }

  void Check() {
    windows.insert(CurrentScreen());
    UpdateLevel();
    if (auto* savedGame = app::App::Services().Find<model::SavedGame>()) CheckPossessions(savedGame->Account());
    // Hidden labels are left out, as they may not have been filled yet.
    for (const engine::Label* label : engine::World::Current().All<engine::Label>())
      if (label->Owner().Active() && IsNonsense(label->Text()))
        AddFault(fmt::format("{} reads \"{}\"", label->Owner().Path(), label->Text()));
  }

  bool IsTutorialActive() const {
    return playsTutorial && app::App::HasGame() && !TutorialBot::CurrentStep().IsWaiting();
  }

  // Presses the main key, the back key and any button in turn until the hero is back in a run.
  void ExpectWayOut() {
    constexpr int timeout = 150;  // seconds, including loading
    // From here on services agree and the server works, so that only the game itself can keep the
    // hero from a run.
    SetAnswers(services::SimulatedResult::Yes);
    server.SetFailure(UnreliableServer::Failure::None);
    // Each try lasts 60 frames, so 150 tries are 150 seconds. An active tutorial is left to its
    // bot. While a hero is chosen, the turn of the back key goes to a button instead, and the hall
    // always gets the main key.
    for (int tries = 0; tries < timeout; ++tries) {
      if (CurrentScreen() == "GameState") return;
      const bool isChoosing = CurrentScreen().starts_with("CharacterSelectionState");
      if (isChoosing) game->Type("Ada");
      if (IsTutorialActive())
        tutorialBot->Act();
      else if (CurrentScreen() == "MenuState/HallScreen" || tries % 3 == 0)
        game->Press(Key::Enter);
      else if (tries % 3 == 1 && !isChoosing)
        GoBack();
      else
        TapButton();
      Frames(60);
    }
    // Records the screen while the game still exists, then deletes the save so that the rest of
    // the test doesn't get stuck in the same place. The level is cleared too, or the next restart
    // would report a lost hero.
    AddFault("there is no way out of " + CurrentScreen());
    game.reset();
    engine::Settings(folder.path / "data").DeleteAll();
    level = 0;
    Start();
  }

  // Members are destroyed in reverse order, so the game ends before the server and the folder that
  // it uses.
  const TempFolder folder;
  UnreliableServer server{folder.path / "server"};
  const bool usesRemoteServer;
  bool playsTutorial = false;
  engine::Random random;
  std::unique_ptr<GameDriver> game;
  std::optional<TutorialBot> tutorialBot;
  int64_t frames = 0;
  int starts = 0, actions = 0;
  int level = 0;  // highest level of any hero
  std::string damage;
  std::set<std::string> windows;
  std::map<std::string, std::string> faults;  // with where and when each was first seen
  // Declared last, so that the faults and the damage exist before the first entry arrives, and
  // still exist when the connection ends. It's made before the constructor's body runs, so it
  // hears the first start too.
  const engine::Connection log = engine::OnLog().Connect([this](const engine::LogEntry& entry) {
    const bool isExpected = IsExpectedForDamagedSave(entry.text) || UnreliableServer::IsExpectedLog(entry.text);
    if (entry.kind != engine::LogKind::Log && !isExpected) AddFault(entry.text);
  });
};

}  // namespace

// The same report is returned or thrown, so a failed test also tells how far it got.
std::string RunMonkeyTest(int seed, double hours) {
  MonkeyTest test(seed);
  test.Play(hours);
  if (test.HasFaults()) throw std::runtime_error(test.Report());
  return test.Report();
}

}  // namespace runs
