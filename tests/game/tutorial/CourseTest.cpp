#include "game/tutorial/Course.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <map>
#include <ranges>
#include <set>
#include <unordered_map>

#include "engine/core/Enumeration.h"
#include "game/app/Told.h"
#include "game/tutorial/Controls.h"

using namespace app::told;
using app::Gate;
using tutorial::Course;
using tutorial::Fact;
using tutorial::Kind;
using tutorial::Step;

namespace {

const std::vector<Step> steps = tutorial::AllSteps();
const std::map<Gate, tutorial::Opening> openings = tutorial::OpeningsOf(steps);

template <Gate gate>
bool IsOpen(const Course& course) {
  static const tutorial::Opening opening = openings.at(gate);
  return opening.Has(course.Id());
}

// A model of the game with only what matters to the tutorial. It is small enough to try every order of presses, deaths
// and level-ups.

// Screens and windows have the names that they report to the tutorial.
enum class Place : char {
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
  SlotChoice,
  // These leave the header and footer usable.
  Settings,
  Achievements,
  // These leave the rest of the screen usable, too.
  SlotInfo,
  ItemSharpeningView,
  ItemInfo,
  SkillInfo,
};

std::string_view Told(Place place, Window window) {
  if (window != Window::None) return engine::NameOf(window);
  if (IsScreen(place)) return engine::NameOf(place);
  if (IsInFight(place)) return "Ingame";
  if (place == Place::Dead) return "DeathInterface";
  return place < Place::Lost ? "BossDefeated" : "DefeatedInterface";
}

constexpr int levels[] = {1, 2, 3, 5, 6, 7, 8, 10, 15, 25, 30};  // all those that the tutorial waits for

struct Situation {
  unsigned char step = 0, left = 0, stage = 0, stageOfAll = 0;  // indices into `steps`
  Place place = Place::CharacterSelection;
  Window window = Window::None, below = Window::None;
  char level = 0, sockets = 0;  // the weapon's sockets: 1 if the first is open, 2 if it holds a gem
  bool owesLevelUp = false;
  bool hasRun = false;       // a run continues behind the screens
  bool isThingNear = false;  // a usable item
  // The tutorial's target in the shop or the quests is hidden: another tab is open, or no quest is complete.
  bool isOutOfSight = false;
  // The selected tab of the skills. The hero starts with a fire skill, and learns one of air.
  enum : char { Fire, Air, Water } element = Fire;
  bool hasLearnt = false, takesAll = true, hasImproved = false;
  bool operator==(const Situation&) const = default;
};
struct Hash {
  size_t operator()(const Situation& s) const {
    return std::hash<std::string_view>()({reinterpret_cast<const char*>(&s), sizeof s});
  }
};

struct Game : tutorial::Pupil {
  explicit Game(const Situation& at) : s(at), course(steps, "LoadingState", *this) {
    course.at = {.step = s.step, .left = s.left, .owesLevelUp = s.owesLevelUp};
  }
  Situation Now() {
    ForgetWhatIsOver();
    s.step = static_cast<unsigned char>(course.at.step);
    s.left = static_cast<unsigned char>(course.at.left);
    s.owesLevelUp = course.at.owesLevelUp;
    return s;
  }

  void ForgetWhatIsOver() {
    constexpr int lastWithSkills = 535, lastWithSockets = 1365;
    if (course.Id() > lastWithSkills) s.element = s.Fire, s.hasLearnt = s.takesAll = s.hasImproved = true;
    if (course.Id() > lastWithSockets) s.sockets = 2;
  }

