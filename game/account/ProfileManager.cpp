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

// Each server has its own stored id. No server gets to see another one's, and players who switch back find theirs
// again.
foundation::Preference<std::string> PlayerIdAt(const services::GameServer& server) {
  return {"player_id" + server.Address(), {}, foundation::Kept::Secret};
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

void ProfileManager::LogIn(const std::string& key) {
  client.Key = key;
  userLoggedIn = true;
  data.Context().analytics.Did("session_started");
}

void ProfileManager::Take(const online::PlayerProfile& profile) {
  try {
    if (!data.SetServerProfile(profile)) OnPlayedElsewhere.Raise();
  } catch (const model::NewerSave&) {
    OnOutdated.Raise();
  }
}

engine::Operation<online::RegistrationResponse> ProfileManager::Register() {
  const online::RegistrationRequest request{
      .deviceInfo = Device(), .clientInfo = {engine::GameVersion()}, .playerSave = data.SaveForServer()};
  const auto registered = [self = engine::Ref<ProfileManager>(*this)](const online::RegistrationResponse& answer) {
    if (!self) return;
    PlayerIdAt(*self->client.Server).Set(engine::ToJson(answer.playerId));
    self->LogIn(answer.authToken);
    self->Take(answer.playerProfile);
  };
  return client.Ask<online::RegistrationResponse>("registration", request, registered);
}

engine::Operation<online::SessionStartResponse> ProfileManager::StartSession() {
  const online::SessionStartRequest request{.deviceInfo = Device(),
                                            .clientInfo = {engine::GameVersion()},
                                            .playerId = Player().value_or(online::PlayerId()),
                                            .playerSave = data.SaveForServer()};
  const auto opened = [self = engine::Ref<ProfileManager>(*this)](const online::SessionStartResponse& answer) {
    if (!self) return;
    self->LogIn(answer.authToken);
    self->Take(answer.playerProfile);
  };
  return client.Ask<online::SessionStartResponse>("session", request, opened);
}

engine::Operation<online::SyncResponse> ProfileManager::Sync() {
  const online::SyncRequest request{.profileLastModified = model::Data::ServerPlayerProfile().lastModified,
                                    .configLastModified = config::StuffStorage::LastModified()};
  const auto synced = [self = engine::Ref<ProfileManager>(*this)](const online::SyncResponse& answer) {
    if (!self) return;
    self->stuff.SaveConfigLocally(answer.config);
    self->Take(answer.playerProfile);
  };
  return client.Ask<online::SyncResponse>("sync", request, synced);
}

void ProfileManager::EndSession() {
  if (!std::exchange(userLoggedIn, false)) return;
  data.Context().analytics.Did("session_ended");
  const online::SessionEndRequest request{.timeEnded = clock.Time().UnixSeconds(), .playerSave = data.SaveForServer()};
  client.Ask<online::NetworkResponse>("session/end", request);
}

void ProfileManager::ContinueSession() {
  userLoggedIn = !client.Key.empty();
}

// Linking names to the account

std::string ProfileManager::LinkedName() {
  return model::Data::ServerPlayerProfile().linkedName;
}

// Only updates the name. The next sync needs the old timestamp to find out whether another device has played.
void ProfileManager::KeepLinkedName(const online::PlayerProfile& profile) {
  online::PlayerProfile known = model::Data::ServerPlayerProfile();
  known.linkedName = profile.linkedName;
  data.SetServerProfile(known);
  OnProfileLinkStatusChanged.Raise();
}

bool ProfileManager::IsOther(const online::LinkProfileResponse& linked) const {
  return linked.linkedPlayerName != Player().value_or(online::PlayerId()).id;
}

engine::Operation<online::LinkProfileResponse> ProfileManager::LinkProfile(const services::SignedName& name) {
  const auto linked = [self = engine::Ref<ProfileManager>(*this)](const online::LinkProfileResponse& answer) {
    if (self && !self->IsOther(answer)) self->KeepLinkedName(answer.playerProfile);
  };
  const online::LinkProfileRequest request{name.name, name.proof, data.SaveForServer()};
  return client.Ask<online::LinkProfileResponse>("linkProfile", request, linked);
}

engine::Operation<online::UnlinkProfileResponse> ProfileManager::UnlinkProfile() {
  const auto unlinked = [self = engine::Ref<ProfileManager>(*this)](const online::UnlinkProfileResponse& answer) {
    if (self) self->KeepLinkedName(answer.playerProfile);
  };
  return client.Ask<online::UnlinkProfileResponse>("unlinkProfile", online::UnlinkProfileRequest{}, unlinked);
}

// Replaces the save and the player id together or not at all: nothing is written to disk in between.
void ProfileManager::LoginOtherProfile(const online::LinkProfileResponse& other) {
  data.GiveWayTo(other.playerProfile);
  PlayerIdAt(*client.Server).Set(engine::ToJson(other.playerId));
  foundation::SavePreferences();
  userLoggedIn = false;
}

}  // namespace account
