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

// The player's account on the game server. A session is open while he plays, and takes his save along. It is made anew
// with each start of the game.
class ProfileManager : public engine::Referable {
 public:
  ProfileManager(online::NetworkClient& client, model::Data& data, config::StuffStorage& stuff,
                 const engine::Clock& clock);

  static std::optional<online::PlayerId> Player();  // none before he has registered

  engine::Operation<online::RegistrationResponse> Register();
  engine::Operation<online::SessionStartResponse> StartSession();
  engine::Operation<online::SyncResponse> Sync();
  void EndSession();  // nothing without one
  bool UserLoggedIn() const { return userLoggedIn; }

 private:
  void LogIn(const std::string& key);

  online::NetworkClient& client;
  model::Data& data;
  config::StuffStorage& stuff;
  const engine::Clock& clock;
  bool userLoggedIn = false;
};

}  // namespace account