  int Level() const override { return levels[static_cast<size_t>(s.level)]; }
  bool Is(Fact fact) const override {
    switch (fact) {
      case Fact::Always:
        return true;
      case Fact::CanLearnFirst:
      case Fact::CanLearnShown:
        return s.element == s.Air && !s.hasLearnt && Level() >= 2;
      case Fact::CanImproveFirst:
        return Level() >= 5 && !s.hasImproved && (s.element == s.Fire || (s.element == s.Air && s.hasLearnt));
      case Fact::HasLearnt:
        return !s.takesAll;
      case Fact::TakesAll:
        return s.takesAll;
      case Fact::HasImproved:
        return s.hasImproved;
      case Fact::HasOpenSocket:
        return s.sockets == 1;
      case Fact::HasGemInSocket:
        return s.sockets == 2;
    }
    return false;
  }
  std::string_view Seen() const { return Told(s.place, s.window); }
  std::string Where() const override { return std::string(Seen()); }
  std::string Stage() const override {
    const Step& latest = steps[steps[s.stage].id < steps[s.stageOfAll].id ? s.stageOfAll : s.stage];
    return latest.id > 0 ? latest.name : "Loading.AwaitingLevel2";
  }
  void Begin(const Step& step) override {
    begun.insert(step.id);
    if (!step.saved.empty()) s.stage = static_cast<unsigned char>(PlaceOf(step.saved, steps));
    if (!step.savedForAll.empty()) {
      const size_t stage = PlaceOf(step.savedForAll, steps);
      if (steps[s.stageOfAll].id < steps[stage].id) s.stageOfAll = static_cast<unsigned char>(stage);
    }
    if (step.control == tutorial::learntSkill) s.element = s.Air;
    isLedToSkills = step.gift == tutorial::Gift::WayToSkills;
    if (step.gift == tutorial::Gift::Question) course.Hear(GameRated);
  }
  void ShowLevelUp() override { Open(Window::LevelUp); }

  void Open(Window window) {
    s.below = std::exchange(s.window, window);
    course.HearOfWindow(Seen());
  }
  void Close() {
    const std::string_view closed = Seen();
    s.window = std::exchange(s.below, Window::None);
    course.HearOfClosing(closed);
  }
  void GoTo(Place place) {
    while (s.window != Window::None) Close();
    if (std::exchange(s.isThingNear, false)) course.Hear(ThingGone);
    course.Hear(fmt::format("{} closed", Seen()));
    s.hasRun = IsScreen(place) && (s.hasRun || s.place == Place::Run);
    s.place = place;
    s.isOutOfSight = false;
    course.HearOfWindow(Seen());
    if (s.place == Place::MainMenu) course.Hear(NothingFromAway);
    if (s.place == Place::MainMenu && !IsOpen<Gate::IsMainMenuAvailable>(course)) GoTo(Place::Run);
    if (std::exchange(isLedToSkills, false)) GoTo(Place::Skills);
  }
  void Restart(bool wasLongAway) {
    course.at = {.step = PlaceOf("LoadingState", steps)};
    s.window = s.below = Window::None;
    s.hasRun = s.isThingNear = false;
    s.place = Place::MainMenu;
    course.HearOfWindow("MainMenu");
    if (!IsOpen<Gate::IsMainMenuAvailable>(course)) return GoTo(Place::Run);
    if (wasLongAway) return Open(Window::OfflineProgress);
    course.Hear(NothingFromAway);
  }
  bool CanDie() const { return course.Now().isDeadly || IsOpen<Gate::IsCanDeath>(course); }

