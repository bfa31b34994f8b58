/*
 * Plays the part of the account server inside the game: Ask settles each operation from a delayed
 * callback, as `Answer` orders. Register only makes up the credentials. Player finds them once
 * Keep has stored them.
 */
#include "game/online/ProfileManager.h"

#include <fmt/format.h>

#include <random>

#include "engine/data/Json.h"
#include "game/foundation/Preference.h"
#include "game/loading/RoutineHost.h"

namespace online {

namespace {

using foundation::Preference;
const Preference<std::string> authenticationKey{"authentification_key", {}, foundation::Kept::Secret};
// Under another name, a registered player would count as new.
const Preference<std::string> playerId{"player_id", {}, foundation::Kept::Secret};

constexpr float patience = 30;  // real seconds; a server that is silent for so long has not answered

// Not from the game's own dice: whoever knows the seed of a run must not know the player's secret.
std::string RandomDigits(int groups) {
  std::random_device device;
  std::string digits;
  // Padded, so each group has eight digits: 31 becomes "0000001F".
  for (int i = 0; i < groups; ++i) digits += fmt::format("{:08X}", device());
  return digits;
}

}  // namespace

std::optional<PlayerId> ProfileManager::Player() {
  const std::string stored = playerId.Get();
  return stored.empty() ? std::nullopt : std::optional(engine::FromJson<PlayerId>(stored));
}

void ProfileManager::Keep(const Registration& registration) {
  playerId.Set(engine::ToJson(registration.player));
  authenticationKey.Set(registration.authToken);
}

template <class T>
engine::Operation<T> ProfileManager::Ask(T wanted) {
  engine::Operation<T> asked;
  // `Answer` is read now, so changing it later doesn't affect a pending request. The manager must
  // still exist when this runs.
  const auto answer = [this, asked, wanted = std::move(wanted), isGranted = Answer == services::Answer::Yes]() mutable {
    if (!isGranted) return asked.Fail("The game server does not answer");
    // Set first, so that whoever continues after the success finds the player logged in.
    userLoggedIn = true;
    asked.Succeed(std::move(wanted));
  };
  // Only `Never` uses up the patience; a refusal fails without that wait.
  loading::RoutineHost::RunActAfterDelay(answer, Answer == services::Answer::Never ? patience : 0);
  return asked;
}

engine::Operation<Registration> ProfileManager::Register() {
  return Ask(Registration{{.id = RandomDigits(1), .secret = RandomDigits(4)}, RandomDigits(4)});
}

engine::Operation<> ProfileManager::StartSession() {
  // There is no result to deliver, only success or failure.
  return Ask(true);
}

engine::Operation<> ProfileManager::Sync() {
  return Ask(true);
}

}  // namespace online
