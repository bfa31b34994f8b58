#pragma once
#include <memory>
#include <optional>
#include <string>

#include "engine/core/Event.h"
#include "game/model/Context.h"
#include "game/model/account/Player.h"
#include "game/model/save/SaveProvider.h"

namespace online {
struct PlayerProfile;
}

namespace model {

// The player's account and its save. Every change marks the context as changed, and the save is written soon after.
class Data {
 public:
  Data(const config::StuffTables& stuff, const engine::Clock& clock, engine::Random& random,
       const online::Analytics& analytics, engine::Files files);
  ~Data();

  model::Player& Player() { return *player; }
  Character& Hero() const { return player->GetSelectedCharacter(); }
  model::Context& Context() { return context; }

  // On startup, call `LoadLocalSave`, and `ParseSave` once the tables are loaded. Without these calls, the game runs on
  // a temporary account that is never saved.
  void LoadLocalSave();
  // If the server sent a save, it replaces the local one. Returns false if the local one is already in use: the game
  // then has to restart to load the new one.
  bool SetServerProfile(const online::PlayerProfile& profile);
  engine::Event<const std::string&> OnPurchaseLost;    // in the local save, but not in the server's
  static online::PlayerProfile ServerPlayerProfile();  // the last one received, without its save
  void ParseSave();
  std::optional<std::string> GetSaveForServer() const;  // empty before the player has a hero
  // The next start uses another account. This one is no longer written, but a copy of its save is kept. Throws if the
  // disk can't be written; nothing changes then.
  void SwitchAccount(const online::PlayerProfile& other);

  void Update();     // call every frame; runs the timers and saves now and then, without waiting for the disk
  bool ForceSave();  // waits for the disk; false if that failed or this account is never saved
  const std::filesystem::path& Folder() const { return saves.Folder(); }
  bool CanSave() const;  // false if the last write failed

 private:
  bool Write();
  static void StoreProfile(online::PlayerProfile profile);
  void ReportLostPurchases(const save::PlayerSave& local, const save::PlayerSave& server) const;

  model::Context context;
  SaveProvider saves;
  std::unique_ptr<model::Player> player;
  std::unique_ptr<save::PlayerSave> localSave;  // loaded, but not parsed yet
  bool isPersistent = false;  // false before the save is parsed, and after another one has replaced it on disk
  bool canWrite = true;
  double nextSave = 0;
};

}  // namespace model
