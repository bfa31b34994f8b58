#pragma once
#include <initializer_list>
#include <limits>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "game/app/Gates.h"

namespace tutorial {

// What a way depends on, as the player's game answers it.
enum class Fact {
  Always,
  CanLearnFirst,    // the first skill of the list that he sees
  CanLearnShown,    // the one of which he reads
  CanImproveFirst,  // as with learning
  HasLearnt,        // a skill that he doesn't take into battle yet
  TakesAll,         // into battle that he has learnt
  HasImproved,      // any skill at all
  HasOpenSocket,    // in his weapon
  HasGemInSocket,
};

// What a step does for him when it begins.
enum class Gift {
  None,
  Scrolls,       // all that the portal asks for
  SkillGold,     // up to what improving a skill costs at first
  PlainGloves,   // to be taken apart
  GlovesIfNone,  // to be sold
  Goods,         // new ones, and the gold for the first of them and for others
  NextGoods,     // what these cost, as far as he lacks it
  Sharpening,    // what it costs, as far as he lacks it
  Crafting,      // likewise, of the best weapon of his level
  GemAndSocket,  // the gem, and the gold that opens a socket for it
  WayToSkills,   // whose button is still shut
  Promotion,     // of what the shop sells, for a day
  Question,      // what he thinks of the game
};

enum class Side { Top, Middle, Bottom };

enum class Kind {
  Plain,
  Points,   // at a control
  Waits,    // for a level, while the player does what he likes
  Summary,  // says what was learnt, and sends the hero into battle
  Away,     // until the player has read what happened while he was away
};

// What a step hears. All else are the names of windows, "Shop" when it opens and "Shop closed", and of what is told in
// them.
constexpr std::string_view pressed = "pressed";       // the control pointed at, after its own action
constexpr std::string_view level = "level";           // the one waited for is reached, and he has read of it
constexpr std::string_view otherWindow = "(window)";  // any that the step doesn't expect
constexpr std::string_view atOnce = "";

// Where a way leads: a step by its name, or one of these.
constexpr std::string_view stay = "";
constexpr std::string_view next = "(next)";    // in the order in which they are written
constexpr std::string_view back = "(back)";    // to the step that was left for this one
constexpr std::string_view saved = "(saved)";  // where an earlier start has come to

struct Way {
  std::string_view event;
  std::string to;
  Fact when = Fact::Always;
  size_t goal = 0;  // the place of that step among all
};

struct Step {
  int id = 0;        // orders the course
  std::string name;  // as it is saved
  Kind kind = Kind::Plain;
  int level = 0;          // that it waits for
  std::string control{};  // what it points at, as `FindControl` knows it
  std::string text{};     // its term, without the beginning that all have
  Side side = Side::Bottom;
  bool isDismissible = false;  // the player may close what it says, and take his time
  bool isDark = false;         // around the control
  bool isDeadly = false;       // otherwise the hero can't die
  Gift gift = Gift::None;
  std::string saved{}, savedForAll{};  // where the next start goes on: this hero's, and every other's
  std::vector<Way> ways{};
  std::vector<app::Gate> opens{}, closes{};  // when it begins, when it is over
};

// All lessons, one after the other.
std::vector<Step> AllSteps();

size_t PlaceOf(std::string_view name, const std::vector<Step>& steps);  // an error if there is none

// The steps during which a gate is open, by their ids.
struct Opening {
  int first = 0, last = std::numeric_limits<int>::max();
  int level = 0;  // that the hero has by then
  bool Has(int id) const { return id >= first && id <= last; }
};
std::map<app::Gate, Opening> OpeningsOf(const std::vector<Step>& steps);

}  // namespace tutorial
