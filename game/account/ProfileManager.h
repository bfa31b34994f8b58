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

// The player's account on the game server. This object is recreated at every start of the game.
//
// Sessions keep the save the same on all devices of the player. When a session starts, this device sends its save. If
// another device has played since, the server sends back the newer one, which replaces it. When the session ends, this
// device sends its save again.
class ProfileManager : public engine::Referable {
 public:
  ProfileManager(online::NetworkClient& client, model::Data& data, config::StuffStorage& stuff,
                 const engine::Clock& clock);

  std::optional<online::PlayerId> Player() const;  // nullopt before registration

  // Sessions
  engine::Operation<online::RegistrationResponse> Register();  // creates the account and starts its first session
  engine::Operation<online::SessionStartResponse> StartSession();
  void EndSession();       // when the player leaves; no-op if no session is open
  void ContinueSession();  // reopens the session if the player soon returns; no-op if there was none
  bool IsSessionOpen() const { return isSessionOpen; }
  engine::Operation<online::SyncResponse> Sync();  // asks whether another device has played, and for new tables

  // Another device has played. After a restart, the game continues with the newer save.
  engine::Event<> OnRestartNeeded;
  engine::Event<> OnOutdated;  // another device has a newer version of the game, and this one can't read its save

  // A name opens the account on other devices. LinkProfile links one to it. If the name already belongs to another
  // account, IsOtherAccount is true for the answer, and nothing has been linked. The player can then choose to switch
  // to that account with LoginOtherProfile. This takes effect at the next start of the game.
  static std::string LinkedName();  // empty if there is none
  engine::Operation<online::LinkProfileResponse> LinkProfile(const services::SignedName& name);
  bool IsOtherAccount(const online::LinkProfileResponse& answer) const;
  void LoginOtherProfile(const online::LinkProfileResponse& answer);  // throws if it can't be saved
  engine::Operation<online::UnlinkProfileResponse> UnlinkProfile();
  engine::Event<> OnProfileLinkStatusChanged;

 private:
  void OpenSession(const std::string& key, const online::PlayerProfile& profile);
  void ApplyProfile(const online::PlayerProfile& profile);
  void SaveLinkedName(const online::PlayerProfile& profile);

  online::NetworkClient& client;
  model::Data& data;
  config::StuffStorage& stuff;
  const engine::Clock& clock;
  bool isSessionOpen = false;
  // Whether the server has received the last save that we sent, at the start or the end of a session. Example for
  // false: The player leaves, but the connection fails, so our save doesn't arrive. They play on another device and
  // return to this one. Now Sync receives the other device's save, although the server has never compared it with ours.
  bool hasLastSaveArrived = false;
};

}  // namespace account
