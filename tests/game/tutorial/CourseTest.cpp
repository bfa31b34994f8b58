/*
 * Plays the tutorial against a small model of the game in every order it can find, and checks the
 * list of steps and the gates for consistency. Game wraps a real Course and acts as its context,
 * and the functions after it turn presses and events into changes of a SimulatedState and into
 * calls to the course. StateSearch starts at the character selection, rebuilds a Game from each
 * state it has found, tries the allowed actions and records where they lead. The first tests look
 * through these states for dead ends, missing guidance and heroes who can't die, while the later
 * ones read the steps and gates directly. Whatever has to survive from one action to the next must
 * be in SimulatedState, because nothing else is carried over.
 */
#include "game/tutorial/Course.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <map>
#include <ranges>
#include <set>
#include <unordered_map>

#include "engine/core/Enumeration.h"
#include "game/app/PlayerActions.h"
#include "game/tutorial/Controls.h"
#include "game/tutorial/Lessons.h"
#include "game/tutorial/SavedProgress.h"
#include "game/tutorial/SetGates.h"
#include "game/tutorial/StepIds.h"

using namespace app::actions;
using app::Feature;
using app::LessonRule;
using tutorial::Condition;
using tutorial::Course;
using tutorial::Step;
using tutorial::StepId;
namespace ids = tutorial::ids;

namespace {

// States store positions in this list and courses hold pointers into it, so both only make sense
// together with this one vector, which never changes.
const std::vector<Step> steps = tutorial::AllSteps();

// The step must be an element of `steps` itself, because the index is the distance between
// addresses; a copy would give a meaningless result. One byte is enough for indices up to 255 and
// keeps the states small.
unsigned char IndexOf(const Step& step) {
  return static_cast<unsigned char>(&step - steps.data());
}
unsigned char Beginning() {
  return IndexOf(FindStep(ids::loading, steps));
}

// Takes a Feature or a LessonRule, and asks about the progress of this course rather than about a
// global set of gates, so that many games can be tried side by side.
template <auto gate>
bool IsOpen(const Course& course) {
  return tutorial::IsInRange(gate, course.Progress());
}

// A model of the game with only what matters to the tutorial. It is small enough to try every order of presses, deaths
// and level-ups.

// Screens and windows have the names that they report to the tutorial.
enum class Place : char {
  // The order matters: screens come first, then the fights from Run to ArenaFight, then Dead, the
  // victories and the defeats. IsScreen, IsInFight, ScreenName and AnnounceLevel compare by range,
  // so a new place has to go into its group.
  CharacterSelection,
  MainMenu,
  Equipment,
  Inventory,
  Skills,
  Craft,
  Shop,
  Maze,
  Tower,
  Arena,
  Run,
  Fight,
  MazeFight,
  TowerFight,
  ArenaFight,
  Dead,
  Won,
  MazeWon,
  TowerWon,
  ArenaWon,
  Lost,
  MazeLost,
  TowerLost,
  ArenaLost
};
bool IsScreen(Place place) {
  return place <= Place::Arena;
}
bool IsInFight(Place place) {
  return place >= Place::Run && place <= Place::ArenaFight;
}

enum class Window : char {
  // The order matters here, too. UnrestrictedActions compares with Settings and SlotInfo to decide
  // how much of the screen behind a window can still be pressed. The names are also the ones that
  // the course receives, by way of NameOf.
  None,
  LevelUp,
  SpecialOffer,
  OfflineProgress,
  RewardView,
  CraftResult,
  ItemChanging,
  ConfirmBuyWindow,
  MessageWindowView,
  GemsSelection,
  // These leave the header and footer usable.
  Settings,
  Achievements,
  // These leave the rest of the screen usable, too.
  SlotInfo,
  ItemSharpeningView,
  ItemInfo,
  SkillInfo,
};

// An open window hides the place behind it, so its name wins. Several places share a name: all
// fights are "Ingame", TowerWon comes before Lost and gives "BossDefeated", and MazeLost comes
// after it and gives "DefeatedInterface".
std::string_view ScreenName(Place place, Window window) {
  if (window != Window::None) return engine::NameOf(window);
  if (IsScreen(place)) return engine::NameOf(place);
  if (IsInFight(place)) return "Ingame";
  if (place == Place::Dead) return "DeathInterface";
  return place < Place::Lost ? "BossDefeated" : "DefeatedInterface";
}

// States hold an index into this list, so one step up can skip levels: index 4 is level 6, and
// index 7 is level 10, which is followed by 15. It must stay in ascending order, because reaching
// a level is simulated by adding one to the index.
constexpr int levels[] = {1, 2, 3, 5, 6, 7, 8, 10, 15, 25, 30};  // all those that the tutorial waits for

// One node of the search. Two games with equal states are treated as the same situation, so each
// field that is added multiplies the number of states to try.
struct SimulatedState {
  // `stage` is the saved step of this hero and `globalStage` that of the account. `interrupted`
  // only has a meaning while the course is at the loading step, and is 0 otherwise.
  unsigned char step = 0, interrupted = 0, stage = 0, globalStage = 0;  // indices into `steps`
  Place place = Place::CharacterSelection;
  // `below` is the window that reappears when the upper one closes. It is only set while `window`
  // is set as well.
  Window window = Window::None, below = Window::None;
  // `seenLevel` lags behind `level` until AnnounceLevel opens the window for it.
  char level = 0, seenLevel = 0;  // indices into `levels`
  char sockets = 0;               // of the weapon: 1 if the first is open, 2 if it holds a gem
  // Only true on screens. While the player is in the run itself, or in a fight, the place says so
  // and this is false.
  bool hasRun = false;            // a run continues behind the screens
  bool hasFallen = false;         // there; the player learns of it when they return
  bool isObjectNear = false;      // a usable item
  // The tutorial's target in the shop or the quests is hidden: another tab is open, or no quest is complete.
  bool isTargetHidden = false;
  bool hasLearnedSkill = false, hasUpgradedSkill = false;
  bool operator==(const SimulatedState&) const = default;
};
struct Hash {
  // Hashes the raw bytes, which works because each member is one byte wide and the struct
  // therefore has no padding. A wider member could add padding with arbitrary contents, and equal
  // states would then get different hashes and be stored twice.
  size_t operator()(const SimulatedState& s) const {
    return std::hash<std::string_view>()({reinterpret_cast<const char*>(&s), sizeof s});
  }
};

struct Game : tutorial::TutorialContext {
  // The state comes before the course in the class, so it is already initialized when the course
  // is constructed with this game as its context. The two pointers then put the course back to
  // where the state was recorded.
  explicit Game(const SimulatedState& at) : s(at), course(steps, *this) {
    course.current = &steps[s.step];
    course.interrupted = &steps[s.interrupted];
  }
  // Ends every action of the search. The level is announced first, since its window can move the
  // course on, and only then are the step and the forgotten details read. An interrupted step that
  // no longer matters is stored as 0, as otherwise states that behave alike would differ.
  SimulatedState CurrentState() {
    AnnounceLevel();
    NormalizeFinishedLessons();
    s.step = IndexOf(course.CurrentStep());
    s.interrupted = course.current->id == ids::loading ? IndexOf(*course.interrupted) : 0;
    return s;
  }

