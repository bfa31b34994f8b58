#pragma once
#include <memory>
#include <vector>

#include "game/model/save/Save.h"

// Things as the save has them. Of gear it keeps the id, the rarity and the shares of its attributes; what it is worth
// follows from the tables. What they no longer have is left out, and the context is told.
namespace model {

struct Context;
class EquipmentInfo;
class InventoryInfo;
class Item;

save::Item Write(const Item& item);
std::shared_ptr<Item> Read(const save::Item& saved, Context& context);

std::vector<save::Item> Write(const InventoryInfo& bag);
void Read(const std::vector<save::Item>& saved, InventoryInfo& bag, Context& context);

std::vector<save::Slot> Write(const EquipmentInfo& worn);
void Read(const std::vector<save::Slot>& saved, EquipmentInfo& worn, Context& context);

}  // namespace model
