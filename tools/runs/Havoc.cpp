/*
 * Plays the game with random deeds and gathers what goes wrong instead of stopping at the first
 * fault. Vandal acts in rounds of 200, looks at labels, purse and level after each action, and
 * after each round checks that the fight can still be reached; some rounds end with a restart on a
 * damaged save. Faults from these checks and from the log all go through Blame into one map. The
 * game is replaced whenever it quits, so what must outlast it, such as frames, level and faults,
 * is kept in the Vandal. PlayHavoc returns the report, or throws it if there are faults.
 */
#include "tools/runs/Havoc.h"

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
#include "game/model/account/Data.h"
#include "game/ui/windows/Window.h"
#include "services/Store.h"
#include "services/Videos.h"
#include "tests/support/NewPlayer.h"
#include "tools/runs/Damage.h"
#include "tools/runs/FickleServer.h"

namespace runs {

namespace {

using engine::Key;

// A negative number that isn't a percentage, an unfilled placeholder, or a term instead of its text.
bool IsNonsense(const std::string& text) {
  // Only a minus at the start or after a space makes a number negative: "Gold -5" is nonsense,
  // while "3-5" is a range and "-5%" a percentage.
  const size_t minus = text.find('-');
  const bool isBelowZero = minus != std::string::npos && (minus == 0 || text[minus - 1] == ' ') &&
                           minus + 1 < text.size() && std::isdigit(text[minus + 1]) && !text.ends_with('%');
  const bool isTerm = text.find("uilabel_") != std::string::npos;
  return isBelowZero || isTerm || text == "nan" || text == "inf" || text.find("{0}") != std::string::npos;
}

class Vandal {
 public:
  explicit Vandal(int seed) : hasServerElsewhere(seed % 2 == 0), random(seed) {
    constexpr int levels[] = {1, 10, 25, 45};
    const int first = AnyOf(levels);
    // Must be set before Start, which passes it on to the game. Only a hero who begins at level 1
    // takes lessons; the others are brought to their level without them.
    takesLessons = first == 1;
    Start();
    if (!takesLessons) game->Reach(first);
  }

  void Play(double hours) {
    // Hours are counted in frames, 60 to the second, so half an hour is 108,000 frames however
    // fast the machine is. The limit is checked between rounds, so the last round may go beyond
    // it.
    while (Seconds() < hours * 3600) {
      for (int i = 0; i < 200; ++i) Act();
      ExpectWayOut();
      if (random.Next(4) == 0) Restart();
    }
  }

  std::string Report() const {
    std::string told = fmt::format("{:.1f} h, {} starts, {} actions, windows:", Seconds() / 3600, starts, actions);
    for (const std::string& window : windows) told += " " + window;
    for (const auto& [fault, place] : faults) told += fmt::format("\n  {} ({})", fault, place);
    return told;
  }
  double Seconds() const { return static_cast<double>(frames) / 60; }
  bool HasFaults() const { return !faults.empty(); }

 private:
  void Act() {
    // The weights add up to 117, so about half of the deeds are taps on a button.
    static const std::vector<std::pair<void (Vandal::*)(), float>> deeds = {
        {&Vandal::TapButton, 60},  {&Vandal::TapAnywhere, 10},   {&Vandal::TapTwice, 8}, {&Vandal::DragAnywhere, 8},
        {&Vandal::PressKey, 12},   {&Vandal::GoBack, 5},         {&Vandal::Resize, 2},   {&Vandal::TypeAnything, 2},
        {&Vandal::LookAway, 2},    {&Vandal::ChangeServices, 1}, {&Vandal::Wait, 4},     {&Vandal::MoveClock, 2},
        {&Vandal::ChangeServer, 1}};
    (this->*foundation::WeightedRandom(deeds, random))();
    ++actions;
    // May be 0 frames, so that several deeds can fall into the same frame.
    Frames(random.Next(30));
    Look();
  }

  void Frames(int count) {
    for (int i = 0; i < count && !game->IsOver(); ++i) game->Frame();
    // Quitting is no fault in itself, as a deed may well ask for it; only a failure is blamed. The
    // game is started again at once, so callers find a running one, and the frames left of count
    // are dropped.
    if (!game->IsOver()) return;
    if (!engine::Application::Failure().empty())
      Blame("the game quit with an error: " + engine::Application::Failure());
    Start();
  }

  // Actions

