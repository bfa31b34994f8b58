#pragma once
#include <string>

#include "engine/ui/Icon.h"
#include "game/online/ArenaRecords.h"

// How the leagues of the arena are called and shown. The server may speak of some that this game doesn't know.
namespace ui {

std::string NameOf(const online::LeagueDto& league);  // "Silver Lantern II"
void ShowBadge(engine::Icon& badge, const online::LeagueDto& league);
int StarsOf(const online::LeagueDto& league);  // none where there is no end of them

}  // namespace ui
