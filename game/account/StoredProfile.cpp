#include "game/account/StoredProfile.h"

#include "engine/data/Json.h"
#include "game/foundation/Preference.h"

namespace account {

static const foundation::Preference<std::string> storedProfile{"player_server_data"};

online::PlayerProfile StoredProfile() {
  const std::string stored = storedProfile.Get();
  return stored.empty() ? online::PlayerProfile() : engine::FromJson<online::PlayerProfile>(stored);
}

void StoreProfile(online::PlayerProfile profile) {
  profile.playerSave.clear();
  storedProfile.Set(engine::ToJson(profile));
}

}  // namespace account
