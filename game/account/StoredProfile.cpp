/*
 * Keeps two kinds of records in the settings as JSON text: the last profile, and an encrypted
 * player ID for each server address. An empty text means that nothing has been stored yet.
 */
#include "game/account/StoredProfile.h"

#include "engine/data/Json.h"
#include "game/foundation/Preference.h"
#include "services/GameServer.h"

namespace account {

static const foundation::Preference<std::string> storedProfile{"player_server_data"};

online::PlayerProfile StoredProfile() {
  const std::string stored = storedProfile.Get();
  return stored.empty() ? online::PlayerProfile() : engine::FromJson<online::PlayerProfile>(stored);
}

void StoreProfile(online::PlayerProfile profile) {
  // The profile was passed by value, so this clears only a copy. SaveSync::BeginSession still
  // reads the save from its own profile afterwards.
  profile.playerSave.clear();
  storedProfile.Set(engine::ToJson(profile));
}

static foundation::Preference<std::string> PlayerIdAt(const services::GameServer& server) {
  return {"player_id" + server.Address(), {}, foundation::Storage::Encrypted};
}

std::optional<online::PlayerId> StoredPlayerId(const services::GameServer& server) {
  const std::string stored = PlayerIdAt(server).Get();
  return stored.empty() ? std::nullopt : std::optional(engine::FromJson<online::PlayerId>(stored));
}

void StorePlayerId(const services::GameServer& server, const online::PlayerId& id) {
  PlayerIdAt(server).Set(engine::ToJson(id));
}

}  // namespace account
