#include "game/model/account/Data.h"

#include "engine/core/Time.h"
#include "engine/data/Settings.h"
#include "game/foundation/Log.h"
#include "game/model/save/ReadSave.h"
#include "game/model/save/Save.h"

namespace model {

Data::Data(const config::StuffTables& stuff, const engine::Clock& clock, engine::Random& random,
           const online::Analytics& analytics, engine::Files files)
    : context{stuff, clock, random, analytics},
      files(std::move(files)),
      saves(this->files),
      player(std::make_unique<model::Player>(context)) {}

Data::~Data() = default;

// Loading

void Data::LoadLocalSave() {
  loadedSave = saves.LoadLocalSave();
}

void Data::UseServerSave(const std::string& text) {
  LoadedSave serverSave{.text = text};
  try {
    serverSave.save = ReadSave(text);
  } catch (const engine::JsonError& error) {
    LOG_ERROR("Error while reading the server's save: {}", error.what());
    return;
  }
  ReportLostPurchases(*serverSave.save);

  // The server keeps the save that is replaced here, so it needs no backup.
  if (status == Status::Temporary) {
    loadedSave = std::move(serverSave);  // ParseSave creates the account from it
  } else if (status == Status::InUse) {
    saves.Store(*serverSave.save);  // for the restart
    status = Status::Replaced;
  }
}

void Data::ReportLostPurchases(const save::PlayerSave& serverSave) const {
  const std::optional<save::PlayerSave> replaced = CurrentSave();
  if (!replaced) return;
  for (const std::string& id : replaced->GrantedPurchases) {
    const bool isLost = std::ranges::count(serverSave.GrantedPurchases, id) == 0;
    if (isLost) OnPurchaseLost.Raise(id);
  }
}

void Data::ParseSave() {
  if (loadedSave) {
    player = std::make_unique<model::Player>(context, *loadedSave->save);
    if (context.hasUnreadableData) saves.Backups.WriteLater(loadedSave->text);  // Player had to skip something
    context.MarkChanged();  // a save that came from the server isn't on disk yet
    loadedSave.reset();
  } else {
    player = std::make_unique<model::Player>(context);
  }
  status = Status::InUse;
}

// Saving

void Data::Update() {
  player->Timers.Service();

  constexpr double secondsBetweenSaves = 3;  // of real time
  if (status != Status::InUse || engine::Time::RealNow() < nextSave) return;
  nextSave = engine::Time::RealNow() + secondsBetweenSaves;
  SaveChanges();
  saves.Flush(engine::Disk::DontWait);
}

bool Data::ForceSave() {
  if (status != Status::InUse) return false;
  context.isChanged = true;  // includes changes that were made without MarkChanged
  const bool isStored = SaveChanges();
  const bool isOnDisk = saves.Flush(engine::Disk::Wait);
  return isStored && isOnDisk;
}

// Stores the account in the settings, which are then still to be flushed. Returns false if that fails, and logs only
// the first failure in a row.
bool Data::SaveChanges() {
  if (!context.isChanged) return true;
  try {
    saves.Store(player->Write());
    context.isChanged = false;
    hasWriteFailed = false;
  } catch (const std::exception& error) {
    if (!hasWriteFailed) LOG_ERROR("Error while writing the local save: {}", error.what());
    hasWriteFailed = true;
  }
  return !hasWriteFailed;
}

bool Data::IsDiskWritable() const {
  return !hasWriteFailed && engine::Settings::Current().CanSave();
}

void Data::SwitchAccount(const std::string& otherSave) {
  if (!ForceSave()) throw engine::FileError("Can't write the save");
  saves.SwitchTo(otherSave);
  status = Status::Replaced;
}

// Game server

std::optional<std::string> Data::GetSaveForServer() const {
  const std::optional<save::PlayerSave> save = CurrentSave();
  if (!save || save->Characters.empty()) return {};
  return engine::ToJson(*save);
}

// The save that the game is going to use, or the present state of the account.
std::optional<save::PlayerSave> Data::CurrentSave() const {
  if (status == Status::InUse) return player->Write();
  if (loadedSave) return *loadedSave->save;  // the game is still starting
  return {};
}

}  // namespace model