  // After a lesson, what the player did in it no longer matters. Forgetting it leaves fewer states to try.
  void NormalizeFinishedLessons() {
    // The values are those of a completed lesson, so a player who passed it in another way
    // continues like one who learned and upgraded the skill.
    if (course.Progress() > ids::upgradeSkill.number) s.hasLearnedSkill = s.hasUpgradedSkill = true;
    if (course.Progress() > ids::chooseGem.number) s.sockets = 2;
  }

  int Level() const { return levels[static_cast<size_t>(s.level)]; }
  int SeenLevel() const override { return levels[static_cast<size_t>(s.seenLevel)]; }
  // Answers from the simulated state. A skill can't be learned if that has already happened or the
  // hero is below level 2, and a socket that holds a gem also counts as unlocked.
  bool Check(Condition condition) const override {
    switch (condition) {
      case Condition::CannotLearnSkill:
        return s.hasLearnedSkill || Level() < 2;
      case Condition::HasUpgradedSkill:
        return s.hasUpgradedSkill;
      case Condition::IsSocketUnlocked:
        return s.sockets >= 1;
      case Condition::HasGemInSocket:
        return s.sockets == 2;
    }
    return false;
  }
  std::string_view VisibleScreen() const { return ScreenName(s.place, s.window); }
  std::string CurrentScreen() const override { return std::string(VisibleScreen()); }
  // The step with the higher number wins, so a new hero doesn't repeat lessons that count for the
  // whole account. With nothing saved, both are at the loading step, and the tutorial starts with
  // the wait for level 2 instead.
  StepId SavedStep() const {
    const StepId ofHero = steps[s.stage].id, ofAccount = steps[s.globalStage].id;
    const StepId latest = ofHero.number < ofAccount.number ? ofAccount : ofHero;
    return latest == ids::loading ? ids::waitForLevel2 : latest;
  }
  // Called by the course. Besides saving, it remembers the step for the check that every step is
  // reached.
  void BeginStep(const Step& step) override {
    begun.insert(step.id.number);
    Save(step);
  }
  // Steps without `resumeAt` leave the saved progress alone, so a restart goes back to the last
  // step that had one. The hero's stage is simply overwritten, even by an earlier step, while the
  // account's stage only moves forward, and only to steps that count for all heroes.
  void Save(const Step& step) {
    if (!step.resumeAt) return;
    const Step& resumeAt = FindStep(*step.resumeAt, steps);
    const unsigned char stage = IndexOf(resumeAt);
    const bool isFurther = step.resumeAt->number > steps[s.globalStage].id.number;
    s.stage = stage;
    if (tutorial::CountsForAllHeroes(resumeAt) && isFurther) s.globalStage = stage;
  }
  // Like `RunScreens`, this doesn't disturb players who have to press a certain control, or to read a report.
  void AnnounceLevel() {
    const bool isDead = s.place == Place::Dead || s.place >= Place::Lost;
    const bool canAnnounce = MayBeInterrupted() && !isDead;
    // The level stays unseen if it can't be announced now, and the next call tries again. Several
    // levels gained in the meantime get one window: from index 2 to 4, the player sees a single
    // announcement.
    if (!canAnnounce || !HasRoomForWindow() || s.seenLevel == s.level) return;
    // This has to come before Open, because the course may ask for SeenLevel while it handles the
    // new window.
    s.seenLevel = s.level;
    Open(Window::LevelUp);
  }
  bool MayBeInterrupted() const { return !course.CurrentStep().isDark && course.CurrentStep().id != ids::loading; }
  // Guards each increment of the level, which would otherwise run past the end of `levels`.
  bool CanReachLevel() const { return s.level + 1 < static_cast<int>(std::size(levels)); }
  bool HasRoomForWindow() const { return s.below == Window::None; }  // this model has two at most

