/*
 * Runs the whole game inside a test, frame by frame, and controls it through simulated pointer,
 * keys and typed text. Waiting is done by playing frames until a condition holds, with a timeout
 * that reports the game's state. The program can be stopped and started again on the same data
 * folder, and the date, lessons setting and fake server are carried over. Pictures are saved in
 * several languages and, on request, screen sizes, and each one is checked for texts that don't
 * fit.
 */
#include "tests/support/PlayedGame.h"

#include <fmt/format.h>

#include <cstdlib>
#include <limits>

#include "engine/core/Time.h"
#include "engine/input/Application.h"
#include "engine/render/device/Screen.h"
#include "engine/ui/Button.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Game.h"
#include "game/config/StuffTables.h"
#include "game/foundation/StateMachine.h"
#include "game/model/Context.h"
#include "game/model/account/Data.h"
#include "game/model/account/TypicalHero.h"
#include "game/presentation/texts/LocalizationModel.h"
#include "game/tutorial/Tutorial.h"
#include "game/ui/screens/settings/GDPRWindow.h"
#include "game/ui/windows/GuiManager.h"

namespace {

constexpr double longestLoad = 60;
const std::filesystem::path gallery = std::filesystem::path(PROJECT_FOLDER) / "build/gallery";

// Picks the first hero if the player has none yet, without going through the screen.
void PassChoice() {
  // The event is held back until the interface exists.
  const bool canChoose = !engine::World::Current().All<ui::GuiManager>().empty();
  if (PlayedGame::State() == "CharacterSelectionState" && canChoose)
    app::App::FSM().Event(app::events::CharacterSelected);
}

// Text that is too long ends in "…" or extends below its element.
bool IsCut(const engine::Label& label) {
  const engine::TextBlock& shown = label.Shown();
  if (label.Text().empty() || shown.Letters().empty()) return false;
  constexpr float descent = 6;
  const bool isSample = label.Owner().Path().find("ControlPages") != std::string::npos;  // cut off on purpose
  // An ellipsis that belongs to the text itself is no sign of shortening.
  const bool isShortened = shown.Letters().back().letter == U'…' && !label.Text().ends_with("…");
  // A single line is never judged by height. With a label height of 40, two lines may take up to
  // 46.
  return !isSample && (isShortened || (shown.Lines() > 1 && shown.Size().y > label.Local().height + descent));
}

// A row gives a text all the width it wants, even if the button around it is narrower.
bool SticksOut(const engine::Label& label) {
  const engine::Object* button = label.Owner().Parent();
  // Applies only to labels directly inside an object that is both a button and a row.
  if (!button || !button->Get<engine::Button>() || !button->Get<engine::Row>()) return false;
  const auto& whole = button->Need<engine::Element>();
  const engine::Rect place = label.LocalIn(whole), room = whole.Local();
  return place.x < room.x || place.MaxX() > room.MaxX();
}

void ExpectRoomForTexts(const std::string& picture) {
  std::string cut;
  // Gathers all cut texts before failing, so that one run shows the full list.
  for (const engine::Label* label : engine::World::Current().All<engine::Label>())
    if (label->Owner().Active() && (IsCut(*label) || SticksOut(*label)))
      cut += fmt::format("\n{}: {}", label->Owner().Path(), label->Text());
  if (!cut.empty()) throw std::runtime_error(fmt::format("Text is cut off in {}:{}", picture, cut));
}

engine::Vector2 MiddleOf(const engine::Object& object) {
  const auto corners = object.Need<engine::Element>().Corners();
  const engine::Vector3 middle = (corners[0] + corners[2]) / 2;
  return {middle.x, middle.y};
}

}  // namespace

PlayedGame::PlayedGame(const Options& asked) : options(asked) {
  // Must come before the program starts, because it reads its data folder from the options.
  // Without a given folder, each game gets its own temporary one.
  if (options.data.empty()) options.data = folder.path;
  MakeProgram();
  AcceptPapers();
}

void PlayedGame::MakeProgram() {
  program = std::make_unique<Program>(options);
  TakeLessons(takesLessons);
}

void PlayedGame::Kill() {
  const TempFolder kept;
  const auto copied = kept.path / "data";
  // Copies the data while the program still runs and puts the copy back after it has ended.
  // Whatever it saves on its way out is thus lost, as in a sudden kill. The rename needs both
  // folders on one file system.
  copy(options.data, copied, std::filesystem::copy_options::recursive);
  End();
  remove_all(options.data);
  rename(copied, options.data);
}

void PlayedGame::StartAgain(const app::StartOptions& start) {
  options.start = start;
  StartAgain();
}

