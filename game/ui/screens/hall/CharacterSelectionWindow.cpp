/*
 * Lets the player browse hero classes and enter the game with one. `selectedClass` is the shared
 * state: turning, `SelectWaiting` and `Leave` change it, and `Refresh` derives texts, button and
 * stage from it. Confirming goes straight to `Start` for an owned hero; otherwise it first goes
 * through name entry, which repeats until the name is valid. `Start` creates the hero if needed,
 * selects it and then signals the state machine.
 */
#include "game/ui/screens/hall/CharacterSelectionWindow.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/core/Text.h"
#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "engine/ui/Interface.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/config/HeroLookups.h"
#include "game/creatures/hero/HeroFigure.h"
#include "game/foundation/StateMachine.h"
#include "game/model/account/SavedGame.h"
#include "game/ui/common/Icons.h"
#include "game/ui/common/Leaving.h"
#include "game/ui/common/Names.h"
#include "game/ui/common/Tables.h"
#include "game/ui/controls/ShowEach.h"
#include "game/ui/screens/hall/HeroNameWindow.h"
#include "game/ui/windows/Backdrop.h"
#include "game/ui/windows/GuiManager.h"
#include "game/ui/windows/MessageWindow.h"

namespace ui {

using config::HeroLookups;
using config::PlayerClass;
using engine::Translate;

namespace {

// The ID combines the class with its default gender. It identifies the hero in the account and
// also forms the translation keys for the class.
std::string IdOf(PlayerClass hero) {
  return HeroLookups::GetPlayerID(hero, HeroLookups(Tables()).GetDefaultPlayerGender(hero));
}

// Null if the player has no hero of this class yet.
const model::Hero* FindOwned(PlayerClass hero) {
  // The result points into the account's own list, so use it right away rather than storing it.
  const auto& heroes = app::App::SavedGame().Account().Heroes();
  const auto found = std::ranges::find(heroes, IdOf(hero), [](const auto& each) { return each->id; });
  return found == heroes.end() ? nullptr : found->get();
}

std::optional<PlayerClass> LastPlayed() {
  const std::string& id = app::App::SavedGame().Account().LastSessionsHero();
  // An empty ID means that there is no last session, and it must not reach the class lookup.
  return id.empty() ? std::nullopt : std::optional(HeroLookups(Tables()).GetPlayerClass(id));
}

// Wraps around at both ends. Adding `count` keeps the dividend from going negative, since `%` in
// C++ keeps the sign: with 4 classes, one step back from index 0 gives (0 - 1 + 4) % 4 = 3. This
// holds for steps down to `-count`.
PlayerClass Neighbour(PlayerClass hero, int steps) {
  const auto classes = HeroLookups::GetPlayerClasses();
  const auto count = static_cast<int>(classes.size());
  const auto index = static_cast<int>(std::ranges::find(classes, hero) - classes.begin());
  return classes[static_cast<size_t>((index + steps + count) % count)];
}

// Hides the figure if the class isn't available.
void ShowFigure(engine::Object& figure, PlayerClass hero) {
  const bool isAvailable = HeroLookups(Tables()).IsPlayerClassAvailable(hero);
  figure.SetActive(isAvailable);
  if (!isAvailable) return;
  const model::Hero* owned = FindOwned(hero);
  // An owned hero appears in their actual equipment, a class without a hero in the default `Worn`.
  const auto worn = owned ? creatures::Wardrobe::WornOf(owned->equipment) : creatures::Wardrobe::Worn{};
  figure.Need<creatures::HeroFigure>().Dress(hero, worn);
}

}  // namespace

// Counts code points after trimming, not bytes, so an accented letter stored as one code point
// counts once. Only spaces give "characternameempty"; " Bo " has 2 letters and gives
// "nameisoutofrange". Both limits are inclusive.
std::string CharacterSelectionWindow::ValidateCharacterName(std::string_view name) {
  const size_t letters = engine::DecodeUtf8(engine::Trimmed(name)).size();
  if (letters == 0) return "characternameempty";
  const bool fits = letters >= characterNameLengthMin && letters <= characterNameLengthMax;
  return fits ? "" : "nameisoutofrange";
}

void CharacterSelectionWindow::Describe(engine::Description<CharacterSelectionWindow>& d) {
  FIELDS(levelAndName, characterIcon, characterClass, classDescription, doneButton, doneText, mark);
  FUNCTIONS(Next, Previous, SelectWaiting, OnDoneButtonClick);
}

void CharacterSelectionWindow::OnCreate() {
  // Without a last session, the class set in the header stays selected.
  selectedClass = LastPlayed().value_or(selectedClass);
  RefreshOn(app::App::SavedGame().Account().onHeroSelected);
}

void CharacterSelectionWindow::Turn(int steps) {
  Select(Neighbour(selectedClass, steps));
}

void CharacterSelectionWindow::SelectWaiting() {
  Select(Waiting());
  engine::Interface::MarkAsNew(Owner());  // the other hero is waiting there now
}

void CharacterSelectionWindow::Select(PlayerClass hero) {
  selectedClass = hero;
  Invalidate();
}

// Steps forward past unavailable classes. Coming back to `selectedClass` ends the search, so it
// can't loop forever; the selected class itself is then returned.
PlayerClass CharacterSelectionWindow::Waiting() const {
  PlayerClass next = Neighbour(selectedClass, 1);
  while (next != selectedClass && !HeroLookups(Tables()).IsPlayerClassAvailable(next)) next = Neighbour(next, 1);
  return next;
}

void CharacterSelectionWindow::Refresh() {
  const std::string term = "character_" + IdOf(selectedClass);
  characterClass->SetText(Translate(term));
  classDescription->SetText(Translate(term + "_description"));

  const model::Hero* owned = FindOwned(selectedClass);
  // Only an owned hero has a name and level, so the whole owner object is hidden for other
  // classes.
  levelAndName->Owner().SetActive(owned != nullptr);
  if (owned) {
    characterIcon->SetIcon(IconOf(selectedClass));
    levelAndName->SetText(fmt::format("{} · {}", owned->name, LevelText(owned->Level())));
  }

  const bool isAvailable = HeroLookups(Tables()).IsPlayerClassAvailable(selectedClass);
  const char* notYet = "uilabel_characterselectionview_button_notyet";
  // Unavailable classes can still be selected and read about; only starting with them is refused,
  // with the same text as reason and button label.
  doneButton->SetDisabledReason(isAvailable ? "" : notYet);
  doneText->SetText(Translate(isAvailable ? "uilabel_characterselectionview_button_start" : notYet));

  ShowEach(mark, HeroLookups::GetPlayerClasses(),
           [&](engine::Icon& each, PlayerClass hero) { each.SetAlpha(hero == selectedClass ? 1 : 0.35f); });
  DressStage();
}

// Both figures are dressed anew on each refresh, as a turn changes who is in front and who waits.
// If no other class is available, `Waiting` returns the selected one for both places.
void CharacterSelectionWindow::DressStage() {
  const engine::Object& stage = Owner().Need<Backdrop>().Scene();
  ShowFigure(stage.Child("Hero"), selectedClass);
  ShowFigure(stage.Child("Other"), Waiting());
}

void CharacterSelectionWindow::Leave() {
  const auto last = LastPlayed();
  if (!last) return AskToQuit(Gui());
  // Drops whatever class was being browsed, so that `OnDoneButtonClick` acts on the last session's
  // hero.
  selectedClass = *last;
  OnDoneButtonClick();
}

// Entering a name

void CharacterSelectionWindow::OnDoneButtonClick() {
  // `Start` uses the name only when it creates a hero, so passing the stored one changes nothing.
  if (const model::Hero* owned = FindOwned(selectedClass))
    Start(owned->name);
  else
    ShowInputNameWindow();
}

void CharacterSelectionWindow::ShowInputNameWindow() {
  Gui().ShowPopup<HeroNameWindow>([this](const std::string& name) { OnNameEntered(name); });
}

void CharacterSelectionWindow::OnNameEntered(const std::string& name) {
  const std::string error = ValidateCharacterName(name);
  if (error.empty()) return Start(name);
  // The error completes the key: "nameisoutofrange" leads to a title key ending in
  // "_notification_nameisoutofrange_title".
  const std::string message = "uilabel_characternameview_notification_" + error;
  // Used for both confirming and closing, so either way the player returns to name entry.
  const auto askAgain = [this] { ShowInputNameWindow(); };
  Gui().ShowPopup<MessageWindow>(Message{.title = message + "_title",
                                         .description = message + "_description",
                                         .confirmButtonText = "ok",
                                         .onConfirm = askAgain,
                                         .onClose = askAgain});
}

void CharacterSelectionWindow::Start(const std::string& name) {
  model::Account& account = app::App::SavedGame().Account();
  const std::string id = IdOf(selectedClass);
  // The check keeps an existing hero from being added again. A new one begins with the starting
  // skill of the class.
  if (!account.HasHero(id)) account.AddHero(id, name, {Tables().playerAttacks.GetStartingSkillID(selectedClass)});
  // The hero must be in the account before being selected, and selected before the event tells the
  // state machine to move on.
  account.SelectHero(id);
  app::App::FSM().Event(app::Event::CharacterSelected);
}

}  // namespace ui
