#pragma once
#include <optional>
#include <string_view>
#include <vector>

namespace tutorial {

// `StepIds.h` lists the ids of all steps.
struct StepId {
  // The position in the course, which tells who is further ahead and which gates are open (see `GateRange`).
  int number = 0;
  std::string_view name;
  bool operator==(const StepId& other) const { return number == other.number; }
};

// What the player knows or has, checked at the moment when it matters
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

enum class Kind {
  Plain,          // most steps: they show the player what to do, or wait for something to happen
  Waits,          // the player plays freely until the hero has reached the step's `level`
  Detour,         // the player does something else for a moment, and then returns to the interrupted step
  Popup,          // a detour while a popup is open; it doesn't count as progress
  Summary,        // sums up the lesson, then sends the hero into battle
  OfflineReport,  // the player reads the report of their offline progress
};

// Events are everything that happens in the game:
// - A window or a screen opens: its name, such as "Shop".
// - It closes: "Shop closed".
// - The player does something in it: see `app::actions`, such as `SkillLearned`.
// - "fight won", and these:
namespace events {
constexpr std::string_view inDungeon = "Ingame";  // the player is in the dungeon, and no window is open
constexpr std::string_view inHall = "MainMenu";   // the player has come to the hall
constexpr std::string_view pressed = "pressed";   // the step's control was pressed; sent after the control's own action
constexpr std::string_view levelReached = "level";         // the awaited level was reached, and its popup closed
constexpr std::string_view immediately = "(immediately)";  // the step has begun
constexpr std::string_view otherWindow = "(window)";       // a window opened for which the step has no transition
}  // namespace events

// When the event happens and the condition is true, the step `to` begins. A transition from a step to itself changes
// nothing.
struct Transition {
  std::string_view event;
  StepId to;
  Condition when = Condition::Always;
};

// Transitions can also lead here.
constexpr StepId interruptedStep{-100, "(interrupted)"};  // ends a detour: back to the step before it
constexpr StepId savedStep{-101, "(saved)"};              // the step at which a saved tutorial resumes

// If the player already knows what a step teaches, another one begins instead.
struct Skip {
  Condition when;
  StepId to;
};

// One step of a lesson. The fields are in the order in which they take effect.
struct Step {
  StepId id;
  Kind kind = Kind::Plain;
  int level = 0;               // for `Kind::Waits`: the level that the hero has to reach
  std::optional<Skip> skip{};  // checked when the step is about to begin
  Gift gift = Gift::None;

  // Saves the player's progress: the next session starts with this step. If empty, the last one saved still counts.
  std::optional<StepId> resumeAt{};
  bool countsForAllHeroes = false;  // other heroes start there as well, unless they are further ahead

  // What the player sees: a hand points at the control, and the moth says the text.
  std::string_view control{};  // see `FindControl`
  bool isDark = false;         // darkens everything except the control, so that nothing else can be pressed
  std::string_view text{};     // a term without its prefix "uilabel_tutorial_"
  bool isTextAtTop = false;    // instead of at the bottom, if there is space
  bool isDismissible = false;  // the player may close the text and take their time

  bool canDie = false;  // whether the hero can die

  // What ends the step: the first of these whose event happens while its condition is true. All other events change
  // nothing.
  std::vector<Transition> transitions{};
};

}  // namespace tutorial
