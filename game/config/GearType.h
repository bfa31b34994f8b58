#pragma once

namespace config {

// Saves contain the numbers of these two, so only add new members at the end.
enum class GearTypeEnum { Helmet, BodyArmor, Armguard, Pants, Weapon, Offhand, Amulet, Ring };
enum class FrameEnum { Armor, Clothes, Weapon, Jewel };  // the kind of frame an item is crafted on

enum class SubTierEnum { A, B, C, D, E, F };

// Hit sounds depend on the type of weapon (AttackSfxEnum), its material and the material it hits (both DamageSfxEnum).
enum class AttackSfxEnum { NotAssigned, DwarfAxe, DwarfMace, DwarfSword, DrowBow };
enum class DamageSfxEnum { NoSfx, Iron, Leather, Rock, Bones, Gore, Arrow };

}  // namespace config
