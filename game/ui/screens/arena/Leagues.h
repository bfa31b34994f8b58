#pragma once
#include <string>

#include "engine/ui/Icon.h"
#include "game/online/ArenaRecords.h"

// How the leagues of the arena are called and shown. The server may speak of some that this game doesn't know.
namespace ui {

std::string NameOf(const online::LeagueDto& league);  // "Silver Lantern II"
void ShowBadge(engine::Icon& badge, const online::LeagueDto& league);
std::string StarsIn(const online::LeagueDto& league,
                    int rating);  // a row of stars, or their number where it has no end

}  // namespace ui
