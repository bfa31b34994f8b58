#pragma once
#include <cstdint>
#include <memory>
#include <vector>

#include "engine/core/Event.h"

namespace online {
class Analytics;
}

namespace model {

class Character;
class Player;
namespace save {
struct PlayerSave;
}

// Measures how far the player has come by playing.
//
// If somebody plays on two computers, the game server gets two different saves and has to keep one. It keeps the one
// with more played experience. If both have the same, it keeps the one with more actions.
//
// An action is anything that the player gains, spends or changes.
//
// Played experience is what the heroes have won while the player was there. But they also fight while nobody touches
// the mouse or the keyboard. Is the player watching, or have they left? Only the next input tells. Therefore, all
// experience of the heroes has three parts:
// - played experience
// - away experience, which they have won without the player
// - undecided experience, which they have won since the last input. The next input adds it to one of the other parts.
class PlayedProgress {
 public:
  using Heroes = std::vector<std::unique_ptr<Character>>;
  // Stores actions and away experience in the account's record.
  PlayedProgress(save::PlayerSave& record, const Heroes& heroes, const online::Analytics& analytics);

  void NoticeInput(bool wasAway);              // call this for each input; `wasAway`: the player had left before it
  void AddAwayExperience(int64_t experience);  // call this if the player certainly hasn't seen the heroes win it
  int64_t AwayExperienceToSave() const;        // includes undecided experience, because the player may never return

  void CountActionsOf(Character& hero);  // call this for each new hero

 private:
  friend class ActionPause;
  int64_t UndecidedExperience() const;
  void CountAction();

  save::PlayerSave& record;
  const Heroes& heroes;
  int64_t playedExperience = 0;
  int pauses = 0;  // number of ActionPauses that exist
  std::vector<engine::Connection> connections;
};

// While this exists, nothing counts as an action of the player. Use it for rewards that
// - arrive by themselves, such as loot,
// - or come from the server, which sends them again if it keeps the other save.
class ActionPause {
 public:
  explicit ActionPause(Player& account);
  ~ActionPause();

 private:
  PlayedProgress& progress;
};

}  // namespace model
