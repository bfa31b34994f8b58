/*
 * Learns, upgrades, equips and forgets skills on their screen while a run goes on behind it. The
 * fixture leaves the hero with cleave in the first slot, leap learnt but in no slot, and just
 * enough points for ring. Tests tap, drag and press keys, and then read the result from the hero,
 * where EquippedSkills lists the slots in order. Others look at the fighter in the dungeon, whose
 * skills have to follow each change without a new run.
 */
#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/ui/Button.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Label.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/config/SkillDefinitions.h"
#include "game/config/Tables.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/foundation/StateMachine.h"
#include "game/model/account/SavedGame.h"
#include "game/model/account/TypicalHero.h"
#include "game/model/items/ItemFactory.h"
#include "game/ui/screens/hud/ActiveSkillsPanel.h"
#include "game/ui/windows/GuiManager.h"
#include "tests/journeys/support/Journey.h"

namespace {

const std::string cleave = "dwarf_fire_1", leap = "dwarf_fire_2", ring = "dwarf_fire_4";

// A hero who opens their skills in the middle of a run. One skill is equipped, and there are points for another.
struct Skills : Journey {
  // No monsters, because their loot would change the hero's gold.
  Skills() : Journey({.dungeon = 1, .level = 24}) { CustomDungeon().monsterSignatures.clear(); }
  void SetUp() override {
    EnterLocation();
    const config::Tables& tables = Hero().Context().tables;
    ReplaceSkills(Hero(), {cleave}, Hero().Level(), tables);
    const auto& attacks = tables.playerAttacks;
    // Pays for both skills, but only leap is bought here. With prices of 2 and 3, the hero gets 5
    // points and keeps 3, which ring then uses up completely.
    Hero().OverrideSkillPoints(attacks.GetSkillGroup(leap).UnlockPrice + attacks.GetSkillGroup(ring).UnlockPrice);
    Hero().UnlockSkill(leap);
    // Tests compare with exactly 1000, so the hero must own no other gold.
    Hero().ChangeGold(1000, "gift");
  }

  // Must be called during the run: the event opens the equipment, and its footer leads on to the
  // skills.
  void Open() {
    app::App::FSM().Event(app::Event::ShowEquipment);
    Play(0.4);
    Tap("Footer/Skills");
    WaitFor("Cards/" + cleave);
    Play(0.4);
  }

  using Ids = std::vector<std::string>;
  // An empty slot gives an empty id instead of being left out, so the position in the list is the
  // slot.
  static Ids EquippedSkills() {
    Ids ids;
    for (const auto& skill : Hero().EquippedSkills()) ids.push_back(skill ? skill->id : "");
    return ids;
  }
};

}  // namespace

TEST_F(Skills, SkillIsLearnedUpgradedAndEquipped) {
  Open();
  TakeScreenshots("skills");
  Tap("Cards/" + ring + "/Purchase");
  EXPECT_EQ(Hero().SkillPoints(), 0);
  Tap("Cards/" + ring + "/Purchase");
  EXPECT_EQ(Hero().Gold(), 1000) << "a double tap learns the skill, but doesn't upgrade it";
  // The pause matters only after learning. Quick taps on a skill that is already known count one
  // by one, as EachOfSeveralQuickClicksUpgradesTheSkill shows.
  Play(0.6);
  Tap("Cards/" + ring + "/Purchase");
  EXPECT_EQ(Hero().FindSkill(ring)->Level(), 2);
  EXPECT_LT(Hero().Gold(), 1000);

  Tap("Cards/" + ring);
  WaitFor("SkillInfoWindow/Content/Buttons/Select");
  Play(0.4);
  TakeScreenshots("skill");
  // Aims near a corner of the button, so the second click falls on whatever lies there once the
  // first has done its work. It must not disturb the choice of a slot.
  const engine::Vector3 corner = engine::FindShown("Buttons/Select")->Need<engine::Element>().Corners()[0];
  for (int click = 0; click < 2; ++click) {  // a double click
    Tap(engine::Vector2{corner.x + 20, corner.y + 20});
    Play(0.2);
  }
  Play(0.4);
  TakeScreenshots("skill-slots");
  // Learning ring has already put it into the second slot and leap into the third, so choosing the
  // third makes them swap.
  Press(engine::Key::Digit3);
  EXPECT_EQ(EquippedSkills(), (Ids{cleave, leap, ring}));
}

