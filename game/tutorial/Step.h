#pragma once
#include <string_view>
#include <vector>

namespace tutorial {

// Conditions for a transition, checked against the state of the game.
enum class Condition {
  Always,
  CanLearnFirst,         // the first skill in the visible list
  CanLearnShown,         // the skill whose details are open
  CanUpgradeFirst,       // the first skill in the visible list
  HasUnequippedSkill,    // a skill that isn't equipped
  HasEquippedAllSkills,  // every learned skill is equipped
  HasUpgradedSkill,      // any skill
  HasOpenSocket,         // the weapon's first socket
  HasGemInSocket,
};

// What a step does for the player when it begins.
enum class Gift {
  None,
  Scrolls,       // as many as the portal needs
  SkillGold,     // tops up to the price of a first skill upgrade
  PlainGloves,   // to recycle
  GlovesIfNone,  // to sell
  Goods,         // a new stock in the shop, and enough gold to buy the first item and to restock
  RestockGold,   // tops up to the price of restocking the shop
  Sharpening,    // whatever is missing to sharpen the weapon
  Crafting,      // whatever is missing to craft a legendary weapon of the hero's level
  GemAndSocket,  // a gem, and the gold to unlock a socket for it
  OpenSkills,    // opens the skills screen, whose button is still locked
  Promotion,     // a sale in the shop that lasts until midnight
  AskForRating,  // asks the player to rate the game
};

enum class Side { Top, Middle, Bottom };

enum class Kind {
  Plain,          // shows the player what to do next, or just waits for one of its events
  Waits,          // for a level, while the player plays freely
  Detour,         // interrupts another step, for example while a popup is open, and then leads back to it
  Summary,        // sums up the lesson, then sends the hero into battle
  OfflineReport,  // until the player has read the report of their offline progress
};

// Events that a step can react to. There are also:
// - the names of screens and other windows: "Shop" when it opens, and "Shop closed" afterwards
// - what the player does in them (see `app::actions`), such as `SkillLearned`
// - "fight won"
namespace events {
constexpr std::string_view inDungeon = "Ingame";  // the player is in the dungeon, and no window is open
constexpr std::string_view inHall = "MainMenu";   // the player has come to the hall
constexpr std::string_view pressed = "pressed";   // the step's control was pressed; sent after the control's own action
constexpr std::string_view levelReached = "level";         // the awaited level was reached, and its popup closed
constexpr std::string_view immediately = "(immediately)";  // the step has begun
constexpr std::string_view otherWindow = "(window)";       // a window opened that the step doesn't mention
}  // namespace events

// A transition leads to the step of this name, or to one of these.
namespace destinations {
constexpr std::string_view interruptedStep = "(interrupted)";  // the one that a detour has interrupted
constexpr std::string_view savedStep = "(saved)";              // the one at which a saved tutorial resumes
}  // namespace destinations

struct Transition {
  std::string_view event;
  std::string_view to;
  Condition when = Condition::Always;
  size_t toIndex = 0;  // position of `to` among all steps; filled in by `AllSteps`
};

// One step of a lesson. The fields are in the order in which they take effect. All strings are literals, so these views
// always stay valid.
struct Step {
  // Position in the course. Decides which gates are open (see `GateRange`). If the hero and the account have saved
  // different steps, the one with the higher id counts.
  int id = 0;
  std::string_view name;  // also used in saves
  Kind kind = Kind::Plain;
  int level = 0;  // the level to wait for, if the step waits for one

  // If the player already knows what the step teaches, `skipTo` begins instead.
  Condition skipIf = Condition::Always;  // only checked if there is a `skipTo`
  std::string_view skipTo{};

  Gift gift = Gift::None;

  // Saves the progress: the next session resumes at this step. Empty saves nothing.
  std::string_view resumeAt{};
  bool countsForAllHeroes = false;  // other heroes resume there as well, unless they are further ahead

  // What the player sees: a hand points at the control, and the moth says the text.
  std::string_view control{};  // see `FindControl`
  bool isDark = false;         // darkens everything except the control, so that nothing else can be pressed
  std::string_view text{};     // a term without its prefix "uilabel_tutorial_"
  Side side = Side::Bottom;    // where the text appears
  bool isDismissible = false;  // the player may close the text and take their time

  bool canDie = false;  // whether the hero can die

  // What ends the step: the first transition whose event happens while its condition is true. One that leads to the
  // step itself changes nothing.
  std::vector<Transition> transitions{};
  // Events that are expected, but change nothing. An event that is listed here as well as under `transitions` is
  // ignored as long as the condition of its transition is false. One that is listed nowhere is reported to analytics.
  std::vector<std::string_view> ignores{};
};

size_t IndexOf(std::string_view name, const std::vector<Step>& steps);  // throws if there is none

}  // namespace tutorial