  // The current window moves below the new one. With two windows already open, the lower one would
  // be forgotten, which is why the announcement of a level checks HasRoomForWindow first.
  void Open(Window window) {
    s.below = std::exchange(s.window, window);
    course.Handle(VisibleScreen());
  }
  // The name is taken before the window goes away, as VisibleScreen would otherwise already return
  // what is underneath. By the time the course hears of it, the lower window or the place is
  // visible again.
  void Close() {
    const std::string_view closed = VisibleScreen();
    s.window = std::exchange(s.below, Window::None);
    course.HandleWindowClosed(closed);
  }
  // Changes the place and tells the course in a fixed order: each open window closes, the old
  // screen closes, the new one opens. The course therefore gets the same kind of events whichever
  // button led here.
  void GoTo(Place place) {
    // A hero who fell while the player was elsewhere is found dead on the return to the run. The
    // fall is forgotten as soon as any place other than a screen is entered, because a fight
    // replaces the old run.
    if (place == Place::Run && s.hasFallen) place = Place::Dead;
    if (!IsScreen(place)) s.hasFallen = false;
    while (s.window != Window::None) Close();
    s.isObjectNear = false;
    // This needs the old place, so it is computed before the place changes, but it is only sent
    // afterwards. If the course asks for the current screen while handling it, it gets the new
    // one.
    const std::string closed = tutorial::events::Closed(VisibleScreen());
    // Leaving the run for a screen keeps it going in the background, and walking from screen to
    // screen doesn't end it. Entering a run or a fight clears the flag.
    s.hasRun = IsScreen(place) && (s.hasRun || s.place == Place::Run);
    s.place = place;
    course.Handle(closed);
    s.isTargetHidden = false;
    course.Handle(VisibleScreen());
    // As long as the hall is locked, the player is sent on to the run at once. The call can't
    // recurse further, since the run is not the main menu.
    if (s.place == Place::MainMenu && !IsOpen<Feature::Hall>(course)) return GoTo(Place::Run);
    if (s.place == Place::MainMenu) course.Handle(NoOfflineReport);
  }
  // It waits until the player is in the hall, and no window is open there.
  void OpenReportIfDue() {
    const bool isInHall = s.place == Place::MainMenu && s.window == Window::None;
    if (isInHall && course.CurrentStep().id == ids::loading) Open(Window::OfflineProgress);
  }
  // Keeps the saved stages, the level and what was done with skills and sockets, and drops what
  // only exists while the game is open: windows, the run and objects nearby. The course goes
  // through the loading step again before it resumes.
  void Restart(bool wasLongAway) {
    course.current = &steps[Beginning()];
    course.ResumeAfterLoading(SavedStep());
    s.window = s.below = Window::None;
    s.hasRun = s.hasFallen = s.isObjectNear = false;
    s.place = Place::MainMenu;
    course.Handle("MainMenu");
    // The hours away are worth one level, if there is one left. It counts even if the hall is
    // still locked and the player goes straight to the run without a report.
    if (wasLongAway && CanReachLevel()) ++s.level;
    if (!IsOpen<Feature::Hall>(course)) return GoTo(Place::Run);
    if (wasLongAway) return Open(Window::OfflineProgress);
    course.Handle(NoOfflineReport);
  }
  // Depends on the current step alone. The caller has to check that there is a fight or a run in
  // which the hero could die.
  bool CanDie() const { return !tutorial::IsHeroSafe(course.CurrentStep()); }

