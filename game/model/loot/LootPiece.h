#pragma once
#include <memory>
#include <string>
#include <vector>

#include "game/model/items/Item.h"

namespace model {

class Gear;
class Account;

// One piece of loot. It either drops in the dungeon and flies to the hero, or is granted directly.
struct LootPiece {
  enum class Kinds { Gear, Gold, Crystals, Scroll, Souls, Stack };

  Kinds kind{};
  int amount = 1;
  std::shared_ptr<Item> item;  // gear, or a stack of something else

  // What PickUp has done with gear. Cells and reports show it.
  enum class Fates { Kept, AutoSell, AutoRecycle, OverflowSell };  // the last one for lack of room
  Fates fate{};
  int soldFor = 0;  // gold

  // Template of the object that drops in the dungeon; empty for loot that is granted directly.
  std::string ResourcePath() const;
  std::shared_ptr<const config::ICellContent> View() const;  // for display in a cell

  // Adds it to the hero's items or money. Gear always finds room, even in a full bag. For rewards, prizes and presents.
  void GiveTo(Account& account, const online::Reason& reason);
  // For loot that the hero finds on the way, in a dungeon or while the game is closed. Players can choose to have found
  // gear sold or recycled automatically, and gear that doesn't fit into the bag is sold. Neither happens to gear that
  // is better than all that the hero has.
  void PickUp(Account& account, const online::Reason& reason);

  static LootPiece FromItem(std::shared_ptr<model::Item> item);  // gear, or anything that stacks
};
using Loot = std::vector<LootPiece>;

// Gear that was sold or recycled automatically, for display in a cell.
struct DiscardedItem : config::ICellContent {
  DiscardedItem(std::shared_ptr<model::Item> item, int gold) : item(std::move(item)), gold(gold) {}
  config::RarityEnum Rarity() const override { return item->Rarity(); }

  std::shared_ptr<Item> item;
  int gold;  // 0 if it was recycled
};

// Loot as shown on screens, before and after it is won.
using ShownLoot = std::vector<std::shared_ptr<const config::ICellContent>>;
ShownLoot ViewOf(const Loot& loot);

// Calls GiveTo for all of it.
void Grant(Loot& loot, Account& account, const online::Reason& reason);

LootPiece GoldLoot(int amount);     // gold
LootPiece CrystalLoot(int amount);  // crystals
LootPiece ScrollLoot(int amount);   // for the boss portal
LootPiece GearLoot(std::shared_ptr<Gear> gear);

}  // namespace model
