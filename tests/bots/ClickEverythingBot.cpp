#include "tests/bots/ClickEverythingBot.h"

#include <fmt/format.h>

#include <unistd.h>

#include <algorithm>
#include <cstdlib>

#include "engine/core/Enumeration.h"
#include "engine/data/Files.h"
#include "engine/render/device/Screen.h"
#include "engine/ui/Button.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Popup.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/combat/Attack.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/ui/screens/loading/StoneWall.h"
#include "game/ui/windows/Toast.h"
#include "game/ui/windows/Window.h"
#include "tests/support/TempFolder.h"

using engine::Element;
using engine::Interface;
using engine::Object;
using engine::Panel;

namespace {

// Screens, as CurrentScreen() names them.
constexpr const char *hall = "MenuState HallScreen", *run = "GameState", *desktop = "the desktop";

// Appearance

bool IsRaised(const Object& object) {
  const auto* panel = object.Get<Panel>();
  if (!panel) return false;
  using enum engine::PanelStyle;
  constexpr engine::PanelStyle raised[] = {Small, Button, Main, Danger, Chosen, Skill, Empty, Tool, Row};
  const bool isCard = panel->Style() == Thing && object.Parent()->Get<engine::Layout>();  // otherwise a whole page
  return isCard || std::ranges::find(raised, panel->Style()) != std::end(raised);
}

const Object* ControlOf(const Object& object) {
  const Object* control = &object;
  const auto isControl = [](const Object& candidate) {
    const auto* button = candidate.Get<engine::Pressable>();
    return IsRaised(candidate) || (button && button->Enabled());
  };
  while (control && !isControl(*control)) control = control->Parent();
  return control;
}

// The bright frame from Prefabs/UI/Chosen.
bool IsFramed(const Object& object) {
  const Object* frame = object.Find("Chosen");
  return frame && frame->ActiveSelf() && !frame->Need<Panel>().TakesPresses();
}

bool HasStyle(const Object& control, engine::PanelStyle style) {
  const auto* panel = control.Get<Panel>();
  return panel && panel->Style() == style;
}

// Only a control that looks like a commitment may cost something: a window's main button, a dangerous one, or one next
// to a price.
bool MayCost(const Object& control) {
  return HasStyle(control, engine::PanelStyle::Main) || HasStyle(control, engine::PanelStyle::Danger) ||
         std::ranges::any_of(control.Parent()->Children(), [](const auto& sibling) { return sibling->Find("Price"); });
}

// A control that is already selected doesn't have to react.
bool IsChosen(const Object& control) {
  for (const Object* object = &control; object; object = object->Parent()) {
    const auto* panel = object->Get<Panel>();
    if ((panel && panel->Style() == engine::PanelStyle::Chosen) || IsFramed(*object)) return true;
  }
  return false;
}

// The element's text, or the name of its icon. Empty for plain backgrounds.
std::string ContentOf(const Element& element) {
  if (const auto* label = dynamic_cast<const engine::Label*>(&element)) return label->Text();
  if (const auto* icon = dynamic_cast<const engine::Icon*>(&element))  // "gem" for "gem-ruby": they are all of one kind
    return icon->Name().substr(0, icon->Name().find_first_of("-_"));
  const bool isBare = typeid(element) == typeid(Element) || dynamic_cast<const Panel*>(&element) ||
                      dynamic_cast<const engine::RadialOverlay*>(&element);
  return isBare ? "" : element.Owner().Name();
}

engine::Vector2 SizeOf(const Element& element) {
  const auto* label = dynamic_cast<const engine::Label*>(&element);
  return label ? label->VisibleText().Size() : element.Local().Size();
}

engine::Vector2 MiddleOf(const Element& element) {
  const auto* label = dynamic_cast<const engine::Label*>(&element);
  const engine::Vector2 middle = label ? label->TextArea().Centre() : element.Local().Centre();
  const engine::Vector3 position = element.Owner().ToWorld().TransformPoint({middle.x, middle.y, 0});
  return {position.x, position.y};
}

bool IsVisible(const std::vector<engine::VisibleElement>& elements, size_t index, const Object& control) {
  constexpr float faint = 0.4f;
  const auto& [element, visual] = elements[index];
  const engine::Vector2 point = MiddleOf(*element), size = engine::Screen::Size();
  const bool isOutside = point.x < 0 || point.y < 0 || point.x >= size.x || point.y >= size.y;
  const bool isClipped = visual.clip && !visual.clip->Contains(point * engine::Screen::UnitsPerPixel());
  if (isOutside || isClipped || visual.alpha * element->Tint().a < faint) return false;
  return std::none_of(
      elements.begin() + static_cast<std::ptrdiff_t>(index) + 1, elements.end(), [&](const auto& other) {
        const Element& cover = *other.element;
        const bool isOpaque =
            dynamic_cast<const Panel*>(&cover) || dynamic_cast<const ui::StoneWall*>(&cover);  // while the game loads
        return isOpaque && !cover.Owner().IsWithin(control) && other.visual.alpha * cover.Tint().a >= faint &&
               cover.Contains(point);
      });
}

std::string WithoutNumbers(std::string text) {
  std::erase_if(text, [](char letter) { return letter >= '0' && letter <= '9'; });
  return text;
}

// Detecting changes

struct Appearance {
  std::string text;
  int x = 0, y = 0;
  engine::Colour tint;
  engine::PanelStyle style{};
  bool operator==(const Appearance&) const = default;
};
using Snapshot = std::map<const void*, Appearance>;

// Numbers are left out, because a countdown is no reaction to a press.
Appearance AppearanceOf(const Element& element) {
  const auto* panel = dynamic_cast<const Panel*>(&element);
  const engine::Vector3 corner = element.Corners()[0];
  return {WithoutNumbers(ContentOf(element)), engine::RoundToInt(corner.x), engine::RoundToInt(corner.y),
          element.Tint(), panel ? panel->Style() : engine::PanelStyle::Plain};
}

Snapshot TakeSnapshot() {
  Snapshot snapshot;
  for (const auto& [element, visual] : Interface::Current().VisibleElements())
    snapshot[element] = AppearanceOf(*element);
  return snapshot;
}

std::set<const void*> Changes(const Snapshot& before) {
  const Snapshot after = TakeSnapshot();
  std::set<const void*> changed;
  for (const auto& [element, appearance] : after) {
    const auto previous = before.find(element);
    if (previous == before.end() || previous->second != appearance) changed.insert(element);
  }
  for (const auto& [element, appearance] : before)
    if (!after.contains(element)) changed.insert(element);
  return changed;
}

// Catches the web pages that the game opens.
class FakeBrowser {
 public:
  FakeBrowser() {
    engine::Files(folder.path).Replace("xdg-open", fmt::format("#!/bin/sh\n: > {}/opened\n", folder.path.string()));
    permissions(folder.path / "xdg-open", std::filesystem::perms::owner_all);
    setenv("PATH", (folder.path.string() + ":" + std::getenv("PATH")).c_str(), true);
  }
  bool CatchPage() {  // waits in real time; only a dead control takes the whole ten seconds
    for (int i = 0; i < 1000 && !exists(folder.path / "opened"); ++i) usleep(10'000);
    return remove(folder.path / "opened");
  }

 private:
  const TempFolder folder;
};

bool IsToastVisible() {
  const auto toasts = engine::World::Current().All<ui::Toast>();
  return std::ranges::any_of(toasts, [](const auto* toast) { return toast->Running(); });
}

}  // namespace

std::string ClickEverythingBot::CurrentScreen() {
  const ui::Window* top = GameDriver::TopWindow();
  return GameDriver::State() + (top ? " " + top->Owner().Name() : "");
}

std::vector<ClickEverythingBot::Control> ClickEverythingBot::VisibleControls() {
  const auto& elements = Interface::Current().VisibleElements();
  struct Largest {
    float area = -1;
    size_t index = 0;
  };
  std::map<const Object*, Largest> largest;  // the largest text or icon on each control
  for (size_t i = 0; i < elements.size(); ++i) {
    const Element& element = *elements[i].element;
    const bool isBare = ContentOf(element).empty();
    const Object* control = isBare && !IsRaised(element.Owner()) ? nullptr : ControlOf(element.Owner());
    if (!control) continue;
    const engine::Vector2 size = isBare ? engine::Vector2{} : SizeOf(element);
    Largest& best = largest[control];
    if (size.x * size.y > best.area) best = {size.x * size.y, i};
  }
  constexpr float smallest = 20;  // canvas units; nobody would aim at less
  std::vector<Control> controls;
  for (const auto& [control, content] : largest) {
    const Element& element = *elements[content.index].element;
    if (IsChosen(*control) || control->Need<Element>().Local().height < smallest) continue;
    if (!IsVisible(elements, content.index, *control)) continue;
    const bool isDisabled = elements[content.index].visual.greyedOut;
    controls.push_back({.name = fmt::format("{} {} {}{}", GameDriver::State(), control->Path(),
                                            WithoutNumbers(ContentOf(element)), isDisabled ? " (off)" : ""),
                        .point = MiddleOf(element),
                        .isDisabled = isDisabled,
                        .isDangerous = HasStyle(*control, engine::PanelStyle::Danger),
                        .mayCost = MayCost(*control) ? Control::Anything : Control::Nothing});
  }
  const ui::Window* top = GameDriver::TopWindow();
  const std::string topPath = top ? top->Owner().Path() + "/" : "";
  std::ranges::sort(controls, {}, [&topPath](const Control& control) {  // only the first one of a kind is pressed
    const bool isBehind = control.name.find(topPath) == std::string::npos;
    return std::tuple(isBehind, std::string_view(control.name), -control.point.y, control.point.x);
  });
  return controls;
}

// Whether something is still going on, or a toast is still visible.
static bool IsMoving() {
  if (IsToastVisible()) return true;
  const ui::Window* top = GameDriver::TopWindow();
  const bool ignoresPresses = top && top->Owner().Need<engine::Popup>().State() == engine::PopupState::Showing;
  if (ignoresPresses) return true;
  const std::string state = GameDriver::State();
  if (state != run) return !top;  // while loading
  const auto& hero = app::Session<creatures::HeroBody>();
  return !hero.IsInOrdinaryRoom() || !hero.AcceptsInput();  // boss and tower fights end with a result screen
}

// The text on the control may have changed, so the path is enough.
const ClickEverythingBot::Control* ClickEverythingBot::Find(const std::vector<Control>& controls,
                                                            const std::string& name) {
  const auto pathOf = [](std::string_view full) { return full.substr(0, full.find(' ', full.find(' ') + 1)); };
  auto found = std::ranges::find(controls, name, &Control::name);
  if (found == controls.end())
    found = std::ranges::find(controls, pathOf(name), [&](const Control& control) { return pathOf(control.name); });
  return found == controls.end() ? nullptr : &*found;
}

void ClickEverythingBot::Wait() {
  constexpr double longestFight = 240, step = 0.1;
  double waited = 0;
  do {
    for (; IsMoving() && waited < longestFight && !game.HasQuit(); waited += step) {
      if (GameDriver::State() == run && !IsToastVisible()) PressDisabledControl();
      game.Play(step);
    }
    game.Play(0.5);  // for windows to open or close
  } while (IsMoving() && waited < longestFight && !game.HasQuit());
}

// The bag and the exit are only disabled during a boss fight, so this can't wait for its end.
void ClickEverythingBot::PressDisabledControl() {
  const auto controls = VisibleControls();
  const auto next = std::ranges::find_if(
      controls, [this](const Control& control) { return control.isDisabled && !pressed.contains(control.name); });
  if (next == controls.end()) return;
  PressAndExpectReaction(*next);
}

void ClickEverythingBot::FindNewControls() {
  Snapshot before;
  do {
    Wait();
    before = TakeSnapshot();
    game.Play(0.3);
  } while (IsMoving() && !game.HasQuit());
  changingElements = Changes(before);
  // If an element that has just appeared changes again, that may well be the reaction to a press.
  std::erase_if(changingElements, [&before](const void* element) { return !before.contains(element); });
  RecordScreen(CurrentScreen());
  for (const Control& control : VisibleControls()) {
    if (pressed.contains(control.name)) continue;
    Route& shortest = unpressed.try_emplace(control.name, route).first->second;
    if (route.size() < shortest.size()) shortest = route;
  }
}

void ClickEverythingBot::RecordScreen(const std::string& screen) {
  if (transitions.try_emplace(screen).second) onNewScreen(screen);
  const bool isMessage = screen.ends_with("MessageWindow");  // each message is reached differently
  const bool isSame = currentScreen == screen;
  currentScreen = screen;
  if (isSame || isMessage) return;
  // If a shorter route is known, it replaces the one taken.
  Route& shortest = routes.try_emplace(screen, route).first->second;
  if (route.size() < shortest.size())
    shortest = route;
  else
    route = shortest;
}

void ClickEverythingBot::CheckLossesAround(const Control& control, const std::function<void()>& press) {
  CheckLosses();  // late ones are due to the previous press
  lastPressed = control;
  press();
  CheckLosses();
}

static bool IsGoldOrMaterial(const std::string& loss) {
  return loss.ends_with(" gold") || loss.find(" resources_") != std::string::npos;
}

void ClickEverythingBot::CheckLosses() {
  auto losses = lossTracker.FindLosses();
  hasPaid = !losses.empty();
  if (lastPressed.mayCost == Control::Gold) std::erase_if(losses, IsGoldOrMaterial);
  if (lastPressed.mayCost == Control::Anything) losses.clear();
  const auto lossesInRun = lossTracker.FindLossesInRun();
  losses.insert(losses.end(), lossesInRun.begin(), lossesInRun.end());
  for (const std::string& loss : losses) faults.insert(fmt::format("{} costs {}", lastPressed.name, loss));
}

// Whether the hero is using a skill, or the portal to the boss.
static bool IsHeroObeying() {
  if (GameDriver::State() != run) return false;
  auto& hero = app::Session<creatures::HeroBody>();
  const combat::Attack* attack = hero.Attacker().CurrentAttack();
  return hero.IsBetweenRooms() || (attack && attack->IsSkill());
}

// A disabled control must say why it is disabled. Other changes don't count, because something always changes in a
// fight. Only the first press needs a reaction: when the potion is pressed again on the way to another control, it may
// still be cooling down. A skill that becomes ready just before the press looks the same while the hero is using it, so
// its use counts as a reaction.
void ClickEverythingBot::PressAndExpectReaction(const Control& control) {
  static FakeBrowser browser;
  const Snapshot before = TakeSnapshot();
  const bool wasObeying = IsHeroObeying();
  const auto isAnswered = [&] {
    if (control.isDisabled) return IsToastVisible();
    if (!wasObeying && IsHeroObeying()) return true;
    const auto isNew = [this](const void* element) { return !changingElements.contains(element); };
    return game.HasQuit() || std::ranges::any_of(Changes(before), isNew);
  };
  Tap(control);
  ui::View::RefreshAll();  // can happen at any time, and mustn't undo the press
  if (!game.HasQuit()) game.Frame();
  for (int checks = 0; checks < 5 && !isAnswered(); ++checks) game.Play(0.1);
  const bool isDead = !isAnswered() && (control.isDisabled || !browser.CatchPage());
  if (pressed.insert(control.name).second && isDead) faults.insert(control.name + " has no effect");
}

void ClickEverythingBot::Press(const Control& control) {
  const std::string screen = CurrentScreen();
  PressAndExpectReaction(control);
  route.push_back(control.name);
  unpressed.erase(control.name);
  if (game.HasQuit()) {
    transitions[screen].insert(desktop);
    RestartInHall();
  }
  FindNewControls();
  transitions[screen].insert(CurrentScreen());
}

bool ClickEverythingBot::PressNext() {
  const auto controls = VisibleControls();
  const auto next =
      std::ranges::find_if(controls, [this](const Control& control) { return !pressed.contains(control.name); });
  if (next == controls.end()) return false;
  const std::string from = CurrentScreen();
  Press(*next);
  const bool hasOpened = CurrentScreen() != from && CurrentScreen() != hall && GameDriver::TopWindow();
  if (hasOpened) OnOpened(*next);
  return true;
}

void ClickEverythingBot::Tap(const Control& control) {
  CheckLossesAround(control, [&] { game.Tap(control.point); });
}

void ClickEverythingBot::PressKey(engine::Key key) {
  const std::string name = fmt::format("{} at {}", engine::NameOf(key), CurrentScreen());
  CheckLossesAround({.name = name, .mayCost = key == engine::Key::Enter ? Control::Gold : Control::Nothing},
                    [&] { game.Press(key); });
}

void ClickEverythingBot::RestartInHall() {
  game.Restart();
  game.EnterHall();
}

// Uses the back key, or the main button for windows that have to be confirmed. In boss, tower and arena fights, the
// back key only asks whether to quit the game.
void ClickEverythingBot::GoToHall() {
  const std::string from = CurrentScreen();
  bool isAsked = false;
  for (int step = 0; step < 10 && CurrentScreen() != hall; ++step) {
    const std::string before = CurrentScreen();
    PressKey(engine::Key::Escape);
    Wait();
    if (CurrentScreen() == before) PressKey(engine::Key::Enter);
    isAsked = isAsked || CurrentScreen().ends_with("MessageWindow");
  }
  if (CurrentScreen() != hall) {
    if (!isAsked) faults.insert(from + ": the keyboard doesn't lead out");
    RestartInHall();
  }
  FindNewControls();
  const bool wasPopupWaiting = CurrentScreen() != hall;
  if (!wasPopupWaiting) return;
  PressNext();  // now, because the popup may never appear again
  GoToHall();
}

// The control may have disappeared in the meantime.
void ClickEverythingBot::ReturnTo(const std::string& control, const Route& routeThere) {
  GoToHall();
  for (const std::string& step : routeThere) {
    const auto controls = VisibleControls();
    const Control* next = Find(controls, step);
    if (!next) break;
    Press(*next);
  }
  const auto controls = VisibleControls();
  if (std::ranges::find(controls, control, &Control::name) == controls.end()) unpressed.erase(control);
}

void ClickEverythingBot::ExpectNoDeadEnds() {
  for (const char* goal : {hall, run, desktop}) {
    std::set<std::string> connected{goal};  // screens from which the mouse leads to the goal
    const auto isConnected = [&connected](const std::string& screen) { return connected.contains(screen); };
    size_t previousSize = 0;
    while (previousSize != connected.size()) {
      previousSize = connected.size();
      for (const auto& [screen, next] : transitions)
        if (std::ranges::any_of(next, isConnected)) connected.insert(screen);
    }
    for (const auto& [screen, next] : transitions)
      if (!isConnected(screen)) faults.insert(fmt::format("{}: the mouse doesn't lead to {}", screen, goal));
  }
}

void ClickEverythingBot::PressAll() {
  GoToHall();
  while (PressNext()) continue;
  while (!unpressed.empty()) {
    const auto nearest = *std::ranges::min_element(unpressed, {}, [](const auto& each) { return each.second.size(); });
    ReturnTo(nearest.first, nearest.second);
    while (PressNext()) continue;
  }
  ExpectNoDeadEnds();
}

std::string ClickEverythingBot::Report() const {
  std::string report = fmt::format("{} kinds of controls pressed on {} screens", pressed.size(), transitions.size());
  for (const std::string& fault : faults) report += "\n  " + fault;
  return report;
}
