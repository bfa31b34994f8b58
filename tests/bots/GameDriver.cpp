/*
 * Owns the running program, queues input for it and advances it frame by frame. Taps, drags, keys
 * and typed text are queued and then followed by frames in which the game can process them, while
 * the waits run frames until a condition holds and throw if it doesn't in time. The options, the
 * tutorial switch, the server and the frame count belong to the driver rather than to the program,
 * so a restart can build a new program from them.
 */
#include "tests/bots/GameDriver.h"

#include <fmt/format.h>

#include <cstdlib>
#include <limits>

#include "engine/core/Time.h"
#include "engine/input/Application.h"
#include "engine/render/device/Screen.h"
#include "engine/ui/Button.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Label.h"
#include "engine/ui/Popup.h"
#include "engine/ui/RowOrColumn.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Game.h"
#include "game/config/Tables.h"
#include "game/foundation/StateMachine.h"
#include "game/model/Context.h"
#include "game/model/account/SavedGame.h"
#include "game/model/account/TypicalHero.h"
#include "game/model/tasks/Task.h"
#include "game/presentation/texts/Localisation.h"
#include "game/tutorial/Tutorial.h"
#include "game/ui/screens/settings/GDPRWindow.h"
#include "game/ui/windows/GuiManager.h"
#include "tests/bots/MarkedChanges.h"

namespace {

constexpr double loadTimeout = 60;
const std::filesystem::path gallery = std::filesystem::path(PROJECT_FOLDER) / "build/gallery";

// Picks the first hero if the player has none yet, without going through the screen.
void SkipHeroSelection() {
  // The event is held back until a window manager exists. Callers repeat this in each check of a
  // wait, so doing nothing too early is harmless.
  const bool canChoose = !engine::World::Current().All<ui::GuiManager>().empty();
  if (GameDriver::State() == "CharacterSelectionState" && canChoose)
    app::App::FSM().Event(app::Event::CharacterSelected);
}

// Text that is too long ends in "…" or extends below its element.
bool IsCutOff(const engine::Label& label) {
  const engine::TextBlock& block = label.VisibleText();
  if (label.Text().empty() || block.Letters().empty()) return false;
  constexpr float descent = 6;
  const bool isSample = label.Owner().Path().find("ControlPages") != std::string::npos;  // cut off on purpose
  // Compares the drawn text with the full one: a text that itself ends in "…" doesn't count as
  // shortened.
  const bool isShortened = block.Letters().back().letter == U'…' && !label.Text().ends_with("…");
  // In an element 40 high, two lines may take up to 46; a single line isn't checked for height.
  return !isSample && (isShortened || (block.LineCount() > 1 && block.Size().y > label.Local().height + descent));
}

// A row gives a text all the width it wants, even if the button around it is narrower.
bool Overflows(const engine::Label& label) {
  const engine::Object* button = label.Owner().Parent();
  if (!button || !button->Get<engine::Button>() || !button->Get<engine::RowOrColumn>()) return false;
  const auto& buttonElement = button->Need<engine::Element>();
  // Both areas are in the button's coordinates: in a button from 0 to 100, a text from -5 to 105
  // sticks out on both sides.
  const engine::Rect textArea = label.LocalIn(buttonElement), buttonArea = buttonElement.Local();
  return textArea.x < buttonArea.x || textArea.MaxX() > buttonArea.MaxX();
}

// Collects all faulty labels before it throws, so one failure lists every text to shorten on that
// screen.
void ExpectTextsToFit(const std::string& screenshot) {
  std::string cut;
  for (const engine::Label* label : engine::World::Current().All<engine::Label>())
    if (label->Owner().Active() && (IsCutOff(*label) || Overflows(*label)))
      cut += fmt::format("\n{}: {}", label->Owner().Path(), label->Text());
  if (!cut.empty()) throw std::runtime_error(fmt::format("Text is cut off in {}:{}", screenshot, cut));
}

engine::Vector2 MiddleOf(const engine::Object& object) {
  const auto corners = object.Need<engine::Element>().Corners();
  // Corners 0 and 2 are taken as opposite ones, so their average is the centre.
  const engine::Vector3 middle = (corners[0] + corners[2]) / 2;
  return {middle.x, middle.y};
}

}  // namespace

