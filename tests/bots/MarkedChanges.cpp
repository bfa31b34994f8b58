/*
 * Writes the account as it is now, reads the stored save, and compares both as JSON text. A
 * difference while isChanged is false leads to a std::logic_error that quotes both texts around
 * the first mismatch.
 */
#include "tests/bots/MarkedChanges.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

#include "game/app/App.h"
#include "game/app/StartOptions.h"
#include "game/foundation/Preference.h"
#include "game/model/account/SavedGame.h"
#include "game/model/save/Save.h"

// Without what may differ from the last save: times, and the size of the bag, which only tests change.
static std::string Comparable(model::save::PlayerSave save) {
  save.lastUpdate = {};
  for (model::save::Hero& hero : save.characters) {
    hero.lastUpdate = {};
    hero.stash.capacity = 0;
  }
  return engine::ToJson(save);
}

void ExpectChangesToBeMarked() {
  if (!app::App::Instance() || !app::App::Services().Find<model::SavedGame>()) return;
  model::SavedGame& game = app::App::SavedGame();
  const bool isPlayersOwn = !game.Account().Heroes().empty() && !app::App::StartOptions().StartsInFight();
  // With isChanged set, a difference from the stored save is expected and proves nothing.
  if (!isPlayersOwn || game.MustRestart() || game.Context().isChanged) return;

  const foundation::Preference<std::string> stored{"local_player_save"};
  if (stored.Get().empty()) return;
  const std::string saved = Comparable(engine::FromJson<model::save::LocalPlayerSave>(stored.Get()).save);
  const std::string now = Comparable(game.Account().Write());
  if (now == saved) return;
  const auto difference = static_cast<size_t>(std::ranges::mismatch(now, saved).in1 - now.begin());
  // Shows up to 40 characters of context: a mismatch at 300 starts the excerpt at 260, one at 15
  // starts it at 0. Without the minimum, the unsigned subtraction would wrap around.
  const size_t start = difference - std::min<size_t>(difference, 40);
  throw std::logic_error(fmt::format("Something has changed without MarkChanged:\n{}\nThe last save has:\n{}",
                                     now.substr(start, 100), saved.substr(start, 100)));
}
