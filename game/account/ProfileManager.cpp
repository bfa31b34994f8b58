#include "game/account/ProfileManager.h"

#include "engine/data/Folders.h"
#include "game/config/StuffStorage.h"
#include "game/foundation/Preference.h"
#include "game/model/account/Data.h"
#include "game/online/DeviceId.h"

namespace account {

namespace {

const foundation::Preference<std::string> authenticationKey{"authentification_key", {}, foundation::Kept::Secret};
const foundation::Preference<std::string> playerId{"player_id", {}, foundation::Kept::Secret};

online::DeviceInfo Device() {
  return {.platform = "ANDROID", .uniqueId = online::DeviceId()};  // the servers know no desktop
}

}  // namespace

ProfileManager::ProfileManager(online::NetworkClient& client, model::Data& data, config::StuffStorage& stuff,
                               const engine::Clock& clock)
    : client(client), data(data), stuff(stuff), clock(clock) {}

std::optional<online::PlayerId> ProfileManager::Player() {
  const std::string stored = playerId.Get();
  return stored.empty() ? std::nullopt : std::optional(engine::FromJson<online::PlayerId>(stored));
}

void ProfileManager::LogIn(const std::string& key) {
  authenticationKey.Set(key);
  client.Key = key;
  userLoggedIn = true;
}

engine::Operation<online::RegistrationResponse> ProfileManager::Register() {
  const online::RegistrationRequest request{.deviceInfo = Device(), .clientInfo = {engine::GameVersion()}};
  const auto registered = [self = engine::Ref<ProfileManager>(*this)](const online::RegistrationResponse& answer) {
    if (!self) return;
    playerId.Set(engine::ToJson(answer.playerId));
    self->data.SetServerProfile(answer.playerProfile, true);
    self->LogIn(answer.authToken);
  };
  return client.Ask<online::RegistrationResponse>("registration", request, registered);
}

engine::Operation<online::SessionStartResponse> ProfileManager::StartSession() {
  const online::SessionStartRequest request{
      .deviceInfo = Device(), .clientInfo = {engine::GameVersion()}, .playerId = Player().value_or(online::PlayerId())};
  const auto opened = [self = engine::Ref<ProfileManager>(*this)](const online::SessionStartResponse& answer) {
    if (!self) return;
    self->data.SetServerProfile(answer.playerProfile, false);
    self->LogIn(answer.authToken);
  };
  return client.Ask<online::SessionStartResponse>("session", request, opened);
}

engine::Operation<online::SyncResponse> ProfileManager::Sync() {
  const online::SyncRequest request{.configLastModified = config::StuffStorage::LastModified()};
  const auto synced = [self = engine::Ref<ProfileManager>(*this)](const online::SyncResponse& answer) {
    if (self) self->stuff.SaveConfigLocally(answer.config);
  };
  return client.Ask<online::SyncResponse>("sync", request, synced);
}

void ProfileManager::EndSession() {
  if (!std::exchange(userLoggedIn, false)) return;
  client.Ask<online::NetworkResponse>("session/end",
                                      online::SessionEndRequest{.timeEnded = clock.Time().UnixSeconds()});
}

}  // namespace account
