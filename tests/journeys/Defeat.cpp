/*
 * Lets the hero die in ordinary rooms and in boss fights, and checks what the game then offers:
 * rising again, a single resurrection, advice and the ways to better equipment. An ordinary death
 * leads to DeathState, one in a boss fight to DefeatedByBossState. Their windows appear some time
 * after the death, so the tests wait for a button before they read or tap. Advice depends on the
 * last blow, the potion, the gear and the skills, and the tests change these one by one to bring
 * up each text.
 */
#include "engine/data/Localisation.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Label.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Game.h"
#include "game/app/Gates.h"
#include "game/app/Session.h"
#include "game/combat/HeroStats.h"
#include "game/combat/SkillEffect.h"
#include "game/config/Locations.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/foundation/StateMachine.h"
#include "game/model/Context.h"
#include "game/model/account/TypicalHero.h"
#include "game/model/items/ItemFactory.h"
#include "game/model/items/Workshop.h"
#include "game/run/Run.h"
#include "game/shop/Advertisements.h"
#include "game/ui/screens/hud/RunHud.h"
#include "game/ui/screens/results/Advice.h"
#include "game/ui/screens/results/RunScreens.h"
#include "game/ui/windows/GuiManager.h"
#include "tests/journeys/support/Journey.h"

namespace {

struct Defeat : Journey {
  using Journey::Journey;
  void SetUp() override { EnterRun(); }
  // Also used after the hero has risen or a dungeon has started over, since both lead back to
  // GameState.
  void EnterRun() {
    WaitForState("GameState", 10);
    Play(2);
  }
  static app::Game& Game() { return app::App::Game(); }
  // Takes far more than any hero's life, but without an attack. So the advice has no heavy blow to
  // blame.
  static void Die() { Fighter().ChangeHealth(-1e6f); }
  // Both results have buttons where the skills were. Players who fight with the mouse still click there until they
  // notice.
  void DieWhileClickingOnASkill(const std::string& result) {
    Tap("ActiveSkills/Skill2");
    // Remembered as a place on the screen, because the skill's button is gone once the result is
    // shown.
    const engine::Vector2 skill = engine::Interface::Current().Pointer().position;
    Die();
    PlayUntil("the result", 5, [&] { return engine::FindShown(result) != nullptr; });
    // Clicks 0.2 seconds apart cover the first moments of the result, when its buttons may already
    // be under the pointer.
    for (int clicks = 0; clicks < 3; ++clicks) {
      Play(0.2);
      Tap(skill);
    }
  }
};

// The hero has no skill against heavy blows, and can't learn one.
struct DefeatAtLevel12 : Defeat {
  DefeatAtLevel12() : Defeat({.dungeon = 1, .level = 12}) { CustomDungeon().level = 12; }
  void SetUp() override {
    EnterRun();
    const config::Tables& tables = Hero().Context().tables;
    ReplaceSkills(Hero(), model::TypicalSkills(Hero().playerClass, tables), 12, tables);
    Hero().OverrideSkillPoints(0);
  }
  static void KillWith(std::shared_ptr<const combat::Attack> attack, creatures::BaseMonster& boss) {
    combat::AttackExecution execution(std::move(attack), &boss);
    // Three times the full life kills at once, however healthy the hero is. Unlike Die, the strike
    // tells the game which attack it was and whose, which the advice needs.
    execution.strikes.front().damage = 3 * Fighter().Stats().MaximumLife();
    Fighter().TakeDamage(execution.strikes.front(), &boss, {});
  }
  static void KillWithHeavyBlow(creatures::BaseMonster& boss) {
    // Relies on the boss's first skill being a heavy blow. Otherwise the texts about heavy blows
    // wouldn't appear.
    KillWith(boss.Attacker().skillStates.front().skill, boss);
  }
  static bool IsHeavyBlowComing(creatures::BaseMonster& boss) {
    // Null while the boss isn't attacking.
    const combat::Attack* attack = boss.Attacker().CurrentAttack();
    return attack && attack->isHeavyBlow;
  }
};

}  // namespace

TEST_F(Defeat, HeroRisesAgainAfterDyingInAnOrdinaryRoom) {
  Die();
  WaitForState("DeathState", 5);
  WaitFor("DeathWindow/Content/Rise");
  Tap("DeathWindow/Content/Rise");
  EnterRun();
  EXPECT_TRUE(Fighter().IsAlive());
}