  SimulatedState s;
  Course course;
  // Shared by all games of the process and never cleared, since the search creates a new Game for
  // each action. It is only complete after a search has run.
  static inline std::set<int> begun;
};

// Everything that can be pressed or happen on a screen or in a window, by the names that the tutorial uses.

template <Place place>
void GoTo(Game& g) {
  g.GoTo(place);
}
template <Window window>
void Open(Game& g) {
  g.Open(window);
}
// Replaces the window instead of stacking the new one on top, so closing the second doesn't bring
// back the first.
template <Window window>
void Change(Game& g) {
  g.Close();
  g.Open(window);
}
// A report that came due while a window was open in the hall appears once the last window closes.
void Close(Game& g) {
  g.Close();
  g.OpenReportIfDue();
}
// Only closes the windows if the player is already in the hall.
void GoToHall(Game& g) {
  if (g.s.place != Place::MainMenu) return g.GoTo(Place::MainMenu);
  while (g.s.window != Window::None) g.Close();
  g.OpenReportIfDue();
}
// The screen remains the same, so the course gets no event; only the control it points at
// disappears or comes back.
template <bool isOther>
void ChooseTab(Game& g) {
  g.s.isTargetHidden = isOther;
}
void OpenUnfinishedQuests(Game& g) {
  g.s.isTargetHidden = true;
  g.Open(Window::Achievements);
}
void GoToPacks(Game& g) {
  if (g.s.place != Place::Shop) g.GoTo(Place::Shop);
  // Has to follow GoTo, which makes the target visible again on each change of place.
  g.s.isTargetHidden = true;
}
void Nothing(Game&) {}
void Fall(Game& g) {
  g.s.hasFallen = true;
}

template <auto gate>
bool Has(const Game& g) {
  return IsOpen<gate>(g.course);
}
bool Always(const Game&) {
  return true;
}
template <int level>
bool HasReached(const Game& g) {
  return g.Level() >= level;
}
// Having come to the lesson isn't enough: with the gate for the maze open and the hero at level
// 15, a button that asks for 25 stays locked.
template <auto gate, int level>
bool HasLessonAndLevel(const Game& g) {
  return Has<gate>(g) && HasReached<level>(g);
}
bool IsTargetVisible(const Game& g) {
  return !g.s.isTargetHidden;
}
// Offers come uninvited, so they wait while the screen is dark or the course is loading.
bool CanBeOffered(const Game& g) {
  return g.MayBeInterrupted() && Has<Feature::SpecialOffers>(g);
}
bool CanDie(const Game& g) {
  return g.CanDie();
}

// The game was paused for hours, in which the hero has reached a level. Players who were somewhere else are first taken
// to the hall.
void ReturnAfterHours(Game& g) {
  // The course is told first, and OpenReportIfDue then asks whether it is at the loading step. If
  // the settings are open, the report has to wait until they are closed.
  g.course.Handle(OfflineReportDue);
  ++g.s.level;
  g.OpenReportIfDue();
}
bool CanReturnAfterHours(const Game& g) {
  return g.s.place == Place::MainMenu && g.CanReachLevel();
}

void LearnSkill(Game& g) {
  // The flag is set before the event, so that Check already gives the new answer while the course
  // handles it.
  g.s.hasLearnedSkill = true;
  g.course.Handle(SkillLearned);
}
void UpgradeSkill(Game& g) {
  g.s.hasUpgradedSkill = true;
  g.course.Handle(SkillUpgraded);
}
bool CanLearnSkill(const Game& g) {
  return !g.Check(Condition::CannotLearnSkill);
}
bool CanUpgradeSkill(const Game& g) {
  return g.Level() >= 5 && !g.s.hasUpgradedSkill;
}
// A closed socket asks for confirmation, an open one offers the gems, and nothing happens once it
// holds a gem or while the hero is below level 25.
void PressSocket(Game& g) {
  if (g.Level() >= 25 && g.s.sockets != 2) g.Open(g.s.sockets == 0 ? Window::MessageWindowView : Window::GemsSelection);
}
// The socket changes before the window closes, so the course finds it unlocked when it hears of
// the closing. The player is then back at the window with the sockets.
void OpenSocket(Game& g) {
  g.s.sockets = 1;
  g.Close();
}
void SetGem(Game& g) {
  g.s.sockets = 2;
  g.Close();
}

// Players who can't change their gear yet see their skills instead.
void OpenBag(Game& g) {
  g.GoTo(Has<Feature::ItemsInBag>(g) ? Place::Equipment : Place::Skills);
}
// Sets the place directly instead of using GoTo, because the run and the fight are both "Ingame"
// and no screen closes or opens in between.
void UsePortal(Game& g) {
  g.course.Handle(PortalUsed);
  g.s.place = Place::Fight;
  g.s.isObjectNear = false;
}
// The state of the game changes with the victory. The window with the result opens later.
template <Place result>
void Win(Game& g) {
  // While the course handles the victory, it sees the place of the result. The fight is then put
  // back, so that GoTo reports the closing of "Ingame" and not of the result that hasn't opened
  // yet.
  const Place fight = std::exchange(g.s.place, result);
  g.course.Handle(tutorial::events::FightWon);
  g.s.place = fight;
  g.GoTo(result);
}
void ComeNear(Game& g) {
  g.s.isObjectNear = true;
}
void GoAway(Game& g) {
  g.s.isObjectNear = false;
}
void Use(Game& g) {
  g.course.Handle(tutorial::events::ObjectUsed);
  GoAway(g);
}
bool CanComeNear(const Game& g) {
  return Has<Feature::InteractiveItems>(g) && !g.s.isObjectNear;
}
bool IsObjectNear(const Game& g) {
  return g.s.isObjectNear;
}
void CreateHero(Game& g) {
  g.course.Handle("CommonInput");
  g.GoTo(Place::MainMenu);
}

// The name is compared with the path of a step's control, so it must match exactly for a press to
// count. Rows with a certain place apply on that place whatever their window says, and rows for
// any place apply only in their window. Two rows with the same name are different outcomes of one
// press, and the search tries both.
struct PlayerAction {
  Place place;
  Window window;
  std::string_view name;
  void (*execute)(Game&);
  bool (*isPossible)(const Game&) = Always;
};
constexpr Place any{-1};
constexpr Window anyWindow{-1};
constexpr Window none = Window::None;

// Names in parentheses are events, or controls that the tutorial never points at.
constexpr PlayerAction playerActions[] = {
    {any, Window::LevelUp, "(ok)", Close},
    {any, Window::SpecialOffer, "(close)", Close},
    {any, Window::OfflineProgress, "(ok)", Close},
    {any, Window::RewardView, "(ok)", Close},
    {any, Window::Settings, "(close)", Close},
    {any, Window::Settings, "(returns after hours)", ReturnAfterHours, CanReturnAfterHours},
    {any, Window::Achievements, "Things/Row/Claim", Nothing, IsTargetVisible},
    {any, Window::Achievements, "(achievements)", ChooseTab<true>},
    {any, Window::Achievements, "(today's quests)", ChooseTab<false>},
    {any, Window::Achievements, "(quest link to the battle)", GoTo<Place::Run>},
    {any, Window::Achievements, "(quest link to the equipment)", GoTo<Place::Equipment>, Has<Feature::Sharpening>},
    {any, Window::Achievements, "(quest link to the bag)", GoTo<Place::Inventory>, Has<Feature::Recycling>},
    {any, Window::Achievements, "(quest link to the shop)", GoTo<Place::Shop>, Has<Feature::Shop>},
    {any, Window::Achievements, "(quest link to the forge)", GoTo<Place::Craft>, Has<Feature::Crafting>},
    {any, Window::Achievements, "(quest link to the maze)", GoTo<Place::Maze>, Has<Feature::Maze>},
    {any, Window::Achievements, "(quest link to the tower)", GoTo<Place::Tower>, Has<Feature::Tower>},
    {any, Window::Achievements, "(quest link to the arena)", GoTo<Place::Arena>, HasReached<15>},
    {any, Window::Achievements, "(close)", Close},
    {any, Window::CraftResult, "(ok)", Close},
    {any, Window::ItemChanging, "(close)", Close},
    {any, Window::ConfirmBuyWindow, "ConfirmBuyWindow/Content/Buttons/Buy", Close},
    {any, Window::ConfirmBuyWindow, "(close)", Close},
    {any, Window::MessageWindowView, "MessageWindow/Content/Buttons/Confirm", OpenSocket},
    {any, Window::MessageWindowView, "(close)", Close},
    {any, Window::GemsSelection, "GemsSelectionWindow/Content/List/View/Things/Gem", SetGem},
    {any, Window::GemsSelection, "(close)", Close},
    {any, Window::SlotInfo, "SlotInfoWindow/Content/Sockets/Socket0", PressSocket},
    {any, Window::SlotInfo, "SlotInfoWindow/Content/Sharp", Open<Window::ItemSharpeningView>, Has<Feature::Sharpening>},
    {any, Window::SlotInfo, "(other gear)", Open<Window::ItemChanging>},
    {any, Window::SlotInfo, "(close)", Close},
    {any, Window::ItemSharpeningView, "ItemSharpeningWindow/Content/Sharped/Sharp", Nothing},
    {any, Window::ItemSharpeningView, "(close)", Close},
    {any, Window::ItemInfo, "InventoryItemInfoWindow/Content/Card/Buttons/Sell", Close},
    {any, Window::ItemInfo, "InventoryItemInfoWindow/Content/Card/Buttons/Recycle", Change<Window::CraftResult>,
     Has<Feature::Recycling>},
    {any, Window::ItemInfo, "InventoryItemInfoWindow/Content/Card/Buttons/Recycle", Nothing,
     Has<Feature::Recycling>},  // the player declines
    {any, Window::ItemInfo, "(close)", Close},
    {any, Window::SkillInfo, "(learns it)", LearnSkill, CanLearnSkill},
    {any, Window::SkillInfo, "(upgrades it)", UpgradeSkill, CanUpgradeSkill},
    {any, Window::SkillInfo, "(close)", Close},

    {Place::CharacterSelection, none, "(a name)", CreateHero},
    {Place::MainMenu, none, "(to battle)", GoTo<Place::Run>},
    {Place::MainMenu, none, "ScreenFrame/Quests", Open<Window::Achievements>, Has<Feature::Quests>},
    {Place::MainMenu, none, "ScreenFrame/Quests", OpenUnfinishedQuests, Has<Feature::Quests>},
    {Place::MainMenu, none, "(settings)", Open<Window::Settings>},
    {Place::MainMenu, none, "(a reward or news)", Open<Window::RewardView>},
    {Place::MainMenu, none, "(an offer comes)", Open<Window::SpecialOffer>, CanBeOffered},
    {Place::MainMenu, none, "(returns after hours)", ReturnAfterHours, CanReturnAfterHours},
    {Place::MainMenu, none, "HallScreen/Shop", GoTo<Place::Shop>, Has<Feature::Shop>},
    {Place::MainMenu, none, "HallScreen/Craft", GoTo<Place::Craft>, Has<Feature::Crafting>},
    {Place::MainMenu, none, "HallScreen/Maze", GoTo<Place::Maze>, HasLessonAndLevel<Feature::Maze, 25>},
    {Place::MainMenu, none, "HallScreen/Tower", GoTo<Place::Tower>, HasLessonAndLevel<Feature::Tower, 30>},
    {Place::MainMenu, none, "(arena, wheel or portals)", GoTo<Place::Arena>, HasReached<15>},
    {Place::Equipment, none, "Slots/Armguard", Open<Window::SlotInfo>},
    {Place::Equipment, none, "Slots/Weapon", Open<Window::SlotInfo>},
    {Place::Inventory, none, tutorial::lastGear, Open<Window::ItemInfo>},
    {Place::Skills, none, tutorial::learnableSkill, LearnSkill, CanLearnSkill},
    {Place::Skills, none, tutorial::upgradableSkill, UpgradeSkill, CanUpgradeSkill},
    {Place::Skills, none, "(details of a skill)", Open<Window::SkillInfo>},
    {Place::Craft, none, tutorial::legendaryWeapon, Nothing},
    {Place::Craft, none, "CraftScreen/Content/Chosen/Craft", Open<Window::CraftResult>},
    {Place::Craft, none, "CraftScreen/Content/Chosen/Craft", Nothing},  // the player declines
    {Place::Shop, none, "Market/Cards/Good/Buy", Open<Window::ConfirmBuyWindow>, IsTargetVisible},
    {Place::Shop, none, "(market)", ChooseTab<false>},
    {Place::Maze, none, "MazeScreen/Content/Information/Buttons/Fight", GoTo<Place::MazeFight>},
    {Place::Tower, none, "TowerScreen/Content/Buttons/Start", GoTo<Place::TowerFight>},
    {Place::Arena, none, "(fights)", GoTo<Place::ArenaFight>},

    {Place::Run, none, "Corner/Inventory", OpenBag, Has<Feature::GearDuringRun>},
    {Place::Run, none, "Corner/Leave", GoTo<Place::MainMenu>, Has<Feature::Hall>},
    {Place::Run, none, "(settings)", Open<Window::Settings>, [](const Game& g) { return !Has<Feature::Hall>(g); }},
    {Place::Run, none, "(hero in the header)", GoTo<Place::Equipment>, Has<Feature::Hall>},
    {Place::Run, none, "(purse in the header)", GoToPacks, Has<Feature::Shop>},
    {Place::Run, none, "PortalProgress/Portal", UsePortal, Has<Feature::BossPortal>},
    {Place::Run, none, "(comes near an item)", ComeNear, CanComeNear},
    {Place::Run, none, "Notices/BonusEntrance", Use, IsObjectNear},
    {Place::Run, none, "(walks away from the item)", GoAway, IsObjectNear},
    {Place::Run, none, "(dies)", GoTo<Place::Dead>, CanDie},
    {Place::Fight, none, "(wins)", Win<Place::Won>},
    {Place::Fight, none, "(loses)", GoTo<Place::Lost>, CanDie},
    {Place::MazeFight, none, "(wins)", Win<Place::MazeWon>},
    {Place::MazeFight, none, "(loses)", GoTo<Place::MazeLost>, CanDie},
    {Place::MazeFight, none, "(leaves)", GoTo<Place::MainMenu>},
    {Place::TowerFight, none, "(wins)", Win<Place::TowerWon>},
    {Place::TowerFight, none, "(loses)", GoTo<Place::TowerLost>, CanDie},
    {Place::TowerFight, none, "(leaves)", GoTo<Place::MainMenu>},
    {Place::ArenaFight, none, "(wins)", Win<Place::ArenaWon>},
    {Place::ArenaFight, none, "(loses)", GoTo<Place::ArenaLost>},

    {Place::Dead, none, "(resurrects)", GoTo<Place::Run>},
    {Place::Won, none, "(next)", GoTo<Place::Run>},
    {Place::Won, none, "(hall)", GoTo<Place::MainMenu>,
     [](const Game& g) { return !Has<LessonRule::FirstBossIsSpecial>(g); }},
    {Place::Lost, none, "(retry)", GoTo<Place::Run>},
    {Place::Lost, none, "(resurrects)", GoTo<Place::Fight>},
    {Place::Lost, none, "(equipment)", GoTo<Place::Equipment>, Has<Feature::ItemsInBag>},
    {Place::Lost, none, "(skills)", GoTo<Place::Skills>, Has<Feature::Skills>},
    {Place::Lost, none, "(craft)", GoTo<Place::Craft>, Has<Feature::Crafting>},
    {Place::MazeWon, none, "(back)", GoTo<Place::Maze>},
    {Place::MazeLost, none, "(again)", GoTo<Place::MazeFight>},
    {Place::MazeLost, none, "(back)", GoTo<Place::Maze>},
    {Place::TowerWon, none, "(next)", GoTo<Place::TowerFight>},
    {Place::TowerWon, none, "(back)", GoTo<Place::Tower>},
    {Place::TowerLost, none, "(again)", GoTo<Place::TowerFight>},
    {Place::TowerLost, none, "(back)", GoTo<Place::Tower>},
    {Place::ArenaWon, none, "(back)", GoTo<Place::Arena>},
    {Place::ArenaLost, none, "(back)", GoTo<Place::Arena>},
};

// The header and footer of every screen outside a run
constexpr PlayerAction headerAndFooter[] = {
    {any, none, "(hero in the header)", GoTo<Place::Equipment>, Has<Feature::Hall>},
    {any, none, "(purse in the header)", GoToPacks, Has<Feature::Shop>},
    {any, none, "(hall)", GoToHall, Has<Feature::Hall>},
    {any, none, "Footer/Equipment", GoTo<Place::Equipment>, Has<Feature::ItemsInBag>},
    {any, none, "Footer/Inventory", GoTo<Place::Inventory>, Has<Feature::ItemsInBag>},
    {any, none, "Footer/Skills", GoTo<Place::Skills>, Has<Feature::Skills>},
    {any, none, "ScreenFrame/Corner", GoTo<Place::Run>},
};

// Not tied to a place. AllowedActions says when they are possible.
constexpr PlayerAction death{any, anyWindow, "(dies in the background)", Fall};
// Belongs to the window of an item, but is kept out of the table so that a dark screen can't
// filter it out.
constexpr PlayerAction itemLoss{any, Window::ItemInfo, "(the item is gone)", Close};
constexpr PlayerAction levelUp{any, anyWindow, "(reaches a level)", [](Game& g) { ++g.s.level; }};

// Everything that the gates allow, even if the tutorial currently darkens it.
std::vector<const PlayerAction*> UnrestrictedActions(const Game& g) {
  std::vector<const PlayerAction*> all;
  // Relies on the order of Window. With the settings open, only the header and footer can be
  // pressed; with the information on a slot open, the screen behind it can be, too.
  const bool isScreenUsable = g.s.window >= Window::SlotInfo || g.s.window == Window::None;
  const bool isHeaderUsable = g.s.window >= Window::Settings || g.s.window == Window::None;
  for (const PlayerAction& action : playerActions) {
    const bool isHere = action.place == any ? action.window == g.s.window : action.place == g.s.place && isScreenUsable;
    if (isHere && action.isPossible(g)) all.push_back(&action);
  }
  // A run, a fight and the result of a fight have no header or footer here, and neither does the
  // character selection.
  if (IsScreen(g.s.place) && g.s.place != Place::CharacterSelection && isHeaderUsable) {
    for (const PlayerAction& action : headerAndFooter)
      if (action.isPossible(g)) all.push_back(&action);
  }
  return all;
}

// Whether the player is left without guidance in a run or the hall. That is only right while the tutorial waits for a
// level, or for the hero to come near the first item.
bool HasNoGuidance(const Game& g) {
  // Other places and open windows are not judged, so a window that hides the control doesn't count
  // as a lack of guidance.
  const bool isInRunOrHall = (g.s.place == Place::Run || g.s.place == Place::MainMenu) && g.s.window == Window::None;
  const Step& step = g.course.CurrentStep();
  // A step that waits for level 5 may leave a hero at level 3 alone, but not one who has already
  // reached 5. Other steps are only excused while the first item has yet to come near.
  const bool isWaiting =
      step.IsWaiting() ? g.Level() < step.untilLevel : Has<LessonRule::BonusEntranceAppears>(g) && !g.s.isObjectNear;
  if (!isInRunOrHall || isWaiting) return false;
  return std::ranges::none_of(UnrestrictedActions(g),
                              [&](const PlayerAction* action) { return action->name == step.control.path; });
}

// What the player can do or suffer right now, as opposed to what the gates alone would allow.
std::vector<const PlayerAction*> AllowedActions(const Game& g) {
  const Step& step = g.course.CurrentStep();
  std::vector<const PlayerAction*> all = UnrestrictedActions(g);
  // A dark screen leaves only the control that the step points at. If that control isn't available
  // here, nothing is darkened and everything stays possible.
  if (step.isDark) {
    const auto isControl = [&](const PlayerAction* action) { return action->name == step.control.path; };
    if (std::ranges::any_of(all, isControl))
      std::erase_if(all, [&](const PlayerAction* action) { return !isControl(action); });
  }
  // These are added after the filter, because they happen without a press and darkness doesn't
  // stop them.
  if (g.s.window == itemLoss.window) all.push_back(&itemLoss);
  const bool isFighting = g.s.hasRun || IsInFight(g.s.place);
  // A hero in the background falls once at most until the player returns, and not during steps
  // that keep the hero safe.
  if (g.s.hasRun && !g.s.hasFallen && g.CanDie()) all.push_back(&death);
  if (isFighting && g.HasRoomForWindow() && g.CanReachLevel()) all.push_back(&levelUp);
  return all;
}

// Performs one action as the player would see it, and reports a press of the step's control if
// nothing else has moved the tutorial on.
void Do(const PlayerAction& action, Game& g) {
  const Step* step = &g.course.CurrentStep();
  const bool isControl = action.name == step->control.path;
  const bool isOutsideWindows = action.window == none;
  // Pressing something on the screen behind a window closes the window first. On dark steps it
  // stays, and events in the background have `anyWindow`, so they don't close anything either.
  if (isOutsideWindows && !step->isDark) {
    while (g.s.window != Window::None) g.Close();
  }
  action.execute(g);
  // If the action itself already led to another step, a press reported now would be taken as a
  // press in that new step.
  if (isControl && &g.course.CurrentStep() == step) g.course.Handle(tutorial::events::Pressed);
}

// Finds all situations that can arise, and how to get there.
class StateSearch {
 public:
  // The list grows while the loop runs through it, and the loop ends when no state leads to a new
  // one. Because states are tried in the order in which they were found, the first way to each of
  // them is also a shortest one.
  StateSearch() {
    Game start({.step = Beginning(), .stage = Beginning(), .globalStage = Beginning()});
    start.course.Handle("CharacterSelection");
    Reach(start.CurrentState(), 0, "");
    for (size_t i = 0; i < states.size(); ++i) Try(i);
  }

