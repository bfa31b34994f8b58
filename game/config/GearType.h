#pragma once

namespace config {

enum class GearTypeEnum { Helmet, BodyArmor, Armguard, Pants, Weapon, Offhand, Amulet, Ring };
enum class SubTierEnum { A, B, C, D, E, F };
enum class FrameEnum { Armor, Clothes, Weapon, Jewel };  // the kind of frame an item is crafted on

// Hit sounds depend on the type of weapon (AttackSfxEnum), its material and the material it hits (both DamageSfxEnum).
enum class AttackSfxEnum { NotAssigned, DwarfAxe, DwarfMace, DwarfSword, DrowBow };
enum class DamageSfxEnum { NoSfx, Iron, Leather, Rock, Bones, Gore, Arrow };

}  // namespace config
