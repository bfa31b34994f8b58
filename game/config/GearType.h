#pragma once

namespace config {

enum class GearTypeEnum { Helmet, BodyArmor, Armguard, Pants, Weapon, Offhand, Amulet, Ring };
enum class SubTierEnum { A, B, C, D, E, F };
enum class FrameEnum { Armor, Clothes, Weapon, Jewel };  // what gear is made on

// How a blow sounds: the weapon that strikes, what it is made of, and what it meets.
enum class AttackSfxEnum { NotAssigned, DwarfAxe, DwarfMace, DwarfSword, DrowBow };
enum class DamageSfxEnum { NoSfx, Iron, Leather, Rock, Bones, Gore, Arrow };

}  // namespace config