  // Each action gets a fresh Game from the same state, so the outcome of one can't affect the
  // next. The states are read by index every time, since Reach may move the vector to new memory.
  void Try(size_t i) {
    const Game here(states[i]);
    for (const PlayerAction* action : AllowedActions(here)) {
      Game next(states[i]);
      Do(*action, next);
      transitions.push_back({i, Reach(next.CurrentState(), i, action->name)});
    }
    if (states[i].place == Place::CharacterSelection) return;
    // Restarts don't count as a way out.
    const SimulatedState s = states[i];
    Restart(s, i, false, "(restart)");
    Restart(s, i, true, "(restart, a day later)");
    // Another hero starts with level 1 and none of the old hero's progress, except for what was
    // saved for the account.
    Restart({.stage = Beginning(), .globalStage = s.globalStage}, i, false, "(restart with another hero)");
  }

  // Adds the state to the search but no transition, so a situation that only a restart can resolve
  // still counts as stuck.
  void Restart(const SimulatedState& with, size_t from, bool wasLongAway, std::string_view how) {
    Game next(with);
    next.Restart(wasLongAway);
    Reach(next.CurrentState(), from, how);
  }

  // Returns the index of the state, which may have been reached before.
  size_t Reach(const SimulatedState& next, size_t from, std::string_view by) {
    // The value is the position that the state will have if it is new. If it is already known,
    // emplace leaves the old entry untouched, and the first origin is kept.
    const auto [entry, isNew] = indices.emplace(next, states.size());
    if (isNew) {
      states.push_back(next);
      origins.push_back({from, by});
    }
    return entry->second;
  }

