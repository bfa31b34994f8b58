#include "game/model/account/SavedGame.h"

#include "engine/core/Time.h"
#include "engine/data/Settings.h"
#include "game/foundation/Log.h"
#include "game/model/save/ReadSave.h"
#include "game/model/save/Save.h"

namespace model {

SavedGame::SavedGame(const config::Tables& tables, const engine::Clock& clock, engine::Random& random,
                     const online::Analytics& analytics, engine::Files files)
    : context{tables, clock, random, analytics},
      files(std::move(files)),
      saves(this->files),
      account(std::make_unique<model::Account>(context)) {}

SavedGame::~SavedGame() = default;

// Loading

void SavedGame::LoadLocalSave() {
  loadedSave = saves.LoadLocalSave();
}

// The server keeps the save that is replaced here, so it needs no backup.
void SavedGame::UseServerSave(const std::string& text) {
  LoadedSave serverSave{.text = text};
  try {
    serverSave.save = ReadSave(text);
  } catch (const engine::JsonError& error) {
    LOG_ERROR("Error while reading the server's save: {}", error.what());
    return;
  }
  ReportLostPurchases(*serverSave.save);

  switch (status) {
    case Status::Temporary:
      loadedSave = std::move(serverSave);  // ParseSave creates the account from it
      break;
    case Status::InUse:
      saves.Store(*serverSave.save);  // for the restart
      status = Status::MustRestart;
      break;
    case Status::MustRestart:
      break;  // after the restart, the server sends its save again
  }
}

void SavedGame::ReportLostPurchases(const save::PlayerSave& serverSave) const {
  const std::optional<save::PlayerSave> ourSave = OurSave();
  if (!ourSave) return;
  for (const std::string& id : ourSave->grantedPurchases) {
    const bool isLost = std::ranges::count(serverSave.grantedPurchases, id) == 0;
    if (isLost) onPurchaseLost.Raise(id);
  }
}

void SavedGame::ParseSave() {
  if (loadedSave) {
    account = std::make_unique<model::Account>(context, *loadedSave->save);
    if (context.hasUnreadableData) saves.backups.WriteLater(loadedSave->text);  // `Account` had to skip something
    context.MarkChanged();  // a save that came from the server isn't on disk yet
    loadedSave.reset();
  } else {
    account = std::make_unique<model::Account>(context);
  }
  status = Status::InUse;
}

// Saving

void SavedGame::Update() {
  account->timers.Service();

  constexpr double secondsBetweenSaves = 3;  // of real time
  if (status != Status::InUse || engine::Time::RealNow() < nextSave) return;
  nextSave = engine::Time::RealNow() + secondsBetweenSaves;
  Save(engine::Disk::DontWait);
}

void SavedGame::SaveInUpdate() {
  nextSave = 0;
}

bool SavedGame::ForceSave() {
  if (status != Status::InUse) return false;
  context.isChanged = true;  // includes changes that were made without MarkChanged
  return Save(engine::Disk::Wait);
}

// Stores the account in the settings if it has changed, and then writes the settings to disk. Returns false if either
// has failed.
bool SavedGame::Save(engine::Disk disk) {
  if (context.isChanged) {
    try {
      saves.Store(account->Write());
      context.isChanged = false;
      hasStoringFailed = false;
    } catch (const std::exception& error) {
      const bool isFirstFailure = !hasStoringFailed;  // in a row; the others aren't logged
      if (isFirstFailure) LOG_ERROR("Error while writing the local save: {}", error.what());
      hasStoringFailed = true;
    }
  }
  const bool isWritten = saves.Flush(disk);
  return isWritten && !hasStoringFailed;
}

bool SavedGame::HasUnsavedProgress() const {
  if (status == Status::Temporary) return false;  // there is nothing to save
  return hasStoringFailed || !engine::Settings::Current().CanSave();
}

void SavedGame::SwitchAccount(const std::string& otherSave) {
  if (!ForceSave()) throw engine::FileError("Can't write the save");
  saves.SwitchTo(otherSave);
  status = Status::MustRestart;
}

// Game server

std::optional<std::string> SavedGame::GetSaveForServer() const {
  const std::optional<save::PlayerSave> save = OurSave();
  if (!save || save->characters.empty()) return {};
  return engine::ToJson(*save);
}

std::optional<save::PlayerSave> SavedGame::OurSave() const {
  if (status == Status::InUse) return account->Write();
  if (loadedSave) return *loadedSave->save;  // the game is still starting
  return {};                                 // the account is new, or the game must restart
}

}  // namespace model
