#pragma once
#include <optional>

#include "game/online/PlayerRecords.h"

namespace services {
class GameServer;
}

namespace account {

// What the game server has last sent about the account, such as the player's country. Stored in the settings, so that
// it is also known at the next start. The save in the profile isn't stored here, but by model::SavedGame.
online::PlayerProfile StoredProfile();  // empty before the server has sent one
void StoreProfile(online::PlayerProfile profile);

// The id and the secret that open the player's account. They are stored per server. So no server sees those of another
// one, and players who switch back to a server keep their account there.
std::optional<online::PlayerId> StoredPlayerId(const services::GameServer& server);  // nullopt before registration
void StorePlayerId(const services::GameServer& server, const online::PlayerId& id);

}  // namespace account
