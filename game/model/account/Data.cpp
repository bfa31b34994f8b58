#include "game/model/account/Data.h"

#include "engine/core/Time.h"
#include "engine/data/Settings.h"
#include "game/foundation/Log.h"
#include "game/foundation/Preference.h"
#include "game/model/save/Save.h"
#include "game/online/PlayerRecords.h"

namespace model {

namespace {

constexpr double saveDelay = 3;  // real seconds

const foundation::Preference<std::string> stored{"local_player_save"};
const foundation::Preference<std::string> setAside{"local_player_save_backup"};  // what could not be read, or not whole
const foundation::Preference<std::string> serverProfile{"player_server_data"};

void SetAside() {
  setAside.Set(stored.Get());
}

std::unique_ptr<save::PlayerSave> ReadStored() {
  const std::string text = stored.Get();
  if (text.empty()) return nullptr;
  return std::make_unique<save::PlayerSave>(engine::FromJson<save::LocalPlayerSave>(text).Save);
}

}  // namespace

Data::Data(const config::StuffTables& stuff, const engine::Clock& clock, engine::Random& random,
           const online::Analytics& analytics, engine::Files files)
    : context{stuff, clock, random, analytics},
      files(std::move(files)),
      player(std::make_unique<model::Player>(context)) {}

Data::~Data() = default;

// An older version left the save as a file. One that could not be deleted would come back at every start.
void Data::TakeOldFile() {
  constexpr const char* name = "Save";
  if (!files.Exists(name)) return;
  const std::string text = files.Read(name), newer = stored.Get();
  save::LocalPlayerSave old;
  try {
    old.Save = engine::FromJson<save::PlayerSave>(text);
  } catch (const engine::JsonError&) {
    files.Replace("Save.damaged", text);
    files.Delete(name);
    throw;
  }
  SetAside();
  stored.Set(engine::ToJson(old));
  foundation::SavePreferences();
  try {
    files.Delete(name);
  } catch (const engine::FileError&) {
    stored.Set(newer);
    throw;
  }
}

void Data::LoadLocalSave() {
  ForceSave();
  localSave.reset();
  const auto attempt = [](auto step) {
    try {
      step();
    } catch (const std::exception& error) {
      LOG_ERROR("Error during loading local save: {}", error.what());
    }
  };
  attempt([&] { TakeOldFile(); });
  attempt([&] { localSave = ReadStored(); });
  if (!localSave && !stored.Get().empty()) SetAside();
}

// The save that the server has counts when the player has just registered, or when there is none here.
void Data::SetServerProfile(const online::PlayerProfile& profile, bool overrideLocalSave) {
  online::PlayerProfile known = profile;
  known.playerSave.clear();  // it has a place of its own
  serverProfile.Set(engine::ToJson(known));
  if (profile.playerSave.empty() || (localSave && !overrideLocalSave)) return;
  try {
    auto save = std::make_unique<save::PlayerSave>(engine::FromJson<save::PlayerSave>(profile.playerSave));
    if (localSave) SetAside();
    localSave = std::move(save);
  } catch (const std::exception& error) {
    LOG_ERROR("Exception during server save parsing{}", error.what());
  }
}

void Data::ParseSave() {
  isKept = true;
  context.hasLost = false;
  auto read = std::make_unique<model::Player>(context);
  try {
    if (localSave) read = std::make_unique<model::Player>(context, *localSave);
  } catch (const std::exception& error) {
    context.Lose(fmt::format("an account that cannot be read ({})", error.what()));
  }
  if (context.hasLost) SetAside();
  player = std::move(read);
  localSave.reset();
}

void Data::Write() {
  if (!context.isChanged) return;
  try {
    stored.Set(engine::ToJson(save::LocalPlayerSave{player->Write()}));
    context.isChanged = false;
  } catch (const std::exception& error) {
    LOG_ERROR("Error During local save: {}", error.what());
  }
}

void Data::Update() {
  player->Timers.Service();
  if (!isKept || engine::Time::RealNow() < nextSave) return;
  nextSave = engine::Time::RealNow() + saveDelay;
  Write();
  engine::Settings::Current().Flush(engine::Settings::Disk::DontWait);
}

bool Data::ForceSave() {
  if (!isKept) return false;
  Write();
  return foundation::SavePreferences() && !context.isChanged;
}

}  // namespace model
