#pragma once
#include <string>

namespace config {
struct ICellContent;
struct Location;
}  // namespace config
namespace model {
class Item;
}

// Display names of items, locations and levels, used by all screens.
namespace ui {

std::string NameOf(const config::ICellContent& item);
std::string KindOf(const model::Item& item);           // rarity and slot of gear, level of a gem, otherwise the rarity
std::string NameOf(const config::Location& location);  // followed by its number
std::string LevelText(int level);                      // "Level 12"
std::string FloorText(int floor);                      // "Floor 3", in the tower

}  // namespace ui