  template <class T, size_t count>
  const T& AnyOf(const T (&things)[count]) {
    return things[random.Next(static_cast<int>(count))];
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
    // Two more presses follow with no frame in between, so a button gets them before the game can
    // react to each one.
    for (const bool isDown : {true, false, true, false}) engine::Input::AddPress(isDown);
  }
  void DragAnywhere() { game->Drag(Anywhere(), Anywhere()); }
  void PressKey() {
    constexpr Key keys[] = {Key::Enter, Key::Space, Key::Tab,  Key::Digit1, Key::Digit2, Key::Digit3,
                            Key::Q,     Key::E,     Key::Left, Key::Right,  Key::Up,     Key::Backspace};
    game->Press(AnyOf(keys));
  }
  void GoBack() { game->Press(Key::Escape); }
  void TypeAnything() {
    constexpr const char* texts[] = {
        "Ada", "<b>", "{}", "Ёж", "  ", "%s%n\"\\", "A very long name that goes on and on"};
    game->Type(AnyOf(texts));
  }
  void Resize() {
    constexpr engine::Vector2 sizes[] = {{1280, 720}, {960, 540}, {2560, 1080}, {1080, 1920}, {1920, 1080}};
    engine::Screen::Resize(AnyOf(sizes));
  }
  void LookAway() {
    engine::Application::Pause(true);
    // Half of the absences also move the calendar, so the player may come back years later, or
    // before he left.
    if (random.Next(2) == 0) MoveClock();
    engine::Application::Pause(false);
  }
  void MoveClock() {
    constexpr double hour = 3600, day = 24 * hour, year = 365 * day;
    constexpr double steps[] = {hour, 9 * hour, day, 30 * day, 3 * year};
    engine::Time::MoveCalendar(random.Next(2) == 0 ? AnyOf(steps) : -AnyOf(steps));
  }
  void ChangeServices() {
    constexpr services::Answer answers[] = {services::Answer::Yes, services::Answer::No, services::Answer::Fail,
                                            services::Answer::Never};
    SetAnswers(AnyOf(answers));
  }
  // Sets whichever of the local services the game has, and skips those it doesn't find.
  static void SetAnswers(services::Answer answer) {
    app::Services& all = app::App::Services();
    if (auto* store = all.Find<services::LocalStore>()) store->Answer = answer;
    if (auto* videos = all.Find<services::LocalVideos>()) videos->Answer = answer;
  }
  void ChangeServer() {
    constexpr auto moods = engine::Members<FickleServer::Mood>();
    // Matters only if hasServerElsewhere is set, since otherwise the game is never told to use
    // this server.
    server.Become(moods[static_cast<size_t>(random.Next(static_cast<int>(moods.size())))].value);
    if (random.Next(10) == 0) server.TakeOtherFiles();
  }
  void Wait() { Frames(60 * random.Next(20)); }

  // Starting the program

  void Start() {
    // The old game must be gone first: the assignment below would build the new one before
    // destroying the old, and both would use the same data folder.
    game.reset();
    ++starts;
    game =
        std::make_unique<PlayedGame>(Options{.offscreen = true, .seed = random.Next(), .data = folder.path / "data"});
    if (hasServerElsewhere) {
      game->UseServer(server);
      game->StartAgain();
    }
    game->TakeLessons(takesLessons);
    // The pupil belongs to one game, so it is made anew with each.
    pupil.emplace(*game);
    game->OnFrame = [this] { ++frames; };
  }

  void Restart() {
    // The game is closed before its save is damaged, so that it can't write over the damage.
    game.reset();
    damage.clear();
    if (random.Next(2) == 0) DamageSave();
    Start();
    Frames(60 * 20);
    // LookAtLevel only ever raises the level, so it starts from 0 here to show what the loaded
    // account really has. With 25 before and 10 now, progress was lost, which only some kinds of
    // damage excuse.
    const int before = std::exchange(level, 0);
    LookAtLevel();
    const bool mayBeLost = damage == "cut off" || damage.starts_with("exp ");
    if (level < before && !mayBeLost) Blame("the hero is lost");
    ExpectWayOut();
    if (damage == "cut off") ExpectCopy();
  }

  // The copy is made when the next account is saved.
  void ExpectCopy() {
    Frames(60 * 4);
    if (!engine::Files(folder.path / "data").Exists("Save.backup-1")) Blame("no copy was kept");
  }

  void DamageSave() {
    engine::Settings settings(folder.path / "data");
    std::string save = settings.Get(savedAccount);
    // Without a save there is nothing to damage, and the damage stays empty in the reports.
    if (save.empty()) return;
    damage = Damage(save, random);
    settings.Set(savedAccount, save);
  }

  // Checks

  std::string Place() const {
    // Blame also calls this for log messages, which can arrive while there is no state machine
    // yet.
    if (!app::App::HasFSM()) return "start";
    std::string place = app::App::FSM().StateName();
    if (const ui::Window* top = PlayedGame::TopWindow()) place += "/" + top->Owner().Name();
    return place;
  }

