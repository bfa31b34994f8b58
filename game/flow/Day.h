#pragma once
#include "engine/scene/Routine.h"

namespace flow {

// Renews everything that is daily: quests, tokens and the login streak, and if the player is in the hall, also the
// bosses of the portals.
void CheckForNewDay();

// Does this whenever a day begins or the quests expire, because a game may stay open for a week.
engine::Routine CheckForNewDays(engine::Component& host);

}  // namespace flow
