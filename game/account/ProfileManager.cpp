#include "game/account/ProfileManager.h"

#include "engine/core/Enumeration.h"
#include "engine/data/Folders.h"
#include "game/account/StoredProfile.h"
#include "game/app/App.h"
#include "game/app/SystemTools.h"
#include "game/config/StuffStorage.h"
#include "game/foundation/Preference.h"
#include "game/model/Context.h"
#include "game/model/account/Data.h"
#include "game/online/DeviceId.h"
#include "game/presentation/texts/LocalizationModel.h"

namespace account {

using app::App;

namespace {

// The id is stored per server. So no server sees the id from another one, and players who switch back to a server keep
// their account there.
foundation::Preference<std::string> PlayerIdAt(const services::GameServer& server) {
  return {"player_id" + server.Address(), {}, foundation::Storage::Encrypted};
}

online::DeviceInfo Device() {
  const app::SystemTools tools;
  return {.platform = std::string(engine::NameOf(tools.GetPlatform())),
          .osVersion = tools.GetOperatingSystem(),
          .language = App::Service<presentation::LocalizationModel>().CurrentLanguage(),
          .uniqueId = online::DeviceId()};
}

}  // namespace

ProfileManager::ProfileManager(online::NetworkClient& client, model::Data& data, config::StuffStorage& stuff,
                               const engine::Clock& clock)
    : client(client), data(data), stuff(stuff), clock(clock) {
  client.Key.clear();  // there is no session yet, and the server may have changed since the last one
}

std::optional<online::PlayerId> ProfileManager::Player() const {
  const std::string stored = PlayerIdAt(*client.Server).Get();
  return stored.empty() ? std::nullopt : std::optional(engine::FromJson<online::PlayerId>(stored));
}

// Sessions

engine::Operation<online::RegistrationResponse> ProfileManager::Register() {
  const online::RegistrationRequest request{
      .deviceInfo = Device(), .clientInfo = {engine::GameVersion()}, .playerSave = data.GetSaveForServer()};
  const auto registered = [self = engine::Ref<ProfileManager>(*this)](const online::RegistrationResponse& response) {
    if (!self) return;
    PlayerIdAt(*self->client.Server).Set(engine::ToJson(response.playerId));
    self->OpenSession(response.authToken, response.playerProfile);
  };
  return client.Send<online::RegistrationResponse>("registration", request, registered);
}

engine::Operation<online::SessionStartResponse> ProfileManager::StartSession() {
  const online::SessionStartRequest request{.deviceInfo = Device(),
                                            .clientInfo = {engine::GameVersion()},
                                            .playerId = Player().value_or(online::PlayerId()),
                                            .playerSave = data.GetSaveForServer()};
  const auto opened = [self = engine::Ref<ProfileManager>(*this)](const online::SessionStartResponse& response) {
    if (self) self->OpenSession(response.authToken, response.playerProfile);
  };
  return client.Send<online::SessionStartResponse>("session", request, opened);
}

void ProfileManager::OpenSession(const std::string& key, const online::PlayerProfile& profile) {
  client.Key = key;
  isSessionOpen = true;
  hasLastSaveArrived = true;  // the request contained it
  data.Context().analytics.ReportEvent("session_started");
  ApplyProfile(profile);
}

void ProfileManager::EndSession() {
  if (!isSessionOpen) return;
  isSessionOpen = false;
  data.Context().analytics.ReportEvent("session_ended");

  const online::SessionEndRequest request{.timeEnded = clock.Time().UnixSeconds(),
                                          .playerSave = data.GetSaveForServer()};
  hasLastSaveArrived = false;
  const auto ended = [self = engine::Ref<ProfileManager>(*this)](const online::NetworkResponse&) {
    if (self) self->hasLastSaveArrived = true;
  };
  client.Send<online::NetworkResponse>("session/end", request, ended);
}

void ProfileManager::ContinueSession() {
  // There is nothing to send: the server still accepts the key of the session that has ended.
  const bool hadSession = !client.Key.empty();
  isSessionOpen = hadSession;
}

engine::Operation<online::SyncResponse> ProfileManager::Sync() {
  // The server compares these timestamps with its own, to find out what has changed since this device last asked.
  const online::SyncRequest request{.profileLastModified = StoredProfile().lastModified,
                                    .configLastModified = config::StuffStorage::Timestamp()};
  const auto synced = [self = engine::Ref<ProfileManager>(*this)](const online::SyncResponse& response) {
    if (!self) return;
    self->stuff.SaveServersTables(response.config);
    self->ApplyProfile(response.playerProfile);
  };
  return client.Send<online::SyncResponse>("sync", request, synced);
}

// The profile only contains a save if another device has played.
void ProfileManager::ApplyProfile(const online::PlayerProfile& profile) {
  const bool hasOtherDevicePlayed = !profile.playerSave.empty();
  if (hasOtherDevicePlayed && !hasLastSaveArrived) {
    // The server hasn't seen our last save, which may be the newer one. So the other save must not replace it yet.
    // After the restart, StartSession sends our save again, and the server compares the two.
    OnRestartNeeded.Raise();
    return;
  }

  StoreProfile(profile);
  if (!hasOtherDevicePlayed) return;
  try {
    const bool mustRestart = data.UseServerSave(profile.playerSave);
    if (mustRestart) OnRestartNeeded.Raise();
  } catch (const model::NewerSave&) {
    OnOutdated.Raise();
  }
}

// Linking names to the account

std::string ProfileManager::LinkedName() {
  return StoredProfile().linkedName;
}

engine::Operation<online::LinkProfileResponse> ProfileManager::LinkProfile(const services::SignedName& name) {
  const auto linked = [self = engine::Ref<ProfileManager>(*this)](const online::LinkProfileResponse& response) {
    if (self && !self->IsOtherAccount(response)) self->SaveLinkedName(response.playerProfile);
  };
  const online::LinkProfileRequest request{name.name, name.proof, data.GetSaveForServer()};
  return client.Send<online::LinkProfileResponse>("linkProfile", request, linked);
}

bool ProfileManager::IsOtherAccount(const online::LinkProfileResponse& answer) const {
  const std::string& linkedId = answer.linkedPlayerName;  // despite its name, the server sends an id in this field
  return linkedId != Player().value_or(online::PlayerId()).id;
}

// Nothing is written to disk before SavePreferences, so the save and the player id are replaced together or not at all.
void ProfileManager::LoginOtherProfile(const online::LinkProfileResponse& answer) {
  data.SwitchAccount(answer.playerProfile.playerSave);
  StoreProfile(answer.playerProfile);
  PlayerIdAt(*client.Server).Set(engine::ToJson(answer.playerId));
  foundation::SavePreferences();
  isSessionOpen = false;  // it belonged to the previous account
}

engine::Operation<online::UnlinkProfileResponse> ProfileManager::UnlinkProfile() {
  const auto unlinked = [self = engine::Ref<ProfileManager>(*this)](const online::UnlinkProfileResponse& response) {
    if (self) self->SaveLinkedName(response.playerProfile);
  };
  return client.Send<online::UnlinkProfileResponse>("unlinkProfile", online::UnlinkProfileRequest{}, unlinked);
}

// Only stores the name of the new profile, but keeps the old timestamp. Sync sends this timestamp to ask what has
// changed since then. With the new one, it would miss what another device has played in between.
void ProfileManager::SaveLinkedName(const online::PlayerProfile& profile) {
  online::PlayerProfile stored = StoredProfile();
  stored.linkedName = profile.linkedName;
  StoreProfile(stored);
  OnProfileLinkStatusChanged.Raise();
}

}  // namespace account