void PlayedGame::StartAgain() {
  // Read before the program ends and set again at the end, so that a restart doesn't undo a moved
  // calendar.
  const engine::DateTime date = engine::DateTime::UtcNow();
  // The old program must be gone before the new one is made, since both use the same data. The own
  // dungeon belonged to the old session, so OwnDungeon makes a new one when asked.
  program.reset();
  own.reset();
  MakeProgram();
  if (gameServer) program->Network().Server = gameServer;
  SetDate(date);
}

void PlayedGame::SetDate(engine::DateTime date) {
  // MoveCalendar takes a shift, not a date: for a date two days ahead, it gets 172800 seconds.
  engine::Time::MoveCalendar(engine::TotalSeconds(date - engine::DateTime::UtcNow()));
}

void PlayedGame::AcceptPapers(bool areAccepted) {
  ui::GDPRWindow::WerePrivacyPolicySeen.Set(areAccepted);
  // The largest number stands above any version of the policy, and -1 below any, so the result
  // doesn't depend on the current version.
  ui::GDPRWindow::SeenPrivacyPolicyVersion.Set(areAccepted ? std::numeric_limits<int>::max() : -1);
}

void PlayedGame::TakeLessons(bool areTaken) {
  takesLessons = areTaken;
  tutorial::Tutorial::IsWanted.Set(areTaken);
}

void PlayedGame::Frame() {
  program->Frame();
  ++frames;
  OnFrame();
}

void PlayedGame::Play(double seconds) {
  // The small tolerance absorbs rounding. If the frames add up to 0.4999999 of 0.5 seconds, no
  // extra frame is played.
  const double end = engine::Time::RealNow() + seconds - 1e-6;
  while (engine::Time::RealNow() < end) Frame();
}

void PlayedGame::PlayUntil(const std::string& what, double seconds, const std::function<bool()>& holds) {
  const double end = engine::Time::RealNow() + seconds;
  while (!holds() && !IsOver() && engine::Time::RealNow() < end) Frame();
  // Asks once more, because the last frame before the timeout may have fulfilled the condition.
  // Conditions are called before every frame and may also push the game along, as those of
  // EnterHall and EnterLocation do.
  if (holds()) return;
  throw std::runtime_error(fmt::format("Timed out after {1} s waiting for \"{0}\". Game state: {2}. {3}", what, seconds,
                                       State(), engine::Application::Failure()));
}

std::string PlayedGame::State() {
  return app::App::HasFSM() ? app::App::FSM().StateName() : "";
}

ui::Window* PlayedGame::TopWindow() {
  const auto guis = engine::World::Current().All<ui::GuiManager>();
  return guis.empty() ? nullptr : guis.front()->Top();
}

void PlayedGame::WaitForState(const std::string& state, double seconds) {
  PlayUntil(state, seconds, [&] { return State() == state; });
}

void PlayedGame::EnterHall() {
  PlayUntil("hall", longestLoad, [] {
    PassChoice();
    return State() == "MenuState";
  });
}

void PlayedGame::EnterLocation() {
  PlayUntil("dungeon", longestLoad, [] {
    PassChoice();
    const std::string state = State();
    // Sent from any check that finds the game in the menu, so it doesn't matter when the menu
    // appears.
    if (state == "MenuState") app::App::FSM().Event(app::events::GoIntoBattle);
    return state == "GameState";
  });
}

void PlayedGame::Reach(int level) {
  EnterLocation();
  model::Character& hero = app::App::Data().Hero();
  const auto& stuff = app::App::Service<config::StuffTables>();
  model::MakeTypicalHero(hero, level, stuff);
  // Stops at the last dungeon below the wanted level. If the next ones have levels 3 and 6 and the
  // hero gets level 5, the one with 3 is opened and the one with 6 is not.
  while (stuff.Dungeons.At(hero.AvailableLocation() + 1).Level < level)
    hero.SetCurrentLocation(hero.AvailableLocation() + 1);
  SetDate(hero.Context().clock.Time() + std::chrono::days(1));
  StartAgain();
}

config::DungeonLocation& PlayedGame::OwnDungeon() {
  if (own) return *own;
  PlayUntil("session", longestLoad, [] {
    PassChoice();
    return app::App::HasGame();
  });
  const int dungeon = options.start.dungeon.value_or(1) - 1;
  // A copy, so tests can change it without touching the shared tables. The game holds the same
  // object and sees later changes. Dungeons count from 1 in the options and from 0 in the table: 3
  // becomes 2.
  own = std::make_shared<config::DungeonLocation>(app::App::Service<config::StuffTables>().Dungeons.At(dungeon));
  app::App::Game().CustomLocation = own;
  return *own;
}

