/*
 * Checks how changes to the saved hero reach the body in a running dungeon: level, potion, armour
 * and weapon. Tests change the model or the body's stats and then read life, damage or the visible
 * model. Many expectations follow without a frame in between, so those values have to be up to
 * date at once.
 */
#include "engine/render/components/ModelView.h"
#include "game/app/App.h"
#include "game/combat/HeroStats.h"
#include "game/config/ItemRecords.h"
#include "game/config/Tables.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/model/account/SavedGame.h"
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
    // The old piece comes back to the caller, who needs it to restore the hero's clothes later.
    return app::App::SavedGame().Hero().equipment.At(config::GearTypeEnum::BodyArmor).PlaceItem(std::move(armour));
  }
};

}  // namespace

TEST_F(Hero, LevelUpRaisesHealthDuringARun) {
  auto& hero = app::App::SavedGame().Hero();
  const auto& body = Fighter();
  const int level = hero.Level();
  const float life = body.Stats().MaximumLife();
  // Exactly the threshold of the next level, so the hero rises by one level and no more.
  hero.SetExperience(static_cast<int>(app::App::Service<config::Tables>().levelingExperience.At(level + 1)));
  EXPECT_EQ(body.Stats().level, level + 1);
  EXPECT_GT(body.Stats().MaximumLife(), life);
  Play(0.8);
  TakeScreenshots("level_up");
}

TEST_F(Hero, PotionHealsTheHero) {
  auto& hero = Fighter();
  const float life = hero.Stats().MaximumLife();
  // Leaves a tenth of the life. Two seconds after drinking, it must be above a quarter.
  hero.ChangeHealth(-0.9f * life);
  hero.Potion().Drink();
  Play(2);
  EXPECT_GT(hero.Stats().CurrentLife(), 0.25f * life);
}

TEST_F(Hero, EquippedArmourIsVisibleAndRaisesHealth) {
  const auto& hero = Fighter();
  const auto& body = *hero.Owner().GetInSubtree<engine::ModelView>();
  const engine::Model* dressed = body.CurrentModel();
  const float life = hero.Stats().MaximumLife();
  // The same piece is put on again below, and has to bring back the very same model.
  const auto armour = WearArmour(nullptr);
  EXPECT_NE(body.CurrentModel(), dressed);
  EXPECT_LT(hero.Stats().MaximumLife(), life);
  WearArmour(armour);
  EXPECT_EQ(body.CurrentModel(), dressed);
}

TEST_F(Hero, SpecialArmourGlows) {
  const auto& tables = app::App::Service<config::Tables>();
  const engine::Object& shine = *Fighter().Owner().GetInSubtree<engine::ModelView>()->Owner().Find("Shine");
  EXPECT_EQ(shine.ChildCount(), 0);
  const auto special = model::ItemFactory(tables).GetGear(tables.equipments.At("UnisexDwarfBodyArmor5c_set"),
                                                          config::RarityEnum::Legendary, {});
  const auto previous = WearArmour(special);
  EXPECT_EQ(shine.ChildCount(), 1);
  Play(1);
  TakeScreenshots("shine");
  WearArmour(previous);
  EXPECT_EQ(shine.ChildCount(), 0);
}

TEST_F(Hero, ChangingArmourKeepsTheHealthPercentage) {
  auto& hero = Fighter();
  const float life = hero.Stats().MaximumLife();
  // Leaves 1% of the life. With a maximum of 200, that is 2; if the maximum falls to 150 without
  // armour, 1.5 must be left.
  hero.Stats().damageTaken = 0.99f * life;
  for (int i = 0; i < 3; ++i) {  // errors would add up
    const auto armour = WearArmour(nullptr);
    EXPECT_NEAR(hero.Stats().CurrentLife(), 0.01f * hero.Stats().MaximumLife(), 0.01f);
    WearArmour(armour);
  }
  EXPECT_NEAR(hero.Stats().CurrentLife(), 0.01f * life, 0.01f);
}

TEST_F(Hero, SharpeningTheWeaponRaisesDamageImmediately) {
  const float damage = app::Session<combat::HeroStats>().GetDamagePerSecond();
  auto& weapon = app::App::SavedGame().Hero().equipment.At(config::GearTypeEnum::Weapon);
  // No frame is played after this, so the damage can't come from a value that waits for the next
  // update.
  weapon.sharpness.SetValue(weapon.sharpness + 1);
  EXPECT_GT(app::Session<combat::HeroStats>().GetDamagePerSecond(), damage);
}