TEST_F(Defeat, LevelReachedAfterDeathIsAnnouncedOnceTheHeroHasRisen) {
  Die();
  WaitForState("DeathState", 5);
  // Enough for a new level. It comes while the hero is dead, so the announcement has to be put off
  // and not dropped.
  Hero().AddExperience(1000);
  WaitFor("DeathWindow/Content/Rise");
  EXPECT_FALSE(engine::FindShown("LevelUpWindow"));
  Tap("DeathWindow/Content/Rise");
  WaitFor("LevelUpWindow/Content/Confirm");
  EXPECT_EQ(State(), "GameState");
}

TEST_F(Defeat, HeroCantDieInTheFightOfALesson) {
  app::App::Service<app::Gates>().Set(app::LessonRule::HeroCantDie, true);
  Die();
  // A death would need a moment to show, so the test gives it a second before it looks.
  Play(1);
  EXPECT_TRUE(Fighter().IsAlive());
  EXPECT_EQ(State(), "GameState");
}

TEST_F(Defeat, DeathScreenSaysWhatWouldHaveHelped) {
  bool hasDrunk = true;
  // Each call is a whole death, up to the hero's return to the run. hasDrunk is captured by
  // reference, so changing it between the calls decides whether the next death comes with a full
  // potion.
  const auto dieAndExpect = [&](const char* advice) {
    if (hasDrunk) Fighter().Potion().Drink();
    Die();
    WaitFor("DeathWindow/Content/Rise");
    EXPECT_EQ(Gui().Top()->Owner().Find("Content/Result/Line")->Need<engine::Label>().Text(),
              engine::Translate(advice) + " Your scrolls are gone.");
    Tap("DeathWindow/Content/Rise");
    EnterRun();
  };
  model::Hero& hero = Hero();
  dieAndExpect("uilabel_deathview_description");
  hasDrunk = false;
  dieAndExpect("uilabel_defeatview_potion");
  hasDrunk = true;
  // Far better than what the hero wears, but still in the bag at the next death. That makes gear
  // the best advice until the weapon is worn.
  const auto weapon =
      model::ItemFactory(hero.Context().tables)
          .GetGear(config::GearTypeEnum::Weapon, config::RarityEnum::Legendary, 10, {hero.playerClass, hero.sex});
  hero.Gain(weapon, "gift");
  dieAndExpect("uilabel_deathview_gear");
  model::Workshop(hero).Wear(weapon);
  // With the weapon worn and the potion drunk, only the lost skills are left to talk about.
  hero.ResetSkills();
  dieAndExpect("uilabel_deathview_skill");
}

TEST_F(Defeat, HeroKeepsTheirScrollsBeforeTheirFirstBoss) {
  app::App::Service<app::Gates>().Set(app::LessonRule::ScrollsForExperience, true);
  Hero().SetScrolls(3);
  // Rules out the advice about the potion, so that the plain description is expected. It comes
  // without the sentence about lost scrolls.
  Fighter().Potion().Drink();
  Die();
  WaitFor("DeathWindow/Content/Rise");
  EXPECT_EQ(Gui().Top()->Owner().Find("Content/Result/Line")->Need<engine::Label>().Text(),
            engine::Translate("uilabel_deathview_description"));
  Tap("DeathWindow/Content/Rise");
  EnterRun();
  EXPECT_EQ(Hero().Scrolls(), 3);
}

