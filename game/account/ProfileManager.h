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

// The player's account on the game server. It has a save, so that the player can continue on any of their devices.
//
// Sessions keep this save up to date:
// - StartSession sends the save of this device. If another device has played more recently, the server sends back the
//   save of that one, and the game continues with it.
// - EndSession sends the save again when the player leaves.
// - If the player soon returns, ContinueSession opens the same session again. Sync then asks the server whether another
//   device has played during the pause.
//
// This object is recreated at every start of the game.
class ProfileManager : public engine::Referable {
 public:
  ProfileManager(online::NetworkClient& client, model::Data& data, config::StuffStorage& stuff,
                 const engine::Clock& clock);

  std::optional<online::PlayerId> Player() const;  // nullopt before registration

  engine::Operation<online::RegistrationResponse> Register();  // creates the account and opens a session
  engine::Operation<online::SessionStartResponse> StartSession();
  void EndSession();       // no-op if no session is open
  void ContinueSession();  // no-op if there was no session
  bool IsSessionOpen() const { return isSessionOpen; }
  engine::Operation<online::SyncResponse> Sync();  // also receives new tables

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
  engine::Event<> OnOutdated;             // that save is from a newer version of the game, and can't be read

 private:
  void OpenSession(const std::string& key, const online::PlayerProfile& profile);
  void ApplyProfile(const online::PlayerProfile& profile);
  void SaveLinkedName(const online::PlayerProfile& profile);

  online::NetworkClient& client;
  model::Data& data;
  config::StuffStorage& stuff;
  const engine::Clock& clock;
  bool isSessionOpen = false;
  bool isSaveReceived = false;  // whether the server has confirmed the last save that a session has sent
};

}  // namespace account
