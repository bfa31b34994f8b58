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
  // The first skill in the visible list
  CanLearnFirst,
  CannotLearnFirst,
  CanUpgradeFirst,
  CannotUpgradeFirst,
  // The skill whose window is open
  CanLearnShown,
  CannotLearnShown,
  // All of the hero's skills
  HasUnequippedSkill,
  HasEquippedAllSkills,
  HasUpgradedSkill,
  // The weapon's first socket
  IsSocketLocked,
  IsSocketEmpty,
  HasGemInSocket,
};

// What a step does when it begins, mostly to make sure that the player can follow the lesson
enum class Effect {
  None,
  GiveScrolls,              // as many as the portal needs
  GiveSkillGold,            // tops up to the price of a first skill upgrade
  GivePlainGloves,          // to recycle
  GiveGlovesIfNone,         // to sell
  RestockShop,              // also gives enough gold to buy the first item and to restock the shop again
  GiveRestockGold,          // tops up to the price of restocking the shop
  GiveSharpeningMaterials,  // whatever is missing to sharpen the weapon
  GiveCraftingMaterials,    // whatever is missing to craft a legendary weapon of the hero's level
  GiveGemAndGold,           // a gem, and the gold to unlock a socket for it
  OpenSkills,               // opens the skills screen, whose button is still locked
  StartPromotion,           // a sale in the shop that lasts until midnight
  AskForRating,             // asks the player to rate the game
};

enum class Kind {
  Plain,          // most steps
  Detour,         // the player does something else for a moment, and then returns to the interrupted step
  Popup,          // a detour while a popup is open; it doesn't count as progress
  Summary,        // sums up the lesson, then sends the hero into battle
  OfflineReport,  // the player reads the report of their offline progress
};

// Events are everything that happens in the game:
// - A window or a screen opens: its name, such as "Shop".
// - It closes: "Shop closed".
// - The player does something in it: see `app::actions`, such as `SkillLearned`.
// - And these:
namespace events {
constexpr std::string_view InDungeon = "Ingame";  // the player is in the dungeon, and no window is open
constexpr std::string_view InHall = "MainMenu";   // the player has come to the hall
constexpr std::string_view FightWon = "fight won";
constexpr std::string_view Pressed = "pressed";  // the step's control was pressed; sent after the control's own action
constexpr std::string_view LevelReached = "level";         // the awaited level was reached, and its popup closed
constexpr std::string_view Immediately = "(immediately)";  // the step has begun
constexpr std::string_view OtherWindow = "(window)";       // a window opened for which the step has no transition
}  // namespace events

// When the event happens and the condition is true, the step `to` begins. If that is the current step, nothing changes.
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
  int untilLevel = 0;          // if set, the player plays freely until the hero has reached this level
  std::optional<Skip> skip{};  // checked when the step is about to begin
  Effect effect = Effect::None;

  // Saves the player's progress: the next session starts with this step. If empty, the last one saved still counts.
  std::optional<StepId> resumeAt{};
  // If a session can start with this step: other heroes of the account start there as well, unless they are further
  // ahead.
  bool isForAllHeroes = false;

  // What the player sees: a hand points at the control, and the moth says the text.
  std::string_view control{};  // see `FindControl`
  bool isDark = false;         // darkens everything except the control, so that nothing else can be pressed
  std::string_view text{};     // a term without its prefix "uilabel_tutorial_"
  bool isTextAtTop = false;    // instead of at the bottom, if there is space
  bool isDismissible = false;  // the player may close the text and take their time

  bool canDie = false;  // whether the hero can die; between two lessons, they always can

  // What ends the step. All other events change nothing.
  std::vector<Transition> transitions{};

  bool WaitsForLevel() const { return untilLevel > 0; }  // a waiting step, between two lessons
  bool IsDetour() const { return kind == Kind::Detour || kind == Kind::Popup; }
};

}  // namespace tutorial
