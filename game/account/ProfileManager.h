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

// The player's account on the game server.
//
// Sessions keep the save the same on all devices of the player. When a session starts, this device sends its save. If
// another device has played since, the server sends back the newer one, which replaces it. When the session ends, this
// device sends its save again. This object is recreated at every start of the game.
class ProfileManager : public engine::Referable {
 public:
  ProfileManager(online::NetworkClient& client, model::Data& data, config::StuffStorage& stuff,
                 const engine::Clock& clock);

  std::optional<online::PlayerId> Player() const;  // nullopt before registration

  engine::Operation<online::RegistrationResponse> Register();
  engine::Operation<online::SessionStartResponse> StartSession();
  engine::Operation<online::SyncResponse> Sync();     // checks whether another device has played or the tables are new
  void EndSession();                                  // sends the save; no-op if no session is open
  void ContinueSession();                             // reopens the session that has ended; no-op if there was none
  bool UserLoggedIn() const { return userLoggedIn; }  // whether a session is open

  // Links a name that opens the account on the player's other devices. If the name already belongs to another account,
  // nothing is linked. The answer then describes that account, and the player may switch to it, which takes effect at
  // the next start of the game.
  engine::Operation<online::LinkProfileResponse> LinkProfile(const services::SignedName& name);
  engine::Operation<online::UnlinkProfileResponse> UnlinkProfile();
  bool IsOtherAccount(const online::LinkProfileResponse& linked) const;
  void LoginOtherProfile(const online::LinkProfileResponse& other);  // throws if it can't be saved
  static std::string LinkedName();                                   // empty if there is none
  engine::Event<> OnProfileLinkStatusChanged;

  engine::Event<> OnPlayedOnOtherDevice;  // the game has to restart to continue with the newer save
  engine::Event<> OnOutdated;             // the newer save is from a newer version of the game, and can't be read

 private:
  void LogIn(const std::string& key);
  void ApplyProfile(const online::PlayerProfile& profile);
  void SaveLinkedName(const online::PlayerProfile& profile);

  online::NetworkClient& client;
  model::Data& data;
  config::StuffStorage& stuff;
  const engine::Clock& clock;
  bool userLoggedIn = false;
  // False from `EndSession` until the server has confirmed the save that it sends.
  bool isOurSaveOnServer = false;
};

}  // namespace account
