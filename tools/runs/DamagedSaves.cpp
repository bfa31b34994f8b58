/*
 * Replaces the numbers in a saved account one at a time, and checks that the game still loads the
 * account and can be played. The constructor of DamagedSaveTest plays a game to get the save and
 * counts what the hero owns. Try then goes through all numbers and wrong values, and Open plays
 * with each case of the chosen part, where ExpectHero compares the hero with the one from the
 * constructor. CorruptSave makes one random change with the same helpers, without starting a game.
 */
#include "tools/runs/DamagedSaves.h"

#include <fmt/format.h>

#include <climits>
#include <map>

#include "engine/core/Log.h"
#include "engine/data/Settings.h"
#include "game/app/App.h"
#include "game/app/Session.h"
#include "game/combat/HeroStats.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/foundation/StateMachine.h"
#include "game/model/account/SavedGame.h"
#include "game/model/modes/InvasionPortals.h"
#include "tests/bots/GameDriver.h"
#include "tests/bots/Possessions.h"

namespace runs {

namespace {

// Small numbers can be valid values with another meaning, while the others are far out of range or
// at the limits of an int.
constexpr int wrongValues[] = {0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 1000, INT_MAX, -1, INT_MIN};

struct Number {
  size_t begin, length;
};

// The numbers in a save, by name.
std::map<std::string, std::vector<Number>> NumbersIn(const std::string& save) {
  std::map<std::string, std::vector<Number>> found;
  for (size_t colon = save.find("\":"); colon != std::string::npos; colon = save.find("\":", colon + 1)) {
    const size_t begin = colon + 2, end = save.find_first_not_of("-0123456789", begin);
    // Skips texts, objects and arrays, which don't begin with a digit or minus, and fractions such
    // as 1.5, where only the part before the point would be replaced.
    if (end == begin || save[end] == '.') continue;
    const size_t name = save.rfind('"', colon - 1) + 1;
    found[save.substr(name, colon - name)].push_back({begin, end - begin});
  }
  return found;
}

// Works on its own copy, so the positions in the caller's save stay right even if the new number
// is longer.
std::string ReplaceNumber(std::string save, Number number, int value) {
  return save.replace(number.begin, number.length, std::to_string(value));
}

class DamagedSaveTest {
 public:
  DamagedSaveTest() {
    GameDriver game({.offscreen = true, .data = data});
    game.LevelUpTo(level);
    game.Play(10);
    SlayPortalBoss();
    app::App::SavedGame().ForceSave();
    save = engine::Settings::Current().Get(accountKey);
    kindsOwned = PossessionsOf(app::App::SavedGame().Account()).size();
  }

  // Returns how many cases it tried.
  int Try(int part, int parts) {
    int cases = 0, tried = 0;
    for (const auto& [name, numbers] : NumbersIn(save)) {
      for (size_t i = 0; i < numbers.size(); ++i)
        for (const int value : wrongValues) {
          const std::string damaged = ReplaceNumber(save, numbers[i], value);
          if (damaged == save) continue;
          // Decided before the count goes up, so the first case is number 0. With 3 parts, part 1
          // gets the cases 1, 4, 7 and so on, and all parts together cover each case once.
          const bool isInPart = cases % parts == part;
          ++cases;
          if (!isInPart) continue;
          ++tried;
          Open(name, fmt::format("{} {} is {}", name, i, value), damaged);
        }
    }
    // Thrown only after the last case, so that one report names all the failures of this part.
    if (!faults.empty()) throw std::runtime_error(faults);
    return tried;
  }

 private:
  // Its reward waits in the save.
  static void SlayPortalBoss() {
    // The boss counts as defeated without being fought. This has to happen before the constructor
    // saves the game, or the save would have no such reward to damage.
    auto& portals = app::Session<model::InvasionPortals>();
    portals.OnBossDefeated(*portals.PrepareFight(0), app::Session<combat::HeroStats>().LootRecipient());
  }

  void Open(const std::string& name, const std::string& damage, const std::string& damaged) {
    engine::Settings(data).Set(accountKey, damaged);
    // Declared before the connection, whose callback refers to it, so that it is destroyed after
    // it.
    std::string report;
    const auto connection = engine::OnLog().Connect([&report](const engine::LogEntry& entry) {
      if (entry.kind != engine::LogKind::Log && !IsExpectedForDamagedSave(entry.text)) report += " " + entry.text;
    });
    try {
      GameDriver game({.offscreen = true, .data = data});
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
      report += fmt::format(" {}", error.what());
    }
    if (!report.empty()) faults += fmt::format("\n  {}:{}", damage, report);
  }

  // Only the thing that the wrong number belongs to may be gone. If it is a slot, that includes its gear and gems.
  void ExpectHero(const std::string& name) const {
    const model::Account& account = app::App::SavedGame().Account();
    if (account.Heroes().empty()) throw std::runtime_error("the hero is lost");
    const model::Hero& hero = *account.Heroes()[0];
    // A wrong "exp" may change the level, as the level depends on it.
    if (hero.Level() < level && name != "exp") throw std::runtime_error("the hero's level is lost");
    if (PossessionsOf(account).size() + 5 < kindsOwned) throw std::runtime_error("the hero's items are lost");
    if (hero.inventory.capacity <= 0) throw std::runtime_error("the hero's bag is lost");
  }

  static constexpr int level = 45;
  // Must stay above `data`, because members are initialised in the order of their declaration and
  // `data` needs the path.
  const TempFolder folder;
  const std::filesystem::path data = folder.path / "data";
  std::string save, faults;
  size_t kindsOwned = 0;  // how many different things the hero owns
};

}  // namespace

std::string CorruptSave(std::string& save, engine::Random& random) {
  const auto anyOf = [&random](const auto& items) {
    return std::next(std::begin(items), random.Next(static_cast<int>(std::size(items))));
  };
  if (random.Next(10) == 0) {
    save.resize(static_cast<size_t>(random.Next(static_cast<int>(save.size()))));
    return "cut off";
  }
  auto numbers = NumbersIn(save);
  numbers.erase("ver");  // the game leaves newer versions' saves alone
  // Picks a name first and then one of its numbers, so a name that occurs a hundred times is as
  // likely as one that occurs once. There must be a number besides "ver".
  const auto& [name, occurrences] = *anyOf(numbers);
  const int value = *anyOf(wrongValues);
  save = ReplaceNumber(save, *anyOf(occurrences), value);
  return fmt::format("{} is {}", name, value);
}

bool IsExpectedForDamagedSave(const std::string& logged) {
  return logged.starts_with("Can't read part of the save") || logged.starts_with("Negative experience") ||
         logged.find("local save") != std::string::npos ||
         logged.starts_with("The game continues without its server");  // it has another version of the save
}

std::string OpenDamagedSaves(int part, int parts) {
  // Try throws if a case has failed, so this text is returned only if all cases of the part went
  // well.
  return fmt::format("{} saves could be loaded", DamagedSaveTest().Try(part, parts));
}

}  // namespace runs
