#pragma once
#include <string>

#include "engine/core/Record.h"
#include "game/config/DamageType.h"
#include "game/config/GearType.h"
#include "game/config/Parameters.h"
#include "game/config/PlayerClass.h"
#include "game/config/Rarity.h"

namespace config {

// A gear model: who can wear it, and how it looks and sounds.
struct EquipmentTiersRow {
  std::string Id;
  GearTypeEnum Type{};
  bool IsSpecial = false;  // only sold in sets
  int ItemLvl = 0;
  int Tier = 0;  // together with Subtier, the name of the look, for example 3a
  SubTierEnum Subtier{};
  config::PlayerClass PlayerClass{};
  config::PlayerSex PlayerSex{};
  AttackSfxEnum AttackSfx{};              // what kind of weapon you hear
  DamageSfxEnum SendSfx{}, ReceiveSfx{};  // the material you hear when it hits, and when it is hit
  std::string NameKey, DropModel;
  MEMBERS(Id, Type, IsSpecial, ItemLvl, Tier, Subtier, PlayerClass, PlayerSex, AttackSfx, SendSfx, ReceiveSfx, NameKey,
          DropModel)
};

// Base stats of gear for one slot and item level, before the rarity multiplier.
struct EquipmentModsRow {
  int Level = 0;
  GearTypeEnum Gear{};
  ParameterEnum Type{};  // the parameter that all gear of this slot has
  float Parameter = 0;   // its value
  float Attribute = 0;   // points to share among the item's attributes
  MEMBERS(Level, Gear, Type, Parameter, Attribute)
};

// The base price of an item, and what crafting it costs: gold, a frame and materials.
struct EquipmentPricesRow {
  int ItemLevel = 0;
  GearTypeEnum ItemType{};
  int Price = 0, CraftingPrice = 0;  // in gold
  FrameEnum Frame{};
  int Clothes = 0, Leather = 0, Wood = 0, Metal = 0;  // how much of each material
  MEMBERS(ItemLevel, ItemType, Price, CraftingPrice, Frame, Clothes, Leather, Wood, Metal)
};

// Drop weights of a rarity, for ordinary loot and for boss loot.
struct ItemRarityRow {
  RarityEnum Rarity{};
  float Chance = 0, BossChance = 0;
  MEMBERS(Rarity, Chance, BossChance)
};

struct CountOfAttributesRow {
  RarityEnum Rarity{};
  int Count = 0;
  MEMBERS(Rarity, Count)
};

struct ValuePerRarityRow {
  RarityEnum Rarity{};
  float Value = 0;
  MEMBERS(Rarity, Value)
};

struct ItemRaritiesPriceMultiplierRow {
  RarityEnum Rarity{};
  float Multiplier = 0;
  MEMBERS(Rarity, Multiplier)
};

// What an enchantment of a damage type improves on gear of this slot.
struct EnchantmentsRow {
  GearTypeEnum ItemType{};
  config::DamageType DamageType{};
  ParameterEnum Parameter{};
  AttributeEnum Attribute{};
  MEMBERS(ItemType, DamageType, Parameter, Attribute)
};

// Not used by the game.
struct EnchantmentPricesRow {
  int EnchantmentLevel = 0;
  GearTypeEnum ItemType{};
  int ScrapsToUnlock = 0, BasePrice = 0, MagicCrambs = 0, MagicEssence = 0, MagicCrystalls = 0;
  MEMBERS(EnchantmentLevel, ItemType, ScrapsToUnlock, BasePrice, MagicCrambs, MagicEssence, MagicCrystalls)
};

// The next four tables say how much an enchantment adds at an item level: three for different kinds of parameters, and
// one for attributes.
struct EnchantmentAdditiveRow {
  int Level = 0;
  float GoldQuantity = 0, MoreExperience = 0, GearQuantity = 0, EffectResistance = 0, Reflection = 0;
  float ArmorPenetration = 0, LifeLeach = 0, MagicResistancePenetration = 0, PhysicalResistancePenetration = 0;
  MEMBERS(Level, GoldQuantity, MoreExperience, GearQuantity, EffectResistance, Reflection, ArmorPenetration, LifeLeach,
          MagicResistancePenetration, PhysicalResistancePenetration)
};

struct EnchantmentCompositeRow {
  int Level = 0;
  float Armour = 0, Evasion = 0, CriticalStrikeChance = 0, MagicResistance = 0, PhysicalResistance = 0, Accuracy = 0,
        Resilience = 0, CooldownReduction = 0, AbilityPower = 0, Haste = 0;
  MEMBERS(Level, Armour, Evasion, CriticalStrikeChance, MagicResistance, PhysicalResistance, Accuracy, Resilience,
          CooldownReduction, AbilityPower, Haste)
};

struct EnchantmentNumericRow {
  int Level = 0;
  float Life = 0, LifeRegeneration = 0;
  MEMBERS(Level, Life, LifeRegeneration)
};

struct EnchantmentAttributeRow {
  int Level = 0;
  float Attribute = 0;
  MEMBERS(Level, Attribute)
};

// Sharpening a gear slot to this level.
struct SharpeningRow {
  int Level = 0;
  float Result = 0;         // the factor for the parameter that all gear of this slot has
  int Gold = 0, Souls = 0;  // what it costs
  int RequiredLevel = 0;    // of the hero
  MEMBERS(Level, Result, Gold, Souls, RequiredLevel)
};

// Making one resource of this rarity from those of the next lower rarity.
struct ResourceTierUpgradeRow {
  RarityEnum Rarity{};
  int Resource = 0;  // not used by the game
  int Result = 0;    // despite its name, how many of the lower rarity it takes
  int Price = 0;     // in gold, in addition to these
  MEMBERS(Rarity, Resource, Result, Price)
};

// A gem that raises one attribute, and the upgrade of such a gem from the level below.
struct GemsRow {
  int Level = 0;
  float Attribute = 0;  // how much the gem adds
  int Cost = 0;         // of the upgrade, in gold
  int JemNeeds = 0;     // how many gems of level 1 it takes in addition
  int Count = 0;        // after this many failures in a row, the next attempt succeeds
  float Chance = 0;     // of the first attempt
  float AddChance = 0;  // how much each failure adds to the chance
  MEMBERS(Level, Attribute, Cost, JemNeeds, Count, Chance, AddChance)
};

// A gem that raises two attributes. It is made from two such gems of the level below.
struct DoubleGemsRow {
  int Level = 0;
  float Attribute0 = 0, Attribute1 = 0;
  int Cost = 0;  // in gold
  MEMBERS(Level, Attribute0, Attribute1, Cost)
};

// The hero level at which each socket of a slot unlocks.
struct SocketUnlockLevelRow {
  GearTypeEnum GearType{};
  int Slot1 = 0, Slot2 = 0, Slot3 = 0, Slot4 = 0;
  MEMBERS(GearType, Slot1, Slot2, Slot3, Slot4)
};

struct SocketingPriceRow {
  int SocketNumber = 0;     // from 1
  int UnlockSoftPrice = 0;  // in gold
  MEMBERS(SocketNumber, UnlockSoftPrice)
};

}  // namespace config
