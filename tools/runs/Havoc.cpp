#include "tools/runs/Havoc.h"

#include <fmt/format.h>

#include <regex>
#include <set>

#include "engine/core/Enumeration.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/data/Settings.h"
#include "engine/input/Application.h"
#include "engine/render/Screen.h"
#include "engine/ui/Label.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/foundation/StateMachine.h"
#include "game/model/account/Data.h"
#include "game/ui/framework/GuiManager.h"
#include "services/Store.h"
#include "services/Videos.h"
#include "tests/support/PlayedGame.h"
#include "tools/runs/Evening.h"

namespace runs {

namespace {

using engine::Key;

constexpr const char* saveKey = "local_player_save";

class Vandal {
 public:
  explicit Vandal(int seed) : random(seed) {
    Start();
    const int levels[] = {1, 10, 25, 45, 70};
    const int level = levels[random.Next(5)];
    if (level > 1) Reach(*game, level);
  }

  void Play(double hours) {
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
  struct Deed {
    int weight;
    void (Vandal::*act)();
  };

  void Act() {
    static constexpr Deed deeds[] = {
        {60, &Vandal::TapButton}, {10, &Vandal::TapAnywhere}, {8, &Vandal::TapTwice},   {8, &Vandal::DragAnywhere},
        {12, &Vandal::PressKey},  {5, &Vandal::GoBack},       {2, &Vandal::TypeAnything}, {2, &Vandal::Resize},
        {2, &Vandal::LookAway},   {2, &Vandal::MoveClock},    {1, &Vandal::ChangeServices}, {4, &Vandal::Wait}};
    int all = 0;
    for (const Deed& deed : deeds) all += deed.weight;
    int left = random.Next(all);
    for (const Deed& deed : deeds) {
      left -= deed.weight;
      if (left >= 0) continue;
      (this->*deed.act)();
      break;
    }
    ++actions;
    Frames(random.Next(30));
    Look();
  }

  void Frames(int count) {
    for (int i = 0; i < count && !game->IsOver(); ++i) game->Frame();
    if (!game->IsOver()) return;
    if (!engine::Application::Failure().empty()) Blame("the game gave up: " + engine::Application::Failure());
    Start();
  }

  // What he does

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
    for (const bool isDown : {true, false, true, false}) engine::Input::AddPress(isDown);
  }
  void DragAnywhere() { game->Drag(Anywhere(), Anywhere()); }
  void PressKey() {
    constexpr Key keys[] = {Key::Enter, Key::Space, Key::Tab,  Key::Digit1, Key::Digit2, Key::Digit3,
                            Key::Q,     Key::E,     Key::Left, Key::Right,  Key::Up,     Key::Backspace};
    game->Press(keys[random.Next(static_cast<int>(std::size(keys)))]);
  }
  void GoBack() { game->Press(Key::Escape); }
  void TypeAnything() {
    constexpr const char* texts[] = {"Ada", "<b>", "{0}", "Ёж", "  ", "%s%n\"\\", "A very long name that goes on and on"};
    game->Type(texts[random.Next(static_cast<int>(std::size(texts)))]);
  }
  void Resize() {
    constexpr engine::Vector2 sizes[] = {{1280, 720}, {960, 540}, {2560, 1080}, {1080, 1920}, {1920, 1080}};
    engine::Screen::Resize(sizes[random.Next(static_cast<int>(std::size(sizes)))]);
  }
  void LookAway() {
    engine::Application::Pause(true);
    if (random.Next(2) == 0) MoveClock();
    engine::Application::Pause(false);
  }
  void MoveClock() {
    constexpr double hour = 3600, day = 24 * hour, year = 365 * day;
    constexpr double steps[] = {hour, 9 * hour, day, 30 * day, 3 * year};
    const double sign = random.Next(2) == 0 ? 1 : -1;
    engine::Time::MoveCalendar(sign * steps[random.Next(static_cast<int>(std::size(steps)))]);
  }
  void ChangeServices() {
    const auto any = [this] { return static_cast<services::Answer>(random.Next(4)); };
    app::App::Service<services::LocalStore>().Answer = any();
    app::App::Service<services::LocalVideos>().Answer = any();
  }
  void Wait() { Frames(60 * random.Next(20)); }

  // The program and its save

