#pragma once
#include <optional>

#include "engine/core/DateTime.h"
#include "engine/core/Ref.h"
#include "game/online/Messages.h"
#include "game/online/NetworkClient.h"
#include "services/SignIn.h"

namespace config {
class StuffStorage;
}
namespace model {
class Data;
}

namespace account {

// The player's account on the game server. A session is open while they play. The save is sent when a session starts
// and ends, and a newer one comes back if another device has played since. Recreated at every start of the game.
class ProfileManager : public engine::Referable {
 public:
  ProfileManager(online::NetworkClient& client, model::Data& data, config::StuffStorage& stuff,
                 const engine::Clock& clock);

  std::optional<online::PlayerId> Player() const;  // nullopt before registration

  engine::Operation<online::RegistrationResponse> Register();
  engine::Operation<online::SessionStartResponse> StartSession();
  engine::Operation<online::SyncResponse> Sync();
  void EndSession();       // no-op without a session
  void ContinueSession();  // after a pause too short to start a new session
  bool UserLoggedIn() const { return userLoggedIn; }

  // Links a name that opens the account on the player's other devices. If the name already belongs to another account,
  // nothing is linked. The answer then describes that account, and the player may switch to it, which takes effect at
  // the next start of the game.
  engine::Operation<online::LinkProfileResponse> LinkProfile(const services::SignedName& name);
  engine::Operation<online::UnlinkProfileResponse> UnlinkProfile();
  bool IsOtherAccount(const online::LinkProfileResponse& linked) const;
  void LoginOtherProfile(const online::LinkProfileResponse& other);  // throws if it can't be saved
  static std::string LinkedName();                                   // empty if there is none
  engine::Event<> OnProfileLinkStatusChanged;

  // Another device has played since this game started: restart with the newer save.
  engine::Event<> OnPlayedOnOtherDevice;
  // A newer version of the game has played, whose save this one can't read.
  engine::Event<> OnOutdated;

 private:
  void LogIn(const std::string& key);
  void ApplyProfile(const online::PlayerProfile& profile);
  void SaveLinkedName(const online::PlayerProfile& profile);

  online::NetworkClient& client;
  model::Data& data;
  config::StuffStorage& stuff;
  const engine::Clock& clock;
  bool userLoggedIn = false;
  bool isSaveSent = false;  // the server has received everything up to the last pause
};

}  // namespace account