  Situation s;
  Course course;
  bool isLedToSkills = false;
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
template <Window window>
void Change(Game& g) {
  g.Close();
  g.Open(window);
}
void Close(Game& g) {
  g.Close();
}
// Only closes the windows if the player is already in the hall.
void GoToHall(Game& g) {
  if (g.s.place != Place::MainMenu) return g.GoTo(Place::MainMenu);
  while (g.s.window != Window::None) g.Close();
}
template <bool isOther>
void ChooseTab(Game& g) {
  g.s.isOutOfSight = isOther;
}
void OpenUndoneQuests(Game& g) {
  g.s.isOutOfSight = true;
  g.Open(Window::Achievements);
}
void GoToPacks(Game& g) {
  if (g.s.place != Place::Shop) g.GoTo(Place::Shop);
  g.s.isOutOfSight = true;
}
void Nothing(Game&) {}

template <Gate gate>
bool Has(const Game& g) {
  return IsOpen<gate>(g.course);
}
bool HasWayToGear(const Game& g) {
  return Has<Gate::IsSlotInteractive>(g) && !Has<Gate::IsKeptAtSkills>(g);
}
bool Always(const Game&) {
  return true;
}
template <int level>
bool HasReached(const Game& g) {
  return g.Level() >= level;
}
bool IsInSight(const Game& g) {
  return !g.s.isOutOfSight;
}
bool CanBeOffered(const Game& g) {
  return g.course.Now().kind == Kind::Waits && Has<Gate::CanShowSpecialOffer>(g);
}
bool CanDie(const Game& g) {
  return g.CanDie();
}

void Learn(Game& g) {
  g.s.hasLearnt = true, g.s.takesAll = false;
  g.course.Hear(SkillLearnt);
}
void Improve(Game& g) {
  g.s.hasImproved = true;
  g.course.Hear(SkillImproved);
}
bool CanLearn(const Game& g) {
  return g.Is(Fact::CanLearnFirst);
}
bool CanImprove(const Game& g) {
  return g.Is(Fact::CanImproveFirst);
}
template <auto element>
void ChooseElement(Game& g) {
  g.s.element = element;
  g.course.Hear(ElementChosen);
}
void Equip(Game& g) {
  g.s.window = Window::None;
  g.s.takesAll |= g.s.element == g.s.Air;
  g.course.Hear(SlotChosen);
}
void ChooseSlot(Game& g) {
  g.s.window = Window::SlotChoice;
  g.course.Hear(SlotWanted);
}
void LeaveChoice(Game& g) {
  g.s.window = Window::None;
  g.course.Hear(SlotChoiceLeft);
}
bool CanChooseSlot(const Game& g) {
  return g.s.element == g.s.Fire || (g.s.element == g.s.Air && g.s.hasLearnt);
}
bool HasNew(const Game& g) {
  return g.s.element == g.s.Air && !g.s.takesAll;
}

void PressSocket(Game& g) {
  if (g.Level() >= 25 && g.s.sockets != 2) g.Open(g.s.sockets == 0 ? Window::MessageWindowView : Window::GemsSelection);
}
template <char sockets>
void Socket(Game& g) {
  g.s.sockets = sockets;
  g.Close();
}

void OpenBag(Game& g) {
  g.course.Hear(BagPressed);
  g.GoTo(Has<Gate::IsSlotInteractive>(g) ? Place::Equipment : Place::Skills);
}
void UsePortal(Game& g) {
  g.course.Hear(PortalUsed);
  g.s.place = Place::Fight;
  g.s.isThingNear = false;
}
void WinFight(Game& g) {
  g.course.Hear("fight won");
  g.GoTo(Place::Won);
}
void ComeNear(Game& g) {
  g.s.isThingNear = true;
  g.course.Hear(ThingNear);
}
void GoAway(Game& g) {
  g.s.isThingNear = false;
  g.course.Hear(ThingGone);
}
void Use(Game& g) {
  g.course.Hear(ThingUsed);
  GoAway(g);
}
bool CanComeNear(const Game& g) {
  return Has<Gate::IsSpawnInteractiveItems>(g) && !g.s.isThingNear;
}
bool IsThingNear(const Game& g) {
  return g.s.isThingNear;
}
void PressSlot(Game& g) {
  g.Open(Has<Gate::IsSlotEquipInteractive>(g) ? Window::SlotInfo : Window::ItemChanging);
}
void CreateHero(Game& g) {
  g.course.HearOfWindow("CommonInput");
  g.GoTo(Place::MainMenu);
}

struct Press {
  Place place;
  Window window;
  std::string_view what;
  void (*act)(Game&);
  bool (*can)(const Game&) = Always;
};
constexpr Place any{-1};
constexpr Window anyWindow{-1};
constexpr Window none = Window::None;

constexpr Press presses[] = {
    {any, Window::LevelUp, "(ok)", Close},
    {any, Window::SpecialOffer, "(close)", Close},
    {any, Window::OfflineProgress, "(ok)", Close},
    {any, Window::RewardView, "(ok)", Close},
    {any, Window::Settings, "(close)", Close},
    {any, Window::Achievements, "Things/Row/Claim", Nothing, IsInSight},
    {any, Window::Achievements, "(achievements)", ChooseTab<true>},
    {any, Window::Achievements, "(today's quests)", ChooseTab<false>},
    {any, Window::Achievements, "(quest link to the battle)", GoTo<Place::Run>},
    {any, Window::Achievements, "(quest link to the equipment)", GoTo<Place::Equipment>, Has<Gate::IsCanSharp>},
    {any, Window::Achievements, "(quest link to the bag)", GoTo<Place::Inventory>, Has<Gate::IsRecycleItemInteractive>},
    {any, Window::Achievements, "(quest link to the shop)", GoTo<Place::Shop>, Has<Gate::IsOpenShop>},
    {any, Window::Achievements, "(quest link to the forge)", GoTo<Place::Craft>, Has<Gate::IsOpenCraft>},
    {any, Window::Achievements, "(quest link to the maze)", GoTo<Place::Maze>, Has<Gate::IsMazeOpen>},
    {any, Window::Achievements, "(quest link to the tower)", GoTo<Place::Tower>, Has<Gate::IsTowerOpen>},
    {any, Window::Achievements, "(quest link to the arena)", GoTo<Place::Arena>, HasReached<15>},
    {any, Window::Achievements, "(close)", Close},
    {any, Window::CraftResult, "(ok)", Close},
    {any, Window::ItemChanging, "ItemChangingView/Content/Inventory/View/Things/Card/Equip", Nothing},
    {any, Window::ItemChanging, "ItemChangingView/Content/Close", Close},
    {any, Window::ConfirmBuyWindow, "ConfirmBuyWindow/Content/Buttons/Buy", Close},
    {any, Window::ConfirmBuyWindow, "(close)", Close},
    {any, Window::MessageWindowView, "MessageWindowView/Content/Buttons/Confirm", Socket<1>},
    {any, Window::MessageWindowView, "(close)", Close},
    {any, Window::GemsSelection, "GemsSelectionView/Content/List/View/Things/Gem", Socket<2>},
    {any, Window::GemsSelection, "(close)", Close},
    {any, Window::SlotChoice, tutorial::freeSlot, Equip},
    {any, Window::SlotChoice, "(cancel)", LeaveChoice},
    {any, Window::SlotInfo, "SlotInfoView/Content/Sockets/Socket0", PressSocket},
    {any, Window::SlotInfo, "SlotInfoView/Content/Sharp", Change<Window::ItemSharpeningView>, Has<Gate::IsCanSharp>},
    {any, Window::SlotInfo, "(other gear)", Change<Window::ItemChanging>},
    {any, Window::SlotInfo, "(close)", Close},
    {any, Window::ItemSharpeningView, "ItemSharpeningView/Content/Sharped/Sharp", Nothing},
    {any, Window::ItemSharpeningView, "(close)", Close},
    {any, Window::ItemInfo, "InventoryItemInfoView/Content/Card/Buttons/Sell", Close, Has<Gate::IsSellItemInteractive>},
    {any, Window::ItemInfo, "InventoryItemInfoView/Content/Card/Buttons/Recycle", Change<Window::CraftResult>,
     Has<Gate::IsRecycleItemInteractive>},
    {any, Window::ItemInfo, "InventoryItemInfoView/Content/Card/Buttons/Recycle", Nothing,
     Has<Gate::IsRecycleItemInteractive>},  // the player declines
    {any, Window::ItemInfo, "(close)", Close},
    {any, Window::SkillInfo, "SkillInfoView/Content/Buttons/Purchase", Learn, CanLearn},
    {any, Window::SkillInfo, "SkillInfoView/Content/Buttons/Purchase", Improve, CanImprove},
    {any, Window::SkillInfo, "SkillInfoView/Content/Buttons/Select", ChooseSlot, CanChooseSlot},
    {any, Window::SkillInfo, "(close)", Close},

    {Place::CharacterSelection, none, "(a name)", CreateHero},
    {Place::MainMenu, none, "(to battle)", GoTo<Place::Run>},
    {Place::MainMenu, none, "PlayerInterface/Quests", Open<Window::Achievements>, Has<Gate::IsQuestButtonInteractive>},
    {Place::MainMenu, none, "PlayerInterface/Quests", OpenUndoneQuests, Has<Gate::IsQuestButtonInteractive>},
    {Place::MainMenu, none, "(settings)", Open<Window::Settings>},
    {Place::MainMenu, none, "(a reward or news)", Open<Window::RewardView>},
    {Place::MainMenu, none, "(an offer comes)", Open<Window::SpecialOffer>, CanBeOffered},
    {Place::MainMenu, none, "MenuView/Shop", GoTo<Place::Shop>, Has<Gate::IsOpenShop>},
    {Place::MainMenu, none, "MenuView/Craft", GoTo<Place::Craft>, Has<Gate::IsOpenCraft>},
    {Place::MainMenu, none, "MenuView/Maze", GoTo<Place::Maze>, Has<Gate::IsMazeOpen>},
    {Place::MainMenu, none, "MenuView/Tower", GoTo<Place::Tower>, Has<Gate::IsTowerOpen>},
    {Place::MainMenu, none, "(arena, wheel or portals)", GoTo<Place::Arena>, HasReached<15>},
    {Place::Equipment, none, "Slots/Armguard", PressSlot},
    {Place::Equipment, none, "Slots/Weapon", PressSlot},
    {Place::Inventory, none, tutorial::leastGear, Open<Window::ItemInfo>},
    {Place::Skills, none, "Tabs/Air", ChooseElement<Situation::Air>},
    {Place::Skills, none, tutorial::improvableTab, ChooseElement<Situation::Fire>},
    {Place::Skills, none, "(another element)", ChooseElement<Situation::Water>},
    {Place::Skills, none, "Main/Cards/*/Purchase", Learn, CanLearn},
    {Place::Skills, none, "Main/Cards/*/Purchase", Improve, CanImprove},
    {Place::Skills, none, tutorial::learntSkill, Open<Window::SkillInfo>, HasNew},
    {Place::Skills, none, "(another skill)", Open<Window::SkillInfo>},
    {Place::Skills, none, "(drags it into a slot)", Equip, HasNew},
    {Place::Craft, none, tutorial::legendaryWeapon, Nothing},
    {Place::Craft, none, "CraftView/Content/Chosen/Craft", Open<Window::CraftResult>},
    {Place::Craft, none, "CraftView/Content/Chosen/Craft", Nothing},  // the player declines
    {Place::Shop, none, "Market/Cards/Good/Buy", Open<Window::ConfirmBuyWindow>, IsInSight},
    {Place::Shop, none, "Supply/Buttons/Refresh", Nothing, IsInSight},
    {Place::Shop, none, "(market)", ChooseTab<false>},
    {Place::Maze, none, "MazeInterface/Content/Information/Buttons/Fight", GoTo<Place::MazeFight>},
    {Place::Tower, none, "TowerInterface/Content/Buttons/Start", GoTo<Place::TowerFight>},
    {Place::Arena, none, "(fights)", GoTo<Place::ArenaFight>},

    {Place::Run, none, "Corner/Inventory", OpenBag, Has<Gate::IsInventoryButtonInteractive>},
    {Place::Run, none, "Corner/Leave", GoTo<Place::MainMenu>, Has<Gate::IsMainMenuAvailable>},
    {Place::Run, none, "(settings)", Open<Window::Settings>,
     [](const Game& g) { return !Has<Gate::IsMainMenuAvailable>(g); }},
    {Place::Run, none, "(hero in the header)", GoTo<Place::Equipment>, Has<Gate::IsMainMenuAvailable>},
    {Place::Run, none, "(purse in the header)", GoToPacks, Has<Gate::IsOpenShop>},
    {Place::Run, none, "Way/Portal", UsePortal, Has<Gate::PortalButtonActive>},
    {Place::Run, none, "(comes near an item)", ComeNear, CanComeNear},
    {Place::Run, none, "Notices/BonusEntrance", Use, IsThingNear},
    {Place::Run, none, "(walks away from the item)", GoAway, IsThingNear},
    {Place::Run, none, "(dies)", GoTo<Place::Dead>, CanDie},
    {Place::Fight, none, "(wins)", WinFight},
    {Place::Fight, none, "(loses)", GoTo<Place::Lost>, CanDie},
    {Place::MazeFight, none, "(wins)", GoTo<Place::MazeWon>},
    {Place::MazeFight, none, "(loses)", GoTo<Place::MazeLost>, CanDie},
    {Place::MazeFight, none, "(leaves)", GoTo<Place::MainMenu>},
    {Place::TowerFight, none, "(wins)", GoTo<Place::TowerWon>},
    {Place::TowerFight, none, "(loses)", GoTo<Place::TowerLost>, CanDie},
    {Place::TowerFight, none, "(leaves)", GoTo<Place::MainMenu>},
    {Place::ArenaFight, none, "(wins)", GoTo<Place::ArenaWon>},
    {Place::ArenaFight, none, "(loses)", GoTo<Place::ArenaLost>},

    {Place::Dead, none, "(resurrects)", GoTo<Place::Run>},
    {Place::Won, none, "(next)", GoTo<Place::Run>},
    {Place::Won, none, "(hall)", GoTo<Place::MainMenu>,
     [](const Game& g) { return !Has<Gate::IsFirstBossTutorial>(g); }},
    {Place::Lost, none, "(retry)", GoTo<Place::Run>},
    {Place::Lost, none, "(resurrects)", GoTo<Place::Fight>},
    {Place::Lost, none, "(equipment)", GoTo<Place::Equipment>},
    {Place::Lost, none, "(skills)", GoTo<Place::Skills>},
    {Place::Lost, none, "(craft)", GoTo<Place::Craft>, Has<Gate::IsOpenCraft>},
    {Place::MazeWon, none, "(next)", GoTo<Place::MazeFight>},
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
constexpr Press around[] = {
    {any, none, "(hero in the header)", GoTo<Place::Equipment>, Has<Gate::IsMainMenuAvailable>},
    {any, none, "(purse in the header)", GoToPacks, Has<Gate::IsOpenShop>},
    {any, none, "(hall)", GoToHall, Has<Gate::IsMainMenuAvailable>},
    {any, none, "Footer/Equipment", GoTo<Place::Equipment>, HasWayToGear},
    {any, none, "Footer/Inventory", GoTo<Place::Inventory>, HasWayToGear},
    {any, none, "Footer/Skills", GoTo<Place::Skills>, Has<Gate::IsSkillUpgraded>},
    {any, none, "(to battle)", GoTo<Place::Run>},
};

// Possible everywhere
constexpr Press summary{any, anyWindow, "(ends the summary)", GoTo<Place::Run>};
constexpr Press death{any, anyWindow, "(dies in the background)", GoTo<Place::Dead>};
constexpr Press loss{any, Window::ItemInfo, "(the item is gone)", Close};
constexpr Press level{any, anyWindow, "(reaches a level)", [](Game& g) { ++g.s.level, g.course.ReachLevel(); }};

// Ignores the restrictions of the tutorial.
std::vector<const Press*> PressesOf(const Game& g) {
  std::vector<const Press*> all;
  const bool answersBeside = g.s.window >= Window::SlotInfo || g.s.window == Window::None;
  const bool answersAround = g.s.window >= Window::Settings || g.s.window == Window::None;
  for (const Press& press : presses) {
    const bool isHere = press.place == any ? press.window == g.s.window : press.place == g.s.place && answersBeside;
    if (isHere && press.can(g)) all.push_back(&press);
  }
  if (IsScreen(g.s.place) && g.s.place != Place::CharacterSelection && answersAround) {
    for (const Press& press : around)
      if (press.can(g)) all.push_back(&press);
  }
  return all;
}

// Whether the player is left without guidance in a run or the hall. That is only right while the tutorial waits for a
// level, or for the hero to come near the first item.
bool IsLeftAlone(const Game& g) {
  const bool isWatched = (g.s.place == Place::Run || g.s.place == Place::MainMenu) && g.s.window == Window::None;
  const Step& step = g.course.Now();
  const bool waits = step.kind == Kind::Waits ? g.Level() < step.level
                                              : Has<Gate::IsSpawnInteractiveBonusEntrance>(g) && !g.s.isThingNear;
  if (!isWatched || waits || step.kind == Kind::Summary) return false;
  return std::ranges::none_of(PressesOf(g), [&](const Press* press) { return press->what == step.control; });
}

std::vector<const Press*> ChoicesOf(const Game& g) {
  const Step& step = g.course.Now();
  std::vector<const Press*> all = PressesOf(g);
  if (step.kind == Kind::Summary) {
    all = {&summary};
  } else if (step.isDark) {
    const auto isIt = [&](const Press* press) { return press->what == step.control; };
    if (std::ranges::any_of(all, isIt)) std::erase_if(all, [&](const Press* press) { return !isIt(press); });
  }
  if (g.s.window == loss.window) all.push_back(&loss);
  const bool fights = g.s.hasRun || IsInFight(g.s.place);
  if (g.s.hasRun && g.CanDie()) all.push_back(&death);
  if (fights && g.s.below == Window::None && g.s.level + 1 < static_cast<int>(std::size(levels))) all.push_back(&level);
  return all;
}

void Do(const Press& press, Game& g) {
  const size_t step = g.course.at.step;
  const bool isControl = press.what == g.course.Now().control;
  const bool isBeside = press.window == none;
  if (isBeside && !g.course.Now().isDark)
    while (g.s.window != Window::None) g.Close();
  press.act(g);
  if (isControl && g.course.at.step == step) g.course.Hear(tutorial::pressed);
}

unsigned char Beginning() {
  return static_cast<unsigned char>(PlaceOf("LoadingState", steps));
}

// Finds all situations that can arise, and how to get there.
class Search {
 public:
  Search() {
    Game start({.step = Beginning(), .stage = Beginning(), .stageOfAll = Beginning()});
    start.course.HearOfWindow("CharacterSelection");
    Reach(start.Now(), 0, "");
    for (size_t i = 0; i < situations.size(); ++i) Try(i);
  }

  void Try(size_t i) {
    const Game here(situations[i]);
    for (const Press* press : ChoicesOf(here)) {
      Game next(situations[i]);
      Do(*press, next);
      ways.push_back({i, Reach(next.Now(), i, press->what)});
    }
    if (situations[i].place == Place::CharacterSelection) return;
    // Restarts don't count as a way out.
    const Situation s = situations[i];
    Restart(s, i, false, "(restart)");
    Restart(s, i, true, "(restart, a day later)");
    Restart({.stage = Beginning(), .stageOfAll = s.stageOfAll}, i, false, "(restart with another hero)");
  }

  void Restart(const Situation& with, size_t from, bool wasLongAway, std::string_view how) {
    Game next(with);
    next.Restart(wasLongAway);
    Reach(next.Now(), from, how);
  }

  size_t Reach(const Situation& next, size_t from, std::string_view by) {
    const auto [known, isNew] = places.emplace(next, situations.size());
    if (isNew) situations.push_back(next), how.push_back({from, by});
    return known->second;
  }

  std::string Tell(size_t at) const {
    std::string told;
    const Situation& s = situations[at];
    for (int i = 0; at != 0 && i < 12; ++i, at = how[at].first) told = fmt::format("{} > {}", how[at].second, told);
    return fmt::format("{} in {} after {}", steps[s.step].name, Told(s.place, s.window), told);
  }

  std::vector<char> LeadToTheEnd() const {
    std::vector<char> leads;
    for (const Situation& s : situations) leads.push_back(steps[s.step].name == "TutorialEnded");
    for (bool isNew = true; std::exchange(isNew, false);) {
      for (const auto& [from, to] : ways | std::views::reverse)
        if (leads[to] && !leads[from]) leads[from] = isNew = true;
    }
    return leads;
  }

  std::vector<Situation> situations;
  std::vector<std::pair<size_t, std::string_view>> how;
  std::vector<std::pair<unsigned, unsigned>> ways;
  std::unordered_map<Situation, size_t, Hash> places;
};

}  // namespace

TEST(Course, LeadsToItsEndFromWhereverThePlayerGoes) {
  const Search search;
  const std::vector<char> leads = search.LeadToTheEnd();
  std::map<int, std::string> lost, alone;  // the first of each step
  for (size_t i = 0; i < search.situations.size(); ++i) {
    const Step& step = steps[search.situations[i].step];
    if (!leads[i]) lost.emplace(step.id, search.Tell(i));
    if (IsLeftAlone(Game(search.situations[i]))) alone.emplace(step.id, search.Tell(i));
  }
  for (const auto& [id, told] : lost) ADD_FAILURE() << id << ": stuck in " << told;
  for (const auto& [id, told] : alone) ADD_FAILURE() << id << ": no guidance in " << told;

  std::vector<int> missed;
  for (const Step& step : steps)
    if (!Game::begun.contains(step.id)) missed.push_back(step.id);
  EXPECT_EQ(missed, (std::vector<int>{-10, 0, 499, 402, 501, 502}));
}

TEST(Course, OnlyAStepThatGuidesHimWondersAtWhatHeDoes) {
  const auto expects = [](std::string_view step) {
    Game game({.step = static_cast<unsigned char>(PlaceOf(step, steps))});
    return game.course.Hear(BagPressed);
  };
  EXPECT_TRUE(expects("InteractiveItem.AwaitingInteractivesSpawn"));
  EXPECT_FALSE(expects("Shop.PressShopButton"));
}

TEST(Course, OpensEachGate) {
  // These depend on what a step shows.
  const std::set<Gate> others = {Gate::IsScreenDark, Gate::CanContinueWithOfflineResult};
  for (const auto& [name, gate] : engine::Members<Gate>())
    EXPECT_NE(openings.contains(gate), others.contains(gate)) << name;
}
