#include "game/model/account/Data.h"

#include "engine/core/Time.h"
#include "engine/data/Settings.h"
#include "game/foundation/Log.h"
#include "game/model/save/Save.h"

namespace model {

Data::Data(const config::StuffTables& stuff, const engine::Clock& clock, engine::Random& random,
           const online::Analytics& analytics, engine::Files files)
    : context{stuff, clock, random, analytics},
      saves(std::move(files)),
      player(std::make_unique<model::Player>(context)) {}

Data::~Data() = default;

// Loading

void Data::LoadLocalSave() {
  if (isInUse) ForceSave();  // the game restarts, so there may be unsaved changes
  isInUse = false;           // until ParseSave replaces this account
  loadedSave = saves.LoadLocalSave();
}

bool Data::UseServerSave(const std::string& text) {
  LoadedSave serverSave{.text = text};
  try {
    serverSave.save = ReadSave(text);
  } catch (const engine::JsonError& error) {
    LOG_ERROR("Error while reading the server's save: {}", error.what());
    return false;
  }

  // The server keeps the save that is replaced here, so it needs no backup.
  if (isInUse) {
    ReportLostPurchases(player->Write(), *serverSave.save);
    saves.Save(*serverSave.save);
    isInUse = false;  // until the restart, nothing may overwrite the new save
    return true;
  }
  // The game is still starting, and ParseSave will create the account.
  if (loadedSave) ReportLostPurchases(*loadedSave->save, *serverSave.save);
  loadedSave = std::move(serverSave);
  return false;
}

void Data::ReportLostPurchases(const save::PlayerSave& replaced, const save::PlayerSave& server) const {
  for (const std::string& id : replaced.GrantedPurchases) {
    const bool isLost = std::ranges::count(server.GrantedPurchases, id) == 0;
    if (isLost) OnPurchaseLost.Raise(id);
  }
}

void Data::ParseSave() {
  context.hasUnreadableData = false;
  if (loadedSave) {
    player = std::make_unique<model::Player>(context, *loadedSave->save);
    if (context.hasUnreadableData) saves.BackUpBeforeSaving(loadedSave->text);  // Player had to skip something
    context.MarkChanged();  // a save that came from the server isn't on disk yet
    loadedSave.reset();
  } else {
    player = std::make_unique<model::Player>(context);
  }
  isInUse = true;
}

// Saving

void Data::Update() {
  player->Timers.Service();

  constexpr double secondsBetweenSaves = 3;  // of real time
  if (!isInUse || engine::Time::RealNow() < nextSave) return;
  nextSave = engine::Time::RealNow() + secondsBetweenSaves;
  SaveChanges();
  saves.Flush(engine::Disk::DontWait);
}

bool Data::ForceSave() {
  if (!isInUse) return false;
  context.isChanged = true;  // includes changes that were made without MarkChanged
  const bool isWritten = SaveChanges();
  return saves.Flush(engine::Disk::Wait) && isWritten;
}

// Returns false if the changes can't be saved, and logs that only the first time.
bool Data::SaveChanges() {
  if (!context.isChanged) return true;
  try {
    saves.Save(player->Write());
    context.isChanged = false;
    hasWriteFailed = false;
  } catch (const std::exception& error) {
    if (!hasWriteFailed) LOG_ERROR("Error while writing the local save: {}", error.what());
    hasWriteFailed = true;
  }
  return !hasWriteFailed;
}

bool Data::CanSave() const {
  return !hasWriteFailed && engine::Settings::Current().CanSave();
}

// Game server

std::optional<std::string> Data::GetSaveForServer() const {
  // While the game starts, ParseSave hasn't created the account yet.
  if (loadedSave && !loadedSave->save->Characters.empty()) return engine::ToJson(*loadedSave->save);
  if (isInUse && !player->Characters().empty()) return engine::ToJson(player->Write());
  return {};
}

void Data::SwitchAccount(const std::string& otherSave) {
  if (!ForceSave()) throw engine::FileError("Can't write the save");
  saves.SwitchTo(otherSave);
  isInUse = false;
}

}  // namespace model
