/*
 * Explores the interface by what is drawn and collects faults on the way. PressAll presses
 * whatever is new in the current place, then returns from the hall by the shortest known way for
 * plates that were left behind, and finally checks the graph of places for dead ends. Each press
 * runs through Ask and Tap, with belongings counted before and after, and is followed by Look.
 * Look waits for calm, learns which elements change on their own, and records the place and the
 * plates in it. Ask depends on that knowledge to tell an effect from mere animation.
 */
#include "tests/support/ThoroughPlayer.h"

#include <fmt/format.h>

#include <unistd.h>

#include <algorithm>
#include <cstdlib>

#include "engine/core/Enumeration.h"
#include "engine/data/Files.h"
#include "engine/render/device/Screen.h"
#include "engine/ui/Button.h"
#include "engine/ui/Group.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Panel.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/creatures/hero/Player.h"
#include "game/ui/windows/TextNotification.h"
#include "game/ui/windows/Window.h"
#include "tests/support/TempFolder.h"

using engine::Element;
using engine::Interface;
using engine::Object;
using engine::Panel;

namespace {

// The first two must match what Place builds: the state, then a space and the window's name if
// there is one. The last stands for having left the game.
constexpr const char *hall = "MenuState MenuView", *run = "GameState", *outside = "outside";

// Appearance

bool IsRaised(const Object& object) {
  const auto* panel = object.Get<Panel>();
  if (!panel) return false;
  using enum engine::PanelStyle;
  constexpr engine::PanelStyle raised[] = {Small, Button, Main, Danger, Chosen, Skill, Empty, Tool, Row};
  const bool isCard = panel->Style() == Thing && object.Parent()->Get<engine::Layout>();  // otherwise a whole page
  return isCard || std::ranges::find(raised, panel->Style()) != std::end(raised);
}

// Climbs from a text or icon to the nearest object that looks raised or is an enabled control.
// Null means that it belongs to no control.
const Object* PlateOf(const Object& object) {
  const Object* plate = &object;
  const auto isPlate = [](const Object& one) {
    const auto* button = one.Get<engine::Pressable>();
    return IsRaised(one) || (button && button->Enabled());
  };
  while (plate && !isPlate(*plate)) plate = plate->Parent();
  return plate;
}

// The bright frame from Prefabs/UI/Chosen.
bool IsFramed(const Object& object) {
  const Object* frame = object.Find("Chosen");
  // A child of this name that takes presses isn't counted as the frame.
  return frame && frame->ActiveSelf() && !frame->Need<Panel>().TakesPresses();
}

bool HasStyle(const Object& plate, engine::PanelStyle style) {
  const auto* panel = plate.Get<Panel>();
  return panel && panel->Style() == style;
}

// Only a control that looks like a commitment may cost something: a window's main button, a dangerous one, or one next
// to a price.
bool MayCost(const Object& plate) {
  // The price is looked for in all children of the parent, so one beside the plate is enough.
  return HasStyle(plate, engine::PanelStyle::Main) || HasStyle(plate, engine::PanelStyle::Danger) ||
         std::ranges::any_of(plate.Parent()->Children(), [](const auto& one) { return one->Find("Price"); });
}

// What is already selected doesn't have to react.
bool IsChosen(const Object& plate) {
  // A selection further up counts for everything inside it.
  for (const Object* above = &plate; above; above = above->Parent()) {
    const auto* panel = above->Get<Panel>();
    if ((panel && panel->Style() == engine::PanelStyle::Chosen) || IsFramed(*above)) return true;
  }
  return false;
}

// Its text, or the name of its icon.
std::string Read(const Element& element) {
  // An empty result marks mere background, which Plates treats differently from content. An icon
  // "lock_small" reads as "lock", so its variants are the same thing.
  if (const auto* label = dynamic_cast<const engine::Label*>(&element)) return label->Text();
  if (const auto* icon = dynamic_cast<const engine::Icon*>(&element))
    return icon->Name().substr(0, icon->Name().find_first_of("-_"));
  const bool isBare = typeid(element) == typeid(Element) || dynamic_cast<const Panel*>(&element) ||
                      dynamic_cast<const engine::Cover*>(&element);
  return isBare ? "" : element.Owner().Name();
}

engine::Vector2 SizeOf(const Element& element) {
  const auto* label = dynamic_cast<const engine::Label*>(&element);
  // The box of a label can be much larger than its text, so the text that is shown counts, here
  // and in MiddleOf.
  return label ? label->Shown().Size() : element.Local().Size();
}

engine::Vector2 MiddleOf(const Element& element) {
  const auto* label = dynamic_cast<const engine::Label*>(&element);
  const engine::Vector2 middle = label ? label->Middle() : element.Local().Centre();
  const engine::Vector3 seen = element.Owner().ToWorld().Point({middle.x, middle.y, 0});
  return {seen.x, seen.y};
}

// Relies on the order of `seen`: only panels after `place` can cover the element. Panels within
// the plate itself don't hide it.
bool IsInSight(const std::vector<Interface::Seen>& seen, size_t place, const Object& plate) {
  constexpr float faint = 0.4f;
  const auto& [element, sight] = seen[place];
  const engine::Vector2 point = MiddleOf(*element), size = engine::Screen::Size();
  const bool isOutside = point.x < 0 || point.y < 0 || point.x >= size.x || point.y >= size.y;
  // The clip is in scaled units, whereas the screen size and the covers are compared with the
  // plain point.
  const bool isClipped = sight.clip && !sight.clip->Contains(point * engine::Screen::Unit());
  // Both factors count: an alpha of 0.5 with a tint of 0.7 gives 0.35, which is too faint.
  if (isOutside || isClipped || sight.alpha * element->Tint().a < faint) return false;
  return std::none_of(seen.begin() + static_cast<std::ptrdiff_t>(place) + 1, seen.end(), [&](const auto& other) {
    const auto* cover = dynamic_cast<const Panel*>(other.element);
    return cover && !cover->Owner().IsWithin(plate) && other.sight.alpha * cover->Tint().a >= faint &&
           cover->Contains(point);
  });
}

// While the wheel spins, the header and footer neither react nor say why.
bool IsHeldByWheel(const Object& plate) {
  const bool isAround = plate.Path().find("PlayerInterface") != std::string::npos;
  return isAround && PlayedGame::State() == "WheelState" && engine::Group::FindOff(plate);
}

// "Level 12" and "Level 13" become the same name. Otherwise each change of a number would bring a
// new plate to press.
std::string WithoutNumbers(std::string text) {
  std::erase_if(text, [](char letter) { return letter >= '0' && letter <= '9'; });
  return text;
}

// Detecting changes

struct Look {
  std::string text;
  int x = 0, y = 0;
  engine::Colour tint;
  engine::PanelStyle style{};
  bool operator==(const Look&) const = default;
};
using Picture = std::map<const void*, Look>;

Look LookOf(const Element& element) {
  const auto* panel = dynamic_cast<const Panel*>(&element);
  const engine::Vector3 corner = element.Corners()[0];
  // The position is rounded, so drifting by a fraction of a unit isn't a change.
  return {Read(element), engine::RoundToInt(corner.x), engine::RoundToInt(corner.y), element.Tint(),
          panel ? panel->Style() : engine::PanelStyle::Plain};
}

Picture TakePicture() {
  Picture picture;
  for (const auto& [element, sight] : Interface::Current().Look()) picture[element] = LookOf(*element);
  return picture;
}

// Includes elements that have appeared or vanished since `before`, not just those that look
// different.
std::set<const void*> Changes(const Picture& before) {
  const Picture after = TakePicture();
  std::set<const void*> changed;
  for (const auto& [element, look] : after) {
    const auto known = before.find(element);
    if (known == before.end() || known->second != look) changed.insert(element);
  }
  for (const auto& [element, look] : before)
    if (!after.contains(element)) changed.insert(element);
  return changed;
}

// Catches the web pages that the game opens.
class Browser {
 public:
  // Puts a script in front of the real xdg-open in the PATH, which leaves a file behind instead of
  // opening a page. This has to happen before the press that is to be caught.
  Browser() {
    engine::Files(folder.path).Replace("xdg-open", fmt::format("#!/bin/sh\n: > {}/opened\n", folder.path.string()));
    permissions(folder.path / "xdg-open", std::filesystem::perms::owner_all);
    setenv("PATH", (folder.path.string() + ":" + std::getenv("PATH")).c_str(), true);
  }
  bool HasOpened() {
    // The script runs in a process of its own, so it gets up to 100 * 10 ms = 1 second.
    for (int i = 0; i < 100 && !exists(folder.path / "opened"); ++i) usleep(10'000);
    // Tells whether the file was there, and clears it for the next press.
    return remove(folder.path / "opened");
  }

 private:
  const TempFolder folder;
};

bool IsTold() {
  const auto lines = engine::World::Current().All<ui::TextNotification>();
  return std::ranges::any_of(lines, [](const auto* line) { return line->Running(); });
}

}  // namespace

std::string ThoroughPlayer::Place() {
  const ui::Window* top = PlayedGame::TopWindow();
  return PlayedGame::State() + (top ? " " + top->Owner().Name() : "");
}

std::vector<ThoroughPlayer::Plate> ThoroughPlayer::Plates() {
  const auto& seen = Interface::Current().Look();
  struct Largest {
    float area = -1;
    size_t place = 0;
  };
  std::map<const Object*, Largest> largest;  // the largest text or icon on each plate
  for (size_t i = 0; i < seen.size(); ++i) {
    const Element& element = *seen[i].element;
    const bool isBare = Read(element).empty();
    // A bare element represents a plate only if it is raised itself. It has an area of 0, which
    // beats the initial -1 but loses to any text or icon with a size.
    const Object* plate = isBare && !IsRaised(element.Owner()) ? nullptr : PlateOf(element.Owner());
    if (!plate) continue;
    const engine::Vector2 size = isBare ? engine::Vector2{} : SizeOf(element);
    Largest& known = largest[plate];
    if (size.x * size.y > known.area) known = {size.x * size.y, i};
  }
  constexpr float smallest = 20;  // canvas units; nobody would aim at less
  std::vector<Plate> plates;
  for (const auto& [plate, read] : largest) {
    const Element& element = *seen[read.place].element;
    if (IsHeldByWheel(*plate)) continue;
    if (IsChosen(*plate) || plate->Need<Element>().Local().height < smallest) continue;
    if (!IsInSight(seen, read.place, *plate)) continue;
    const bool isOff = seen[read.place].sight.off;
    // Find cuts this name at its second space, so the state and the path must stay the first two
    // words.
    plates.push_back({fmt::format("{} {} {}{}", PlayedGame::State(), plate->Path(), WithoutNumbers(Read(element)),
                                  isOff ? " (off)" : ""),
                      MiddleOf(element), isOff, MayCost(*plate), HasStyle(*plate, engine::PanelStyle::Danger)});
  }
  const ui::Window* top = PlayedGame::TopWindow();
  const std::string above = top ? top->Owner().Path() + "/" : "";
  // Plates of the topmost window come first, then they go by name, and equal names from top to
  // bottom and left to right. Without a window, `above` is empty and found in every name, so
  // nothing is behind.
  std::ranges::sort(plates, {}, [&above](const Plate& plate) {  // only the first one of a kind is pressed
    const bool isBehind = plate.name.find(above) == std::string::npos;
    return std::tuple(isBehind, std::string_view(plate.name), -plate.point.y, plate.point.x);
  });
  return plates;
}

// Whether something is still going on, or a toast is still visible.
static bool IsMoving() {
  if (IsTold()) return true;
  const std::string state = PlayedGame::State();
  // In the menus, it is calm once a window is open.
  if (state != run) return !PlayedGame::TopWindow();
  const creatures::Player& hero = *app::App::Game().Player();
  return !hero.IsOnHisWay() || !hero.TakesOrders();  // boss and tower fights end with a result screen
}

// The text on the plate may have changed, so the path is enough.
const ThoroughPlayer::Plate* ThoroughPlayer::Find(const std::vector<Plate>& plates, const std::string& name) {
  // "GameState Hud/Buy Sword" is cut to "GameState Hud/Buy". The full name is tried first, because
  // several plates may share a path. The result points into `plates`, which must outlive it.
  const auto placeOf = [](std::string_view full) { return full.substr(0, full.find(' ', full.find(' ') + 1)); };
  auto found = std::ranges::find(plates, name, &Plate::name);
  if (found == plates.end())
    found = std::ranges::find(plates, placeOf(name), [&](const Plate& plate) { return placeOf(plate.name); });
  return found == plates.end() ? nullptr : &*found;
}

void ThoroughPlayer::Wait() {
  constexpr double longestFight = 240, step = 0.1;
  double waited = 0;
  do {
    for (; IsMoving() && waited < longestFight && !game.IsOver(); waited += step) {
      // Asks only when no toast is left, since an old one would pass for the answer.
      if (PlayedGame::State() == run && !IsTold()) AskWhatIsOff();
      game.Play(step);
    }
    // Something may start again during this pause, so the outer loop checks once more. The time
    // limit spans all rounds.
    game.Play(0.5);  // for windows to open or close
  } while (IsMoving() && waited < longestFight && !game.IsOver());
}

// The bag and the exit are only disabled during a boss fight, so this can't wait for its end.
void ThoroughPlayer::AskWhatIsOff() {
  const auto plates = Plates();
  const auto next =
      std::ranges::find_if(plates, [this](const Plate& plate) { return plate.isOff && !pressed.contains(plate.name); });
  if (next == plates.end()) return;
  pressed.insert(next->name);
  Ask(*next);
}

void ThoroughPlayer::Look() {
  Picture before;
  do {
    Wait();
    before = TakePicture();
    // Nothing is pressed during this time, so whatever changes now does so on its own.
    game.Play(0.3);
  } while (IsMoving() && !game.IsOver());
  restless = Changes(before);
  // New elements don't count.
  std::erase_if(restless, [&before](const void* element) { return !before.contains(element); });
  // Comes before the plates are recorded, because it may replace the way by a shorter one.
  Arrive(Place());
  for (const Plate& plate : Plates()) {
    if (pressed.contains(plate.name)) continue;
    Way& known = left.try_emplace(plate.name, way).first->second;
    if (way.size() < known.size()) known = way;
  }
}

void ThoroughPlayer::Arrive(const std::string& place) {
  // The entry is made even if nothing ever leads on from here, so that ExpectWaysOut notices a
  // dead end.
  if (leads.try_emplace(place).second) OnNewPlace(place);
  const bool isMessage = place.ends_with("MessageWindowView");  // each message is reached differently
  if (std::exchange(here, place) == place || isMessage) return;
  Way& shortest = ways.try_emplace(place, way).first->second;
  // The shorter one replaces the other in both directions. Arriving in the hall from elsewhere
  // thus cuts the way back to the empty one recorded at the start.
  way.size() < shortest.size() ? shortest = way : way = shortest;
}

void ThoroughPlayer::CountAround(const Plate& deed, const std::function<void()>& act) {
  // Still blames the previous deed for what has gone missing since. `last` may only change after
  // this.
  Count();
  last = deed;
  act();
  Count();
}

void ThoroughPlayer::Count() {
  const auto missing = belongings.Missing();
  auto lost = belongings.LostBehind(last.isDangerous);
  hasPaid = !missing.empty();
  // What is missing is a fault only if the control didn't look like a commitment. What
  // `LostBehind` returns is a fault in any case.
  if (!last.mayCost) lost.insert(lost.end(), missing.begin(), missing.end());
  for (const std::string& thing : lost) Faults.insert(fmt::format("{} costs {}", last.name, thing));
}

// A disabled plate must say why it is disabled. Other changes don't count, because something always changes in a fight.
void ThoroughPlayer::Ask(const Plate& plate) {
  // Created once, before the first press, and kept for the rest of the process.
  static Browser browser;
  const Picture before = TakePicture();
  const auto isAnswered = [&] {
    if (plate.isOff) return IsTold();
    const auto isNew = [this](const void* element) { return !restless.contains(element); };
    // A game that has ended counts as an effect too.
    return game.IsOver() || std::ranges::any_of(Changes(before), isNew);
  };
  Tap(plate);
  for (int looks = 0; looks < 5 && !isAnswered(); ++looks) game.Play(0.1);
  // The browser is asked last, because waiting for a page that doesn't come takes a second.
  if (!isAnswered() && (plate.isOff || !browser.HasOpened())) Faults.insert(plate.name + " has no effect");
}

void ThoroughPlayer::Press(const Plate& plate) {
  // Remembered now, since the press may lead elsewhere.
  const std::string place = Place();
  Ask(plate);
  // Must precede Look, which stores the way for the new place and its plates.
  way.push_back(plate.name);
  pressed.insert(plate.name);
  left.erase(plate.name);
  // Counts as a way outside. The game is then started again, so that the exploration can go on
  // from the hall.
  if (game.IsOver()) {
    leads[place].insert(outside);
    ComeBack();
  }
  Look();
  leads[place].insert(Place());
}

bool ThoroughPlayer::PressNext() {
  // Read anew for each press, because the previous one may have changed the screen.
  const auto plates = Plates();
  const auto next = std::ranges::find_if(plates, [this](const Plate& plate) { return !pressed.contains(plate.name); });
  if (next == plates.end()) return false;
  const std::string from = Place();
  Press(*next);
  const bool hasOpened = Place() != from && Place() != hall && PlayedGame::TopWindow();
  if (hasOpened && !hasPaid) OnOpened(*next);
  return true;
}

void ThoroughPlayer::Tap(const Plate& plate) {
  CountAround(plate, [&] { game.Tap(plate.point); });
}

void ThoroughPlayer::PressKey(engine::Key key) {
  // Enter confirms a window's main button and may therefore cost something. Any other key must be
  // free.
  CountAround({.name = fmt::format("{} at {}", engine::NameOf(key), Place()), .mayCost = key == engine::Key::Enter},
              [&] { game.Press(key); });
}

void ThoroughPlayer::ComeBack() {
  game.StartAgain();
  game.EnterHall();
}

// Uses the back key, or the main button for windows that have to be confirmed. In boss, tower and arena fights, the
// back key only asks whether to quit the game.
void ThoroughPlayer::GoToHall() {
  const std::string from = Place();
  bool isAsked = false;
  for (int step = 0; step < 10 && Place() != hall; ++step) {
    const std::string before = Place();
    PressKey(engine::Key::Escape);
    Wait();
    // Escape had no effect on the place, so this window probably wants to be confirmed.
    if (Place() == before) PressKey(engine::Key::Enter);
    isAsked = isAsked || Place().ends_with("MessageWindowView");
  }
  if (Place() != hall) {
    // Having been asked by a message counts as a way out, even if the hall wasn't reached within
    // ten steps.
    if (!isAsked) Faults.insert(from + ": the keyboard doesn't lead out");
    ComeBack();
  }
  Look();
  if (Place() != hall) GoToHall();  // a popup was waiting there
}

// The plate may have disappeared in the meantime.
void ThoroughPlayer::GoBackFor(const std::string& plate, const Way& there) {
  GoToHall();
  for (const std::string& step : there) {
    const auto plates = Plates();
    const Plate* next = Find(plates, step);
    if (!next) break;
    Press(*next);
  }
  const auto plates = Plates();
  // Giving up on a plate that isn't there keeps PressAll from returning for it forever.
  if (std::ranges::find(plates, plate, &Plate::name) == plates.end()) left.erase(plate);
}

void ThoroughPlayer::ExpectWaysOut() {
  for (const char* goal : {hall, run, outside}) {
    std::set<std::string> near{goal};  // from where the mouse can get there
    const auto isNear = [&near](const std::string& place) { return near.contains(place); };
    // Repeats until a pass adds no place. If A leads to B and B to the hall, the first pass adds
    // B, the second A, and the third ends the search.
    for (size_t before = 0; std::exchange(before, near.size()) != near.size();) {
      for (const auto& [place, next] : leads)
        if (std::ranges::any_of(next, isNear)) near.insert(place);
    }
    for (const auto& [place, next] : leads)
      if (!isNear(place)) Faults.insert(fmt::format("{}: the mouse doesn't lead to {}", place, goal));
  }
}

void ThoroughPlayer::PressAll() {
  GoToHall();
  while (PressNext()) continue;
  while (!left.empty()) {
    // Copied, because pressing removes entries from `left`.
    const auto nearest = *std::ranges::min_element(left, {}, [](const auto& each) { return each.second.size(); });
    GoBackFor(nearest.first, nearest.second);
    while (PressNext()) continue;
  }
  ExpectWaysOut();
}

std::string ThoroughPlayer::Report() const {
  // Disabled plates that were only asked for their reason are included.
  std::string told = fmt::format("{} kinds of controls pressed in {} places", pressed.size(), leads.size());
  for (const std::string& fault : Faults) told += "\n  " + fault;
  return told;
}
