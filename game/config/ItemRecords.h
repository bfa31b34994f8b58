#pragma once
#include <string>

#include "engine/core/Record.h"
#include "game/config/DamageType.h"
#include "game/config/GearType.h"
#include "game/config/Parameters.h"
#include "game/config/PlayerClass.h"
#include "game/config/Rarity.h"

namespace config {

// A gear model: who can wear it, and how it looks and sounds. Tier and Subtier name the look, for example 3a. Special
// models are only sold in sets.
struct EquipmentTiersMap {
  std::string Id;
  GearTypeEnum Type{};
  bool IsSpecial = false;
  int ItemLvl = 0, Tier = 0;
  SubTierEnum Subtier{};
  config::PlayerClass PlayerClass{};
  config::PlayerSex PlayerSex{};
  AttackSfxEnum AttackSfx{};
  DamageSfxEnum SendSfx{}, ReceiveSfx{};
  std::string NameKey, DropModel;
  MEMBERS(Id, Type, IsSpecial, ItemLvl, Tier, Subtier, PlayerClass, PlayerSex, AttackSfx, SendSfx, ReceiveSfx, NameKey,
          DropModel)
};

// Base stats of gear for one slot and item level, before the rarity multiplier.
struct EquipmentModsMap {
  int Level = 0;
  GearTypeEnum Gear{};
  ParameterEnum Type{};
  float Parameter = 0, Attribute = 0;
  MEMBERS(Level, Gear, Type, Parameter, Attribute)
};

// The base price of an item in gold, and what crafting it costs.
struct EquipmentPricesMap {
  int ItemLevel = 0;
  GearTypeEnum ItemType{};
  int Price = 0, CraftingPrice = 0;
  FrameEnum Frame{};
  int Clothes = 0, Leather = 0, Wood = 0, Metal = 0;
  MEMBERS(ItemLevel, ItemType, Price, CraftingPrice, Frame, Clothes, Leather, Wood, Metal)
};

// Drop weights of a rarity, for ordinary loot and for boss loot.
struct ItemRarityMap {
  RarityEnum Rarity{};
  float Chance = 0, BossChance = 0;
  MEMBERS(Rarity, Chance, BossChance)
};

struct CountOfAttributesMap {
  RarityEnum Rarity{};
  int Count = 0;
  MEMBERS(Rarity, Count)
};

struct ValuePerRarityMap {
  RarityEnum Rarity{};
  float Value = 0;
  MEMBERS(Rarity, Value)
};

struct ItemRaritiesPriceMultiplierMap {
  RarityEnum Rarity{};
  float Multiplier = 0;
  MEMBERS(Rarity, Multiplier)
};

// What an enchantment of a damage type improves on gear of this slot.
struct EnchantmentsMap {
  GearTypeEnum ItemType{};
  config::DamageType DamageType{};
  ParameterEnum Parameter{};
  AttributeEnum Attribute{};
  MEMBERS(ItemType, DamageType, Parameter, Attribute)
};

// Not used by the game.
struct EnchantmentPricesMap {
  int EnchantmentLevel = 0;
  GearTypeEnum ItemType{};
  int ScrapsToUnlock = 0, BasePrice = 0, MagicCrambs = 0, MagicEssence = 0, MagicCrystalls = 0;
  MEMBERS(EnchantmentLevel, ItemType, ScrapsToUnlock, BasePrice, MagicCrambs, MagicEssence, MagicCrystalls)
};

// The next three tables say how much an enchantment adds at an item level. There is one for each kind of parameter.
struct EnchantmentAdditiveMap {
  int Level = 0;
  float GoldQuantity = 0, MoreExperience = 0, GearQuantity = 0, EffectResistance = 0, Reflection = 0;
  float ArmorPenetration = 0, LifeLeach = 0, MagicResistancePenetration = 0, PhysicalResistancePenetration = 0;
  MEMBERS(Level, GoldQuantity, MoreExperience, GearQuantity, EffectResistance, Reflection, ArmorPenetration, LifeLeach,
          MagicResistancePenetration, PhysicalResistancePenetration)
};

struct EnchantmentCompositeMap {
  int Level = 0;
  float Armour = 0, Evasion = 0, CriticalStrikeChance = 0, MagicResistance = 0, PhysicalResistance = 0, Accuracy = 0,
        Resilience = 0, CooldownReduction = 0, AbilityPower = 0, Haste = 0;
  MEMBERS(Level, Armour, Evasion, CriticalStrikeChance, MagicResistance, PhysicalResistance, Accuracy, Resilience,
          CooldownReduction, AbilityPower, Haste)
};

struct EnchantmentNumericMap {
  int Level = 0;
  float Life = 0, LifeRegeneration = 0;
  MEMBERS(Level, Life, LifeRegeneration)
};

struct EnchenrmentAttributeMap {
  int Level = 0;
  float Attribute = 0;
  MEMBERS(Level, Attribute)
};

// The cost of sharpening a gear slot to this level, and the multiplier (Result) it then has.
struct SharpeningMap {
  int Level = 0;
  float Result = 0;
  int Gold = 0, Souls = 0, RequiredLevel = 0;
  MEMBERS(Level, Result, Gold, Souls, RequiredLevel)
};

// Making one resource of this rarity takes Result resources of the next lower rarity, plus the price.
struct ResourceTierUpgradeMap {
  RarityEnum Rarity{};
  int Resource = 0, Result = 0, Price = 0;
  MEMBERS(Rarity, Resource, Result, Price)
};

// Upgrading a gem that raises one attribute to this level, with JemNeeds gems of level 1. Each failed attempt raises
// the chance; after Count failures it is 100%.
struct GemsMap {
  int Level = 0;
  float Attribute = 0;
  int Cost = 0, JemNeeds = 0, Count = 0;
  float Chance = 0, AddChance = 0;
  MEMBERS(Level, Attribute, Cost, JemNeeds, Count, Chance, AddChance)
};

// A gem that raises two attributes is made from two of the level below.
struct DoubleGemsMap {
  int Level = 0;
  float Attribute0 = 0, Attribute1 = 0;
  int Cost = 0;
  MEMBERS(Level, Attribute0, Attribute1, Cost)
};

// The hero level at which each socket of a slot unlocks.
struct SocketUnlockLevelMap {
  GearTypeEnum GearType{};
  int Slot1 = 0, Slot2 = 0, Slot3 = 0, Slot4 = 0;
  MEMBERS(GearType, Slot1, Slot2, Slot3, Slot4)
};

struct SocketingPriceMap {
  int SocketNumber = 0, UnlockSoftPrice = 0;
  MEMBERS(SocketNumber, UnlockSoftPrice)
};

}  // namespace config
