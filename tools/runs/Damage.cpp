/*
 * Plays a game to get a real save, then starts the game again on copies of that save that have one
 * wrong number each. NumbersIn finds the numbers, Forge makes a damaged copy, and Open plays with
 * it and collects what goes wrong. The original save stays unchanged through all cases, so the
 * places found in it stay valid. Damage uses the same helpers for a single random change to a
 * caller's save.
 */
#include "tools/runs/Damage.h"

#include <fmt/format.h>

#include <map>

#include "engine/core/Log.h"
#include "engine/data/Settings.h"
#include "game/app/App.h"
#include "game/foundation/StateMachine.h"
#include "game/model/account/Data.h"
#include "tests/support/PlayedGame.h"
#include "tests/support/Things.h"

namespace runs {

namespace {

constexpr const char* wrong[] = {"-1", "0", "1", "7", "1000", "2147483647", "-2147483648"};

struct Number {
  size_t place, length;
};

// The numbers in a save, by name.
std::map<std::string, std::vector<Number>> NumbersIn(const std::string& save) {
  // In {"exp":25}, the quote and colon are found at 5, the digits begin at 7 and end before 9, and
  // the name begins at 2. So "exp" gets place 7 with length 2. Only a value right after its name
  // is found, so numbers in arrays are left out.
  std::map<std::string, std::vector<Number>> found;
  for (size_t colon = save.find("\":"); colon != std::string::npos; colon = save.find("\":", colon + 1)) {
    const size_t begin = colon + 2, end = save.find_first_not_of("-0123456789", begin);
    if (end == begin || save[end] == '.') continue;
    const size_t name = save.rfind('"', colon - 1) + 1;
    found[save.substr(name, colon - name)].push_back({begin, end - begin});
  }
  return found;
}

std::string Forge(std::string save, Number number, const char* value) {
  return save.replace(number.place, number.length, value);
}

class Forger {
 public:
  Forger() {
    PlayedGame game({.offscreen = true, .data = data});
    game.Reach(level);
    game.Play(10);
    // The save is read from the settings below, so it has to be written there first.
    app::App::Data().ForceSave();
    save = engine::Settings::Current().Get(savedAccount);
    kinds = ThingsOf(app::App::Data().Player()).size();
  }

  // Returns how many cases it tried.
  int Try(int share, int shares) {
    constexpr size_t samples = 6;  // per name, because many items have the same ones
    int count = 0, tried = 0;
    for (const auto& [name, places] : NumbersIn(save)) {
      // The step leaves six places at most. For 20 places it is 20 / 6 + 1 = 4, which tries 0, 4,
      // 8, 12 and 16. Below six places it is 1, which tries them all.
      for (size_t i = 0; i < places.size(); i += places.size() / samples + 1)
        for (const char* value : wrong) {
          const std::string damaged = Forge(save, places[i], value);
          // A value that was there already isn't counted as a case. With 4 shares, share 1 tries
          // the cases 1, 5, 9 and so on. `shares` must not be zero.
          if (damaged == save || count++ % shares != share) continue;
          ++tried;
          Open(name, fmt::format("{} {} is {}", name, i, value), damaged);
        }
    }
    if (!faults.empty()) throw std::runtime_error(faults);
    return tried;
  }

 private:
  void Open(const std::string& name, const std::string& damage, const std::string& damaged) {
    engine::Settings(data).Set(savedAccount, damaged);
    std::string told;
    // Connected before the game starts, so that messages from loading the save count too.
    const auto listening = engine::OnLog().Connect([&told](const engine::LogEntry& entry) {
      if (entry.kind != engine::LogKind::Log && !IsOfDamage(entry.text)) told += " " + entry.text;
    });
    try {
      PlayedGame game({.offscreen = true, .data = data});
      game.PlayUntil("hall", 30, [] {
        const std::string state = app::App::HasFSM() ? app::App::FSM().StateName() : "";
        return state == "MenuState" || state == "CharacterSelectionState" || state == "ConnectionLostState";
      });
      if (name == "ver" && game.State() == "ConnectionLostState") return;  // as if saved by a newer game
      ExpectHero(name);
      game.Play(2);
      game.EnterLocation();
      game.Play(5);
    } catch (const std::exception& error) {
      told += fmt::format(" {}", error.what());
    }
    if (!told.empty()) faults += fmt::format("\n  {}:{}", damage, told);
  }

  // Only what the wrong number belongs to may be gone. If it is a slot, that includes its gear and gems.
  void ExpectHero(const std::string& name) const {
    const model::Player& account = app::App::Data().Player();
    if (account.Characters().empty()) throw std::runtime_error("the hero is lost");
    const model::Character& hero = *account.Characters()[0];
    if (hero.Level() < level && name != "exp") throw std::runtime_error("the hero's level is lost");
    // Up to five may be missing: of 40, 35 are enough and 34 are not. The 5 is added here because
    // `kinds` is unsigned, and subtracting from a smaller number would wrap around.
    if (ThingsOf(account).size() + 5 < kinds) throw std::runtime_error("the hero's items are lost");
    if (hero.Inventory.Capacity <= 0) throw std::runtime_error("the hero's bag is lost");
  }

  static constexpr int level = 45;
  const TempFolder folder;
  const std::filesystem::path data = folder.path / "data";
  std::string save, faults;
  size_t kinds = 0;  // of things that the hero owns
};

}  // namespace

std::string Damage(std::string& save, engine::Random& random) {
  const auto any = [&random](const auto& things) {
    return std::next(std::begin(things), random.Next(static_cast<int>(std::size(things))));
  };
  if (random.Next(10) == 0) {
    save.resize(static_cast<size_t>(random.Next(static_cast<int>(save.size()))));
    return "cut off";
  }
  auto numbers = NumbersIn(save);
  numbers.erase("ver");  // the game leaves newer versions' saves alone
  const auto& [name, places] = *any(numbers);
  const char* value = *any(wrong);
  save = Forge(save, *any(places), value);
  return fmt::format("{} is {}", name, value);
}

// Open takes other messages for faults unless they are of the kind Log, so a text that changes in
// the game has to change here too.
bool IsOfDamage(const std::string& logged) {
  return logged.starts_with("The save has") || logged.starts_with("Negative experience") ||
         logged.find("local save") != std::string::npos ||
         logged.starts_with("The game continues without its server");  // it has another version of the save
}

std::string OpenDamagedSaves(int share, int shares) {
  return fmt::format("{} saves could be loaded", Forger().Try(share, shares));
}

}  // namespace runs
