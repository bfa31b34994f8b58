#pragma once
#include <optional>
#include <string>

#include "engine/core/Event.h"
#include "engine/core/Ref.h"
#include "game/online/Messages.h"
#include "game/online/NetworkClient.h"
#include "services/SignIn.h"

namespace model {
class SavedGame;
}

namespace account {

// A name that opens the player's account on all of their devices.
//
// Example: On their laptop, a player signs in as Helga. Link links this name to their account on the game server. Later
// they play on their PC, where the game has created another account, and sign in as Helga there, too. Now the server
// links nothing. It answers that the name already belongs to another account, and BelongsToOther is true. If the player
// wants to continue with that account on the PC, SwitchAccount replaces the one that is there.
class LinkedName : public engine::Referable {
 public:
  LinkedName(online::NetworkClient& client, model::SavedGame& savedGame) : client(client), savedGame(savedGame) {}

  static std::string Get();  // empty if the account has none
  engine::Event<> onChanged;

  engine::Operation<online::LinkProfileResponse> Link(const services::SignedName& name);
  engine::Operation<online::UnlinkProfileResponse> Unlink();

  bool BelongsToOther(const online::LinkProfileResponse& answer) const;
  // The game has to restart afterwards. Throws if the other account can't be saved; then nothing has changed.
  void SwitchAccount(const online::LinkProfileResponse& answer);

 private:
  void Store(const online::PlayerProfile& profile);  // which has the name

  online::NetworkClient& client;
  model::SavedGame& savedGame;
};

}  // namespace account
