#include "engine/render/components/ModelView.h"
#include "game/app/App.h"
#include "game/combat/PlayerModel.h"
#include "game/config/StuffTables.h"
#include "game/creatures/hero/Player.h"
#include "game/model/account/Data.h"
#include "game/model/items/ItemFactory.h"
#include "tests/journeys/support/Journey.h"

namespace {

struct Hero : Journey {
  Hero() : Journey({.dungeon = 10}) {}
  void SetUp() override {
    WaitForState("GameState", 10);
    Play(2);
  }
  // Returns what the hero wore before. Null takes the armour off.
  static std::shared_ptr<model::Gear> WearArmour(std::shared_ptr<model::Gear> armour) {
    return app::App::Data().Hero().Equipment.At(config::GearTypeEnum::BodyArmor).PlaceItem(std::move(armour));
  }
};

}  // namespace

TEST_F(Hero, LevelUpRaisesHealthDuringARun) {
  auto& character = app::App::Data().Hero();
  const auto& player = Fighter();
  const int level = character.Level();
  const float life = player.Parameters().MaximumLife();
  character.SetExperience(static_cast<int>(app::App::Service<config::StuffTables>().LevelingExperience.At(level + 1)));
  EXPECT_EQ(player.Parameters().Level, level + 1);
  EXPECT_GT(player.Parameters().MaximumLife(), life);
  Play(0.8);
  TakeScreenshots("level_up");
}

TEST_F(Hero, PotionHealsTheHero) {
  auto& player = Fighter();
  const float life = player.Parameters().MaximumLife();
  player.ChangeHealth(-0.9f * life);
  player.Potion().Drink();
  Play(2);
  EXPECT_GT(player.Parameters().CurrentLife(), 0.25f * life);
}

TEST_F(Hero, EquippedArmourIsVisibleAndRaisesHealth) {
  const auto& player = Fighter();
  const auto& body = *player.Owner().GetInSubtree<engine::ModelView>();
  const engine::Model* dressed = body.CurrentModel();
  const float life = player.Parameters().MaximumLife();
  const auto armour = WearArmour(nullptr);
  EXPECT_NE(body.CurrentModel(), dressed);
  EXPECT_LT(player.Parameters().MaximumLife(), life);
  WearArmour(armour);
  EXPECT_EQ(body.CurrentModel(), dressed);
}

TEST_F(Hero, SpecialArmourGlows) {
  const auto& character = app::App::Data().Hero();
  const engine::Object& shine = *Fighter().Owner().GetInSubtree<engine::ModelView>()->Owner().Find("Shine");
  EXPECT_EQ(shine.ChildCount(), 0);
  const model::ItemFactory items(app::App::Service<config::StuffTables>());
  const std::vector<model::Attribute> noAttributes;
  const bool isSpecial = true;
  const auto previous =
      WearArmour(items.GetGear(config::GearTypeEnum::BodyArmor, config::RarityEnum::Legendary, character.Level(),
                               {character.Class, character.Sex}, noAttributes, isSpecial));
  EXPECT_EQ(shine.ChildCount(), 1);
  Play(1);
  TakeScreenshots("shine");
  WearArmour(previous);
  EXPECT_EQ(shine.ChildCount(), 0);
}

TEST_F(Hero, ChangingArmourKeepsTheHealthPercentage) {
  auto& player = Fighter();
  const float life = player.Parameters().MaximumLife();
  player.Parameters().DamageTaken = 0.99f * life;
  for (int i = 0; i < 3; ++i) {  // errors would add up
    const auto armour = WearArmour(nullptr);
    EXPECT_NEAR(player.Parameters().CurrentLife(), 0.01f * player.Parameters().MaximumLife(), 0.01f);
    WearArmour(armour);
  }
  EXPECT_NEAR(player.Parameters().CurrentLife(), 0.01f * life, 0.01f);
}

TEST_F(Hero, SharpeningTheWeaponRaisesDamageImmediately) {
  const auto& player = Fighter();
  const float damage = player.PlayerParameters()->GetDamagePerSecond();
  auto& weapon = app::App::Data().Hero().Equipment.At(config::GearTypeEnum::Weapon);
  weapon.Quality.SetValue(weapon.Quality + 1);
  EXPECT_GT(player.PlayerParameters()->GetDamagePerSecond(), damage);
}
