#pragma once
#include "game/online/PlayerRecords.h"

namespace account {

// What the game server has last sent about the account, such as the player's country. Stored in the settings, so that
// it is also known at the next start. The save in the profile isn't stored here, but by model::Data.
online::PlayerProfile StoredProfile();  // empty before the server has sent one
void StoreProfile(online::PlayerProfile profile);

}  // namespace account
