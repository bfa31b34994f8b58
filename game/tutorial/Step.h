#pragma once
#include <initializer_list>
#include <limits>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "game/app/Gates.h"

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
  Plain,
  Points,         // at a control, or only speaks
  Waits,          // for a level, while the player plays freely
  Summary,        // sums up the lesson, then sends the hero into battle
  OfflineReport,  // until the player has read the report of their offline progress
};

// Events that a step can react to. The others are "fight won", window names ("Shop" when it opens, "Shop closed"
// afterwards) and those in `app::actions`.
namespace events {
constexpr std::string_view pressed = "pressed";  // the step's control was pressed; sent after the control's own action
constexpr std::string_view levelReached = "level";    // the awaited level was reached, and its popup closed
constexpr std::string_view otherWindow = "(window)";  // any window that the step doesn't list
// As soon as the step has begun. If the transition has a condition, it skips the step instead: the step never begins,
// and its gift isn't given.
constexpr std::string_view immediately = "";
}  // namespace events

// Where a transition leads: the name of a step, or one of these.
namespace destinations {
constexpr std::string_view stay = "";
constexpr std::string_view next = "(next)";    // the next step of the lesson
constexpr std::string_view back = "(back)";    // the step that this one interrupted
constexpr std::string_view saved = "(saved)";  // the step at which a saved tutorial resumes
}  // namespace destinations

struct Transition {
  std::string_view event;
  std::string to;
  Condition when = Condition::Always;
  size_t toIndex = 0;  // position of `to` in `AllSteps`
};

struct Step {
  // Position in the course. Decides which gates are open (see `GateRange`). If the hero and the account have saved
  // different steps, the later one counts.
  int id = 0;
  std::string name;  // also used in saves
  Kind kind = Kind::Plain;
  int level = 0;          // the level to wait for
  std::string control{};  // to point at; see `FindControl`
  std::string text{};     // for the speech bubble: a term without its prefix "uilabel_tutorial_"
  Side side = Side::Bottom;
  bool isDismissible = false;  // the player may close the text and take their time
  bool isDark = false;         // darkens everything except the control
  bool canDie = false;         // whether the hero can die
  Gift gift = Gift::None;
  std::string saved{}, savedForAll{};  // where the next session resumes, for this hero and for all others
  std::vector<Transition> transitions{};
  std::vector<app::Gate> opens{}, closes{};  // at the start of the step, and after its end
};

// The steps of all lessons, in order.
std::vector<Step> AllSteps();

size_t IndexOf(std::string_view name, const std::vector<Step>& steps);  // throws if there is none

// The range of step ids during which a gate is open. Gates lock the features that a lesson has yet to introduce.
struct GateRange {
  int first = 0, last = std::numeric_limits<int>::max();
  int level = 0;  // the hero level at which it opens
  bool Has(int id) const { return id >= first && id <= last; }
};
std::map<app::Gate, GateRange> GateRanges(const std::vector<Step>& steps);

}  // namespace tutorial
