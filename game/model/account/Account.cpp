#include "game/model/account/Account.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

#include "game/model/Context.h"
#include "game/model/account/SaveMigration.h"
#include "game/model/save/Save.h"

namespace model {

Account::Account(Context& context)
    : Wallet(config::CurrencyEnum::Hard, context),
      Timers(context),
      AutoOperationLootSetting(context),
      context(context),
      record(std::make_unique<save::PlayerSave>()),
      away(heroes),
      actions(record->Actions, context.analytics) {
  record->DeviceID = "not assigned";
  record->Version = saveVersion;
}

Account::~Account() = default;

// Saving and loading

save::PlayerSave Account::Write() const {
  save::PlayerSave saved = *record;
  saved.Hard = Crystals;
  saved.PlayerTimers = Timers.Write();

  saved.CharacterSelected = -1;
  const std::string& selectedId = selected ? selected->Id : lastSessionsHero;
  for (const auto& hero : heroes) {
    if (hero->Id == selectedId) saved.CharacterSelected = static_cast<int>(saved.Characters.size());
    saved.Characters.push_back(hero->Write());
    saved.Characters.back().Stash.Auto = AutoOperationLootSetting.Write();
  }

  saved.AwayExperience = away.Total();
  return saved;
}

Account::Account(Context& context, const save::PlayerSave& saved) : Account(context) {
  *record = saved;
  MigrateSave(*record, context.tables);

  // Heroes, timers, crystals and away experience are kept in members of their own. Write puts them back into the
  // record.
  const std::vector<save::Hero> savedHeroes = std::exchange(record->Characters, {});
  Timers.Read(std::exchange(record->PlayerTimers, {}));
  Wallet.Load(record->Hard);

  if (!savedHeroes.empty()) {
    // MigrateSave has made sure that the index is valid.
    const save::Hero& selectedHero = savedHeroes[static_cast<size_t>(record->CharacterSelected)];
    lastSessionsHero = selectedHero.ID;
    AutoOperationLootSetting.Read(selectedHero.Stash.Auto);
  }
  for (const save::Hero& hero : savedHeroes) Read(hero);
  const bool isUnreadable = !HasHero(lastSessionsHero);
  if (isUnreadable) lastSessionsHero = heroes.empty() ? "" : heroes.front()->Id;
  away.Load(std::exchange(record->AwayExperience, 0));
}

// Skips a hero who can't be read, so that the others aren't lost as well.
void Account::Read(const save::Hero& saved) {
  try {
    if (HasHero(saved.ID)) throw std::runtime_error("duplicate");
    Add(std::make_unique<Hero>(context, saved));
  } catch (const std::exception& error) {
    context.ReportUnreadable(fmt::format("the hero \"{}\" ({})", saved.ID, error.what()));
  }
}

save::AccountRecord Account::Record() {
  return {.TutorialStageGlobal = record->TutorialStageGlobal,
          .Presents = record->Presents,
          .RateUs = record->RateUs,
          .GrantedPurchases = record->GrantedPurchases,
          .GrantedRewards = record->GrantedRewards,
          .PromotedPurchases = record->PromotedPurchases,
          .BeginnersPromotionEnd = record->BeginnersPromotionEnd,
          .ArenaReports = record->ArenaReports};
}

// Heroes

Hero& Account::Add(std::unique_ptr<Hero> hero) {
  actions.AddHero(*hero);
  return *heroes.emplace_back(std::move(hero));
}

Hero* Account::FindHero(const std::string& id) const {
  const auto hero = std::ranges::find(heroes, id, [](const auto& character) { return character->Id; });
  return hero == heroes.end() ? nullptr : hero->get();
}

Hero& Account::AddHero(const std::string& id, const std::string& name, const std::vector<std::string>& startingSkills) {
  if (HasHero(id)) throw std::invalid_argument("The hero " + id + " already exists");
  context.MarkChanged();
  return Add(std::make_unique<Hero>(context, id, name, startingSkills));
}

void Account::SelectHero(const std::string& id) {
  Hero* hero = FindHero(id);
  if (!hero) throw std::invalid_argument("No characters with id " + id);
  selected = hero;
  OnHeroSelected.RaiseSafely();
  hero->ServiceDailyEntryCounter();
}

Hero& Account::SelectedHero() const {
  if (heroes.empty()) throw std::logic_error("Player has no characters to access");
  if (!selected) throw std::logic_error("No character selected");
  return *selected;
}

}  // namespace model
