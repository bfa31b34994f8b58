#pragma once
#include <string>

#include "game/server/Arena.h"
#include "game/server/Authentication.h"
#include "game/server/RequestContext.h"

// Requests about the arena. Arena has the rules.
namespace server {

Arena ArenaOf(const RequestContext& context, const DeviceSession& session, online::CharacterType hero);

// The end of the ids of all season prizes. It identifies the server, because all servers have the same seasons.
std::string PrizeSuffix(const RequestContext& context);

// Each of these handles one kind of request, and returns the response as JSON.
std::string GetArena(const RequestContext& context);
std::string RefreshArena(const RequestContext& context);
std::string RefillTokens(const RequestContext& context);
std::string StartFight(const RequestContext& context);
std::string FinishFight(const RequestContext& context);
std::string GetSeason(const RequestContext& context);
std::string GetSeasonConfig(const RequestContext& context);
std::string GetSeasonRewards(const RequestContext& context);

}  // namespace server
