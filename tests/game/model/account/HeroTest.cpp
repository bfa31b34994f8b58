/*
 * Tests model::Hero by itself, with the game's tables and no save on disk. Experience sets the
 * level, and the level gives skill points and opens sockets; Write and the constructor that takes
 * its result stand for a restart. For skills, hero.skills keeps the order given to the
 * constructor, while EquippedSkills lists the three buttons, with null for a free one.
 */
#include "game/config/Locations.h"
#include "game/model/account/Hero.h"

#include "game/model/save/Save.h"
#include "tests/support/ExpectLog.h"
#include "tests/support/GameTables.h"
#include "tests/support/TestContext.h"

TEST(HeroTest, NameHasNoSpacesAroundIt) {
  TestContext context(GameTables());
  EXPECT_EQ(model::Hero(context, "dwarf_male", " Borin Longbeard ", {}).name, "Borin Longbeard");
}

TEST(HeroTest, ExperienceRaisesTheLevelAndNeverFalls) {
  TestContext context(GameTables());
  model::Hero hero(context, "drow_female", "Tester", {});
  // The total experience at which a level begins, cut to the int that AddExperience is given.
  const auto begin = [](int level) { return static_cast<int>(GameTables().levelingExperience.At(level)); };
  hero.AddExperience(begin(4));
  EXPECT_EQ(hero.Level(), 4);
  EXPECT_EQ(hero.SkillPoints(), 3);
  // Brings the total to one point below level 5, so the level must stay at 4.
  hero.AddExperience(begin(5) - begin(4) - 1);
  EXPECT_EQ(hero.Level(), 4);
  ExpectLog("Negative experience.");
  // Lowering the total is logged and ignored.
  hero.SetExperience(0);
  EXPECT_EQ(hero.Level(), 4);
}

TEST(HeroTest, SocketCanBeBoughtOnceItsLevelIsReached) {
  TestContext context(GameTables());
  model::Hero hero(context, "dwarf_male", "Tester", {});
  // Refers to the socket inside the hero, so the checks below see it change as experience is
  // added.
  const model::Socket& socket = hero.equipment.At(config::GearTypeEnum::Weapon).sockets[0];
  EXPECT_FALSE(socket.canUnlock);
  hero.AddExperience(static_cast<int>(GameTables().levelingExperience.At(socket.levelUnlock)));
  EXPECT_TRUE(socket.canUnlock);
  EXPECT_TRUE(socket.hasNotification);
  model::Hero loaded(context, hero.Write());
  const model::Socket& after = loaded.equipment.At(config::GearTypeEnum::Weapon).sockets[0];
  EXPECT_TRUE(after.canUnlock);
  EXPECT_FALSE(after.hasNotification) << "after a restart, it isn't new any more";
}

TEST(HeroTest, BeatenDungeonUnlocksTheNext) {
  TestContext context(GameTables());
  model::Hero hero(context, "dwarf_male", "Tester", {});
  // Beating dungeon 0 a second time must not unlock another one.
  for (int fight = 0; fight < 2; ++fight) {
    hero.CompleteDungeon(0);
    EXPECT_EQ(hero.AvailableDungeon(), 1);
  }
  // Dungeons count from 0. Nothing follows the last, so the available index stops there, and going
  // back to dungeon 0 doesn't lower it.
  const int last = static_cast<int>(GameTables().dungeons.Count()) - 1;
  hero.SetCurrentDungeon(last);
  hero.CompleteDungeon(last);
  EXPECT_EQ(hero.AvailableDungeon(), last);
  hero.SetCurrentDungeon(0);
  EXPECT_EQ(hero.AvailableDungeon(), last);
}

TEST(HeroTest, SkillIsAssignedToOnlyOneButton) {
  TestContext context(GameTables());
  model::Hero hero(context, "dwarf_male", "Tester", {"dwarf_fire_1", "dwarf_air_1"});
  // The skill leaves button 0 and pushes dwarf_air_1 off button 1; the displaced skill doesn't
  // move to the button that became free.
  hero.EquipSkill("dwarf_fire_1", 1);
  EXPECT_EQ(hero.EquippedSkills()[0], nullptr);
  EXPECT_EQ(hero.EquippedSkills()[1]->id, "dwarf_fire_1");
  EXPECT_FALSE(hero.skills[1]->IsEquipped());
  // Button 2 is empty, so the swap simply moves the skill there. An empty id then clears the
  // button.
  hero.SwapSkills(1, 2);
  EXPECT_EQ(hero.EquippedSkills()[1], nullptr);
  EXPECT_EQ(hero.skills[0]->equippedIndex, 2);
  hero.EquipSkill("", 2);
  EXPECT_FALSE(hero.skills[0]->IsEquipped());
}

TEST(HeroTest, FreeButtonsGetTheSkillsLearnedLast) {
  TestContext context(GameTables());
  model::Hero hero(context, "dwarf_male", "Tester", {"dwarf_fire_1", "dwarf_air_1", "dwarf_water_1", "dwarf_earth_1"});
  const auto equipped = [&hero] {
    std::string ids;
    // Every button must hold a skill when this is called, since a free one is null.
    for (const auto& skill : hero.EquippedSkills()) ids += skill->id + " ";
    return ids;
  };
  hero.EquipSkillsOnFreeButtons();
  EXPECT_EQ(equipped(), "dwarf_fire_1 dwarf_air_1 dwarf_water_1 ") << "none is free";
  hero.EquipSkill("", 0);
  hero.EquipSkill("", 1);
  // Of the skills without a button, dwarf_earth_1 was learned last and gets button 0, then
  // dwarf_air_1 gets button 1. Nothing is left for dwarf_fire_1.
  hero.EquipSkillsOnFreeButtons();
  EXPECT_EQ(equipped(), "dwarf_earth_1 dwarf_air_1 dwarf_water_1 ");
}
