#pragma once
#include <string>

#include "game/server/Arena.h"
#include "game/server/Authentication.h"
#include "game/server/RequestContext.h"

// Requests about the arena. Arena has the rules.
namespace server {

Arena ArenaOf(const RequestContext& context, const DeviceSession& session, online::CharacterType hero);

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
