#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Ref.h"
#include "game/online/ArenaRecords.h"

namespace model {
class SavedGame;
namespace save {
struct ArenaReport;
}
}  // namespace model
namespace online {
class NetworkClient;
}

namespace arena {

// Brings the results of arena fights to the game server, even if it can't be reached right now:
// 1. Begin stores a report in the save, which says that the hero has lost. So the fight counts as lost if the player
//    kills the game. End corrects the result.
// 2. Send sends all stored reports. It's called again and again, but not during a fight.
// 3. When the server confirms a report, it's removed from the save.
// Each report has an id, and the server counts each id only once.
class FightReports : public engine::Referable {
 public:
  FightReports(online::NetworkClient& client, model::SavedGame& savedGame);

  void Begin(const std::string& opponentId);
  void End(online::ArenaFightResultEnum result);  // of the fight that has begun last
  void Send();  // the server must know all results before anything else changes the arena, so call this first
  engine::Event<const online::FinishFightResponse&> onConfirmed;  // raised once for each report

  // Adds the results that the server hasn't confirmed yet to what it has sent.
  void ApplyTo(std::vector<online::ArenaBotDto>& opponents) const;

 private:
  std::vector<model::save::ArenaReport>& Unconfirmed() const;
  bool IsFromHere(const model::save::ArenaReport& report) const;
  void Send(const model::save::ArenaReport& report);
  void Confirm(const std::string& id, const online::FinishFightResponse& response);

  online::NetworkClient& client;
  model::SavedGame& savedGame;
};

}  // namespace arena
