#pragma once
#include <cstdint>
#include <memory>
#include <vector>

namespace model {

class Character;

// Measures how much experience the heroes have won while the player was away.
//
// The save contains this because heroes also fight on their own. If somebody plays on two computers, the game server
// keeps the save with more experience, but doesn't count what was won without the player.
//
// While nobody touches the mouse or the keyboard, the game can't know whether the player is watching or has left. Until
// the next input, it assumes that they have left, because they may never return. Example:
//   The heroes have won 100 experience, all with the player.        Total() is 0.
//   They win another 50 without any input.                          Total() is 50.
//   - The next input comes soon, so the player was watching.        Total() is 0 again.
//   - Or the next input comes late, so the player really was away.  Total() stays 50.
class AwayExperience {
 public:
  using Heroes = std::vector<std::unique_ptr<Character>>;
  explicit AwayExperience(const Heroes& heroes) : heroes(heroes) {}

  void Load(int64_t total);             // call this once the heroes of a save have been loaded
  void NoticeInput(bool wasAway);       // call this for each input, and say whether the player was away before it
  void AddCertain(int64_t experience);  // the heroes have just won this, and the player certainly hasn't seen it
  int64_t Total() const;

 private:
  int64_t HeroesExperience() const;
  int64_t SinceLastInput() const;

  const Heroes& heroes;
  int64_t certain = 0;  // the part of Total() that the next input can't change
  int64_t settled = 0;  // the heroes' experience for which it is certain whether the player was away
};

}  // namespace model