TEST_F(Defeat, HeroCanBeResurrectedOnceInABossFight) {
  Fighter().BossPortal().Open();
  // Time for the way through the portal, so that the hero dies in the fight with the boss and not
  // before it.
  Play(4);
  Die();
  WaitFor("DefeatWindow/Content/Resurrect");
  TakeScreenshots("defeat-resurrect");
  Press(engine::Key::Escape);
  WaitFor("Buttons/Cancel");
  EXPECT_EQ(engine::FindShown("MessageWindow/Content/Description")->Need<engine::Label>().Text(),
            "Quit the game? You’ll lose this fight.");
  Tap("Buttons/Cancel");
  Play(0.5);
  Press(engine::Key::Enter);
  Play(1);
  ASSERT_TRUE(engine::FindShown("DefeatWindow/Content/Resurrect")) << "Enter neither accepts nor discards the offer";
  Tap("DefeatWindow/Content/Resurrect");
  WaitForState("GameState", 5);
  EXPECT_TRUE(Fighter().IsAlive());
  EXPECT_FALSE(app::Session<run::Run>().Boss()->Stats().invulnerable) << "the boss was protected until now";

  const int experience = Hero().Experience();
  Die();
  app::Session<run::Run>().Boss()->OnKilled();  // as if both had died in the same frame
  EXPECT_EQ(Hero().Experience(), experience) << "a dead hero gains nothing";
  // With a video ready, only the earlier resurrection can be the reason why there is no second
  // offer.
  app::Session<shop::Advertisements>().resurrection.EndCooldown();  // another video would be ready
  // The shortcuts show that the window is complete. Without this wait, the offer could be absent
  // just because nothing has appeared yet.
  WaitFor("DefeatWindow/Content/Shortcuts/Equipment");
  EXPECT_FALSE(engine::FindShown("DefeatWindow/Content/Resurrect"));
}

TEST_F(Defeat, ClicksMeantForSkillsDontCloseTheResult) {
  Fighter().BossPortal().Open();
  Play(4);
  DieWhileClickingOnASkill("DefeatWindow/Content");
  EXPECT_EQ(State(), "DefeatedByBossState");
}

TEST_F(DefeatAtLevel12, DeathScreenSaysWhatHelpsAgainstSlams) {
  // A skill made up for this test, since an ordinary monster may have no heavy blow. The area
  // makes it one that the text can describe by its glowing floor.
  const auto slam = std::make_shared<combat::Skill>();
  slam->isHeavyBlow = true;
  slam->parts = {{.payloads = {{.area = std::make_shared<combat::CircularArea>(3.0f)}}}};
  // Looks up the room each time, because the hero may move on before the first monsters appear.
  const auto monsters = [] { return creatures::MonstersIn(*Fighter().CurrentRoom()).All(); };
  ReplaceSkills(Hero(), {"dwarf_water_2"}, 12, Hero().Context().tables);
  PlayUntil("monsters", 60, [&] { return !monsters().empty(); });
  KillWith(slam, *monsters().front());
  WaitFor("DeathWindow/Content/Rise");
  // The strike deals 300% of the hero's life, but the text speaks of 100%: no more than the whole
  // life can be lost.
  EXPECT_EQ(Gui().Top()->Owner().Find("Content/Result/Line")->Need<engine::Label>().Text(),
            "One heavy blow took 100% of your life. Save Hoar Shield for glowing floors. Your scrolls are gone.");
  TakeScreenshots("death-slam");
}

TEST_F(Defeat, ClicksMeantForSkillsDontCloseTheDeathScreen) {
  DieWhileClickingOnASkill("DeathWindow/Content");
  EXPECT_EQ(State(), "DeathState");
}

TEST_F(Defeat, PlayersWhoseHeroCouldGetUpAgainAreAskedBeforeTheyGiveUp) {
  Fighter().BossPortal().Open();
  Play(4);
  Die();
  // Asking must not change anything yet, so the state is checked while the question is still open.
  const auto tryToLeave = [this] {
    WaitFor("DefeatWindow/Content/Shortcuts/Skills");
    Tap("DefeatWindow/Content/Shortcuts/Skills");
    WaitFor("Buttons/Confirm");
    EXPECT_EQ(State(), "DefeatedByBossState");
  };
  tryToLeave();
  // The function given to TakeScreenshots cancels and asks again. It ends with the question open,
  // as it began, so Confirm can be tapped afterwards.
  TakeScreenshots("defeat-question", [&] {
    Tap("Buttons/Cancel");
    tryToLeave();
  });
  Tap("Buttons/Confirm");
  Play(0.5);
  EXPECT_EQ(State(), "SkillsState");
}

