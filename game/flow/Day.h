#pragma once
#include "engine/scene/Routine.h"

namespace flow {

// Renews the quests, the tokens and the login streak, and if the player is in the hall, also the bosses of the portals.
// The wheel, the market and presents renew themselves.
void CheckForNewDay();

// Does this whenever a day begins or the quests expire, because a game may stay open for a week.
engine::Routine CheckForNewDays(engine::Component& host);

}  // namespace flow
