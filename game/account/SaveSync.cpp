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
                   const engine::Clock& clock)
    : client(client), savedGame(savedGame), tables(tables), clock(clock) {
  client.key.clear();  // it may be from before a restart, and from another server
}

std::optional<online::PlayerId> SaveSync::Player() const {
  return StoredPlayerId(*client.server);
}

// Beginning a session

engine::Operation<online::RegistrationResponse> SaveSync::Register() {
  const online::RegistrationRequest request{.deviceInfo = Device(),
                                            .clientInfo = {engine::GameVersion(), model::saveVersion},
                                            .playerSave = savedGame.GetSaveForServer()};
  const auto registered = [self = engine::Ref<SaveSync>(*this)](const online::RegistrationResponse& response) {
    if (!self) return;
    StorePlayerId(*self->client.server, response.playerId);
    self->savedGame.Context().analytics.ReportEvent("registered");
    online::PlayerProfile profile = response.playerProfile;
    profile.replacesSave = true;  // a new account has none; if there is one, the server already knew the player
    self->OpenSession(response.authToken, profile);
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
    self->OpenSession(response.authToken, response.playerProfile);
  };
  return client.Send<online::SessionStartResponse>("session", request, started);
}

void SaveSync::OpenSession(const std::string& key, const online::PlayerProfile& profile) {
  client.key = key;
  isSessionOpen = true;
  lastDelivery.reset();
  ApplyProfile(profile);
}

// Some servers send the account's save in each profile, even if it is older than ours. So it only replaces ours if the
// server says so. Earlier versions of our own server don't say it; they are the only ones that send a linked name then.
bool SaveSync::MustContinueWithSave(const online::PlayerProfile& profile) const {
  if (profile.playerSave.empty()) return false;
  const bool hasOwnSave = savedGame.GetSaveForServer().has_value();
  return !hasOwnSave || profile.replacesSave.value_or(profile.linkedName.has_value());
}

// The profile is what the server knows about the account. If the player has been on another device since, it also
// contains the save from there.
void SaveSync::ApplyProfile(const online::PlayerProfile& profile) {
  StoreProfile(profile);
  if (!MustContinueWithSave(profile)) return;
  try {
    savedGame.UseServerSave(profile.playerSave);
    if (savedGame.MustRestart()) onRestartNeeded.Raise();
  } catch (const model::NewerSave&) {
    onOutdated.Raise();
  }
}

// During a session

engine::Operation<online::SyncResponse> SaveSync::Sync() {
  // The server compares these timestamps with its own, to find out what has changed since this device last asked.
  const online::SyncRequest request{.profileLastModified = StoredProfile().lastModified,
                                    .configLastModified = config::TablesFile::Timestamp(),
                                    .language = App::Service<presentation::Localisation>().CurrentLanguage()};
  const auto synced = [self = engine::Ref<SaveSync>(*this)](const online::SyncResponse& response) {
    if (!self) return;
    self->tables.SaveServersTables(response.config);

    const bool hasOtherSave = self->MustContinueWithSave(response.playerProfile);
    const bool isOurSaveLost = self->lastDelivery && !self->lastDelivery->Succeeded();
    if (hasOtherSave && isOurSaveLost) {
      // The server can't know which save is newer. After a restart, StartSession sends ours again, so it can compare.
      self->onRestartNeeded.Raise();
    } else {
      self->ApplyProfile(response.playerProfile);
    }
  };
  return client.Send<online::SyncResponse>("sync", request, synced);
}

// Despite their names, neither the event nor the message ends the session. The server only stores our save.
void SaveSync::SendSave() {
  savedGame.Context().analytics.ReportEvent("session_ended");
  const online::SessionEndRequest request{.timeEnded = clock.Time().UnixSeconds(),
                                          .playerSave = savedGame.GetSaveForServer()};
  lastDelivery = client.Send<online::NetworkResponse>(online::savePath, request);
}

// The player leaves, and returns within a few minutes

void SaveSync::EndSession() {
  if (!isSessionOpen) return;
  SendSave();
  isSessionOpen = false;
}

void SaveSync::ContinueSession() {
  const bool hasBegun = !client.key.empty();
  if (!hasBegun) return;  // the player left while the game was still logging in
  isSessionOpen = true;   // the server still accepts the key
  Sync();
}

}  // namespace account
