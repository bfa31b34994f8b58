#pragma once
#include <optional>

#include "engine/core/Ref.h"
#include "game/online/GameClock.h"
#include "game/online/Messages.h"
#include "game/online/NetworkClient.h"

namespace config {
class TablesFile;
}
namespace model {
class SavedGame;
}

namespace account {

// Keeps the player's save on the game server, so that they can continue on another device.
//
// - Whenever the player comes to this device, call StartSession. It sends the save that is here. If they have played on
//   another device since, the server sends back the newer save, and the game continues with that one.
// - Whenever the player leaves, call EndSession. It sends the save again.
//
// This object is recreated at every start of the game.
class SaveSync : public engine::Referable {
 public:
  SaveSync(online::NetworkClient& client, model::SavedGame& savedGame, config::TablesFile& tables,
           online::GameClock& clock);

  std::optional<online::PlayerId> Player() const;  // nullopt before registration

  engine::Operation<online::RegistrationResponse> Register();  // creates an account and starts its first session
  engine::Operation<online::SessionStartResponse> StartSession();
  void EndSession();
  // Whether the first session has begun. From then on, the server accepts requests, even between two sessions.
  bool IsLoggedIn() const { return !client.key.empty(); }

  // Asks for new data tables, and tells the server the current language. Never changes the save: only at the start of a
  // session has the server compared it with ours.
  engine::Operation<online::SyncResponse> Sync();

  // The server has sent a save from another device while the player was already playing here. The game can only change
  // to another save while it starts.
  engine::Event<> onRestartNeeded;
  engine::Event<> onOutdated;  // there is a newer save, but only a newer version of the game can read it

 private:
  void BeginSession(const std::string& key, const online::PlayerProfile& profile);

  online::NetworkClient& client;  // its key is empty until the first session begins
  model::SavedGame& savedGame;
  config::TablesFile& tables;
  online::GameClock& clock;
};

}  // namespace account
