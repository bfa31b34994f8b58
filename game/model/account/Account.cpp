/*
 * Keeps heroes, crystals and timers as live objects, and the rest of the save in a record. Loading
 * migrates the record and then hands those parts to their objects; Write copies the record and
 * fills them in again. A loaded account only remembers the last session's hero, so SelectHero must
 * be called before SelectedHero.
 */
#include "game/model/account/Account.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

#include "game/model/Context.h"
#include "game/model/account/SaveMigration.h"
#include "game/model/save/Save.h"

namespace model {

Account::Account(Context& context)
    : wallet(config::CurrencyEnum::Hard, context),
      timers(context),
      autoOperationLootSetting(context),
      context(context),
      record(std::make_unique<save::PlayerSave>()) {
  record->deviceID = "not assigned";
  record->version = saveVersion;
}

// Defined here because the header only declares PlayerSave, and unique_ptr needs the complete type
// to delete it.
Account::~Account() = default;

// Saving and loading

save::PlayerSave Account::Write() const {
  save::PlayerSave saved = *record;
  saved.hard = Crystals();
  saved.playerTimers = timers.Write();

  // Stays -1 if no hero matches, as in an account without heroes.
  saved.characterSelected = -1;
  // Until a hero is selected, the last session's choice is written again, so that saving early
  // doesn't lose it.
  const std::string& selectedId = selected ? selected->id : lastSessionsHero;
  for (const auto& hero : heroes) {
    // The size before the insertion is this hero's index: with heroes a, b and c and b selected,
    // it is 1.
    if (hero->id == selectedId) saved.characterSelected = static_cast<int>(saved.characters.size());
    saved.characters.push_back(hero->Write());
    // The setting belongs to the account but is saved with each hero; loading takes it from the
    // selected one.
    saved.characters.back().stash.autoOperations = autoOperationLootSetting.Write();
    saved.awayExperience += saved.characters.back().awayExperience;
  }
  return saved;
}

Account::Account(Context& context, const save::PlayerSave& saved) : Account(context) {
  *record = saved;
  // Must run while the record is still whole, before heroes and timers are moved out of it.
  MigrateSave(*record, context.tables);

  // Heroes, timers and crystals are kept in members of their own. Write puts them back into the record.
  const std::vector<save::Hero> savedHeroes = std::exchange(record->characters, {});
  // Write adds the heroes' values to this one. If a saved total of 30 stayed here, heroes with 10
  // and 20 would make it 60.
  record->awayExperience = 0;
  timers.Read(std::exchange(record->playerTimers, {}));
  wallet.Load(record->hard);

  if (!savedHeroes.empty()) {
    // MigrateSave has made sure that the index is valid.
    const save::Hero& selectedHero = savedHeroes[static_cast<size_t>(record->characterSelected)];
    lastSessionsHero = selectedHero.id;
    autoOperationLootSetting.Read(selectedHero.stash.autoOperations);
  }
  for (const save::Hero& hero : savedHeroes) Read(hero);
  const bool isUnreadable = !HasHero(lastSessionsHero);
  // If the remembered hero was skipped as unreadable, the first readable one takes their place.
  if (isUnreadable) lastSessionsHero = heroes.empty() ? "" : heroes.front()->id;
}

// Skips a hero who can't be read, so that the others aren't lost as well.
void Account::Read(const save::Hero& saved) {
  try {
    // Caught just below, so the first hero with an id is kept and a later one is reported and
    // skipped.
    if (HasHero(saved.id)) throw std::runtime_error("duplicate");
    heroes.push_back(std::make_unique<Hero>(context, saved));
  } catch (const std::exception& error) {
    context.ReportUnreadable(fmt::format("the hero \"{}\" ({})", saved.id, error.what()));
  }
}

save::AccountRecord Account::Record() {
  return {.tutorialStageGlobal = record->tutorialStageGlobal,
          .presents = record->presents,
          .rateUs = record->rateUs,
          .grantedPurchases = record->grantedPurchases,
          .spentInStore = record->spentInStore,
          .firstAllowance = record->firstAllowance,
          .grantedRewards = record->grantedRewards,
          .promotedPurchases = record->promotedPurchases,
          .beginnersPromotionEnd = record->beginnersPromotionEnd,
          .arenaReports = record->arenaReports,
          .actions = record->actions};
}

// Heroes

Hero* Account::FindHero(const std::string& id) const {
  const auto hero = std::ranges::find(heroes, id, [](const auto& character) { return character->id; });
  return hero == heroes.end() ? nullptr : hero->get();
}

Hero& Account::AddHero(const std::string& id, const std::string& name, const std::vector<std::string>& startingSkills) {
  if (HasHero(id)) throw std::invalid_argument("The hero " + id + " already exists");
  context.MarkChanged();
  // The reference stays valid when more heroes are added, because the vector moves only the
  // pointers. The selected pointer relies on this too.
  return *heroes.emplace_back(std::make_unique<Hero>(context, id, name, startingSkills));
}

void Account::SelectHero(const std::string& id) {
  Hero* hero = FindHero(id);
  // An unknown id leaves the previous selection as it was.
  if (!hero) throw std::invalid_argument("No characters with id " + id);
  selected = hero;
  // Raised after the assignment, so that listeners can already use SelectedHero.
  onHeroSelected.RaiseSafely();
  hero->ServiceDailyEntryCounter();
}

Hero& Account::SelectedHero() const {
  if (heroes.empty()) throw std::logic_error("Player has no characters to access");
  if (!selected) throw std::logic_error("No character selected");
  return *selected;
}

}  // namespace model
