#include "game/account/ProfileManager.h"

#include "engine/core/Enumeration.h"
#include "engine/data/Folders.h"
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
  client.Key.clear();  // the server may have changed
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
  isSaveReceived = true;  // it was part of the request
  data.Context().analytics.ReportEvent("session_started");
  ApplyProfile(profile);
}

// Stores what the server knows about the account. If another device has played, that includes a save.
void ProfileManager::ApplyProfile(const online::PlayerProfile& profile) {
  try {
    const bool mustRestart = data.SetServerProfile(profile);  // because the game is already running with our save
    if (mustRestart) OnPlayedOnOtherDevice.Raise();
  } catch (const model::NewerSave&) {
    OnOutdated.Raise();
  }
}

void ProfileManager::EndSession() {
  if (!isSessionOpen) return;
  isSessionOpen = false;
  data.Context().analytics.ReportEvent("session_ended");

  const online::SessionEndRequest request{.timeEnded = clock.Time().UnixSeconds(),
                                          .playerSave = data.GetSaveForServer()};
  isSaveReceived = false;
  const auto ended = [self = engine::Ref<ProfileManager>(*this)](const online::NetworkResponse&) {
    if (self) self->isSaveReceived = true;
  };
  client.Send<online::NetworkResponse>("session/end", request, ended);
}

// There is nothing to send, because the server still accepts the key of the session that has ended.
void ProfileManager::ContinueSession() {
  const bool hadSession = !client.Key.empty();
  isSessionOpen = hadSession;
}

engine::Operation<online::SyncResponse> ProfileManager::Sync() {
  // The server compares these timestamps with its own, to find out what has changed since this device last asked.
  const online::SyncRequest request{.profileLastModified = model::Data::ServerPlayerProfile().lastModified,
                                    .configLastModified = config::StuffStorage::Timestamp()};
  const auto synced = [self = engine::Ref<ProfileManager>(*this)](const online::SyncResponse& response) {
    if (!self) return;
    self->stuff.SaveServersTables(response.config);

    const bool hasOtherDevicePlayed = !response.playerProfile.playerSave.empty();
    if (hasOtherDevicePlayed && !self->isSaveReceived) {
      // Our save was lost on its way, so the server couldn't compare it with the other one. Ours may be the newer one,
      // and must not be replaced yet. After the restart, StartSession sends it again, and the server decides.
      self->OnPlayedOnOtherDevice.Raise();
      return;
    }
    self->ApplyProfile(response.playerProfile);
  };
  return client.Send<online::SyncResponse>("sync", request, synced);
}

// Linking names to the account

std::string ProfileManager::LinkedName() {
  return model::Data::ServerPlayerProfile().linkedName;
}

// Only takes the name from the new profile. With the new timestamp, the next Sync wouldn't notice that another device
// has played.
void ProfileManager::SaveLinkedName(const online::PlayerProfile& profile) {
  online::PlayerProfile stored = model::Data::ServerPlayerProfile();
  stored.linkedName = profile.linkedName;
  model::Data::StoreProfile(stored);
  OnProfileLinkStatusChanged.Raise();
}

bool ProfileManager::IsOtherAccount(const online::LinkProfileResponse& linked) const {
  const std::string& linkedId = linked.linkedPlayerName;  // despite its name, the server sends an id in this field
  return linkedId != Player().value_or(online::PlayerId()).id;
}

engine::Operation<online::LinkProfileResponse> ProfileManager::LinkProfile(const services::SignedName& name) {
  const auto linked = [self = engine::Ref<ProfileManager>(*this)](const online::LinkProfileResponse& response) {
    if (self && !self->IsOtherAccount(response)) self->SaveLinkedName(response.playerProfile);
  };
  const online::LinkProfileRequest request{name.name, name.proof, data.GetSaveForServer()};
  return client.Send<online::LinkProfileResponse>("linkProfile", request, linked);
}

engine::Operation<online::UnlinkProfileResponse> ProfileManager::UnlinkProfile() {
  const auto unlinked = [self = engine::Ref<ProfileManager>(*this)](const online::UnlinkProfileResponse& response) {
    if (self) self->SaveLinkedName(response.playerProfile);
  };
  return client.Send<online::UnlinkProfileResponse>("unlinkProfile", online::UnlinkProfileRequest{}, unlinked);
}

// Replaces the save and the player id together or not at all: nothing is written to disk in between.
void ProfileManager::LoginOtherProfile(const online::LinkProfileResponse& other) {
  data.SwitchAccount(other.playerProfile);
  PlayerIdAt(*client.Server).Set(engine::ToJson(other.playerId));
  foundation::SavePreferences();
  isSessionOpen = false;
}

}  // namespace account