void PlayedGame::WaitFor(const std::string& path) {
  PlayUntil(path, 10, [&] {
    const engine::Object* object = engine::FindShown(path);
    // Being visible isn't enough, as something else may still cover the object.
    return object && engine::Interface::Current().CanPress(*object);
  });
}

std::vector<const engine::Object*> PlayedGame::Buttons() const {
  std::vector<const engine::Object*> buttons;
  for (const engine::Button* button : engine::World::Current().All<engine::Button>()) {
    const engine::Object& object = button->Owner();
    if (object.Active() && button->Interactable() && engine::Interface::Current().CanPress(object))
      buttons.push_back(&object);
  }
  return buttons;
}

void PlayedGame::Tap(const std::string& path) {
  const engine::Object* object = engine::FindShown(path);
  if (!object) throw std::runtime_error("Nothing visible at " + path);
  Tap(*object);
}

void PlayedGame::Tap(const engine::Object& object) {
  const engine::Vector2 point = MiddleOf(object);
  const auto under = engine::Interface::Current().Under(point);
  const engine::Object* pressed = under.empty() ? nullptr : under.front().Get();
  // A part of the object, such as its label, may take the click, but a foreign object on top is an
  // error that a real player would run into as well.
  if (!pressed || !pressed->IsWithin(object))
    throw std::runtime_error(
        fmt::format("{} gets the click meant for {}", pressed ? pressed->Path() : "Nothing", object.Path()));
  Tap(point);
}

void PlayedGame::Tap(engine::Vector2 point) {
  engine::Input::AddPointer(point);
  engine::Input::AddPress(true);
  // Press and release fall into separate frames, so the game sees the pointer held down in
  // between.
  Frame();
  engine::Input::AddPress(false);
  Frame();
}

void PlayedGame::Drag(engine::Vector2 from, engine::Vector2 to) {
  constexpr int steps = 20;
  engine::Input::AddPointer(from);
  engine::Input::AddPress(true);
  // Moves in 21 positions including both ends, one per frame, so that the game sees a movement and
  // not a jump.
  for (int i = 0; i <= steps; ++i) {
    engine::Input::AddPointer(engine::Lerp(from, to, static_cast<float>(i) / steps));
    Frame();
  }
  // Holds still at the goal before letting go, so the release isn't part of the movement.
  Play(0.2);
  engine::Input::AddPress(false);
  Play(0.1);
}

void PlayedGame::Carry(const std::string& thing, const std::string& to) {
  const engine::Object *taken = engine::FindShown(thing), *goal = engine::FindShown(to);
  if (!taken || !goal) throw std::runtime_error(fmt::format("Nothing visible at {}", taken ? to : thing));
  Drag(MiddleOf(*taken), MiddleOf(*goal));
}

void PlayedGame::Press(engine::Key key) {
  engine::Input::AddKey(key, true);
  engine::Input::AddKey(key, false);
  Play(0.1);
}

void PlayedGame::Type(const std::string& text) {
  engine::Input::AddTyped(text);
  Frame();
}

void PlayedGame::TakePicture(const std::string& name) {
  SavePicture(name);
  const bool isRead = !engine::World::Current().All<ui::Window>().empty();
  // Without a window there is nothing to read, so one picture in the current language is enough.
  if (!isRead) return;
  if (std::getenv("WITH_SIZES")) TakeInOtherSizes(name);

  auto& language = app::App::Service<presentation::LocalizationModel>();
  const std::string spoken = language.CurrentLanguage();
  for (const std::string& other : presentation::LocalizationModel::Languages()) {
    if (other == spoken) continue;
    language.ChangeLanguage(other);
    // The new language needs a frame to reach the screen before the picture is taken.
    Frame();
    SavePicture(other + "/" + name);
    if (std::getenv("WITH_SIZES")) TakeInOtherSizes(other + "/" + name);
  }
  language.ChangeLanguage(spoken);
  Frame();
}

void PlayedGame::SavePicture(const std::string& name) {
  const std::filesystem::path file = gallery / (name + ".png");
  std::filesystem::create_directories(file.parent_path());
  // Saved before the check, so the picture is there to look at if the check fails.
  program->SavePicture(file);
  ExpectRoomForTexts(name);
}

void PlayedGame::TakeInOtherSizes(const std::string& name) {
  const engine::Vector2 usual = engine::Screen::Size();
  for (const engine::Vector2 size : {engine::Vector2{1024, 768}, engine::Vector2{1720, 720}}) {
    engine::Screen::Resize(size);
    Frame();
    // The size becomes the outermost folder, as in 1024x768/name.
    SavePicture(fmt::format("{}x{}/{}", size.x, size.y, name));
  }
  engine::Screen::Resize(usual);
  Frame();
}
