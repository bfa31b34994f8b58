#pragma once
#include <memory>
#include <string>
#include <vector>

#include "game/model/items/Item.h"

namespace model {

class Gear;
class Player;

// One thing won. It may lie in the dungeon until it has flown to the hero, or be his at once.
struct LootInfo {
  enum class Kinds { Gear, Soft, Hard, Scroll, Souls, Resource };

  Kinds Kind{};
  int Amount = 1;
  std::shared_ptr<model::Item> Item;  // gear, or a stack of resources
  int SoldFor = 0;                    // gold, if that is what the hero got for it

  // What lies in the dungeon for it; empty for what is given at once.
  std::string ResourcePath() const;
  std::shared_ptr<const config::ICellItemView> View() const;  // as a cell shows it
  // Into the hero's bags or purse. Gear is treated as the player wants it, and sold where it finds no room, unless it
  // is forced in.
  void Equip(Player& account, const online::Reason& reason, bool violently);

  static LootInfo FromItem(std::shared_ptr<model::Item> item);  // gear or resources
};
using Loot = std::vector<LootInfo>;

// Gear that went to the market as soon as it was won, as a cell shows it.
struct SoldItem : config::ICellItemView {
  SoldItem(std::shared_ptr<Item> thing, int gold) : Thing(std::move(thing)), Gold(gold) {}
  config::RarityEnum Rarity() const override { return Thing->Rarity(); }

  std::shared_ptr<Item> Thing;
  int Gold;
};

// What a screen promises before it is won, and shows afterwards.
using LootView = std::vector<std::shared_ptr<const config::ICellItemView>>;
LootView ViewOf(const Loot& loot);

// The hero has it at once, as far as his bag has room.
void Grant(Loot& loot, Player& account, const online::Reason& reason);

LootInfo SoftInfo(int amount);        // gold
LootInfo HardInfo(int amount);        // crystals
LootInfo ScrollLootInfo(int amount);  // towards the boss's portal
LootInfo GearLootInfo(std::shared_ptr<Gear> gear);

}  // namespace model
