#include "game/model/items/ItemFactory.h"

#include "engine/core/Random.h"
#include "game/config/StuffManager.h"
#include "game/model/account/Character.h"
#include "game/model/items/Workshop.h"
#include "tests/support/ExpectLog.h"
#include "tests/support/GameTables.h"
#include "tests/support/Surroundings.h"

using config::GearTypeEnum;
using config::RarityEnum;
using model::ItemFactory;
using model::Resource;

namespace {

std::shared_ptr<Resource> Metal(int quantity, int max = 50) {
  auto metal = std::make_shared<Resource>(Resource::ResourceEnum::Metal);
  metal->SetQuantity(quantity);
  metal->Max = max;
  return metal;
}

constexpr model::Wearer dwarf{config::PlayerClass::Dwarf, config::PlayerSex::Male};

}  // namespace

TEST(CellInfo, PutsEqualStacksTogetherUpToTheirMaximum) {
  const struct { int lies, placed, afterwards, rest; } cases[] = {{10, 30, 40, 0}, {40, 30, 50, 20}, {70, 5, 50, 25}};
  for (const auto& [lies, placed, afterwards, rest] : cases) {
    model::CellInfo<model::Item> cell(model::Item::TypeEnum::Resources);
    const auto stack = Metal(lies), added = Metal(placed);
    EXPECT_EQ(cell.PlaceItem(stack), nullptr);
    EXPECT_EQ(cell.PlaceItem(added), rest > 0 ? added : nullptr);
    EXPECT_EQ(stack->Quantity(), afterwards);
    EXPECT_EQ(added->Quantity(), rest > 0 ? rest : placed);
  }
}

TEST(CellInfo, SwapsWhatDiffersAndRefusesAnotherType) {
  model::CellInfo<model::Item> cell(model::Item::TypeEnum::Resources);
  const auto common = Metal(5), rare = Metal(5);
  rare->SetRarity(RarityEnum::Rare);
  cell.PlaceItem(common);
  EXPECT_EQ(cell.PlaceItem(rare), common);
  const auto helmet = std::make_shared<model::Gear>();
  EXPECT_EQ(cell.PlaceItem(helmet), helmet);
  EXPECT_EQ(cell.Held(), rare);
  EXPECT_TRUE(cell.IsNewItem);
  rare->IsViewedByPlayer.SetValue(true);
  EXPECT_FALSE(cell.IsNewItem);
}

TEST(InventoryInfo, FillsStacksFirstAndTakesMoreThanItHolds) {
  model::InventoryInfo bag(model::Item::TypeEnum::Resources, 2);
  bag.CramItemViolently(Metal(45));
  bag.CramItemViolently(Metal(80));
  ASSERT_EQ(bag.Count(), 2);
  EXPECT_EQ(std::dynamic_pointer_cast<Resource>(bag.Cells()[1]->Held())->Quantity(), 75);
  bag.CramItemViolently(std::make_shared<Resource>(Resource::ResourceEnum::Soul));
  EXPECT_EQ(bag.FreeSpace(), -1);
  EXPECT_THROW(bag.CramItemViolently(std::make_shared<model::Gear>()), std::invalid_argument);
}

TEST(ItemFactory, DropsRaritiesAsOftenAsTheirTableSays) {
  const struct {
    bool isBoss;
    std::array<double, 4> shares;
  } cases[] = {{false, {0.78, 0.2, 0.017, 0.0005}}, {true, {0.3, 0.45, 0.2, 0.05}}};
  constexpr int drops = 20000;
  engine::Random random(1);
  for (const auto& [isBoss, shares] : cases) {
    std::array<int, 4> dropped{};
    for (int i = 0; i < drops; ++i) {
      ++dropped.at(static_cast<size_t>(ItemFactory(GameTables()).GetRandomRarity(isBoss, random)));
    }
    for (size_t i = 0; i < shares.size(); ++i) EXPECT_NEAR(dropped.at(i), shares.at(i) * drops, 0.01 * drops) << i;
  }
}

