#pragma once

// What is paid with, and what is sold and given.
namespace config {

enum class CurrencyEnum { Soft, Hard, Real };  // gold, crystals, money
enum class AdvertismentCurrency { Gold, Crystals, Refresh, Resurection };
enum class ShopItemMapType { Gold, Crystal };
enum class ProductFamily { Gear, Frame, Material, DoubleGem, SingleGem, Souls, Token };
enum class ProductClassEnum { SpecialEquipmentSet, Companion };
enum class TokenTypesEnum { Maze, Tower };
enum class AwardType { Gear, Souls, Crystals, Gold };

}  // namespace config