GameDriver::GameDriver(const Options& initialOptions) : options(initialOptions) {
  // Has to come before `MakeProgram`, which hands the options to the program.
  if (options.data.empty()) options.data = folder.path;
  MakeProgram();
  AcceptLegalDocuments();
}

void GameDriver::MakeProgram() {
  program = std::make_unique<Program>(options);
  EnableTutorial(isTutorialEnabled);
}

void GameDriver::Kill() {
  // The copy is taken while the program still runs. Whatever it saves while quitting is then
  // deleted with the data folder, and the copy takes its place. No program exists afterwards, so
  // call `Restart` before running frames.
  const TempFolder backupFolder;
  const auto backup = backupFolder.path / "data";
  copy(options.data, backup, std::filesystem::copy_options::recursive);
  Quit();
  remove_all(options.data);
  rename(backup, options.data);
}

void GameDriver::Restart(const app::StartOptions& start) {
  options.start = start;
  Restart();
}

void GameDriver::Restart() {
  // Read before the old program goes and set again once the new one exists, so the game's date
  // carries on from here.
  const engine::DateTime date = engine::DateTime::UtcNow();
  // Destroys the old program first; the assignment in `MakeProgram` alone would build the new one
  // while the old one still exists.
  program.reset();
  // The next call of `CustomDungeon` makes a fresh copy for the new program. Don't use a reference
  // from before the restart.
  customDungeon.reset();
  MakeProgram();
  // The driver doesn't own this server, so it has to outlive the driver's use of it.
  if (gameServer) program->Network().server = gameServer;
  SetDate(date);
}

void GameDriver::SetDate(engine::DateTime date) {
  // The shift is relative to the present date: going from 10:00 to 19:00 on the same day passes
  // 32400 seconds.
  engine::Time::ShiftUnixTime(engine::TotalSeconds(date - engine::DateTime::UtcNow()));
}

void GameDriver::AcceptLegalDocuments(bool areAccepted) {
  ui::GDPRWindow::werePrivacyPolicySeen.Set(areAccepted);
  ui::GDPRWindow::seenPrivacyPolicyVersion.Set(areAccepted ? std::numeric_limits<int>::max() : -1);
}

void GameDriver::EnableTutorial(bool isEnabled) {
  // Remembered here so that `MakeProgram` can apply it again after each restart.
  isTutorialEnabled = isEnabled;
  tutorial::Tutorial::isEnabled.Set(isEnabled);
}

void GameDriver::Frame() {
  program->Frame();
  ++frames;
  // The count runs on across restarts, so the check comes at every 60th frame overall. `onFrame`
  // runs after it.
  if (frames % 60 == 0) ExpectChangesToBeMarked();
  onFrame();
}

void GameDriver::Play(double seconds) {
  // The microsecond absorbs rounding; otherwise a clock that lands just short of the end would
  // cost one more frame.
  const double end = engine::Time::RealNow() + seconds - 1e-6;
  while (engine::Time::RealNow() < end) Frame();
}

void GameDriver::PlayUntil(const std::string& what, double seconds, const std::function<bool()>& condition) {
  // The condition is tested before the first frame, so nothing runs if it already holds. It is
  // called once more after the loop, so a condition that also acts on the game must bear repeated
  // calls. A game that quits ends the wait early.
  const double end = engine::Time::RealNow() + seconds;
  while (!condition() && !HasQuit() && engine::Time::RealNow() < end) Frame();
  if (condition()) return;
  throw std::runtime_error(fmt::format("Timed out after {} s waiting for \"{}\". Game state: {}. {}", seconds, what,
                                       State(), engine::Application::Failure()));
}