  // Goes back from the state to the start and puts each action in front of those found before, so
  // they read in the order of play. Only the last 12 are shown if the way is longer.
  std::string Describe(size_t at) const {
    std::string description;
    const SimulatedState& s = states[at];
    for (int i = 0; at != 0 && i < 12; ++i, at = origins[at].first)
      description = fmt::format("{} > {}", origins[at].second, description);
    return fmt::format("{} in {} after {}", steps[s.step].id.name, ScreenName(s.place, s.window), description);
  }

  // Marks the states at the end, then passes the mark backwards along the transitions until a
  // whole pass changes nothing. Marks are never removed, so this finishes even if the transitions
  // form circles.
  std::vector<char> FindStatesThatReachTheEnd() const {
    std::vector<char> reachesEnd;
    for (const SimulatedState& s : states) reachesEnd.push_back(steps[s.step].id == ids::tutorialEnded);
    for (bool hasChanged = true; hasChanged;) {
      hasChanged = false;
      // Transitions are recorded in the order of their starting states, so going backwards carries
      // a mark further in one pass. With 0 to 1 and 1 to 2, where 2 is the end, one pass marks
      // both 1 and 0; forwards it would take two.
      for (const auto& [from, to] : transitions | std::views::reverse)
        if (reachesEnd[to] && !reachesEnd[from]) reachesEnd[from] = hasChanged = true;
    }
    return reachesEnd;
  }