TEST_F(Skills, LearnedSkillGetsAFreeButtonIfThereIsOne) {
  const std::string slam = "dwarf_earth_1";
  Open();
  Tap("Cards/" + ring + "/Purchase");
  Play(0.4);
  TakeScreenshots("skill-learnt");
  EXPECT_EQ(EquippedSkills(), (Ids{cleave, ring, leap})) << "the earlier one gets what is left";

  // All three slots are taken by now, so the next skill is learnt but finds no free one.
  Hero().OverrideSkillPoints(1);
  Tap("Tabs/Earth");
  Play(0.5);
  Tap("Cards/" + slam + "/Purchase");
  Tap(engine::Input::Pointer());  // a double click
  Play(0.4);
  TakeScreenshots("skill-needs-slot");
  EXPECT_EQ(EquippedSkills(), (Ids{cleave, ring, leap}));
  // Dropping a skill on a taken slot replaces the one there: cleave leaves the slots, and the
  // other two stay.
  DragOnto("Cards/" + slam, "Slots/1");
  EXPECT_EQ(EquippedSkills(), (Ids{slam, ring, leap}));
}

TEST_F(Skills, EachOfSeveralQuickClicksUpgradesTheSkill) {
  Hero().ChangeGold(10'000'000, "gift");
  Open();
  constexpr int clicks = 12;  // up to the highest level that the hero can have
  for (int i = 0; i < clicks; ++i) {
    Tap("Cards/" + leap + "/Purchase");
    Play(0.1);
  }
  // Leap starts at level 1, so twelve clicks must lead to 13. Each click that gets lost would
  // leave it one lower.
  EXPECT_EQ(Hero().FindSkill(leap)->Level(), 1 + clicks);
}

// The run continues behind the screen, so the hero can reach a level while the player chooses a slot for a skill.
TEST_F(Skills, SkillCanBeEquippedRightAfterLearningItInTheList) {
  Open();
  Tap("Cards/" + ring);
  WaitFor("SkillInfoWindow/Content/Buttons/Select");
  Play(0.4);
  // The details of ring were opened before it was learnt. Their button has to work afterwards
  // without the window being opened again.
  Tap("Cards/" + ring + "/Purchase");
  Play(0.5);
  Tap("SkillInfoWindow/Content/Buttons/Select");
  Play(0.5);
  Press(engine::Key::Digit3);
  EXPECT_EQ(EquippedSkills(), (Ids{cleave, leap, ring}));
}

