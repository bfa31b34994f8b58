#pragma once
#include <cstdint>

namespace model {

class Hero;

// Measures how much experience a hero has won while the player was away, because heroes also fight on their own. If
// somebody plays on two computers, the game server keeps the save that was played for longer. It estimates that from
// the experience of the heroes, but doesn't count this part.
//
// While nobody touches the mouse or the keyboard, the game can't know whether the player is watching. So what the hero
// wins then is undecided:
// - If there is input, the player was watching, and has played this experience.
// - If there is none for so long that the game pauses, the player was away.
class AwayExperience {
 public:
  explicit AwayExperience(const Hero& hero) : hero(hero) {}

  void Load(int64_t total);      // call this once the hero's experience has been loaded
  void Decide(bool wasAway);     // call this for each input, and when the game pauses
  void Add(int64_t experience);  // the hero has just won this, and the player certainly hasn't seen it
  int64_t Total() const;         // for the save; includes what is undecided, because there may be no other input

 private:
  // The hero's experience that is decided. The rest is undecided.
  int64_t played = 0, away = 0;
  const Hero& hero;
};

}  // namespace model
