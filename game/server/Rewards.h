#pragma once
#include <string>

#include "game/server/Authentication.h"
#include "game/server/RequestContext.h"

// Rewards that the server pays: gifts from its owner, and prizes of past arena seasons.
//
// A reward counts as received once the player's save contains it. Until then, the player can get it again, because the
// response that granted it may have been lost.
namespace server {

// Each of these handles one kind of request, and returns the response as JSON.
std::string GetRewards(const RequestContext& context);
std::string ConsumeReward(const RequestContext& context);

// Call this when an account has a new save. It finds out which rewards the player has received.
void MarkReceivedRewards(const RequestContext& context, DeviceSession& session);

// Call this when the player loses a save, because they continue with one from another device. They can then get those
// rewards again that only the lost save contains.
void ReopenRewards(Account& account, const Progress& lost, const Progress& next);

}  // namespace server
