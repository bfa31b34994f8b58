#pragma once
#include <optional>

#include "engine/core/DateTime.h"
#include "engine/core/Ref.h"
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
// 1. When the player comes to this device, call StartSession. It sends the save that is here. If they have played on
//    another device since, the server sends back the newer save, and the game continues with that one.
// 2. When the player leaves, call PauseSession. It sends the save again.
// 3. If they return within a few minutes, call ContinueSession. It asks for a newer save. If they return later, call
//    StartSession again.
//
// This object is recreated at every start of the game.
class SaveSync : public engine::Referable {
 public:
  SaveSync(online::NetworkClient& client, model::SavedGame& savedGame, config::TablesFile& tables,
           const engine::Clock& clock);

  std::optional<online::PlayerId> Player() const;  // nullopt before registration

  engine::Operation<online::RegistrationResponse> Register();  // creates an account and starts its first session
  engine::Operation<online::SessionStartResponse> StartSession();
  void PauseSession();  // no-op if there is none, or if it's already paused
  void ContinueSession();
  bool IsSessionActive() const { return isSessionActive; }  // false while it's paused

  // During a session, asks for a newer save and for new data tables, and tells the server the current language.
  engine::Operation<online::SyncResponse> Sync();

  // The server has sent a save from another device while the player was already playing here. The game can only change
  // to another save while it starts.
  engine::Event<> onRestartNeeded;
  engine::Event<> onOutdated;  // there is a newer save, but only a newer version of the game can read it

 private:
  void BeginSession(const std::string& key, const online::PlayerProfile& profile);
  void ApplyProfile(const online::PlayerProfile& profile);
  bool ReplacesOurSave(const online::PlayerProfile& profile) const;

  online::NetworkClient& client;  // its key is empty until the first session begins
  model::SavedGame& savedGame;
  config::TablesFile& tables;
  const engine::Clock& clock;
  bool isSessionActive = false;
  // Brings our save to the server at the last pause of this session; nullopt before that
  std::optional<engine::Operation<online::NetworkResponse>> saveDelivery;
};

}  // namespace account
