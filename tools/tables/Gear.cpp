#include <fmt/format.h>

#include <algorithm>

#include "tools/tables/Curves.h"
#include "tools/tables/Names.h"
#include "tools/tables/Rows.h"

namespace tables {

using config::GearTypeEnum;
using config::PlayerClass;

namespace {

std::vector<config::EquipmentPricesRow> Prices(const Lists& lists) {
  std::vector<config::EquipmentPricesRow> rows;
  for (int level = 1; level <= heroLevels; ++level) {
    for (const GearSlot& slot : lists.slots) {
      rows.push_back({
          .ItemLevel = level,
          .ItemType = slot.Slot,
          .Price = Rounded(lists.numbers.GearKills * lists.curves.KillExperience(level) * slot.Price),
          .CraftingPrice = Price(lists.numbers.CraftingMinutes * lists.curves.GoldPerMinute(level) * slot.Price),
          .Frame = slot.Frame,
          .Clothes = slot.Clothes,
          .Leather = slot.Leather,
          .Wood = slot.Wood,
          .Metal = slot.Metal,
      });
    }
  }
  return rows;
}

std::vector<config::EquipmentModsRow> Mods(const Lists& lists) {
  std::vector<config::EquipmentModsRow> rows;
  for (int level = 1; level <= heroLevels; ++level) {
    for (const GearSlot& slot : lists.slots) {
      rows.push_back({
          .Level = level,
          .Gear = slot.Slot,
          .Type = slot.Type,
          .Parameter = Decimals(slot.Parameter * lists.curves.GearPower(level), 2),
          .Attribute = static_cast<float>(std::max(2, Rounded(slot.Attribute * lists.curves.GearPower(level)))),
      });
    }
  }
  return rows;
}

struct Look {
  int tier;
  config::SubTierEnum subtier;