  std::vector<SimulatedState> states;
  // Parallel to `states`: the state from which each was first reached, and by which action. The
  // entry of state 0 points to itself and ends the way in Describe.
  std::vector<std::pair<size_t, std::string_view>> origins;
  // Pairs of indices into `states`, from and to. The same pair can occur more than once if several
  // actions have the same result.
  std::vector<std::pair<unsigned, unsigned>> transitions;
  std::unordered_map<SimulatedState, size_t, Hash> indices;
};

}  // namespace

TEST(CourseTest, TutorialNeverLeavesThePlayerStuck) {
  const StateSearch search;
  const std::vector<char> reachesEnd = search.FindStatesThatReachTheEnd();
  // Both are keyed by the number of the step, and emplace keeps the entry that is already there.
  // One broken step thus gives one message, and a short way to reproduce it, instead of thousands.
  std::map<int, std::string> stuck, unguided;  // the first of each step
  for (size_t i = 0; i < search.states.size(); ++i) {
    const int step = steps[search.states[i].step].id.number;
    if (!reachesEnd[i]) stuck.emplace(step, search.Describe(i));
    if (HasNoGuidance(Game(search.states[i]))) unguided.emplace(step, search.Describe(i));
  }
  for (const auto& [step, description] : stuck) ADD_FAILURE() << step << ": stuck in " << description;
  for (const auto& [step, description] : unguided) ADD_FAILURE() << step << ": no guidance in " << description;

  // Only meaningful after the search above, whose games have filled `begun`.
  for (const Step& step : steps)
    EXPECT_TRUE(Game::begun.contains(step.id.number)) << step.id.name << " is never reached";
}