TEST_F(DefeatAtLevel12, BossDefeatScreenSaysWhatWouldHaveHelped) {
  const config::Tables& tables = Hero().Context().tables;
  Fighter().BossPortal().Open();
  Play(4);
  creatures::BaseMonster& boss = *app::Session<run::Run>().Boss();
  // Leaves the hero without an answer to heavy blows, so the advice names a skill to learn.
  ReplaceSkills(Hero(), {"dwarf_fire_1"}, 12, tables);
  KillWithHeavyBlow(boss);
  WaitFor("DefeatWindow/Content/Resurrect");
  EXPECT_EQ(Gui().Top()->Owner().Find("Content/Advice")->Need<engine::Label>().Text(),
            "One heavy blow took 100% of your life. Ground Slam would have helped.");
  TakeScreenshots("defeat-explained");

  // Now the hero has a shield that would have helped. AdviceAfterDefeat works out its text at each
  // call, so the skills can be changed without another death.
  ReplaceSkills(Hero(), {"dwarf_fire_1", "dwarf_water_2"}, 12, tables);
  const std::string saveShield = "One heavy blow took 100% of your life. Save Hoar Shield for glowing floors.";
  EXPECT_EQ(ui::AdviceAfterDefeat().text, saveShield);

  const auto weapon = model::ItemFactory(tables).GetGear(config::GearTypeEnum::Weapon, config::RarityEnum::Legendary,
                                                         40, {Hero().playerClass, Hero().sex});
  Hero().Gain(weapon, "gift");
  EXPECT_EQ(ui::AdviceAfterDefeat().text, saveShield) << "more important than better gear";

  Tap("DefeatWindow/Content/Resurrect");
  WaitForState("GameState", 5);
  // A full potion would be mentioned before gear or level.
  Fighter().Potion().Drink();
  Die();  // without a heavy blow
  EXPECT_EQ(ui::AdviceAfterDefeat().text, engine::Translate("uilabel_deathview_gear"));
  // Once the better weapon is worn, nothing is left to improve but the hero's level.
  model::Workshop(Hero()).Wear(weapon);
  EXPECT_EQ(ui::AdviceAfterDefeat().text, engine::Translate("uilabel_defeatview_level"));
}

// The portal doesn't heal. With all their life, the same hero might have won.
TEST_F(DefeatAtLevel12, PlayersWhoBringAWoundedHeroAreToldToHealThemFirst) {
  Fighter().BossPortal().Open();
  PlayUntil("arrival", 4, [] { return Fighter().IsInBossRoom(); });
  // Leaves 1 - 0.75 = 25% of the life, the number in the text below. It has to happen between
  // arrival and the closing of the portal, so that the hero is wounded when the fight begins.
  Fighter().Stats().damageTaken = 0.75f * Fighter().Stats().MaximumLife();
  PlayUntil("the portal closes", 2, [] { return !Fighter().IsBetweenRooms(); });
  creatures::BaseMonster& boss = *app::Session<run::Run>().Boss();
  // An ordinary attack, because a heavy blow would bring up advice about skills.
  KillWith(boss.Attacker().basicAttacks.front(), boss);
  WaitFor("DefeatWindow/Content/Resurrect");
  EXPECT_EQ(Gui().Top()->Owner().Find("Content/Advice")->Need<engine::Label>().Text(),
            "You came here with only 25% of your life. Next time, drink the potion first.");
  TakeScreenshots("defeat-wounded");
}

// The potion refills every 10 seconds, so a new level isn't what they need most.
TEST_F(DefeatAtLevel12, PlayersWhoDidntDrinkAreRemindedOfThePotion) {
  // Both skills are answers to other advice, so what remains is the potion, which this test never
  // touches.
  ReplaceSkills(Hero(), {"dwarf_fire_1", "dwarf_water_2"}, 12, Hero().Context().tables);
  Fighter().BossPortal().Open();
  Play(4);
  Die();
  WaitFor("DefeatWindow/Content/Resurrect");
  EXPECT_EQ(Gui().Top()->Owner().Find("Content/Advice")->Need<engine::Label>().Text(),
            "You fell with a full potion. Next time, drink it.");
  TakeScreenshots("defeat-potion");
}

