#pragma once
#include <memory>
#include <string>
#include <vector>

#include "game/world/rooms/RoomFile.h"

// Makes a room from rows of cells, north first: # is a wall, 0 to 9 a floor level. Gaps in the border are doors.
std::shared_ptr<world::RoomFile> RoomFromText(std::string name, const std::vector<std::string>& rows,
                                              world::RoomTypes type = world::RoomTypes::Common);

// The smallest set of common rooms that can make a dungeon: dead ends, straights, corners and T-junctions.
std::vector<std::shared_ptr<world::RoomFile>> TestRooms();
std::shared_ptr<world::RoomFile> MinimalTestRoom();
