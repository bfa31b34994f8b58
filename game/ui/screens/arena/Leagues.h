#pragma once
#include <string>

#include "engine/ui/Icon.h"
#include "game/online/ArenaRecords.h"

// Names and badges of the arena leagues. The server may send leagues that this version of the game doesn't know.
namespace ui {

std::string NameOf(const online::LeagueDto& league);  // "Silver Lantern II"
void ShowBadge(engine::Icon& badge, const online::LeagueDto& league);
int StarsOf(const online::LeagueDto& league);  // 0 if there are too many to show one by one

}  // namespace ui