// Ground Slam can't stop a blow that comes before it has cooled down.
TEST_F(DefeatAtLevel12, PlayersWhoHaveSpentASkillOnABlowReadAboutAnother) {
  ReplaceSkills(Hero(), {"dwarf_earth_1"}, 12, Hero().Context().tables);
  Fighter().BossPortal().Open();
  Play(4);
  creatures::BaseMonster& boss = *app::Session<run::Run>().Boss();
  // Waits for a real attack of the boss, because the skill has to be spent on stopping a blow and
  // not just used.
  PlayUntil("heavy blow", 20, [&boss] { return IsHeavyBlowComing(boss); });
  Play(0.3);
  Press(engine::Key::Digit1);
  PlayUntil("the blow is stopped", 1.2, [&] { return !IsHeavyBlowComing(boss); });
  // Undoes what the boss has done during the wait, so that the next blow takes the whole life
  // again.
  Fighter().ChangeHealth(1e6f);
  // Follows at once, while the skill is still cooling down. So the advice can't be to use the same
  // one.
  KillWithHeavyBlow(boss);
  WaitFor("DefeatWindow/Content/Resurrect");
  EXPECT_EQ(Gui().Top()->Owner().Find("Content/Advice")->Need<engine::Label>().Text(),
            "One heavy blow took 100% of your life. Forge Leap would have helped.");
  Tap("DefeatWindow/Content/Shortcuts/Skills");
  WaitFor("Buttons/Confirm");
  Tap("Buttons/Confirm");  // gives up the fight
  // The shortcut goes further than the list of skills: it opens the very skill that the advice has
  // named.
  WaitFor("SkillInfoWindow/Content/Buttons/Select");
  EXPECT_EQ(engine::FindShown("SkillInfoWindow/Content/Title")->Need<engine::Label>().Text(), "Forge Leap");
  Play(0.5);
  TakeScreenshots("defeat-skill");
}

TEST_F(Defeat, HudIsHiddenIfThePlayerLeavesBeforeTheResult) {
  Fighter().BossPortal().Open();
  Play(4);
  Die();
  WaitForState("DefeatedByBossState", 5);
  // Sent directly, because the window with its shortcuts isn't there yet. Leaving this early must
  // hide the HUD as well.
  app::App::FSM().Event(app::Event::ShowEquipment);
  EXPECT_FALSE(app::Session<ui::RunScreens>().Hud().Owner().Active());
}

TEST_F(Defeat, EquipmentScreenDoesntCountTheLastSkill) {
  const auto power = [] { return app::Session<combat::HeroStats>().GetPowerValue(); };
  const float usual = power();
  const auto shield = std::make_shared<combat::ParameterEffect>();
  shield->type = config::ParameterEnum::Armour;
  shield->flat = 100;
  shield->amount = 5;
  // Lasts 60 seconds, while the way to the equipment screen takes about 4 + 5 = 9 at most. So the
  // effect doesn't just run out: the defeat has to end it.
  Fighter().Effects().Apply(shield, 60);
  // Makes sure that the effect counts at all. Otherwise the comparison at the end would prove
  // nothing.
  EXPECT_GT(power(), usual);
  Fighter().BossPortal().Open();
  Play(4);
  Die();
  WaitForState("DefeatedByBossState", 5);
  app::App::FSM().Event(app::Event::ShowEquipment);
  EXPECT_FLOAT_EQ(power(), usual);
}

TEST_F(Defeat, BossDefeatScreenLeadsToUpgrades) {
  const std::pair<const char*, const char*> buttons[] = {{"Shortcuts/Equipment", "EquipmentState"},
                                                         {"Shortcuts/Skills", "SkillsState"},
                                                         {"Shortcuts/Craft", "CraftState"},
                                                         {"Buttons/Next", "LocationLoadingState"}};
  for (const auto& [button, state] : buttons) {
    Fighter().BossPortal().Open();
    Play(4);
    // Without an offer to resurrect the hero, the buttons lead on at once and don't ask whether to
    // give up.
    app::Session<run::Run>().heroWasResurrected = true;
    Die();
    WaitForState("DefeatedByBossState", 5);
    const auto path = std::string("DefeatWindow/Content/") + button;
    WaitFor(path);
    TakeScreenshots("defeat");
    Tap(path);
    EXPECT_EQ(app::App::FSM().StateName(), state);
    // Each round has to end in a new run, because the next one opens the boss portal from there.
    app::App::FSM().Event(app::Event::GoIntoBattle);
    EnterRun();
    EXPECT_EQ(Game().Location()->index, 0) << "the first dungeon starts over";
  }
}