  std::string Name() const { return fmt::format("{}{}", tier, LowerName(subtier)); }
  bool operator==(const Look&) const = default;
};

constexpr Look hammer{2, config::SubTierEnum::B};  // the only weapon of the dwarf that isn't an axe
constexpr Look setLook{5, config::SubTierEnum::C};
constexpr int setLevel = 32;

// A new look every five levels, in the order 1A, 1B, 2A, 2B...
Look LookAt(int level) {
  const int step = (level - 1) / 5;
  return {step / 2 + 1, step % 2 == 0 ? config::SubTierEnum::A : config::SubTierEnum::B};
}

bool IsJewel(GearTypeEnum slot) {
  return slot == GearTypeEnum::Amulet || slot == GearTypeEnum::Ring;
}

// Everything about a model that doesn't depend on its level.
config::EquipmentTiersRow Model(GearTypeEnum slot, PlayerClass wearer) {
  const bool isAxe = slot == GearTypeEnum::Weapon && wearer == PlayerClass::Dwarf;
  const bool isBow = slot == GearTypeEnum::Weapon && wearer == PlayerClass::Drow;
  const bool isMail = slot == GearTypeEnum::BodyArmor && wearer == PlayerClass::Dwarf;
  using enum config::AttackSfxEnum;
  using enum config::DamageSfxEnum;
  return {
      .Type = slot,
      .PlayerClass = wearer,
      .PlayerSex = config::PlayerSex::Unisex,
      .AttackSfx = isAxe   ? DwarfAxe
                   : isBow ? DrowBow
                           : NotAssigned,
      .SendSfx = isAxe   ? Iron
                 : isBow ? Arrow
                         : NoSfx,
      .ReceiveSfx = isMail ? Iron : Leather,
      .DropModel = (IsJewel(slot) ? "any" : LowerName(wearer)) + "_" + LowerName(slot),
  };
}

std::string ModelId(const config::EquipmentTiersRow& model, Look look, const std::string& end) {
  return fmt::format("Unisex{}{}{}{}", engine::NameOf(model.PlayerClass), engine::NameOf(model.Type), look.Name(), end);
}

config::EquipmentTiersRow OrdinaryModel(GearTypeEnum slot, PlayerClass wearer, int level) {
  const Look look = LookAt(level);
  config::EquipmentTiersRow model = Model(slot, wearer);
  model.Id = ModelId(model, look, std::to_string(level));
  model.ItemLvl = level;
  model.Tier = look.tier;
  model.Subtier = look.subtier;
  if (model.AttackSfx == config::AttackSfxEnum::DwarfAxe && look == hammer)
    model.AttackSfx = config::AttackSfxEnum::DwarfMace;
  model.NameKey = fmt::format("gear_{}_{}_{}", LowerName(wearer), LowerName(slot), look.Name());
  return model;
}

config::EquipmentTiersRow SetModel(GearTypeEnum slot, PlayerClass wearer) {
  config::EquipmentTiersRow model = Model(slot, wearer);
  model.Id = ModelId(model, setLook, "_set");
  model.IsSpecial = true;
  model.ItemLvl = setLevel;
  model.Tier = setLook.tier;
  model.Subtier = setLook.subtier;
  model.NameKey = fmt::format("gear_{}_set", LowerName(wearer));
  return model;
}

// A saved item only contains its model's id, so there is one model per item level.
std::vector<config::EquipmentTiersRow> Models(const Lists& lists) {
  std::vector<config::EquipmentTiersRow> rows;
  for (int level = 1; level <= heroLevels; ++level) {
    for (const GearSlot& slot : lists.slots) {
      if (IsJewel(slot.Slot)) {
        rows.push_back(OrdinaryModel(slot.Slot, PlayerClass::Any, level));
      } else {
        for (PlayerClass hero : heroClasses) rows.push_back(OrdinaryModel(slot.Slot, hero, level));
      }
    }
  }
  for (PlayerClass hero : heroClasses) {
    for (const GearSlot& slot : lists.slots) rows.push_back(SetModel(slot.Slot, hero));
  }
  return rows;
}

std::vector<config::SpecialEquipmentSetsRow> Sets() {
  std::vector<config::SpecialEquipmentSetsRow> rows;
  for (PlayerClass hero : heroClasses) {
    const auto id = [hero](GearTypeEnum slot) { return SetModel(slot, hero).Id; };
    rows.push_back({
        .ID = "set_" + LowerName(hero),
        .Level = setLevel,
        .Rarity = config::RarityEnum::Legendary,
        .Helmet = id(GearTypeEnum::Helmet),
        .BodyArmor = id(GearTypeEnum::BodyArmor),
        .Armguard = id(GearTypeEnum::Armguard),
        .Pants = id(GearTypeEnum::Pants),
        .Weapon = id(GearTypeEnum::Weapon),
        .Offhand = id(GearTypeEnum::Offhand),
        .Amulet = id(GearTypeEnum::Amulet),
        .Ring = id(GearTypeEnum::Ring),
    });
  }
  return rows;
}

// In the first hour, a step for all eight slots together costs the gold earned in 1.3 levels. Later ones cost less.
std::vector<config::SharpeningRow> Sharpening(const Lists& lists) {
  const Numbers& numbers = lists.numbers;
  std::vector<config::SharpeningRow> rows;
  for (int step = 1; step <= numbers.SharpeningSteps; ++step) {
    const int heroLevel = levelsPerSharpening * step;
    rows.push_back({
        .Level = step,
        .Result = Decimals(Grown(numbers.SharpeningGain, 1 + step), 4),  // SharpeningGain^step
        .Gold = Price(numbers.SharpeningPrice * lists.curves.GoldForUpgrades(std::max(4, heroLevel))),
        .Souls = std::max(1, Rounded(numbers.SharpeningSouls * lists.curves.MinutesPerLevel(heroLevel))),
        .RequiredLevel = heroLevel,
    });
  }
  return rows;
}

// Gems become twice as strong with each level, so that every step makes a difference. Their price, including failures,
// also doubles, so improving a single gem is no better than improving all of them.
float GemAttribute(int level, const Numbers& numbers) {
  return numbers.GemAttribute * Grown(numbers.GemGrowth, level);
}

std::vector<config::GemsRow> Gems(const Numbers& numbers) {
  std::vector<config::GemsRow> rows{{.Level = 1, .Attribute = GemAttribute(1, numbers), .Chance = 1}};
  for (int level = 2; level <= numbers.GemLevels; ++level) {
    const float chance = numbers.GemChance - numbers.GemChanceLoss * static_cast<float>(level - 2);
    rows.push_back({
        .Level = level,
        .Attribute = GemAttribute(level, numbers),
        .Cost = Price(numbers.GemPrice * Grown(numbers.GemPriceGrowth, level - 1)),
        .Count = 2 + level / 2,
        .Chance = Decimals(std::max(numbers.GemLeastChance, chance), 2),
        .AddChance = numbers.GemAddChance,
    });
  }
  return rows;
}

std::vector<config::DoubleGemsRow> DoubleGems(const Lists& lists) {
  const Numbers& numbers = lists.numbers;
  std::vector<config::DoubleGemsRow> rows;
  for (int level = 1; level <= numbers.GemLevels; ++level) {
    const int heroLevel = std::min(heroLevels, 22 + 3 * level);  // the price follows the income at this level
    const auto attribute = static_cast<float>(
        Rounded(numbers.DoubleGemShare * numbers.GemAttribute * Grown(numbers.DoubleGemGrowth, level)));
    rows.push_back({
        .Level = level,
        .Attribute0 = attribute,
        .Attribute1 = attribute,
        .Cost = Price(lists.curves.GoldPerMinute(heroLevel)),
    });
  }
  return rows;
}

}  // namespace

void MakeGear(const Lists& lists, config::TablesDocument& tables) {
  tables.EquipmentPrices = Prices(lists);
  tables.EquipmentMods = Mods(lists);
  tables.EquipmentTiers = Models(lists);
  tables.SpecialEquipmentSets = Sets();
  tables.Sharpening = Sharpening(lists);
  tables.Gems = Gems(lists.numbers);
  tables.DoubleGems = DoubleGems(lists);
}

}  // namespace tables
