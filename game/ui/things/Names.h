#pragma once
#include <string>

namespace config {
struct DungeonLocation;
struct ICellItemView;
}  // namespace config
namespace model {
class Item;
}

// What things are called, wherever they are shown.
namespace ui {

std::string NameOf(const config::ICellItemView& thing);
std::string KindOf(const model::Item& thing);              // how rare it is, and what more one asks before buying
std::string NameOf(const config::DungeonLocation& place);  // with its number on the road
std::string LevelText(int level);                          // Level 12
std::string FloorText(int floor);                          // Floor 3, of the tower

}  // namespace ui