TEST_F(Skills, LevelUpDoesntInterruptTheChoiceOfASlot) {
  Open();
  Tap("Cards/" + leap);
  WaitFor("SkillInfoWindow/Content/Buttons/Select");
  Tap("Buttons/Select");
  Play(0.4);
  // Enough for a new level, whose window then opens in the middle of the choice.
  Hero().AddExperience(100'000);
  WaitFor("LevelUpWindow/Content/Confirm");
  Tap("LevelUpWindow/Content/Confirm");
  Play(0.4);
  for (const engine::Object* button : Buttons())
    EXPECT_NE(button->Parent()->Name(), "Footer") << button->Name() << " leads away from the choice";
  Tap("Slots/3");
  // The second slot stays empty, because the player's choice counts and not the first free slot.
  EXPECT_EQ(EquippedSkills(), (Ids{cleave, "", leap}));
}

TEST_F(Skills, KeysHighlightTheSkillWhoseDetailsTheyShow) {
  // EquipSkill counts slots from 0, so this is the second one, which the key 2 and the name "2"
  // stand for.
  Hero().EquipSkill(leap, 1);
  Open();
  for (const auto& [key, slot] : {std::pair{engine::Key::Digit1, "1"}, {engine::Key::Digit2, "2"}}) {
    Press(key);
    Play(0.4);
    const engine::Object* chosen = engine::FindShown("Chosen");
    ASSERT_TRUE(chosen);
    EXPECT_EQ(chosen->Parent()->Name(), slot);
  }
}

TEST_F(Skills, UpgradeRaisesTheDamageDuringTheRun) {
  // Adds up the base damage of all payloads in the fighter's own version of leap. The skill is
  // looked up at each call, so the second reading doesn't rely on an object from before the
  // upgrade. Leap must be among the states, even though it is in no slot here.
  const auto damage = [] {
    const auto& states = Fighter().Attacker().skillStates;
    const auto& skill = *std::ranges::find(states, leap, [](const auto& state) { return state.skill->id; })->skill;
    float sum = 0;
    for (const combat::AttackPart& part : skill.parts)
      for (const combat::Payload& payload : part.payloads) sum += payload.baseDamage;
    return sum;
  };
  const float before = damage();
  Hero().UpgradeSkill(leap);
  EXPECT_GT(damage(), before);
}

// The hero puts on a gear set as soon as it arrives from the server.
TEST_F(Skills, DetailsFollowGearThatHasJustArrived) {
  Open();
  Tap("Cards/" + cleave);
  WaitFor("SkillInfoWindow/Content/Buttons/Select");
  const auto damage = [] {
    return engine::FindShown("SkillInfoWindow/Content/Lines/Line/Value")->Need<engine::Label>().Text();
  };
  const std::string before = damage();
  model::EquipTypicalGear(Hero().equipment, {Hero().playerClass, Hero().sex}, 50, Hero().Context().tables);
  Play(0.1);
  EXPECT_NE(damage(), before);
}

TEST_F(Skills, DraggedSkillsAreEquippedAndKeepTheirCooldown) {
  creatures::ActiveSkillState& used = Fighter().Attacker().skillStates.front();
  ASSERT_EQ(used.skill->id, cleave);
  // Starts the cooldown by hand. It has to survive all the moves below, in which cleave goes to
  // the second slot and back.
  used.cooldownStartedTime = engine::Time::Now();
  Open();
  DragOnto("Cards/" + leap, "Slots/2");
  EXPECT_EQ(EquippedSkills(), (Ids{cleave, leap, ""}));
  DragOnto("Slots/1", "Slots/2");
  EXPECT_EQ(EquippedSkills(), (Ids{leap, cleave, ""})) << "the two skills swap slots";
  DragOnto("Cards/" + cleave, "Slots/1");
  EXPECT_EQ(EquippedSkills(), (Ids{cleave, leap, ""})) << "also if the player drags one from the list";
  DragOnto("Cards/" + ring, "Slots/3");
  EXPECT_EQ(EquippedSkills(), (Ids{cleave, leap, ""})) << "a skill must be learned first";

  // Opens the details of cleave, so that there is a window to close when the battle goes on.
  Tap("Cards/" + cleave);
  app::App::FSM().Event(app::Event::GoIntoBattle);
  WaitForState("GameState");
  EXPECT_EQ(Gui().Top(), nullptr) << "the skill's window closes with the screen";
  const auto& buttons = *Gui().Owner().GetInSubtree<ui::ActiveSkillsPanel>();
  // The panel counts from 0: this is the third slot, which stayed empty because ring wasn't
  // learnt.
  EXPECT_EQ(buttons.Skill(2), nullptr);
  ASSERT_NE(buttons.Skill(0), nullptr);
  EXPECT_EQ(buttons.Skill(0)->skill->id, cleave);
  EXPECT_GT(buttons.Skill(0)->TimeLeftToReload(), 0) << "the cooldown continues";
}

TEST_F(Skills, SkillsCanBeForgottenOnceADay) {
  Open();
  Tap("Battle/Forget");
  WaitFor("MessageWindow/Content/Buttons/Confirm");
  Play(0.5);
  Tap("MessageWindow/Content/Buttons/Confirm");
  Play(0.5);
  EXPECT_TRUE(Hero().skills.empty());

  // Gives the hero something to forget again, so that a lack of skills can't be the reason why the
  // button is off.
  Hero().UnlockSkill(cleave);
  Play(0.1);
  TakeScreenshots("skills-forgotten");
  EXPECT_FALSE(engine::FindShown("Battle/Forget")->Need<engine::Button>().CanBePressed())
      << "otherwise, the game would ask first and then refuse";
}

TEST_F(Skills, ForgottenSkillIsNoLongerUsed) {
  creatures::Attacker& attacker = Fighter().Attacker();
  // The attack is prepared before the reset, so the fighter must drop a skill that was already
  // next in line.
  attacker.SetPreparedAttack(attacker.skillStates.front().skill);
  Hero().ResetSkills();
  EXPECT_EQ(attacker.PreparedAttack(), nullptr);
}
