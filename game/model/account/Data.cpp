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
  ForceSave();
  localSave = saves.LoadLocalSave();
}

void Data::Keep(online::PlayerProfile profile) {
  profile.playerSave.clear();  // stored separately
  serverProfile.Set(engine::ToJson(profile));
}

void Data::TellLostPurchases(const save::PlayerSave& found, const save::PlayerSave& newer) const {
  for (const std::string& id : found.GrantedPurchases)
    if (std::ranges::count(newer.GrantedPurchases, id) == 0) OnPurchaseLost.Raise(id);
}

bool Data::SetServerProfile(const online::PlayerProfile& profile) {
  Keep(profile);
  if (profile.playerSave.empty()) return true;
  if (isKept) return false;
  try {
    auto newer = saves.Read(profile.playerSave);  // no copy needed: the server keeps the replaced save
    if (localSave) TellLostPurchases(*localSave, *newer);
    localSave = std::move(newer);
  } catch (const engine::JsonError& error) {
    LOG_ERROR("Error while reading the server's save: {}", error.what());
  }
  return true;
}

online::PlayerProfile Data::ServerPlayerProfile() {
  const std::string stored = serverProfile.Get();
  return stored.empty() ? online::PlayerProfile() : engine::FromJson<online::PlayerProfile>(stored);
}

void Data::GiveWayTo(const online::PlayerProfile& other) {
  if (!ForceSave()) throw engine::FileError("Can't write the save");
  saves.Replace(other.playerSave);
  Keep(other);
  isKept = false;
}

std::optional<std::string> Data::SaveForServer() const {
  if (localSave && !localSave->Characters.empty()) return engine::ToJson(*localSave);
  if (!isKept || player->Characters().empty()) return {};
  return engine::ToJson(player->Write());
}

void Data::ParseSave() {
  context.hasLost = false;
  player = localSave ? std::make_unique<model::Player>(context, *localSave) : std::make_unique<model::Player>(context);
  isKept = true;  // not before, or it could overwrite a save that failed to load
  if (context.hasLost) saves.KeepCopy();
  if (localSave) context.Changed();  // if it came from the server, it isn't on disk yet
  localSave.reset();
}

bool Data::Write() {
  if (!context.isChanged) return true;
  try {
    saves.Save(player->Write());
    context.isChanged = false;
  } catch (const std::exception& error) {
    if (canWrite) LOG_ERROR("Error while writing the local save: {}", error.what());
  }
  return canWrite = !context.isChanged;
}

void Data::Update() {
  player->Timers.Service();
  if (!isKept || engine::Time::RealNow() < nextSave) return;
  nextSave = engine::Time::RealNow() + saveDelay;
  Write();
  saves.Flush(engine::Disk::DontWait);
}

// Writes even if nothing was marked as changed.
bool Data::ForceSave() {
  if (!isKept) return false;
  context.isChanged = true;
  const bool isWritten = Write();
  return saves.Flush(engine::Disk::Wait) && isWritten;
}

bool Data::CanKeep() const {
  return canWrite && engine::Settings::Current().CanKeep();
}

}  // namespace model