std::string GameDriver::State() {
  return app::App::HasFSM() ? app::App::FSM().StateName() : "";
}

ui::Window* GameDriver::TopWindow() {
  const auto guis = engine::World::Current().All<ui::GuiManager>();
  return guis.empty() ? nullptr : guis.front()->Top();
}

void GameDriver::WaitForState(const std::string& state, double seconds) {
  PlayUntil(state, seconds, [&] { return State() == state; });
}

void GameDriver::EnterHall() {
  PlayUntil("hall", loadTimeout, [] {
    SkipHeroSelection();
    return State() == "MenuState";
  });
  Frame();  // the loading screen still covers the hall
}

void GameDriver::EnterLocation() {
  // The condition also moves the game along: it picks a hero, then leaves the hall, and holds once
  // the run has begun. One timeout covers all of these steps.
  PlayUntil("dungeon", loadTimeout, [] {
    SkipHeroSelection();
    const std::string state = State();
    if (state == "MenuState") app::App::FSM().Event(app::Event::GoIntoBattle);
    return state == "GameState";
  });
}

void GameDriver::LevelUpTo(int level) {
  EnterLocation();
  model::Hero& hero = app::App::SavedGame().Hero();
  const auto& tables = app::App::Service<config::Tables>();
  model::MakeTypicalHero(hero, level, tables);
  // Such a hero has sharpened their gear step by step, which is an achievement.
  const int sharpness = hero.equipment.At(config::GearTypeEnum::Weapon).sharpness;
  for (int step = 0; step < sharpness; ++step) hero.ReportDeed(model::Deed::Sharpen);
  // Starts from the dungeon already available and moves up while the next one's level is below the
  // hero's. If the next two have levels 5 and 10, a hero of level 7 moves up by one; an equal
  // level doesn't count.
  int dungeon = hero.AvailableDungeon();
  while (tables.dungeons.At(dungeon + 1).level < level) ++dungeon;
  hero.SetCurrentDungeon(dungeon);
  // Set before the restart, which keeps the date, so the game loads on the new day.
  SetDate(hero.Context().clock.Time() + std::chrono::days(1));
  Restart();
}

config::Location& GameDriver::CustomDungeon() {
  // Later calls return the same copy until a restart, so changes add up.
  if (customDungeon) return *customDungeon;
  PlayUntil("session", loadTimeout, [] {
    SkipHeroSelection();
    return app::App::HasGame();
  });
  // The start option counts dungeons from one and the table from zero: 3 becomes 2, and no option
  // becomes 0.
  const int dungeon = options.start.dungeon.value_or(1) - 1;
  // A copy, so that changes to it leave the game's own tables as they are.
  customDungeon = std::make_shared<config::Location>(app::App::Service<config::Tables>().dungeons.At(dungeon));
  app::App::Game().nextLocation = customDungeon;
  return *customDungeon;
}

void GameDriver::WaitFor(const std::string& path) {
  PlayUntil(path, 10, [&] {
    // Looked up again in each check, because the object may appear, vanish or be replaced while
    // frames run.
    const engine::Object* object = engine::FindShown(path);
    const auto* window = object ? object->GetInAncestors<engine::Popup>() : nullptr;
    // An object outside any popup has nothing to wait for here.
    const bool isFadingIn = window && window->State() == engine::PopupState::Showing;
    return object && !isFadingIn && engine::Interface::Current().CanPress(*object);
  });
}

std::vector<const engine::Object*> GameDriver::Buttons() const {
  std::vector<const engine::Object*> buttons;
  for (const engine::Button* button : engine::World::Current().All<engine::Button>()) {
    const engine::Object& object = button->Owner();
    // The result holds pointers to live objects, so use it before further frames change the
    // screen.
    if (object.Active() && button->Interactable() && engine::Interface::Current().CanPress(object))
      buttons.push_back(&object);
  }
  return buttons;
}

void GameDriver::Tap(const std::string& path) {
  const engine::Object* object = engine::FindShown(path);
  if (!object) throw std::runtime_error("Nothing visible at " + path);
  Tap(*object);
}

