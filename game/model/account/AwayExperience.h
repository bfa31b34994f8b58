#pragma once
#include <cstdint>
#include <memory>
#include <vector>

namespace model {

class Hero;

// Measures how much experience the heroes have won while the player was away, because heroes also fight on their own.
// If somebody plays on two computers, the game server keeps the save with more experience, but doesn't count this part.
//
// While nobody touches the mouse or the keyboard, the game can't know whether the player is watching. So what the
// heroes win then is undecided:
// - If there is input, the player was watching, and has played this experience.
// - If there is none for so long that the game pauses, the player was away.
class AwayExperience {
 public:
  using Heroes = std::vector<std::unique_ptr<Hero>>;
  explicit AwayExperience(const Heroes& heroes) : heroes(heroes) {}

  void Load(int64_t total);      // call this once the heroes of a save have been loaded
  void Decide(bool wasAway);     // call this for each input, and when the game pauses
  void Add(int64_t experience);  // the heroes have just won this, and the player certainly hasn't seen it
  int64_t Total() const;         // for the save; includes what is undecided, because there may be no other input

 private:
  int64_t HeroesExperience() const;

  // The heroes' experience that is decided. The rest is undecided.
  int64_t played = 0, away = 0;
  const Heroes& heroes;
};

}  // namespace model