  void Blame(std::string fault) {
    std::erase_if(fault, [](char letter) { return letter >= '0' && letter <= '9'; });  // so that numbers don't matter
    // An existing entry stays as it is, so a repeated fault is told once. With the digits gone,
    // "reads -5" and "reads -12" are the same fault.
    faults.emplace(std::move(fault),
                   fmt::format("{} {}, {:.0f} s after start {}, damage: {}", Place(),
                               IsTaught() ? NewPlayer::Now().name : "", engine::Time::RealNow(), starts, damage));
  }

  void LookAtPurse(const model::Player& account) {
    if (account.Hard < 0) Blame("crystals are below zero");
    for (const auto& hero : account.Characters()) {
      if (hero->Soft < 0 || hero->SkillPoints < 0) Blame("gold or points are below zero");
      // An empty stack should have left the bag, so a quantity of 0 is a fault here, unlike 0
      // gold. The cast throws if a cell of these bags holds something that can't be stacked.
      for (const model::InventoryInfo* bag : {&hero->Resources, &hero->Consumables})
        for (const auto& cell : bag->Cells())
          if (dynamic_cast<const model::Stackable&>(*cell->Held()).Quantity() <= 0) Blame("a stack is empty");
    }
  }

  void LookAtLevel() {
    auto* data = app::App::Services().Find<model::Data>();
    if (!data) return;
    for (const auto& hero : data->Player().Characters()) level = std::max(level, hero->Level());
  }

  void Look() {
    windows.insert(Place());
    LookAtLevel();
    if (auto* data = app::App::Services().Find<model::Data>()) LookAtPurse(data->Player());
    for (const engine::Label* label : engine::World::Current().All<engine::Label>())
      if (label->Owner().Active() && IsNonsense(label->Text()))
        Blame(fmt::format("{} reads \"{}\"", label->Owner().Path(), label->Text()));
  }

  bool IsTaught() const {
    return takesLessons && app::App::HasGame() && NewPlayer::Now().kind != tutorial::Kind::Waits;
  }

  void ExpectWayOut() {
    constexpr int patience = 150;  // seconds, including loading
    // Store, videos and server are made to work first, so that a refusal or a lost reply can't be
    // the reason for being stuck.
    SetAnswers(services::Answer::Yes);
    server.Become(FickleServer::Mood::Well);
    for (int tries = 0; tries < patience; ++tries) {
      if (Place() == "GameState") return;
      const bool isChoosing = Place().starts_with("CharacterSelectionState");
      if (isChoosing) game->Type("Ada");
      // A pupil follows the tutorial. Otherwise the tries take turns: Enter, back, a random
      // button. The menu gets Enter each time, and hero selection gets a button instead of going
      // back, which might leave it.
      if (IsTaught())
        pupil->Act();
      else if (Place() == "MenuState/MenuView" || tries % 3 == 0)
        game->Press(Key::Enter);
      else if (tries % 3 == 1 && !isChoosing)
        GoBack();
      else
        TapButton();
      // Each try lasts a second of play, and if going back has quit the game, this starts it
      // again.
      Frames(60);
    }
    Blame("there is no way out of " + Place());
    // Goes on with an empty account, or each later round would get stuck in the same place. The
    // level is forgotten too, so that the next restart doesn't miss the deleted hero.
    game.reset();
    engine::Settings(folder.path / "data").DeleteAll();
    level = 0;
    Start();
  }

  // Declared before the server and the game, which keep their files in it, so it is destroyed
  // after them.
  const TempFolder folder;
  FickleServer server{folder.path / "server"};
  const bool hasServerElsewhere;
  bool takesLessons = false;
  engine::Random random;
  std::unique_ptr<PlayedGame> game;
  std::optional<NewPlayer> pupil;  // follows the tutorial
  int64_t frames = 0;
  int starts = 0, actions = 0;
  int level = 0;  // of the best hero
  std::string damage;
  std::set<std::string> windows;
  std::map<std::string, std::string> faults;  // and where each was first seen
  // Declared last, so that everything Blame uses exists before the first message can arrive.
  const engine::Connection log = engine::OnLog().Connect([this](const engine::LogEntry& entry) {
    const bool isTold = IsOfDamage(entry.text) || FickleServer::IsToldOf(entry.text);
    if (entry.kind != engine::LogKind::Log && !isTold) Blame(entry.text);
  });
};

}  // namespace

std::string PlayHavoc(int seed, double hours) {
  Vandal vandal(seed);
  vandal.Play(hours);
  if (vandal.HasFaults()) throw std::runtime_error(vandal.Report());
  return vandal.Report();
}

}  // namespace runs