// Otherwise, players could leave a lesson open, and their hero would win everything meanwhile.
TEST(CourseTest, HeroesCanDieExceptInTheFightsOfLessons) {
  std::map<int, std::string> immortal;  // the first of each step
  const StateSearch search;
  for (size_t i = 0; i < search.states.size(); ++i) {
    const Place place = search.states[i].place;
    // The arena is left out on purpose of this list, so a step that keeps the hero safe there is
    // reported, like one that does so in a run or while a run continues in the background.
    const bool isLessonFight = place == Place::Fight || place == Place::MazeFight || place == Place::TowerFight;
    const Game game(search.states[i]);
    if ((IsInFight(place) || search.states[i].hasRun) && !isLessonFight && !game.CanDie())
      immortal.emplace(game.course.CurrentStep().id.number, search.Describe(i));
  }
  for (const auto& [step, description] : immortal) ADD_FAILURE() << step << ": " << description;
}

// Players who quit after a victory would fight again, and get another reward.
TEST(CourseTest, VictoriesInLessonsAreSavedImmediately) {
  for (const Step& step : steps) {
    for (const tutorial::Transition& transition : step.transitions) {
      // The step after the victory needs a `resumeAt`, because a step without one doesn't change
      // the saved progress.
      const bool isVictory = transition.event == tutorial::events::FightWon;
      EXPECT_TRUE(!isVictory || FindStep(transition.to, steps).resumeAt) << step.id.name;
    }
  }
}

TEST(CourseTest, StepsOnlyLeadToStepsThatExist) {
  // All numbers are collected before anything is looked up, so a step may lead to one that comes
  // later in the list. An insertion that fails means that two steps have the same number.
  std::set<int> numbers;
  for (const Step& step : steps) EXPECT_TRUE(numbers.insert(step.id.number).second) << step.id.name << " exists twice";

  const auto expectStep = [&](StepId id, const Step& from) {
    EXPECT_TRUE(numbers.contains(id.number)) << from.id.name << " leads to " << id.name;
  };
  for (const Step& step : steps) {
    if (step.skip) expectStep(step.skip->to, step);
    if (step.resumeAt) expectStep(*step.resumeAt, step);
    for (const tutorial::Transition& transition : step.transitions) {
      // `interruptedStep` is exempt, so it needs no entry of its own in the list.
      if (transition.to != ids::interruptedStep) expectStep(transition.to, step);
    }
  }
}

TEST(CourseTest, EveryGateIsClosedBeforeItsLessonAndOpenDuringIt) {
  app::Gates gates;
  std::map<std::string_view, std::set<bool>> states;
  for (const Step& step : steps) {
    // The same gates go through all steps in order, and each one's state is noted after every
    // step.
    SetGates(gates, step, step.id.number);
    for (const auto& [name, feature] : engine::Members<Feature>()) states[name].insert(gates.IsOpen(feature));
    for (const auto& [name, rule] : engine::Members<LessonRule>()) states[name].insert(gates.Applies(rule));
  }
  states.erase(engine::NameOf(LessonRule::ScreenIsDark));  // this depends on the screen
  // A set of bools holds two values at most, so a size of 2 means that the gate was both open and
  // closed at some step. A size of 1 means that no step ever changes it.
  for (const auto& [name, values] : states) EXPECT_EQ(values.size(), 2u) << name;
}

TEST(CourseTest, LockedButtonsNameTheLevelOfTheLesson) {
  app::Gates gates;
  SetLevels(gates, steps);
  // The level comes from the steps, so this number has to change together with the level at which
  // the lesson about the hall begins.
  EXPECT_EQ(gates.LevelOf(Feature::Hall), 7);
}

TEST(CourseTest, FinishedTutorialLeavesNoRestrictions) {
  app::Gates gates;
  // The loading step is applied first, to the same gates, so this also shows that none of its
  // restrictions remain after the end.
  for (const StepId step : {ids::loading, ids::tutorialEnded}) SetGates(gates, FindStep(step, steps), step.number);
  for (const auto& [name, feature] : engine::Members<Feature>()) EXPECT_TRUE(gates.IsOpen(feature)) << name;
  for (const auto& [name, rule] : engine::Members<LessonRule>()) EXPECT_FALSE(gates.Applies(rule)) << name;
}
