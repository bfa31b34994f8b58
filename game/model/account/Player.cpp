/*
 * Holds the account's heroes and turns the account into a save and back. Loading migrates a copy
 * of the save, moves the parts that have their own members out of it and keeps the rest in
 * `record`. Writing starts from that rest and adds those parts again. New and loaded heroes both
 * join through Add, which also registers them for action counting. After loading,
 * GetSelectedCharacter throws until SelectCharacter has been called.
 */
#include "game/model/account/Player.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

#include "game/model/Context.h"
#include "game/model/account/SaveMigration.h"
#include "game/model/save/Save.h"

namespace model {

// `actions` takes a field of `record`, so `record` must stay declared before it in the class:
// members are initialised in that order.
Player::Player(Context& context)
    : Wallet(config::CurrencyEnum::Hard, context),
      Timers(context),
      AutoOperationLootSetting(context),
      context(context),
      record(std::make_unique<save::PlayerSave>()),
      away(characters),
      actions(record->Actions, context.analytics) {
  record->DeviceID = "not assigned";
  record->Version = saveVersion;
}

Player::~Player() = default;

// Saving and loading

save::PlayerSave Player::Write() const {
  save::PlayerSave saved = *record;
  saved.Hard = Hard;
  saved.PlayerTimers = Timers.Write();

  saved.CharacterSelected = -1;
  // Until a hero is selected in this session, the last session's hero is saved again.
  const std::string& selectedId = selected ? selected->Id : lastSessionsHero;
  for (const auto& hero : characters) {
    // The size before the push is this hero's index: after two written heroes, the third gets 2.
    // If none matches, -1 remains.
    if (hero->Id == selectedId) saved.CharacterSelected = static_cast<int>(saved.Characters.size());
    saved.Characters.push_back(hero->Write());
    // Each hero's stash gets the same account-wide setting, and loading takes it from the selected
    // hero.
    saved.Characters.back().Stash.Auto = AutoOperationLootSetting.Write();
  }

  saved.AwayExperience = away.Total();
  return saved;
}

Player::Player(Context& context, const save::PlayerSave& saved) : Player(context) {
  *record = saved;
  MigrateSave(*record, context.stuff);

  // Heroes, timers, crystals and away experience are kept in members of their own. Write puts them back into the
  // record.
  const std::vector<save::Character> savedHeroes = std::exchange(record->Characters, {});
  Timers.Read(std::exchange(record->PlayerTimers, {}));
  Wallet.Load(record->Hard);

  if (!savedHeroes.empty()) {
    // MigrateSave has made sure that the index is valid.
    const save::Character& selectedHero = savedHeroes[static_cast<size_t>(record->CharacterSelected)];
    lastSessionsHero = selectedHero.ID;
    AutoOperationLootSetting.Read(selectedHero.Stash.Auto);
  }
  for (const save::Character& hero : savedHeroes) Read(hero);
  const bool isUnreadable = !HasCharacter(lastSessionsHero);
  // Falls back to the first hero who could be read, or to an empty ID if there is none.
  if (isUnreadable) lastSessionsHero = characters.empty() ? "" : characters.front()->Id;
  away.Load(std::exchange(record->AwayExperience, 0));
}

// Skips a hero who can't be read, so that the others aren't lost as well.
void Player::Read(const save::Character& saved) {
  try {
    // Caught below, so the first hero with an ID is kept and later ones are reported and skipped.
    if (HasCharacter(saved.ID)) throw std::runtime_error("duplicate");
    Add(std::make_unique<Character>(context, saved));
  } catch (const std::exception& error) {
    context.ReportUnreadable(fmt::format("the hero \"{}\" ({})", saved.ID, error.what()));
  }
}

save::AccountRecord Player::Record() {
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

Character& Player::Add(std::unique_ptr<Character> hero) {
  actions.AddHero(*hero);
  // The vector holds pointers, so `selected` and references to heroes stay valid when it grows.
  return *characters.emplace_back(std::move(hero));
}

Character* Player::FindCharacter(const std::string& id) const {
  const auto hero = std::ranges::find(characters, id, [](const auto& character) { return character->Id; });
  return hero == characters.end() ? nullptr : hero->get();
}

Character& Player::AddCharacter(const std::string& id, const std::string& name,
                                const std::vector<std::string>& startingSkills) {
  if (HasCharacter(id)) throw std::invalid_argument("The hero " + id + " already exists");
  context.MarkChanged();
  return Add(std::make_unique<Character>(context, id, name, startingSkills));
}

void Player::SelectCharacter(const std::string& id) {
  Character* hero = FindCharacter(id);
  if (!hero) throw std::invalid_argument("No characters with id " + id);
  // Set before the event, so that listeners already get the new hero. An unknown ID has thrown by
  // now and leaves the old selection in place.
  selected = hero;
  OnCharacterSelected.RaiseSafely();
  hero->ServiceDailyEntryCounter();
}

Character& Player::GetSelectedCharacter() const {
  if (characters.empty()) throw std::logic_error("Player has no characters to access");
  if (!selected) throw std::logic_error("No character selected");
  return *selected;
}

}  // namespace model