  void Start() {
    game.reset();
    ++starts;
    game = std::make_unique<PlayedGame>(
        Options{.offscreen = true, .seed = random.Next(), .data = folder.path / "data"});
    game->OnFrame = [this] { ++frames; };
  }

  void Restart() {
    game.reset();
    if (random.Next(2) == 0) DamageSave();
    Start();
    Frames(60 * 20);
    ExpectWayOut();
  }

  // One number of it is another, or its end is missing.
  void DamageSave() {
    engine::Settings settings(folder.path / "data");
    std::string text = settings.Get(saveKey);
    if (text.empty()) return;
    if (random.Next(10) == 0) {
      text.resize(static_cast<size_t>(random.Next(static_cast<int>(text.size()))));
    } else {
      constexpr const char* numbers[] = {"-1", "0", "1", "7", "1000", "2147483647", "-2147483648"};
      const std::regex number(R"(:(-?\d+)(?=[,}\]]))");
      const std::vector<std::smatch> found{std::sregex_iterator(text.begin(), text.end(), number), {}};
      const std::smatch& chosen = found[static_cast<size_t>(random.Next(static_cast<int>(found.size())))];
      const auto place = static_cast<size_t>(chosen.position(1));
      const auto length = static_cast<size_t>(chosen.length(1));
      const char* other = numbers[random.Next(static_cast<int>(std::size(numbers)))];
      damage = fmt::format("{}[{}]{}", text.substr(place < 40 ? 0 : place - 40, 40), other, text.substr(place, 20));
      text.replace(place, length, other);
    }
    settings.Set(saveKey, text);
  }

  // What must hold

  std::string Place() const {
    if (!app::App::HasFSM()) return "start";
    std::string place = app::App::FSM().StateName();
    if (const ui::Window* top = Top()) place += "/" + top->Owner().Name();
    return place;
  }
  static const ui::Window* Top() {
    const auto guis = engine::World::Current().All<ui::GuiManager>();
    return guis.empty() ? nullptr : guis.front()->Top();
  }

  void Blame(std::string fault) {
    faults.emplace(std::regex_replace(fault, std::regex(R"(\d+)"), "N"),
                   fmt::format("{}, {:.0f} s after start {}, damage: {}", Place(), engine::Time::RealNow(), starts, damage));
  }

  void Look() {
    windows.insert(Place());
    if (!app::App::HasGame()) return;
    const model::Character& hero = app::App::Data().Hero();
    if (hero.Soft < 0 || app::App::Data().Player().Hard < 0 || hero.SkillPoints < 0) Blame("the purse is below zero");
    for (const model::InventoryInfo* bag : {&hero.Resources, &hero.Consumables})
      for (const auto& cell : bag->Cells())
        if (dynamic_cast<const model::Stackable&>(*cell->Held()).Quantity() <= 0) Blame("a stack holds nothing");
    for (const engine::Label* label : engine::World::Current().All<engine::Label>()) {
      static const std::regex wrong(R"((^|[^\w\-–])-\d|\bnan\b|\binf\b|\{\d\}|^[a-z]+_[a-z_]+$)");
      if (label->Owner().Active() && std::regex_search(label->Text(), wrong))
        Blame(fmt::format("{} reads \"{}\"", label->Owner().Path(), label->Text()));
    }
  }

  void ExpectWayOut() {
    constexpr int patience = 120;  // seconds, loading among them
    for (int tries = 0; tries < patience; ++tries) {
      const std::string state = app::App::HasFSM() ? app::App::FSM().StateName() : "";
      if (state == "GameState" && !Top()) return;
      game->Press(state == "MenuState" || tries % 3 == 2 ? Key::Enter : Key::Escape);
      if (state == "CharacterSelectionState") game->Type("Ada");
      Frames(60);
    }
    Blame("there is no way out of " + Place());
    game.reset();
    engine::Settings(folder.path / "data").DeleteAll();
    Start();
  }

  const TempFolder folder;
  engine::Random random;
  std::unique_ptr<PlayedGame> game;
  int64_t frames = 0;
  int starts = 0, actions = 0;
  std::string damage;
  std::set<std::string> windows;
  std::map<std::string, std::string> faults;  // and where they were seen first
  const engine::Connection log = engine::OnLog().Connect([this](const engine::LogEntry& entry) {
    if (entry.kind != engine::LogKind::Log) Blame(entry.text);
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
