#pragma once
#include <memory>
#include <string>
#include <vector>

#include "game/world/rooms/RoomFile.h"

// A room drawn as rows of cells, north on top: # is wall, 0 to 9 a floor level. Its doors are the gaps in the border.
std::shared_ptr<world::RoomFile> DrawnRoom(std::string name, const std::vector<std::string>& rows,
                                           world::RoomTypes type = world::RoomTypes::Common);

// The smallest set of common rooms from which a floor can grow: dead ends, straights, corners and tees.
std::vector<std::shared_ptr<world::RoomFile>> DrawnRooms();
std::shared_ptr<world::RoomFile> DrawnMinimalRoom();
