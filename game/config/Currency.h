#pragma once

// Currencies, goods and rewards. Souls are the soul shards that gear is sharpened with.
namespace config {

// Saves contain the numbers of these two, so only add new members at the end.
enum class CurrencyEnum { Soft, Hard, Real };  // gold, crystals, real money
enum class TokenTypesEnum { Maze, Tower };

enum class VideoReward { Gold, Crystals, Refresh, Resurection };  // what watching a video earns
enum class PackCurrency { Gold, Crystal };
enum class ProductFamily { Gear, Frame, Material, DoubleGem, SingleGem, Souls, Token };
enum class ProductClassEnum { SpecialEquipmentSet, Companion };
enum class AwardType { Gear, Souls, Crystals, Gold };

}  // namespace config
