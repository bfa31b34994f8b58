#pragma once
#include "game/tutorial/Step.h"

namespace tutorial {

// Buttons shown during a run: the inventory, and the exit to the hall.
constexpr const char *inventoryButton = "Corner/Inventory", *exitButton = "Corner/Leave";

// Builds the steps of a lesson in order. Calls that follow `Step` and the like configure the step added last. The
// lesson's own steps are named without their common prefix.
class Lesson {
 public:
  explicit Lesson(std::string_view name) : prefix(name) {}

  Lesson& Step(int id, std::string_view name);
  Lesson& Wait(int id, std::string_view name, int forLevel, std::string_view to = destinations::next);
  Lesson& Summary(int id, std::string_view text);
  Lesson& OfflineReport(int id, std::string_view name, std::string_view to);
  Lesson& Rate(int id, std::string_view to);
  Lesson& Fight(int id, std::string_view to);  // a boss fight that the player started without being told to
  static constexpr const char* fight = "AwaitingReturnIngameOrDuingeons";  // name of the step that `Fight` adds

  // Six lessons start the same way: wait for a level, wherever the player is, then lead them out of the run.
  struct Beginning {
    int level;
    std::string_view first;            // first step in the hall
    std::string_view leave;            // step that points at the exit of the run
    std::string_view text{};           // text of the `leave` step
    std::string_view screen{};         // the lesson's own screen, if the player may already be there
    std::string_view firstOnScreen{};  // first step on that screen
    bool leavesByInventory = false;    // `leave` points at the inventory button instead of the exit
    // Ids of the steps: waiting for the level on each kind of screen, then leaving the run. `strayed` is for players
    // who go to another screen instead.
    struct {
      int hall, run, elsewhere, boss, leave, strayed, screen = 0;
    } ids;
  };
  Lesson& Begin(const Beginning& beginning);

  Lesson& PointAt(std::string_view control);
  Lesson& Spotlight(std::string_view control);  // also darkens everything except the control
  Lesson& Say(std::string_view text, Side side = Side::Bottom);
  Lesson& Dismissible();  // with a button below the text
  Lesson& Give(Gift gift);
  Lesson& Save(std::string_view step);                   // the next session with this hero resumes there
  Lesson& SaveForAll(std::string_view step);             // with other heroes as well, unless they are further ahead
  Lesson& CanDie();                                      // the hero, during this step
  Lesson& Opens(app::Gate gate);                         // with this step; it stays open unless a step closes it
  Lesson& Opens(app::Gate gate, std::string_view step);  // with one of the steps that `Begin` has added
  Lesson& Closes(app::Gate gate);                        // after this step
  Lesson& On(std::string_view event, std::string_view to = destinations::next, Condition when = Condition::Always);
  Lesson& On(std::initializer_list<std::string_view> events, std::string_view to);
  Lesson& Stay(std::initializer_list<std::string_view> events) { return On(events, destinations::stay); }

  std::vector<tutorial::Step> Steps() const;

 private:
  std::string FullName(std::string_view name) const;  // adds the prefix if the step belongs to this lesson
  tutorial::Step& Last() { return steps.back(); }

  std::string prefix;
  std::vector<tutorial::Step> steps;
};

}  // namespace tutorial
