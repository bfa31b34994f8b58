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
class PlayedProgress {
 public:
  using Heroes = std::vector<std::unique_ptr<Character>>;
  // Counts in the account's save record.
  PlayedProgress(save::PlayerSave& record, const Heroes& heroes, const online::Analytics& analytics);
  void CountActionsOf(Character& hero);  // call this for each new hero

  int64_t PlayedExperience() const;
  // Call this for experience that a hero has won without the player.
  void AddAwayExperience(int64_t experience);

  // Call this whenever the player uses the mouse or a key. Only then is it known whether they were there since the last
  // time. If they were away, everything that the heroes have won since then becomes away experience.
  void NoticeInput(bool wasAway);
  // The away experience to save. What the heroes have won since the last input is included, because the player may have
  // left. If they are still there, it is no longer included after their next input.
  int64_t AwayExperienceToSave() const;

 private:
  friend class ActionPause;
  void CountAction();

  save::PlayerSave& record;
  const Heroes& heroes;
  int64_t playedUntilLastInput = 0;  // the played experience at that time
  int pauses = 0;                    // number of ActionPauses that exist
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
