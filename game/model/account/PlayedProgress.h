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
// - Played experience is what the heroes have won while the player was there. What they win while nobody plays is away
//   experience, and doesn't count.
// - An action is anything that the player gains, spends or changes.
//
// Heroes also win experience while nobody uses the mouse or a key. The player may be watching, or may have left. Only
// the next input tells. For example, the heroes win 50 experience between two inputs:
// - Until the second input, nobody knows. If the game is saved in the meantime, it counts as away experience.
// - If the second input comes soon, the player was there, and the 50 are played experience.
// - If it comes late, the player was away, and the 50 stay away experience.
class PlayedProgress {
 public:
  using Heroes = std::vector<std::unique_ptr<Character>>;
  // Counts in the account's save record.
  PlayedProgress(save::PlayerSave& record, const Heroes& heroes, const online::Analytics& analytics);
  void CountActionsOf(Character& hero);  // call this for each new hero

  int64_t PlayedExperience() const;
  int64_t AwayExperienceToSave() const;        // including everything since the last input
  void AddAwayExperience(int64_t experience);  // call this if the player certainly hasn't seen the hero win it
  void NoticeInput(bool wasAway);              // since the last input; call this for each one, and after loading a save

 private:
  friend class ActionPause;
  int64_t SinceLastInput() const;  // experience that the heroes have won
  void CountAction();

  save::PlayerSave& record;
  const Heroes& heroes;
  int64_t playedAtLastInput = 0;  // the played experience at that time
  int pauses = 0;                 // number of ActionPauses that exist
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
