#include "game/model/account/Data.h"

#include "engine/core/Time.h"
#include "engine/data/Settings.h"
#include "game/foundation/Log.h"
#include "game/foundation/Preference.h"
#include "game/model/save/Save.h"
#include "game/online/PlayerRecords.h"

namespace model {

namespace {

constexpr double saveDelay = 3;  // seconds of real time

const foundation::Preference<std::string> serverProfile{"player_server_data"};

}  // namespace

Data::Data(const config::StuffTables& stuff, const engine::Clock& clock, engine::Random& random,
           const online::Analytics& analytics, engine::Files files)
    : context{stuff, clock, random, analytics},
      saves(std::move(files)),
      player(std::make_unique<model::Player>(context)) {}

Data::~Data() = default;

void Data::LoadLocalSave() {
  ForceSave();  // the game may be restarting with unsaved changes
  localSave = saves.LoadLocalSave();
}

void Data::StoreProfile(online::PlayerProfile profile) {
  profile.playerSave.clear();  // stored separately
  serverProfile.Set(engine::ToJson(profile));
}

void Data::ReportLostPurchases(const save::PlayerSave& local, const save::PlayerSave& server) const {
  for (const std::string& id : local.GrantedPurchases)
    if (std::ranges::count(server.GrantedPurchases, id) == 0) OnPurchaseLost.Raise(id);
}

bool Data::SetServerProfile(const online::PlayerProfile& profile) {
  StoreProfile(profile);
  if (profile.playerSave.empty()) return true;
  try {
    auto serverSave = saves.Read(profile.playerSave);  // no copy needed: the server keeps the replaced save
    if (isPersistent) {
      ReportLostPurchases(player->Write(), *serverSave);
      saves.Save(*serverSave);
      isPersistent = false;
      return false;
    }
    if (localSave) ReportLostPurchases(*localSave, *serverSave);
    localSave = std::move(serverSave);
  } catch (const engine::JsonError& error) {
    LOG_ERROR("Error while reading the server's save: {}", error.what());
  }
  return true;
}

online::PlayerProfile Data::ServerPlayerProfile() {
  const std::string stored = serverProfile.Get();
  return stored.empty() ? online::PlayerProfile() : engine::FromJson<online::PlayerProfile>(stored);
}

void Data::SwitchAccount(const online::PlayerProfile& other) {
  if (!ForceSave()) throw engine::FileError("Can't write the save");
  saves.Replace(other.playerSave);
  StoreProfile(other);
  isPersistent = false;
}

std::optional<std::string> Data::GetSaveForServer() const {
  if (localSave && !localSave->Characters.empty()) return engine::ToJson(*localSave);
  if (!isPersistent || player->Characters().empty()) return {};
  return engine::ToJson(player->Write());
}

void Data::ParseSave() {
  context.hasUnreadableData = false;
  player = localSave ? std::make_unique<model::Player>(context, *localSave) : std::make_unique<model::Player>(context);
  isPersistent = true;  // not before, or it could overwrite a save that failed to load
  if (context.hasUnreadableData) saves.QueueBackup();
  if (localSave) context.MarkChanged();  // if it came from the server, it isn't on disk yet
  localSave.reset();
}

bool Data::Write() {
  if (!context.isChanged) return true;
  try {
    saves.Save(player->Write());
    context.isChanged = false;
    canWrite = true;
  } catch (const std::exception& error) {
    if (canWrite) LOG_ERROR("Error while writing the local save: {}", error.what());
    canWrite = false;
  }
  return canWrite;
}

void Data::Update() {
  player->Timers.Service();
  if (!isPersistent || engine::Time::RealNow() < nextSave) return;
  nextSave = engine::Time::RealNow() + saveDelay;
  Write();
  saves.Flush(engine::Disk::DontWait);
}

// Writes even if nothing was marked as changed.
bool Data::ForceSave() {
  if (!isPersistent) return false;
  context.isChanged = true;
  const bool isWritten = Write();
  return saves.Flush(engine::Disk::Wait) && isWritten;
}

bool Data::CanSave() const {
  return canWrite && engine::Settings::Current().CanSave();
}

}  // namespace model