TEST(Character, SellsGearThatHeCannotCarry) {
  Surroundings around(GameTables());
  model::Character hero(around, "dwarf_male", "Tester", {});
  const auto find = [&] {
    const ItemFactory items(GameTables());
    const auto ring = items.GetRandomGear(GearTypeEnum::Ring, RarityEnum::Rare, 20, dwarf, around.random);
    model::Workshop(hero).TryToPut(ring, model::AutoOperationLootSetting::ActionType::None, "loot");
  };
  for (int i = 0; i < 30; ++i) find();
  EXPECT_EQ(hero.Soft, 0);
  find();
  EXPECT_EQ(hero.Inventory.Count(), 30);
  EXPECT_GT(hero.Soft, 0);
}

TEST(Character, RisesByExperienceThatNeverFalls) {
  Surroundings around(GameTables());
  model::Character hero(around, "drow_female", "Tester", {});
  const auto begin = [](int level) { return static_cast<int>(GameTables().LevelingExperience.At(level)); };
  hero.AddExperience(begin(4));
  EXPECT_EQ(hero.Level(), 4);
  EXPECT_EQ(hero.SkillPoints, 3);
  hero.AddExperience(begin(5) - begin(4) - 1);
  EXPECT_EQ(hero.Level(), 4);
  ExpectLog("Negative experience.");
  hero.SetExperience(0);
  EXPECT_EQ(hero.Level(), 4);
}

TEST(Character, ASkillHasOneButtonAndAButtonOneSkill) {
  Surroundings around(GameTables());
  model::Character hero(around, "dwarf_male", "Tester", {"dwarf_fire_1", "dwarf_air_1"});
  hero.EquipSkill("dwarf_fire_1", 1);
  EXPECT_EQ(hero.EquipSkills[0].Value(), nullptr);
  EXPECT_EQ(hero.EquipSkills[1].Value()->Id, "dwarf_fire_1");
  EXPECT_FALSE(hero.Skills[1]->IsEquipped());
  hero.SwapSkills(1, 2);
  EXPECT_EQ(hero.EquipSkills[1].Value(), nullptr);
  EXPECT_EQ(hero.Skills[0]->EquippedIndex, 2);
  hero.EquipSkill("", 2);
  EXPECT_FALSE(hero.Skills[0]->IsEquipped());
}

TEST(SlotInfo, KeepsSharpnessAndGemsWhenTheGearChanges) {
  const ItemFactory items(GameTables());
  model::SlotInfo slot(GearTypeEnum::Helmet, GameTables());
  const auto helmet = std::make_shared<model::Gear>();
  helmet->Implicit.Value = 100;
  helmet->Attributes = {{config::AttributeEnum::Strength, 10}};
  slot.Quality.SetValue(1);
  slot.Sockets[2].SocketedStone.SetValue(items.GetGem(model::Gem::GemTypeEnum::Strength, 1));
  EXPECT_EQ(slot.GetPowerValue(), 0);

  slot.PlaceItem(helmet);
  const float gem = GameTables().Gems.At(1).Attribute;
  EXPECT_FLOAT_EQ(slot.GetQualifiedImplicit(), 105);
  EXPECT_EQ(slot.GetQualifiedAttribute(config::AttributeEnum::Strength), 10 + gem);
  EXPECT_FLOAT_EQ(slot.GetPowerValue(), 105 + 1.375f * (10 + gem));
}

TEST(ItemFactory, SharesOutThePointsOfASlot) {
  const ItemFactory items(GameTables());
  const int points = config::StuffManager(GameTables()).GetAttributeBaseValue(GearTypeEnum::Amulet, 30);
  engine::Random random(5);
  for (int i = 0; i < 200; ++i) {
    const auto rarity = static_cast<RarityEnum>(i % 4);
    const auto gear = items.GetRandomGear(GearTypeEnum::Amulet, rarity, 30, dwarf, random);
    float sum = 0;
    for (const model::Attribute& attribute : gear->Attributes) {
      EXPECT_GE(attribute.Value, static_cast<float>(points / 2));
      sum += attribute.Value;
    }
    EXPECT_EQ(gear->Attributes.size(), static_cast<size_t>(i % 4 + 1));
    EXPECT_EQ(sum, static_cast<float>(points * (i % 4 + 1)));
  }
}
