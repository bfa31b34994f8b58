#pragma once
#include <optional>

#include "engine/core/DateTime.h"
#include "engine/core/Ref.h"
#include "game/online/Messages.h"
#include "game/online/NetworkClient.h"

namespace config {
class StuffStorage;
}
namespace model {
class Data;
}

namespace account {

// Keeps the player's save on the game server, so that they can continue on another device.
//
// 1. When the player comes to this device, StartSession sends the save that is here. If they have played on another
//    device since, the server sends back the newer save, and the game continues with that one.
// 2. When the player leaves, EndSession sends the save again.
// 3. If they return within a few minutes, ContinueSession asks for a newer save. Otherwise, it begins again with 1.
//
// This object is recreated at every start of the game.
class ProfileManager : public engine::Referable {
 public:
  ProfileManager(online::NetworkClient& client, model::Data& data, config::StuffStorage& stuff,
                 const engine::Clock& clock);

  std::optional<online::PlayerId> Player() const;  // nullopt before registration

  engine::Operation<online::RegistrationResponse> Register();  // creates an account and begins its first session
  engine::Operation<online::SessionStartResponse> StartSession();
  void EndSession();  // no-op if no session is open
  void ContinueSession();
  bool IsSessionOpen() const { return isSessionOpen; }

  // During a session
  void SendSave();
  engine::Operation<online::SyncResponse> Sync();  // asks for a newer save and for new data tables

  engine::Event<> OnRestartNeeded;  // to continue with a newer save, because it has arrived after the game had started
  engine::Event<> OnOutdated;       // there is a newer save, but only a newer version of the game can read it

 private:
  void OpenSession(const std::string& key, const online::PlayerProfile& profile);
  void ApplyProfile(const online::PlayerProfile& profile);

  online::NetworkClient& client;
  model::Data& data;
  config::StuffStorage& stuff;
  const engine::Clock& clock;
  bool isSessionOpen = false;
  // The last call of SendSave since the session was started, if any. Starting a session sends our save, too.
  std::optional<engine::Operation<online::NetworkResponse>> lastSave;
};

}  // namespace account