void GameDriver::Tap(const engine::Object& object) {
  const engine::Vector2 point = MiddleOf(object);
  const engine::Object* pressed = engine::Interface::Current().HitTest(point);
  // A hit on a child, such as the label inside a button, counts as a hit on the object.
  if (!pressed || !pressed->IsWithin(object))
    throw std::runtime_error(
        fmt::format("{} gets the click meant for {}", pressed ? pressed->Path() : "Nothing", object.Path()));
  Tap(point);
}

void GameDriver::Tap(engine::Vector2 point) {
  engine::Input::AddPointer(point);
  engine::Input::AddPress(true);
  // Press and release get a frame each, so the game sees the button held down before it is let go.
  Frame();
  engine::Input::AddPress(false);
  Frame();
}

void GameDriver::Drag(engine::Vector2 from, engine::Vector2 to) {
  constexpr int steps = 20;
  engine::Input::AddPointer(from);
  engine::Input::AddPress(true);
  // Includes both ends: 21 positions, the first at `from` and the last exactly at `to`.
  for (int i = 0; i <= steps; ++i) {
    engine::Input::AddPointer(engine::Lerp(from, to, static_cast<float>(i) / steps));
    Frame();
  }
  Play(0.2);
  engine::Input::AddPress(false);
  Play(0.1);
}

void GameDriver::DragOnto(const std::string& item, const std::string& to) {
  const engine::Object *dragged = engine::FindShown(item), *target = engine::FindShown(to);
  if (!dragged || !target) throw std::runtime_error(fmt::format("Nothing visible at {}", dragged ? to : item));
  Drag(MiddleOf(*dragged), MiddleOf(*target));
}

void GameDriver::Press(engine::Key key) {
  engine::Input::AddKey(key, true);
  engine::Input::AddKey(key, false);
  Play(0.1);
}

void GameDriver::Type(const std::string& text) {
  engine::Input::AddTyped(text);
  Frame();
}

void GameDriver::TakeScreenshots(const std::string& name, const std::function<void()>& open) {
  TakeScreenshot(name);
  if (std::getenv("WITH_SIZES")) TakeScreenshotsInOtherSizes(name);

  auto& language = app::App::Service<presentation::Localisation>();
  // A copy, because it must still name the first language after the changes below.
  const std::string current = language.CurrentLanguage();
  for (const std::string& other : presentation::Localisation::Languages()) {
    if (other == current) continue;
    language.ChangeLanguage(other);
    // Comes after the change of language, so that a window which writes its texts on opening
    // writes them anew.
    open();
    Frame();
    TakeScreenshot(other + "/" + name);
    if (std::getenv("WITH_SIZES")) TakeScreenshotsInOtherSizes(other + "/" + name);
  }
  // Goes back to the first language and opens the window once more, so the test continues on the
  // screen it had.
  language.ChangeLanguage(current);
  open();
  Frame();
}

void GameDriver::TakeScreenshot(const std::string& name) {
  const std::filesystem::path file = gallery / (name + ".png");
  // The name may contain a language or size as a subfolder, which might not exist yet.
  std::filesystem::create_directories(file.parent_path());
  // Saved before the texts are checked, so a failed check still leaves a picture to look at.
  program->SavePicture(file);
  ExpectTextsToFit(name);
}

void GameDriver::TakeScreenshotsInOtherSizes(const std::string& name) {
  const engine::Vector2 originalSize = engine::Screen::Size();
  constexpr engine::Vector2 sizes[] = {{1720, 720}, {1024, 768}, {900, 1000}};
  for (const engine::Vector2 size : sizes) {
    engine::Screen::Resize(size);
    // Gives the layout a frame to adapt to the new size before the picture is taken.
    Frame();
    TakeScreenshot(fmt::format("{}x{}/{}", size.x, size.y, name));
  }
  engine::Screen::Resize(originalSize);
  Frame();
}
