#pragma once
#include <filesystem>
#include <string_view>

#include "services/GameServer.h"

namespace server {

// What the players' games may fetch: in the folder one for each version of the game, in that one for each bundle, and
// in it the files as they lie in the game's own content. "0.1.0/list.json" asks what there is,
// "0.1.0/crypt/built/rooms/…" for one of them.
services::Reply OfferContent(const std::filesystem::path& folder, std::string_view path);

}  // namespace server
