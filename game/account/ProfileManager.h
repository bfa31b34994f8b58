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

// The player's account on the game server. A session is open while he plays; his save goes there when it begins and
// when it ends, and comes back if he has played at another device since. It is made anew with each start of the game.
class ProfileManager : public engine::Referable {
 public:
  ProfileManager(online::NetworkClient& client, model::Data& data, config::StuffStorage& stuff,
                 const engine::Clock& clock);

  std::optional<online::PlayerId> Player() const;  // none before he has registered

  engine::Operation<online::RegistrationResponse> Register();
  engine::Operation<online::SessionStartResponse> StartSession();
  engine::Operation<online::SyncResponse> Sync();
  void EndSession();       // nothing without one
  void ContinueSession();  // after a pause that was too short to begin another
  bool UserLoggedIn() const { return userLoggedIn; }

  // A name that opens the account at his other devices, too. One that opens another account links nothing: the answer
  // tells of that one, and he may go on with it from the next start of the game.
  engine::Operation<online::LinkProfileResponse> LinkProfile(const services::SignedName& name);
  engine::Operation<online::UnlinkProfileResponse> UnlinkProfile();
  bool IsOther(const online::LinkProfileResponse& linked) const;
  void LoginOtherProfile(const online::LinkProfileResponse& other);  // an error if it cannot be kept
  static std::string LinkedName();                                   // empty: none
  engine::Event<> OnProfileLinkStatusChanged;

  engine::Event<> OnPlayedElsewhere;  // while this game is open: it has to start anew with the newer save
  engine::Event<> OnOutdated;         // a newer game has played, whose save this one cannot read

 private:
  void LogIn(const std::string& key);
  void Take(const online::PlayerProfile& profile);
  void KeepLinkedName(const online::PlayerProfile& profile);

  online::NetworkClient& client;
  model::Data& data;
  config::StuffStorage& stuff;
  const engine::Clock& clock;
  bool userLoggedIn = false;
};

}  // namespace account
