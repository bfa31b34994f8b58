#include "game/account/SaveSync.h"

#include "engine/core/Enumeration.h"
#include "engine/data/Folders.h"
#include "game/account/StoredProfile.h"
#include "game/app/App.h"
#include "game/app/SystemInfo.h"
#include "game/config/TablesFile.h"
#include "game/model/Context.h"
#include "game/model/account/SaveMigration.h"
#include "game/model/account/SavedGame.h"
#include "game/model/save/ReadSave.h"
#include "game/online/DeviceId.h"
#include "game/presentation/texts/Localisation.h"

namespace account {

using app::App;

static online::DeviceInfo Device() {
  const app::SystemInfo system;
  return {.platform = std::string(engine::NameOf(system.GetPlatform())),
          .osVersion = system.GetOperatingSystem(),
          .language = App::Service<presentation::Localisation>().CurrentLanguage(),
          .uniqueId = online::DeviceId()};
}

SaveSync::SaveSync(online::NetworkClient& client, model::SavedGame& savedGame, config::TablesFile& tables,
                   online::GameClock& clock)
    : client(client), savedGame(savedGame), tables(tables), clock(clock) {
  client.key.clear();  // it may be from before a restart, and from another server
}

std::optional<online::PlayerId> SaveSync::Player() const {
  return StoredPlayerId(*client.server);
}

// Starting a session

engine::Operation<online::RegistrationResponse> SaveSync::Register() {
  const online::RegistrationRequest request{.deviceInfo = Device(),
                                            .clientInfo = {engine::GameVersion(), model::saveVersion},
                                            .playerSave = savedGame.GetSaveForServer()};
  const auto registered = [self = engine::Ref<SaveSync>(*this)](const online::RegistrationResponse& response) {
    if (!self) return;
    StorePlayerId(*self->client.server, response.playerId);
    self->savedGame.Context().analytics.ReportEvent("registered");
    // A new account has no save on the server. If the server sends one, it has recognised the player, and the game
    // continues with that save.
    online::PlayerProfile profile = response.playerProfile;
    profile.replacesSave = true;
    self->BeginSession(response.authToken, profile);
  };
  return client.Send<online::RegistrationResponse>("registration", request, registered);
}

engine::Operation<online::SessionStartResponse> SaveSync::StartSession() {
  const online::SessionStartRequest request{.deviceInfo = Device(),
                                            .clientInfo = {engine::GameVersion(), model::saveVersion},
                                            .playerId = Player().value_or(online::PlayerId()),
                                            .playerSave = savedGame.GetSaveForServer()};
  const auto started = [self = engine::Ref<SaveSync>(*this)](const online::SessionStartResponse& response) {
    if (!self) return;
    self->savedGame.Context().analytics.ReportEvent("session_started");
    self->BeginSession(response.authToken, response.playerProfile);
  };
  return client.Send<online::SessionStartResponse>("session", request, started);
}

// The profile is what the server knows about the account. If the player has been on another device since, it also
// contains the save from there.
void SaveSync::BeginSession(const std::string& key, const online::PlayerProfile& profile) {
  client.key = key;
  StoreProfile(profile);
  if (profile.time) clock.FollowGameServer(engine::DateTime::FromUnixMilliseconds(*profile.time));
  // Some servers send a save in each profile, even if it is older than ours. They don't say that it replaces ours.
  const bool hasOwnSave = savedGame.GetSaveForServer().has_value();
  const bool mustContinueWithIt = !hasOwnSave || profile.replacesSave.value_or(false);
  if (profile.playerSave.empty() || !mustContinueWithIt) return;
  try {
    savedGame.UseServerSave(profile.playerSave);
    if (savedGame.MustRestart()) onRestartNeeded.Raise();
  } catch (const model::NewerSave&) {
    onOutdated.Raise();
  }
}

// Afterwards

void SaveSync::EndSession() {
  if (!IsLoggedIn()) return;
  savedGame.Context().analytics.ReportEvent("session_ended");
  client.Send<online::NetworkResponse>(
      online::savePath,
      online::SessionEndRequest{.timeEnded = clock.Time().UnixSeconds(), .playerSave = savedGame.GetSaveForServer()});
}

engine::Operation<online::SyncResponse> SaveSync::Sync() {
  // The server compares these timestamps with its own, to find out what has changed since this device last asked.
  const online::SyncRequest request{.profileLastModified = StoredProfile().lastModified,
                                    .configLastModified = config::TablesFile::Timestamp(),
                                    .language = App::Service<presentation::Localisation>().CurrentLanguage()};
  const auto synced = [self = engine::Ref<SaveSync>(*this)](const online::SyncResponse& response) {
    if (!self) return;
    self->tables.SaveServersTables(response.config);
    StoreProfile(response.playerProfile);
  };
  return client.Send<online::SyncResponse>("sync", request, synced);
}

}  // namespace account
