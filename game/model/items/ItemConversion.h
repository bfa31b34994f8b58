#pragma once
#include <memory>
#include <vector>

#include "game/model/save/Save.h"

// Converts items to and from their records in the save. To write a single item, call its `Write`. For gear, only the
// id, the rarity and the weights of the attributes are saved; its stats come from the tables. Items that no longer
// exist in the tables are skipped and reported to the context.
namespace model {

struct Context;
class Equipment;
class Bag;
class Item;

std::shared_ptr<Item> Read(const save::Item& saved, Context& context);

std::vector<save::Item> Write(const Bag& bag);
void Read(const std::vector<save::Item>& saved, Bag& bag, Context& context);

std::vector<save::Slot> Write(const Equipment& equipment);
void Read(const std::vector<save::Slot>& saved, Equipment& equipment, Context& context);

}  // namespace model
